"""A square beside a lake, with a road around it that a bus drives, and level ground for cars. Lengths in metres."""
import numpy as np

from forms import Form, box, disc, grid, lathe, tube, turn
from furniture import CORAL, LAGOON, SUN, WHITE
from grounds import Site, mottled, smooth, terrain, waves
from outdoors import house
from places import LEAVES, far_tree, paving
from thing import Material, Thing, light

ROAD = 19.5, 21.5, 7.5  # half its width, half its length, its bends; of its middle
WIDE = 2.6  # half of the road
SHORE, LEVEL, DEEP = -29.0, -.45, -2.8  # where the lake begins, its water and its ground
BANK = (21.6, -29), (33, -35.2), (40.6, -43.2), (45.1, -52.2), (46.2, -62)  # of the round lake, beside the shore
PARK = (25.5, -24.0), (47.0, 24.0)  # where cars stand and drive
CROSSINGS = (ROAD[0], 6), (-ROAD[0], 0), (8, ROAD[1]), (-8, -ROAD[1])
TILE = 9.0  # of the picture on grass and asphalt
HOUSES = ((-52, -14, 90, 0xFFEFDD, CORAL), (-54, -3, 90, 0xE4EEFF, 0x5A7BE0), (-52, 9, 90, 0xFFF6DC, 0x2FA79B),
          (53, -16, -90, 0xFFF6DC, 0xFFB03A), (55, 2, -90, 0xFFE6EC, CORAL),
          (-25, -103, 0, 0xE4EEFF, CORAL), (12, -108, 0, 0xFFF6DC, 0x5A7BE0),
          (-22, 36, 180, 0xFFF6DC, CORAL), (-9, 37, 180, 0xE4EEFF, 0x5A7BE0),
          (5, 36, 180, 0xFFEFDD, 0x2FA79B), (19, 38, 180, 0xFFE6EC, 0xFFB03A))


def loop(more=0.0, steps=10):
    """Around the square, from the middle of its side at +z to +x; `more` metres further out."""
    x, z, bend = (v + more for v in ROAD)
    points = [(0, z)]
    for i, (cx, cz) in enumerate(((1, 1), (1, -1), (-1, -1), (-1, 1))):
        a = np.radians(90 * i + np.linspace(0, 90, steps + 1))
        points += [(cx * (x - bend) + np.sin(b) * bend, cz * (z - bend) + np.cos(b) * bend) for b in a]
    return np.array(points + points[:1])


def band(low, high, y, tile=1.0):
    """What lies between two loops."""
    p = np.insert(np.concatenate([loop(low), loop(high)]), 1, y, 1)
    n = len(p) // 2
    return Form(p, np.tile((0, 1.0, 0), (len(p), 1)), grid(2, n), p[:, [0, 2]] / tile)


def inside(x, z):
    """How many metres from its shore the lake is there."""
    far = 40 * (1 - np.sqrt((x / 46) ** 2 + ((z - SHORE + 30) / 34) ** 2))
    return np.minimum(SHORE + .5 * np.sin(x * .35) * smooth(3, 8, np.abs(x)) - z, far)


def height(x, z):
    wet = inside(x, z)
    out = np.maximum(np.maximum(np.abs(x) - 50, z - 31), np.where(z < -60, -2 - wet, 0))
    hills = smooth(0, 34, out) * (10 + 6 * waves(x, z, 12, 17))
    return np.where(wet > 0, DEEP * smooth(0, 8, wet), hills) - .04


def colour(x, z):
    y = height(x, z)
    grass = light(0x9BE6A8) * (1 + .07 * waves(x, z, 33, 3.5))[:, None]
    far = smooth(60, 170, np.hypot(x, z))[:, None]
    grass = grass * (1 - far) + light(0xA6D8D8) * far
    sand, deep = light(0xFBE3BC), light(0x5FB6D8)
    wet, dry = smooth(-.4, -1.8, y)[:, None], smooth(-.3, -.06, y)[:, None]
    return (sand * (1 - wet) + deep * wet) * (1 - dry) + grass * dry


