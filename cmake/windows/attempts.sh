#!/bin/bash
# attempts.sh TEST [ARGUMENT...]: under wine the first key in the window of a program that has just been started is lost now
# and then, so a test that types has three attempts. test.sh tells how many were needed.
for _ in 1 2; do
  "$@" && exit
  basename "$1" >>"$WINDOWS_BUILD/repeated"
done
exec "$@"
