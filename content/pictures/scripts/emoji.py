#!/usr/bin/python3
"""Draws the emoji of the chat, content/pictures/emoji, in the house look.

    content/pictures/scripts/emoji.py [NUMBER...]

Needs the packages python3-cairo and python3-pil. Lengths are for a picture of 100 x 100; y grows
downwards. An emoji keeps its number for ever: messages hold nothing else.
"""
import math
import pathlib
import sys

import cairo
from PIL import Image

PIXELS = 160
SHARPER = 4  # drawn larger, then scaled down
PICTURES = pathlib.Path(__file__).resolve().parent.parent

INK = "25214D"
CORAL, ROSE, LAGOON, SKY, LILAC = "FF806A", "F0526B", "12908F", "5AB4FF", "A58BF2"
LEMON, HONEY, AMBER = "FFE9A3", "FFCB4D", "F5A02E"
SKIN_LINE = "D9822B"
MOUTH, TONGUE, WHITE = "6B2140", "FF8A8A", "FFFFFF"


class Pen:
    def __init__(self):
        size = PIXELS * SHARPER
        self.surface = cairo.ImageSurface(cairo.FORMAT_ARGB32, size, size)
        self.cairo = cairo.Context(self.surface)
        self.cairo.scale(size / 100, size / 100)
        self.cairo.set_line_cap(cairo.LINE_CAP_ROUND)
        self.cairo.set_line_join(cairo.LINE_JOIN_ROUND)

    def picture(self):
        size = PIXELS * SHARPER
        image = Image.frombuffer("RGBa", (size, size), bytes(self.surface.get_data()), "raw", "BGRa", 0, 1)
        return image.resize((PIXELS, PIXELS), Image.BOX).convert("RGBA")

    # -- Colours: "RRGGBB", or a list of them from the top left to the bottom right of what they fill.
    def colour(self, colour, alpha=1.0, box=None):
        parts = lambda code: [int(code[i : i + 2], 16) / 255 for i in (0, 2, 4)]
        if isinstance(colour, str):
            return self.cairo.set_source_rgba(*parts(colour), alpha)
        x, y, right, bottom = box or self.cairo.path_extents()
        middle, reach = (x + (right - x) * 0.35, y + (bottom - y) * 0.28), max(right - x, bottom - y)
        shade = cairo.RadialGradient(*middle, 0, *middle, reach * 0.78)
        for i, code in enumerate(colour):
            shade.add_color_stop_rgba(i / (len(colour) - 1), *parts(code), alpha)
        self.cairo.set_source(shade)

    def fill(self, colour, alpha=1.0, line=None, width=2.5):
        if line:
            self.colour(line)
            self.cairo.set_line_width(width * 2)
            self.cairo.stroke_preserve()
        self.colour(colour, alpha)
        self.cairo.fill()

    # -- Shapes
    def oval(self, x, y, across, up=None, turn=0):
        self.cairo.save()
        self.cairo.translate(x, y)
        self.cairo.rotate(math.radians(turn))
        self.cairo.scale(across, up or across)
        self.cairo.new_sub_path()
        self.cairo.arc(0, 0, 1, 0, math.tau)
        self.cairo.restore()

    def path(self, *points):
        """Through (x, y), or as a curve through (x1, y1, x2, y2, x, y)."""
        for i, point in enumerate(points):
            if i == 0:
                self.cairo.move_to(*point)
            elif len(point) == 2:
                self.cairo.line_to(*point)
            else:
                self.cairo.curve_to(*point)

    def line(self, *points, colour=INK, width=5):
        self.path(*points)
        self.colour(colour)
        self.cairo.set_line_width(width)
        self.cairo.stroke()

    def limb(self, *points, width=14, colours=(LEMON, HONEY, "F9B03C"), line=SKIN_LINE):
        """A finger or an arm: a thick line with a thin one around it."""
        self.line(*points, colour=line, width=width + 4)
        self.path(*points)
        x, y, right, bottom = self.cairo.path_extents()
        box = (x - width / 2, y - width / 2, right + width / 2, bottom + width / 2)
        self.colour(list(colours), box=box)
        self.cairo.set_line_width(width)
        self.cairo.stroke()

    def turned(self, degrees, x=50, y=50, mirrored=False):
        pen = self

        class Turned:
            def __enter__(self):
                pen.cairo.save()
                pen.cairo.translate(x, y)
                pen.cairo.rotate(math.radians(degrees))
                pen.cairo.scale(-1 if mirrored else 1, 1)
                pen.cairo.translate(-x, -y)

            def __exit__(self, *_):
                pen.cairo.restore()

        return Turned()

    def heart(self, x, y, size, colours=("FF9A94", ROSE, "D63A5C")):
        s = size / 2
        self.path((x, y + s), (x - s * 2.1, y - s * 0.1, x - s * 0.95, y - s * 1.65, x, y - s * 0.5),
                  (x + s * 0.95, y - s * 1.65, x + s * 2.1, y - s * 0.1, x, y + s))
        self.fill(list(colours))

    def star(self, x, y, size, colours=("FF9A94", ROSE, "D63A5C"), points=5, inner=0.52):
        for i in range(points * 2):
            reach = size * (inner if i % 2 else 1)
            angle = math.pi * i / points - math.pi / 2
            self.cairo.line_to(x + reach * math.cos(angle), y + reach * math.sin(angle))
        self.cairo.close_path()
        self.fill(list(colours), line=colours[1], width=size * 0.12)

    def drop(self, x, y, size):
        self.path((x, y - size), (x + size * 0.2, y - size * 0.5, x + size * 0.7, y - size * 0.1, x + size * 0.7, y + size * 0.35),
                  (x + size * 0.7, y + size * 1.2, x - size * 0.7, y + size * 1.2, x - size * 0.7, y + size * 0.35),
                  (x - size * 0.7, y - size * 0.1, x - size * 0.2, y - size * 0.5, x, y - size))
        self.fill(["D6F0FF", SKY, "3C8FE8"])

    # -- Parts of faces
    def head(self, colours=(LEMON, HONEY, AMBER), x=50, y=50, size=46, cheeks=True):
        self.oval(x, y, size)
        self.fill(list(colours))
        if cheeks:
            for side in (-1, 1):
                self.oval(x + side * size * 0.62, y + size * 0.24, size * 0.2, size * 0.14)
                self.fill(CORAL, 0.5)

    def eyes(self, y=43, apart=17, wide=6, high=8, x=50):
        for side in (-1, 1):
            self.eye(x + side * apart, y, wide, high)

    def eye(self, x, y=43, wide=6, high=8):
        self.oval(x, y, wide, high)
        self.fill(INK)
        self.oval(x - wide * 0.3, y - high * 0.4, wide * 0.38)
        self.fill(WHITE)

    def glad(self, x, y=44, wide=8.5, high=8, width=5):
        self.line((x - wide, y + high / 2), (x - wide * 0.6, y - high, x + wide * 0.6, y - high, x + wide, y + high / 2), width=width)

    def shut(self, x, y=44, wide=8, width=5):
        self.line((x - wide, y), (x - wide * 0.5, y + 6, x + wide * 0.5, y + 6, x + wide, y), width=width)

    def smile(self, y=62, wide=15, deep=13, x=50, width=5):
        self.line((x - wide, y), (x - wide * 0.6, y + deep, x + wide * 0.6, y + deep, x + wide, y), width=width)

    def laugh(self, y=57, wide=22, deep=24, x=50):
        mouth = ((x - wide, y), (x - wide * 0.3, y + 2, x + wide * 0.3, y + 2, x + wide, y),
                 (x + wide * 0.95, y + deep * 1.33, x - wide * 0.95, y + deep * 1.33, x - wide, y))
        self.path(*mouth)
        self.fill(MOUTH, line=MOUTH, width=1.5)
        self.cairo.save()
        self.path(*mouth)
        self.cairo.clip()
        self.oval(x, y + deep * 1.08, wide * 0.62, deep * 0.5)
        self.fill(TONGUE)
        self.cairo.rectangle(x - wide, y - 3, wide * 2, deep * 0.32 + 3)
        self.fill(WHITE)
        self.cairo.restore()

    def gape(self, x=50, y=68, wide=8, high=10):
        self.oval(x, y, wide, high)
        self.fill(MOUTH)
        self.oval(x, y + high * 0.5, wide * 0.6, high * 0.35)
        self.fill(TONGUE)

    # -- Hands
    def hand(self, spread=9):
        """Open, seen from its palm, around (50, 50)."""
        self.limb((38, 66), (18, 50), width=13)
        for i, reach in enumerate((36, 42, 40, 32)):
            angle = math.radians(-90 + (i - 1.4) * spread)
            x = 38 + i * 9.5
            self.limb((x, 58), (x + reach * math.cos(angle), 58 + reach * math.sin(angle)), width=11)
        self.oval(52, 68, 20, 21)
        self.fill([LEMON, HONEY, "F9B03C"])
        self.line((36, 75), (40, 92, 64, 93, 70, 76), colour=SKIN_LINE, width=2)

    def sparks(self, *lines, colour=LILAC, width=4.5):
        for x, y, to_x, to_y in lines:
            self.line((x, y), (to_x, to_y), colour=colour, width=width)


