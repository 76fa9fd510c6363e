"""What people do for fun: dances of eight beats at 120 a minute, and what they show each other."""
import numpy as np
from pose import Arm, Foot, Pose, keys
from shapes import smooth

sin, cos, pi = np.sin, np.cos, np.pi


def beats(t):
    """Half a circle a beat, and how far the knees are up: 0 on the beat, 1 between."""
    a = 2 * pi * t
    return a, 0.5 - 0.5 * cos(2 * a)


def blend(low, high, share):
    """An arm between two others."""
    mixed = Arm()
    for field in vars(mixed):
        setattr(mixed, field, getattr(low, field) * (1 - share) + getattr(high, field) * share)
    return mixed


# Dances


def twist(t):
    """Hips one way, shoulders the other, on the balls of the feet, down and up again."""
    p = Pose()
    a, up = beats(t)
    turn = sin(a)
    low = 0.5 - 0.5 * cos(pi * t / 2)
    p.hips = np.array([0.02 * turn, -0.05 - 0.12 * low + 0.015 * up, 0])
    p.pelvis = np.array([6 + 8 * low, 26 * turn, 0])
    p.back = np.array([6 + 8 * low, -46 * turn, -5 * turn])
    p.head = np.array([-8 - 10 * low, 14 * turn, 6 * turn])
    for i, side in ((0, 1), (1, -1)):
        p.feet[i] = Foot(0.03, 0, 0, 16, 6 + 24 * side * turn)
        p.arms[i] = Arm(34, 24 + 16 * side * turn, 88, -8, 0, 0, 45)
    p.knees = 8
    p.hair = np.array([4 * up, -12 * cos(a)])
    return p


def disco(t):
    """A finger to the sky, a finger to the floor, one side after the other."""
    p = Pose()
    a, up = beats(t)
    beat = (t * 2) % 8
    side = 1 if beat < 4 else -1
    high = keys(beat % 4, (0, 0), (0.4, 1), (1, 1), (1.4, 0), (2, 0), (2.4, 1), (3, 1), (3.4, 0), (4, 0))
    lean = keys(beat, (0, 0), (0.5, 1), (3.5, 1), (4.5, -1), (7.5, -1), (8, 0))
    p.hips = np.array([-0.07 * lean, -0.05 + 0.03 * up, 0])
    p.pelvis = np.array([3, -8 * lean, -7 * lean])
    p.back = np.array([2 - 5 * high, 16 * lean * (1 - 2 * high), 9 * lean])
    p.head = np.array([-6 * high + 8 * (1 - high), 10 * lean, 6 * lean])
    hip = Arm(52, -12, 62, -64, 0, 0, 25)
    sky = Arm(128, 16, 4, 6, 0, 0, 4, 40)
    floor = Arm(8, 36, 12, -30, 0, 0, 4)
    for i, own in ((0, 1), (1, -1)):
        points = smooth(0, 0.6, lean * own)
        p.arms[i] = blend(hip, blend(floor, sky, high), points)
        p.feet[i] = Foot(0.07, 0, 0, 20 * up * (0.3 + 0.7 * points), 12)
    p.knees = 12
    p.hair = np.array([-6 * up, -8 * lean * side * sin(a)])
    return p


def robot(t):
    """From pose to pose with a jerk, and stiff between."""
    p = Pose()
    beat = (t * 2) % 8

    def click(*values):
        """Each value for a beat, reached in a fifth of it, with a small bounce."""
        now, before = values[int(beat) % 8], values[int(beat) - 1]
        share = beat % 1
        gone = smooth(0, 0.2, share) + 0.12 * sin(pi * min(1, share * 2.5)) * (share > 0.1)
        return before + (now - before) * gone

    p.hips = np.array([0.02 * click(0, 1, 1, 0, 0, -1, -1, 0), -0.04, 0])
    p.pelvis[0] = 2
    p.back = np.array(
        [click(0, 0, 14, 0, 0, 0, 14, 0), click(0, 24, 24, 0, 0, -24, -24, 0), 0], float
    )
    p.head = np.array(
        [click(0, 0, -10, 0, 0, 0, -10, 0), click(0, 14, -26, 0, 0, -14, 26, 0), 0], float
    )
    left, right = click(0, 1, 1, 0, 1, 1, 0, 1), click(1, 0, 1, 1, 0, 1, 1, 0)
    for arm, high in ((0, left), (1, right)):
        p.arms[arm] = Arm(64, 0, 0, -90 + 180 * high, 0, 0, 2, 30)
        p.feet[arm] = Foot(0.02, 0, 0, 0, 4)
    p.shrug += 4
    p.knees = 4
    return p


