"""What grows and stands around a battlefield. Each is one part named "whole", copied about by the arena."""
import math
import random

import bmesh
from mathutils import noise

from models.kit import Model, Vector


def wobble(x, y, frequency=1.0, seed=0):
    """Smooth noise between -1 and 1."""
    return noise.noise(Vector((x * frequency + 17 + seed, y * frequency + 5, 3.3 + seed)))


def uneven(seed, strength, frequency=1.3):
    """A warp that makes balls and boxes look grown."""
    return lambda x, y, z: (x * (1 + strength * wobble(x, y, frequency, seed)),
                            y * (1 + strength * wobble(y, z, frequency, seed + 3)),
                            z * (1 + strength * wobble(x, z, frequency, seed)))


def grown(build):
    """Makes a recipe that fills one part into one that returns a model."""
    def recipe(*details, **more):
        model = Model()
        build(model.part("whole"), *details, **more)
        return model
    return recipe


def leaf(part, length, width, color, at, turn, droop=.5, fold=.12, lift=.0, short=False):
    """A folded leaf along +y that droops."""
    shape, rings = bmesh.new(), []
    for t, w in [(0, .3), (.45, 1), (1, .04)] if short else [(0, .25), (.3, .92), (.7, .85), (1, .04)]:
        z = lift * t * length - droop * length * t * t
        rings.append([shape.verts.new((s * w * width / 2, t * length, z - abs(s) * fold * w)) for s in (-1, 0, 1)])
    for a, b in zip(rings, rings[1:]):
        for i in range(2):
            shape.faces.new((a[i], a[i + 1], b[i + 1], b[i]))
    part.add(shape, color, at=at, turn=turn)


@grown
def palm(p, seed=0, height=3.4):
    dice, rings = random.Random(seed), 6
    lean = dice.uniform(.2, .5) * height * .4
    for i in range(rings):
        t = i / rings
        p.tube(.2 - .07 * t, height / rings + .08, "wood" if i % 2 else "bark", at=(lean * t * t, 0, t * height),
               sides=7, bevel=.03, top=.24 - .07 * t)
    for i in range(8):
        leaf(p, dice.uniform(1.6, 2.0), .62, "leaf", (lean, 0, height + .08), (0, 0, i * 45 + dice.uniform(-8, 8)),
             droop=.5, lift=.32, fold=.16)
    for i in range(6):
        leaf(p, dice.uniform(1.0, 1.35), .5, "leaf_light", (lean, 0, height + .16),
             (0, 0, i * 60 + 20 + dice.uniform(-8, 8)), droop=.42, lift=.6, fold=.14)
    for i in range(3):
        p.ball(.26, "bark", rings=3, sides=6, at=(lean + math.cos(i * 2.1) * .2, math.sin(i * 2.1) * .2, height - .05))


@grown
def tree(p, seed, colors):
    """A crown of blossoms."""
    dice, height = random.Random(seed), 2.0
    p.tube(.26, height, "bark", top=.16, sides=7)
    for i in range(3):
        p.tube(.1, .9, "bark", at=(0, 0, height * .55), turn=(40, 0, 120 * i), sides=5, bevel=.02)
    lumps = [(0, 0, height + .55, 1.9)]
    for i in range(5):
        a = dice.uniform(0, .6) + i * math.tau / 5
        lumps.append((math.cos(a) * .85, math.sin(a) * .85, height + dice.uniform(0, .3), dice.uniform(1.2, 1.6)))
    for i, (x, y, z, size) in enumerate(lumps):
        p.ball((size, size, size * .72), colors[i % len(colors)], rings=4, sides=8, at=(x, y, z), cut=.12,
               warp=uneven(i, .18, 1.7))


@grown
def bush(p, seed, flowers):
    dice = random.Random(seed)
    for i in range(4):
        size, out = dice.uniform(.7, 1.15), .42 * (i > 0)
        x, y = math.cos(i * 1.7) * out, math.sin(i * 1.7) * out
        p.ball((size, size, size * .8), ("leaf", "leaf_light")[i % 2], rings=3, sides=7, at=(x, y, .22), cut=.2)
        for _ in range(2):
            a = dice.uniform(0, math.tau)
            p.ball(.2, flowers, rings=2, sides=5,
                   at=(x + math.cos(a) * size * .3, y + math.sin(a) * size * .3, .24 + size * .33))


@grown
def fern(p, seed, colors=("leaf", "leaf_light"), heart=None):
    dice = random.Random(seed)
    for i in range(8):
        leaf(p, dice.uniform(.8, 1.1), .36, colors[i % 2], (0, 0, .05), (0, 0, i * 45 + dice.uniform(-10, 10)),
             lift=.85, fold=.06)
    for i in range(5 if heart else 0):
        leaf(p, .5, .24, heart, (0, 0, .15), (0, 0, i * 72), droop=.2, lift=1.3, fold=.03)


@grown
def big_leaves(p, seed, count=6, colors=("leaf_dark", "leaf")):
    dice = random.Random(seed)
    for i in range(count):
        leaf(p, dice.uniform(.9, 1.3), .95, colors[i % 2], (0, 0, .1),
             (0, 0, i * 360 / count + dice.uniform(-14, 14)), droop=.55, lift=.75, fold=.1)


@grown
def canopy(p, seed, color, second=None):
    """A piece of the jungle's roof."""
    p.ball((2.2, 2.2, 1.8), color, rings=3, sides=9, cut=.35, warp=uneven(seed, .26))
    for i in range(2):
        a = i * 2.6 + seed
        p.ball((1.25, 1.25, 1.0), second or color, rings=2, sides=7, cut=.35,
               at=(math.cos(a) * .85, math.sin(a) * .85, .25))


