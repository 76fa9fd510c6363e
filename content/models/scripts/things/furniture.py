"""Furniture and what stands on it. Every function gives a Thing whose foot's centre is the origin."""
import numpy as np

from forms import arch_line, ball, box, cluster, disc, egg, lathe, plate, ring, slab, sweep, tube, turn
from thing import Material, Thing, blend, display, light

CORAL, SUN, LAGOON, BLUE = 0xFF8A72, 0xFFD65A, 0x35B5A0, 0x5A7BE0
WOOD, NAVY, WHITE, CREAM = 0xC98B62, 0x3A3D6B, 0xFFFFFF, 0xFFF1D6
WARM = Material("glow_warm", glow=0xFFE9B0)


def sofa(name="sofa", colour=BLUE, width=1.15, pillow=SUN):
    t = Thing(name)
    main, w = Material("main", colour, .85), width
    t.add(box((w, .14, .44), .07), WHITE, main, (0, .26, .02))
    t.add(box((w, .36, .14), .13, 2), WHITE, main, (0, .58, -.34))
    for side in (-1, 1):
        t.add(box((.14, .28, .45), .13, 2), WHITE, main, (side * (w + .02), .40, .02))
        # Cushions are a little lighter than the rest, whatever colour it gets.
        cushion = Material("main_light", blend(colour, 0xFFFFFF, .14), .85)
        t.add(box((w * .48, .085, .37), .07, 1, .035), WHITE, cushion, (side * w * .475, .44, .07))
        for z in (-.3, .3):
            t.add(tube([(side * w * .9, .02, z * 1.07), (side * w * .85, .14, z)], (.035, .045), 8), 0xB97F58)
    t.add(box((.19, .19, .085), .083, 2), pillow, "soft", (-w + .36, .70, -.09), turn(-18, 0, 12))
    t.collider((-w - .16, 0, -.48), (w + .16, .52, .46)).collider((-w - .16, .52, -.48), (w + .16, .94, -.2))
    return t


def armchair():
    return sofa("armchair", CORAL, .50, CREAM)


def bed():
    t = Thing("bed")
    main = Material("main", 0x4FBFAE, .85)
    t.add(box((1.05, .16, 1.45), .09), WOOD, at=(0, .3, 0))
    t.add(box((1.0, .2, 1.36), .14, 2), WHITE, "soft", (0, .52, .05))
    t.add(box((1.04, .17, 1.0), .15, 2, .03, .35), WHITE, main, (0, .60, .45))
    dots = []
    for row in range(7):
        for column in range(7):
            x, z = (column - 3 + (row & 1) * .5) * .28, -.42 + row * .27
            if abs(x) < .93:
                dots.append((x, z))
    for x, z in dots:
        lift = .03 * (1 - (x / 1.04) ** 2) * (1 - ((z - .45) / 1.0) ** 2)
        spot = plate([(.062 * np.cos(a), .062 * np.sin(a)) for a in np.radians(np.arange(0, 360, 36))])
        t.add(spot, WHITE, "soft", (x, .778 + lift, z), turn(-90), bare=True)
    for x, colour in ((-.46, WHITE), (.46, 0xFFE08A)):
        t.add(box((.38, .07, .25), .07, 2, .06), colour, "soft", (x, .78, -.96), turn(14))
    board = arch_line(1.05, 1.2, 12)
    t.add(slab(board, .09, .05), WOOD, at=(0, .2, -1.46))
    for x in (-.9, .9):
        for z in (-1.25, 1.25):
            t.add(disc(.06, .08, .02, 10), 0x9A6A4E, at=(x, .08, z))
    t.collider((-1.05, 0, -1.55), (1.05, .78, 1.47)).collider((-1.05, .78, -1.55), (1.05, 1.4, -1.36))
    return t


def table(name="table", radius=.55, height=.42, colour=0xFFFAF4):
    t = Thing(name)
    t.add(disc(radius, .045, .035, 28, 2), colour, at=(0, height, 0))
    t.add(
        lathe(
            [(0, 0), (radius * .5, 0, .02), (radius * .5, .06, .03), (.08, .08, .05), (.055, height - .04)],
            20,
        ),
        WOOD,
    )
    t.collider((-radius * .75, 0, -radius * .75), (radius * .75, height + .045, radius * .75))
    return t


def dining_table():
    return table("dining_table", .85, .74)


