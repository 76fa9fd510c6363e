#!/usr/bin/python3
"""Clothes in other colours: a picture for the model, and one of the piece. python3 dyes.py; needs python3-pil, numpy."""
import io
import json
import pathlib
import struct

import numpy as np
from PIL import Image

CONTENT = pathlib.Path(__file__).resolve().parent.parent.parent

# Round the circle of colours, how strong, how light.
DYES = {
    "fe_top022": {"mint": (0.42, 1, 1), "sky": (0.62, 1.1, 1.05), "lilac": (0.86, 0.9, 1)},
    "fe_top006": {"plum": (0.32, 0.8, 0.8), "sun": (-0.32, 1, 1.1)},
    "fe_top026": {"berry": (0.25, 1, 0.95), "lime": (0.5, 0.9, 1)},
    "ma_top009": {"red": (0.38, 1, 1), "mint": (-0.2, 0.9, 1), "lilac": (0.14, 0.7, 1)},
    "ma_top003": {"forest": (0.3, 0.8, 0.9), "violet": (0.62, 0.9, 1)},
}


def picture_of(name):
    """The picture that a model brings along."""
    data = (CONTENT / f"models/avatar/{name}.glb").read_bytes()
    length = struct.unpack("<I", data[12:16])[0]
    about = json.loads(data[20 : 20 + length])
    view = about["bufferViews"][about["images"][0]["bufferView"]]
    start = 20 + length + 8 + view.get("byteOffset", 0)
    return Image.open(io.BytesIO(data[start : start + view["byteLength"]]))


def dye(image, turn, strong, light):
    image = image.convert("RGBA")
    h, s, v = (np.asarray(band, float) for band in image.convert("RGB").convert("HSV").split())
    turned = np.stack([(h + turn * 255) % 255, (s * strong).clip(0, 255), (v * light).clip(0, 255)], axis=2)
    made = Image.fromarray(turned.astype(np.uint8), "HSV").convert("RGB")
    made.putalpha(image.getchannel("A"))
    return made


for name, dyes in DYES.items():
    icon = CONTENT / f"pictures/clothes/{name}.png"
    for colour, how in dyes.items():
        dye(picture_of(name), *how).convert("RGB").save(
            CONTENT / f"models/avatar/{name}_{colour}.png", optimize=True
        )
        dye(Image.open(icon), *how).save(
            CONTENT / f"pictures/clothes/{name}_{colour}.png", optimize=True
        )
