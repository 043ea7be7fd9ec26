# How everything is compiled: C++20, warnings are errors, ccache and mold where they are there.

set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)
set(CMAKE_UNITY_BUILD_BATCH_SIZE 12)

# -DCMAKE_UNITY_BUILD=ON is for machines that build everything once, from scratch.
if(CMAKE_UNITY_BUILD)
    # It takes types that one file keeps to itself for types of a header.
    add_compile_options(-Wno-subobject-linkage)
endif()

option(SANITIZE "Build with address and undefined-behaviour sanitizers" OFF)

# Some results are compared with the server's, so no multiply-add may be fused.
# Everything is position-independent in the same way, so that all can share one precompiled header.
add_compile_options(-fPIC -Wall -Wextra -Werror -Wno-unused-parameter -Wno-missing-field-initializers
    -ffp-contract=off -fno-omit-frame-pointer -fvisibility-inlines-hidden -fdiagnostics-color=always)

if(SANITIZE)
    add_compile_options(-fsanitize=address,undefined -fno-sanitize=vptr -fno-sanitize-recover=undefined)
    add_link_options(-fsanitize=address,undefined)
    # The sanitizers make the optimiser see faults that are not there.
    add_compile_options(-Wno-maybe-uninitialized -Wno-array-bounds -Wno-stringop-overflow)
endif()

find_program(MOLD mold)
if(MOLD)
    add_link_options(-fuse-ld=mold)
endif()

# The cache must serve every work tree: paths count from the tree's root, and debug
# information names them the same way.
find_program(CCACHE ccache)
if(CCACHE)
    set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_COMMAND} -E env
        CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_MAXSIZE=20G
        CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ${CCACHE})
    set(CMAKE_C_COMPILER_LAUNCHER ${CMAKE_CXX_COMPILER_LAUNCHER})
endif()
add_compile_options(-ffile-prefix-map=${CMAKE_SOURCE_DIR}=.)
