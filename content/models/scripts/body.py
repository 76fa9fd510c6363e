"""The bare bodies, from neck to feet."""
import numpy as np
from shapes import BLEND, Solid, smooth
from skeleton import ANKLE, BALL, ELBOW, HIP, KNEE, SHOULDER, THIGH, WRIST, hand_frame, mirrored

MALE, FEMALE = 1, 2


def sides():
    return ((1, lambda p: np.asarray(p, float)), (-1, mirrored))


def skin(gender):
    """Everything below the chin."""
    wide = 1.03 if gender == MALE else 0.97
    s = Solid()
    s.ball([0, HIP + 0.02, 0], [0.185, 0.15, 0.14])
    s.ball([0, HIP + 0.21, 0], [0.165 * wide, 0.16, 0.130], how=BLEND, blend=0.10)
    s.ball([0, HIP + 0.40, 0], [0.190 * wide, 0.17, 0.135], how=BLEND, blend=0.12)
    s.limb([0, HIP + 0.5, 0], [0, HIP + 0.70, 0.004], 0.078, 0.074, how=BLEND, blend=0.07)
    for side, at in sides():
        s.limb(at(THIGH + [0, -0.03, 0]), at(KNEE), 0.094, 0.078, how=BLEND, blend=0.03)
        s.limb(at(KNEE), at(ANKLE), 0.078, 0.064, how=BLEND, blend=0.02)
        s.ball(at(ANKLE + [0, -0.072, -0.010]), [0.060, 0.062, 0.066], how=BLEND, blend=0.03)
        s.limb(
            at(ANKLE + [0, -0.078, 0.02]),
            at(BALL + [0, 0.002, 0.02]),
            0.054,
            0.050,
            how=BLEND,
            blend=0.03,
        )
        s.limb(at(SHOULDER), at(ELBOW), 0.068, 0.058, how=BLEND, blend=0.05)
        s.limb(at(ELBOW), at(WRIST), 0.058, 0.047, how=BLEND, blend=0.02)
        hand(s, side, at(WRIST))
    return s


def hand(s, side, wrist):
    """A mitten with a thumb; the fingers show as soft furrows."""
    along, thumb, palm = hand_frame(side)
    axes = np.stack([along, thumb, palm], axis=1)
    put = lambda a, t, p: wrist + along * a + thumb * t + palm * p
    s.ball(put(0.044, 0, 0), [0.052, 0.050, 0.036], how=BLEND, blend=0.025, turn=axes)
    for across, reach in ((0.031, 0.098), (0.010, 0.110), (-0.011, 0.106), (-0.031, 0.092)):
        s.limb(
            put(0.062, across * 1.02, 0.001),
            put(reach, across, 0.010),
            0.0215,
            0.0185,
            how=BLEND,
            blend=0.010,
        )
    s.limb(
        put(0.026, 0.030, 0.010), put(0.066, 0.072, 0.016), 0.024, 0.0195, how=BLEND, blend=0.014
    )


def hands_matter(p):
    """Where a bare body needs its triangles: what clothes never cover."""
    return 0.9 * smooth(0.42, 0.47, np.abs(p[:, 0]))


def toes(gender):
    """The skin with feet as open shoes show them."""
    s = skin(gender)
    for side, at in sides():
        for across, ahead, size in (
            (-0.027, 0.060, 0.0280),
            (-0.003, 0.065, 0.0210),
            (0.014, 0.060, 0.0200),
            (0.029, 0.050, 0.0190),
            (0.041, 0.037, 0.0180),
        ):
            s.ball(at(BALL + [across, -0.020, ahead]), size, how=BLEND, blend=0.012)
    return s
