"""At a cooker: a meal is stirred and tasted, shown to everybody, and eaten standing. Who shows or eats one has its plate on
the left hand."""
import numpy as np
from moves import RATE, breathe
from pose import Arm, Pose, keys
from reaching import LEFT, RIGHT, reach

sin, cos, pi = np.sin, np.cos, np.pi
HANGS = np.array((0.27, 0.60, 0.06))  # of a left hand; the right one is its mirror image
POT, MOUTH = np.array((-0.10, 0.98, 0.36)), np.array((-0.05, 1.13, 0.21))
PLATE = np.array((0.16, 0.96, 0.30))
TRAY = Arm(14, 40, 80, 0, 0, 0, 0, 84)  # the palm looks up


def mirrored(at):
    return np.asarray(at) * (-1, 1, 1)


def stir(t):
    """Round and round, a taste, a nod, and a little more."""
    p = breathe(Pose(), t, 3)
    on = keys(t, (0, 0), (0.6, 1), (5.4, 1), (6, 0))
    taste = keys(t, (3.0, 0), (3.5, 1), (4.1, 1), (4.6, 0))
    a = 2 * pi * t * 1.25
    round_ = np.array((0.055 * cos(a), 0.012 * sin(a / 2), 0.045 * sin(a))) * (1 - taste)
    at = (POT + round_) * (1 - taste) + MOUTH * taste
    nod = keys(t, (4.3, 0), (4.5, 1), (4.7, 0), (4.9, 1), (5.1, 0))
    p.hips += [0.012 * sin(a / 2) * on, 0, 0]
    p.back += [7 * on * (1 - taste), 5 * sin(a) * on * (1 - taste), 0]
    p.head += [14 * on * (1 - taste) - 4 * taste + 9 * nod, 0, 4 * taste]
    reach(p, RIGHT, mirrored(HANGS) * (1 - on) + at * on, Arm(20, 44, 80), curl=12 + 50 * on)
    return reach(p, LEFT, HANGS * (1 - on) + np.array((0.17, 0.92, 0.30)) * on, Arm(16, 40, 70), curl=12 + 44 * on)


def hold(p, on, lift=0.0):
    """The left hand carries a plate. Its turn doesn't change, so nothing slides off."""
    arm = Arm(**vars(TRAY))
    arm.roll *= on
    return reach(p, LEFT, HANGS * (1 - on) + (PLATE + (0, lift, 0)) * on, arm, 12 * (1 - on), 25 * on)


def show(t):
    """Look what I have made: up with it, and the other arm swings open."""
    p = breathe(Pose(), t, 3)
    on = keys(t, (0, 0), (0.45, 1), (4.5, 1), (5, 0))
    proud = keys(t, (0.5, 0), (1.0, 1), (4.2, 1), (4.7, 0))
    a = 2 * pi * t / 2.5
    p.hips += [0.02 * sin(a) * proud, 0, 0]
    p.back += [-5 * proud, 3 * sin(a) * proud, 0]
    p.head += [-5 * proud, 10 * sin(a) * proud, 6 * proud]
    hold(p, on, 0.05 * proud)
    wide = np.array((-0.44, 1.02, 0.24)) + (0, 0.03 * sin(2 * a), 0)
    return reach(p, RIGHT, mirrored(HANGS) * (1 - proud) + wide * proud, Arm(60, 20, 40), curl=6)


def eat(t):
    """Three bites from the plate, and each is chewed."""
    p = breathe(Pose(), t, 3)
    on = keys(t, (0, 0), (0.4, 1), (5.5, 1), (6, 0))
    bite = max(keys(t, (s, 0), (s + 0.35, 1), (s + 0.6, 1), (s + 0.95, 0)) for s in (0.7, 2.3, 3.9))
    chew = 1 - bite if 1.3 < t < 5.4 else 0
    p.head += [8 * bite + 6 * on + 1.8 * chew * sin(2 * pi * t * 2.5), 0, 3 * chew * sin(pi * t)]
    hold(p, on)
    food = PLATE + (-0.05, 0.09, 0.02)
    at = food * (1 - bite) + MOUTH * bite
    return reach(p, RIGHT, mirrored(HANGS) * (1 - on) + at * on, Arm(20, 50, 90), curl=12 + 46 * on)


MOVES = {
    "cook_stir": (stir, 6 * RATE, 2),
    "cook_show": (show, 5 * RATE, 2),
    "cook_eat": (eat, 6 * RATE, 2),
}
LOOPS = set()
