"""Bodies grown from round pieces: a surface over a function that tells the distance from it."""
import numpy as np

from forms import Form, unit


def smin(a, b, k):
    h = np.clip(.5 + .5 * (b - a) / k, 0, 1)
    return b * (1 - h) + a * h - k * h * (1 - h)


def bone(p, a, b, ra, rb):
    """A round cone from a to b."""
    a, b = np.asarray(a, float), np.asarray(b, float)
    v = b - a
    t = np.clip(((p - a) @ v) / max(v @ v, 1e-9), 0, 1)
    return np.sqrt(((p - a - t[..., None] * v) ** 2).sum(-1)) - (ra + (rb - ra) * t)


def blob(p, c, r):
    r = np.broadcast_to(np.asarray(r, float), 3)
    q = (p - np.asarray(c, float)) / r
    k = np.sqrt((q * q).sum(-1))
    return (k - 1) * r.min() * .9 + 0 * k


def mesh(f, low, high, step):
    low, high = np.asarray(low, float), np.asarray(high, float)
    n = np.ceil((high - low) / step).astype(int) + 1
    g = np.stack(np.meshgrid(*(low[i] + np.arange(n[i]) * step for i in range(3)), indexing='ij'), -1)
    v = f(g.reshape(-1, 3)).reshape(n)
    s = v < 0
    total, count = np.zeros((*(n - 1), 3)), np.zeros(n - 1)
    for axis in range(3):
        o = [k for k in range(3) if k != axis]
        a = np.moveaxis(v, axis, 0); b0, b1 = a[:-1], a[1:]
        cross = (b0 < 0) != (b1 < 0)
        t = np.where(cross, b0 / np.where(cross, b0 - b1, 1), 0)
        gp = np.moveaxis(g, axis, 0)[:-1].copy()
        gp[..., axis] += t * step
        gp, cross = np.moveaxis(gp, 0, axis), np.moveaxis(cross, 0, axis)
        for i in (0, 1):
            for j in (0, 1):
                sl = [slice(None)] * 3
                sl[o[0]] = slice(i, n[o[0]] - 1 + i); sl[o[1]] = slice(j, n[o[1]] - 1 + j)
                c = cross[tuple(sl)]
                total += np.where(c[..., None], gp[tuple(sl)], 0); count += c
    has = count > 0
    number = -np.ones(n - 1, int); number[has] = np.arange(has.sum())
    p = total[has] / count[has][:, None]
    faces = []
    for axis in range(3):
        o = [k for k in range(3) if k != axis]
        a = np.moveaxis(s, axis, 0); cross = np.moveaxis(a[:-1] != a[1:], 0, axis)
        idx = np.argwhere(cross)
        idx = idx[(idx[:, o[0]] > 0) & (idx[:, o[1]] > 0) & (idx[:, o[0]] < n[o[0]] - 1) & (idx[:, o[1]] < n[o[1]] - 1)]
        def at(i, j):
            q = idx.copy(); q[:, o[0]] -= i; q[:, o[1]] -= j
            return number[tuple(q.T)]
        a_, b_, c_, d_ = at(0, 0), at(1, 0), at(1, 1), at(0, 1)
        faces += [np.stack([a_, b_, c_], 1), np.stack([a_, c_, d_], 1)]
    e = step * .35
    normal = unit(np.stack([f(p + e * w) - f(p - e * w) for w in np.eye(3)], 1))
    # a little closer to the true surface
    p = p - normal * np.clip(f(p), -step * .3, step * .3)[:, None]
    return Form(p, normal, np.concatenate(faces))
