"""A pond that one can cast into, and what is needed for it. Lengths in metres here, turned into those of the sheet."""
import numpy as np

from forms import Form, ball, box, disc, egg, grid, lathe, ring, slab, tube, turn, unit
from furniture import CORAL, LAGOON, NAVY, SUN, WHITE
from outdoors import WATER
from playground import sheet
from soft import blob, bone, mesh, smin
from thing import SCALE, Material, Thing, light

SHORE, LEVEL, CREST, BANK = 3.3, .33, .42, 1.1  # the water's radius and height; the bank around it


def shore(a):
    return SHORE + .12 * np.sin(2 * a + .7) + .08 * np.sin(3 * a + 2.2)


def slope(low, high, yaw, wide):
    """A box whose top leads from one (height, distance from the middle) to the other."""
    (y1, z1), (y2, z2) = low, high
    length, pitch = np.hypot(y2 - y1, z2 - z1), -np.arctan2(y2 - y1, z2 - z1)
    up = np.array((0, np.cos(pitch), np.sin(pitch)))
    middle = np.array((0, (y1 + y2) / 2, (z1 + z2) / 2)) - up * .1
    a, b = np.radians(yaw) / 2, pitch / 2
    turned = (np.cos(a) * np.sin(b), np.sin(a) * np.cos(b), -np.sin(a) * np.sin(b), np.cos(a) * np.cos(b))
    return turn(y=yaw) @ middle / SCALE, np.array((wide, .2, length)) / SCALE, turned


def fish_pond():
    """A pond behind a bank, deep enough for the calves, with a jetty at +z."""
    t = Thing("fish_pond_body", floor=False)
    a = np.linspace(0, 2 * np.pi, 97)
    line = np.array([(-SHORE, .01), (-1.6, .01), (-1.0, .03), (-.5, .2), (-.05, .35), (.22, CREST), (.5, CREST - .03),
                     (.8, .2), (BANK + .1, .0), (BANK + .3, -.06)])  # from the shore, height
    x, z = np.sin(a), np.cos(a)
    r = np.maximum(shore(a)[None] + line[:, :1], 0)
    p = np.stack([r * x, np.repeat(line[:, 1:], len(a), 1), r * z], -1)
    across = np.gradient(line[:, 1]) / np.gradient(line[:, 0])
    n = unit(np.stack([-across[:, None] * x, np.ones_like(r), -across[:, None] * z], -1))
    grass, sand, deep = light(0x98E2A8), light(0xF9E3BE), light(0x5FA8C8)
    colour = np.stack([deep, deep, deep * .6 + sand * .4, sand, sand, sand * .8 + grass * .2, grass, grass, grass, grass])
    colour = np.repeat(colour[:, None], len(a), 1).reshape(-1, 3)
    land = Form(p.reshape(-1, 3) / SCALE, n.reshape(-1, 3), grid(len(line), len(a)))
    t.parts.append((land, colour, "leaves", True))
    water = np.stack([(shore(a) + .02) * x, 0 * a + LEVEL, (shore(a) + .02) * z], 1)
    water = np.concatenate([[(0, LEVEL, 0)], water[:-1]])
    faces = [(0, 1 + i, 1 + (i + 1) % (len(a) - 1)) for i in range(len(a) - 1)]
    t.add(Form(water / SCALE, np.tile((0, 1., 0), (len(water), 1)), np.array(faces)), material=WATER, bare=True)
    for i in range(26):  # stones, but where the jetty begins
        b = np.radians(20 + i * 320 / 25)
        q, far = .13 + .07 * abs(np.sin(i * 2.3)), shore(b) + .12 + .07 * np.sin(i * 3.1)
        t.add(ball(sheet(q * 1.3, q * .75, q), 3), (0xE6E0EE, 0xD2CCE2, 0xF1EAF2)[i % 3], "soft",
              sheet(far * np.sin(b), .39, far * np.cos(b)), turn(0, i * 47))
    for b, seed in ((75, 1), (205, 2), (290, 3)):
        chance = np.random.RandomState(seed)
        for i in range(8):
            c, far = np.radians(b) + .09 * chance.randn(), SHORE - .15 + .12 * chance.randn()
            foot, high, lean = np.array((far * np.sin(c), .1, far * np.cos(c))), .7 + .4 * chance.rand(), .1 * chance.randn()
            top = foot + (lean, high, .03)
            t.add(tube([foot / SCALE, (foot + (lean * .3, high * .5, 0)) / SCALE, top / SCALE], sheet(.016, .014, .01), 6),
                  0x5DBB86, "leaves", bare=True)
            if i % 2 == 0:
                t.add(tube([(top - (0, .14, 0)) / SCALE, (top + (0, .05, 0)) / SCALE], .03 / SCALE, 8), 0xA9714F, "soft", bare=True)
    for x0, z0, r0, flowers in ((-1.3, -1.4, .3, 1), (-.8, -1.7, .22, 0), (1.7, -.9, .27, 1), (1.5, -1.5, .19, 0)):
        t.add(lathe([sheet(r0, LEVEL + .015), sheet(0, LEVEL + .02)], 20, 1, 20, 340), 0x4FBF8B, "leaves", sheet(x0, 0, z0),
              turn(0, x0 * 90), bare=True)
        for i in range(7 * flowers):
            k = i * 360 / 7
            t.add(ball(sheet(.03, .07, .025), 2), 0xFF9DB0, "soft",
                  sheet(x0 + .045 * np.sin(np.radians(k)), LEVEL + .07, z0 + .045 * np.cos(np.radians(k))), turn(32, k), bare=True)
    jetty(t)
    sides = 20
    for i in range(sides):
        yaw = 360 / sides * i
        for low, high in (((0, SHORE + BANK), (CREST, SHORE + .3)), ((CREST, SHORE + .3), (0, SHORE - .9))):
            t.colliders.append(slope(low, high, yaw, 2 * np.tan(np.pi / sides) * (max(low[1], high[1]) + .05)))
    return t