def stool():
    t = Thing("stool")
    t.add(
        lathe([(0, .35), (.235, .35, .05), (.255, .49, .06), (0, .505)], 20, 3),
        WHITE,
        Material("main", SUN, .7),
    )
    for i in range(3):
        a = i * 2.094 + .4
        way = np.array([np.cos(a), 0, np.sin(a)])
        t.add(tube([way * .2 + (0, .03, 0), way * .12 + (0, .37, 0)], (.03, .035)), WOOD)
    return t.collider((-.2, 0, -.2), (.2, .5, .2))


def lamp():
    t = Thing("lamp")
    h = 1.7
    t.add(
        lathe([(0, 0), (.2, 0, .012), (.2, .055, .025), (.05, .06, .03), (.028, .12), (.026, h - .1)], 16),
        NAVY,
        "shiny",
    )
    shade = lathe([(.30, h - .19, 0), (.17, h + .17)], 24)
    t.add(shade, material=Material("glow_lamp", glow=0xFFF0C8), bare=True)
    inside = lathe([(.165, h + .165, 0), (.295, h - .185)], 24)
    t.add(inside, material=Material("glow_lamp", glow=0xFFF0C8), bare=True)
    for r, y in ((.30, h - .19), (.17, h + .17)):
        t.add(ring(r, .012, 24, 6), CREAM, at=(0, y, 0), bare=True)
    t.add(ball(.07, 3), material=WARM, at=(0, h - .02, 0), bare=True)
    return t.collider((-.12, 0, -.12), (.12, h + .17, .12))


def pendant(name="pendant", colour=CORAL):
    """Hangs below its origin."""
    t = Thing(name, floor=False)
    t.add(disc(.09, .02, .015, 14), WHITE, at=(0, -.02, 0))
    t.add(tube([(0, -.03, 0), (0, -1.0, 0)], .011, 5, caps=1), NAVY)
    shade = lathe([(.36, -1.42, 0), (.33, -1.24, .16), (.12, -1.05, .08), (.05, -.98)], 24, 3)
    t.add(shade, WHITE, Material("main", colour, .5))
    inside = lathe([(.05, -1.0), (.11, -1.07, .08), (.32, -1.25, .16), (.35, -1.42, 0)], 24, 3)
    t.add(inside, 0xFFF3DC)
    t.add(ball(.1, 3), material=WARM, at=(0, -1.32, 0), bare=True)
    return t


def leaf(length=.52, width=.1, thick=.06, rings=7):
    """A fat leaf that stands on its tip."""
    form = egg((width, length / 2, thick), rings)
    form.points[:, 1] += length / 2
    # Slimmer at its foot and bent a little.
    t = form.points[:, 1] / length
    form.points[:, 0] *= .6 + .6 * t
    form.points[:, 2] += .16 * length * t * t
    return form


def shaded_leaf(dark, bright, length):
    return lambda p, n: light(dark) + (light(bright) - light(dark)) * np.clip(p[:, 1:2] / length, 0, 1) ** 1.5


def pot(t, colour, scale=1.0):
    material = Material("main", colour, .6)
    t.add(
        lathe(
            [
                (0, 0),
                (.155, 0, .03),
                (.205, .30),
                (.235, .31, .015),
                (.24, .385, .02),
                (.2, .385, .01),
                (.195, .34),
            ],
            20,
        ),
        WHITE,
        material,
        scale=scale,
    )
    t.add(disc(.2, .01, .0, 16), 0x6B4636, at=(0, .345 * scale, 0), scale=scale)


def plant(name="plant", colour=WHITE, leaves=11, tall=1.0):
    dark, bright = 0x22865F, 0x46C48C
    t = Thing(name)
    pot(t, colour)
    for i in range(leaves):
        a, inner = i * 137.5, i / leaves
        length = (.80 - .24 * inner + .07 * ((i * 7) % 3)) * tall
        t.add(
            leaf(length, .12 + .014 * (i % 3), .075, 9),
            shaded_leaf(dark, bright, length),
            "leaves",
            (.05 * np.sin(np.radians(a)), .33, .05 * np.cos(np.radians(a))),
            turn((2 + 34 * inner) / tall, a),
        )
    return t.collider((-.2, 0, -.2), (.2, .9, .2))


def bush_plant():
    t = Thing("plant_round")
    pot(t, CORAL)
    t.add(
        cluster(
            [
                (0, .62, 0, .27),
                (.14, .80, .04, .2),
                (-.14, .82, 0, .2),
                (.02, .7, .16, .18),
                (.02, .74, -.17, .18),
            ],
            .07,
            6,
        ),
        green(0x35A878, 0x6BD89E, .4, 1.0),
        "leaves",
    )
    return t.collider((-.22, 0, -.22), (.22, 1, .22))


