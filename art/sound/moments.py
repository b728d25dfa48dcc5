"""The music around menu and battle: the first seconds, the search, the lesson, the end."""
from sound import synth
from sound.band import (CRASHED, FULL, LIGHT, PARTY, SNEAK, answer, arpeggio, bass, groove, off_beats, pad, roll,
                        strum)
from sound.layers import played
from sound.mastering import mastered
from sound.score import CRASH, LOW_TOM, SNARE, Score
from sound.tunes import BELOW, BRIDGE, BRIDGE_CHORDS, HORNS, THEME, THEME_CHORDS


def sting(*score, **more):
    return mastered(played(*score, **more), -17)


def victory():
    """Up through two borrowed chords into the brightest one."""
    tune = "D5:.33 D5:.33 D5:.34 (A4 D5 F#5):1 (Bb4 D5 F5):1 (C5 E5 G5):1 (D5 F#5 A5):.5 (E5 G5 B5):.5 (F#5 A5 D6):4"
    return sting(5.6, 126, [
        (56, 108, tune), (61, 96, tune.replace("5", "4").replace("6", "5")), (9, 96, "r:5 F#6:.5 A6:.5 D7:3"),
        (48, 100, "r:1 (D4 A4):1 (F4 Bb4):1 (G4 C5):1 (A4 D5):1 (A4 D5 F#5 A5):4"),
        (47, 118, "D3:.33 D3:.33 D3:.34 D3:1 A#2:1 C3:1 D3:.25 D3:.25 D3:.25 D3:.25 D3:3"),
        (32, 112, "D2:1 D2:1 A#1:1 C2:1 D2:5")],
        drums=[(0, SNARE, 90), (.33, SNARE, 80), (.67, SNARE, 84), (1, CRASH, 90), (5, CRASH, 104)])


def defeat():
    return sting(5, 84, [
        (60, 104, "A4:1 F4:.5 E4:.5 D4:1 (F3 Bb3 D4):1 (G3 Bb3 D4):1 (A3 D4):3"),
        (48, 92, "(D4 F4 A4):2 (Bb3 D4 F4):2 (G3 Bb3 D4):1 (F3 A3 D4):3"),
        (71, 90, "r:2 D5:.5 C5:.5 Bb4:1 G4:1 A4:3"), (32, 104, "D2:2 A#1:2 G1:1 D2:3"), (47, 90, "D3:1 r:3 G2:1 D3:2")])


def draw():
    return sting(3.4, 110, [
        (60, 104, "(D4 A4):.75 (D4 A4):.25 (E4 B4):1 (D4 G4 C5):1 (D4 G4 B4):3"),
        (48, 90, "(D4 A4):1 (E4 B4):1 (G4 C5):1 (G4 B4 D5):3"), (47, 100, "D3:1 D3:1 G2:1 G2:3")])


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


SEARCH_CHORDS = "Dm | Dm | Bb | C | Dm | F | Gm | A"


def search(score, at):
    """Somebody is out there: a pulse, the head of the theme from afar, then drums that gather."""
    if not score.parts:
        for name, program, volume, pan, echo in (
                ("marimba", 12, 108, -24, 50), ("pizzicato", 45, 104, 24, 50), ("horns", 60, 96, -14, 90),
                ("flute", 73, 80, 16, 80), ("strings", 48, 88, 0, 80), ("bells", 9, 92, 34, 80),
                ("bass", 32, 112, 0, 14), ("timpani", 47, 104, 0, 60), ("drums", None, 108, 0, 36)):
            score.part(name, program, volume, pan, echo)
    head = ("A4:1.5 D5:.5 E5:.5 F5:1 D5:.5  F5:1.5 E5:.5 D5:2  r:8  "
            "A4:1.5 D5:.5 E5:.5 F5:1 A5:.5  A5:1.5 G5:.5 F5:2  r:8")
    reply = "r:8  D5:.5 F5:.5 Bb5:1 A5:1 F5:1  G5:2 E5:2  r:8  Bb5:1 A5:.5 G5:.5 D5:1 G5:1  A5:1 E5:1 C#5:2"
    for again in (0, 1):
        start = at + 32 * again
        arpeggio(score, "marimba", start, SEARCH_CHORDS, 64, 74 + 6 * again, (0, 1, 2, 1, 3, 1, 2, 1))
        off_beats(score, "pizzicato", start, SEARCH_CHORDS, 67, 56 + 8 * again)
        bass(score, "bass", start, SEARCH_CHORDS, ((0, .6, 0), (1.5, .3, 0), (2, .6, 0), (3, .3, 7), (3.5, .3, 12)), 90)
        score.line("horns", start, head, 84 + 8 * again)
        score.line("flute", start, reply, 80 + 6 * again)
        groove(score, "drums", start, 7, SNEAK, 82 + 8 * again)
        if again:
            score.line("bells", start, head, 62)
            answer(score, "strings", start, SEARCH_CHORDS, head, 62, 72)
            bass(score, "timpani", start, SEARCH_CHORDS, ((0, .5, 12), (3.5, .4, 12)), 84)
        roll(score, "drums", start + 30, velocity=52 + 10 * again)


