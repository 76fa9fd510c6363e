"""The simple forms that furniture is made of, as triangles with exact normals.

Lengths are those of the model sheet, x to the left of what looks at us along z, y up.
"""
import numpy as np


def unit(v):
    return v / np.maximum(np.sqrt((v * v).sum(axis=-1)), 1e-12)[..., None]


def turn(x=0, y=0, z=0):
    """A matrix from degrees: first around x, then z, then y."""
    x, y, z = np.radians([x, y, z])
    rx = np.array([[1, 0, 0], [0, np.cos(x), -np.sin(x)], [0, np.sin(x), np.cos(x)]])
    ry = np.array([[np.cos(y), 0, np.sin(y)], [0, 1, 0], [-np.sin(y), 0, np.cos(y)]])
    rz = np.array([[np.cos(z), -np.sin(z), 0], [np.sin(z), np.cos(z), 0], [0, 0, 1]])
    return ry @ rz @ rx


def upright(way):
    """Turns y into a direction."""
    y = unit(np.asarray(way, float))
    x = np.cross(y, (0, 0, 1) if abs(y[2]) < .9 else (1, 0, 0))
    x = unit(x)
    return np.stack([x, y, np.cross(x, y)], axis=1)


class Form:
    def __init__(self, points, normals, faces, uv=None):
        self.points, self.normals = np.asarray(points, float), np.asarray(normals, float)
        self.faces = np.asarray(faces, int).reshape(-1, 3)
        self.uv = np.zeros((len(self.points), 2)) if uv is None else np.asarray(uv, float)
        self._face_outwards()

    def _face_outwards(self):
        p = self.points[self.faces]
        flat = np.cross(p[:, 1] - p[:, 0], p[:, 2] - p[:, 0])
        seen = (flat * flat).sum(axis=1) > 1e-18
        self.faces, flat = self.faces[seen], flat[seen]
        wrong = (flat * self.normals[self.faces].sum(axis=1)).sum(axis=1) < 0
        self.faces[wrong] = self.faces[wrong][:, ::-1]

    def moved(self, at=(0, 0, 0), turned=None, scale=1.0):
        m = np.eye(3) if turned is None else turned
        s = np.broadcast_to(np.asarray(scale, float), 3)
        return Form((self.points * s) @ m.T + at, unit(self.normals / s) @ m.T, self.faces, self.uv)


def join(forms):
    start, faces = 0, []
    for f in forms:
        faces.append(f.faces + start)
        start += len(f.points)
    return Form(
        np.concatenate([f.points for f in forms]),
        np.concatenate([f.normals for f in forms]),
        np.concatenate(faces),
        np.concatenate([f.uv for f in forms]),
    )


def grid(rows, columns, closed=False):
    """The triangles of points that stand in rows."""
    i, j = np.meshgrid(np.arange(rows - 1), np.arange(columns if closed else columns - 1), indexing="ij")
    a, b = i * columns + j, i * columns + (j + 1) % columns
    c, d = a + columns, b + columns
    return np.concatenate([np.stack([a, b, d], -1).reshape(-1, 3), np.stack([a, d, c], -1).reshape(-1, 3)])