def green(dark, bright, low, high):
    """Leaves that are lighter where the sun comes to."""

    def colour(p, n):
        t = np.clip((p[:, 1:2] - low) / (high - low), 0, 1) * .65 + .35 * np.clip(n[:, 1:2], 0, 1)
        return light(dark) * (1 - t) + light(bright) * t

    return colour


def cactus():
    t = Thing("cactus")
    pot(t, SUN)
    body = tube([(0, .36, 0), (0, .6, 0), (0, .86, 0)], (.11, .13, .11), 12, caps=3)
    t.add(body, green(0x2E9E72, 0x5CCB98, .3, 1), "leaves")
    t.add(
        tube([(.08, .56, 0), (.2, .58, 0), (.235, .66, 0), (.235, .76, 0)], .055, 8),
        green(0x2E9E72, 0x5CCB98, .3, 1),
        "leaves",
    )
    t.add(
        tube([(-.08, .66, 0), (-.19, .68, 0), (-.22, .75, 0), (-.22, .83, 0)], .05, 8),
        green(0x2E9E72, 0x5CCB98, .3, 1),
        "leaves",
    )
    t.add(ball((.05, .035, .05), 2), 0xFF9DB0, "soft", (0, .985, 0))
    return t.collider((-.2, 0, -.2), (.2, .95, .2))


def cup(t, at, colour, scale=1.2):
    """Stands on something else."""
    x, y, z = at
    t.add(
        lathe([(0, 0), (.07, 0, .02), (.1, .2, .006), (.088, .2, .006), (.084, .17)], 20),
        colour,
        "shiny",
        at,
        scale=scale,
    )
    t.add(disc(.086, .004, 0, 20), 0x7A4A32, "shiny", (x, y + .172 * scale, z), scale=scale)
    t.add(ring(.05, .015, 12, 6), colour, "shiny", (x + .115 * scale, y + .1 * scale, z), turn(90), scale)


def mug():
    t = Thing("cup")
    cup(t, (0, 0, 0), WHITE, 1.1)
    return t


def cake():
    t = Thing("cake")
    t.add(lathe([(0, 0), (.25, 0, .02), (.25, .24), (0, .24)], 24), 0xFFE7C9, "soft")
    icing = lathe([(.25, .19, .01), (.268, .21, .03), (.262, .295, .045), (0, .30)], 64, 2)
    # It runs down the side in drops.
    angle = np.arctan2(icing.points[:, 2], icing.points[:, 0])
    low = icing.points[:, 1] < .235
    icing.points[low, 1] -= np.clip(np.cos(angle[low] * 8), 0, 1) ** .6 * (.07 + .03 * np.cos(angle[low] * 3))
    t.add(icing, 0xFF9DB0, "shiny")
    t.add(ball(.06, 4), 0xE5384F, "shiny", (0, .335, 0))
    return t


def laid_table():
    """A coffee table as it stands in a lived-in room."""
    t = table("coffee_table")
    cup(t, (-.18, .465, .1), WHITE)
    t.add(box((.17, .018, .12), .012), CORAL, "soft", (.2, .483, -.08), turn(0, 25))
    t.add(box((.15, .016, .11), .012), CREAM, "soft", (.2, .517, -.08), turn(0, 12))
    return t


def rug(name="rug", colour=0xF6C3B2, inner=0xF8E0D4):
    t = Thing(name, floor=False)
    t.add(lathe([(1.86, 0), (1.83, .028, .012), (1.5, .028)], 56), WHITE, Material("main", colour, .95), bare=True)
    t.add(lathe([(1.5, .028), (1.49, .034, .005), (0, .034)], 56), inner, "soft", bare=True)
    return t


BOOKS = (0xFF7F6B, 0xFFD65A, 0x3DB59A, 0x5A8BF0, 0xFFFFFF, 0xFF9DB0, 0x47508F, 0xFFC26B, 0x8FE0C8)


def books(t, x, y, z, count, seed=0, tall=1.0, steps=1):
    """A row of them, that many, on a board; the last one leans."""
    for i in range(count):
        k = i + seed
        h, w = (.2 + .045 * ((k * 5) % 3)) * tall, .045 + .012 * (k % 2)
        lean = -14 if i == count - 1 else 0
        x += w + (.055 if lean else 0)
        t.add(
            box((w, h, .14), .012, steps),
            BOOKS[k * 4 % 9],
            at=(x, y + h + (.004 if lean else 0), z),
            turned=turn(0, 0, -lean),
        )
        x += w + .006
    return x


