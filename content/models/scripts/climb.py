"""On a ladder, whose rungs are 0.3 apart and half a metre ahead."""
import copy

import numpy as np
from pose import Arm, Foot, Pose
from reaching import LEFT, RIGHT, reach
from shapes import smooth
from skeleton import SCALE

sin, cos, pi = np.sin, np.cos, np.pi
RUNG, AHEAD = 0.3, 0.46
PERIOD = 0.8  # seconds for two rungs


def hold(phase, low):
    """The height of a hand or foot that goes two rungs up: it stays while the body passes, then goes on."""
    u, duty = phase % 1, 0.62
    if u < duty:
        return low + 2 * RUNG * (duty - u), 0.0
    s = (u - duty) / (1 - duty)
    return low + 2 * RUNG * duty * (s * s * (3 - 2 * s)), sin(pi * s)


def climb(t, moves=1.0):
    p = Pose()
    phase = t / PERIOD
    p.hips = np.array([0.02 * sin(2 * pi * phase) * moves, -0.02, 0.02])
    p.pelvis = np.array([4.0, 0, 4 * sin(2 * pi * phase) * moves])
    p.back += [3, 0, -5 * sin(2 * pi * phase) * moves]
    p.head += [-12, 0, 0]
    p.knees = 16
    for hand, offset in ((LEFT, 0.0), (RIGHT, 0.5)):
        y, free = hold(phase + offset, 0.98)
        side = 1 if hand == LEFT else -1
        reach(p, hand, (side * 0.15, y, AHEAD - 0.07 * free), Arm(20, 80, 60), curl=70)
        y, free = hold(phase + offset + 0.5, 0.06)
        p.feet[hand] = Foot(-0.02, y / SCALE, (AHEAD - 0.17 - 0.10 * free) / SCALE, 12 * free, 4)
    return p


def rest(t):
    p = climb(0.12 * PERIOD)
    breath = sin(2 * pi * t / 3)
    p.back[0] -= 1.2 * breath
    p.head[0] += 0.8 * breath
    p.shrug += 1.4 * breath
    return p


def down(t):
    return climb(-t)


def between(one, other, share):
    """A pose part of the way to another."""
    p = copy.deepcopy(one)
    mix = lambda a, b: a + (b - a) * share
    for name in ("hips", "pelvis", "back", "neck", "head", "shrug", "knees"):
        setattr(p, name, mix(getattr(one, name), getattr(other, name)))
    for limbs in ("arms", "feet"):
        for mine, a, b in zip(getattr(p, limbs), getattr(one, limbs), getattr(other, limbs)):
            for field in vars(a):
                setattr(mine, field, mix(getattr(a, field), getattr(b, field)))
    return p


def on(t):
    """Hands first, then the feet."""
    return between(Pose(), rest(0), smooth(0.05, 0.55, t))


def on_from_above(t):
    """Onto the rungs from over the edge."""
    p = between(Pose(), rest(0), smooth(0.0, 0.7, t))
    high = 1 - smooth(0.0, 0.75, t)
    p.hips += [0, 0.55 * high, 0.12 * high]
    for foot in p.feet:
        foot.y += 0.55 * high
    p.back[0] += 22 * sin(pi * smooth(0, 0.8, t))
    return p


def off(t):
    return on(0.6 - t)


def over(t):
    """Up over the edge, from the knees to the feet."""
    p = Pose()
    low = 1 - smooth(0.15, 0.8, t)
    p.hips = np.array([0, -0.42 * low, -0.06 * low])
    p.back[0] += 38 * low
    p.head[0] -= 18 * low
    p.knees = 5 + 12 * low
    for foot, ahead in zip(p.feet, (0.12, -0.22)):
        foot.z, foot.pitch = ahead * low, 26 * low if ahead < 0 else 0
    for arm in p.arms:
        arm.fwd += 46 * low
        arm.bend += 18 * low
    return p
