"""Gives models a second set of coordinates, for light maps: every part of a surface has a place of its own there.

    blender -b --python light_uvs.py -- FILE.glb...
"""
import json
import struct
import sys

import bpy
import numpy as np

# What stands in scenes with light maps; build.py gives them theirs each time.
MODELS = (
    "room rug sofa armchair coffee_table cup cake lamp stage car dining_table trophy stool pendant bookcase cabinet "
    "plant_tall plant plant_round picture_hills"
).split()

GAP = .012  # between the places, of the whole
SIZES = {5121: "<u1", 5123: "<u2", 5125: "<u4", 5126: "<f4"}
PARTS = {"SCALAR": 1, "VEC2": 2, "VEC3": 3, "VEC4": 4}


def read(path):
    with open(path, "rb") as file:
        data = file.read()
    length = struct.unpack_from("<I", data, 12)[0]
    return json.loads(data[20 : 20 + length]), data[28 + length :]


def numbers(head, binary, index):
    entry = head["accessors"][index]
    view = head["bufferViews"][entry["bufferView"]]
    parts = PARTS[entry["type"]]
    start = view.get("byteOffset", 0) + entry.get("byteOffset", 0)
    return np.frombuffer(binary, SIZES[entry["componentType"]], entry["count"] * parts, start).reshape(-1, parts)


def unwrap(points, faces):
    """A place for each corner of each face. Points in the same spot are one, so that whole sides stay together."""
    _, first, same = np.unique(np.round(points, 4), axis=0, return_index=True, return_inverse=True)
    joined = same.reshape(-1)[faces]
    whole = (joined[:, 0] != joined[:, 1]) & (joined[:, 1] != joined[:, 2]) & (joined[:, 2] != joined[:, 0])
    mesh = bpy.data.meshes.new("mesh")
    mesh.from_pydata(points[first].tolist(), [], joined[whole].tolist())
    thing = bpy.data.objects.new("thing", mesh)
    bpy.context.scene.collection.objects.link(thing)
    bpy.context.view_layer.objects.active = thing
    thing.select_set(True)
    mesh.uv_layers.new(name="light")
    bpy.ops.object.mode_set(mode="EDIT")
    bpy.ops.mesh.select_all(action="SELECT")
    bpy.ops.uv.smart_project(angle_limit=1.15, island_margin=GAP, area_weight=.2)
    bpy.ops.object.mode_set(mode="OBJECT")
    found = np.empty(len(mesh.loops) * 2)
    mesh.uv_layers["light"].data.foreach_get("uv", found)
    bpy.data.objects.remove(thing)
    found = found.reshape(-1, 2)
    low, high = found.min(axis=0), found.max(axis=0)
    found = GAP + (found - low) * (1 - 2 * GAP) / (high - low).max()  # they may lie in a corner, and small
    uvs = np.zeros((len(faces), 3, 2))
    uvs[whole] = found.reshape(-1, 3, 2)
    return uvs


class Writer:
    def __init__(self, head, old):
        self.head, self.old, self.binary = head, old, bytearray()
        self.views, self.accessors, self.moved = [], [], {}

    def view(self, data, like):
        self.binary += bytes(-len(self.binary) % 4)
        entry = {k: v for k, v in like.items() if k == "target"}
        self.views.append({"buffer": 0, "byteOffset": len(self.binary), "byteLength": len(data), **entry})
        self.binary += data
        return len(self.views) - 1

    def add(self, values, like):
        entry = {k: v for k, v in like.items() if k not in ("byteOffset", "min", "max")}
        view = self.head["bufferViews"][like["bufferView"]] if "bufferView" in like else {"target": 34962}
        entry.update(bufferView=self.view(values.tobytes(), view), count=len(values))
        if "min" in like:
            entry.update(min=values.min(axis=0).tolist(), max=values.max(axis=0).tolist())
        self.accessors.append(entry)
        return len(self.accessors) - 1


def add_to(path):
    head, binary = read(path)
    out = Writer(head, binary)
    for mesh in head["meshes"]:
        parts = mesh["primitives"]
        points = [numbers(head, binary, p["attributes"]["POSITION"]) for p in parts]
        faces = [numbers(head, binary, p["indices"]).reshape(-1, 3).astype(int) for p in parts]
        starts = np.cumsum([0] + [len(p) for p in points])
        uvs = unwrap(np.concatenate(points), np.concatenate([f + s for f, s in zip(faces, starts)]))
        for part, own in zip(parts, faces):
            mine, uvs = uvs[: len(own)].reshape(-1, 2), uvs[len(own) :]
            # A point on the edge of two places is there twice from now on.
            corners = np.column_stack([own.reshape(-1, 1), np.round(mine, 5)])
            corners, places = np.unique(corners, axis=0, return_inverse=True)
            used = corners[:, 0].astype(int)
            like = head["accessors"]
            given = {k: v for k, v in part["attributes"].items() if k != "TEXCOORD_1"}
            if given.get("TEXCOORD_0") == part["attributes"].get("TEXCOORD_1"):
                given.pop("TEXCOORD_0", None)
            attributes = {k: out.add(numbers(head, binary, v)[used], like[v]) for k, v in given.items()}
            light = np.column_stack([corners[:, 1], 1 - corners[:, 2]]).astype("<f4")
            attributes["TEXCOORD_1"] = out.add(light, {"componentType": 5126, "type": "VEC2"})
            attributes.setdefault("TEXCOORD_0", attributes["TEXCOORD_1"])  # without a first set there is no second
            short = len(used) < 65535
            indices = {**like[part["indices"]], "componentType": 5123 if short else 5125}
            part["indices"] = out.add(places.reshape(-1, 1).astype("<u2" if short else "<u4"), indices)
            part["attributes"] = attributes
    for image in head.get("images", []):
        view = head["bufferViews"][image["bufferView"]]
        start = view.get("byteOffset", 0)
        image["bufferView"] = out.view(binary[start : start + view["byteLength"]], {})
    head.update(bufferViews=out.views, accessors=out.accessors)
    out.binary += bytes(-len(out.binary) % 4)
    head["buffers"] = [{"byteLength": len(out.binary)}]
    text = json.dumps(head, separators=(",", ":")).encode()
    text += b" " * (-len(text) % 4)
    with open(path, "wb") as file:
        file.write(struct.pack("<4sII", b"glTF", 2, 28 + len(text) + len(out.binary)))
        file.write(struct.pack("<I4s", len(text), b"JSON") + text)
        file.write(struct.pack("<I4s", len(out.binary), b"BIN\0") + out.binary)


if __name__ == "__main__":
    for name in sys.argv[sys.argv.index("--") + 1 :]:
        add_to(name)
