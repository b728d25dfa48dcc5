"""Vehicles: one chassis on wheels, one on treads; what stands on it makes the unit."""
import math

from models.kit import Model
from models.units import FLAME, S, tread


def wheels(m, axles, radius=.36, x=.72, width=.34, hub="gold"):
    """A pair of thick tyres for each axle: wheel_l1, wheel_r1, ..."""
    for i, y in enumerate(axles, 1):
        for n, s in S:
            w = m.part(f"wheel_{n}{i}", at=(s * x, y, radius))
            w.tube(radius, width, "ink", at=(-s * width / 2, 0, 0), turn=(0, s * 90, 0), sides=10, bevel=.07)
            w.lathe([(radius * .55, 0), (radius * .4, .06)], hub, at=(s * width * .49, 0, 0), turn=(0, s * 90, 0),
                    sides=8)


def tracked(m, length=2.0, hull="team", skirt="team_dark"):
    """Treads and a flat hull with mudguards; returns the body, whose deck is at z = .85."""
    for n, s in S:
        tread(m, n, s, length, .6, .46, s * .7, cleat=0)
    b = m.part("body", at=(0, 0, .25))
    b.box((1.0, length * .9, .42), "iron", bevel=.08)
    b.box((1.1, length * .86, .24), hull, at=(0, -.04, .36), bevel=.08, taper=(.9, .92))
    b.box((.46, length * .62, .12), skirt, at=(.7, -.04, .38), bevel=.04, mirror=True)
    return b


def jeep():
    m = Model(1.05)
    wheels(m, (.62, -.62), .38)
    b = m.part("body", at=(0, 0, .4))
    b.box((1.1, 2.0, .34), "team", bevel=.09)
    b.box((1.06, .7, .24), "team", at=(0, .6, .26), bevel=.08, taper=(.86, .9))
    b.box((.34, .6, .07), "cream", at=(0, .6, .47), bevel=.02)
    b.box((.92, .7, .1), "leather", at=(0, -.2, .3), bevel=.03)
    b.box((.36, .34, .42), "sand", at=(.25, -.36, .34), turn=(10, 0, 0), bevel=.07, mirror=True)
    b.box((1.0, .08, .36), "glow", at=(0, .2, .46), turn=(14, 0, 0), bevel=.02, taper=(.9, 1))
    for y, z in ((-.02, .7), (-.66, .78)):
        b.box((1.16, .13, .12), "gold", at=(0, y, z + .12), bevel=.04)
        b.box((.13, .13, .66), "gold", at=(.52, y, z - .48), bevel=.03, mirror=True)
    b.tube(.34, .2, "ink", at=(0, -.98, .28), turn=(90, 0, 0), sides=10, bevel=.05)
    b.tube(.18, .04, "team_light", at=(0, -1.17, .28), turn=(90, 0, 0), sides=8, bevel=.01)
    b.box((1.3, .2, .2), "steel", at=(0, 1.02, .0), bevel=.05)
    b.ball((.24, .14, .24), "glow", rings=3, sides=8, at=(.34, .96, .36), mirror=True)
    b.tube(.1, .4, "orange", at=(.38, -.86, .1), turn=(100, 0, 0), sides=8, bevel=.02, bore=.06, mirror=True)
    m.anchor("special_1", (0, -1.3, .4), "body")
    return m.finish()


def boom_car():
    m = Model(1.0)
    wheels(m, (.56, -.56), .34, x=.6, hub="orange")
    b = m.part("body", at=(0, 0, .36))
    b.box((.86, 1.7, .32), "team", bevel=.09, taper=(1.05, .95))
    b.box((1.0, .4, .1), "team", at=(0, -.66, .38), bevel=.04)
    b.box((.9, .24, .2), "gold", at=(0, .9, .0), bevel=.05)
    for x in (-.3, 0, .3):
        b.lathe([(.1, 0), (0, .24)], "steel", sides=6, at=(x, 1.0, .1), turn=(-90, 0, 0))
    # the bomb is the car
    b.ball(1.16, "ink", rings=7, sides=12, at=(0, -.08, .72))
    b.lathe([(.575, -.07), (.62, -.05), (.62, .05), (.575, .07)], "gold", sides=12, at=(0, -.08, .72))
    b.box((.3, .36, .34), "team", at=(.58, .56, .3), bevel=.07, taper=.8, mirror=True)
    b.box((.3, .36, .34), "team", at=(.58, -.56, .3), bevel=.07, taper=.8, mirror=True)
    b.box((.26, 1.2, .14), "team", at=(0, -.08, 1.16), bevel=.05, taper=(1, .5))
    b.tube(.22, .16, "gold", at=(0, -.2, 1.22), turn=(14, 0, 0), sides=9, bevel=.04)
    b.tube(.06, .26, "cream", at=(0, -.24, 1.36), turn=(30, 0, 0), sides=6, bevel=.01)
    b.shard((.3, .46), FLAME, at=(0, -.42, 1.66), turn=(20, 0, 0))
    b.box((.17, .06, .2), "white", at=(.2, .44, .84), turn=(-14, -14, -18), bevel=.03, mirror=True)
    b.box((.44, .06, .1), "white", at=(0, .48, .56), turn=(8, 0, 0), bevel=.03)
    return m.finish()


