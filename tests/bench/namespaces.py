"""The few kernel calls that Python's library doesn't offer."""
import ctypes
import os
import signal

NEW_MOUNTS = 0x00020000
NEW_PROCESSES = 0x20000000
NEW_NETWORK = 0x40000000

MS_BIND = 0x1000
MS_REC = 0x4000
MS_PRIVATE = 0x40000
PR_SET_PDEATHSIG = 1

CURRENT_FOLDER = -100  # AT_FDCWD
WITH_MOUNTS_BELOW = 0x8000  # AT_RECURSIVE
READ_ONLY = 1  # MOUNT_ATTR_RDONLY

libc = ctypes.CDLL(None, use_errno=True)


def check(result, what):
    if result != 0:
        error = ctypes.get_errno()
        raise OSError(error, f"{what}: {os.strerror(error)}")


def unshare(kinds):
    check(libc.unshare(kinds), "unshare (a container must be allowed to make namespaces)")
    if kinds & NEW_MOUNTS:
        mount("none", "/", None, MS_REC | MS_PRIVATE)


def mount(source, target, kind, flags=0, options=None):
    words = [word and os.fsencode(word) for word in (source, target, kind, options)]
    check(libc.mount(words[0], words[1], words[2], ctypes.c_ulong(flags), words[3]), f"mount {target}")


def bind(source, target):
    mount(source, target, None, MS_BIND)


def write_only_in(folders):
    """Everything else is read-only from here on, also for root."""
    for path, set_now, cleared in [("/", READ_ONLY, 0), *((folder, 0, READ_ONLY) for folder in folders)]:
        attributes = (ctypes.c_uint64 * 4)(set_now, cleared)
        check(libc.mount_setattr(CURRENT_FOLDER, os.fsencode(path), WITH_MOUNTS_BELOW, attributes,
                                 ctypes.c_size_t(ctypes.sizeof(attributes))), f"change {path}")


def die_with_parent():
    """A parent ended by kill -9 can't clean up: the kernel does it."""
    check(libc.prctl(PR_SET_PDEATHSIG, ctypes.c_ulong(signal.SIGKILL), 0, 0, 0), "prctl")
