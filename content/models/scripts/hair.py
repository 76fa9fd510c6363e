"""Hair, as solids round the middle of the head. Where two pieces meet there is a crease."""
import numpy as np
from shapes import ADD, BLEND, CUT, Solid, smooth, turn_x, turn_z
from skeleton import HEAD

FACE_CUT = [0, -0.20, 0.40]


class Lock(Solid):
    """A solid placed from the middle of the head."""

    def ball(self, at, *rest, **more):
        return super().ball(HEAD + at, *rest, **more)

    def ring(self, at, *rest, **more):
        return super().ring(HEAD + at, *rest, **more)

    def limb(self, a, b, *rest, **more):
        return super().limb(HEAD + a, HEAD + b, *rest, **more)

    def box(self, at, *rest, **more):
        return super().box(HEAD + at, *rest, **more)


def shell(thick, cut, radii, bottom):
    """Close to the head, open for the face, ending in the neck."""
    s = Lock().ball([0, 0.055, -0.02], [0.405 + thick, 0.385 + thick, 0.385 + thick])
    s.ball([0, -0.125, 0.01], [0.345 + thick, 0.255 + thick, 0.315 + thick], how=BLEND, blend=0.12)
    s.ball(cut, radii, how=CUT, blend=0.03)
    for side in (1, -1):  # tucked behind the ears
        s.ball([side * 0.45, -0.055, 0.005], [0.075, 0.095, 0.070], how=CUT, blend=0.03)
    # Lower in the neck than at the ears.
    return s.box(
        np.array([0, bottom, 0]) + turn_x(-25) @ [0, -1, 0],
        [2, 1, 2],
        0,
        how=CUT,
        blend=0.05,
        turn=turn_x(-25),
    )


def fringe(pieces, blend=0.05, slope=-30):
    """Locks that lie on the forehead, grown together."""
    s = Lock()
    for i, (at, radii, turn) in enumerate(pieces):
        s.ball(
            at,
            radii,
            turn=turn_z(turn) @ turn_x(slope),
            how=BLEND if i else ADD,
            blend=blend if i else 0.0,
        )
    return s


SWEEP = [
    ([-0.125, 0.262, 0.305], [0.205, 0.098, 0.064], 20),
    ([0.125, 0.262, 0.305], [0.205, 0.098, 0.064], -20),
]


def bob():
    s = Lock().ball([0, 0.055, -0.02], [0.447, 0.428, 0.425])
    s.ball([0, -0.15, -0.08], [0.465, 0.30, 0.385], how=BLEND, blend=0.10)
    s.ball([0, -0.235, 0.42], [0.325, 0.435, 0.44], how=CUT, blend=0.035)
    s.ball([0, -0.42, 0.10], [0.24, 0.22, 0.34], how=CUT, blend=0.05)
    return [s, fringe(SWEEP)]


def long():
    s = Lock().ball([0, 0.055, -0.02], [0.447, 0.428, 0.425])
    s.ball([0, -0.15, -0.10], [0.455, 0.32, 0.37], how=BLEND, blend=0.12)
    s.ball([0, -0.50, -0.21], [0.36, 0.36, 0.17], how=BLEND, blend=0.16)
    s.ball([0, -0.235, 0.42], [0.325, 0.435, 0.44], how=CUT, blend=0.035)
    s.ball([0, -0.42, 0.12], [0.25, 0.24, 0.34], how=CUT, blend=0.05)
    return [s, fringe(SWEEP)]


def buns():
    s = shell(0.035, [0, -0.215, 0.40], [0.35, 0.40, 0.42], -0.20)
    balls = Lock().ball([-0.30, 0.40, -0.02], 0.165).ball([0.30, 0.40, -0.02], 0.165)
    locks = Lock().limb([-0.375, 0.02, 0.14], [-0.385, -0.20, 0.13], 0.04, 0.022)
    locks.limb([0.375, 0.02, 0.14], [0.385, -0.20, 0.13], 0.04, 0.022)
    bands = Lock().ring([-0.235, 0.318, -0.015], 0.122, 0.030, "band", turn=turn_z(38))
    bands.ring([0.235, 0.318, -0.015], 0.122, 0.030, "band", turn=turn_z(-38))
    return [
        s,
        fringe(
            [
                ([-0.145, 0.255, 0.300], [0.175, 0.085, 0.062], 24),
                ([0.145, 0.255, 0.300], [0.175, 0.085, 0.062], -24),
            ],
            0.03,
        ),
        balls,
        locks,
        bands,
    ]


