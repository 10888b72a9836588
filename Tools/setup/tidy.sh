#!/usr/bin/env bash
# Fails on a file that clang-format would change, and on a folder of the shell that includes one above it.
cd "$(dirname "$(readlink -f "$0")")/../.." || exit 1
failed=0

find App Bench Classes Libraries Platform Tests Tools \( -name '*.h' -o -name '*.cpp' \) -print0 |
    xargs -0 -P "${JOBS:-$(nproc)}" -n 100 clang-format --dry-run --Werror || failed=1

# From the top down.
shell=(start system main_view events JigsawGame features favorites puzzle map sdk player config deruvo)
above=
for folder in "${shell[@]}"; do
    if [ -n "$above" ] && grep -rnE "#include \"(${above#|})/" "Classes/$folder"; then
        echo "Classes/$folder includes what stands above it."
        failed=1
    fi
    above+="|$folder"
done
for folder in Classes/*/; do
    [[ "$above|" == *"|$(basename "$folder")|"* ]] || { echo "$folder has no place in the shell's order." && failed=1; }
done

exit $failed
