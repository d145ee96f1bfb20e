#!/bin/bash
# cmake/windows/libraries.sh [--tests]: builds Qt and the other libraries for Windows from Debian's source packages, in the
# versions that this computer itself has, and prints the folders in which they lie. They are kept outside the checkout, and
# built again only when a version or what stands here changes. What was interrupted goes on where it stopped.
set -euo pipefail
here=$(dirname "$(realpath "${BASH_SOURCE[0]}")")
cache=${XDG_CACHE_HOME:-$HOME/.cache}/vodevad-windows
system=x86_64-w64-mingw32
say() { echo "$*" >&2; }

mkdir -p "$cache/lists/partial"
cache=$(realpath "$cache")
exec 9>"$cache/lock"
flock -n 9 || { say "Waiting for another build of the libraries"; flock 9; }
cp "$here/toolchain.cmake" "$cache" && here=$cache # another clone may go on where this one stopped

# apt with lists of its own, so that the package sources of the computer stay as they are.
source_apt() {
  apt-get -qq -o Dir::Etc::SourceList="$cache/sources.list" -o Dir::Etc::SourceParts=- -o Dir::State::Lists="$cache/lists" \
    -o Dir::Cache="$cache" -o APT::Sandbox::User="$(id -un)" "$@"
}
fetch_lists() {
  local VERSION_CODENAME
  . /etc/os-release
  apt-get --print-uris update |
    sed -nE "s|^'(.*)/dists/($VERSION_CODENAME([-/](updates\|security))?)/InRelease'.*|\1 \2 main|p" |
    sed 's|^|deb-src [signed-by=/usr/share/keyrings/debian-archive-keyring.gpg] |' >"$cache/sources.list"
  source_apt update
}

# What the recipes below call. They run in a folder that holds `source`, and install into $folder.
build_with_cmake() {
  cmake -S source -B build -G Ninja -DCMAKE_TOOLCHAIN_FILE="$here/toolchain.cmake" -DCMAKE_BUILD_TYPE=Release \
    -DCMAKE_INSTALL_PREFIX="$folder" -DBUILD_SHARED_LIBS=OFF "$@"
  cmake --build build
  cmake --install build --strip
}
describe() { # NAME VERSION FLAGS: for pkg-config
  mkdir -p "$folder/lib/pkgconfig"
  printf 'Name: %s\nDescription: %s\nVersion: %s\nLibs: -L%s/lib -l%s\nCflags: -I%s/include %s\n' "$1" "$1" "$2" "$folder" \
    "${1#lib}" "$folder" "${3:-}" >"$folder/lib/pkgconfig/$1.pc"
}

build_libsodium() {
  (cd source && { [ -x configure ] || ./autogen.sh -s; })
  rm -rf build && mkdir build && cd build
  ../source/configure --host=$system --prefix="$folder" --disable-shared CC=$system-gcc-posix
  make -j"$(nproc)" && make install-strip
  sed -i 's/^Cflags:/& -DSODIUM_STATIC/' "$folder/lib/pkgconfig/libsodium.pc"
}

build_curl() {
  build_with_cmake -DBUILD_CURL_EXE=OFF -DBUILD_TESTING=OFF -DENABLE_MANUAL=OFF -DCURL_USE_SCHANNEL=ON -DCURL_WINDOWS_SSPI=ON \
    -DCURL_USE_OPENSSL=OFF -DCURL_USE_LIBSSH2=OFF -DCURL_USE_LIBPSL=OFF -DUSE_LIBIDN2=OFF -DUSE_NGHTTP2=OFF -DCURL_ZLIB=OFF \
    -DCURL_ZSTD=OFF -DCURL_BROTLI=OFF -DCURL_DISABLE_LDAP=ON -DCURL_DISABLE_LDAPS=ON
}

build_libjpeg_turbo() { build_with_cmake -DENABLE_SHARED=OFF; }

