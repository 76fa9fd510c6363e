"""Where people show themselves. Lengths in metres here, turned into those of the model sheet."""
from forms import box
from furniture import CORAL, LAGOON, SUN, WHITE
from playground import sheet
from thing import Material, Thing

HEIGHT, HALF, LENGTH = .3, 1.3, 9  # of the way on which they walk


def catwalk():
    """They come out of the door in the wall, walk up to +z and back."""
    t = Thing("catwalk")

    def block(low, high, colour, material="paint", rounding=.05):
        half = [(b - a) / 2 for a, b in zip(low, high)]
        middle = [(a + b) / 2 for a, b in zip(low, high)]
        t.add(box(sheet(*half), rounding), colour, material, sheet(*middle))

    block((-HALF, 0, -1.2), (HALF, HEIGHT, LENGTH), WHITE)
    block((-.85, HEIGHT, -1.1), (.85, HEIGHT + .012, LENGTH - .25), CORAL, "soft", .01)
    lamp = Material("lamp", glow=0xFFE9B8)
    for side in (-1, 1):
        for i in range(9):
            z = .6 + i * .95
            t.add(box(sheet(.05, .03, .16), .03), WHITE, lamp, sheet(side * (HALF - .16), HEIGHT + .02, z))
        inner, outer = sorted((side * .95, side * 3.6))
        block((inner, 0, -.3), (outer, 3.6, 0), LAGOON)
        inner, outer = sorted((side * .95, side * 1.2))
        block((inner, 0, -.36), (outer, 2.75, .08), WHITE)
        t.collider(sheet(*((.95, 0, -.3) if side > 0 else (-3.6, 0, -.3))),
                   sheet(*((3.6, 3.6, 0) if side > 0 else (-.95, 3.6, 0))))
    block((-1.2, 2.6, -.36), (1.2, 2.85, .08), WHITE)
    block((-.97, 2.8, -.3), (.97, 3.6, 0), LAGOON)
    block((-3.7, 3.55, -.36), (3.7, 3.75, .08), SUN)
    return t.collider(sheet(-HALF, 0, -1.2), sheet(HALF, HEIGHT, LENGTH))


ALL = (catwalk,)
