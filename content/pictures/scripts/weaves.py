#!/usr/bin/python3
"""What things are made of, as small pictures that go on at their other side: ../weaves/NAME.png. python3 weaves.py;
needs python3-pil, python3-numpy.

Red and green say how steep it is to the right and upwards, blue how much light gets there, and the opacity has large
soft patches. From afar each becomes one even tone, so that it fades by itself."""
import pathlib

import numpy as np
from PIL import Image

SIDE = 128
OUT = pathlib.Path(__file__).resolve().parent.parent / "weaves"
y, x = np.mgrid[0:SIDE, 0:SIDE] / SIDE  # y grows upwards


def noise(seed, wide, high=None):
    """Soft lumps of that size, in parts of the picture, between 0 and 1."""
    high = high or wide
    fy, fx = np.meshgrid(np.fft.fftfreq(SIDE, 1 / SIDE), np.fft.fftfreq(SIDE, 1 / SIDE), indexing="ij")
    soft = np.exp(-((fx * wide) ** 2 + (fy * high) ** 2) * 2)
    lumps = np.fft.ifft2(np.fft.fft2(np.random.RandomState(seed).rand(SIDE, SIDE)) * soft).real
    order = lumps.ravel().argsort().argsort().reshape(SIDE, SIDE)
    return order / order.max()


def round_(a):
    """A thread's back: 0 at whole numbers, 1 between them."""
    return np.sqrt(1 - (a % 1 * 2 - 1) ** 2)


def knit(columns=6, rows=8):
    leg = np.abs(x * columns % 1 - 0.5) * 2
    return round_(y * rows - leg * 0.55) * round_(x * columns * 2) ** 0.5


def denim():
    return round_((x + y) * 20) * 0.7 + noise(1, 0.02) * 0.3


def cord():
    return round_(x * 8) + noise(2, 0.015, 0.04) * 0.12


def cells(p, x=x, y=y):
    """How far it is to the edge of the cell around each place, 0 there."""
    away = np.abs(np.stack([x, y], -1)[:, :, None] - p) % 1
    first, second = np.partition(np.hypot(*np.moveaxis(np.minimum(away, 1 - away), -1, 0)), 1, -1)[..., :2].T
    return (second - first).T


def leather():
    return np.clip(cells(np.random.RandomState(3).rand(70, 2)) * 18, 0, 1) ** 0.6


def ripples():
    """The net of light in water."""
    p = (np.mgrid[0:4, 0:4].reshape(2, -1).T + np.random.RandomState(15).rand(16, 2) * 0.7) / 4
    bent = [v + 0.05 * np.sin(2 * np.pi * (3 * w + v)) for v, w in ((x, y), (y, x))]
    return np.exp(-cells(p, *bent) * 30) * noise(16, 0.2) + noise(17, 0.12) * 0.25


def wood():
    bent = x + 0.025 * np.sin(2 * np.pi * (y + noise(4, 0.3)))
    return noise(5, 0.012, 0.5) * 0.6 + round_(bent * 7) * 0.4


def straw():
    over = (np.floor(x * 8) + np.floor(y * 8)) % 2
    return np.where(over, round_(x * 8) * round_(y * 8) ** 0.4, round_(y * 8) * round_(x * 8) ** 0.4)


def grass():
    return noise(6, 0.02, 0.035) * 0.5 + noise(7, 0.07) * 0.5


def stone():
    return noise(8, 0.16) * 0.6 + noise(9, 0.03) * 0.4


def hair():
    return noise(10, 0.035, 1) * 0.3 + noise(11, 0.09, 1.2) * 0.7


def felt():
    return noise(12, 0.03) * 0.6 + noise(13, 0.08) * 0.4


# How high each is, in parts of its width, and how dark its ground.
WEAVES = {
    knit: (0.030, 0.45),
    denim: (0.008, 0.35),
    cord: (0.030, 0.45),
    leather: (0.010, 0.25),
    ripples: (0.004, 0.45),
    wood: (0.012, 0.30),
    straw: (0.030, 0.45),
    grass: (0.010, 0.22),
    stone: (0.015, 0.20),
    hair: (0.022, 0.25),
    felt: (0.012, 0.15),
}


def write(weave, high, dark):
    h = weave()
    right, up = (np.roll(h, -1, a) - np.roll(h, 1, a) for a in (1, 0))
    way = np.stack([-right * high * SIDE / 2, -up * high * SIDE / 2, np.ones_like(h)], -1)
    way /= np.linalg.norm(way, axis=-1, keepdims=True)
    light = 1 - dark * (1 - h)
    light += 1 - light.mean()  # from afar it has the colour that the thing was given
    parts = [way[..., 0] / 2 + 0.5, way[..., 1] / 2 + 0.5, light / 2, noise(14, 0.22)]
    pixels = np.clip(np.stack(parts, -1) * 255 + 0.5, 0, 255).astype(np.uint8)
    Image.fromarray(pixels[::-1], "RGBA").save(OUT / f"{weave.__name__}.png", optimize=True)


if __name__ == "__main__":
    OUT.mkdir(exist_ok=True)
    for weave, (high, dark) in WEAVES.items():
        write(weave, high, dark)
