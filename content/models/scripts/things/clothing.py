"""What a shop shows clothes on. Lengths in metres here, turned into those of the model sheet."""
import numpy as np

from forms import arch_line, arch_plate, ball, box, disc, lathe, sweep, tube
from furniture import CORAL, WHITE, WOOD
from playground import sheet
from soft import blob, bone, mesh, smin
from thing import SCALE, Material, Thing, display, light

HALF, HIGH = 1.05, 1.62  # of the rack, to its bar
LINEN = 0xFFF6EC


def add(thing, form, colour, material="paint", at=(0, 0, 0), bare=False):
    thing.add(form, colour, material, sheet(*at), scale=1 / SCALE, bare=bare)


def rack():
    """A bar on two pairs of legs, with a board for shoes."""
    t = Thing("rack_body")
    for s in (-1, 1):
        for z in (-1, 1):
            add(t, tube([(s * HALF, .03, z * .27), (s * (HALF - .02), HIGH - .06, 0)], .024, 10), WHITE, "shiny")
            add(t, ball(.036, 3), CORAL, "soft", (s * HALF, .03, z * .27))
        add(t, tube([(s * HALF, .36, -.21), (s * HALF, .36, .21)], .016, 8), WHITE, "shiny")
        add(t, ball(.045, 4), CORAL, at=(s * (HALF + .12), HIGH, 0))
        side = sorted((s * (HALF - .05), s * (HALF + .05)))
        t.collider(sheet(side[0], 0, -.3), sheet(side[1], HIGH, .3))
    add(t, tube([(-HALF - .1, HIGH, 0), (HALF + .1, HIGH, 0)], .026, 12), WOOD)
    add(t, box((HALF, .014, .2), .01), WOOD, at=(0, .345, 0))
    return t


def hanger():
    """Its hook's top is the origin."""
    t = Thing("hanger", floor=False)
    hook = [(0, -.14, 0), (0, -.09, 0)]
    hook += [(.028 * np.cos(a), -.035 + .03 * np.sin(a), 0) for a in np.linspace(-.6, 3.4, 12)]
    add(t, tube(hook, .006, 6), 0xC9CDE6, "shiny", bare=True)
    arms = [(-.16, -.205, 0), (-.08, -.16, 0), (0, -.138, 0), (.08, -.16, 0), (.16, -.205, 0)]
    add(t, tube(arms, .014, 8), WOOD, bare=True)
    return t


def dress_form():
    """A bust on a stand, as high as people and where their clothes are."""
    t = Thing("dress_form")

    def bust(p):
        d = blob(p, (0, .80, -.01), (.135, .17, .10))
        d = smin(d, blob(p, (0, .62, -.01), (.13, .13, .11)), .08)
        return smin(d, bone(p, (0, .9, -.02), (0, 1.02, -.02), .05, .046), .05)

    add(t, mesh(bust, (-.2, .42, -.2), (.2, 1.1, .2), .02), LINEN, "soft")
    add(t, ball((.275, .30, .265), 6), LINEN, "soft", (0, 1.33, 0))
    add(t, disc(.062, .02, .012, 20), WOOD, at=(0, 1.03, -.02))
    add(t, tube([(0, .03, -.01), (0, .6, -.01)], .02, 12), WOOD)
    add(t, lathe([(0, 0), (.22, 0, .015), (.21, .035, .015), (.03, .06, .02), (.022, .12)], 26, 2), WOOD)
    return t.collider(sheet(-.2, 0, -.2), sheet(.2, 1.5, .2))


def mirror(wide=.52, high=1.95):
    """It leans on feet of its own. Its glass shows the sky."""
    t = Thing("mirror")
    add(t, sweep(arch_line(wide, high, 24, .1), [(-.01, -.03), (.075, -.03, .02), (.075, .045, .03), (-.01, .045, .02)]), CORAL)
    add(t, box((wide + .07, .035, .04), .02), CORAL, at=(0, .1, .01))
    n = 128
    v, u = np.mgrid[0:n, 0:n] / n
    sky = light(0xE9F6FF) * (1 - v[..., None]) + light(0xA9D3F4) * v[..., None]
    s = (u + v * 1.9) % 1.45
    gleam = np.clip(np.minimum(s - .42, .62 - s) * 40, 0, 1) * .55 + np.clip(np.minimum(s - .68, .73 - s) * 40, 0, 1) * .45
    sky = sky * (1 - gleam[..., None]) + gleam[..., None]
    glass = Material("glow_mirror", glow=0xFFFFFF, picture=display(sky), clamp=True)
    add(t, arch_plate(wide, high, .0, 16, 1, .1), WHITE, glass, bare=True)
    for side in (-1, 1):
        add(t, tube([(side * wide * .8, .03, .22), (side * wide * .8, .5, -.03)], .022, 8), WOOD)
    add(t, box((wide, high * .42, .012), .01), WOOD, at=(0, high * .46, -.04))
    return t.collider(sheet(-wide, 0, -.08), sheet(wide, high, .08))


ALL = (rack, hanger, dress_form, mirror)
