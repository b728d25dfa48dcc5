"""The shooting range: two weapons with moving parts, their bullet and tripod, targets, and the yard around them.

Weapons point along +y; their origin rests on the tripod. Targets look along -y, at the player.
"""
import math
import random

import bpy

from models import plants, training
from models.garden import scenery
from models.kit import Model, Vector
from models.palette import repaint
from models.plants import wobble

AHEAD = (-90, 0, 0)  # turns what stands into what points forward
SIDE = (0, 0, 90)    # turns an outline (x, z) into one seen from the side (y, z)


def shell(part, radius, at, turn=(0, 0, 0)):
    """A cartridge, standing."""
    part.lathe([(radius, 0), (radius, radius * 4), (radius * .7, radius * 4.6)], "gold", sides=8, at=at, turn=turn)
    part.lathe([(radius * .7, radius * 4.6), (radius * .6, radius * 5.6), (0, radius * 7)], "glow", sides=8, at=at,
               turn=turn)


def range_rifle():
    """A long wooden rifle. While zoomed, all but the barrel hides."""
    m = Model()
    body = m.part("body")
    body.prism([(-1.5, -.5), (-1.5, .02), (-.75, .1), (1.25, .1), (1.36, 0), (1.25, -.14), (-.3, -.17), (-.62, -.4),
                (-.8, -.4), (-.86, -.24)], .3, "wood", turn=SIDE, bevel=.07)
    body.box((.34, .14, .6), "gold", at=(0, -1.52, -.54), bevel=.05)
    body.box((.33, .52, .17), "team", at=(0, -1.1, -.02), bevel=.06, taper=(.8, .9))
    for y in (.42, 1.06):
        body.box((.36, .13, .33), "gold", at=(0, y, -.17), bevel=.04)
    barrel = m.part("barrel_1", at=(0, .3, .17), parent="body")
    barrel.tube(.1, 1.9, "iron", turn=AHEAD, bevel=.02)
    barrel.tube(.17, .34, "steel", at=(0, 1.72, 0), turn=AHEAD, bevel=.05, bore=.08)
    barrel.tube(.15, .1, "gold", at=(0, 1.5, 0), turn=AHEAD, bevel=.03)
    barrel.prism([(-.05, 0), (.05, 0), (.03, .16), (-.03, .16)], .1, "gold", at=(0, 1.86, .14))
    breech = m.part("breech", at=(0, -.2, .17), parent="body")
    breech.box((.27, .95, .24), "steel", at=(0, 0, -.1), bevel=.06)
    bolt = m.part("bolt", at=(0, -.3, .2), parent="breech")  # turns up, slides back and forth
    bolt.tube(.05, .26, "steel", turn=(0, 100, 0), bevel=.01)
    bolt.ball(.17, "gold", at=(.32, 0, -.06), rings=4)
    holder = m.part("bullet_holder", at=(-.2, -.1, -.04), parent="body")
    holder.box((.09, .56, .13), "leather", at=(0, 0, -.07), bevel=.03)
    for i in range(4):
        shell(holder, .05, (-.04, i * .13 - .2, -.13))
    scope = m.part("scope", at=(0, -.2, .5), parent="body")
    scope.tube(.12, 1.0, "ink", at=(0, -.5, 0), turn=AHEAD, bevel=.02)
    for y, radius in ((-.62, .17), (.34, .21)):
        scope.tube(radius, .32, "team", at=(0, y, 0), turn=AHEAD, bevel=.04)
        scope.tube(radius + .025, .08, "gold", at=(0, y + (.26 if y > 0 else -.02), 0), turn=AHEAD, bevel=.02)
    scope.ball((.26, .26, .06), "glow", at=(0, -.64, 0), turn=AHEAD, rings=4)
    scope.tube(.06, .12, "gold", at=(0, -.06, .1), bevel=.02)
    for y in (-.24, .2):
        scope.box((.11, .12, .28), "iron", at=(0, y, -.32), bevel=.03)
    m.anchor("muzzle_1", (0, 2.4, .17), "barrel_1")
    return m.finish(ground=False)


