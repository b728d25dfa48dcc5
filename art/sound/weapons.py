"""What weapons and spells sound like. A size of 1 is a soldier's; bigger is lower and longer."""
import numpy as np

from sound.layers import bubbles, chirp, chosen, crack, crackling, explosion, rubble, rush, thump
from sound.loops import circle, wings
from sound.synth import (BELL, GLASS, METAL, WOOD, band, curve, decay, driven, mix, noise, room, saw, struck, time,
                         tone, triangle)
from sound.voices import voice


def blade(size, seed=1):
    """A swing, and the hit a tenth of a second later, when the effect is seen."""
    return mix((rush(.2 * size, 450 / size, 2600 / size, .45, .6, seed), .55),
               (struck(.4, 1020 / size, METAL, .045), .4, .1),
               (crack(.08, 1200, 9000, .01, seed), .6, .1), (thump(.2 * size, 260 / size, 88 / size, .028), .95, .1))


def blunt(size, seed=1):
    return mix((rush(.2, 350 / size, 1500 / size, .45, .8, seed), .5),
               (thump(.3 * size, 280 / size, 62 / size, .045 * size), 1.1, .1),
               (crack(.1, 300, 2600 / size, .016, seed), .6, .1), (struck(.15, 240 / size, WOOD, .02), .4, .1))


def saber(seed=1):
    hum = tone(curve(.34, (0, 110), (.1, 190 + 12 * seed), (.34, 100)), saw)
    return mix((band(hum, 90, 2200) * curve(.34, (0, 0), (.09, 1), (.34, 0)), 1), (crackling(.2, seed), .5, .1),
               (thump(.2, 260, 90, .025), .6, .1))


def shot(size, seed=1):
    return room(mix((crack(.16 * size, 500 / size, 8000, .014 * size, seed), 1),
                    (thump(.2 * size, 340 / size, 105 / size, .022 * size), 1)),
                .35, .12 * size, 3500)


def burst(count, size=.8):
    one = [shot(size, i + 1)[0] for i in range(3)]
    return mix(*((one[i % 3], .8 + .2 * (i % 2), i * .07) for i in range(count)))


def laser(size, seed=1):
    """A drop of light: falls from high to low at once."""
    fall = chirp(.3 * size, 2600 / size, 260 / size, .06 * size, saw)
    return room(mix((band(fall, 200, 7000), .8), (chirp(.3 * size, 1300 / size, 130 / size, .07 * size), .8),
                    (crack(.05, 2000, 9000, .008, seed), .4)), .4, .18)


def cannon(size, seed=1):
    return room(driven(mix((thump(.7 * size, 250 / size, 44 / size, .085 * size), 1.2),
                           (crack(.35 * size, 120, 2800 / size, .045, seed), .9),
                           (struck(.2, 700 / size, METAL, .02), .15)), 2),
                .7, .24, 2500)


def mortar():
    """A cork from a deep bottle."""
    return room(mix((chirp(.25, 130, 420, .05), .8), (thump(.4, 230, 58, .06), 1), (crack(.1, 200, 1800, .02), .4)),
                .6, .25, 2500)


def rocket(size, seed=1):
    return mix((rush(.8 * size, 260 / size, 2500 / size, .2, 1.1, seed), 1),
               (thump(.3, 240 / size, 66 / size, .05 * size), .7),
               (band(noise(.8 * size, seed + 3), 80, 520) * decay(.8 * size, .18 * size, .05), .8))


def arrow():
    return mix((chirp(.2, 420, 190, .03, triangle), .7), (rush(.3, 900, 4200, .25, .5), .6, .01),
               (struck(.1, 300, WOOD, .014), .6))


def zap(size, seed=3):
    return room(mix((crackling(.4 * size, seed), 1), (thump(.2 * size, 300 / size, 85 / size, .03 * size), .7)), .5, .2)


def flames():
    """A loop of fire that breathes."""
    return mix((wings(1.6, 9, 90, 900, 4, 1), 1), (wings(1.6, 23, 900, 3800, 5, 2), .3),
               (circle(1.6, *((crack(.05, 900, 5000, .008, i), s, at) for i, (s, at) in
                              enumerate(zip(chosen(2, .1, .4, 14), chosen(3, 0, 1.5, 14))))), .6))


def whistle(seconds, start, end, blow):
    """Something heavy comes down, and is there."""
    fall = chirp(seconds, start, end, seconds, triangle) * curve(seconds, (0, .1), (seconds * .9, 1), (seconds, 0))
    return mix((fall, .3), (rush(seconds, 400, 1800, .9), .3), (blow, 1, seconds))


def volley():
    """Thirty arrows leave, and thirty arrive."""
    leave, land = chosen(5, 0, .25, 14), chosen(6, .55, 1, 18)
    stuck = (mix((struck(.1, 340, WOOD, .012), 1), (crack(.05, 600, 4000, .008, i), .7)) for i in range(len(land)))
    return mix(*((arrow(), .3, at) for at in leave), *((blow, .5, at) for blow, at in zip(stuck, land)))


def plane():
    """Comes from the left, is gone to the right."""
    pitch = curve(2, (0, 118), (.9, 112), (1.15, 84), (2, 80))
    drone = band(tone(pitch, saw) + .6 * tone(pitch * 1.01, saw) + .5 * noise(2, 3), 70, 1900)
    drone = drone * curve(2, (0, 0), (1, 1), (2, 0)) ** 1.5
    way = curve(2, (0, 0), (2, 1))
    return np.array([drone * np.cos(way * np.pi / 2), drone * np.sin(way * np.pi / 2)])


