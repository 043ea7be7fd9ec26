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

# One source that includes all of ROOT/FOLDER: a file costs little but its headers and the templates that they
# make. The whole folder, as in smaller batches two equal names would meet only on the day a file is added.
# CMake's own unity files name their work tree, so no other tree would find them in the compiler's cache.
function(unity_source root folder result)
    file(GLOB files RELATIVE ${CMAKE_SOURCE_DIR} ${root}/${folder}/*.cpp)
    list(TRANSFORM files REPLACE "(.+)" "#include \"\\1\"\n")
    string(JOIN "" text ${files})
    file(CONFIGURE OUTPUT unity/${root}/${folder}.cpp CONTENT "${text}" @ONLY)
    set(${result} ${CMAKE_BINARY_DIR}/unity/${root}/${folder}.cpp PARENT_SCOPE)
endfunction()

# A precompiled header for the targets of one `kind`, which are optimised as `level` says; further arguments are
# options for it. CMake's own way puts the work tree's path where the compiler's cache can't leave it out.
function(add_prefix kind level)
    set(name prefix-${kind})
    add_library(${name} OBJECT src/prefix.cpp)
    target_include_directories(${name} PRIVATE src)
    # It keeps no dates of headers: clang would refuse others, and Ninja doesn't see it when an update brings older ones.
    target_compile_options(${name} PRIVATE
        ${level} -xc++-header -fpch-instantiate-templates -Xclang -fno-pch-timestamp ${ARGN})
    target_link_libraries(${name} PRIVATE PkgConfig::LIBRARIES Threads::Threads)
    # It holds the paths of its work tree, so each tree makes its own, and the cache knows it by its source.
    # The cache looks for that sum only beside a file that ends in .pch.
    set(made CMakeFiles/${name}.dir/src/prefix.cpp.o)
    set(header ${name}.pch)
    file(CREATE_LINK ${made} ${CMAKE_BINARY_DIR}/${header} RESULT failure SYMBOLIC)
    if(failure)
        set(header ${made})  # The disk knows no links. Only the cache misses its sum.
    endif()
    set_target_properties(${name} PROPERTIES CXX_COMPILER_LAUNCHER "" LEVEL ${level} HEADER ${header} MADE ${made})
    set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS src/prefix.h)
    file(SHA256 ${CMAKE_SOURCE_DIR}/src/prefix.h sum)
    file(CONFIGURE OUTPUT ${header}.sum CONTENT "${sum} ${ARGN}")
endfunction()

# A target of ours with one source: sees src/, the libraries and the precompiled header of its kind.
function(set_up_target name kind)
    get_target_property(level prefix-${kind} LEVEL)
    get_target_property(header prefix-${kind} HEADER)
    get_target_property(made prefix-${kind} MADE)
    get_target_property(source ${name} SOURCES)
    target_compile_options(${name} PRIVATE ${level} -include-pch ${header})
    set_source_files_properties(${source} PROPERTIES OBJECT_DEPENDS ${CMAKE_BINARY_DIR}/${made})
    target_include_directories(${name} PRIVATE ${CMAKE_SOURCE_DIR}/src ${CMAKE_SOURCE_DIR})
    target_link_libraries(${name} PRIVATE PkgConfig::LIBRARIES Threads::Threads)
endfunction()

# src/tessel/base becomes the object library tessel-base; together they are libwrenholt.
# src/app and its folders make the client's own program.
function(add_source_folders)
    add_prefix(engine ${ENGINE_LEVEL})
    add_prefix(game ${GAME_LEVEL})

    add_library(wrenholt SHARED)
    target_link_libraries(wrenholt PRIVATE PkgConfig::LIBRARIES Threads::Threads)
    add_executable(wrenholt-client)
    target_link_libraries(wrenholt-client PRIVATE wrenholt)

    folders_with_sources(${CMAKE_SOURCE_DIR}/src folders)
    foreach(folder ${folders})
        string(REPLACE "/" "-" name ${folder})
        unity_source(src ${folder} source)
        add_library(${name} OBJECT ${source})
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

# These would still be running when all others have ended, so they start first, in three processes each.
set(long_test_folders core/commands display/tools server)

function(add_test_in_thirds program)
    foreach(third RANGE 2)
        add_test(NAME ${program}-${third} COMMAND ${program} WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
        set_tests_properties(${program}-${third} PROPERTIES TIMEOUT 1800 COST 1000
            ENVIRONMENT "GTEST_TOTAL_SHARDS=3;GTEST_SHARD_INDEX=${third}")
    endforeach()
endfunction()

# tests/tessel/base becomes the program test-tessel-base. tests/support holds what tests share.
# tests/fuzz builds itself, see there.
function(add_test_folders)
    add_prefix(test -O0 -includegmock/gmock.h)
    target_link_libraries(prefix-test PRIVATE GTest::gmock)

    unity_source(tests support support)
    add_library(test-support OBJECT ${support})
    set_up_target(test-support test)
    target_include_directories(test-support PUBLIC tests)
    target_link_libraries(test-support PRIVATE GTest::gmock)

    folders_with_sources(${CMAKE_SOURCE_DIR}/tests folders)
    list(REMOVE_ITEM folders support fuzz)
    foreach(folder ${folders})
        string(REPLACE "/" "-" name test-${folder})
        unity_source(tests ${folder} source)
        # Only the program waits for the client: some tests start it, and most read the content.
        add_library(${name}-objects OBJECT ${source})
        set_up_target(${name}-objects test)
        target_link_libraries(${name}-objects PRIVATE GTest::gmock PkgConfig::TEST_LIBRARIES)
        target_include_directories(${name}-objects PRIVATE tests)
        add_executable(${name})
        target_link_libraries(${name} PRIVATE ${name}-objects
            test-support wrenholt GTest::gmock GTest::gtest_main PkgConfig::LIBRARIES PkgConfig::TEST_LIBRARIES)
        add_dependencies(${name} wrenholt-client)
        if(folder IN_LIST long_test_folders)
            add_test_in_thirds(${name})
        else()
            add_test(NAME ${name} COMMAND ${name} WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
            set_tests_properties(${name} PROPERTIES TIMEOUT 1800)
        endif()
    endforeach()
endfunction()

# tests/plays/wheat.play becomes the test play-wheat, tests/plays/windows/shop.play the test play-windows-shop.
# The story, and some that ask for prices or put questions, are also played by somebody hasty: tests/plays/shop.play
# is play-shop-hasty, too.
function(add_plays)
    set(hasty barn boat buildings draftsman fjord harbour orders payments second_cards shop sunk_chest unions works)
    list(TRANSFORM hasty APPEND .play)
    file(GLOB_RECURSE plays CONFIGURE_DEPENDS RELATIVE ${CMAKE_SOURCE_DIR}/tests/plays tests/plays/*.play)
    foreach(play ${plays})
        string(REGEX REPLACE "\\.play$" "" name play-${play})
        string(REPLACE "/" "-" name ${name})
        add_play(${name} ${play})
        if(play MATCHES "^story_" OR play IN_LIST hasty)
            add_play(${name}-hasty ${play} --hasty)
        endif()
    endforeach()
endfunction()

# Further arguments are options for it.
function(add_play name play)
    add_test(NAME ${name} COMMAND wrenholt-client --play tests/plays/${play} ${ARGN} WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
    set_tests_properties(${name} PROPERTIES TIMEOUT 1800)
    # Whole chapters take longest, so they start first.
    if(play MATCHES "^(eager|story|half_hour)_")
        set_tests_properties(${name} PROPERTIES COST 900)
    endif()
endfunction()
