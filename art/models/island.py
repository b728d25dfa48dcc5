"""The floating island behind the menu: two castles, a river that falls off the edge, things that move.

The waterfall is its front. What may move is a part of its own: crystals hover, clouds drift, crowns of palms sway,
streaks run down the waterfall, flags turn, turrets look about.
"""
import math
import random

from mathutils import noise

from models.kit import Model, Vector

SIDES = (("own", 1), ("enemy", -1))
SUN_LIGHT = "sun", "gold", "flash", "gold", "sun", "orange"
CASTLE_X, BRIDGE_Y, RIVER = 5.1, 2.0, .95


def slab(part, low, high, top, thick, color, corner=1.1, bevel=.16):
    """A plate with round corners from `low` to `high` (x, y); its sides towards the river stay straight."""
    outline = []
    for x, y, turn in ((high[0], high[1], 0), (low[0], high[1], 90), (low[0], low[1], 180), (high[0], low[1], 270)):
        r = corner if abs(x) > 2 else .3
        cx, cy = x - math.copysign(r, x - (low[0] + high[0]) / 2), y - math.copysign(r, y)
        outline += [(cx + math.cos(math.radians(turn + a)) * r, cy + math.sin(math.radians(turn + a)) * r)
                    for a in (range(0, 91, 18) if r > .5 else (0, 45, 90))]
    part.prism([(x, -y) for x, y in outline], thick, color, at=(0, 0, top - thick / 2), turn=(90, 0, 0), bevel=bevel)


def root(part, x, y, width, depth, seed):
    """A rock that hangs below the island."""
    rough = lambda a, b, c: (a * (1 + .3 * noise.noise(Vector((a + seed, b, c)))), b * (1 + .3 * noise.noise(
        Vector((b, a, c + seed)))), c)
    part.lathe([(0, -depth), (width * .2, -depth * .8), (width * .36, -depth * .4), (width * .5, 0), (0, .1)],
               ("violet", "lilac", "violet", "plum", "violet"), sides=7, at=(x, y, -1.5), warp=rough, cut_stone=True)


def land(m):
    ground, paths = m.part("ground"), m.part("paths", occlusion=False)
    for _, s in SIDES:
        low, high = sorted((s * RIVER, s * 7.7))
        slab(ground, (low, -4.3), (high, 4.3), 0, .62, "lawn")
        slab(ground, (low + .02, -4.42), (high - .02, 4.42), -.5, .6, "cream")
        slab(ground, (low + .2, -4.1), (high - .2, 4.1), -1.0, .62, "lilac")
        for x in range(3):
            for y in range(4):
                if (x + y) % 2:
                    paths.box((1.1, 1.1, .02), "lawn_light", at=(s * (1.65 + x * 1.1), (y - 1.5) * 1.1, 0), bevel=0)
        for y in (-BRIDGE_Y, BRIDGE_Y):
            paths.box((3.1, 1.0, .07), "cream", at=(s * 2.5, y, -.01), bevel=.03)
        paths.box((1.0, 5.0, .07), "cream", at=(s * 3.75, 0, -.005), bevel=.03)
        for i, (x, y, width, depth) in enumerate(((5.0, 1.2, 4.6, 3.4), (2.9, -1.6, 2.8, 1.9), (6.1, -2.2, 2.2, 1.5),
                                                  (2.6, 2.7, 2.6, 1.9), (6.3, 2.9, 2.0, 1.5))):
            root(ground, s * x, y, width, depth, i * 3 + s)
    ground.box((2 * RIVER + .3, 8.4, .5), "lilac", at=(0, -.1, -1.35), bevel=.1)


