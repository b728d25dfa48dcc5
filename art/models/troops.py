"""Troops and heroes: one body for all, and one thing each that nobody else has."""
import math

from models.kit import Model
from models.units import FLAME, S, hand, legs, sun_badge


def soldier(m, cloth, boot="leather", skin="skin", belt="leather", chest="team"):
    """Legs, trunk and face of a troop; returns body and head."""
    legs(m, cloth, boot, foot=1.1)
    b = m.part("body", at=(0, 0, .3))
    b.box((.5, .4, .48), chest, taper=(1.25, 1.15), bevel=.08)
    b.box((.58, .48, .12), belt, at=(0, 0, .02), bevel=.04)
    h = m.part("head", at=(0, 0, .8), parent="body")
    h.ball((.72, .68, .62), skin, rings=6, sides=10, at=(0, .02, .24))
    h.ball((.15, .16, .14), "skin_tan" if skin == "skin" else skin, rings=3, sides=6, at=(0, .38, .16))
    h.box((.1, .07, .15), "ink", at=(.15, .33, .18), bevel=.03, mirror=True)
    return b, h


def arms(m, sleeve, glove, left=(.06, .34, -.12), right=(.06, .34, -.12), size=.36, at=(.42, 0, .7)):
    """Two arms that reach to where the hands are; returns them, left one first."""
    result = []
    for (n, s), to in zip(S, (left, right)):
        a = m.part("arm_" + n, at=(s * at[0], at[1], at[2]), parent="body")
        a.ball((.34, .36, .32), sleeve, rings=4, sides=8)
        a.box((.18, .36, .18), sleeve, at=(s * to[0] / 2, to[1] / 2, to[2] / 2 - .08), bevel=.04)
        hand(a, s, (s * to[0], to[1], to[2]), glove, size)
        result.append(a)
    return result


def wrangler():
    m = Model(1.15)
    b, h = soldier(m, "wood", chest="sand")
    b.lathe([(.36, 0), (.62, -.08), (.6, .0), (.36, .16)], "orange", sides=8, at=(0, -.04, .34), scale=(1.1, .95, 1))
    b.lathe([(.34, 0), (.42, .06), (.32, .16)], "team", sides=9, at=(0, .02, .42))
    # his rope, coiled on the back
    b.lathe([(.22, -.06), (.34, -.06), (.34, .06), (.22, .06), (.22, -.06)], "gold", sides=10, at=(0, -.44, .14),
            turn=(76, 0, 0))
    h.box((.26, .1, .1), "leather", at=(.11, .36, .02), turn=(0, 20, 0), bevel=.04, mirror=True)
    brim = lambda x, y, z: (x, y * 1.05, z + .45 * x * x - .12 * y * y)
    h.lathe([(.3, .36), (.65, .34), (.69, .38), (.65, .43), (.4, .46)], "team", sides=14, warp=brim,
            turn=(9, 0, 0))
    h.lathe([(.42, .4), (.45, .42), (.44, .56), (.41, .58)], "cream", sides=10, turn=(9, 0, 0), scale=(.95, 1.1, 1))
    h.lathe([(.42, .44), (.41, .58), (.37, .84), (.26, .92), (0, .82)], "team", sides=10, turn=(9, 0, 0),
            scale=(.95, 1.1, 1))
    sun_badge(h, .17, (0, .36, .72), (12, 0, 0), "gold")
    arms(m, "sand", "leather", left=(-.2, .5, -.2))
    w = m.part("weapon", at=(.46, .4, .6), parent="body")
    for x in (-.1, .1):
        w.tube(.115, 1.0, "steel", at=(x, .02, .06), turn=(-88, 0, 0), sides=8, bevel=.02, bore=.07)
    w.box((.46, .14, .2), "gold", at=(0, .74, -.02), bevel=.04)
    w.box((.32, .5, .24), "wood", at=(0, -.2, -.1), turn=(12, 0, 0), bevel=.06)
    m.anchor("muzzle_1", (.46, 1.44, .7), "weapon")
    return m.finish()


