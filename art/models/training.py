"""The training ground: a sandy yard behind a palisade, with straw foes, targets and tents."""
import math
import random

from models import plants
from models.garden import CAPTURE, CLASH, Garden
from models.palette import repaint
from models.plants import grown

COLORS = {
    "grass": "#DDBE7E", "grass_light": "#B9C860", "grass_dark": "#B8925C", "path": "#C99F6A", "path_edge": "#9C7048",
    "pave": "#E9D2A4", "pave_dark": "#CBA878", "bank": "#B08A5C", "bed": "#3FA6B4", "floor": "#8DA84C",
    "leaf": "#5F9C4A", "leaf_light": "#9CBF4E", "leaf_dark": "#3E7A50", "pine": "#2F7A62", "pine_light": "#47966E",
    "straw": "#F2CE62", "straw_dark": "#D6A63E", "canvas": "#FFF0D0", "stripe": "#FF9A3C", "turf": "#C4BC6C",
}


@grown
def palisade(p, seed):
    """Six pointed logs, tied together."""
    dice = random.Random(seed)
    for i in range(6):
        tall = dice.uniform(1.15, 1.45)
        p.lathe([(.19, 0), (.19, tall), (0, tall + .34)], ("wood", "bark")[(i + seed) % 2], sides=7,
                at=(i * .35 - .875, dice.uniform(-.04, .04), -.05))
    p.box((2.14, .16, .16), "sand", at=(0, .2, .7), bevel=.03)


@grown
def target(p):
    """A straw disc on three legs, an arrow in it."""
    for x, lean in ((-.5, 12), (.5, -12)):
        p.box((.13, .13, 1.7), "bark", at=(x, 0, 0), turn=(0, lean, 0), bevel=.03)
    p.box((.13, .13, 1.6), "bark", at=(0, .6, 0), turn=(20, 0, 0), bevel=.03)
    for i, (radius, color) in enumerate(((.82, "straw"), (.66, "white"), (.48, "teal"), (.3, "white"), (.14, "gold"))):
        p.tube(radius, .16 + i * .03, color, at=(0, 0, 1.12), turn=(72, 0, 0), sides=12, bevel=.02)
    p.tube(.035, .7, "wood", at=(.2, -.2, 1.3), turn=(66, 0, 14), sides=5, bevel=0)
    p.box((.16, .05, .2), "stripe", at=(.32, -.74, 1.54), turn=(66, 0, 14), bevel=0)


@grown
def straw_foe(p):
    """Stuffed, patient, with a pot for a helmet."""
    p.tube(.1, .7, "bark", sides=6, bevel=.02)
    p.box((.3, .3, .12), "bark", bevel=.03)
    p.ball((.8, .66, .9), "straw", rings=4, sides=8, at=(0, 0, .95))
    p.tube(.34, .14, "leather", at=(0, 0, .86), sides=8, bevel=.03)
    p.tube(.13, 1.7, "straw_dark", at=(-.85, 0, 1.1), turn=(0, 90, 0), sides=6, bevel=.03)
    p.ball(.62, "canvas", rings=4, sides=8, at=(0, 0, 1.62))
    p.lathe([(.36, 0), (.37, .1), (.28, .32), (0, .4)], "steel", sides=9, at=(0, 0, 1.72))
    for x in (-.12, .12):
        p.ball(.1, "ink", rings=2, sides=5, at=(x, -.29, 1.66))


@grown
def hay(p):
    for x, y, z, turn in ((-.45, 0, 0, 6), (.5, .05, 0, -10), (0, 0, .62, 20)):
        p.box((.92, .66, .62), "straw", at=(x, y, z), turn=(0, 0, turn), bevel=.08)
        for side in (-.25, .25):
            p.box((.06, .7, .65), "straw_dark", at=(x + side * math.cos(math.radians(turn)),
                                                    y + side * math.sin(math.radians(turn)),
                                                   z - .01), turn=(0, 0, turn), bevel=0)


@grown
def tent(p):
    p.lathe([(1.45, 0), (1.36, .85)], ("canvas", "stripe"), sides=10)
    p.lathe([(1.56, .8), (.9, 1.5), (.16, 2.25), (0, 2.3)], ("stripe", "canvas"), sides=10)
    p.box((.66, .2, .9), "leather", at=(0, -1.32, 0), bevel=.05)
    p.tube(.05, .8, "bark", at=(0, 0, 2.2), sides=5, bevel=0)
    p.prism([(0, 0), (.7, .17), (0, .34)], .05, "gold", at=(.04, 0, 2.62), bevel=0)


