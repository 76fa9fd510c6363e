"""Clothes, as solids round the resting body. Every piece names its colours."""
import numpy as np
from body import FEMALE, MALE, sides
from hair import Lock
from shapes import BLEND, CUT, WITHIN, Solid, smooth, turn_x, turn_y, union
from skeleton import ANKLE, ARM, BALL, ELBOW, HEAD, HIP, KNEE, SHOULDER, THIGH, WRIST

UP = np.array([0, HIP, 0])


def width(gender):
    return 1.03 if gender == MALE else 0.97


def sleeves(s, paint, long):
    for side, at in sides():
        if long:
            s.limb(at(SHOULDER), at(ELBOW), 0.088, 0.081, paint, BLEND, 0.04)
            s.limb(at(ELBOW), at(WRIST - ARM * 0.015), 0.081, 0.075, paint, BLEND, 0.02)
        else:
            s.limb(at(SHOULDER), at(SHOULDER + ARM * 0.13), 0.086, 0.095, paint, BLEND, 0.04)


def cuffs(paint, r=0.071):
    s = Solid()
    for side, at in sides():
        s.limb(at(WRIST - ARM * 0.032), at(WRIST + ARM * 0.004), r, r - 0.002, paint)
    return s


def shirt(gender, loose=0.0, long=False, hem=False):
    w = width(gender)
    s = Solid().box(UP + [0, 0.285, 0], [(0.198 + loose) * w, 0.285, 0.152 + loose], 0.145, "cloth")
    s.ball(UP + [0, 0.13, 0], [0.212 + loose, 0.14, 0.17 + loose], "cloth", BLEND, 0.10)
    s.ball(UP + [0, 0.50, -0.055], [0.13, 0.075, 0.085], "cloth", BLEND, 0.04)  # over the nape
    s.ball(UP + [0, 0.50, 0.042], [0.13, 0.075, 0.085], "cloth", BLEND, 0.04)  # and the throat
    sleeves(s, "cloth", long)
    if hem:
        s.ball(UP + [0, 0.035, 0], [0.218, 0.058, 0.186], "cloth", BLEND, 0.02)
    return s


def collar(paint="trim"):
    return Solid().ring(UP + [0, 0.562, -0.004], 0.092, 0.025, paint, turn=turn_x(6))


def tee(gender):
    return [shirt(gender), collar()]


def sweater(gender):
    return [shirt(gender, 0.022, True, True), collar(), cuffs("cloth")]


def hoodie(gender):
    hood = Solid().ring(UP + [0, 0.575, -0.03], 0.125, 0.058, "cloth", turn=turn_x(12))
    hood.ball(UP + [0, 0.50, -0.17], [0.15, 0.14, 0.08], "cloth", BLEND, 0.06)
    pocket = Solid().box(UP + [0, 0.13, 0.185], [0.115, 0.062, 0.03], 0.03, "cloth")
    strings = Solid().limb(
        UP + [-0.05, 0.54, 0.13], UP + [-0.055, 0.40, 0.185], 0.0125, 0.0125, "trim"
    )
    strings.limb(UP + [0.05, 0.54, 0.13], UP + [0.055, 0.42, 0.185], 0.0125, 0.0125, "trim")
    return [shirt(gender, 0.022, True, True), hood, pocket, strings, cuffs("cloth")]


def jacket(gender):
    inner = Solid().box(UP + [0, 0.29, 0], [0.070, 0.272, 0.1795], 0.06, "trim")
    inner.ball(UP + [0, 0.13, 0], [0.070, 0.135, 0.198], "trim", BLEND, 0.03)
    inner.box(UP + [0, 0.3, 0.5], [1, 1, 0.45], 0, "trim", WITHIN)  # only in front
    neck = Solid().ring(UP + [0, 0.575, -0.01], 0.118, 0.040, "cloth", turn=turn_x(10))
    neck.box(UP + [0, 0.57, 0.14], [0.062, 0.2, 0.1], 0.01, "cloth", CUT, 0.02)
    pockets = Solid().box(UP + [-0.135, 0.14, 0.19], [0.045, 0.012, 0.014], 0.008, "trim")
    pockets.box(UP + [0.135, 0.14, 0.19], [0.045, 0.012, 0.014], 0.008, "trim")
    return [shirt(gender, 0.022, True), inner, neck, pockets, cuffs("trim")]


