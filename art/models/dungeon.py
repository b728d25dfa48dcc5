"""The battlefield "Dungeon": worn slabs between torches, crystals and hoards, a river of fire across them."""
import math
import random

from models import plants
from models.field import some, tiles
from models.garden import CAPTURE, CLASH, Garden
from models.palette import repaint
from models.plants import grown, uneven

COLORS = {
    "grass": "#8C7F9C", "grass_light": "#A797B4", "grass_dark": "#675A7C", "path": "#C2AEA6", "path_edge": "#6E5D78",
    "pave": "#CDBBB4", "pave_dark": "#A08C96", "bank": "#5A4662", "bed": "#FF5A1E90", "floor": "#3A2C4C",
    "water": "#FF7420B0", "water_light": "#FFB436A0", "water_deep": "#F0481CA0", "foam": "#5E3A48",
    "rock": "#75678A", "rock_dark": "#54486C", "leaf": "#4A7F74", "leaf_light": "#68A88C",
    "slab": "#958AA6", "slab_dark": "#7F728F", "cliff": "#4E4166", "cliff_dark": "#3A3054", "cliff_light": "#665880",
    "crystal": "#3FF0C8C0", "crystal_light": "#C8FFEEFF", "crystal_dark": "#18B49A90", "ember": "#FFB23AFF",
    "bone": "#F2E4CC", "rust": "#A0604A",
}


@grown
def pillar(p, seed, height):
    """Of stacked drums; a broken one ends early."""
    dice = random.Random(seed)
    p.box((1.2, 1.2, .3), "rock_dark", bevel=.07)
    z = .28
    while z < height - .1:
        tall = min(dice.uniform(.5, .7), height - z + .1)
        p.lathe([(.42, 0), (.46, .06), (.46, tall - .06), (.42, tall)], ("rock", "cliff_light")[int(z * 9) % 2],
                sides=8, at=(dice.uniform(-.03, .03), dice.uniform(-.03, .03), z), turn=(0, 0, dice.uniform(0, 40)))
        z += tall
    if height > 2:
        p.box((1.15, 1.15, .28), "rock", at=(0, 0, z), bevel=.07)


@grown
def brazier(p):
    """A bowl of fire on a post."""
    p.box((.66, .66, .24), "rock_dark", bevel=.06)
    p.tube(.17, .95, "rock", at=(0, 0, .2), sides=7, bevel=.03, top=.13)
    p.lathe([(.16, 0), (.42, .2), (.5, .42), (.4, .42), (.3, .3), (0, .3)], "iron", sides=9, at=(0, 0, 1.08))
    p.lathe([(.36, 0), (.22, .16), (0, .24)], "ember", sides=8, at=(0, 0, 1.38))


@grown
def chain(p, length=2.6):
    """Between two short posts, hanging through."""
    for x in (-length / 2, length / 2):
        p.tube(.16, .85, "iron", at=(x, 0, 0), sides=7, bevel=.03)
        p.ball(.34, "rust", rings=3, sides=7, at=(x, 0, .9))
    links = 9
    for i in range(links):
        t = (i + .5) / links * 2 - 1
        p.box((.34, .1 if i % 2 else .2, .2 if i % 2 else .1), ("steel", "iron")[i % 2], bevel=.03,
              at=(t * length / 2, 0, .34 + .42 * t * t), turn=(0, -t * 32, 0))


@grown
def cliff(p, seed, size=1.0):
    """A lump of the rock that the halls are cut from."""
    dice = random.Random(seed)
    for i in range(3):
        wide, tall = dice.uniform(1.3, 1.9) * size, dice.uniform(1.0, 2.0) * size
        p.box((wide, wide * .9, tall), ("cliff", "cliff_dark", "cliff_light")[(i + seed) % 3], bevel=.16, taper=.72,
              at=(math.cos(i * 2.2 + seed) * .7 * (i > 0) * size, math.sin(i * 2.2 + seed) * .7 * (i > 0) * size, -.2),
              turn=(dice.uniform(-5, 5), dice.uniform(-5, 5), dice.uniform(0, 90)), warp=uneven(seed + i, .14, .9))