def drill():
    m = Model(1.0)
    b = tracked(m, 1.9)
    b.ball((1.0, 1.3, .9), "team", rings=6, sides=10, at=(0, -.18, .58), cut=.5)
    b.box((.26, 1.0, .16), "cream", at=(0, -.26, .92), bevel=.05)
    b.band(.5, .2, .08, 120, "glow", at=(0, -.02, .68))
    b.tube(.13, .4, "brass", at=(.34, -.82, .5), turn=(24, 0, 0), sides=8, bevel=.03, bore=.08, mirror=True)
    b.tube(.52, .22, "iron", at=(0, .6, .42), turn=(-90, 0, 0), sides=12, bevel=.05)
    d = m.part("drill", at=(0, .82, .67), parent="body")
    d.lathe([(.6, 0), (.62, .08), (.44, .4), (.26, .74), (0, 1.14)], "silver", sides=9, turn=(-90, 0, 0))
    for r, y in ((.6, .1), (.46, .36), (.33, .6), (.2, .84)):
        d.lathe([(r - .08, -.05), (r + .07, 0), (r - .1, .09)], "gold", sides=9, turn=(-90 + 9, 6, 0), at=(0, y, 0))
    m.anchor("attack_1", (0, 1.96, .67), "drill")
    return m.finish()


def flamethrower_tank():
    m = Model(1.0)
    b = tracked(m)
    for s in (-1, 1):  # fuel, red hot, stands upright behind
        b.tube(.3, .8, "orange", at=(s * .34, -.68, .42), turn=(8, 0, 0), sides=10, bevel=.09)
        b.tube(.32, .12, "cream", at=(s * .34, -.74, .72), turn=(8, 0, 0), sides=10, bevel=.03)
        b.tube(.1, .12, "gold", at=(s * .34, -.79, 1.2), turn=(8, 0, 0), sides=7, bevel=.02)
    t = m.part("turret", at=(0, .12, .84), parent="body")
    t.lathe([(.54, 0), (.6, .08), (.52, .34), (.3, .46), (0, .48)], "team", sides=10)
    t.box((.2, .8, .1), "cream", at=(0, -.02, .42), bevel=.04)
    g = m.part("barrel_1", at=(0, .52, 1.04), parent="turret")
    g.tube(.17, .62, "steel", turn=(-88, 0, 0), sides=8, bevel=.03)
    g.lathe([(.18, 0), (.38, .26), (.4, .34), (.33, .36), (.2, .14), (0, .12)], "ink", turn=(-88, 0, 0),
            at=(0, .5, .02), sides=10)
    g.shard((.3, .56), FLAME, at=(0, .84, .04), turn=(-88, 0, 0))
    m.anchor("muzzle_1", (0, 1.5, 1.08), "barrel_1")
    return m.finish()


def bull_frog():
    m = Model(1.05)
    wheels(m, (.5, -.56), .34, x=.74)
    b = m.part("body", at=(0, 0, .3))
    b.ball((1.36, 1.7, 1.1), "team", rings=7, sides=12, at=(0, -.04, .26), cut=.3)
    b.ball((1.24, 1.4, .5), "cream", rings=5, sides=12, at=(0, .12, .2))
    b.band(.66, .08, .06, 120, "ink", at=(0, .1, .32))
    for s in (-1, 1):
        b.ball(.56, "team", rings=5, sides=9, at=(s * .38, .34, .78))
        b.ball((.42, .34, .42), "white", rings=5, sides=9, at=(s * .39, .46, .84))
        b.ball((.2, .14, .26), "ink", rings=3, sides=7, at=(s * .39, .62, .86))
    for x, y, z, r in ((0, -.34, .74, .34), (.34, -.5, .58, .24), (-.34, -.46, .6, .26)):
        b.ball((r, r, .14), "toxic", rings=3, sides=8, at=(x, y, z), turn=(24, x * 70, 0))
    b.tube(.13, .34, "brass", at=(.3, -.78, .14), turn=(80, 0, 0), sides=8, bevel=.03, bore=.08, mirror=True)
    return m.finish()


