#!/usr/bin/env bash
# Builds and runs every benchmark, or those of the named folders, and prints one table. Ends with 1 when a limit doesn't
# hold. All else that a benchmark prints is left in build/bench/.
. "$(dirname "$(readlink -f "$0")")/../Tools/setup/setup.sh"
names=("$@")
[ "$1" ] || mapfile -t names < <(find Bench -mindepth 1 -maxdepth 1 -type d -printf '%f\n' | sort)

build release "${names[@]/#/bench_}"
mkdir -p build/bench

row() { printf '| %-66s | %18s | %-34s | %s\n' "$@"; }

failed=0
row "the work" "our figure" "its peer or limit" ""
for name in "${names[@]}"; do
    printf '\n%s\n' "$name"
    output=build/bench/$name.txt
    "build/release/bin/bench_$name" >"$output" 2>&1
    status=$?
    grep '^| ' "$output" && [ $status = 0 ] && continue
    failed=1
    grep -q 'TOO MUCH$' "$output" || row "see $output" "" "" "FAILED"
done
exit $failed