def mrs_blaster():
    m = Model(1.2)
    b, h = soldier(m, "white", "plum", belt="gold")
    b.lathe([(.62, -.12), (.6, 0), (.34, .26)], "team", sides=10, at=(0, -.02, .02), scale=(.9, .84, 1))
    b.box((.16, .1, .4), "white", at=(0, .24, .06), bevel=.03)
    b.lathe([(.3, 0), (.44, .02), (.46, .1), (.3, .12)], "white", sides=9, at=(0, -.02, .38))
    # hair: a wave over the brow, a huge tail behind
    h.ball((.86, .8, .66), "pink", rings=6, sides=10, at=(0, -.08, .36), cut=.2)
    h.ball((.56, .36, .26), "pink", rings=4, sides=8, at=(-.1, .22, .56), turn=(0, -14, -10))
    h.lathe([(.2, -.04), (.24, 0), (.24, .1), (.2, .14)], "gold", sides=8, at=(0, -.38, .58), turn=(62, 0, 0))
    for y, z, r in ((-.62, .62, .5), (-.84, .36, .46), (-.88, .06, .34), (-.8, -.14, .2)):
        h.ball((r, r, r * 1.1), "pink", rings=4, sides=8, at=(0, y, z))
    h.band(.38, .18, .07, 130, "white", at=(0, -.0, .36), turn=(8, 0, 0))
    h.band(.41, .1, .07, 112, "glow", at=(0, -.0, .4), turn=(8, 0, 0))
    h.box((.16, .06, .06), "berry", at=(0, .33, .02), bevel=.02)
    arms(m, "team", "white", right=(.1, .3, -.08), left=(-.12, .42, -.14))
    w = m.part("weapon", at=(.5, .36, .68), parent="body")
    t = (-88, 0, 0)
    w.lathe([(.1, -.34), (.25, -.2), (.27, .08), (.17, .3), (.14, .9), (.1, .92)], "white", turn=t, sides=10)
    for y, r in ((.4, .3), (.6, .26), (.8, .22)):
        w.lathe([(.1, 0), (r, .02), (r, .08), (.1, .1)], "pink", turn=t, at=(0, y, 0), sides=10)
    w.ball(.26, "glow", at=(0, 1.02, .02), rings=4, sides=8)
    w.box((.12, .4, .14), "team", at=(0, -.08, .22), bevel=.04)
    m.anchor("muzzle_1", (.5, 1.5, .7), "weapon")
    return m.finish()


