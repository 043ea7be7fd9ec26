# Finds the folders of sources and tests, so that a new one needs no line anywhere.

# The folders below `root` that hold .cpp files, relative to it.
function(folders_with_sources root result)
    file(GLOB_RECURSE files CONFIGURE_DEPENDS RELATIVE ${root} ${root}/*.cpp)
    set(folders)
    foreach(file ${files})
        get_filename_component(folder ${file} DIRECTORY)
        if(folder)
            list(APPEND folders ${folder})
        endif()
    endforeach()
    list(REMOVE_DUPLICATES folders)
    set(${result} ${folders} PARENT_SCOPE)
endfunction()

# A precompiled header for the targets of one `kind`, which are optimised as `level` says.
function(add_prefix kind level)
    set(name prefix-${kind})
    add_library(${name} OBJECT ${CMAKE_SOURCE_DIR}/src/prefix.cpp)
    target_precompile_headers(${name} PRIVATE <prefix.h> ${ARGN})
    target_include_directories(${name} PRIVATE ${CMAKE_SOURCE_DIR}/src)
    target_compile_options(${name} PRIVATE ${level})
    target_link_libraries(${name} PRIVATE PkgConfig::LIBRARIES Threads::Threads)
    # It holds the paths of its work tree, so each tree makes its own, and the cache knows it by its source.
    set_target_properties(${name} PROPERTIES CXX_COMPILER_LAUNCHER "" LEVEL ${level})
    set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/src/prefix.h)
    file(SHA256 ${CMAKE_SOURCE_DIR}/src/prefix.h sum)
    file(CONFIGURE OUTPUT CMakeFiles/${name}.dir/cmake_pch.hxx.pch.sum CONTENT "${sum} ${ARGN}")
endfunction()

# A target of ours: sees src/, the libraries and the precompiled header of its kind.
function(set_up_target name kind)
    get_target_property(level prefix-${kind} LEVEL)
    target_compile_options(${name} PRIVATE ${level})
    target_include_directories(${name} PRIVATE ${CMAKE_SOURCE_DIR}/src)
    target_link_libraries(${name} PRIVATE PkgConfig::LIBRARIES Threads::Threads)
    target_precompile_headers(${name} REUSE_FROM prefix-${kind})
endfunction()

# src/tessel/base becomes the object library tessel-base; together they are libwrenholt.
# src/app and its folders make the client's own program.
function(add_source_folders)
    add_prefix(engine ${ENGINE_LEVEL})
    add_prefix(game ${GAME_LEVEL})

    add_library(wrenholt SHARED src/prefix.cpp)
    # A symbol of its own would keep it from using the precompiled header.
    set_target_properties(wrenholt PROPERTIES DEFINE_SYMBOL "")
    set_up_target(wrenholt game)
    add_executable(wrenholt-client src/prefix.cpp)
    set_up_target(wrenholt-client game)
    target_link_libraries(wrenholt-client PRIVATE wrenholt)

    folders_with_sources(${CMAKE_SOURCE_DIR}/src folders)
    foreach(folder ${folders})
        string(REPLACE "/" "-" name ${folder})
        file(GLOB files CONFIGURE_DEPENDS src/${folder}/*.cpp)
        add_library(${name} OBJECT ${files})
        if(folder MATCHES "^tessel(/|$)")
            set_up_target(${name} engine)
        else()
            set_up_target(${name} game)
        endif()
        if(folder MATCHES "^app(/|$)")
            target_link_libraries(wrenholt-client PRIVATE ${name})
        else()
            target_link_libraries(wrenholt PRIVATE ${name})
        endif()
    endforeach()
endfunction()

# tests/tessel/base becomes the program test-tessel-base. tests/support holds what tests share.
# tests/fuzz builds itself, see there.
function(add_test_folders)
    add_prefix(test -O0 <gmock/gmock.h>)
    target_link_libraries(prefix-test PRIVATE GTest::gmock)

    file(GLOB support CONFIGURE_DEPENDS tests/support/*.cpp)
    add_library(test-support OBJECT ${support})
    set_up_target(test-support test)
    target_include_directories(test-support PUBLIC tests)
    target_link_libraries(test-support PRIVATE GTest::gmock)

    folders_with_sources(${CMAKE_SOURCE_DIR}/tests folders)
    list(REMOVE_ITEM folders support fuzz)
    foreach(folder ${folders})
        string(REPLACE "/" "-" name test-${folder})
        file(GLOB files CONFIGURE_DEPENDS tests/${folder}/*.cpp)
        add_executable(${name} ${files})
        set_up_target(${name} test)
        target_link_libraries(${name} PRIVATE
            test-support wrenholt GTest::gmock GTest::gtest_main PkgConfig::TEST_LIBRARIES)
        # Some start the client itself, and most read the content.
        add_dependencies(${name} wrenholt-client)
        add_test(NAME ${name} COMMAND ${name} WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
        set_tests_properties(${name} PROPERTIES TIMEOUT 900)
    endforeach()
endfunction()
