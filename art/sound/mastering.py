"""From a rendered score to a piece as the game plays it."""
import numpy as np

from sound import synth
from sound.score import Score

LOUDNESS = -16  # dB


def wide(wave, more=.9):
    """Moves what is left or right farther out, but keeps the depths in the middle."""
    side = synth.band((wave[0] - wave[1]) / 2, 220, 18000, 1) * more
    return wave + np.array([side, -side])


def mastered(wave, loudness=LOUDNESS):
    """Clear in the depths, a little air, steady, as loud as everything else."""
    wave = wide(wave)
    wave = np.array([synth.band(channel, 36, 17000, 2) + .3 * synth.band(channel, 1800, 9000, 1) for channel in wave])
    level = np.sqrt(synth.averaged(np.pad((wave ** 2).mean(0), 4096, mode="edge"), 8193)) + 1e-6
    wave = wave / (level / np.median(level)) ** .25  # quiet and loud come a little closer
    for _ in range(3):  # the limiter costs a little loudness
        wave = synth.limited(wave * 10 ** ((loudness - synth.loudness(wave)) / 20))
    return wave


def looped(write, tempo, beats, loudness=LOUDNESS):
    """Cut out of its second time, so that what still sounds at the end sounds at the beginning."""
    score = Score(tempo)
    write(score, 0)
    write(score, beats)
    length, whole = round(beats * 60 / tempo * synth.RATE), score.play()
    once, blend = whole[:, length:length * 2].copy(), np.linspace(0, 1, 2000)
    once[:, -2000:] += (whole[:, length - 2000:length] - once[:, -2000:]) * blend  # ends as what comes before it
    around = np.pad(once, ((0, 0), (synth.RATE, synth.RATE)), mode="wrap")
    return mastered(around, loudness)[:, synth.RATE:-synth.RATE]
