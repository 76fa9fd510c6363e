"""A thing is made of forms with a colour and a material each, and knows how much light reaches them."""
import os

import numpy as np
from mathutils import Vector
from mathutils.bvhtree import BVHTree

import gltf
from forms import Form

SCALE = .76  # from the model sheet to metres; the same as the avatars'
HERE = os.path.dirname(os.path.abspath(__file__))
MODELS = os.path.join(HERE, "..", "..")

# Shared by all things; how rough they are. The colours stand in the points.
SURFACES = {"soft": .85, "paint": .65, "shiny": .35, "leaves": .8}


def light(colour):
    """A colour as people see it, such as 0xFF8A72, as light."""
    if not isinstance(colour, int):
        return np.asarray(colour, float)
    c = np.array([colour >> 16 & 255, colour >> 8 & 255, colour & 255]) / 255
    return np.where(c <= .04045, c / 12.92, ((c + .055) / 1.055) ** 2.4)


def display(c):
    c = np.clip(c, 0, 1)
    return np.where(c <= .0031308, c * 12.92, 1.055 * c ** (1 / 2.4) - .055)


def blend(a, b, t):
    return light(a) * (1 - t) + light(b) * t


class Material:
    """One with a colour of its own, for what users dye, what shines by itself and what has a picture."""

    def __init__(self, name, colour=0xFFFFFF, rough=.65, glow=None, picture=None, alpha=1.0, clamp=False):
        self.name, self.colour, self.rough, self.glow = name, light(colour), rough, glow
        self.picture, self.alpha, self.clamp = picture, alpha, clamp

    def write(self, file):
        surface = {
            "baseColorFactor": [*np.round(self.colour, 5).tolist(), self.alpha],
            "metallicFactor": 0,
            "roughnessFactor": self.rough,
        }
        entry = {"name": self.name, "pbrMetallicRoughness": surface}
        texture = None if self.picture is None else {"index": file.picture(self.name, self.picture, self.clamp)}
        if self.glow is not None:
            # It shows its own colour alone, whatever light falls on it.
            surface["baseColorFactor"] = [0, 0, 0, self.alpha]
            surface["roughnessFactor"] = 1
            entry["emissiveFactor"] = np.round(light(self.glow), 5).tolist()
            if texture:
                entry["emissiveTexture"] = texture
        elif texture:
            surface["baseColorTexture"] = texture
        if self.alpha < 1:
            entry["alphaMode"] = "BLEND"
        return file.material(entry)


def sphere_ways(count):
    i = np.arange(count) + .5
    z, a = 1 - 2 * i / count, np.pi * (1 + 5**.5) * i
    r = np.sqrt(1 - z * z)
    return np.stack([np.cos(a) * r, np.sin(a) * r, z], 1)


