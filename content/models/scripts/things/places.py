"""What rooms and squares stand on and in: floors, walls with openings, and the land around them."""
import numpy as np

from forms import Form, arch_line, ball, box, disc, grid, join, lathe, sweep, turn, unit
from furniture import CORAL, CREAM, WHITE, green
from grounds import mottled
from outdoors import balloon, bush, cloud, door, house, tree
from thing import Material, Thing, display, light


def planks(first, second, side=1024, seed=3):
    """Eight boards across and two along; goes on without an end. 4.7 wide in the lengths of the model sheet."""
    rows, lengths = 8, 2
    v, u = np.mgrid[0:side, 0:side] / side
    row = np.floor(u * rows).astype(int)
    along = v * lengths + row * .37 + (row % 3) * .21
    board = np.floor(along).astype(int) % lengths
    random = np.random.RandomState(seed)
    tones = random.permutation(rows * lengths).reshape(rows, lengths) / (rows * lengths - 1)
    t = tones[row, board][..., None] * .9
    colours = light(first) * (1 - t) + light(second) * t
    in_row, in_board = u * rows - row, along - np.floor(along)
    # A soft line between two of them.
    gap = np.minimum(np.minimum(in_row, 1 - in_row) / rows, np.minimum(in_board, 1 - in_board) / lengths) * side
    edge = np.clip((gap - 1.2) / 1.6, 0, 1)[..., None]
    return display(colours * (.70 + .30 * edge))


PLANKS = 4.7
ARCH = 36  # sides of the round tops in a wall, and of the frames around them


def paving(first, second, side=512):
    """Square stones, each of a slightly different tone. 4 x 4 of them."""
    v, u = np.mgrid[0:side, 0:side] / side * 4
    random = np.random.RandomState(5).rand(4, 4) * .5
    t = random[v.astype(int), u.astype(int)][..., None]
    colours = light(first) * (1 - t) + light(second) * t
    a, b = np.abs(u % 1 - .5), np.abs(v % 1 - .5)
    corner = np.hypot(np.maximum(a - .36, 0), np.maximum(b - .36, 0))
    edge = np.clip((.118 - corner) * 60, 0, 1)[..., None]
    return display(colours * edge + light(second) * .86 * (1 - edge))


def sheet(low, high, cells, tile=1.0, up=1):
    """A level area, in squares so that shade can change over it."""
    x, z = (np.linspace(low[i], high[i], cells[i] + 1) for i in (0, 1))
    p = np.stack(np.meshgrid(x, [.0], z, indexing="ij"), -1).reshape(-1, 3)
    return Form(p, np.tile((.0, up, 0), (len(p), 1)), grid(len(x), len(z)), p[:, [0, 2]] / tile)


def wall(width, height, openings=(), cell=.4):
    """Looks along z, its foot's middle at the origin. Openings are (middle, half width, sill, height) with round
    tops; those of one wall share sill and height."""
    sill, top, w = (openings[0][2], openings[0][3], openings[0][1]) if openings else (1.0, 2.5, 0)
    spring = top - w
    part = lambda a, b: list(np.linspace(a, b, max(int(np.ceil((b - a) / cell)), 1) + 1))
    breaks = {-width / 2, width / 2}
    for middle, half, *_ in openings:
        breaks |= {round(middle + half * np.cos(a), 5) for a in np.linspace(0, np.pi, ARCH + 1)}
    breaks = sorted(breaks)
    x = [breaks[0]]
    for a, b in zip(breaks, breaks[1:]):
        x += part(a, b)[1:]
    forms = []

    def strip(a, b, levels_a, levels_b):
        p = np.array([(a, y, 0) for y in levels_a] + [(b, y, 0) for y in levels_b])
        forms.append(Form(p, np.tile((0, 0, 1.0), (len(p), 1)), grid(2, len(levels_a))))

    def over(at, opening):
        """Where the arch is at this place."""
        away = min(abs(at - opening[0]) / opening[1], 1)
        return spring + opening[1] * (1 - away * away) ** .5

    for a, b in zip(x, x[1:]):
        middle = (a + b) / 2
        opening = next((o for o in openings if abs(middle - o[0]) < o[1]), None)
        if sill > 0:
            strip(a, b, part(0, sill), part(0, sill))
        if opening is None:
            strip(a, b, part(sill, spring), part(sill, spring))
            strip(a, b, part(spring, height), part(spring, height))
        else:
            count = len(part(spring, height))
            strip(a, b, np.linspace(over(a, opening), height, count), np.linspace(over(b, opening), height, count))
    return join(forms)