def river(m):
    water = m.part("water", occlusion=False)
    water.box((2 * RIVER + .1, 8.6, .5), "water", at=(0, 0, -.8), bevel=0)
    for s in (-1, 1):
        water.box((.16, 8.5, .04), "water_light", at=(s * (RIVER - .06), 0, -.31), bevel=0)
    for i, (x, y) in enumerate(((-.35, -3.2), (.3, -1), (-.2, .2), (.4, 1.1), (-.45, 3.2), (.1, 3.7))):
        water.box((.07, .6 + i % 3 * .16, .03), "foam", at=(x, y, -.31), bevel=0)
    fall = m.part("waterfall", at=(0, 4.3, -.3), occlusion=False)
    bend = [(0, 0), (.16, -.06), (.26, -.2), (.3, -.5), (.32, -3.1)]  # away from the edge, down
    for (a, b), (c, d) in zip(bend, bend[1:]):
        width = RIVER * .98
        fall.facet([(width, a, b), (-width, a, b), (-width, c, d), (width, c, d)], "water_light" if c < .3 else "water")
    for x in (-.93, .93):
        fall.box((.1, .14, 2.9), "water_light", at=(x, .29, -3.1), bevel=.03)
    for i, x in enumerate((-.66, -.22, .2, .6)):  # they run down and begin again at the top
        streak = m.part(f"streak_{i + 1}", at=(x, 4.66, -1.0 - i * .7 % 1.9), parent="waterfall", occlusion=False)
        streak.box((.1, .05, .7 + i % 2 * .3), "foam", at=(0, 0, -.4), bevel=.02)
    spray = m.part("spray", at=(0, 4.6, -3.4), occlusion=False)
    for x, y, size in ((-.95, 0, .8), (-.4, .25, 1.0), (.25, .2, 1.1), (.85, .05, .85), (0, -.2, 1.0)):
        spray.ball((size, size, size * .7), "cloud", rings=5, sides=10, at=(x, y, 0))


def bridge(m, name, y):
    p = m.part(name, at=(0, y, 0))
    rise = lambda x: .3 * (1 - (x / 1.5) ** 2)
    for i in range(8):
        x = (i - 3.5) * .37
        p.box((.32, 1.24, .12), "sand" if i % 2 else "wood", at=(x, 0, rise(x) - .02), bevel=.04,
              turn=(0, math.degrees(math.atan(.27 * x)), 0))
    for side in (-.66, .66):
        for x in (-1.45, 0, 1.45):
            p.box((.2, .2, .66), "wood", at=(x, side, rise(x) - .12), bevel=.05)
            p.ball(.24, "gold", rings=3, sides=8, at=(x, side, rise(x) + .58))
        for x in (-.72, .72):
            p.box((1.4, .1, .12), "cream", at=(x, side, rise(x) + .3), turn=(0, math.copysign(11, x), 0), bevel=.03)


def tower(m, side, number, x, y, face):
    """A small round tower; its turret looks about."""
    body = m.part(f"tower_{side}_{number}", at=(x, y, 0), skin=side)
    body.lathe([(.86, 0), (.9, .06), (.88, .16), (.74, .2)], "lilac", sides=12)
    body.lathe([(.62, .16), (.54, .9), (.56, 1.2), (.7, 1.36), (.7, 1.56), (.62, 1.6)], "cream", sides=12)
    body.lathe([(.585, .62), (.61, .64), (.6, .86), (.56, .88)], "team", sides=12)
    for i in range(6):
        a = math.radians(60 * i)
        body.box((.28, .2, .26), "cream", at=(math.cos(a) * .6, math.sin(a) * .6, 1.52), turn=(0, 0, 60 * i + 90),
                 bevel=.06)
    turret = m.part(f"turret_{side}_{number}", at=(x, y, 1.58), parent=f"tower_{side}_{number}", skin=side)
    turret.lathe([(.4, 0), (.46, .08), (.42, .3), (.24, .46), (0, .5)], "team", sides=10)
    turret.tube(.13, .64, "ink", at=(0, .2, .26), turn=(-84, 0, 0), sides=8, bore=.08)
    turret.tube(.17, .12, "gold", at=(0, .5, .3), turn=(-84, 0, 0), sides=8)
    turret.face = face


def flag(m, name, x, y, z, side):
    m.part(name + "_pole", at=(x, y, z), parent=f"castle_{side}").tube(.04, .8, "wood", sides=5, bevel=.01)
    cloth = m.part(name, at=(x, y, z + .52), parent=f"castle_{side}", skin=side)
    cloth.prism([(0, -.14), (.3, -.1), (.62, -.16), (.5, .02), (.62, .2), (.3, .24), (0, .2)], .05, "team", bevel=.02)
    cloth.ball(.12, "gold", rings=3, sides=6, at=(0, 0, .3))