@grown
def crystals(p, seed):
    dice = random.Random(seed)
    for i in range(5):
        a, lean = i * 1.5 + seed, 0 if i == 0 else dice.uniform(18, 36)
        size = 1.7 if i == 0 else dice.uniform(.7, 1.15)
        p.lathe([(size * .17, -.2), (size * .21, size * .55), (size * .15, size * .8), (0, size)],
                ("crystal", "crystal_light", "crystal_dark", "crystal", "crystal_light", "crystal_dark"), sides=6,
                at=(math.cos(a) * .24 * (i > 0), math.sin(a) * .24 * (i > 0), 0), cut_stone=True,
                turn=(-math.sin(a) * lean, math.cos(a) * lean, 0))
    for i in range(4):
        p.box((.4, .34, .26), "rock_dark", at=(math.cos(i * 1.6) * .55, math.sin(i * 1.6) * .55, -.06), bevel=.07,
              taper=.7, turn=(0, 0, i * 40))


@grown
def hoard(p):
    """What somebody has left behind: gold in heaps, a chest, a crown's stone."""
    p.ball((1.9, 1.5, 1.0), "gold", rings=4, sides=10, cut=.5, warp=uneven(2, .12, 1.9))
    p.ball((1.1, 1.0, .7), "brass", rings=3, sides=9, cut=.5, at=(.85, .3, 0))
    dice = random.Random(3)
    for i in range(12):
        a, out = i * 2.4, dice.uniform(.5, 1.2)
        p.tube(.15, .07, "gold", at=(math.cos(a) * out, math.sin(a) * out * .8, .42 - out * .26), sides=7, bevel=0,
               turn=(dice.uniform(-50, 50), dice.uniform(-40, 40), 0))
    p.box((.9, .6, .5), "leather", at=(-.25, .1, .34), turn=(8, -14, 20), bevel=.06)
    p.box((.94, .2, .54), "gold", at=(-.25, .1, .34), turn=(8, -14, 20), bevel=.03)
    p.shard((.3, .5), ("crystal", "crystal_light", "crystal_dark"), at=(.5, -.3, .6))


@grown
def skull(p):
    """Of a giant who wanted the hoard."""
    p.ball((1.2, 1.25, 1.05), "bone", rings=5, sides=10, at=(0, .1, .58))
    p.box((.72, .5, .5), "bone", at=(0, -.42, .06), bevel=.1, taper=1.15)
    for s in (-1, 1):
        p.ball((.34, .2, .36), "cliff_dark", rings=3, sides=8, at=(s * .27, -.44, .62))
        p.lathe([(.14, 0), (.11, .3), (0, .62)], "bone", sides=6, at=(s * .5, .1, .92), turn=(10, s * 40, 0))
    for i in range(4):
        p.box((.12, .06, .16), "cliff_dark", at=(i * .16 - .24, -.68, .08), bevel=.01)


@grown
def cage(p):
    p.tube(.6, .14, "iron", sides=9, bevel=.03)
    for i in range(9):
        a = i * math.tau / 9
        p.box((.08, .08, 1.15), "steel", at=(math.cos(a) * .5, math.sin(a) * .5, .1), bevel=0)
    p.lathe([(.62, 0), (.64, .1), (.2, .36), (0, .4)], "iron", sides=9, at=(0, 0, 1.2))


@grown
def bridge(p):
    """Slabs held by chains."""
    for i in range(5):
        p.box((2.1, .85, .24), ("slab", "path")[i % 2], at=(0, (i - 2) * .89, -.16), bevel=.05,
              turn=(0, 0, (i % 3 - 1) * .7))
        for s in (-1, 1):
            p.box((.42, .85, .3), "rock_dark", at=(s * 1.24, (i - 2) * .89, -.2), bevel=.05)
    for s in (-1, 1):
        p.box((.3, 4.4, .2), "rock_dark", at=(s * 1.2, 0, -.34), bevel=.04)
        for y in (-2.1, 2.1):
            p.box((.42, .42, .8), "rock", at=(s * 1.5, y, -.2), bevel=.08, taper=.85)
            p.shard((.24, .36), ("crystal", "crystal_light", "crystal_dark"), at=(s * 1.5, y, .74))
        for i in range(11):
            t = (i + .5) / 11 * 2 - 1
            p.box((.09 if i % 2 else .18, .42, .18 if i % 2 else .09), ("steel", "iron")[i % 2], bevel=.025,
                  at=(s * 1.5, t * 2, .14 + .28 * t * t), turn=(t * 14, 0, 0))


def furnish_field(garden):
    free = lambda field, x, y: field.free(x, y, .42)
    garden.put("moss", plants.tuft("leaf_light"), garden.scatter(16, free, .6, .9), occlusion=False)
    garden.put("pebble", plants.worn_stones(), garden.scatter(16, free, .5, .9) + garden.on_lanes(14), occlusion=False)