def window(t, at, turned, half, height, depth=.3):
    """The frame of an opening, with bars and a sill."""
    inner = arch_line(half, height, ARCH)
    t.add(
        sweep(
            inner, [(-.03, -depth), (.0, -depth), (.0, 0), (.11, 0, .0), (.11, .07, .03), (-.03, .07, .03)]
        ),
        WHITE,
        "paint",
        at,
        turned,
    )
    for form, x, y in (
        (box((.026, height / 2 - .02, .026), .015), 0, height / 2),
        (box((half, .026, .026), .015), 0, height * .52),
    ):
        t.add(form, WHITE, "paint", np.asarray(at) + turned @ np.array((x, y, -depth * .5)), turned)
    t.add(
        box((half + .2, .045, .22), .035),
        WHITE,
        "paint",
        np.asarray(at) + turned @ np.array((0, -.03, .08)),
        turned,
    )


def land(t, flat, reach, rise, seed=1.0, inner=0x8EDDA6, outer=0xA6D8D0, rings=26, around=72, hole=.0, drop=.0):
    """Meadows that are level up to `flat` and then become hills, behind a valley if there is a `drop`."""
    random = np.random.RandomState(int(seed * 10))
    swings = [(k, random.rand() * 6.3, random.rand()) for k in (2, 3, 5, 7)]
    r = np.concatenate([np.linspace(hole, flat, 7), flat + (reach - flat) * np.linspace(0, 1, rings)[1:] ** 1.4])
    a = np.linspace(0, 2 * np.pi, around + 1)
    rr, aa = np.meshgrid(r, a, indexing="ij")

    def height(x, z):
        far = np.hypot(x, z)
        angle = np.arctan2(z, x)
        s = np.clip((far - flat) / (reach - flat), 0, 1)
        wave = sum(w * np.sin(k * angle + p + s * 2.2) for k, p, w in swings) / 2
        return (
            rise * (s * s * (3 - 2 * s)) * (.75 + .35 * wave)
            - drop * 4 * s * (1 - s)
            + .9 * np.sin(far * .22 + angle * 3) * s * (1 - s) * 3
        )

    x, z = np.cos(aa) * rr, np.sin(aa) * rr
    y = height(x, z)
    e = .05
    n = unit(
        np.stack(
            [height(x - e, z) - height(x + e, z), np.full(x.shape, 2 * e), height(x, z - e) - height(x, z + e)], -1
        )
    )
    s = np.clip((rr - flat * .5) / (reach - flat * .5), 0, 1)[..., None]
    tone = .5 + .5 * np.sin(aa * 5 + rr * .35)[..., None]
    colours = (light(inner) * (1 - s) + light(outer) * s) * (.94 + .06 * tone)
    p = np.stack([x, y, z], -1).reshape(-1, 3)
    form = Form(p, n.reshape(-1, 3), grid(len(r), around + 1))
    t.add(form, colours.reshape(-1, 3), "leaves", bare=True)
    return lambda x, z: float(height(np.array(x, float), np.array(z, float)))


class Hills:
    """Round ones behind the meadows: (x, z, foot's height, half its width, height, half its depth, colour)."""

    def __init__(self, t, meadow, hills):
        self.meadow, self.hills = meadow, hills
        for x, z, y, wide, high, deep, colour in hills:
            form = ball((wide, high, deep), 7)
            seen = form.points[form.faces][:, :, 1].max(axis=1) > -high * .15
            form.faces = form.faces[seen]
            tone = lambda p, n, c=colour, h=high: light(c) * (.86 + .14 * np.clip(p[:, 1:2] / h, 0, 1))
            t.add(form, tone, "leaves", (x, y, z), bare=True)

    def height(self, x, z):
        """Of the ground at this place."""
        tops = [self.meadow(x, z)]
        for hx, hz, y, wide, high, deep, _ in self.hills:
            inside = 1 - ((x - hx) / wide) ** 2 - ((z - hz) / deep) ** 2
            if inside > 0:
                tops.append(y + high * inside**.5)
        return max(tops)


