#!/usr/bin/env bash
# Fails on a file that clang-format 14 would change, and on a folder of the shell or the SDK that includes one above it.
cd "$(dirname "$(readlink -f "$0")")/../.." || exit 1
failed=0

# Each version has a taste of its own.
version=$(clang-format --version) || failed=1
if [[ $version = *" version 14."* ]]; then
    find App Bench Classes Libraries Platform Tests Tools \( -name '*.h' -o -name '*.cpp' \) -print0 |
        xargs -0 -P "${JOBS:-$(nproc)}" -n 100 clang-format --dry-run --Werror || failed=1
else
    echo "The format isn't checked: the code follows clang-format 14, that of Debian 12."
fi

# stand_in_order FOLDER PREFIX FLOOR...: fails on an include that runs up a floor, and on a folder without one. Floors
# come from the top down, each with its folders; includes of them begin with PREFIX.
stand_in_order() {
    local top=$1 prefix=$2 above= floor folder
    shift 2
    for floor; do
        for folder in $floor; do
            if [ -n "$above" ] && grep -rnE "#include \"$prefix(${above#|})/" "$top/$folder" | grep -vE "/($lone)\.h\""; then
                echo "$top/$folder includes what stands above it."
                failed=1
            fi
        done
        above+="|${floor// /|}"
    done
    for folder in "$top"/*/; do
        [[ "$above|" == *"|$(basename "$folder")|"* ]] || { echo "$folder has no place in the order." && failed=1; }
    done
}

# Headers that include nothing of their house may be included from every floor.
lone="AdType|AdShowType|HollixSdk|HollixDelegate|VornMusic"

stand_in_order Classes "" start system main_view events JigsawGame features favorites puzzle map sdk player config deruvo
stand_in_order Libraries/hollix_sdk/HolliXClass hollix_sdk/HolliXClass/ entry progress_sync \
    "statistics analytics cloud_log AdSource conversions hot_update AdWorth Classes_Ad HollixAd" \
    "bridge tools player config gateway"

exit $failed
