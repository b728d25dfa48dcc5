"""Flyers: their whole shape is seen from above, so it is the one thing that counts."""
import math

from models.kit import Model
from models.units import FLAME, S


def wing(p, outline, color, at=(0, 0, 0), lift=0, thick=.08):
    """A flat wing to the right, [(x, y), ...], and its twin to the left; `lift` raises the tips (degrees)."""
    p.prism(outline, thick, color, at=at, turn=(-90, -lift, 0), bevel=.02, mirror=True)


def rotor(m, name, at, span, blades=2, color="cream", width=.1):
    """Thin blades that turn around z; the game adds the disc that one sees of them."""
    r = m.part(name, at=at, parent="body")
    r.tube(.09, .16, "gold", at=(0, 0, -.06), sides=7, bevel=.02)
    for i in range(blades):
        r.box((span, width, .05), color, at=(0, 0, .02), turn=(0, 0, 20 + 180 / blades * i), bevel=.015)
    return r


def saucer(m, radius, dome="glow", lamps=8):
    """A disc in the team's colour under a dome; returns the body."""
    b = m.part("body", at=(0, 0, .5))
    profile = (.3, -.2), (.7, -.1), (1, .04), (1, .1), (.6, .26), (.5, .28)
    b.lathe([(radius * r, z) for r, z in profile], "team", sides=14)
    b.lathe([(radius * .48, .24), (radius * .56, .26), (radius * .54, .34), (radius * .46, .36)], "gold", sides=12)
    b.ball((radius * .96, radius * .96, radius * .9), dome, rings=6, sides=10, at=(0, 0, .28), cut=.5)
    ring = m.part("ring", at=(0, 0, .5), parent="body")  # its lamps run around
    for i in range(lamps):
        a = math.tau * (i + .5) / lamps
        ring.ball((.2, .2, .12), "sun", rings=3, sides=6, at=(math.cos(a) * radius * .8, math.sin(a) * radius * .8, .19))
    return b


def ufo():
    m = Model(1.1)
    b = saucer(m, 1.0)
    b.lathe([(.5, -.3), (.3, -.16)], "glow", sides=10)
    b.prism([(-.3, 0), (-.16, .42), (.1, .5), (.34, 0)], .12, "team_dark", at=(0, -.74, .14), turn=(0, 0, 90),
            bevel=.03)
    b.tube(.05, .3, "gold", at=(0, 0, .7), sides=6, bevel=.01)
    b.ball(.2, "gold", rings=3, sides=7, at=(0, 0, 1.02))
    m.anchor("muzzle_1", (0, 0, .2), "body")
    return m.finish(ground=False)


def mini_ufo():
    m = Model(.85)
    b = saucer(m, .8, "toxic", 5)
    for x in (-.14, .14):
        b.ball((.16, .1, .24), "ink", rings=3, sides=7, at=(x, .32, .44), turn=(30, 0, 0))
    for s in (-1, 1):
        b.tube(.04, .34, "toxic", at=(s * .14, 0, .58), turn=(0, s * 24, 0), sides=5, bevel=.01)
        b.ball(.16, "toxic", rings=3, sides=6, at=(s * .28, 0, .94))
    m.anchor("muzzle_1", (0, .6, .5), "body")
    return m.finish(ground=False)


def mother_ship():
    m = Model(1.15)
    b = m.part("body", at=(0, 0, .6))
    b.lathe([(.5, -.34), (1.3, -.1), (1.42, .0), (1.36, .1), (.9, .3), (.8, .3)], "team", sides=16)
    b.lathe([(.84, .26), (.92, .3), (.86, .42), (.7, .44)], "cream", sides=12)
    b.lathe([(.78, .4), (.7, .6), (.4, .74), (.3, .74)], "team_dark", sides=12)
    b.shard((.62, 1.1), at=(0, 0, .98))
    ring = m.part("ring", at=(0, 0, .6), parent="body")
    for i in range(3):  # three horns go around the light
        ring.prism([(.8, .04), (1.3, .0), (1.8, .2), (1.3, .34), (.8, .4)], .34, "gold", turn=(0, 0, 90 + i * 120),
                bevel=.08)
        a = math.radians(30 + i * 120)
        ring.ball((.34, .34, .2), "glow", rings=3, sides=8, at=(math.cos(a) * 1.1, math.sin(a) * 1.1, .22))
    m.anchor("muzzle_1", (0, .4, .2), "body")
    return m.finish(ground=False)


