"""How a body stands: a few angles (degrees) and distances (the sheet's lengths) for all its bones.

Legs find their own angles from where the feet are, so a foot on the ground stays there.
"""
import numpy as np
from shapes import smooth, turn_x, turn_y, turn_z, unit
from skeleton import ANKLE, bones, mirrored

REST = {name: start for name, _, start, _ in bones()}
PARENT = {name: parent for name, parent, _, _ in bones()}
ARM_AT_REST = 48


class Arm:
    """Out to the side and forward from hanging down; then the elbow, and the hand."""

    def __init__(
        self, out=17.0, fwd=3.0, bend=16.0, bend_out=0.0, twist=0.0, wrist=0.0, curl=12.0, roll=0.0
    ):
        self.out, self.fwd, self.bend, self.bend_out = out, fwd, bend, bend_out
        self.twist, self.wrist, self.curl, self.roll = twist, wrist, curl, roll


class Foot:
    """Where the sole is, from standing: moved, turned outward, its heel or toes lifted."""

    def __init__(self, x=0.0, y=0.0, z=0.0, pitch=0.0, yaw=6.0):
        self.x, self.y, self.z, self.pitch, self.yaw = x, y, z, pitch, yaw


class Pose:
    def __init__(self):
        self.hips = np.zeros(3)  # moved by: left, up, forward
        self.pelvis = np.zeros(3)  # pitch forward, yaw to the left, roll to the left
        self.back = np.zeros(3)  # the same, shared by the spine
        self.neck = np.zeros(3)
        self.head = np.zeros(3)
        self.shrug = np.zeros(2)  # shoulders: left, right
        self.arms = [Arm(), Arm()]
        self.feet = [Foot(), Foot()]
        self.knees = 5.0  # apart
        self.sitting = False
        self.afloat = False  # no ground bends the toes
        self.at = np.zeros(3)  # all of it, moved from where its owner stands
        self.whole = np.eye(3)  # all of it, turned about the hips; then the legs need angles:
        self.legs = None  # for each thigh forward and outward, and the knee
        self.hair = np.zeros(2)  # swing back, and to the left


def bend(v):
    pitch, yaw, roll = v
    return turn_y(yaw) @ turn_x(pitch) @ turn_z(-roll)


def from_to(a, b):
    """The shortest turn from one direction to another."""
    a, b = unit(a), unit(b)
    v, c = np.cross(a, b), a @ b
    k = np.array([[0, -v[2], v[1]], [v[2], 0, -v[0]], [-v[1], v[0], 0]])
    return np.eye(3) + k + k @ k / max(1 + c, 1e-6)


def ankle_of(foot, side):
    """Place and turn of the ankle. Heels lift about the ball of the foot, toes about the heel."""
    rest = ANKLE if side > 0 else mirrored(ANKLE)
    turn = turn_y(side * foot.yaw) @ turn_x(foot.pitch)
    pivot = np.array([0, -ANKLE[1], 0.115 if foot.pitch > 0 else -0.085])
    moved = rest + [side * foot.x, foot.y, foot.z]
    still = turn_y(side * foot.yaw) @ pivot
    return moved + still - turn @ pivot, turn


def arm_turns(arm, side, letter, shrug):
    lift = shrug + max(0, arm.out - 70) * 0.22
    down = turn_z(-side * ARM_AT_REST)
    return {
        f"Clavicle_{letter}": turn_z(side * lift),
        f"UpperArm_{letter}": turn_z(-side * lift)
        @ turn_x(-arm.fwd)
        @ turn_z(side * arm.out)
        @ turn_y(side * arm.twist)
        @ down,
        f"Forearm_{letter}": down.T
        @ turn_z(side * arm.bend_out)
        @ turn_x(-arm.bend)
        @ turn_y(side * arm.roll)
        @ down,
        f"Hand_{letter}": down.T @ turn_z(side * arm.wrist) @ down,
    }