# -- The emoji, each named by what it says ------------------------------------------------------------

def hello(pen):
    pen.head()
    pen.eyes()
    pen.laugh()


def tears_of_joy(pen):
    pen.head(cheeks=False)
    pen.glad(33)
    pen.glad(67)
    pen.laugh(y=55)
    with pen.turned(55, 14, 58):
        pen.drop(14, 58, 12)
    with pen.turned(-55, 86, 58):
        pen.drop(86, 58, 12)


def happy(pen):
    pen.head()
    pen.glad(33)
    pen.glad(67)
    pen.smile()


def in_love(pen):
    pen.head()
    pen.heart(31, 42, 25)
    pen.heart(69, 42, 25)
    pen.laugh(y=62, wide=17, deep=17)


def kiss(pen):
    pen.head()
    pen.eye(33)
    pen.glad(67)
    pen.line((46, 58), (56, 58, 56, 66, 48, 66), (57, 66, 57, 75, 46, 75), width=4.5)
    pen.heart(79, 72, 25)


def cool(pen):
    pen.head()
    pen.line((8, 37), (92, 37), width=5)
    for x in (31, 69):
        pen.path((x - 17, 36), (x + 17, 36), (x + 17, 58, x + 8, 57, x, 57), (x - 8, 57, x - 17, 58, x - 17, 36))
        pen.fill(["5D58A8", INK, INK], line=INK, width=1.5)
        pen.line((x - 9, 42), (x - 4, 42), colour="C6CAF0", width=3.5)
    pen.smile(y=68, wide=14, deep=11)


