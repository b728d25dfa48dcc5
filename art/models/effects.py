"""Small meshes that effects are made of, all in one file.

What has no colour of its own is white, to be tinted. Flat shapes face +y, things that fly point there.
"""
import math
import random

from models.kit import Model


def star(points, size, waist):
    """The outline of a star; uneven, so that it looks thrown, when it has many points."""
    dice = random.Random(points)
    outline = []
    for i in range(points * 2):
        turn = math.pi * i / points
        reach = waist if i % 2 else size * (dice.uniform(.8, 1.1) if points > 4 else 1)
        outline.append((math.sin(turn) * reach, math.cos(turn) * reach))
    return outline


def crescent(radius=1, thick=.2, sweep=160, steps=14):
    """What a blade leaves in the air."""
    outer, inner = [], []
    for i in range(steps + 1):
        turn, hollow = math.radians(sweep * (i / steps - .5)), thick * math.sin(math.pi * i / steps)
        outer.append((math.sin(turn) * radius, math.cos(turn) * radius))
        inner.append((math.sin(turn) * (radius - hollow), math.cos(turn) * (radius - hollow)))
    return outer + inner[-2:0:-1]


def disc(part, falloff, sides=20):
    """A round patch for light and shade; its vertex colour says how strong: 1 in the middle, 0 at the rim."""
    rim = [(math.cos(math.tau * i / sides), math.sin(math.tau * i / sides)) for i in range(sides + 1)]
    for (a, b), (c, d) in zip(rim, rim[1:]):
        for (near, _), (far, _) in zip(falloff, falloff[1:]):
            corners = [(a * near, b * near, 0), (a * far, b * far, 0), (c * far, d * far, 0), (c * near, d * near, 0)]
            part.facet(corners if near else corners[:3], "white")
    part.occlusion = lambda at: max(strength for radius, strength in falloff if radius > at.xy.length - .02)


def white_shapes(m):
    m.part("puff").ball(1, "white", rings=6, sides=12)
    m.part("burst").prism(star(9, 1, .5), .06, "white", bevel=0)
    m.part("spark").prism(star(4, .5, .13), .04, "white", bevel=0)
    m.part("ring").lathe([(.84, 0), (.94, .04), (1, 0), (.84, 0)], "white", sides=28)
    m.part("slash").prism(crescent(), .04, "white", turn=(-90, 0, 0), bevel=0)
    m.part("bolt").lathe([(.06, 0), (.06, 1)], "white", sides=5, turn=(-90, 0, 0))
    m.part("drop").lathe([(0, 0), (.16, .14), (.12, .3), (0, .56)], "white", sides=7, turn=(90, 0, 0))
    m.part("confetti").box((.16, .02, .26), "white", at=(0, 0, -.13), bevel=0)
    m.part("trail").lathe([(0, -1), (.1, 0), (0, .04)], "white", sides=8, turn=(-90, 0, 0))
    # additive in the colour of the side; multiplied below units
    disc(m.part("halo"), ((0, 1), (.25, .62), (.5, .28), (.75, .08), (1, 0)))
    disc(m.part("shade"), ((0, 1), (.35, .85), (.65, .45), (.85, .12), (1, 0)))


