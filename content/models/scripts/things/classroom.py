"""A blackboard, easels with pictures to colour and a wall for photos. Every function gives a Thing; lengths in metres."""
import os

import numpy as np
from PIL import Image

from forms import ball, box, plate, tube, turn
from furniture import CORAL, CREAM, LAGOON, SUN, WHITE, WOOD
from playground import sheet
from thing import MODELS, SCALE, Material, Thing

DRAWINGS = os.path.join(MODELS, "..", "pictures", "colouring")


def pole(t, start, end, thick=.028, colour=WOOD):
    t.add(tube([sheet(*start), sheet(*end)], thick / SCALE, 10), colour)


def frame(t, half, middle, wide, deep, colour):
    """Around an area that looks along z."""
    x, y = half
    for side in (-1, 1):
        t.add(box(sheet(wide, y + wide * 2, deep), .03, 2), colour, at=sheet(middle[0] + side * (x + wide), middle[1], middle[2]))
        t.add(box(sheet(x + wide, wide, deep), .03, 2), colour, at=sheet(middle[0], middle[1] + side * (y + wide), middle[2]))


def rectangle(half, middle):
    x, y = half
    return plate([sheet(a * x, b * y) for a, b in ((-1, -1), (1, -1), (1, 1), (-1, 1))]).moved(sheet(*middle), None, 1.0)


def blackboard():
    """To write on: 1.8 m wide and 0.9 high, its middle 1.4 above the floor."""
    t = Thing("blackboard_body")
    half, middle = (.9, .45), (0, 1.4, 0)
    for side in (-1, 1):
        pole(t, (side * .99, .08, 0), (side * .99, 2.02, 0), .032)
        pole(t, (side * .99, .08, -.3), (side * .99, .08, .3), .032)
        for z in (-.27, .27):
            t.add(tube([sheet(side * .99 - .022, .04, z), sheet(side * .99 + .022, .04, z)], .04 / SCALE, 12), CORAL, "shiny")
        t.add(tube([sheet(side * .99 - .04, 2.02, 0), sheet(side * .99 + .04, 2.02, 0)], .05 / SCALE, 12), SUN, "shiny")
    t.add(box(sheet(half[0] + .01, half[1] + .01, .02), .02), 0x25214D, "soft", sheet(*middle))
    t.surface("pm", rectangle(half, (middle[0], middle[1], .024)), Material("slate", 0x25214D, .95))
    frame(t, half, middle, .035, .038, WOOD)
    t.add(box(sheet(.62, .014, .055), .012), WOOD, at=sheet(0, .87, .08))
    for x, colour in ((-.42, WHITE), (-.30, SUN), (-.16, CORAL), (.0, 0x9CCBFF)):
        t.add(tube([sheet(x, .897, .09), sheet(x + .07, .897, .10)], .011 / SCALE, 8), colour)
    t.add(box(sheet(.08, .024, .032), .02, 2), LAGOON, "soft", sheet(.4, .908, .085))
    return t.collider(sheet(-1.03, 0, -.06), sheet(1.03, 2.05, .06))


def easel(name):
    """With one of the pictures to colour, 1.2 m wide and 0.9 high; clients show the coloured one on its surface "pm"."""
    t = Thing("easel_" + name)
    half, middle = (.6, .45), (0, 1.3, .1)
    for side in (-1, 1):
        pole(t, (side * .62, .02, .08), (side * .12, 2.02, -.06))
    pole(t, (0, .02, -.62), (0, 1.95, -.06))
    t.add(box(sheet(.14, .05, .04), .03), WOOD, at=sheet(0, 2.0, -.03))
    t.add(box(sheet(.7, .03, .07), .02), WOOD, at=sheet(0, .79, .11))
    t.add(box(sheet(half[0] + .02, half[1] + .02, .022), .015), CREAM, at=sheet(middle[0], middle[1], middle[2] - .025))
    for i, colour in enumerate((CORAL, SUN, LAGOON, 0x9CCBFF, 0xB79CF2)):
        t.add(tube([sheet(-.5 + i * .08, .83, .15), sheet(-.5 + i * .08, .90, .15)], .028 / SCALE, 12), colour, "shiny")
    drawing = Image.open(os.path.join(DRAWINGS, name + ".png")).convert("RGB").resize((600, 450), Image.LANCZOS)
    material = Material("paper_" + name, rough=.9, picture=np.asarray(drawing) / 255, clamp=True)
    t.surface("pm", rectangle(half, middle), material)
    return t.collider(sheet(-.64, 0, -.3), sheet(.64, 2.05, .18))


def photo_wall(name="photo_wall_body", surface="pm", colour=LAGOON):
    """For photos, which clients show on its surface: 2.4 m wide, 1.35 high, its middle 1.55 above the floor."""
    t = Thing(name)
    half, middle = (1.2, .675), (0, 1.55, .05)
    for side in (-1, 1):
        t.add(box(sheet(.05, 1.2, .05), .04, 2), WHITE, at=sheet(side * 1.42, 1.2, 0))
        t.add(box(sheet(.08, .03, .32), .03, 2), WHITE, at=sheet(side * 1.42, .03, 0))
    t.add(box(sheet(1.4, .86, .035), .05, 2), colour, at=sheet(0, 1.55, 0))
    frame(t, half, middle, .03, .025, WHITE)
    for i in range(13):
        x = (i - 6) * .225
        y = 2.47 - .10 * (1 - (x / 1.4) ** 2)
        flags = (CORAL, SUN, WHITE, 0xFF9DB5)[i % 4]
        flag = [sheet(x - .07, y), sheet(x, y - .15), sheet(x + .07, y)]
        t.add(plate(flag, .06 / SCALE), flags, "soft", bare=True)
    line = [sheet(x, 2.475 - .10 * (1 - (x / 1.4) ** 2), .06) for x in np.linspace(-1.4, 1.4, 15)]
    t.add(tube(line, .008 / SCALE, 6), WHITE, bare=True)
    t.surface(surface, rectangle(half, middle), Material("photos", rough=.9, picture=np.full((2, 2, 3), .97), clamp=True))
    return t.collider(sheet(-1.48, 0, -.06), sheet(1.48, 2.45, .08))


def message_board():
    """For notes, which clients write onto it: 1.6 m wide and 1.1 high, its middle 1.35 above the floor."""
    t = Thing("message_board_body")
    half, middle = (.8, .55), (0, 1.35, .02)
    for side in (-1, 1):
        pole(t, (side * .74, .02, -.04), (side * .74, 2.05, -.04), .04)
    t.add(box(sheet(half[0] + .01, half[1] + .01, .02), .02), 0xE9B98A, "soft", sheet(*middle))
    frame(t, half, middle, .04, .045, CORAL)
    for side in (-1, 1):
        t.add(box(sheet(.56, .03, .2), .03, 2), SUN, at=sheet(side * .5, 2.13, 0), turned=turn(z=side * -14))
    for x, y, colour in ((-.66, 1.79, LAGOON), (.66, 1.79, CORAL), (-.66, .92, SUN), (.66, .92, LAGOON)):
        t.add(ball(.022 / SCALE, 2), colour, "shiny", sheet(x, y, .05))
    return t.collider(sheet(-.86, 0, -.08), sheet(.86, 2.1, .08))


ALL = (blackboard, photo_wall, lambda: photo_wall("photo_board_body", "photo", CORAL), message_board,
       *(lambda name=name: easel(name) for name in ("whale", "castle", "cupcake", "butterfly", "rocket")))
