"""What people play ball with, and what they glide on."""
import numpy as np

from forms import Form, ball, box, grid, lathe, profile, ring, slab, tube, turn, unit
from furniture import CORAL, LAGOON, SUN, WHITE
from playground import sheet
from thing import SCALE, Thing, blend

NAVY = 0x3A3D8B
RING = (0, 2.45, .42)  # its middle


def frame(t, x0, y0, x1, y1, wide, colour, rounding, z=.038):
    """A line round a rectangle on the board."""
    outer = profile([(x0, y0, rounding), (x1, y0, rounding), (x1, y1, rounding), (x0, y1, rounding)], 5, True)[0]
    middle, half = np.array([x0 + x1, y0 + y1]) / 2, np.array([x1 - x0, y1 - y0]) / 2
    inner = middle + (outer - middle) * (half - wide) / half
    n = len(outer)
    points = np.insert(np.concatenate([outer, inner]), 2, z, 1)
    t.add(Form(points, np.tile((0, 0, 1.0), (2 * n, 1)), grid(2, n, True)), colour, "paint", bare=True)


def hoop():
    """It stands behind its board and looks along +z."""
    t = Thing("hoop_body", reach=.6)
    t.add(tube([(0, 0, -.75), (0, 1.9, -.75), (0, 2.5, -.5), (0, 2.75, -.08)], (.085, .08, .07, .06), 14), NAVY, "shiny")
    t.add(lathe([(0, 0), (.42, 0, .05), (.4, .16, .05), (.1, .2, .05), (.09, .3)], 26, 3), CORAL, at=(0, 0, -.75))
    t.add(slab(profile([(-.82, 2.35, .16), (.82, 2.35, .16), (.82, 3.4, .16), (-.82, 3.4, .16)], 6, True)[0], .035, .02, 2),
          WHITE, "shiny")
    frame(t, -.82, 2.35, .82, 3.4, .06, CORAL, .16)
    frame(t, -.3, 2.55, .3, 3.0, .05, CORAL, .05)
    wide, (_, y, z) = .29, RING
    t.add(ring(wide, .024, 36, 8), CORAL, "shiny", RING, bare=True)
    t.add(box((.1, .045, .06), .02), CORAL, "shiny", (0, y - .01, .08), bare=True)
    around = 12

    def knot(i, k):
        a = (i + .5 * (k % 2)) * 2 * np.pi / around
        r = wide * (1 - .11 * k + .006 * k * k)
        return np.array((np.cos(a) * r, y - .02 - .105 * k, z + np.sin(a) * r))

    for k in range(4):
        for i in range(around):
            for j in ((0, 1) if k % 2 else (-1, 0)):
                t.add(tube([knot(i, k), knot(i + j, k + 1)], .0085, 4, caps=0), 0xFFFFFF, bare=True)
    t.collider((-.1, 0, -.85), (.1, 2.3, -.65)).collider((-.82, 2.35, -.03), (.82, 3.4, .03))
    return t


def basketball():
    t = Thing("basketball_body", floor=False)
    t.add(ball(.135, 6), 0xFF8B3D, bare=True)
    for turned in (turn(), turn(90), turn(0, 0, 90)):
        t.add(ring(.1325, .0045, 26, 5), 0x4A2B33, "soft", turned=turned, bare=True)
    return t


def court():
    """Half of one: the hoop stands at its origin. Flat on the ground, 6 m wide."""
    t = Thing("court", floor=False)

    def area(points, colour, y):
        p = np.array([(x, y, z) for x, z in points], float)
        middle = np.concatenate([[p.mean(0)], p])
        n = len(p)
        faces = [(0, 1 + i, 1 + (i + 1) % n) for i in range(n)]
        t.add(Form(middle, np.tile((0, 1.0, 0), (n + 1, 1)), faces), colour, bare=True)

    def line(points, closed=False):
        p = np.asarray(points, float)
        after, before = np.roll(p, -1, 0) - p, p - np.roll(p, 1, 0)
        if not closed:
            after[-1], before[0] = before[-1], after[0]
        way = unit(unit(after) + unit(before))
        side = np.stack([way[:, 1], -way[:, 0]], 1) * .045
        both = np.concatenate([p - side, p + side])
        n = len(p)
        t.add(Form(np.insert(both, 1, .045, 1), np.tile((0, 1.0, 0), (2 * n, 1)), grid(2, n, closed)), WHITE, bare=True)

    edge = profile([(-4, -1.1, .5), (4, -1.1, .5), (4, 7, .5), (-4, 7, .5)], 5, True)[0]
    area(edge, 0x4FD8D6, .025)
    line(edge, True)
    area([(-1.15, -1.05), (1.15, -1.05), (1.15, 3.6), (-1.15, 3.6)], 0xFF9C86, .035)
    line([(-1.15, -1.05), (-1.15, 3.6), (1.15, 3.6), (1.15, -1.05)])
    a = np.linspace(0, np.pi, 25)
    line(np.stack([np.cos(a) * 1.15, 3.6 + np.sin(a) * 1.15], 1))
    line([(3.3, -1.05), *np.stack([np.cos(a) * 3.3, 1.4 + np.sin(a) * 3.9], 1), (-3.3, -1.05)])
    return t


