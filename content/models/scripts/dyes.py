#!/usr/bin/python3
"""Clothes in other colours or with stickers on them: a picture for the model, and one of the piece. python3 dyes.py; needs
python3-pil, numpy."""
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


# Those to be painted on: their colour, and stickers of content/pictures/stickers at places of the picture, with their size.
# The front is in its upper half, the back below.
STICKERS = {
    "fe_top023": {
        "rain": ("CDE9FF", [("rain_cloud", 512, 280, 250), ("rainbow", 512, 800, 260)]),
        "sunny": ("FFE08A", [("sun", 512, 280, 260), ("sparkles", 512, 780, 220)]),
        "paws": (
            "BFEBD8",
            [("paw", 450, 210, 110), ("paw", 575, 290, 110), ("paw", 455, 380, 110), ("kitten", 512, 780, 240)],
        ),
    },
    "fe_top024": {
        "bow": ("FFC4D2", [("bow", 512, 270, 250), ("hearts", 512, 780, 220)]),
        "humming": ("D9CCFF", [("notes", 450, 240, 150), ("notes", 585, 330, 120), ("love_bubble", 512, 780, 220)]),
    },
    "fe_dr024": {
        "berries": (
            "FFDDE4",
            [("strawberry", 512, 150, 100), ("strawberry", 430, 330, 90), ("strawberry", 590, 345, 90), ("strawberry", 512, 440, 90)]
            + [("strawberry", 512, 700, 110), ("strawberry", 430, 860, 90), ("strawberry", 590, 870, 90)],
        ),
        "flowers": (
            "C9E4FF",
            [("flower_crown", 512, 150, 150), ("flower_crown", 440, 400, 130), ("flower_crown", 590, 400, 130)]
            + [("flower_crown", 512, 680, 150)],
        ),
    },
    "ma_top017": {
        "rainbow": ("FFFFFF", [("rainbow", 512, 290, 260), ("sun", 512, 790, 220)]),
        "scoops": ("FFCDBD", [("ice_cream", 512, 290, 260), ("ice_cream", 512, 790, 240)]),
    },
    "ma_top018": {
        "moon": ("8FA0F0", [("moon", 512, 270, 240), ("shooting_star", 512, 780, 250)]),
        "wish": ("3F9C97", [("shooting_star", 512, 270, 250), ("sparkles", 512, 780, 220)]),
        "idea": ("FFB98A", [("idea", 512, 270, 230), ("sparkles", 512, 780, 220)]),
    },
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


def tint(image, colour):
    """What is light takes the colour."""
    image = image.convert("RGBA")
    pixels = np.asarray(image, float).copy()
    light = pixels[..., :3].max(axis=2, keepdims=True)
    pixels[..., :3] = light * [int(colour[i : i + 2], 16) / 255 for i in (0, 2, 4)]
    return Image.fromarray(pixels.astype(np.uint8), "RGBA")


def stick(image, sticker, x, y, side):
    picture = Image.open(CONTENT / f"pictures/stickers/{sticker}.png").convert("RGBA")
    picture.thumbnail((side, side), Image.LANCZOS)
    image.alpha_composite(picture, (round(x - picture.width / 2), round(y - picture.height / 2)))


for name, drawn in STICKERS.items():
    for title, (colour, stickers) in drawn.items():
        mapping = tint(picture_of(name), colour)
        icon = tint(Image.open(CONTENT / f"pictures/clothes/{name}.png"), colour)
        share = icon.height / 512
        for sticker, x, y, side in stickers:
            stick(mapping, sticker, x, y, side)
            if y < 512:
                stick(icon, sticker, icon.width / 2 + (x - 512) * share, y * share, side * share)
        mapping.convert("RGB").save(CONTENT / f"models/avatar/{name}_{title}.png", optimize=True)
        icon.quantize(256, Image.LIBIMAGEQUANT).save(CONTENT / f"pictures/clothes/{name}_{title}.png", optimize=True)
