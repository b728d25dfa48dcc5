"""The battlefield "Tokyo": a garden in the blue hour, cherry trees and lanterns, the lights of the city behind them."""
import math
import random

from models import plants
from models.garden import CAPTURE, CLASH, Garden
from models.palette import repaint
from models.plants import grown

COLORS = {
    "grass": "#5CC09A", "grass_light": "#84DDB2", "grass_dark": "#429A80", "path": "#C9BCE0", "path_edge": "#8E7FB8",
    "pave": "#DCD2EE", "pave_dark": "#B7A8D6", "bank": "#8E7FB8", "bed": "#2E3F8F", "floor": "#3B4C86",
    "water": "#3A56B8", "water_light": "#F08AC8", "water_deep": "#2C3F9A", "foam": "#BFD4FF30",
    "rock": "#8F8BB8", "rock_dark": "#67628F", "leaf": "#2F8C86", "leaf_light": "#4DB39A", "leaf_dark": "#2A5F80",
    "blossom": "#FFC2E0", "bark": "#6B4468", "wood": "#A8678A", "sand": "#B87898",
    "cherry": "#FF9CCB", "cherry_light": "#FFC6E2", "cherry_dark": "#E873B2", "vermilion": "#F2704A",
    "wall": "#5A5FA8", "wall_dark": "#464A8C", "wall_light": "#7A7FC4", "roof": "#393C78",
    "window": "#FFD98AD0", "lamp": "#FFC870FF", "neon_pink": "#FF5FC8FF", "neon_blue": "#5FE8FFFF",
    "neon_green": "#8CFFB0FF",
}


@grown
def stone_lantern(p):
    p.box((.66, .66, .16), "rock", bevel=.05)
    p.box((.34, .34, .4), "rock_dark", at=(0, 0, .14), bevel=.05, taper=.85)
    p.box((.8, .8, .14), "rock", at=(0, 0, .5), bevel=.05)
    p.box((.6, .6, .5), "lamp", at=(0, 0, .62), bevel=.06)
    p.lathe([(.5, 0), (.54, .08), (.2, .26), (0, .3)], "rock", sides=4, at=(0, 0, 1.12))


@grown
def paper_lanterns(p, colors):
    """Three on a line between two posts."""
    for x in (-1.5, 1.5):
        p.tube(.1, 2.1, "bark", at=(x, 0, 0), sides=6, bevel=.03)
        p.ball(.24, "gold", rings=3, sides=6, at=(x, 0, 2.1))
    p.box((3.1, .08, .08), "bark", at=(0, 0, 1.94), bevel=.02)
    for i, color in enumerate(colors):
        x = (i - 1) * .85
        p.ball((.62, .62, .66), color, rings=5, sides=9, at=(x, 0, 1.5))
        for z in (1.16, 1.76):
            p.tube(.17, .1, "ink", at=(x, 0, z), sides=8, bevel=.02)


