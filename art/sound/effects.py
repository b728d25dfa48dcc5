"""All effects: python -m sound.effects [name ...]. Each is a few layers of synthesis, or a little score.

Toys sound of wood and glass; light rings; what is dangerous has depth, and is over soon.
"""
import sys

import numpy as np

from sound import synth
from sound.layers import (bubbles, chirp, chosen, coin, crack, crackling, creak, explosion, played, rubble, rush,
                          sparkle, thump, with_score)
from sound.score import CRASH, LOW_TOM, SNARE
from sound.synth import BELL, GLASS, METAL, WOOD, band, curve, decay, driven, mix, noise, room, struck, triangle


def chimes(pitches, apart, half_life=.13, seconds=.75):
    """Glass bells that climb."""
    return room(mix(*((struck(seconds, p, GLASS, half_life), .55, i * apart) for i, p in enumerate(pitches))), .7, .3)


def rattle():
    """A chest that wants to be opened."""
    blows = (mix((struck(.16, 190 * s, WOOD, .024), 1), (struck(.2, 2100 * s, METAL, .02), .16, .02),
                 (crack(.05, 300, 2200, .012, i), .4)) for i, s in enumerate(chosen(8, .85, 1.2, 7)))
    return mix(*((blow, .6 + .4 * (i % 2), i * .075) for i, blow in enumerate(blows)))


def chest_open():
    """Lock, hinges, then all the light at once."""
    chest = mix((struck(.2, 1500, METAL, .02), .5), (struck(.2, 240, WOOD, .03), .8, .03), (creak(), .25, .1),
                (thump(.9, 160, 42, .16), 1, .48), (rush(.9, 400, 5000, .35), .4, .36), (sparkle(1.6, 26), .4, .5))
    harp = "r:.8 D4:.1 F#4:.1 A4:.1 B4:.1 D5:.1 F#5:.1 A5:.1 B5:.1 D6:.1 F#6:1"
    light = played(3, 120, [(46, 112, harp), (52, 90, "r:1 (D4 F#4 A4 D5):4"), (9, 100, "r:1.7 A6:.5 F#6:.5 D7:2")])
    return with_score(chest, light, 1.1)


def upgrade():
    rise = mix((rush(.7, 300, 3800, .9), .5), (thump(.5, 200, 60, .09), .9, .62), (sparkle(1, 12), .3, .7))
    harp = "D4:.2 F#4:.2 A4:.2 D5:.2 F#5:.2 A5:.2 D6:.2 F#6:.2 (A4 D5 F#5):2"
    return with_score(rise, played(2.2, 150, [(46, 110, harp), (61, 84, "r:1.6 (D4 A4 D5):1.4")]), .9)


def match_found():
    drums = mix((thump(.6, 170, 46, .12), 1), (thump(.6, 170, 46, .12), 1, .26))
    horns = "(D4 A4):.6 (D4 A4 D5):.4 (F4 Bb4 D5):.5 (G4 C5 E5):.5 (A4 D5 F#5):2"
    return with_score(drums, played(2, 138, [(61, 112, horns)],
                                    drums=((0, LOW_TOM, 110), (.6, LOW_TOM, 100), (2, CRASH, 80))), 1.1)


def battle_begin():
    roll = [(i / 8, SNARE, 34 + i * 5) for i in range(16)] + [(2, CRASH, 92)]
    call = [(60, 118, "A3:.75 A3:.25 D4:1 (A3 D4 F#4):3"), (56, 84, "r:1 D4:1 (F#4 A4):3")]
    return with_score(thump(.8, 150, 40, .16), played(2.6, 140, call, drums=roll), 1.2)


def victory():
    """Up through two borrowed chords into the brightest one."""
    tune = "D5:.33 D5:.33 D5:.34 (A4 D5 F#5):1 (Bb4 D5 F5):1 (C5 E5 G5):1 (D5 F#5 A5):.5 (E5 G5 B5):.5 (F#5 A5 D6):4"
    return played(5.6, 126, [
        (56, 108, tune), (61, 96, tune.replace("5", "4").replace("6", "5")), (9, 96, "r:5 F#6:.5 A6:.5 D7:3"),
        (48, 100, "r:1 (D4 A4):1 (F4 Bb4):1 (G4 C5):1 (A4 D5):1 (A4 D5 F#5 A5):4"),
        (47, 118, "D3:.33 D3:.33 D3:.34 D3:1 A#2:1 C3:1 D3:.25 D3:.25 D3:.25 D3:.25 D3:3"),
        (32, 112, "D2:1 D2:1 A#1:1 C2:1 D2:5")],
        drums=[(0, SNARE, 90), (.33, SNARE, 80), (.67, SNARE, 84), (1, CRASH, 90), (5, CRASH, 104)])


