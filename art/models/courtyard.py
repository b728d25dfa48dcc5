"""The battlefield "Courtyard": the king's own garden, clipped and gilded, below his castle's walls."""
import math
import random

from models import plants
from models.field import every_other, tiles
from models.garden import CAPTURE, CLASH, Garden
from models.palette import repaint
from models.plants import grown

COLORS = {
    "grass": "#7DCB58", "grass_light": "#A4E27A", "grass_dark": "#F0BE4A", "path": "#F2D9C8", "path_edge": "#F0BE4A",
    "pave": "#FBF1E0", "pave_dark": "#C9A8EC", "bank": "#E6D6C4", "bed": "#4CC4CE", "floor": "#D8BE96",
    "water": "#48CCDA", "water_light": "#A4F2F0", "water_deep": "#35B4CE", "foam": "#FFFFFF40",
    "rock": "#EADCCB", "rock_dark": "#C9B4B8", "leaf": "#3E9A4C", "leaf_light": "#67BC4E", "leaf_dark": "#2A7A50",
    "mown": "#8BD663", "marble": "#FFF8EC", "marble_dark": "#DCCBD2", "royal": "#8A4FE0", "royal_dark": "#6234B4",
    "royal_light": "#B98AFF", "wall": "#E9CFA8", "wall_dark": "#CFAC8A", "rose": "#FF5F9A", "peach": "#FFB08A",
    "gilt": "#FFD04A60",
}


WELLS = [(-11.9, 5.2), (11.9, 7.8), (-11.9, 13.2), (11.9, 15.8)]
CROWNS = [(11.7, 3.4), (-11.7, 9.4), (11.7, 11.8), (-11.7, 17.4)]


@grown
def hedge(p, length=1.95):
    p.box((length, .62, .5), "leaf", bevel=.08)
    p.box((length - .1, .46, .1), "leaf_light", at=(0, 0, .46), bevel=.04)
    p.box((.36, .74, .62), "marble", at=(length / 2, 0, 0), bevel=.05)
    p.ball(.34, "gilt", rings=3, sides=7, at=(length / 2, 0, .74))


@grown
def roses(p, seed, flower):
    """A low bed behind a marble kerb."""
    dice = random.Random(seed)
    p.box((1.5, .86, .2), "marble", bevel=.05)
    for i in range(3):
        p.ball((.74, .7, .62), ("leaf_light", "leaf")[i % 2], rings=3, sides=7, at=(i * .44 - .44, 0, .26), cut=.2)
        for _ in range(4):
            a = dice.uniform(0, math.tau)
            p.ball(.2, flower, rings=2, sides=6,
                   at=(i * .44 - .44 + math.cos(a) * .2, math.sin(a) * .22, .48 + dice.uniform(0, .1)))


@grown
def cushion(p, flower):
    """Flowers so dense that one sees no leaves."""
    for i in range(5):
        a = i * 2.4
        p.ball((.62, .62, .5), flower if i % 2 else "leaf_light" if i == 2 else flower, rings=3, sides=6, cut=.3,
               at=(math.cos(a) * .36 * (i > 0), math.sin(a) * .36 * (i > 0), .1 + .1 * (i == 0)))


@grown
def topiary(p, shape):
    """In a gilded pot: a cone, or balls on a stem."""
    p.lathe([(.28, 0), (.4, .1), (.46, .5), (.52, .56), (.5, .64), (0, .6)], ("marble", "gilt"), sides=8)
    if shape == "cone":
        p.lathe([(.5, 0), (.56, .12), (.3, .95), (0, 1.6)], "leaf", sides=9, at=(0, 0, .6))
        p.ball(.2, "gilt", rings=3, sides=6, at=(0, 0, 2.2))
    else:
        p.tube(.08, 1.6, "bark", at=(0, 0, .5), sides=6, bevel=.02)
        p.ball(1.0, "leaf_light", rings=4, sides=9, at=(0, 0, 1.0))
        p.ball(.68, "leaf_light", rings=4, sides=8, at=(0, 0, 1.75))