def rolling(pitch):
    rumble = band(noise(1.9, 2), 50, 420) * curve(1.9, (0, 0), (.1, 1), (1.9, 0))
    bumps = ((mix((struck(.2, pitch * s, WOOD, .03), .7), (thump(.2, 170, 60, .03), .8)), s, i * .14)
             for i, s in enumerate(chosen(8, .7, 1.2, 13)))
    return mix((rumble, .9), *bumps)


def beam():
    """The sky opens: a chord of light that sweeps."""
    t = time(2.6)
    chord = sum(saw(2 * np.pi * f * (t + .002 * np.sin(2 * np.pi * 3 * t))) for f in (73.4, 110, 146.8, 220.5))
    light = band(chord, 90, 3200) * curve(2.6, (0, 0), (.15, 1), (2, .8), (2.6, 0))
    return room(mix((light, .35), (crackling(2.4, 5), .4, .1), (thump(1, 160, 36, .2), 1, .1)), .9, .3, 4000)


def blessing(notes, rise=True):
    """Glass that climbs over warm air."""
    bells = (struck(.9, p, GLASS if rise else BELL, .14) for p in notes)
    return room(mix(*((bell, .5, i * .07) for i, bell in enumerate(bells)), (rush(.7, 400, 2600, .7), .35)), .7, .3)


def fury():
    swell = curve(.7, (0, 0), (.08, 1), (.7, 0))
    call = mix(*((voice(.7, ((0, 120 * s), (.2, 190 * s), (.7, 130 * s)), "a", i) * swell, .5)
                 for i, s in enumerate((.8, 1, 1.25))))
    return room(mix((call, 1), (thump(.5, 190, 50, .1), 1), (thump(.5, 190, 50, .1), 1, .16),
                    (rush(.6, 300, 2400, .4), .5)), .7, .25)


WEAPONS = {
    **{f"sword_{i}": (lambda size=size, i=i: blade(size, i)) for i, size in ((1, 1), (2, .88), (3, 1.12))},
    "axe_1": lambda: blade(1.45, 4), "axe_2": lambda: blade(1.6, 5),
    "fist_1": lambda: blunt(1, 1), "fist_2": lambda: blunt(1.12, 2), "bite": lambda: blunt(.6, 3),
    "hammer_1": lambda: blunt(1.6, 4), "hammer_2": lambda: blunt(1.8, 5),
    "saber_1": saber, "saber_2": lambda: saber(2),
    "pistol_1": lambda: shot(.7), "pistol_2": lambda: shot(.76, 2), "rifle": lambda: shot(1, 3),
    "heavy_rifle": lambda: shot(1.5, 4),
    "burst_short": lambda: burst(4, .7), "burst_long": lambda: burst(8, .9),
    "laser_small": lambda: laser(.7), "laser": lambda: laser(1, 2), "laser_big": lambda: laser(1.7, 3),
    "cannon_small": lambda: cannon(.75), "cannon": lambda: cannon(1, 2), "cannon_big": lambda: cannon(1.35, 3),
    "mortar": mortar,
    "rocket_small": lambda: rocket(.75), "rocket": lambda: rocket(1, 2), "rocket_big": lambda: rocket(1.3, 3),
    "arrow": arrow, "zap": lambda: zap(1), "zap_big": lambda: zap(1.5, 4), "flames": flames,
    "toxic": lambda: mix((bubbles(.7, 18, 2), .8), (rush(.5, 300, 1200, .2, 1.2), .6)),
    "drill_hit": lambda: mix((wings(.4, 16, 200, 3000, 2) * curve(.4, (0, 0), (.05, 1), (.4, 0)), 1),
                             (blunt(1.2, 6), .6)),
}
IMPACTS = {  # where a shot lands, whoever fired it
    "bullet_hit": lambda: mix((crack(.08, 900, 6000, .008), 1), (struck(.12, 1500, METAL, .012), .3),
                              (thump(.1, 260, 120, .014), .5)),
    "blast_small": lambda: explosion(.7, .8, 4), "blast": lambda: explosion(1, 1.05, 5),
    "blast_big": lambda: explosion(1.8, 1.5, 9),
    "toxic_hit": lambda: mix((bubbles(.6, 12, 5), .7), (thump(.2, 200, 70, .03), .8), (crack(.2, 300, 1800, .04), .5)),
    "zap_hit": lambda: mix((crackling(.25, 8), 1), (thump(.15, 260, 90, .02), .6)),
    "flame_hit": lambda: rush(.4, 250, 1500, .2, 1.1, 4),
}
SPELLS = {
    "Fireball": lambda: mix((rush(.9, 250, 1900, .25, 1), 1), (wings(.9, 7, 90, 800, 2, 1) * decay(.9, .3, .05), .8)),
    "ToxicBomb": lambda: mix((whistle(.7, 900, 420, bubbles(.5, 12, 3)), 1), (rush(.5, 300, 1200), .5)),
    "EMPBomb": lambda: mix((chirp(.9, 180, 1500, .9, saw) * curve(.9, (0, 0), (.8, .5), (.9, 0)), .4),
                           (zap(1.3)[0], .9, .1)),
    "GiantBomb": lambda: whistle(1, 760, 300, thump(.6, 150, 44, .1)),
    "RocketBarrage": lambda: mix(*((rocket(1, i), .7, i * .17) for i in range(5))),
    "Arrows": volley, "AirStrike": plane,
    "BarbarianBarrel": lambda: rolling(210), "TheLog": lambda: rolling(140), "OrbitalStrike": beam,
    "Adrenaline": lambda: mix((blessing((587, 740, 880, 1175))[0], .8), (thump(.2, 120, 60, .04), 1),
                              (thump(.2, 120, 60, .04), .8, .16)),
    "Fury": fury, "MedKit": lambda: blessing((784, 988, 1175, 1568)),
    "Zap": lambda: mix((zap(1.8, 6)[0], 1), (rubble(.5, 6, 400), .15, .1)),
}
