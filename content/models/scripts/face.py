"""The head and the face with its blend shapes."""
import numpy as np
import meshes
from body import FEMALE, MALE, sides
from meshes import Mesh, linear
from shapes import BLEND, CUT, Solid, length, smooth, unit
from skeleton import HEAD

EYE = np.array([0.165, -0.01])  # of the left eye, from the middle of the head
EYE_SIZE = np.array([0.052, 0.076])


def skull():
    """The head without its ears."""
    s = Solid()
    s.ball(HEAD + [0, 0.03, 0], [0.405, 0.385, 0.375])
    s.ball(HEAD + [0, -0.125, 0.02], [0.345, 0.255, 0.315], how=BLEND, blend=0.12)
    s.ball(HEAD + [0, -0.075, 0.372], [0.030, 0.025, 0.026], how=BLEND, blend=0.03)
    return s


def ears():
    s = Solid()
    for side, _ in sides():
        s.ball(HEAD + [side * 0.402, -0.045, -0.01], [0.052, 0.078, 0.055])
        s.ball(HEAD + [side * 0.447, -0.045, 0.032], [0.030, 0.046, 0.030], how=CUT, blend=0.02)
    return s


FACE = skull()


def on_face(x, y, lift=0.0):
    """The point of the face in front of (x, y), from the middle of the head; a little raised."""
    x, y = np.broadcast_arrays(np.asarray(x, float), np.asarray(y, float))
    p = np.stack([x.ravel(), y.ravel(), np.full(x.size, 0.5)], axis=1) + HEAD
    for _ in range(40):
        p[:, 2] -= FACE.distance(p) * 0.9
    return p + FACE.normal(p, 0.01) * np.broadcast_to(lift, x.shape).reshape(-1, 1)


def face_uv(p):
    """The face flat from the front: its middle large, the back of the head along the rim."""
    d = unit(p - HEAD - [0, -0.075, 0])
    tilt = np.arccos(np.clip(d[:, 2], -1, 1))
    far = np.where(tilt < np.pi / 2, 0.36 * np.sin(tilt), 0.36 + 0.13 * (tilt / (np.pi / 2) - 1))
    around = unit(d[:, :2] + 1e-9)
    return 0.5 + around * far[:, None]


def rings(solid, middle, tilts, segments):
    """A ball of rings round the line of sight, pulled in or out to the solid's surface."""
    points, faces = [middle + [0, 0, 0.1]], []
    for tilt in tilts:
        a = np.arange(segments) * 2 * np.pi / segments + np.pi / segments
        points += list(
            middle
            + 0.1
            * np.stack(
                [
                    np.sin(tilt) * np.cos(a),
                    np.sin(tilt) * np.sin(a),
                    np.full(segments, np.cos(tilt)),
                ],
                axis=1,
            )
        )
    points.append(middle + [0, 0, -0.1])
    at = lambda ring, i: 1 + ring * segments + i % segments
    last = len(points) - 1
    for i in range(segments):
        faces.append([0, at(0, i), at(0, i + 1)])
        for ring in range(len(tilts) - 1):
            a, b, c, d = at(ring, i), at(ring + 1, i), at(ring + 1, i + 1), at(ring, i + 1)
            faces += [[a, b, c], [a, c, d]]
        faces.append([at(len(tilts) - 1, i), last, at(len(tilts) - 1, i + 1)])
    way = unit(np.array(points) - middle)
    far = np.full(len(way), 0.7)
    for _ in range(60):
        far -= solid.distance(middle + way * far[:, None]) * 0.8
    p = middle + way * far[:, None]
    return Mesh(p, faces, solid.normal(p, 0.006))


def head_mesh():
    tilts = [
        0.03,
        0.06,
        0.09,
        0.14,
        0.22,
        0.32,
        0.44,
        0.57,
        0.71,
        0.86,
        1.0,
        1.14,
        1.28,
        1.42,
        1.57,
        1.74,
        1.93,
        2.15,
        2.42,
        2.78,
    ]
    head = rings(FACE, HEAD + [0, -0.075, 0], tilts, 44)
    head.uv = face_uv(head.points)[head.faces]
    pole = head.faces == len(head.points) - 1  # the rim has no one place for the back's middle
    others = (head.uv * ~pole[..., None]).sum(axis=1) / 2
    head.uv = np.where(pole[..., None], others[:, None], head.uv)
    ear = meshes.cover(ears(), 0.012, 320, hidden=FACE.distance)
    # The ears lie in two corners that the round face leaves free.
    p = ear.points - HEAD - [0, -0.045, 0]
    corner = np.where(p[:, :1] > 0, [0.925, 0.075], [0.075, 0.075])
    side = np.stack([p[:, 2] - np.abs(p[:, 0]) * 0.3 + 0.125, p[:, 1]], axis=1)
    ear.uv = (corner + side * 0.75)[ear.faces]
    return meshes.join([head, ear])


