"""The music, written here and played by a sound font: python -m sound.music [name ...]."""
import sys

import numpy as np

from sound import synth
from sound.band import CHARGE, CRASHED, FULL, LIGHT, SNEAK, arpeggio, bass, groove, off_beats, pad, strum
from sound.score import HIGH_TOM, LOW_TOM, MIDDLE_TOM, SNARE, Score

LOUDNESS = -16  # dB


def mastered(wave, loudness=LOUDNESS):
    """Clear in the depths, a little air, steady, as loud as everything else."""
    wave = np.array([synth.band(channel, 36, 17000, 2) + .3 * synth.band(channel, 1800, 9000, 1) for channel in wave])
    level = np.sqrt(synth.averaged(np.pad((wave ** 2).mean(0), 4096, mode="edge"), 8193)) + 1e-6
    wave = wave / (level / np.median(level)) ** .25  # quiet and loud come a little closer
    for _ in range(3):  # the limiter costs a little loudness
        wave = synth.limited(wave * 10 ** ((loudness - synth.loudness(wave)) / 20))
    return wave


def looped(write, tempo, beats, loudness=LOUDNESS):
    """Cut out of its second time, so that what still sounds at the end sounds at the beginning."""
    score = Score(tempo)
    write(score, 0)
    write(score, beats)
    length, whole = round(beats * 60 / tempo * synth.RATE), score.play()
    once, blend = whole[:, length:length * 2].copy(), np.linspace(0, 1, 2000)
    once[:, -2000:] += (whole[:, length - 2000:length] - once[:, -2000:]) * blend  # ends as what comes before it
    around = np.pad(once, ((0, 0), (synth.RATE, synth.RATE)), mode="wrap")
    return mastered(around, loudness)[:, synth.RATE:-synth.RATE]


THEME = ("A4:1.5 D5:.5 E5:.5 F#5:1 D5:.5  F#5:1.5 E5:.5 D5:1 B4:1  B4:1.5 D5:.5 E5:.5 F#5:1 D5:.5  E5:3 A4:.5 B4:.5 "
         "A4:1.5 D5:.5 E5:.5 F#5:1 A5:.5  A5:1.5 F#5:.5 E5:1 C#5:1  B4:.5 D5:.5 G5:1 F#5:.5 E5:1 C#5:.5  D5:3 r:1")
BELOW = ("F#4:1.5 A4:.5 C#5:.5 D5:1 A4:.5  D5:1.5 C#5:.5 B4:1 F#4:1  G4:1.5 B4:.5 C#5:.5 D5:1 B4:.5  C#5:3 r:1 "
         "F#4:1.5 A4:.5 C#5:.5 D5:1 F#5:.5  F#5:1.5 C#5:.5 C#5:1 A4:1  G4:.5 B4:.5 D5:1 D5:.5 C#5:1 A4:.5  A4:3 r:1")
THEME_CHORDS = "D | Bm7 | G | A | D | F#m | G A | D"
BRIDGE = ("G5:1.5 F#5:.5 G5:1 B5:1  A5:1.5 G5:.5 E5:2  F#5:1.5 E5:.5 F#5:1 A5:1  F#5:1.5 E5:.5 D5:2 "
          "E5:1 F#5:1 G5:1 B5:1  A5:2 F#5:1 D5:1  D5:1 F5:1 Bb5:1.5 A5:.5  G5:2 A5:2")
BRIDGE_CHORDS = "G | A | F#m | Bm | Em | D/F# | Bb | C A7"
HORNS = "A3:2 D4:2  F#4:2 D4:2  B3:2 D4:2  E4:4  F#4:4  E4:2 C#4:2  D4:2 E4:2  F#4:4"
VAMP = "D | G/D | D | A7"


