"""Droids, mechs and other creatures that are not quite people."""
import math

from models.kit import Model
from models.units import S, legs, sun_badge


def ball_droid():
    m = Model(.95)
    legs(m, "iron", "ink", at=.22, height=.3, size=.18, foot=1.2)
    b = m.part("body", at=(0, 0, .62))
    b.ball(.98, "team", rings=7, sides=12)
    b.lathe([(.47, -.08), (.53, -.06), (.53, .06), (.47, .08)], "cream", sides=12, turn=(90, 0, 0), at=(0, -.06, 0))
    b.tube(.25, .12, "ink", at=(0, .4, .08), turn=(-84, 0, 0), sides=10, bevel=.04)
    b.ball((.36, .12, .36), "glow", rings=3, sides=10, at=(0, .52, .09))
    b.tube(.17, .12, "gold", at=(0, -.12, .44), turn=(12, 0, 0), sides=8, bevel=.03)
    b.ball(.2, "glow", rings=3, sides=8, at=(0, -.14, .6))
    for n, s in S:
        a = m.part("arm_" + n, at=(s * .5, .1, .6), parent="body")
        a.ball(.28, "iron", rings=3, sides=8)
        a.box((.12, .4, .16), "steel", at=(s * .04, .22, -.08), bevel=.04, taper=.8)
    m.anchor("muzzle_1", (0, .62, .7), "body")
    return m.finish()


def big_fist():
    m = Model(.9)
    legs(m, "plum", "iron", at=.3, height=.44, size=.36, foot=1.0)
    b = m.part("body", at=(0, 0, .42))
    b.box((.78, .62, .9), "plum", taper=(1.5, 1.25), bevel=.16)
    b.box((.62, .16, .5), "lilac", at=(0, .34, .2), bevel=.06, taper=(1.2, 1))
    b.box((.86, .7, .16), "gold", at=(0, 0, .04), bevel=.05)
    b.box((.9, .26, .72), "team", at=(0, -.42, .24), turn=(-8, 0, 0), taper=(1.2, .9), bevel=.08)
    sun_badge(b, .32, (0, -.6, .6), (-8, 0, 0))
    h = m.part("head", at=(0, .3, 1.22), parent="body")
    h.ball((.62, .56, .6), "plum", rings=5, sides=10, at=(0, 0, .2))
    h.box((.5, .2, .3), "lilac", at=(0, .22, -.02), bevel=.08, taper=(.8, 1))
    h.box((.56, .16, .12), "plum", at=(0, .24, .32), bevel=.05)
    h.box((.12, .06, .09), "glow", at=(.13, .31, .24), bevel=.02, mirror=True)
    h.box((.07, .06, .1), "white", at=(.13, .34, .05), bevel=.02, mirror=True)
    h.lathe([(.33, .3), (.35, .36), (.26, .54), (0, .6)], "team", sides=9, at=(0, -.04, 0))
    for n, s in S:
        a = m.part("arm_" + n, at=(s * .74, 0, 1.2), parent="body")
        a.ball((.54, .56, .52), "plum", rings=4, sides=8)
        a.box((.36, .36, .5), "plum", at=(s * .14, .1, -.5), turn=(-16, 0, 0), bevel=.08)
        # the fist: as large as the rest of him
        a.box((.84, .9, .8), "team", at=(s * .28, .34, -1.02), turn=(0, s * 6, 0), bevel=.15, taper=(1.06, 1))
        a.box((.9, .34, .2), "gold", at=(s * .25, .16, -.2), turn=(0, s * 6, 0), bevel=.05)
        for i in range(3):
            a.box((.24, .26, .34), "silver", at=(s * .28 + (i - 1) * .26, .8, -.8), bevel=.07)
        a.shard((.26, .4), at=(s * .25, .36, -.16), turn=(0, s * 6, 0))
    m.anchor("attack_1", (0, 1.0, .3), "body")
    return m.finish()


def walker(m, size=.9, color="team", stance=.36, height=.62):
    """Two strong legs and a cockpit `size` wide; returns the body, whose top is at z = height + size * .8."""
    for n, s in S:
        leg = m.part("leg_" + n, at=(s * stance, 0, height))
        leg.ball(.32, "iron", rings=4, sides=8)
        leg.box((.26, .28, height * .7), "steel", at=(0, 0, -height * .75), bevel=.05)
        leg.box((.46, .68, .24), "team_dark", at=(0, .06, -height), bevel=.08, taper=(.8, .7))
    b = m.part("body", at=(0, 0, height))
    b.box((size * .6, size * .5, .2), "iron", at=(0, 0, -.06), bevel=.06)
    b.box((size, size * .86, size * .7), color, at=(0, 0, .1), bevel=.13, taper=(1.08, 1))
    return b