def blush_at(places, *_):
    """White, with warm cheeks: the skin's own colour is laid over it."""
    p = places - HEAD
    far = np.hypot((np.abs(p[:, 0]) - 0.262) / 0.092, (p[:, 1] + 0.125) / 0.060)
    warm = (1 - smooth(0.3, 1.15, far)) * 0.62 * (p[:, 2] > 0)
    ears_ = smooth(0.41, 0.45, np.abs(p[:, 0])) * 0.35
    return 1 - np.maximum(warm, ears_)[:, None] * (1 - np.array([1, 0.45, 0.52]))


def make_up_at(places):
    """Where colours go that people choose: red for lids, green for cheeks. The lips are `lips_at`."""
    p = places - HEAD
    front = p[:, 2] > 0

    def spot(x, y, width, height, soft=0.5):
        far = np.hypot((np.abs(p[:, 0]) - x) / width, (p[:, 1] - y) / height)
        return (1 - smooth(1 - soft, 1 + soft, far)) * front

    lids = spot(*EYE, 0.075, 0.105, 0.25)
    return np.stack([lids, spot(0.262, -0.125, 0.09, 0.06), np.zeros(len(p))], axis=1)


def iris_at(side=128):
    """The same for an eye: its colour in red, without the lights in it."""
    c = (np.arange(side) + 0.5) / side
    u, v = np.meshgrid((c - 0.5) / 0.46, (c - 0.5) / 0.46)
    x, y = u * EYE_SIZE[0], v * EYE_SIZE[1]
    lights = (np.hypot(x + 0.016, (y - 0.030) * 0.9) < 0.021) | (np.hypot(x - 0.018, y + 0.034) < 0.011)
    image = np.zeros((side, side, 3))
    image[..., 0] = np.where(lights, 0, 0.92 - 0.72 * smooth(-0.75, 0.35, v))
    return image


# What moves in a face. A look is a set of curves; every blend shape is one look.

SPAN = -np.cos(np.linspace(0, np.pi, 15))  # closer together at the corners
THIN = 0.0008  # what is shut keeps this much height, and so its light


def look(**changes):
    """The resting face, changed. Heights are from the middle of the head."""
    rest = dict(
        close=0.0,
        arc=0.0,
        wide=1.0,  # eyes: lids, their curve, size
        mouth=0.057,
        height=-0.147,
        upper=-0.031,
        lower=-0.031,
        line=0.0105,
        teeth=0.0,
        tongue=0.0,
        full=1.0,  # mouth: half width, corners, curves
        brow=0.0,
        inner=0.0,
        outer=0.0,
    )
    rest.update(changes)
    return rest


LOOKS = {
    "ZUOYANKAIHE": look(close=1.0),
    "YOUYANKAIHE": look(close=1.0),
    "ZUI_A": look(
        mouth=0.058,
        height=-0.152,
        upper=0.012,
        lower=-0.082,
        line=0.004,
        teeth=0.014,
        tongue=0.036,
        full=0.5,
    ),
    "ZUI_O": look(
        mouth=0.030, height=-0.172, upper=0.030, lower=-0.036, line=0.004, tongue=0.012, full=0.5
    ),
    "ZUI_E": look(
        mouth=0.066,
        height=-0.147,
        upper=-0.004,
        lower=-0.050,
        line=0.004,
        teeth=0.015,
        tongue=0.018,
        full=0.5,
    ),
    "ZUI_I": look(
        mouth=0.070, height=-0.147, upper=-0.010, lower=-0.040, line=0.004, teeth=0.020, full=0.5
    ),
    "ZUI_U": look(mouth=0.020, height=-0.168, upper=0.020, lower=-0.022, line=0.004, full=0.5),
    "WEIXIAO": look(mouth=0.074, height=-0.137, upper=-0.046, lower=-0.046, brow=0.008),
    "DAXIAO": look(
        close=1.0,
        arc=1.0,
        mouth=0.074,
        height=-0.145,
        upper=-0.004,
        lower=-0.078,
        line=0.004,
        teeth=0.017,
        tongue=0.034,
        full=0.5,
        brow=0.014,
    ),
    "JINGYA": look(
        wide=1.13,
        mouth=0.036,
        height=-0.172,
        upper=0.036,
        lower=-0.042,
        line=0.004,
        full=0.5,
        brow=0.040,
    ),
    "NANGUO": look(mouth=0.048, height=-0.186, upper=0.026, lower=0.026, inner=0.030, outer=-0.016),
    "SHENGQI": look(
        close=0.22, mouth=0.040, height=-0.170, upper=0.008, lower=0.008, inner=-0.032, outer=0.014
    ),
}


