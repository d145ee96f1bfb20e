#!/bin/bash
# cmake/build.sh FOLDER TARGET [CMAKE-OPTION...]: configures and builds into FOLDER.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."
folder=$1 target=$2
shift 2
# g++ builds the suite too, in more than twice the time.
if [ -z "${CXX:-}" ] && command -v clang++-16 >/dev/null; then
  export CXX=clang++-16
fi
# An update of the system brings headers with old dates. The compiler then refuses what it compiled from those before,
# and ninja sees no reason to compile it again.
headers=$folder/CMakeFiles/precompiled_core.dir/cmake_pch.hxx.pch
if [ -f "$headers" ] && [ -n "$(find /usr/include /usr/lib/gcc /usr/lib/llvm-* -newercm "$headers" -print -quit 2>/dev/null)" ]; then
  find "$folder" -name '*.pch' -delete
fi
cmake -S . -B "$folder" -G Ninja --log-level=WARNING "$@"
cmake --build "$folder" --target "$target"
