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
cmake -S . -B "$folder" -G Ninja --log-level=WARNING "$@"
cmake --build "$folder" --target "$target"
