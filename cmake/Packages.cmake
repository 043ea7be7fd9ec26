# The libraries of the system that the project stands on; tools/packages.txt lists them. There are no tests
# where GoogleTest is missing, as on the machine of somebody who only plays.

find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
find_package(GTest)
pkg_check_modules(LIBRARIES REQUIRED IMPORTED_TARGET
    sdl2 SDL2_image libpng libjpeg epoxy freetype2 fribidi icu-uc icu-i18n libpcre2-8 fmt
    openal sndfile libcurl libssl libcrypto zlib libzip sqlite3)
if(GTest_FOUND)
    pkg_check_modules(TEST_LIBRARIES REQUIRED IMPORTED_TARGET pugixml)
endif()
