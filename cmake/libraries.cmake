# Everything comes from the distribution's packages; tools/packages.txt lists them.
find_package(PkgConfig REQUIRED)
find_package(GTest REQUIRED)
find_package(benchmark REQUIRED)
find_package(Threads REQUIRED)
find_package(OpenSSL REQUIRED)
find_package(CURL REQUIRED)
find_package(BZip2 REQUIRED)
find_package(ZLIB REQUIRED)
find_package(Protobuf REQUIRED)
include(GoogleTest)

pkg_check_modules(VIEW REQUIRED IMPORTED_TARGET sdl2 epoxy freetype2 harfbuzz libpng libjpeg)
pkg_check_modules(SOUND REQUIRED IMPORTED_TARGET openal vorbisfile vorbisenc vorbis ogg)
pkg_check_modules(ZIP REQUIRED IMPORTED_TARGET libzip)
# These take 25 ms to load: only movie_module needs them, which is opened with the first movie.
pkg_check_modules(MOVIE REQUIRED IMPORTED_TARGET libavformat libavcodec libavutil libswscale libswresample)
pkg_check_modules(HTTP REQUIRED IMPORTED_TARGET cpp-httplib)
pkg_check_modules(DRAW REQUIRED IMPORTED_TARGET librsvg-2.0) # pictures of the sample content, at build time only
set_target_properties(PkgConfig::DRAW PROPERTIES INTERFACE_COMPILE_OPTIONS "") # its -pthread would not fit the precompiled header

set(ENGINE_LIBRARIES PkgConfig::VIEW PkgConfig::SOUND PkgConfig::ZIP CURL::libcurl OpenSSL::Crypto
                     BZip2::BZip2 ZLIB::ZLIB Threads::Threads)
set(GAME_LIBRARIES protobuf::libprotobuf)
set(SERVER_LIBRARIES PkgConfig::HTTP Threads::Threads)
