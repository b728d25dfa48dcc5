"""Buildings: those that are cards stand on a plinth, those that replace a side tower on the same walls as it."""
import math

from models.kit import Model
from models.units import FLAME, S, petal, sun_badge


def plinth(m, radius=.95, corners=4):
    """A low octagon with a rim in the team's colour; its top is at z = .3."""
    b = m.part("body")
    b.lathe([(radius, 0), (radius + .04, .07), (radius * .96, .24), (radius * .86, .3)], "sand", sides=8)
    for i in range(corners):
        a = 45 + 360 / corners * i
        x, y = math.cos(math.radians(a)) * radius * .9, math.sin(math.radians(a)) * radius * .9
        b.box((.46, .36, .36), "team", at=(x, y, 0), turn=(0, 0, a + 90), bevel=.08, taper=(.8, .7))
    return b


def walls(m):
    """The foot of a side tower; its top is at z = 2.1."""
    b = m.part("body")
    b.lathe([(1.56, 0), (1.62, .08), (1.58, .3), (1.46, .38)], "sand", sides=8)
    b.lathe([(1.3, .36), (1.06, 1.5), (1.3, 1.86), (1.3, 2.0), (1.2, 2.06)], "cream", sides=8)
    for i in range(4):
        petal(b, 45 + i * 90, 1.12, .5, 1.05, 1.8, 17)
    b.tube(.95, .14, "iron", at=(0, 0, 2.0), sides=12, bevel=.04)
    return b


def laser_tower():
    m = Model()
    walls(m)
    t = m.part("turret", at=(0, 0, 2.14))
    t.lathe([(.78, 0), (.84, .1), (.74, .34), (.5, .42)], "team", sides=12)
    t.lathe([(.85, .08), (.92, .12), (.9, .2), (.82, .24)], "gold", sides=12)
    t.shard((.74, 1.9), at=(0, 0, 1.1))
    for i in range(3):  # claws that hold the light
        t.prism([(.44, .1), (.78, .16), (.98, .7), (.72, 1.5), (.74, .76)], .24, "team", turn=(0, 0, 30 + i * 120),
                bevel=.06)
        t.prism([(.86, .3), (.98, .3), (1.06, .72), (.9, 1.06)], .12, "white", turn=(0, 0, 30 + i * 120), bevel=.03)
    m.anchor("muzzle_1", (0, 0, 3.9), "turret")
    return m.finish()


def missile_tower():
    m = Model()
    walls(m)
    t = m.part("turret", at=(0, 0, 2.14))
    t.lathe([(.7, 0), (.78, .1), (.7, .34), (.4, .44)], "team", sides=12)
    for s in (-1, 1):
        t.box((.2, .56, .7), "iron", at=(s * .24, 0, .2), bevel=.05)
    g = m.part("barrel_1", at=(0, 0, 2.86), parent="turret")
    g.box((1.5, 1.1, .74), "team", at=(0, -.04, -.2), turn=(14, 0, 0), bevel=.1)
    g.box((1.56, .2, .8), "gold", at=(0, .1, -.23), turn=(14, 0, 0), bevel=.04)
    g.box((.3, .9, .1), "cream", at=(0, -.16, .5), turn=(14, 0, 0), bevel=.03)
    for x in (-.48, 0, .48):
        for z in (0, .34):
            g.lathe([(.17, 0), (.17, .1), (.1, .26), (0, .34)], "orange", sides=8, at=(x, .5, .12 + z),
                    turn=(-76, 0, 0))
    m.anchor("muzzle_1", (0, 1.1, 3.3), "barrel_1")
    return m.finish()


def flamethrower_tower():
    m = Model()
    walls(m)
    t = m.part("turret", at=(0, 0, 2.14))
    t.lathe([(.74, 0), (.82, .1), (.76, .5), (.5, .78), (.3, .8)], "team", sides=12)
    t.lathe([(.3, .74), (.42, .86), (.46, 1.06), (.36, 1.08), (.2, .9), (0, .9)], "iron", sides=10)
    t.shard((.5, .9), FLAME, at=(0, 0, 1.26))
    for n, s in (("1", -1), ("2", 1)):
        g = m.part("barrel_" + n, at=(s * .62, .2, 2.5), parent="turret")
        g.ball(.5, "orange", rings=4, sides=9, at=(s * .1, -.1, 0))
        g.tube(.17, .6, "steel", turn=(-88, 0, -s * 14), sides=8, bevel=.03)
        g.lathe([(.18, 0), (.33, .26), (.33, .34), (.2, .14), (0, .12)], "ink", turn=(-88, 0, -s * 14),
                at=(s * .12, .5, .02), sides=9)
        m.anchor("muzzle_" + n, (s * .82, 1.1, 2.54), "barrel_" + n)
    return m.finish()


