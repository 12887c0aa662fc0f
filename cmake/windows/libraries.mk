# Builds the client's libraries for Windows, as static libraries, from Debian's source packages. scripts/windows-libraries
# runs this file in the folder that receives them.

host := x86_64-w64-mingw32
recipe := $(patsubst %/,%,$(dir $(abspath $(lastword $(MAKEFILE_LIST)))))
ccache := $(shell command -v ccache)
cc := $(ccache) $(host)-gcc-posix

# The slow libraries come first.
with_cmake := libsdl2 xz-utils fmtlib simdjson pugixml utf8proc googletest libpng1.6 freetype libsdl2-mixer libsdl2-image curl
libraries := openssl $(with_cmake) libunibreak lua5.4 cpp-httplib

# Keeps the paths of this machine out of the libraries, and lets all checkouts share the compiler's cache.
export CFLAGS := -O2 -ffile-prefix-map=$(CURDIR)/=
export CXXFLAGS := $(CFLAGS)
export CCACHE_BASEDIR := $(CURDIR)
export CCACHE_NOHASHDIR := 1

.PHONY: all fetch $(libraries) headers descriptions
all: headers descriptions

# Lists the versions of the downloaded sources in the file "versions".
fetch: $(addprefix sources/,$(libraries))
	for source in $^; do dpkg-parsechangelog -l $$source/debian/changelog | sed -n 's/^\(Source\|Version\): //p' | paste -sd ' '; done >versions

$(libraries): %: sources/%
sources/%:
	$(recipe)/../../scripts/fetch-source $* $@
	install -D -m 644 $@/debian/copyright licences/$*

$(with_cmake):
	cmake -S sources/$@ -B builds/$@ -G "Unix Makefiles" $(ccache:%=-DCMAKE_C_COMPILER_LAUNCHER=%) \
	    $(ccache:%=-DCMAKE_CXX_COMPILER_LAUNCHER=%) -DCMAKE_TOOLCHAIN_FILE=$(recipe)/toolchain.cmake \
	    -DTYRSK_LIBRARIES=$(CURDIR) -DCMAKE_INSTALL_PREFIX=$(CURDIR) -DCMAKE_BUILD_TYPE=Release -DBUILD_SHARED_LIBS=OFF $(options)
	$(MAKE) -C builds/$@ install

fmtlib: options := -DFMT_TEST=OFF -DFMT_DOC=OFF
libpng1.6: options := -DPNG_SHARED=OFF -DPNG_TESTS=OFF
freetype: options := -DFT_DISABLE_HARFBUZZ=ON -DFT_DISABLE_BROTLI=ON -DFT_DISABLE_BZIP2=ON -DFT_REQUIRE_PNG=ON
libsdl2: options := -DSDL_SHARED=OFF -DSDL_TEST=OFF -DSDL_JOYSTICK=OFF -DSDL_HAPTIC=OFF -DSDL_HIDAPI=OFF -DSDL_SENSOR=OFF
libsdl2-mixer: options := -DSDL2MIXER_VENDORED=OFF -DSDL2MIXER_SAMPLES=OFF -DSDL2MIXER_DEPS_SHARED=OFF -DSDL2MIXER_FLAC=OFF \
    -DSDL2MIXER_MP3=OFF -DSDL2MIXER_MOD=OFF -DSDL2MIXER_MIDI=OFF -DSDL2MIXER_OPUS=OFF -DSDL2MIXER_VORBIS=OFF \
    -DSDL2MIXER_WAVPACK=OFF
libsdl2-image: options := -DSDL2IMAGE_VENDORED=OFF -DSDL2IMAGE_SAMPLES=OFF -DSDL2IMAGE_TESTS=OFF -DSDL2IMAGE_DEPS_SHARED=OFF \
    -DSDL2IMAGE_AVIF=OFF -DSDL2IMAGE_JPG=OFF -DSDL2IMAGE_JXL=OFF -DSDL2IMAGE_TIF=OFF -DSDL2IMAGE_WEBP=OFF
curl: options := -DCURL_USE_OPENSSL=ON -DCURL_CA_BUNDLE=none -DCURL_CA_PATH=none -DCURL_DISABLE_OPENSSL_AUTO_LOAD_CONFIG=ON \
    -DHTTP_ONLY=ON -DCURL_USE_LIBSSH2=OFF -DCURL_USE_LIBPSL=OFF -DUSE_LIBIDN2=OFF -DBUILD_CURL_EXE=OFF -DBUILD_TESTING=OFF

freetype libsdl2-image: libpng1.6
libsdl2-image libsdl2-mixer: libsdl2
curl: openssl

# OpenSSL reads files from the folders that are given to build_libs. Only administrators can write to them.
openssl: folder := C:/Program Files/Common Files/SSL
openssl: export CFLAGS := -O2 # OpenSSL stores its flags, too
openssl:
	cd sources/$@ && CC="$(cc)" ./Configure mingw64 --prefix=$(CURDIR) --libdir=lib -D_WIN32_WINNT=0x0A00 \
	    no-shared no-tests no-engine no-legacy no-module no-autoload-config
	$(MAKE) -C sources/$@ build_libs OPENSSLDIR='$(folder)' ENGINESDIR='$(folder)' MODULESDIR='$(folder)'
	$(MAKE) -C sources/$@ install_dev

libunibreak:
	cd sources/$@ && autoreconf -fi && ./configure --host=$(host) --prefix=$(CURDIR) --disable-shared CC="$(cc)"
	$(MAKE) -C sources/$@ install

# As in Debian's liblua5.4-c++, errors of scripts are C++ exceptions.
lua5.4:
	cd sources/$@/src && rm -f lua.c luac.c *.o && $(host)-g++-posix -x c++ -O2 -DLUA_COMPAT_5_3 -c *.c
	$(host)-ar rcs lib/liblua5.4-c++.a sources/$@/src/*.o
	cd sources/$@/src && install -D -m 644 -t $(CURDIR)/include/lua5.4 lua.h luaconf.h lualib.h lauxlib.h

cpp-httplib:
	install -D -m 644 -t include sources/$@/httplib.h

# These libraries consist of headers, so that Debian's packages also serve Windows.
headers:
	mkdir -p include
	ln -sfn -t include $(addprefix /usr/include/,asio asio.hpp glm utf8 utf8.h)

# Adds the descriptions for pkg-config that some libraries lack, and replaces those that do not fit static libraries. No
# description contains the path of this folder, so that the compiler's cache is also useful for other folders.
descriptions: $(libraries)
	cp $(recipe)/pkgconfig/* lib/pkgconfig
	sed -i 's|$(CURDIR)|$${pcfiledir}/../..|' lib/pkgconfig/*.pc
