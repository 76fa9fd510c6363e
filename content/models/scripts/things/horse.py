"""A horse with a saddle, and how it moves. Its bones are in the file, its moves are clips of their own."""
import os

import numpy as np

import gltf
from forms import Form, ball, grid, tube, turn, unit
from furniture import CORAL, LAGOON, SUN, WHITE
from soft import blob, bone, mesh, smin
from thing import MODELS, SCALE, Material, Thing, light

# Bone: its parent and where it is. It sits from the left of the tail to the right of the head, so to say, on +z.
BONES = {
    "Body": (None, (0, .93, -.06)),
    "Neck": ("Body", (0, 1.06, .36)),
    "Head": ("Neck", (0, 1.50, .68)),
    "Tail": ("Body", (0, 1.08, -.60)),
    "Tail2": ("Tail", (.02, 1.02, -.92)),
    "Tail3": ("Tail2", (.03, .70, -1.03)),
}
HIPS = {"FL": (.15, .80, .34), "FR": (-.15, .80, .34), "BL": (.15, .82, -.40), "BR": (-.15, .82, -.40)}
KNEES = {"FL": (.155, .45, .36), "FR": (-.155, .45, .36), "BL": (.16, .46, -.46), "BR": (-.16, .46, -.46)}
HOOFS = {"FL": (.155, .09, .34), "FR": (-.155, .09, .34), "BL": (.16, .09, -.44), "BR": (-.16, .09, -.44)}
for leg in HIPS:
    BONES[f"Thigh_{leg}"] = ("Body", HIPS[leg])
    BONES[f"Shin_{leg}"] = (f"Thigh_{leg}", KNEES[leg])
NAMES = list(BONES)
SADDLE = (0, 1.25, -.05)  # where one sits


def curve(a, b, c, d, n=16):
    a, b, c, d = (np.asarray(v, float) for v in (a, b, c, d))
    t = np.linspace(0, 1, n)[:, None]
    return (1 - t) ** 3 * a + 3 * t * (1 - t) ** 2 * b + 3 * t * t * (1 - t) * c + t**3 * d


# What it looks like


def body(p):
    d = smin(bone(p, (0, .93, -.36), (0, .94, .28), .265, .25), blob(p, (0, .90, -.05), (.27, .26, .42)), .1)
    d = smin(d, bone(p, (0, 1.02, .36), (0, 1.46, .66), .185, .125), .14)
    d = smin(d, bone(p, (0, 1.56, .70), (0, 1.43, 1.02), .165, .118), .09)
    d = smin(d, blob(p, (0, 1.60, .70), (.165, .17, .17)), .06)
    for leg in HIPS:
        d = smin(d, bone(p, HIPS[leg], KNEES[leg], .125, .082), .10)
        d = smin(d, bone(p, KNEES[leg], HOOFS[leg], .082, .078), .05)
    return d


def coat(p, n):
    """Brown, with white socks, a blaze and a light nose."""
    sock = light(0xFFF6EA)
    c = np.tile(light(0xE9A667), (len(p), 1)) * (.93 + .07 * np.clip(p[:, 1:2], 0, 1.2))
    white = np.clip((.24 - p[:, 1:2]) / .02, 0, 1)
    c = c * (1 - white) + sock * white
    m = np.clip(((p - (0, 1.43, 1.02)) @ unit(np.array((0, -.13, .32))) + .03) / .03, 0, 1)[:, None] * (p[:, 2:3] > .85)
    c = c * (1 - m) + light(0xFFE3CC) * m
    b = np.clip((.038 - np.abs(p[:, :1])) / .012, 0, 1) * (p[:, 2:3] > .80) * (p[:, 1:2] > 1.45) * (n[:, 2:3] > .15)
    return c * (1 - b) + sock * b


def over(low, high, z0, z1, lift):
    """A cloth over its back, and the line round it."""
    a, z = np.meshgrid(np.radians(np.linspace(low, high, 21)), np.linspace(z0, z1, 7), indexing="ij")
    r = .275 + lift
    p = np.stack([np.sin(a) * r, .92 + np.cos(a) * (r + .005), z], -1)
    n = np.stack([np.sin(a), np.cos(a), 0 * a], -1)
    edge = np.concatenate([p[:, 0], p[-1, 1:], p[::-1, -1][1:], p[0, ::-1][1:-1]])
    return Form(p.reshape(-1, 3), n.reshape(-1, 3), grid(21, 7)), edge


