#!/bin/bash
# cmake/windows/test.sh [CTEST-OPTION...]: builds the suite for Windows and works it under wine, after ./test has built the
# tests. For one of them alone: cmake/windows/test.sh -R one_month
set -euo pipefail
cd "$(dirname "$(realpath "${BASH_SOURCE[0]}")")/../.."
cmake/packages.sh --tests --windows
cmake/windows/build.sh build-windows works_under_wine --tests
trap 'WINEPREFIX=$PWD/build-windows/wine /usr/lib/wine/wineserver64 --kill || true' EXIT # its helpers would live on
# On a busy computer wine now and then loses the first key in a new window; a fault of ours fails again.
ctest --test-dir build-windows --parallel "$(nproc)" --output-on-failure --no-tests=error --repeat until-pass:2 "$@"