def box(half, rounding=.02, steps=1, puff=.0, cell=.45):
    """A box with round edges, or with sharp ones without `steps`. `puff` blows its sides up, as a cushion's."""
    half = np.asarray(half, float)
    r = min(rounding, half.min()) if steps else 0
    angles = np.tan(np.radians(np.linspace(0, 45, steps + 1)))
    forms = []
    for axis in range(3):
        u, v = (axis + 1) % 3, (axis + 2) % 3
        lines = []
        for side in (u, v):
            inner = half[side] - r
            count = max(int(np.ceil(2 * inner / cell)), 4 if puff else 1)
            middle = [(s, .0) for s in np.linspace(-inner, inner, count + 1)]
            lines.append([(-inner, -t) for t in angles[:0:-1]] + middle + [(inner, t) for t in angles[1:]])
        a, b = np.array(lines[0]), np.array(lines[1])
        ia, ib = (m.ravel() for m in np.meshgrid(np.arange(len(a)), np.arange(len(b)), indexing="ij"))
        for sign in (-1, 1):
            way = np.zeros((len(ia), 3))
            way[:, axis], way[:, u], way[:, v] = sign, a[ia, 1], b[ib, 1]
            way = unit(way)
            p = way * r
            p[:, axis] += sign * (half[axis] - r)
            p[:, u] += a[ia, 0]
            p[:, v] += b[ib, 0]
            normal = way
            if puff:
                # From -1 to 1 over the flat part; narrow sides have none and stay.
                wide = [max(half[k] - r, 1e-9) for k in (u, v)]
                s, t = (np.where(w < 1e-6, 1, line[i, 0] / w) for w, line, i in zip(wide, (a, b), (ia, ib)))
                over_s, over_t = (1 - s * s) ** 2, (1 - t * t) ** 2
                p[:, axis] += sign * puff * over_s * over_t
                normal = way.copy()
                normal[:, u] += 4 * puff * s * (1 - s * s) * over_t / wide[0]
                normal[:, v] += 4 * puff * t * (1 - t * t) * over_s / wide[1]
                normal = unit(normal)
            uv = np.stack([p[:, u], p[:, v]], 1)
            forms.append(Form(p, normal, grid(len(a), len(b)), uv))
    return join(forms)


def profile(corners, steps=2, closed=False):
    """A line with round corners: (x, y, rounding) each. Gives points and normals to its right.

    A corner without rounding is sharp: it comes twice."""
    corners = [np.array([*c, .0][:3], float) for c in corners]
    points, normals = [], []
    n = len(corners)
    right = lambda d: np.array([d[1], -d[0]])
    for i, c in enumerate(corners):
        p, r = c[:2], c[2]
        before = None if i == 0 and not closed else unit(p - corners[i - 1][:2])
        after = None if i == n - 1 and not closed else unit(corners[(i + 1) % n][:2] - p)
        if before is None or after is None:
            points.append(p)
            normals.append(right(after if before is None else before))
            continue
        bend = np.arctan2(before[0] * after[1] - before[1] * after[0], before @ after)
        if abs(bend) < 1e-3:
            points.append(p)
            normals.append(right(before))
            continue
        if r <= 0:
            points += [p, p]
            normals += [right(before), right(after)]
            continue
        back = r * np.tan(abs(bend) / 2)
        side = np.sign(bend)
        centre = p - before * back - right(before) * r * side
        for t in np.linspace(0, 1, max(steps, int(np.ceil(abs(bend) / np.pi * 2 * steps))) + 1):
            a = bend * t
            d = right(before)
            d = np.array([d[0] * np.cos(a) - d[1] * np.sin(a), d[0] * np.sin(a) + d[1] * np.cos(a)])
            points.append(centre + d * r * side)
            normals.append(d)
    return np.array(points), np.array(normals)


def bow(points):
    """A smooth line through points, with normals to its right; for `lathe`."""
    p = np.asarray(points, float)
    after, before = np.roll(p, -1, 0) - p, p - np.roll(p, 1, 0)
    after[-1], before[0] = before[-1], after[0]
    way = unit(unit(after) + unit(before))
    return p, np.stack([way[:, 1], -way[:, 0]], 1)


