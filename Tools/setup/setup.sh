# Sourced by ./play, ./check and Bench/all.sh: installs what is missing and builds one preset.

cd "$(dirname "$(readlink -f "${BASH_SOURCE[0]}")")/../.." || exit 1
root=$PWD

# install_packages [PACKAGE ...]: installs what this machine lacks of these and the listed ones; asks no package manager
# when all are there.
install_packages() {
    local wanted missing sudo=
    wanted="$(sed 's/#.*//' Tools/setup/packages.txt) $*"
    # shellcheck disable=SC2086
    missing=$(comm -23 <(printf '%s\n' $wanted | sort) \
        <(dpkg-query -W -f '${db:Status-Status} ${Package}\n' $wanted 2>/dev/null | sed -n 's/^installed //p' | sort -u))
    [ -n "$missing" ] || return 0
    [ "$(id -u)" = 0 ] || sudo=sudo
    echo "Installing: $(echo $missing)"
    $sudo apt-get --version >/dev/null 2>&1 || { echo "That needs root or sudo."; exit 1; }
    $sudo apt-get update -qq || echo "apt-get update failed; trying with the lists at hand."
    # shellcheck disable=SC2086
    if ! $sudo env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends $missing >/dev/null; then
        for package in $missing; do
            $sudo env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "$package" \
                >/dev/null || { echo "Could not install $package: apt-get install $package failed."; exit 1; }
        done
    fi
}

# build PRESET [TARGET ...]: configures once, then builds; JOBS=2 limits the compile jobs. One at a time for each preset:
# the subshell holds the lock for as long as its command runs, also when its caller was killed, and hands it on to nothing
# that the command may leave behind.
build() {
    local preset=$1 signal
    shift
    mkdir -p "build/$preset" || exit 1
    (
        for signal in INT TERM HUP; do # ends as ever, but after its command
            trap "trap - $signal; kill -$signal \$BASHPID" $signal
        done
        flock -n 9
        if [ $? = 1 ]; then
            echo "Waiting for another build in build/$preset …"
            flock 9
        fi
        [ -f "build/$preset/build.ninja" ] || cmake --preset "$preset" >/dev/null 9<&- || exit 1
        ninja -C "build/$preset" ${JOBS:+-j "$JOBS"} "$@" 9<&- || exit 1
    ) 9<"build/$preset" || exit 1
}