def boar_rider():
    m = Model(1.05)
    for k, y in (("", .42), ("2", -.46)):
        for n, s in S:
            leg = m.part(f"leg_{n}{k}", at=(s * .28, y, .42))
            leg.box((.24, .28, .3), "leather", at=(0, 0, -.22), bevel=.05)
            leg.box((.24, .28, .16), "ink", at=(0, .02, -.42), bevel=.04)
    b = m.part("body", at=(0, 0, .42))
    b.ball((.84, 1.5, .78), "leather", rings=6, sides=10, at=(0, -.02, .22))
    b.box((1.02, 1.0, .56), "team", at=(0, -.24, .14), bevel=.1, taper=(.72, .86))
    b.box((.94, .12, .6), "gold", at=(0, .18, .13), bevel=.04, taper=(.74, .9))
    for y, z in ((.5, .52), (-.8, .36)):
        b.box((.14, .26, .22), "ink", at=(0, y, z - .02), turn=(30, 0, 0), bevel=.03, taper=(.5, .5))
    h = m.part("head", at=(0, .62, .72), parent="body")
    h.box((.6, .56, .56), "leather", at=(0, .14, -.32), bevel=.13, taper=(.9, .85))
    h.box((.4, .26, .3), "rose", at=(0, .48, -.28), bevel=.07)
    h.box((.07, .04, .1), "leather", at=(.09, .61, -.18), bevel=.01, mirror=True)
    h.prism([(.0, 0), (.18, -.04), (.32, .16), (.3, .42), (.2, .18), (.02, .14)], .13, "cream", at=(.2, .44, -.28),
            turn=(0, 0, 14), bevel=.03, mirror=True)
    h.prism([(-.1, 0), (.1, 0), (.06, .26)], .08, "leather", at=(.26, .0, .14), turn=(10, 26, 0), bevel=.02,
            mirror=True)
    h.box((.1, .05, .1), "glow", at=(.19, .42, .0), turn=(0, 20, 0), bevel=.02, mirror=True)
    r = m.part("rider", at=(0, -.18, 1.04), parent="body")
    r.box((.46, .38, .42), "skin_tan", at=(0, 0, -.04), taper=(1.3, 1.1), bevel=.08)
    r.box((.2, .34, .4), "sand", at=(.38, .1, -.32), bevel=.05, mirror=True)
    r.box((.14, .46, .5), "team", at=(0, 0, -.02), turn=(0, 34, 0), bevel=.03)
    r.ball((.62, .6, .56), "skin_tan", rings=5, sides=10, at=(0, .06, .6))
    r.box((.09, .06, .13), "ink", at=(.13, .34, .56), bevel=.02, mirror=True)
    r.box((.4, .14, .16), "ink", at=(0, .32, .36), bevel=.05)
    r.prism([(.3, .16), (.34, .44), (.1, .62), (-.24, .58), (-.44, .3), (-.46, 0), (-.3, .04), (0, .3)], .24, "team",
            at=(0, .04, .56), turn=(0, 0, 90), bevel=.06)
    for n, s in S:
        a = m.part("arm_" + n, at=(s * .36, -.16, 1.36), parent="rider")
        a.ball((.28, .3, .28), "skin_tan", rings=4, sides=8)
        hand(a, s, (s * .16, .28, -.14 + .2 * (s > 0)), "skin_tan", .3)
    w = m.part("weapon", at=(.53, .14, 1.42), parent="arm_r")
    w.tube(.06, 1.1, "wood", at=(0, -.12, -.3), turn=(-20, 0, 0), sides=6, bevel=.01)
    w.box((.36, .66, .38), "steel", at=(0, .17, .62), turn=(-20, 0, 0), bevel=.08)
    w.box((.4, .14, .42), "gold", at=(0, .17, .6), turn=(-20, 0, 0), bevel=.03)
    return m.finish()


def axe_knight():
    m = Model(1.17)
    b, h = soldier(m, "iron", "ink", chest="iron")
    b.box((.34, .5, .42), "team", at=(0, 0, -.1), bevel=.04)
    b.box((.86, .12, .74), "team", at=(0, -.42, -.16), turn=(-14, 0, 0), taper=(.84, 1), bevel=.05)
    b.lathe([(.46, 0), (.58, .07), (.5, .2), (.34, .24)], "white", sides=9, at=(0, -.06, .38), scale=(1.1, .9, 1))
    h.lathe([(.4, -.06), (.43, .04), (.42, .4), (.3, .6), (0, .66)], "iron", sides=10)
    h.lathe([(.44, .3), (.47, .32), (.47, .42), (.43, .45)], "gold", sides=10)
    h.box((.5, .1, .1), "ink", at=(0, .38, .2), bevel=.03)
    h.box((.16, .06, .07), "glow", at=(.13, .42, .22), bevel=.02, mirror=True)
    horn = [(0, 0), (.3, .0), (.58, .24), (.62, .66), (.4, .36), (.22, .26), (0, .24)]
    h.prism(horn, .22, "cream", at=(.36, -.02, .26), bevel=.07, mirror=True)
    h.box((.16, .74, .12), "team", at=(0, -.02, .57), bevel=.05)
    arms(m, "iron", "leather", left=(-.1, .44, -.2), right=(.16, .3, -.26))
    w = m.part("weapon", at=(.62, .3, .46), parent="arm_r")
    t = (-40, 0, 0)
    w.tube(.075, 1.5, "leather", at=(0, -.26, -.3), turn=t, sides=6, bevel=.02)
    moon = [(.04, -.14), (.26, -.44), (.56, -.5), (.72, 0), (.56, .5), (.26, .44), (.04, .14)]
    edge = [(.5, -.5), (.6, -.56), (.82, 0), (.6, .56), (.5, .5), (.68, 0)]
    w.prism(moon, .15, "team", at=(0, .48, .6), turn=t, bevel=.05, mirror=True)
    w.prism(edge, .1, "white", at=(0, .48, .6), turn=t, bevel=.03, mirror=True)
    w.box((.26, .26, .36), "gold", at=(0, .37, .46), turn=t, bevel=.06)
    return m.finish()


