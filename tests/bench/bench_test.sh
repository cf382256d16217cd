#!/bin/bash
# Tries the bench itself: logins, lost links, sales, and that nothing outlives it.
set -eu
cd "$(dirname "$0")"

fail() {
  echo "FAILED: $*" >&2
  exit 1
}

equal() {
  [ "$1" = "$2" ] || fail "'$1' instead of '$2'"
}

refused() {
  if "$@" 2>/dev/null; then fail "accepted: $*"; fi
}

database() {
  MYSQL_PWD=$1 mariadb --no-defaults -h 127.0.0.1 -u corvMaster -BN mbd -e "$2"
}

secure_shell() {
  printf '#!/bin/sh\necho %s\n' "$1" >"$TMPDIR/answer"
  chmod +x "$TMPDIR/answer"
  SSH_ASKPASS=$TMPDIR/answer SSH_ASKPASS_REQUIRE=force ssh -o LogLevel=ERROR -o StrictHostKeyChecking=no \
    -o UserKnownHostsFile=/dev/null -o NumberOfPasswordPrompts=1 dezazez@127.0.0.2 "$2"
}

files() {
  curl --silent --show-error --user "dezazez:$1" "${@:2}"
}

beside_scale() {
  equal "$(database vorpid 'SELECT COUNT(*) FROM Items')" 13
  refused database wrong 'SELECT 1'
  database vorpid "SELECT code FROM items INTO OUTFILE '/tmp/codes'"
  refused database vorpid "SELECT code FROM items INTO OUTFILE '$TMPDIR/codes'"
  equal "$(secure_shell vorpid 'wc -l </tmp/codes; touch Pictures/Items/a.png')" 13
  [ -f "$BENCH_SCALE/home/dezazez/Pictures/Items/a.png" ] || fail "no file on the scale"
  refused secure_shell wrong true
  files vorpid -T packages.txt ftp://127.0.0.1/list
  cmp packages.txt "$BENCH_SCALE/srv/ftp/list"
  refused files wrong ftp://127.0.0.1/

  ./bench kill db
  refused database vorpid 'SELECT 1'
  ./bench start db
  equal "$(database vorpid 'SELECT COUNT(*) FROM htickets')" 32

  ./sell 101=0.512 206=2 --customer 1
  ./sell 20 >/dev/null
  # The scale's own VAT totals book the same money as its tickets.
  equal "$(database vorpid 'SELECT COUNT(*), ABS(SUM(netamount)-(SELECT SUM(tax+base) FROM totalvats
    WHERE date=CURDATE()))<0.005 FROM htickets WHERE id>32')" "21	1"
}

if [ "${1:-}" = beside_scale ]; then
  beside_scale
  exit
fi

./bench run -- "$PWD/bench_test.sh" beside_scale &
first=$!
./bench run -- "$PWD/bench_test.sh" beside_scale || fail "second of two side by side"
wait $first || fail "first of two side by side"

status=0
./bench run --db -- sh -c 'exit 7' || status=$?
equal $status 7

# Other accounts don't reach a practice scale.
folder=$(mktemp -d)
trap 'rm -r "$folder"' EXIT
chmod 755 "$folder"
refused ./bench run --db --keep "$folder/practice" -- setpriv --reuid=65534 --clear-groups ls "$folder/practice"

# The lock is free once every process within is gone.
lock=$folder/lock
mkfifo "$lock.ready"
./bench run --db -- flock "$lock" sh -c "echo >$lock.ready; sleep 100" &
read -r <"$lock.ready"
rm "$lock.ready"
refused flock --nonblock "$lock" true
kill -KILL $!
flock --wait 10 "$lock" true || fail "something outlives the bench"