def gun(m, number, at, parent, length=.5, radius=.17, color="steel"):
    """A barrel towards +y with a golden ring, and its muzzle."""
    g = m.part("barrel_" + number, at=at, parent=parent)
    g.tube(radius, length, color, turn=(-90, 0, 0), sides=9, bevel=.03)
    g.tube(radius * 1.3, length * .3, "gold", at=(0, length * .2, 0), turn=(-90, 0, 0), sides=9, bevel=.03)
    g.tube(radius * 1.35, length * .4, "iron", at=(0, length * .9, 0), turn=(-90, 0, 0), sides=9, bevel=.04,
           bore=radius * .8)
    m.anchor("muzzle_" + number, (at[0], at[1] + length * 1.4, at[2]), "barrel_" + number)


def mini_mech():
    m = Model(1.0)
    b = walker(m, .92)
    b.box((.7, .3, .1), "cream", at=(0, .24, .72), bevel=.03)
    b.tube(.12, .4, "brass", at=(.26, -.44, .5), turn=(16, 0, 0), sides=7, bevel=.03, bore=.07, mirror=True)
    h = m.part("head", at=(0, -.04, 1.34), parent="body")  # the pilot looks out
    h.ball((.62, .62, .56), "skin", rings=5, sides=9, at=(0, 0, .2))
    h.box((.09, .06, .13), "ink", at=(.12, .28, .18), bevel=.02, mirror=True)
    h.ball((.7, .7, .56), "cream", rings=5, sides=10, at=(0, -.03, .28), cut=.4)
    h.box((.16, .56, .1), "team", at=(0, -.03, .5), bevel=.03)
    for n, s in S:
        a = m.part("arm_" + n, at=(s * .66, 0, 1.16), parent="body")
        a.box((.4, .6, .46), "team", at=(s * .04, 0, -.22), bevel=.1, taper=.85)
        gun(m, "1" if s < 0 else "2", (s * .7, .28, 1.12), "arm_" + n, .46, .14)
    return m.finish()


def mining_mech():
    m = Model(1.06)
    b = walker(m, 1.1, "gold", .42, .74)
    b.box((.8, .12, .4), "ink", at=(0, .48, .36), bevel=.04)
    b.box((.6, .08, .24), "glow", at=(0, .53, .44), bevel=.03)
    b.box((.9, .26, .7), "team", at=(0, -.52, .16), bevel=.08)
    b.lathe([(.62, 0), (.7, .03), (.7, .1), (.56, .14), (.5, .36), (.28, .5), (0, .52)], "team", sides=12,
            at=(0, 0, .86))  # a miner's helmet
    b.tube(.2, .2, "cream", at=(0, .42, 1.12), turn=(-80, 0, 0), sides=9, bevel=.04)
    b.ball((.3, .14, .3), "glow", rings=3, sides=8, at=(0, .62, 1.15))
    for n, s in S:
        a = m.part("arm_" + n, at=(s * .78, 0, 1.44), parent="body")
        a.box((.46, .6, .46), "team", at=(s * .06, 0, -.16), bevel=.12, taper=.85)
        a.box((.26, .3, .5), "iron", at=(s * .12, .08, -.56), turn=(-24, 0, 0), bevel=.05)
    f = m.part("weapon", at=(.92, .3, .94), parent="arm_r")
    f.tube(.34, .22, "iron", turn=(-80, 0, 0), sides=10, bevel=.04)
    f.lathe([(.42, 0), (.42, .06), (.24, .5), (0, .96)], "silver", sides=8, turn=(-80, 0, 0), at=(0, .18, .03))
    for r, y in ((.39, .2), (.26, .46)):
        f.lathe([(r - .06, -.04), (r + .07, 0), (r - .08, .08)], "gold", sides=8, turn=(-72, 6, 0),
                at=(0, y + .06, .05))
    g = m.part("weapon_l", at=(-.92, .3, .94), parent="arm_l")
    g.box((.6, .5, .3), "iron", at=(0, .16, -.2), bevel=.08)
    for x in (-.2, 0, .2):
        g.box((.15, .44, .16), "silver", at=(x, .5, -.16), turn=(-10, 0, 0), bevel=.04, taper=.8)
    m.anchor("attack_1", (.92, 1.4, .5), "body")
    return m.finish()


