"""What the instruments of rooms sound like, touch by touch, and what a DJ has at hand."""
import numpy as np
import band
from studio import RATE, add, fade, noise, passes, seconds, shape
from styles import hands, hat, snare, struck, wave

WHITE = (53, 55, 57, 59, 60, 62, 64, 65, 67, 69, 71, 72, 74, 76)  # from F to E, as the keys stand
BLACK = (54, 56, 58, 61, 63, 66, 68, 70, 73, 75)
CHORDS = {"c": (48, 52, 55, 60, 64), "g": (43, 47, 50, 55, 59, 67), "am": (45, 52, 57, 60, 64), "f": (41, 48, 53, 57, 60, 65),
          "em": (40, 47, 52, 55, 59, 64), "dm": (50, 57, 62, 65), "d": (50, 57, 62, 66), "e": (40, 47, 52, 56, 59, 64)}


def strum(notes):
    sound = np.zeros(int(2.4 * RATE))
    for i, note in enumerate(notes):
        add(sound, band.guitar(note, 2.1), 0.016 * i, 0.8 + 0.04 * i)
    return sound


def tom(pitch):
    t = seconds(0.7)
    fall = pitch * (1 + 0.5 * np.exp(-t / 0.04))
    sound = np.sin(2 * np.pi * np.cumsum(fall) / RATE) * np.exp(-t / 0.17)
    add(sound, struck(64, 0.06, 400, 3000, 0.01, 0.25), 0)
    return fade(sound, 0.001, 0.2)


def bronze(length, fall, low, seed):
    """Many partials, none in tune with another, and air."""
    t = seconds(length)
    chance = np.random.default_rng(seed)
    sound = sum(np.sin(2 * np.pi * f * t + chance.uniform(0, 6)) * np.exp(-t / (fall * (low / f) ** 0.5))
                for f in chance.uniform(low, 9500, 40)) / 12
    air = shape(noise(length, seed), passes(3000, 10000))
    return fade(sound + 0.6 * air / air.std() * np.exp(-t / (0.5 * fall)), 0.002, length / 3)


def scratch(forward):
    """A record that is pushed with a finger, to and fro; it goes round and round."""
    length = 0.8
    t = seconds(length)
    pace = 0.25 + np.abs(np.sin(2 * np.pi * t / 0.4)) ** 0.8
    phase = np.cumsum(pace if forward else pace[::-1]) / RATE
    groove = sum(np.sin(2 * np.pi * (190 if forward else 150) * k * phase) / k ** 0.8 for k in range(1, 16))
    rub = shape(noise(length, 81 + forward), passes(900, 5200))
    return shape((groove / groove.std() + 1.1 * rub / rub.std()) * pace, passes(280, 6000))


def siren(low, high, turns, length):
    t = seconds(length)
    pitch = low + (high - low) * (0.5 - 0.5 * np.cos(2 * np.pi * turns * t / length))
    phase = 2 * np.pi * np.cumsum(pitch) / RATE
    return fade(sum(np.sin(k * phase) / k for k in (1, 2, 3, 5)), 0.02, 0.12)


def zap():
    t = seconds(0.45)
    return fade(np.sin(2 * np.pi * np.cumsum(180 + 2600 * np.exp(-t / 0.07)) / RATE) * np.exp(-t / 0.16), 0.001, 0.1)


def drop():
    t = seconds(1.6)
    phase = 2 * np.pi * np.cumsum(34 + 150 * np.exp(-t / 0.35)) / RATE
    return fade(np.tanh(2 * np.sin(phase)) * np.exp(-t / 0.9), 0.004, 0.4)


def riser():
    length = 2.0
    t = seconds(length)
    air = np.zeros(len(t))
    for i in range(20):
        part = shape(noise(0.2, 90 + i), passes(300 + 200 * i, 900 + 420 * i))
        add(air, fade(part / part.std(), 0.1, 0.1), 0.1 * i)
    tone = np.sin(2 * np.pi * np.cumsum(180 * 2 ** (2.5 * t / length)) / RATE)
    return fade((0.5 * air + tone) * (t / length) ** 1.5, 0.02, 0.02)


def horns():
    """Three blasts, the last one long."""
    sound = np.zeros(int(1.5 * RATE))
    for at, length in ((0, 0.13), (0.2, 0.13), (0.4, 0.9)):
        for note in (70, 74, 77):
            add(sound, wave(note, length, "reed"), at)
    return sound


def stop():
    """The record slows down until it stands."""
    t = seconds(1.1)
    pace = np.clip(1 - t / 1.05, 0, 1) ** 1.3
    phase = np.cumsum(pace) / RATE
    return fade(sum(np.sin(2 * np.pi * f * phase) for f in (220, 277, 330, 440)) * (0.2 + pace), 0.003, 0.1)


def roll():
    sound = np.zeros(int(1.5 * RATE))
    for i in range(16):
        add(sound, snare(), 0.08 * i, 0.3 + 0.045 * i)
    return sound


def beat():
    """A bar to talk over."""
    sound = np.zeros(int(2.0 * RATE))
    for i in range(8):
        add(sound, hat(i == 7), 0.25 * i, 0.5)
        if i % 2 == 0:
            add(sound, band.kick() if i % 4 == 0 else snare(), 0.25 * i, 1 if i % 4 == 0 else 0.8)
    add(sound, band.kick(), 1.25, 0.8)
    return sound


def bell():
    return fade(sum(wave(note, 0.28, "square") for note in (73, 80)) * np.exp(-seconds(0.31) / 0.09), 0.001, 0.05)


def cheerful():
    """Up the steps of a chord."""
    sound = np.zeros(int(1.2 * RATE))
    for i, note in enumerate((60, 64, 67, 72, 76, 79, 84)):
        add(sound, band.bells(note, 0.4), 0.07 * i)
    return sound


INSTRUMENTS = {f"piano_{note}": ((lambda note=note: band.piano(note, 1.9)), -21) for note in WHITE + BLACK}
INSTRUMENTS |= {f"guitar_{name}": ((lambda notes=notes: strum(notes)), -20) for name, notes in CHORDS.items()}
INSTRUMENTS |= {
    "drum_kick": (band.kick, -18), "drum_snare": (snare, -18), "drum_high": (lambda: tom(190), -18),
    "drum_low": (lambda: tom(105), -18), "drum_hat": (hat, -22), "drum_open": (lambda: bronze(0.5, 0.25, 3600, 65), -22),
    "drum_crash": (lambda: bronze(2.2, 0.9, 900, 66), -20), "drum_ride": (lambda: bronze(1.4, 0.7, 2200, 67), -23),
    "DJpos": (lambda: scratch(True), -18), "DJnag": (lambda: scratch(False), -18),
    "dj_horns": (horns, -17), "dj_siren": (lambda: siren(500, 1150, 3, 1.6), -20), "dj_zap": (zap, -18),
    "dj_drop": (drop, -16), "dj_riser": (riser, -18), "dj_stop": (stop, -18), "dj_roll": (roll, -18),
    "dj_hands": (hands, -18), "dj_beat": (beat, -18), "dj_bell": (bell, -19), "dj_steps": (cheerful, -19),
    "dj_crash": (lambda: bronze(2.2, 0.9, 900, 66), -18)}
INSTRUMENTS = {f"music/{name}.mp3": sound for name, sound in INSTRUMENTS.items()}
