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


def hoofs(length, beats, seed):
    """Round and round: each beat is (second, pitch, strength)."""
    chance = np.random.default_rng(seed)
    sound = np.zeros(int((length + 0.3) * RATE))
    for at, pitch, gain in beats:
        add(sound, thump(0.2, pitch * 1.6, pitch, 0.03), at, gain)
        add(sound, bar(0.1, pitch * 5 * chance.uniform(0.97, 1.03), WOOD, 0.012), at, 0.35 * gain)
        scuff = shape(noise(0.14, (seed, int(at * 1000))), passes(500, 2600))
        add(sound, scuff / np.abs(scuff).max() * np.exp(-seconds(0.14) / 0.03), at + 0.01, 0.2 * gain)
    end = int(length * RATE)
    sound[: len(sound) - end] += sound[end:]  # what still sounds goes on at the start
    return shape(sound[:end], passes(80, 5000, 1))


def snort():
    """A horse that is glad to see one."""
    t = seconds(0.7)
    flutter = 0.55 + 0.45 * np.sin(2 * np.pi * np.cumsum(26 - 14 * t) / RATE)
    air = shape(noise(0.7, 77), passes(160, 1500))
    lips = np.sin(2 * np.pi * np.cumsum(105 - 50 * t) / RATE)
    sound = (air / air.std() * 0.6 + 0.5 * lips) * flutter * np.exp(-t / 0.2) * (1 - np.exp(-t / 0.03))
    return fade(sound, 0.005, 0.15)


def swish():
    """A rod goes through the air, and its line runs out."""
    t = seconds(0.7)
    air = shape(noise(0.7, 51), passes(900, 5200))
    sound = air / air.std() * np.exp(-((t - 0.12) / 0.055) ** 2)
    line = shape(noise(0.7, 52), passes(2600, 7000))
    sound += 0.22 * line / line.std() * np.exp(-t / 0.25) * (t > 0.14) * (0.7 + 0.3 * np.sin(2 * np.pi * 38 * t))
    return fade(sound, 0.01, 0.2)


def plop():
    """Something small falls into water."""
    sound = np.zeros(int(0.8 * RATE))
    splash = shape(noise(0.35, 53), passes(700, 4200))
    add(sound, splash / np.abs(splash).max() * np.exp(-seconds(0.35) / 0.05), 0, 0.45)
    add(sound, bubble(420, 0.12), 0.03, 1.4)
    for i, pitch in enumerate((700, 940, 1250)):
        add(sound, bubble(pitch, 0.05), 0.2 + 0.09 * i, 0.6 - 0.12 * i)
    return fade(sound, 0.002, 0.2)


def ratchet(length=2.6):
    """A reel turns."""
    sound = np.zeros(int((length + 0.1) * RATE))
    at, i = 0.0, 0
    while at < length:
        add(sound, bar(0.04, 2100 + 160 * (i % 3), WOOD, 0.004), at, 0.8 + 0.2 * (i % 2))
        at, i = at + 0.045 + 0.012 * np.sin(2 * np.pi * at / 0.4), i + 1
    return fade(sound, 0.002, 0.1)


def burst():
    """A firework high above: a thump, and then it crackles."""
    sound = np.zeros(int(2.4 * RATE))
    add(sound, thump(0.9, 170, 46, 0.2), 0, 1.0)
    roar = shape(noise(1.2, 54), passes(120, 1500))
    add(sound, roar / np.abs(roar).max() * np.exp(-seconds(1.2) / 0.22), 0.004, 0.6)
    chance = np.random.default_rng(55)
    for _ in range(130):
        crack = shape(noise(0.02, int(chance.integers(1000, 9999))), passes(1500, 8000))
        crack = crack / np.abs(crack).max() * np.exp(-seconds(0.02) / 0.003)
        add(sound, crack, 0.35 + chance.beta(1.3, 2.2) * 1.8, chance.uniform(0.05, 0.3))
    return fade(sound, 0.001, 0.4)


def bounce():
    """A ball on a hard ground."""
    sound = thump(0.3, 190, 92, 0.05) + 0.25 * np.pad(bar(0.12, 410, WOOD, 0.02), (0, int(0.18 * RATE)))[: int(0.3 * RATE)]
    return fade(shape(sound, passes(70, 3000)), 0.001, 0.08)


