"""A music box, and the keys that float above it. Every function gives a Thing."""
import numpy as np

from forms import arch_line, ball, box, disc, join, lathe, ring, slab, tube, turn
from furniture import CREAM, SUN, WHITE
from presents import star_line
from thing import Material, Thing

NIGHT, VIOLET = 0x3A2F86, 0x5B4FB8


def record(t, at, radius, label):
    """Stands, its face along z."""
    turned = turn(90)
    t.add(lathe([(radius, -.02), (radius, .02, .012), (0, .02)], 32, 1), 0x2B2750, "shiny", at, turned)
    for part in (.88, .72, .56):
        middle = tuple(np.array(at) + turned @ np.array((0, .02, 0)))
        t.add(ring(radius * part, .006, 32, 4), 0x4A4580, "shiny", middle, turned, bare=True)
    t.add(lathe([(radius * .42, .018), (radius * .42, .034, .01), (0, .034)], 24, 1), label, "paint", at, turned, bare=True)
    t.add(lathe([(radius * .09, .03), (radius * .09, .045, .006), (0, .045)], 12, 1), CREAM, "shiny", at, turned, bare=True)


def jukebox():
    t = Thing("jukebox_body")
    w, h = .64, 1.94
    main = Material("main", 0xFF7F6A, .45)
    t.add(box((w + .06, .09, .40), .05, 2), VIOLET, "shiny", (0, .09, 0))
    t.add(slab(arch_line(w, h, 14, .14), .34, .09, 2), WHITE, main)

    def pipe(less, z, foot, radius, name, glow):
        line = [(x, y, z) for x, y in arch_line(w - less, h - less, 14, foot)]
        t.add(tube(line, radius, 8), material=Material(name, glow=glow), bare=True)

    pipe(.05, .335, .22, .052, "glow_tube", 0xFFE27A)
    pipe(.155, .345, .22, .035, "glow_tube_2", 0x63E0D2)
    t.add(slab(arch_line(w - .20, h - .20, 14, .22), .02, .015, 1), CREAM, "paint", (0, 0, .335))
    t.add(slab(arch_line(w - .25, h - .25, 14, .98), .012, .008, 1), NIGHT, "shiny", (0, 0, .352))
    record(t, (0, 1.31, .385), .315, 0xFFC93C)
    t.add(tube([(.30, 1.60, .42), (.29, 1.44, .44), (.19, 1.32, .435)], (.025, .022, .03), 6), WHITE, "shiny", bare=True)
    t.add(ball(.045, 3), SUN, "shiny", (.30, 1.61, .415), bare=True)
    t.add(box((w - .17, .055, .11), .045, 2), VIOLET, "shiny", (0, .90, .40))
    for i, colour in enumerate((SUN, 0x4FD3C4, WHITE, 0xFF9DB5, 0x8FB8FF)):
        t.add(disc(.046, .03, .02, 12, 1), colour, "shiny", ((i - 2) * .155, .955, .42))
    t.add(box((w - .25, .27, .02), .05, 2), NIGHT, "shiny", (0, .54, .345))
    for i in range(7):
        x = (i - 3) * .108
        t.add(tube([(x, .34, .372), (x, .74, .372)], .027, 6), SUN if i % 2 else 0xFFF1D6, "shiny")
    t.add(slab(star_line(.20), .05, .04, 2, .02), SUN, "shiny", (0, 1.93, .37), bare=True)
    return t.collider((-w, 0, -.36), (w, h, .4))


def sign(*outlines):
    return join([slab(np.asarray(o, float), .02, .012, 1) for o in outlines])


def bar(x, low=-.085, high=.085, half=.022):
    return [(x - half, low), (x + half, low), (x + half, high), (x - half, high)]


def pointer(x, way, size=.085):
    return [(x - way * size * .6, -size), (x + way * size, 0), (x - way * size * .6, size)][::way]


SPEAKER = ([(-.1, -.035), (-.055, -.035), (-.055, .035), (-.1, .035)], [(-.055, -.035), (.01, -.085), (.01, .085), (-.055, .035)])
SIGNS = {
    "play": (0xFF8A72, [pointer(0, 1, .1)]),
    "pause": (0xFF8A72, [bar(-.045), bar(.045)]),
    "back": (WHITE, [bar(-.07, half=.015), pointer(.02, -1)]),
    "next": (WHITE, [pointer(-.02, 1), bar(.07, half=.015)]),
    "sound": (WHITE, [*SPEAKER, bar(.05, -.04, .04, .012), bar(.09, -.07, .07, .012)]),
    "mute": (WHITE, SPEAKER),
    "list": (WHITE, [[(-.085, y - .014), (.085, y - .014), (.085, y + .014), (-.085, y + .014)] for y in (-.055, 0, .055)]),
}


def key(name):
    """A round key with a sign on it, its face along z."""
    colour, outlines = SIGNS[name]

    def make():
        t = Thing("music_" + name, floor=False)
        t.add(disc(.17, .03, .025, 24, 2), colour, "shiny", (0, 0, 0), turn(90), bare=True)
        t.add(sign(*outlines), 0x2B2750, "paint", (0, 0, .03), bare=True)
        return t

    return make


ALL = (jukebox, *map(key, SIGNS))
