# Read by ./run and ./test: what the program needs on this machine, and the build.

as_root() {
    if [ "$(id -u)" = 0 ]; then "$@"; else sudo --preserve-env "$@"; fi
}

# install_missing FILE...: the Debian packages that the files list, one a line.
install_missing() {
    local wanted missing
    wanted=$(cat "$@" | sed 's/#.*//' | sort -u)
    missing=$(for package in $wanted; do
        dpkg-query -W -f='${db:Status-Status}\n' "$package" 2>/dev/null | grep -qx installed || echo "$package"
    done)
    [ -z "$missing" ] && return
    echo "Installing:" $missing
    # shellcheck disable=SC2086  # one word a package
    as_root "$(dirname "${BASH_SOURCE[0]}")/install" $missing
}

# build TARGET...: everything without a target. ./run and ./test share the folder, so that the second one compiles
# only what the first one left.
build_folder=build
build_options=()
build() {
    cmake -S . -B "$build_folder" -G Ninja "${build_options[@]}" >/dev/null
    ninja -C "$build_folder" "$@"
}
