"""How people are carried along."""
import numpy as np
from pose import Arm, Foot, Pose
from reaching import both
from shapes import smooth
from skeleton import HIP

sin, cos, pi = np.sin, np.cos, np.pi


def slide(t, up=1.0):
    """Down a slide: leaning back, the legs ahead, the arms in the air."""
    p = Pose()
    p.sitting = True
    a = 2 * pi * t / 1.2
    p.hips = np.array([0.012 * sin(a), 0.155 - HIP, -0.05])
    p.pelvis = np.array([-20.0, 0, 3 * sin(a)])
    p.back += [4 + 2 * cos(2 * a), 0, -4 * sin(a - 0.3)]
    p.head += [8, 6 * sin(a - 0.5), -4 * sin(a - 0.6)]
    p.knees = 7
    for i, side in ((0, 1), (1, -1)):
        p.feet[i] = Foot(0.02, 0.03 + 0.012 * sin(2 * a + i), 0.55, 14, 8)
        wave = sin(2 * a + side * 0.7)
        p.arms[i] = Arm(30 + 98 * up + 7 * wave, 14, 26 + 8 * wave, -6, 0, 0, 12)
    return p


def sand_slide(t):
    """The same for a moment: down onto the sand, along it, and up again."""
    down = smooth(0.0, 0.35, t) * (1 - smooth(1.45, 1.9, t))
    p = slide(t, smooth(0.3, 0.6, t) * (1 - smooth(1.2, 1.5, t)))
    stand = Pose()
    p.hips = p.hips * down
    p.pelvis, p.back, p.head = p.pelvis * down, p.back * down, p.head * down
    for foot, rest in zip(p.feet, stand.feet):
        foot.y, foot.z, foot.pitch = foot.y * down, foot.z * down, foot.pitch * down
    return p


def astride(bend=0.0, up=0.0, ahead=0.0):
    """On a horse, the reins in both hands; its owner stands where the saddle is."""
    p = Pose()
    p.hips = np.array([0, 0.15 - HIP + up, ahead])
    p.pelvis = np.array([4 + 0.4 * bend, 0, 0])
    p.back = np.array([2 + 0.6 * bend, 0, 0])
    p.head = np.array([-6 - bend * 0.8, 0, 0])
    p.legs = [(48 + 0.3 * bend, 40, 52 + 0.4 * bend)] * 2
    return p


def reins(p, x=0.065, y=0.20, z=0.27):
    return both(p, (x, y, z), Arm(20, 30, 75), curl=70)


def ride_sit(t):
    a = 2 * pi * t / 4
    p = astride()
    p.back += [1.2 * sin(2 * a), 0, 0]
    p.head += [0, 7 * sin(a), 0]
    p.shrug += 1.4 * sin(2 * a)
    return reins(p)


def ride_trot(t):
    """Up and down with every step of the horse."""
    a = 4 * pi * t / 0.6
    p = astride(6, 0.022 + 0.022 * cos(a + 0.6))
    p.head += [2 * sin(a), 0, 0]
    p.hair = np.array([8 * sin(a), 0])
    return reins(p, y=0.21)


def ride_gallop(t):
    """Out of the saddle, far ahead."""
    a = 2 * pi * t / 0.48
    p = astride(26 + 4 * sin(a), 0.045 + 0.02 * cos(a), 0.03 + 0.02 * sin(a))
    p.hair = np.array([30 + 12 * sin(a), 0])
    return reins(p, y=0.19 + 0.02 * sin(a), z=0.33)


def ride_leap(t):
    lean = smooth(0, 0.2, t) * (1 - smooth(0.4, 0.7, t))
    p = astride(30 * lean, 0.07 * lean, 0.04 * lean)
    p.hair = np.array([26 * lean, 0])
    return reins(p, y=0.20, z=0.27 + 0.06 * lean)