def wall_shelf():
    """Hangs on a wall behind it: its origin is on the wall, below the board."""
    t = Thing("wall_shelf", floor=False)
    t.add(box((1.0, .045, .2), .03), WOOD, at=(0, .05, .2))
    for x in (-.7, .7):
        t.add(box((.035, .09, .12), .03), 0xB57B52, at=(x, -.06, .12))
    books(t, -.85, .095, .2, 8)
    small = Thing("")
    pot(small, WHITE)
    for i in range(7):
        length = .42 - .02 * i
        small.add(
            leaf(length, .075, .05),
            shaded_leaf(0x22865F, 0x46C48C, length),
            "leaves",
            (0, .33, 0),
            turn(8 + 7 * i, i * 137.5),
        )
    # White stays white here: only chosen things are dyed.
    small.parts = [(f, c, "paint" if getattr(m, "name", "") == "main" else m, b) for f, c, m, b in small.parts]
    t.take(small, (.72, .095, .2), scale=.5)
    return t


def bookcase():
    t = Thing("bookcase")
    main = Material("main", 0xFFFAF4, .65)
    w, h, d = .85, 2.1, .22
    t.add(box((w, h / 2, .03), .02, cell=.35), WHITE, main, (0, h / 2, -d + .03))
    for side in (-1, 1):
        t.add(box((.04, h / 2, d), .025, cell=.35), WHITE, main, (side * (w - .04), h / 2, 0))
    for i in range(5):
        t.add(box((w - .05, .035, d - .01), .015, cell=.3), WHITE, main, (0, .08 + i * (h - .12) / 4, 0))
    level = lambda i: .115 + i * (h - .12) / 4
    x = books(t, -.74, level(1), .02, 7, 2, .72, 0)
    books(t, -.1, level(2), .02, 7, 4, .72, 0)
    books(t, -.74, level(3), .02, 5, 1, .72, 0)
    t.add(
        lathe([(0, 0), (.1, 0, .03), (.15, .14, .06), (.06, .26, .04), (.08, .3)], 16),
        LAGOON,
        "shiny",
        (.45, level(3), .02),
    )
    t.add(ball(.13, 4), SUN, "shiny", (-.45, level(2) + .13, .02))
    t.add(box((.16, .13, .14), .03), CORAL, at=(.5, level(1) + .13, .03))
    for x in (-.4, .4):
        t.add(box((.35, .15, .17), .04), 0xE8C9A8, "soft", (x, level(0) + .15, .02))
    return t.collider((-w, 0, -d), (w, h, d))


def cabinet():
    """A low one with a record player, against a wall."""
    t = Thing("cabinet")
    main = Material("main", 0xFFFAF4, .65)
    t.add(box((.95, .30, .30), .05), WHITE, main, (0, .42, 0))
    for x in (-.47, .47):
        t.add(box((.43, .23, .02), .02), WHITE, main, (x, .42, .30))
        t.add(ball(.03, 2), SUN, "shiny", (x - np.sign(x) * .34, .45, .335))
    for x in (-.8, .8):
        for z in (-.2, .2):
            t.add(tube([(x * 1.04, .02, z * 1.1), (x, .14, z)], (.028, .036)), WOOD)
    t.add(box((.30, .06, .24), .03), CORAL, at=(-.5, .78, .0))
    t.add(disc(.19, .012, .006, 24), NAVY, "shiny", (-.53, .85, 0))
    t.add(disc(.06, .014, .006, 14), SUN, "shiny", (-.53, .852, 0))
    t.add(tube([(-.27, .87, -.15), (-.27, .88, .06), (-.37, .875, .10)], .012, 6), WHITE, "shiny")
    return t.collider((-.95, 0, -.3), (.95, .72, .32))


def speaker():
    t = Thing("speaker")
    t.add(box((.40, .72, .32), .08, 2), 0x4A4586, at=(0, .72, 0))
    for y, r in ((.48, .28), (1.08, .17)):
        t.add(
            lathe([(r, -.01), (r, .03, .012), (r * .74, .03, .01), (r * .72, 0)], 24),
            0x9A92E0,
            "shiny",
            (0, y, .32),
            turn(90),
        )
        t.add(
            lathe([(r * .73, .012), (r * .45, -.0, .02), (r * .4, .02, .03), (0, .035)], 20),
            0x2A2650,
            "shiny",
            (0, y, .32),
            turn(90),
        )
    return t.collider((-.4, 0, -.32), (.4, 1.44, .34))


