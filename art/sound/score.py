"""Scores as text, played through a General MIDI sound font.

A line is notes and their lengths in beats: "A4:1.5 D5:.5 r:1 (D4 F#4 A4):2". Chords have names: "Bm7 G/B".
"""
import random
import re
import struct
import subprocess
import tempfile

from sound import synth

FONT = "/usr/share/sounds/sf2/FluidR3_GM.sf2"  # Debian's fluid-soundfont-gm
STEPS = {"C": 0, "D": 2, "E": 4, "F": 5, "G": 7, "A": 9, "B": 11}
CHORDS = {"": (0, 4, 7), "m": (0, 3, 7), "7": (0, 4, 7, 10), "m7": (0, 3, 7, 10), "maj7": (0, 4, 7, 11),
          "sus4": (0, 5, 7), "sus2": (0, 2, 7), "add9": (0, 4, 7, 14), "dim": (0, 3, 6), "5": (0, 7, 12)}
DRUMS = 9  # the channel of drums; below are the keys of its kit
KICK, RIM, SNARE, CLAP, CLOSED, OPEN, CRASH, TAMBOURINE, SHAKER, LOW_TOM, MIDDLE_TOM, HIGH_TOM = (
    36, 37, 38, 39, 42, 46, 49, 54, 70, 41, 45, 48)
AGOGO_HIGH, AGOGO_LOW, HIGH_BLOCK, LOW_BLOCK, TRIANGLE = 67, 68, 76, 77, 81


def pitch(name):
    """C4 is 60."""
    letter, sign, octave = re.fullmatch(r"([A-G])([#b]?)(-?\d)", name).groups()
    return STEPS[letter] + {"": 0, "#": 1, "b": -1}[sign] + 12 * (int(octave) + 1)


def chord(name):
    """Its notes as steps from C, and its bass."""
    root, sign, kind, bass = re.fullmatch(r"([A-G])([#b]?)([^/]*)(?:/([A-G][#b]?))?", name).groups()
    start = pitch(root + sign + "4") % 12
    return [start + step for step in CHORDS[kind]], pitch((bass or root + sign) + "4") % 12


def voiced(name, around, count=3):
    """The notes of a chord nearest to a pitch, so that chords glide into each other."""
    steps = chord(name)[0]
    near = sorted({n for step in steps for n in range(step % 12, 128, 12)}, key=lambda n: abs(n - around - .1))
    return sorted(near[:count])


def notes(text):
    """A line as (start, end, key), rests left out: "A4:1.5 r:1 (D4 F#4):2"."""
    found, start = [], 0
    for names, length in re.findall(r"(\([^)]*\)|\S+?):(\S+)", text):
        found += [(start, start + float(length), pitch(name)) for name in names.strip("()").split() if name != "r"]
        start += float(length)
    return found


class Score:
    """Collects notes in beats; `play` renders them."""

    def __init__(self, tempo, seed=1):
        self.tempo, self.dice, self.parts, self.notes = tempo, random.Random(seed), {}, []

    def part(self, name, program, volume=100, pan=0, echo=40, key=0):
        """A channel: volume and echo to 127, pan from -64 (left) to 63; `key` moves what is written, in half tones."""
        channel = DRUMS if program is None else [c for c in range(16) if c != DRUMS][
            sum(p["program"] is not None for p in self.parts.values())]
        self.parts[name] = dict(channel=channel, program=program, volume=volume, pan=pan, echo=echo, key=key)

    def note(self, part, start, length, key, velocity=90, tight=False):
        """A little early or late, a little louder or softer, as people play."""
        late = 0 if tight else self.dice.gauss(0, .006) * self.tempo / 60
        velocity = max(1, min(127, round(velocity + (0 if tight else self.dice.gauss(0, 4)))))
        key += self.parts[part]["key"]
        self.notes.append((part, max(0, start + late), length, key, velocity))

    def line(self, part, start, text, velocity=90, held=.92, accent=8):
        """Writes a melody from the beat `start`; the first beat of a bar is stressed."""
        for begin, end, key in notes(text):
            at = start + begin
            self.note(part, at, (end - begin) * held, key, velocity + accent * (at % 4 == 0))

    def pattern(self, part, start, steps, key, velocity=90, length=.2):
        """Sixteenths of a bar as text: X loud, x, o soft, . nothing."""
        for i, step in enumerate(steps.replace(" ", "")):
            if step in "Xxo":
                self.note(part, start + i / 4, length, key, velocity * {"X": 1.15, "x": 1, "o": .62}[step])

    def midi(self):
        """The score as a file, all in one track."""
        ticks, events = 480, []
        for part in self.parts.values():
            c = part["channel"]
            if part["program"] is not None:
                events.append((0, 0, bytes((0xC0 | c, part["program"]))))
            for control, value in ((7, part["volume"]), (10, part["pan"] + 64), (91, part["echo"])):
                events.append((0, 1, bytes((0xB0 | c, control, value))))
        for name, start, length, key, velocity in self.notes:
            c = self.parts[name]["channel"]
            events.append((round(start * ticks), 3, bytes((0x90 | c, key, velocity))))
            events.append((round((start + length) * ticks), 2, bytes((0x80 | c, key, 0))))
        track, now = b"\0\xff\x51\x03" + round(60e6 / self.tempo).to_bytes(3, "big"), 0
        for at, _, event in sorted(events):
            wait, now = at - now, at
            size = [wait & 127]
            while wait := wait >> 7:
                size.insert(0, wait & 127 | 128)
            track += bytes(size) + event
        track += b"\0\xff\x2f\0"
        return b"MThd" + struct.pack(">IHHH", 6, 0, 1, ticks) + b"MTrk" + struct.pack(">I", len(track)) + track

    def play(self, room=.6):
        """The rendered wave, stereo."""
        with tempfile.TemporaryDirectory() as folder:
            with open(f"{folder}/score.mid", "wb") as file:
                file.write(self.midi())
            subprocess.run(["fluidsynth", "-ni", "-q", "-r", str(synth.RATE), "-g", ".35", "-O", "float", "-C", "0",
                            "-o", f"synth.reverb.room-size={room}", "-o", "synth.reverb.level=.7",
                            "-o", "synth.polyphony=512", "-F", f"{folder}/score.wav", FONT, f"{folder}/score.mid"],
                           check=True, stdout=subprocess.DEVNULL)
            return synth.read(f"{folder}/score.wav")
