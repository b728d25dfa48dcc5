"""The shooting range: two weapons from near by, with all that clicks and slides on them."""
import numpy as np

from sound.layers import crack, rush, thump
from sound.loops import circle
from sound.synth import METAL, RATE, WOOD, band, curve, mix, noise, room, struck, tone
from sound.weapons import shot


def clack(height, loud=1, wood=False):
    """Metal meets metal, or wood."""
    return mix((struck(.12, height, WOOD if wood else METAL, .012), .7 * loud), (crack(.05, height, 9000, .006), .8 * loud))


def gun_loop():
    """Four shots, a tenth of a second apart, that join without a seam."""
    return circle(.4, *((np.atleast_2d(shot(.8, i + 1))[0], 1, i * .1) for i in range(4)))


def gun_tail():
    return room(mix((np.atleast_2d(shot(.9, 3))[0], 1), (clack(1900, .3), .4, .06)), .6, .3, 3000)


def gun_reload():
    return mix((clack(1300), .8), (clack(500, wood=True), .9, .3), (rush(.25, 400, 1800, .5, .6, 2), .3, .5),
               (clack(620, wood=True), 1, 1.0), (clack(1500), .8, 1.45), (clack(1000), 1, 1.7))


def gun_hot():
    """Steam, and a bell that says enough."""
    hiss = band(noise(1.1, 4), 2500, 9000) * curve(1.1, (0, 0), (.05, 1), (1.1, 0))
    return mix((hiss, .6), (struck(.6, 880, METAL, .2), .5), (struck(.6, 660, METAL, .2), .5, .14))


def rifle_shot():
    return room(mix((crack(.2, 300, 8000, .02, 5), 1.1), (thump(.5, 300, 52, .07), 1.3)), .5, .2, 3500)


def rifle_tail():
    """The shot comes back from the hills."""
    echo = band(noise(1.4, 8), 120, 1400) * curve(1.4, (0, 0), (.08, 1), (.5, .3), (1.4, 0))
    return room(echo, .8, .5, 2000)


def rifle_bolt():
    return mix((clack(1600), .8), (rush(.12, 700, 2600, .5, .5, 3), .4, .08), (clack(1100), 1, .22), (clack(1400), 1, .5))


def rifle_reload():
    return mix((clack(1100), .8), *((clack(2100 + 90 * i), .6, .5 + .38 * i) for i in range(5)), (clack(1300), 1, 2.7))


def bullet_ride():
    """Air that is torn, and a long string beneath it."""
    wind = band(noise(1.2, 6), 500, 2600) * (1 + .4 * np.sin(np.arange(int(1.2 * RATE)) / RATE * np.pi * 10))
    return circle(1, (wind, .5), (tone(np.full(RATE, 110.)), .5))


SHOOTING = {recipe.__name__: recipe for recipe in (
    gun_loop, gun_tail, gun_reload, gun_hot, rifle_shot, rifle_tail, rifle_bolt, rifle_reload, bullet_ride)}
SHOOTING["empty"] = lambda: clack(2400, .8)