def lathe(corners, sides=16, steps=2, first=0, last=360):
    """Turns a line of (radius, height, rounding), from the foot up, around y, or a part of the way."""
    line, out = corners if isinstance(corners, tuple) else profile(corners, steps)
    a = np.radians(np.linspace(first, last, sides + 1))
    x, z = np.cos(a), np.sin(a)
    p = np.stack([line[:, None, 0] * x, np.repeat(line[:, None, 1], sides + 1, 1), line[:, None, 0] * z], -1)
    n = np.stack(
        [out[:, None, 0] * np.cos(a), np.repeat(out[:, None, 1], sides + 1, 1), out[:, None, 0] * np.sin(a)], -1
    )
    low, high = line[:, 1].min(), line[:, 1].max()
    uv = np.stack(
        np.broadcast_arrays(np.linspace(0, 1, sides + 1), (line[:, None, 1] - low) / max(high - low, 1e-6)), -1
    )
    return Form(p.reshape(-1, 3), n.reshape(-1, 3), grid(len(line), sides + 1), uv.reshape(-1, 2))


def disc(radius, half, rounding=.02, sides=16, steps=1):
    """A round slab or a short post around y."""
    r = min(rounding, half, radius)
    return lathe([(0, -half), (radius, -half, r), (radius, half, r), (0, half)], sides, steps)


def tube(path, radii, sides=8, closed=False, caps=2):
    """A pipe along points, with round ends; closed it is a ring."""
    path = np.asarray(path, float)
    radii = np.broadcast_to(np.asarray(radii, float), len(path))
    after = np.roll(path, -1, 0) - path
    before = path - np.roll(path, 1, 0)
    if not closed:
        after[-1], before[0] = before[-1], after[0]
    way = unit(unit(after) + unit(before))
    side = np.cross(way[0], (0, 1, 0) if abs(way[0][1]) < .9 else (1, 0, 0))
    rings, normals = [], []

    def ring(at, along, radius, lean):
        nonlocal side
        side = unit(side - along * (side @ along))
        other = np.cross(along, side)
        a = np.linspace(0, 2 * np.pi, sides + 1)[:, None]
        out = np.cos(a) * side + np.sin(a) * other
        rings.append(at + out * radius)
        normals.append(unit(out * np.cos(lean) + along * np.sin(lean)))

    quarter = np.linspace(np.pi / 2, 0, caps + 1)[:-1]
    if not closed:
        for t in quarter:
            ring(path[0] - way[0] * radii[0] * np.sin(t), way[0], radii[0] * np.cos(t), -t)
    for p, w, r in zip(path, way, radii):
        ring(p, w, r, 0)
    if closed:
        ring(path[0], way[0], radii[0], 0)
    else:
        for t in quarter[::-1]:
            ring(path[-1] + way[-1] * radii[-1] * np.sin(t), way[-1], radii[-1] * np.cos(t), t)
    return Form(np.concatenate(rings), np.concatenate(normals), grid(len(rings), sides + 1))


def ring(radius, thickness, around=20, sides=8):
    """A torus that lies flat."""
    a = np.linspace(0, 2 * np.pi, around, endpoint=False)
    return tube(np.stack([np.cos(a), np.zeros(around), np.sin(a)], 1) * radius, thickness, sides, True)


def ball(radii=1.0, fineness=4):
    """An ellipsoid of even triangles, 20 * fineness^2 of them."""
    g = (1 + 5**.5) / 2
    corners = unit(
        np.array(
            [
                (-1, g, 0),
                (1, g, 0),
                (-1, -g, 0),
                (1, -g, 0),
                (0, -1, g),
                (0, 1, g),
                (0, -1, -g),
                (0, 1, -g),
                (g, 0, -1),
                (g, 0, 1),
                (-g, 0, -1),
                (-g, 0, 1),
            ],
            float,
        )
    )
    sides = [
        (0, 11, 5),
        (0, 5, 1),
        (0, 1, 7),
        (0, 7, 10),
        (0, 10, 11),
        (1, 5, 9),
        (5, 11, 4),
        (11, 10, 2),
        (10, 7, 6),
        (7, 1, 8),
        (3, 9, 4),
        (3, 4, 2),
        (3, 2, 6),
        (3, 6, 8),
        (3, 8, 9),
        (4, 9, 5),
        (2, 4, 11),
        (6, 2, 10),
        (8, 6, 7),
        (9, 8, 1),
    ]
    points, faces, known = [], [], {}
    f = fineness
    for a, b, c in sides:
        number = {}
        for i in range(f + 1):
            for j in range(f + 1 - i):
                p = unit((corners[a] * (f - i - j) + corners[b] * i + corners[c] * j) / f)
                key = tuple(np.round(p, 5) + .0)
                if key not in known:
                    known[key] = len(points)
                    points.append(p)
                number[i, j] = known[key]
        for i in range(f):
            for j in range(f - i):
                faces.append((number[i, j], number[i + 1, j], number[i, j + 1]))
                if i + j < f - 1:
                    faces.append((number[i + 1, j], number[i + 1, j + 1], number[i, j + 1]))
    p = np.array(points)
    r = np.broadcast_to(np.asarray(radii, float), 3)
    return Form(p * r, unit(p / r), faces)