def jetty(t):
    start, end, half, high = SHORE + .75, SHORE - 1.5, .62, .5
    for i, z in enumerate(np.arange(end, start, .2)):
        t.add(box(sheet(half, .03, .09), .02, 1, cell=.5), (0xE0AE80, 0xD5A071, 0xE8BA8C, 0xDBA878)[i * 7 % 4], "paint",
              sheet(.012 * np.sin(i * 3), high - .03, z + .1), turn(0, .6 * np.sin(i * 5)))
    for x in (-half + .08, half - .08):
        for z in (end + .2, (start + end) / 2):
            t.add(tube([sheet(x * 1.16, .02, z), sheet(x * 1.16, high + .2, z)], .06 / SCALE, 12), 0xA87153)
            t.add(lathe([sheet(.07, .53, 0), sheet(.07, .62, .01), sheet(.06, .63)], 14), WHITE, "paint", sheet(x * 1.16, 0, z))
    t.collider(sheet(-half, .1, end), sheet(half, high, start))
    t.colliders.append(slope((0, start + 1.0), (high, start - .1), 0, 2 * half))
    for i in range(3):  # a ramp up to it
        t.add(box(sheet(half, .025, .15), .02, 1, cell=.5), (0xD5A071, 0xE8BA8C, 0xDBA878)[i], "paint",
              sheet(0, high - .09 - .16 * i, start + .17 + .31 * i), turn(25))


