"""The wallet and its key: only pictures show them. Each returns the models of its picture."""
from pictures.spells import model


def token(p, at, turn, size=1):
    p.tube(.42 * size, .14 * size, "gold", at=at, turn=turn, sides=20, bevel=.04 * size)
    p.tube(.3 * size, .18 * size, "orange", at=at, turn=turn, sides=20, bevel=.02 * size)
    p.lathe([(.13 * size, 0), (.12 * size, .22 * size)], "blossom", at=at, turn=turn, sides=4)


@model
def purse(p):
    p.box((2.5, .3, 1.75), "wood", at=(0, .16, 0), bevel=.12)
    for x, y, z, turn, color in ((-.25, .02, .62, -7, "lawn_light"), (.2, .1, .5, 5, "leaf_light")):
        p.box((1.8, .06, 1.5), color, at=(x, y, z), turn=(0, turn, 0), bevel=.02)
        p.tube(.24, .09, "cream", at=(x - .3, y + .045, z + 1.18), turn=(90, 0, 0), sides=14, bevel=.01)
    p.box((2.6, .34, 1.55), "pave_dark", at=(0, -.2, 0), bevel=.13)
    for i in range(8):
        for z in (1.34, .14):
            p.box((.17, .05, .05), "cream", at=(i * .29 - 1.02, -.375, z), bevel=.015)
    p.box((.95, .5, .5), "violet", at=(1.02, -.2, .52), bevel=.14)
    p.ball((.28, .16, .28), "gold", at=(.78, -.45, .77), rings=6, sides=12)
    for at, turn, size in (((-1.25, -.75, .4), (78, 0, 24), 1), ((-.62, -.95, .02), (4, 0, 0), .9),
                           ((-.56, -.9, .16), (2, 6, 40), .9), ((.75, 0, 1.95), (70, 20, -20), .8)):
        token(p, at, turn, size)


@model
def key(p):
    ring = [(.36, -.14), (.66, -.14), (.74, -.06), (.74, .06), (.66, .14), (.36, .14), (.36, -.14)]
    p.lathe(ring, "gold", turn=(90, 0, 0), sides=18)
    p.tube(.17, 1.7, "gold", at=(0, 0, -2.3), bevel=.05)
    p.tube(.24, .16, "orange", at=(0, 0, -.94), bevel=.04)
    for z, wide in ((-2.2, .52), (-1.76, .4)):
        p.box((wide, .24, .26), "gold", at=(wide / 2 + .08, 0, z), bevel=.06)
    p.lathe([(0, -.3), (.2, 0), (0, .34)], "glow", sides=6)
