#!/usr/bin/env bash
# Builds and runs every benchmark, or those of the named folders, and prints one table. Ends with 1 when a limit doesn't
# hold. Figures without a limit, and all else that a benchmark prints, are left in build/bench/.
cd "$(dirname "$(readlink -f "$0")")/.." || exit 1
names=("$@")
[ "$1" ] || mapfile -t names < <(find Bench -mindepth 1 -maxdepth 1 -type d -printf '%f\n' | sort)

[ -f build/release/build.ninja ] || cmake --preset release >/dev/null || exit 1
cmake --build build/release ${JOBS:+-j "$JOBS"} --target "${names[@]/#/bench_}" || exit 1
mkdir -p build/bench

row() { printf '| %-66s | %18s | %-34s | %s\n' "$@"; }

failed=0
row "the work" "our figure" "its peer or limit" ""
for name in "${names[@]}"; do
    printf '\n%s\n' "$name"
    output=build/bench/$name.txt
    if "build/release/bin/bench_$name" >"$output" 2>&1; then
        grep '^| ' "$output" || row "its figures are in $output" "" "" "has run"
    else
        failed=1
        grep '^| ' "$output"
        grep -q 'TOO MUCH$' "$output" || row "see $output" "" "" "FAILED"
    fi
done
exit $failed