class Figure(Thing):
    """A thing with bones. What isn't soft belongs to one of them."""

    def __init__(self, name, **how):
        super().__init__(name, floor=False, **how)
        self.holds = []  # a bone, or none, for each part

    def put(self, bone_, *what, **how):
        self.add(*what, **how)
        self.holds.append(bone_)

    def write(self, path):
        file = gltf.File()
        top = file.node(self.name)
        joints = bones(file, top)
        shaded = zip(self.parts, self.openness(), self.holds)
        groups = {}
        for (form, colour, material, _), open_, held in shaded:
            if isinstance(material, str):
                material = Material(material, rough={"soft": .85, "paint": .65, "shiny": .35}[material])
            colour = colour * (1 - ((1 - open_) * self.strength)[:, None] * (1 - self.shade))
            groups.setdefault(material.name, (material, []))[1].append((form, colour, weights(form.points, held)))
        parts = []
        for material, group in groups.values():
            start, faces = 0, []
            for form, *_ in group:
                faces.append(form.faces + start)
                start += len(form.points)
            join = lambda values: np.concatenate(list(values))
            parts.append((join(f.points for f, *_ in group) * SCALE, join(f.normals for f, *_ in group), None,
                          join(c for _, c, _ in group), np.concatenate(faces), material.write(file),
                          join(w for *_, w in group)))
        skin = file.skin(joints, [np.array(BONES[name][1]) * SCALE for name in NAMES])
        file.node("skin", top, mesh=file.mesh(self.name, parts), skin=skin)
        for i, (centre, size, turned) in enumerate(self.colliders):
            file.node(f"collider_{i + 1}", top, translation=np.round(centre * SCALE, 4).tolist(),
                      rotation=list(turned), scale=np.round(size * SCALE, 4).tolist())
        file.write(path)
        return sum(len(f.faces) for f, *_ in self.parts)


def bones(file, top):
    numbers = {None: top}
    for name, (parent, at) in BONES.items():
        away = np.array(at) - (BONES[parent][1] if parent else 0)
        numbers[name] = file.node(name, numbers[parent], translation=np.round(away * SCALE, 5).tolist())
    return [numbers[name] for name in NAMES]


def weights(p, held):
    """How much each bone moves each point: those of its own piece, and a little of the neighbours."""
    if held:
        return np.tile([float(name == held) for name in NAMES], (len(p), 1))
    pieces = {"Body": ((0, .93, -.42), (0, .94, .26), .27), "Neck": (BONES["Neck"][1], (0, 1.44, .64), .15),
              "Head": ((0, 1.58, .70), (0, 1.43, 1.02), .14)}
    for leg in HIPS:
        pieces[f"Thigh_{leg}"] = (np.array(HIPS[leg]) - (0, .08, 0), KNEES[leg], .10)
        pieces[f"Shin_{leg}"] = (KNEES[leg], HOOFS[leg], .08)
    w = np.zeros((len(p), len(NAMES)))
    for name, (a, b, r) in pieces.items():
        far = np.maximum(bone(p, a, b, r, r), -.5 * r) + .5 * r
        w[:, NAMES.index(name)] = 1 / (far + .02) ** 4
    return w / w.sum(1)[:, None]


