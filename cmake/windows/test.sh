#!/bin/bash
# cmake/windows/test.sh [CTEST-OPTION...]: builds the suite for Windows and works it under wine, after ./test has built the
# tests. For one of them alone: cmake/windows/test.sh -R one_month
set -euo pipefail
cd "$(dirname "$(realpath "${BASH_SOURCE[0]}")")/../.."
cmake/packages.sh --tests --windows
cmake/windows/build.sh build-windows works_under_wine --tests
trap 'WINEPREFIX=$PWD/build-windows/wine /usr/lib/wine/wineserver64 --kill || true' EXIT # its helpers would live on
repeated=build-windows/repeated
rm -f $repeated
status=0
# Wine now and then reports the end of a killed process to what Qt has deleted, and the test program crashes.
ctest --test-dir build-windows --parallel "$(nproc)" --repeat until-pass:2 --output-on-failure --no-tests=error "$@" || status=$?
if [ -f $repeated ]; then
  printf '\nFailed and were repeated (attempts.sh):\n'
  sort $repeated | uniq -c
fi
exit $status
