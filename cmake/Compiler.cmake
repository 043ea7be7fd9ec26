# How everything is compiled: C++20, warnings are errors, ccache and mold where they work.

set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)

# As many compilers as there are cores, and 800 MB for each.
cmake_host_system_information(RESULT cores QUERY NUMBER_OF_LOGICAL_CORES)
cmake_host_system_information(RESULT memory QUERY TOTAL_PHYSICAL_MEMORY)
math(EXPR compilers "${memory} / 800 + 1")
if(compilers GREATER cores)
    set(compilers ${cores})
endif()
set(CMAKE_JOB_POOLS compilers=${compilers})
set(CMAKE_JOB_POOL_COMPILE compilers)

option(SANITIZE "Build with address and undefined-behaviour sanitizers" OFF)

# Some results are compared with the server's, so no multiply-add may be fused.
# Everything is position-independent in the same way, so that all can share one precompiled header.
add_compile_options(-fPIC -Wall -Wextra -Werror -Wno-unused-parameter -Wno-missing-field-initializers
    -ffp-contract=off -fno-omit-frame-pointer -fvisibility-inlines-hidden -fno-semantic-interposition
    -fdiagnostics-color=always)
# The standard library's stable_sort() calls what it has itself deprecated; typeid(*pointer) is meant as it runs.
add_compile_options(-Wno-deprecated-declarations -Wno-potentially-evaluated-expression)
# A newer compiler's new warning keeps nobody from playing.
add_compile_options(${WARNINGS})

if(SANITIZE)
    add_compile_options(-fsanitize=address,undefined -fno-sanitize=vptr,function -fno-sanitize-recover=undefined)
    add_link_options(-fsanitize=address,undefined)
endif()

# These two only save time, so each is tried: it may be there and not work, as a cache that root has made.
set(trial ${CMAKE_CXX_COMPILER} -x c++ /dev/null -o ${CMAKE_BINARY_DIR}/trial)
find_program(MOLD mold)
execute_process(COMMAND ${trial} -shared -fuse-ld=mold RESULT_VARIABLE mold_fails OUTPUT_QUIET ERROR_QUIET)
if(MOLD AND NOT mold_fails)
    add_link_options(-fuse-ld=mold)
endif()

# The cache must serve every work tree: paths count from the tree's root, and debug
# information names them the same way.
find_program(CCACHE ccache)
execute_process(COMMAND ${CCACHE} ${trial} -c RESULT_VARIABLE ccache_fails OUTPUT_QUIET ERROR_QUIET)
if(CCACHE AND NOT ccache_fails)
    if(CMAKE_SOURCE_DIR MATCHES " ")
        # It can't shorten a path with a blank, and other trees would look for this one's headers.
        set(apart CCACHE_NAMESPACE=${CMAKE_SOURCE_DIR})
    endif()
    set(CMAKE_CXX_COMPILER_LAUNCHER env ${apart}
        CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_MAXSIZE=20G CCACHE_PCH_EXTSUM=1 CCACHE_DEPEND=1
        CCACHE_SLOPPINESS=pch_defines,time_macros ${CCACHE})
endif()
add_compile_options(-ffile-prefix-map=${CMAKE_SOURCE_DIR}=.)
