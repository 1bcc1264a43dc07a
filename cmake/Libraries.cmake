# The libraries that the engine wraps.
find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
find_package(OpenSSL REQUIRED)
pkg_check_modules(LIBRARIES REQUIRED IMPORTED_TARGET
  sdl2 SDL2_image epoxy freetype2 harfbuzz icu-i18n icu-uc openal sndfile libcurl yaml-cpp libsecret-1 libssl libcrypto zlib cpp-httplib zxing bullet box2d)
pkg_check_modules(BROWSER REQUIRED IMPORTED_TARGET wpe-webkit-1.1 wpebackend-fdo-1.0 wayland-server)
