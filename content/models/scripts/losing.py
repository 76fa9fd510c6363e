"""How people take it when others have won, for clips.py. They go on until something else comes."""
import numpy as np
from moves import RATE, breathe
from pose import Arm, Pose

sin, pi = np.sin, np.pi
LONG = 3 * RATE


def cry(t):
    """Both hands at the eyes, and sobs."""
    p = breathe(Pose(), t, 1.5)
    sob = max(0, sin(2 * pi * t / 0.5)) * (0.6 + 0.4 * sin(2 * pi * t / 3))
    p.hips[1] = -0.02 - 0.008 * sob
    p.back[0] = 14 + 3 * sob
    p.head += [16 - 4 * sob, 5 * sin(2 * pi * t / 3), 0]
    p.shrug += 6 + 7 * sob
    for i in range(2):
        p.arms[i] = Arm(20, 74 + 2 * sob, 122, -34, 0, 0, 50)
    return p


def rejected(t):
    """All hangs, and the head is shaken slowly."""
    p = breathe(Pose(), t, 3, 1.6)
    p.hips[1] = -0.012
    p.back[0] += 17
    p.head += [20, 13 * sin(2 * pi * t / 1.5), 0]
    p.shrug -= 6
    for arm in p.arms:
        arm.out, arm.fwd, arm.bend = 12, 16 + 2 * sin(2 * pi * t / 3), 8
    return p


def frustrate(t):
    """The hands hold the head, and the whole body turns from one side to the other."""
    p = breathe(Pose(), t, 1.5)
    way = sin(2 * pi * t / 1.5)
    p.hips[0] = 0.02 * way
    p.back += [6, 12 * way, 3 * way]
    p.head += [8, 8 * way, 0]
    p.shrug += 8
    for i in range(2):
        p.arms[i] = Arm(78, 40, 132, 10, 0, 0, 24)
    return p


MOVES = {
    "spacewolf_cry": (cry, LONG, 2),
    "rejected": (rejected, LONG, 3),
    "frustrate": (frustrate, LONG, 3),
}
LOOPS = set(MOVES)
