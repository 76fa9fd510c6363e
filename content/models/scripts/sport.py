"""With a ball and on a board. Where the ball is, everybody's hands go; the ball itself has clips of its own."""
import os
import sys

import numpy as np
from moves import WALK, idle, walk
from pose import Arm, Foot, Pose, keys
from reaching import LEFT, RIGHT, reach
from shapes import smooth

sin, cos, pi = np.sin, np.cos, np.pi
BALL = 0.103  # its radius, in metres as all places here
BOUNCE = WALK / 30  # seconds, as long as two steps


def bounce(t):
    """Down to the ground and up again, beside the right foot."""
    s = abs(2 * (t / BOUNCE % 1) - 1)
    return np.array([-0.27, BALL + 0.47 * sin(pi / 2 * s), 0.27])


def dribble(p, t):
    at = bounce(t)
    reach(p, RIGHT, at + [0, BALL * 0.9 + max(0, 0.44 - at[1]) * 0.8, -0.02], Arm(20, 25, 60), curl=4)
    p.arms[LEFT] = Arm(34, 18, 44, -6, 0, 0, 20)
    p.head += [10, -8, 0]
    return p


def dribble_here(t):
    p = idle(0)
    low = 0.5 + 0.5 * cos(2 * pi * t / BOUNCE)
    p.hips = np.array([0, -0.07 - 0.012 * low, 0])
    p.pelvis, p.back = np.array([9.0, 0, 0]), np.array([6 + 2 * low, -6, 0])
    p.knees = 14
    for i, ahead in ((LEFT, 0.10), (RIGHT, -0.08)):
        p.feet[i] = Foot(0.06, 0, ahead, 0, 12)
    return dribble(p, t)


def dribble_on(t):
    return dribble(walk(t), t)


AIM = np.array([-0.05, 1.20, 0.36])  # beside the head one sees the hoop


def lifted(t):
    """From the last bounce up before the face."""
    up = smooth(0, 0.35, t)
    return bounce(0) * (1 - up) + AIM * up + [0, 0, 0.08 * sin(pi * up)]


def hold(p, at, curl=8):
    reach(p, RIGHT, at + [-0.03, -0.05, -0.075], Arm(20, 80, 100), curl=curl)
    reach(p, LEFT, at + [0.095, -0.01, -0.02], Arm(20, 80, 90), curl=curl)
    return p


def crouch(deep):
    p = Pose()
    p.hips = np.array([0, -0.13 * deep, 0])
    p.pelvis, p.back = np.array([8.0 * deep, 0, 0]), np.array([4.0 * deep, 0, 0])
    p.head = np.array([-12.0 * deep, 0, 0])
    p.knees = 5 + 10 * deep
    for i, ahead in ((LEFT, -0.04), (RIGHT, 0.08)):
        p.feet[i] = Foot(0.05, 0, ahead * deep, 0, 10)
    return p


def aim(t):
    return hold(crouch(smooth(0.05, 0.4, t)), lifted(t))


RELEASE, SHOT = 0.27, 0.9


def thrown(t):
    return AIM + np.array([0, 0.17, 0.10]) * smooth(0.08, RELEASE, t)


def shoot(t, far=1.0):
    """Up from the knees, a hop, and the hand goes after the ball."""
    p = crouch(1 - smooth(0, 0.22, t) + 0.5 * keys(t, (0.45, 0), (0.58, 1), (SHOT, 0)))
    air = max(0.0, 1 - ((t - 0.36) / 0.16) ** 2)
    p.hips[1] += 0.13 * air
    for foot in p.feet:
        foot.y, foot.pitch = 0.13 * air, 30 * air
    p.hair = np.array([-14 * air, 0])
    down = smooth(0.55, SHOT, t)
    hold(p, thrown(t) + [0, 0.04 * air, 0])
    after = smooth(RELEASE, RELEASE + 0.08, t) * (1 - down) * far
    p.arms[RIGHT].wrist += 40 * after
    if down:
        rest = dribble_here(0)
        for mine, other in zip(p.arms, rest.arms):
            for field in vars(mine):
                setattr(mine, field, getattr(mine, field) * (1 - down) + getattr(other, field) * down)
    return p


