"""Solid shapes as distance fields: negative inside, zero on the surface.

A Solid is a list of primitives joined one after the other: hard or rounded unions, cuts and
limits. Everything works on arrays of points, n x 3, x to the figure's left, y up, z forward.
"""
import numpy as np

ADD, BLEND, CUT, WITHIN = range(4)


def turn_x(degrees):
    a = np.radians(degrees)
    return np.array([[1, 0, 0], [0, np.cos(a), -np.sin(a)], [0, np.sin(a), np.cos(a)]])


def turn_y(degrees):
    a = np.radians(degrees)
    return np.array([[np.cos(a), 0, np.sin(a)], [0, 1, 0], [-np.sin(a), 0, np.cos(a)]])


def turn_z(degrees):
    a = np.radians(degrees)
    return np.array([[np.cos(a), -np.sin(a), 0], [np.sin(a), np.cos(a), 0], [0, 0, 1]])


def length(v):
    return np.sqrt((v * v).sum(axis=-1))


def unit(v):
    return v / np.maximum(length(v), 1e-9)[..., None]


def smooth(low, high, x):
    t = np.clip((np.asarray(x) - low) / (high - low), 0, 1)
    return t * t * (3 - 2 * t)


def ellipsoid(p, radii):
    k0 = length(p / radii)
    k1 = length(p / (radii * radii))
    return np.where(k1 < 1e-6, -radii.min(), k0 * (k0 - 1) / np.maximum(k1, 1e-6))


def box(p, half, rounding):
    q = np.abs(p) - half + rounding
    return length(np.maximum(q, 0)) + np.minimum(q.max(axis=-1), 0) - rounding


def capsule(p, a, b, r1, r2):
    """A ball of r1 at a and one of r2 at b, and the cone between them."""
    ba = b - a
    l2 = ba @ ba
    rr = r1 - r2
    a2 = l2 - rr * rr
    pa = p - a
    y = pa @ ba
    z = y - l2
    t = pa * l2 - np.outer(y, ba)
    x2 = (t * t).sum(axis=-1)
    y2 = y * y * l2
    z2 = z * z * l2
    k = np.sign(rr) * rr * rr * x2
    middle = (np.sqrt(x2 * max(a2, 0) / l2) + y * rr) / l2 - r1
    near_b = np.sqrt(x2 + z2) / l2 - r2
    near_a = np.sqrt(x2 + y2) / l2 - r1
    return np.where(
        np.sign(z) * a2 * z2 > k, near_b, np.where(np.sign(y) * a2 * y2 < k, near_a, middle)
    )


def torus(p, radius, thickness):
    q = np.hypot(p[:, 0], p[:, 2]) - radius
    return np.hypot(q, p[:, 1]) - thickness


def cylinder(p, radius, half, rounding):
    dx = np.hypot(p[:, 0], p[:, 2]) - radius + rounding
    dy = np.abs(p[:, 1]) - half + rounding
    return (
        np.minimum(np.maximum(dx, dy), 0)
        + np.hypot(np.maximum(dx, 0), np.maximum(dy, 0))
        - rounding
    )


def cone(p, half, bottom, top, rounding):
    r1, r2, h = bottom - rounding, top - rounding, half - rounding
    qx, qy = np.hypot(p[:, 0], p[:, 2]), p[:, 1]
    k2x, k2y = r2 - r1, 2 * h
    cax = qx - np.minimum(qx, np.where(qy < 0, r1, r2))
    cay = np.abs(qy) - h
    t = np.clip(((r2 - qx) * k2x + (h - qy) * k2y) / (k2x * k2x + k2y * k2y), 0, 1)
    cbx, cby = qx - r2 + k2x * t, qy - h + k2y * t
    sign = np.where((cbx < 0) & (cay < 0), -1, 1)
    return sign * np.sqrt(np.minimum(cax * cax + cay * cay, cbx * cbx + cby * cby)) - rounding