def horse():
    """Its saddle is at SADDLE."""
    t = Figure("horse_body", reach=.45)
    t.put(None, mesh(body, (-.42, -.02, -.80), (.42, 1.86, 1.26), .034), coat, "soft")
    for leg, (x, y, z) in HOOFS.items():
        t.put(f"Shin_{leg}", tube([(x, .045, z), (x, .085, z)], (.092, .084), 14, caps=3), 0x7A4B3A, "shiny")
    for s in (-1, 1):
        t.put("Head", ball((.045, .10, .03), 3), 0xE9A667, "soft", (s * .095, 1.79, .66), turn(-14, s * 10, s * -14))
        t.put("Head", ball((.026, .066, .014), 2), 0xFFC9B8, "soft", (s * .098, 1.79, .686), turn(-14, s * 10, s * -14))
        t.put("Head", ball((.018, .052, .044), 3), 0x2B2140, "shiny", (s * .150, 1.58, .815), turn(0, s * -18), bare=True)
        t.put("Head", ball((.007, .016, .014), 2), WHITE, Material("glow_eye", glow=0xFFFFFF), (s * .166, 1.602, .826),
              bare=True)
        t.put("Head", ball((.012, .022, .03), 2), 0xFF9C98, "soft", (s * .138, 1.50, .90), turn(0, s * -14), bare=True)
        t.put("Head", ball((.014, .018, .012), 2), 0x9C5F4E, "soft", (s * .052, 1.44, 1.128), turn(-20, s * 24), bare=True)
    smile = [(x, 1.362 + 1.6 * x * x, 1.115 - 3.2 * x * x) for x in np.linspace(-.06, .06, 7)]
    t.put("Head", tube(smile, .006, 6), 0x9C5F4E, "soft", bare=True)
    mane = [(1.80, .78, .085), (1.83, .68, .10), (1.76, .56, .105), (1.65, .47, .11), (1.52, .39, .115),
            (1.39, .31, .115), (1.27, .23, .10)]
    for i, (y, z, r) in enumerate(mane):
        t.put("Head" if i < 3 else "Neck", ball((r * .72, r * 1.05, r), 4), 0xFFF3DF, "soft", (.02 * (-1) ** i, y, z), turn(30))
    t.put("Head", ball((.07, .11, .05), 4), 0xFFF3DF, "soft", (.02, 1.73, .845), turn(24, 0, 10))
    line = curve((0, 1.06, -.60), (0, 1.22, -.86), (.04, .92, -1.06), (.02, .50, -1.02), 13)
    thick = np.interp(np.linspace(0, 1, 13), (0, .45, .8, 1), (.05, .105, .09, .03))
    for i, name in enumerate(("Tail", "Tail2", "Tail3")):  # each a bit longer than its bone
        part = slice(max(0, 4 * i - 1), 4 * i + 5)
        t.put(name, tube(line[part], thick[part], 12, caps=4), 0xFFF3DF, "soft")
    for reach, lift, colour, surface, edge in (((-98, 98, -.36, .24), .034, LAGOON, "soft", .014),
                                               ((-50, 50, -.27, .17), .056, CORAL, "shiny", .022)):
        cloth, around = over(*reach, lift)
        t.put("Body", cloth, colour, surface)
        t.put("Body", tube(around, edge, 6, True), colour, surface)
    t.put("Body", ball((.13, .055, .05), 4), CORAL, "shiny", (0, 1.26, .17), turn(-20))
    t.put("Body", ball((.17, .07, .055), 4), CORAL, "shiny", (0, 1.268, -.28), turn(20))
    for s in (-1, 1):
        t.put("Body", tube([(s * .30, 1.04, -.02), (s * .375, .90, .05)], .012, 6), 0x8A4B3A, "soft")
        stirrup = [(s * (.40 + .075 * np.cos(a)), .835 + .07 * np.sin(a), .08) for a in np.arange(12) * np.pi / 6]
        t.put("Body", tube(stirrup, .011, 6, True), SUN, "shiny")
        rein = curve((s * .125, 1.46, .98), (s * .2, 1.3, .8), (s * .16, 1.34, .5), (s * .06, 1.46, .27), 12)
        t.put("Neck", tube(rein, .0105, 6), 0x8A4B3A, "soft")
    a = np.linspace(0, 2 * np.pi, 20, endpoint=False)
    band = np.stack([np.cos(a) * .128, 1.475 + np.sin(a) * .118, .94 + np.sin(a) * .048], 1)
    t.put("Head", tube(band, .0125, 6, True), 0x8A4B3A, "soft")
    t.collider((-.24, .40, -.55), (.24, 1.15, .5))
    t.collider((-.14, 1.1, .45), (.14, 1.7, .95))
    return t


# How it moves


def spin(degrees):
    """About x: what hangs down swings back."""
    half = np.radians(degrees) / 2
    return np.array([np.sin(half), 0, 0, np.cos(half)])