@grown
def fountain(p):
    for z, radius, high in ((0, 1.5, .5), (.72, .82, .26), (1.28, .44, .2)):
        p.lathe([(radius * .8, z), (radius, z + high * .7), (radius, z + high), (radius * .86, z + high),
                 (radius * .84, z + high * .7), (0, z + high * .7)], "marble", sides=10)
        p.lathe([(radius * .86, z + high * .82), (0, z + high * .9)], ("water", "water_light"), sides=10)
    p.lathe([(.3, .3), (.16, .5), (.14, 1.3), (.2, 1.4)], "marble_dark", sides=8)
    p.shard((.3, .5), ("gilt", "gold", "cream"), at=(0, 0, 1.62))


@grown
def monument(p):
    """The crown that all of this belongs to."""
    p.box((1.3, 1.3, .26), "marble_dark", bevel=.06)
    p.box((.95, .95, .8), "marble", at=(0, 0, .24), bevel=.06, taper=.9)
    p.box((1.1, 1.1, .16), "marble", at=(0, 0, 1.0), bevel=.05)
    p.lathe([(.42, 0), (.46, .06), (.46, .26), (.36, .26), (.36, .06), (.42, 0)], "gilt", sides=10, at=(0, 0, 1.16))
    for i in range(5):
        a = i * math.tau / 5
        p.lathe([(.13, 0), (0, .44)], "gilt", sides=4, at=(math.cos(a) * .41, math.sin(a) * .41, 1.38))
        p.ball(.13, "rose", rings=2, sides=5, at=(math.cos(a) * .42, math.sin(a) * .42, 1.84))
    p.ball((.72, .72, .5), "royal", rings=3, sides=9, at=(0, 0, 1.42), cut=.4)


@grown
def banner(p):
    p.box((.5, .5, .2), "marble", bevel=.05)
    p.tube(.09, 3.3, "gold", at=(0, 0, .1), sides=6, bevel=.02)
    p.ball(.26, "gilt", rings=3, sides=7, at=(0, 0, 3.5))
    p.box((1.3, .1, .12), "gold", at=(0, -.1, 3.06), bevel=.03)
    p.prism([(-.55, 0), (0, -.34), (.55, 0), (.55, 1.75), (-.55, 1.75)], .06, "royal", at=(0, -.12, 1.3), bevel=.02)
    p.prism([(-.55, 0), (-.4, -.1), (-.4, 1.75), (-.55, 1.75)], .09, "gold", at=(0, -.12, 1.3), bevel=0)
    p.prism([(.4, -.1), (.55, 0), (.55, 1.75), (.4, 1.75)], .09, "gold", at=(0, -.12, 1.3), bevel=0)
    star = [(math.sin(i * math.pi / 4) * reach, math.cos(i * math.pi / 4) * reach)
            for i, reach in enumerate((.3, .1) * 4)]
    p.prism(star, .1, "gilt", at=(0, -.12, 2.2), bevel=0)


@grown
def swan(p):
    p.lathe([(0, -.62), (.3, -.3), (.36, .1), (.2, .5), (0, .62)], "white", sides=10, at=(0, 0, .16), turn=(-90, 0, 0))
    for s in (-1, 1):
        p.prism([(0, -.3), (s * .3, -.5), (s * .42, 0), (s * .24, .36), (0, .3)][::s], .12, "marble",
                at=(s * .06, -.1, .42), turn=(-84, 0, 0), bevel=.04)
    for y, z in ((.56, .34), (.68, .52), (.7, .72)):
        p.ball(.22, "white", rings=3, sides=7, at=(0, y, z))
    p.ball((.26, .36, .26), "white", rings=3, sides=8, at=(0, .8, .88))
    p.lathe([(.09, 0), (0, .26)], "orange", sides=6, at=(0, .94, .86), turn=(-90, 0, 0))