def thinking(pen):
    pen.head(cheeks=False)
    pen.eyes(y=42)
    pen.line((25, 27), (30, 23, 36, 23, 41, 26), width=4.5)
    pen.line((60, 22), (65, 16, 72, 16, 77, 21), width=4.5)
    pen.line((40, 64), (48, 60, 56, 61, 63, 65), width=5)
    pen.limb((33, 86), (58, 74), width=11)
    pen.limb((28, 92), (24, 70), width=11)
    pen.oval(32, 88, 12, 10)
    pen.fill([LEMON, HONEY, "F9B03C"], line=SKIN_LINE, width=1.5)


def asleep(pen):
    pen.head()
    pen.shut(33)
    pen.shut(67)
    pen.gape(y=68, wide=6, high=6)
    for x, y, size, width in ((60, 25, 8, 4), (76, 12, 13, 5)):
        pen.line((x, y), (x + size, y), (x, y + size), (x + size, y + size), colour="6C63D9", width=width)


def sobbing(pen):
    pen.head(cheeks=False)
    for x in (31, 69):
        pen.path((x - 7, 46), (x + 7, 46), (x + 8, 94), (x - 8, 94))
        pen.fill(["D6F0FF", "8CCBFF", SKY], line="8CCBFF", width=0.5)
        pen.shut(x, 42, width=5.5)
    pen.line((22, 29), (28, 28, 34, 25, 37, 21), width=4.5)
    pen.line((78, 29), (72, 28, 66, 25, 63, 21), width=4.5)
    pen.path((38, 74), (38, 52, 62, 52, 62, 74), (56, 70, 44, 70, 38, 74))
    pen.fill(MOUTH, line=MOUTH, width=1.5)


