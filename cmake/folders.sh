# For ./run and ./windows, which call it with what they were given: where to install, and where to build.
case "$folder/" in
  "$PWD"/build*) echo "$folder lies in the build tree, which may be erased at any time: data don't belong there." >&2; exit 1 ;;
esac
if ! mkdir -p "$build" 2>/dev/null || [ ! -w "$build" ]; then # somebody else's sources
  build=${XDG_CACHE_HOME:-$HOME/.cache}/vodevad/$build
fi
