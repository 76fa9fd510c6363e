"""What people do: a function from seconds to a Pose for each move."""
import actions
import climb
import numpy as np
import rides
import water
from pose import Arm, Foot, Pose, keys
from shapes import smooth
from skeleton import SCALE

RATE = 30  # frames a second
WALK, RUN = 17, 16  # frames of a cycle
sin, cos, pi = np.sin, np.cos, np.pi

# Standing, walking, running


def breathe(p, t, period, depth=1.0):
    """The chest rises, the shoulders follow, the arms a little later."""
    a = 2 * pi * t / period
    p.back[0] += -1.2 * depth * sin(a)
    p.shrug += 1.6 * depth * sin(a)
    p.head[0] += 0.9 * depth * sin(a - 0.5)
    p.hips[1] += -0.004 - 0.003 * depth * cos(a)
    for arm in p.arms:
        arm.out += 1.4 * depth * sin(a - 0.6)
        arm.bend += 1.8 * depth * sin(a - 0.9)
    return p


def idle(t):
    """Two breaths; the weight goes to one foot and back."""
    p = breathe(Pose(), t, 3.0)
    a = 2 * pi * t / 6
    sway = sin(a)
    p.hips += [0.016 * sway, -0.003 * sway * sway, 0]
    p.pelvis += [0, 1.5 * sin(a + 0.4), 1.8 * sway]
    p.back += [0, -1.2 * sin(a + 0.2), -2.6 * sway]
    p.head += [0, 4 * sin(a - 0.5), 2.2 * sin(a + 0.7)]
    p.arms[0].fwd += 2 * sin(a - 0.4)
    p.arms[1].fwd -= 2 * sin(a - 0.4)
    p.hair = np.array([0.8 * sin(2 * a - 0.8), -1.2 * sin(a - 0.8)])
    return p


def stride(phase, period, speed, duty, reach, lift, toe_off, heel_strike):
    """One foot over a cycle. It begins on the ground, and moves there as the ground does."""
    u = phase % 1
    v = speed / SCALE * period  # ground covered in a cycle
    if u < duty:
        z = reach - v * u
        pitch = -heel_strike * (1 - smooth(0, 0.22 * duty, u)) + toe_off * smooth(
            0.48 * duty, duty * 1.04, u
        )
        return Foot(0, 0, z, pitch, 4)
    s = (u - duty) / (1 - duty)
    start, end, slope = reach - v * duty, reach, -v * (1 - duty)
    h = s * s * (3 - 2 * s)
    z = start * (1 - h) + end * h + slope * (s * (1 - s) ** 2 - s * s * (1 - s)) * 0.55
    pitch = keys(s, (0, toe_off), (0.38, toe_off * 0.75), (1, -heel_strike))
    return Foot(0, lift * sin(pi * s**0.8) ** 1.4, z, pitch, 4)


def walk(t, period=WALK / RATE):
    """At 2 metres a second."""
    p, phase = Pose(), t / period
    a = 2 * pi * phase  # the right foot touches at 0, the left at half
    for i, shift in ((0, 0.5), (1, 0.0)):
        p.feet[i] = stride(phase + shift, period, 2.0, 0.52, 0.375, 0.075, 44, 16)
        p.feet[i].x = -0.030
    p.hips = np.array([-0.016 * sin(a), -0.052 - 0.026 * cos(2 * a - 0.35), 0.01])
    p.pelvis = np.array([3, 9 * cos(a), -3.0 * sin(a)])
    p.back = np.array([3 + 1.5 * cos(2 * a - 0.6), -17 * cos(a), 4.5 * sin(a)])
    p.neck = np.array([-2, 4 * cos(a), 0])
    p.head = np.array([-3 + 2.0 * cos(2 * a - 1.3), 4 * cos(a), -2.5 * sin(a - 0.4)])
    for i, way in ((0, 1), (1, -1)):
        swing = way * cos(a - 0.25)  # the arm goes with the other leg
        p.arms[i] = Arm(20, 2 + 34 * swing, 30 + 16 * way * cos(a - 0.75), 0, 8, 0, 22)
    p.shrug += 1.5 * cos(2 * a)
    p.hair = np.array([5 + 4 * cos(2 * a - 1.6), 5 * sin(a - 0.6)])
    return p


