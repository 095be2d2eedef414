#!/bin/sh
# Builds the host anew, after React Native took another Hermes: build.sh <Hermes' source> <folder to build in>
# It needs cmake, ninja, g++, brotli and some ten minutes. Hermes is built as Android's releases have it.
set -e
here=$(dirname "$0")
source=$1
built=$2
if [ ! -e "$built/lib/libhermesvm_a.a" ]; then
  cmake -S "$source" -B "$built" -G Ninja -DCMAKE_BUILD_TYPE=MinSizeRel -DHERMESVM_HEAP_HV_MODE=HEAP_HV_PREFER32 \
    -DHERMES_UNICODE_LITE=ON -DHERMES_ENABLE_INTL=OFF
  ninja -C "$built" hermesvm_a jsi
fi
# It answers for Unicode itself, so it's linked before Hermes' own part for that.
g++ -std=c++17 -O2 -DNDEBUG -DHERMESVM_COMPRESSED_POINTERS -DHERMESVM_BOXED_DOUBLES -DHERMESVM_CONTIGUOUS_HEAP \
  -I"$source/API" -I"$source/API/jsi" -I"$source/public" -I"$source/include" -I"$source/external/llvh/include" \
  -I"$built/external/llvh/include" "$here/host.cpp" -o "$built/host" \
  "$built/lib/libhermesvm_a.a" "$built/jsi/libjsi.a" "$(find "$built" -name libboost_context.a)" \
  -static-libstdc++ -static-libgcc -Wl,--gc-sections -s
brotli --best --force --output="$here/host.br" "$built/host"
