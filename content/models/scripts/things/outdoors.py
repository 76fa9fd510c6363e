"""What stands, hangs and flies outdoors. Every function gives a Thing."""
import numpy as np

from forms import (Form, arch_line, arch_plate, ball, bow, box, cluster, disc, lathe, plate, ring, slab, sweep, tube,
                   turn, unit)
from furniture import BLUE, CORAL, CREAM, LAGOON, NAVY, SUN, WHITE, WOOD, cake, cup, green
from thing import Material, Thing, blend, display, light

WARM = Material("glow_warm", glow=0xFFE3A0)
WATER = Material("water", 0x6FC8F0, .08, alpha=.72)


def fade(low, high, rows=32):
    """A picture whose colour changes from its foot to its top."""
    t = np.linspace(1, 0, rows)[:, None, None]
    return np.repeat(display(light(low) * (1 - t) + light(high) * t), 4, 1)


def tree(name="tree", dark=0x4FBF8B, bright=0x8CDD9C):
    t = Thing(name, reach=1.2)
    trunk = lambda p, n: blend(0x84553F, 0xA87656, 0) + (light(0xA87656) - light(0x84553F)) * np.clip(
        p[:, 1:2] / 1.5, 0, 1
    )
    t.add(
        tube([(0, -.05, 0), (.01, .25, 0), (.03, .8, 0), (.05, 1.6, 0)], (.21, .15, .12, .10), 10),
        trunk,
        "soft",
    )
    t.add(tube([(.03, .95, 0), (.22, 1.22, .04), (.5, 1.65, .1)], (.075, .06, .05), 8), trunk, "soft")
    crown = [
        (0, 2.1, 0, .72),
        (.62, 1.85, .12, .46),
        (-.60, 1.82, .1, .50),
        (.25, 2.55, -.05, .50),
        (-.3, 2.45, .15, .46),
        (.1, 1.75, .45, .42),
        (.0, 1.8, -.45, .45),
    ]
    t.add(cluster(crown, .13, 9, (0, 2.1, 0)), green(dark, bright, 1.5, 2.9), "leaves")
    return t.collider((-.18, 0, -.18), (.18, 2, .18))


def pine():
    t = Thing("pine", reach=1.0)
    t.add(disc(.11, .25, .02, 10), 0x8A5F48, at=(0, .2, 0))
    for y, h, low, high in ((.75, .40, .66, .2), (1.3, .36, .5, .14), (1.8, .36, .36, .02)):
        form = lathe(
            [(.1, y - h + .08), (low, y - h, .07), (high, y + h, .02 if high > .05 else 0), (0, y + h + .01)], 18
        )
        t.add(form, green(0x2F9078, 0x5CC9A0, y - h, y + h), "leaves")
    return t.collider((-.2, 0, -.2), (.2, 2, .2))


def bush(name="bush", flowers=0xFFB7C8, fineness=6):
    t = Thing(name)
    body = cluster(
        [
            (0, .20, 0, .36),
            (.34, .15, .05, .27),
            (-.33, .16, .04, .28),
            (.05, .14, .2, .26),
            (-.05, .14, -.2, .26),
        ],
        .08,
        fineness,
        (0, .12, 0),
        0,
    )
    t.add(body, green(0x45B27F, 0x86DE9E, 0, .55), "leaves")
    if flowers:
        for i, p in enumerate(
            (
                (.05, .47, .24),
                (-.22, .39, .24),
                (.32, .34, .22),
                (-.47, .27, .20),
                (.17, .25, .42),
                (-.1, .47, -.22),
                (.25, .37, -.24),
                (-.36, .36, -.16),
                (.5, .24, -.06),
                (-.08, .28, .42),
            )
        ):
            t.add(ball(.045 + .012 * (i % 2), 1), flowers, "soft", p)
    return t.collider((-.45, 0, -.35), (.45, .5, .35))


def cloud(name="cloud", wide=1., fineness=8):
    t = Thing(name, floor=False, reach=.9, shade=(.80, .76, .92), strength=.7)
    balls = [
        (0, 0, 0, .5),
        (.55, -.08, .05, .38),
        (-.55, -.10, 0, .36),
        (.95 * wide, -.2, 0, .25),
        (-.92 * wide, -.2, 0, .23),
        (.2, .25, -.05, .36),
        (-.2, -.1, .2, .3),
        (.3, -.12, -.2, .3),
    ]
    colour = lambda p, n: blend(0xE9DDF6, 0xFFFFFF, .5 + .5 * np.clip(n[:, 1:2] + .6, 0, 1))
    return t.add(cluster(balls, .12, fineness, (0, 0, 0), -.32), colour, "soft")