def revolver_tank():
    m = Model(1.05)
    wheels(m, (.66, -.66), .42, x=.74, width=.38)
    b = m.part("body", at=(0, 0, .42))
    b.box((1.06, 2.0, .4), "team", bevel=.1, taper=(.95, .9))
    b.box((.4, .3, .1), "gold", at=(0, -.8, .37), bevel=.03)
    t = m.part("turret", at=(0, -.06, .86), parent="body")
    t.box((.56, .9, .3), "iron", at=(0, -.2, -.06), bevel=.08)
    t.box((.3, .5, .5), "wood", at=(0, -.82, .1), turn=(36, 0, 0), bevel=.1)
    c = m.part("drum", at=(0, .0, 1.26), parent="turret")
    c.tube(.5, .74, "team", at=(0, -.4, 0), turn=(-90, 0, 0), sides=12, bevel=.06)
    for i in range(6):
        a = math.radians(60 * i)
        c.tube(.14, .8, "gold", at=(math.cos(a) * .36, -.43, math.sin(a) * .36), turn=(-90, 0, 0), sides=7, bevel=.02)
    g = m.part("barrel_1", at=(0, .34, 1.44), parent="turret")
    g.tube(.18, .96, "silver", turn=(-90, 0, 0), sides=8, bevel=.03, bore=.11)
    g.box((.12, .9, .1), "steel", at=(0, .46, .14), bevel=.02)
    g.box((.1, .14, .18), "gold", at=(0, .82, .18), bevel=.02)
    m.anchor("muzzle_1", (0, 1.4, 1.44), "barrel_1")
    return m.finish()


def laser_tank():
    m = Model(1.0)
    b = tracked(m)
    b.box((.8, .4, .34), "cream", at=(0, -.72, .5), bevel=.08)
    t = m.part("turret", at=(0, -.06, .84), parent="body")
    t.lathe([(.5, 0), (.56, .08), (.5, .26), (.3, .34)], "cream", sides=10)
    g = m.part("barrel_1", at=(0, -.1, 1.3), parent="turret")
    for s in (-1, 1):  # two rails and a beam of light between them
        g.prism([(-.5, -.2), (.5, -.16), (1.2, .0), (1.2, .12), (.4, .24), (-.5, .24)], .2, "team", at=(s * .3, 0, 0),
                turn=(0, 0, 90), bevel=.05)
    g.shard((.4, 1.5), at=(0, .2, .04), turn=(-90, 0, 0))
    for y in (-.36, .3):
        g.box((.9, .16, .14), "gold", at=(0, y, -.2), bevel=.04)
    g.ball((.56, .44, .5), "team_dark", rings=4, sides=8, at=(0, -.54, .02))
    m.anchor("muzzle_1", (0, 1.3, 1.36), "barrel_1")
    return m.finish()


def missile_tank():
    m = Model(1.0)
    b = tracked(m)
    b.box((.9, .34, .3), "cream", at=(0, .66, .5), bevel=.08)
    b.box((.7, .08, .14), "glow", at=(0, .82, .58), bevel=.02)
    t = m.part("turret", at=(0, -.2, .84), parent="body")
    t.box((.9, .8, .22), "iron", bevel=.06)
    g = m.part("barrel_1", at=(0, -.2, 1.2), parent="turret")
    u = (-62, 0, 0)
    for s in (-1, 1):  # two rockets as large as the tank
        g.lathe([(.2, -.74), (.28, -.66), (.28, .4), (.2, .7), (0, .94)], "white", sides=10, turn=u,
                at=(s * .36, 0, .14))
        g.lathe([(.29, .38), (.21, .7), (0, .97)], "team", sides=10, turn=u, at=(s * .36, 0, .14))
        g.lathe([(.29, -.34), (.3, -.32), (.3, -.16), (.29, -.14)], "team", sides=10, turn=u, at=(s * .36, 0, .14))
        g.box((.08, .5, .34), "orange", at=(s * .66, -.46, -.2), turn=(28, 0, 0), bevel=.02)
    g.box((.2, .14, 1.1), "gold", at=(0, -.44, -.1), turn=u, bevel=.04)
    m.anchor("muzzle_1", (-.36, .7, 1.8), "barrel_1")
    m.anchor("muzzle_2", (.36, .7, 1.8), "barrel_1")
    return m.finish()