def basket():
    """Through the net, and well done."""
    sound = np.zeros(int(1.4 * RATE))
    t = seconds(0.3)
    net = shape(noise(0.3, 91), passes(1500, 7000))
    add(sound, net / net.std() * 0.14 * np.sin(np.pi * t / 0.3) ** 2, 0, 1)
    for i, pitch in enumerate((659, 784, 1047)):
        add(sound, bar(0.8, pitch, GLASS, 0.16), 0.16 + 0.09 * i, 0.35)
    return fade(sound, 0.002, 0.3)


def glide():
    """A board on snow, round and round."""
    length = 3
    t = seconds(length)
    snow = shape(noise(length, 55), passes(300, 3200, 1))
    wave = 1 + 0.18 * np.sin(2 * np.pi * t / length * 2) + 0.1 * np.sin(2 * np.pi * t / length * 5 + 1)
    return snow / snow.std() * wave


# Steps are mixed at random, so their grounds are near each other: stone, gravel, wood.
def foam_shot():
    """A spring lets go, and a puff of air."""
    sound = np.zeros(int(0.22 * RATE))
    t = seconds(0.2)
    pitch = 210 + 420 * np.exp(-t / 0.018)
    add(sound, np.sin(2 * np.pi * np.cumsum(pitch) / RATE) * np.exp(-t / 0.03), 0.002, 0.8)
    air = shape(noise(0.2, 41), passes(700, 3200))
    add(sound, air / np.abs(air).max() * np.exp(-t / 0.025), 0.004, 0.45)
    return fade(sound, 0.002, 0.05)


def foam_hit():
    """Foam on a wall, and it sticks."""
    sound = np.zeros(int(0.18 * RATE))
    add(sound, thump(0.15, 420, 170, 0.022), 0.002, 0.8)
    add(sound, bubble(700, 0.05), 0.02, 0.35)
    return fade(sound, 0.002, 0.04)


EFFECTS = {
    "Audio/foot1.ogg": (lambda: step(95, (300, 2200), 0, 1), -31),
    "Audio/foot2.ogg": (lambda: step(85, (500, 3600), 16, 2), -31),
    "Audio/foot3.ogg": (lambda: step(130, (220, 1500), 0, 3), -31),
    "Audio/jump.ogg": (jump, -26),
    "Audio/select.ogg": (lambda: fade(bar(0.14, 880, WOOD, 0.022), 0.003, 0.05), -27),
    "Audio/swimmingunderwater.ogg": (under_water, -32),
    "Audio/notice.ogg": (lambda: chime((784, 1175), 0.11, GLASS, 0.22, 1.2), -24),
    "Audio/message.ogg": (lambda: chime((988,), 0, WOOD, 0.09, 0.5), -25),
    "Audio/cast.ogg": (swish, -27),
    "Audio/plop.ogg": (plop, -25),
    "Audio/bite.ogg": (lambda: chime((1319, 1319, 1568), 0.09, GLASS, 0.12, 0.8), -24),
    "Audio/reel.ogg": (ratchet, -29),
    "Audio/catch.ogg": (lambda: chime((523, 659, 784, 1047), 0.1, GLASS, 0.3, 1.4), -23),
    "Audio/firework.ogg": (burst, -20),
    "Audio/bounce.ogg": (bounce, -27),
    "Audio/basket.ogg": (basket, -25),
    "Audio/glide.ogg": (glide, -33),
    "music/bell.mp3": (lambda: chime((523.25,), 0, BRONZE, 0.9, 3.5), -22),
    "music/engine.mp3": (engine, -25),
    "music/hoofs_trot.mp3": (lambda: hoofs(0.6, ((0, 120, 1), (0.3, 132, 0.9)), 5), -26),
    "music/hoofs_gallop.mp3": (lambda: hoofs(
        0.48, ((0, 112, 0.8), (0.05, 124, 0.7), (0.2, 118, 1), (0.26, 134, 0.9)), 6), -25),
    "music/snort.mp3": (snort, -27),
    "music/dart_shot.mp3": (foam_shot, -25),
    "music/dart_hit.mp3": (foam_hit, -27),
}
EFFECTS.update({f"Audio/swimming_{i}.ogg": (lambda i=i: stroke(10 + i), -28) for i in range(1, 5)})
