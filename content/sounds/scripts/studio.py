"""What all sounds are made with: noise, filters, envelopes, a room, and files."""
import os, subprocess, tempfile, wave
import numpy as np

RATE = 48000
HERE = os.path.dirname(os.path.dirname(os.path.abspath(__file__)))


def seconds(length):
    return np.arange(int(round(length * RATE))) / RATE


def noise(length, seed):
    return np.random.default_rng(seed).standard_normal(int(round(length * RATE)))


def shape(sound, curve):
    """Filters: `curve` gives the gain at each frequency. What leaves the end comes in at the start, so
    that loops stay loops."""
    bins = np.fft.rfft(sound, axis=0)
    gain = curve(np.fft.rfftfreq(len(sound), 1 / RATE))
    return np.fft.irfft(bins * (gain if sound.ndim == 1 else gain[:, None]), len(sound), axis=0)


def passes(low, high, steep=2):
    """From low to high, falling off gently beyond."""
    def curve(f):
        f = np.maximum(f, 1)
        return 1 / np.sqrt((1 + (low / f) ** (2 * steep)) * (1 + (f / high) ** (2 * steep)))
    return curve


def fade(sound, start=0.003, end=0.01):
    """Rounds off both ends, so that neither clicks."""
    sound = sound.copy()
    for length, part in ((start, slice(None)), (end, slice(None, None, -1))):
        n = min(int(length * RATE), len(sound))
        rise = 0.5 - 0.5 * np.cos(np.pi * np.arange(n) / max(n, 1))
        ends = sound[part]
        ends[:n] *= rise if sound.ndim == 1 else rise[:, None]
    return sound


def add(track, sound, at, gain=1.0):
    """Puts a sound into a longer one, `at` seconds from its start."""
    start = int(round(at * RATE))
    skip = max(-start, 0)
    part = sound[skip:skip + max(len(track) - max(start, 0), 0)]
    track[start + skip:start + skip + len(part)] += gain * part


def pan(sound, place):
    """To the left (-1) or right (1)."""
    angle = (place + 1) * np.pi / 4
    return np.stack([sound * np.cos(angle), sound * np.sin(angle)], axis=1) * np.sqrt(2)


def room(sound, length, bright=4000, seed=1):
    """What a room gives back of it, left and right."""
    n = int(length * RATE)
    size = 1 << (len(sound) + n - 1).bit_length()
    wet = []
    for side in range(2):
        t = seconds(length)
        echo = noise(length, (seed, side)) * np.exp(-6.9 * t / length) * (1 - np.exp(-t / 0.012))
        echo = shape(echo, passes(220, bright, 1))
        echo /= np.sqrt(np.sum(echo ** 2))
        source = sound if sound.ndim == 1 else sound[:, side]
        wet.append(np.fft.irfft(np.fft.rfft(source, size) * np.fft.rfft(echo, size), size)[:len(sound)])
    return np.stack(wet, axis=1)


def loudness(sound):
    """In dB as ears weigh it, of the parts that aren't silent."""
    def ears(f):
        f2 = np.maximum(f, 1) ** 2
        return 1.2589 * 12194 ** 2 * f2 ** 2 / ((f2 + 20.6 ** 2) * (f2 + 12194 ** 2) * np.sqrt(
            (f2 + 107.7 ** 2) * (f2 + 737.9 ** 2)))
    heard = shape(sound, ears) ** 2
    heard = heard if heard.ndim == 1 else heard.mean(axis=1)
    size = RATE // 20
    blocks = np.add.reduceat(heard, np.arange(0, len(heard), size)) / size
    loud = blocks[blocks > blocks.max() / 100]
    return 10 * np.log10(loud.mean() + 1e-12)


def save(name, sound, loud, quality):
    """Brings it to a loudness, when one is given, keeps its peaks below -1.5 dB, and writes .ogg or
    .mp3."""
    if loud is not None:
        sound = sound * 10 ** ((loud - loudness(sound)) / 20)
    most = 10 ** (-1.5 / 20)
    knee = 0.8 * most  # above it, peaks are bent
    size = np.abs(sound)
    bent = knee + (most - knee) * np.tanh((size - knee) / (most - knee))
    sound = np.sign(sound) * np.where(size > knee, bent, size)
    path = os.path.join(HERE, name)
    os.makedirs(os.path.dirname(path), exist_ok=True)
    with tempfile.TemporaryDirectory() as folder:
        plain = os.path.join(folder, "sound.wav")
        with wave.open(plain, "wb") as file:
            file.setnchannels(1 if sound.ndim == 1 else 2)
            file.setsampwidth(2)
            file.setframerate(RATE)
            file.writeframes(np.round(sound * 32767).astype("<i2").tobytes())
        if name.endswith(".ogg"):
            command = ["oggenc", "-Q", "--serial", "1", "-q", str(quality), "-o", path, plain]
        else:
            command = ["lame", "--quiet", "--noreplaygain", "--abr", str(quality), plain, path]
        subprocess.run(command, check=True)
    print(f"{name:34} {len(sound) / RATE:5.2f} s  peak {20 * np.log10(np.abs(sound).max()):5.1f} dB"
          f"  loudness {loudness(sound):5.1f} dB  {os.path.getsize(path) // 1024} KB")
