# Compiles for Windows with the mingw compiler. scripts/windows-libraries makes the libraries.
set(CMAKE_SYSTEM_NAME Windows)
set(CMAKE_SYSTEM_PROCESSOR x86_64)
set(host x86_64-w64-mingw32)
set(CMAKE_C_COMPILER ${host}-gcc-posix)
set(CMAKE_CXX_COMPILER ${host}-g++-posix)
set(CMAKE_RC_COMPILER ${host}-windres)

get_filename_component(libraries ${CMAKE_CURRENT_LIST_DIR}/../../build/windows-libraries ABSOLUTE)
set(TYRSK_LIBRARIES ${libraries} CACHE PATH "The libraries for Windows")
list(APPEND CMAKE_TRY_COMPILE_PLATFORM_VARIABLES TYRSK_LIBRARIES)
set(CMAKE_FIND_ROOT_PATH ${TYRSK_LIBRARIES} /usr/${host})
set(CMAKE_FIND_ROOT_PATH_MODE_PROGRAM NEVER)
set(CMAKE_FIND_ROOT_PATH_MODE_LIBRARY ONLY)
set(CMAKE_FIND_ROOT_PATH_MODE_INCLUDE ONLY)
set(CMAKE_FIND_ROOT_PATH_MODE_PACKAGE ONLY)
set(ENV{PKG_CONFIG_LIBDIR} ${TYRSK_LIBRARIES}/lib/pkgconfig:/usr/${host}/lib/pkgconfig)
unset(ENV{PKG_CONFIG_PATH}) # may lead to libraries for Linux
set(ZLIB_LIBRARY /usr/${host}/lib/libz.a) # the default is a DLL
