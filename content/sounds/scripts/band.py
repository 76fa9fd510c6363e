"""Who plays along. Pitches as in MIDI, times in seconds."""
import functools
import numpy as np
from studio import RATE, fade, noise, passes, seconds, shape


def hertz(note):
    return 440 * 2 ** ((note - 69) / 12)


def tones(pitch, length, gains, fall, spread=0.0):
    """Partials that die away, the higher ones sooner."""
    t = seconds(length)
    sound = np.zeros(len(t))
    for k, gain in enumerate(gains, 1):
        frequency = pitch * k * np.sqrt(1 + spread * k * k)
        if frequency < 12000:
            sound += gain * np.sin(2 * np.pi * frequency * t) * np.exp(-t * (0.6 + 0.4 * k) / fall)
    return sound


@functools.cache
def piano(note, length):
    """Felt between hammer and string."""
    pitch = hertz(note)
    gains = [1, 0.45, 0.2, 0.1, 0.05, 0.025]
    fall = 1.5 * (261 / pitch) ** 0.5
    sound = tones(pitch, length + 0.25, gains, fall, 0.0003) + 0.5 * tones(
        pitch * 1.0012, length + 0.25, gains, fall * 1.3, 0.0003)
    knock = shape(noise(0.05, note), passes(150, 900)) * np.exp(-seconds(0.05) / 0.01)
    sound[:len(knock)] += 0.02 * knock / knock.std()
    return fade(sound, 0.008, 0.25)


@functools.cache
def guitar(note, length):
    """Nylon strings, plucked at a fifth of their length."""
    gains = [abs(np.sin(np.pi * k / 5)) / k ** 1.35 + 0.01 / k for k in range(1, 16)]
    return fade(tones(hertz(note), length + 0.12, gains, 0.9 * (220 / hertz(note)) ** 0.4, 0.00005),
                0.003, 0.12)


@functools.cache
def bass(note, length):
    return fade(tones(hertz(note), length + 0.05, [1, 0.6, 0.3, 0.12, 0.05], 1.6), 0.012, 0.08)


@functools.cache
def strings(note, length):
    """Several players, none quite alike."""
    t = seconds(length + 0.5)
    sound = np.zeros(len(t))
    chance = np.random.default_rng(note)
    for _ in range(4):
        pitch = hertz(note + chance.uniform(-0.07, 0.07))
        wave = 0.004 * np.sin(2 * np.pi * chance.uniform(4.4, 5.6) * t + chance.uniform(0, 6))
        phase = 2 * np.pi * np.cumsum(pitch * (1 + wave)) / RATE + chance.uniform(0, 6)
        for k in range(1, 9):
            sound += np.sin(k * phase) / k ** 1.7 / 4
    return fade(sound, 0.35, 0.5)


@functools.cache
def bells(note, length):
    t = seconds(length + 0.6)
    pitch = hertz(note)
    return fade(sum(g * np.sin(2 * np.pi * pitch * m * t) * np.exp(-t / f)
                    for m, g, f in ((1, 1, 0.6), (4, 0.16, 0.15), (10, 0.03, 0.05))), 0.002, 0.3)


@functools.cache
def kick():
    t = seconds(0.35)
    pitch = 48 + 60 * np.exp(-t / 0.025)
    return fade(np.sin(2 * np.pi * np.cumsum(pitch) / RATE) * np.exp(-t / 0.11), 0.002, 0.1)


@functools.cache
def brush():
    t = seconds(0.25)
    sound = shape(noise(0.25, 51), passes(900, 5000, 1))
    return fade(sound / sound.std() * 0.25 * np.exp(-t / 0.06) * (1 - np.exp(-t / 0.006)), 0.001, 0.05)


@functools.cache
def shaker():
    t = seconds(0.12)
    sound = shape(noise(0.12, 52), passes(4500, 9000))
    return fade(sound / sound.std() * 0.2 * np.exp(-t / 0.025) * (1 - np.exp(-t / 0.012)), 0.001, 0.03)