@grown
def tuft(p, color="grass_light", flower=None):
    for i in range(5):
        leaf(p, .34 if i % 2 else .26, .13, color, (0, 0, .02), (0, 0, i * 72), droop=.3, lift=.75, fold=.01,
             short=True)
    for at in ((.16, .06, .16), (-.14, -.12, .12), (.02, .22, .12)) if flower else ():
        p.lathe([(.09, 0), (.12, .04), (0, .08)], flower, sides=6, at=at)


@grown
def lily(p, flower):
    p.lathe([(.44, 0), (.52, .03), (.52, .1), (.46, .1), (.44, .05), (0, .05)], "leaf_light", sides=11)
    for i in range(6 if flower else 0):
        leaf(p, .26, .16, "pink", (.12, .1, .06), (0, 0, i * 60), droop=0, lift=.8, fold=.02)


@grown
def rock(p, seed, size):
    dice = random.Random(seed)
    p.box((size, size * .85, size * .7), "rock", at=(0, 0, -.08), bevel=.16 * size, taper=.7,
          turn=(dice.uniform(-8, 8), dice.uniform(-8, 8), dice.uniform(0, 90)), warp=uneven(seed, .3, 1.1))
    p.box((size * .6, size * .5, size * .4), "rock_dark", at=(size * .5, size * .2, -.05), bevel=.1 * size, taper=.7,
          turn=(0, 0, dice.uniform(0, 90)))
    p.ball((size * .6, size * .5, size * .16), "leaf_light", rings=2, sides=7, at=(-.04, 0, size * .58), cut=.5)


@grown
def worn_stones(p):
    p.lathe([(.3, 0), (.3, .035), (.25, .06)], "pave", sides=6, warp=lambda x, y, z: (x * 1.2 + .1 * y, y * .9, z))
    p.lathe([(.16, 0), (.16, .035), (.13, .05)], "pave", sides=5, at=(.42, .14, 0))


@grown
def fallen_light(p):
    """Lilac crystals in a ring of rocks."""
    for x, y, width, height, turn in ((0, 0, .8, 2.6, (12, 10, 0)), (.5, .1, .5, 1.5, (0, 34, 0)),
                                      (-.45, .2, .5, 1.6, (-14, -30, 0)), (.1, -.5, .42, 1.1, (38, 0, 0))):
        p.lathe([(width * .42, -.3), (width / 2, height * .5), (width * .4, height * .72), (0, height)],
                ("star", "lilac", "star", "white", "star", "lilac"), sides=6, at=(x, y, 0), turn=turn, cut_stone=True)
    for i in range(6):
        a = i * 1.05
        p.box((.5, .4, .34), "rock_dark" if i % 2 else "rock", at=(math.cos(a) * .95, math.sin(a) * .95, -.05),
              turn=(0, 14, math.degrees(a)), bevel=.08, taper=.7)


@grown
def house(p, walls, floors=2):
    """Painted boxes, each floor smaller than the one below."""
    for floor in range(floors):
        x, z, width, depth = floor * .15, floor * 1.55 - .6, 2.1 - floor * .35, 1.8 - floor * .2
        p.box((width, depth, 1.5), walls[floor % len(walls)], at=(x, 0, z), bevel=.06)
        for a in (-1, 1):
            for side in (-1, 1):
                at = x + a * .5, side * depth / 2
                p.box((.42, .08, .55), "white", at=(*at, z + .62), bevel=.02)
                p.box((.3, .1, .42), "ink", at=(*at, z + .69), bevel=.02)
        p.box((width + .3, depth + .3, .16), "pave_dark", at=(x, 0, z + 1.46), bevel=.05)
    p.box((width + .5, depth + .5, .8), "orange", at=(x, 0, z + 1.5), bevel=.05, taper=.2)  # players look down on it


@grown
def bridge(p):
    arch = lambda y: .16 * (1 - (y / 2.3) ** 2)
    for i in range(11):
        y = (i - 5) * .4
        slope = math.degrees(math.atan(.32 * y / 5.3))
        p.box((2.9 + (.1 if i % 3 else 0), .35, .16), ("wood", "sand", "wood", "path_edge")[i % 4],
              at=(.03 * (-1) ** i, y, arch(y) - .12), turn=(slope, 0, (i * 7 % 3 - 1) * .8), bevel=.04)
    for s in (-1, 1):
        p.box((.2, 4.3, .2), "bark", at=(s * 1.1, 0, -.26), bevel=.04)
        for y in (-2.1, -.7, .7, 2.1):
            high = abs(y) > 1
            p.box((.3, .3, .74 if high else .5), "bark", at=(s * 1.55, y, arch(y) - .2), bevel=.06, taper=.85)
            p.box((.34, .34, .1), "gold" if high else "path", at=(s * 1.55, y, arch(y) + (.5 if high else .28)),
                  bevel=.03)
        for a, b in ((-2.1, -.7), (-.7, .7), (.7, 2.1)):
            low, high = [arch(y) + (.42 if abs(y) > 1 else .2) for y in (a, b)]
            p.box((.1, math.hypot(b - a, high - low), .1), "path", bevel=.03,
                  at=(s * 1.55, (a + b) / 2, (low + high) / 2 - .05),
                  turn=(math.degrees(math.atan2(high - low, b - a)), 0, 0))
