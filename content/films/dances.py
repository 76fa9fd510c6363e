#!/usr/bin/env python3
"""Films people who dance in rooms, three at a time, and their first pictures; see content/pictures/scripts/photos.py.
content/films/dances.py (packages python3-pil, ffmpeg)"""
import pathlib
import subprocess
import sys

HERE = pathlib.Path(__file__).resolve().parent
sys.path.insert(0, str(HERE.parent / "pictures/scripts"))
from photos import person, shoot

RATE, FRAMES, SIDE = 10, 40, 480  # their clips last four seconds
APART = 2.6  # metres between them, and pixels in the picture
STEP, SIZE = 427, (1500, 520)
ROOMS = {  # scene, camera, how far down they are, who does what
    "rooftop": ("Rooftop", (30, (0, 1.2, 4.6), (3, 180)), -1.0, [("Juno", "dance"), ("Theo", "disco"), ("Zola", "twist")]),
    "square": ("Square", (30, (0, 1.2, 12.1), (3, 180)), 6.5, [("Sami", "robot"), ("Pepper", "shuffle"), ("Rosa", "sway")]),
}


def encode(name, pictures):
    command = ["ffmpeg", "-y", "-loglevel", "error", "-f", "rawvideo", "-pix_fmt", "rgb24", "-s", f"{SIDE}x{SIDE}", "-r", str(RATE)]
    command += ["-i", "-", "-ss", "8", "-i", HERE / "../sounds/music/Confetti-accompaniment.mp3", "-t", str(FRAMES / RATE)]
    command += ["-pix_fmt", "yuv420p", "-crf", "27", "-b:a", "64k", "-movflags", "+faststart", HERE / f"{name}.mp4"]
    subprocess.run(command, input=b"".join(picture.tobytes() for picture in pictures), check=True)
    pictures[0].save(HERE / f"../pictures/films/{name}.webp", quality=85, method=6)


def cut(photo, number):
    """The part of a photo with that dancer in its middle."""
    photo = photo.resize(SIZE)
    left = SIZE[0] // 2 + (number - 1) * STEP - SIDE // 2
    return photo.crop((left, 20, left + SIDE, 20 + SIDE))


def main():
    for room, (scene, camera, down, dancers) in ROOMS.items():
        photos = []
        for i in range(FRAMES):
            there = [person(who, (APART * (1 - k), 0, down), 0, does, start=i / FRAMES) for k, (who, does) in enumerate(dancers)]
            photos.append(shoot(scene, SIZE, camera, there))
        for k, (_, does) in enumerate(dancers):
            encode(f"{room}-{does}", [cut(photo, k) for photo in photos])


if __name__ == "__main__":
    main()
