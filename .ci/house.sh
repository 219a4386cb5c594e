# Functions that the scripts in the root folder share: they install the Debian packages and build only what is out of date.
set -euo pipefail
root=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)
out=$root/out lock=$root/out/building
export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1 DOTNET_CLI_UI_LANGUAGE=en DOTNET_SKIP_WORKLOAD_INTEGRITY_CHECK=true

# With CORVELLE_BUILD=test everything is built as a test build, in a separate folder.
case ${CORVELLE_BUILD:-} in
    '') flavour=() ;;
    test) out+=/test flavour=(-p:TestBuild=true) ;;
    *) echo "CORVELLE_BUILD must be \"test\" or unset, not \"$CORVELLE_BUILD\"." >&2; exit 1 ;;
esac

packages=('libicu[0-9][0-9]' fonts-roboto-unhinted libasound2 libpulse0
    libx11-6 libxext6 libxcursor1 libxi6 libxrandr2 libxfixes3 libxss1 libxkbcommon0)

# Installs missing Debian packages, or prints the command for it. Checks only if packages were installed or removed since the last check.
packages() {
    local info=/var/lib/dpkg/info mark=$root/out/packages package missing=() error
    type -P dotnet >/dev/null || { echo "The command \"dotnet\" is missing. Install the .NET 10 SDK: https://dotnet.microsoft.com/download" >&2; exit 1; }
    [[ -d $info && ! ($mark -nt $info && $mark -nt $root/.ci/house.sh) ]] || return 0
    for package in "${packages[@]}"; do
        # On newer systems the names of some packages end in "t64".
        compgen -G "$info/$package.md5sums" >/dev/null || compgen -G "$info/$package:*.md5sums" >/dev/null ||
            compgen -G "$info/${package}t64:*.md5sums" >/dev/null || missing+=("$package")
    done
    if [[ ${#missing[@]} -gt 0 && $EUID -ne 0 ]]; then
        echo "Some Debian packages are missing. Install them with: sudo apt-get install ${missing[*]@Q}" >&2
        exit 1
    elif [[ ${#missing[@]} -gt 0 ]]; then
        echo "Installing ${missing[*]} ..." >&2
        # apt-get waits for another installation by itself, but not for another update.
        until error=$(apt-get update -qq 2>&1); do
            [[ $error == */lists/lock* ]] || { echo "The missing packages can't be installed, because apt-get update failed: $error" >&2; exit 1; }
            sleep 1
        done
        DEBIAN_FRONTEND=noninteractive apt-get install -y -qq -o DPkg::Lock::Timeout=600 --no-install-recommends "${missing[@]}" >/dev/null
    fi
    mkdir -p "$root/out"
    touch "$mark"
}

# fresh PROJECT: builds PROJECT into $out/PROJECT if a source is newer than the last build.
fresh() (
    project=$1 mark=$out/$1.built folders=(engine server packer app)
    [[ $project == app ]] || folders+=("$project")
    cd "$root"
    built && return
    mkdir -p "$out"
    exec 9>"$lock"
    flock -n 9 || { echo "Waiting for another build to end ..." >&2; flock 9; }
    built && return                              # another process has built it meanwhile
    announce "$project"
    mkdir -p "${folders[@]/%//bin}" "${folders[@]/%//obj}"    # before the mark, otherwise their parent folders would look changed the next time
    touch "$mark.new"
    dotnet publish "$project" -c Release -o "${out//,/%2C}/$project" "${flavour[@]}" -v quiet --disable-build-servers >&2 9>&-  # build servers would use 1 GB of memory for ten minutes
    mv "$mark.new" "$mark"
)

# announce WHAT: prints what is being built, and for the first build also how long it takes.
announce() {
    echo "Building $1 ...$([[ -e $out/content/packed.json ]] || echo ' The first time takes a few minutes, and fetches up to 250 MB.')" >&2
}

built() {
    [[ -e $mark && ! $(find ./*.props demo "${folders[@]}" \( -name bin -o -name obj \) -prune -o -newer "$mark" -print -quit) ]]
}

# program PROJECT/NAME ARGUMENT...: replaces the shell with this program.
program() {
    # The built programs don't find an SDK that is only on the PATH.
    [[ ${DOTNET_ROOT:-} ]] || DOTNET_ROOT=$(dirname "$(readlink -f "$(type -P dotnet)")")
    export DOTNET_ROOT
    exec "$out/$1" "${@:2}"
}
