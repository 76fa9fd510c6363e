"""Writes glTF 2.0 files: a tree of nodes with flat-coloured meshes and small pictures."""
import json
import struct
import zlib

import numpy as np


def png(pixels):
    """A picture file of rows x columns x 3 colours from 0 to 1, first row on top."""
    rows = np.clip(np.asarray(pixels) * 255 + .5, 0, 255).astype(np.uint8)
    height, width = rows.shape[:2]
    raw = b"".join(b"\0" + row.tobytes() for row in rows)

    def chunk(name, data):
        return struct.pack(">I", len(data)) + name + data + struct.pack(">I", zlib.crc32(name + data))

    head = struct.pack(">IIBBBBB", width, height, 8, 2, 0, 0, 0)
    return b"\x89PNG\r\n\x1a\n" + chunk(b"IHDR", head) + chunk(b"IDAT", zlib.compress(raw, 9)) + chunk(b"IEND", b"")


class File:
    def __init__(self):
        self.json = {"asset": {"version": "2.0"}, "scene": 0, "scenes": [{"nodes": [0]}], "nodes": []}
        self.binary = bytearray()

    def _add(self, name, entry):
        entries = self.json.setdefault(name, [])
        entries.append(entry)
        return len(entries) - 1

    def _view(self, data, target=None):
        self.binary += bytes(-len(self.binary) % 4)
        view = {"buffer": 0, "byteOffset": len(self.binary), "byteLength": len(data)}
        if target:
            view["target"] = target
        self.binary += data
        return self._add("bufferViews", view)

    def _numbers(self, values, kind, component, target, fraction=False, bounds=False):
        entry = {
            "bufferView": self._view(values.tobytes(), target),
            "componentType": component,
            "count": len(values),
            "type": kind,
        }
        if fraction:
            entry["normalized"] = True
        if bounds:
            entry["min"], entry["max"] = values.min(axis=0).tolist(), values.max(axis=0).tolist()
        return self._add("accessors", entry)

    def picture(self, name, pixels, clamp=False):
        image = self._add("images", {"name": name, "mimeType": "image/png", "bufferView": self._view(png(pixels))})
        wrap = 33071 if clamp else 10497
        sampler = self._add("samplers", {"magFilter": 9729, "minFilter": 9987, "wrapS": wrap, "wrapT": wrap})
        return self._add("textures", {"sampler": sampler, "source": image})

    def material(self, entry):
        return self._add("materials", entry)

    def mesh(self, name, parts):
        """Parts: points, normals, uvs or None, colours (as light), faces and a material each; for a skin also
        how much each bone counts for each point."""
        primitives = []
        # Rounded, so that making them again gives the same files.
        for points, normals, uvs, colours, faces, material, *bones in parts:
            attributes = {
                "POSITION": self._numbers(np.round(points, 5).astype("<f4"), "VEC3", 5126, 34962, bounds=True),
                "NORMAL": self._numbers(np.round(normals, 4).astype("<f4"), "VEC3", 5126, 34962),
            }
            if uvs is not None:
                attributes["TEXCOORD_0"] = self._numbers(np.round(uvs, 5).astype("<f4"), "VEC2", 5126, 34962)
            for weights in bones:
                most = np.argsort(-weights, axis=1)[:, :4]
                shares = np.take_along_axis(weights, most, 1)
                shares = np.round(shares / shares.sum(1)[:, None], 3)
                attributes["JOINTS_0"] = self._numbers(most.astype("<u2"), "VEC4", 5123, 34962)
                attributes["WEIGHTS_0"] = self._numbers(shares.astype("<f4"), "VEC4", 5126, 34962)
            shades = np.ones((len(points), 4))
            shades[:, : colours.shape[1]] = np.clip(colours, 0, 1)
            shades = (np.round(shades, 3) * 65535 + .5).astype("<u2")
            attributes["COLOR_0"] = self._numbers(shades, "VEC4", 5123, 34962, True)
            short = len(points) < 65535
            indices = self._numbers(
                faces.ravel().astype("<u2" if short else "<u4"), "SCALAR", 5123 if short else 5125, 34963
            )
            primitives.append({"attributes": attributes, "indices": indices, "material": material})
        return self._add("meshes", {"name": name, "primitives": primitives})

    def skin(self, joints, places):
        """Of bones that aren't turned, where each of them is."""
        back = np.tile(np.eye(4), (len(places), 1, 1))
        back[:, 3, :3] = -np.asarray(places)  # column after column
        matrices = self._numbers(back.reshape(-1, 16).astype("<f4"), "MAT4", 5126, None)
        return self._add("skins", {"joints": joints, "inverseBindMatrices": matrices})

    def animation(self, name, times, tracks, loop):
        """Tracks: node, "translation", "rotation" or "scale", and a value for each time."""
        moments = self._numbers(np.asarray(times, "<f4")[:, None], "SCALAR", 5126, None, bounds=True)
        samplers, channels = [], []
        for node, path, values in tracks:
            kind = "VEC4" if path == "rotation" else "VEC3"
            output = self._numbers(np.round(values, 5).astype("<f4"), kind, 5126, None)
            channels.append({"sampler": len(samplers), "target": {"node": node, "path": path}})
            samplers.append({"input": moments, "output": output, "interpolation": "LINEAR"})
        return self._add("animations", {"name": name, "samplers": samplers, "channels": channels,
                                        "extras": {"loop": loop}})

    def node(self, name, parent=None, **what):
        number = self._add("nodes", {"name": name, **what})
        if parent is not None:
            self.json["nodes"][parent].setdefault("children", []).append(number)
        return number

    def write(self, path):
        self.binary += bytes(-len(self.binary) % 4)
        self.json["buffers"] = [{"byteLength": len(self.binary)}]
        text = json.dumps(self.json, separators=(",", ":")).encode()
        text += b" " * (-len(text) % 4)
        with open(path, "wb") as file:
            file.write(struct.pack("<4sII", b"glTF", 2, 28 + len(text) + len(self.binary)))
            file.write(struct.pack("<I4s", len(text), b"JSON") + text)
            file.write(struct.pack("<I4s", len(self.binary), b"BIN\0") + self.binary)
