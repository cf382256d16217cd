"""The practice scale: its files stay, and other terminals of this machine reach it."""
import fcntl
import os
import sys
from pathlib import Path

import namespaces
import scale


def use_folder(folder):
    """Put the kept files in place, and return what holds them as long as it stays open."""
    os.makedirs(folder, exist_ok=True)
    namespaces.bind(folder, scale.ROOT)
    holder = open(scale.ROOT / "in use", "w")
    try:
        fcntl.flock(holder, fcntl.LOCK_EX | fcntl.LOCK_NB)
    except BlockingIOError:
        sys.exit(f"The practice scale in {folder} is running already.")
    return holder


def keep_others_out(folder):
    """Through the database's socket anybody could do anything there: the default password is no secret."""
    if os.stat(folder).st_uid == 0:  # made by this program
        around = os.stat(os.path.dirname(os.path.abspath(folder)))
        os.chown(folder, around.st_uid, around.st_gid)
    os.chmod(folder, 0o700)


def enter_when_outside():
    """Run this program again beside the practice scale, unless it runs beside a scale already."""
    if scale.ROOT.exists():
        return
    wanted = {b"--keep", os.environb.get(b"BENCH_PRACTICE", b"--keep")}
    for process in Path("/proc").glob("[0-9]*"):
        try:
            # Anybody can give a process these words and files, but not root's number.
            words = (process / "cmdline").read_bytes().split(b"\0")
            is_practice = process.stat().st_uid == 0 and wanted <= set(words)
        except OSError:
            continue
        if is_practice and Path(f"{process}/root{scale.READY}").exists():
            os.execvp("nsenter", ["nsenter", "--target", process.name, "--mount", "--net", "--pid",
                                  sys.executable, os.path.abspath(sys.argv[0]), *sys.argv[1:]])
    sys.exit("The practice scale is not running.")