def range_gun():
    """A stout gun with a vented jacket. The part "heat" glows with the heat."""
    m = Model()
    body = m.part("body")
    body.prism([(-1.35, -.3), (-1.35, .16), (-1.2, .2), (-.62, .1), (-.62, -.12), (-1.15, -.36)], .26, "wood",
               turn=SIDE)
    body.box((.3, .12, .58), "gold", at=(0, -1.38, -.35), bevel=.05)
    body.box((.44, 1.25, .42), "team", at=(0, -.05, -.2), bevel=.08)
    body.box((.4, .34, .34), "iron", at=(0, -.7, -.16), bevel=.06)
    body.prism([(-.5, -.5), (-.34, -.54), (-.2, -.16), (-.42, -.16)], .16, "leather", turn=SIDE, bevel=.04)
    cover = m.part("cover", at=(0, -.55, .22), parent="body")  # lifts while reloading
    cover.box((.38, .95, .13), "team_dark", at=(0, .5, 0), bevel=.05, taper=(.85, .95))
    cover.box((.13, .8, .05), "cream", at=(0, .5, .115), bevel=.02)
    sight = m.part("iron_sight", at=(0, -.42, .34), parent="body")
    for s in (-1, 1):
        sight.box((.05, .08, .2), "gold", at=(s * .085, 0, 0), bevel=.02)
    sight.box((.22, .08, .06), "gold", bevel=.02)
    drum = m.part("magazine", at=(-.36, .12, -.12), parent="body")
    drum.tube(.27, .26, "cream", at=(-.13, 0, 0), turn=(0, 90, 0), sides=14, bevel=.05)
    drum.tube(.29, .08, "gold", at=(-.04, 0, 0), turn=(0, 90, 0), sides=14, bevel=.03)
    drum.prism([(math.sin(i * math.pi / 4) * r, math.cos(i * math.pi / 4) * r) for i, r in enumerate((.2, .075) * 4)],
               .05, "team", at=(-.14, 0, 0), turn=SIDE, bevel=.01)
    for i in range(5):
        shell(drum, .05, (i * .05, -.06, .27 - .01 * i * i), (-90, 0, 0))
    barrel = m.part("barrel_1", at=(0, .55, .06), parent="body")
    heat = m.part("heat", at=(0, .55, .06), parent="barrel_1")
    barrel.box((.34, 1.5, .34), "steel", at=(0, .75, -.17), bevel=.08)
    for i in range(5):
        y = .22 + i * .27
        for place in ({"at": (0, y, .15)}, {"at": (-.15, y, 0), "turn": (0, -90, 0)},
                      {"at": (.15, y, 0), "turn": (0, 90, 0)}):
            barrel.tube(.085, .035, "iron", sides=10, bevel=.01, scale=(.8, 1.15, 1), **place)
            heat.tube(.06, .045, "fire", sides=10, bevel=.01, scale=(.8, 1.15, 1), **place)
    barrel.tube(.21, .1, "gold", at=(0, 1.46, 0), turn=AHEAD, bevel=.03)
    barrel.lathe([(.11, 0), (.13, .12), (.22, .34), (.23, .4), (.16, .4), (.1, .2), (0, .2)], "ink",
                 at=(0, 1.54, 0), turn=AHEAD)
    barrel.box((.05, .1, .2), "gold", at=(0, 1.3, .15), bevel=.02)
    m.anchor("muzzle_1", (0, 2.5, .06), "barrel_1")
    return m.finish(ground=False)


def range_tripod():
    m = Model()
    p = m.part("gimbal")
    p.ball(.3, "gold", at=(0, 0, -.34), rings=4)
    p.tube(.17, .3, "iron", at=(0, 0, -.7), bevel=.04)
    for turn in (0, 125, 235):
        p.box((.13, .13, 1.7), "bark", at=(math.sin(math.radians(turn)) * .9, math.cos(math.radians(turn)) * .9, -2.0),
              turn=(32, 0, -turn), bevel=.04)
    return m.finish(ground=False)


def range_bullet():
    """In flight: brass, and a tip of fallen light."""
    m = Model()
    p = m.part("body")
    p.lathe([(.3, 0), (.36, .08), (.36, .5), (.32, .62), (.32, .74), (.36, .8), (.35, 1.02)], "gold", turn=AHEAD,
            sides=16)
    p.tube(.37, .16, "team", at=(0, .24, 0), turn=AHEAD, sides=16, bevel=.03)
    p.lathe([(.34, 1.0), (.31, 1.5), (.18, 2.1), (0, 2.45)], "glow", turn=AHEAD, sides=8)
    p.lathe([(.2, -.02), (.16, .05), (0, .05)], "brass", turn=AHEAD, sides=12)
    return m.finish(ground=False)