def castle(m, side, s):
    x = s * CASTLE_X
    p = m.part(f"castle_{side}", at=(x, 0, 0), skin=side)
    p.box((3.5, 3.7, .2), "lilac", bevel=.08)
    p.box((2.7, 2.9, 1.5), "cream", at=(0, 0, .12), bevel=.1, taper=.97)
    p.box((2.78, 2.98, .3), "team", at=(0, 0, .62), bevel=.05, taper=.995)
    p.box((2.9, 3.1, .2), "white", at=(0, 0, 1.5), bevel=.07)
    for y in (-1, -.35, .35, 1):
        for edge in (-1.34, 1.34):
            p.box((.26, .34, .26), "white", at=(edge, y, 1.66), bevel=.06)
            p.box((.34, .26, .26), "white", at=(y * .95, edge * 1.08, 1.66), bevel=.06)
    for a in (-1, 1):
        for b in (-1, 1):
            at = a * 1.36, b * 1.46
            p.lathe([(.56, 0), (.54, .1), (.5, 1.7), (.58, 1.8), (.58, 1.96)], "cream", sides=12, at=(*at, .1))
            p.lathe([(.66, 0), (.7, .08), (.64, .34), (.42, .62), (.16, .76), (0, .78)], "team", sides=12,
                    at=(*at, 2.02))
            p.ball(.2, "gold", rings=4, sides=8, at=(*at, 2.84))
            p.box((.2, .14, .34), "ink", at=(at[0], at[1] + b * .48, 1.2), bevel=.04)
    gate = [(-.42, 0), (.42, 0), (.42, .62), (.3, .9), (0, 1.02), (-.3, .9), (-.42, .62)]
    for turn, reach in ((s * 90, 1.36), (0, 1.46)):  # towards the bridges, and towards us
        around = dict(turn=(0, 0, turn))
        way = math.radians(turn)
        spot = lambda out: (-math.sin(way) * out, math.cos(way) * out, .1)
        p.prism([(a * 1.25, b * 1.14) for a, b in gate], .16, "gold", at=spot(reach), bevel=.05, **around)
        p.prism(gate, .24, "plum", at=spot(reach), bevel=.04, **around)
    # the keep opens like a flower around the light
    p.lathe([(1.0, 0), (.94, .5), (1.12, .8), (1.18, 1.0), (1.1, 1.06)], "team", sides=14, at=(0, 0, 1.6))
    p.lathe([(1.02, 0), (1.06, .04), (1.03, .18), (.98, .2)], "gold", sides=14, at=(0, 0, 1.68))
    p.lathe([(1.02, 0), (.5, .06), (0, .08)][::1], "gold", sides=14, at=(0, 0, 2.64))
    petal = [(-.16, 0), (.16, 0), (.34, .42), (.26, .82), (0, 1.08), (-.26, .82), (-.34, .42)]
    for i in range(8):
        a = math.radians(45 * i + 22.5)
        out = (-math.sin(a), math.cos(a))
        p.prism(petal, .13, "team_light" if i % 2 else "team", at=(out[0] * 1.02, out[1] * 1.02, 2.56),
                turn=(-34, 0, 45 * i + 22.5), bevel=.05)
    crystal = m.part(f"crystal_{side}", at=(x, 0, 3.8), parent=f"castle_{side}")
    crystal.shard((.86, 1.9), SUN_LIGHT)
    for i, y in enumerate((-.9, .9)):
        flag(m, f"flag_{side}_{i + 1}", x + s * 1.36, y * 1.62, 2.86, side)
    for i, y in enumerate((-2.95, 2.95)):
        tower(m, side, i + 1, s * 3.9, y, -s)


def palm(m):
    """A trunk and a crown to copy; both stand on their own pivots."""
    trunk, crown = m.part("palm"), m.part("palm_crown")
    lean = lambda t: .42 * t * t
    for i in range(5):
        trunk.tube(.2 - .02 * i, .46, "bark" if i % 2 else "wood", at=(lean(i / 5), 0, i * .4), sides=8,
                   top=.25 - .02 * i, turn=(0, 6 + 3 * i, 0))
    for i in range(7):
        a = 360 / 7 * i
        blade = [(0, .1, 0), (.62, .34, .3), (1.15, .3, .16), (1.6, .05, -.3)]  # out, half width, height
        for (d, w, h), (e, v, k) in zip(blade, blade[1:]):
            for s in (-1, 1):
                ridge, edge = [(0, d, h), (0, e, k)], [(s * v, e, k - v * .5), (s * w, d, h - w * .5)]
                corners = [ridge[0], ridge[1], *edge]
                crown.facet(corners[::-s], ("leaf" if s > 0 else "lawn"), turn=(0, 0, a))
                crown.facet([(x, y, z - .01) for x, y, z in corners][::s], "leaf_dark", turn=(0, 0, a))
    for i in range(3):
        crown.ball(.24, "wood", rings=4, sides=7, at=(math.cos(i * 2.1) * .17, math.sin(i * 2.1) * .17, -.06))


