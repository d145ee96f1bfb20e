#!/bin/bash
# cmake/packages.sh [--tests] [--windows]: installs the Debian packages that the suite is built with and needs to run, where
# any is missing. With --tests also those that only the tests and benchmarks need, with --windows also those that build it
# for Windows.
set -euo pipefail

packages=(
  clang-16 cmake ninja-build pkg-config ccache mold
  qt6-base-dev qt6-svg-dev libgl1-mesa-dev libxcb1-dev libsodium-dev
  # fonts that have the Serbian letters
  fonts-liberation fonts-dejavu-core
  # hands pages and documents to the programs of the desktop
  xdg-utils
  # the photo organizer
  libturbojpeg0-dev libgif-dev libsqlite3-dev qt6-image-formats-plugins libx11-dev
  # plays the alarms of the reminder
  alsa-utils
  # the FTP programs, and whose certificates they trust
  libcurl4-openssl-dev ca-certificates
)
if [[ " $* " == *" --windows "* ]]; then
  packages+=(
    g++-mingw-w64-x86-64-posix qt6-base-dev-tools
    # the libraries, from Debian's sources
    dpkg-dev autoconf automake libtool nasm tcl
  )
fi
if [[ " $* " == *" --tests "* ]]; then
  packages+=(
    libgtest-dev clang-format libclang-rt-16-dev llvm-16
    # other people's programs, which judge our tables, prints, documents, photos, dates and transfers
    python3-dbfread libdbd-xbase-perl poppler-utils libreoffice-writer-nogui
    libimage-exiftool-perl libjpeg-turbo-progs python3-dateutil python3-pyftpdlib python3-openssl vsftpd
    # a printer
    cups-core-drivers ghostscript
    # real windows
    xvfb xauth xdotool openbox trayer xclip
    # benchmarks
    libvips-tools forensics-samples-files
  )
fi
if [[ " $* " == *" --tests "* && " $* " == *" --windows "* ]]; then
  packages+=(wine64)
fi

if ! command -v apt-get >/dev/null; then
  echo "This is no Debian: what the build misses must be installed by hand (${packages[*]})." >&2
  exit 0
fi

missing=()
for package in "${packages[@]}"; do
  [ "$(dpkg-query -W -f '${db:Status-Status}' "$package" 2>/dev/null)" = installed ] || missing+=("$package")
done
[ ${#missing[@]} -gt 0 ] || exit 0

echo "Installing: ${missing[*]}"
as_root=()
if [ "$(id -u)" -ne 0 ]; then
  command -v sudo >/dev/null || { echo "Without sudo root has to run this once: $(realpath "$0") $*" >&2; exit 1; }
  as_root=(sudo)
fi
apt=("${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get -qq -o Dpkg::Use-Pty=0 -o DPkg::Lock::Timeout=600)
# The tests start it themselves; as a service it would open this computer to its network.
if [[ " ${missing[*]} " == *" vsftpd "* ]] && [ -d /run/systemd/system ]; then
  "${as_root[@]}" systemctl mask --quiet vsftpd.service
fi
"${apt[@]}" update
"${apt[@]}" install -y --no-install-recommends "${missing[@]}"