def hop(t):
    """From foot to foot with a kick to the front, fists going round."""
    p = Pose()
    a, up = beats(t)
    p.hips = np.array([0.05 * cos(a), -0.075 + 0.095 * up, 0])
    p.pelvis = np.array([2, 12 * sin(a), 4 * cos(a)])
    p.back = np.array([5 - 8 * up, -16 * sin(a), -5 * cos(a)])
    p.head = np.array([-4 + 8 * up, 6 * sin(a), 4 * cos(a)])
    for i, side in ((0, 1), (1, -1)):
        free = smooth(-0.1, 0.9, -side * cos(a))
        air = 0.05 * up
        p.feet[i] = Foot(0.01, air + 0.13 * free, 0.23 * free, 16 * up * (1 - free) - 8 * free, 5)
        p.arms[i] = Arm(
            30 + 8 * sin(2 * a + side), 46 + 14 * sin(2 * a + side), 96 + 18 * cos(2 * a + side), -22, 0, 0, 45
        )
    p.hair = np.array([12 - 24 * up, 5 * sin(a)])
    return p


def surf(t):
    """A wave runs from hand to hand, and back."""
    p = Pose()
    a, up = beats(t)
    w = pi * t  # one way in two seconds

    def at(place):
        return sin(w * 2 - place)

    p.hips = np.array([0.05 * sin(w), -0.06 + 0.03 * up, 0])
    p.pelvis = np.array([3, 0, 6 * sin(w)])
    p.back = np.array([2, 8 * sin(w), -9 * sin(w)])
    p.head = np.array([0, 22 * cos(w), 5 * sin(w)])
    p.shrug = np.array([8 * at(2.4), 8 * at(3.2)])
    for i, (elbow, hand, shoulder) in enumerate(((1.4, 0.4, 2.2), (4.2, 5.2, 3.4))):
        p.arms[i] = Arm(
            84 + 16 * at(shoulder), 6, 4, 26 * at(elbow), 0, 34 * at(hand), 6 - 10 * at(hand), -10
        )
        p.feet[i] = Foot(0.05, 0, 0, 18 * up * (0.5 + 0.5 * sin(w + i * pi)), 10)
    p.knees = 12
    p.hair = np.array([0, -8 * sin(w - 0.5)])
    return p


def sidestep(t):
    """Two steps to the side and a clap, two steps back and a clap."""
    p = Pose()
    a, up = beats(t)
    beat = (t * 2) % 8
    x = keys(beat, (0, 0), (1, 1), (2, 1), (3, 0), (4, 0), (5, -1), (6, -1), (7, 0), (8, 0))
    claps = keys(beat % 4, (0.4, 0), (1, 0.4), (1.5, 0.5), (2, 1), (2.3, 0.6), (3, 0), (4, 0))
    left = keys(beat, (0, 0), (1, 1), (2, 1), (3, 1), (4, 0), (5, 0), (6, -1), (7, 0), (8, 0))
    right = keys(beat, (0, 0), (1, 0), (2, 1), (3, 0), (4, 0), (5, -1), (6, -1), (7, -1), (8, 0))
    step = abs(sin(pi * beat))
    p.hips = np.array([0.20 * x, -0.055 + 0.03 * up, 0])
    p.pelvis = np.array([4, 6 * sin(a), 3 * sin(a)])
    p.back = np.array([4 - 5 * up, -9 * sin(a), -6 * sin(a)])
    p.head = np.array([-2 + 5 * up, 6 * sin(a), 7 * sin(a)])
    whole = int(beat)
    moves = ((0, 2, 3, 6), (1, 2, 4, 5))
    for i, (place, way) in enumerate(((left, 1), (right, -1))):
        lifted = 0.045 * step if whole in moves[i] else 0
        p.feet[i] = Foot(way * 0.20 * place, lifted, 0, 10 * up, 8)
        free = Arm(34, 22 + 10 * way * sin(a), 70, -6, 0, 0, 30)
        p.arms[i] = blend(free, CLAP, claps)
    p.knees = 10
    p.hair = np.array([3 - 8 * up, -9 * x])
    return p