class Solid:
    """Primitives in order. `paint` names the colour of what a primitive adds."""

    def __init__(self):
        self.parts = []  # (distance, how, rounding of the joint, paint)
        self.low = np.full(3, 1e9)
        self.high = np.full(3, -1e9)
        self.thinnest = 1e9  # smallest radius that a net has to catch
        self.even = None  # a mesh of even squares this wide, for what folds freely

    def _add(self, measure, at, turn, reach, paint, how, blend, thin=1e9):
        at = np.asarray(at, float)
        turn = np.eye(3) if turn is None else turn
        self.parts.append((lambda p: measure((p - at) @ turn), how, blend, paint))
        if how in (ADD, BLEND):
            self.low = np.minimum(self.low, at - reach - blend * 0.3)
            self.high = np.maximum(self.high, at + reach + blend * 0.3)
            self.thinnest = min(self.thinnest, thin)
        return self

    def ball(self, at, radii, paint="", how=ADD, blend=0.0, turn=None):
        r = np.asarray(radii, float) if np.ndim(radii) else np.full(3, float(radii))
        return self._add(lambda p: ellipsoid(p, r), at, turn, r.max(), paint, how, blend, r.min())

    def box(self, at, half, rounding, paint="", how=ADD, blend=0.0, turn=None):
        h = np.asarray(half, float)
        return self._add(
            lambda p: box(p, h, rounding), at, turn, length(h), paint, how, blend, h.min()
        )

    def limb(self, a, b, r1, r2, paint="", how=ADD, blend=0.0):
        a, b = np.asarray(a, float), np.asarray(b, float)
        middle = (a + b) / 2
        reach = np.abs(b - a) / 2 + max(r1, r2)
        return self._add(
            lambda p: capsule(p, a - middle, b - middle, r1, r2),
            middle,
            None,
            reach,
            paint,
            how,
            blend,
            max(r1, r2),
        )

    def ring(self, at, radius, thickness, paint="", how=ADD, blend=0.0, turn=None):
        return self._add(
            lambda p: torus(p, radius, thickness),
            at,
            turn,
            radius + thickness,
            paint,
            how,
            blend,
            thickness,
        )

    def disc(self, at, radius, half, rounding, paint="", how=ADD, blend=0.0, turn=None):
        return self._add(
            lambda p: cylinder(p, radius, half, rounding),
            at,
            turn,
            np.hypot(radius, half),
            paint,
            how,
            blend,
            half,
        )

    def cone(self, at, half, bottom, top, rounding, paint="", how=ADD, blend=0.0, turn=None):
        return self._add(
            lambda p: cone(p, half, bottom, top, rounding),
            at,
            turn,
            np.hypot(max(bottom, top), half),
            paint,
            how,
            blend,
        )

    def field(self, measure, low, high, paint="", how=ADD, blend=0.0):
        """Any other distance function."""
        low, high = np.asarray(low, float), np.asarray(high, float)
        self.parts.append((measure, how, blend, paint))
        if how in (ADD, BLEND):
            self.low, self.high = np.minimum(self.low, low), np.maximum(self.high, high)
        return self

    def distance(self, p, paints=False):
        d = np.full(len(p), 1e9)
        nearest = np.zeros(len(p), int)
        for i, (measure, how, k, _) in enumerate(self.parts):
            e = measure(p)
            if how == ADD:
                nearest = np.where(e < d, i, nearest)
                d = np.minimum(d, e)
            elif how == BLEND:
                h = np.clip(0.5 + 0.5 * (d - e) / k, 0, 1)
                nearest = np.where(h > 0.5, i, nearest)
                d = d * (1 - h) + e * h - k * h * (1 - h)
            elif how == CUT:
                k = max(k, 1e-4)
                h = np.clip(0.5 - 0.5 * (d + e) / k, 0, 1)
                nearest = np.where(h > 0.5, i, nearest)
                d = d * (1 - h) - e * h + k * h * (1 - h)
            else:
                d = np.maximum(d, e)
        return (d, nearest) if paints else d

    def paint_at(self, p):
        """The name of the paint at each point."""
        _, nearest = self.distance(p, paints=True)
        names = np.array([part[3] for part in self.parts], dtype=object)
        return names[nearest]

    def normal(self, p, step=0.004):
        g = np.stack(
            [self.distance(p + step * e) - self.distance(p - step * e) for e in np.eye(3)], axis=-1
        )
        return unit(g)

    def snap(self, p, steps=4, most=0.03):
        """The points, moved onto the surface."""
        start = p
        for _ in range(steps):
            p = p - self.normal(p) * self.distance(p)[:, None]
        moved = p - start
        far = length(moved)
        return start + moved * np.minimum(1, most / np.maximum(far, 1e-9))[:, None]


def union(solids):
    """Distance to the nearest of several solids."""
    return lambda p: np.minimum.reduce([s.distance(p) for s in solids])


def openness(p, normal, distance):
    """How much light from all around reaches a point: 0 in a crease, 1 in the open."""
    hidden, weight = np.zeros(len(p)), 1.0
    for i in range(5):
        h = 0.02 + 0.06 * i
        hidden += (h - np.clip(distance(p + normal * h), -h, h)) * weight
        weight *= 0.72
    return np.clip(1 - 1.7 * hidden, 0, 1)
