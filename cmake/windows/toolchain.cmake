# Builds for Windows on Debian. WINDOWS_LIBRARIES is what libraries.sh has printed: the folders of Qt and the others.
set(CMAKE_SYSTEM_NAME Windows)
set(CMAKE_SYSTEM_PROCESSOR x86_64)

set(_system x86_64-w64-mingw32)
set(CMAKE_C_COMPILER ${_system}-gcc-posix)
set(CMAKE_CXX_COMPILER ${_system}-g++-posix)
set(CMAKE_RC_COMPILER ${_system}-windres)

list(APPEND CMAKE_TRY_COMPILE_PLATFORM_VARIABLES WINDOWS_LIBRARIES)
set(CMAKE_FIND_ROOT_PATH ${WINDOWS_LIBRARIES} /usr/${_system})
set(CMAKE_FIND_ROOT_PATH_MODE_PROGRAM NEVER)
set(CMAKE_FIND_ROOT_PATH_MODE_LIBRARY ONLY)
set(CMAKE_FIND_ROOT_PATH_MODE_INCLUDE ONLY)
set(CMAKE_FIND_ROOT_PATH_MODE_PACKAGE ONLY)
list(TRANSFORM WINDOWS_LIBRARIES APPEND /lib/pkgconfig OUTPUT_VARIABLE _descriptions)
list(JOIN _descriptions ":" _descriptions)
set(ENV{PKG_CONFIG_LIBDIR} "${_descriptions}")

# Qt's own tools run on this computer: those of Debian, which have the same version.
set(QT_HOST_PATH /usr)
set(QT_HOST_PATH_CMAKE_DIR /usr/lib/${CMAKE_HOST_SYSTEM_PROCESSOR}-linux-gnu/cmake)
