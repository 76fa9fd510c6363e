#!/usr/bin/python3
"""Draws the pictures to colour, content/pictures/colouring, and finds what may get a colour of its own in them.

    content/pictures/scripts/colouring.py [NAME...]

Needs the packages python3-cairo, python3-numpy and python3-pil. Lengths are pixels; y grows downwards here and upwards
in the files of content/binary, which say what belongs together; see src/components/boards/colouring/LevelFile.h. A new
picture also needs a row in content/tables/vantor_paint.json.
"""
import math
import pathlib
import struct
import sys

import cairo
import numpy as np
from PIL import Image

WIDTH, HEIGHT, LINE = 1200, 900, 10
SMALLEST = 500  # pixels; smaller gaps between lines belong to what is around them
INK = (.145, .129, .302)
CONTENT = pathlib.Path(__file__).resolve().parent.parent.parent
PALETTE = (0xFF806A, 0xFFCB4D, 0x5EC98E, 0x12908F, 0x9CCBFF, 0x4F86F0, 0xB79CF2, 0xFF9DB5)


class Pen:
    def __init__(self):
        self.surface = cairo.ImageSurface(cairo.FORMAT_RGB24, WIDTH, HEIGHT)
        self.c = cairo.Context(self.surface)
        self.c.set_source_rgb(1, 1, 1)
        self.c.paint()
        self.c.set_line_cap(cairo.LINE_CAP_ROUND)
        self.c.set_line_join(cairo.LINE_JOIN_ROUND)

    def ink(self, fill=True, width=LINE):
        """What is closed hides what was drawn before."""
        if fill:
            self.c.set_source_rgb(1, 1, 1)
            self.c.fill_preserve()
        self.c.set_source_rgb(*INK)
        self.c.set_line_width(width)
        self.c.stroke()

    def solid(self):
        self.c.set_source_rgb(*INK)
        self.c.fill()

    def way(self, points, closed):
        """A smooth line through all of them."""
        n = len(points)
        at = (lambda i: points[i % n]) if closed else (lambda i: points[min(max(i, 0), n - 1)])
        self.c.move_to(*points[0])
        for i in range(n if closed else n - 1):
            a, b, c, d = (np.array(at(i + k), float) for k in (-1, 0, 1, 2))
            self.c.curve_to(*(b + (c - a) / 6), *(c - (d - b) / 6), *c)
        if closed:
            self.c.close_path()

    def blob(self, *points):
        self.way(points, True)
        self.ink()

    def line(self, *points):
        self.way(points, False)
        self.ink(False)

    def shape(self, *points):
        self.c.move_to(*points[0])
        for point in points[1:]:
            self.c.line_to(*point)
        self.c.close_path()
        self.ink()

    def circle(self, x, y, r, flat=1.0, turned=0.0):
        self.c.save()
        self.c.translate(x, y)
        self.c.rotate(math.radians(turned))
        self.c.scale(1, flat)
        self.c.arc(0, 0, r, 0, 2 * math.pi)
        self.c.restore()
        self.ink()

    def dot(self, x, y, r):
        self.c.arc(x, y, r, 0, 2 * math.pi)
        self.solid()

    def eye(self, x, y, r):
        self.dot(x, y, r)
        self.c.arc(x - r * .3, y - r * .35, r * .3, 0, 2 * math.pi)
        self.c.set_source_rgb(1, 1, 1)
        self.c.fill()

    def star(self, x, y, r, points=5, inner=.5, turned=-90):
        self.shape(*((x + math.cos(a) * d, y + math.sin(a) * d)
                     for i in range(points * 2)
                     for a, d in [(math.radians(turned + i * 180 / points), r if i % 2 == 0 else r * inner)]))

    def sun(self, x, y, r):
        for i in range(10):
            a, b = math.radians(i * 36), math.radians(15)
            self.shape(*((x + math.cos(a + s) * d, y + math.sin(a + s) * d)
                         for s, d in ((-b, r * 1.25), (b, r * 1.25), (0, r * 1.95))))
        self.circle(x, y, r)

    def cloud(self, x, y, s):
        self.blob((x - 120 * s, y), (x - 140 * s, y - 46 * s), (x - 74 * s, y - 66 * s), (x - 20 * s, y - 112 * s),
                  (x + 52 * s, y - 78 * s), (x + 122 * s, y - 62 * s), (x + 118 * s, y), (x, y + 8 * s))

    def flower(self, x, y, r, petals=6, stem=None):
        if stem:
            self.c.move_to(x, y)
            self.c.line_to(x, stem)
            self.ink(False, 14)
            middle = (y + stem) / 2 + r * .6
            for side in (-1, 1):
                self.blob((x, middle + 20), (x + side * 40, middle - 18), (x + side * 78, middle - 32), (x + side * 44, middle + 16))
        for i in range(petals):
            a = math.radians(i * 360 / petals - 90)
            self.circle(x + math.cos(a) * r * .78, y + math.sin(a) * r * .78, r * .42)
        self.circle(x, y, r * .42)


