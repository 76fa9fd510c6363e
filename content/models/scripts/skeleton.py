"""The skeleton that both bodies share, and which bones move a point of the body.

Lengths are those of the model sheet; SCALE makes metres of them. L is the figure's left, +x.
"""
import numpy as np
from shapes import smooth, unit

SCALE = 0.76
HIP = 0.83  # height of the hips
SHOULDER = np.array([0.178, HIP + 0.47, 0.0])
ARM = unit(np.array([np.sin(np.radians(48)), -np.cos(np.radians(48)), 0.0]))  # rest pose: an A
ARMPIT = SHOULDER + [0.022, -0.14, 0]
OVER_RIBS = np.array([np.cos(np.radians(24)), np.sin(np.radians(24)), 0.0])  # half-way to the arm
ELBOW = SHOULDER + ARM * 0.225
WRIST = ELBOW + ARM * 0.20
THIGH = np.array([0.115, HIP, 0.0])
KNEE = np.array([0.136, HIP - 0.36, 0.006])
ANKLE = np.array([0.144, HIP - 0.69, -0.012])
BALL = np.array([0.148, 0.055, 0.085])
HEAD = np.array([0, HIP + 1.005, 0.01])  # middle of the head
HEAD_JOINT = np.array([0, HIP + 0.92, 0.0])  # low enough that a nod moves the whole face


def mirrored(p):
    return np.array([-p[0], p[1], p[2]])


def hand_frame(side=1):
    """Axes of a hand at rest: along the fingers, towards the thumb, out of the palm."""
    along = ARM if side > 0 else mirrored(ARM)
    thumb = np.array([0, 0, 1.0])
    return along, thumb, np.cross(along, thumb) * side


def bones():
    """(name, parent, start, end) in order, parents first."""
    up = np.array([0, 1.0, 0])
    out = [
        ("Bip_01", None, [0, HIP, 0], [0, HIP + 0.05, 0]),
        ("Pelvis", "Bip_01", [0, HIP, 0], [0, HIP + 0.09, 0]),
        ("Spine_01", "Pelvis", [0, HIP + 0.09, 0], [0, HIP + 0.21, 0]),
        ("Spine_02", "Spine_01", [0, HIP + 0.21, 0], [0, HIP + 0.33, 0]),
        ("Spine_03", "Spine_02", [0, HIP + 0.33, 0], [0, HIP + 0.53, 0]),
        ("Neck_01", "Spine_03", [0, HIP + 0.55, 0], [0, HIP + 0.66, 0]),
        ("Head", "Neck_01", HEAD_JOINT, HEAD_JOINT + up * 0.2),
        ("Bip001 HeadNub", "Head", HEAD + up * 0.415, HEAD + up * 0.47),
        # Child 0 of the eye root is the right eye.
        ("eye_root", "Head", HEAD + [0, -0.01, 0], HEAD + [0, -0.01, 0.1]),
        ("eye_bone_R", "eye_root", HEAD + [0.015, -0.015, -0.08], HEAD + [0.015, -0.015, 0.02]),
        ("eye_bone_L", "eye_root", HEAD + [-0.015, -0.015, -0.08], HEAD + [-0.015, -0.015, 0.02]),
        ("Hair_01", "Head", HEAD + [0, -0.12, -0.34], HEAD + [0, -0.42, -0.30]),
        ("Hair_02", "Hair_01", HEAD + [0, -0.42, -0.30], HEAD + [0, -0.78, -0.26]),
    ]
    for side, letter in ((1, "L"), (-1, "R")):
        place = (lambda p: np.asarray(p)) if side > 0 else mirrored
        along, thumb, _ = hand_frame(side)
        hand, wrist = f"Hand_{letter}", place(WRIST)
        toe = "Toe_0_L 1" if side > 0 else "Toe_0_L"
        out += [
            (f"Clavicle_{letter}", "Spine_03", [0.05 * side, HIP + 0.49, 0], place(SHOULDER)),
            (f"UpperArm_{letter}", f"Clavicle_{letter}", place(SHOULDER), place(ELBOW)),
            (f"Forearm_{letter}", f"UpperArm_{letter}", place(ELBOW), wrist),
            (hand, f"Forearm_{letter}", wrist, wrist + along * 0.05),
            (
                f"{letter} Finger0",
                hand,
                wrist + along * 0.035 + thumb * 0.032,
                wrist + along * 0.07 + thumb * 0.065,
            ),
            (f"{letter} Finger1", hand, wrist + along * 0.07, wrist + along * 0.10),
            (f"{letter} Finger11", f"{letter} Finger1", wrist + along * 0.10, wrist + along * 0.13),
            (
                f"Chest_{letter}",
                "Spine_03",
                [0.07 * side, HIP + 0.38, 0.06],
                [0.07 * side, HIP + 0.38, 0.14],
            ),
            (f"Thigh_{letter}", "Pelvis", place(THIGH), place(KNEE)),
            (f"Calf_{letter}", f"Thigh_{letter}", place(KNEE), place(ANKLE)),
            (f"Foot_{letter}", f"Calf_{letter}", place(ANKLE), place(BALL)),
            (toe, f"Foot_{letter}", place(BALL), place(BALL) + [0, 0, 0.07]),
        ]
    return [(n, p, np.asarray(a, float), np.asarray(b, float)) for n, p, a, b in out]


