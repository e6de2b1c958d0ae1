# Every include that goes up a floor fails the build, before anything is compiled.
file(GLOB_RECURSE all_sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/src/*.h ${CMAKE_SOURCE_DIR}/src/*.cpp)
add_custom_command(
    OUTPUT ${CMAKE_BINARY_DIR}/floors.checked
    COMMAND ${CMAKE_SOURCE_DIR}/tools/check-floors ${CMAKE_SOURCE_DIR}/src
    COMMAND ${CMAKE_COMMAND} -E touch ${CMAKE_BINARY_DIR}/floors.checked
    DEPENDS ${all_sources} ${CMAKE_SOURCE_DIR}/tools/check-floors
    COMMENT "Checking that no include goes up a floor")
add_custom_target(floors DEPENDS ${CMAKE_BINARY_DIR}/floors.checked)

# The libraries that the platform floor stands on; its headers show none of them.
set(platform_libraries
    PkgConfig::sdl2 PkgConfig::epoxy PkgConfig::bullet PkgConfig::openal PkgConfig::freetype2
    PkgConfig::harfbuzz PkgConfig::librsvg_2_0 PkgConfig::libpng PkgConfig::libcurl PkgConfig::simdjson
    navigation Threads::Threads)
set(platform_test_libraries PkgConfig::cpp_httplib)
set(model_libraries PkgConfig::liblz4 PkgConfig::libcrypto coherent_noise)

set(test_environment "SDL_VIDEODRIVER=offscreen" "ALSOFT_DRIVERS=null" "LIBGL_ALWAYS_SOFTWARE=1"
    "LSAN_OPTIONS=suppressions=${CMAKE_SOURCE_DIR}/tests/lsan.supp:print_suppressions=0")

# floor(<name> [BELOW <floor>] FOLDERS <folders below src>): the library <name>, and from the files beside its
# sources the programs <name>_test and <name>_bench.
function(floor name)
    cmake_parse_arguments(arg "" "BELOW" "FOLDERS" ${ARGN})
    set(sources)
    foreach(folder ${arg_FOLDERS})
        file(GLOB_RECURSE found CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/src/${folder}/*.cpp)
        list(APPEND sources ${found})
    endforeach()
    # "model" rooms of the scene folders are found by their own entry, never by a folder above them.
    set(tests ${sources})
    set(benches ${sources})
    list(FILTER tests INCLUDE REGEX "Test\\.cpp$")
    list(FILTER benches INCLUDE REGEX "Bench\\.cpp$")
    list(FILTER sources EXCLUDE REGEX "(Test|Bench)\\.cpp$")

    if(sources)
        add_library(${name} STATIC ${sources})
        set(scope PUBLIC)
    else()
        add_library(${name} INTERFACE)
        set(scope INTERFACE)
    endif()
    add_dependencies(${name} floors)
    target_include_directories(${name} ${scope} ${CMAKE_SOURCE_DIR}/src)
    target_link_libraries(${name} ${scope} ${arg_BELOW})
    if(sources)
        target_link_libraries(${name} PRIVATE ${${name}_libraries})
        target_compile_options(${name} PRIVATE ${with_standard_headers})
    endif()

    if(tests)
        add_executable(${name}_test ${tests})
        target_link_libraries(${name}_test test_support ${name} ${${name}_test_libraries})
        target_compile_options(${name}_test PRIVATE ${with_test_headers})
        gtest_discover_tests(${name}_test DISCOVERY_MODE PRE_TEST DISCOVERY_TIMEOUT 60
                             WORKING_DIRECTORY ${CMAKE_SOURCE_DIR}
                             PROPERTIES TIMEOUT 120 ENVIRONMENT "${test_environment}")
    endif()
    if(benches AND NOT SANITIZE)
        add_executable(${name}_bench EXCLUDE_FROM_ALL ${benches})
        target_link_libraries(${name}_bench bench_support ${name})
        target_compile_options(${name}_bench PRIVATE ${with_standard_headers})
        set_property(GLOBAL APPEND PROPERTY bench_programs ${name}_bench)
    endif()
endfunction()

# program(<name> FOLDER <folder> BELOW <floor> [LIBRARIES ...]): the program, and <name>_bench when it has benchmarks.
function(program name)
    cmake_parse_arguments(arg "" "FOLDER;BELOW" "LIBRARIES" ${ARGN})
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${arg_FOLDER}/*.cpp)
    set(measured ${sources})
    list(FILTER sources EXCLUDE REGEX "Bench\\.cpp$")
    add_executable(${name} ${sources})
    target_link_libraries(${name} ${arg_BELOW} ${arg_LIBRARIES})
    if(NOT measured STREQUAL sources AND NOT SANITIZE)
        list(FILTER measured EXCLUDE REGEX "/main\\.cpp$")
        add_executable(${name}_bench EXCLUDE_FROM_ALL ${measured})
        target_link_libraries(${name}_bench bench_support ${arg_BELOW} ${arg_LIBRARIES})
        set_property(GLOBAL APPEND PROPERTY bench_programs ${name}_bench)
    endif()
endfunction()
