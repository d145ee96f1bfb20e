#!/bin/bash
# cmake/build.sh FOLDER TARGET [CMAKE-OPTION...]: configures and builds into FOLDER.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."
folder=$1 target=$2
shift 2
export CCACHE_BASEDIR=$PWD CCACHE_NOHASHDIR=1 # so that a second clone finds what the first one compiled
cmake -S . -B "$folder" -G Ninja --log-level=WARNING "$@"
cmake --build "$folder" --target "$target"
