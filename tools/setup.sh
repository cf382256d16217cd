# Read by ./run and ./test: what the program needs on this machine, and the build.

as_root() {
    if [ "$(id -u)" = 0 ]; then "$@"; else sudo --preserve-env "$@"; fi
}

# install_missing FILE...: the Debian packages that the files list, one a line.
install_missing() {
    local wanted missing told
    wanted=$(cat "$@" | sed 's/#.*//' | sort -u)
    missing=$(for package in $wanted; do
        dpkg-query -W -f='${db:Status-Status}\n' "$package" 2>/dev/null | grep -qx installed || echo "$package"
    done)
    [ -z "$missing" ] && return
    echo "Installing:" $missing
    as_root apt-get update -qq
    # shellcheck disable=SC2086  # one word a package
    told=$(as_root env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends $missing 2>&1) ||
        { tail -n 20 <<<"$told" >&2 && return 1; }
    stop_servers $missing
}

# stop_servers PACKAGE...: Debian starts the servers that it installs. The bench starts its own, in a network of
# its own, so those that were installed only for it shall not stand open on this machine.
stop_servers() {
    local -A units=([mariadb-server]=mariadb [openssh-server]=ssh [vsftpd]=vsftpd)
    local package
    [ -d /run/systemd/system ] || return 0
    for package; do
        [ -z "${units[$package]:-}" ] || as_root systemctl --quiet disable --now "${units[$package]}"
    done
}

# build TARGET...: everything without a target.
build_folder=build
build_options=()
build() {
    cmake -S . -B "$build_folder" -G Ninja "${build_options[@]}" >/dev/null
    ninja -C "$build_folder" "$@"
}