def on_crest(ground, x, z, yaw, half):
    """Where something `half` wide stands with both feet on a hill: beside this place, where the ground is level
    along its front, and as deep as its lower foot."""
    right = turn(0, yaw) @ np.array((1.0, 0, 0))
    foot = lambda side, along: ground.height(x + right[0] * (along + side), z + right[2] * (along + side))
    along = min(np.linspace(-9, 9, 73), key=lambda a: abs(foot(-half, a) - foot(half, a)) + .02 * abs(a))
    return x + right[0] * along, min(foot(-half, along), foot(half, along)), z + right[2] * along


def far_tree(t, at, size, dark=0x58C08E, bright=0xA4E8B0):
    """One of few triangles, for the distance."""
    x, y, z = at
    t.add(disc(.13, .6, .02, 6), 0xA07258, "soft", (x, y + .5 * size, z), scale=size, bare=True)
    for bx, by, bz, r in ((0, 1.75, 0, .9), (.62, 1.4, .1, .55), (-.62, 1.42, 0, .58), (.08, 2.3, 0, .62)):
        t.add(
            ball(r, 2),
            green(dark, bright, -.6, .8),
            "leaves",
            (x + bx * size, y + by * size, z + bz * size),
            scale=size,
            bare=True,
        )


def place(t, other, at, yaw=0, size=1.0):
    """Takes another thing in as part of the view, without its own shading."""
    for form, colour, material, _ in other.parts:
        t.parts.append(
            (
                form.moved(at, turn(0, yaw), size),
                colour,
                "paint" if getattr(material, "name", "") == "main" else material,
                True,
            )
        )
        if getattr(material, "name", "") == "main":
            t.parts[-1] = (t.parts[-1][0], colour * material.colour, "paint", True)


HALF_X, HALF_Z, HEIGHT = 6.6, 5.25, 4.3


def wall_colour(colour, width, shade=(.74, .62, .66)):
    """Darker towards the corners, evenly: rays would leave streaks where the wall's cells change."""

    def at(p, _):
        open_ = 1.0
        for away in (p[:, 0] + width / 2, width / 2 - p[:, 0], p[:, 1], HEIGHT - p[:, 1]):
            open_ = open_ * (1 - .45 * np.exp(-away / .45))
        return light(colour) * (1 - (1 - open_)[:, None] * .8 * (1 - np.array(shade)))

    return at