def mini_razud():
    m = Model(.92)
    legs(m, "steel", "gold", at=.26, height=.5, size=.18, foot=1.5)
    b = m.part("body", at=(0, 0, .8))
    b.ball((1.0, .96, 1.1), "team", rings=7, sides=10)
    b.lathe([(.46, -.2), (.54, -.16), (.54, -.02), (.47, .02)], "cream", sides=10)
    b.ball((.44, .2, .44), "ink", rings=4, sides=9, at=(0, .42, .16))
    b.ball((.28, .14, .28), "glow", rings=3, sides=8, at=(0, .5, .17))
    b.box((.1, .5, .44), "gold", at=(.5, -.1, -.1), turn=(0, 18, 0), bevel=.03, mirror=True)
    gun(m, "1", (0, -.1, 1.56), "body", .8, .22)
    b.box((.3, .4, .3), "team_dark", at=(0, -.14, .46), bevel=.06)
    return m.finish()


def crazy_droid():
    m = Model(1.0)
    legs(m, "iron", "ink", at=.2, height=.34, size=.18, foot=1.1)
    b = m.part("body", at=(0, 0, .36))
    b.tube(.36, .56, "team", sides=9, bevel=.08, top=.44)
    b.lathe([(.44, .3), (.47, .32), (.47, .42), (.44, .44)], "orange", sides=9)
    h = m.part("head", at=(0, 0, .96), parent="body")
    h.box((.78, .6, .56), "orange", bevel=.12, taper=(1.1, 1))
    h.box((.62, .08, .36), "ink", at=(0, .3, .1), bevel=.04)
    h.ball((.3, .1, .3), "white", rings=3, sides=8, at=(-.16, .35, .3))
    h.ball((.19, .1, .19), "glow", rings=3, sides=8, at=(.17, .35, .26))
    h.ball(.1, "ink", rings=3, sides=6, at=(-.14, .4, .28))
    h.prism([(-.24, .02), (-.12, .1), (0, .02), (.12, .1), (.24, .02), (.12, .0), (0, -.06), (-.12, .0)], .05, "white",
            at=(0, .35, .12), bevel=0)
    h.box((.26, .5, .1), "team", at=(0, 0, .53), bevel=.04)
    for x, t in ((-.2, -24), (.2, 30)):
        h.tube(.05, .4, "steel", at=(x, -.1, .54), turn=(0, t, 0), sides=5, bevel=.01)
        h.ball(.18, "glow", rings=3, sides=6, at=(x + math.sin(math.radians(t)) * .42, -.1, .92))
    for n, s in S:
        a = m.part("arm_" + n, at=(s * .46, 0, .82), parent="body")
        a.ball(.26, "iron", rings=3, sides=7)
        a.box((.13, .5, .13), "steel", at=(s * .14, .2, -.08), turn=(0, 0, -s * 20), bevel=.03)
        saw = m.part("saw_" + n, at=(s * .68, .52, .8), parent="arm_" + n)
        saw.prism([(math.cos(math.tau * i / 16) * (.42 if i % 2 else .3), math.sin(math.tau * i / 16) *
                    (.42 if i % 2 else .3)) for i in range(16)], .09, "silver", turn=(-90, 0, 0), bevel=.02)
        saw.tube(.15, .18, "team", at=(0, 0, -.09), sides=8, bevel=.03)
    return m.finish()


def cannon_armod_droid():
    m = Model(1.04)
    b = walker(m, 1.0, "team", .4, .6)
    b.box((.7, .12, .3), "cream", at=(0, .43, .2), bevel=.04)
    b.box((.13, .05, .1), "glow", at=(.16, .5, .3), bevel=.02, mirror=True)
    b.box((.5, .9, .24), "iron", at=(0, 0, .76), bevel=.06)
    for s in (-1, 1):
        b.ball((.56, .7, .56), "team", rings=5, sides=9, at=(s * .68, 0, .5))
        b.lathe([(.28, -.04), (.34, 0), (.28, .07)], "gold", sides=9, at=(s * .7, 0, .38), scale=(1, 1.2, 1))
    g = m.part("barrel_1", at=(0, -.1, 1.74), parent="body")  # the gun is its head
    t = (-92, 0, 0)
    g.lathe([(0, -.66), (.16, -.62), (.2, -.5), (.4, -.44), (.44, -.2), (.32, .9), (.42, .96), (.42, 1.16), (.3, 1.18),
             (.24, .9), (0, .9)], "ink", sides=12, turn=t)
    for y, r in ((-.2, .46), (.34, .41)):
        g.tube(r, .16, "gold" if y > 0 else "team", sides=12, at=(0, y, 0), turn=t, bevel=.03)
    m.anchor("muzzle_1", (0, 1.2, 1.7), "barrel_1")
    return m.finish()


