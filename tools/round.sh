#!/usr/bin/env bash
# One round of work without windows, in the program folder: articles out, tickets in. Tells what happened.
set -u

job() {
    printf '%-38s' "$1"
    shift
    if ./TesselQN "$@"; then echo "done"; else echo "failed: see logtessel.txt"; fi
}

count() { sqlite3 dbasevekta.mdb "$1"; }

echo "No display here, so the program works without windows."
job "Sending the shop to the scale" /01UZ
"$(dirname "$0")/../tests/bench/sell" 5 >/dev/null && echo "Five tickets are sold on the practice scale."
job "Collecting the tickets" /01PEEKTOT
echo "Articles in the shop: $(count 'select count(*) from articulo')"
echo "Tickets in the shop:  $(count 'select count(*) from cabecera'), together $(count 'select round(sum(importe),2) from cabecera where stpetic=16')"
echo "The program's log ends with:"
tail -n 5 logtessel.txt | iconv -f CP1252 -t UTF-8