def tower_construction():
    m = Model()
    b = m.part("body")
    b.lathe([(1.56, 0), (1.62, .08), (1.58, .3), (1.46, .38)], "sand", sides=8)
    b.lathe([(1.2, .36), (1.1, .95), (.8, .95), (.8, .6), (0, .6)], "cream", sides=8)
    for a, z in ((20, .9), (110, .9), (150, .9), (250, .9)):
        q = math.radians(a)
        b.box((.5, .34, .3), "cream", at=(math.sin(q) * .96, math.cos(q) * .96, z), turn=(0, 0, -a), bevel=.05)
    for i in range(4):
        a = math.radians(45 + 90 * i)
        b.box((.16, .16, 2.0), "wood", at=(math.cos(a) * 1.4, math.sin(a) * 1.4, .3), bevel=.03)
    for x, y, t in ((0, 1.0, 0), (0, -1.0, 0), (1.0, 0, 90), (-1.0, 0, 90)):
        b.box((2.3, .34, .1), "team", at=(x, y, 1.64), turn=(0, 0, t), bevel=.03)
    c = m.part("turret", at=(0, 0, .6))  # the crane
    c.box((.3, .3, 2.3), "gold", bevel=.05)
    c.box((.26, 2.2, .26), "gold", at=(0, .5, 2.2), bevel=.05)
    c.box((.5, .5, .44), "iron", at=(0, -.6, 2.1), bevel=.07)
    c.box((.06, .06, .5), "ink", at=(0, 1.4, 1.74), bevel=0)
    c.box((.5, .4, .34), "cream", at=(0, 1.4, 1.42), bevel=.06)
    return m.finish()


def tank_factory():
    m = Model(1.05)
    b = plinth(m, 1.1)
    b.box((1.5, 1.5, .8), "cream", at=(0, -.05, .26), bevel=.07, taper=.95)
    for y in (-.56, -.06, .44):  # a roof like the teeth of a saw
        b.prism([(-.25, 0), (.25, 0), (.25, .16), (-.2, .5)], 1.56, "team", at=(0, y, 1.04), turn=(0, 0, 90), bevel=.05)
        b.box((1.2, .05, .2), "glow", at=(0, y - .235, 1.16), bevel=.01)
    b.box((1.0, .12, .7), "iron", at=(0, .68, .28), bevel=.04)
    for z in (.36, .56, .76):
        b.box((.86, .1, .1), "gold", at=(0, .73, z), bevel=.02)
    for x, h in ((.56, 1.5), (.86, 1.2)):
        b.tube(.17, h, "leather", at=(x, -.72, .3), sides=8, bevel=.03, bore=.11)
        b.tube(.2, .14, "orange", at=(x, -.72, .1 + h), sides=8, bevel=.03)
    g = m.part("cog", at=(-.6, -.1, 1.66), parent="body")  # a cog that turns
    g.tube(.36, .14, "steel", sides=10, bevel=.03)
    g.tube(.16, .2, "gold", sides=8, bevel=.03)
    for i in range(6):
        a = math.radians(60 * i)
        g.box((.18, .2, .14), "steel", at=(math.cos(a) * .38, math.sin(a) * .38, 0), turn=(0, 0, 60 * i), bevel=.03)
    return m.finish()


def power_generator():
    m = Model(1.0)
    b = plinth(m)
    b.tube(.7, .28, "iron", at=(0, 0, .26), sides=12, bevel=.06)
    q = m.part("liquid", at=(0, 0, .5), parent="body")  # grows with the energy it holds
    q.tube(.5, 1.1, "glow", sides=10, bevel=.02)
    for i in range(4):
        a = math.radians(90 * i)
        b.box((.2, .26, 1.2), "team", at=(math.cos(a) * .56, math.sin(a) * .56, .44), turn=(0, 0, 90 * i), bevel=.06)
    for z, r in ((.84, .54), (1.16, .54)):
        b.lathe([(r - .06, 0), (r, .02), (r, .08), (r - .06, .1)], "gold", sides=10, at=(0, 0, z))
    b.lathe([(.54, 0), (.62, .05), (.6, .16), (.46, .28), (.3, .3)], "team", sides=12, at=(0, 0, 1.6))
    bolt = [(-.02, -.42), (.24, .08), (.05, .08), (.12, .42), (-.2, -.04), (-.02, -.04)]
    b.prism(bolt, .16, "gold", at=(0, 0, 2.0), turn=(-78, 0, 0), bevel=.03)
    for s in (-1, 1):
        b.tube(.2, .7, "brass", at=(s * .84, 0, .2), sides=8, bevel=.05)
        b.ball(.34, "glow", rings=3, sides=8, at=(s * .84, 0, .98))
    return m.finish()