class Thing:
    def __init__(self, name, floor=True, reach=.7, shade=(.66, .52, .60), strength=.85):
        self.name, self.floor, self.reach = name, floor, reach
        self.shade, self.strength = np.array(shade), strength
        self.parts = []  # form, colour of each point, material, whether it is left out of the shading
        self.colliders = []  # centre, size, turn as quaternion
        self.surfaces = []  # name, form, material: nodes of their own, which code finds
        self.sectors = 1  # for what lies all around: parts that can be out of sight

    def add(self, form, colour=0xFFFFFF, material="paint", at=(0, 0, 0), turned=None, scale=1.0, bare=False):
        """`colour` may be a function of the points and normals before they are moved."""
        c = light(colour(form.points, form.normals)) if callable(colour) else light(colour)
        c = np.broadcast_to(c, (len(form.points), 3))
        self.parts.append((form.moved(at, turned, scale), c, material, bare))
        return self

    def take(self, other, at=(0, 0, 0), turned=None, scale=1.0):
        for form, colour, material, bare in other.parts:
            self.parts.append((form.moved(at, turned, scale), colour, material, bare))
        return self

    def collider(self, low, high):
        """A box that stops people, from its lowest to its highest corner."""
        low, high = np.asarray(low, float), np.asarray(high, float)
        self.colliders.append(((low + high) / 2, high - low, (0, 0, 0, 1)))
        return self

    def surface(self, name, form, material, alpha=1.0):
        """`alpha` may be one for each point."""
        self.surfaces.append((name, form, material, np.broadcast_to(alpha, len(form.points))))
        return self

    def openness(self, rays=64):
        """For every part how much light from around reaches each of its points, from 0 to 1."""
        solid = [(f, m) for f, _, m, bare in self.parts if not bare]
        if not solid:
            return [np.ones(len(f.points)) for f, *_ in self.parts]
        points, faces, start = [], [], 0
        for form, _ in solid:
            points.append(form.points)
            faces.append(form.faces + start)
            start += len(form.points)
        if self.floor:
            low = np.concatenate(points).min(0) - 3
            high = np.concatenate(points).max(0) + 3
            y = -.003
            points.append(
                np.array([(low[0], y, low[2]), (low[0], y, high[2]), (high[0], y, high[2]), (high[0], y, low[2])])
            )
            faces.append(np.array([(0, 1, 2), (0, 2, 3)]) + start)
        tree = BVHTree.FromPolygons(np.concatenate(points).tolist(), np.concatenate(faces).tolist())
        ways = sphere_ways(rays * 2)
        result = []
        for form, _, _, bare in self.parts:
            if bare:
                result.append(np.ones(len(form.points)))
                continue
            open_ = np.ones(len(form.points))
            hidden = np.zeros(len(form.points), bool)
            known = {}
            for i, (p, n) in enumerate(zip(form.points, form.normals)):
                key = tuple(np.round((*p, *n), 3))
                if key not in known:
                    known[key] = self._look(tree, p, n, ways)
                open_[i], hidden[i] = known[key]
            result.append(fill(form, open_, hidden))
        return result

    def _look(self, tree, p, n, ways):
        start = Vector(p + n * .012)
        total = got = .0
        inside = 0
        for w in ways[ways @ n > .08]:
            weight = float(w @ n)
            total += weight
            where, normal, _, far = tree.ray_cast(start, Vector(w), self.reach)
            if where is None:
                got += weight
            elif normal.dot(Vector(w)) > 0:
                inside += 1
                got += weight
            else:
                got += weight * (far / self.reach) ** .8
        return got / total, inside > .35 * (ways @ n > .08).sum()

    def write(self, path):
        file = gltf.File()
        top = file.node(self.name)
        shaded = [
            (form, colour * (1 - ((1 - open_) * self.strength)[:, None] * (1 - self.shade)), material)
            for (form, colour, material, _), open_ in zip(self.parts, self.openness())
        ]
        materials = {}
        if self.sectors == 1:
            file.json["nodes"][top]["mesh"] = self._mesh(file, self.name, shaded, materials)
        else:
            for i in range(self.sectors):
                name = f"{self.name}_{i + 1}"
                parts = [part for part in (in_sector(*p, i, self.sectors) for p in shaded) if part]
                file.node(name, top, mesh=self._mesh(file, name, parts, materials))
        for name, form, material, alpha in self.surfaces:
            part = form, np.insert(np.ones((len(form.points), 3)), 3, alpha, 1), material
            file.node(name, top, mesh=self._mesh(file, name, [part], materials))
        for i, (centre, size, turned) in enumerate(self.colliders):
            file.node(
                f"collider_{i + 1}",
                top,
                translation=np.round(centre * SCALE, 4).tolist(),
                rotation=np.round(turned, 5).tolist(),
                scale=np.round(size * SCALE, 4).tolist(),
            )
        file.write(path)
        return sum(len(f.faces) for f, *_ in self.parts)

    @staticmethod
    def _mesh(file, name, shaded, materials):
        """One part for each material. `materials` has the numbers of those that are in the file already."""
        groups = {}
        for form, colour, material in shaded:
            if isinstance(material, str):
                material = Material(material, rough=SURFACES[material])
            group = groups.setdefault(material.name, (material, []))
            group[1].append((form, colour))
        parts = []
        for key, (material, group) in groups.items():
            if key not in materials:
                materials[key] = material.write(file)
            start, faces = 0, []
            for form, _ in group:
                faces.append(form.faces + start)
                start += len(form.points)
            uvs = np.concatenate([f.uv for f, _ in group]) * (1, -1) + (0, 1) if material.picture is not None else None
            parts.append(
                (
                    np.concatenate([f.points for f, _ in group]) * SCALE,
                    np.concatenate([f.normals for f, _ in group]),
                    uvs,
                    np.concatenate([c for _, c in group]),
                    np.concatenate(faces),
                    materials[key],
                )
            )
        return file.mesh(name, parts)


def in_sector(form, colour, material, sector, count):
    """What of a form lies in one of the sectors around y. Small ones stay whole."""
    middle = form.points.mean(axis=0)
    size = np.abs(form.points - middle).max()
    at = (
        form.points[form.faces].mean(axis=1)
        if size > 25 or np.hypot(middle[0], middle[2]) < size
        else np.tile(middle, (len(form.faces), 1))
    )
    mine = np.floor((np.arctan2(at[:, 0], at[:, 2]) / (2 * np.pi) + .5) * count).astype(int) % count == sector
    if not mine.any():
        return None
    used, faces = np.unique(form.faces[mine], return_inverse=True)
    return Form(form.points[used], form.normals[used], faces.reshape(-1, 3), form.uv[used]), colour[used], material


def fill(form, values, hidden):
    """What lies inside another part takes its value from its neighbours, so that no dark leaks out."""
    if not hidden.any() or hidden.all():
        return values
    values, known = values.copy(), ~hidden
    edges = np.concatenate([form.faces[:, [0, 1]], form.faces[:, [1, 2]], form.faces[:, [2, 0]]])
    edges = np.concatenate([edges, edges[:, ::-1]])
    # Points that stand in the same place are one.
    _, same = np.unique(np.round(form.points, 4), axis=0, return_inverse=True)
    same = same.ravel()
    count = same.max() + 1
    sums, counts = np.zeros(count), np.zeros(count)
    np.add.at(sums, same[known], values[known])
    np.add.at(counts, same[known], 1)
    for _ in range(12):
        got = counts > 0
        mean = np.where(got, sums / np.maximum(counts, 1), 0)
        more, times = np.zeros(count), np.zeros(count)
        a, b = same[edges[:, 0]], same[edges[:, 1]]
        use = got[a] & ~got[b]
        np.add.at(more, b[use], mean[a[use]])
        np.add.at(times, b[use], 1)
        if not use.any():
            break
        new = times > 0
        sums[new], counts[new] = more[new] / times[new], 1
    mean = np.where(counts > 0, sums / np.maximum(counts, 1), 1)
    values[hidden] = mean[same[hidden]]
    return values