def angry(pen):
    pen.head(("FFB49B", "FF7A62", "E0453F"), cheeks=False)
    pen.eyes(y=48, wide=5.5, high=7)
    pen.line((22, 33), (41, 41), width=6)
    pen.line((78, 33), (59, 41), width=6)
    pen.line((36, 72), (42, 62, 58, 62, 64, 72), width=5.5)


def party(pen):
    pen.head(x=46, y=57, size=41)
    pen.glad(31, 52)
    pen.glad(59, 52)
    pen.line((46, 74), (58, 74), colour=ROSE, width=6)
    pen.line((58, 74), (74, 76, 92, 74, 88, 62), (85, 56, 76, 60, 79, 65), colour=ROSE, width=6)
    pen.path((48, 21), (84, 3), (81, 43))
    pen.fill([LILAC, "7B6BE0", "5A4CC4"], line="7B6BE0", width=2)
    pen.line((61, 21), (76, 31), colour=HONEY, width=5)
    pen.oval(85, 5, 5.5)
    pen.fill(HONEY)
    for x, y, colour in ((12, 12, CORAL), (30, 7, LAGOON), (7, 32, SKY), (95, 52, LAGOON), (93, 30, CORAL)):
        pen.oval(x, y, 4)
        pen.fill(colour)


def amazed(pen):
    pen.head()
    for x in (31, 69):
        pen.star(x, 41, 15)
    pen.laugh(y=60, wide=20, deep=20)


def cheeky(pen):
    pen.head()
    pen.glad(33)
    pen.eye(67, wide=7, high=9)
    pen.laugh(y=58, wide=19, deep=15)
    pen.path((41, 67), (59, 67), (60, 94, 40, 94, 41, 67))
    pen.fill(["FFA9A9", "FF7A86", "EE5A73"], line="E0506B", width=1)
    pen.line((50, 70), (50, 80), colour="D8455F", width=2.5)


def angel(pen):
    pen.head(y=55, size=42)
    pen.cairo.save()
    pen.oval(50, 12, 34, 8)
    pen.colour(SKY)
    pen.cairo.set_line_width(6)
    pen.cairo.stroke()
    pen.cairo.restore()
    pen.glad(34, 50)
    pen.glad(66, 50)
    pen.smile(y=66, wide=14, deep=12)


def oh_please(pen):
    pen.head(cheeks=False)
    for x in (32, 68):
        pen.oval(x, 42, 13)
        pen.fill(WHITE)
        pen.oval(x + 2, 34, 5.5)
        pen.fill(INK)
    pen.line((38, 69), (62, 67), width=5.5)


def shocked(pen):
    pen.head(cheeks=False)
    for x in (34, 66):
        pen.oval(x, 38, 10, 12)
        pen.fill(WHITE)
        pen.oval(x, 38, 4)
        pen.fill(INK)
    pen.gape(y=70, wide=10, high=14)
    for mirrored in (False, True):
        with pen.turned(0, mirrored=mirrored):
            pen.limb((15, 92), (17, 64), width=14)
            pen.limb((25, 92), (25, 70), width=11)


def hug(pen):
    pen.head(y=46, size=42)
    pen.glad(34, 40)
    pen.glad(66, 40)
    pen.laugh(y=52, wide=17, deep=16)
    for mirrored in (False, True):
        with pen.turned(0, mirrored=mirrored):
            for x, y in ((7, 64), (14, 56), (24, 55), (33, 62)):
                pen.limb((22, 82), (x, y), width=9)
            pen.oval(21, 83, 12, 11)
            pen.fill([LEMON, HONEY, "F9B03C"])