def ponytail():
    s = shell(0.035, [0, -0.215, 0.40], [0.352, 0.405, 0.42], -0.22)
    tail = Lock().ball([0, 0.32, -0.42], 0.16)
    tail.ball([0.10, 0.20, -0.56], [0.15, 0.20, 0.14], how=BLEND, blend=0.12)
    tail.ball([0.19, -0.08, -0.55], [0.125, 0.25, 0.12], how=BLEND, blend=0.12)
    tail.ball([0.20, -0.34, -0.48], [0.075, 0.16, 0.08], how=BLEND, blend=0.10)
    band = Lock().ring([0, 0.30, -0.345], 0.125, 0.032, "band", turn=turn_x(70))
    return [
        s,
        fringe(
            [
                ([-0.085, 0.268, 0.300], [0.24, 0.098, 0.066], 17),
                ([0.22, 0.215, 0.272], [0.12, 0.070, 0.060], -38),
            ]
        ),
        tail,
        band,
    ]


def crop():
    s = shell(0.035, FACE_CUT, [0.36, 0.385, 0.42], -0.12)
    # Combed over from a parting: a long wave and a short one.
    return [
        s,
        fringe(
            [
                ([-0.090, 0.280, 0.285], [0.235, 0.108, 0.068], 14),
                ([0.185, 0.268, 0.256], [0.135, 0.082, 0.062], -30),
            ],
            0.03,
        ),
    ]


def quiff():
    s = shell(0.03, FACE_CUT, [0.37, 0.395, 0.42], -0.09)
    # A wave that rises over the forehead and runs out on the crown.
    s.ball([0, 0.36, 0.02], [0.30, 0.13, 0.30], how=BLEND, blend=0.08, turn=turn_x(10))
    return [
        s,
        fringe(
            [
                ([-0.05, 0.395, 0.20], [0.29, 0.105, 0.165], 10),
                ([0.14, 0.425, 0.215], [0.18, 0.105, 0.15], -14),
                ([-0.21, 0.325, 0.22], [0.13, 0.09, 0.12], 0),
                ([0.02, 0.435, 0.06], [0.24, 0.085, 0.20], -4),
            ],
            0.07,
            0,
        ),
    ]


def curls():
    s = shell(0.028, FACE_CUT, [0.365, 0.39, 0.42], -0.06)
    places = [
        (-0.27, 0.30, 0.20),
        (-0.14, 0.36, 0.25),
        (0.0, 0.34, 0.30),
        (0.14, 0.36, 0.25),
        (0.27, 0.29, 0.19),
        (-0.2, 0.44, 0.08),
        (-0.05, 0.47, 0.12),
        (0.1, 0.47, 0.1),
        (0.22, 0.41, 0.04),
        (-0.33, 0.28, 0.02),
        (0.33, 0.27, 0),
        (-0.1, 0.45, -0.1),
        (0.1, 0.45, -0.1),
        (-0.08, 0.28, 0.315),
    ]
    top = Lock()
    for i, at in enumerate(places):
        top.ball(
            np.array(at), 0.112 + 0.012 * (i % 3), how=BLEND if i else ADD, blend=0.03 if i else 0.0
        )
    return [s, top]


# name: gender, style, colour, triangles, band colour
STYLES = {
    "fe_toufa10": (2, bob, 0x5B2E2A, 5200, None),
    "fe_toufa06": (2, buns, 0xE86A8A, 4600, 0xFFD65A),
    "fe_toufa26": (2, long, 0xF2D08A, 4600, None),
    "fe_toufa27": (2, ponytail, 0xD9782F, 4600, 0xFF6F61),
    "toufa6": (1, crop, 0x3A3248, 3800, None),
    "toufa7": (1, quiff, 0x33253A, 3800, None),
    "toufa012": (1, curls, 0x7A4A2A, 4800, None),
}

ROUGHNESS = {"toufa012": 0.55}  # small curls spread the light


def weights(p):
    """The head carries the hair; what hangs down behind swings on its own bones."""
    q = p - HEAD
    hang = smooth(-0.18, -0.42, q[:, 1]) * smooth(-0.05, -0.22, q[:, 2])
    tip = smooth(-0.42, -0.66, q[:, 1])
    return {"Head": 1 - hang, "Hair_01": hang * (1 - tip), "Hair_02": hang * tip}


def under_hat(mesh):
    """A ponytail's points as it is worn below a hat: tied in the neck."""
    points = mesh.points.copy()
    points[np.unique(mesh.faces[mesh.piece >= 2])] += [0, -0.36, -0.07]
    return points
