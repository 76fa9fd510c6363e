"""A board to draw on: an easel with pots of paint."""
import numpy as np

from forms import ball, box, lathe, plate, tube
from furniture import CORAL, SUN, WHITE, WOOD
from thing import Material, Thing

DARK_WOOD = 0xB97F58


def board():
    """People draw on its surface "pm", which is 1730 by 842 parts large."""
    w = 1.3
    h = w * 842 / 1730
    y = 1.66
    t = Thing("board")
    lean = -.13
    for s in (-1, 1):
        t.add(tube([(s * w * .80, y + h + .20, -.10), (s * w * 1.02, .04, lean + .10)], (.05, .045), 12), DARK_WOOD)
        t.add(ball(.062, 4), CORAL, at=(s * w * .797, y + h + .23, -.10))
        t.add(box((.05, h + .10, .05), .028, 2), WOOD, at=(s * (w + .05), y, 0))
        t.add(box((w + .02, .046, .044), .024, 2), WOOD, at=(0, y + s * (h + .046), 0))
    t.add(tube([(0, y + h + .02, -.12), (0, .04, -.72)], (.05, .045), 12), DARK_WOOD)
    t.add(tube([(-w * .99, .42, -.05), (w * .99, .42, -.05)], (.032, .032), 10), DARK_WOOD)
    t.add(box((w + .01, h + .01, .016), .006), WHITE, at=(0, y, -.02))
    # A shelf for what one paints with.
    shelf = y - h - .115
    t.add(box((w * .62, .022, .12), .018, 2), WOOD, at=(0, shelf, .14))
    for x, colour in ((-.56, CORAL), (-.36, SUN), (-.16, 0x35B5A0), (.04, 0x4E86F0)):
        pot = [(0, 0), (.062, 0, .012), (.07, .12, .012), (.056, .12, .006), (.056, .095)]
        t.add(lathe(pot, 18), WHITE, "shiny", (x, shelf + .022, .15))
        t.add(lathe([(.057, .098), (0, .102)], 18), colour, "shiny", (x, shelf + .022, .15), bare=True)
    for z, colour, turned in ((.11, CORAL, .02), (.17, 0x8F6BE8, -.03)):
        t.add(tube([(.26, shelf + .045, z), (.56, shelf + .045, z + turned)], (.014, .014), 8), colour, "shiny")
        t.add(tube([(.56, shelf + .045, z + turned), (.63, shelf + .045, z + turned * 1.2)], (.02, .006), 8), 0x3A3668)
    outline = [(-w, -h), (w, -h), (w, h), (-w, h)]
    paper = plate(outline, .002).moved((0, y, 0), None, 1.0)
    t.surface("pm", paper, Material("sheet", rough=.9, picture=np.ones((2, 2, 3)), clamp=True))
    return t.collider((-w - .1, 0, -.2), (w + .1, y + h + .2, .2))


ALL = (board,)