def run(t, period=RUN / RATE):
    """At 3 metres a second, with both feet off the ground between steps."""
    p, phase = Pose(), t / period
    a = 2 * pi * phase
    for i, shift in ((0, 0.5), (1, 0.0)):
        p.feet[i] = stride(phase + shift, period, 3.0, 0.345, 0.290, 0.20, 52, 6)
        p.feet[i].x = -0.045
    p.hips = np.array([-0.010 * sin(a), -0.050 - 0.040 * cos(2 * a - 1.05), 0.02])
    p.pelvis = np.array([9, 10 * cos(a), -3 * sin(a)])
    p.back = np.array([8 + 3 * cos(2 * a - 1.2), -22 * cos(a), 4 * sin(a)])
    p.neck = np.array([-6, 5 * cos(a), 0])
    p.head = np.array([-9 + 3 * cos(2 * a - 1.9), 6 * cos(a), -2 * sin(a - 0.4)])
    for i, way in ((0, 1), (1, -1)):
        swing = way * cos(a - 0.2)
        p.arms[i] = Arm(20, 4 + 50 * swing, 82 + 16 * way * cos(a - 0.5), -8, 14, 0, 55)
    p.shrug += 4
    p.hair = np.array([16 + 7 * cos(2 * a - 2.2), 6 * sin(a - 0.6)])
    return p


# Off the ground


def jump(t):
    """From the push to the top and on until landing; the body itself is carried by its owner."""
    p = Pose()
    tuck = keys(t, (0, 0), (0.10, 0.15), (0.32, 1), (0.60, 0.55), (0.80, 0.10))
    reach = keys(t, (0, 0.1), (0.14, 1), (0.45, 0.85), (0.80, 0.55))
    p.hips[1] = -0.02
    p.pelvis[0] = 6 * tuck
    p.back[0] = keys(t, (0, 8), (0.14, -9), (0.40, 4), (0.80, 6))
    p.head[0] = keys(t, (0, 4), (0.14, -12), (0.45, -4), (0.80, 8))
    for i in range(2):
        way = 1 if i else 0.55  # one knee higher than the other
        p.feet[i] = Foot(
            0.01, 0.03 + 0.24 * tuck * way, -0.03 - 0.10 * tuck * (1.6 - way), 34 - 10 * tuck, 8
        )
        p.arms[i] = Arm(
            20 + 92 * reach, 10 * reach, 14 + 22 * tuck, 26 * reach, 0, 0, 5, 30 * reach
        )
    p.knees = 12
    p.hair = np.array([keys(t, (0, 0), (0.14, -8), (0.45, 14), (0.80, 24)), 0])
    return p


def landing(t, deep, end):
    """Down into the knees, and up again a little too far."""
    p = Pose()
    low = keys(t, (0, 0.25), (0.09, 1), (end * 0.55, -0.10), (end * 0.8, 0.03), (end, 0))
    p.hips[1] = -deep * low
    p.hips[2] = -0.03 * low
    p.pelvis[0], p.back[0] = 12 * low, 20 * low
    p.head[0] = -20 * low
    arms = keys(t, (0, 1), (0.12, 0.55), (end * 0.6, 0.10), (end, 0))
    for arm in p.arms:
        arm.out += 52 * arms
        arm.bend += 30 * arms
    for foot in p.feet:
        foot.x = 0.02
    p.knees = 5 + 16 * max(0, low)
    p.hair = np.array([keys(t, (0, 22), (0.14, -14), (end * 0.6, 6), (end, 0)), 0])
    return breathe(p, 0, 3)


def land(t):
    return landing(t, 0.17, 0.5)


def land_deep(t):
    return landing(t, 0.30, 0.9)


