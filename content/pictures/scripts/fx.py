#!/usr/bin/python3
"""Draws the effects that things can have, as the component editor offers them: content/pictures/fx."""
import math
import random

import emoji
from emoji import PICTURES, WHITE, Pen

emoji.PIXELS = 208


def scattered(count, seed, low=8, high=92):
    """Places that keep clear of each other."""
    chance = random.Random(seed)
    places = []
    while len(places) < count:
        place = chance.uniform(low, high), chance.uniform(low, high)
        if all(math.dist(place, other) > 62 / math.sqrt(count) for other in places):
            places.append(place)
    return places


def ground(pen, *colours):
    pen.path((0, 0), (100, 0), (100, 100), (0, 100))
    pen.fill(list(colours))


def stardust(pen):
    ground(pen, "5B4FA8", "3B3478", "2A2558")
    for i, (x, y) in enumerate(scattered(11, 3)):
        pen.star(x, y, 5 + i % 4 * 3, ("FFF4C0", "FFD95A", "FFB83D"), points=5)


def confetti(pen):
    ground(pen, "FFF3E8", "FFE3D0", "FFD3B8")
    for i, (x, y) in enumerate(scattered(16, 8)):
        with pen.turned(i * 47, x, y):
            pen.path((x - 5, y - 3), (x + 5, y - 3), (x + 5, y + 3), (x - 5, y + 3))
            pen.fill(("FF7F6B", "2FB8A6", "FFC83D", "7F8FF0")[i % 4])


def smoke(pen):
    ground(pen, "9FB4D8", "7F97C4", "6A82B4")
    for x, y, size, strength in ((44, 84, 9, 0.9), (55, 66, 13, 0.75), (42, 46, 17, 0.6), (60, 22, 20, 0.4)):
        for dx, dy in ((-0.6, 0.1), (0.6, 0.1), (0, -0.5), (0, 0.3)):
            pen.oval(x + dx * size, y + dy * size, size * 0.8)
            pen.colour(WHITE, strength * 0.55)
            pen.cairo.fill()


def lights(pen, colour, count, seed, size):
    for x, y in scattered(count, seed):
        for part, strength in ((2.6, 0.2), (1.7, 0.3), (0.8, 1)):
            pen.oval(x, y, size * part)
            pen.colour(colour, strength)
            pen.cairo.fill()


def fireflies(pen):
    ground(pen, "2F6A5C", "1E4A48", "143638")
    lights(pen, "FFF0A0", 9, 5, 3.4)


def snowfall(pen):
    ground(pen, "8FC4F0", "6FA8E0", "5A90D0")
    lights(pen, WHITE, 16, 6, 2.6)


def hearts(pen):
    ground(pen, "FFE3EA", "FFC8D6", "FFB0C4")
    for i, (x, y) in enumerate(scattered(8, 12, 14, 86)):
        if i % 3 == 2:
            pen.star(x, y, 8, ("FFE38A", "FFC83D", "F09A2A"))
        else:
            pen.heart(x, y, 13 + i % 3 * 6)


def firework(pen, colours):
    ground(pen, "3F3A88", "2A2668", "1C1A48")
    for ring, (radius, count) in enumerate(((14, 8), (27, 14), (40, 18))):
        for i in range(count):
            angle = (i + ring / 2) * 2 * math.pi / count
            pen.oval(50 + radius * math.cos(angle), 50 + radius * math.sin(angle), 3.6 - ring * 0.7)
            pen.fill(colours[ring])


EFFECTS = {
    "stardust": stardust, "confetti": confetti, "smoke": smoke, "fireflies": fireflies, "snowfall": snowfall,
    "hearts": hearts,
    "firework_sun": lambda pen: firework(pen, ("FFF4C0", "FFD95A", "FF9F4A")),
    "firework_rose": lambda pen: firework(pen, ("FFE3EA", "FF9FB8", "FF5F8A")),
    "firework_mint": lambda pen: firework(pen, ("E8FFF4", "8FE8C8", "2FB8A6")),
}

for name, draw in EFFECTS.items():
    drawing = Pen()
    draw(drawing)
    (PICTURES / "fx").mkdir(exist_ok=True)
    drawing.picture().crop((0, 17, 208, 190)).save(PICTURES / "fx" / f"{name}.png", optimize=True)