def menu(score, at):
    """A sunny morning above the clouds: vamp, theme, theme, bridge, theme, vamp."""
    if not score.parts:
        for name, program, volume, pan, echo in (
                ("ocarina", 79, 86, -6, 70), ("bells", 9, 112, 26, 80), ("marimba", 12, 104, 22, 50),
                ("flute", 73, 78, 14, 70), ("guitar", 24, 104, -34, 36), ("ukulele", 24, 88, 40, 40),
                ("pizzicato", 45, 90, 10, 60), ("strings", 48, 84, 0, 84), ("horns", 60, 70, -24, 80),
                ("harp", 46, 84, 30, 70), ("bass", 32, 98, 0, 16), ("drums", None, 108, 0, 34)):
            score.part(name, program, volume, pan, echo)
    theme, again, bridge, last, end = at + 16, at + 48, at + 80, at + 112, at + 144

    for start in (at, end):
        arpeggio(score, "marimba", start, VAMP, 74, 66)
        strum(score, "guitar", start, VAMP, velocity=60)
        bass(score, "bass", start, VAMP, ((0, 1.5, 0), (2.5, .4, 0), (3, .8, 7)), 84)
    score.line("bells", at + 8, "A5:.5 D6:.5 F#6:1 r:2 E6:.5 C#6:.5 A5:1", 66)
    score.line("harp", end + 8, "D4:.25 F#4:.25 A4:.25 D5:.25 F#5:.25 A5:.25 D6:.25 F#6:1.25", 70)
    groove(score, "drums", at, 4, LIGHT, 78)

    for start, full in ((theme, False), (again, True), (last, True)):
        score.line("ocarina", start, THEME, 88)
        score.line("marimba", start, THEME, 70 if full else 78, held=.5)
        strum(score, "guitar", start, THEME_CHORDS, velocity=68)
        bass(score, "bass", start, THEME_CHORDS)
        off_beats(score, "pizzicato", start, THEME_CHORDS, 64, 58)
        groove(score, "drums", start, 8, FULL if full else LIGHT, 98 if full else 88)
        if full:
            score.line("flute", start, BELOW, 70)
            strum(score, "ukulele", start, THEME_CHORDS, 74, 64)
            pad(score, "strings", start, THEME_CHORDS, 62, 54)
    for start in (again, last):
        groove(score, "drums", start, 1, CRASHED, 62)
    score.line("bells", last, THEME, 66)
    score.line("horns", last, HORNS, 68)

    score.line("strings", bridge, BRIDGE, 88, held=1)
    score.line("flute", bridge, BRIDGE, 74)
    score.line("horns", bridge, "D4:4 C#4:4 A3:4 B3:4 B3:4 D4:4 Bb3:4 C4:2 C#4:2", 66, held=1)
    arpeggio(score, "harp", bridge, BRIDGE_CHORDS, 67, 66)
    strum(score, "guitar", bridge, BRIDGE_CHORDS, velocity=62)
    off_beats(score, "pizzicato", bridge, BRIDGE_CHORDS, 64, 52)
    bass(score, "bass", bridge, BRIDGE_CHORDS, ((0, 1.8, 0), (2, 1.3, 7), (3.5, .4, 0)))
    groove(score, "drums", bridge, 7, LIGHT, 90)
    for i, drum in enumerate((HIGH_TOM, HIGH_TOM, MIDDLE_TOM, MIDDLE_TOM, LOW_TOM, LOW_TOM, SNARE, SNARE)):
        score.note("drums", bridge + 30 + i / 4, .2, drum, 62 + i * 4)


BATTLE_TUNE = ("D5:.75 D5:.25 F5:.5 D5:.5 A5:1.5 G5:.5  F5:.75 F5:.25 G5:.5 F5:.5 D5:2  "
               "E5:.75 E5:.25 G5:.5 E5:.5 C5:1.5 D5:.5  E5:1 C#5:.5 E5:.5 A4:2  "
               "D5:.75 D5:.25 F5:.5 D5:.5 A5:1.5 Bb5:.5  Bb5:.75 A5:.25 G5:.5 F5:.5 D5:2  "
               "Bb4:.75 D5:.25 G5:.5 Bb5:.5 A5:1 G5:1  A5:2.5 r:1.5")
BATTLE_ANSWER = ("C5:1 F5:1 A5:1.5 G5:.5  G5:1 E5:1 C5:2  D5:1 G5:1 Bb5:1.5 A5:.5  A5:1 F5:1 D5:2  "
                 "F5:1 Bb5:1 D6:1.5 C6:.5  C6:1 A5:1 F5:2  G5:.5 A5:.5 Bb5:1 A5:.5 G5:.5 F5:1  E5:2 A5:2")
BATTLE_RISE = ("D5:1.5 F5:1.5 Bb5:1  G5:1.5 A5:.5 G5:1 E5:1  F5:.5 E5:.5 D5:1 A4:2  r:1 D5:.5 E5:.5 F5:1 G5:1  "
               "F5:1.5 D5:1.5 Bb5:1  C6:1.5 Bb5:.5 G5:2  A5:3 G5:1  A5:4")
TUNE = "Dm | Bb | C | A | Dm | Bb | Gm | A", BATTLE_TUNE
ANSWER = "F | C | Gm | Dm | Bb | F | Gm | A", BATTLE_ANSWER
RISE = "Bb | C | Dm | Dm | Bb | C | A | A7", BATTLE_RISE
BATTLE = TUNE, ANSWER, TUNE, RISE, ANSWER, TUNE
HEARTBEAT = (0, .4, 0), (.75, .2, 0), (1.5, .4, 0), (2, .4, 0), (2.75, .2, 7), (3.5, .4, 12)
GALLOP = tuple((i / 2 + more, .22, 12 if i % 4 == 3 else 0) for i in range(8) for more in (0, .25))


