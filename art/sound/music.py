"""All music, written here and played by a sound font: python -m sound.music [name ...]."""
import sys

from sound import synth
from sound.battle import ARENAS, calm, overtime, tense
from sound.mastering import looped
from sound.menu import menu
from sound.moments import defeat, draw, lesson, lost, search, splash, victory, won

MUSIC = {
    "Music_Menu": lambda: looped(menu, 112.5, 160),
    "search": lambda: looped(search, 128, 64),
    "lesson": lambda: looped(lesson, 104, 96, -17.5),
    "battle_tense": lambda: looped(tense, 140, 192),
    "overtime": lambda: looped(overtime, 160, 128),
    "won": lambda: looped(won, 120, 64, -17),
    "lost": lambda: looped(lost, 84, 64, -18),
    "splash": splash, "victory": victory, "defeat": defeat, "draw": draw,
}
for arena in ARENAS:
    MUSIC[f"battle_{arena}"] = lambda arena=arena: looped(calm(arena), 140, 192, -17.5)

if __name__ == "__main__":
    for name in sys.argv[1:] or MUSIC:
        synth.write(MUSIC[name](), f"music/{name}", 3)
