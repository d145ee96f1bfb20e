#!/bin/bash
# cmake/build.sh FOLDER TARGET [CMAKE-OPTION...]: configures and builds into FOLDER.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."
folder=$1 target=$2
shift 2
cmake -S . -B "$folder" -G Ninja --log-level=WARNING "$@"
cmake --build "$folder" --target "$target"
