"""What people play: a singer on a stage, somebody who carries a task about, the two sides of a game of roles."""
import numpy as np
from moves import RUN, WALK, breathe, run, sit, walk
from pose import Arm, Pose, keys
from reaching import LEFT, RIGHT, both, reach
from water import sit_on_ground

sin, cos, pi = np.sin, np.cos, np.pi
MIKE = (-0.035, 1.13, 0.28)  # of the right hand


def sing(t, far, beats, free):
    """The microphone at the mouth, from one foot to the other in time; the left hand tells the story."""
    p = breathe(Pose(), t, 4)
    a = pi * t * beats / 4  # four seconds begin and end alike
    w = sin(2 * a)
    p.hips += [far * w, -0.03 + 0.012 * cos(4 * a), 0]
    p.pelvis += [0, 3 * w, 60 * far * w]
    p.back += [-2, 5 * w, -70 * far * w]
    p.head += [-4 + 2 * cos(4 * a), 6 * sin(a * 2 - 0.5), 5 * w]
    for i, side in ((0, 1), (1, -1)):
        p.feet[i].x = 0.04
        p.feet[i].pitch = 14 * max(0, -side * w)
    p.hair = np.array([2 * cos(4 * a), -5 * w])
    reach(p, RIGHT, np.array(MIKE) + [0.76 * far * w, 0, 0], Arm(28, 60, 110), curl=70)
    p.arms[LEFT] = free(a)
    return p


def low(a):
    """Beside the hip, open."""
    return Arm(26 + 5 * sin(2 * a), 12 + 6 * sin(2 * a), 34, 8, 0, 0, 10)


def wide(a):
    """Out to the people and back."""
    out = 0.5 - 0.5 * cos(2 * a)
    return Arm(24 + 46 * out, 26 + 20 * out, 50 - 34 * out, 6, 0, 0, 6, 40 * out)


def high(a):
    """Up for the last line, and down again."""
    up = 0.5 - 0.5 * cos(2 * a)
    return Arm(24 + 94 * up, 14, 36 - 24 * up, 8, 0, 0, 20 - 16 * up, 30 * up)


def heart(a):
    """A hand on the heart."""
    return Arm(16 + 3 * sin(2 * a), 36, 104, -46, 0, 0, 8)


def carry(p, bounce=0.0):
    """A box held before the chest."""
    p.back[0] -= 5
    return both(p, (0.15, 0.80 + bounce, 0.30), Arm(16, 34, 74, -8), curl=24)


def stand_with(t):
    p = breathe(Pose(), t, 3)
    a = 2 * pi * t / 6
    p.hips += [0.012 * sin(a), 0, 0]
    p.head += [2, 5 * sin(a - 0.5), 2 * sin(a)]
    return carry(p, 0.004 * sin(2 * a))


def pace_with(move, period, height):
    def paced(t):
        p = move(t)
        p.back[1] *= 0.35  # the arms don't swing
        return carry(p, height * cos(4 * pi * t / period))

    return paced


def villager(t):
    """Fists on the hips, chin up."""
    p = breathe(Pose(), t, 3, 1.4)
    a = 2 * pi * t / 6
    p.hips += [0.012 * sin(a), 0, 0]
    p.back[0] -= 5
    p.head += [-5, 6 * sin(a), 3 * sin(a + 0.6)]
    for i in range(2):
        p.feet[i].x = 0.05
        p.arms[i] = Arm(50, -10, 76, -62, 0, 0, 50)
    return p


def wolf(t):
    """Low, the claws up, and a look to either side."""
    p = breathe(Pose(), t, 3, 1.6)
    a = 2 * pi * t / 6
    p.hips += [0.03 * sin(a), -0.10, -0.03]
    p.pelvis[0] += 10
    p.back += [16, 5 * sin(a), 0]
    p.head += [-18, 14 * sin(a), 5 * sin(a + 0.5)]
    p.knees = 16
    p.shrug += 10
    for i, side in ((0, 1), (1, -1)):
        p.feet[i].x = 0.07
        p.arms[i] = Arm(44, 44 + 5 * sin(2 * a + side), 92 + 6 * sin(2 * a + side), 0, 0, 0, 48, 60)
    return p


def blend(a, b, share):
    """From one pose to another; both have their feet on the ground."""
    p = Pose()
    p.sitting = share > 0.3
    for field in ("hips", "pelvis", "back", "neck", "head", "shrug", "hair", "knees"):
        setattr(p, field, getattr(a, field) * (1 - share) + getattr(b, field) * share)
    for limbs in ("arms", "feet"):
        for i in range(2):
            mixed, start, end = getattr(p, limbs)[i], getattr(a, limbs)[i], getattr(b, limbs)[i]
            for field in vars(mixed):
                setattr(mixed, field, getattr(start, field) * (1 - share) + getattr(end, field) * share)
    return p


def down(seat, end):
    """From standing to a seat, leaning ahead on the way."""

    def goes(t):
        share = keys(t, (0, 0), (end, 1))
        p = blend(breathe(Pose(), 0, 3), seat(0), share)
        lean = sin(pi * share)
        p.pelvis[0] += 16 * lean
        p.back[0] += 12 * lean
        p.head[0] -= 12 * lean
        return p

    return goes


MOVES = {
    "songDefault1": (lambda t: sing(t, 0.02, 2, low), 120, 2),
    "songDefault2": (lambda t: sing(t, 0.04, 4, wide), 120, 2),
    "songDefault3": (lambda t: sing(t, 0.04, 4, high), 120, 2),
    "songDefault4": (lambda t: sing(t, 0.03, 2, heart), 120, 2),
    "spacewolf_takestand": (stand_with, 180, 3),
    "spacewolf_takewalk": (pace_with(walk, WALK / 30, 0.008), WALK, 1),
    "spacewolf_takerun": (pace_with(run, RUN / 30, 0.014), RUN, 1),
    "space_role": (villager, 180, 3),
    "space_wolf": (wolf, 180, 3),
    "standToDown": (down(sit, 0.7), 21, 1),
    "StandToGround": (down(sit_on_ground, 1.0), 30, 1),
}
LOOPS = set(MOVES) - {"standToDown", "StandToGround"}
