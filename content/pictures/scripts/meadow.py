#!/usr/bin/python3
"""Makes the foot of pages from the picture that shows while a room loads."""
import pathlib

from PIL import Image

SCENES = pathlib.Path(__file__).resolve().parent.parent / "scenes"
PART, SIZE = (500, 0, 1900, 900), (1080, 694)
STRONGEST, FADES = 0.8, 0.35  # towards the top, over this part of the height

if __name__ == "__main__":
    picture = Image.open(SCENES / "loading-wide.webp").convert("RGB").crop(PART).resize(SIZE, Image.LANCZOS)
    alpha = Image.new("L", (1, SIZE[1]))
    for y in range(SIZE[1]):
        part = min(y / SIZE[1] / FADES, 1)
        alpha.putpixel((0, y), round(255 * STRONGEST * part * part * (3 - 2 * part)))
    picture.putalpha(alpha.resize(SIZE))
    picture.save(SCENES / "meadow.webp", quality=80, method=6)
