"""The scale: its files, and its servers on the ports that every scale has.

The servers see a file system of their own, in which /tmp, /home and so on are
the scale's, and write nowhere else. The program under test sees its own machine,
and the scale's files below ROOT.
"""
import fcntl
import os
import shutil
import signal
import socket
import subprocess
import sys
import time
from pathlib import Path

import database
import namespaces

HERE = Path(__file__).resolve().parent
CACHE = Path("/var/cache/tesselqn-bench")
PRIVATE = CACHE / "private"  # a memory file system, another one in each bench
ROOT = PRIVATE / "scale"
FILLED = ROOT / "filled"  # a practice scale keeps its database from then on
READY = ROOT / "run/ready"

ACCOUNT = 1000  # dezazez
PICTURES = "home/dezazez/Pictures"
ACCOUNT_FOLDERS = [
    "home/dezazez",
    PICTURES,
    f"{PICTURES}/Items",
    f"{PICTURES}/Families",
    f"{PICTURES}/Vendors",
    f"{PICTURES}/Logos",
    "home/dezazez/Documents",
    "home/dezazez/Documents/databases",
    "srv/ftp",
]
SYSTEM_FOLDERS = ["tmp", "log", "run/mysqld", "run/sshd", "run/vsftpd"]
OWN_PATHS = ["tmp", "home", "srv", "run", "usr/local", "etc/passwd", "etc/group", "etc/shadow", "etc/pam.d/sshd"]

HOST_KEY = ROOT / "etc/ssh/host_key"
PORTS = {"db": 3306, "ssh": 22, "ftp": 21}
COMMANDS = {
    "db": database.server_command(ROOT),
    "ssh": ["/usr/sbin/sshd", "-D", "-e", "-f", f"{ROOT}/etc/ssh/sshd_config", "-h", f"{HOST_KEY}"],
    "ftp": ["/usr/sbin/vsftpd", f"{ROOT}/etc/vsftpd.conf"],
}
SECOND = ROOT / "second"  # stands on the second scale, whose servers are set up in another way
SECOND_SETTINGS = {
    "db": ["--sql-mode="],
    "ssh": [f"-o{option}" for option in (
        "KexAlgorithms=diffie-hellman-group14-sha1,diffie-hellman-group1-sha1", "HostKeyAlgorithms=ssh-rsa",
        "Ciphers=aes128-cbc", "MACs=hmac-sha1", "UsePAM=yes", "PasswordAuthentication=no")],
    "ftp": ["-ocmds_denied=SIZE"],
}
SIGNALS = {
    "stop": signal.SIGTERM,
    "kill": signal.SIGKILL,
    "pause": signal.SIGSTOP,
    "resume": signal.SIGCONT,
}


def build(second):
    """Lay out the scale's files, unless a practice scale has them already."""
    shutil.copytree(HERE / "scale-files", ROOT, dirs_exist_ok=True)
    shutil.rmtree(ROOT / "run", ignore_errors=True)
    for folder in SYSTEM_FOLDERS + ACCOUNT_FOLDERS:
        (ROOT / folder).mkdir(parents=True, exist_ok=True)
    for folder in ACCOUNT_FOLDERS:
        os.chown(ROOT / folder, ACCOUNT, ACCOUNT)
    # Not sticky: the account replaces the files that the database wrote there.
    (ROOT / "tmp").chmod(0o777)
    (ROOT / "etc/shadow").chmod(0o600)
    if second:
        SECOND.touch()


def place_database():
    """Copy the data folder that the first bench on this machine made and kept."""
    data = ROOT / "var/lib/mysql"
    kept = CACHE / f"mysql-{database.version(ROOT)}"
    shutil.rmtree(data, ignore_errors=True)
    with open(CACHE / "lock", "w") as lock:
        fcntl.flock(lock, fcntl.LOCK_EX)
        if not kept.exists():
            data.mkdir(parents=True)
            database.install(ROOT)
            start(["db"])
            database.run_sql(ROOT, database.LOGIN)
            database.load_sales(ROOT)
            send("stop", "db")
            unfinished = CACHE / "unfinished"
            shutil.rmtree(unfinished, ignore_errors=True)
            shutil.move(data, unfinished)
            unfinished.rename(kept)
    shutil.copytree(kept, data)


def enter():
    namespaces.unshare(namespaces.NEW_MOUNTS)
    places = {ROOT: ROOT, **{f"{ROOT}/{path}": f"/{path}" for path in OWN_PATHS}}
    for source, target in places.items():
        namespaces.bind(source, target)
    namespaces.write_only_in([*places.values(), "/dev"])


def start(names):
    started = {}
    for name in names:
        if name == "ssh" and not HOST_KEY.exists():
            kind = "rsa" if SECOND.exists() else "ed25519"
            subprocess.run(["ssh-keygen", "-q", "-t", kind, "-N", "", "-f", HOST_KEY], check=True)
        settings = SECOND_SETTINGS[name] if SECOND.exists() else []
        with open(ROOT / "log" / name, "ab") as log:
            started[name] = subprocess.Popen(
                COMMANDS[name] + settings, stdin=subprocess.DEVNULL, stdout=log, stderr=log,
                cwd="/", preexec_fn=enter, start_new_session=True)
        pid_file(name).write_text(str(started[name].pid))
    for name, process in started.items():
        wait_until_it_answers(name, process)


def wait_until_it_answers(name, process):
    deadline = time.monotonic() + 60
    while process.poll() is None and time.monotonic() < deadline:
        try:
            with socket.create_connection(("127.0.0.1", PORTS[name]), 5) as link:
                if link.recv(1):
                    return
        except OSError:
            pass
        time.sleep(0.005)
    sys.exit(f"bench: {name} does not start:\n{(ROOT / 'log' / name).read_text()[-3000:]}")


def send(action, name):
    """Stop, kill, pause or resume a server together with its open sessions."""
    family = [int(pid_file(name).read_text())]
    parents = running_processes()
    for process in family:
        family += [child for child, parent in parents.items() if parent == process]
    for process in family:
        try:
            os.kill(process, SIGNALS[action])
        except ProcessLookupError:
            pass
    while action in ("stop", "kill") and running_processes().keys() & set(family):
        time.sleep(0.005)


def running_processes():
    """Parent of each process. One that has ended and waits to be fetched doesn't count."""
    parents = {}
    for process in Path("/proc").glob("[0-9]*"):
        try:
            state, parent = (process / "stat").read_text(errors="replace").rpartition(")")[2].split()[:2]
        except OSError:
            continue
        if state != "Z":
            parents[int(process.name)] = int(parent)
    return parents


def pid_file(name):
    return ROOT / "run" / f"{name}.pid"
