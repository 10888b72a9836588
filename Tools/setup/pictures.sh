#!/usr/bin/env bash
# Plays the game off-screen and makes the README's strip of pictures. With "all", a sheet of what a player meets in each
# event instead, as build/screens.png.
set -e
cd "$(dirname "$(readlink -f "$0")")/../.."
work=$(mktemp -d)
trap 'rm -r "$work"' EXIT
taken=0

# play EVENT STEP...: plays them on the event's map. "@" takes a picture, and a name in quotes is tapped.
play() {
    local event=$1 step
    shift
    for step in map 'wait 4' "$@"; do
        case $step in
            @) echo "picture $work/$((taken++)).png" ;;
            \"*) printf 'tap %s\nwait 3\n' "$step" ;;
            *) echo "$step" ;;
        esac
    done >"$work/steps"
    ./play event "$event" --offscreen --size 540x1040 --steps "$work/steps" >/dev/null
}

# sheet FILE COLUMNS ZOOM: the pictures side by side.
sheet() {
    local number
    {
        echo "<svg xmlns='http://www.w3.org/2000/svg' width='$(($2 * 228 - 8))' height='$(((taken + $2 - 1) / $2 * 432 - 8))'>"
        for ((number = 0; number < taken; ++number)); do
            echo "<image href='$number.png' x='$((number % $2 * 228))' y='$((number / $2 * 432))' width='220' height='424'/>"
        done
        echo '</svg>'
    } >"$work/sheet.svg"
    rsvg-convert --zoom "$3" "$work/sheet.svg" -o "$1"
}

if [ "$1" != all ]; then
    play tile_pass '"play"' @
    play clover_treasure '"claim"' 'wait 2' @
    play island_treasure '"island_treasure/open"' @
    play picking_party '"start"' @
    sheet pictures.png 4 1
    exit
fi

play daily_reward @ '"claim"' 'wait 3' @ '"settings"' @ '"close"' '"play"' @ '"pause"' @ '"home"' '"pictures"' @
play piggy_bank @ '"piggy_bank"' @
play win_streak_ten '"win_streak_ten"' @
play clover_treasure @ '"claim"' '"clover_treasure/open"' @
play tile_pass '"tile_pass/open"' @ '"frame/close"' '"calendarIcon"' @ '"cabinet"' @
play island_treasure '"island_treasure/open"' @
play daily @ 'tap 540 1000' 'wait 1' 'tap 540 1000' 'wait 2' @
play lava_treasure @ '"start"' @ '"found"' @
play picking_party @ '"start"' @
play manor_cup @ '"start"' @
play darts @ '"start"' @
play space_mission @ '"start"' @
play moco_fortune @ '"start"' @
play magic_cauldron @ '"start"' @
play favorites '"favorites"' @
sheet build/screens.png 9 1.2
echo "build/screens.png"
