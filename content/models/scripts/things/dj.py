"""The keyboards of a DJ, at rest and pressed. Whoever plays them stands at -z."""
import numpy as np

from forms import box, turn
from furniture import CORAL, LAGOON, SUN
from grounds import Lamp
from thing import Thing

COLOURS = (CORAL, SUN, LAGOON, 0x8FB4FF, 0xC9A6FF, 0xFF7F9D, 0x6FE0D0, 0xFFB04A)


def keys(name, up, shine):
    t = Thing(name, floor=False)
    t.add(box((.4, .05, .26), .045, 2), 0xFFF6EC, "soft", turned=turn(-14))
    for i, colour in enumerate(COLOURS):
        at = turn(-14) @ np.array(((i % 4 - 1.5) * .175, .05 + up, (.5 - i // 4) * .2))
        t.add(box((.072, .022, .08), .018, 2), material=Lamp(f"key{i}", colour, shine), at=at, turned=turn(-14), bare=True)
    return t


def at_rest():
    return keys("dj_keys", .018, .25)


def pressed():
    return keys("dj_keys_down", .002, 1.0)


ALL = (at_rest, pressed)
