"""Units come, go about, and go: troops have voices, machines have motors."""
import numpy as np

from sound.layers import chirp, crack, crackling, explosion, played, rubble, rush, sparkle, thump, with_score
from sound.loops import circle, engine, hum, steps, wings
from sound.synth import METAL, WOOD, band, curve, driven, mix, noise, room, struck
from sound.voices import voice


def call(pitch, vowel, seconds=.2, rise=1.25, seed=1):
    """A short shout of somebody small."""
    return voice(seconds, ((0, pitch), (seconds * .4, pitch * rise), (seconds, pitch * .9)), vowel, seed) * curve(
        seconds, (0, 0), (.02, 1), (seconds * .6, .8), (seconds, 0))


def landing(size):
    """Falls out of the light and lands."""
    return mix((rush(.35, 500 / size, 3600 / size, .85), .45), (thump(.5, 240 / size, 58 / size, .08 * size), 1, .28),
               (crack(.2, 150, 1500, .03), .5, .28))


def arrives(size, pitch, vowel, seed=1):
    return room(mix((landing(size), 1), (call(pitch, vowel, .24, 1.3, seed), .8, .42)), .5, .15)


def falls(size, pitch, seed=1):
    """Poof, and a small cry."""
    return room(mix((call(pitch, "o", .28, .8, seed), .9), (crack(.4, 250, 2400 / size, .06), .8, .05),
                    (thump(.3, 200 / size, 70 / size, .04), .8, .08), (sparkle(.6, 5), .15, .1)), .4, .15)


def starts(seconds, pitch, beats):
    """A motor that coughs and then runs."""
    blows = np.cumsum(np.linspace(2.2, 1, beats)) / beats * seconds * .62
    fires = (mix((thump(.16, pitch * 2.4, pitch, .022), 1), (crack(.06, 120, 1000, .012, i), .7)) for i in range(beats))
    return mix((landing(1.3), .8), *((fire, .35 + .5 * i / beats, .3 + blows[i]) for i, fire in enumerate(fires)))


def bot(rising):
    """Three tones of a small machine that wakes, or sleeps for ever."""
    tones = (520, 780, 1170) if rising else (900, 600, 300)
    beeps = ((band(np.sign(chirp(.09, p, p * (1.1 if rising else .8), 1)) * curve(.09, (0, 1), (.09, 0)), 200, 4000),
              .35, i * .08)
             for i, p in enumerate(tones))
    return room(mix(*beeps, (landing(.9), .8) if rising else (explosion(.6, .7, 3)[0], .8, .2)), .4, .15)


def wreck(size, seed):
    parts = ((struck(.4, p / size, METAL, .04), .25, .15 + i * .09) for i, p in enumerate((900, 640, 1150, 480)))
    return room(mix((explosion(1.1 * size, size, seed)[0], 1), *parts), .7, .2, 3000)


def collapse(size):
    dust = band(noise(2 * size, 2), 40, 700) * curve(2 * size, (0, 0), (.15, 1), (.8, .5), (2 * size, 0))
    fall = mix((rubble(1.7 * size, round(46 * size), 210 / size, 3), .9), (thump(1.4, 130 / size, 34, .3), 1),
               (dust, .9))
    return room(driven(fall, 1.5), 1.1, .3, 2000)


def builder():
    """Lands, and three blows of a hammer."""
    blows = ((mix((struck(.2, 420, WOOD, .025), 1), (struck(.2, 1300, METAL, .02), .3)), .7, .45 + i * .13)
             for i in range(3))
    return room(mix((landing(1.6), 1), *blows), .6, .2)


def treads():
    links = ((struck(.1, 560 + 60 * (i % 3), METAL, .01), .3, i * .1) for i in range(12))
    return mix((engine(1.2, 18, 36, 700), 1), (circle(1.2, *links), .5))


def factory():
    press = mix((struck(.3, 900, METAL, .03), .4), (thump(.2, 160, 70, .03), .8))
    return mix((engine(2, 12, 40, 500), .6), (circle(2, *((press, 1, at) for at in (0, .5, 1, 1.25))), .8))


def radio():
    words = np.sign(voice(.7, ((0, 190), (.3, 240), (.7, 170)), "a"))
    return band(words * .3 + .2 * noise(.7), 700, 2600) * curve(.7, (0, 0), (.05, 1), (.6, 1), (.7, 0))


