"""What two people do together. The one in front stands at 0 and looks along z; the other one looks back from some way
off, or is carried and moves with the first.

Every action is a function from seconds to the poses of both, so that hands can meet.
"""
import copy
import functools

import numpy as np
from moves import RUN, RATE, WALK, breathe, idle, run, walk
from pose import Arm, Foot, Pose, keys, solve
from reaching import LEFT, RIGHT, both, place, reach
from shapes import turn_x, turn_y, turn_z
from skeleton import SCALE

sin, cos, pi = np.sin, np.cos, np.pi
def across(place, far):
    """The same place for the one who stands opposite."""
    return (-place[0], place[1], far - place[2])


# -- They end by themselves ------------------------------------------------------------------------------------------

CLAP, HUG = 0.7, 0.5  # how far apart they stand, in metres


def clap(t):
    """High five, with both hands."""
    up = keys(t, (0, 0), (0.34, 1), (0.52, 1), (1.1, 0))
    hit = keys(t, (0.2, 0), (0.46, 1), (0.60, 0.8), (0.9, 0))
    poses = []
    for _ in range(2):
        p = breathe(Pose(), t, 3)
        p.hips += [0, -0.03 * keys(t, (0, 0), (0.2, 1), (0.42, 0), (0.7, 0.6), (1.1, 0)), 0.02 * hit]
        p.back[0] += 5 * hit - 4 * up
        p.head[0] += -9 * up
        meet = np.array([0.17, 0.80 + 0.32 * up, 0.16 + 0.19 * hit])
        if up > 0.02:
            both(p, meet, Arm(22, 60 * up, 70 - 40 * hit, 0, 0, 0, 2))
        for arm in p.arms:
            arm.roll, arm.wrist = 0, 20 * up
        poses.append(p)
    return poses


def fist(t):
    on = keys(t, (0, 0), (0.36, 1), (0.62, 1), (1.2, 0))
    hit = keys(t, (0.2, 0), (0.44, 1), (0.58, 0.8), (0.9, 0))
    poses = []
    for _ in range(2):
        p = breathe(Pose(), t, 3)
        p.pelvis[1] += 10 * on
        p.back[1] += 14 * on
        p.head[1] += -20 * on
        p.hips += [0, -0.012 * on, 0.01 * hit]
        if on > 0.02:
            reach(p, RIGHT, (-0.10 * (1 - hit), 0.88, 0.20 + 0.135 * hit), Arm(8, 62 * on, 60 - 35 * hit), 95)
        poses.append(p)
    return poses


def pat(t):
    """A hand on the head, three times gently."""
    on = keys(t, (0, 0), (0.45, 1), (1.9, 1), (2.4, 0))
    stroke = sin(2 * pi * (t - 0.5) / 0.5) * keys(t, (0.5, 0), (0.6, 1), (1.8, 1), (1.9, 0))
    one, other = breathe(Pose(), t, 3), breathe(Pose(), t, 3)
    one.back += [6 * on, 12 * on, 5 * on]
    one.hips += [0, 0.045 * on, 0.02 * on]
    for foot in one.feet:
        foot.pitch = 22 * on
    one.head += [-8 * on, -10 * on, 9 * on]
    other.hips += [0, -0.24 * on, -0.04 * on]
    other.back[0] += 6 * on
    other.head += [5 * on, 3 * stroke, 6 * on * sin(t * 4)]
    other.shrug += 9 * on
    neck, turn = place(other, "Head")
    crown = neck * SCALE + turn @ solve(other)[0]["Head"] @ [0.13, 0.30, 0.25]
    if on > 0.02:
        target = np.array(across(crown, CLAP))
        down = np.array([-0.24, 0.75, 0.1])
        reach(one, RIGHT, down + (target + [0.04 * stroke, 0.01 * abs(stroke), 0] - down) * on, Arm(15, 120 * on, 20), 20)
        both(other, (0.10, 0.80, 0.17), Arm(10, 40, 100, -20))
        for i, arm in enumerate(other.arms):
            still = Arm()
            for f in vars(arm):
                setattr(arm, f, getattr(still, f) * (1 - on) + getattr(arm, f) * on)
    return one, other