def microphone():
    t = Thing("microphone")
    t.add(
        lathe([(0, 0), (.2, 0, .01), (.2, .04, .02), (.03, .05, .02), (.022, .1), (.02, 1.25)], 14),
        0xDADCF0,
        "shiny",
    )
    t.add(tube([(0, 1.24, 0), (0, 1.36, .06)], (.045, .05)), 0x3A3668, "shiny")
    t.add(ball(.085, 4), 0xDADCF0, "shiny", (0, 1.41, .09))
    return t


def spotlight(name, colour):
    """Hangs at its hook and shines along z."""
    t = Thing(name, floor=False)
    t.add(tube([(0, 0, 0), (0, -.12, 0)], (.02, .02), 8), NAVY, "shiny")
    t.add(lathe([(0, -.16), (.11, -.14, .02), (.13, .16, .015), (.11, .17), (0, .1)], 18), NAVY, "shiny", (0, -.22, 0), turn(90))
    t.add(lathe([(0, .115), (.11, .115)], 18), 0xFFFFFF, Material("glow_" + name, glow=colour), (0, -.22, 0), turn(90))
    beam = lathe([(.11 + .1775 * i, .17 + i) for i in range(9)], 32)
    fades = .95 * (1 - beam.uv[:, 1]) ** 1.6
    t.surface("beam", beam.moved((0, -.22, 0), turn(90), 1.0), Material("beam_" + name, glow=colour, alpha=.3), fades)
    return t


def screen():
    """For films, which play on its surface "pm"; twice as wide as high."""
    t = Thing("screen")
    for x in (-1.2, 1.2):
        t.add(tube([(x, .02, 0), (x, 1.0, 0)], (.05, .04), 10), WOOD)
        t.add(box((.12, .04, .42), .035, 2), WOOD, at=(x, .04, 0))
    t.add(box((1.92, 1.0, .09), .08, 2), NAVY, "shiny", (0, 1.9, 0))
    outline = [(-1.84, -.92), (1.84, -.92), (1.84, .92), (-1.84, .92)]
    dark = np.full((2, 2, 3), .09)
    form = plate(outline, .096).moved((0, 1.9, 0), None, 1.0)
    t.surface("pm", form, Material("film", rough=.9, picture=dark, clamp=True))
    return t.collider((-1.92, 0, -.2), (1.92, 2.9, .2))


def picture(name="picture", pixels=None, width=.62, height=.78):
    """Hangs on a wall behind it: its origin is the middle of its back."""
    t = Thing(name, floor=False)
    outline = [(-width, -height), (width, -height), (width, height), (-width, height)]
    section = [(-.05, 0), (.05, 0, .0), (.05, .07, .025), (-.05, .07, .025)]
    t.add(sweep(outline, section, True), WHITE)
    inner = plate([(x * .95, y * .95) for x, y in outline], .03)
    t.add(inner, material=Material(name, rough=.9, picture=pixels, clamp=True), bare=True)
    return t


def sunset():
    """The picture of the model sheet: a sun over coral haze."""
    y, x = np.mgrid[0:128, 0:104] / np.array([128, 104])[:, None, None]
    t = np.clip((y - .05) * 1.05, 0, 1)[..., None]
    colours = light(0x6C8CFF) * (1 - t) + light(0xFF9F85) * t
    sun = np.clip((.19 - np.hypot((x - .58) * .8, y - .36)) * 60, 0, 1)[..., None]
    hill = np.clip((y - .80 + .07 * np.sin(x * 5 + .5)) * 60, 0, 1)[..., None]
    colours = colours * (1 - sun) + light(0xFFF0B8) * sun
    colours = colours * (1 - hill) + light(0xE8677A) * hill
    return display(colours)


def hills():
    y, x = np.mgrid[0:96, 0:144] / np.array([96, 144])[:, None, None]
    colours = light(0x8FD0FF) * (1 - y[..., None]) + light(0xFFE9D0) * y[..., None]
    for level, swing, start, colour in (
        (.50, .10, .3, 0xA6D8D8),
        (.64, .08, 2.2, 0x7CCFB0),
        (.80, .06, 4.4, 0x5CC98B),
    ):
        over = np.clip((y - level + swing * np.sin(x * 6 + start)) * 90, 0, 1)[..., None]
        colours = colours * (1 - over) + light(colour) * over
    door = np.clip((.085 - np.hypot(x - .5, np.minimum(y - .52, 0)) * 1.0) * 90, 0, 1) * (y < .76)
    colours = colours * (1 - door[..., None]) + light(CORAL) * door[..., None]
    return display(colours)