def balloon(name="balloon", colour=CORAL):
    """A hot-air balloon; its origin is the middle of its envelope."""
    t = Thing(name, floor=False, reach=1.5)
    a = np.linspace(-1.28, 1.5708, 12)
    line = [(np.cos(v) * (1 if v > 0 else 1 - .06 * v * v), np.sin(v) * (1 if v > 0 else 1.22)) for v in a]
    main = Material("main", colour, .6)
    for i in range(12):
        gore = lathe(bow(line), 3, 1, i * 30, i * 30 + 30)
        t.add(gore, WHITE if i % 2 else 0xFFF8EE, main if i % 2 else "paint")
    r, y = line[0]
    t.add(ring(r, .035, 18, 6), 0xFFF0DC, at=(0, y, 0))
    t.add(box((.24, .17, .24), .05), 0xB57B52, at=(0, -1.85, 0))
    t.add(box((.26, .03, .26), .03), 0x8F5B3C, at=(0, -1.68, 0))
    for x in (-1, 1):
        for z in (-1, 1):
            t.add(tube([(x * .21, -1.68, z * .21), (x * r * .68, y, z * r * .68)], .011, 5, caps=1), 0x8F5B3C)
    return t


def lantern():
    """A paper lantern that hangs or floats; its origin is its middle."""
    t = Thing("lantern", floor=False)
    glow = Material("glow_lantern", glow=0xFFFFFF, picture=fade(0xFFB45A, 0xFFEDB4), clamp=True)
    t.add(
        lathe(bow([(np.cos(v) * .2, np.sin(v) * .215) for v in np.linspace(-1.2, 1.2, 11)]), 20),
        material=glow,
        bare=True,
    )
    for y in (-.2, .2):
        t.add(disc(.082, .024, .015, 14), 0x3A3668, at=(0, y, 0), bare=True)
    for y in (-.085, 0, .085):
        t.add(ring((.04 - (y / 1.075) ** 2) ** .5 + .001, .0045, 18, 3), 0xF0A548, at=(0, y, 0), bare=True)
    t.add(ring(.035, .009, 10, 5), 0x3A3668, at=(0, .255, 0), turned=turn(90), bare=True)
    return t


def lamp_post():
    t = Thing("lamp_post")
    h = 2.3
    t.add(
        lathe(
            [
                (0, 0),
                (.16, 0, .02),
                (.15, .1, .04),
                (.065, .16, .04),
                (.045, .5),
                (.035, h - .05),
                (.12, h, .02),
                (.1, h + .05, .02),
            ],
            14,
        ),
        NAVY,
        "shiny",
    )
    t.add(ball(.19, 5), material=WARM, at=(0, h + .2, 0), bare=True)
    t.add(lathe([(.13, h + .33), (.07, h + .40, .02), (0, h + .42)], 14), NAVY, "shiny")
    return t.collider((-.14, 0, -.14), (.14, h, .14))


def mast():
    """Holds strings of bulbs over people's heads."""
    t = Thing("mast")
    h = 4.4
    t.add(
        lathe(
            [
                (0, 0),
                (.17, 0, .02),
                (.16, .12, .04),
                (.07, .2, .05),
                (.055, .6),
                (.042, h - .1),
                (.07, h, .02),
                (0, h + .04),
            ],
            12,
        ),
        NAVY,
        "shiny",
    )
    t.add(tube([(0, h - .75, 0), (0, h - .6, .22), (0, h - .72, .42)], (.022, .02, .018), 6), NAVY, "shiny")
    t.add(lathe([(.17, h - 1.0), (.12, h - .84, .05), (.03, h - .76)], 14), NAVY, "shiny", (0, 0, .42))
    t.add(ball(.12, 4), material=WARM, at=(0, h - 1.0, .42), bare=True)
    return t.collider((-.14, 0, -.14), (.14, h, .14))


