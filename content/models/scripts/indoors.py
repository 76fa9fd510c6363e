"""What people do at furniture: they lie, bathe, drink, eat and change the channel. Who sits has the seat of `sit`."""
import numpy as np
from moves import breathe, sit
from pose import Arm, Pose, keys
from reaching import LEFT, RIGHT, reach
from skeleton import HIP
from water import foot_at

sin, cos, pi = np.sin, np.cos, np.pi
LAP, MOUTH = (-0.15, 0.60, 0.27), (-0.06, 0.90, 0.27)  # of the right hand


def lie(t):
    """On the back, the feet ahead; the hips are over the figure's origin."""
    p = breathe(Pose(), t, 4, 1.6)
    p.sitting = True
    a = 2 * pi * t / 8
    p.hips = np.array([0, 0.15 - HIP, 0])
    p.pelvis = np.array([-88.0, 0, 0])
    p.head = np.array([6.0, 4 * sin(a), 7 + 2 * sin(a)])
    p.knees = 14
    for i in range(2):
        p.feet[i] = foot_at((0.15 + 0.03 * i, 0.13, 0.66 - 0.03 * i), -62, 16)
    p.arms[0] = Arm(26, 10, 22, -10, 0, 0, 16)
    p.arms[1] = Arm(14, 38, 86, -34, 0, 0, 10)  # on the belly
    return p


def bathe(t):
    """Leaning back, the arms on both rims; a foot plays with the water."""
    p = breathe(Pose(), t, 4, 1.2)
    p.sitting = True
    a = 2 * pi * t / 6
    p.hips = np.array([0, 0.155 - HIP, 0.02])
    p.pelvis = np.array([-34.0, 0, 0])
    p.back = np.array([10.0, 0, 2 * sin(a)])
    p.head = np.array([2 + 2 * sin(2 * a), 7 * sin(a), 4 * sin(a - 0.6)])
    p.knees = 12
    for i in range(2):
        p.feet[i] = foot_at((0.14, 0.14 + 0.05 * i * (1 + sin(2 * a)), 0.50 + 0.06 * i), -30 - 10 * i, 8)
        p.arms[i] = Arm(64 + 1.5 * sin(2 * a), 8, 26, 12, 0, 0, 20)
    return p


def bring(t, period, *times):
    """The right hand goes from the lap to the mouth and back; the head comes a little way."""
    p = sit(t * 6 / period)
    up = keys(t, *times)
    p.back[0] += 3 * up
    p.head = np.array([10 * up - 2, p.head[1] * (1 - up), 0])
    at = np.array(LAP) * (1 - up) + np.array(MOUTH) * up
    return reach(p, RIGHT, at, Arm(14 + 20 * up, 44 + 20 * up, 80 + 30 * up, -14), curl=58), up


def drink(t):
    """A long sip, the head back, and a sigh."""
    p, up = bring(t, 6, (0.6, 0), (1.4, 1), (2.9, 1), (3.7, 0), (6, 0))
    sip = keys(t, (1.3, 0), (1.9, 1), (2.6, 1), (3.0, 0))
    sigh = keys(t, (3.4, 0), (3.9, 1), (4.8, 0))
    p.head[0] -= 22 * sip + 4 * sigh
    p.back[0] -= 5 * sip - 4 * sigh
    return p


def eat(t):
    """A bite, and it is chewed."""
    p, up = bring(t, 4, (0.3, 0), (0.9, 1), (1.4, 1), (2.0, 0), (4, 0))
    chew = keys(t, (1.5, 0), (1.8, 1), (3.6, 1), (3.9, 0))
    p.head += [1.8 * chew * sin(2 * pi * t * 2.5), 0, 3 * chew * sin(pi * t)]
    return reach(p, LEFT, (0.13, 0.56, 0.27), Arm(14, 40, 80, -14), curl=30)


def change_channel(t):
    """Seated: the right hand points ahead, and a thumb goes down."""
    p = sit(t)
    on = keys(t, (0.3, 0), (0.8, 1), (1.6, 1), (2.2, 0), (6, 0))
    press = keys(t, (0.9, 0), (1.0, 1), (1.15, 0))
    p.back[0] += 4 * on
    p.head = np.array([-2 - 2 * on, p.head[1] * (1 - on), 2.5 * on])
    rest, ahead = np.array((-0.16, 0.52, 0.24)), np.array((-0.16, 0.74 - 0.012 * press, 0.36))
    return reach(p, RIGHT, rest * (1 - on) + ahead * on, Arm(12, 50, 40), curl=40 + 20 * press)


MOVES = {
    "lying": (lie, 240, 4),
    "lieawait": (bathe, 180, 3),
    "sitDrink": (drink, 180, 2),
    "standrice": (eat, 120, 2),
    "handsend": (change_channel, 180, 2),
}
LOOPS = set(MOVES)
