# Parsing the standard headers costs more than compiling our own code. They are parsed once, into a file whose place
# follows from its content and the compiler's options: every worktree finds the same one, and the compiler cache gives
# its hits to all of them. Project headers never belong in here.

# precompiled(<variable> <header> [<option> ...]): sets the variable to the options that use the precompiled header.
function(precompiled variable header)
    get_directory_property(options COMPILE_OPTIONS)
    list(TRANSFORM options REPLACE "^SHELL:" "")
    string(JOIN " " options ${CMAKE_CXX_FLAGS} ${CMAKE_CXX_FLAGS_RELEASE} ${options} -std=c++20 ${ARGN})
    separate_arguments(arguments UNIX_COMMAND "${options}")
    file(READ ${header} content)
    string(SHA1 key "${content} ${options} ${CMAKE_CXX_COMPILER_VERSION}")

    set(folder ${CMAKE_BINARY_DIR})
    if(DEFINED ENV{XDG_CACHE_HOME})
        set(folder $ENV{XDG_CACHE_HOME}/rookmoor)
    elseif(DEFINED ENV{HOME})
        set(folder $ENV{HOME}/.cache/rookmoor)
    endif()
    set(folder ${folder}/${key})

    # The compiler refuses the file once a library that it holds was updated.
    execute_process(COMMAND ${CMAKE_CXX_COMPILER} ${arguments} -include-pch ${folder}/Headers.pch -fsyntax-only
                            -x c++ /dev/null
                    RESULT_VARIABLE stale OUTPUT_QUIET ERROR_QUIET)
    if(stale)
        file(WRITE ${folder}/Headers.h "${content}")
        string(RANDOM LENGTH 12 unfinished)  # two builds may begin at the same time
        execute_process(COMMAND ${CMAKE_CXX_COMPILER} ${arguments} -Xclang -fno-pch-timestamp
                                -fpch-instantiate-templates -x c++-header ${folder}/Headers.h
                                -o ${folder}/${unfinished}
                        COMMAND_ERROR_IS_FATAL ANY)
        file(RENAME ${folder}/${unfinished} ${folder}/Headers.pch)
    endif()
    set(${variable} ${ARGN} "SHELL:-include-pch ${folder}/Headers.pch" PARENT_SCOPE)
endfunction()

# Packages that come or go bring the question up again.
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS
             /var/lib/dpkg/status ${CMAKE_SOURCE_DIR}/cmake/StandardHeaders.h
             ${CMAKE_SOURCE_DIR}/tests/support/TestHeaders.h)
precompiled(with_standard_headers ${CMAKE_SOURCE_DIR}/cmake/StandardHeaders.h)
# Tests run for milliseconds and are compiled all day: not worth an optimiser.
precompiled(with_test_headers ${CMAKE_SOURCE_DIR}/tests/support/TestHeaders.h -O0)