def legs(pitch, rise, feet):
    """The turns of all legs for a body that is tilted and lifted, in degrees."""
    turns = {}
    tilt = np.radians(pitch)
    middle = np.array(BONES["Body"][1])
    for leg, (ahead, up) in feet.items():
        hip, knee, hoof = (np.array(one[leg])[1:] for one in (HIPS, KNEES, HOOFS))
        y, z = hip - middle[1:]
        hip = middle[1:] + (rise + y * np.cos(tilt) - z * np.sin(tilt), y * np.sin(tilt) + z * np.cos(tilt))
        way = hoof + (up, ahead) - hip
        a, b = np.linalg.norm(knee - np.array(HIPS[leg])[1:]), np.linalg.norm(hoof - knee)
        far = min(np.linalg.norm(way), (a + b) * .999)
        inner = np.arccos(np.clip((a * a + far * far - b * b) / (2 * a * far), -1, 1))
        down = lambda v: np.arctan2(-v[1], -v[0])  # how far back from straight down
        side = -1 if leg[0] == "F" else 1  # knees bend forward, hocks back
        thigh = down(way) + side * inner
        bent = hip + a * np.array((-np.cos(thigh), -np.sin(thigh)))
        shin = down(hip + way * far / np.linalg.norm(way) - bent)
        rest = down(knee - np.array(HIPS[leg])[1:]), down(hoof - knee)
        turns[f"Thigh_{leg}"] = np.degrees(thigh - rest[0]) - pitch
        turns[f"Shin_{leg}"] = np.degrees(shin - rest[1] - thigh + rest[0])
    return turns


def stride(at, long, high, down=.55):
    """A foot after a share of a round: along the ground, then up and ahead again."""
    at %= 1
    if at < down:
        return long * (.5 - at / down), 0
    t = (at - down) / (1 - down)
    return long * (t * t * (3 - 2 * t) - .5), high * np.sin(np.pi * t)


def stand(t):
    """Breathes, and looks about."""
    nod = np.sin(2 * np.pi * t) + .5 * np.sin(4 * np.pi * t + 1)
    paw = max(0, np.sin(2 * np.pi * (t - .55) * 2.5)) if .55 < t < .75 else 0
    feet = {"FL": (.05 * paw, .10 * paw), "FR": (0, 0), "BL": (0, 0), "BR": (0, 0)}
    return 0, .006 * np.sin(4 * np.pi * t), feet, 3 * nod, -2 * nod, 8 * np.sin(4 * np.pi * t)


def trot(t):
    feet = {leg: stride(t + at, .44, .13) for leg, at in (("FL", 0), ("BR", 0), ("FR", .5), ("BL", .5))}
    beat = np.cos(4 * np.pi * (t + .03))
    return 1.5 * beat, -.02 - .022 * beat, feet, 3 * beat, -2 * beat, -16 + 8 * beat


def gallop(t):
    feet = {leg: stride(t + at, .80, .24, .38) for leg, at in (("BL", 0), ("BR", .10), ("FL", .42), ("FR", .54))}
    beat = np.sin(2 * np.pi * t)
    return 7 * beat, -.02 + .05 * np.sin(2 * np.pi * (t - .2)), feet, 14 - 9 * beat, -8 + 5 * beat, -42 - 10 * beat


def leap(t):
    """Up with the front, all legs drawn in, and down."""
    rise, fall = np.clip(t / .3, 0, 1), np.clip((t - .65) / .35, 0, 1)
    lean = -16 * np.sin(np.pi * np.clip(t / .6, 0, 1)) + 10 * np.sin(np.pi * np.clip((t - .5) / .5, 0, 1))
    tuck = rise * (1 - fall)
    feet = {leg: (.12 * tuck if leg[0] == "F" else -.14 * tuck, .24 * tuck) for leg in HIPS}
    return lean, .02 * tuck, feet, 8 * tuck, -6 * tuck, -40 * tuck


CLIPS = {"horse_stand": (stand, 4, True), "horse_trot": (trot, .6, True), "horse_gallop": (gallop, .48, True),
         "horse_leap": (leap, .7, False)}


def write_clips():
    for name, (move, seconds, loops) in CLIPS.items():
        count = max(12, int(seconds * 20)) + 1
        shares = np.linspace(0, 1, count)
        file = gltf.File()
        joints = dict(zip(NAMES, bones(file, file.node("horse"))))
        turned, lifted = {name_: [] for name_ in NAMES}, []
        for t in shares:
            pitch, rise, feet, neck, head, tail = move(t)
            lifted.append((np.array(BONES["Body"][1]) + (0, rise, 0)) * SCALE)
            now = {"Body": pitch, "Neck": neck, "Head": head, "Tail": -tail * .5, "Tail2": -tail * .3, "Tail3": -tail * .2}
            now.update(legs(pitch, rise, feet))
            for name_ in NAMES:
                turned[name_].append(spin(now[name_]))
        tracks = [(joints["Body"], "translation", np.array(lifted))]
        tracks += [(joints[name_], "rotation", np.array(turned[name_])) for name_ in NAMES]
        file.animation(name, shares * seconds, tracks, loops)
        file.write(os.path.join(MODELS, "clips", name + ".glb"))
