"""A pool to swim in, and the meadow that it is sunk into."""
import numpy as np

from forms import box, turn, unit
from furniture import WHITE
from outdoors import WATER
from places import PLANKS, Hills, groves, land, paving, planks, sheet, wall
from thing import Material, Thing, light

WIDE, LONG, DEEP = 3.6, 5.3, 2.7  # half of it, half of it, all of it
BEACH = -.6  # where the way in reaches the bottom
LEVEL = -.17  # of the water
DECK = 6.7


def bottom(z):
    """How low the ground is there: people walk in over a beach."""
    return -DEEP * np.clip((LONG - z) / (LONG - BEACH), 0, 1)


def tilted(low, high):
    """A box whose top goes up from one (y, z) to the other."""
    (y1, z1), (y2, z2) = low, high
    length, angle = np.hypot(y2 - y1, z2 - z1), -np.arctan2(y2 - y1, z2 - z1)
    up = np.array((0, np.cos(angle), np.sin(angle)))
    middle = np.array((0, (y1 + y2) / 2, (z1 + z2) / 2)) - up * .5
    return middle, np.array((2 * WIDE, 1, length)), (np.sin(angle / 2), 0, 0, np.cos(angle / 2))


def pool():
    t = Thing("pool_basin", floor=False)
    tiles = Material("pool_tiles", rough=.35, picture=paving(0x9FE3EE, 0x7FD3E6))
    floor = sheet((-WIDE, -LONG), (WIDE, LONG), (10, 30), 1.6)
    floor.points[:, 1] = bottom(floor.points[:, 2])
    floor.normals[:] = np.where(
        (floor.points[:, 2] > BEACH)[:, None], unit(np.array((0, LONG - BEACH, -DEEP))), (0, 1, 0)
    )
    shade = lambda p, n: light(0xFFFFFF) * (1 + .22 * np.clip(p[:, 1:2] / DEEP, -1, 0))
    t.add(floor, shade, tiles, bare=True)
    for length, at, yaw in (
        (2 * WIDE, (0, -DEEP, -LONG), 0),
        (2 * LONG, (-WIDE, -DEEP, 0), 90),
        (2 * LONG, (WIDE, -DEEP, 0), -90),
    ):
        side = wall(length, DEEP)
        side.uv = side.points[:, :2] / 1.6
        t.add(side, 0xF4FDFF, tiles, at, turn(0, yaw), bare=True)
    t.add(sheet((-WIDE, -LONG), (WIDE, LONG), (8, 12)), material=WATER, at=(0, LEVEL, 0), bare=True)
    edge = .2
    for x in (-WIDE - edge, WIDE + edge):
        t.add(box((edge, .07, LONG + 2 * edge), .05, 2, cell=9), WHITE, "paint", (x, .02, 0), bare=True)
    t.add(box((WIDE, .07, edge), .05, 2, cell=9), WHITE, "paint", (0, .02, -LONG - edge), bare=True)
    t.collider((-WIDE, -DEEP - 1, -LONG), (WIDE, -DEEP, BEACH))
    t.colliders.append(tilted((-DEEP, BEACH), (0, LONG)))
    return t


def lagoon():
    """Wooden boards around a hole for the pool, in a meadow among hills."""
    t = Thing("lagoon", floor=False)
    t.sectors = 8
    meadow = land(t, 25, 90, 7, 3.4, 0x98E2A8, 0x8FD9B4, 26, 84, hole=6.5)
    t.parts[0][0].points[:, 1] -= .04
    hills = []
    for i in range(9):
        a = np.radians(i * 40 + 20)
        r, wide, high = 58 + 7 * (i % 2), 19 + 3 * (i % 3), 10 + 2.5 * (i * 2 % 3)
        hills.append((np.sin(a) * r, np.cos(a) * r, -1.5, wide, high, 15, (0x86D9A0, 0x7CCFB0, 0x92DCAE)[i % 3]))
    for i in range(7):
        a = np.radians(i * 51 + 10)
        hills.append((np.sin(a) * 88, np.cos(a) * 88, -4, 27, 21 + 3 * (i % 2), 25, 0xA6D8D8))
    groves(t, Hills(t, meadow, hills), 46, 28, 70, 1.5, 5)
    boards = Material("planks", rough=.55, picture=planks(0xEBC39A, 0xDCAA7C))
    for low, high, cells in (
        ((-DECK, -DECK), (-WIDE, DECK), (6, 16)),
        ((WIDE, -DECK), (DECK, DECK), (6, 16)),
        ((-WIDE, -DECK), (WIDE, -LONG), (10, 3)),
        ((-WIDE, LONG), (WIDE, DECK), (10, 3)),
    ):
        t.add(sheet(low, high, cells, PLANKS), material=boards, bare=True)
    for yaw in (0, 90, 180, 270):
        t.add(
            box((DECK + .12, .07, .12), .05, 2, cell=9),
            0xF8E6D6,
            "soft",
            turn(0, yaw) @ np.array((0, -.02, DECK)),
            turn(0, yaw),
            bare=True,
        )
    far = 40
    t.collider((-far, -4, -far), (-WIDE, 0, far)).collider((WIDE, -4, -far), (far, 0, far))
    t.collider((-WIDE, -4, -far), (WIDE, 0, -LONG)).collider((-WIDE, -4, LONG), (WIDE, 0, far))
    for i in range(12):  # nobody walks into the hills
        a = np.radians(i * 30)
        middle = np.array((np.sin(a) * 20.5, 3, np.cos(a) * 20.5))
        t.fences.append((middle, np.array((12.0, 8, 1)), (0, np.sin(a / 2), 0, np.cos(a / 2))))
    return t