def smug(pen):
    pen.head()
    for x in (33, 68):
        pen.line((x - 10, 40), (x + 9, 40), width=4.5)
        pen.oval(x + 3, 43, 5, 5)
        pen.fill(INK)
    pen.line((22, 28), (28, 24, 36, 25, 41, 29), width=4.5)
    pen.line((59, 26), (64, 20, 73, 20, 79, 25), width=4.5)
    pen.line((37, 70), (50, 73, 62, 70, 68, 60), width=5.5)


def phew(pen):
    pen.head()
    pen.glad(33)
    pen.glad(67)
    pen.laugh()
    pen.drop(86, 22, 14)


def giggle(pen):
    pen.head()
    pen.glad(33, 40)
    pen.glad(67, 40)
    for i in range(4):
        pen.limb((72, 80 - i * 2), (36 + i * 2, 86 - i * 8.5), width=9.5)
    pen.oval(74, 78, 14, 16, 20)
    pen.fill([LEMON, HONEY, "F9B03C"])
    pen.line((64, 94), (80, 98, 92, 86, 88, 70), colour=SKIN_LINE, width=2)


def thumb_up(pen):
    pen.limb((44, 56), (50, 42, 52, 34, 51, 18), width=18)
    pen.path((36, 48), (62, 48), (62, 88), (44, 88), (36, 84), (36, 48))
    pen.fill([LEMON, HONEY, "F9B03C"], line=SKIN_LINE, width=2)
    for i, reach in enumerate((80, 83, 81, 76)):
        pen.limb((60, 50 + i * 11.5), (reach, 50 + i * 11.5), width=10)
    pen.path((38, 50), (58, 50), (58, 86), (38, 84))
    pen.fill(HONEY)
    pen.cairo.rectangle(12, 49, 16, 36)
    pen.fill(LAGOON, line=LAGOON, width=4)


def clap(pen):
    with pen.turned(32, 50, 55, mirrored=True):
        pen.cairo.translate(-9, 8)
        pen.hand(spread=3)
    with pen.turned(22):
        pen.cairo.translate(-2, 16)
        pen.cairo.scale(0.92, 0.92)
        pen.hand(spread=3)
    pen.sparks((10, 24, 17, 33), (26, 9, 29, 20), (4, 44, 14, 47))


def thanks(pen):
    for mirrored in (False, True):
        with pen.turned(0, mirrored=mirrored):
            pen.path((49, 10), (41, 8, 39, 18, 38, 32), (36, 46, 28, 56, 24, 68), (30, 80), (40, 84, 46, 74, 49, 66))
            pen.cairo.close_path()
            pen.fill([LEMON, HONEY, "F9B03C"], line=SKIN_LINE, width=2)
            pen.line((40, 62), (42, 54, 43, 48, 43, 40), colour=SKIN_LINE, width=2.5)
            with pen.turned(60, 25, 77):
                pen.line((18, 77), (32, 77), colour=LAGOON, width=13)
    pen.sparks((13, 24, 23, 31), (87, 24, 77, 31), (8, 46, 19, 48), (92, 46, 81, 48), colour=HONEY)


def strong(pen):
    pen.limb((14, 80), (40, 84, 60, 84, 74, 78), width=24)
    pen.oval(42, 64, 19, 17, -10)
    pen.fill([LEMON, HONEY, "F9B03C"], line=SKIN_LINE, width=2)
    pen.limb((76, 76), (78, 58, 74, 44, 64, 32), width=20)
    pen.limb((24, 82), (44, 82, 60, 82, 74, 76), width=19, line=HONEY, colours=(HONEY, HONEY))
    pen.line((30, 66), (36, 58, 48, 56, 55, 62), colour=SKIN_LINE, width=2.5)
    for i in range(4):
        pen.limb((62 - i * 7, 18 + i * 1.5), (60 - i * 7, 31 + i), width=9)
    pen.limb((64, 36), (50, 38), width=9)


def wave(pen):
    with pen.turned(14):
        pen.cairo.translate(-6, -6)
        pen.cairo.scale(1.13, 1.13)
        pen.hand()
    pen.sparks((5, 24, 13, 14), (4, 9, 9, 4), (84, 93, 94, 83), (95, 95, 97, 92))


