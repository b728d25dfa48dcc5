"""What effects are made of: wind, blows, bells, rubble, short scores."""
import numpy as np

from sound.score import Score
from sound.synth import (BELL, GLASS, METAL, RATE, WOOD, band, curve, decay, driven, mix, noise, room, saw, struck, swept,
                         time, tone)


def chosen(seed, low, high, count):
    return np.random.default_rng(seed).uniform(low, high, count)


def rush(seconds, low, high, peak=.5, width=.7, seed=1):
    """Air that something parts: its pitch rises to `high` and falls again."""
    top = seconds * peak
    wind = swept(noise(seconds, seed), curve(seconds, (0, low), (top, high), (seconds, low)), width)
    return wind * curve(seconds, (0, 0), (top, 1), (seconds, 0)) ** 2


def thump(seconds, high, low, half_life, drive=2.0):
    """A drum, a body, an explosion's depth: a pitch that falls at once."""
    return driven(tone(low + (high - low) * .5 ** (time(seconds) / .03)) * decay(seconds, half_life), drive)


def crack(seconds, low, high, half_life, seed=1):
    return band(noise(seconds, seed), low, high) * decay(seconds, half_life, .0008)


def chirp(seconds, start, end, half_life, shape=np.sin):
    return tone(np.geomspace(start, end, round(seconds * RATE)), shape) * decay(seconds, half_life, .004)


def sparkle(seconds, count, low=2200, high=6000, seed=1):
    """Many small bells, one after the other, each fainter."""
    at, pitch = np.sort(chosen(seed, 0, seconds - .4, count)), chosen(seed + 1, low, high, count)
    return mix(*((struck(.4, p, GLASS, .06), .8 - .6 * t / seconds, t) for t, p in zip(at, pitch)))


def rubble(seconds, count, pitch, seed=1):
    """Stones and boards that fall for a while."""
    at, size = np.sort(chosen(seed, 0, seconds, count) ** 1.4 / seconds ** .4), chosen(seed + 1, .6, 1.8, count)
    return mix(*((mix((struck(.2, pitch * s, WOOD, .02), .6), (crack(.2, 200, 3000 * s, .025, i), 1)), 1 / s, t)
                 for i, (t, s) in enumerate(zip(at, size))))


def played(seconds, tempo, lines, echo=80, drums=()):
    """A little score: lines are (program, volume, text), drums (beat, key, velocity)."""
    score = Score(tempo)
    score.part("drums", None, 112, 0, echo)
    for i, (program, volume, text) in enumerate(lines):
        score.part(str(i), program, volume, (-20, 20, 0)[i % 3], echo)
        score.line(str(i), 0, text, 96)
    for beat, key, velocity in drums:
        score.note("drums", beat, .4, key, velocity, tight=True)
    wave = score.play()[:, :round(seconds * RATE)]
    wave = np.pad(wave, ((0, 0), (0, max(0, round(seconds * RATE) - wave.shape[1]))))
    return wave / np.abs(wave).max() * curve(seconds, (0, 1), (seconds * .7, 1), (seconds, 0))


def with_score(wave, score, loud=1.0):
    """An effect and a score together, both stereo."""
    wave = room(wave, .8, .25)
    length = max(wave.shape[1], score.shape[1])
    return sum(np.pad(w, ((0, 0), (0, length - w.shape[1]))) * k for w, k in ((wave, 1), (score, loud)))


def coin(pitch=2350, seed=1):
    return mix((struck(.4, pitch, BELL, .05), .8), (struck(.4, pitch * 1.335, BELL, .08), .7, .045),
               (crack(.02, 3000, 9000, .003, seed), .4))


def explosion(seconds, size, seed):
    fire = swept(noise(seconds, seed), curve(seconds, (0, 5000), (.06, 2400), (seconds * .4, 500), (seconds, 120)), 1.6)
    blast = mix((fire * decay(seconds, seconds / 9, .001), 1.5), (thump(seconds, 220 / size, 34, seconds / 7), 1),
                (crack(.08, 900, 9000, .012, seed), .8), (rubble(seconds * .6, 14, 300, seed), .25, .12))
    return room(driven(blast, 1.6), .9, .3, 2500)


def creak():
    """Old hinges stick and slip."""
    steps = tone(curve(.4, (0, 24), (.25, 62), (.4, 40)), saw)
    return band(np.diff(steps, prepend=0) + .02 * noise(.4), 500, 2600) * curve(.4, (0, 0), (.1, 1), (.4, 0))


def crackling(seconds, seed):
    """Lightning: a pitch that jumps about, torn by noise."""
    jumps = np.repeat(chosen(seed, 180, 2400, round(seconds * 90) + 1), RATE // 90)[:round(seconds * RATE)]
    torn = (band(noise(seconds, seed), 20, 60) > 0) * .8 + .2
    wave = mix((tone(jumps, saw), .5), (noise(seconds, seed + 1), .5)) * torn
    return band(wave, 500, 9000) * decay(seconds, seconds / 4)


def bubbles(seconds, count, seed):
    at, pitch = chosen(seed, 0, seconds - .12, count), chosen(seed + 1, 260, 900, count)
    return mix(*((chirp(.12, p, p * 2.1, .03), .7, t) for t, p in zip(at, pitch)))


VOWELS = {"a": (760, 1180, 2700), "o": (460, 820, 2600), "e": (480, 1850, 2600), "u": (330, 720, 2400)}


def voice(seconds, pitch, vowel="a", seed=1, breath=.05):
    """A throat: a buzz whose pitch wavers, and the three tones of a vowel. `pitch` are points of a curve."""
    waver = 1 + .012 * np.sin(2 * np.pi * (5.2 + seed % 3) * time(seconds) + seed) + .01 * band(noise(seconds, seed), 1, 12)
    buzz = tone(curve(seconds, *pitch) * waver, saw) + breath * noise(seconds, seed + 9)
    return sum(band(buzz, f * .88, f * 1.13, 3) * loud for f, loud in zip(VOWELS[vowel], (1, .7, .3)))


def crowd(seconds, count, start, end, vowel, seed=1, claps=0):
    """Many people call at once, each in his own way; some clap."""
    dice = np.random.default_rng(seed)
    layers = []
    for i in range(count):
        late, high = dice.uniform(0, seconds * .25), dice.uniform(.75, 1.9)
        length = seconds - late - dice.uniform(0, seconds * .25)
        call = voice(length, ((0, start * high), (length * .3, max(start, end) * high), (length, end * high)), vowel, i + seed)
        layers.append((call * curve(length, (0, 0), (.12, 1), (length * .6, .8), (length, 0)), dice.uniform(.4, 1), late))
    for i in range(claps):
        layers.append((crack(.05, 700, 4200, .009, i), dice.uniform(.3, .9), dice.uniform(.1, seconds - .3)))
    return room(mix(*layers), 1, .4, 4000)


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
        foot = mix((thump(.2, 190 * s / weight, 62 / weight, .03 * weight), .9), (crack(.1, 300, 2600 / weight, .018, seed + i), .6),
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
