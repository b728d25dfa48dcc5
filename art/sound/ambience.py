"""What one hears of a place when nobody fights. Each begins and ends in silence: the game repeats it after a pause."""
import numpy as np

from sound.layers import chirp, chosen
from sound.synth import BELL, GLASS, RATE, WOOD, band, curve, mix, noise, room, struck, time
from sound.voices import crowd

SECONDS = 14


def edges(wave):
    length = wave.shape[-1] / RATE
    return wave * curve(length, (0, 0), (2, 1), (length - 2.5, 1), (length, 0))[:wave.shape[-1]]


def wind(low, high, seed=1):
    """Two channels of air that come and go, each for itself."""
    gusts = [curve(SECONDS, *((i * 2, s) for i, s in enumerate(chosen(seed + i, .35, 1, 8)))) for i in range(2)]
    return np.array([band(noise(SECONDS, seed + 5 * i), low, high, 1) * gust for i, gust in enumerate(gusts)])


def scattered(make, count, seed, loud=(.3, 1)):
    """Small sounds here and there, left and right."""
    silence = np.zeros(SECONDS * RATE)
    at, strength = chosen(seed, 1, SECONDS - 2.5, count), chosen(seed + 1, *loud, count)
    right = chosen(seed + 2, 0, 1, count)
    return np.array([mix((silence, 1), *((make(i), strength[i] * share[i], at[i]) for i in range(count)))[:len(silence)]
                     for share in (1 - right, right)])


def bird(i):
    """A phrase of one bird: a few notes that slide."""
    base, count = chosen(i, 2300, 4200, 1)[0], 2 + i % 4
    return mix(*((chirp(.11, base * a, base * b, .05), .6, k * .13) for k, (a, b) in
                 enumerate(zip(chosen(i + 1, .85, 1.2, count), chosen(i + 2, .85, 1.3, count)))))


def place(*layers):
    return edges(room(sum(wave * loud for wave, loud in layers), .8, .25))


def cicadas():
    t = time(SECONDS)
    song = band(noise(SECONDS, 3), 4200, 5600, 3)
    song = song * (.5 + .5 * np.sin(2 * np.pi * 38 * t)) * (.5 + .5 * np.sin(2 * np.pi * .31 * t))
    return np.array([song, np.roll(song, 9000)])


def chime(i):
    return struck(1.6, (1175, 1319, 1568, 1760, 2093)[i % 5], BELL, .3)


def frog(i):
    return mix(*((chirp(.12, 620, 900 + 60 * (i % 3), .06), 1, k * .16) for k in range(3)))


AMBIENCE = {
    "meadow": lambda: place((wind(120, 900), .5), (scattered(bird, 9, 3), .3)),
    "tokyo": lambda: place((wind(150, 1200, 2), .35), (cicadas(), .12), (scattered(chime, 6, 5), .16)),
    "brazil": lambda: place((wind(90, 700, 3), .35), (scattered(bird, 14, 7), .26), (scattered(frog, 5, 9), .2)),
    "dungeon": lambda: place((wind(40, 260, 4), .8),
                             (scattered(lambda i: chirp(.1, 900 + 140 * (i % 4), 1900, .02), 10, 4), .3),
                             (scattered(lambda i: struck(1.2, 210, GLASS, .2), 3, 8), .15)),
    "courtyard": lambda: place((wind(100, 800, 5), .4), (scattered(bird, 7, 12), .22),
                               (scattered(lambda i: struck(.2, 240, WOOD, .02), 5, 6), .2)),
    "stands": lambda: edges(crowd(SECONDS - 1.2, 40, 200, 215, "a", 5, 120)),
}
