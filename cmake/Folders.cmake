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

# A target of ours: sees src/, the libraries and the precompiled header.
function(set_up_target name)
    target_include_directories(${name} PRIVATE ${CMAKE_SOURCE_DIR}/src)
    target_link_libraries(${name} PRIVATE PkgConfig::LIBRARIES Threads::Threads)
    target_precompile_headers(${name} REUSE_FROM prefix)
endfunction()

# src/tessel/base becomes the object library tessel-base; together they are libwrenholt.
function(add_source_folders)
    add_library(prefix OBJECT src/prefix.cpp)
    target_precompile_headers(prefix PRIVATE <prefix.h>)
    target_include_directories(prefix PRIVATE src)
    target_link_libraries(prefix PRIVATE PkgConfig::LIBRARIES Threads::Threads)

    add_library(wrenholt SHARED src/prefix.cpp)
    # A symbol of its own would keep it from using the precompiled header.
    set_target_properties(wrenholt PROPERTIES DEFINE_SYMBOL "")
    set_up_target(wrenholt)

    folders_with_sources(${CMAKE_SOURCE_DIR}/src folders)
    list(FILTER folders EXCLUDE REGEX "^app(/|$)")
    foreach(folder ${folders})
        string(REPLACE "/" "-" name ${folder})
        file(GLOB files CONFIGURE_DEPENDS src/${folder}/*.cpp src/${folder}/*.h)
        add_library(${name} OBJECT ${files})
        set_up_target(${name})
        target_link_libraries(wrenholt PRIVATE ${name})
    endforeach()
endfunction()

# tests/tessel/base becomes the program test-tessel-base. tests/support holds what tests share.
# tests/fuzz builds itself, see there.
function(add_test_folders)
    file(GLOB support CONFIGURE_DEPENDS tests/support/*.cpp)
    folders_with_sources(${CMAKE_SOURCE_DIR}/tests folders)
    list(REMOVE_ITEM folders support fuzz)
    foreach(folder ${folders})
        string(REPLACE "/" "-" name test-${folder})
        file(GLOB files CONFIGURE_DEPENDS tests/${folder}/*.cpp)
        add_executable(${name} ${files} ${support})
        set_target_properties(${name} PROPERTIES UNITY_BUILD OFF)
        set_up_target(${name})
        target_include_directories(${name} PRIVATE tests)
        target_link_libraries(${name} PRIVATE wrenholt GTest::gmock GTest::gtest_main PkgConfig::TEST_LIBRARIES)
        add_test(NAME ${name} COMMAND ${name} WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
        set_tests_properties(${name} PROPERTIES TIMEOUT 600)
    endforeach()
endfunction()