def body_weights(p, skirt=0.0, ankle=0.0):
    """Bone name to weight of each point. Clothes use the same weights as the skin below them; of a
    skirt, `skirt` says how far its front follows the thighs. The foot begins `ankle` below its joint."""
    n = len(p)
    w = {}
    x, y = p[:, 0], p[:, 1]
    rest = np.ones(n)

    def take(name, share):
        nonlocal rest
        share = np.clip(share, 0, 1)
        w[name] = w.get(name, 0) + rest * share
        rest = rest * (1 - share)

    for side, letter in ((1, "L"), (-1, "R")):
        q = p * [side, 1, 1]
        along = (q - SHOULDER) @ ARM
        off = q - SHOULDER - np.outer(along, ARM)
        # Only what lies round the arm moves with it, not the ribs below the armpit.
        far = np.sqrt((off * off).sum(axis=1))
        arm = (
            smooth(-0.065, 0.085, along)
            * smooth(0.04, 0.12, q[:, 0])
            * (1 - smooth(0.105, 0.165, far))
            * smooth(-0.06, 0.06, (q - ARMPIT) @ OVER_RIBS)
        )
        forearm = smooth(0.225 - 0.055, 0.225 + 0.055, along)
        hand = smooth(0.425 - 0.03, 0.425 + 0.018, along)
        forward = off[:, 2]
        thumb = smooth(0.026, 0.048, forward) * smooth(0.425 + 0.02, 0.425 + 0.05, along)
        finger = smooth(0.425 + 0.055, 0.425 + 0.085, along) * (1 - thumb)
        tip = smooth(0.425 + 0.09, 0.425 + 0.115, along)
        take(f"{letter} Finger0", arm * hand * thumb)
        take(f"{letter} Finger11", arm * hand * finger * tip)
        take(f"{letter} Finger1", arm * hand * finger)
        take(f"Hand_{letter}", arm * hand)
        take(f"Forearm_{letter}", arm * forearm)
        take(f"UpperArm_{letter}", arm)
        take(
            f"Clavicle_{letter}",
            smooth(0.03, 0.17, q[:, 0]) * smooth(HIP + 0.36, HIP + 0.52, y) * 0.55,
        )

    if skirt:
        # Its front lies on the lap and does not stand up with the thighs; its sides follow them.
        flank = smooth(0.08, 0.22, np.abs(x)) * (1 - smooth(0.10, 0.24, np.abs(p[:, 2])))
        leg = smooth(HIP + 0.05, HIP - 0.17, y) * (skirt + (0.80 - skirt) * flank)
        left = smooth(-0.17, 0.17, x)
    else:
        leg = smooth(HIP + 0.045, HIP - 0.10, y)
        near = 0.035 - 0.024 * smooth(
            HIP - 0.10, HIP - 0.16, y
        )  # one below the other's thigh does not follow it
        left = smooth(-near, near, x)
    for side, letter in ((1, "L"), (-1, "R")):
        share = leg * (left if side > 0 else 1 - left)
        calf = 0 * y if skirt else smooth(KNEE[1] + 0.055, KNEE[1] - 0.055, y)
        foot = smooth(ANKLE[1] + 0.035, ANKLE[1] - 0.015, y + ankle) * (0 if skirt else 1)
        toes = smooth(BALL[2] - 0.03, BALL[2] + 0.03, p[:, 2])
        toe = "Toe_0_L 1" if side > 0 else "Toe_0_L"
        for name, part in (
            (toe, foot * toes),
            (f"Foot_{letter}", foot * (1 - toes)),
            (f"Calf_{letter}", calf * (1 - foot)),
            (f"Thigh_{letter}", (1 - calf) * (1 - foot)),
        ):
            w[name] = w.get(name, 0) + rest * share * part
    rest = rest * (1 - leg)

    for side, letter in ((1, "L"), (-1, "R")):
        near = np.sqrt(
            (((p - [0.075 * side, HIP + 0.38, 0.12]) / [0.085, 0.085, 0.10]) ** 2).sum(axis=1)
        )
        take(f"Chest_{letter}", 0.6 * (1 - smooth(0.1, 1.0, near)))
    take("Neck_01", smooth(HIP + 0.54, HIP + 0.60, y))
    take("Spine_03", smooth(HIP + 0.27, HIP + 0.39, y))
    take("Spine_02", smooth(HIP + 0.15, HIP + 0.27, y))
    take("Spine_01", smooth(HIP + 0.03, HIP + 0.15, y))
    take("Pelvis", np.ones(n))
    return strongest(w, n)


def eye_weights(letter, n):
    """An eye slides over the face, a twelfth as far as its bone turns."""
    return {f"eye_bone_{letter}": np.full(n, 0.08), "eye_root": np.full(n, 0.92)}


def strongest(weights, n, most=4):
    """At most four bones a point, adding up to one."""
    names = list(weights)
    table = np.stack([np.broadcast_to(weights[k], n) for k in names])
    if len(names) > most:
        table = np.where(table >= np.sort(table, axis=0)[-most], table, 0)
    table[table < 0.01] = 0
    table /= table.sum(axis=0)
    return {k: row for k, row in zip(names, table) if row.any()}