def electro_tank():
    m = Model(1.0)
    b = tracked(m)
    t = m.part("turret", at=(0, 0, .84), parent="body")
    t.lathe([(.62, 0), (.68, .08), (.58, .26), (.34, .34)], "team", sides=10)
    t.tube(.24, .9, "violet", at=(0, 0, .26), sides=8, bevel=.03, top=.18)
    for z, r in ((.36, .46), (.62, .4), (.88, .34)):
        t.lathe([(.16, 0), (r, .03), (r, .11), (.16, .14)], "gold", sides=10, at=(0, 0, z))
    t.ball(.68, "glow", rings=6, sides=10, at=(0, 0, 1.38))
    t.lathe([(.34, -.05), (.4, -.04), (.4, .04), (.34, .05)], "team", sides=10, at=(0, 0, 1.38))
    bolt = [(-.06, -.3), (.16, .06), (.04, .06), (.08, .3), (-.16, -.04), (-.04, -.04)]
    b.prism(bolt, .1, "gold", at=(0, -.72, .62), turn=(-90, 0, 0), bevel=.02)
    for s in (-1, 1):
        b.tube(.09, .34, "steel", at=(s * .4, .74, .52), sides=6, bevel=.02)
        b.ball(.26, "glow", rings=3, sides=7, at=(s * .4, .74, .92))
    m.anchor("muzzle_1", (0, 0, 2.3), "turret")
    return m.finish()


def inferno_tank():
    m = Model(1.0)
    b = tracked(m)
    b.prism([(-.5, 0), (.5, 0), (.3, .2), (-.3, .2)], .2, "gold", at=(0, .84, .4), bevel=.05)
    t = m.part("turret", at=(0, -.1, .84), parent="body")
    t.lathe([(.46, 0), (.7, .2), (.78, .46), (.72, .7), (.8, .76), (.8, .86), (.64, .86), (.6, .7), (0, .7)], "ink",
            sides=12)  # a cauldron full of fire
    t.lathe([(.79, .38), (.84, .4), (.84, .54), (.79, .56)], "team", sides=12)
    t.lathe([(.63, .74), (.3, .8), (0, .8)], "fire", sides=12)
    for x, y, w, h in ((0, -.04, .56, 1.2), (.34, .12, .38, .8), (-.34, .1, .38, .7), (.06, .4, .34, .6),
                       (-.08, -.4, .36, .7)):
        t.shard((w, h), FLAME, at=(x, y, .92), sides=5)
    t.box((.24, .3, .4), "team", at=(.8, 0, .2), bevel=.06, mirror=True)
    t.prism([(-.2, 0), (0, -.2), (.2, 0), (.14, .2), (-.14, .2)], .1, "gold", at=(0, .8, .42), bevel=.03)
    m.anchor("muzzle_1", (0, .2, 1.9), "turret")
    return m.finish()


def howitzer():
    m = Model(1.0)
    b = tracked(m, 1.9)
    b.box((.24, .7, .16), "gold", at=(.4, -1.06, .14), turn=(24, 0, 0), bevel=.04, mirror=True)
    t = m.part("turret", at=(0, -.2, .84), parent="body")
    t.box((1.3, .7, .5), "team", bevel=.12, taper=(.8, .8))
    t.prism([(-.8, 0), (.8, 0), (.7, .7), (.3, .84), (-.3, .84), (-.7, .7)], .14, "cream", at=(0, .46, -.02),
            turn=(14, 0, 0), bevel=.05)
    g = m.part("barrel_1", at=(0, .2, 1.3), parent="turret")
    u = (-66, 0, 0)
    g.tube(.26, .9, "iron", at=(0, -.3, -.1), turn=u, sides=10, bevel=.04)
    g.tube(.18, 1.5, "steel", at=(0, .3, .16), turn=u, sides=10, bevel=.03)
    g.tube(.22, .14, "team", at=(0, .9, .43), turn=u, sides=10, bevel=.03)
    g.tube(.3, .34, "iron", at=(0, 1.44, .67), turn=u, sides=10, bevel=.06, bore=.17)
    m.anchor("muzzle_1", (0, 2.0, 2.14), "barrel_1")
    return m.finish()


ALL = (jeep, boom_car, drill, flamethrower_tank, bull_frog, revolver_tank, laser_tank, missile_tank, electro_tank,
       inferno_tank, howitzer)
