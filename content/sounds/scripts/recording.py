"""Makes a song's files out of songs.py: sung, the band alone, and its timed words."""
import json
import os
import re
import numpy as np
import band
from songs import SINGER, SOUNDS
from studio import HERE, RATE, add, fade, loudness, pan, passes, room, save, shape
from voice import sing

STEPS = {"C": 0, "D": 2, "E": 4, "F": 5, "G": 7, "A": 9, "B": 11}


def pitch_class(name):
    return (STEPS[name[0]] + name.count("#") - name.count("b")) % 12


def pitch(name):
    return 12 * (int(name[-1]) + 1) + pitch_class(name[:-1])


def chord(name):
    """Its root, and all tones as pitch classes."""
    root = pitch_class(re.match("[A-G][#b]?", name)[0])
    third = 3 if "m" in name else 4
    return root, [root, (root + third) % 12, (root + 7) % 12] + [(root + 10) % 12] * name.endswith("7")


def between(classes, low):
    """The tones of a chord from that pitch on, within an octave."""
    return sorted(low + (c - low) % 12 for c in classes)


def syllables(text):
    """(as written, as it sounds)"""
    found = []
    for word in text.split():
        parts = word.split("-")
        sounds = SOUNDS[re.sub("[^a-z]", "", word.lower())]
        assert len(parts) == len(sounds), word
        parts[-1] += " "
        found += zip(parts, sounds)
    found[-1] = (found[-1][0].rstrip(), found[-1][1])
    return found


