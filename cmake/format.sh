#!/bin/bash
# cmake/format.sh [--check]: brings all sources into the one style of .clang-format, or only tells whether they are.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."
format() {
  find apps benchmarks cmake end_to_end libs platform samples shared testing tools \( -name '*.cpp' -o -name '*.h' \) -print0 |
    xargs -0 -n 20 -P "$(nproc)" clang-format "$@"
}
if [ "${1:-}" != --check ]; then
  format -i
elif ! format --dry-run --Werror --ferror-limit=1; then
  echo "These sources are not in the project's style. cmake/format.sh mends that." >&2
  exit 1
fi
