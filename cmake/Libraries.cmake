# Everything that comes from outside, found once.
find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
find_package(GTest REQUIRED)
foreach(library sdl2 SDL2_image SDL2_mixer libpng freetype2 glesv2 libcurl jsoncpp pugixml sqlite3 minizip zlib libcrypto)
    pkg_check_modules(${library} REQUIRED IMPORTED_TARGET ${library})
    # Some ask for definitions that g++ has anyway; without them all targets can share one precompiled header.
    set_property(TARGET PkgConfig::${library} PROPERTY INTERFACE_COMPILE_OPTIONS "")
endforeach()
# The phone's Java side is reached through jni.h. No Java library is linked: on a phone the running VM brings itself.
find_package(Java REQUIRED COMPONENTS Development Runtime)
file(REAL_PATH "${Java_JAVAC_EXECUTABLE}" javac)
cmake_path(GET javac PARENT_PATH java_home)
cmake_path(GET java_home PARENT_PATH java_home)
if(NOT ANDROID) # which has a jni.h of its own
    set(JNI_HEADERS "${java_home}/include" "${java_home}/include/linux")
endif()
