"""How the players of the band accompany: patterns over chords, a bar at a time."""
from sound.score import (AGOGO_HIGH, AGOGO_LOW, CLAP, CLOSED, CRASH, HIGH_BLOCK, HIGH_TOM, KICK, LOW_BLOCK, LOW_TOM,
                         MIDDLE_TOM, RIM, SHAKER, SNARE, TAMBOURINE, TRIANGLE, chord, notes, voiced)

SOFTER = {SHAKER: .46, TAMBOURINE: .58, RIM: .85, AGOGO_HIGH: .5, AGOGO_LOW: .55, TRIANGLE: .5, HIGH_BLOCK: .7,
          LOW_BLOCK: .75}  # what hisses or rings tires the ear
STRUM = (0, 1, 1), (1, -1, .8), (1.5, 1, .7), (2.5, 1, .85), (3, -1, .75), (3.5, 1, .65)  # beat, direction, strength


def bars(chords):
    """Yields (beat, length, chord) from "D | G A | D/F#": what shares a bar shares its beats."""
    for i, bar in enumerate(chords.split("|")):
        names = bar.split()
        for k, name in enumerate(names):
            yield i * 4 + k * 4 / len(names), 4 / len(names), name


def strum(score, part, start, chords, around=62, velocity=72, pattern=STRUM):
    for at, length, name in bars(chords):
        notes = voiced(name, around, 4)
        for beat, way, strength in pattern:
            if beat < length:
                for i, key in enumerate(notes[::way]):
                    score.note(part, start + at + beat + i * .028, .55, key, velocity * strength - i * 3)


def off_beats(score, part, start, chords, around=67, velocity=62, length=.22):
    for at, span, name in bars(chords):
        for beat in range(int(span)):
            for key in voiced(name, around):
                score.note(part, start + at + beat + .5, length, key, velocity)


def pad(score, part, start, chords, around=62, velocity=58):
    for at, length, name in bars(chords):
        for key in voiced(name, around, 4):
            score.note(part, start + at, length * .98, key, velocity, tight=True)


def arpeggio(score, part, start, chords, around=70, velocity=62, order=(0, 1, 2, 3, 2, 1, 2, 1), step=.5):
    for at, length, name in bars(chords):
        notes = voiced(name, around, 4)
        for i in range(int(length / step)):
            key = notes[order[i % len(order)]]
            score.note(part, start + at + i * step, step * 1.1, key, velocity + 9 * (i % 2 == 0))


def bass(score, part, start, chords, pattern=((0, 1.3, 0), (1.5, .4, 0), (2, .9, 7), (3.5, .4, 0)), velocity=92):
    """The pattern holds (beat, length, half tones above the root)."""
    for at, span, name in bars(chords):
        root = 28 + (chord(name)[1] - 28) % 12
        for beat, length, up in pattern:
            if beat < span:
                up = up if up != 7 or "/" not in name else 12
                score.note(part, start + at + beat, min(length, span - beat), root + up, velocity)


def answer(score, part, start, chords, tune, around=60, velocity=62, step=2):
    """A quiet voice of long notes below a melody: near its last note, not what the melody has, against its way."""
    melody, last, before = notes(tune), around, None
    for at, span, name in bars(chords):
        for beat in range(0, int(span), step):
            above = next((key for begin, end, key in melody if begin <= at + beat < end), before)
            rises = before is not None and above is not None and above > before
            tones = [key for key in range(around - 8, around + 9) if key % 12 in {n % 12 for n in chord(name)[0]}]
            last = min(tones, key=lambda key: abs(key - last) + 2 * (key == last) + 1.5 * ((key > last) == rises)
                       + (0 if above is None else {0: 5, 1: 9, 11: 9}.get((key - above) % 12, 0))
                       + abs(key - around) * .3)
            score.note(part, start + at + beat, min(step, span) * .97, last, velocity)
            before = above


def roll(score, part, start, drums=(HIGH_TOM, HIGH_TOM, MIDDLE_TOM, MIDDLE_TOM, LOW_TOM, LOW_TOM, SNARE, SNARE),
         velocity=62, rise=4):
    """Sixteenths over the drums, into what comes next."""
    for i, drum in enumerate(drums):
        score.note(part, start + i / 4, .2, drum, velocity + i * rise)


def groove(score, part, start, count, voices, velocity=88):
    """`voices` are {drum: sixteenths}, repeated bar by bar; "a|b" alternates."""
    for i in range(count):
        for drum, steps in voices.items():
            choices = steps.split("|")
            score.pattern(part, start + i * 4, choices[i % len(choices)], drum, velocity * SOFTER.get(drum, 1))


LIGHT = {SHAKER: "xoXo xoXo xoXo xoXo", KICK: "X... .... x... ....", TAMBOURINE: ".... X... .... X..."}
FULL = {KICK: "X... ..x. ..x. ....|X... ..x. X... ..x.", CLAP: ".... X... .... X...", RIM: "...o ..o. .o.. ...o",
        SHAKER: "xoXo xoXo xoXo xoXo", CLOSED: "..x. ..x. ..x. ..x."}
SNEAK = {KICK: "X... ..x. X... ....", RIM: ".... x... .... x..o", SHAKER: "xoXo xoXo xoXo xoXo",
         TAMBOURINE: ".... ...x .... ...."}
CHARGE = {KICK: "X..x ..x. X..x ..x.", SNARE: "o.oo X.oo o.oo X.oo|o.oo X.oo oxoo XXXX", CLOSED: "x.x. x.x. x.x. x.x.",
          LOW_TOM: "X..X ..X. .... ....", CLAP: ".... X... .... X..."}
SAMBA = {KICK: "x... ..x. X... ..x.", LOW_TOM: ".... X... .... X..x", SHAKER: "XooX XooX XooX XooX",
         AGOGO_HIGH: "..x. .x.. ..x. ....|x.x. .... ..xx .x..", AGOGO_LOW: "x... ...x .... x.x.|...x .x.x .... ..x.",
         RIM: "x..x ..x. .x.x ..x."}
TEMPLE = {KICK: "X... .... ..x. ....", HIGH_BLOCK: "x... x.x. ..x. x...|x... x.x. x... xxx.",
          LOW_BLOCK: "..x. .... x... ..x.", SHAKER: "o.o. o.x. o.o. o.x."}
CAVE = {KICK: "X... ..x. .... x...", RIM: "...x .... ..x. ...x", LOW_TOM: ".... .... .... ..xx|.... ..x. .... ....",
        TRIANGLE: "x... .... .... ....|.... .... x... ....", SHAKER: "..o. ..o. ..o. ..oo"}
STORM = {KICK: "X..x ..X. X..x ..X.", SNARE: "..o. X..o ..o. X.oo|..o. X..o o.o. XoXX", CLOSED: "xoxo xoxo xoxo xoxo",
         CLAP: ".... x... .... x..."}
PARTY = {KICK: "X... X... X... X..x", CLAP: ".... X... .... X...|.... X... .... X.x.", SHAKER: "xoXo xoXo xoXo xoXo",
         TAMBOURINE: "..x. ..x. ..x. ..x."}
CRASHED = {CRASH: "X"}
