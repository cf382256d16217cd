"""The scale's database: a data folder made once and copied for each bench."""
import hashlib
import subprocess
from pathlib import Path

HERE = Path(__file__).resolve().parent
SERVER = "/usr/sbin/mariadbd"
SMALL_FILES = [
    "--innodb-log-file-size=4M",
    "--innodb-autoextend-increment=1",
    "--innodb-temp-data-file-path=ibtmp1:3M:autoextend",
]
LOGIN = """
CREATE USER corvMaster@'%' IDENTIFIED BY 'vorpid';
GRANT ALL ON *.* TO corvMaster@'%' WITH GRANT OPTION;
"""


def server_command(root):
    return [
        SERVER,
        "--no-defaults",
        "--user=root",
        f"--datadir={root}/var/lib/mysql",
        "--socket=/run/mysqld/mysqld.sock",
        "--tmpdir=/tmp",
        "--lower-case-table-names=1",
        "--secure-file-priv=",
        "--skip-name-resolve",
        # The rest is for a quick start.
        *SMALL_FILES,
        "--innodb-buffer-pool-size=16M",
        "--innodb-use-native-aio=OFF",
        "--innodb-flush-log-at-trx-commit=2",
        "--innodb-buffer-pool-load-at-startup=OFF",
        "--innodb-buffer-pool-dump-at-shutdown=OFF",
    ]


def tables(root):
    """The files that make and fill the tables."""
    return [HERE / "mbd.sql"] + [HERE / "second.sql"] * (root / "second").exists()


def version(root):
    """Changes with whatever the content of a new data folder depends on."""
    parts = [*tables(root), HERE / "database.py", Path(SERVER)]
    return hashlib.sha256(b"".join(part.read_bytes() for part in parts)).hexdigest()[:16]


def install(root):
    with open(root / "log/install", "wb") as log:
        subprocess.run(
            ["mariadb-install-db", "--no-defaults", "--user=root",
             f"--datadir={root}/var/lib/mysql", "--lower-case-table-names=1", *SMALL_FILES,
             "--skip-test-db", "--skip-name-resolve", "--auth-root-socket-user=root"],
            check=True, stdout=log, stderr=log)


def run_sql(root, text, *options):
    """Run statements as the scale's own administrator."""
    client = ["mariadb", "--no-defaults", "--default-character-set=utf8mb4", "--batch", "--raw",
              f"--socket={root}/run/mysqld/mysqld.sock", "--user=root", *options]
    return subprocess.run(client, input=text, text=True, check=True, stdout=subprocess.PIPE).stdout


def load_sales(root, last_day=None):
    """Fill the scale anew: master data and two days of sales."""
    day = f"SET @day2={last_day};\n" if last_day else ""
    run_sql(root, day + "".join(file.read_text() for file in tables(root)))
