#!/usr/bin/python3
"""Draws icons of content/icons in white, under the names by which placed things ask for them. Needs python3-cairo."""
import pathlib
import re

import cairo

CONTENT = pathlib.Path(__file__).resolve().parent.parent.parent
NAMES = {"yhj_icon_tianjialiuyan": "edit", "yhj_icon_chakanliuyan": "chat", "Group1666": "image", "yhj_icon_xiugai": "edit"}
PIXELS, GRID = 192, 96

for name, icon in NAMES.items():
    surface = cairo.ImageSurface(cairo.FORMAT_ARGB32, PIXELS, PIXELS)
    c = cairo.Context(surface)
    c.scale(PIXELS / GRID, PIXELS / GRID)
    path = re.search(r' d="([^"]+)"', (CONTENT / f"icons/{icon}.svg").read_text()).group(1)
    for kind, numbers in re.findall(r"([MLCZ])([^MLCZ]*)", path):
        n = [float(v) for v in re.findall(r"-?[\d.]+", numbers)]
        draw, size = {"M": (c.move_to, 2), "L": (c.line_to, 2), "C": (c.curve_to, 6), "Z": (c.close_path, 0)}[kind]
        for i in range(0, len(n), size) if size else [0]:
            draw(*n[i:i + size])
    c.set_source_rgb(1, 1, 1)
    c.fill()
    surface.write_to_png(str(CONTENT / f"pictures/{name}.png"))