def lesson(score, at):
    """The theme for small hands: a recorder, a tuba, blocks of wood. A fourth higher than in the menu."""
    if not score.parts:
        for name, program, volume, pan, echo in (
                ("recorder", 74, 84, -8, 56), ("bells", 9, 100, 26, 70), ("ukulele", 24, 104, 34, 36),
                ("marimba", 12, 100, -28, 44), ("pizzicato", 45, 96, 12, 50), ("bassoon", 70, 78, -18, 44),
                ("tuba", 58, 116, 0, 24)):
            score.part(name, program, volume, pan, echo, 5 - 12 * (name in ("tuba", "ukulele", "pizzicato")))
        score.part("drums", None, 104, 0, 34)
    oom, bounce = ((0, .5, 12), (2, .5, 19)), (0, 2, 1, 2, 3, 2, 1, 2)
    for i, (chords, tune) in enumerate(((THEME_CHORDS, THEME), (BRIDGE_CHORDS, BRIDGE), (THEME_CHORDS, THEME))):
        start = at + 32 * i
        score.line("bells" if i == 1 else "recorder", start, tune, 84, held=.8)
        score.line("marimba", start, tune, 66, held=.5)
        bass(score, "tuba", start, chords, oom, 84)
        off_beats(score, "ukulele", start, chords, 69, 66)
        if i == 1:
            arpeggio(score, "pizzicato", start, chords, 72, 60, bounce)
        if i == 2:
            score.line("bassoon", start, BELOW, 74, held=.7)
            score.line("bells", start, THEME, 60)
        groove(score, "drums", start, 7, {**LIGHT, 76: "..x. ..x. ..x. .xx.", 77: "x... .... x... ...."}, 74)
        roll(score, "drums", start + 30, (76, 76, 77, 77, 76, 77, SNARE, LOW_TOM), 56, 2)


def won(score, at):
    """The feast: everybody has the theme."""
    if not score.parts:
        for name, program, volume, pan, echo in (
                ("trumpets", 61, 78, -14, 66), ("ocarina", 79, 78, 10, 70), ("marimba", 12, 104, 24, 44),
                ("bells", 9, 100, 34, 76), ("horns", 60, 80, -28, 80), ("guitar", 24, 104, -36, 34),
                ("ukulele", 24, 92, 40, 36), ("strings", 48, 80, 0, 84), ("bass", 33, 108, 0, 12),
                ("drums", None, 110, 0, 36)):
            score.part(name, program, volume, pan, echo)
    for i, lead in enumerate(("ocarina", "trumpets")):
        start = at + 32 * i
        score.line(lead, start, THEME, 92)
        score.line("marimba", start, THEME if i else BELOW, 80, held=.5)
        strum(score, "guitar", start, THEME_CHORDS, velocity=72)
        strum(score, "ukulele", start, THEME_CHORDS, 74, 64)
        bass(score, "bass", start, THEME_CHORDS,
             ((0, .8, 0), (1, .4, 12), (1.5, .4, 0), (2, .8, 0), (3, .4, 7), (3.5, .4, 12)))
        pad(score, "strings", start, THEME_CHORDS, 64, 60)
        groove(score, "drums", start, 7, PARTY if i else FULL, 92)
        groove(score, "drums", start, 1, CRASHED, 66)
        roll(score, "drums", start + 28, (SNARE, LOW_TOM, SNARE, SNARE) * 4, 50, 2)
        if i:
            score.line("bells", start, THEME, 70)
            score.line("horns", start, HORNS, 80)


def lost(score, at):
    """Nobody is angry: the theme over darker chords, which end where it began. One can always try again."""
    if not score.parts:
        for name, program, volume, pan, echo in (
                ("piano", 0, 104, -10, 70), ("harp", 46, 92, 26, 76), ("flute", 73, 74, 12, 80),
                ("cello", 42, 92, -22, 76), ("strings", 48, 84, 0, 90), ("bass", 32, 98, 0, 30)):
            score.part(name, program, volume, pan, echo)
    dusk = "Bm7 | Gmaj7 | Em7 | A | Bm7 | F#m7 | G A | D"
    for i, (chords, tune) in enumerate(((dusk, THEME), (BRIDGE_CHORDS, BRIDGE))):
        start = at + 32 * i
        score.line("flute" if i else "piano", start, tune, 78, held=.98)
        arpeggio(score, "harp" if i else "piano", start, chords, 62, 54, (0, 1, 2, 3, 2, 3, 2, 1))
        answer(score, "cello", start, chords, tune, 55, 70)
        pad(score, "strings", start, chords, 62, 54 + 4 * i)
        bass(score, "bass", start, chords, ((0, 3.7, 0),), 78)
