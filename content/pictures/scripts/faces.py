#!/usr/bin/python3
"""The pictures of faces and bodies in the avatar editor, cut out of the client: localserver/faces.yaml says which there are.
BUILD_KIND=test faces.py [KIND...]. Needs python3-pil, python3-yaml, python3-numpy."""
import json
import pathlib
import shutil
import struct
import subprocess
import sys

import numpy as np
import yaml
from PIL import Image

ROOT = pathlib.Path(__file__).resolve().parent.parent.parent.parent
CONTENT = ROOT / "content"
WORK = CONTENT / "templates/test/faces"  # for the time being
OUT = CONTENT / "pictures/faces"
SIDE = 230
BODIES = {"her": "FE_standard", "him": "Man"}
SKIN, PUPILS, EARS = "13", "4", "7"
FACES = ["2", "3", "5", "6", "8", "33"]
# What of the picture is shown: left, top, right and bottom, as parts of it.
PARTS = {
    **dict.fromkeys(FACES, (0.13, 0.3, 0.87, 1)),
    "25": (0, 0.1, 1, 0.66),
    "26": (0, 0.3, 1, 0.75),
    "35": (0, 0.42, 1, 0.86),
    "27": (0.1, 0.6, 0.9, 1),
}
CLOTHES = ["defaultShangyi", "defaultXiazhuang", "defaultXiezi", "jiao_L", "jiao_P", "body"]


def rows(table):
    lines = (CONTENT / f"tables/{table}.txt").read_text().splitlines()
    names = lines[1].split("\t")
    return {r[1]: dict(zip(names, r)) for r in (line.split("\t") for line in lines[2:]) if len(r) > 2}


FACE, BODY = rows("CustomFace"), rows("CustomBody")


def meshes(name):
    """The shapes of each mesh of a model, and the paths of its bones."""
    data = (CONTENT / f"models/avatar/{name}.glb").read_bytes()
    about = json.loads(data[20 : 20 + struct.unpack("<I", data[12:16])[0]])
    shapes = {m["name"]: m.get("extras", {}).get("targetNames", []) for m in about["meshes"]}
    paths = {}

    def walk(i, path):
        node = about["nodes"][i]
        paths[node["name"]] = path = path + [node["name"]]
        for child in node.get("children", []):
            walk(child, path)

    walk(about["scenes"][0]["nodes"][0], [])
    return shapes, {bone: "/".join(path[1:]) for bone, path in paths.items()}


def pairs(text):
    return [item.split(":") for item in (text or "").split("|") if item]


def head(whose, about, kind):
    """A head alone, shaped."""
    shapes, _ = meshes(BODIES[whose])
    weights = {}
    for part, text in pairs(about.get("shapes")):
        weights.update(zip(FACE[part]["BlendName"].split(","), (100 * float(w) for w in text.split(","))))
    lines = [f"model: models/avatar/{BODIES[whose]}"]
    lines += [f"in {name}: {{show: false}}" for name in CLOTHES]
    if about.get("hair") or kind == EARS:
        lines.append("in defaultToufa: {show: false}")
    for mesh, names in shapes.items():
        if any(weights.get(name) for name in names):
            values = ", ".join(f"{weights.get(name, 0):g}" for name in names)
            lines.append(f"in {mesh}: {{SkinnedMeshRenderer.blendWeights: [{values}]}}")
    if about.get("hair"):
        lines.append(f"/Hair: {{model: models/avatar/{about['hair']}}}")
    return "\n".join(lines)


def figure(whose, about, _):
    """Somebody whole, with bones of other sizes."""
    _, paths = meshes(BODIES[whose])
    scales = {}

    def grow(bone, scale):
        scales[bone] = [a * b for a, b in zip(scales.get(bone, (1, 1, 1)), scale)]

    for part, size in pairs(about["shapes"]):
        row, size = BODY[part], float(size)
        scale = [size if axis == "1" else 1 for axis in row["ScaleChange"].split(",")]
        for bone in row["BoneName"].split(",") if scale != [1, 1, 1] else ():
            grow(bone, scale)
            if row["IsKeepChildrenScale"] == "True":
                for child, path in paths.items():
                    if path.rpartition("/")[0] == paths[bone]:
                        grow(child, [1 / s for s in scale])
    lines = [f"model: models/avatar/{BODIES[whose]}", "in jiao_P: {show: false}"]
    for bone, scale in scales.items():
        lines.append(f"in {paths[bone]}: {{scale: [{', '.join(f'{s:.4g}' for s in scale)}]}}")
    return "\n".join(lines)


