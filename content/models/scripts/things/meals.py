"""What people cook, on a plate or in a bowl: its foot is its origin, so a palm can carry it."""
import numpy as np

from forms import ball, box, disc, egg, lathe, ring, tube, turn
from furniture import CORAL, LAGOON, SUN, WHITE
from thing import Thing

LEAF = 0x62B85A


def plate(t, colour):
    """Things lie on it at .035."""
    t.add(lathe([(0, 0), (.09, 0, .01), (.185, .04, .012), (.175, .05, .01), (.09, .024), (0, .024)], 28), WHITE, "shiny")
    return t.add(ring(.18, .009, 28, 6), colour, "shiny", (0, .045, 0))


def strawberry(t, at, size=1.0):
    x, y, z = at
    t.add(egg(np.array((.036, .042, .036)) * size, 7), 0xEE4B5A, "shiny", at, turn(180))
    for i in range(5):
        a = i * 2 * np.pi / 5
        t.add(
            ball((.016 * size, .004, .008 * size), 1),
            LEAF,
            "soft",
            (x + .014 * size * np.cos(a), y + .038 * size, z + .014 * size * np.sin(a)),
            turn(0, -np.degrees(a)),
        )


def pancakes():
    t = plate(Thing("meal_pancakes", floor=False), LAGOON)
    for i in range(4):
        x, z = .008 * np.cos(i * 2.4), .008 * np.sin(i * 2.4)
        t.add(disc(.118 - .004 * i, .014, .013, 26, 3), (0xE9AE62, 0xF2C27C)[i % 2], "soft", (x, .05 + i * .029, z))
    top = .05 + 3 * .029 + .014
    t.add(disc(.07, .006, .005, 22), 0xB9652A, "shiny", (0, top + .003, 0))
    for a, low in ((.3, .07), (1.9, .045), (3.2, .08), (4.6, .055)):  # syrup runs down
        way = np.array((np.cos(a), 0, np.sin(a)))
        path = [way * .05 + (0, top + .004, 0), way * .104 + (0, top + .002, 0), way * .118 + (0, top - low, 0)]
        t.add(tube(path, (.014, .013, .012), 8), 0xB9652A, "shiny")
    t.add(box((.022, .009, .022), .006, 2), 0xFFE9A0, "soft", (-.02, top + .014, .012), turn(0, 24))
    strawberry(t, (.032, top + .036, -.014), .9)
    strawberry(t, (.143, .07, .02), .62)
    return t


def noodles():
    t = Thing("meal_noodles", floor=False)
    t.add(lathe([(0, 0), (.07, 0, .008), (.075, .022, .01), (.17, .115, .01), (.158, .115, .006), (.12, .07), (0, .07)], 28), CORAL, "shiny")
    t.add(disc(.143, .005, 0, 28), 0xE8A552, "shiny", (0, .09, 0))
    for i in range(16):  # they lie in waves
        a = i * 2.399
        r = .035 + .055 * ((i * 7) % 16) / 16
        line = [
            (r * np.cos(a + s) + .012 * np.cos(5 * s), .094 + .010 * np.sin(3 * s + i), r * np.sin(a + s))
            for s in np.linspace(0, 2.4, 9)
        ]
        t.add(tube(line, .0085, 6), 0xFBE2A0, "soft")
    for x, z, way in ((-.062, .045, 20), (-.02, .078, -18)):  # half an egg each
        t.add(egg((.037, .030, .030), 7), WHITE, "soft", (x, .105, z), turn(0, way))
        t.add(ball((.019, .010, .016), 3), 0xFFB03A, "shiny", (x, .128, z))
    for i in range(3):
        t.add(disc(.026, .005, .004, 16), WHITE, "soft", (.065, .112 + .004 * i, -.03 + .03 * i), turn(16, 0, -14))
        t.add(ring(.013, .004, 12, 5), 0xFF8FB1, "soft", (.066, .119 + .004 * i, -.029 + .03 * i), turn(16, 0, -14))
    for i in range(9):
        a = i * 2.399
        t.add(ring(.010, .004, 8, 5), LEAF, "soft", (-.03 + .035 * np.cos(a), .112, -.06 + .03 * np.sin(a)), turn(20 * i))
    for x in (-.012, .014):
        t.add(tube([(.05 + x, .10, -.02), (.20 + x, .20, -.13)], (.006, .008), 6), 0xA55B3B, "shiny")
    return t


def rice_balls():
    t = plate(Thing("meal_rice", floor=False), SUN)
    for x, y, z, way in ((-.062, .088, .030, 14), (.062, .088, .030, -16), (0, .086, -.062, 4)):
        t.add(egg((.062, .060, .036), 9), WHITE, "soft", (x, y, z), turn(-8, way))
        t.add(box((.032, .028, .038), .008, 1), 0x24413A, "soft", (x, y - .032, z), turn(-8, way))
        t.add(ball((.006, .008, .004), 2), 0x24413A, "shiny", (x - .016, y + .012, z + .035), turn(0, way))
        t.add(ball((.006, .008, .004), 2), 0x24413A, "shiny", (x + .016, y + .012, z + .035), turn(0, way))
    for i in range(3):
        t.add(ball((.022, .007, .014), 2), LEAF, "leaves", (.10 * np.cos(i * .5 - .4), .046, -.07 + .03 * i), turn(0, 50 * i))
    return t


def strawberries():
    t = Thing("food_strawberries", floor=False)
    for x, z, size in ((-.05, .02, 1.1), (.045, .035, 1.25), (0, -.045, 1.2)):
        strawberry(t, (x, .045 * size, z), size)
    return t


def tomatoes():
    t = Thing("food_tomatoes", floor=False)
    for x, z, r in ((-.06, 0, .058), (.055, .02, .064)):
        t.add(ball((r, r * .86, r), 5), 0xF0503C, "shiny", (x, r * .86, z))
        for i in range(5):
            a = i * 2 * np.pi / 5
            at = (x + .019 * np.cos(a), r * 1.70, z + .019 * np.sin(a))
            t.add(ball((.021, .004, .008), 1), LEAF, "soft", at, turn(0, -np.degrees(a)))
        t.add(tube([(x, r * 1.66, z), (x + .004, r * 1.66 + .022, z)], (.005, .004), 6), LEAF, "soft")
    return t


ALL = (pancakes, noodles, rice_balls, strawberries, tomatoes)