def hug(kind):
    """1: close and short, 2: soft, swaying, 3: a bear's, off the ground."""

    def move(t):
        end = (2.2, 3.0, 2.6)[kind - 1]
        on = keys(t, (0, 0), (0.5, 1), (end - 0.5, 1), (end, 0))
        open_ = keys(t, (0, 0), (0.22, 1), (0.5, 0), (end - 0.5, 0), (end - 0.25, 0.7), (end, 0))
        sway = sin(2 * pi * (t - 0.5) / 1.0) * on * (0.3, 1, 0.5)[kind - 1]
        lift = keys(t, (0.6, 0), (0.95, 1), (end - 0.9, 1), (end - 0.55, 0)) if kind == 3 else 0
        poses = []
        for who in (0, 1):
            p = breathe(Pose(), t, 3)
            way = 1 if who == 0 else -1
            p.hips += [-0.13 * on + 0.03 * sway * way, -0.015 * on, 0.05 * on]
            p.pelvis += [3 * on, 4 * on, 3 * sway * way]
            p.back += [5 * on, 6 * on, -10 * on + 3 * sway * way]
            p.neck[2] -= 8 * on
            p.head += [3 * on, 12 * on, -13 * on]
            if lift:
                p.hips[1] += (0.10 if who else -0.02) * lift
                p.back[0] += (6 if who else -9) * lift
                if who:
                    for i, foot in enumerate(p.feet):
                        foot.y, foot.pitch, foot.z = 0.13 * lift, 45 * lift, -0.10 * lift * (1 + i * 0.4)
            wide = np.array([0.40, 0.92, 0.24])
            round_ = np.array([0.14, 0.86 + (0.04 if who else 0), 0.45])
            if on + open_ > 0.04:
                target = wide * open_ + round_ * (1 - open_)
                free = min(1, on + open_)
                both(p, target * free + np.array([0.26, 0.72, 0.06]) * (1 - free), Arm(38, 50, 40, 0, 0, 0, 16), -0.07 * on)
            poses.append(p)
        return poses

    return move


def propose(t):
    """Down on a knee with both hands out; the other one covers the mouth, nods, and takes the hands."""
    down = keys(t, (0, 0), (0.7, 1), (3.1, 1), (3.8, 0))
    yes = keys(t, (1.6, 0), (2.1, 1), (3.1, 1), (3.6, 0))
    wow = keys(t, (0.5, 0), (0.9, 1), (1.6, 1), (2.0, 0))
    one, other = breathe(Pose(), t, 3), breathe(Pose(), t, 3)
    one.hips += [0, -0.40 * down, -0.05 * down]
    one.feet[LEFT] = Foot(0.02, 0, 0.20 * down, 0, 6)
    one.feet[RIGHT] = Foot(0.0, 0.02 * down, -0.36 * down, 72 * down, 0)
    one.head[0] -= 20 * down
    other.head += [14 * down + 6 * yes * sin(2 * pi * t / 0.55), 0, 0]
    other.back[0] += 7 * down
    other.shrug += 7 * wow
    give = np.array([0.05, 0.74, 0.36])
    if down > 0.02:
        rest = np.array([0.24, 0.70, 0.08])
        both(one, rest + (give - rest) * down, Arm(5, 60, 40))
        face = np.array([0.09, 1.10, 0.33])
        take = np.array([0.05, 0.78, CLAP - 0.36])
        spot = np.array([0.27, 0.72, 0.06])
        spot = spot + (face - spot) * wow + (take - spot) * yes * (1 - wow)
        both(other, spot, Arm(15, 60, 90 * wow + 20))
    return one, other


# -- One of them is carried ------------------------------------------------------------------------------------------


def gait(t, pace):
    if pace == "Idle":
        return idle(t)
    return walk(t) if pace == "Walk" else run(t)


def bounce(t, pace):
    """How the hips of who walks go up and down: whoever is carried goes with them."""
    p = gait(t, pace)
    return p.hips


def bride(pace):
    def move(t):
        one, other = gait(t, pace), Pose()
        if pace != "Idle":
            one.back[0] -= 5
        one.back[0] -= 6
        one.back[1] *= 0.2
        one.pelvis[1] *= 0.5
        both(one, (0.17, 0.86, 0.30), Arm(10, 55, 70))
        reach(one, RIGHT, (-0.20, 0.84, 0.31), Arm(10, 55, 70))
        other.at = np.array([-0.05, 0.25, 0.40]) / SCALE * 0.76 + one.hips
        other.whole = turn_z(-58) @ turn_y(-72) @ turn_x(-12)
        swing = sin(2 * pi * t * (0.5 if pace == "Idle" else 2))
        other.legs = [(88 + 2 * swing, 2, 62 + 5 * swing), (80 - 2 * swing, 2, 58 - 5 * swing)]
        other.head += [8, 6, 6]
        other.arms = [Arm(24, 70, 70, 0, 0, 0, 20), Arm(14, 34, 80, -30, 0, 0, 20)]
        return one, other

    return move