@grown
def barrels(p):
    for x, y, high in ((0, 0, .9), (.72, .2, .8)):
        p.lathe([(.28, 0), (.36, high / 2), (.28, high)], "wood", sides=9, at=(x, y, 0))
        for z in (.2, .66):
            p.lathe([(.33, 0), (.35, .05), (.33, .1)], "iron", sides=9, at=(x, y, z * high))
    for i in range(3):
        p.tube(.04, 1.0, "steel", at=(i * .1 - .1, 0, .7), turn=(i * 9 - 9, i * 12 - 12, 0), sides=5, bevel=0)
        p.box((.22, .07, .07), "gold", at=(i * .1 - .1, 0, 1.2 + i * .04), bevel=.01)


@grown
def pine(p, seed):
    dice = random.Random(seed)
    p.tube(.2, .9, "bark", sides=6, bevel=.03)
    for i in range(3):
        radius = 1.2 - i * .32
        p.lathe([(radius * .5, -.05), (radius, 0), (radius * .3, .9), (0, 1.25)],
                ("pine", "pine_light")[(i + seed) % 2],
                sides=8, at=(0, 0, .6 + i * .72), turn=(dice.uniform(-3, 3), 0, dice.uniform(0, 45)))


def lay_out_yard(garden):
    free = lambda field, x, y: field.free(x, y, .42)
    garden.put("tuft", plants.tuft("grass_light"), garden.scatter(54, free, .7, 1.2), occlusion=False)
    garden.put("flower", plants.tuft("grass_light", "white"), garden.scatter(8, free, .8, 1.1), occlusion=False)
    garden.put("stones", plants.worn_stones(), garden.on_lanes(18), occlusion=False)


def fence_in(garden):
    fence = garden.along_edge(28, .55, 0, 1, 1, turn=180)
    garden.share("palisade", fence, palisade(1), palisade(2))
    garden.put("mid_palisade", palisade(3), [(s * 9.55, y, 0, s * 90, 1) for s in (-1, 1) for y in (.3, 1.7)],
               only=CAPTURE)
    put = garden.put
    put("target", target(), [(-10.7, 4.2, 0, 30, 1), (10.7, 7, 0, -30, 1), (-10.7, 12.2, 0, 30, 1),
                             (10.8, 14.8, 0, -30, 1), (-3.4, 19.9, 0, 0, 1)])
    put("straw_foe", straw_foe(), [(10.5, 3.4, 0, -40, 1), (-10.5, 7.2, 0, 40, 1), (10.6, 10, 0, -40, 1),
                                   (-10.6, 15, 0, 40, 1), (3.4, 19.8, 0, 0, 1), (5, 19.9, 0, 10, 1)])
    put("hay", hay(), [(10.8, 5.2, 0, 70, 1), (-10.8, 10, 0, 100, 1), (10.8, 17, 0, 40, 1), (-6.2, 19.8, 0, 10, 1)])
    put("barrels", barrels(), [(-10.5, 5.7, 0, 60, 1), (10.5, 8.4, 0, 0, 1), (-10.6, 17, 0, 0, 1),
                               (7.4, 19.7, 0, 0, 1)])
    put("tent", tent(), [(-12.9, 8.6, 0, 30, 1), (13, 12.2, 0, -30, 1), (-13, 16.6, 0, 30, 1), (13.2, 4.4, 0, -40, 1)])
    put("bridge", plants.bridge(), [(5.5, 0, 0, 0, 1)], only=CLASH)
    put("rock", plants.rock(6, 1.1), [(9.6, 1.7, -.25, 0, 1), (-9.7, 1.8, -.2, 60, 1.1)], only=CLASH)
    garden.play("Butterflies", (-10.4, 13, 1), (10.6, 6, 1))


def grow_forest(garden):
    trees = lambda: (pine(1), pine(2), plants.tree(3, ("leaf", "leaf_light", "leaf")))
    bushes = garden.along_edge(34, 2.7, .3, .8, 1.1)
    garden.share("bush", bushes, plants.bush(1, "white"), plants.canopy(2, "leaf_light", "leaf"))
    garden.share("sway_tree_1", garden.along_edge(26, 4.6, .5, .9, 1.2), *trees())
    garden.share("sway_tree_2", garden.along_edge(26, 6.8, .5, 1.1, 1.4, .3), *trees())


def arena_training():
    repaint(COLORS)
    meadow = plants.wobble
    garden = Garden(seed=5, wild=.8, rise=lambda out, x, y: min(.2, out * .3),
                    lawn=lambda field: [("turf", lambda x, y: .22 - meadow(x, y, .34, 5))])
    far = garden.arena.part("far")
    for s in (-1, 1):
        far.box((60, 40, .2), "leaf", at=(0, s * 40.5, -.1), bevel=0)
        far.box((24, 44, .2), "leaf", at=(s * 24.2, 0, -.1), bevel=0)
    garden.begin()
    lay_out_yard(garden)
    fence_in(garden)
    grow_forest(garden)
    return garden.done()