def fumble(t):
    return shoot(t, 0.2)


# A board: the left foot ahead, the figure looks along it over its shoulder.


def board(bend=1.0, lean=0.0):
    p = Pose()
    p.hips = np.array([0, -0.10 - 0.07 * bend, 0])
    p.pelvis, p.back = np.array([12.0 * bend, -62, lean]), np.array([10.0 * bend, 18, 0])
    p.head = np.array([-6.0 * bend, 40, 0])
    p.knees = 6
    p.feet = [Foot(-0.11, 0.05, 0.24, 0, -66), Foot(-0.11, 0.05, -0.24, 0, 78)]
    p.arms = [Arm(58, 22, 24, 10, 0, 0, 10), Arm(62, -14, 26, 8, 0, 0, 10)]
    return p


def get_on(t):
    """A hop onto it."""
    share = smooth(0.1, 0.5, t)
    p, stand = board(share), Pose()
    air = max(0.0, 1 - ((t - 0.3) / 0.2) ** 2)
    for name in ("hips", "pelvis", "head"):
        setattr(p, name, getattr(p, name) * share)
    p.back = p.back * share
    p.hips[1] += 0.16 * air
    for foot, other in zip(p.feet, stand.feet):
        for field in vars(foot):
            setattr(foot, field, getattr(foot, field) * share + getattr(other, field) * (1 - share))
        foot.y += 0.16 * air
    for arm, other in zip(p.arms, stand.arms):
        for field in vars(arm):
            setattr(arm, field, getattr(arm, field) * share + getattr(other, field) * (1 - share))
    return p


def glide(t):
    a = 2 * pi * t / 2.4
    p = board(1 + 0.25 * sin(2 * a), 3 * sin(a))
    p.hips[0] += 0.02 * sin(a)
    for i, arm in enumerate(p.arms):
        arm.out += 9 * sin(a + i)
        arm.fwd += 6 * cos(a + i)
    p.hair = np.array([16 + 6 * sin(2 * a), 0])
    return p


def spring(t):
    """Knees up, one hand to the board, and down again."""
    tuck = keys(t, (0, 0), (0.22, 1), (0.62, 1), (0.9, 0))
    p = board(1 + 0.9 * tuck)
    for foot in p.feet:
        foot.y += 0.14 * tuck
    p.arms[LEFT].out += 50 * tuck
    p.arms[RIGHT].out -= 34 * tuck
    p.hair = np.array([-20 * tuck, 0])
    return p


MOVES = {
    "basketball_idle": (dribble_here, WALK, 1),
    "basketball_walk": (dribble_on, WALK, 1),
    "basket_xuli": (aim, 15, 1),
    "basketball_cg": (shoot, 27, 1),
    "basketball_cw": (fumble, 27, 1),
    "skiguodu": (get_on, 21, 1),
    "skihuabanxingzou": (glide, 72, 2),
    "skitiao": (spring, 27, 1),
}
LOOPS = {"basketball_idle", "basketball_walk", "skihuabanxingzou"}
EVENTS = {
    "basketball_cg": ((RELEASE, "BallCGFunction"), (SHOT, "BallCGEndFunction")),
    "basketball_cw": ((RELEASE, "BallCWFunction"), (SHOT, "BallCWEndFunction")),
    "skiguodu": ((0.45, "SkierStartClip"),),
}
BALLS = {"ball_dribble": (bounce, BOUNCE, True), "ball_aim": (lifted, 0.5, False),
         "ball_throw": (thrown, RELEASE, False)}


def write_balls(out):
    """What the ball does meanwhile, from the feet of whoever has it."""
    sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), "things"))
    import gltf

    for name, (place, seconds, loops) in BALLS.items():
        file = gltf.File()
        ball = file.node("basketball", file.node("ball"))
        times = np.linspace(0, seconds, max(2, int(seconds * 40)) + 1)
        turns = np.array([(sin(a), 0, 0, cos(a)) for a in times / seconds * pi * loops])
        places = np.array([place(t) if not loops or t < seconds else place(0) for t in times])
        file.animation(name, times, [(ball, "translation", places), (ball, "rotation", turns)], loops)
        file.write(os.path.join(out, name + ".glb"))
        print(f"MADE {name}")
