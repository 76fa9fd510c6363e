"""What people give, win and play with. Every function gives a Thing."""
import numpy as np

from forms import Form, ball, bow, box, disc, grid, join, lathe, profile, ring, slab, tube, turn, unit
from furniture import CORAL, CREAM, LAGOON, NAVY, SUN, WHITE
from thing import Material, Thing, blend


def gift(name="gift", colour=CORAL, ribbon=0xFFE08A):
    t = Thing(name)
    main, r = Material("main", colour, .5), ribbon
    t.add(box((.62, .47, .62), .08), WHITE, main, (0, .47, 0))
    t.add(box((.69, .13, .69), .06), WHITE, Material("main_light", blend(colour, WHITE, .1), .5), (0, 1.04, 0))
    for turned in (turn(), turn(0, 90)):
        t.add(box((.12, .455, .635), .015), r, "shiny", (0, .47, 0), turned)
        t.add(box((.125, .14, .705), .03), r, "shiny", (0, 1.045, 0), turned)
    for side in (-1, 1):
        a = np.linspace(0, 2 * np.pi, 15)[:-1]
        loop = np.stack([side * (.30 - .28 * np.cos(a)), 1.40 + .16 * np.sin(a) + .08 * (1 - np.cos(a)), 0 * a], 1)
        band = tube(loop, .055, 6, True)
        band.points[:, 2] *= 2.3
        band.normals = unit(band.normals * (1, 1, 1 / 2.3))
        t.add(band, r, "shiny")
        t.add(
            tube(
                [(side * .05, 1.24, .08), (side * .2, 1.215, .28), (side * .30, 1.215, .46)],
                (.05, .06, .07),
                8,
            ),
            r,
            "shiny",
        )
    t.add(ball((.13, .13, .15), 3), r, "shiny", (0, 1.30, .02))
    return t.collider((-.62, 0, -.62), (.62, 1.17, .62))


def car():
    """Its wheels are parts of it; a car to drive has some that turn."""
    t = Thing("car")
    main = Material("main", 0xFFC83D, .3)
    t.add(box((.42, .17, .80), .15, 2), WHITE, main, (0, .35, 0))
    t.add(ball((.40, .18, .46), 5), WHITE, main, (0, .41, .33))
    t.add(ball((.33, .26, .41), 5), 0x9AD8FF, "shiny", (0, .56, -.08))
    t.add(ball((.285, .165, .335), 5), WHITE, main, (0, .68, -.10))
    for x in (-1, 1):
        for z in (-.5, .5):
            t.add(disc(.21, .09, .06, 20, 1), 0x2B2A45, "soft", (x * .42, .21, z), turn(0, 0, 90))
            t.add(disc(.10, .03, .02, 10), 0xF2F2FA, "shiny", (x * .50, .21, z), turn(0, 0, 90))
        t.add(ball((.075, .075, .05), 2), WHITE, "shiny", (x * .24, .40, .775))
        t.add(ball((.06, .045, .04), 2), 0xF2506E, "shiny", (x * .26, .42, -.785))
    t.add(box((.30, .035, .04), .03), 0xF2F2FA, "shiny", (0, .25, .81))
    return t.collider((-.5, 0, -.82), (.5, .8, .84))


def rocket():
    t = Thing("rocket")
    red = 0xFF6F7D
    curve = lambda y: .42 * max(0, 1 - ((y - 1.15) / .95) ** 2) ** .5
    low = [(curve(y), y) for y in np.linspace(.36, 1.55, 9)]
    high = [(curve(y), y) for y in 2.1 - .55 * np.linspace(1, 0, 9) ** 2]
    t.add(lathe(bow(low), 24), 0xF7F7FF, "shiny")
    t.add(lathe(bow(high), 24), red, "shiny")
    t.add(lathe([(0, .2), (.2, .2, .03), (.15, .4)], 16), NAVY, "shiny")
    t.add(ring(.16, .045, 20, 8), red, "shiny", (0, 1.3, .40), turn(90))
    t.add(ball((.15, .15, .04), 3), 0x7FD4FF, "shiny", (0, 1.3, .40))
    for i in range(3):
        a = np.radians(i * 120 + 90)
        way = np.array([np.cos(a), 0, np.sin(a)])
        t.add(
            tube(
                [way * .33 + (0, .66, 0), way * .48 + (0, .42, 0), way * .58 + (0, .08, 0)], (.12, .1, .07), 8
            ),
            red,
            "shiny",
        )
    return t.collider((-.45, 0, -.45), (.45, 2, .45))


def star_line(radius, inner=.55, round_=.14):
    """A star with soft points."""
    points = []
    for i in range(10):
        a, r = np.pi / 2 + i * np.pi / 5, radius * (1 if i % 2 == 0 else inner)
        points.append((np.cos(a) * r, np.sin(a) * r, round_ * radius if i % 2 == 0 else round_ * radius * .6))
    return profile(points, 2, True)[0]


def star():
    t = Thing("star", floor=False)
    return t.add(slab(star_line(.45), .09, .06, 3, .04), SUN, "shiny")


