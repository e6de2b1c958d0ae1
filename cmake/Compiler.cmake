# Warnings are errors, and numbers come out the same everywhere: no fused multiply-add, no fast-math.
add_compile_options(-Wall -Wextra -Werror -Wshadow -Wnon-virtual-dtor -Woverloaded-virtual
                    -ffp-contract=off -fno-math-errno -pthread)
# The library's own stable sort uses a function that it calls deprecated.
add_compile_options(-Wno-deprecated-declarations)
add_link_options(-pthread)
if(SANITIZE)
    add_compile_options(-O0 -g1 -fsanitize=address,undefined -fno-sanitize-recover=undefined
                        -fno-omit-frame-pointer)
    add_link_options(-fsanitize=address,undefined)
    set(CMAKE_CXX_FLAGS_RELEASE "")
else()
    set(CMAKE_CXX_FLAGS_RELEASE "-O2")
endif()
add_link_options(-fuse-ld=lld)

# A second worktree of the same sources shares the cache only with these three settings.
find_program(CCACHE ccache)
if(CCACHE)
    set(CMAKE_CXX_COMPILER_LAUNCHER
        ${CMAKE_COMMAND} -E env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1
        CCACHE_SLOPPINESS=pch_defines,time_macros ${CCACHE})
endif()