def legs(thigh, knee, ankle, to):
    """Trousers down to `to` of the leg: 1 is the knee, 2 the ankle."""
    halves = []
    for _, at in sides():
        s = Solid().ball(UP, [0.212, 0.14, 0.172], "cloth")
        hip, bend, foot = at(THIGH), at(KNEE), at(ANKLE)
        s.limb(hip, hip + (bend - hip) * min(to, 1), thigh, knee, "cloth", BLEND, 0.035)
        if to > 1:
            s.limb(bend, bend + (foot - bend) * (to - 1), knee, ankle, "cloth", BLEND, 0.015)
        halves.append(s)
    # Each leg grows out of the hips, but the two only touch.
    both = Solid().field(
        union(halves),
        np.minimum(halves[0].low, halves[1].low),
        np.maximum(halves[0].high, halves[1].high),
        "cloth",
    )
    both.thinnest = 0.05
    return both


def trousers(gender):
    return [legs(0.120, 0.100, 0.098, 1.80)]


def shorts(gender):
    return [legs(0.120, 0.122, 0, 0.60)]


def skirt(gender):
    s = Solid().cone(UP + [0, -0.06, 0], 0.17, 0.30, 0.17, 0.035, "cloth")
    s.ball(UP + [0, 0.05, 0], [0.200, 0.10, 0.165], "cloth", BLEND, 0.04)
    s.even = 0.046
    return [s]


def dress(gender):
    s = Solid().box(UP + [0, 0.345, 0], [0.192, 0.215, 0.149], 0.135, "cloth")
    for side, at in sides():
        s.limb(at(UP + [0.085, 0.475, -0.002]), at(SHOULDER), 0.086, 0.090, "cloth", BLEND, 0.03)
        s.ball(at(SHOULDER + ARM * 0.040), 0.100, "cloth", BLEND, 0.03)
    s.cone(UP + [0, -0.02, 0], 0.27, 0.36, 0.155, 0.04, "cloth", BLEND, 0.07)
    s.even = 0.050
    return [s, Solid().ring(UP + [0, 0.165, 0], 0.172, 0.026, "trim")]


def shoes(gender):
    upper, sole, laces, socks = Solid(), Solid(), Solid(), Solid()
    for side, at in sides():
        heel = at(ANKLE + [0, -0.060, 0])
        turn = turn_y(side * 10)
        put = lambda x, y, z: heel + turn @ np.array([x, y, z], float)
        upper.limb(put(0, 0.012, -0.035), put(0, -0.008, 0.125), 0.092, 0.088, "cloth")
        upper.ball(put(0, 0.075, -0.03), 0.088, "cloth", BLEND, 0.05)
        sole.limb(put(0, -0.02, -0.04), put(0, -0.02, 0.125), 0.108, 0.106, "trim")
        for i in range(2):
            laces.limb(
                put(-0.034, 0.094 - i * 0.03, 0.054 + i * 0.038),
                put(0.034, 0.094 - i * 0.03, 0.054 + i * 0.038),
                0.0125,
                0.0125,
                "trim",
            )
        foot = at(ANKLE)
        socks.limb(foot + [0, 0.02, 0], foot + [0, 0.080, 0], 0.077, 0.079, "sock")
    floor = ANKLE[1] - 0.060
    upper.box([0, floor + 0.92, 0], [1, 0.96, 1], 0, "cloth", WITHIN)
    sole.box([0, floor - 0.051, 0], [1, 0.029, 1], 0, "trim", WITHIN)
    return [upper, sole, laces, socks]


def sandals(gender):
    sole, straps = Solid(), Solid()
    for side, at in sides():
        foot = at(BALL + [0, 0, 0])
        sole.limb(at(ANKLE + [0, -0.125, -0.03]), foot + [0, -0.040, 0.045], 0.074, 0.078, "cloth")
        for ahead, high, wide in ((0.022, 0.012, 0.058), (-0.042, 0.034, 0.062)):
            straps.ring(
                foot + [0, high - 0.030, ahead],
                wide,
                0.0125,
                "trim",
                turn=turn_x(90),
            )
    sole.box([0, 0.016, 0], [1, 0.016, 1], 0, "cloth", WITHIN)
    straps.box([0, 0.5, 0], [1, 0.49, 1], 0, "trim", WITHIN)
    return [sole, straps]


def glasses(gender):
    s = Lock()
    for side in (1, -1):
        s.ring(
            [side * 0.165, -0.012, 0.388],
            0.108,
            0.0145,
            "cloth",
            turn=turn_y(side * 12) @ turn_x(90),
        )
        s.limb([side * 0.272, 0.01, 0.352], [side * 0.425, 0.0, 0.02], 0.0125, 0.0125, "cloth")
    return [s.limb([-0.06, 0.0, 0.408], [0.06, 0.0, 0.408], 0.0125, 0.0125, "cloth")]


