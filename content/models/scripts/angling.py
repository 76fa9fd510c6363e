"""With a fishing rod in the right hand. The hand turns the rod, which leans from the thumb's side towards the fingers: with
the thumb on top it points ahead and up, and swings back over the shoulder when the hand goes up.
"""
import numpy as np
from moves import RATE, RUN, WALK, breathe, idle, jump, run, walk
from pose import Arm, Pose, keys
from reaching import LEFT, RIGHT, place, reach
from skeleton import hand_frame

sin, cos, pi = np.sin, np.cos, np.pi
GRIP = 75
CARRIES, WAITS, PULLS = (-0.24, 0.72, 0.25), (-0.13, 0.70, 0.29), (-0.14, 0.78, 0.25)
BELOW = np.array((0.07, -0.07, -0.03))  # the other hand, when it helps


def hold(p, at=CARRIES, out=10, fwd=20, bend=85):
    reach(p, RIGHT, at, Arm(out, fwd, bend), curl=GRIP)
    _, turn = place(p, "Hand_R")
    along, thumb = (turn @ axis for axis in hand_frame(-1)[:2])
    top = np.cross(along, (1, 0, 0))
    p.arms[RIGHT].roll = np.degrees(np.arctan2(np.cross(thumb, top) @ along, thumb @ top))
    return p


def both_hold(p, at):
    hold(p, at, 8, 30, 80)
    return reach(p, LEFT, np.array(at) + BELOW, Arm(8, 30, 80), curl=GRIP)


def hug_fish(p):
    """It lies on the left arm."""
    hold(p, (-0.29, 0.70, 0.18))
    return reach(p, LEFT, (0.07, 0.68, 0.27), Arm(4, 26, 92), curl=30)


# -- Going about -----------------------------------------------------------------------------------------------------


def with_(hands, move):
    return lambda t: hands(move(t))


# -- Casting ---------------------------------------------------------------------------------------------------------

THROWS, BACK = 0.72, 1.12  # when the line flies, and when it is in again


def cast(t):
    """Back over the shoulder, forward, and down to wait."""
    p = breathe(Pose(), t, 3)
    swing = keys(t, (0, 0), (0.45, -1), (0.60, -0.9), (0.80, 1), (1.3, 0.1))
    at = keys(t, (0, *CARRIES), (0.45, -0.40, 1.04, -0.03), (0.58, -0.39, 1.05, -0.02), (0.78, -0.24, 0.92, 0.36), (1.3, *WAITS))
    p.hips += [0, -0.02 * abs(swing), 0.05 * swing]
    p.pelvis += [2 * swing, 10 * swing, 0]
    p.back += [9 * swing, 14 * swing, 0]
    p.head += [-6 * swing, -16 * swing, 0]
    p.feet[0].z, p.feet[1].z = 0.08, -0.08
    p.feet[1].pitch = 16 * max(0, swing)
    hold(p, at, 20, 40, 80)
    helps = keys(t, (0.85, 0), (1.3, 1))
    other = np.array((0.30, 0.70, 0.12)) * (1 - helps) + (np.array(WAITS) + BELOW) * helps
    return reach(p, LEFT, other, Arm(20, 30, 60), curl=12 + (GRIP - 12) * helps)


def wait(t):
    p = breathe(Pose(), t, 3)
    a = 2 * pi * t / 6
    p.hips += [0.012 * sin(a), 0, 0]
    p.head += [5, 5 * sin(a - 0.5), 0]
    p.feet[0].z, p.feet[1].z = 0.08, -0.08
    x, y, z = WAITS
    return both_hold(p, (x, y + 0.006 * sin(2 * a), z))


def pull(t, on=1.0):
    """Leaning against something that pulls, one hand at the reel."""
    p = Pose()
    a = 2 * pi * t / 1.2
    p.hips += [0, -0.07 * on, (-0.09 + 0.02 * sin(a)) * on]
    p.pelvis += [-4 * on, 0, 3 * sin(a) * on]
    p.back += [(-13 + 4 * sin(a)) * on, 0, -4 * sin(a) * on]
    p.head += [(10 - 2 * sin(a)) * on, 0, 4 * sin(a + 0.5) * on]
    p.feet[0].z, p.feet[1].z = 0.16, -0.10
    p.knees = 12
    at = np.array(WAITS) * (1 - on) + np.array(PULLS) * on + (0, 0.02 * sin(a) * on, 0)
    hold(p, at, 8, 30, 80)
    round_ = 2 * pi * t / 0.4
    turns = np.array((0.10, 0.045 * sin(round_), 0.02 + 0.045 * cos(round_))) * on + BELOW * (1 - on)
    return reach(p, LEFT, at + turns, Arm(10, 34, 80), curl=GRIP)


def hooked(t):
    return pull(t, keys(t, (0, 0), (0.35, 1), (0.6, 1)))


def reel_in(t):
    """Up with the rod; the line comes back to the hand."""
    p = breathe(Pose(), t, 3)
    up = keys(t, (0, 0), (0.42, 1), (0.62, 0.9), (1.1, 0), (1.2, 0))
    at = keys(t, (0, *WAITS), (0.42, -0.26, 1.00, 0.20), (0.62, -0.27, 0.98, 0.18), (1.1, *CARRIES), (1.2, *CARRIES))
    p.hips += [0, 0.01 * up, -0.05 * up]
    p.back += [-10 * up, -6 * up, 0]
    p.head += [4 * up, 4 * up, 0]
    p.feet[0].z, p.feet[1].z = 0.08 * (1 - 0.6 * t), -0.08 * (1 - 0.6 * t)
    hold(p, at, 16, 36, 90)
    catches = keys(t, (0, 1, 0), (0.4, 0.3, 0.4), (0.7, 0, 1), (1.2, 0, 0))
    rest = np.array((0.28, 0.62, 0.08))
    other = (np.array(WAITS) + BELOW) * catches[0] + np.array((0.08, 0.95, 0.32)) * catches[1]
    other = other + rest * (1 - catches.sum())
    return reach(p, LEFT, other, Arm(16, 30, 60), curl=30)


MOVES = {
    "fish_nayuguan_idle": (with_(hold, idle), 180, 3),
    "fish_nayuguan_walk": (with_(hold, walk), WALK, 1),
    "fish_nayuguan_run": (with_(hold, run), RUN, 1),
    "fish_nayuguan_tiao": (with_(hold, jump), 24, 1),
    "fish_paogan": (cast, round(1.3 * RATE), 1),
    "fish_fishing_idle": (wait, 180, 3),
    "fish_fishing_fished": (hooked, round(0.6 * RATE), 1),
    "fish_fishing_fished_loop": (pull, round(1.2 * RATE), 1),
    "fish_shougan": (reel_in, round(1.2 * RATE), 1),
    "fish_baoyu_idle": (with_(hug_fish, idle), 180, 3),
    "fish_baoyu_walk": (with_(hug_fish, walk), WALK, 1),
    "fish_baoyu_run": (with_(hug_fish, run), RUN, 1),
    "fish_baoyu_tiao": (with_(hug_fish, jump), 24, 1),
}
LOOPS = {f"fish_{name}" for name in ("nayuguan_idle", "nayuguan_walk", "nayuguan_run", "fishing_idle", "fishing_fished_loop",
                                     "baoyu_idle", "baoyu_walk", "baoyu_run")}
EVENTS = {"fish_paogan": [(THROWS, "PaoYuGanFunction")], "fish_shougan": [(BACK, "ShouYuGanFunction")]}
