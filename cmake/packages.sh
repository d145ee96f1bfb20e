#!/bin/bash
# Installs the Debian packages that the suite is built and tested with, where any is missing.
set -euo pipefail

packages=(
  # build
  g++ cmake ninja-build pkg-config ccache mold
  qt6-base-dev qt6-svg-dev libgl1-mesa-dev libsodium-dev libsqlite3-dev
  # fonts that have the Serbian letters
  fonts-liberation fonts-dejavu-core
  # tests: the second pair reads our tables with other people's code, the third shows real windows
  libgtest-dev
  python3-dbfread libdbd-xbase-perl
  xvfb xauth xdotool
)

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
  command -v sudo >/dev/null || { echo "Without sudo only root can install them." >&2; exit 1; }
  as_root=(sudo)
fi
apt=("${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get -qq -o Dpkg::Use-Pty=0 -o DPkg::Lock::Timeout=600)
"${apt[@]}" update
"${apt[@]}" install -y --no-install-recommends "${missing[@]}"
