"""What effects are made of: wind, blows, bells, rubble, short scores."""
import numpy as np

from sound.score import Score
from sound.synth import (BELL, GLASS, RATE, WOOD, band, curve, decay, driven, mix, noise, room, saw, struck, swept,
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
