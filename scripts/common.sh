# Shared by the commands. Sourced from the root of the checkout.

# Debian keeps each clang's tools here under their plain names. Where this one is missing, the system's own is found.
PATH=/usr/lib/llvm-16/bin:$PATH

die() {
    echo "$*" >&2
    exit 1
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
    missing=$(dpkg-query -W -f '${db:Status-Status} ${Package}\n' | sed -n 's/^installed //p' | cat - $unknown |
        awk -F ' [|] ' 'NR == FNR { have[$1]; next } { for (i = 1; i <= NF; i++) if ($i in have) next; print }' \
            - <(echo "$wanted"))
    [ -n "$missing" ] || return 0

    echo "Installing" $missing
    local names package known= sudo=
    [ "$(id -u)" = 0 ] || sudo=sudo
    $sudo apt-get update -qq --error-on=any && local updated=yes
    while read -r names; do
        for package in ${names//|/}; do
            [[ $(LC_ALL=C apt-cache policy "$package") =~ Candidate:\ [0-9] ]] && known+=" $package" && continue 2
        done
        echo "This system has no package $names. Going on without it." >&2
        [ -z "${updated:-}" ] || echo "${names%% *}" >>$unknown
    done <<<"$missing"
    [ -z "$known" ] ||
        $sudo env DEBIAN_FRONTEND=noninteractive \
            apt-get install -y -qq -o Dpkg::Use-Pty=0 --no-install-recommends $known ||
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
