# Shared by ./test, ./play and .ci/run. Sourced from the root of the checkout.

die() {
    echo "$*" >&2
    exit 1
}

# Installs what packages.txt lists and this system lacks.
install_packages() {
    local wanted missing
    wanted=$(grep -vE '^\s*(#|$)' packages.txt | sort)
    if ! command -v dpkg-query >/dev/null; then
        command -v cmake >/dev/null && return  # configuring names any library that is missing
        die "This is not Debian. Install your system's equivalents of:" $wanted
    fi
    missing=$(comm -23 <(echo "$wanted") \
        <(dpkg-query -W -f '${db:Status-Status} ${Package}\n' | sed -n 's/^installed //p' | sort -u))
    [ -n "$missing" ] || return 0
    grep -qx 'VERSION_CODENAME=bookworm' /etc/os-release ||
        die "This is not Debian 12. These packages are missing:" $missing

    echo "Installing" $missing
    local sudo=
    [ "$(id -u)" = 0 ] || sudo=sudo
    $sudo apt-get update -qq
    $sudo env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends $missing
}

# build PRESET [TARGET...]
build() {
    local preset=$1 output
    shift
    if [ ! -f "build/$preset/build.ninja" ]; then
        output=$(cmake --preset "$preset" 2>&1) || die "$output"
    fi
    [ "$preset" != check ] || ln -sf build/check/compile_commands.json .
    [ -t 1 ] && output= || output=--quiet
    ninja -C "build/$preset" $output -k 4 -j "$(nproc)" "$@"
}