@grown
def vending_machine(p):
    p.box((.8, .6, 1.25), "white", bevel=.07)
    p.box((.84, .64, .16), "vermilion", at=(0, 0, 1.12), bevel=.04)
    p.box((.64, .08, .62), "neon_blue", at=(0, -.29, .46), bevel=.02)
    for i in range(6):
        p.box((.12, .1, .2), ("vermilion", "gold", "cherry_dark")[i % 3],
              at=(i % 3 * .19 - .19, -.31, .52 + i // 3 * .27), bevel=0)
    p.box((.5, .08, .14), "ink", at=(0, -.29, .18), bevel=.02)


@grown
def neon_sign(p, color):
    """A tall sign with a bowl, a fish or whatever one sees in its strokes."""
    p.tube(.09, 1.2, "ink", sides=6, bevel=.02)
    p.box((.95, .26, 2.0), "roof", at=(0, 0, .9), bevel=.07)
    for s in (-1, 1):
        for x in (-.36, .36):
            p.box((.07, .05, 1.76), color, at=(x, s * .14, 1.02), bevel=0)
        for z in (1.0, 2.72):
            p.box((.78, .05, .07), color, at=(0, s * .14, z), bevel=0)
        for i, (wide, x) in enumerate(((.42, 0), (.3, -.04), (.42, 0), (.16, .1), (.42, 0))):
            p.box((wide, .05, .11), "window" if i % 2 else color, at=(x, s * .15, 1.24 + i * .29), bevel=0)
    p.box((.99, .12, .08), color, at=(0, 0, 2.88), bevel=0)


@grown
def mound(p, seed, color, flowers=None):
    """A clipped azalea."""
    dice = random.Random(seed)
    p.ball((1.25, 1.15, 1.05), color, rings=4, sides=9, cut=.42, at=(0, 0, .1))
    for i in range(7 if flowers else 0):
        a, up = i * 2.4, dice.uniform(.25, .5)
        out = math.sqrt(max(0, 1 - (up / .56) ** 2)) * .6
        p.ball(.2, flowers, rings=2, sides=5, at=(math.cos(a) * out, math.sin(a) * out * .92, .08 + up))


@grown
def bamboo(p, seed):
    dice = random.Random(seed)
    for i in range(5):
        x, y, tall = math.cos(i * 1.3) * .45, math.sin(i * 1.3) * .45, dice.uniform(2.2, 3.2)
        for j in range(4):
            p.tube(.1, tall / 4 - .02, ("leaf_light", "leaf")[i % 2], at=(x, y, j * tall / 4), sides=6, bevel=.03)
        for j in range(4):
            plants.leaf(p, .85, .26, ("leaf_light", "leaf")[j % 2], (x, y, tall - .1 - j * .22),
                        (0, 0, j * 95 + i * 40), droop=.5, lift=.5, fold=.04)


@grown
def gate(p):
    """Two vermilion posts under a curved beam."""
    for x in (-1.25, 1.25):
        p.tube(.24, .3, "ink", at=(x, 0, 0), sides=8, bevel=.05)
        p.tube(.17, 2.7, "vermilion", at=(x, 0, .2), turn=(0, -x * 2.4, 0), sides=8, bevel=.03)
    p.box((2.9, .2, .22), "vermilion", at=(0, 0, 2.0), bevel=.04)
    p.prism([(-2.0, .3), (-1.2, .1), (1.2, .1), (2.0, .3), (1.94, .56), (1.2, .36), (-1.2, .36), (-1.94, .56)], .36,
            "vermilion", at=(0, 0, 2.5), bevel=.05)
    p.prism([(-2.1, .5), (-1.2, .3), (1.2, .3), (2.1, .5), (2.06, .7), (1.2, .48), (-1.2, .48), (-2.06, .7)], .5,
            "ink", at=(0, 0, 2.58), bevel=.05)
    p.box((.42, .12, .42), "gold", at=(0, -.05, 2.2), bevel=.04)


@grown
def bridge(p):
    """Lacquered and arched, its deck calm."""
    arch = lambda y: .18 * (1 - (y / 2.3) ** 2)
    for i in range(9):
        y = (i - 4) * .5
        slope = math.degrees(math.atan(.36 * y / 5.3))
        p.box((2.1, .46, .16), ("wood", "sand")[i % 2], at=(0, y, arch(y) - .12), turn=(-slope, 0, 0), bevel=.03)
        for s in (-1, 1):
            p.box((.38, .46, .18), "vermilion", at=(s * 1.25, y, arch(y) - .12), turn=(-slope, 0, 0), bevel=.03)
    for s in (-1, 1):
        p.box((.2, 4.3, .2), "bark", at=(s * 1.1, 0, -.26), bevel=.04)
        for y in (-2.1, -.7, .7, 2.1):
            p.tube(.15, .72, "vermilion", at=(s * 1.52, y, arch(y) - .2), sides=8, bevel=.03)
            p.lathe([(.18, 0), (.2, .06), (.1, .2), (0, .32)], "gold", sides=8, at=(s * 1.52, y, arch(y) + .5))
        for a, b in ((-2.1, -.7), (-.7, .7), (.7, 2.1)):
            low, high = arch(a) + .3, arch(b) + .3
            p.box((.13, math.hypot(b - a, high - low), .13), "vermilion", bevel=.03,
                  at=(s * 1.52, (a + b) / 2, (low + high) / 2),
                  turn=(math.degrees(math.atan2(high - low, b - a)), 0, 0))


@grown
def building(p, seed, width, depth, height, neon):
    """A house of the city: lit windows to all sides, a glowing edge, a sign that stands off the wall."""
    dice = random.Random(seed)
    wall = ("wall", "wall_dark", "wall_light")[seed % 3]
    p.box((width, depth, height), wall, bevel=.08)
    p.box((width + .2, depth + .2, .22), "roof", at=(0, 0, height - .1), bevel=.06)
    p.box((width - .3, depth - .3, .06), "wall_dark", at=(0, 0, height + .12), bevel=.02)
    rows, columns = int(height / .85), int(width / .62)
    for row in range(rows):
        for column in range(columns):
            x, z = (column - (columns - 1) / 2) * .6, .34 + row * .82
            for s in (-1, 1):
                lit = "window" if dice.random() < .62 else "roof"
                p.box((.36, .06, .46), lit, at=(x, s * depth / 2, z), bevel=0)
        for s in (-1, 1):
            p.box((.06, .5, .46), "window" if dice.random() < .6 else "roof", at=(s * width / 2, 0, .34 + row * .82),
                  bevel=0)
    for s in (-1, 1):
        p.box((width + .24, .09, .1), neon, at=(0, s * (depth / 2 + .1), height - .02), bevel=.02)
        p.box((.16, .62, height * .62), "ink", at=(s * (width / 2 + .14), s * -depth * .3, height * .26), bevel=.04)
        for i in range(3):
            p.box((.2, .4, height * .13), neon, at=(s * (width / 2 + .14), s * -depth * .3, height * (.31 + i * .18)),
                  bevel=.03)
    p.tube(.34, .5, "wall_light", at=(width * .22, depth * .1, height + .1), sides=8, bevel=.05)
    p.lathe([(.38, 0), (0, .26)], "roof", sides=8, at=(width * .22, depth * .1, height + .6))
    p.box((.5, .4, .3), "rock", at=(-width * .22, -depth * .12, height + .1), bevel=.04)


def plant_field(garden):
    free = lambda field, x, y: field.free(x, y, .42)
    garden.put("tuft", plants.tuft(), garden.scatter(34, free, .7, 1.1), occlusion=False)
    garden.put("petals", fallen_petals(), garden.scatter(26, free, .7, 1.2), occlusion=False)
    garden.put("stones", plants.worn_stones(), garden.on_lanes(22), occlusion=False)


@grown
def fallen_petals(p):
    for i in range(5):
        x, y = math.cos(i * 2.4) * (.12 + .1 * i), math.sin(i * 2.4) * (.12 + .1 * i)
        p.lathe([(.07, 0), (.05, .015), (0, .02)], ("cherry", "cherry_light")[i % 2], sides=5, at=(x, y, .025))


def plant_garden(garden):
    """Clipped shrubs along the field, cherry trees behind them."""
    kinds = lambda: (mound(1, "leaf"), mound(2, "leaf_light", "cherry_light"), mound(3, "leaf", "cherry"),
                     plants.rock(3, .8), mound(4, "cherry_dark", "cherry_light"),
                     plants.fern(1, ("leaf", "leaf_light")))
    garden.share("shrub", garden.along_edge(62, .6, .12, .8, 1.1), *kinds())
    garden.share("mid_shrub", garden.beside_centre(3, .6, .8, 1.0), *kinds()[:2], only=CAPTURE)
    garden.share("shrub_back", garden.along_edge(46, 1.6, .2, 1, 1.3), mound(1, "leaf_dark"),
                 mound(3, "leaf", "cherry"), mound(5, "leaf_dark"))
    colors = ("cherry", "cherry_light", "cherry"), ("cherry_light", "cherry", "cherry_dark")
    spots = [(-11.6, 4.4, 0, 0, 1.1), (11.8, 6.2, 0, 90, 1.15), (-12.3, 9.2, 0, 40, 1.25), (11.4, 11.4, 0, 10, 1.05),
             (-11.5, 14.2, 0, 200, 1.15), (12.5, 16.4, 0, 20, 1.3), (-7.4, 21.2, 0, 70, 1.2), (5.2, 21.4, 0, 30, 1.15),
             (-13.0, 18.8, 0, 10, 1.2), (10.3, 21.0, 0, 0, 1.2)]
    garden.share("sway_cherry", spots, *(plants.tree(seed, color) for seed, color in zip((3, 5), colors)))
    garden.put("sway_bamboo", bamboo(2), [(10.9, 3.0, 0, 0, 1), (-10.9, 7.0, 0, 50, 1), (10.7, 9.0, 0, 80, 1.05),
                                          (-10.8, 11.8, 0, 10, 1), (11.0, 13.9, 0, 120, 1), (-10.7, 17.0, 0, 0, 1.1),
                                          (2.4, 20.4, 0, 0, 1)])
    garden.play("Petals", (-11.5, 7, 3), (11.6, 10, 3), (-10, 16, 3))


def light_lanterns(garden):
    spots = [(-9.9, 5.2), (9.9, 7.6), (-9.9, 10.4), (9.9, 12.9), (-9.9, 15.6), (-3.4, 19.2), (3.6, 19.2)]
    garden.put("lantern", stone_lantern(), [(x, y, 0, 0, 1) for x, y in spots])
    garden.shine((2.6, 1.2, .1), 4.8, *spots)
    garden.play("LampGlow", *[(x, y, 1.05) for x, y in spots])
    garden.put("machine", vending_machine(), [(-9.95, 3.3, 0, 60, 1), (9.9, 10.4, 0, -50, 1), (9.9, 16.0, 0, -40, 1)])
    garden.shine((.1, 1.0, 1.5), 3.4, (-9.5, 3.3), (9.5, 10.4), (9.5, 16))
    for i, (color, spots) in enumerate((("neon_pink", [(10.5, 4.4), (-10.5, 13.2)]), ("neon_blue", [(-10.5, 8.6)]),
                                        ("neon_green", [(10.5, 14.6)]))):
        garden.put(f"sign_{i}", neon_sign(color), [(x, y, 0, x, 1) for x, y in spots])
    garden.put("sway_paper", paper_lanterns(("lamp", "neon_pink", "lamp")),
               [(11.6, 2.7, 0, 0, 1), (-8.0, 19.6, 0, 0, 1),
                                                                          (7.6, 19.6, 0, 0, 1)])
    garden.put("gate", gate(), [(-11.8, 2.5, 0, 0, 1), (0, 20.6, .1, 0, 1.1)])


def build_city(garden):
    garden.shine((1.6, .2, 1.3), 3.6, (10, 4.4), (-10, 13.2))
    neons = "neon_pink", "neon_blue", "neon_green"
    rows = [(-14.6, 3.4, 2.4, 2.6, 3.4), (14.7, 3.2, 2.6, 2.6, 4.2), (-15.2, 7, 2.8, 2.8, 4.6), (15, 8.6, 2.6, 3, 3.6),
            (-14.9, 11.8, 2.6, 2.8, 3.8), (15.4, 13, 2.8, 2.8, 5), (-15.5, 16, 3, 2.8, 5.2), (15.6, 18.4, 3, 3, 4.4),
            (-15.4, 21, 3, 2.8, 4.6), (-10.6, 24.4, 3, 2.6, 4), (-5.6, 24.2, 2.8, 2.4, 3.2), (-1.2, 24.8, 3, 2.6, 4.4),
            (3.6, 24.3, 2.8, 2.6, 3.4), (8.4, 24.6, 3, 2.6, 4.6), (13.4, 23.6, 3, 2.8, 3.8)]
    for i, (x, y, width, depth, height) in enumerate(rows):
        garden.put(f"building_{i + 1}", building(i, width, depth, height, neons[i % 3]), [(x, y, -.1, 0, 1)])


def arena_tokyo():
    repaint(COLORS)

    def rings(field):
        """Sand raked around each building."""
        return [("pave_dark", lambda x, y: field.plaza(x, y) + .7)]
    garden = Garden(seed=7, wild=.55, rise=lambda out, x, y: min(.12, out * .3), paving=rings)
    far = garden.arena.part("far")
    for s in (-1, 1):
        far.box((60, 40, .2), "floor", at=(0, s * 40.5, -.2), bevel=0)
        far.box((24, 44, .2), "floor", at=(s * 24.2, 0, -.2), bevel=0)
    garden.begin()
    garden.put("bridge", bridge(), [(5.5, 0, 0, 0, 1)], only=CLASH)
    garden.put("lily", plants.lily(True), [(.4, .5, -.3, 20, 1), (-1.7, .3, -.3, 90, .8), (2.6, .6, -.3, 0, .7)],
               only=CLASH)
    garden.put("rock", plants.rock(6, 1.1), [(9.6, 1.9, -.25, 0, 1), (-9.7, 1.9, -.2, 60, 1.1)], only=CLASH)
    plant_field(garden)
    plant_garden(garden)
    light_lanterns(garden)
    build_city(garden)
    return garden.done()
