"""What people play on. Lengths in metres here, turned into those of the model sheet."""
import numpy as np

from forms import ball, box, disc, egg, lathe, ring, sweep, tube, turn
from furniture import CORAL, LAGOON, SUN, WHITE
from thing import SCALE, Material, Thing

TOP = 1.96  # of the stairs
# How the way down runs, ahead and up; content/templates/Model/slide.yaml has the markers above it.
WAY = ((-.5, 1.98), (-.2, 1.93), (.25, 1.62), (.9, 1.1), (1.55, .6), (2.05, .34), (2.7, .27))


def smooth_way(steps=5):
    """The same way with a curve between its points."""
    p = np.array([WAY[0], *WAY, WAY[-1]], float)
    t = np.linspace(0, 1, steps, endpoint=False)[:, None]
    pieces = [
        b + t * (c - a) / 2 + t**2 * (2 * a - 5 * b + 4 * c - d) / 2 + t**3 * (3 * b - a - 3 * c + d) / 2
        for a, b, c, d in zip(p, p[1:], p[2:], p[3:])
    ]
    return [*np.concatenate(pieces), WAY[-1]]


def sheet(*lengths):
    return tuple(np.asarray(lengths) / SCALE)


def slide():
    """Stairs from behind, and a way down to the front."""
    t = Thing("slide_ramp")
    main = Material("main", CORAL, .4)
    cut = [(0, -.48), (.26, -.48, .02), (.26, -.41, .02), (.05, -.40, .06), (.05, .40, .06), (.26, .41, .02),
           (.26, .48, .02), (0, .48)]
    cut = [(-c[0] / SCALE, c[1] / SCALE, *(r / SCALE for r in c[2:])) for c in cut]
    t.add(sweep([sheet(*p) for p in smooth_way()], cut), WHITE, main, turned=turn(y=-90))
    steps = 14  # as high as people climb without a jump
    for i in range(steps):
        y, z = TOP / steps * (i + 1), -1.2 - .24 * (steps - 1 - i)
        t.add(box(sheet(.45, .04, .13), .02), SUN if i % 2 else LAGOON, at=sheet(0, y - .04, z))
        t.collider(sheet(-.45, 0, z - .12), sheet(.45, y, z + .12))
    t.add(box(sheet(.48, .05, .36), .03), LAGOON, at=sheet(0, TOP - .05, -.78))
    t.collider(sheet(-.48, 0, -1.05), sheet(.48, TOP, -.5))
    for x in (-.5, .5):
        t.add(tube([sheet(x, .1, -4.45), sheet(x, TOP - .1, -1.15)], .05 / SCALE), WHITE, main)
        t.add(tube([sheet(x, .02, -4.45), sheet(x, .85, -4.45), sheet(x, TOP + .75, -1.15), sheet(x, TOP + .75, -.5),
                    sheet(x, .02, -.45)], .04 / SCALE), 0xFFF8F0, "shiny")
        t.add(tube([sheet(x, .02, 2.1), sheet(x, .3, 2.1)], .04 / SCALE), 0xFFF8F0, "shiny")
        t.collider(sheet(x - .04, 0, -4.45), sheet(x + .04, TOP + .75, -.5))
    return t


def ladder():
    """People climb from behind; the rungs are 0.3 apart."""
    t = Thing("ladder")
    main = Material("main", SUN, .45)
    for x in (-.27, .27):
        t.add(tube([sheet(x, .02, 0), sheet(x, 3.05, 0)], .04 / SCALE), WHITE, main)
    for i in range(1, 11):
        t.add(tube([sheet(-.27, .3 * i, 0), sheet(.27, .3 * i, 0)], .026 / SCALE), 0xFFF8F0, "shiny")
    t.collider(sheet(-.31, 0, -.05), sheet(.31, 3.05, .05))
    return t


def tower():
    """To look round from. The ladder leans on the side without a rail, its back."""
    t = Thing("tower")
    main = Material("main", CORAL, .45)
    high, half = 2.7, 1.0
    t.add(box(sheet(half, .06, half), .04), WHITE, main, at=sheet(0, high - .06, 0))
    t.collider(sheet(-half, high - .12, -half), sheet(half, high, half))
    for x in (-.9, .9):
        for z in (-.9, .9):
            t.add(tube([sheet(x, .02, z), sheet(x, high + .8, z)], .06 / SCALE), 0xFFF8F0, "shiny")
            t.collider(sheet(x - .07, 0, z - .07), sheet(x + .07, high, z + .07))
    for y in (.4, .8):
        t.add(tube([sheet(-.9, high + y, -.9), sheet(-.9, high + y, .9), sheet(.9, high + y, .9),
                    sheet(.9, high + y, -.9)], .035 / SCALE), SUN if y > .5 else LAGOON)
    t.collider(sheet(-1, high, -.95), sheet(-.85, high + .8, .95))
    t.collider(sheet(.85, high, -.95), sheet(1, high + .8, .95))
    t.collider(sheet(-.95, high, .85), sheet(.95, high + .8, 1))
    return t


def trampoline():
    t = Thing("trampoline")
    main = Material("main", LAGOON, .5)
    t.add(ring(.78 / SCALE, .075 / SCALE, 28), WHITE, main, at=sheet(0, .36, 0))
    t.add(disc(.74 / SCALE, .012 / SCALE, .01), 0x3E3350, at=sheet(0, .36, 0))
    for i in range(6):
        a = np.pi / 3 * i
        x, z = .74 * np.cos(a), .74 * np.sin(a)
        t.add(tube([sheet(x, .03, z), sheet(x, .34, z)], .035 / SCALE), 0xFFF8F0, "shiny")
    t.collider(sheet(-.62, 0, -.62), sheet(.62, .36, .62))
    return t