def barracks():
    m = Model(1.05)
    b = plinth(m, 1.08)
    b.box((1.5, 1.3, .74), "cream", at=(0, 0, .26), bevel=.07)
    b.prism([(-.94, 0), (.94, 0), (.86, .14), (.12, .82), (-.12, .82), (-.86, .14)], 1.6, "team", at=(0, 0, .96),
            bevel=.07)
    for y in (-.74, .74):
        b.prism([(-.98, -.02), (-.84, -.06), (0, .68), (.84, -.06), (.98, -.02), (.1, .92), (-.1, .92)], .16, "wood",
                at=(0, y, .98), bevel=.03)
    b.box((.5, .12, .6), "leather", at=(0, .66, .28), bevel=.04)
    for s in (-1, 1):  # crossed swords on the roof
        for k in (-1, 1):
            b.prism([(-.4 * k, -.3), (-.3 * k, -.42), (.36 * k, .24), (.4 * k, .42), (.24 * k, .36)], .1, "white",
                    at=(s * .52, 0, 1.44), turn=(-90, s * 42, 0), bevel=.03)
        b.ball((.3, .3, .2), "gold", rings=3, sides=8, at=(s * .54, 0, 1.46), turn=(0, s * 42, 0))
    b.box((.1, .1, 1.1), "wood", at=(0, -.6, 1.6), bevel=.02)
    b.prism([(0, 0), (.7, .1), (.5, .26), (.7, .46), (0, .5)], .07, "team_light", at=(.02, -.6, 2.18), bevel=.02)
    return m.finish()


def tent():
    m = Model(1.0)
    b = m.part("body")
    b.lathe([(.98, 0), (1.0, .06), (.9, .1)], "sand", sides=8)
    for i in range(8):  # cloth in two colours
        a, c = [math.radians(22.5 + 45 * (i + k)) for k in (0, 1)]
        ring = lambda r, q, z: (math.cos(q) * r, math.sin(q) * r, z)
        color = "team" if i % 2 else "cream"
        for (r, z), (p, y) in (((.98, .06), (.86, .62)), ((1.02, .58), (.36, 1.24)), ((.36, 1.24), (.06, 1.78))):
            b.facet([ring(r, a, z), ring(r, c, z), ring(p, c, y), ring(p, a, y)], color)
    b.prism([(-.34, 0), (.34, 0), (.08, .62), (-.08, .62)], .12, "ink", at=(0, .86, .06), turn=(6, 0, 0), bevel=.03)
    b.tube(.09, .5, "wood", at=(0, 0, 1.7), sides=6, bevel=.02)
    b.ball(.26, "gold", rings=4, sides=8, at=(0, 0, 2.2))
    b.prism([(0, 0), (.6, .14), (0, .3)], .06, "team", at=(.04, 0, 1.84), bevel=.01)
    for a in (30, 150, 210, 330):
        q = math.radians(a)
        b.box((.12, .12, .26), "wood", at=(math.cos(q) * 1.14, math.sin(q) * 1.14, 0), bevel=.03)
    return m.finish()


def bunker():
    m = Model(1.0)
    b = m.part("body")
    for i in range(10):  # sandbags
        a = math.radians(36 * i)
        b.ball((.64, .38, .34), "sand", rings=4, sides=7, at=(math.cos(a) * .92, math.sin(a) * .92, .14),
               turn=(0, 0, 36 * i + 90))
    b.lathe([(.9, 0), (.88, .5), (.84, .54)], "steel", sides=8)
    b.lathe([(.8, .5), (.8, .72)], "ink", sides=8)
    b.lathe([(.98, .68), (1.02, .74), (.94, .96), (.6, 1.18), (0, 1.22)], "team", sides=8)
    sun_badge(b, .42, (0, 0, 1.22), (-90, 0, 0))
    for i, x in enumerate((-.42, 0, .42), 1):
        g = m.part(f"barrel_{i}", at=(x, .74, .6), parent="body")
        g.tube(.1, .52, "iron", turn=(-90, 0, -x * 40), sides=7, bevel=.02, bore=.06)
        m.anchor(f"muzzle_{i}", (x * 1.3, 1.3, .6), f"barrel_{i}")
    return m.finish()