def range_tracer():
    m = Model()
    m.part("body").lathe([(0, -3.5), (.07, -.4), (.1, 0), (0, .3)], "sun", turn=AHEAD, sides=6)
    return m.finish(ground=False, occlusion=False)


def range_dummy():
    """Stuffed with straw, with a red bucket for a helmet. Falls over when beaten."""
    m = Model()
    foot = m.part("foot")
    foot.box((.9, .9, .16), "bark", bevel=.05)
    p = m.part("body", parent="foot")
    p.tube(.12, .8, "bark", sides=8, bevel=.02)
    p.ball((1.0, .8, 1.1), "straw", at=(0, 0, 1.12), rings=6, sides=12)
    p.tube(.47, .13, "leather", at=(0, 0, .86), sides=12, bevel=.03, scale=(1, .82, 1))
    p.tube(.14, 1.9, "straw_dark", at=(-.95, 0, 1.36), turn=(0, 90, 0), sides=8, bevel=.03)
    for s in (-1, 1):
        p.ball(.36, "cream", at=(s * .95, 0, 1.36), rings=4, sides=8)
    for r, color, y in ((.31, "white", .36), (.21, "team", .38), (.1, "white", .4)):
        p.tube(r, .06, color, at=(0, -y, 1.2), turn=(90, 0, 0), sides=14, bevel=.01)
    head = m.part("head", at=(0, 0, 1.62), parent="body")
    head.ball(.8, "cream", at=(0, 0, .3), rings=6, sides=12)
    head.lathe([(.46, 0), (.49, .03), (.49, .1), (.44, .12), (.36, .52), (.33, .55), (0, .56)], "team",
               at=(0, .02, .42), sides=12, turn=(-6, 0, 5))
    head.lathe([(.47, .1), (.5, .13), (.49, .2), (.45, .2)], "gold", at=(0, .02, .42), sides=12, turn=(-6, 0, 5))
    for s in (-1, 1):
        head.ball((.13, .08, .18), "ink", at=(s * .15, -.37, .3), rings=4, sides=8)
    head.box((.2, .05, .05), "leather", at=(0, -.375, .1), bevel=.015)
    return m.finish()


def range_balloon():
    """A flying target with its basket."""
    m = Model()
    p = m.part("body")
    p.lathe([(.16, 0), (.5, .35), (.78, .95), (.74, 1.5), (.42, 1.9), (0, 2.02)], "team", sides=14)
    p.lathe([(.79, .86), (.82, .95), (.81, 1.1), (.76, 1.12)], "cream", sides=14)
    for radius, thick, color in ((.42, .1, "white"), (.28, .13, "team"), (.13, .16, "white")):
        p.tube(radius, thick, color, at=(0, -.68, 1.05), turn=(84, 0, 0), sides=14, bevel=.02)
    p.box((.42, .42, .3), "wood", at=(0, 0, -.62), bevel=.06, taper=1.15)
    for x in (-.16, .16):
        for y in (-.16, .16):
            p.tube(.02, .5, "leather", at=(x, y, -.36), sides=5, bevel=0)
    return m.finish(ground=False)


# ---- The yard: terraces behind one another, so that a tall picture is full ----

STEPS = ((15, 1.5), (24, 2.0), (34, 2.2), (45, 2.2))  # where a terrace begins, how much higher it is


def height(x, y):
    return sum(rise * min(1, max(0, (y - at) / .6)) for at, rise in STEPS) + .12 * max(0, abs(x) - 9)


class Yard:
    """A scene that fills: each thing is a pattern that is copied to its places."""

    def __init__(self):
        self.model = Model()

    def put(self, name, thing, spots):
        """`spots` are (x, y, turn, size)."""
        thing.finish(material=scenery())
        for i, (x, y, turn, size) in enumerate(spots):
            self.model.copy(thing.objects["whole"], f"{name}_{i + 1}", (x, y, height(x, y) - .05), turn, size)
        for old in (thing.root, thing.objects["whole"]):
            bpy.data.objects.remove(old)