@grown
def rampart(p, length=3.2, height=2.5):
    """A stretch of the castle's wall."""
    p.box((length, .9, height), "wall", bevel=.05)
    p.box((length, 1.14, .22), "marble", at=(0, 0, height - .5), bevel=.04)
    for i in range(3):
        p.box((length / 5, 1.1, .46), "wall", at=((i - 1) * length / 3, 0, height - .08), bevel=.05)
    for i in range(6):
        p.box((.42, .95, .22), "wall_dark", at=((i % 3 - 1) * .9 + (i > 2) * .35, 0, .4 + (i > 2) * .8), bevel=.02)


@grown
def keep(p, height=4.2):
    """A round tower with a royal roof."""
    p.lathe([(1.3, 0), (1.15, .4), (1.05, height - .5), (1.3, height - .2), (1.3, height)], "wall", sides=10)
    p.lathe([(1.36, height - .12), (1.4, height), (1.36, height + .14)], "marble", sides=10)
    p.lathe([(1.5, 0), (1.46, .14), (.7, 1.5), (0, 2.7)], ("royal", "royal_dark"), sides=10, at=(0, 0, height + .1))
    p.ball(.34, "gilt", rings=3, sides=7, at=(0, 0, height + 2.8))
    for i in range(6):
        a = i * math.tau / 6
        p.box((.34, .1, .66), "gilt", at=(math.cos(a) * 1.08, math.sin(a) * 1.08, height * .55),
              turn=(0, 0, math.degrees(a) + 90), bevel=.03)


@grown
def bridge(p):
    """Marble, with a balustrade and golden lamps."""
    arch = lambda y: .2 * (1 - (y / 2.3) ** 2)
    for i in range(9):
        y = (i - 4) * .5
        slope = math.degrees(math.atan(.4 * y / 5.3))
        p.box((2.0, .48, .2), ("path", "marble")[i % 2], at=(0, y, arch(y) - .16), turn=(-slope, 0, 0), bevel=.02)
        for s in (-1, 1):
            p.box((.42, .48, .22), "gilt", at=(s * 1.22, y, arch(y) - .16), turn=(-slope, 0, 0), bevel=.02)
    for s in (-1, 1):
        for i in range(7):
            y = (i - 3) * .6
            p.lathe([(.08, 0), (.12, .12), (.07, .3)], "marble_dark", sides=6, at=(s * 1.5, y, arch(y)))
        for a, b in ((-2.1, -.7), (-.7, .7), (.7, 2.1)):
            p.box((.24, 1.45, .12), "marble", at=(s * 1.5, (a + b) / 2, (arch(a) + arch(b)) / 2 + .3), bevel=.03,
                  turn=(math.degrees(math.atan2(arch(b) - arch(a), 1.4)), 0, 0))
        for y in (-2.1, 2.1):
            p.box((.4, .4, .8), "marble", at=(s * 1.5, y, -.2), bevel=.06)
            p.ball(.3, "gilt", rings=4, sides=8, at=(s * 1.5, y, .72))


def plant_field(garden):
    free = lambda field, x, y: field.free(x, y, .42)
    for flower in ("white", "rose", "royal_light"):
        garden.put(f"flower_{flower}", plants.tuft("grass_light", flower), garden.scatter(7, free, .8, 1.1),
                   occlusion=False)
    garden.put("tuft", plants.tuft("grass_light"), garden.scatter(18, free, .6, .9), occlusion=False)