def sheet(x, y, lift):
    """A patch of the face: rows of points, from their places before it."""
    rows, columns = x.shape
    p = on_face(x, y, lift)
    i = np.arange(rows * columns).reshape(rows, columns)
    a, b, c, d = i[:-1, :-1].ravel(), i[:-1, 1:].ravel(), i[1:, 1:].ravel(), i[1:, :-1].ravel()
    return p, np.concatenate([np.stack([a, d, c], 1), np.stack([a, c, b], 1)])


def rim(s, way, wide, outside=0.006):
    """Height of the eye's edge, a little outside it, over its width."""
    return EYE[1] + way * (EYE_SIZE[1] * wide + outside) * np.sqrt(np.clip(1 - s * s, 0, 1))


def lids(face, side):
    """Upper lid, lower lid and the line between them, as (x, y, lift) rows."""
    s = SPAN
    x = side * EYE[0] + s * (EYE_SIZE[0] * face["wide"] + 0.007)
    blink = EYE[1] - 0.020 - 0.020 * (1 - s * s)
    happy = EYE[1] - 0.034 + 0.062 * np.sqrt(np.clip(1 - (s * 0.97) ** 2, 0, 1))
    line = blink * (1 - face["arc"]) + happy * face["arc"]
    close = face["close"]
    over = 0.006 * close  # or the eye's edge is seen from the side
    top, bottom = (rim(s, way, face["wide"], 0.006 + over) for way in (1, -1))
    across = np.tile(x + s * over, (4, 1))
    # Open, a lid is a thread along the eye's edge, too thin to see but already above the eye.
    thread = THIN / 2
    meet_top = top + (line - top) * close - thread
    # The lower lid ends behind the upper one, so that they stay shut where eyes are shaped larger.
    behind = line + 0.026 * np.sqrt(np.clip(1 - s * s, 0, 1))
    meet_bottom = bottom + (behind - bottom) * (close if close > 0.5 else 0) + thread
    v = np.array([0, 0.07, 0.45, 1])[:, None]
    rise = 0.0065 + 0.0160 * (1 - s * s) * close
    lift = 0.0065 + (rise - 0.0065) * np.array([0, 0, 0.6, 1])[:, None]
    lift[0] -= 0.008 * close  # the outer edge goes into the face
    upper = (across, top + (meet_top - top) * v, lift)
    low = np.minimum(lift, lift[2])[::-1]
    lower = (across, meet_bottom + (bottom - meet_bottom) * (1 - v[::-1]), low)
    thick = 0.0125 * np.sqrt(np.clip(1 - np.abs(s) ** 6, 0, 1)) * min(1, close * 1.5) + thread / 2
    along = np.stack([meet_top + thick, meet_top - thick])
    # The line waits in the face until the lid comes down.
    high = 0.0015 + rise - 0.012 * max(0, 1 - close * 5)
    return upper, lower, (np.tile(x, (2, 1)), along, np.tile(high, (2, 1)))


