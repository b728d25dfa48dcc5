"""The music of the menu."""
from sound.band import FULL, LIGHT, CRASHED, arpeggio, bass, groove, off_beats, pad, roll, strum
from sound.tunes import BELOW, BRIDGE, BRIDGE_CHORDS, HORNS, THEME, THEME_CHORDS, VAMP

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
    roll(score, "drums", bridge + 30)