def rod():
    """Held at its foot, the tip up and a little forward. The line is the client's: it leads to the float."""
    t = Thing("fishing_rod_body", floor=False)
    t.add(tube([sheet(0, -.16, 0), sheet(0, .16, 0)], .019 / SCALE, 12), 0xD9A06B, "soft", bare=True)
    t.add(tube([sheet(0, -.17, 0), sheet(0, -.145, 0)], .025 / SCALE, 12), NAVY, "shiny", bare=True)
    t.add(tube([sheet(0, .16, 0), sheet(0, .19, 0)], .022 / SCALE, 12), SUN, "shiny", bare=True)
    u = np.linspace(0, 1, 20)
    path = np.stack([0 * u, .18 + 1.42 * u, .22 * u**3], 1)
    t.add(tube(path / SCALE, np.linspace(.0125, .005, 20) / SCALE, 10), CORAL, "shiny", bare=True)
    for i in (5, 9, 13, 16, 19):
        t.add(tube([path[i] / SCALE, (path[i] + (0, .02, .003)) / SCALE], np.interp(i, (0, 19), (.017, .009)) / SCALE, 10), WHITE,
              "shiny", bare=True)
    t.add(disc(.038 / SCALE, .018 / SCALE, .006), LAGOON, "shiny", sheet(0, .08, .052), turn(z=90), bare=True)
    t.add(disc(.015 / SCALE, .03 / SCALE, .005), WHITE, "shiny", sheet(0, .08, .052), turn(z=90), bare=True)
    t.add(tube([sheet(.03, .08, .052), sheet(.032, .12, .06), sheet(.06, .12, .06)], sheet(.006, .006, .01), 8), NAVY, "shiny", bare=True)
    return t


def rod_stand():
    """A bucket of rods for whoever comes by."""
    t = Thing("rod_stand")
    t.add(lathe([sheet(0, 0), sheet(.15, 0, .02), sheet(.2, .34), sheet(.215, .35, .01), sheet(.2, .355, .01), sheet(.17, .1),
                 sheet(0, .08)], 28, 2), 0x5A7BE0, "shiny")
    t.add(lathe([sheet(.192, .24), sheet(.199, .29)], 28, 1), WHITE, "shiny", bare=True)
    for yaw in (20, 140, 250):
        t.take(rod(), sheet(.07 * np.sin(np.radians(yaw)), .27, .07 * np.cos(np.radians(yaw))), turn(8, yaw))
    return t.collider(sheet(-.2, 0, -.2), sheet(.2, 1.2, .2))


def bobber():
    """What floats on the line; the water comes up to its middle."""
    t = Thing("fishing_float", floor=False)
    q = np.linspace(0, np.pi / 2, 9)
    for arc, colour in ((q - np.pi / 2, WHITE), (q, 0xFF5F5A)):
        round_ = np.stack([np.cos(arc), np.sin(arc)], 1)
        t.add(lathe((round_ * .062 / SCALE, round_), 20), colour, "shiny", bare=True)
    t.add(tube([sheet(0, .05, 0), sheet(0, .13, 0)], sheet(.008, .006), 8), 0xFF5F5A, "shiny", bare=True)
    t.add(ball(.016 / SCALE, 3), SUN, "shiny", sheet(0, .135, 0), bare=True)
    return t


def ripple():
    """A ring on the water, 1 m across."""
    t = Thing("ripple", floor=False)
    foam = Material("foam", 0xFFFFFF, .6, alpha=.7)
    t.add(lathe([sheet(.5, 0), sheet(.465, .004), sheet(.44, .001)], 40, 1), material=foam, bare=True)
    return t


def soft_line(points, times=3):
    """Rounds a closed outline off."""
    p = np.asarray(points, float)
    for _ in range(times):
        q = np.roll(p, -1, 0)
        p = np.stack([p * .75 + q * .25, p * .25 + q * .75], 1).reshape(-1, 2)
    return p


