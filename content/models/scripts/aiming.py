"""With a toy blaster in the right hand. The legs go any way, while chest and arms keep looking ahead; a layer of its own
holds the arms, see content/animators/tps_male.yaml.
"""
import numpy as np
from moves import RATE, RUN, WALK, breathe, idle, run, walk
from pose import Arm, Pose, keys
from reaching import LEFT, RIGHT, reach
from skeleton import ANKLE

sin, cos, pi = np.sin, np.cos, np.pi
GRIP = np.array((-0.205, 0.97, 0.20))  # beside the body, where one sees it from behind
REST = np.array((0.17, 0.74, 0.13))  # the other hand


def hold(p, moved=(0, 0, 0), other=REST):
    reach(p, RIGHT, GRIP + moved, Arm(40, 50, 60), curl=70)
    return reach(p, LEFT, other, Arm(30, 5, 70), curl=60)


def aim(t):
    p = breathe(Pose(), t, 3)
    return hold(p, (0, 0.004 * sin(2 * pi * t / 3), 0))


SHOT, LOADED = 0.03, 1.1  # when the dart leaves, and when the next ones are in


def fire(t):
    kick = keys(t, (0, 0), (0.05, 1), (0.12, 0.35), (0.27, 0))
    return hold(Pose(), np.array((0, 0.022, -0.035)) * kick)


def reload(t):
    """Before the chest the other hand slaps the drum round, and pulls the handle above."""
    tilt = keys(t, (0, 0), (0.2, 1), (0.85, 1), (LOADED, 0))
    other = keys(t, (0, *REST), (0.28, -0.09, 0.88, 0.23), (0.42, -0.02, 0.84, 0.24), (0.6, -0.10, 0.97, 0.23), (0.76, -0.08, 0.98, 0.15),
                 (0.86, -0.09, 0.97, 0.22), (LOADED, *REST))
    return hold(Pose(), np.array((0.09, -0.04, 0)) * tilt, other)


def stepping(move, way):
    """Goes `way` degrees to the left of ahead: the hips turn most of it, the chest stays."""
    turned, a = way * 0.6, np.radians(way)

    def at(t):
        p = move(t)
        for foot, side in zip(p.feet, (1, -1)):
            x, z = side * (ANKLE[0] + foot.x), foot.z
            foot.x = side * (x * cos(a) + z * sin(a)) - ANKLE[0]
            foot.z = z * cos(a) - x * sin(a)
            foot.yaw += side * turned
        p.pelvis[1] = 0.5 * p.pelvis[1] + turned
        p.back[:] = 0.5 * p.back[0], -p.pelvis[1], 0
        p.neck[:], p.head[:] = 0, (0.5 * p.head[0], 0, 0)
        return p

    return at


def backwards(move, frames):
    ahead = stepping(move, 0)
    return lambda t: ahead((frames / RATE - t) % (frames / RATE))


def tickle(t):
    """A dart on the tummy: a hop, and one has to hold it for laughing."""
    p = idle(0)
    start = keys(t, (0, 0), (0.08, 1), (0.24, 0))
    bent = keys(t, (0.1, 0), (0.32, 1), (1.1, 1), (1.4, 0))
    laugh = sin(2 * pi * t / 0.2) * keys(t, (0.25, 0), (0.4, 1), (1.0, 1), (1.2, 0))
    hop = max(0, 1 - ((t - 0.16) / 0.12) ** 2)
    p.hips += [0, 0.14 * hop - 0.07 * bent + 0.012 * laugh, -0.07 * bent]
    p.pelvis += [10 * bent, 0, 0]
    p.back += [26 * bent - 12 * start + 5 * laugh, 0, 5 * bent]
    p.head += [-22 * bent - 7 * laugh, 0, 12 * bent]
    p.shrug += 8 * start + 4 * laugh
    p.knees += 10 * bent
    for i, foot in enumerate(p.feet):
        foot.y = 0.14 * hop
        foot.pitch = 24 * hop
    for i, side in ((LEFT, 1), (RIGHT, -1)):
        p.arms[i].out += 70 * start
        free = vars(p.arms[i]).copy()
        if bent > 0:
            reach(p, i, (side * 0.06, 0.72 - 0.06 * bent + (0.05 if i else 0), 0.19 - 0.02 * bent), Arm(30, 10, 80), curl=30)
            for field, value in free.items():
                setattr(p.arms[i], field, value * (1 - bent) + getattr(p.arms[i], field) * bent)
    return p


MOVES = {
    "tps_hold": (aim, 90, 3),
    "tps_fire": (fire, 8, 1),
    "tps_reload": (reload, 33, 1),
    "tps_hit": (tickle, 42, 1),
}
for gait, move, frames in (("walk", walk, WALK), ("run", run, RUN)):
    MOVES[f"tps_{gait}"] = stepping(move, 0), frames, 1
    MOVES[f"tps_{gait}_back"] = backwards(move, frames), frames, 1
    MOVES[f"tps_{gait}_left"] = stepping(move, 90), frames, 1
    MOVES[f"tps_{gait}_right"] = stepping(move, -90), frames, 1
LOOPS = {"tps_hold"} | {name for name in MOVES if "walk" in name or "run" in name}
EVENTS = {
    "tps_fire": ((SHOT, "MoxClipEnd", "CreateBullet"), (MOVES["tps_fire"][1] / RATE, "MoxClipEnd", "fpsfire")),
    "tps_reload": ((LOADED, "MoxClipEnd", "reload"),),
} | {name: ((0.01, "FootLanding"), (MOVES[name][1] / RATE / 2, "FootLanding")) for name in LOOPS - {"tps_hold"}}