def wall_in(garden):
    """Fallen stones along the field, then rock that rises into the dark."""
    lumps = lambda: (cliff(1, .5), plants.rock(3, .9), cliff(2, .55), plants.rock(5, .7), cliff(4, .5))
    garden.share("rubble", garden.along_edge(60, .8, .1, .85, 1.15), *lumps())
    garden.share("mid_rubble", garden.beside_centre(3, .8, .9, 1.1), *lumps()[:2], only=CAPTURE)
    garden.share("mid_cliff", garden.beside_centre(2, 2.4, .9, 1.1), cliff(1, 1.1), only=CAPTURE)
    garden.share("cliff_1", garden.along_edge(44, 2.2, .2, .8, 1), cliff(1), cliff(3), cliff(5))
    garden.share("cliff_2", garden.along_edge(36, 4.0, .3, 1.2, 1.5, .5), cliff(2), cliff(4))
    garden.share("cliff_3", garden.along_edge(30, 6.4, .3, 1.8, 2.1, 1.2), cliff(1), cliff(3))
    dice = garden.dice
    garden.share("cliff_4", [(x + dice.uniform(-.5, .5), y, 1.6 + (y - 26) * .4, dice.uniform(0, 360), 2)
                             for y in (27.5, 31) for x in range(-18, 19, 4)], cliff(1), cliff(2))


def furnish(garden):
    put = garden.put
    put("bridge", bridge(), [(5.5, 0, 0, 0, 1)], only=CLASH)
    fires = [(-9.9, 3.2), (9.9, 5.4), (-9.9, 8.6), (9.9, 11), (-9.9, 14), (9.9, 16.6), (-4.2, 19.2), (4.2, 19.2)]
    put("brazier", brazier(), [(x, y, 0, 0, 1) for x, y in fires])
    garden.play("Torch", *[(x, y, 1.55) for x, y in fires])
    garden.shine((1.5, .55, .0), 4, *fires)
    put("pillar", pillar(1, 3.2), [(-11.1, 5.6, 0, 0, 1), (11.1, 8.2, 0, 20, 1), (-11.2, 16.8, 0, 0, 1),
                                   (-7.6, 19.9, 0, 0, 1), (7.6, 19.9, 0, 0, 1)])
    put("stump", pillar(4, 1.3), [(11, 2.9, 0, 0, 1), (-10.9, 11.4, 0, 50, 1), (11, 14, 0, 10, 1)])
    glow = [(-10.4, 6.9), (10.5, 9.7), (-10.4, 12.7), (10.6, 3.9), (10.5, 15.3), (-1.9, 19.6)]
    for i in (0, 1):
        put(f"crystals_{i + 1}", crystals(i + 1), [(x, y, .1, x * 20, 1.15) for x, y in glow[i::2]])
    garden.shine((.0, .9, .6), 3, *glow)
    garden.play("Motes", *[(x, y, 1) for x, y in glow[:4]])
    put("hoard", hoard(), [(-10.6, 9.9, .1, 40, 1.1), (10.7, 12.6, .1, -50, 1.1), (1.6, 19.7, .1, 0, 1.1)])
    put("skull", skull(), [(10.6, 6.9, .15, -35, 1.1), (-10.6, 15.6, .15, 35, 1.1)])
    put("cage", cage(), [(-10.5, 4.4, .1, 0, 1.1), (10.5, 17.8, .1, 0, 1.1)])
    put("chain", chain(), [(-6, 19.1, 0, 0, 1), (6, 19.1, 0, 0, 1)])


def arena_dungeon():
    repaint(COLORS)
    slabs = lambda field: [("slab", tiles(2, 1.5, some(.34), .5)), ("slab_dark", tiles(2, 1.5, some(.62), .5))]
    garden = Garden(seed=11, wild=.15, rise=lambda out, x, y: min(.3, out * .4) + max(0, y - 21) * .4,
                    paving=lambda field: [("pave_dark", lambda x, y: field.plaza(x, y) + .7)], lawn=slabs)
    far = garden.arena.part("far")
    for s in (-1, 1):
        far.box((60, 24, .4), "cliff_dark", at=(0, s * 32.4, .2), turn=(s * 12, 0, 0), bevel=0)
        far.box((12, 40, .2), "floor", at=(s * 18.2, 0, -.45), bevel=0)
    garden.begin()
    furnish(garden)
    furnish_field(garden)
    wall_in(garden)
    garden.shine((1.3, .35, -.1), 2.6, *[(x, 1.2) for x in range(-12, 13, 2)], only=CLASH)
    garden.play("Embers", (0, 0, 0), (8.6, 0, 0), only=CLASH)
    return garden.done()