def heli():
    m = Model(1.15)
    b = m.part("body", at=(0, 0, .5))
    b.ball((.86, 1.3, .86), "team", rings=6, sides=10, at=(0, .12, .06))
    b.ball((.7, .7, .62), "glow", rings=5, sides=8, at=(0, .5, .14))
    b.box((.24, 1.2, .26), "team", at=(0, -1.0, .06), bevel=.06, taper=(.8, 1))
    b.prism([(-.16, 0), (.12, 0), (-.04, .5), (-.26, .5)], .12, "gold", at=(0, -1.46, .16), turn=(0, 0, 90), bevel=.03)
    b.box((.8, .24, .08), "gold", at=(0, -1.34, .14), bevel=.02)
    b.box((1.5, .3, .12), "team_dark", at=(0, .02, -.1), bevel=.03)
    b.tube(.15, .6, "iron", at=(.66, -.22, -.12), turn=(-90, 0, 0), sides=7, bevel=.03, bore=.09, mirror=True)
    b.box((.1, 1.1, .08), "ink", at=(.34, .1, -.52), bevel=.02, mirror=True)
    b.tube(.12, .2, "iron", at=(0, .0, .44), sides=7, bevel=.02)
    rotor(m, "rotor_1", (0, 0, 1.18), 2.4, 1, "cream", .12)
    m.anchor("muzzle_1", (.66, .6, .4), "body")
    return m.finish(ground=False)


def bumblebee():
    m = Model(1.15)
    b = m.part("body", at=(0, 0, .56))
    for y, r, c in ((.5, .62, "ink"), (.26, .92, "gold"), (.0, 1.06, "ink"), (-.28, .98, "gold"), (-.54, .7, "ink")):
        b.ball((r, .46, r * .92), c, rings=4, sides=10, at=(0, y, 0))
    b.lathe([(.14, 0), (0, .34)], "glow", sides=6, at=(0, -.74, 0), turn=(90, 0, 0))
    b.ball((.26, .2, .28), "glow", rings=3, sides=8, at=(.18, .68, .1), mirror=True)
    b.tube(.11, .44, "iron", at=(0, .5, -.3), turn=(-90, 0, 0), sides=7, bevel=.02, bore=.06)
    for n, s in S:
        w = m.part("wing_" + n + "1", at=(s * .3, .12, .98), parent="body")
        w.prism([(0, -.1), (s * .34, -.4), (s * .9, -.38), (s * 1.06, 0), (s * .9, .34), (s * .4, .32), (0, .1)], .07,
                "team", turn=(-90, -s * 14, 0), bevel=.02)
        w.prism([(s * .3, -.2), (s * .8, -.2), (s * .88, .02), (s * .7, .18), (s * .3, .14)], .1, "team_light",
                turn=(-90, -s * 14, 0), bevel=.02)
    m.anchor("muzzle_1", (0, 1.0, .3), "body")
    return m.finish(ground=False)


