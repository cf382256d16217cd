"""Reaches the practice scale that runs on this machine from another terminal."""
import os
import sys
from pathlib import Path

import scale


def enter_when_outside():
    """Run this program again beside the practice scale, unless it runs beside a scale already."""
    if scale.ROOT.exists():
        return
    for arguments in Path("/proc").glob("[0-9]*/cmdline"):
        process = arguments.parent
        try:
            is_practice = b"--keep" in arguments.read_bytes().split(b"\0")
        except OSError:
            continue
        if is_practice and Path(f"{process}/root{scale.READY}").exists():
            os.execvp("nsenter", ["nsenter", "--target", process.name, "--mount", "--net", "--pid",
                                  sys.executable, os.path.abspath(sys.argv[0]), *sys.argv[1:]])
    sys.exit("No practice scale runs on this machine.")