def grenade(p, at, size=.34, fuse=True):
    """A round bomb with a burning fuse."""
    p.ball(size, "ink", rings=4, sides=8, at=at)
    p.tube(size * .22, size * .2, "gold", at=(at[0], at[1], at[2] + size * .42), sides=6, bevel=.01)
    if fuse:
        p.shard((.17, .28), FLAME, sides=5, at=(at[0], at[1], at[2] + size * .8))


def grenadiers():
    m = Model(1.12)
    b, h = soldier(m, "cream")
    b.box((.16, .5, .62), "cream", at=(0, 0, -.02), turn=(0, 34, 0), bevel=.03)
    b.lathe([(.3, 0), (.44, .4), (.46, .44), (.38, .44), (.3, .3), (0, .3)], "wood", sides=9, at=(0, -.5, .0))
    b.lathe([(.41, .2), (.44, .2), (.46, .32), (.42, .32)], "gold", sides=9, at=(0, -.5, 0))
    for x, y in ((-.19, -.6), (.19, -.6), (0, -.36)):
        grenade(b, (x, y, .48), .36, fuse=False)
    # a tall cap with a shield in front
    h.lathe([(.38, .3), (.42, .34), (.42, .48), (.34, .8), (.22, 1.04), (0, 1.1)], "team", sides=10, turn=(6, 0, 0))
    h.lathe([(.43, .33), (.46, .35), (.46, .46), (.43, .48)], "white", sides=10, turn=(6, 0, 0))
    h.prism([(-.22, 0), (.22, 0), (.2, .3), (0, .5), (-.2, .3)], .1, "gold", at=(0, .4, .48), turn=(18, 0, 0),
            bevel=.03)
    h.ball(.24, "white", rings=3, sides=7, at=(0, -.12, 1.12))
    h.prism([(0, .06), (.26, .02), (.3, .12), (.04, -.06)], .09, "leather", at=(0, .37, .04), bevel=.02, mirror=True)
    a = arms(m, "team", "white", right=(.22, .1, .36))[1]
    grenade(a, (.22, .12, .66), .46)
    m.anchor("muzzle_1", (.64, .2, 1.4), "arm_r")
    return m.finish()


def rocket_gunner():
    """The body, head and launcher that rocketeers on the ground and in the air share."""
    m = Model(1.14)
    b, h = soldier(m, "white", "orange")
    h.band(.4, .2, .08, 130, "ink", at=(0, .01, .2))
    h.band(.43, .12, .08, 112, "glow", at=(0, .01, .24))
    arms(m, "white", "orange", left=(-.12, .44, -.16))
    w = m.part("weapon", at=(.48, .4, .62), parent="body")
    w.tube(.16, .8, "team", at=(0, -.2, .04), turn=(-88, 0, 0), sides=8, bevel=.03)
    w.lathe([(.14, 0), (.18, .08), (.1, .24), (0, .34)], "orange", sides=8, at=(0, .56, .06), turn=(-88, 0, 0))
    w.box((.14, .3, .2), "iron", at=(0, -.04, -.2), bevel=.04)
    m.anchor("muzzle_1", (.48, 1.3, .7), "weapon")
    return m, b, h


def rocketeers():
    """On foot: a broad helmet, and a crate of rockets on the back."""
    m, b, h = rocket_gunner()
    h.lathe([(.36, .44), (.58, .37), (.58, .44), (.45, .5), (.4, .66), (.22, .8), (0, .85)], "team", sides=12, at=(0, -.05, 0))
    h.lathe([(.43, .5), (.46, .52), (.44, .59), (.41, .61)], "white", sides=12, at=(0, -.05, 0))
    b.box((.74, .34, .5), "wood", at=(0, -.44, .0), bevel=.06)
    b.box((.8, .4, .1), "gold", at=(0, -.44, .18), bevel=.03)
    for x in (-.23, 0, .23):
        b.lathe([(.1, .4), (.12, .6), (.07, .76), (0, .86)], "orange", sides=7, at=(x, -.44, 0))
    return m.finish()