def bench():
    t = Thing("bench")
    main = Material("main", CORAL, .65)
    for z in (-.14, .03, .20):
        t.add(box((.85, .035, .075), .03), WHITE, main, (0, .46, z))
    for y in (.66, .84):
        t.add(box((.85, .075, .03), .028), WHITE, main, (0, y, -.27 - (y - .66) * .25), turn(-12))
    for x in (-.68, .68):
        t.add(tube([(x, .02, .22), (x, .38, .2)], .035), NAVY, "shiny")
        t.add(tube([(x, .02, -.26), (x, .40, -.2), (x, .9, -.36)], .035), NAVY, "shiny")
        t.add(tube([(x, .41, -.2), (x, .41, .2)], .03), NAVY, "shiny")
    return t.collider((-.85, 0, -.3), (.85, .5, .28)).collider((-.85, .5, -.38), (.85, .95, -.2))


def stall(name="stall", colour=CORAL, counter=0x2FA79B):
    """A small shop with a striped roof; people stand at its front, +z."""
    t = Thing(name)
    main = Material("main", counter, .65)
    t.add(box((1.25, .52, .42), .06), WHITE, main, (0, .54, .1))
    for x in np.linspace(-1.05, 1.05, 7):
        t.add(box((.135, .40, .02), .01, 0), WHITE, main, (x * .98, .54, .52))
    t.add(box((1.38, .05, .54), .04), WOOD, at=(0, 1.1, .12))
    t.add(box((1.28, .04, .9), .02), 0xF3D9BE, at=(0, .02, -.35))
    for x in (-1.2, 1.2):
        t.add(tube([(x, .02, -1.05), (x, 2.75, -1.05)], .045), 0xFFF8F0)
        t.add(tube([(x, 1.05, .35), (x, 2.42, .35)], .045), 0xFFF8F0)
    t.add(box((1.2, .95, .03), .02), 0xFFF0DE, at=(0, 1.1, -1.05))
    t.add(box((1.0, .03, .14), .02), WOOD, at=(0, 1.45, -.9))
    for i, x in enumerate((-.8, -.5, -.2, .15, .5, .8)):
        jar = lathe([(0, 0), (.09, 0, .02), (.09, .2, .04), (.05, .24)], 12)
        t.add(jar, (0xFF9DB0, SUN, 0x8FE0C8, 0x8FB4FF, CORAL, 0xC9B6FF)[i], "shiny", (x, 1.48, -.9))
    count, width = 9, 2.9
    w = width / count
    colours = (colour, 0xFFFDF8)
    for i in range(count):
        x = -width / 2 + (i + .5) * w
        # Cloth over a frame: a slope that ends in a round tab. Depth and height.
        line = [(-1.25, 2.86), (-.4, 2.72), (.75, 2.42), (.80, 2.40)]
        p = np.array([(x + side * w / 2, y, z) for z, y in line for side in (-1, 1)])
        n = np.tile(unit(np.array((0, 1, .26))), (len(p), 1))
        faces = [
            f for k in range(len(line) - 1) for f in ((2 * k, 2 * k + 1, 2 * k + 3), (2 * k, 2 * k + 3, 2 * k + 2))
        ]
        t.add(Form(p, n, faces), colours[i % 2], "soft")
        t.add(Form(p - (0, .02, 0), -n, faces), blend(colours[i % 2], 0xB08A90, .35), "soft")
        b = np.linspace(0, np.pi, 6)
        tab = np.concatenate([[(w / 2, 0)], np.stack([np.cos(b) * w / 2, -.10 - np.sin(b) * .12], 1), [(-w / 2, 0)]])
        t.add(slab(tab, .012, .006, 0), colours[i % 2], "soft", (x, 2.41, .80))
    return t.collider((-1.35, 0, -.4), (1.35, 1.15, .64)).collider((-1.25, 0, -1.1), (1.25, 2.7, -1.0))


def cafe():
    t = stall("stall_cafe")
    t.take(cake(), (-.75, 1.15, .15), scale=1.0)
    cup(t, (.05, 1.15, .25), SUN)
    cup(t, (.42, 1.15, .15), WHITE)
    cup(t, (.8, 1.15, .28), 0x8FE0C8)
    return t