def mortar():
    m = Model(1.0)
    b = plinth(m)
    b.tube(.7, .14, "iron", at=(0, 0, .28), sides=12, bevel=.04)
    t = m.part("turret", at=(0, 0, .42))
    t.box((.26, .7, .6), "team", at=(.56, 0, 0), bevel=.08, taper=(1, .6), mirror=True)
    t.tube(.2, .12, "gold", at=(.68, 0, .42), turn=(0, 90, 0), sides=8, bevel=.03, mirror=True)
    g = m.part("barrel_1", at=(0, 0, .84), parent="turret")
    u = (-26, 0, 0)
    g.lathe([(0, -.46), (.3, -.38), (.42, -.1), (.42, .5), (.54, .62), (.54, .8), (.38, .82), (.34, .5), (0, .44)],
            "ink", turn=u, sides=12)
    g.lathe([(.55, .62), (.59, .66), (.59, .76), (.55, .8)], "team", turn=u, sides=12)
    g.tube(.46, .14, "gold", turn=u, at=(0, .04, .06), sides=12, bevel=.03)
    g.ball(.66, "orange", rings=5, sides=9, at=(0, .33, .66))
    for x, y in ((-.62, -.62), (-.3, -.84)):
        b.ball(.34, "ink", rings=4, sides=8, at=(x, y, .44))
    m.anchor("muzzle_1", (0, .44, 1.7), "barrel_1")
    return m.finish()


def x_bow():
    m = Model(1.0)
    b = plinth(m)
    b.tube(.62, .14, "iron", at=(0, 0, .28), sides=12, bevel=.04)
    t = m.part("turret", at=(0, 0, .42))
    t.box((.5, .5, .5), "team", bevel=.09, taper=.8)
    w = m.part("weapon", at=(0, 0, .98), parent="turret")
    w.box((.34, 2.1, .26), "wood", at=(0, .0, -.06), bevel=.07)
    w.box((.42, .34, .36), "team", at=(0, .72, -.1), bevel=.08)
    limb = [(.1, .62), (.6, .68), (1.06, .42), (1.22, .04), (1.06, .08), (.9, .3), (.56, .46), (.1, .4)]
    w.prism(limb, .24, "team", at=(0, .24, .06), turn=(-90, 0, 0), bevel=.06, mirror=True)
    string = m.part("string", at=(0, .28, 1.06), parent="weapon")  # flat when it is let go
    string.prism([(1.16, .04), (1.18, -.04), (.0, -.74), (.0, -.64)], .06, "cream", turn=(-90, 0, 0), bevel=.01, mirror=True)
    bolt = m.part("bolt", at=(0, -.3, 1.24), parent="weapon")
    bolt.tube(.08, 1.4, "gold", turn=(-90, 0, 0), sides=6, bevel=.01)
    bolt.shard((.34, .6), at=(0, 1.5, 0), turn=(-90, 0, 0))
    bolt.prism([(.06, 0), (.26, -.12), (.26, .12), (.06, .3)], .04, "white", at=(0, .1, 0), turn=(-90, 0, 0), bevel=.01, mirror=True)
    w.tube(.2, .56, "gold", at=(-.28, -.7, .02), turn=(0, 90, 0), sides=8, bevel=.04)
    m.anchor("muzzle_1", (0, 1.5, 1.24), "weapon")
    return m.finish()


def missile_silo():
    m = Model(1.05)
    b = plinth(m)
    b.lathe([(.82, .26), (.8, .56), (.62, .6), (.58, .4), (0, .38)], "iron", sides=10)
    b.lathe([(.82, .36), (.87, .38), (.87, .48), (.81, .5)], "gold", sides=10)
    r = m.part("missile", at=(0, 0, .4), parent="body")
    r.lathe([(.4, 0), (.42, .5), (.42, .84), (.3, 1.16), (0, 1.42)], "white", sides=10)
    r.lathe([(.43, .82), (.35, 1.08), (.2, 1.26), (0, 1.46)], "team", sides=10)
    r.lathe([(.43, .56), (.44, .58), (.44, .7), (.43, .72)], "team", sides=10)
    for n, s in S:  # the doors, open
        d = m.part("door_" + n, at=(s * .78, 0, .56), parent="body")
        d.prism([(0, -.6), (.5, -.46), (.6, 0), (.5, .46), (0, .6)], .12, "team", turn=(-90, 0, 90 - s * 90), bevel=.04,
                at=(0, 0, .06))
        d.box((.24, .5, .08), "gold", at=(s * .26, 0, .1), bevel=.02)
    m.anchor("muzzle_1", (0, 0, 1.9), "missile")
    return m.finish()


