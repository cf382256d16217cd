#!/usr/bin/env python3
"""Draws the pictures of langqn/ from the SVG files beside this script.

Needs rsvg-convert (package librsvg2-bin), convert for the one JPEG (package
imagemagick) and, for the name in the header, the font URW Gothic (package
fonts-urw-base35). The results are committed, so a build needs none of them.
"""
import struct
import subprocess
from pathlib import Path

ART = Path(__file__).resolve().parent
OUT = ART.parent

# picture: [(source, width in pixels)]; an icon holds several sizes
PICTURES = {
    "program.ico": [("program", n) for n in (256, 64, 48, 32)]
    + [("program-small", n) for n in (24, 22, 16)],
    "header@2x.png": [("header", 742)],
    "background.png": [("background", 960)],
    "button.png": [("button", 20)],
    "connect1.png": [("connect1", 66)],
    "connect2.png": [("connect2", 66)],
    "connect3.png": [("connect3", 66)],
    "1.ico": [("1", 32), ("1", 64)],
    "2.ico": [("2", 32), ("2", 64)],
    "3.ico": [("3", 32), ("3", 64)],
    "4.ico": [("4", 32), ("4", 64)],
    "pc.png": [("pc", 32)],
    "seccion.png": [("seccion", 32)],
    "w512.png": [("w512", 32)],
    "w512M.png": [("w512M", 32)],
    "n30.png": [("n30", 32)],
    "redorbel.png": [("redorbel", 32)],
    "lq7lcd.png": [("lq7lcd", 32)],
    "backup.png": [("backup", 64)],
    "all.png": [("all", 64)],
    "restore.png": [("restore", 64)],
    "exit.png": [("exit", 64)],
    "vacio.jpg": [("vacio", 482)],
}


def draw(source, width):
    return subprocess.run(
        ["rsvg-convert", "--width", str(width), "--keep-aspect-ratio", ART / f"{source}.svg"],
        check=True,
        stdout=subprocess.PIPE,
    ).stdout


def icon(pictures):
    """An ICO file: a directory of its sizes, then each one as a whole PNG."""
    offset = 6 + 16 * len(pictures)
    entries = b""
    for width, png in pictures:
        entries += struct.pack("<4B2H2I", width % 256, width % 256, 0, 0, 1, 32, len(png), offset)
        offset += len(png)
    return struct.pack("<3H", 0, 1, len(pictures)) + entries + b"".join(png for _, png in pictures)


def jpeg(png):
    command = ["convert", "png:-", "-strip", "-quality", "88", "jpg:-"]
    return subprocess.run(command, input=png, check=True, stdout=subprocess.PIPE).stdout


for name, parts in PICTURES.items():
    drawn = [(width, draw(source, width)) for source, width in parts]
    if name.endswith(".ico"):
        content = icon(drawn)
    elif name.endswith(".jpg"):
        content = jpeg(drawn[0][1])
    else:
        content = drawn[0][1]
    (OUT / name).write_bytes(content)