def plant_beds(garden):
    """Hedges all along the field, beds and clipped trees behind them."""
    put = garden.put
    put("hedge", hedge(), garden.along_edge(30, .55, 0, 1, 1, turn=0))
    put("mid_hedge", hedge(), [(s * 9.55, y, 0, 90, 1) for s in (-1, 1) for y in (.3, 1.6)], only=CAPTURE)
    beds = garden.along_edge(32, 1.35, 0, 1, 1, turn=0)
    garden.share("roses", beds[::2], roses(1, "rose"), roses(2, "white"), roses(3, "peach"))
    garden.share("topiary", beds[1::2], topiary("cone"), topiary("balls"))
    rows = [spot for out in (2.15, 2.95, 3.7) for spot in garden.along_edge(52, out, .05, .9, 1.1)
            if all(math.hypot(spot[0] - x, spot[1] - y) > 1.7 for x, y in WELLS + CROWNS)]
    garden.share("cushion", rows, *(cushion(flower) for flower in ("rose", "white", "royal_light", "blossom", "peach")))


def adorn(garden):
    put = garden.put
    put("bridge", bridge(), [(5.5, 0, 0, 0, 1)], only=CLASH)
    put("fountain", fountain(), [(x, y, 0, 0, .9) for x, y in WELLS])
    garden.play("Fountain", *[(x, y, 1.6) for x, y in WELLS])
    put("monument", monument(), [(x, y, 0, 0, 1) for x, y in CROWNS])
    put("sway_banner", banner(), [(-11.3, 2.6, 0, 0, 1), (11.3, 5.6, 0, 0, 1), (-11.3, 7.4, 0, 0, 1),
                                  (11.3, 9.9, 0, 0, 1),
                                  (-11.3, 11.3, 0, 0, 1), (11.3, 13.7, 0, 0, 1), (-11.3, 15.4, 0, 0, 1),
                                  *[(x, 20.4, 0, 0, 1) for x in (-7.6, -4.6, -1.8, 1.8, 4.6, 7.6)]])
    put("swan", swan(), [(1.7, .35, -.32, 70, 1.1), (.3, -.5, -.32, 60, .8)], only=CLASH)
    put("lily", plants.lily(True), [(8.4, .2, -.3, 20, .9), (3, -.4, -.3, 90, .8)], only=CLASH)
    garden.play("Butterflies", (-10.2, 6.6, .8), (10.4, 12, .8))


def wall_in(garden):
    spots = [(s * 14.4, 3.7 + i * 3.2, -.1, 90, 1) for s in (-1, 1) for i in range(6)]
    garden.put("rampart", rampart(), spots + [(x * 3.2, 22.6, -.1, 0, 1) for x in range(-4, 5) if x])
    garden.put("keep", keep(), [(-14.4, 8.4, 0, 0, 1), (14.4, 11.4, 0, 0, 1), (-14.4, 22.6, 0, 0, 1.15),
                                (14.4, 22.6, 0, 0, 1.15), (-1.9, 22.8, 0, 0, 1), (1.9, 22.8, 0, 0, 1)])
    trees = [(x, 25.6 + abs(x) % 3 * .5, 0, x * 30, 1.5) for x in range(-15, 16, 3)]
    trees += [(s * 17.6, y, 0, y * 40, 1.5) for s in (-1, 1) for y in range(3, 24, 4)]
    garden.share("tree", trees, plants.tree(3, ("leaf", "leaf_light", "leaf")), plants.tree(5, ("leaf_dark", "leaf")))


def arena_courtyard():
    repaint(COLORS)
    garden = Garden(seed=21, wild=0, rise=lambda out, x, y: 0,
                    lawn=lambda field: [("mown", tiles(1.5, 1.5, every_other))],
                    lanes=lambda field: [("marble", tiles(1, 1, every_other))],
                    paving=lambda field: [("pave_dark", lambda x, y: field.plaza(x, y) + .7)])
    far = garden.arena.part("far")
    for s in (-1, 1):
        far.box((60, 40, .2), "leaf_dark", at=(0, s * 40.5, -.22), bevel=0)
        far.box((24, 44, .2), "leaf", at=(s * 24.2, 0, -.22), bevel=0)
    garden.begin()
    adorn(garden)
    plant_field(garden)
    plant_beds(garden)
    wall_in(garden)
    return garden.done()
