"""A voice that sings syllables: a tone like that of vocal cords, coloured by the shape of a mouth.

A syllable is written in sounds, "L AE N": see VOWELS, GLIDES and the consonants below."""
import numpy as np
from studio import RATE, noise

STEP = 240  # the mouth moves in steps of 5 ms

# Where the mouth resonates, in Hz.
VOWELS = {
    "IY": (310, 2790, 3310), "IH": (430, 2480, 3070), "EH": (610, 2330, 2990),
    "AE": (820, 2050, 2850), "AA": (850, 1220, 2810), "AO": (590, 920, 2710),
    "UH": (470, 1160, 2680), "UW": (370, 950, 2670), "AH": (740, 1400, 2780),
    "ER": (500, 1640, 1960)}
GLIDES = {"AY": ("AA", "IY"), "EY": ("EH", "IY"), "OW": ("AO", "UW"), "AW": ("AA", "UW"),
          "OY": ("AO", "IY")}

# Resonances, how much tone there is, and how much hiss from where to where.
SOFT = {
    "M": ((260, 1100, 2400), 0.4, 0, 0, 0), "N": ((260, 1600, 2700), 0.4, 0, 0, 0),
    "NG": ((270, 1900, 2800), 0.4, 0, 0, 0), "L": ((370, 1150, 2900), 0.6, 0, 0, 0),
    "R": ((360, 1200, 1650), 0.6, 0, 0, 0), "W": ((320, 700, 2400), 0.6, 0, 0, 0),
    "Y": ((300, 2500, 3200), 0.6, 0, 0, 0), "V": ((300, 1100, 2500), 0.35, 0.05, 1500, 7000),
    "Z": ((300, 1700, 2700), 0.3, 0.16, 4800, 9000), "DH": ((300, 1500, 2700), 0.4, 0.04, 1500, 7000),
    "F": (None, 0, 0.07, 1500, 8000), "TH": (None, 0, 0.06, 1800, 8000),
    "S": (None, 0, 0.22, 5000, 9500), "SH": (None, 0, 0.22, 2600, 6500),
    "HH": (None, 0, 0.07, 700, 3500)}
# A short stop, then a puff.
HARD = {"P": (0, 0.16, 500, 2500), "T": (0, 0.2, 3200, 8000), "K": (0, 0.18, 1400, 3500),
        "B": (0.12, 0.05, 400, 1800), "D": (0.12, 0.07, 2500, 6000), "G": (0.12, 0.07, 1200, 3000),
        "CH": (0, 0.24, 2600, 6500), "JH": (0.12, 0.16, 2600, 6500)}

CONSONANT = 0.09  # seconds, where there is time


def split(sounds):
    """What comes before the vowel, the vowel, and what comes after."""
    sounds = sounds.split()
    vowel = next(k for k, sound in enumerate(sounds) if sound in VOWELS or sound in GLIDES)
    return sounds[:vowel], sounds[vowel], sounds[vowel + 1:]


