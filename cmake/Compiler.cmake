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

# A second worktree shares the cache only with the first three settings. Depend mode saves a preprocessor run on each
# miss, and huge pages make clang about 12 % faster.
find_program(CCACHE ccache)
if(CCACHE)
    set(CMAKE_CXX_COMPILER_LAUNCHER
        env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_SLOPPINESS=pch_defines,time_macros
        CCACHE_DEPEND=1 CCACHE_INODECACHE=1 GLIBC_TUNABLES=glibc.malloc.hugetlb=1 ${CCACHE})
endif()