def room():
    """10 x 8 m. Walls are seen from inside only, so that cameras may stand behind them."""
    t = Thing("room", floor=False, reach=1.6, shade=(.74, .62, .66), strength=.8)
    floor = Material("planks", rough=.55, picture=planks(0xEBC39A, 0xDCAA7C))
    t.add(sheet((-HALF_X, -HALF_Z), (HALF_X, HALF_Z), (22, 18), PLANKS), material=floor)
    mint, cream = 0xD5EDEA, 0xFFF1E4
    windows = [(x, 1.08, .62, 3.6) for x in (-2.8, 0, 2.8)]
    exit_ = [(1.2, 1.1, .0, 3.0)]
    back, left, right, front = (turn(0, a) for a in (0, 90, -90, 180))
    wide, deep = 2 * HALF_X, 2 * HALF_Z
    t.add(wall(wide, HEIGHT, windows), wall_colour(mint, wide), "soft", (0, 0, -HALF_Z), back, bare=True)
    t.add(wall(deep, HEIGHT, exit_), wall_colour(cream, deep), "soft", (-HALF_X, 0, 0), left, bare=True)
    t.add(wall(deep, HEIGHT), wall_colour(cream, deep), "soft", (HALF_X, 0, 0), right, bare=True)
    t.add(wall(wide, HEIGHT), wall_colour(mint, wide), "soft", (0, 0, HALF_Z), front, bare=True)
    # The ceiling is seen from below, but takes the light that falls on top: white paint in a sunny room.
    ceiling = sheet((-HALF_X, -HALF_Z), (HALF_X, HALF_Z), (14, 12), 1, -1)
    t.add(ceiling, 0xEADFD6, "soft", (0, HEIGHT, 0), bare=True)
    t.parts[-1][0].normals[:] = (0, 1, 0)

    def trim(y, section, colour=WHITE):
        """Around the whole room, open where the door is."""
        corners = [(-HALF_X, -HALF_Z), (HALF_X, -HALF_Z), (HALF_X, HALF_Z), (-HALF_X, HALF_Z)]
        runs = [(corners[0], corners[1]), (corners[1], corners[2]), (corners[2], corners[3])]
        if y < 1:
            runs += [(corners[3], (-HALF_X, -exit_[0][0] + 1.3)), ((-HALF_X, -exit_[0][0] - 1.3), corners[0])]
        else:
            runs += [(corners[3], corners[0])]
        for (ax, az), (bx, bz) in runs:
            way = unit(np.array((bx - ax, 0, bz - az)))
            inwards = np.array((-way[2], 0, way[0]))
            strip = sweep([(0, 0), (np.hypot(bx - ax, bz - az), 0)], section)
            # Only what can be seen from the room, for cameras behind the wall.
            way_of = strip.normals[strip.faces].sum(1)
            strip.faces = strip.faces[(way_of[:, 2] > -.5) & ((way_of[:, 1] < 1.5) | (y < 1))]
            t.add(strip, colour, "paint", (ax, y, az), np.stack([way, (0, 1, 0), inwards], 1))

    trim(.0, [(-.2, 0), (-.2, .045, .02), (0, .05, 0), (0, 0)])
    trim(HEIGHT, [(0, 0), (0, .14, 0), (.06, .13, .03), (.16, .03, .03), (.16, 0)])
    for x, half, sill, top in windows:
        window(t, (x, sill, -HALF_Z), back, half, top - sill)
    x, half, _, top = exit_[0]
    frame = [(-.02, -.3), (0, -.3), (.2, -.3), (.2, .12, .06), (-.02, .12, .06)]
    t.add(sweep(arch_line(half, top, ARCH), frame), CORAL, "paint", (-HALF_X, 0, -x), left)
    t.add(box((half + .25, .03, .32), .02), CREAM, "paint", (-HALF_X - .1, .0, -x), left)
    t.collider((-HALF_X, -.5, -HALF_Z), (HALF_X, 0, HALF_Z))
    t.collider((-HALF_X, 0, -HALF_Z - .5), (HALF_X, HEIGHT, -HALF_Z)).collider(
        (-HALF_X, 0, HALF_Z), (HALF_X, HEIGHT, HALF_Z + .5)
    )
    t.collider((HALF_X, 0, -HALF_Z), (HALF_X + .5, HEIGHT, HALF_Z)).collider(
        (-HALF_X - .5, 0, -HALF_Z), (-HALF_X, HEIGHT, HALF_Z)
    )
    t.collider((-HALF_X, HEIGHT, -HALF_Z), (HALF_X, HEIGHT + .5, HALF_Z))
    return t


LEAVES = ((0x4FBF8B, 0x9BE6A8), (0x5CC98B, 0xB2ECB4), (0x4FBF8B, 0x9BE6A8), (0xF5A0B2, 0xFFDAE0), (0x5FC79A, 0xA8E8B8))


