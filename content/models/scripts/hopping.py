"""From pad to pad in time with a song: one leap takes a second here; the game plays it as fast as the song wants it."""
import numpy as np
from pose import Arm, Foot, Pose
from reaching import LEFT, RIGHT
from seeking import mix
from shapes import smooth

OPEN = -4


def lands(foot):
    """On one foot, the knee gives way, the other leg swings through."""
    p, other = Pose(), RIGHT - foot + LEFT
    p.hips = np.array([0.03 if foot == LEFT else -0.03, -0.15, 0.0])
    p.pelvis, p.back, p.head = np.array([10.0, 0, 0]), np.array([16.0, 0, 0]), np.array([-20.0, 0, 0])
    p.knees = 10
    p.feet[foot] = Foot(-0.03, 0, 0.02, 0, 8)
    p.feet[other] = Foot(-0.02, 0.16, -0.22, 50, 8)
    p.arms[foot], p.arms[other] = Arm(46, -44, 30, 0, 0, 0, OPEN), Arm(38, 52, 60, 0, 0, 0, OPEN)
    p.hair = np.array([-12.0, 0])
    return p


def leaps(foot):
    """Off that foot, the other knee high, an arm to the sky."""
    p, other = Pose(), RIGHT - foot + LEFT
    p.afloat = True
    p.hips = np.array([0, 0.02, 0.03])
    p.pelvis, p.back, p.head = np.array([4.0, 0, 0]), np.array([-8.0, 0, 0]), np.array([-8.0, 0, 0])
    p.knees = 10
    p.feet[foot] = Foot(0, 0.07, -0.24, 58, 6)
    p.feet[other] = Foot(0, 0.38, 0.18, 8, 6)
    p.arms[foot], p.arms[other] = Arm(134, 22, 10, 10, 0, 0, OPEN), Arm(62, -30, 24, 0, 0, 0, OPEN)
    p.shrug += 6
    p.hair = np.array([-16.0, 0])
    return p


def floats(foot):
    """Arms out like wings, the legs change."""
    p, other = Pose(), RIGHT - foot + LEFT
    p.afloat = True
    p.hips = np.array([0, 0.03, 0.0])
    p.back, p.head = np.array([-4.0, 0, 0]), np.array([-2.0, 0, 0])
    p.knees = 16
    p.feet[foot] = Foot(0.04, 0.22, -0.16, 40, 10)
    p.feet[other] = Foot(0.04, 0.18, 0.16, 14, 10)
    for i in (LEFT, RIGHT):
        p.arms[i] = Arm(98, 6, 14, 12, 0, 0, OPEN, 20)
    p.shrug += 5
    p.hair = np.array([14.0, 0])
    return p


def hop(foot):
    """From that foot onto the other one."""
    stages = ((0, lands(foot)), (0.2, leaps(foot)), (0.6, floats(foot)), (1, lands(RIGHT - foot + LEFT)))

    def move(t):
        for (start, one), (end, other) in zip(stages, stages[1:]):
            if t <= end:
                return mix(one, other, smooth(start, end, t))
        return stages[-1][1]

    return move


MOVES = {"song_hop_left": (hop(LEFT), 30, 1), "song_hop_right": (hop(RIGHT), 30, 1)}
LOOPS = set()