def piggyback(pace):
    def move(t):
        one, other = gait(t, pace), Pose()
        one.back[0] += 14
        one.pelvis[0] += 5
        one.back[1] *= 0.3
        one.head[0] -= 14
        for hand, side in ((LEFT, 1), (RIGHT, -1)):
            reach(one, hand, (side * 0.20, 0.62, 0.0), Arm(26, -18, 60, -30))
        other.at = np.array([0, 0.27, -0.30]) + one.hips
        other.pelvis[0] = 22
        other.legs = [(64, 26, 78), (64, 26, 78)]
        swing = sin(2 * pi * t * (0.5 if pace == "Idle" else 2))
        other.back += [6, 0, 3 * swing]
        other.head += [-16, 8 * sin(pi * t / 3), 5 * swing]
        other.arms = [Arm(14, 78, 34, -14, 0, 0, 14), Arm(14, 78, 34, -14, 0, 0, 14)]
        return one, other

    return move


BESIDE = 0.74  # metres to the right


def hands(pace):
    def move(t):
        one, other = gait(t, pace), gait(t, pace)
        other.at = np.array([-BESIDE / SCALE, 0, 0])
        swing = 0.0 if pace == "Idle" else sin(2 * pi * t * RATE / (WALK if pace == "Walk" else RUN))
        meet = np.array([-BESIDE / 2, 0.74, 0.03 + 0.07 * swing])
        reach(one, RIGHT, meet, Arm(42, 5 + 14 * swing, 12), 30)
        reach(other, LEFT, meet, Arm(42, 5 + 14 * swing, 12), 30)
        one.head[1] -= 9
        other.head[1] += 9
        return one, other

    return move


# -- Before the other one has answered -----------------------------------------------------------------------------------


def ready(kind):
    """Standing with the hands where they'll be needed, for as long as it takes."""
    wait = {
        "Hug": ((0.40, 0.92, 0.22), Arm(60, 40, 20)),
        "ClapHand": ((0.17, 1.12, 0.22), Arm(22, 60, 70)),
        "FistPound": ((0.10, 0.88, 0.30), Arm(8, 62, 40)),
        "TouchHead": ((0.16, 1.10, 0.26), Arm(22, 70, 60)),
        "PrincessEmbrace": ((0.18, 0.82, 0.30), Arm(12, 55, 60)),
        "HoldHand": ((0.36, 0.80, 0.14), Arm(48, 20, 10)),
    }

    def move(t):
        p = idle(t * 2)
        nod = sin(2 * pi * t / 1.5)
        if kind == "BackHuman":  # bent forward, hands behind
            p.back[0] += 24
            p.hips[1] -= 0.09
            p.head[0] -= 20
            for hand, side in ((LEFT, 1), (RIGHT, -1)):
                reach(p, hand, (side * 0.22, 0.62, -0.12), Arm(26, -40, 30))
            return p, p
        if kind == "Propose":
            return propose(1.2)[0], p
        (x, y, z), near = wait[kind]
        one_hand = kind in ("FistPound", "TouchHead", "HoldHand")
        for hand, side in ((RIGHT, -1),) if one_hand else ((LEFT, 1), (RIGHT, -1)):
            reach(p, hand, (side * x, y + 0.02 * nod, z), Arm(**vars(near)), 95 if kind == "FistPound" else 6)
        p.head += [-4 - 3 * nod, 0, 5 * nod]
        return p, p

    return move


def side_of(move, who):
    return lambda t: copy.deepcopy(move(t)[who])


# name: move, frames, one key in so many frames; what ends it calls this
MOVES, LOOPS, ENDS = {}, set(), {}


def add(name, move, seconds, loops=False, end=None):
    move = functools.cache(move)  # for both of them
    for who, side in enumerate(("Front", "Back")):
        clip = f"invert{side}_{name}"
        MOVES[clip] = (side_of(move, who), round(seconds * RATE), 1)
        if loops:
            LOOPS.add(clip)
        if end:
            ENDS[clip] = (end, 2 - who)


for number, length in ((1, 2.2), (2, 3.0), (3, 2.6)):
    add(f"Hug{number}", hug(number), length, end="InvertHug")
    MOVES[f"main_Hug{number}"] = (side_of(ready("Hug"), 0), 90, 2)
for action, how, length in (("ClapHand", clap, 1.1), ("FistPound", fist, 1.2), ("TouchHead", pat, 2.4), ("Propose", propose, 3.8)):
    add(action, how, length, end="Invert" + action)
    MOVES[f"main_{action}"] = (side_of(ready(action), 0), 90, 2)
for action, how in (("PrincessEmbrace", bride), ("BackHuman", piggyback), ("HoldHand", hands)):
    MOVES[f"main_{action}"] = (side_of(ready(action), 0), 90, 2)
    add(action, how("Idle"), 6, True)
    for pace, frames in (("Idle", 180), ("Walk", WALK), ("Run", RUN)):
        women = "_Women" if action == "HoldHand" and pace != "Idle" else ""
        add(f"{action}_{pace}{women}", how(pace), frames / RATE, True)
LOOPS |= {name for name in MOVES if name.startswith("main_")}