def mouth(face):
    """The dark inside, the tongue, the teeth and the line, as (x, y, lift) rows."""
    s = SPAN
    x = s * face["mouth"]
    bow = np.clip(1 - s * s, 0, 1) ** face["full"]  # 1 is a bent line, .5 an oval
    top = face["height"] + face["upper"] * bow
    low = np.minimum(face["height"] + face["lower"] * bow, top - THIN * 3)
    v = np.linspace(0, 1, 4)[:, None]
    rows = lambda a, c: a + (c - a) * v
    wide = np.tile(x, (4, 1))
    inside = (wide, rows(top, low), 0.0030)
    tongue_low = low + np.minimum(0.003, (top - low) * 0.3)
    tongue_top = np.clip(
        tongue_low + face["tongue"] * np.sqrt(np.clip(1 - (s / 0.86) ** 2, 0, 1)),
        tongue_low + THIN,
        top,
    )
    tongue = (wide * 0.97, rows(tongue_top, tongue_low), 0.0042)
    teeth = (wide * 0.97, rows(top, np.maximum(low, top - np.maximum(THIN, face["teeth"]))), 0.0042)
    thick = face["line"] * np.clip(1 - np.abs(s) ** 8, 0, 1) ** 0.5 + THIN
    line = (np.tile(x, (2, 1)), np.stack([top + thick, top - thick]), 0.0055)
    return inside, tongue, teeth, line


SWATCHES = {
    "line": 0x2B1A20,
    "lip": 0x8A3A3E,
    "inside": 0x7A2038,
    "tongue": 0xF4788A,
    "teeth": 0xFFFFFF,
}


def lips_at(side=8):
    """The same for the mouth, blue for lips."""
    image = np.zeros((side, 8, side, 3))
    image[:, list(SWATCHES).index("lip"), :, 2] = 1
    return image.reshape(side, 8 * side, 3)


def swatch_uv(name, n):
    return np.tile([(list(SWATCHES).index(name) + 0.5) / 8, 0.5], (n, 1))


def features():
    """The moving face: lids in the face's own skin (part 0), lines and mouth painted (part 1)."""
    rest, closed = look(), look(close=1.0)
    pieces = []  # part, uv of each point, resting rows, how to build them for another face
    for side, name in ((1, "ZUOYANKAIHE"), (-1, "YOUYANKAIHE")):
        for i in range(3):
            build = lambda face, i=i, side=side: lids(face, side)[i]
            pieces.append((0 if i < 2 else 1, "line" if i == 2 else None, build, name))
    for i, colour in enumerate(("inside", "tongue", "teeth", "lip")):
        pieces.append((1, colour, lambda face, i=i: mouth(face)[i], None))
    parts, out = [], []
    for part, colour, build, own in pieces:
        p, faces = sheet(*build(rest))
        shown, _ = sheet(*build(closed))  # the lids' light and cheeks are those of the closed eye
        mesh = Mesh(p, faces, FACE.normal(shown, 0.02))
        mesh.uv = (face_uv(shown) if colour is None else swatch_uv(colour, len(p)))[faces]
        for name, face in LOOKS.items():
            eye = name in ("ZUOYANKAIHE", "YOUYANKAIHE")
            if eye and own != name:
                mesh.shapes[name] = p
            else:
                mesh.shapes[name] = sheet(*build(face))[0]
        parts += [part] * len(faces)
        out.append(mesh)
    return meshes.join(out), parts


def eye(side):
    """An oval that follows the face, like a button pressed into it."""
    turns, radii = 22, (0.45, 0.8, 0.97, 1.0)
    points, faces = [(0, 0)], []
    for r in radii:
        a = np.arange(turns) * 2 * np.pi / turns
        points += list(np.stack([np.cos(a) * r, np.sin(a) * r], axis=1))
    q = np.array(points)
    at = lambda ring, i: 1 + ring * turns + i % turns
    for i in range(turns):
        faces.append([0, at(0, i), at(0, i + 1)])
        for ring in range(len(radii) - 1):
            a, b, c, d = at(ring, i), at(ring + 1, i), at(ring + 1, i + 1), at(ring, i + 1)
            faces += [[a, b, c], [a, c, d]]

    def build(size):
        return on_face(
            side * EYE[0] + q[:, 0] * EYE_SIZE[0] * size,
            EYE[1] + q[:, 1] * EYE_SIZE[1] * size,
            np.where(length(q) > 0.99, -0.004, 0.0030 + 0.0015 * (1 - length(q) ** 2)),
        )

    p = build(1)
    # A little rounder than the face, so that the light plays on it.
    bulge = unit(
        FACE.normal(p, 0.02) + np.stack([q[:, 0] * 0.35, q[:, 1] * 0.35, np.zeros(len(q))], axis=1)
    )
    mesh = Mesh(p, faces, bulge)
    mesh.uv = (0.5 + q * 0.46)[mesh.faces]
    for name, face in LOOKS.items():
        if face["wide"] != 1:
            mesh.shapes[name] = build(face["wide"])
    return mesh


