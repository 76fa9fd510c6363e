#!/usr/bin/env python3
"""Draws the films for the screens of rooms. content/films/make.py [NAME...] (packages python3-numpy, ffmpeg)"""
import os
import subprocess
import sys

import numpy as np

HERE = os.path.dirname(os.path.abspath(__file__))
WIDTH, HEIGHT, RATE, SECONDS = 512, 256, 24, 12
Y, X = np.mgrid[0:HEIGHT, 0:WIDTH].astype(float)


def colour(number):
    return np.array([number >> 16 & 255, number >> 8 & 255, number & 255], float)


def gradient(top, bottom):
    t = (Y / HEIGHT)[..., None]
    return colour(top) * (1 - t) + colour(bottom) * t


def over(picture, distance, number, opacity=1.0):
    """Fills where the distance is below 0, with a soft edge."""
    part = np.clip(.5 - distance, 0, 1)[..., None] * opacity
    return picture * (1 - part) + colour(number) * part


def ball(x, y, radius):
    return np.hypot(X - x, Y - y) - radius


def box(x, y, width, height, corner):
    far = np.hypot(np.maximum(abs(X - x) - width + corner, 0), np.maximum(abs(Y - y) - height + corner, 0))
    return far - corner


def slow_train(time):
    picture = gradient(0x8FD0FF, 0xFFE9D0)
    picture = over(picture, ball(400, 66, 26), 0xFFF0B8)
    for speed, level, swing, number in ((4, 150, 22, 0xA6D8D8), (9, 176, 16, 0x7CCFB0), (20, 205, 8, 0x5CC98B)):
        at = X + time * speed
        picture = over(picture, level - Y + swing * np.sin(at / 70) + swing * .4 * np.sin(at / 23), number)
    picture = over(picture, abs(Y - 214) - 2, 0x6A5A8A)
    front = 120 + time * 26
    for i, number in enumerate((0xFF8A72, 0xFFD65A, 0x5A7BE0, 0x35B5A0)):
        x, bob = front - i * 62, np.sin(time * 5 + i) * .8
        picture = over(picture, box(x, 190 + bob, 27, 16, 8), number)
        for side in (-13, 0, 13):
            if i or side < 10:
                picture = over(picture, box(x + side, 185 + bob, 4.5, 5, 3), 0xFFF7E0)
        for side in (-15, 15):
            picture = over(picture, ball(x + side, 208, 6), 0x3A3D6B)
    picture = over(picture, box(front + 14, 168, 5, 9, 2), 0x3A3D6B)
    for i in range(7):
        age = (time * .8 + i / 7 * 3) % 3
        picture = over(picture, ball(front + 14 - age * 34, 156 - age * 22, 5 + age * 7), 0xFFFFFF, .75 * (1 - age / 3))
    return picture


def lanterns(time):
    picture = gradient(0x1B1C4A, 0x6A4C93)
    chance = np.random.default_rng(4)
    for x, y, shine in chance.random((60, 3)) * (WIDTH, HEIGHT * .7, 6):
        picture = over(picture, ball(x, y, 1.1), 0xFFFFFF, .5 + .4 * np.sin(time * 2 + shine))
    picture = over(picture, 232 - Y + 7 * np.sin(X / 60), 0x23224F)
    for x, start, size, sway in chance.random((16, 4)) * (WIDTH, 330, 8, 6):
        y = 270 - (start + time * 27.5) % 330
        x, size = x + 8 * np.sin(time * .9 + sway), 7 + size
        glow = np.exp(-np.hypot(X - x, Y - y) / (size * 1.7))[..., None]
        picture = picture + glow * (colour(0xFFB45A) - picture * .4) * .75
        picture = over(picture, box(x, y, size * .62, size * .8, size * .4), 0xFFC46B)
        picture = over(picture, box(x, y + size * .5, size * .4, size * .18, 2), 0xFFF3C9)
    return picture


FILMS = {"slow-train": (slow_train, "Homeward"), "lanterns": (lanterns, "Lanterns")}


def main():
    for name in sys.argv[1:] or FILMS:
        draw, song = FILMS[name]
        music = os.path.join(HERE, "../sounds/music", song + "-accompaniment.mp3")
        command = ["ffmpeg", "-y", "-loglevel", "error", "-f", "rawvideo", "-pix_fmt", "rgb24", "-s"]
        command += [f"{WIDTH}x{HEIGHT}", "-r", str(RATE), "-i", "-", "-ss", "8", "-i", music, "-t", str(SECONDS)]
        command += ["-af", f"afade=d=0.5,afade=t=out:st={SECONDS - 1}:d=1", "-pix_fmt", "yuv420p", "-crf", "27"]
        command += ["-b:a", "64k", "-movflags", "+faststart", os.path.join(HERE, name + ".mp4")]
        encoder = subprocess.Popen(command, stdin=subprocess.PIPE)
        for i in range(RATE * SECONDS):
            encoder.stdin.write(np.clip(draw(i / RATE), 0, 255).astype(np.uint8).tobytes())
        encoder.stdin.close()
        if encoder.wait():
            sys.exit(f"{name} wasn't made")


main()
