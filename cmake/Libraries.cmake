find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)

# pkg-config packages, as PkgConfig::<name>.
foreach(name sdl2 epoxy bullet openal freetype2 harfbuzz librsvg-2.0 libpng libcurl liblz4 simdjson
             cpp-httplib libcrypto sqlite3)
    string(REGEX REPLACE "[^a-z0-9]" "_" target ${name})
    pkg_check_modules(${target} REQUIRED IMPORTED_TARGET ${name})
endforeach()

# These two come without a pkg-config file.
function(plain_library target header)
    add_library(${target} INTERFACE)
    find_path(${target}_include ${header} REQUIRED PATH_SUFFIXES recastnavigation)
    target_include_directories(${target} SYSTEM INTERFACE ${${target}_include})
    foreach(name ${ARGN})
        find_library(${target}_${name} ${name} REQUIRED)
        target_link_libraries(${target} INTERFACE ${${target}_${name}})
    endforeach()
endfunction()
plain_library(navigation DetourNavMesh.h Recast Detour DetourTileCache)
plain_library(coherent_noise libnoise/noise.h noise)

find_package(GTest REQUIRED)
# It finds that out by itself, and the precompiled header knows no definitions of the command line.
set_target_properties(GTest::gtest PROPERTIES INTERFACE_COMPILE_OPTIONS "")
find_package(benchmark REQUIRED)