def fish(name, back, belly, patch, fin, long=1.0, high=1.0):
    """Looks along +z, about half a metre long."""
    t = Thing(name, floor=False, reach=.25)
    size = np.array((1, high, long))

    def f(p):
        d = blob(p, (0, 0, .03), (.098, .135, .25))
        d = smin(d, bone(p, (0, .0, -.12), (0, .012, -.27), .06, .026), .07)
        return smin(d, blob(p, (0, -.01, .2), (.07, .085, .09)), .05)

    def colour(p, n):
        p = p / size * SCALE
        s = np.clip((p[:, 1:2] + .045 + .012 * np.sin(p[:, 2:3] * 30)) / .012, 0, 1)
        spots = np.zeros((len(p), 1))
        for z, y, r in ((.08, .12, .07), (-.1, .08, .06), (-.23, .02, .035)):
            spots = np.maximum(spots, np.clip((r - np.hypot(p[:, 2:3] - z, (p[:, 1:2] - y) * .9)) / .007, 0, 1))
        return (light(belly) * (1 - s) + light(back) * s) * (1 - spots) + light(patch) * spots

    def put(form, *look, at=(0, 0, 0), turned=None):
        moved = form.moved(at, turned)
        t.add(Form(moved.points * size / SCALE, unit(moved.normals / size), moved.faces), *look, bare=True)

    put(mesh(f, (-.14, -.18, -.34), (.14, .18, .34), .016), colour, "shiny")
    side = np.array([[0, 0, 1], [0, 1, 0], [1, 0, 0]], float).T  # x becomes z
    for line, half in (
        ([(-.24, 0), (-.30, .06), (-.43, .15), (-.455, .12), (-.40, .0), (-.455, -.11), (-.43, -.14), (-.30, -.05)], .011),
        ([(.10, .11), (.02, .20), (-.10, .19), (-.16, .15), (-.14, .08)], .008),
        ([(.0, -.10), (-.05, -.175), (-.12, -.17), (-.11, -.085)], .008),
    ):
        put(slab(soft_line(line, 2), half, .007, 2), fin, "shiny", turned=side)
    for s in (-1, 1):
        put(ball((.014, .05, .07), 3), fin, "shiny", at=(s * .115, -.045, .06), turned=turn(30, s * 28, s * 18))
        put(ball((.017, .036, .036), 3), WHITE, "shiny", at=(s * .077, .03, .185), turned=turn(0, s * -22))
        put(ball((.012, .025, .025), 3), 0x2B2A45, "shiny", at=(s * .088, .03, .192), turned=turn(0, s * -22))
        put(ball((.006, .009, .009), 2), WHITE, Material("glow_eye", glow=0xFFFFFF), at=(s * .0985, .041, .2))
        put(ball((.006, .018, .022), 2), 0xFF9C98, "soft", at=(s * .083, -.015, .175), turned=turn(0, s * -20))
    return t


def firework():
    """A ball for the hand, 0.2 across, with a fuse."""
    t = Thing("firework", floor=False)
    main = Material("main", CORAL, .4)
    t.add(ball(.1 / SCALE, 5), WHITE, main)
    t.add(ring(.1 / SCALE, .012 / SCALE, 26), SUN, "shiny")
    for i in range(6):
        a = i * np.pi / 3
        t.add(ball(.018 / SCALE, 2), 0xFFF8F0, "shiny", at=sheet(.083 * np.cos(a), .055, .083 * np.sin(a)), bare=True)
    t.add(disc(.034 / SCALE, .016 / SCALE, .01), NAVY, "shiny", at=sheet(0, .105, 0))
    t.add(tube([sheet(0, .11, 0), sheet(.005, .15, .01), sheet(.03, .175, .02)], .007 / SCALE, 8), 0xF2E3C8, "soft")
    t.add(egg(sheet(.013, .02, .013)), SUN, Material("glow_spark", glow=0xFFD95A), at=sheet(.036, .185, .022), bare=True)
    return t


ALL = (
    fish_pond,
    rod,
    rod_stand,
    bobber,
    ripple,
    lambda: fish("fish_koi", 0xFF8A50, 0xFFF3E2, 0xFFFFFF, 0xFFB07A),
    lambda: fish("fish_sky", 0x5A9BEA, 0xEAF4FF, 0x9AD8FF, 0x7FB8F2, 1.12, .84),
    lambda: fish("fish_mint", 0x4FBF9B, 0xF2FFF4, 0xB8F0D0, 0x8FE0BE, .92, 1.1),
    lambda: fish("fish_sun", 0xFFC83D, 0xFFFBE6, 0xFF9F50, 0xFFD980, .8, 1.3),
    lambda: fish("fish_plum", 0x9A78E8, 0xFBEFFF, 0xFFB7D8, 0xC4A8FF, 1.25, .95),
    firework,
)