def rocketeers1():
    """In the air: they ride on two rockets, with wings and fire."""
    m, b, h = rocket_gunner()
    for s in (-1, 1):
        x = s * .27
        b.lathe([(.17, -.3), (.23, -.2), (.23, .5), (.15, .76), (0, .9)], "white", sides=9, at=(x, -.46, .1))
        b.lathe([(.24, .42), (.16, .74), (0, .93)], "orange", sides=9, at=(x, -.46, .1))
        b.lathe([(.2, -.3), (.25, -.4), (.12, -.3)], "iron", sides=8, at=(x, -.46, .1))
        b.shard((.34, .9), FLAME, sides=6, at=(x, -.56, -.3), turn=(205, 0, 0))
    b.prism([(.2, .22), (.8, -.08), (.84, -.28), (.2, -.14)], .09, "team", at=(0, -.5, .34), turn=(-90, 0, 0), bevel=.03,
            mirror=True)
    b.box((.66, .12, .14), "gold", at=(0, -.6, .3), bevel=.03)
    h.ball((.84, .84, .74), "team", rings=6, sides=10, at=(0, -.06, .32), cut=.2)
    h.prism([(.3, .52), (.0, .84), (-.42, .82), (-.4, .4)], .14, "white", turn=(0, 0, 90), bevel=.04)
    return m.finish()


def trouble_twins():
    m = Model(1.08)
    b, h = soldier(m, "plum", "white", belt="white")
    b.prism([(-.02, -.2), (.14, .04), (.03, .04), (.08, .2), (-.12, -.02), (-.02, -.02)], .08, "gold",
            at=(0, -.27, .28), bevel=.02)
    h.ball((.8, .76, .62), "orange", rings=6, sides=10, at=(0, -.07, .36), cut=.25)
    h.box((.3, .2, .14), "orange", at=(.15, .28, .38), turn=(0, 18, 0), bevel=.05, mirror=True)
    h.ball(.5, "team", rings=5, sides=9, at=(.42, -.08, .68), mirror=True)  # two buns
    h.lathe([(.14, 0), (.2, .02), (.2, .1), (.14, .12)], "gold", sides=8, at=(.26, -.06, .5), turn=(0, 42, 0),
            mirror=True)
    h.ball((.1, .06, .08), "pink", rings=3, sides=6, at=(.24, .31, .12), mirror=True)
    h.box((.2, .05, .06), "white", at=(0, .34, .03), bevel=.015)
    arms(m, "team", "white", left=(.18, .34, -.08), right=(.18, .34, -.08))
    for n, s in S:
        g = m.part("weapon" if s > 0 else "weapon_l", at=(s * .6, .44, .68), parent="body")
        g.box((.24, .6, .24), "cream", at=(0, .1, -.02), bevel=.06)
        g.lathe([(.1, 0), (.13, .04), (.2, .26), (.12, .28)], "pink", sides=8, at=(0, .36, .1), turn=(-90, 0, 0))
        g.ball(.18, "glow", rings=3, sides=7, at=(0, .66, .1))
        m.anchor("muzzle_1" if s > 0 else "muzzle_2", (s * .6, 1.2, .78), g.name)
    return m.finish()


