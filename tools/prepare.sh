# Sourced by ./play and ./check: installs what is missing from Debian's packages, and builds.
set -euo pipefail

asRoot() {
  if [ "$(id -u)" = 0 ]; then
    "$@"
  elif command -v sudo >/dev/null; then
    sudo "$@"
  else
    echo "Only root may install them, and there is no sudo here. Start this once as root."
    exit 1
  fi
}

# What packages.txt lists, and the packages given.
installMissing() {
  local wanted installed missing
  wanted="$(sed -e 's/#.*//' packages.txt) $*"
  installed=$(dpkg-query -W -f='${db:Status-Status} ${Package}\n' $wanted 2>/dev/null | sed -n 's/^installed //p' || true)
  missing=$(comm -23 <(printf '%s\n' $wanted | sort) <(sort <<<"$installed"))
  [ -z "$missing" ] && return
  echo "Installing from Debian:" $missing
  asRoot apt-get update -qq
  asRoot env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends $missing >/dev/null
}

# Whether this user can build in the folder, which may not be there yet.
mayWrite() { if [ -e "$1" ]; then [ -w "$1" ]; else [ -w . ]; fi; }

# build FOLDER TARGETS... [-- CMAKE OPTIONS...]
build() {
  local folder=$1 targets=()
  shift
  while [ $# -gt 0 ] && [ "$1" != -- ]; do
    targets+=("$1")
    shift
  done
  [ $# -gt 0 ] && shift
  # After the project was moved or copied, nothing in there is where it says.
  local configuredFor
  configuredFor=$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "$folder/CMakeCache.txt" 2>/dev/null || true)
  [ -z "$configuredFor" ] || [ "$configuredFor" -ef . ] || rm -r "$folder"
  mkdir -p "$folder"
  if [ ! -f "$folder/build.ninja" ]; then
    cmake -S . -B "$folder" -G Ninja -D CMAKE_UNITY_BUILD=ON "$@" >"$folder/configure.log" 2>&1 ||
      { cat "$folder/configure.log"; exit 1; }
  fi
  ninja -C "$folder" "${targets[@]}" >"$folder/build.log" 2>&1 || { grep -v '^\[' "$folder/build.log" | head -100; exit 1; }
}