def hero(effect, program, line):
    """Everybody turns the head: a few notes of his own."""
    return with_score(mix((landing(1.4), 1), (effect, .6, .3)),
                      played(1.8, 140, [(program, 112, line), (61, 70, "r:.7 (D4 A4 D5):2")]), .9)


ARRIVALS = {
    "soldier_1": lambda: arrives(.9, 300, "a"), "soldier_2": lambda: arrives(1, 260, "e", 2),
    "brute": lambda: arrives(1.3, 170, "o", 3),
    "tiny": lambda: arrives(.7, 480, "e", 4), "robot": lambda: bot(True), "motor": lambda: starts(.9, 46, 9),
    "heavy_motor": lambda: starts(1.1, 34, 8),
    "rotor": lambda: mix((wings(1.1, 11, 70, 1400, 3) * curve(1.1, (0, 0), (.8, 1), (1.1, 0)), 1),
                         (rush(.9, 200, 1300, .7), .6)),
    "hover": lambda: mix((hum(.9, 200) * curve(.9, (0, 0), (.6, 1), (.9, 0)), .5), (chirp(.7, 220, 880, .4), .4),
                         (sparkle(.8, 6), .2, .2)),
    "builder": builder,
    "ozuren": lambda: hero(crackling(.6, 4), 107, "D5:.3 F5:.3 G5:.3 A5:.3 D6:1.5"),
    "blaster": lambda: hero(rush(.4, 900, 4000), 30, "(D3 A3):.3 (D3 A3):.3 (F3 C4):.4 (D3 A3):1.6"),
    "veskar": lambda: hero(struck(.7, 800, METAL, .1), 60, "(D3 A3):.6 (F3 C4):.4 (A3 D4):1.8"),
    "bigfist": lambda: hero(thump(.6, 150, 38, .14), 58, "D2:.4 D2:.3 A2:.3 D2:1.8"),
}
ENDS = {
    "soldier_falls_1": lambda: falls(.9, 330), "soldier_falls_2": lambda: falls(1, 280, 2),
    "brute_falls": lambda: falls(1.4, 170, 3),
    "tiny_falls": lambda: falls(.7, 520, 4), "robot_falls": lambda: bot(False),
    "wreck_small": lambda: wreck(.8, 4), "wreck": lambda: wreck(1.1, 6), "wreck_big": lambda: wreck(1.5, 8),
    "collapse": lambda: collapse(.8), "collapse_big": lambda: collapse(1.2),
}
FEET = {  # heard as the model puts them down
    "stomp_1": lambda: steps(.34, 1, 2, .6, 3), "stomp_2": lambda: steps(.34, 1, 2.1, .5, 4),
    "leap": lambda: mix((rush(.3, 300, 2200, .3), .6), (call(210, "o", .16, 1.4, 5), .5)),
    "touchdown": lambda: mix((thump(.4, 190, 46, .1), 1), (crack(.22, 140, 1400, .05), .7), (rush(.3, 300, 900, .1), .3)),
}
MOVES = {  # loops
    "boots": lambda: steps(1.2, 4), "iron_boots": lambda: steps(1.4, 4, 1.3, .3, 2),
    "small_wheels": lambda: engine(1, 26, 62, 1400, .3, 2), "wheels": lambda: engine(1.2, 24, 46),
    "treads": treads, "factory": factory,
    "rolling": lambda: mix((wings(1, 6, 120, 900, 3, 1), .8),
                           (circle(1, *((struck(.1, 760, METAL, .012), .4, i / 6) for i in range(6))), .5)),
    "rotor_loop": lambda: wings(1, 13, 60, 1300, 5),
    "propeller": lambda: mix((wings(1, 38, 100, 1500, 4, 1), .7), (hum(1, 76, sway=2), .3)),
    "swarm": lambda: mix((hum(1, 210, ((1, 1), (2, .8), (3, .7), (4, .5), (5, .4)), 6), .4),
                         (hum(1, 236, ((1, 1), (2, .8), (3, .6)), 5), .4),
                         (hum(1, 187, ((1, 1), (2, .8), (3, .6)), 7), .3)),
    "digging": lambda: mix((wings(1.2, 22, 60, 700, 3), 1),
                           (circle(1.2, *((crack(.1, 200, 2600, .02, i), .6, i * .15) for i in range(8))), .7)),
}
IDLES = {
    "purr": lambda: engine(1.6, 20, 40, 500) * curve(1.6, (0, 0), (.2, 1), (1.2, 1), (1.6, 0)), "radio": radio,
}