# On a seat 0.28 m high, the feet on the ground before it


def sit(t):
    p = breathe(Pose(), t, 3.0)
    p.sitting = True
    a = 2 * pi * t / 6
    p.hips = np.array([0.004 * sin(a), -0.34, 0])
    p.pelvis[0] = -4
    p.back += [5, 0, -1.5 * sin(a)]
    p.head += [-2, 5 * sin(a - 0.5), 2.5 * sin(a + 0.6)]
    p.knees = 8
    for i, side in ((0, 1), (1, -1)):
        p.feet[i] = Foot(0.035, 0, 0.365, 0, 8)
        p.arms[i] = Arm(17 + sin(2 * a), 17, 42 + 1.5 * sin(2 * a - 0.6), -14, 0, 0, 16, 0)
    # One foot taps along now and then.
    p.feet[1].pitch = -12 * max(0, sin(4 * a)) * smooth(0.0, 0.3, sin(a))
    return p


# To each other


def wave(t):
    """An arm goes up, three waves, and down; head and hips answer it."""
    p = idle(0)
    up = keys(t, (0, 0), (0.38, 1), (1.75, 1), (2.3, 0))
    side = sin(2 * pi * (t - 0.38) / 0.44) * keys(t, (0.30, 0), (0.50, 1), (1.55, 1), (1.75, 0))
    p.hips += [0.022 * up, -0.006 * up, 0]
    p.pelvis += [0, 0, 2.5 * up]
    p.back += [-2 * up, 4 * up, -5 * up + 1.2 * side]
    p.head += [-3 * up, -3 * up, -7 * up + 1.5 * side]
    arm = p.arms[1]
    arm.out += 73 * up
    arm.fwd += 16 * up
    arm.bend -= arm.bend * up
    arm.bend_out = 42 * up + 21 * side
    arm.wrist = (
        10 * sin(2 * pi * (t - 0.47) / 0.44) * keys(t, (0.30, 0), (0.50, 1), (1.55, 1), (1.75, 0))
    )
    arm.roll = PALM * up
    arm.curl = 12 - 16 * up
    p.arms[0].out += 4 * up
    p.arms[0].bend += 10 * up
    return p


PALM = 80  # turns a raised palm to the one who looks


def dance(t):
    """Eight beats at 120 a minute: step and tap, then an arm to the sky on either side."""
    p = Pose()
    beat = t * 2
    a = pi * beat  # half a circle a beat
    sway = cos(a)  # +1 over the left foot on even beats
    bounce = 0.5 - 0.5 * cos(2 * a)  # 0 on the beat, 1 between
    high = keys(beat, (0, 0), (3.6, 0), (4.2, 1), (7.4, 1), (8, 0))
    p.hips = np.array([0.085 * sway, -0.055 + 0.040 * bounce, 0.012 * sin(2 * a)])
    p.pelvis = np.array([3, 9 * sin(a + 0.5), 6 * sway])
    p.back = np.array(
        [4 - 6 * bounce, -18 * sin(a + 0.5) * (1 - 0.5 * high), -11 * sway - 4 * high * sway]
    )
    p.neck = np.array([0, 6 * sin(a), 3 * sway])
    p.head = np.array([-4 + 9 * bounce - 5 * high, 9 * sin(a + 0.3), 8 * sway])
    for i, side in ((0, 1), (1, -1)):
        free = smooth(0.15, 0.95, -side * sway)  # the foot without the weight taps beside the other
        p.feet[i] = Foot(
            0.055 - 0.060 * free,
            0.055 * free * bounce * 1.6,
            0.015 * free,
            26 * free,
            10 + 6 * free,
        )
        pump = Arm(
            30 + 12 * side * sway, 26 + 20 * side * sin(a + 0.3), 84 + 18 * bounce, -14, 0, 0, 45
        )
        star = smooth(-0.35, 0.75, side * sway)  # this arm's turn to point up
        sky = Arm(112, 14, 4, 8, 0, 0, 4, PALM * 0.5)
        hip = Arm(52, -12, 62, -64, 0, 0, 25)
        for field in vars(pump):
            low = getattr(pump, field)
            top = getattr(hip, field) * (1 - star) + getattr(sky, field) * star
            setattr(pump, field, low * (1 - high) + top * high)
        p.arms[i] = pump
    p.knees = 12
    p.shrug += 5 * (1 - bounce) * (1 - high)
    p.hair = np.array([3 - 10 * bounce, -9 * sin(a + 0.2)])
    return p