def eye(colour):
    """Large, as it shines in the face."""
    y, x = np.mgrid[-1 : 1 : SIDE * 4j, -1 : 1 : SIDE * 4j]
    inside = (x / 0.62) ** 2 + (y / 0.9) ** 2 < 1
    light = 0.2 + 0.9 / (1 + np.exp(-5 * y))
    pixels = np.zeros((SIDE * 4, SIDE * 4, 4), np.uint8)
    pixels[..., :3] = (np.array(colour) * light[..., None]).clip(0, 255)
    for cx, cy, r in ((-0.2, -0.36, 0.24), (0.22, 0.4, 0.12)):
        pixels[np.hypot(x - cx, y - cy) < r] = 255
    pixels[..., 3] = inside * 255
    return Image.fromarray(pixels, "RGBA").resize((SIDE, SIDE), Image.LANCZOS)


def tinted(face, colour):
    """The skin of a drawn head in another colour."""
    pixels = np.asarray(face, float).copy()
    r, g, b = (pixels[..., i] for i in range(3))
    skin = np.clip((r - b - 18) / 30, 0, 1) * np.clip((r - 150) / 40, 0, 1)
    bright = (0.3 * r + 0.6 * g + 0.1 * b) / 205
    for i in range(3):
        pixels[..., i] = pixels[..., i] * (1 - skin) + np.clip(colour[i] * bright, 0, 255) * skin
    return Image.fromarray(pixels.astype(np.uint8), "RGBA")


def rounded(face):
    """Without the corners above, where hair ends at the picture's edge."""
    y, x = np.mgrid[: face.height, : face.width]
    middle = face.width / 2
    beyond = np.hypot(x + 0.5 - middle, np.minimum(y + 0.5 - middle, 0)) - middle
    pixels = np.asarray(face).copy()
    pixels[..., 3] = pixels[..., 3] * np.clip(0.5 - beyond, 0, 1)
    return Image.fromarray(pixels, "RGBA")


def save(image, whose, kind, number):
    parts = PARTS.get(kind, (0, 0, 1, 1))
    image = image.crop([round(part * side) for part, side in zip(parts, image.size * 2)])
    image.thumbnail((SIDE, SIDE), Image.LANCZOS)
    if kind in FACES:
        image = rounded(image)
    image.save(OUT / whose / f"{kind}-{number}.webp", quality=82, method=6)


def main():
    wanted = sys.argv[1:]
    kinds = yaml.safe_load((ROOT / "localserver/faces.yaml").read_text())
    WORK.mkdir(exist_ok=True)
    cuts = {}
    for whose in BODIES:
        (OUT / whose).mkdir(parents=True, exist_ok=True)
        for kind, all_ in kinds.items():
            if wanted and kind not in wanted:
                continue
            for number, about in enumerate(all_.values(), 1):
                if about.get("for", whose) != whose or kind == PUPILS:
                    continue
                name = f"{whose}_{kind}_{number}"
                make = figure if int(kind) in (24, 25, 26, 27, 35) else head
                (WORK / f"{name}.yaml").write_text(make(whose, about, kind) + "\n")
                cuts[name] = (whose, kind, number, about)
    try:
        folder = WORK / "cut"
        folder.mkdir(exist_ok=True)
        subprocess.run([ROOT / "play", "--cut", folder, *(f"test/faces/{name}@0" for name in cuts)], check=True)
        for name, (whose, kind, number, about) in cuts.items():
            image = Image.open(folder / f"{name}.png").convert("RGBA")
            if kind == SKIN:
                image = tinted(image, [int(c) for c in about["colours"].split(":")[1].split(",")])
            save(image, whose, kind, number)
    finally:
        shutil.rmtree(WORK)
    for whose in BODIES:
        for number, about in enumerate(kinds[PUPILS].values(), 1):
            if not wanted or PUPILS in wanted:
                save(eye([int(c) for c in about["colours"].split(":")[1].split(",")][:3]), whose, PUPILS, number)


main()
