"""Throats: one, or a crowd."""
import numpy as np

from sound.layers import crack
from sound.synth import band, curve, mix, noise, room, saw, time, tone

VOWELS = {"a": (760, 1180, 2700), "o": (460, 820, 2600), "e": (480, 1850, 2600), "u": (330, 720, 2400)}


def voice(seconds, pitch, vowel="a", seed=1, breath=.05):
    """A throat: a buzz whose pitch wavers, and the three tones of a vowel. `pitch` are points of a curve."""
    waver = .012 * np.sin(2 * np.pi * (5.2 + seed % 3) * time(seconds) + seed) + .01 * band(noise(seconds, seed), 1, 12)
    buzz = tone(curve(seconds, *pitch) * (1 + waver), saw) + breath * noise(seconds, seed + 9)
    return sum(band(buzz, f * .88, f * 1.13, 3) * loud for f, loud in zip(VOWELS[vowel], (1, .7, .3)))


def crowd(seconds, count, start, end, vowel, seed=1, claps=0):
    """Many people call at once, each in his own way; some clap."""
    dice = np.random.default_rng(seed)
    layers = []
    for i in range(count):
        late, high = dice.uniform(0, seconds * .25), dice.uniform(.75, 1.9)
        length = seconds - late - dice.uniform(0, seconds * .25)
        pitch = (0, start * high), (length * .3, max(start, end) * high), (length, end * high)
        call = voice(length, pitch, vowel, i + seed) * curve(length, (0, 0), (.12, 1), (length * .6, .8), (length, 0))
        layers.append((call, dice.uniform(.4, 1), late))
    for i in range(claps):
        layers.append((crack(.05, 700, 4200, .009, i), dice.uniform(.3, .9), dice.uniform(.1, seconds - .3)))
    return room(mix(*layers), 1, .4, 4000)
