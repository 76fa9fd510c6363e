"""Arms that find their own angles from where the hand is to be."""
import numpy as np
from pose import PARENT, REST, Arm, arm_turns, solve
from skeleton import SCALE

LEFT, RIGHT = 0, 1


def follow(turns, bones, at, turn):
    """Goes along a chain of bones, from where the first one's parent is."""
    for bone in bones:
        parent = PARENT[bone]
        turn = turn @ turns.get(parent, np.eye(3)) if parent else turn
        at = at + turn @ (REST[bone] - REST[parent]) if parent else at
    return at, turn


def place(pose, bone):
    """Where a bone is, and how it is turned."""
    chain = [bone]
    while PARENT[chain[0]]:
        chain.insert(0, PARENT[chain[0]])
    turns, hips = solve(pose)
    return follow(turns, chain, hips, np.eye(3))


def reach(pose, hand, target, near=None, curl=6.0, wrist=0.0):
    """Bends an arm so that its palm comes to a place, in metres; `near` is how it would like to be bent."""
    target = np.asarray(target, float) / SCALE
    arm = near or Arm(20, 45, 40)
    arm.curl, arm.wrist = curl, wrist
    pose.arms[hand] = arm
    fields = ("out", "fwd", "bend", "bend_out")
    wish = np.array([getattr(arm, f) for f in fields], float)
    low, high = np.array([-25, -60, 0, -60.0]), np.array([150, 150, 150, 60.0])
    side, letter = (1, "L") if hand == LEFT else (-1, "R")
    shoulder, chest = place(pose, f"Clavicle_{letter}")  # which the arm doesn't move
    bones = [f"{one}_{letter}" for one in ("UpperArm", "Forearm", "Hand")]
    palm = REST[bones[2]] - REST[bones[1]]
    palm = palm / np.linalg.norm(palm) * 0.06
    value = wish.copy()

    def miss(v):
        for f, one in zip(fields, v):
            setattr(arm, f, one)
        turns = arm_turns(arm, side, letter, pose.shrug[hand])
        at, turn = follow(turns, bones, shoulder, chest)
        at = at + turn @ turns[bones[2]] @ palm
        return np.concatenate([(at - target) * 60, (v - wish) * 0.012])

    for _ in range(12):
        now = miss(value)
        slope = np.stack([(miss(value + step) - now) / 0.5 for step in np.eye(4) * 0.5], axis=1)
        value = np.clip(value - np.linalg.solve(slope.T @ slope + np.eye(4) * 1e-3, slope.T @ now), low, high)
    miss(value)
    return pose


def both(pose, target, near=None, side=0.0, curl=6.0):
    """Both hands, `target` being that of the left one."""
    x, y, z = target
    for hand, way in ((LEFT, 1), (RIGHT, -1)):
        like = near and Arm(**vars(near))
        reach(pose, hand, (way * x + side, y, z), like, curl)
    return pose