# While nothing happens: each begins and ends as one stands


def look_round(t):
    p = idle(t * 6 / 5)
    turn, tilt, nod = keys(
        t,
        (0, 0, 0, 0),
        (0.7, 44, 4, 2),
        (1.7, 40, 3, -6),
        (2.5, -44, -5, 0),
        (3.6, -40, -4, 4),
        (4.4, 0, 0, 0),
        (5, 0, 0, 0),
    )
    p.head += [nod, turn * 0.65, tilt]
    p.neck[1] += turn * 0.25
    p.back[1] += turn * 0.30
    p.hips[0] += turn * 0.0005
    return p


def stretch(t):
    """Both arms up, on the toes, and a sigh."""
    p = idle(t * 6 / 5)
    up = keys(t, (0, 0), (1.3, 1), (2.6, 1), (3.5, 0), (5, 0))
    toes = keys(t, (0.9, 0), (1.7, 1), (2.5, 1), (3.0, 0))
    sigh = keys(t, (3.0, 0), (3.6, 1), (5, 0))
    p.hips[1] += 0.055 * toes - 0.025 * sigh
    p.back[0] += -12 * up + 9 * sigh
    p.head[0] += -14 * up + 10 * sigh
    p.head[2] += 6 * sin(pi * up) * up
    for i, side in ((0, 1), (1, -1)):
        arm = p.arms[i]
        arm.out += 102 * up
        arm.fwd += 12 * up
        arm.bend_out = 14 * up + 20 * sin(pi * up)
        arm.curl += 26 * up
        p.feet[i].pitch = 24 * toes
    p.shrug += 6 * up - 5 * sigh
    return p


def rock(t):
    """Hands behind the back, from heels to toes."""
    p = idle(t * 6 / 5)
    on = keys(t, (0, 0), (0.8, 1), (4.2, 1), (5, 0))
    roll = sin(2 * pi * (t - 0.8) / 1.7) * keys(t, (0.7, 0), (1.1, 1), (3.9, 1), (4.4, 0))
    p.hips[2] += 0.050 * roll
    p.hips[1] += 0.030 * max(0, roll) + 0.004 * min(0, roll)
    p.pelvis[0] += 2 * roll
    p.back[0] -= 5 * on + 3 * roll
    p.head += [2 * on - 3 * roll, 0, 7 * on * sin(2 * pi * t / 5)]
    for i in range(2):
        p.feet[i].pitch = 22 * max(0, roll) + 13 * min(0, roll)
        arm = p.arms[i]
        arm.fwd -= 36 * on
        arm.out += 8 * on
        arm.bend_out = -44 * on
        arm.bend -= 10 * on
    return p


def cheer(t):
    """A little hop with both fists."""
    p = idle(t * 6 / 5)
    dip = keys(t, (0.3, 0), (0.62, 1), (0.80, 0), (1.05, 0), (1.18, 0.7), (1.5, 0), (5, 0))
    air = max(0, 1 - ((t - 0.95) / 0.17) ** 2) if abs(t - 0.95) < 0.17 else 0.0
    fists = keys(t, (0.3, 0), (0.62, 0.25), (0.90, 1), (2.3, 0.9), (3.0, 0), (5, 0))
    shake = sin(2 * pi * t / 0.36) * keys(t, (1.3, 0), (1.5, 1), (2.2, 1), (2.4, 0))
    p.hips[1] += -0.10 * dip + 0.11 * air
    p.back[0] += 10 * dip - 5 * fists
    p.head += [-8 * fists + 4 * dip, 0, 5 * shake]
    for i in range(2):
        p.feet[i].y = 0.11 * air
        p.feet[i].pitch = 30 * air
        arm = p.arms[i]
        arm.out += 22 * fists
        arm.fwd += 28 * fists
        arm.bend += 100 * fists + 7 * shake
        arm.bend_out = -12 * fists
        arm.curl += 40 * fists
    return p


