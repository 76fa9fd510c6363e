"""How people are carried along."""
import numpy as np
from pose import Arm, Foot, Pose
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