def defeat():
    return played(5, 84, [
        (60, 104, "A4:1 F4:.5 E4:.5 D4:1 (F3 Bb3 D4):1 (G3 Bb3 D4):1 (A3 D4):3"),
        (48, 92, "(D4 F4 A4):2 (Bb3 D4 F4):2 (G3 Bb3 D4):1 (F3 A3 D4):3"),
        (71, 90, "r:2 D5:.5 C5:.5 Bb4:1 G4:1 A4:3"), (32, 104, "D2:2 A#1:2 G1:1 D2:3"), (47, 90, "D3:1 r:3 G2:1 D3:2")])


def draw():
    return played(3.4, 110, [
        (60, 104, "(D4 A4):.75 (D4 A4):.25 (E4 B4):1 (D4 G4 C5):1 (D4 G4 B4):3"),
        (48, 90, "(D4 A4):1 (E4 B4):1 (G4 C5):1 (G4 B4 D5):3"), (47, 100, "D3:1 D3:1 G2:1 G2:3")])


def spawn():
    """Falls out of the light and lands."""
    return room(mix((rush(.35, 500, 3600, .85), .5), (thump(.5, 240, 58, .08), 1, .28),
                    (crack(.2, 150, 1500, .03), .5, .28), (sparkle(.9, 10), .3, .3)), .6, .2)


def building_collapse():
    dust = band(noise(2, 2), 40, 700) * curve(2, (0, 0), (.15, 1), (.8, .5), (2, 0))
    fall = mix((rubble(1.7, 46, 210, 3), .9), (thump(1.4, 130, 34, .3), 1), (dust, .9))
    return room(driven(fall, 1.5), 1.1, .3, 2000)


def swing(size, seed):
    return rush(.24 * size, 450 / size, 2300 / size, .45, .6, seed)


def hit_blade(size, seed):
    return mix((struck(.4, 1020 / size, METAL, .045), .5), (crack(.08, 1200, 9000, .01, seed), .7),
               (thump(.2, 260, 90, .025), .9))


def hit_blunt(size, seed):
    return mix((thump(.25, 280 / size, 64 / size, .04), 1), (crack(.1, 300, 2600, .014, seed), .6),
               (struck(.15, 240 / size, WOOD, .02), .5))


