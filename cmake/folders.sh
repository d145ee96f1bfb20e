# For ./run and ./windows, which call it with what they were given: where to install, and where to build.
case "$folder/" in
  "$PWD"/build*) echo "$folder lies in the build tree, which may be erased at any time: data don't belong there." >&2; exit 1 ;;
esac
# Somebody else's sources, or another user has built in them.
if ! mkdir -p "$build" 2>/dev/null || [ -n "$(find "$build" ! -type l ! -writable -print -quit 2>/dev/null)" ]; then
  build=${XDG_CACHE_HOME:-$HOME/.cache}/vodevad/$build
fi