def solve(pose):
    """Every bone's turn from its parent, and the place of the hips."""
    turns = {"Pelvis": pose.whole @ bend(pose.pelvis)}
    for name, share in (("Spine_01", 0.30), ("Spine_02", 0.35), ("Spine_03", 0.35)):
        turns[name] = bend(pose.back * share)
    turns["Neck_01"], turns["Head"] = bend(pose.neck), bend(pose.head)
    turns["Hair_01"] = turn_z(pose.hair[1]) @ turn_x(pose.hair[0])
    turns["Hair_02"] = turn_z(pose.hair[1] * 0.8) @ turn_x(pose.hair[0] * 0.8)
    for i, (side, letter) in enumerate(((1, "L"), (-1, "R"))):
        arm = pose.arms[i]
        turns.update(arm_turns(arm, side, letter, pose.shrug[i]))
        down = turn_z(-side * ARM_AT_REST)
        turns[f"{letter} Finger1"] = down.T @ turn_z(-side * arm.curl) @ down
        turns[f"{letter} Finger11"] = down.T @ turn_z(-side * arm.curl * 1.3) @ down
        turns[f"{letter} Finger0"] = down.T @ turn_z(-side * arm.curl * 0.5) @ down
    hips = REST["Bip_01"] + pose.hips + pose.at
    if pose.legs:
        for (side, letter), (fwd, out, knee) in zip(((1, "L"), (-1, "R")), pose.legs):
            turns[f"Thigh_{letter}"] = turn_z(side * out) @ turn_x(-fwd)
            turns[f"Calf_{letter}"] = turn_x(knee)
            turns[f"Foot_{letter}"] = turn_x(25)
            turns["Toe_0_L 1" if side > 0 else "Toe_0_L"] = np.eye(3)
        return turns, hips
    base = turns["Pelvis"]
    for i, (side, letter) in enumerate(((1, "L"), (-1, "R"))):
        thigh, calf, foot = (f"{n}_{letter}" for n in ("Thigh", "Calf", "Foot"))
        start = hips + base @ (REST[thigh] - REST["Pelvis"])
        end, sole = ankle_of(pose.feet[i], side)
        end = end + pose.at
        a = np.linalg.norm(REST[calf] - REST[thigh])
        b = np.linalg.norm(REST[foot] - REST[calf])
        way = end - start
        far = min(np.linalg.norm(way), (a + b) * 0.9995)
        along = unit(way)
        towards = turn_y(side * pose.knees) @ base @ np.array([0, 0, 1.0])
        if pose.sitting:
            towards = turn_y(side * pose.knees) @ np.array([0, 1.0, 0.3])
        front = unit(towards - along * (towards @ along))
        c = (a * a + far * far - b * b) / (2 * a * far)
        knee = start + along * a * c + front * a * np.sqrt(max(0, 1 - c * c))
        # The knee's own axis goes along, so that kneecaps and toes look the same way.
        upper = (
            frame(knee - start, front) @ frame(REST[calf] - REST[thigh], np.array([0, 0, 1.0])).T
        )
        lower = frame(end - knee, front) @ frame(REST[foot] - REST[calf], np.array([0, 0, 1.0])).T
        turns[thigh], turns[calf], turns[foot] = base.T @ upper, upper.T @ lower, lower.T @ sole
        toe = "Toe_0_L 1" if side > 0 else "Toe_0_L"
        turns[toe] = turn_x(0 if pose.afloat else -max(0, pose.feet[i].pitch) * 0.75)
    return turns, hips


def frame(along, front):
    y = unit(along)
    x = unit(np.cross(y, front))
    return np.stack([x, y, np.cross(x, y)], axis=1)


def keys(t, *points):
    """A value that eases from key to key; each key is (second, value...)."""
    points = [np.atleast_1d(np.asarray(p, float)) for p in points]
    times = np.array([p[0] for p in points])
    i = int(np.clip(np.searchsorted(times, t, side="right") - 1, 0, len(points) - 2))
    share = float(smooth(times[i], times[i + 1], t))
    out = points[i][1:] * (1 - share) + points[i + 1][1:] * share
    return out if len(out) > 1 else float(out[0])