def mine():
    m = Model(.9)
    b = m.part("body")
    b.lathe([(.68, 0), (.74, .08), (.66, .26), (.42, .4), (0, .42)], "team", sides=12)
    b.lathe([(.74, .05), (.79, .08), (.78, .16), (.71, .19)], "ink", sides=12)
    b.tube(.3, .12, "gold", at=(0, 0, .36), sides=10, bevel=.03)
    b.ball((.44, .44, .3), "glow", rings=4, sides=10, at=(0, 0, .48), cut=.4)
    for i in range(6):
        a = 60 * i
        q = math.radians(a)
        b.lathe([(.12, 0), (0, .26)], "silver", sides=6, at=(math.cos(q) * .56, math.sin(q) * .56, .26),
                turn=(0, 42, a))
    return m.finish()


def ball_droid_lab():
    m = Model(1.05)
    b = plinth(m, 1.06)
    b.lathe([(.9, .26), (.92, .74), (.84, .84)], "cream", sides=10)
    b.lathe([(.93, .5), (.98, .53), (.98, .68), (.93, .72)], "team", sides=10)
    b.lathe([(.8, .8), (.86, .86), (.8, .96), (.6, 1.0)], "iron", sides=10)
    b.box((.56, .14, .5), "ink", at=(0, .88, .28), bevel=.04)
    # a droid is the roof
    b.ball(1.3, "team", rings=7, sides=12, at=(0, 0, 1.24))
    b.lathe([(.63, -.09), (.69, -.07), (.69, .07), (.63, .09)], "cream", sides=12, turn=(90, 0, 0), at=(0, -.06, 1.24))
    b.tube(.34, .14, "ink", at=(0, .5, 1.42), turn=(-66, 0, 0), sides=10, bevel=.04)
    b.ball((.48, .48, .16), "glow", rings=3, sides=10, at=(0, .64, 1.48), turn=(-66, 0, 0))
    for s in (-1, 1):
        b.tube(.24, .8, "glow", at=(s * .86, -.5, .28), sides=8, bevel=.04)
        b.tube(.28, .14, "gold", at=(s * .86, -.5, 1.04), sides=8, bevel=.04)
    b.tube(.07, .4, "steel", at=(0, -.14, 1.84), sides=6, bevel=.02)
    b.ball(.24, "gold", rings=3, sides=8, at=(0, -.14, 2.3))
    return m.finish()


def air_base():
    m = Model(1.1)
    b = m.part("body")
    b.lathe([(1.16, 0), (1.22, .08), (1.14, .34), (1.06, .4)], "iron", sides=8)
    b.lathe([(1.2, .1), (1.25, .14), (1.2, .3), (1.14, .33)], "team", sides=8)
    b.lathe([(.92, .4), (.9, .45), (.72, .45), (.7, .4), (.92, .4)], "cream", sides=16)
    for i in range(4):
        a = math.radians(45 + 90 * i)
        b.ball(.22, "glow", rings=3, sides=7, at=(math.cos(a) * 1.06, math.sin(a) * 1.06, .42))
    b.box((.46, .46, 1.0), "cream", at=(-.98, -.56, .1), bevel=.07, taper=.8)
    b.lathe([(.26, 0), (.4, .26)], "glow", sides=8, at=(-.98, -.56, 1.08))
    b.lathe([(.44, 0), (.46, .06), (.2, .22), (0, .24)], "team", sides=8, at=(-.98, -.56, 1.33))
    p = m.part("ship", at=(0, 0, .5), parent="body")
    p.prism([(0, .86), (.2, .3), (.74, -.36), (.7, -.6), (.2, -.44), (-.2, -.44), (-.7, -.6), (-.74, -.36), (-.2, .3)],
            .16, "team", at=(0, 0, .12), turn=(-90, 0, 0), bevel=.05)
    p.ball((.34, .9, .4), "white", rings=4, sides=8, at=(0, 0, .2))
    p.ball((.24, .36, .24), "glow", rings=3, sides=8, at=(0, .2, .34))
    return m.finish()


ALL = (laser_tower, tank_factory, power_generator, missile_tower, flamethrower_tower, tower_construction, barracks,
       tent, bunker, mortar, x_bow, missile_silo, mine, ball_droid_lab, air_base)
