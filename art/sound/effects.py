"""All effects: python -m sound.effects [name ...]. Each is a few layers of synthesis, or a little score.

Toys sound of wood and glass; light rings; what is dangerous has depth, and is over soon.
"""
import sys

import numpy as np

from sound import synth
from sound.ambience import AMBIENCE
from sound.creatures import ARRIVALS, ENDS, FEET, IDLES, MOVES
from sound.interface import CLICKS, EVENTS
from sound.shooting import SHOOTING
from sound.weapons import IMPACTS, SPELLS, WEAPONS

LOOPS = set(MOVES) | {"flames", "gun_loop", "bullet_ride"}
TABLES = (  # folder, recipes, loudness of the loudest tenth of a second in dB, quality
    ("interface", CLICKS, -20, 2), ("interface", EVENTS, -15, 3),
    ("units", WEAPONS, -17, 2), ("units", IMPACTS, -17, 2), ("units", ARRIVALS, -17, 2), ("units", ENDS, -16, 2),
    ("units", FEET, -24, 1), ("units", MOVES, -31, 1), ("units", IDLES, -22, 1),
    ("spells", SPELLS, -14, 2), ("range", SHOOTING, -17, 2), ("places", AMBIENCE, -26, 0))


def carried(wave):
    """A telephone has no depths: what lives there gets overtones, from which the ear guesses the rest."""
    for _ in range(4):
        low = np.array([synth.band(channel, 30, 260) for channel in wave])
        if np.sum((wave - low) ** 2) > .22 * np.sum(wave ** 2):
            break
        top = np.abs(low).max()
        torn = np.tanh(low * 5 / top) + .5 * np.abs(low) / top
        wave = wave - .3 * low + np.array([synth.band(channel, 300, 2200) for channel in torn]) * top * .5
    return wave


def levelled(wave, loudness, ceiling=-1.5):
    """What is short sounds as loud as what is long: its loudest moment counts, not its peak."""
    width = min(wave.shape[1], synth.RATE // 10)
    heard = sum((synth.band(channel, 90, 16000, 1) + .6 * synth.band(channel, 1800, 16000, 1)) ** 2
                for channel in wave) / len(wave)  # heights count more
    loudest = 10 * np.log10(synth.averaged(heard, width).max() + 1e-12)
    return synth.limited(wave * 10 ** ((loudness - loudest) / 20), ceiling)


if __name__ == "__main__":
    for folder, recipes, loudness, quality in TABLES:
        for name in set(sys.argv[1:]) & set(recipes) if sys.argv[1:] else recipes:
            wave = np.atleast_2d(recipes[name]())
            if folder in ("units", "spells", "range"):
                wave = carried(wave)
            if name in LOOPS:
                wave = levelled(np.tile(wave, 3), loudness)[:, wave.shape[1]:wave.shape[1] * 2]
            else:
                wave = levelled(wave, loudness)
                wave[:, -220:] *= np.linspace(1, 0, 220)  # ends without a click
            synth.write(wave, f"sounds/{folder}/{name}", quality)
