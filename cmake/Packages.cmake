# The libraries of the system that the project stands on; tools/packages.txt lists them. Who only plays gets no
# tests, so that nothing they need can keep him from it, whatever of it is there.

option(TESTS "Build the tests, too" OFF)

find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
pkg_check_modules(LIBRARIES REQUIRED IMPORTED_TARGET
    sdl2 libpng libjpeg epoxy freetype2 fribidi icu-uc fmt
    openal sndfile libcurl libssl libcrypto zlib libzip sqlite3)
if(TESTS)
    find_package(GTest)
    pkg_check_modules(TEST_LIBRARIES IMPORTED_TARGET pugixml)
    if(NOT TARGET GTest::gmock OR NOT TEST_LIBRARIES_FOUND)
        message(FATAL_ERROR "The tests need GoogleTest with its mocks, and pugixml. "
            "tools/build default installs what is missing.")
    endif()
endif()
