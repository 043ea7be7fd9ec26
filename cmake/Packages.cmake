# The libraries of the system that the project stands on. tools/packages.txt installs them.

find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
find_package(GTest REQUIRED)
pkg_check_modules(LIBRARIES REQUIRED IMPORTED_TARGET
    sdl2 SDL2_image libpng libjpeg epoxy freetype2 fribidi icu-uc icu-i18n libpcre2-8 fmt
    openal sndfile libcurl libssl libcrypto zlib libzip sqlite3)
# What only tests use.
pkg_check_modules(TEST_LIBRARIES REQUIRED IMPORTED_TARGET pugixml)
