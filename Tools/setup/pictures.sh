#!/usr/bin/env bash
# Plays the game off-screen and makes the README's strip of pictures.
set -e
cd "$(dirname "$(readlink -f "$0")")/../.."
work=$(mktemp -d)
trap 'rm -r "$work"' EXIT

# shot N EVENT STEP...: the screen after those steps.
shot() {
    local number=$1 event=$2
    shift 2
    printf '%s\n' map "$@" "picture $work/$number.png" >"$work/steps"
    ./play event "$event" --offscreen --size 540x1040 --steps "$work/steps" >/dev/null
}
shot 0 tile_pass 'wait 4' 'tap "play"' 'wait 3'
shot 1 clover_treasure 'wait 4' 'tap "claim"' 'wait 5'
shot 2 island_treasure 'wait 4' 'tap "island_treasure/open"' 'wait 2'
shot 3 picking_party 'wait 4' 'tap "start"' 'wait 3'

{
    echo '<svg xmlns="http://www.w3.org/2000/svg" width="904" height="424">'
    for number in 0 1 2 3; do echo "<image href='$number.png' x='$((number * 228))' width='220' height='424'/>"; done
    echo '</svg>'
} >"$work/strip.svg"
rsvg-convert "$work/strip.svg" -o pictures.png
