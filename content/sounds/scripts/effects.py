"""Short sounds. Each function returns what one file holds."""
import numpy as np
from studio import RATE, add, fade, noise, passes, room, seconds, shape


def thump(length, start, end, fall):
    """A soft knock that sinks from one pitch to another."""
    t = seconds(length)
    pitch = end + (start - end) * np.exp(-t / 0.02)
    return np.sin(2 * np.pi * np.cumsum(pitch) / RATE) * np.exp(-t / fall)


def bar(length, pitch, partials, fall):
    """Struck wood, glass or metal: partials are (multiple, strength, how long it lasts)."""
    t = seconds(length)
    return sum(gain * np.sin(2 * np.pi * pitch * multiple * t) * np.exp(-t / (fall * lasts))
               for multiple, gain, lasts in partials)


WOOD = ((1, 1, 1), (3.93, 0.25, 0.3), (9.2, 0.06, 0.12))
GLASS = ((1, 1, 1), (2.01, 0.3, 0.7), (3.01, 0.12, 0.5), (5.4, 0.05, 0.2))
BRONZE = ((0.5, 0.5, 1.4), (1, 1, 1), (1.002, 0.6, 1.1), (1.19, 0.45, 0.7), (1.5, 0.25, 0.6),
          (2, 0.6, 0.5), (2.51, 0.2, 0.35), (3.01, 0.15, 0.25), (4.1, 0.08, 0.15))


def step(knock, rustle, grains, seed):
    """Heel, then sole. The grains are what lies on the ground."""
    sound = np.zeros(int(0.26 * RATE))
    add(sound, thump(0.2, knock * 1.7, knock, 0.025), 0.004, 0.3)
    for at, gain, fall, rise in ((0.004, 0.5, 0.012, 0.002), (0.05, 0.5, 0.03, 0.015)):
        t = seconds(0.18)
        scuff = shape(noise(0.18, (seed, int(at * 1000))), passes(*rustle))
        add(sound, scuff / np.abs(scuff).max() * np.exp(-t / fall) * (1 - np.exp(-t / rise)), at,
            gain)
    chance = np.random.default_rng((seed, 99))
    for _ in range(grains):
        grain = bar(0.02, chance.uniform(1800, 4200), ((1, 1, 1),), 0.002)
        add(sound, grain, 0.01 + chance.beta(1.5, 3) * 0.15, chance.uniform(0.02, 0.12))
    return fade(shape(sound, passes(90, 6500, 1)), 0.002, 0.05)


def jump():
    """Cloth and air, and a small hop upwards."""
    t = seconds(0.34)
    swing = np.sin(np.pi * t / t[-1]) ** 1.5
    air = shape(noise(0.34, 20), passes(500, 2200)) * swing
    pitch = 250 + 230 * (t / t[-1]) ** 0.7
    hop = np.sin(2 * np.pi * np.cumsum(pitch) / RATE) * np.exp(-t / 0.09) * (1 - np.exp(-t / 0.008))
    return fade(0.22 * air / np.abs(air).max() + 0.6 * hop, 0.004, 0.06)


def bubble(pitch, length):
    """One that rises to the surface."""
    t = seconds(length)
    rise = pitch * (1 + 0.5 * (t / length) ** 2)
    return np.sin(2 * np.pi * np.cumsum(rise) / RATE) * np.sin(np.pi * t / length) ** 2 * np.exp(
        -2 * t / length)


def stroke(seed):
    """An arm goes through water: a soft splash, a pull, and drops."""
    length = 0.85
    t = seconds(length)
    chance = np.random.default_rng((seed, 7))
    splash = shape(noise(length, (seed, 1)), passes(350, 1900 + 250 * (seed % 3)))
    pull = shape(noise(length, (seed, 2)), passes(120, 600))
    sound = 0.5 * splash / splash.std() * np.exp(-t / 0.1) * (1 - np.exp(-t / 0.02))
    sound += 0.5 * pull / pull.std() * np.sin(np.pi * np.clip(t / 0.7, 0, 1)) ** 2
    for _ in range(14):
        add(sound, bubble(chance.uniform(380, 1300), chance.uniform(0.03, 0.08)),
            0.08 + chance.beta(1.4, 2.2) * 0.65, chance.uniform(0.25, 0.8))
    return fade(sound, 0.01, 0.15)


def under_water():
    """Goes round and round. It is at rest where it begins, so that it may also end there."""
    length = 8
    t = seconds(length)
    chance = np.random.default_rng(31)
    deep = shape(noise(length, 32), passes(90, 480))
    swell = np.sin(np.pi * t / length) ** 0.5 * (0.8 + 0.2 * np.sin(2 * np.pi * 3 * t / length))
    sound = deep / deep.std() * swell
    for _ in range(9):  # little groups of bubbles
        at, pitch = chance.uniform(0.5, length - 1.2), chance.uniform(240, 520)
        for i in range(chance.integers(2, 6)):
            add(sound, bubble(pitch * (1 + 0.12 * i), chance.uniform(0.05, 0.11)), at + 0.09 * i,
                chance.uniform(0.3, 0.9))
    return fade(sound, 0.02, 0.02)


def engine():
    """A small motor at rest, once round in a second and a half. All its tones fit into that."""
    length, fires = 1.5, 42
    t = seconds(length)
    chance = np.random.default_rng(41)
    sound = np.zeros(len(t))
    for k in range(1, 40):  # half of them between the beats of the pistons
        gain = (1 if k % 2 == 0 else 0.35) / k ** 1.15
        sound += gain * np.sin(2 * np.pi * k * fires / length * t + chance.uniform(0, 6.28))
    hum = shape(noise(length, 42), passes(90, 700, 1))
    beat = 0.7 + 0.3 * np.cos(2 * np.pi * fires / length * t)
    sound = shape(sound + 0.25 * hum / hum.std() * beat, passes(95, 1000))
    return np.roll(sound, -int(np.argmin(np.abs(sound) + np.abs(np.roll(sound, 1)))))


def chime(notes, apart, partials, fall, length):
    sound = np.zeros(int(length * RATE))
    for i, pitch in enumerate(notes):
        add(sound, fade(bar(length, pitch, partials, fall), 0.002, 0), i * apart, 0.9 ** i)
    both = np.stack([sound, sound], axis=1) + 0.25 * room(sound, 0.9)
    return fade(both.mean(axis=1), 0.001, length / 4)


# Steps are mixed at random, so their grounds are near each other: stone, gravel, wood.
EFFECTS = {
    "Audio/foot1.ogg": (lambda: step(95, (300, 2200), 0, 1), -31),
    "Audio/foot2.ogg": (lambda: step(85, (500, 3600), 16, 2), -31),
    "Audio/foot3.ogg": (lambda: step(130, (220, 1500), 0, 3), -31),
    "Audio/jump.ogg": (jump, -26),
    "Audio/select.ogg": (lambda: fade(bar(0.14, 880, WOOD, 0.022), 0.003, 0.05), -27),
    "Audio/swimmingunderwater.ogg": (under_water, -32),
    "Audio/notice.ogg": (lambda: chime((784, 1175), 0.11, GLASS, 0.22, 1.2), -24),
    "Audio/message.ogg": (lambda: chime((988,), 0, WOOD, 0.09, 0.5), -25),
    "music/bell.mp3": (lambda: chime((523.25,), 0, BRONZE, 0.9, 3.5), -22),
    "music/engine.mp3": (engine, -25),
}
EFFECTS.update({f"Audio/swimming_{i}.ogg": (lambda i=i: stroke(10 + i), -28) for i in range(1, 5)})