def marks(t, low, high, colour=WHITE, y=.016, material="paint"):
    (x, z), (x2, z2) = low, high
    p = np.array([(x, y, z), (x, y, z2), (x2, y, z), (x2, y, z2)])
    t.add(Form(p, np.tile((0, 1.0, 0), (4, 1)), grid(2, 2), p[:, [0, 2]] / TILE), colour, material, bare=True)


def crossing(t, x, z):
    """Zebra stripes over the road, which runs along x or z there."""
    for i in range(6):
        at = (i - 2.5) * .84
        if abs(x) > abs(z):
            marks(t, (x + at - .24, z - 1.5), (x + at + .24, z + 1.5), y=.018)
        else:
            marks(t, (x - 1.5, z + at - .24), (x + 1.5, z + at + .24), y=.018)


def arrow(t, x, z, way):
    """Along z, to where `way` is."""
    marks(t, (x - .09, z - 1.1), (x + .09, z + 1.1))
    p = np.array([(x - .5, .016, z + .7 * way), (x + .5, .016, z + .7 * way), (x, .016, z + 1.9 * way)])
    t.add(Form(p, np.tile((0, 1.0, 0), (3, 1)), np.array([(0, 2, 1) if way > 0 else (0, 1, 2)])), WHITE, bare=True)