def egg(radii, rings=7, sides=8):
    """An ellipsoid that stands on its end, for long things: fewer triangles than a ball."""
    a = np.linspace(-np.pi / 2, np.pi / 2, rings + 1)
    form = lathe((np.stack([np.cos(a), np.sin(a)], 1), np.stack([np.cos(a), np.sin(a)], 1)), sides)
    r = np.asarray(radii, float)
    return Form(form.points * r, unit(form.points / r), form.faces)


def cluster(balls, blend=.12, fineness=7, centre=None, floor=None):
    """Balls grown together, as seen from their middle: (x, y, z, radius) each. `floor` cuts them off flat."""
    b = np.asarray(balls, float)
    at = b[:, :3].mean(axis=0) if centre is None else np.asarray(centre, float)

    def distance(p):
        d = None
        for *c, r in b:
            e = np.sqrt(((p - c) ** 2).sum(axis=1)) - r
            if d is None:
                d = e
            else:
                h = np.clip(.5 + .5 * (d - e) / blend, 0, 1)
                d = d * (1 - h) + e * h - blend * h * (1 - h)
        return d

    reach = np.sqrt(((b[:, :3] - at) ** 2).sum(axis=1)).max() + b[:, 3].max() + .1
    size = b[:, :3].max(axis=0) - b[:, :3].min(axis=0) + 2 * b[:, 3].mean()
    even = ball(1, fineness)
    way = unit(even.points * size / size.max())
    # From outside inwards, so that nothing behind the first surface counts.
    far = np.full(len(way), reach)
    for _ in range(90):
        far -= np.clip(distance(at + way * far[:, None]), -.01, .2) * .8
    p = at + way * far[:, None]
    step = .01
    n = unit(np.stack([distance(p + step * e) - distance(p - step * e) for e in np.eye(3)], 1))
    if floor is not None:
        below = p[:, 1] < floor
        p[below, 1] = floor
    return Form(p, n, even.faces)


def arch_line(width, height, steps=10, foot=.0):
    """The line of a doorway of half `width`, from its left foot over the top to the right one."""
    a = np.linspace(0, np.pi, steps + 1)
    top = np.stack([np.cos(a) * width, height - width + np.sin(a) * width], 1)
    return np.concatenate([[(width, foot)], top, [(-width, foot)]])


