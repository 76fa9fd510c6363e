"""Draws the materials that things can wear: python3 materials.py"""
import math
import os

from PIL import Image, ImageDraw

HERE = os.path.dirname(os.path.abspath(__file__))
CONTENT = os.path.join(HERE, "..", "..")
SIZE = 512
CORAL, SUN, LAGOON, BLUE, CREAM, WHITE = "#FF8A72", "#FFD65A", "#35B5A0", "#5A7BE0", "#FFF1D6", "#FFFFFF"


def dots(d):
    for row in range(9):
        for column in range(9):
            x, y = (column + row % 2 / 2) * 64, row * 64
            d.ellipse((x - 15, y - 15, x + 15, y + 15), fill=WHITE)


def stripes(d):
    for i in range(0, SIZE, 128):
        d.rectangle((i, 0, i + 63, SIZE), fill=CREAM)


def checks(d):
    for i in range(8):
        for j in range(8):
            if (i + j) % 2:
                d.rectangle((i * 64, j * 64, i * 64 + 63, j * 64 + 63), fill="#FFE9A0")


def waves(d):
    for row in range(9):
        y = row * 64
        line = [(x, y + 14 * math.sin(x * math.pi / 64)) for x in range(-8, SIZE + 16, 4)]
        d.line(line, fill="#A8C0FF", width=16, joint="curve")


def confetti(d):
    colours = (CORAL, SUN, LAGOON, BLUE)
    for i in range(72):  # spread evenly, and yet without order
        x, y, r = i * 0.7549 % 1 * SIZE, i * 0.5698 % 1 * SIZE, 9 + i * 7 % 12
        d.polygon([(x + r * math.cos(a + i), y + r * math.sin(a + i)) for a in (0, 1.9, 3.3, 4.8)], fill=colours[i % 4])


def planks(d):
    for i in range(4):
        y = i * 128
        d.rectangle((0, y, SIZE, y + 127), fill=("#D9A276", "#CF9568")[i % 2])
        d.line((0, y, SIZE, y), fill="#A56F49", width=5)
        x = (i * 211 + 90) % SIZE
        d.line((x, y, x, y + 127), fill="#A56F49", width=5)


MATERIALS = {
    "coral_dots": (CORAL, dots),
    "lagoon_stripes": (LAGOON, stripes),
    "sunny_checks": (SUN, checks),
    "blue_waves": (BLUE, waves),
    "confetti_cloth": (WHITE, confetti),
    "warm_planks": ("#D9A276", planks),
}

for folder in ("pictures/materials", "materials/album"):
    os.makedirs(os.path.join(CONTENT, folder), exist_ok=True)
for name, (ground, draw) in MATERIALS.items():
    large = Image.new("RGB", (SIZE, SIZE), ground)
    draw(ImageDraw.Draw(large))
    large.resize((SIZE // 2, SIZE // 2), Image.LANCZOS).save(os.path.join(CONTENT, "pictures/materials", name + ".png"))
    with open(os.path.join(CONTENT, "materials/album", name + ".yaml"), "w") as file:
        file.write(f"shader: surface\n_BaseMap: materials/{name}\n_Smoothness: 0.1\n")
