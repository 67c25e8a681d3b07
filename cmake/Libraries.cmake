# Everything that comes from outside, found once.
find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
find_package(GTest REQUIRED)
foreach(library sdl2 SDL2_image SDL2_mixer freetype2 glesv2 libcurl jsoncpp pugixml minizip zlib libcrypto)
    pkg_check_modules(${library} REQUIRED IMPORTED_TARGET ${library})
endforeach()