def zeppelin():
    m = Model(1.1)
    b = m.part("body", at=(0, 0, .9))
    b.ball((1.16, 2.7, 1.1), "team", rings=8, sides=10)
    for a in (-56, 0, 56):  # thin discs through the balloon: their rims are stripes
        b.ball((.2, 2.73, 1.2), "cream", rings=7, sides=10, turn=(0, a, 0))
    wing(b, [(.1, -.2), (.72, -.46), (.72, -.1), (.1, .36)], "gold", at=(0, -.97, 0), thick=.1)
    b.prism([(.36, 0), (-.2, 0), (-.46, .66), (-.1, .66)], .1, "gold", at=(0, -.97, .2), turn=(0, 0, 90),
            bevel=.02)
    b.box((.46, 1.0, .3), "wood", at=(0, .1, -.8), bevel=.08)
    b.box((.5, .8, .1), "glow", at=(0, .1, -.66), bevel=.02)
    for i, s in ((1, -1), (2, 1)):
        w = m.part(f"propeller_{i}", at=(s * .64, -.3, .5), parent="body")
        w.tube(.15, .34, "iron", at=(0, -.1, 0), turn=(-90, 0, 0), sides=7, bevel=.03)
        w.box((.56, .04, .12), "white", at=(0, -.14, -.06), bevel=.01)
    g = m.part("barrel_1", at=(0, .6, .18), parent="body")
    g.tube(.13, .5, "steel", turn=(-98, 0, 0), sides=8, bevel=.02, bore=.08)
    m.anchor("muzzle_1", (0, 1.1, .12), "barrel_1")
    return m.finish(ground=False)


