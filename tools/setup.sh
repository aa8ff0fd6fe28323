# What ./run and ./test have in common: what the machine needs, and how a preset is built.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."
mkdir -p build

packages=(
    g++ cmake ninja-build ccache mold clang-format
    qt6-base-dev qt6-svg-dev qt6-serialport-dev qt6-multimedia-dev qt6-qpa-plugins libqt6svg6
    libpolyclipping-dev libssl-dev libgtest-dev libgmock-dev libbenchmark-dev
    fonts-open-sans
)

# Qt complains where these are missing.
[[ "$(locale charmap 2>/dev/null)" == UTF-8 ]] || export LC_ALL=C.UTF-8
if [[ -z "${XDG_RUNTIME_DIR:-}" ]]; then
    mkdir -p -m 700 build/runtime
    export XDG_RUNTIME_DIR=$PWD/build/runtime
fi

fail() {
    printf '%s\n' "$@" >&2
    exit 1
}

is_debian() { command -v apt-get dpkg-query >/dev/null; }

missing_packages() {
    local installed
    installed=$(dpkg-query -W -f='${db:Status-Status}:${Package}\n' "${packages[@]}" 2>/dev/null || true)
    for package in "${packages[@]}"; do
        grep -qx "installed:$package" <<<"$installed" || echo "$package"
    done
}

install_missing() {
    is_debian || return 0 # what is there must do; build() says what is needed
    local missing log=build/install.log as_root=()
    mapfile -t missing < <(missing_packages)
    [[ ${#missing[@]} -gt 0 ]] || return 0

    echo "Installing what is missing: ${missing[*]}"
    if [[ $(id -u) != 0 ]]; then
        command -v sudo >/dev/null && sudo -v ||
            fail "That needs root rights. As root, run:" "  apt-get install ${missing[*]}"
        as_root=(sudo)
    fi
    apt() {
        "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get -y -o DPkg::Lock::Timeout=300 "$@" \
            >>"$log" 2>&1 </dev/null
    }
    : >"$log"
    apt update && apt install --no-install-recommends "${missing[@]}" ||
        fail "$(tail -n 5 "$log")" "" \
            "The packages could not be installed. Is the network there? All that was said is in $log."
}

# build PRESET [TARGET]: configures where that was not done yet, for this folder and these presets.
build() {
    local folder=build/$1 log=build/configure.log
    if [[ ! -f $folder/build.ninja || CMakePresets.json -nt $folder/build.ninja ]] ||
        ! grep -qxF "CMAKE_HOME_DIRECTORY:INTERNAL=$PWD" "$folder/CMakeCache.txt"; then
        if ! command -v cmake >/dev/null || ! cmake --fresh --preset "$1" >"$log" 2>&1; then
            is_debian && fail "$(tail -n 20 "$log")" "" "The build could not be set up; see $log."
            fail "Morvane could not be built with what this machine has. It installs packages by itself only" \
                "on Debian 12. There they are called:" "  ${packages[*]}"
        fi
    fi
    compile "$folder" "${2:-all}" && return
    ! grep -q '^collect2: error' build/compile.log || fail "" "What was compiled could not be linked."
    # Sources that are each in order can clash where they are joined: see cmake/Joining.cmake.
    grep -qx 'MORVANE_JOINED:[A-Z]*=ON' "$folder/CMakeCache.txt" || fail "" "The build failed."
    echo "Trying again file by file, which takes longer."
    cmake -DMORVANE_JOINED=OFF "$folder" >"$log" 2>&1 && compile "$folder" "${2:-all}" && return
    cmake -DMORVANE_JOINED=ON "$folder" >"$log" 2>&1 # that was not the reason
    fail "" "The build failed."
}

compile() { NINJA_STATUS='[%p] ' cmake --build "$1" --target "$2" | tee build/compile.log | show_progress; }

# Of Ninja's steps only how far they have come: in place on a terminal, else a line for each tenth.
show_progress() {
    local line shown=0 percent
    while IFS= read -r line; do
        if [[ ! $line =~ ^\[\ *([0-9]+)%\] ]]; then
            [[ $line == "ninja: no work"* || $line == "-- "* ]] || printf '%s\n' "$line"
            continue
        fi
        percent=${BASH_REMATCH[1]}
        if [[ -t 1 ]]; then
            printf '%3d %%\r' "$percent"
        elif ((percent / 10 != shown / 10)); then
            echo "$percent %"
        fi
        shown=$percent
    done
}
