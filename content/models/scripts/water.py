"""How people swim, and how they sit on the ground. In the water the figure's origin is as far below the surface as
the shoulders are above the ground, or deeper."""
import numpy as np
from pose import Arm, Foot, Pose, ankle_of, keys
from skeleton import HIP, THIGH

sin, cos, pi = np.sin, np.cos, np.pi


def foot_at(place, pitch, yaw=8.0):
    """The foot whose ankle is there: left or right doesn't matter, x counts outward."""
    ankle, _ = ankle_of(Foot(0, 0, 0, pitch, yaw), 1)
    return Foot(*(np.asarray(place, float) - ankle), pitch, yaw)


def trailing(hips, lean, bent, apart, pitch):
    """A leg behind a body that lies in the water; `bent` draws the heel up to it."""
    a = np.radians(lean)
    far = 0.67 - 0.33 * bent
    along = np.array([0, -cos(a) * far + 0.10 * bent, -sin(a) * far])
    return foot_at(np.array([THIGH[0] + apart, HIP, 0]) + [0, hips[1], hips[2]] + along, pitch)


def stroke(t, period, lean, rise, look):
    """Arms and legs together: drawn in, pushed out, and a glide."""
    p = Pose()
    p.afloat = True
    u = (t / period) % 1
    arms = keys(
        u,
        (0, 10, 158, 6),
        (0.16, 12, 160, 4),
        (0.40, 62, 118, 22),
        (0.56, 30, 58, 112),
        (0.76, 12, 118, 62),
        (1, 10, 158, 6),
    )
    drawn = keys(u, (0, 0), (0.36, 0.05), (0.66, 1), (0.86, 0.25), (1, 0))
    apart = keys(u, (0, 0), (0.40, 0), (0.66, 0.10), (0.80, 0.20), (1, 0))
    lift = keys(u, (0, 0), (0.30, 0), (0.56, 1), (0.84, 0), (1, 0))  # to breathe
    p.hips = np.array([0, rise + 0.03 * lift, 0.03 * sin(2 * pi * (u - 0.1))])
    p.pelvis[0] = lean - 7 * lift
    p.back[0] = -10 - 9 * lift
    p.neck[0] = -0.35 * look
    p.head[0] = -0.65 * look + 6 * lift
    for i in range(2):
        p.arms[i] = Arm(arms[0], arms[1], arms[2], -10, 0, 0, 4)
        p.feet[i] = trailing(p.hips, lean + 14, drawn, apart, 112 - 34 * drawn)
    p.knees = 10 + 28 * drawn
    p.hair = np.array([-10 + 8 * lift, 3 * sin(2 * pi * u)])
    return p


def swim(t):
    return stroke(t, 1.2, 62, 0.30, 62)


def dive(t):
    return stroke(t, 1.4, 80, 0.16, 58)


def tread(t, period=1.6, width=1.0, bob=0.030):
    """Upright: the legs go round in turn, the hands press on the water."""
    p = Pose()
    p.afloat = True
    a = 2 * pi * t / period
    p.hips = np.array([0.010 * sin(a), 0.02 + bob * sin(2 * a), 0])
    p.pelvis = np.array([9, 3 * sin(a), 2 * sin(a)])
    p.back = np.array([-3, -5 * sin(a), -2 * sin(a)])
    p.head = np.array([-8 + 2 * sin(2 * a - 0.6), 3 * sin(a), 2 * sin(a - 0.5)])
    for i, shift in ((0, 0), (1, pi)):
        b = a + shift
        p.feet[i] = foot_at(
            (
                THIGH[0] + 0.07 + 0.05 * sin(b),
                HIP - 0.54 + 0.10 * cos(b) + p.hips[1],
                -0.06 + 0.15 * sin(b),
            ),
            34 + 16 * sin(b),
        )
        wave = sin(2 * a + 0.8 * i)
        p.arms[i] = Arm(52 * width + 7 * wave, 26 + 16 * wave, 26, 10, 0, -8 * wave, 4, 40)
    p.knees = 22
    p.hair = np.array([6 * sin(2 * a - 1), 5 * sin(a - 0.6)])
    return p


def hover(t):
    return tread(t, 3.0, 1.25, 0.022)


def sit_on_ground(t):
    """The knees up, the hands on them."""
    p = Pose()
    p.sitting = True
    a = 2 * pi * t / 6
    p.hips = np.array([0.004 * sin(a), 0.155 - HIP, -0.10])
    p.pelvis[0] = -12
    p.back += [14 - 1.2 * sin(2 * a), 0, -1.5 * sin(a)]
    p.head += [-2, 5 * sin(a - 0.5), 2.5 * sin(a + 0.6)]
    p.knees = 10
    for i in range(2):
        p.feet[i] = Foot(0.01, 0, 0.42, 0, 8)
        p.arms[i] = Arm(16 + sin(2 * a), 52, 16 + 1.5 * sin(2 * a - 0.6), -16, 0, 0, 16)
    p.feet[0].pitch = -12 * max(0, sin(4 * a)) * max(0, sin(a))
    return p
