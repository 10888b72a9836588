# Sourced by ./play and ./check: installs what is missing and builds one preset.

cd "$(dirname "$(readlink -f "$0")")" || exit 1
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
    $sudo apt-get --version >/dev/null 2>&1 || { echo "Needs root or sudo to install:" $missing; exit 1; }
    echo "Installing: $(echo $missing)"
    $sudo apt-get update -qq || echo "apt-get update failed; trying with the lists at hand."
    # shellcheck disable=SC2086
    if ! $sudo env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends $missing >/dev/null; then
        for package in $missing; do
            $sudo env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "$package" \
                >/dev/null || { echo "Could not install $package: apt-get install $package failed."; exit 1; }
        done
    fi
}

# build PRESET [TARGET ...]: configures once, then builds; JOBS=2 limits the compile jobs.
build() {
    local preset=$1 log
    shift
    [ -f "build/$preset/build.ninja" ] || cmake --preset "$preset" >/dev/null || exit 1
    cmake --build "build/$preset" ${JOBS:+-j "$JOBS"} ${1:+--target "$@"} || exit 1
}
