#!/usr/bin/env python3
"""Writes the models that everybody can open in the model builder from the start: a few that are published, as files in
localserver/models, and drafts. Both stand in localserver/replies/element."""
import gzip
import json
import math
import pathlib

SERVER = pathlib.Path(__file__).resolve().parent.parent
REPLIES = SERVER / "replies/element"
CORAL, SUN, MINT, BLUE, CREAM, NIGHT = ("1,0.54,0.45,1", "1,0.76,0.29,1", "0.4,0.85,0.7,1", "0.35,0.6,1,1",
                                        "1,0.95,0.85,1", "0.15,0.13,0.3,1")


def Prism(sides, low, high, bottom, top, at=(0, 0), turn=0.0):
    """Upright, with `sides` corners, from one radius to another; four sides make a box with (half width, half depth)."""
    def Ring(y, radius):
        if sides == 4:
            w, d = radius if isinstance(radius, tuple) else (radius, radius)
            return [(at[0] + x * w, y, at[1] + z * d) for x, z in ((1, 1), (-1, 1), (-1, -1), (1, -1))]
        return [(at[0] + radius * math.cos(turn + 2 * math.pi * i / sides), y,
                 at[1] + radius * math.sin(turn + 2 * math.pi * i / sides)) for i in range(sides)]
    under, over = Ring(low, bottom), Ring(high, top)
    faces = [[under[i], under[(i + 1) % sides], over[(i + 1) % sides], over[i]] for i in range(sides)]
    return faces + [under[::-1], over]


def Triangles(faces):
    """Points, normals and corners: clockwise from the front, as the client has them."""
    middle = [sum(p[k] for f in faces for p in f) / sum(len(f) for f in faces) for k in range(3)]
    points, normals, corners = [], [], []
    for face in faces:
        a, b, c = face[0], face[1], face[2]
        u, v = [b[k] - a[k] for k in range(3)], [c[k] - a[k] for k in range(3)]
        n = [u[1] * v[2] - u[2] * v[1], u[2] * v[0] - u[0] * v[2], u[0] * v[1] - u[1] * v[0]]
        out = sum(n[k] * (sum(p[k] for p in face) / len(face) - middle[k]) for k in range(3)) > 0
        length = math.sqrt(sum(x * x for x in n)) * (1 if out else -1) or 1
        first = len(points)
        for p in face:
            points.append([round(x, 4) for x in p])
            normals.append([round(x / length, 4) for x in n])
        for i in range(1, len(face) - 1):
            corners += [first, first + i, first + i + 1] if out else [first, first + i + 1, first + i]
    return points, normals, corners


def Surface(colour):
    return {"basecolor": {"_BaseColor": colour}}


def Obj(parts):
    """A mirrored file with a group for each part, as published models are."""
    text, count = [], 1
    for number, (faces, _) in enumerate(parts):
        points, normals, corners = Triangles(faces)
        text += [f"v {-x:g} {y:g} {z:g}" for x, y, z in points] + [f"vn {-x:g} {y:g} {z:g}" for x, y, z in normals]
        text.append(f"g part_{number}")
        for i in range(0, len(corners), 3):
            b, a, c = (count + corner for corner in corners[i:i + 3])
            text.append(f"f {a}//{a} {b}//{b} {c}//{c}")
        count += len(points)
    return "\n".join(text) + "\n"


def Draft(parts):
    def Point(p):
        return dict(zip("xyz", map(float, p)))
    segments = []
    for faces, colour in parts:
        points, normals, corners = Triangles(faces)
        segments.append({"position": Point((0, 0, 0)), "rotate": {"x": 0.0, "y": 0.0, "z": 0.0, "w": 1.0},
                         "localscale": Point((1, 1, 1)), "vertices": [Point(p) for p in points], "uvs": [],
                         "normals": [Point(n) for n in normals], "subMeshCount": 1, "matShader": [Surface(colour)],
                         "triangles": [corners]})
    packed = gzip.compress(json.dumps({"modelDratfSegments": segments}, separators=(",", ":")).encode(), mtime=0)
    return "/".join(map(str, packed))


STOOL = [(Prism(16, 0.55, 0.65, 0.34, 0.34), CORAL)] + [
    (Prism(8, 0, 0.56, 0.03, 0.045, (0.2 * math.cos(a), 0.2 * math.sin(a))), CREAM) for a in (0.5, 2.6, 4.7)]
LAMP = [(Prism(16, 0, 0.05, 0.25, 0.22), NIGHT), (Prism(8, 0.05, 1.3, 0.025, 0.025), NIGHT),
        (Prism(16, 1.25, 1.6, 0.3, 0.18), SUN)]
ARMCHAIR = [(Prism(4, 0.12, 0.45, (0.42, 0.4), (0.42, 0.4)), CORAL), (Prism(4, 0.12, 1, (0.5, 0.09), (0.48, 0.07), (0, -0.42)), CORAL),
            (Prism(4, 0.12, 0.65, (0.08, 0.42), (0.08, 0.4), (0.46, 0)), SUN),
            (Prism(4, 0.12, 0.65, (0.08, 0.42), (0.08, 0.4), (-0.46, 0)), SUN)]
ROCKET = [(Prism(16, 0.25, 1.1, 0.22, 0.25), CREAM), (Prism(16, 1.1, 1.6, 0.25, 0.01), CORAL)] + [
    (Prism(4, 0, 0.55, (0.1, 0.03), (0.02, 0.02), (0.24 * x, 0)), BLUE) for x in (-1, 1)]
TABLE = [(Prism(16, 0.68, 0.75, 0.6, 0.6), MINT), (Prism(8, 0, 0.68, 0.05, 0.05), CREAM), (Prism(16, 0, 0.05, 0.3, 0.25), CREAM)]


def Published(element_id, name, icon, parts):
    (SERVER / "models" / f"{icon}.obj").write_text(Obj(parts))
    return {"element_id": element_id, "element_name": name, "model_icon": f"goods/{icon}.png", "model_prefab": f"{icon}.obj",
            "model_shard": json.dumps([Surface(colour) for _, colour in parts], separators=(",", ":")), "is_draft": 0}


def Unfinished(element_id, name, icon, parts):
    return {"element_id": element_id, "element_name": name, "model_icon": f"goods/{icon}.png", "is_draft": 1,
            "model_prefab_json": Draft(parts)}


def Write(name, rows):
    lines = ",\n".join("  " + json.dumps(row) for row in rows)
    (REPLIES / f"{name}.json").write_text(f'{{"element_list": {{"page": 1, "pageSize": 100, "total": {len(rows)}, "list": [\n{lines}\n]}}}}\n')


Write("elementModelSystem", [Published("armchair", "Armchair", "armchair", ARMCHAIR), Published("lamp", "Lamp", "lamp", LAMP),
                             Published("stool", "Stool", "stool", STOOL)])
Write("elementModelDraft", [Unfinished("m1", "Wobbly stool", "stool", STOOL), Unfinished("m2", "Reading lamp", "lamp", LAMP),
                            Unfinished("m3", "Rocket", "rocket", ROCKET), Published("m4", "Garden table", "table", TABLE)])
