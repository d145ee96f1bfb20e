#!/bin/bash
# cmake/build.sh FOLDER TARGET [CMAKE-OPTION...]: configures and builds into FOLDER.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."
folder=$1 target=$2
shift 2
# So that a second clone finds what the first one compiled, and precompiled headers are kept too.
export CCACHE_BASEDIR=$PWD CCACHE_NOHASHDIR=1 CCACHE_PCH_EXTSUM=1 CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime
cmake -S . -B "$folder" -G Ninja --log-level=WARNING "$@"
cmake --build "$folder" --target "$target"
