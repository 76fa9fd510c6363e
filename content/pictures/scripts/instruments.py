#!/usr/bin/python3
"""Draws the buttons of drums and guitar into ../instruments. Needs python3-cairo and the font Quicksand."""
import math
import pathlib

import cairo

FOLDER = pathlib.Path(__file__).resolve().parent.parent / "instruments"
PIXELS, GRID = 256, 100
CORAL, LAGOON, BLUE, LILAC, SUN, SKIN, INK = 0xFF8A74, 0x3FC1B8, 0x6AA6FF, 0xB79CF5, 0xFFC93C, 0xFFFDF8, 0x25214D


def colour(c, value, alpha=1.0):
    c.set_source_rgba(*((value >> shift & 255) / 255 for shift in (16, 8, 0)), alpha)


def oval(c, x, y, wide, high):
    c.save()
    c.translate(x, y)
    c.scale(wide, high)
    c.arc(0, 0, 1, 0, 2 * math.pi)
    c.restore()


def drum(c, main, wide, deep):
    top, bottom = 50 - deep / 2, 50 + deep / 2
    for y, value in ((bottom, SUN), (bottom - 5, main)):
        oval(c, 50, y, wide, wide * 0.34)
        c.rectangle(50 - wide, top, 2 * wide, y - top)
        colour(c, value)
        c.fill()
    for size, value in ((1, SUN), (0.88, SKIN)):
        oval(c, 50, top, wide * size, wide * 0.34 * size)
        colour(c, value)
        c.fill()


def kick(c):
    for size, value in ((42, SUN), (37, SKIN)):
        oval(c, 50, 50, size, size)
        colour(c, value)
        c.fill()
    for i in range(10):
        r, a = (22 if i % 2 == 0 else 10), math.pi * (i / 5 - 0.5)
        c.line_to(50 + r * math.cos(a), 50 + r * math.sin(a))
    c.close_path()
    colour(c, CORAL)
    c.set_line_join(cairo.LINE_JOIN_ROUND)
    c.set_line_width(6)
    c.stroke_preserve()
    c.fill()


def cymbal(c, wide, y=50, turned=-12.0):
    c.save()
    c.translate(50, y)
    c.rotate(math.radians(turned))
    for size, dy, value in ((1, 3, 0xD99A1E), (1, 0, SUN), (0.62, 0, 0xFFD86B), (0.26, -3, 0xFFE9A8)):
        oval(c, 0, dy, wide * size, wide * 0.3 * size)
        colour(c, value)
        c.fill()
    c.restore()


def rings(c, count):
    """How long it sounds."""
    colour(c, SKIN, 0.9)
    c.set_line_width(4.5)
    c.set_line_cap(cairo.LINE_CAP_ROUND)
    for i in range(count):
        for middle in (0, math.pi):
            c.new_sub_path()
            c.arc(50, 50, 32 + 8 * i, middle - 0.35, middle + 0.35)
    c.stroke()


def hat(c, apart):
    cymbal(c, 38, 50 + apart, 0)
    cymbal(c, 38, 50 - apart, -10 if apart > 6 else 0)


def crash(c):
    cymbal(c, 30)
    rings(c, 2)


def ride(c):
    cymbal(c, 30)
    rings(c, 1)


def plectrum(c, name, value):
    c.move_to(50, 92)
    c.curve_to(38, 92, 8, 44, 10, 27)
    c.curve_to(12, 8, 88, 8, 90, 27)
    c.curve_to(92, 44, 62, 92, 50, 92)
    colour(c, value)
    c.fill()
    c.select_font_face("Quicksand", cairo.FONT_SLANT_NORMAL, cairo.FONT_WEIGHT_BOLD)
    c.set_font_size(38)
    box = c.text_extents(name)
    c.move_to(50 - box.width / 2 - box.x_bearing, 54)
    colour(c, INK)
    c.show_text(name)


PICTURES = {"drum_kick": kick, "drum_snare": lambda c: drum(c, CORAL, 38, 22), "drum_high": lambda c: drum(c, LAGOON, 31, 32),
            "drum_low": lambda c: drum(c, BLUE, 38, 42), "drum_hat": lambda c: hat(c, 3), "drum_open": lambda c: hat(c, 11),
            "drum_crash": crash, "drum_ride": ride}
for i, chord in enumerate(("C", "G", "Am", "F", "Em", "Dm", "D", "E")):
    PICTURES["guitar_" + chord.lower()] = lambda c, n=chord, v=(CORAL, SUN, LILAC, LAGOON, BLUE, 0xFFA6BB, 0x9BE3A4, 0xFFB04A)[i]: \
        plectrum(c, n, v)

FOLDER.mkdir(exist_ok=True)
for name, draw in PICTURES.items():
    surface = cairo.ImageSurface(cairo.FORMAT_ARGB32, PIXELS, PIXELS)
    context = cairo.Context(surface)
    context.scale(PIXELS / GRID, PIXELS / GRID)
    draw(context)
    surface.write_to_png(str(FOLDER / f"{name}.png"))
