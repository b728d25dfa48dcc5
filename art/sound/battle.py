"""The music of the battle: bar by bar alike in every arena, so that the game can go from one to another."""
from sound.band import (CAVE, CHARGE, CRASHED, SAMBA, SNEAK, STORM, TEMPLE, answer, arpeggio, bass, groove, off_beats,
                        pad, roll)
from sound.score import HIGH_TOM, LOW_TOM, SNARE
from sound.tunes import ANSWER, BATTLE, BATTLE_TUNE, DARK_THEME, RISE, TUNE

HEARTBEAT = (0, .4, 0), (.75, .2, 0), (1.5, .4, 0), (2, .4, 0), (2.75, .2, 7), (3.5, .4, 12)
GALLOP = tuple((i / 2 + more, .22, 12 if i % 4 == 3 else 0) for i in range(8) for more in (0, .25))

# Who plays in an arena: program, volume, half tones; and its drums.
ARENAS = {
    "courtyard": dict(lead=(45, 110, 0), song=(73, 84, 0), ripple=(12, 96, 0), chops=(24, 84, 0), shimmer=(9, 96, 0),
                      low=(48, 74, 0), beat=SNEAK),
    "tokyo": dict(lead=(107, 116, 0), song=(77, 92, 0), ripple=(108, 104, 0), chops=(106, 84, 0), shimmer=(9, 80, 0),
                  low=(48, 70, 0), beat=TEMPLE, deep=(116, 104)),
    "brazil": dict(lead=(114, 92, 0), song=(73, 88, 0), ripple=(12, 92, 0), chops=(24, 108, 0), shimmer=(11, 84, 0),
                   low=(21, 54, 0), beat=SAMBA),
    "dungeon": dict(lead=(6, 92, 0), song=(71, 70, -12), ripple=(46, 92, 0), chops=(45, 92, 0), shimmer=(14, 72, -12),
                    low=(52, 72, 0), beat=CAVE, deep=(116, 92)),
}


def calm(arena):
    """Begins with little, has an answer below the second tune, holds its breath in the fourth part, then all play."""
    def write(score, at):
        players = ARENAS[arena]
        if not score.parts:
            for name, pan, echo in (("lead", 16, 50), ("song", -12, 66), ("ripple", -30, 44), ("chops", 36, 40),
                                    ("shimmer", 30, 76), ("low", -16, 80)):
                program, volume, key = players[name]
                score.part(name, program, volume, pan, echo, key)
            score.part("bass", 33, 108, 0, 12)
            score.part("deep", *players.get("deep", (47, 90)), 0, 66)
            score.part("drums", None, 110, 0, 40)
        for i, (chords, tune) in enumerate(BATTLE):
            start, plucked, breath = at + 32 * i, tune is BATTLE_TUNE, tune is RISE[1]
            score.line("lead" if plucked else "song", start, tune, 88, held=.7 if plucked else .88)
            arpeggio(score, "ripple", start, chords, 67, 60 + 3 * i, (0, 2, 1, 3, 2, 1, 3, 2))
            if i:
                answer(score, "low", start, chords, tune, 57, 58 + 3 * i)
            if i > 1:
                score.line("shimmer", start, tune, 52 + 3 * i)
            if breath:  # four bars nearly alone, four that gather
                bass(score, "bass", start, chords, ((0, 3.6, 0),), 82)
                groove(score, "deep", start + 16, 4, {45: "x... x... x.x. x.x."}, 70)
                groove(score, "drums", start + 16, 4, players["beat"], 72)
            else:
                off_beats(score, "chops", start, chords, 62, 50 + 2 * i)
                bass(score, "bass", start, chords, HEARTBEAT, 88)
                groove(score, "drums", start, 7 if i % 2 else 8, players["beat"], 82 + 2 * i)
                if "deep" in players:
                    groove(score, "deep", start, 8, {45: "X... ..x. .... x...|X... ..x. x... x.x."}, 78)
            if i % 2:
                roll(score, "drums", start + 30, velocity=48)
    return write