def shades(gender):
    discs = Lock()
    for side in (1, -1):
        discs.disc(
            HEAD + [side * 0.165, -0.012, 0.381],
            0.106,
            0.012,
            0.006,
            "trim",
            turn=turn_y(side * 12) @ turn_x(90),
        )
    return glasses(gender) + [discs]


def beanie(gender):
    # Wide enough for curls.
    s = Lock().ball([0, 0.34, 0.01], [0.500, 0.345, 0.505], "cloth")
    s.box([0, -0.83, 0], [1, 1, 1], 0, "cloth", CUT, 0.02)
    return [
        s,
        Lock().ring([0, 0.195, 0.008], 0.440, 0.072, "band", turn=turn_x(-4)),
        Lock().ball([0, 0.70, 0.0], 0.105, "trim"),
    ]


STRIPES = 9.0


def striped(p, cloth, trim):
    """Rings round the body, and round each sleeve."""
    q = np.abs(p[:, 0])
    along = (np.stack([q, p[:, 1], p[:, 2]], axis=1) - SHOULDER) @ ARM
    far = np.stack([q, p[:, 1], p[:, 2]], axis=1) - SHOULDER - np.outer(along, ARM)
    sleeve = (along > 0.03) & (np.sqrt((far * far).sum(axis=1)) < 0.125)
    s = np.where(sleeve, along * STRIPES + 0.3, (p[:, 1] - HIP) * STRIPES)
    s = np.abs(s - np.floor(s) - 0.5) * 2  # 1 at the stripe's middle, 0 between stripes
    return cloth + (trim - cloth) * smooth(0.47, 0.53, s)[:, None]


# name: gender, pieces, colours of cloth and trim, triangles, texture size, pattern, skirt
WARDROBE = {
    "fe_top006": (FEMALE, hoodie, dict(cloth=0x35C2A1, trim=0xFFFFFF), 2300, 256),
    "fe_top022": (FEMALE, tee, dict(cloth=0xFF8FA3, trim=0xFFFFFF), 1300, 256),
    "fe_btm008": (FEMALE, shorts, dict(cloth=0x2F3A72), 800, 128),
    "fe_btm005": (FEMALE, skirt, dict(cloth=0xFFFFFF, lining=0xC9CDE4), 0, 128),
    "fe_dr023": (FEMALE, dress, dict(cloth=0x6C8CFF, trim=0xFFFFFF, lining=0x4A62C4), 260, 256),
    "fe_sh004": (FEMALE, shoes, dict(cloth=0xFFFFFF, trim=0xFF7A5C, sock=0xFFFFFF), 1900, 128),
    "ma_top009": (MALE, tee, dict(cloth=0xFFFFFF, trim=0x3D63F2), 1300, 512),
    "ma_top003": (MALE, jacket, dict(cloth=0xFFB938, trim=0xFFFFFF), 2200, 256),
    "ma_top016": (MALE, sweater, dict(cloth=0xFF6F7D, trim=0xFFFFFF), 1800, 256),
    "male_btm005": (MALE, trousers, dict(cloth=0x2C3560), 1100, 128),
    "ma_btm003": (MALE, shorts, dict(cloth=0xD9B48A), 800, 128),
    "m_sh003": (MALE, shoes, dict(cloth=0xFFD23F, trim=0xFFFFFF, sock=0xFFFFFF), 1900, 128),
    "m_sh005": (MALE, shoes, dict(cloth=0xFFFFFF, trim=0x46C28E, sock=0xFFFFFF), 1900, 128),
    "sh006": (None, sandals, dict(cloth=0xE9A15B, trim=0xFF7A5C), 1400, 128),
    "hat001": (None, beanie, dict(cloth=0x4FB8F0, band=0x9AD8F8, trim=0xFFFFFF), 1500, 128),
    "glasses001": (None, glasses, dict(cloth=0x2B2440), 900, 64),
    "glasses002": (None, shades, dict(cloth=0x2B2440, trim=0x2B2440), 1200, 64),
}
PATTERNS = {"ma_top009": striped}
SKIRTS = {"fe_btm005": 0.72, "fe_dr023": 0.56}  # how far the front follows the thighs
ON_HEAD = {"hat001", "glasses001", "glasses002"}
