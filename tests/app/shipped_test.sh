#!/usr/bin/env bash
# shipped_test.sh CMAKE BUILD, beside a scale: the installed folder works after it was moved, without the build
# and for an ordinary user. It makes the sample shop there as ./run does, and starts each of the five programs.
set -euo pipefail
top=$(cd "$(dirname "$0")/../.." && pwd)
unset DISPLAY WAYLAND_DISPLAY XDG_RUNTIME_DIR

fail() {
    echo "FAILED: $1"
    tail -n 20 logtessel.txt
    exit 1
}
as_user() { setpriv --reuid=nobody --regid=nogroup --clear-groups "$@"; }
shop() { as_user sqlite3 "${2:-dbasevekta.mdb}" "$1"; }

# By its component, so that the list of what a user's own install wrote doesn't become root's.
"$1" --install "$2" --prefix "$TMPDIR/installed" --component Unspecified >/dev/null
cd "$TMPDIR"
mv installed "la tienda"
cd "la tienda"
chown -R nobody:nogroup .
chmod 1777 "$TMPDIR"
export HOME=$TMPDIR
cp "$top/tests/leaks.txt" "$TMPDIR" && export LSAN_OPTIONS=suppressions=$TMPDIR/leaks.txt
mount -t tmpfs none "$2" # only within this bench

# TesselQN, with feedvane for artcon.dat
"$top/tools/practice" || fail "the round"
[ "$(bench sql 'select price from items where code=217')" = 2.75 ] || fail "the imported article on the scale"
[ "$(bench sql 'select percent from vats where code=3')" = 21 ] || fail "VAT on the scale"
[ "$(shop 'select codigo from rechazos')" = 218 ] || fail "the refused article"
[ -s exports/tiquets.txt ] && [ -s exports/articulos.txt ] || fail "the exports"

# dupliva, which a start has run
days=$(shop 'select count(distinct fecha) from cabecera')
[ "$days" -le 32 ] || fail "old sales in the shop"
for month in S/*.mdb; do days=$((days + $(shop 'select count(distinct fecha) from cabecera' "$month"))); done
[ $days -ge 43 ] || fail "six weeks of sales, with the months"

# ortalin, which packs with rondvela
as_user mkdir t01
as_user cp dbasevekta.mdb tesselqn.ini t01
as_user touch t01/tienda.cfg
printf '%s\n' "$PWD/dbasevekta.mdb" "$PWD/tesselqn.ini" hazbackupmulti "$PWD/backups" N admin 0 >ortalin.tmp
chown nobody: ortalin.tmp
as_user ./ortalin || fail ortalin
as_user ./rondvela unzip -tq backups/backup_*.zip | grep 'No errors' >/dev/null || fail rondvela

[ -z "$(find . ! -user nobody)" ] || fail "files of root: $(find . ! -user nobody)"
