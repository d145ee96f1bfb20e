#!/bin/bash
# cmake/windows/build.sh FOLDER TARGET [--tests]: builds into FOLDER for Windows, with the libraries that libraries.sh keeps.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/../.."
libraries=$(cmake/windows/libraries.sh "${@:3}")
options=(-DCMAKE_TOOLCHAIN_FILE="$PWD/cmake/windows/toolchain.cmake" -DWINDOWS_LIBRARIES="$libraries")
if ! grep -qsF "=$libraries" "$1/CMakeCache.txt"; then
  options+=(--fresh) # what was found in other libraries no longer holds
fi
cmake/build.sh "$1" "$2" "${options[@]}"