def harbour():
    t = Site("harbour", floor=False)
    t.sectors = 6
    picture = mottled()
    grass, tar = (Material(name, rough=rough, picture=picture) for name, rough in (("grass", .8), ("asphalt", .7)))
    terrain(t, height, colour, [0, 12, 20, *np.arange(23, 72, 2.2), *(73 * 1.09 ** np.arange(9))], 96, grass, TILE)
    stones = Material("paving_round", rough=.8, picture=paving(0xF9E2C8, 0xEFCBA8))
    outline = loop(-WIDE)
    rows = np.array([0, .35, .7, 1])
    p = np.concatenate([np.insert(outline * s, 1, 0, 1) for s in rows])
    t.add(Form(p, np.tile((0, 1.0, 0), (len(p), 1)), grid(len(rows), len(outline)), p[:, [0, 2]] / 3.44),
          material=stones, bare=True)
    asphalt = 0x9795B4
    t.add(band(-WIDE, WIDE, 0, TILE), asphalt, tar, bare=True)
    for side in (-1, 1):  # kerbs, flat enough to drive and walk over
        t.add(band(side * WIDE - .16, side * WIDE + .16, .02), 0xFFF3E2, bare=True)
    line = loop()
    far = np.concatenate([[0], np.cumsum(np.hypot(*np.diff(line, axis=0).T))])
    for s in np.arange(0, far[-1] - 1, 3.2):  # broken, in the middle of the road
        a, b = (np.array([np.interp(v, far, line[:, i]) for i in (0, 1)]) for v in (s, s + 1.5))
        if any(np.hypot(*((a + b) / 2 - at)) < 2.5 for at in CROSSINGS):
            continue
        side = np.array((b[1] - a[1], a[0] - b[0])) / np.hypot(*(b - a)) * .07
        p = np.insert(np.array([a + side, b + side, a - side, b - side]), 1, .016, 1)
        t.add(Form(p, np.tile((0, 1.0, 0), (4, 1)), grid(2, 2)), 0xFFF3E2, bare=True)
    (x, z), (x2, z2) = PARK
    marks(t, *PARK, asphalt, 0, tar)
    marks(t, (ROAD[0] + WIDE, -3), (x, 3), asphalt, .004, tar)
    kerb = 0xFFF3E2
    for low, high in (((x - .16, z), (x + .16, -3)), ((x - .16, 3), (x + .16, z2)), ((x2 - .16, z), (x2 + .16, z2)),
                      ((x, z - .16), (x2, z + .16)), ((x, z2 - .16), (x2, z2 + .16)),
                      ((ROAD[0] + WIDE, -3.16), (x, -2.84)), ((ROAD[0] + WIDE, 2.84), (x, 3.16))):
        marks(t, low, high, kerb, .02)
    for i in range(13):
        marks(t, (x2 - 5.4, z + 4 + i * 3.4 - .06), (x2 - .4, z + 4 + i * 3.4 + .06))
    for i in (0, 1, 2, 3, 4, 8, 9, 10, 11, 12):
        marks(t, (x + .4, z + 4 + i * 3.4 - .06), (x + 5.4, z + 4 + i * 3.4 + .06))
    for at, way in ((34, 1), (38.5, -1)):
        for far in (-14, 0, 14):
            arrow(t, at, far, way)
    for at in CROSSINGS:
        crossing(t, *at)
    random = np.random.RandomState(4)
    for i in range(22):  # trees in small groups, not where people drive
        a, r = i * 2.39996, 34 + 44 * random.rand()
        for k in range(1 + i % 3):
            x, z = np.sin(a) * r * 1.15 + k * 2.2, np.cos(a) * r + 1.8 * k * (random.rand() - .5)
            y = float(height(np.array([x]), np.array([z]))[0])
            if y < -.1 or abs(x) < 50 and -34 < z < 31:
                continue
            far_tree(tree := Thing(""), (0, 0, 0), 1.5 + .8 * random.rand(), *LEAVES[(i + k // 2) % 5])
            t.put(tree, (x, y - .2, z))
    for a in np.radians((-74, -61, -57, -38, -21, -17, 4, 23, 27, 44, 62, 75)):  # behind the lake
        x, z = np.sin(a) * 54, SHORE - 30 - np.cos(a) * 43
        far_tree(tree := Thing(""), (0, 0, 0), 2 + .9 * random.rand(), *LEAVES[random.randint(5)])
        t.put(tree, (x, float(height(np.array([x]), np.array([z]))[0]) - .3, z))
    for x, z, yaw, wall_, roof in HOUSES:
        y = float(height(np.array([x]), np.array([z]))[0])
        t.put(house("", wall_, roof, True), (x, y - .2, z), yaw, 2.3)
    t.collider((-60, -1, SHORE), (60, 0, 45))
    long = 8.0
    lean = np.degrees(np.arctan2(-DEEP, long))
    size = np.hypot(DEEP, long)
    up = turn(-lean) @ np.array((0, 1.0, 0))
    t.collider((-60, -.5, -size / 2), (60, .5, size / 2), pitch=-lean,
               at=np.array((0, DEEP / 2, SHORE - long / 2)) - up * .5)
    t.collider((-60, DEEP - 1, -75), (60, DEEP, SHORE - long))
    for side in (1, -1):  # a meadow, and its slope into the water
        for (x, z), (x2, z2) in zip(BANK, BANK[1:]):
            edge = np.array((side * (x + x2) / 2, 0, (z + z2) / 2))
            yaw = np.degrees(np.arctan2(side * (z2 - z), x - x2))
            wide = np.hypot(x2 - x, z2 - z) / 2 + 12.5
            t.collider((-wide, -1.5, -6), (wide, 1.5, 6), yaw, at=edge + turn(0, yaw) @ (0, -1.5, -6))
            t.collider((-wide, -.5, -size / 2), (wide, .5, size / 2), yaw, lean,
                       edge + turn(lean, yaw) @ (0, -.5, size / 2))
    for low, high in (((-50, 0, -66), (-49, 9, 31)), ((49, 0, -66), (50, 9, 31)), ((-50, 0, 30), (50, 9, 31)),
                      ((-50, -4, -62), (50, 9, -61))):
        t.collider(low, high)
    return t


def stand():
    """A round one, on which a car is shown."""
    t = Site("car_stand")
    t.add(lathe([(3.1, 0), (3.1, .12, .04), (2.8, .2, .04), (0, .2)], 48, 2), WHITE, "shiny")
    t.add(lathe([(2.72, .19), (2.72, .215, .01), (2.6, .215, .01), (2.6, .19)], 48, 1), CORAL, "shiny", bare=True)
    for yaw in (0, 45):
        t.collider((-2.4, 0, -1.2), (2.4, .2, 1.2), yaw=yaw).collider((-1.2, 0, -2.4), (1.2, .2, 2.4), yaw=yaw)
    return t


STEP = .14  # as high as people climb without a jump


def block(t, low, high, colour=0xF6E7D6):
    """To walk on."""
    low, high = np.array(low, float), np.array(high, float)
    t.add(box((high - low) / 2, .04, 2, cell=9), colour, "paint", (low + high) / 2)
    return t.collider(low, high)


def bus_stop():
    """The bus stands before it, at +z. Its step is half as high as the floor of the bus."""
    t = Site("bus_stop", floor=False, reach=1.0)
    block(t, (-4, 0, -1.2), (4, STEP, 1.2))
    t.add(box((3.9, .01, .07), .005, 1, cell=9), SUN, "paint", (0, STEP + .005, 1.0), bare=True)
    for x in (-1.9, 1.9):  # a roof over a bench
        t.add(tube([(x, STEP, -.95), (x, 2.45, -.95), (x, 2.62, -.7)], .05, 8), WHITE, "shiny")
    t.add(box((2.2, .05, .62), .05, 2, cell=9), LAGOON, "shiny", (0, 2.66, -.55), turn(-6))
    t.add(box((1.85, .02, .02), 0, 0), 0xBFE9F2, "shiny", (0, 1.5, -.97))
    for y in (.75, 1.1, 1.85):
        t.add(tube([(-1.9, y, -.95), (1.9, y, -.95)], .025, 6), WHITE, "shiny")
    t.add(box((1.1, .05, .2), .04, 2, cell=9), CORAL, "paint", (0, STEP + .42, -.68))
    for x in (-.8, .8):
        t.add(box((.05, .2, .14), .02, 1, cell=9), WHITE, "paint", (x, STEP + .2, -.68))
    t.add(tube([(3.3, STEP, -.5), (3.3, 2.5, -.5)], .045, 8), WHITE, "shiny")  # the sign
    t.add(disc(.34, .04, .03, 28), SUN, "shiny", (3.3, 2.6, -.5), turn(90))
    for s in (-1, 1):
        t.add(box((.17, .11, .015), .03, 1, cell=9), WHITE, "paint", (3.3, 2.62, -.5 + s * .045), bare=True)
        for x in (-.1, .1):
            t.add(disc(.035, .01, .005, 10), 0x4A4470, "paint", (3.3 + x, 2.5, -.5 + s * .05), turn(90), bare=True)
    t.collider((-1.1, STEP, -.9), (1.1, .6, -.5)).collider((-2, STEP, -1.05), (2, 2.6, -.9))
    return t


def boarding():
    """Steps to get into a cabin of the ferris wheel, which comes by at -z."""
    t = Site("wheel_steps", floor=False, reach=.6)
    for i in range(3):
        block(t, (-1.1, 0, 0), (1.1, STEP * (i + 1), 1.5 - i * .45), (0xF6E7D6, 0xFFF3E2, CORAL)[i])
    for s in (-1, 1):
        t.add(tube([(s * 1.05, .0, 1.55), (s * 1.05, .95, 1.45), (s * 1.05, 1.35, .15), (s * 1.05, .4, .1)], .04, 8),
              WHITE, "shiny")
    return t


def platform():
    """Beside the rails of the small train, which goes by at -z."""
    t = Site("train_platform", floor=False, reach=.6)
    block(t, (-1.5, 0, 0), (1.5, STEP * 2, 1.0), 0xFFF3E2)
    block(t, (-1.5, 0, 1.0), (1.5, STEP, 1.4))
    t.add(box((1.45, .01, .05), .005, 1, cell=9), CORAL, "paint", (0, STEP * 2 + .005, .14), bare=True)
    return t


def water():
    """Of the lake beside the square; its face is at 0."""
    t = Site("harbour_water_body", floor=False)
    x, z = (v.ravel() for v in np.meshgrid(np.linspace(-50, 50, 46), np.linspace(SHORE + 2, -98, 34), indexing="ij"))
    h = lambda x, z: .07 * waves(x, z, 42, 1.9)
    e = .05
    n = np.stack([h(x - e, z) - h(x + e, z), np.full(x.shape, 2 * e), h(x, z - e) - h(x, z + e)], 1)
    n /= np.linalg.norm(n, axis=1)[:, None]
    t.add(Form(np.stack([x, 0 * x, z], 1), n, grid(46, 34)), material=Material("water", 0x6FC8F0, .08, alpha=.72),
          bare=True)
    return t


ALL = (stand, bus_stop, boarding, platform, water)
PLACES = (harbour,)