def toxic_bazooka_trooper():
    m = Model(1.15)
    b, h = soldier(m, "iron", "ink")
    b.tube(.33, .74, "toxic", at=(0, -.48, -.02), sides=10, bevel=.08)
    for z in (-.06, .56):
        b.tube(.37, .16, "ink", at=(0, -.48, z), sides=10, bevel=.04)
    b.ball(.18, "gold", rings=3, sides=7, at=(0, -.48, .78))
    h.lathe([(.4, -.04), (.46, .06), (.46, .34), (.34, .58), (.1, .74), (0, .76)], "team", sides=10, at=(0, -.06, 0),
            turn=(4, 0, 0))
    h.ball((.6, .3, .6), "ink", rings=4, sides=9, at=(0, .3, .2))
    h.ball((.24, .12, .24), "toxic", rings=3, sides=8, at=(.15, .43, .28), mirror=True)
    h.tube(.12, .16, "iron", at=(0, .4, .08), turn=(-100, 0, 0), sides=8, bevel=.03)
    h.tube(.11, .14, "toxic", at=(.2, .34, .04), turn=(-100, 0, -36), sides=7, bevel=.03, mirror=True)
    arms(m, "iron", "ink")
    w = m.part("weapon", at=(.58, .1, 1.02), parent="body")
    t = (-86, 0, 0)
    w.tube(.2, 1.0, "iron", at=(0, -.5, -.04), turn=t, sides=9, bevel=.03)
    w.ball((.5, .56, .5), "toxic", rings=5, sides=9, at=(0, -.1, .12))
    w.lathe([(.2, 0), (.22, .1), (.38, .3), (.38, .4), (.32, .42), (.17, .2), (0, .2)], "team", at=(0, .36, .02),
            turn=t, sides=10)
    w.lathe([(.2, 0), (.28, .02), (.2, .2)], "gold", at=(0, -.62, -.05), turn=t, sides=9)
    m.anchor("muzzle_1", (.58, 1.0, 1.08), "weapon")
    return m.finish()


def veskar_torhald():
    m = Model(1.24)
    b, h = soldier(m, "leather", "iron", belt="gold", chest="iron")
    b.box((.34, .5, .46), "team", at=(0, .02, -.14), bevel=.04)
    b.box((1.0, .14, .96), "team", at=(0, -.5, -.26), turn=(-16, 0, 0), taper=(.8, 1), bevel=.05)
    b.box((1.04, .1, .13), "white", at=(0, -.51, -.28), turn=(-16, 0, 0), bevel=.04)
    for i in range(7):  # fur around the neck
        a = math.radians(-30 + 40 * i)
        b.ball((.36, .36, .3), "white", rings=3, sides=6, at=(math.cos(a) * .44, -.1 - math.sin(a) * .28, .48))
    beard = [(-.36, .22), (-.36, -.06), (-.2, -.4), (0, -.6), (.2, -.4), (.36, -.06), (.36, .22), (.18, .1), (-.18, .1)]
    h.prism(beard, .3, "orange", at=(0, .2, .02), turn=(10, 0, 0), bevel=.08)
    h.lathe([(.42, .24), (.45, .3), (.4, .54), (.2, .72), (0, .84)], "team", sides=10)
    h.lathe([(.45, .24), (.5, .26), (.5, .36), (.44, .38)], "gold", sides=10)
    feather = [(0, 0), (.24, .02), (.7, .4), (.84, .86), (.56, .66), (.52, .8), (.3, .54), (.26, .64), (0, .3)]
    h.prism(feather, .16, "white", at=(.36, -.08, .26), turn=(0, 0, -16), bevel=.05, mirror=True)
    h.ball((.2, .1, .2), "glow", rings=3, sides=7, at=(0, .47, .38))
    arms(m, "steel", "leather", left=(-.04, .42, -.14), right=(.2, .28, -.2), size=.4)
    w = m.part("weapon", at=(.66, .28, .5), parent="arm_r")
    t = (-30, 0, 0)
    w.tube(.08, 1.5, "leather", at=(0, -.22, -.4), turn=t, sides=6, bevel=.02)
    w.box((1.0, .54, .56), "iron", at=(0, .46, .78), turn=t, bevel=.12)
    w.box((.2, .6, .62), "team", at=(.34, .445, .755), turn=t, bevel=.05, mirror=True)
    w.shard((.34, .5), at=(0, .7, 1.28), turn=t)
    m.anchor("attack_1", (.66, 1.2, .4), "body")
    return m.finish()


ALL = (wrangler, mrs_blaster, boar_rider, axe_knight, grenadiers, rocketeers, rocketeers1, trouble_twins,
       toxic_bazooka_trooper, veskar_torhald)