def eye_picture(name, iris, side=128):
    """The iris, lit from below, with two lights in it."""
    c = (np.arange(side * 4) + 0.5) / (side * 4)
    u, v = np.meshgrid((c - 0.5) / 0.46, (c - 0.5) / 0.46)
    colour = linear(iris)
    deep = smooth(-0.75, 0.15, v)[..., None]
    image = np.clip(colour * 1.5, 0, 1) * (1 - deep) + colour * 0.18 * deep
    x, y = u * EYE_SIZE[0], v * EYE_SIZE[1]
    image[np.hypot(x + 0.016, (y - 0.030) * 0.9) < 0.0195] = 1
    image[np.hypot(x - 0.018, y + 0.034) < 0.0095] = 0.75
    small = image.reshape(side, 4, side, 4, 3).mean(axis=(1, 3))
    return meshes.picture(name, meshes.display(small))


def stroke(x, y, thick, lift=0.004, height=0.006):
    """A raised line along points of the face, round at its ends."""
    s = np.linspace(-1, 1, len(x))
    t = thick * np.clip(1 - np.abs(s) ** 6, 0, 1) ** 0.5
    rows = np.stack([y + t, y + t * 0.55, y - t * 0.55, y - t])
    up = np.array([0, height, height, 0])[:, None] * np.clip(1 - s**4, 0, 1) + lift * 0.5
    p, faces = sheet(np.tile(x, (4, 1)), rows, up)
    return p, faces


def brow(side, gender):
    s = np.linspace(-1, 1, 9)
    outward = s * side  # -1 at the nose

    def build(face, tilt=0.0, aside=0.0):
        x = side * EYE[0] + s * 0.049 + side * (0.002 + aside)
        y = EYE[1] + 0.126 + 0.008 * (1 - s * s) + face["brow"] + outward * tilt
        y = y + face["inner"] * (1 - outward) / 2 + face["outer"] * (1 + outward) / 2
        return stroke(x, y, 0.0125 if gender == MALE else 0.0105)

    p, faces = build(look())
    mesh = Mesh(p, faces, FACE.normal(p, 0.02))
    mesh.uv = np.full((len(faces), 3, 2), 0.5)
    for name, face in LOOKS.items():
        if any(face[k] for k in ("brow", "inner", "outer")):
            mesh.shapes[name] = build(face)[0]
    mesh.shapes["MEIMAOQINGXIE_Q" if side > 0 else "MEIMAOQINGXIE_E"] = build(look(), -0.030)[0]
    mesh.shapes["MEIMAO_WAIFAN"] = build(look(outer=0.028))[0]
    mesh.shapes["MEIMAO_NEIFAN"] = build(look(inner=0.028))[0]
    mesh.shapes["MEIWEI_SHANG"] = build(look(brow=0.022))[0]
    mesh.shapes["MEIWEI_XIA"] = build(look(brow=-0.026))[0]
    mesh.shapes["MEIJU_ZHAI"] = build(look(), aside=-0.032)[0]
    mesh.shapes["MEIJU_KUAN"] = build(look(), aside=0.028)[0]
    return mesh


def lash(side, gender):
    """Two lashes at the outer corner; on him just the edge of the lid."""
    own = "ZUOYANKAIHE" if side > 0 else "YOUYANKAIHE"
    x0, y0 = EYE
    lines = (
        [((0.036, 0.054), (0.080, 0.086)), ((0.046, 0.032), (0.090, 0.050))]
        if gender == FEMALE
        else [((0.020, 0.068), (0.044, 0.042))]
    )
    thick = 0.0095 if gender == FEMALE else 0.005

    def build(drop=0.0, squeeze=1.0, size=1.0):
        out = []
        for a, b in lines:
            t = np.linspace(0, 1, 5)
            x = side * (x0 + (a[0] + (b[0] - a[0]) * t) * size)
            y = y0 + (a[1] + (b[1] - a[1]) * t) * squeeze * size + drop
            across = np.array([-(b[1] - a[1]) * side, b[0] - a[0]])
            across = across / np.hypot(*across)
            ends = [0.9, 1, 0.9, 0.65, 0.15] if gender == FEMALE else [0.1, 0.7, 1, 0.7, 0.1]
            w = thick * np.array(ends)
            out.append(
                sheet(
                    np.stack([x + across[0] * w, x - across[0] * w]),
                    np.stack([y + across[1] * w, y - across[1] * w]),
                    0.0085,
                )
            )
        return out

    done = []
    # His go into the line of the lid.
    shut = build(-0.052, 0.35) if gender == FEMALE else build(-0.038, 0.1)
    happy = build(-0.040, 0.35) if gender == FEMALE else build(-0.036, 0.88)
    wide = build(0, 1, 1.13)
    for i, (p, faces) in enumerate(build()):
        faces = faces if side > 0 else faces[:, ::-1]
        mesh = Mesh(p, faces, FACE.normal(p, 0.02))
        mesh.shapes = {own: shut[i][0], "DAXIAO": happy[i][0], "JINGYA": wide[i][0]}
        mesh.uv = np.full((len(faces), 3, 2), 0.5)
        done.append(mesh)
    return meshes.join(done)