def shapes():
    """Three round shapes, as in a poster."""
    y, x = np.mgrid[0:128, 0:104] / np.array([128, 104])[:, None, None]
    colours = np.zeros((128, 104, 3)) + light(0xFFF1D6)
    for cx, cy, r, colour in ((.38, .34, .20, 0x4FBFAE), (.64, .52, .20, 0xFF8A72), (.42, .70, .16, 0xFFD65A)):
        over = np.clip((r - np.hypot((x - cx) * .81, y - cy)) * 70, 0, 1)[..., None]
        colours = colours * (1 - over) + light(colour) * over
    return display(colours)


def aquarium():
    """On a low chest of its own."""
    t = Thing("aquarium")
    w, d, low, high = .72, .30, .62, 1.30
    t.add(box((w + .06, .27, d + .05), .05), WHITE, Material("main", 0xFFFAF4, .65), (0, .32, 0))
    for x in (-.37, .37):
        t.add(box((.33, .2, .015), .015), 0xFFF1E4, at=(x, .32, d + .05))
        t.add(ball(.028, 2), SUN, "shiny", (x * .25, .38, d + .08))
    t.add(box((w + .03, .025, d + .03), .015), NAVY, "shiny", (0, low - .01, 0))
    t.add(box((w + .03, .025, d + .03), .015), NAVY, "shiny", (0, high, 0))
    t.add(box((w - .02, .04, d - .02), .03, cell=.25), 0xFFE3B0, "soft", (0, low + .05, 0))
    for x, z, r, colour in ((-.45, .05, .1, 0xB9B4E0), (-.33, .1, .07, 0xD8D4F2), (.5, -.08, .09, 0xFFB7A0)):
        t.add(ball((r, r * .8, r), 2), colour, "soft", (x, low + .1, z))
    for i, (x, z) in enumerate(((-.55, -.12), (-.42, -.16), (.38, -.14), (.56, -.02), (.1, -.18))):
        h = .30 + .06 * (i % 3)
        t.add(
            leaf(h, .035, .02, 5), shaded_leaf(0x2FA079, 0x7CE0A8, h), "leaves", (x, low + .06, z), turn(3, i * 70)
        )
        t.add(
            leaf(h * .7, .03, .02, 5),
            shaded_leaf(0x2FA079, 0x7CE0A8, h),
            "leaves",
            (x + .05, low + .06, z + .02),
            turn(14, i * 70 + 140),
        )
    for x, y, z, colour, way in (
        (-.12, .95, .06, 0xFF8A3C, 1),
        (.28, 1.08, -.04, 0xFFD65A, -1),
        (.02, 1.16, .02, 0xFF7F95, 1),
    ):
        t.add(ball((.075, .048, .03), 2), colour, "shiny", (x, y, z))
        tail = slab([(0, 0), (.07, .05), (.055, 0), (.07, -.05)], .008, .004, 1)
        t.add(tail, colour, "shiny", (x - way * .06, y, z), turn(0, 0 if way < 0 else 180))
        for side in (-1, 1):
            t.add(ball(.01, 1), 0x25214D, "shiny", (x + way * .045, y + .012, z + side * .024))
    glass = Material("water", 0x8FDDF5, .12, alpha=.34)
    t.add(box((w, (high - low) / 2 - .05, d), .02), material=glass, at=(0, (high + low) / 2 - .02, 0), bare=True)
    return t.collider((-w - .06, 0, -d - .05), (w + .06, high + .02, d + .05))


ALL = (
    sofa,
    armchair,
    bed,
    table,
    dining_table,
    laid_table,
    stool,
    lamp,
    pendant,
    plant,
    bush_plant,
    cactus,
    mug,
    cake,
    rug,
    wall_shelf,
    bookcase,
    cabinet,
    speaker,
    microphone,
    screen,
    lambda: spotlight("spotlight_coral", CORAL),
    lambda: spotlight("spotlight_sun", SUN),
    lambda: spotlight("spotlight_blue", 0x7C9CFF),
    aquarium,
    lambda: plant("plant_tall", CORAL, 13, 1.4),
    lambda: picture("picture_sunset", sunset()),
    lambda: picture("picture_shapes", shapes(), .44, .56),
    lambda: picture("picture_hills", hills(), .84, .56),
)
