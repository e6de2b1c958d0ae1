# An upward include, or a source file outside all layers, fails the build.
file(GLOB_RECURSE all_sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/src/*.h ${CMAKE_SOURCE_DIR}/src/*.cpp)
add_custom_command(
    OUTPUT ${CMAKE_BINARY_DIR}/layers.checked
    COMMAND ${CMAKE_SOURCE_DIR}/tools/check-layers ${CMAKE_SOURCE_DIR}
    COMMAND ${CMAKE_COMMAND} -E touch ${CMAKE_BINARY_DIR}/layers.checked
    DEPENDS ${all_sources} ${CMAKE_SOURCE_DIR}/tools/check-layers ${CMAKE_SOURCE_DIR}/cmake/layers.txt
    COMMENT "Checking the layers")
add_custom_target(check_layers DEPENDS ${CMAKE_BINARY_DIR}/layers.checked)

# The libraries that the platform layer wraps; its headers expose none of them.
set(platform_libraries
    PkgConfig::sdl2 PkgConfig::epoxy PkgConfig::bullet PkgConfig::openal PkgConfig::freetype2
    PkgConfig::harfbuzz PkgConfig::librsvg_2_0 PkgConfig::libpng PkgConfig::libcurl PkgConfig::simdjson
    navigation Threads::Threads)
set(platform_test_libraries PkgConfig::cpp_httplib)
set(model_libraries PkgConfig::liblz4 PkgConfig::libcrypto)
set(scenes_libraries coherent_noise)

set(test_environment "SDL_VIDEODRIVER=offscreen" "ALSOFT_DRIVERS=null" "LIBGL_ALWAYS_SOFTWARE=1"
    "LSAN_OPTIONS=suppressions=${CMAKE_SOURCE_DIR}/tests/lsan.supp:print_suppressions=0")

# register_tests(<program>): one CTest entry per test. A sanitized program takes longer to start than most tests run, so
# it runs in a few shards instead.
function(register_tests program)
    if(NOT SANITIZE)
        gtest_discover_tests(${program} DISCOVERY_MODE PRE_TEST DISCOVERY_TIMEOUT 60
                             WORKING_DIRECTORY ${CMAKE_SOURCE_DIR}
                             PROPERTIES TIMEOUT 300 ENVIRONMENT "${test_environment}")
        return()
    endif()
    foreach(shard RANGE 7)
        set(name sanitized.${program}.${shard})
        add_test(NAME ${name} COMMAND ${program} --gtest_brief=1 WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
        set_tests_properties(${name} PROPERTIES TIMEOUT 900
                             ENVIRONMENT "${test_environment};GTEST_TOTAL_SHARDS=8;GTEST_SHARD_INDEX=${shard}")
    endforeach()
endfunction()

# add_layer(<name> [BELOW <layer>] FOLDERS <folders below src>): the library <name>, and from the files beside its
# sources the programs <name>_test and <name>_bench.
function(add_layer name)
    cmake_parse_arguments(arg "" "BELOW" "FOLDERS" ${ARGN})
    set(sources)
    foreach(folder ${arg_FOLDERS})
        file(GLOB_RECURSE found CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/src/${folder}/*.cpp)
        list(APPEND sources ${found})
    endforeach()
    set(tests ${sources})
    set(benches ${sources})
    list(FILTER tests INCLUDE REGEX "Test\\.cpp$")
    list(FILTER benches INCLUDE REGEX "Bench\\.cpp$")
    list(FILTER sources EXCLUDE REGEX "(Test|Bench|/main)\\.cpp$")

    if(sources)
        add_library(${name} STATIC ${sources})
        set(scope PUBLIC)
    else()
        add_library(${name} INTERFACE)
        set(scope INTERFACE)
    endif()
    add_dependencies(${name} check_layers)
    target_include_directories(${name} ${scope} ${CMAKE_SOURCE_DIR}/src)
    target_link_libraries(${name} ${scope} ${arg_BELOW})
    if(sources)
        target_link_libraries(${name} PRIVATE ${${name}_libraries})
        target_compile_options(${name} PRIVATE ${with_standard_headers})
    endif()

    if(arg_BELOW)
        set(fixtures model_fixtures)
    endif()
    if(tests)
        add_executable(${name}_test ${tests})
        target_link_libraries(${name}_test test_support ${name} ${${name}_test_libraries} ${fixtures})
        target_compile_options(${name}_test PRIVATE ${with_test_headers})
        register_tests(${name}_test)
    endif()
    if(benches AND NOT SANITIZE)
        add_executable(${name}_bench EXCLUDE_FROM_ALL ${benches})
        target_link_libraries(${name}_bench bench_support ${name} ${fixtures})
        target_compile_options(${name}_bench PRIVATE ${with_standard_headers})
        set_property(GLOBAL APPEND PROPERTY bench_programs ${name}_bench)
    endif()
endfunction()

# add_layers(<file>): one layer for each line of the file, each on top of the one before.
function(add_layers file)
    set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${file})
    file(STRINGS ${file} lines REGEX "^[a-z]")
    set(below)
    foreach(line ${lines})
        separate_arguments(folders UNIX_COMMAND ${line})
        list(POP_FRONT folders name)
        list(REMOVE_ITEM folders "<")
        add_layer(${name} ${below} FOLDERS ${folders})
        set(below BELOW ${name})
    endforeach()
endfunction()

# program(<name> FOLDER <folder> BELOW <layer> [LIBRARIES ...]): the program, and <name>_bench when it has benchmarks.
function(program name)
    cmake_parse_arguments(arg "" "FOLDER;BELOW" "LIBRARIES" ${ARGN})
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${arg_FOLDER}/*.cpp)
    list(FILTER sources EXCLUDE REGEX "Test\\.cpp$")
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