def missle_tank():
    """A siege engine that walks: six rockets, and hardly a place left for the driver."""
    m = Model(1.08)
    b = walker(m, 1.0, "team", .5, .8)
    b.box((.74, .3, .34), "cream", at=(0, .46, .2), bevel=.07, taper=(.86, .7))
    b.box((.56, .08, .15), "glow", at=(0, .6, .32), bevel=.02)
    b.box((.24, .5, .4), "gold", at=(.62, -.06, .24), bevel=.07, mirror=True)
    b.tube(.13, .42, "brass", at=(.34, -.52, .4), turn=(20, 0, 0), sides=7, bevel=.03, bore=.08, mirror=True)
    b.tube(.36, .2, "iron", at=(0, -.06, .74), sides=10, bevel=.05)
    g = m.part("barrel_1", at=(0, -.1, 1.78), parent="body")
    lift = -58, 0, 0
    g.box((1.66, 1.0, .9), "team", at=(0, -.36, -.02), turn=lift, bevel=.1)
    g.box((1.74, .26, .94), "team_dark", at=(0, -.36, -.02), turn=lift, bevel=.05)
    for x in (-.5, 0, .5):  # what one sees from behind
        g.box((.3, .1, .66), "cream", at=(x, -.54, .45), turn=lift, bevel=.03)
        g.box((.16, .14, .2), "gold", at=(x, -.42, .52), turn=lift, bevel=.03)
    up, out = math.sin(math.radians(32)), math.cos(math.radians(32))
    for x in (-.5, 0, .5):
        for row in (-.25, .25):
            place = dict(at=(x, -.36 + .91 * out - row * up, -.02 + .91 * up + row * out), turn=lift)
            g.lathe([(.25, -.06), (.25, .04), (.19, .04), (.19, -.02), (0, -.02)], "cream", sides=9, **place)
            g.lathe([(.17, -.04), (.17, .1), (0, .36)], "orange", sides=9, **place)
    m.anchor("muzzle_1", (-.5, .8, 2.5), "barrel_1")
    m.anchor("muzzle_2", (.5, .8, 2.5), "barrel_1")
    return m.finish()


def abdomen():
    m = Model(.9)
    b = m.part("body", at=(0, 0, .46))
    b.ball((1.0, 1.2, .92), "plum", rings=7, sides=11)
    b.lathe([(.5, -.06), (.54, 0), (.5, .06)], "team", sides=11, turn=(-90, 0, 0), scale=(1, 1, .94))
    for x, y, z, r in ((0, .0, .44, .36), (.26, .3, .32, .26), (-.28, .26, .32, .24), (.28, -.34, .28, .24),
                       (-.26, -.36, .28, .28), (.16, .5, .12, .28), (-.2, .5, -.02, .22)):
        b.ball((r, r, r * .7), "toxic", rings=4, sides=8, at=(x, y, z))
    b.lathe([(.16, 0), (.1, .2), (0, .3)], "team", sides=7, at=(0, -.54, 0), turn=(90, 0, 0))
    return m.finish()


def toxic_puddle():
    m = Model()
    b = m.part("body")
    wave = lambda x, y, z: [c * (1 + .12 * math.sin(3 * math.atan2(y, x)) + .07 * math.sin(5 * math.atan2(y, x) + 1))
                            for c in (x, y)] + [z]
    b.lathe([(1.16, 0), (1.12, .04), (1.0, .05)], "moss", sides=24, warp=wave)
    b.lathe([(1.02, .04), (.96, .08), (0, .08)], "toxic", sides=24, warp=wave)
    for x, y, r in ((.3, .4, .34), (-.44, .1, .26), (.1, -.5, .4), (-.3, .56, .18), (.62, -.12, .2)):
        b.ball((r, r, r * .8), "toxic", rings=4, sides=8, at=(x, y, .08))
        b.ball(r * .3, "white", rings=3, sides=6, at=(x - r * .2, y - r * .1, .08 + r * .34))
    return m.finish()


ALL = (big_fist, ball_droid, mini_mech, mining_mech, mini_razud, crazy_droid, cannon_armod_droid, missle_tank,
       abdomen, toxic_puddle)