def cloud(m, name, seed, at):
    p, dice = m.part(name, at), random.Random(seed)
    for i in range(5):
        x = (i - 2) * .62
        size = 1.25 - abs(x) * .42 + dice.uniform(0, .3)
        p.ball((size, size * .9, size * .8), "cloud", rings=6, sides=11, at=(x, dice.uniform(-.16, .16), size * .22),
               cut=.2)


def little_things(m):
    ground, dice = m.parts["ground"], random.Random(3)
    for x, y in ((2.3, 3.6), (6.9, 2.2), (3.0, -3.5), (-2.0, 3.4), (-2.9, 3.8), (-6.8, 3.0), (-2.4, -3.6), (6.8, -2.4)):
        for i in range(3):
            ground.shard((.26, .5 - .1 * i), ("star", "lilac", "star", "violet"), sides=4,
                         turn=(dice.uniform(-30, 30), dice.uniform(-30, 30), 0),
                         at=(x + dice.uniform(-.2, .2), y + dice.uniform(-.2, .2), .12))
    for x, y, colors in ((5.4, 3.7, "pink"), (1.6, 3.2, "white"), (-5.2, 3.7, "sun"), (-1.5, -3.0, "white"),
                         (2.0, -3.4, "pink"), (-7.1, 1.2, "pink"), (7.1, .4, "sun"), (-3.2, 3.2, "white")):
        for i in range(3):
            at = x + dice.uniform(-.24, .24), y + dice.uniform(-.24, .24), 0
            ground.lathe([(.03, 0), (.03, .14), (.12, .18), (0, .24)], colors, sides=6, at=at)
    for x, y, size in ((4.5, 3.6, .8), (6.9, 3.3, 1), (-6.6, -3.5, .9), (-3.9, -3.9, .7), (4.6, -3.9, .8)):
        ground.ball((size, size, size * .8), "leaf", rings=5, sides=9, at=(x, y, .16), cut=.2)
        ground.ball((size * .7,) * 3, "lawn", rings=4, sides=8, at=(x + size * .42, y + .1, .08), cut=.2)


def island():
    m = Model()
    land(m)
    little_things(m)
    river(m)
    bridge(m, "bridge_1", -BRIDGE_Y)
    bridge(m, "bridge_2", BRIDGE_Y)
    for side, s in SIDES:
        castle(m, side, s)
    palm(m)
    sky = (10.6, -1.5, -1.6), (-10.2, 4.2, -2.6), (5.2, 5.6, -4.0), (-9.4, -5.2, 1.4), (2.6, -7.6, .2)
    for i, at in enumerate(sky):
        cloud(m, f"cloud_{i + 1}", i, at)
    hovering = m.part("crystal_1")
    hovering.shard((.5, 1.0), SUN_LIGHT)
    for i, (x, y) in enumerate(((1.7, .9), (1.9, -1.0), (-1.9, .9), (-1.7, -1.0))):
        m.anchor(f"stand_{i + 1}", (x, y, .05))  # for units that wait here
    m.finish(ground=False)

    palms = ((6.9, 3.6, 20, 1), (7.2, -3.2, 160, 1.15), (5.9, -3.8, 250, .95), (1.7, -3.8, 60, 1.15),
             (-1.8, -3.7, 130, 1.2), (-6.6, -3.4, 10, 1.1), (-7.1, 3.4, 190, 1), (-2.2, 3.7, 300, .8))
    for i, (x, y, turn, size) in enumerate(palms):
        m.copy("palm", f"palm_{i + 1}", (x, y, 0), turn, size)
        m.copy("palm_crown", f"palm_crown_{i + 1}", (.52, 0, 2.05), parent=f"palm_{i + 1}")
    for name in ("palm", "palm_crown"):
        m.drop(name)
    for i, at in enumerate(((9.2, 3.2, -1.2), (-9.0, 2.6, 1.2), (-6.2, 6.4, -2.0), (4.6, 6.2, -2.8), (.4, 2.2, 2.6),
                            (-8.6, -3.0, -.8))):
        if i:
            m.copy("crystal_1", f"crystal_{i + 1}", at, size=.7 + .2 * (i % 3))
        else:
            m.objects["crystal_1"].location = at
    return m


ALL = (island,)