def sway(t):
    """Both arms up, with everybody else at a concert: over to one side, over to the other."""
    p = Pose()
    a, up = beats(t)
    w = sin(pi * t)  # one way in two beats
    p.hips = np.array([0.09 * w, -0.05 + 0.025 * up, 0])
    p.pelvis = np.array([2, 0, 7 * w])
    p.back = np.array([-3, 5 * w, 10 * w])
    p.head = np.array([-7, 8 * w, 8 * w])
    for i, side in ((0, 1), (1, -1)):
        p.arms[i] = Arm(116 - 14 * side * w, 14, 6, 10 - 14 * side * w, 0, 0, 4, 40)
        p.feet[i] = Foot(0.07, 0, 0, 24 * smooth(0.2, 1, -side * w), 10)
    p.shrug += 4
    p.knees = 10
    p.hair = np.array([-4 * up, -10 * w])
    return p


def flyhand(t):
    """A lamp held up at a concert: slowly over to one side, over to the other."""
    p = Pose()
    a, up = beats(t)
    w = sin(pi * t)  # one way in two beats
    p.hips = np.array([0.05 * w, -0.02 + 0.01 * up, 0])
    p.pelvis = np.array([1, 0, 4 * w])
    p.back = np.array([-2, 3 * w, 6 * w])
    p.head = np.array([-8, 6 * w, 6 * w])
    p.arms[1] = Arm(120 + 16 * w, 20, 6, 10, 0, 0, 4, 20)
    p.arms[0] = Arm(8, 6 + 6 * w, 24, 0, 0, 0, 20)
    for i, side in ((0, 1), (1, -1)):
        p.feet[i] = Foot(0.04, 0, 0, 12 * smooth(0.2, 1, -side * w), 8)
    p.hair = np.array([-2 * up, -6 * w])
    return p


def shuffle(t):
    """Running without getting anywhere: a knee comes up while the other foot slides back."""
    p = Pose()
    a, up = beats(t)
    p.hips = np.array([0, -0.07 + 0.045 * up, 0.01])
    p.pelvis = np.array([7, 10 * cos(a), 0])
    p.back = np.array([6 - 4 * up, -22 * cos(a), 0])
    p.head = np.array([-9 + 6 * up, 10 * cos(a), 0])
    for i, side in ((0, 1), (1, -1)):
        way = a if side > 0 else a + pi
        high = max(0, sin(way)) ** 1.2
        p.feet[i] = Foot(0.01, 0.17 * high, -0.13 * cos(way), 18 * high, 4)
        p.arms[i] = Arm(18, 12 + 38 * cos(way), 92, -10, 0, 0, 45)
    p.hair = np.array([8 - 16 * up, 0])
    return p


def roll(t):
    """Fists round each other, up on one side and down on the other."""
    p = Pose()
    a, up = beats(t)
    w, round_ = sin(pi * t / 2), 3 * pi * t
    p.hips = np.array([0.07 * w, -0.09 + 0.04 * w * w + 0.02 * up, 0])
    p.pelvis = np.array([6, 8 * w, 4 * w])
    p.back = np.array([6 - 8 * w * w, 16 * w, 5 * w])
    p.head = np.array([-6, 6 * w, 8 * w])
    for i, side in ((0, 1), (1, -1)):
        way = round_ + (0 if side > 0 else pi)
        p.arms[i] = Arm(
            26, 44 + 20 * w * w + 13 * sin(way), 84 + 15 * cos(way), -46, 0, 0, 50
        )
        p.feet[i] = Foot(0.06, 0, 0, 20 * up * smooth(-0.2, 0.8, -side * w), 12)
    p.knees = 14
    p.hair = np.array([5 * up, -7 * w])
    return p


def flap(t):
    """Wings, and knees that open and close with them."""
    p = Pose()
    a, up = beats(t)
    w = sin(a / 2)
    p.hips = np.array([0.03 * w, -0.12 + 0.07 * up, 0])
    p.pelvis = np.array([9, 0, 4 * w])
    p.back = np.array([9 - 6 * up, 12 * w, -4 * w])
    p.head = np.array([-12 + 14 * up, -8 * w, 9 * w])
    p.shrug += 7 * up
    for i, side in ((0, 1), (1, -1)):
        p.arms[i] = Arm(38 + 40 * up, 4, 122, -30, 0, 0, 30)
        p.feet[i] = Foot(0.05, 0, 0, 14 * up, 22 - 30 * up)
    p.knees = 24 - 22 * up
    p.hair = np.array([10 - 20 * up, 0])
    return p