# Shaping: how sliders change a face. Each moves every point of the face, whatever mesh it is in.


def _near(p, at, radius):
    return 1 - smooth(0, 1, length((p - HEAD - at) / radius))


def _grow(p, at, radius, by):
    out = np.zeros_like(p)
    for side in (1, -1):
        a = np.array(at, float) * [side, 1, 1]
        out += (p - HEAD - a) * _near(p, a, radius)[:, None] * by
    return out


def _eyes(p, by):
    """An eye keeps its form, and its lids meet: what is around it moves as one, and fades only beyond the lashes."""
    q = p - HEAD
    side = np.where(q[:, :1] < 0, -1, 1) * [1, 0, 0] + [0, 1, 1]
    way = q * side - [*EYE, 0.33]
    across = np.abs(way[:, 0]) / np.where(way[:, 0] < 0, 0.07, 0.11)
    far = np.cbrt(across**3 + (np.abs(way[:, 1]) / 0.095) ** 3)
    share = (1 - smooth(1, 1.7, far)) * smooth(0, 0.15, q[:, 2])
    return by(way) * side * share[:, None]


def _beside_blush(p):
    q = p - HEAD
    far = np.hypot((np.abs(q[:, 0]) - 0.262) / 0.092, (q[:, 1] + 0.125) / 0.060)
    return smooth(0.2, 2.2, far)[:, None]


def _shift(*by):
    return lambda way: np.broadcast_to(by, way.shape)


def _low(p):
    """The cheeks and below, without the ears and what lies between the cheeks."""
    q = p - HEAD
    share = smooth(0.06, -0.25, q[:, 1]) * smooth(-0.05, 0.14, q[:, 2])
    return (share * smooth(0.23, 0.33, np.abs(q[:, 0])))[:, None]


def _both(p, at, radius, by):
    """Moves what is near a place of the face, on both sides of it; `by` may depend on the way from there."""
    out = np.zeros_like(p)
    for side in (1, -1) if at[0] else (1,):
        way = (p - HEAD - np.array(at, float) * [side, 1, 1]) * [side, 1, 1]
        moved = by(way) if callable(by) else np.array(by, float)
        out += moved * [side, 1, 1] * _near(p, np.array(at, float) * [side, 1, 1], radius)[:, None]
    return out


def _ears(p, by):
    at = np.array([0.405, -0.045, -0.01])
    beyond = smooth(0.385, 0.41, np.abs((p - HEAD)[:, 0]))[:, None]
    return _grow(p, at, 0.16, by) * beyond


def _tilt(by):
    return lambda way: way[:, :1] * [0, by, 0]


def _corners(up):
    return lambda way: np.stack([0 * way[:, 0], way[:, 0] ** 2 * up, 0 * way[:, 0]], axis=1)


_NOSE, _MOUTH, _CHIN = [0, -0.075, 0.39], [0, -0.165, 0.35], [0, -0.195, 0.34]

