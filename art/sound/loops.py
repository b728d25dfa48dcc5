"""What goes on for as long as somebody moves: each ends as it begins."""
import numpy as np

from sound.layers import chosen, crack, thump
from sound.synth import METAL, RATE, band, mix, noise, struck


def circle(seconds, *layers):
    """A loop: what goes over its end begins it. Layers are (wave, loudness, second)."""
    length = round(seconds * RATE)
    wave = mix(*layers)
    wave = np.pad(wave, (0, -len(wave) % length))
    return wave.reshape(-1, length).sum(0)


def engine(seconds, beats, pitch, bright=900, rough=.35, seed=1):
    """A motor that fires so many times in a loop."""
    strength = chosen(seed, 1 - rough, 1 + rough, beats)
    blow = mix((thump(.16, pitch * 2.4, pitch, .022), 1), (crack(.06, 120, bright, .012, seed), .7))
    return circle(seconds, *((blow, s, i * seconds / beats) for i, s in enumerate(strength)))


def steps(seconds, count, weight=1, clank=0.0, seed=1):
    """Feet of this weight on earth; clank makes them iron."""
    layers = []
    for i, s in enumerate(chosen(seed, .88, 1.14, count)):
        foot = mix((thump(.2, 190 * s / weight, 62 / weight, .03 * weight), .9),
                   (crack(.1, 300, 2600 / weight, .018, seed + i), .6),
                   (struck(.2, 620 * s / weight, METAL, .02 * weight), clank, .015))
        layers.append((foot, .85 + .15 * (i % 2), i * seconds / count))
    return circle(seconds, *layers)


def wings(seconds, beats, low, high, seed=1, depth=3):
    """Air that blades cut: noise that comes and goes."""
    gate = (.5 + .5 * np.sin(2 * np.pi * beats * np.arange(round(seconds * RATE)) / round(seconds * RATE))) ** depth
    return band(noise(seconds, seed), low, high) * (gate + .12)


def hum(seconds, cycles, partials=((1, 1), (2, .6), (3, .4), (5, .2)), sway=4, depth=.25):
    """A steady tone that fits into its loop: so many waves of it, and so many sways."""
    t = np.arange(round(seconds * RATE)) / round(seconds * RATE)
    wave = sum(np.sin(2 * np.pi * cycles * n * t + .4 * np.sin(2 * np.pi * sway * t)) * loud for n, loud in partials)
    return wave * (1 - depth + depth * np.sin(2 * np.pi * sway * t))