def battle(tense):
    """Two layers of one piece, bar by bar alike, so that the game can fade from one into the other at any time."""
    def write(score, at):
        if not score.parts:
            for name, program, volume, pan, echo in (
                    ("pizzicato", 45, 108, 18, 50), ("marimba", 12, 96, -26, 40), ("flute", 73, 84, 10, 64),
                    ("low strings", 48, 100, -8, 60), ("violins", 48, 86, 24, 70), ("trumpets", 61, 88, -14, 64),
                    ("horns", 60, 92, -28, 76), ("timpani", 47, 112, 0, 60), ("bass", 33, 108, 0, 12),
                    ("choir", 52, 72, 0, 90), ("bells", 9, 100, 34, 70), ("drums", None, 112, 0, 36)):
                score.part(name, program, volume, pan, echo)
        for i, (chords, tune) in enumerate(BATTLE):
            start, plucked = at + 32 * i, tune is BATTLE_TUNE
            arpeggio(score, "marimba", start, chords, 65, 70, (0, 2, 1, 3, 2, 1, 3, 2))
            if not tense:
                score.line("pizzicato" if plucked else "flute", start, tune, 84, held=.5 if plucked else .8)
                if i > 1:
                    score.line("bells", start, tune, 62)
                off_beats(score, "pizzicato", start, chords, 62, 52)
                bass(score, "bass", start, chords, HEARTBEAT, 88)
                groove(score, "drums", start, 8, SNEAK, 88)
                continue
            score.line("trumpets", start, tune, 92, held=.85)
            score.line("horns", start, tune, 88, held=.85)
            arpeggio(score, "violins", start, chords, 76, 84, (0, 1, 2, 1), .25)
            bass(score, "low strings", start, chords, GALLOP, 88)
            bass(score, "bass", start, chords, HEARTBEAT, 100)
            pad(score, "choir", start, chords, 66, 70)
            groove(score, "drums", start, 8, CHARGE, 72)
            groove(score, "drums", start, 1, CRASHED, 88)
            bass(score, "timpani", start, chords, ((0, .5, 12), (3, .4, 12), (3.5, .4, 12)), 96)
    return write


def splash():
    """The falling light, then the first notes of the theme."""
    score = Score(112.5)
    for name, program, volume, pan, echo in (("bells", 9, 110, 14, 90), ("harp", 46, 100, -14, 80),
                                             ("strings", 48, 96, 0, 90), ("horns", 60, 92, -20, 90),
                                             ("ocarina", 79, 90, 0, 80), ("timpani", 47, 110, 0, 70),
                                             ("bass", 32, 110, 0, 30), ("drums", None, 110, 0, 80)):
        score.part(name, program, volume, pan, echo)
    score.line("bells", 0, "D7:.25 A6:.25 F#6:.25 E6:.25 D6:.25 A5:.25 F#5:.25 E5:.25", 76)
    score.line("harp", 0, "D6:.25 A5:.25 F#5:.25 E5:.25 D5:.25 A4:.25 F#4:.25 E4:.25", 84)
    for part, octave in (("ocarina", 0), ("bells", 12), ("horns", -12)):
        score.parts[part]["key"] = octave
        score.line(part, 2, "A4:1 D5:.5 E5:.5 F#5:.75 A5:.25 F#5:2.5", 92)
    pad(score, "strings", 2, "D | D", 64, 74)
    score.line("strings", 4, "(D4 F#4 A4 D5 F#5):4", 88)
    score.line("bass", 2, "A1:1 A1:1 D2:4", 96)
    score.line("timpani", 3, "A2:.25 A2:.25 A2:.25 A2:.25 D3:3", 88)
    groove(score, "drums", 4, 1, CRASHED, 84)
    fade = synth.curve(6.2, (0, 1), (4.2, 1), (6.2, 0))
    return mastered(score.play()[:, :len(fade)] * fade)


MUSIC = {
    "menu": lambda: looped(menu, 112.5, 160),
    "battle_calm": lambda: looped(battle(tense=False), 140, 192, -17.5),
    "battle_tense": lambda: looped(battle(tense=True), 140, 192),
    "splash": splash,
}

if __name__ == "__main__":
    for name in sys.argv[1:] or MUSIC:
        synth.write(MUSIC[name](), f"music/{name}")
