# Sourced by ./play and ./test, with the repository as working folder.

# Installs the packages of tools/packages that this machine lacks; says which, and asks for rights only then.
install_packages() {
    missing=$(grep -v '^#' tools/packages | while read -r package; do
        dpkg-query -W -f='${Status}' "$package" 2>/dev/null | grep -q 'ok installed' || echo "$package"
    done)
    [ -n "$missing" ] || return 0
    echo "Rookmoor needs these packages and installs them now:" $missing
    install="apt-get update -q=2 && DEBIAN_FRONTEND=noninteractive apt-get install -q=2 -y --no-install-recommends "$(echo $missing)
    if [ "$(id -u)" = 0 ]; then
        sh -c "$install"
    elif command -v sudo >/dev/null; then
        sudo sh -c "$install"
    else
        su root -c "$install"
    fi
}

# build NAME [cmake options] -- [targets]: configures build/NAME once and builds it.
build() {
    folder=build/$1
    shift
    options=
    while [ $# -gt 0 ] && [ "$1" != -- ]; do options="$options $1"; shift; done
    [ $# -gt 0 ] && shift
    # shellcheck disable=SC2086
    [ -f "$folder/build.ninja" ] || CC=clang-19 CXX=clang++-19 cmake -G Ninja -S . -B "$folder" $options >"$folder.log" 2>&1 ||
        { cat "$folder.log"; return 1; }
    ninja -C "$folder" "$@"
}
