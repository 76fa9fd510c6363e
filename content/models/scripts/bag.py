"""With what people have in their bags, and with the bag itself."""
import numpy as np
from moves import RATE, breathe
from pose import Arm, Pose, keys
from reaching import LEFT, RIGHT, reach

LEAVES, ENDS = 0.95, 1.6  # when a firework leaves the hand
HANGS = (-0.27, 0.60, 0.06)


def throw(t, swing, hop):
    """A look at it, back over the shoulder with a step, and up it goes; the eyes follow."""
    p = breathe(Pose(), t, 3)
    back = keys(t, (0, 0), (0.25, 0.1), (0.66, 1), (0.76, 1), (0.98, -1), (1.15, -0.8), (ENDS, 0))
    at = keys(
        t, (0, *HANGS), (0.26, -0.12, 0.86, 0.33), (0.38, -0.13, 0.88, 0.33), (0.68, -0.40, 1.08, -0.08), (0.76, -0.40, 1.09, -0.08),
        (LEAVES, -0.23, 1.22, 0.34), (1.12, -0.14, 0.92, 0.42), (ENDS, *HANGS)
    )
    stride = keys(t, (0, 0), (0.3, 0), (0.62, 1), (1.2, 1), (1.5, 0), (ENDS, 0))
    looks = keys(t, (0, 0), (0.28, 14), (0.4, 12), (0.75, -8), (1.05, -20), (1.35, -18), (ENDS, 0))
    p.hips += [0, -0.03 * abs(back) + hop * max(0, -back) * 0.04, -0.05 * back]
    p.pelvis += [-3 * back, -12 * swing * back, 0]
    p.back += [-8 * back, -16 * swing * back, 0]
    p.head += [looks, 20 * swing * back, 0]
    p.feet[0].z, p.feet[1].z = 0.13 * stride, -0.09 * stride
    p.feet[1].pitch = 22 * max(0, -back) * stride
    reach(p, RIGHT, at, Arm(24, 40, 80), curl=62)
    points = keys(t, (0, 0), (0.4, 0), (0.7, 1), (0.8, 1), (1.05, 0), (ENDS, 0))
    rest, ahead = np.array((0.27, 0.60, 0.06)), np.array((0.24, 0.98, 0.36))
    return reach(p, LEFT, rest * (1 - points) + ahead * points, Arm(22, 30, 40), curl=12)


def wait(t):
    """Thumbs behind the straps of a bag, weight from one foot to the other."""
    p = breathe(Pose(), t, 3)
    a = 2 * np.pi * t / 6
    p.hips += [0.022 * np.sin(a), -0.006, 0]
    p.pelvis += [0, 0, -2 * np.sin(a)]
    p.back += [-2, 0, 2.5 * np.sin(a)]
    p.head += [2, 7 * np.sin(a - 0.6), 3 * np.sin(a)]
    for hand, side in ((LEFT, 1), (RIGHT, -1)):
        reach(p, hand, (side * 0.145, 0.86, 0.15), Arm(34, 14, 118), curl=70)
    return p


MOVES = {
    "beibaodaiji": (wait, 180, 3),
    "fireworks_nan": (lambda t: throw(t, 1.0, 0.0), round(ENDS * RATE), 1),
    "fireworks_nv": (lambda t: throw(t, 0.7, 1.0), round(ENDS * RATE), 1),
}
LOOPS = {"beibaodaiji"}