def guitar(t):
    """On a guitar that nobody sees; every other bar the knee comes up for the solo."""
    p = Pose()
    a, up = beats(t)
    beat = (t * 2) % 8
    solo = keys(beat, (0, 0), (3.5, 0), (4.2, 1), (7.3, 1), (8, 0))
    strum = sin(2 * a)
    p.hips = np.array([-0.03 * solo, -0.06 + 0.03 * up, -0.01 * solo])
    p.pelvis = np.array([2 - 5 * solo, -14, 0])
    p.back = np.array([8 * (1 - up) - 16 * solo, -8, 5 - 3 * solo])
    p.head = np.array([16 * (1 - up) - 12 * solo, 12, 6 * sin(a) * solo])
    p.arms[0] = Arm(52 + 12 * solo, 30, 66 + 5 * sin(a), 10, 0, 0, 45, 30)
    p.arms[1] = Arm(24, 14, 84 + 13 * strum, -38, 0, 0, 40)
    p.feet[0] = Foot(0.07, 0.10 * solo * up, 0.10 * solo, 12 * up, 14)
    p.feet[1] = Foot(0.07, 0, -0.03, 0, 14)
    p.knees = 12
    p.hair = np.array([20 * (0.5 - up), 5 * sin(a)])
    return p


CLAP = Arm(8, 62, 46, -58, 0, 0, -4, 0)
APART = Arm(34, 58, 46, -14, 0, 0, -4, 0)


# To each other


def clap(t):
    """Six claps, higher and higher."""
    p = Pose()
    on = keys(t, (0, 0), (0.35, 1), (2.0, 1), (2.4, 0))
    hit = 0.5 + 0.5 * cos(2 * pi * (t - 0.4) / 0.28)
    p.hips[1] = -0.01 - 0.012 * hit * on
    p.back[0] = -3 * on + 3 * hit * on
    p.head += [-4 * on + 4 * hit * on, 0, 6 * on * sin(2 * pi * t / 1.2)]
    for i in range(2):
        p.arms[i] = blend(Arm(), blend(APART, CLAP, hit), on)
    p.shrug += 3 * on
    return p


def bow(t):
    """One hand on the heart, deep down, and up with a smile."""
    p = Pose()
    on = keys(t, (0, 0), (0.45, 1), (1.8, 1), (2.3, 0))
    low = keys(t, (0.25, 0), (0.9, 1), (1.25, 1), (1.9, 0))
    p.hips[2] = -0.05 * low
    p.hips[1] = -0.015 * low
    p.pelvis[0] = 15 * low
    p.back[0] = 28 * low
    p.head[0] = 14 * low - 6 * on
    p.arms[1] = blend(Arm(), Arm(20, 26, 96, -52, 0, 0, 4), on)
    p.arms[0] = blend(Arm(), Arm(46, -16, 14, 0, 0, 0, 4), on)
    p.feet[0].z -= 0.07 * on
    p.feet[0].pitch = 16 * on
    p.hair = np.array([-26 * low, 0])
    return p


def think(t):
    """A hand at the chin; then it comes to them."""
    p = Pose()
    on = keys(t, (0, 0), (0.5, 1), (2.5, 1), (3.0, 0))
    idea = keys(t, (2.0, 0), (2.2, 1), (2.6, 1), (3.0, 0))
    p.hips[0] = 0.02 * on
    p.back += [3 * on, -5 * on, -3 * on]
    p.head += [-8 * on - 4 * idea, 12 * on - 12 * idea, 10 * on - 14 * idea]
    p.arms[1] = blend(
        Arm(), blend(Arm(10, 62, 118, -30, 0, 0, 40), Arm(34, 70, 110, 0, 0, 0, 30, 30), idea), on
    )
    p.arms[0] = blend(Arm(), Arm(14, 30, 88, -62, 0, 0, 20), on)
    return p


def hurray(t):
    """Both arms up, and two jumps."""
    p = Pose()
    on = keys(t, (0.1, 0), (0.45, 1), (1.6, 1), (2.1, 0))
    dip = keys(t, (0, 0), (0.25, 1), (0.42, 0), (0.72, 0), (0.84, 1), (1.0, 0), (1.3, 0), (1.42, 0.8), (1.8, 0))
    air = sum(max(0, 1 - ((t - top) / 0.15) ** 2) for top in (0.57, 1.15))
    p.hips[1] = -0.12 * dip + 0.16 * air
    p.back[0] = 12 * dip - 8 * on
    p.head[0] = 4 * dip - 10 * on
    for i in range(2):
        p.feet[i].y = 0.16 * air
        p.feet[i].pitch = 32 * air
        p.arms[i] = blend(Arm(), Arm(122, 14, 8, 14 + 12 * air, 0, 0, 6, 40), on)
    p.shrug += 5 * on
    p.hair = np.array([-16 * air + 12 * dip, 0])
    return p