def waves(pen, y, high, step, from_x=0):
    points = [(from_x - step + i * step / 2, y + (high if i % 2 else -high)) for i in range(int(WIDTH / step * 2) + 6)]
    pen.way(points, False)
    pen.c.line_to(WIDTH + 100, HEIGHT + 100)
    pen.c.line_to(-100, HEIGHT + 100)
    pen.c.close_path()
    pen.ink()


def whale(pen):
    pen.sun(1010, 170, 74)
    pen.cloud(250, 210, 1.15)
    waves(pen, 560, 16, 200)
    for side in (-1, 1):
        pen.blob((575, 330), (575 + side * 30, 220), (575 + side * 104, 190), (575 + side * 136, 262), (575 + side * 84, 244),
                 (575 + side * 34, 300))
    pen.blob((230, 560), (270, 410), (420, 330), (600, 326), (750, 390), (860, 478), (930, 450), (890, 356), (958, 352), (990, 402),
             (1044, 346), (1108, 366), (1056, 452), (1010, 580), (900, 690), (700, 760), (420, 750), (260, 690))
    pen.line((240, 606), (360, 640), (520, 600), (700, 650), (908, 684))
    for x in (430, 560, 700):
        pen.line((x, 625 if x != 560 else 612), (x + 12, 690), (x - 4, 750))
    pen.eye(390, 500, 24)
    pen.line((290, 556), (330, 584), (384, 578))
    pen.circle(455, 556, 28, .7)
    pen.blob((600, 560), (700, 560), (760, 640), (720, 700), (640, 660))
    waves(pen, 716, 16, 180, 40)
    waves(pen, 812, 16, 220, -30)


def castle(pen):
    pen.sun(180, 160, 66)
    pen.cloud(940, 190, 1.1)
    pen.blob((-80, 700), (200, 560), (480, 640), (700, 760), (500, 1000), (-80, 1000))
    pen.blob((600, 700), (800, 600), (1050, 570), (1300, 680), (1300, 1000), (600, 1000))

    def tower(x, top, half, foot, roof):
        pen.shape((x - half, top), (x + half, top), (x + half, foot), (x - half, foot))
        pen.shape((x - half - 22, top), (x, top - roof), (x + half + 22, top))
        pen.c.move_to(x, top - roof)
        pen.c.line_to(x, top - roof - 70)
        pen.ink(False)
        pen.shape((x, top - roof - 70), (x + 76, top - roof - 46), (x, top - roof - 22))
        pen.c.move_to(x - 22, top + 100)
        pen.c.line_to(x - 22, top + 60)
        pen.c.arc(x, top + 60, 22, math.pi, 2 * math.pi)
        pen.c.line_to(x + 22, top + 100)
        pen.c.close_path()
        pen.ink()

    tower(600, 300, 84, 700, 140)
    pen.shape((360, 470), (840, 470), (840, 740), (360, 740))
    for i in range(6):
        pen.shape((360 + i * 87, 430), (405 + i * 87, 430), (405 + i * 87, 474), (360 + i * 87, 474))
    tower(350, 400, 66, 750, 120)
    tower(850, 400, 66, 750, 120)
    pen.c.move_to(520, 740)
    pen.c.line_to(520, 620)
    pen.c.arc(600, 620, 80, math.pi, 2 * math.pi)
    pen.c.line_to(680, 740)
    pen.c.close_path()
    pen.ink()
    pen.line((600, 542), (600, 738))
    pen.dot(582, 660, 9)
    pen.dot(618, 660, 9)
    pen.shape((520, 740), (680, 740), (790, 920), (410, 920))
    for x, y, r in ((150, 790, 46), (280, 830, 38), (1010, 800, 46), (1120, 760, 36)):
        pen.flower(x, y, r, 5)