def range_yard():
    repaint(training.COLORS | {"haze": "#93A8F2", "haze_light": "#B9CBFF99", "cloud": "#FFFFFF8C", "yard": "#E9C98C",
                               "yard_dark": "#D3A868", "lawn": "#A9CC52"})
    yard = Yard()
    wave = lambda x, y, size, seed=0: wobble(x, y, 1 / size, seed)
    lane = lambda x, y: abs(x + 1.6 * math.sin(y / 7)) - 2.7 - 1.1 * wave(x, y, 4)
    yard.model.part("ground").ground((-30, 30), (-4, 64), .5, [
        ("yard_dark", lambda x, y: max(lane(x, y), .16 - abs(wave(x, y, 2.2)) - .2 * (wave(x, y, 5) > .1))),
        ("yard", lane), ("yard_dark", lambda x, y: lane(x, y) - .35),
        ("lawn", lambda x, y: .12 - wave(x, y, 6)), ("grass_light", None)], height)
    far = yard.model.part("far")
    for x, y, r, h in ((-34, 120, 34, 44), (4, 140, 40, 62), (40, 118, 30, 38), (-66, 130, 36, 50), (74, 130, 36, 46)):
        far.lathe([(r, -8), (r * .55, h * .42), (r * .2, h * .8), (0, h)], "haze", sides=7, at=(x, y, 0), turn=(0, 0, x))
        far.lathe([(r * .24, h * .76), (r * .2, h * .81), (0, h * 1.01)], "haze_light", sides=7, at=(x, y, 0),
                  turn=(0, 0, x))
    for x, y, z, s in ((-19, 90, 36, 5), (13, 100, 50, 6), (27, 90, 30, 4), (5, 92, 17.5, 1.7), (-13, 100, 15, 2.4)):
        for dx, r in ((-1.3, .8), (-.4, 1.25), (.6, 1.05), (1.4, .65)):
            far.ball((r * s * 1.5, r * s, r * s), "cloud", at=(x + dx * s, y, z), rings=6, sides=14, cut=.36)
    yard.model.finish(occlusion=False, material=scenery())
    dice = random.Random(8)
    for kind in (1, 2):  # log walls hold the terraces
        yard.put(f"palisade_{kind}", training.palisade(kind),
                 [(i * 2.12, at - .1, 180, 1.05) for at, _ in STEPS for i in range(-8, 9) if i % 2 == kind % 2])
    yard.put("target", training.target(), [(-5.2, 12.6, 25, 1.15), (5.6, 21.6, -20, 1.15), (-6.4, 31, 12, 1.15)])
    yard.put("hay", training.hay(), [(4.7, 13, 60, 1.2), (-5.6, 21.2, 10, 1.2), (6.2, 30.6, 80, 1.2)])
    yard.put("tent", training.tent(), [(8.6, 26.5, -20, 1.5), (-9.4, 37.5, 20, 1.5)])
    yard.put("barrels", training.barrels(), [(-4.0, 9.6, 30, 1.1)])
    trees = [[], [], []]
    for i in range(70):
        y = dice.uniform(14, 62)
        x = dice.choice((-1, 1)) * dice.uniform(9 + (y > 40) * -9, 24)
        trees[i % 3].append((x, y, dice.uniform(0, 360), dice.uniform(1.1, 1.7)))
    kinds = training.pine(1), training.pine(2), plants.tree(3, ("leaf", "leaf_light", "leaf"))
    for i, (tree, spots) in enumerate(zip(kinds, trees)):
        yard.put(f"sway_tree_{i + 1}", tree, spots)
    free = []
    while len(free) < 60:
        x, y = dice.uniform(-12, 12), dice.uniform(4, 44)
        if abs(x + 1.6 * math.sin(y / 7)) > 3.6:
            free.append((x, y, dice.uniform(0, 360), dice.uniform(1, 1.6)))
    yard.put("tuft", plants.tuft("grass_light"), free[:40])
    yard.put("flower", plants.tuft("grass_light", "white"), free[40:])
    yard.put("bush", plants.bush(1, "white"), [(dice.choice((-1, 1)) * dice.uniform(6.5, 9), dice.uniform(7, 44),
                                                dice.uniform(0, 360), dice.uniform(1, 1.4)) for _ in range(16)])
    return yard.model


ALL = (range_rifle, range_gun, range_tripod, range_bullet, range_tracer, range_dummy, range_balloon, range_yard)