def heart():
    a = np.linspace(0, 2 * np.pi, 41)[:-1]
    line = np.stack(
        [.5 * np.sin(a) ** 3, .42 * np.cos(a) - .16 * np.cos(2 * a) - .06 * np.cos(3 * a) - .02 * np.cos(4 * a)], 1
    )
    t = Thing("heart", floor=False)
    # Rings that shrink towards the middle don't cross at the tip, as those of a slab would.
    rounds, forms = np.linspace(0, np.pi / 2, 7), []
    for side in (-1, 1):
        rings = [
            np.concatenate([line * (.34 + .66 * np.cos(v)), np.full((40, 1), side * .22 * np.sin(v))], 1)
            for v in rounds
        ]
        p = np.concatenate(rings + [np.array([(0, .02, side * .232)])])
        faces = np.concatenate([grid(7, 40, True), [(240 + i, 240 + (i + 1) % 40, 280) for i in range(40)]])
        after = np.roll(line, -1, 0) - np.roll(line, 1, 0)
        out = unit(np.stack([after[:, 1], -after[:, 0]], 1))
        out = -out if (out * line).sum() < 0 else out
        n = [np.concatenate([out * np.cos(v), np.full((40, 1), side * np.sin(v) * 1.2)], 1) for v in rounds]
        forms.append(Form(p, unit(np.concatenate(n + [np.array([(0, 0, side)])])), faces))
    return t.add(join(forms), 0xFF5F7A, "shiny")


def coin():
    t = Thing("coin", floor=False)
    gold, pale = 0xFFC02E, 0xFFDB6E
    for side in (0, 180):
        t.add(
            lathe([(.62, 0), (.62, .11, .05), (.50, .11, .03), (.48, .07)], 32),
            gold,
            "shiny",
            turned=turn(0, side) @ turn(90),
        )
        t.add(lathe([(.49, .07), (0, .07)], 32), pale, "shiny", turned=turn(0, side) @ turn(90))
        t.add(slab(star_line(.33), .05, .03), 0xF29A18, "shiny", (0, 0, .06 if side == 0 else -.06))
    return t


def diamond():
    t = Thing("diamond", floor=False)
    a = np.linspace(0, 2 * np.pi, 9)[:-1] + np.pi / 8
    top, girdle = np.stack([np.cos(a) * .42, 0 * a + .28, np.sin(a) * .42], 1), np.stack(
        [np.cos(a) * .72, 0 * a, np.sin(a) * .72], 1
    )
    foot = np.array((0, -.62, 0))
    sides = [(top[i], top[(i + 1) % 8], np.array((0, .28, 0))) for i in range(8)]
    for i in range(8):
        j = (i + 1) % 8
        sides += [(top[i], girdle[i], girdle[j]), (top[i], girdle[j], top[j]), (girdle[i], foot, girdle[j])]
    for k, (p, q, r) in enumerate(sides):
        n = unit(np.cross(q - p, r - p))
        n = n if n @ (p + q + r + (0, .1, 0)) > 0 else -n
        bright = .5 + .5 * n[1]
        colour = blend(0x1F62DC, 0x9AD4FF, np.clip(bright + .12 * ((k * 5) % 3 - 1), 0, 1))
        t.add(Form(np.array([p, q, r]), np.tile(n, (3, 1)), [(0, 1, 2)]), colour, "shiny", bare=True)
    return t


def trophy():
    t = Thing("trophy")
    gold = 0xFFC030
    t.add(lathe([(0, .01), (.40, .01, .05), (.40, .23, .05), (0, .23)], 24), 0x39407A)
    t.add(
        lathe(
            [
                (.3, .23),
                (.3, .31, .04),
                (.1, .36, .06),
                (.10, .66, .08),
                (.28, .82, .1),
                (.50, 1.36),
                (.50, 1.42, .02),
                (.44, 1.42, .02),
                (.26, .95),
                (0, .9),
            ],
            28,
        ),
        gold,
        "shiny",
    )
    for side in (-1, 1):
        t.add(ring(.2, .05, 18, 8), gold, "shiny", (side * .50, 1.14, 0), turn(90))
    return t.add(slab(star_line(.18), .04, .02), 0xFFF3CF, "shiny", (0, 1.13, .42), turn(20))


def rose():
    t = Thing("rose")
    t.add(tube([(0, .03, 0), (.02, .6, 0), (0, 1.3, 0)], (.035, .038, .045), 8), 0x36A877, "leaves")
    for side, y in ((1, .62), (-1, .42)):
        t.add(ball((.19, .045, .1), 3), 0x36A877, "leaves", (side * .18, y + .05, 0), turn(0, 0, side * 28))
    t.add(ball(.2, 4), 0xFF7F95, "soft", (0, 1.5, 0))
    for i in range(5):
        a = i * 1.2566 + .3
        t.add(
            ball((.20, .235, .11), 4),
            0xF2506E,
            "soft",
            (np.cos(a) * .17, 1.46, np.sin(a) * .17),
            turn(-10, 90 - np.degrees(a)),
        )
    return t

ALL = (
    gift,
    lambda: gift("gift_teal", LAGOON, CREAM),
    car,
    rocket,
    star,
    heart,
    coin,
    diamond,
    trophy,
    rose,
)