def cupcake(pen):
    for i in range(6):
        pen.line((i * 240 - 0, -20), (i * 240, 640))
    pen.shape((-20, 640), (WIDTH + 20, 640), (WIDTH + 20, HEIGHT + 20), (-20, HEIGHT + 20))
    pen.circle(600, 800, 420, .2)
    pen.circle(600, 790, 320, .17)
    pen.shape((390, 520), (810, 520), (750, 810), (450, 810))
    for i in range(1, 6):
        pen.c.move_to(390 + i * 70, 520)
        pen.c.line_to(450 + i * 50, 810)
        pen.ink(False)
    pen.blob((330, 500), (350, 420), (480, 390), (720, 390), (850, 420), (870, 500), (790, 548), (690, 528), (600, 556), (500, 530), (410, 550))
    pen.blob((396, 400), (420, 320), (540, 290), (680, 290), (790, 330), (804, 400), (720, 434), (600, 420), (480, 440))
    pen.blob((466, 296), (500, 226), (600, 196), (700, 226), (736, 296), (660, 330), (560, 326))
    pen.circle(600, 160, 58)
    pen.line((606, 104), (630, 50), (690, 26))
    for x, y, turned in ((420, 470, 20), (540, 480, -30), (660, 470, 40), (780, 476, -10), (480, 366, -30), (600, 366, 15), (720, 370, 50), (560, 262, 30), (654, 266, -25)):
        pen.circle(x, y, 27, .5, turned)
    for x, y in ((120, 160), (1080, 160), (120, 440), (1080, 440)):
        pen.star(x, y, 66)


def butterfly(pen):
    pen.sun(1085, 120, 50)
    pen.cloud(150, 140, .7)
    pen.blob((-100, 780), (200, 720), (600, 760), (1000, 710), (1300, 780), (1300, 1100), (-100, 1100))
    for x, y, petals in ((130, 590, 6), (330, 690, 5), (900, 690, 5), (1080, 580, 6)):
        pen.flower(x, y, 74, petals, 850)
    for side in (-1, 1):
        def at(*points):
            return [(600 + side * x, y) for x, y in points]

        pen.blob(*at((20, 440), (130, 440), (270, 500), (290, 610), (200, 700), (100, 650), (30, 540)))
        pen.blob(*at((20, 420), (90, 260), (230, 130), (370, 130), (400, 260), (330, 400), (170, 470)))
        pen.blob(*at((80, 390), (150, 270), (250, 200), (320, 220), (320, 300), (250, 380), (150, 420)))
        pen.circle(600 + side * 240, 290, 44)
        pen.circle(600 + side * 184, 570, 50)
        pen.circle(600 + side * 184, 570, 22)
        pen.line(*at((10, 300), (40, 210), (100, 170)))
        pen.dot(600 + side * 104, 168, 14)
    pen.circle(600, 470, 34, 4.4)
    for y in (410, 470, 530):
        pen.line((570, y), (600, y + 12), (630, y))
    pen.circle(600, 322, 52)
    pen.eye(582, 314, 10)
    pen.eye(618, 314, 10)
    pen.line((580, 340), (600, 350), (620, 340))


def rocket(pen):
    pen.circle(960, 220, 110)
    for x, y, r in ((930, 180, 26), (1000, 250, 34), (920, 270, 18)):
        pen.circle(x, y, r)
    pen.circle(220, 640, 210, .3, -20)
    pen.circle(220, 640, 150, .22, -20)
    pen.c.arc(220, 640, 110, math.radians(160), math.radians(340))
    pen.c.close_path()
    pen.ink()
    pen.c.arc(220, 640, 110, 0, 2 * math.pi)
    pen.ink()
    pen.line((122, 600), (220, 624), (322, 590))
    pen.line((116, 670), (220, 694), (326, 660))
    for x, y, r in ((130, 150, 54), (330, 300, 40), (1080, 500, 52), (960, 720, 40), (720, 90, 36), (360, 90, 30), (1100, 800, 34)):
        pen.star(x, y, r)
    pen.c.save()
    pen.c.translate(620, 440)
    pen.c.rotate(math.radians(24))
    pen.blob((-70, 240), (-90, 330), (-30, 320), (0, 420), (30, 320), (90, 330), (70, 240))
    pen.blob((-34, 240), (-30, 300), (0, 350), (30, 300), (34, 240))
    for side in (-1, 1):
        pen.blob((side * 90, 60), (side * 190, 170), (side * 200, 290), (side * 90, 220))
    pen.blob((0, -330), (90, -200), (124, -20), (100, 160), (70, 250), (-70, 250), (-100, 160), (-124, -20), (-90, -200))
    pen.line((-88, -200), (0, -176), (88, -200))
    pen.line((-104, 150), (0, 176), (104, 150))
    pen.circle(0, -60, 68)
    pen.circle(0, -60, 44)
    pen.circle(0, 84, 34)
    pen.c.restore()