def flowers():
    t = stall("stall_flowers", 0x47BFAE, 0xFFC84A)
    for i, x in enumerate((-.95, -.55, -.12, .32, .72, 1.05)):
        small = Thing("")
        small.add(
            lathe([(0, 0), (.1, 0, .02), (.14, .22, .01), (.12, .22), (.11, .18)], 12),
            (WHITE, CORAL, 0x8FB4FF)[i % 3],
        )
        for k in range(6):
            a = k * 2.4 + i
            r = .03 + .075 * (k / 6) ** .5
            p = np.array((np.cos(a) * r * 1.6, .42 + .05 * (k % 3), np.sin(a) * r * 1.6))
            small.add(
                tube([(np.cos(a) * r * .5, .15, np.sin(a) * r * .5), p], .009, 3, caps=0),
                0x36A877,
                "leaves",
                bare=True,
            )
            small.add(
                ball((.066, .055, .066), 1),
                (0xF2506E, 0xFFC84A, 0xB79CF5, 0xFF9DB0, WHITE, CORAL)[(i + k // 3) % 6],
                "soft",
                p,
            )
        t.take(small, (x, 1.15, .18 + .12 * (i % 2)))
    return t


def fountain():
    t = Thing("fountain", reach=1.0)
    stone = 0xF6E7DC
    t.add(
        lathe(
            [
                (1.95, 0),
                (2.05, 0, .04),
                (2.05, .12, .04),
                (1.85, .15, .03),
                (1.83, .42, .03),
                (1.95, .46, .04),
                (1.95, .58, .05),
                (1.62, .58, .05),
                (1.62, .1),
            ],
            36,
            1,
        ),
        stone,
    )
    t.add(disc(1.65, .02, 0, 36), 0x8FC6E8, at=(0, .14, 0))
    t.add(
        lathe(
            [
                (.42, .12, 0),
                (.42, .3, .06),
                (.18, .44, .08),
                (.15, 1.05, .05),
                (.3, 1.15, .08),
                (.78, 1.32, .04),
                (.80, 1.42, .03),
                (.72, 1.42, .03),
                (.3, 1.25, .05),
                (0, 1.23),
            ],
            22,
            1,
        ),
        stone,
    )
    t.add(
        lathe(
            [
                (0, 1.2),
                (.11, 1.2, 0),
                (.09, 1.62, .03),
                (.22, 1.72, .04),
                (.40, 1.84, .03),
                (.40, 1.90, .02),
                (.35, 1.90, .02),
                (0, 1.8),
            ],
            16,
            1,
        ),
        stone,
    )
    for radius, y in ((1.63, .46), (.74, 1.385), (.36, 1.875)):
        t.add(disc(radius, .004, 0, 32), material=WATER, at=(0, y, 0), bare=True)
    drops = Material("water_drops", 0xDDF4FF, .1, alpha=.62)
    for count, start, end, top, foot in ((8, .34, .62, 1.93, 1.38), (12, .76, 1.28, 1.47, .46)):
        for i in range(count):
            a = 2 * np.pi * (i + .5) / count
            u = np.linspace(0, 1, 6)
            r, y = start + (end - start) * u, top + .12 * u - (top + .12 - foot) * u * u
            path = np.stack([np.cos(a) * r, y, np.sin(a) * r], 1)
            t.add(tube(path, np.linspace(.02, .042, 6), 5, caps=1), material=drops, bare=True)
            t.add(
                lathe([(.12, 0), (0, .035)], 8),
                material=drops,
                at=(path[-1][0], foot + .002, path[-1][2]),
                bare=True,
            )
    t.add(tube([(0, 1.86, 0), (0, 2.2, 0), (0, 2.32, 0)], (.05, .04, .06), 8), material=drops, bare=True)
    for x, z, wide, deep in ((0, 0, 2.0, .8), (0, 0, .8, 2.0), (0, 0, 1.5, 1.5)):
        t.collider((x - wide, 0, z - deep), (x + wide, .58, z + deep))
    return t.collider((-.4, .5, -.4), (.4, 1.9, .4))


def pond():
    """Water with stones around it and lilies on it."""
    t = Thing("pond", floor=False)
    a = np.linspace(0, 2 * np.pi, 33)[:-1]
    edge = np.stack([np.cos(a) * (1.5 + .14 * np.sin(2 * a + 1)), np.sin(a) * (1.05 + .10 * np.cos(3 * a))], 1)
    t.add(plate(edge).moved(turned=turn(-90)), 0x5FA8C8, at=(0, .015, 0))
    t.add(plate(edge).moved(turned=turn(-90)), material=WATER, at=(0, .06, 0), bare=True)
    for i in range(16):
        x, y = edge[i * 2]
        r = .17 + .05 * np.sin(i * 2.3)
        t.add(
            ball((r * 1.2, r * .62, r), 3),
            (0xE6E0EE, 0xD2CCE2, 0xF1EAF2)[i % 3],
            "soft",
            (x * 1.05, .04, -y * 1.05),
            turn(0, i * 47),
        )
    for x, z, r in ((-.5, .2, .2), (.35, -.3, .24), (.15, .35, .15)):
        t.add(
            lathe([(r, .075), (0, .08)], 16, 1, 20, 340), 0x4FBF8B, "leaves", (x, 0, z), turn(0, x * 400), bare=True
        )
    for i in range(7):
        k = i * 360 / 7
        t.add(
            ball((.035, .075, .03), 2),
            0xFF9DB0,
            "soft",
            (-.5 + .045 * np.sin(np.radians(k)), .13, .2 + .045 * np.cos(np.radians(k))),
            turn(32, k),
            bare=True,
        )
    t.add(ball(.03, 2), SUN, "soft", (-.5, .13, .2), bare=True)
    return t.collider((-1.5, 0, -.8), (1.5, .2, .8))


def door(name="door", colour=LAGOON, low=0xFFC29A, high=0xFFF3C9, width=.8, height=2.1):
    """A round door to somewhere bright."""
    t = Thing(name)
    section = [(-.01, -.16), (.2, -.16, .06), (.2, .16, .06), (-.01, .16, .04)]
    t.add(sweep(arch_line(width, height, 18), section), WHITE, Material("main", colour, .55))
    glow = Material("glow_" + name, glow=0xFFFFFF, picture=fade(low, high), clamp=True)
    t.add(arch_plate(width + .02, height + .02, 0, 12), material=glow, bare=True)
    t.add(
        arch_plate(width + .02, height + .02, 0, 12).moved(turned=turn(0, 180)),
        material=glow,
        at=(0, 0, -.01),
        bare=True,
    )
    t.add(box((width + .3, .03, .3), .025), CREAM, at=(0, .03, .04))
    return t.collider((-width - .2, 0, -.16), (-width, height, .16)).collider(
        (width, 0, -.16), (width + .2, height, .16)
    )


def stage():
    """A low round one, for whoever sings."""
    t = Thing("stage")
    t.add(lathe([(1.92, 0), (1.92, .14, .05), (0, .14)], 48, 2), 0xFFF8F0, bare=True)
    t.add(lathe([(1.62, .14), (1.61, .146), (1.5, .146), (1.49, .14)], 48, 1), CORAL, bare=True)
    return t.collider((-1.36, 0, -1.36), (1.36, .14, 1.36))


def planter():
    t = Thing("planter")
    t.add(box((1.9, .32, .38), .08), WHITE, Material("main", 0xFFFDF8, .6), (0, .32, 0))
    t.add(box((1.8, .02, .3), .01), 0x6B4636, at=(0, .63, 0))
    for i, x in enumerate((-1.25, -.2, .95)):
        t.take(bush("", (0xFFB7C8, 0xFFE08A, WHITE)[i], 5), (x, .58, 0), turn(0, i * 70), 1.05)
    return t.collider((-1.9, 0, -.38), (1.9, .95, .38))


def house(name="house", wall=0xFFEFDD, roof=CORAL, far=False):
    t = Thing(name, reach=1.0)
    w, h, d = 1.5, 1.5, 1.25
    main, steps = Material("main", wall, .85), 0 if far else 1
    t.add(box((w, h / 2 + .1, d), .06, steps, cell=9 if far else .5), WHITE, main, (0, h / 2, 0))
    for z in (-d + .02, d - .02):
        t.add(slab([(-w + .05, 0), (w - .05, 0), (0, 1.32)], .03, .015, 1), WHITE, main, (0, h + .05, z))
    for side in (-1, 1):
        t.add(
            box((1.15, .08, d + .28), .06, cell=9 if far else .5),
            roof,
            "soft",
            (side * .80, h + .62, 0),
            turn(0, 0, -side * 42),
        )
    t.add(box((.2, .5, .2), .04, steps), 0xFFFDF8, at=(.8, h + 1.05, -.4))
    section = (
        [(-.01, -.05), (.1, -.05), (.1, .07), (-.01, .07)]
        if far
        else [(-.01, -.05), (.1, -.05, .02), (.1, .07, .03), (-.01, .07, .02)]
    )
    t.add(sweep(arch_line(.42, 1.25, 8 if far else 12), section), SUN, at=(0, 0, d))
    t.add(arch_plate(.42, 1.25, .02, 6), 0x2FA79B, at=(0, 0, d))
    if not far:
        t.add(ball(.035, 2), SUN, "shiny", (.26, .6, d + .05))
    for x in (-.95, .95):
        frame = [(-.01, -.04), (.06, -.04), (.06, .06), (-.01, .06)]
        t.add(sweep(arch_line(.24, .66, 5 if far else 8), frame), WHITE, at=(x, .55, d))
        t.add(arch_plate(.24, .66, .02, 4), material=WARM, at=(x, .55, d), bare=True)
        t.add(box((.34, .035, .1), .03, steps), WHITE, at=(x, .53, d + .06))
    return t.collider((-w, 0, -d), (w, 2.4, d))


def bulbs():
    """Six metres of coloured lights between two hooks, which are at both ends of its x."""
    t = Thing("bulbs", floor=False)
    half, sag, count = 4.0, .55, 14
    u = np.linspace(-1, 1, count * 2 + 1)
    line = np.stack([u * half, sag * (u * u - 1), 0 * u], 1)
    t.add(tube(line, .008, 4, caps=0), NAVY, bare=True)
    for i in range(count):
        x, y, _ = line[i * 2 + 1]
        t.add(tube([(x, y, 0), (x, y - .055, 0)], .022, 6, caps=0), NAVY, bare=True)
        t.add(ball(.055, 3), material=WARM, at=(x, y - .1, 0), bare=True)
    for x in (-half, half):  # hooks that reach the wall behind
        t.add(tube([(x, 0, .02), (x, 0, -.08)], .03, 8), NAVY, bare=True)
        t.add(ball(.05, 3), NAVY, at=(x, 0, .02), bare=True)
    return t


def parasol():
    """A round table below a striped shade."""
    t = Thing("parasol_table")
    t.add(disc(.62, .04, .03, 28, 2), 0xFFFAF4, at=(0, .74, 0))
    t.add(lathe([(0, 0), (.32, 0, .02), (.32, .07, .03), (.05, .1, .04), (.035, 2.6)], 14), 0xFFF8F0)
    for i in range(12):
        gore = [(1.28, 2.16), (.75, 2.45, .3), (0, 2.68)]
        t.add(lathe(gore, 2, 3, i * 30, i * 30 + 30), (CORAL, 0xFFFDF8)[i % 2], "soft")
        under = lathe([(1.28, 2.155), (.75, 2.435, .3), (0, 2.66)], 2, 3, i * 30, i * 30 + 30)
        t.add(Form(under.points, -under.normals, under.faces), blend((CORAL, 0xFFFDF8)[i % 2], 0xB08A90, .3), "soft")
    t.add(ball(.05, 2), SUN, "shiny", (0, 2.7, 0))
    return t.collider((-.5, 0, -.5), (.5, .78, .5))


def litter():
    """A paper cup that somebody dropped, with its lid and straw."""
    t = Thing("litter")
    lying, at = turn(84, 25), (0, .1, -.14)
    t.add(lathe([(0, 0), (.068, 0, .01), (.096, .27, .004), (0, .27)], 20), CREAM, "soft", at, lying)
    t.add(lathe([(.0775, .07), (.083, .07, .003), (.092, .17, .003), (.088, .17)], 20), CORAL, "soft", at, lying)
    t.add(lathe([(0, .26), (.106, .26, .012), (.1, .3, .012), (0, .3)], 20), WHITE, "shiny", at, lying)
    t.add(tube([(.03, .28, 0), (.035, .38, 0), (.075, .45, .02)], .011, 8), LAGOON, "shiny", at, lying)
    return t

ALL = (
    tree,
    lambda: tree("tree_autumn", 0xF59A55, 0xFFD98A),
    lambda: tree("tree_blossom", 0xF58FA8, 0xFFD3DC),
    pine,
    bush,
    lambda: bush("bush_yellow", 0xFFE08A),
    cloud,
    lambda: cloud("cloud_long", 1.35),
    balloon,
    lambda: balloon("balloon_teal", 0x47BFAE),
    lantern,
    lamp_post,
    mast,
    bench,
    cafe,
    flowers,
    fountain,
    pond,
    door,
    lambda: door("door_coral", CORAL, 0xFFC29A, 0xFFF3C9, 1.15, 2.9),
    lambda: door("door_sun", 0xFFC03A, 0xFFE9D0, 0x8FD0FF, .95, 2.5),
    planter,
    stage,
    house,
    lambda: house("house_blue", 0xE4EEFF, BLUE),
    bulbs,
    parasol,
    litter,
)