INTERFACE = {
    "button_press": lambda: mix((struck(.12, 330, WOOD, .016), 1), (crack(.02, 1500, 6000, .003), .35)),
    "button_release": lambda: mix((struck(.16, 590, WOOD, .022), 1), (struck(.16, 1180, GLASS, .03), .25)),
    "toggle": lambda: mix((struck(.12, 480, WOOD, .016), .8), (struck(.16, 720, WOOD, .026), 1, .055)),
    "tab": lambda: mix((rush(.2, 700, 2600, .4), .5), (struck(.14, 520, WOOD, .02), .8, .05)),
    "popup_open": lambda: mix((rush(.26, 500, 3200, .7), .5), (chirp(.16, 260, 620, .05, triangle), .7, .06),
                              (struck(.4, 1318, GLASS, .07), .4, .14)),
    "popup_close": lambda: mix((rush(.22, 400, 2400, .25), .5), (chirp(.16, 560, 250, .045, triangle), .7)),
    "whoosh": lambda: rush(.45, 300, 2600),
    "card_pick": lambda: mix((crack(.05, 1800, 7000, .009), .5), (crack(.05, 1400, 6000, .012, 2), .5, .035),
                             (struck(.2, 660, WOOD, .03), .8, .03), (struck(.3, 1976, GLASS, .05), .25, .04)),
    "card_place": lambda: mix((thump(.3, 260, 80, .05), 1), (crack(.06, 800, 4000, .012), .4),
                              (sparkle(.7, 7), .3, .05)),
    "card_flip": lambda: mix((rush(.18, 900, 4200, .5, .9), .6), (struck(.14, 820, WOOD, .02), .7, .12)),
    "card_shine": lambda: room(sparkle(1.1, 16, 2600, 7000), .8, .4),
    "error": lambda: mix((struck(.25, 233, WOOD, .05), 1), (struck(.3, 196, WOOD, .06), 1, .11)),
    "notification": lambda: chimes((1175, 1568), .1),
    "coin": coin,
    "coins": lambda: mix(*((coin(pitch, i), .8 - i * .03, i * .062)
                           for i, pitch in enumerate(chosen(4, 2000, 2900, 14)))),
    "gem": lambda: chimes((1760, 2637), .06),
    "energy_full": lambda: chimes((880, 1109, 1319, 1760), .05),
    "countdown": lambda: room(mix((struck(.2, 880, WOOD, .03), .8), (thump(.3, 180, 90, .05), .6)), .5, .2),
    "countdown_end": lambda: room(mix((struck(.6, 1760, BELL, .12), .7), (struck(.6, 880, BELL, .14), .6),
                                      (thump(.4, 200, 70, .08), .7)), .6, .25),
    "purchase": lambda: with_score(mix((coin(), .5), (coin(2700, 2), .5, .09)), played(
        1.3, 150, [(9, 110, "r:.25 D6:.25 F#6:.25 A6:1"), (11, 80, "r:.5 (D5 F#5 A5):1")]), .8),
    "reward": lambda: with_score(sparkle(1.3, 14), played(
        1.9, 150, [(9, 112, "A5:.25 D6:.25 F#6:.25 A6:2"), (12, 112, "A4:.25 D5:.25 F#5:.25 (A4 D5 A5):1"),
                   (48, 70, "r:.75 (D4 F#4 A4):2")]), 1.4),
    "crown": lambda: with_score(thump(.5, 200, 60, .09), played(
        2, 140, [(61, 112, "A4:.33 A4:.33 (D4 F#4 A4 D5):2.5"), (9, 104, "r:.66 D6:.33 A6:2")],
        drums=((.66, CRASH, 70),)), 1.1),
    "upgrade": upgrade, "chest_shake": rattle, "chest_open": chest_open, "match_found": match_found,
    "battle_begin": battle_begin,
}
STINGS = {"victory": victory, "defeat": defeat, "draw": draw}
BATTLE = {
    "shot": lambda: mix((crack(.14, 700, 8000, .014), 1), (thump(.14, 320, 110, .02), .9)),
    "arrow": lambda: mix((chirp(.2, 420, 190, .03, triangle), .6), (rush(.3, 900, 4200, .25, .5), .6, .01)),
    "cannon": lambda: room(driven(mix((thump(.8, 260, 42, .1), 1.2), (crack(.4, 120, 2600, .05), .9)), 2),
                           .8, .28, 2500),
    "rocket": lambda: mix((rush(.9, 260, 2400, .2, 1.1), 1), (thump(.3, 240, 70, .05), .7),
                          (band(noise(.9, 4), 80, 500) * decay(.9, .2, .05), .8)),
    "zap": lambda: room(mix((crackling(.5, 3), 1), (thump(.2, 300, 90, .03), .6)), .5, .2),
    "toxic": lambda: mix((bubbles(.7, 18, 2), .8), (rush(.5, 300, 1200, .2, 1.2), .6)),
    "heal": lambda: chimes((784, 988, 1175, 1568), .07),
    "death": lambda: mix((crack(.4, 250, 2400, .06), .9), (chirp(.3, 520, 150, .07, triangle), .6),
                         (thump(.2, 200, 80, .03), .5)),
    "explosion_small": lambda: explosion(.9, 1, 5), "explosion_big": lambda: explosion(1.8, 1.5, 9),
    "spawn": spawn, "building_collapse": building_collapse,
}
for blow in (swing, hit_blade, hit_blunt):  # what is heard often comes in three kinds
    for number, size in enumerate((1, .86, 1.14), 1):
        BATTLE[f"{blow.__name__}_{number}"] = lambda blow=blow, size=size, number=number: blow(size, number)

SOUNDS = {name: (recipe, peak) for table, peak in ((INTERFACE, -6), (STINGS, -2.5), (BATTLE, -4))
          for name, recipe in table.items()}

if __name__ == "__main__":
    for name in sys.argv[1:] or SOUNDS:
        recipe, peak = SOUNDS[name]
        wave = np.atleast_2d(recipe())
        wave *= 10 ** (peak / 20) / np.abs(wave).max()
        wave[:, -220:] *= np.linspace(1, 0, 220)  # ends without a click
        synth.write(wave, f"sounds/{name}", 4)