class Recording:
    def __init__(self, song):
        self.song = song
        self.beat = 60 / song.tempo
        self.bar = song.beats * self.beat
        sung = [bar.split() for bar in re.split("[|/]", song.chords)]
        assert len(sung) == song.bars * len(song.lines)
        # The last line before the refrain leads in and out.
        self.refrain = len(song.lines) // 2
        lead = sung[(self.refrain - 1) * song.bars:self.refrain * song.bars]
        self.chords = lead + sung + lead
        self.length = len(self.chords) * self.bar + 2.2
        self.lines = []  # of (start, end, pitch, sounds, text)
        for i, (text, notes) in enumerate(song.lines):
            at = (i + 1) * song.bars * self.bar
            line = []
            words = syllables(text)
            notes = [note.split(":") for note in notes.split()]
            assert len(words) == len(notes), text
            for (word, sounds), (name, beats) in zip(words, notes):
                end = at + float(beats) * self.beat
                line.append((at, end, pitch(name), sounds, word))
                at = end
            assert at <= (i + 2) * song.bars * self.bar + 1e-6, text
            self.lines.append(line)

    # -- The band ---------------------------------------------------------------------------------

    def play(self):
        count = int(self.length * RATE)
        self.dry, self.wet = np.zeros((count, 2)), np.zeros((count, 2))
        self.chance = np.random.default_rng(len(self.song.name))
        for i, names in enumerate(self.chords):
            part = self.bar / len(names)
            ending = i == len(self.chords) - 1
            for j, name in enumerate(names):
                line = i // self.song.bars
                self.leads_in = line == 0
                full = self.refrain < line <= len(self.lines)
                getattr(self, self.song.band)(i * self.bar + j * part, part, *chord(name), full, ending)
        last = self.lines[self.refrain - 1]
        for start in (0, (len(self.lines) + 1) * self.song.bars * self.bar):
            for at, end, note, _, _ in last:
                self.add(band.bells(note + 12, end - at), start + at - last[0][0], 0.2, 0.25, 0.5)
        return shape(self.dry + room(self.wet, 1.6, 3500), passes(35, 12000, 1))

    def add(self, sound, at, gain, place=0.0, echo=0.25):
        at += self.chance.uniform(0, 0.006)
        sound = pan(sound * gain * self.chance.uniform(0.88, 1), place)
        add(self.dry, sound, at)
        add(self.wet, sound, at, echo)

    def pad(self, at, length, tones, gain):
        for k, note in enumerate(between(tones, 55)):
            self.add(band.strings(note, length), at, gain, (k - 1) * 0.5, 0.5)

    def evening(self, at, length, root, tones, refrain, ending):
        notes = between(tones, 57)
        notes += [notes[0] + 12]
        if ending:
            for k, note in enumerate(notes):
                self.add(band.piano(note, 3.5), at + 0.05 * k, 0.24, -0.2)
        else:
            order = [0, 1, 2, 3, 2, 1, 2, 1]
            for k in range(round(length / self.beat * 2)):
                self.add(band.piano(notes[order[k % 8]], self.beat), at + k * self.beat / 2,
                         0.24 if k % 2 == 0 else 0.17, -0.25)
        self.add(band.bass(between([root], 38)[0], min(length, 2.2)), at, 0.22, 0, 0.05)
        self.pad(at, length, tones, 0.05 if refrain else 0.03)
        if self.leads_in or ending:
            return
        for k in range(round(length / self.beat)):
            odd = k % 2
            self.add(band.brush() if odd else band.kick(), at + k * self.beat, 0.14 if odd else 0.24, 0.1,
                     0.1)
            if refrain:
                self.add(band.shaker(), at + (k + 0.5) * self.beat, 0.07, 0.4, 0.1)

    def street(self, at, length, root, tones, refrain, ending):
        notes = between(tones, 62)
        notes += [notes[0] + 12]
        beats = round(length / self.beat)
        # Down, down up, up down up; once and for all at the end.
        for half in [0] if ending else [0, 2, 3, 5, 6, 7]:
            up = half % 2
            swing = 0.08 * self.beat * up
            for k, note in enumerate(reversed(notes) if up else notes):
                self.add(band.guitar(note, 3 if ending else 0.5 * self.beat), at + half * self.beat / 2
                         + swing + 0.011 * k, 0.13 if up else 0.19, -0.35, 0.2)
        low = between([root], 36)[0]
        fifth = low + 7 if low < 43 else low - 5
        for k, note in ((0, low), (2, fifth))[:1 if ending else 2]:
            self.add(band.bass(note, 1.6 * self.beat), at + k * self.beat, 0.22, 0, 0.05)
        if refrain:
            self.pad(at, length, tones, 0.035)
        if ending or self.leads_in:
            return
        for k in range(beats):
            self.add(band.brush() if k % 2 else band.kick(), at + k * self.beat, 0.2 if k % 2 else 0.28,
                     0.1, 0.1)
            for half in (0, 1):
                self.add(band.shaker(), at + (k + half * 0.54) * self.beat, 0.1 if half else 0.06, 0.45,
                         0.1)

    def waltz(self, at, length, root, tones, refrain, ending):
        notes = between(tones, 57)
        self.add(band.bass(between([root], 38)[0], 2.4 * self.beat), at, 0.2, 0, 0.05)
        self.add(band.guitar(between([root], 48)[0], 3 if ending else 2 * self.beat), at, 0.26, -0.3)
        for k in () if ending else (1, 2):
            for j, note in enumerate(notes):
                self.add(band.guitar(note, 0.9 * self.beat), at + k * self.beat + 0.009 * j, 0.16, -0.3)
            if not self.leads_in:
                self.add(band.brush(), at + k * self.beat, 0.08, 0.2, 0.1)
        if ending:
            for k, note in enumerate(notes):
                self.add(band.piano(note + 12, 3), at + 0.06 * k, 0.15, 0.3)
        elif refrain:
            top = between(tones, 69)
            for k in range(3):
                self.add(band.piano(top[k % len(top)], self.beat), at + k * self.beat, 0.1, 0.35, 0.4)
        self.pad(at, length, tones, 0.06 if refrain else 0.035)

    # -- The voice --------------------------------------------------------------------------------

    def voice(self):
        notes = [note[:4] for line in self.lines for note in line]
        lead = shape(sing(notes, self.length, 3), passes(140, 9000, 1))
        lead /= np.abs(lead).max()
        track = pan(lead, 0)
        # Two more join in for the refrain, a little beside the beat.
        half = [note[:4] for line in self.lines[self.refrain:] for note in line]
        for seed, place in ((4, -0.6), (5, 0.6)):
            other = shape(sing(half, self.length, seed), passes(200, 6000, 1))
            add(track, pan(other / np.abs(other).max(), place), 0.012 * (seed - 3), 0.22)
        return track + 0.3 * room(track, 1.5, 4500)

    # -- The words --------------------------------------------------------------------------------

    def words(self):
        def ms(seconds):
            return round(seconds * 1000)
        lines = []
        for line in self.lines:
            begin = ms(line[0][0])
            lines.append({
                "begin_time": begin, "duration": ms(line[-1][1]) - begin,
                "content": "".join(note[4] for note in line),
                "words": [{"offset": ms(at) - begin, "duration": ms(end) - ms(at), "word": word}
                          for at, end, _, _, word in line]})
        return {"ti": self.song.name, "ar": SINGER, "lenght": ms(self.length), "lines": lines,
                "pitch": [{"begin_time": ms(at), "duration": ms(end) - ms(at), "value": note}
                          for line in self.lines for at, end, note, _, _ in line]}

    def save(self):
        name = os.path.join(HERE, "music", self.song.name)
        players, singer = fade(self.play(), 0.004, 1.2), self.voice()
        players *= 10 ** ((-23 - loudness(players)) / 20)
        singer *= 10 ** ((-20.5 - loudness(singer)) / 20)
        save(f"music/{self.song.name}.mp3", players + singer, None, 80)
        save(f"music/{self.song.name}-accompaniment.mp3", players, None, 80)
        words = self.words()
        with open(name + ".json", "w") as file:
            json.dump(words, file, indent=1)
            file.write("\n")
        with open(name + ".lrc", "w") as file:
            file.write(f"[ti:{words['ti']}]\n[ar:{words['ar']}]\n")
            for line in words["lines"]:
                minutes, rest = divmod(line["begin_time"], 60000)
                file.write(f"[{minutes:02}:{rest / 1000:05.2f}]{line['content']}\n")