def pieces(open_):
    """Numbers what is joined, row by row, from 1; lines are 0."""
    above, parent, rows = [], [0], []

    def root(i):
        while parent[i] != i:
            parent[i] = parent[parent[i]]
            i = parent[i]
        return i

    for row in open_:
        edges = np.flatnonzero(np.diff(np.concatenate([[0], row.astype(np.int8), [0]])))
        runs = []
        for start, end in zip(edges[::2], edges[1::2]):
            touching = [root(label) for a, b, label in above if a < end and b > start]
            if touching:
                label = min(touching)
                for other in touching:
                    parent[other] = label
            else:
                label = len(parent)
                parent.append(label)
            runs.append((start, end, label))
        rows.append(runs)
        above = runs
    labels = np.zeros(open_.shape, int)
    for y, runs in enumerate(rows):
        for start, end, label in runs:
            labels[y, start:end] = root(label)
    return labels


def regions(grey):
    """Every pixel belongs to one: those of lines to the nearest, so that no gap stays white beside a line."""
    labels = pieces(grey > 150)
    numbers, counts = np.unique(labels, return_counts=True)
    labels[np.isin(labels, numbers[counts < SMALLEST])] = 0
    while (labels == 0).any():
        for axis in (0, 1):
            for way in (-1, 1):
                near = np.roll(labels, way, axis)
                edge = [slice(None)] * 2
                edge[axis] = 0 if way == 1 else -1
                near[tuple(edge)] = 0
                labels = np.where(labels == 0, near, labels)
    return np.unique(labels, return_inverse=True)[1].reshape(labels.shape)


def write(path, labels):
    labels = labels[::-1]
    height, width = labels.shape
    numbers = [width, height, len(PALETTE)]
    for colour in PALETTE:
        numbers += [colour >> 16 & 255, colour >> 8 & 255, colour & 255]
    count = labels.max() + 1
    numbers.append(count)
    data = struct.pack(f"<{len(numbers)}i", *numbers)
    for region in range(count):
        mine = labels == region
        ys, xs = np.flatnonzero(mine.any(1)), np.flatnonzero(mine.any(0))
        x, y, w, h = xs[0], ys[0], xs[-1] - xs[0] + 1, ys[-1] - ys[0] + 1
        part = mine[y:y + h, x:x + w]
        by_x = w < h
        numbers = [region % len(PALETTE), x, y, w, h, x + w // 2, y + h // 2, 0]
        for line in part.T if by_x else part:
            edges = np.flatnonzero(np.diff(np.concatenate([[0], line.astype(np.int8), [0]])))
            start = y if by_x else x
            numbers.append(len(edges))
            for a, b in zip(edges[::2], edges[1::2]):
                numbers += [start + a, start + b - 1]
        numbers.append(0)
        data += struct.pack(f"<{len(numbers)}i", *numbers)
        data += struct.pack("<4f", x / width, y / height, (x + w) / width, (y + h) / height)
    path.write_bytes(data)
    return count


def main():
    (CONTENT / "pictures/colouring").mkdir(exist_ok=True)
    (CONTENT / "binary").mkdir(exist_ok=True)
    for draw in (whale, castle, cupcake, butterfly, rocket):
        name = draw.__name__
        if sys.argv[1:] and name not in sys.argv[1:]:
            continue
        pen = Pen()
        draw(pen)
        pixels = np.ndarray((HEIGHT, WIDTH, 4), np.uint8, pen.surface.get_data())[:, :, 2::-1]
        Image.fromarray(np.ascontiguousarray(pixels)).quantize(32).save(CONTENT / f"pictures/colouring/{name}.png", optimize=True)
        count = write(CONTENT / f"binary/colouring_{name}.bytes", regions(pixels.mean(2)))
        print(f"{name}: {count} regions")


main()