def groves(t, ground, count, near, far, size, seed):
    """Trees in small groups, all around."""
    random = np.random.RandomState(seed)
    for i in range(count):
        a, r = i * 2.39996, near + (far - near) * random.rand()
        for k in range(1 + i % 3):
            x, z = np.cos(a) * r + k * 2.4 * random.rand() + k, np.sin(a) * r + 2.5 * k * (random.rand() - .5)
            far_tree(
                t, (x, ground.height(x, z) - .25, z), size * (.8 + .5 * random.rand()), *LEAVES[(i + k // 2) % 5]
            )


def garden():
    """The land around a room, as its windows show it: the room stands on a hill."""
    t = Thing("garden", floor=False)
    t.sectors = 6
    meadow = land(t, 11, 75, 3, 1.3, 0x98E2A8, 0x93D9BC, hole=4.5, drop=6)
    t.parts[0][0].points[:, 1] -= .25
    ground = Hills(
        t,
        meadow,
        [
            (-17, -62, -4, 24, 9, 12, 0x86D9A8),
            (20, -66, -4, 26, 11, 12, 0x7CCFB0),
            (0, -82, -5, 34, 15.5, 10, 0xA6D8D8),
            (-66, -14, -4, 12, 10, 26, 0x86D9A8),
            (-74, 16, -4, 12, 13, 28, 0x7CCFB0),
        ],
    )
    groves(t, ground, 30, 22, 60, 1.25, 4)
    for x, z, yaw, size, colour in (
        (-12, -56, 12, 2.0, CORAL),
        (16, -58, -18, 2.0, 0xFFC03A),
        (-60, -8, 80, 2.0, 0x2FA79B),
    ):
        x, y, z = on_crest(ground, x, z, yaw, 1.1 * size)
        place(t, door("", colour), (x, y - .1, z), yaw, size)
    for x, z, yaw, wall_, roof in (
        (3.8, -35, -10, 0xFFEFDD, CORAL),
        (-5.8, -32, 18, 0xE4EEFF, 0x5A7BE0),
        (-33, -1, 90, 0xFFEFDD, CORAL),
    ):
        place(t, house("", wall_, roof, True), (x, ground.height(x, z) - .35, z), yaw, 1.2)
    for x, z, size in ((-15, -6.5, 1.15), (-17.5, 2.5, 1.25), (-13, 7, 1.1)):
        place(t, tree("", *LEAVES[int(z) % 5]), (x, ground.height(x, z) - .35, z), x * 30, size)
    for i in range(6):  # stepping stones from the door down the hill
        x = -7.7 - i * 1.25
        t.add(
            disc(.5, .05, .04, 14),
            0xF8E6D6,
            "soft",
            (x, ground.height(x, 0) - .24, -1.2 + .3 * np.sin(i * 1.8)),
            bare=True,
        )
    for x, y, z, size, colour in (
        (-4.2, 7.6, -50, 1.5, CORAL),
        (9.5, 9.0, -56, 1.5, 0x47BFAE),
        (-50, 9, -12, 1.7, 0xFFC03A),
    ):
        place(t, balloon("", colour), (x, y, z), 15, size)
    for x, y, z, size in ((3, 12.2, -72, 2.8), (-17, 13, -70, 3), (20, 14.5, -72, 2.6), (-68, 15, 4, 3)):
        place(t, cloud(fineness=5), (x, y, z), 90 if x < -30 else 0, size)
    for x, z, size in (
        (-4.6, -7.6, 1.2),
        (-1.5, -7.1, .95),
        (1.6, -7.5, 1.1),
        (4.4, -7.2, 1.0),
        (-9.6, 1.6, 1.2),
        (-9.4, -4.4, 1.1),
        (-11.5, -6.2, 1.4),
        (-12.5, 3.4, 1.3),
    ):
        place(t, bush("", (0xFFB7C8, 0xFFE08A, WHITE)[int(size * 10) % 3], 5), (x, -.28, z), x * 40, size)
    return t


def square():
    """A round place in the meadows, 18 m wide, with paths to three doors."""
    t = Thing("square", floor=False)
    t.sectors = 8
    meadow = land(t, 25, 90, 7, 2.1, 0x98E2A8, 0x8FD9B4, 26, 84)
    form, shade, _, own = t.parts[0]
    form.points[:, 1] -= .04
    form.uv = form.points[:, [0, 2]] / 9
    t.parts[0] = (form, shade, Material("grass", rough=.8, picture=mottled()), own)
    greens = (0x86D9A0, 0x7CCFB0, 0x92DCAE)
    hills = []
    for i in range(9):
        a = np.radians(i * 40 + 8)
        r, wide, high = 58 + 7 * (i % 2), 19 + 3 * (i % 3), 10.5 + 2.5 * (i * 2 % 3)
        hills.append((np.sin(a) * r, np.cos(a) * r, -1.5, wide, high, 15, greens[i % 3]))
    for i in range(7):
        a = np.radians(i * 51 + 30)
        hills.append((np.sin(a) * 88, np.cos(a) * 88, -4, 27, 21 + 3 * (i % 2), 25, 0xA6D8D8))
    ground = Hills(t, meadow, hills)
    stones = Material("paving", rough=.8, picture=paving(0xF2D6BE, 0xE6BC9E))
    radius = 11.6
    a = np.linspace(0, 2 * np.pi, 73)[:-1]
    rings = [0, 2.2, 4.2, 6.4, 8.6, radius]
    p = np.concatenate([np.stack([np.cos(a) * r, 0 * a, np.sin(a) * r], 1) for r in rings])
    t.add(
        Form(p, np.tile((0, 1.0, 0), (len(p), 1)), grid(len(rings), 72, True), p[:, [0, 2]] / 4.4),
        material=stones,
        at=(0, .03, 0),
        bare=True,
    )
    t.add(
        lathe([(radius + .42, -.05), (radius + .38, .07, .03), (radius, .07, .02), (radius - .05, .03)], 72),
        0xF8E6D6,
        bare=True,
    )
    t.add(lathe([(3.03, .03), (3.0, .045, .01), (2.58, .045, .01), (2.55, .03)], 56), 0xFFAF9A, bare=True)
    t.add(lathe([(7.57, .03), (7.55, .04, .01), (7.32, .04, .01), (7.3, .03)], 64), 0x8FD6CB, bare=True)
    for angle, end in ((0, 17.5), (52, 17.0), (-52, 17.0), (180, 24)):
        way = turn(0, 180 + angle)
        t.add(
            sheet((-1.25, radius + .2), (1.25, end), (1, 3), 4.4),
            material=stones,
            at=(0, .015, 0),
            turned=way,
            bare=True,
        )
        half = (end - radius - .3) / 2
        for x in (-1.3, 1.3):
            t.add(
                box((.09, .06, half), .04, cell=9),
                0xF8E6D6,
                at=way @ np.array((x, .01, (end + radius + .3) / 2)),
                turned=way,
                bare=True,
            )
    groves(t, ground, 44, 30, 72, 1.5, 11)
    for i, (x, z, colour) in enumerate(
        (
            (-22, -52, 0xFFC03A),
            (17, -54, 0x2FA79B),
            (56, -16, CORAL),
            (-57, 8, 0x8C7BF0),
            (14, 56, 0x2FA79B),
            (-36, 44, CORAL),
        )
    ):
        yaw = np.degrees(np.arctan2(-x, -z))
        x, y, z = on_crest(ground, x, z, yaw, 1.1 * 2.6)
        place(t, door("", colour), (x, y - .1, z), yaw, 2.6)
    for x, z, wall_, roof in (
        (-6, -34, 0xFFEFDD, CORAL),
        (9, -36, 0xE4EEFF, 0x5A7BE0),
        (-33, -17, 0xFFF6DC, 0x2FA79B),
        (34, 4, 0xFFEFDD, CORAL),
        (-28, 24, 0xFFE6EC, 0x8C7BF0),
        (22, 33, 0xFFF6DC, 0xFFB03A),
        (31, -24, 0xFFE6EC, 0x2FA79B),
    ):
        place(t, house("", wall_, roof, True), (x, ground.height(x, z) - .25, z), np.degrees(np.arctan2(-x, -z)), 1.9)
    t.collider((-40, -1, -40), (40, .03, 40))
    for i in range(12):  # nobody walks into the hills
        a = np.radians(i * 30)
        middle = np.array((np.sin(a) * 25.5, 3, np.cos(a) * 25.5))
        t.fences.append((middle, np.array((14.0, 8, 1)), (0, np.sin(a / 2), 0, np.cos(a / 2))))
    return t



def corner():
    """A piece of a square with hills behind it, for a tilted stage that is seen without perspective."""
    t = Thing("corner", floor=False)
    radius, ahead = 4.2, -2.3
    a = np.linspace(0, 2 * np.pi, 73)[:-1]
    p = np.concatenate([np.stack([np.cos(a) * r, 0 * a, np.sin(a) * r], 1) for r in (0, 1.4, 2.8, radius)])
    t.add(
        Form(p, np.tile((0, 1.0, 0), (len(p), 1)), grid(4, 72, True), p[:, [0, 2]] / 1.6),
        material=Material("paving", rough=.8, picture=paving(0xF2D6BE, 0xE6BC9E)),
        at=(0, 0, ahead),
        bare=True,
    )
    rim = [(radius + .12, -.05), (radius + .1, .03, .015), (radius, .03, .01), (radius - .02, 0)]
    t.add(lathe(rim, 72), 0xF8E6D6, at=(0, 0, ahead), bare=True)
    for x, y, z, wide, high, colour in (
        (0, -1.3, 2.6, 3.4, 1.5, 0x98E2A8),
        (1.5, -1.0, 3.6, 2.0, 1.75, 0x7FD9A4),
        (-1.4, -1.0, 4.6, 2.3, 1.5, 0xA6DCD8),
    ):
        t.add(ball((wide, high, 1), 9), colour, at=(x, y, z), bare=True)
    return t


ALL = (room, garden, square, corner)