def heart(pen):
    pen.heart(50, 56, 78)
    pen.oval(29, 33, 9, 6, -35)
    pen.fill(WHITE, 0.6)


def hooray(pen):
    pen.path((10, 93), (33, 40), (60, 68))
    pen.fill([LEMON, HONEY, AMBER], line=HONEY, width=4)
    for x, y, to_x, to_y in ((24, 62, 38, 79), (30, 47, 52, 72)):
        pen.line((x, y), (to_x, to_y), colour=ROSE, width=5.5)
    pen.oval(46, 54, 20, 7, 46)
    pen.fill("B4572B")
    pen.line((48, 50), (44, 36, 56, 30, 50, 14), colour=LILAC, width=6.5)
    pen.line((54, 54), (66, 62, 74, 48, 90, 56), colour=LAGOON, width=6.5)
    pen.line((54, 46), (66, 42, 64, 28, 78, 24), colour=CORAL, width=6.5)
    for x, y, colour in ((33, 20, SKY), (66, 10, HONEY), (91, 12, ROSE), (92, 37, SKY), (78, 78, HONEY), (24, 32, CORAL)):
        pen.oval(x, y, 4.5)
        pen.fill(colour)


def rose(pen):
    pen.line((50, 60), (50, 76, 46, 86, 42, 96), colour="2FA876", width=6)
    for x, turn in ((32, 30), (64, -38)):
        with pen.turned(turn, x, 80):
            pen.oval(x, 80, 14, 7)
            pen.fill(["6FD6A5", "2FB57C", "1E8F60"])
    for x, y, size in ((32, 34, 22), (68, 34, 22), (50, 46, 24), (50, 24, 21)):
        pen.oval(x, y, size)
        pen.fill(["FF9A94", ROSE, "D63A5C"])
    pen.oval(50, 32, 17)
    pen.fill(["FFB0A8", "F4607A", ROSE])
    pen.line((41, 32), (41, 20, 61, 20, 60, 32), (59, 42, 46, 41, 48, 32), colour="B92A4C", width=3.5)


def fire(pen):
    pen.path((52, 4), (58, 24, 84, 36, 84, 64), (84, 84, 70, 96, 50, 96), (30, 96, 16, 84, 16, 64), (16, 50, 24, 42, 28, 30),
             (34, 36, 37, 40, 38, 46), (46, 36, 52, 22, 52, 4))
    pen.fill(["FFB35C", "FF7A4D", "EE4B4B"], line="FF6F4A", width=1)
    pen.path((52, 42), (54, 54, 68, 60, 68, 74), (68, 88, 60, 93, 50, 93), (40, 93, 32, 87, 32, 75), (32, 66, 38, 62, 40, 56),
             (44, 62), (49, 56, 52, 50, 52, 42))
    pen.fill(["FFF6C9", "FFE07A", HONEY])


def goods(name):
    """One of the house look's things, as large as the drawn ones."""

    def draw(_):
        thing = Image.open(PICTURES / "goods" / f"{name}.png").convert("RGBA")
        thing = thing.crop(thing.getbbox())
        thing.thumbnail((PIXELS - 8, PIXELS - 8), Image.LANCZOS)
        picture = Image.new("RGBA", (PIXELS, PIXELS))
        picture.alpha_composite(thing, ((PIXELS - thing.width) // 2, (PIXELS - thing.height) // 2))
        return picture

    return draw


EMOJI = [
    hello, tears_of_joy, happy, in_love, kiss, cool, thinking, asleep, sobbing, cheeky,
    party, amazed, angry, angel, oh_please, shocked, hug, smug, phew, giggle,
    thumb_up, clap, thanks, strong, wave, heart, hooray, rose, goods("cake"), fire,
    goods("gift"),
]  # fmt: skip

if __name__ == "__main__":
    for number in map(int, sys.argv[1:] or range(len(EMOJI))):
        pen = Pen()
        picture = EMOJI[number](pen) or pen.picture()
        picture.save(PICTURES / "emoji" / f"{number}.webp", quality=88, method=6)
