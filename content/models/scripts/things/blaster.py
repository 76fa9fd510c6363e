"""A toy blaster for foam darts: as far from a real one as a duck for the bath. Lengths in metres."""
import numpy as np

from forms import ball, box, disc, lathe, ring, tube, turn
from furniture import CORAL, LAGOON, SUN, WHITE
from playground import sheet
from thing import Material, Thing

CREAM = 0xFFF8F0


def dart(name="dart"):
    """Flies along +z."""
    t = Thing(name, floor=False)
    t.add(tube([sheet(0, 0, -.07), sheet(0, 0, .045)], sheet(.019)[0], 10), SUN, "soft")
    t.add(lathe([sheet(0, -.018), sheet(.022, -.015), sheet(.025, .006), sheet(.012, .023), sheet(0, .026)], 12), CORAL, "shiny",
          at=sheet(0, 0, .058), turned=turn(x=90))
    return t


def blaster():
    """Held at its origin, it points along +z."""
    t = Thing("blaster", floor=False)
    main = Material("main", LAGOON, .4)
    t.add(box(sheet(.027, .036, .105), sheet(.024)[0], 3), WHITE, main, at=sheet(0, .062, .045))
    t.add(ball(sheet(.034, .040, .036)), WHITE, main, at=sheet(0, .064, -.065))
    t.add(tube([sheet(0, .07, .12), sheet(0, .07, .2)], sheet(.021, .024), 14), CREAM, "shiny")
    t.add(ring(sheet(.022)[0], sheet(.011)[0], 20), CORAL, at=sheet(0, .07, .205), turned=turn(x=90))
    t.add(box(sheet(.017, .052, .021), sheet(.015)[0], 3), SUN, at=sheet(0, -.008, -.012), turned=turn(x=14))
    t.add(tube([sheet(0, .03, .03), sheet(0, .004, .042), sheet(0, .0, .018)], sheet(.006)[0], 8), CORAL, "shiny")
    # The drum below, full of darts, and the handle above that pulls them up.
    t.add(disc(sheet(.046)[0], sheet(.022)[0], sheet(.01)[0], 18, 2), CORAL, at=sheet(0, .022, .088), turned=turn(x=90))
    for a in np.arange(6) * np.pi / 3:
        t.add(ball(sheet(.0095)[0]), SUN, at=sheet(.029 * np.sin(a), .022 + .029 * np.cos(a), .112))
    t.add(tube([sheet(0, .092, -.02), sheet(0, .116, -.005), sheet(0, .116, .05), sheet(0, .092, .065)], sheet(.0085)[0], 8), SUN, "shiny")
    t.add(ball(sheet(.03, .012, .012)), CREAM, "shiny", at=sheet(0, .068, .02))
    return t


def blaster_stand():
    """Where one lies for whoever passes."""
    t = Thing("blaster_stand")
    t.add(lathe([sheet(0, 0), sheet(.2, 0, .03), sheet(.18, .05, .02), sheet(.05, .09), sheet(.045, .74), sheet(.13, .78, .01), sheet(.13, .81, .01),
                 sheet(0, .81)], 22, 3), CREAM, "shiny")
    t.add(ring(sheet(.19)[0], sheet(.018)[0], 26), CORAL, at=sheet(0, .035, 0))
    t.take(blaster(), sheet(0, .905, -.02), turn(y=-90) @ turn(x=-8), 1.5)
    t.collider(sheet(-.2, 0, -.2), sheet(.2, 1, .2))
    return t


ALL = (blaster, dart, blaster_stand)