def tense(score, at):
    """The last minute: the same bars with brass, strings that run, and a drum that drives."""
    if not score.parts:
        for name, program, volume, pan, echo in (
                ("marimba", 12, 96, -26, 40), ("low strings", 48, 100, -8, 60), ("violins", 48, 86, 24, 70),
                ("trumpets", 61, 88, -14, 64), ("horns", 60, 92, -28, 76), ("timpani", 47, 112, 0, 60),
                ("trombones", 57, 76, 30, 64), ("bass", 33, 108, 0, 12), ("choir", 52, 72, 0, 90),
                ("drums", None, 112, 0, 36)):
            score.part(name, program, volume, pan, echo)
    for i, (chords, tune) in enumerate(BATTLE):
        start = at + 32 * i
        arpeggio(score, "marimba", start, chords, 65, 70, (0, 2, 1, 3, 2, 1, 3, 2))
        score.line("trumpets", start, tune, 92, held=.85)
        score.line("horns", start, tune, 88, held=.85)
        arpeggio(score, "violins", start, chords, 76, 84, (0, 1, 2, 1), .25)
        bass(score, "low strings", start, chords, GALLOP, 88)
        bass(score, "bass", start, chords, HEARTBEAT, 100)
        pad(score, "choir", start, chords, 66, 70)
        if i % 2:
            answer(score, "trombones", start, chords, tune, 53, 80)
        groove(score, "drums", start, 7, CHARGE, 72)
        groove(score, "drums", start, 1, CRASHED, 88)
        roll(score, "drums", start + 28,
             (SNARE, SNARE, LOW_TOM, SNARE) * 2 + (HIGH_TOM, HIGH_TOM, LOW_TOM, LOW_TOM) * 2,
             54, 2)
        bass(score, "timpani", start, chords, ((0, .5, 12), (3, .4, 12), (3.5, .4, 12)), 96)


def overtime(score, at):
    """Now or never: faster, a tone higher, and the theme of the menu has turned dark."""
    if not score.parts:
        for name, program, volume, pan, echo in (
                ("trumpets", 61, 90, -16, 60), ("horns", 60, 96, -30, 74), ("trombones", 57, 78, 26, 60),
                ("violins", 48, 88, 28, 66), ("low strings", 48, 104, -6, 50), ("choir", 52, 84, 0, 90),
                ("bells", 14, 80, 34, 84), ("timpani", 47, 114, 0, 56), ("bass", 33, 110, 0, 10)):
            score.part(name, program, volume, pan, echo, 2)
        score.part("taiko", 116, 112, 10, 60)
        score.part("drums", None, 110, 0, 34)
    for i, (chords, tune) in enumerate((DARK_THEME, TUNE, DARK_THEME, ANSWER)):
        start, high = at + 32 * i, i > 1
        score.line("horns", start, tune, 98, held=.88)
        if i:
            score.line("trumpets", start, tune, 88, held=.84)
        if high:
            score.line("bells", start, tune, 56)
            answer(score, "trombones", start, chords, tune, 53, 86)
        arpeggio(score, "violins", start, chords, 74 if i % 2 else 79, 84, (0, 1, 2, 3, 2, 1, 2, 1), .25)
        bass(score, "low strings", start, chords, GALLOP, 92)
        bass(score, "bass", start, chords, HEARTBEAT, 102)
        pad(score, "choir", start, chords, 67, 66 + 6 * high)
        bass(score, "timpani", start, chords, ((0, .5, 12), (1.5, .4, 12), (3, .4, 12), (3.5, .4, 12)), 94)
        groove(score, "taiko", start, 8, {48: "X..x ..x. X.x. x.xx|X..x ..x. X.xx xxxx"}, 84)
        groove(score, "drums", start, 7, STORM, 78)
        groove(score, "drums", start, 1, CRASHED, 88)
        roll(score, "drums", start + 28,
             (SNARE, SNARE, HIGH_TOM, SNARE) * 2 + (HIGH_TOM, HIGH_TOM, LOW_TOM, LOW_TOM) * 2,
             66, 2)