def smooth(values, seconds):
    """Evens out what the steps do in that time."""
    width = max(int(seconds * RATE / STEP), 1) | 1
    window = np.hanning(width + 2)[1:-1]
    padded = np.pad(values, (width // 2, width // 2), mode="edge")
    return np.convolve(padded, window / window.sum(), mode="valid")


def sing(notes, length, seed=0):
    """Notes are (start, end, pitch, sounds), pitches as in MIDI. The vowel begins with its note, what
    comes before it a little earlier."""
    steps = int(length * RATE / STEP) + 2
    mouth = np.tile(np.array(VOWELS["AH"], float), (steps, 1))
    tone, hiss = np.zeros(steps), np.zeros(steps)
    low, high = np.full(steps, 1000.0), np.full(steps, 6000.0)
    pitch, shake = np.zeros(steps), np.zeros(steps)

    def part(start, end):
        return slice(max(int(round(start * RATE / STEP)), 0), max(int(round(end * RATE / STEP)), 0))

    def consonant(sound, start, end, loud):
        where = part(start, end)
        if sound in HARD:
            voiced, puff, below, above = HARD[sound]
            tone[where] = voiced
            middle = end - (0.045 if sound in ("CH", "JH") else 0.02)
            where = part(middle, end)
            hiss[where] = puff * loud
        else:
            resonances, voiced, rush, below, above = SOFT[sound]
            tone[where] = voiced
            hiss[where] = rush * loud
            if resonances:
                mouth[where] = resonances
        if below:
            low[where], high[where] = below, above

    # A syllable begins in time for its vowel, but leaves the one before more than half of its note.
    syllables = [split(sounds) for _, _, _, sounds in notes]
    begins = []
    for i, (start, _, _, _) in enumerate(notes):
        room = start - notes[i - 1][1] + 0.45 * (notes[i - 1][1] - notes[i - 1][0]) if i else start
        begins.append(start - min(CONSONANT * len(syllables[i][0]), room))

    for i, (start, end, note, _) in enumerate(notes):
        before, vowel, after = syllables[i]
        end = min([end] + begins[i + 1:i + 2])
        pitch[part(start - 0.05, length)] = note
        for k, sound in enumerate(before):
            each = (start - begins[i]) / len(before)
            consonant(sound, begins[i] + k * each, begins[i] + (k + 1) * each, 1)
        each = min(0.8 * CONSONANT, 0.4 * (end - start) / max(len(after), 1))
        close = end - each * len(after)
        for k, sound in enumerate(after):
            consonant(sound, close + k * each, close + (k + 1) * each, 0.7)
        where = part(start, close)
        count = where.stop - where.start
        first, second = GLIDES.get(vowel, (vowel, vowel))
        mouth[where] = VOWELS[first]
        mouth[part(close - min(0.16, 0.45 * (close - start)), close)] = VOWELS[second]
        tone[where] = 1 - 0.25 * np.linspace(0, 1, count) ** 2
        shake[where] = np.clip((np.arange(count) * STEP / RATE - 0.28) / 0.4, 0, 1)
    pitch[pitch == 0] = notes[0][2]

    chance = np.random.default_rng((seed, 1))
    time = np.arange(steps) * STEP / RATE
    drift = smooth(chance.standard_normal(steps), 0.25) * 0.35
    speed = 5.3 + 0.3 * np.sin(2 * np.pi * 0.21 * time + seed)
    wave = np.sin(2 * np.pi * np.cumsum(speed) * STEP / RATE)
    pitch = smooth(pitch, 0.07) + drift + 0.28 * smooth(shake, 0.1) * wave
    f0 = 440 * 2 ** ((pitch - 69) / 12)
    mouth = np.stack([smooth(mouth[:, k], 0.09) for k in range(3)], axis=1)
    mouth[:, 0] = np.maximum(mouth[:, 0], f0 * 1.08)  # singers open up for high notes
    tone = smooth(tone, 0.045) * (1 + 0.05 * wave * shake)
    return voiced(f0, mouth, tone, length) + breath(low, high, smooth(hiss, 0.015), mouth, tone, length,
                                                   seed)


def through(frequency, mouth):
    """How strongly a tone leaves the mouth, for each step."""
    gain = 1.0
    resonances = [(mouth[:, k], width) for k, width in enumerate((90, 130, 190))]
    for centre, width in resonances + [(4200, 300), (5200, 400)]:
        gain = gain * centre ** 2 / np.sqrt((frequency ** 2 - centre ** 2) ** 2 +
                                            (width * frequency) ** 2)
    return gain


def voiced(f0, mouth, tone, length):
    partials = range(1, 36)
    levels = []
    for k in partials:
        frequency = k * f0
        fades = np.clip((9500 - frequency) / 2000, 0, 1)
        levels.append(through(frequency, mouth) * k ** -0.85 * fades)
    levels = np.array(levels)
    levels *= tone / np.sqrt((levels ** 2).sum(axis=0)) ** 0.9  # vowels are about equally loud
    count = int(length * RATE)
    at, steps = np.arange(count), np.arange(len(f0)) * STEP
    phase = 2 * np.pi * np.cumsum(np.interp(at, steps, f0)) / RATE
    sound = np.zeros(count)
    for k, level in zip(partials, levels):
        sound += np.interp(at, steps, level) * np.sin(k * phase + 0.35 * k * k / 6)
    return sound


def breath(low, high, hiss, mouth, tone, length, seed):
    """Hiss, and the air in every tone."""
    size, hop = 512, STEP
    count = int(length * RATE)
    air = np.pad(noise(length, (seed, 2)), (size, size))
    frames = min(len(low), (count + size) // hop)
    starts = np.arange(frames) * hop + size - size // 2
    window = np.hanning(size)
    spectrum = np.fft.rfft(air[starts[:, None] + np.arange(size)] * window, axis=1)
    f = np.fft.rfftfreq(size, 1 / RATE)[None, :] + 1
    rush = 2.5 * hiss[:frames, None] / np.sqrt((1 + (low[:frames, None] / f) ** 6) *
                                         (1 + (f / high[:frames, None]) ** 6))
    upper = np.minimum(through(f[0][:, None] * np.ones(frames), mouth[:frames]), 4).T
    colour = upper * (f > 900) * tone[:frames, None] * 0.006
    pieces = np.fft.irfft(spectrum * (rush + colour), size, axis=1) * window
    sound = np.zeros(len(air) + size)
    for start, piece in zip(starts, pieces):
        sound[start:start + size] += piece
    return sound[size:size + count] * 0.9