def projectiles(m):
    rocket, along = m.part("rocket"), dict(turn=(-90, 0, 0))
    rocket.lathe([(.1, -.36), (.15, -.16), (.14, .14), (0, .4)], "orange", sides=8, **along)
    rocket.lathe([(.155, -.08), (.16, -.04), (.158, .06), (.15, .08)], "cream", sides=8, **along)
    for i in range(3):
        rocket.prism([(.08, -.34), (.27, -.42), (.25, -.24), (.1, -.08)], .04, "iron", turn=(-90, 120 * i, 0),
                     bevel=.01)
    rocket.lathe([(0, -.72), (.1, -.44), (.07, -.34)], "flash", sides=7, **along)
    bullet = m.part("bullet")
    bullet.ball(.3, "flash", rings=5, sides=10)
    bullet.lathe([(0, -1.2), (.12, -.06), (.13, 0), (0, .1)], "glow", sides=8, **along)
    shell = m.part("shell")
    shell.ball(.46, "ink", rings=6, sides=10)
    shell.lathe([(.22, -.04), (.245, -.02), (.245, .04), (.22, .06)], "orange", sides=10, **along)
    arrow = m.part("arrow")
    arrow.tube(.035, .9, "wood", at=(0, -.6, 0), sides=6, bevel=.01, **along)
    arrow.prism([(-.1, 0), (.1, 0), (0, .28)], .06, "silver", at=(0, .26, 0), bevel=.02, **along)
    for turn in (0, 90):
        arrow.prism([(-.1, -.12), (0, 0), (.1, -.12), (.1, .14), (0, .24), (-.1, .14)], .03, "team",
                    at=(0, -.56, 0), turn=(-90, turn, 0), bevel=0)
    bomb = m.part("bomb")
    bomb.ball(.6, "ink", rings=6, sides=11)
    bomb.tube(.12, .12, "iron", at=(0, 0, .26), sides=8, bevel=.03)
    bomb.tube(.03, .2, "sand", at=(0, 0, .36), turn=(0, 24, 0), sides=5, bevel=.01)
    bomb.prism(star(5, .14, .06), .04, "flash", at=(.09, 0, .58), bevel=0)
    blob = m.part("blob")
    blob.ball((.56, .66, .44), "violet", rings=5, sides=9, at=(0, 0, -.06))
    blob.ball((.46, .56, .42), "toxic", rings=5, sides=9, at=(0, 0, .04))
    blob.ball(.2, "toxic", rings=4, sides=7, at=(.08, -.34, .06))
    blob.ball(.12, "toxic", rings=3, sides=6, at=(-.1, -.52, -.04))
    fireball = m.part("fireball")
    fireball.ball(.5, "fire", rings=6, sides=10)
    fireball.ball(.36, "flash", rings=5, sides=9, at=(0, .1, .05))
    fireball.lathe([(0, -1.0), (.16, -.4), (.23, -.06)], "orange", sides=8, **along)


def debris(m):
    m.part("plank").box((.12, .12, .46), "wood", at=(0, 0, -.23), bevel=.03)
    m.part("stone").box((.34, .3, .26), "cream", at=(0, 0, -.13), bevel=.07, taper=.75)
    m.part("scrap").prism([(-.2, -.1), (.06, -.16), (.2, .04), (.02, .16), (-.14, .1)], .07, "iron", bevel=.02)
    m.part("splinter").prism([(-.14, -.16), (.16, -.1), (.04, .2)], .08, "team", bevel=.02)
    m.part("crystal").shard((.22, .46))
    shield = m.part("shield")  # of a tower, with its point broken off
    broken = [(-.3, 0), (.3, 0), (.5, .5), (.46, .74), (.2, .6), (.06, .82), (-.16, .56), (-.47, .66), (-.5, .5)]
    shield.prism(broken, .1, "gold", bevel=.03)
    shield.prism([(x * .78, .07 + y * .8) for x, y in broken], .2, "team", bevel=.04)
    coin = m.part("coin")
    coin.lathe([(0, -.04), (.2, -.04), (.24, -.02), (.24, .02), (.2, .04), (0, .04)], "gold", sides=12, turn=(90, 0, 0))
    crater = m.part("crater")
    crater.lathe([(1.0, 0), (.86, .1), (.68, .06), (.5, .015), (0, .01)], ("path_edge", "bank"), sides=11)
    crater.lathe([(.52, .03), (0, .025)], "smoke", sides=11)


def effects():
    m = Model()
    white_shapes(m)
    projectiles(m)
    debris(m)
    return m.finish(occlusion=False)


ALL = (effects,)