SHAPING = {
    "LIAN_KUAN": lambda p: (p - HEAD) * [0.10, 0, 0] * _low(p),
    "LIAN_ZHAI": lambda p: (p - HEAD) * [-0.10, 0, 0] * _low(p),
    "XIABA_CHANG": lambda p: np.array([0, -0.045, 0.008])
    * smooth(-0.225, -0.37, (p - HEAD)[:, 1])[:, None],
    "XIABA_DUAN": lambda p: np.array([0, 0.035, 0])
    * smooth(-0.225, -0.37, (p - HEAD)[:, 1])[:, None],
    "YAN_DA": lambda p: _eyes(p, lambda way: way * [0.14, 0.14, 0]),
    "YAN_XIAO": lambda p: _eyes(p, lambda way: way * [-0.14, -0.14, 0]),
    "YANJU_KUAN": lambda p: _eyes(p, _shift(0.024, 0, -0.010)),
    "YANJU_ZHAI": lambda p: _eyes(p, _shift(-0.022, 0, 0.011)),
    "BIZI_DA": lambda p: (p - HEAD - [0, -0.075, 0.365])
    * _near(p, [0, -0.075, 0.39], 0.07)[:, None]
    * [0.6, 0.6, 0.4],
    "BIZI_XIAO": lambda p: (p - HEAD - [0, -0.075, 0.365])
    * _near(p, [0, -0.075, 0.39], 0.07)[:, None]
    * -0.5,
    "ZUI_KUAN": lambda p: (p - HEAD) * [0.3, 0, 0] * _near(p, [0, -0.165, 0.35], 0.13)[:, None],
    "ZUI_ZHAI": lambda p: (p - HEAD) * [-0.3, 0, 0] * _near(p, [0, -0.165, 0.35], 0.13)[:, None],
    # In fours, for what moves two ways: up, down, left, right. The longest nose fits below goggles.
    "YANWEI_SHANG": lambda p: _eyes(p, _shift(0, 0.034, -0.003)),
    "YANWEI_XIA": lambda p: _eyes(p, _shift(0, -0.034, 0)),
    "YANJIAO_XIA": lambda p: _eyes(p, _tilt(-0.32)),
    "YANJIAO_SHANG": lambda p: _eyes(p, _tilt(0.32)),
    "BIWEI_SHANG": lambda p: _both(p, _NOSE, 0.09, [0, 0.034, 0]),
    "BIWEI_XIA": lambda p: _both(p, _NOSE, 0.09, [0, -0.030, 0]),
    "BILIANG_DI": lambda p: _both(p, _NOSE, 0.06, [0, 0, -0.020]),
    "BILIANG_GAO": lambda p: _both(p, _NOSE, 0.06, [0, 0, 0.026]),
    "ZUIWEI_SHANG": lambda p: _both(p, _CHIN, 0.15, [0, 0.030, 0.004]),
    "ZUIWEI_XIA": lambda p: _both(p, _CHIN, 0.15, [0, -0.034, -0.006]),
    "ZUIJIAO_XIA": lambda p: _both(p, _MOUTH, 0.17, _corners(-9)),
    "ZUIJIAO_SHANG": lambda p: _both(p, _MOUTH, 0.17, _corners(9)),
    "ERDUO_DA": lambda p: _ears(p, 0.45),
    "ERDUO_XIAO": lambda p: _ears(p, -0.35),
}

# The mouth is so near that it would be pulled along.
ONLY_SKIN = {"BIZI_DA", "BIZI_XIAO", "BIWEI_SHANG", "BIWEI_XIA", "BILIANG_DI", "BILIANG_GAO"}


def add_shaping(mesh, least=2e-4, is_skin=False, is_brow=False):
    """Brows and mouths keep their form where they are moved, and wherever the eye beside them goes."""
    p = mesh.points
    is_mouth = (p - HEAD)[:, 1:2] < -0.1
    for name, change in SHAPING.items():
        if name in ONLY_SKIN and not is_skin:
            continue
        if is_brow:
            by = change(p.mean(axis=0, keepdims=True))
        elif name.startswith("ZUIWEI") and not is_skin:
            by = change(np.where(is_mouth, HEAD + _CHIN, p))
        else:
            by = change(p)
        if is_skin and name.startswith("YAN"):
            by = by * _beside_blush(p)
        if length(by).max() > least:
            mesh.shapes[name] = p + by
    return mesh


def make_room(hair):
    """Hair along the cheeks goes outwards with them."""
    by = SHAPING["LIAN_KUAN"](hair.points) * smooth(-0.75, -0.45, (hair.points - HEAD)[:, 1])[:, None]
    if length(by).max() > 0.02:
        hair.shapes["LIAN_KUAN"] = hair.points + by