def score_board():
    """For names and numbers, which clients write onto it: 1.5 m wide and 1.7 high, from 0.5 up."""
    t = Thing("score_board_body")
    for x in (-.8, .8):
        t.add(tube([sheet(x, .02, 0), sheet(x, 2.3, 0)], .04 / SCALE, 10), 0xFFF8F0, "shiny")
    t.add(box(sheet(.78, .87, .03), .06, 2), 0x25214D, at=sheet(0, 1.36, 0))
    t.add(box(sheet(.84, .05, .045), .03), CORAL, "shiny", sheet(0, 2.25, 0))
    t.collider(sheet(-.84, 0, -.06), sheet(.84, 2.3, .06))
    return t


def snowboard():
    """Its nose is at +z."""
    t = Thing("snowboard", floor=False)
    z = np.linspace(-.62, .62, 15)
    high = .012 + .075 * np.clip((np.abs(z) - .42) / .2, 0, 1) ** 2
    wide = .125 * np.sqrt(np.clip(1 - np.clip((np.abs(z) - .42) / .205, 0, 1) ** 2, .02, 1)) - .012 * np.cos(z * 2.4)
    for side, lift, colour in ((1, .012, CORAL), (-1, 0, WHITE)):
        p = np.array([sheet(x * w, h + lift, at) for at, h, w in zip(z, high, wide) for x in (-1, -.5, .5, 1)])
        t.add(Form(p, np.tile((0, float(side), 0), (len(p), 1)), grid(len(z), 4)), colour, "shiny", bare=True)
    rim = [sheet(w, h + .006, at) for at, h, w in zip(z, high, wide)]
    rim += [sheet(-w, h + .006, at) for at, h, w in list(zip(z, high, wide))[::-1]]
    t.add(tube(rim, .009 / SCALE, 6, True), 0x3A3D8B, "shiny", bare=True)
    for at in (-.19, .19):
        t.add(box(sheet(.10, .016, .05), .02), 0x3A3D8B, at=sheet(0, .035, at), bare=True)
    return t


LONG, HALF, HIGH = 9.0, 1.55, 1.7  # metres of snow that one can glide on


def ski_slope():
    """Down to +z. Only one box of it is hard: clients look for it."""
    t = Thing("ski_slope")
    round_ = .4
    xs, zs = np.linspace(-HALF - round_, HALF + round_, 29), np.linspace(-LONG / 2 - round_, LONG / 2 + round_, 37)

    def height(x, z):
        inside = np.clip(.5 - z / LONG, 0, 1) * HIGH + .03
        out = np.hypot(np.maximum(np.abs(x) - HALF, 0), np.maximum(np.abs(z) - LONG / 2, 0)) / round_
        wave = .0 if out == 0 else .06 * np.sin(x * 2.1 + z) * min(out, 1)
        return inside * np.sqrt(max(0, 1 - min(out, 1) ** 2)) + wave * (out < 1) - .06 * (out >= 1)

    p = np.array([(x, height(x, z), z) for z in zs for x in xs])
    e = .02
    n = unit(np.array([(height(x - e, z) - height(x + e, z), 2 * e, height(x, z - e) - height(x, z + e))
                       for z in zs for x in xs]))
    t.add(Form(p / SCALE, n, grid(len(zs), len(xs))), lambda p, n: blend(0xBFD9FF, 0xFFFFFF, np.clip(n[:, 1:2], 0, 1) ** 3), "soft")
    for i, z in enumerate((-3.9, -1.3, 1.3, 3.9)):
        for x in (-HALF, HALF):
            y = (.5 - z / LONG) * HIGH
            t.add(tube([sheet(x, y - .3, z), sheet(x, y + 1.1, z)], .025 / SCALE), 0xFFF8F0, "shiny")
            flag = Form(np.array([sheet(x, y + 1.1, z), sheet(x, y + .75, z), sheet(x, y + .92, z + .42)]),
                        np.tile((1.0, 0, 0), (3, 1)), [(0, 1, 2)])
            back = Form(flag.points, -flag.normals, flag.faces)
            for one in (flag, back):
                t.add(one, (CORAL, LAGOON, SUN, CORAL)[i], bare=True)
    tilt = np.arctan2(HIGH, LONG)
    deep = 1.0
    middle = np.array((0, HIGH / 2 + .05, 0)) - np.array((0, np.cos(tilt), np.sin(tilt))) * deep / 2
    size = np.array((2 * HALF, deep, np.hypot(LONG, HIGH)))
    t.colliders.append((middle / SCALE, size / SCALE, (np.sin(tilt / 2), 0, 0, np.cos(tilt / 2))))
    return t


ALL = (hoop, basketball, court, score_board, snowboard, ski_slope)
