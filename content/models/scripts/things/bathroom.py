"""What stands in a bathroom, and what lies on a table to be eaten."""
import numpy as np

from fishing import WATER
from forms import ball, box, disc, egg, lathe, plate, ring, tube, turn
from furniture import LAGOON, NAVY, SUN, WHITE, WOOD
from thing import Material, Thing


def oval(form, wide, long):
    """Made round, it becomes longer than wide."""
    form.points[:, 0] *= wide
    form.points[:, 2] *= long
    return form


def bathtub():
    """People sit in it at -z, with their feet towards the tap."""
    t = Thing("bathtub_body")
    main = Material("main", 0xBFE8E2, .4)
    wall = [(0, .06), (.70, .06, .10), (1.0, .62, .02), (1.06, .68, .03), (.95, .70, .03), (.90, .62, .02), (.66, .16, .10), (0, .14)]
    t.add(oval(lathe(wall, 32, 3), .55, 1.0), WHITE, main)
    t.add(oval(disc(.87, .01, 0, 32), .55, 1.0), WHITE, WATER, (0, .50, 0))
    foam = np.random.default_rng(4)
    for i in range(16):
        a, size = foam.uniform(0, 6.28), foam.uniform(.05, .12)
        far = foam.uniform(.3, .68)
        t.add(ball((size, size * .7, size), 2), WHITE, "soft", (.50 * far * np.cos(a), .51, .1 + .72 * far * np.sin(a)), bare=True)
    for x in (-.25, .25):
        for z in (-.42, .42):
            t.add(ball(.075, 2), SUN, "shiny", (x, .07, z))
    t.add(tube([(0, .66, 1.0), (0, .98, 1.0), (0, 1.03, .92), (0, .98, .78), (0, .93, .77)], .035, 10, caps=2), SUN, "shiny")
    for x in (-.14, .14):
        t.add(ball((.06, .04, .06), 2), SUN, "shiny", (x, .74, 1.0))
    for x in (-.54, .44):
        t.collider((x, 0, -.95), (x + .1, .68, .95))
    return t.collider((-.5, 0, -1.02), (.5, .68, -.92)).collider((-.5, 0, .92), (.5, .68, 1.02))


def closestool():
    t = Thing("closestool_body")
    foot = [(0, 0), (.20, 0, .02), (.16, .14, .05), (.27, .40, .05), (.29, .45, .02), (.20, .45, .01), (.12, .30), (0, .28)]
    t.add(oval(lathe(foot, 28, 3), 1.0, 1.15), WHITE, "shiny")
    t.add(oval(ring(.235, .05, 28, 8), 1.0, 1.15), LAGOON, "soft", (0, .47, 0))
    t.add(oval(disc(.27, .03, .015, 28), 1.0, 1.1), LAGOON, "soft", (0, .76, -.30), np.array([[1, 0, 0], [0, .2, -.98], [0, .98, .2]]))
    t.add(box((.30, .24, .11), .05, 2), WHITE, "shiny", (0, .74, -.45))
    t.add(box((.32, .035, .13), .03, 2), WHITE, "shiny", (0, 1.0, -.45))
    t.add(box((.12, .2, .07), .04, 2), WHITE, "shiny", (0, .36, -.42))
    t.add(ball((.05, .03, .05), 2), SUN, "shiny", (0, 1.05, -.45))
    return t.collider((-.28, 0, -.56), (.28, .48, .3)).collider((-.3, .48, -.56), (.3, 1.0, -.34))


def foot_bath():
    t = Thing("foot_bath")
    wall = [(0, 0), (.30, 0, .02), (.36, .26, .015), (.33, .26, .015), (.28, .05), (0, .05)]
    t.add(lathe(wall, 24), WOOD)
    t.add(ring(.345, .018, 24, 6), NAVY, "shiny", (0, .18, 0))
    t.add(disc(.315, .008, 0, 24), WHITE, WATER, (0, .19, 0))
    for x, z in ((.12, .1), (-.1, .16), (.02, -.17)):
        t.add(ball((.05, .035, .05), 2), WHITE, "soft", (x, .2, z), bare=True)
    return t


def rice_ball():
    """Its middle is its origin: somebody holds it."""
    t = Thing("rice_ball", floor=False)
    t.add(egg((.105, .10, .06), 10), WHITE, "soft")
    t.add(box((.055, .05, .062), .012, 1), 0x24413A, "soft", (0, -.055, 0))
    return t


def partition():
    """A folding screen. Its cloth shows whatever material it gets."""
    t = Thing("partition")
    cloth = Material("cloth", 0xFFFFFF, .85, picture=np.ones((2, 2, 3)))
    outline = [(-.42, -.95), (.42, -.95), (.42, .95), (-.42, .95)]
    corners = np.array([(.5, .5), (0, 0), (1, 0), (1, 1), (0, 1)])
    for i, fold in enumerate((-24, 24, -24)):
        for side, first in ((0, i), (180, 2 - i)):  # one picture goes over all three
            panel = plate(outline, .006, (corners + (first, 0)) / (3, 1))
            t.add(panel, WHITE, cloth, ((i - 1) * .765, 1.0, 0), turn(0, fold + side), bare=True)
    return t.collider((-1.2, 0, -.22), (1.2, 1.95, .22))


ALL = (partition, bathtub, closestool, foot_bath, rice_ball)