def sweep(line, section, closed=False):
    """Carries a closed section, (outwards, z, rounding) corners, along a line in the xy plane."""
    line = np.asarray(line, float)
    cut, out = profile(section, 2, True)
    cut, out = np.concatenate([cut, cut[:1]]), np.concatenate([out, out[:1]])
    after, before = np.roll(line, -1, 0) - line, line - np.roll(line, 1, 0)
    if not closed:
        after[-1], before[0] = before[-1], after[0]
    way = unit(unit(after) + unit(before))
    side = np.stack([way[:, 1], -way[:, 0]], 1)  # to the right of the way
    stretch = 1 / np.maximum((side * np.stack([unit(after)[:, 1], -unit(after)[:, 0]], 1)).sum(1), .5)
    if closed:
        line, side, stretch = (np.concatenate([v, v[:1]]) for v in (line, side, stretch))
    p = np.concatenate(
        [
            line[:, None] + side[:, None] * (cut[None, :, :1] * stretch[:, None, None]),
            np.broadcast_to(cut[None, :, 1:], (len(line), len(cut), 1)),
        ],
        -1,
    )
    n = np.concatenate(
        [side[:, None] * out[None, :, :1], np.broadcast_to(out[None, :, 1:], (len(line), len(cut), 1))], -1
    )
    # The section may have been given either way round.
    if (out[:, 0] * cut[:, 0]).sum() + (out[:, 1] * cut[:, 1]).sum() < cut.mean(0) @ out.sum(0):
        n = -n
    return Form(p.reshape(-1, 3), n.reshape(-1, 3), grid(len(line), len(cut)))


def plate(outline, z=.0, uv=None):
    """A flat area that looks along z; all of its outline can be seen from its middle."""
    o = np.asarray(outline, float)
    o = np.concatenate([[o.mean(axis=0)], o])
    n = len(o) - 1
    faces = [(0, 1 + i, 1 + (i + 1) % n) for i in range(n)]
    p = np.concatenate([o, np.full((n + 1, 1), z)], 1)
    low, high = o.min(axis=0), o.max(axis=0)
    return Form(p, np.tile((0, 0, 1.0), (n + 1, 1)), faces, (o - low) / (high - low) if uv is None else uv)


def arch_plate(width, height, z=.0, steps=12, rows=1, foot=.0):
    """The area of a doorway, in level strips so that its colours can change with the height."""
    a = np.linspace(0, np.pi / 2, steps + 1)
    levels = [(foot + (height - width - foot) * t, width) for t in np.linspace(0, 1, rows + 1)[:-1]]
    levels += [(height - width + np.sin(t) * width, np.cos(t) * width) for t in a]
    p = np.array([(s * w, y, z) for y, w in levels for s in (-1, 1)])
    uv = np.stack([p[:, 0] / width / 2 + .5, (p[:, 1] - foot) / (height - foot)], 1)
    return Form(p, np.tile((0, 0, 1.0), (len(p), 1)), grid(len(levels), 2), uv)


def slab(outline, half, rounding, steps=2, top=None):
    """An outline with thickness along z and soft edges, for hearts and stars. `top` lifts the middle."""
    o = np.asarray(outline, float)
    after, before = unit(np.roll(o, -1, 0) - o), unit(o - np.roll(o, 1, 0))
    way = unit(after + before)
    side = np.stack([way[:, 1], -way[:, 0]], 1)
    if (side * (o - o.mean(0))).sum() < 0:
        side = -side
    forms = []
    a = np.linspace(0, np.pi / 2, steps + 1)
    for sign in (-1, 1):
        rings = [o - side * rounding * (1 - np.cos(t)) for t in a]
        z = [sign * (half - rounding + rounding * np.sin(t)) for t in a]
        n = [np.concatenate([side * np.cos(t), np.full((len(o), 1), sign * np.sin(t))], 1) for t in a]
        p = np.concatenate([np.concatenate([r, np.full((len(o), 1), h)], 1) for r, h in zip(rings, z)])
        forms.append(Form(p, np.concatenate(n), grid(steps + 1, len(o), True)))
        lid = plate(rings[-1], z[-1])
        lid.points[0, 2] += sign * (top or 0)
        lid.normals[:, 2] = sign
        forms.append(Form(lid.points, lid.normals, lid.faces))
    wall = np.concatenate(
        [np.concatenate([o, np.full((len(o), 1), z)], 1) for z in (-half + rounding, half - rounding)]
    )
    forms.append(Form(wall, np.tile(np.concatenate([side, np.zeros((len(o), 1))], 1), (2, 1)), grid(2, len(o), True)))
    return join(forms)