def fan():
    """It blows to its front."""
    t = Thing("fan")
    main = Material("main", CORAL, .45)
    t.add(disc(.3 / SCALE, .04 / SCALE, .03), WHITE, main, at=sheet(0, .04, 0))
    t.add(tube([sheet(0, .05, 0), sheet(0, .75, 0)], .04 / SCALE), 0xFFF8F0, "shiny")
    t.add(ring(.5 / SCALE, .035 / SCALE, 24), WHITE, main, at=sheet(0, 1.2, 0), turned=turn(x=90))
    for i in range(5):
        blade = egg(sheet(.075, .21, .02))
        t.add(blade, LAGOON if i % 2 else SUN, at=sheet(-.25 * np.sin(1.2566 * i), 1.2 + .25 * np.cos(1.2566 * i), 0),
              turned=turn(z=72 * i) @ turn(y=24))
    t.add(ball(.07 / SCALE), 0xFFF8F0, "shiny", at=sheet(0, 1.2, 0))
    t.collider(sheet(-.5, 0, -.08), sheet(.5, 1.7, .08))
    return t


def rope():
    """A metre long and one thick, from its hook down: clients make it as long and thin as they need."""
    t = Thing("rope", floor=False)
    for strand in range(3):
        turns = [2.0944 * strand + 25 * k / 40 for k in range(41)]
        way = [sheet(.24 * np.cos(a), -k / 40, .24 * np.sin(a)) for k, a in enumerate(turns)]
        t.add(tube(way, .27 / SCALE, 6), (0xE9C79A, 0xDDB380, 0xF3D9B4)[strand], bare=True)
    return t


def tyre():
    """To sit in, hung up by its top."""
    t = Thing("tyre", floor=False)
    t.add(ring(.34 / SCALE, .12 / SCALE, 26, 10), 0x4A4058, turned=turn(x=90))
    t.collider(sheet(-.46, -.46, -.12), sheet(.46, -.3, .12))
    return t


def toy_ball():
    """0.3 across, in six stripes."""
    t = Thing("ball", floor=False)
    t.add(ball(.15 / SCALE, 5), CORAL)
    for a in (0, 60, 120):
        t.add(ring(.146 / SCALE, .009 / SCALE, 26), 0xFFF8F0, turned=turn(y=a) @ turn(x=90))
    return t


def cannon():
    """It shoots to its front, upwards."""
    t = Thing("cannon_body")
    main = Material("main", LAGOON, .45)
    t.add(tube([sheet(0, .42, -.35), sheet(0, .62, .1), sheet(0, .78, .46)], [.21 / SCALE, .2 / SCALE, .24 / SCALE]),
          WHITE, main)
    t.add(ring(.2 / SCALE, .05 / SCALE, 22), SUN, at=sheet(0, .79, .48), turned=turn(x=66))
    for x in (-.3, .3):
        t.add(ring(.26 / SCALE, .06 / SCALE, 22), CORAL, at=sheet(x, .32, 0), turned=turn(z=90))
        t.add(ball(.07 / SCALE), 0xFFF8F0, "shiny", at=sheet(x, .32, 0))
    t.collider(sheet(-.36, 0, -.5), sheet(.36, .8, .5))
    return t


def crate():
    """To push about."""
    t = Thing("crate")
    main = Material("main", SUN, .6)
    t.add(box(sheet(.45, .45, .45), .05), WHITE, main, at=sheet(0, .46, 0))
    for a in range(4):
        t.add(box(sheet(.36, .05, .02), .01), 0xFFF8F0, at=sheet(.46 * np.sin(a * np.pi / 2), .46, .46 * np.cos(a * np.pi / 2)),
              turned=turn(y=90 * a) @ turn(z=45))
    t.collider(sheet(-.46, 0, -.46), sheet(.46, .92, .46))
    return t


def turnstile():
    """Two arms across the way, which turn about the post."""
    t = Thing("turnstile")
    main = Material("main", CORAL, .45)
    t.add(tube([sheet(0, .02, 0), sheet(0, 1.15, 0)], .08 / SCALE), 0xFFF8F0, "shiny")
    for y, way in ((.55, 1), (.9, 1)):
        t.add(tube([sheet(-1.1, y, 0), sheet(1.1, y, 0)], .05 / SCALE), WHITE, main)
    t.collider(sheet(-1.1, 0, -.06), sheet(1.1, 1.1, .06))  # people push with their feet
    return t


def spikes():
    """Soft ones: they only look cross."""
    t = Thing("spikes")
    main = Material("main", 0xB58CFF, .5)
    t.add(box(sheet(.7, .04, .7), .03), 0x5A4A78, at=sheet(0, .04, 0))
    for x in range(3):
        for z in range(3):
            t.add(lathe([sheet(.13, 0), sheet(.1, .12), sheet(.03, .3), sheet(0, .33)], 10), WHITE, main,
                  at=sheet(-.42 + .42 * x, .07, -.42 + .42 * z))
    return t


def checkpoint():
    t = Thing("checkpoint")
    main = Material("main", LAGOON, .5)
    for x in (-.8, .8):
        t.add(tube([sheet(x, .02, 0), sheet(x, 2.1, 0)], .045 / SCALE), 0xFFF8F0, "shiny")
    t.add(box(sheet(.82, .22, .03), .02), WHITE, main, at=sheet(0, 1.95, 0))
    for i in range(8):
        t.add(box(sheet(.09, .09, .035), .0), 0xFFF8F0 if i % 2 else 0x3E3350,
              at=sheet(-.63 + .18 * i, 1.95 + (.09 if i % 2 else -.09), 0))
    return t


ALL = (slide, ladder, tower, trampoline, fan, rope, tyre, toy_ball, cannon, crate, turnstile, spikes, checkpoint)