# name: move, frames, one key in so many frames
MOVES = {
    "idle": (idle, 180, 3),
    "walk": (walk, WALK, 1),
    "run": (run, RUN, 1),
    "jump": (jump, 24, 1),
    "jumpfallnor": (land, 15, 1),
    "jumpfallhigh": (land_deep, 27, 1),
    "sitdown": (sit, 180, 3),
    "wave": (wave, 69, 1),
    "dance": (dance, 120, 1),
    "customroleidle": (idle, 180, 3),
    "daiji1": (look_round, 150, 2),
    "daiji2": (stretch, 150, 2),
    "daiji3": (rock, 150, 2),
    "daiji4": (cheer, 150, 1),
    "twist": (actions.twist, 120, 1),
    "disco": (actions.disco, 120, 1),
    "robot": (actions.robot, 120, 1),
    "hop": (actions.hop, 120, 1),
    "surf": (actions.surf, 120, 1),
    "sidestep": (actions.sidestep, 120, 1),
    "sway": (actions.sway, 120, 1),
    "flyhand": (actions.flyhand, 120, 1),
    "shuffle": (actions.shuffle, 120, 1),
    "roll": (actions.roll, 120, 1),
    "flap": (actions.flap, 120, 1),
    "guitar": (actions.guitar, 120, 1),
    "clap": (actions.clap, 72, 1),
    "bow": (actions.bow, 69, 1),
    "think": (actions.think, 90, 1),
    "hurray": (actions.hurray, 63, 1),
    "swrun": (water.swim, 36, 1),
    "swidle": (water.tread, 48, 1),
    "downswim": (water.dive, 42, 1),
    "downswimstand": (water.hover, 90, 2),
    # What they begin with: it goes on while a thumb rests on the stick.
    "swimstandtoswim": (water.dive, 42, 1),
    "swimtoswimstand": (water.hover, 90, 2),
    "sitGround": (water.sit_on_ground, 180, 3),
    "huati": (rides.slide, 36, 1),
    "dz_shahe_huati": (rides.sand_slide, 57, 1),
    "ride_sit": (rides.ride_sit, 120, 2),
    "ride_trot": (rides.ride_trot, 18, 1),
    "ride_gallop": (rides.ride_gallop, 14, 1),
    "ride_leap": (rides.ride_leap, 21, 1),
    "standtostair": (climb.on, 18, 1),
    "standtodownstair": (climb.on_from_above, 24, 1),
    "stairstand": (climb.rest, 90, 3),
    "dz_shahe_patizi": (climb.climb, 24, 1),
    "downstair": (climb.down, 24, 1),
    "stairtostand": (climb.over, 27, 1),
    "downstiartostand": (climb.off, 18, 1),
}

# The client's importer reads this from the animation's extras; the others stop at their end.
LOOPS = {
    "idle",
    "walk",
    "run",
    "sitdown",
    "dance",
    "customroleidle",
    "daiji1",
    "daiji2",
    "daiji3",
    "daiji4",
    "twist",
    "disco",
    "robot",
    "hop",
    "surf",
    "sidestep",
    "sway",
    "flyhand",
    "shuffle",
    "roll",
    "flap",
    "guitar",
    "swrun",
    "swidle",
    "downswim",
    "downswimstand",
    "swimstandtoswim",
    "swimtoswimstand",
    "sitGround",
    "huati",
    "ride_sit",
    "ride_trot",
    "ride_gallop",
    "stairstand",
    "dz_shahe_patizi",
    "downstair",
}