build_giflib() {
  rm -rf build && mkdir build && cd build
  $system-gcc-posix -O2 -c ../source/{dgif_lib,egif_lib,gifalloc,gif_err,gif_font,gif_hash,openbsd-reallocarray,quantize}.c
  $system-ar rcs libgif.a ./*.o
  install -D -m 644 libgif.a -t "$folder/lib"
  install -D -m 644 ../source/gif_lib.h -t "$folder/include"
}

build_sqlite3() {
  rm -rf build && mkdir build && cd build
  CC=clang-16 ../source/configure --disable-tcl # of this computer, for the tools that put the source together
  make sqlite3.c
  $system-gcc-posix -O2 -c sqlite3.c
  $system-ar rcs libsqlite3.a sqlite3.o
  install -D -m 644 libsqlite3.a -t "$folder/lib"
  install -D -m 644 sqlite3.h -t "$folder/include"
  describe sqlite3 "$(cat ../source/VERSION)"
}

build_qt6_base() {
  # Debian leaves out wintab.h, which only drawing tablets need.
  (
    cd source/src/plugins/platforms/windows
    sed -i 's/QT_CONFIG(tabletevent)/0/' ./*.cpp ./*.h
    : >qwindowstabletsupport.cpp
    printf '#pragma once\nclass QWindowsTabletSupport;\n' >qwindowstabletsupport.h
  )
  local without=() feature
  for feature in sql dbus xml vulkan pkg_config glib icu openssl system_{zlib,png,jpeg,freetype,harfbuzz,pcre2,doubleconversion}; do
    without+=(-DFEATURE_$feature=OFF)
  done
  build_with_cmake -DBUILD_SHARED_LIBS=ON -DQT_BUILD_EXAMPLES=OFF -DQT_BUILD_TESTS=OFF -DINPUT_opengl=no "${without[@]}"
}

build_qt6_imageformats() { build_with_cmake -DBUILD_SHARED_LIBS=ON -DWINDOWS_LIBRARIES="$qt"; }

build_googletest() { build_with_cmake; }

# library PACKAGE: the sources of an installed package, built for Windows into $folder.
library() {
  local recipe key
  read -r source version < <(dpkg-query -W -f '${source:Package} ${source:Version}\n' "$1")
  recipe=build_${source//-/_}
  key=$({ declare -f "$recipe" build_with_cmake describe; cat "$here/toolchain.cmake"; echo "${qt:-}"; } | sha256sum | head -c 8)
  folder=$cache/$source-${version//[^a-z0-9.]/-}-$key
  folders+=("$folder")
  [ ! -f "$folder/complete" ] || return 0

  work=$folder.build
  mkdir -p "$work"
  if [ ! -d "$work/source" ]; then
    say "Fetching the sources of $source $version"
    [ -n "${has_lists:-}" ] || logged fetch_lists
    has_lists=yes
    logged fetch_source
  fi
  say "Building $source for Windows"
  logged "$recipe"
  touch "$folder/complete"
  rm -rf "$cache/$source"-*.build # also what was given up in another version
}
fetch_source() {
  rm -rf fetched && mkdir fetched && cd fetched
  # An older version than Debian's newest is no longer there.
  source_apt source "$source=$version" || source_apt source "$source"
  mv ./*/ ../source
}
# A step in the work folder. What it prints goes into a file; its first failure ends it and all.
logged() {
  local status
  set +e
  (set -e && cd "$work" && "$@") > >(tee "$work/log" | progress) 2>&1
  status=$?
  set -e
  [ $status -eq 0 ] && return
  tail -n 30 "$work/log" >&2
  say "That failed. All that was printed is in $work/log"
  exit 1
}
progress() { # of ninja, where there is much to do
  awk -F '[][/]' '/^\[[0-9]+\/[0-9]+\]/ && $3 > 500 && 10 * $2 >= (done + 1) * $3 { print "  " ++done "0 %"; fflush() }' >&2
}

folders=()
for package in libsodium-dev libcurl4-openssl-dev libturbojpeg0-dev libgif-dev libsqlite3-dev; do
  library $package
done
if [ "${1:-}" = --tests ]; then
  library libgtest-dev
fi
library qt6-base-dev
qt=$folder
library qt6-image-formats-plugins
(IFS=';' && echo "${folders[*]}")
