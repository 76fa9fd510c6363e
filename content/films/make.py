#!/usr/bin/env python3
"""Draws the films for the screens of rooms, upright ones that people posted, and the first picture that lists show of
each, in content/pictures/films. content/films/make.py [NAME...] (packages python3-numpy, ffmpeg)"""
import os
import subprocess
import sys

import numpy as np

HERE = os.path.dirname(os.path.abspath(__file__))
RATE, SECONDS = 24, 12
SCREEN, PHONE = (512, 256), (324, 720)


def prepare(size):
    global WIDTH, HEIGHT, X, Y
    WIDTH, HEIGHT = size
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


def balloons(time):
    picture = gradient(0x7EC8FF, 0xFFE3D3)
    picture = over(picture, ball(250, 120, 34), 0xFFF3C4)
    for x, y, speed, size in ((60, 210, 9, 24), (250, 330, 14, 30), (150, 80, 6, 18)):
        at = (x + time * speed) % (WIDTH + 160) - 80
        for dx, dy, part in ((-1, .25, .8), (0, 0, 1), (1.1, .3, .7)):
            picture = over(picture, ball(at + dx * size, y + dy * size, size * part), 0xFFFFFF, .85)
    for level, swing, slow, number in ((560, 30, 90, 0x8FD6C4), (610, 22, 60, 0x6CC79A), (665, 12, 45, 0x4FB583)):
        picture = over(picture, level - Y + swing * np.sin((X + time * 5) / slow), number)
    fleet = ((90, 400, 34, 0xFF8A72, .3), (235, 250, 46, 0xFFD65A, 1.2), (150, 560, 60, 0x5A7BE0, 2.4))
    for x, start, size, number, sway in fleet:
        x, y = x + 14 * np.sin(time * .7 + sway), start - time * 16 + 5 * np.sin(time * 1.3 + sway)
        for side in (-1, 1):
            picture = over(picture, abs(X - x - side * size * .3) + abs(Y - y - size * 1.25) / 9 - 2.4, 0x6A4A3A)
        picture = over(picture, np.hypot(X - x, (Y - y) * .9) - size, number)
        picture = over(picture, np.hypot((X - x) * 2.4, (Y - y) * .9) - size, 0xFFF7E8, .5)
        picture = over(picture, box(x, y + size * 1.6, size * .3, size * .2, 5), 0x9A6A4A)
    return picture


def aquarium(time):
    picture = gradient(0x38B6D8, 0x1B3F7A)
    for i in range(4):
        beam = abs(X - 40 - i * 85 - Y * .25 - 12 * np.sin(time * .6 + i)) - 16
        picture = over(picture, beam / 9, 0xCFF6FF, .13)
    picture = over(picture, 655 - Y + 12 * np.sin(X / 55), 0xF3D9A0)
    for x, tall, number in ((40, 190, 0x2FA37C), (75, 130, 0x49C08F), (270, 230, 0x2B9A88), (300, 150, 0x58CFA0)):
        up = np.clip((670 - Y) / tall, 0, 1)
        wave = x + 16 * up * np.sin(Y / 34 + time * 1.6 + x)
        picture = over(picture, np.where((Y > 670 - tall) & (Y < 670), abs(X - wave) - 9 * (1.1 - up), 9), number)
    school = ((0, 190, 46, 0xFF8A5C, 30), (170, 320, 30, 0xFFD65A, -42), (60, 450, 58, 0xF06A9A, 24), (240, 545, 26, 0xB7F0E0, -34))
    for start, y, size, number, speed in school:
        at = (start + time * speed) % (WIDTH + 200) - 100
        y, way = y + 10 * np.sin(time * 1.4 + start), 1 if speed > 0 else -1
        tail = np.abs(Y - y) - (at - way * size * .6 - X) * way * .8
        picture = over(picture, np.maximum(tail, (at - way * size * 1.5 - X) * way), number)
        picture = over(picture, np.hypot((X - at) * .72, Y - y) - size * .62, number)
        picture = over(picture, ball(at + way * size * .45, y - size * .12, size * .15), 0xFFFFFF)
        picture = over(picture, ball(at + way * size * .49, y - size * .12, size * .08), 0x23224F)
    for x, start, size in np.random.default_rng(7).random((14, 3)) * (WIDTH, HEIGHT, 7):
        y = (start - time * 60) % HEIGHT
        picture = over(picture, abs(ball(x + 6 * np.sin(time * 2 + start), y, 4 + size)) - 1, 0xFFFFFF, .7)
    return picture


def first_snow(time):
    picture = gradient(0x232A5C, 0x8C7BB8)
    picture = over(picture, ball(80, 130, 36), 0xFFF3D0)
    picture = over(picture, 500 - Y + 26 * np.sin(X / 80), 0xB9BEE6)
    for x, y, size in ((50, 520, 70), (285, 505, 88)):
        for step in range(3):
            top = y - size * (1.5 - step * .42)
            side = np.abs(X - x) - (Y - top) * .62
            picture = over(picture, np.maximum(side, Y - top - size * .72) * .8, 0x2E6F6A if step else 0xE6F0FF)
    picture = over(picture, 575 - Y + 14 * np.sin(X / 60 + 2), 0xEEF2FF)
    hop = abs(np.sin(time * 3)) * 16
    x = 165 + 14 * np.sin(time * 1.5)
    for dy, size in ((0, 62), (-84, 46)):
        picture = over(picture, ball(x, 600 + dy - hop, size), 0xFFFFFF)
        picture = over(picture, ball(x - size * .2, 600 + dy - hop - size * .15, size * .7), 0xF4F7FF)
    picture = over(picture, box(x, 553 - hop, 42, 9, 8), 0xFF7A6B)
    picture = over(picture, box(x + 24, 574 - hop, 9, 24, 7), 0xFF7A6B)
    for side in (-1, 1):
        picture = over(picture, ball(x + side * 15, 508 - hop, 5), 0x23224F)
    picture = over(picture, box(x + 10, 522 - hop, 15, 5, 5), 0xFFA04A)
    picture = over(picture, box(x, 474 - hop, 44, 6, 5), 0x3D4A8F)
    picture = over(picture, box(x, 450 - hop, 28, 24, 6), 0x3D4A8F)
    for left, start, size in np.random.default_rng(3).random((70, 3)) * (WIDTH, HEIGHT, 4):
        y = (start + time * (40 + size * 14)) % HEIGHT
        picture = over(picture, ball((left + 16 * np.sin(time + start)) % WIDTH, y, 1.5 + size), 0xFFFFFF, .9)
    return picture


FILMS = {"slow-train": (slow_train, "Homeward", SCREEN), "lanterns": (lanterns, "Lanterns", SCREEN),
         "balloons": (balloons, "Rocket", PHONE), "aquarium": (aquarium, "Seashell", PHONE),
         "first-snow": (first_snow, "Confetti", PHONE)}


def main():
    for name in sys.argv[1:] or FILMS:
        draw, song, size = FILMS[name]
        prepare(size)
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
        cover = os.path.join(HERE, "../pictures/films", name + ".png")
        film = os.path.join(HERE, name + ".mp4")
        subprocess.run(["ffmpeg", "-y", "-loglevel", "error", "-ss", "4", "-i", film, "-frames:v", "1", cover], check=True)


main()