def zeppelin_bomb():
    """What falls when the airship does: four bombs in a bundle."""
    m = Model(.9)
    b = m.part("body", at=(0, 0, .1))
    b.lathe([(.46, .2), (.52, .22), (.52, .42), (.46, .44)], "team", sides=12)
    b.lathe([(.46, .5), (.5, .52), (.5, .6), (.46, .62)], "gold", sides=12)
    for i in range(4):
        x, y = (-.23, .23)[i % 2], (-.23, .23)[i // 2]
        q = m.part(f"bomb_{i + 1}", at=(x, y, .1), parent="body")
        q.lathe([(.12, 0), (.23, .14), (.23, .6), (.12, .86), (0, .92)], "ink", sides=8)
        q.lathe([(.2, .68), (.12, .88), (0, .95)], "orange", sides=8)
    b.shard((.24, .44), FLAME, at=(0, 0, 1.02), sides=5)
    return m.finish()


def bomber():
    m = Model(1.15)
    b = m.part("body", at=(0, 0, .5))
    b.ball((.66, 1.9, .62), "team", rings=7, sides=9)
    wing(b, [(.1, .3), (1.4, .06), (1.5, -.16), (1.3, -.3), (.1, -.34)], "team", at=(0, .16, .04), lift=4, thick=.14)
    wing(b, [(.9, .18), (1.1, .14), (1.1, -.32), (.9, -.33)], "cream", at=(0, .16, .05), lift=4, thick=.17)
    wing(b, [(0, .14), (.56, .0), (.56, -.2), (0, -.2)], "gold", at=(0, -.8, .1))
    b.prism([(.2, 0), (-.2, 0), (-.28, .5), (-.06, .5)], .1, "gold", at=(0, -.78, .14), turn=(0, 0, 90), bevel=.02)
    b.ball((.4, .6, .4), "glow", rings=4, sides=8, at=(0, .38, .22))
    for i, s in ((1, -1), (2, 1)):
        b.tube(.18, .5, "iron", at=(s * .62, .14, .06), turn=(-90, 0, 0), sides=8, bevel=.04)
        w = m.part(f"propeller_{i}", at=(s * .62, .84 - .14, .56), parent="body")
        w.box((.66, .05, .12), "white", at=(0, 0, -.06), bevel=.01)
        w.lathe([(.12, 0), (0, .18)], "gold", sides=7, turn=(-90, 0, 0))
    b.ball((.3, .6, .3), "ink", rings=4, sides=7, at=(0, 0, -.36))
    m.anchor("muzzle_1", (0, 0, .1), "body")
    return m.finish(ground=False)


def mega_minion():
    m = Model(1.1)
    b = m.part("body", at=(0, 0, .5))
    b.ball((.9, .8, .9), "teal", rings=6, sides=10)
    b.lathe([(.46, -.1), (.52, -.06), (.5, .2), (.4, .3)], "team", sides=10, at=(0, -.04, -.02))
    b.box((.2, .5, .2), "teal", at=(0, -.62, -.2), turn=(-16, 0, 0), bevel=.05, taper=.6)
    h = m.part("head", at=(0, .16, .86), parent="body")
    h.lathe([(.36, -.1), (.4, 0), (.36, .3), (.16, .46), (0, .47)], "team", sides=9)
    h.box((.5, .14, .14), "ink", at=(0, .32, .04), bevel=.04)
    h.box((.14, .06, .09), "glow", at=(.13, .4, .07), turn=(0, 14, 0), bevel=.02, mirror=True)
    h.prism([(0, 0), (.22, .02), (.46, .26), (.44, .56), (.26, .3), (0, .22)], .15, "gold", at=(.26, 0, .12), bevel=.03,
            mirror=True)
    bat = [(0, .16), (.5, .5), (1.2, .36), (1.3, -.2), (1.02, -.06), (.84, -.46), (.6, -.2), (.34, -.46), (0, -.2)]
    for n, s in S:
        w = m.part("wing_" + n + "1", at=(s * .32, -.16, .8), parent="body")
        w.prism([(s * x, y) for x, y in bat], .08, "violet", turn=(-90, -s * 16, 0), bevel=.02)
        w.prism([(s * x, y) for x, y in ((0, .14), (.5, .46), (1.24, .34), (1.2, .5), (.48, .64), (0, .3))], .14,
                "team", turn=(-90, -s * 16, 0), bevel=.03)
    b.lathe([(.12, 0), (0, .34)], "gold", sides=6, at=(.3, .4, -.2), turn=(-110, 0, 0), mirror=True)
    m.anchor("muzzle_1", (0, .7, .6), "body")
    return m.finish(ground=False)


def skeleton_dragons():
    m = Model(1.05)
    b = m.part("body", at=(0, 0, .5))
    for y, r in ((.3, .34), (.06, .46), (-.2, .42), (-.44, .32), (-.66, .24), (-.86, .17)):
        b.box((r * 1.3, .15, r), "cream", at=(0, y, -r / 2), bevel=.05, taper=(.5, .8))
    b.box((.16, 1.7, .14), "white", at=(0, -.24, .1), bevel=.04)
    b.prism([(0, .1), (.2, -.2), (0, -.44), (-.2, -.2)], .1, "team", at=(0, -1.12, .14), turn=(-90, 0, 0), bevel=.03)
    h = m.part("head", at=(0, .56, .66), parent="body")
    h.box((.5, .46, .4), "cream", at=(0, 0, -.1), bevel=.1)
    h.box((.34, .4, .2), "cream", at=(0, .36, -.1), bevel=.07)
    h.ball((.17, .12, .17), "glow", rings=3, sides=7, at=(.15, .22, .16), mirror=True)
    h.lathe([(.11, 0), (.07, .24), (0, .5)], "gold", sides=6, at=(.17, -.16, .2), turn=(62, 22, 0), mirror=True)
    bat = [(0, .1), (.56, .34), (1.3, .1), (1.1, -.16), (.96, -.52), (.7, -.26), (.44, -.6), (.26, -.28), (0, -.3)]
    for n, s in S:
        w = m.part("wing_" + n + "1", at=(s * .2, .04, .68), parent="body")
        w.prism([(s * x, y) for x, y in bat], .06, "team", turn=(-90, -s * 14, 0), bevel=.02)
        for to in ((1.3, .1), (.96, -.52), (.44, -.6)):
            away = math.hypot(to[0] - .1, to[1] - .2)
            w.box((away, .1, .12), "cream", at=(s * (.1 + to[0]) / 2, (.2 + to[1]) / 2, .0 + .12 * (.1 + to[0])),
                  turn=(0, -s * 14, s * math.degrees(math.atan2(to[1] - .2, to[0] - .1))), bevel=.03)
    m.anchor("muzzle_1", (0, 1.2, .66), "head")
    return m.finish(ground=False)


def air_base_ship():
    m = Model(1.0)
    b = m.part("body", at=(0, 0, .5))
    b.ball((.44, 1.6, .46), "white", rings=6, sides=8)
    wing(b, [(.06, .4), (.96, -.4), (.96, -.7), (.06, -.44)], "team", thick=.12)
    wing(b, [(.9, -.1), (1.04, -.1), (1.04, -.76), (.9, -.76)], "gold", thick=.2)
    b.prism([(.2, 0), (-.3, 0), (-.44, .44), (-.2, .44)], .1, "team", at=(0, -.4, .1), turn=(0, 0, 90), bevel=.02)
    b.ball((.3, .52, .28), "glow", rings=4, sides=7, at=(0, .26, .16))
    w = m.part("propeller_1", at=(0, -.7, .5), parent="body")
    w.lathe([(.22, 0), (.1, .22)], ("glow", "glow_deep"), sides=8, turn=(90, 0, 0), cut_stone=True)
    for n, s in S:
        g = m.part("weapon_" + n, at=(s * .5, .1, .46), parent="body")
        g.tube(.1, .66, "iron", at=(0, -.2, 0), turn=(-90, 0, 0), sides=7, bevel=.02, bore=.06)
        m.anchor("muzzle_1" if s < 0 else "muzzle_2", (s * .5, .6, .46), "weapon_" + n)
    return m.finish(ground=False)


def tri_drone_strike():
    m = Model(1.05)
    b = m.part("body", at=(0, 0, .5))
    b.lathe([(.3, -.2), (.44, 0), (.36, .22), (0, .32)], "team", sides=9)
    b.ball((.3, .18, .3), "glow", rings=3, sides=8, at=(0, .38, .04))
    for i in range(3):
        a = 90 + 120 * i
        x, y = math.cos(math.radians(a)), math.sin(math.radians(a))
        b.box((.8, .18, .12), "cream", at=(x * .6, y * .6, .06), turn=(0, 0, a), bevel=.03)
        b.lathe([(.4, -.06), (.48, -.06), (.48, .08), (.4, .08), (.4, -.06)], "team", sides=10, at=(x, y, .12))
        rotor(m, f"rotor_{i + 1}", (x, y, .66), .74, 1, "white", .08)
    b.tube(.1, .5, "iron", at=(0, .2, -.26), turn=(-90, 0, 0), sides=7, bevel=.02, bore=.06)
    m.anchor("muzzle_1", (0, .7, .24), "body")
    return m.finish(ground=False)


def swarm():
    m = Model(.8)
    b = m.part("body", at=(0, 0, .5))
    b.ball((.66, .74, .6), "team", rings=5, sides=9)
    b.tube(.22, .12, "ink", at=(0, .3, 0), turn=(-90, 0, 0), sides=8, bevel=.03)
    b.ball((.3, .1, .3), "glow", rings=3, sides=8, at=(0, .42, 0))
    b.box((1.3, .14, .1), "gold", at=(0, 0, .14), bevel=.03)
    b.lathe([(.1, 0), (0, .36)], "steel", sides=6, at=(0, .1, -.24), turn=(-130, 0, 0))
    for i, s in ((1, -1), (2, 1)):
        rotor(m, f"rotor_{i}", (s * .62, 0, .8), .8, 1, "white", .08)
    return m.finish(ground=False)


ALL = (ufo, heli, mini_ufo, mother_ship, bumblebee, zeppelin, zeppelin_bomb, bomber, mega_minion, skeleton_dragons,
       air_base_ship, tri_drone_strike, swarm)
