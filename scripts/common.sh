# Shared by the commands. Sourced from the root of the checkout.

# Debian keeps each clang's tools here under their plain names. Where this one is missing, the system's own is found.
PATH=/usr/lib/llvm-16/bin:$PATH

die() {
    echo "$*" >&2
    exit 1
}

# run_apt ARGUMENT...: apt-get, which waits while another one, such as the system's own updates, holds a lock.
run_apt() {
    local output waiting=
    until output=$($sudo env LC_ALL=C DEBIAN_FRONTEND=noninteractive apt-get -qq -o Dpkg::Use-Pty=0 "$@" 2>&1); do
        if [[ $output != *"Could not get lock"* ]]; then
            echo "$output" >&2
            return 1
        fi
        [ -n "$waiting" ] || echo "Waiting for another apt to end."
        waiting=yes
        sleep 1
    done
}

# install_packages GROUP...: installs what these groups of packages.txt list and this system lacks.
# Where that cannot be done it goes on, since configuring names any library that is really missing.
install_packages() {
    local group wanted missing unknown=build/unknown-packages
    wanted=$(for group; do sed -n "/^# $group:/,/^\$/{/^[a-z]/p}" packages.txt; done)
    if ! command -v apt-get >/dev/null; then
        command -v cmake >/dev/null && return
        die "This system has no apt. Install its equivalents of:" $wanted
    fi
    mkdir -p build
    touch $unknown

    # A later name counts only where the earlier ones are unknown: the others' clang may be too old.
    missing=$(dpkg-query -W -f '${db:Status-Status} ${Package}\n' | sed -n 's/^installed //p' |
        awk -F ' [|] ' 'list == "have" { have[$1]; next } list == "unknown" { unknown[$1]; next }
            { for (i = 1; i <= NF; i++) if (!($i in unknown)) { if (!($i in have)) print; next } }' \
            list=have - list=unknown $unknown list=wanted <(echo "$wanted"))
    [ -n "$missing" ] || return 0

    local names package known= sudo=
    if [ "$(id -u)" != 0 ]; then
        if ! sudo=$(command -v sudo); then
            echo "Without sudo, these packages are to be installed as root:"$'\n'"$missing" >&2
            return 0
        fi
    fi
    echo "Installing" $missing
    run_apt update --error-on=any && local updated=yes
    while read -r names; do
        local found= lacking=
        for package in ${names//|/}; do
            [[ $(LC_ALL=C apt-cache policy "$package") =~ Candidate:\ [0-9] ]] && found=$package && break
            lacking+=$package$'\n'
        done
        # A source that did not answer may have what the others lack. It is not waited for where they have another name.
        [ -z "$found${updated:-}" ] || printf %s "$lacking" >>$unknown
        [ -n "$found" ] || echo "This system has no package $names. Going on without it." >&2
        known+=${found:+ $found}
    done <<<"$missing"
    [ -z "$known" ] || run_apt install -y --no-install-recommends $known ||
        echo "They could not be installed. Going on without them." >&2
}

configure() {
    local output
    output=$(cmake --preset "$1" 2>&1) || die "$output"
}

# build PRESET [TARGET...]
build() {
    local preset=$1 output
    shift
    [ "build/$preset/build.ninja" -nt CMakePresets.json ] || configure "$preset"
    [ "$preset" != check ] || ln -sf build/check/compile_commands.json .
    [ -t 1 ] && output= || output=--quiet
    ninja -C "build/$preset" $output -k 4 -j "$(nproc)" "$@"
}
