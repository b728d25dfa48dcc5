"""What stands on the cards of spells and boosts, which have no unit to show. Each returns the models of its picture."""
import math

from mathutils import Vector

from models import flyers, mechs, units
from models.effects import star
from models.kit import Model
from pictures import studio

FLAME = [(0, -.1), (.42, .0), (.62, .3), (.56, .66), (.7, 1.1), (.4, .92), (.24, 1.3), (0, 2), (-.2, 1.26), (-.4, .96),
         (-.66, 1.24), (-.56, .66), (-.62, .3), (-.42, .0)]


def model(build):
    """Turns a recipe that fills one part into one that returns a painted model."""
    def recipe(*details, **place):
        made = Model()
        build(made.part("whole"), *details)
        return studio.pose(made.finish(), **place)
    return recipe


@model
def flame(p, length, width=1.0):
    """Of three colours, up along z, brighter towards us."""
    for i, (color, k) in enumerate((("orange", 1), ("fire", .74), ("sun", .46))):
        p.prism([(x * width * k, z * length / 2 * k) for x, z in FLAME], .34 * width, color,
                at=(0, -i * .16 * width, i * .04), bevel=.07 * width)


@model
def fire_core(p):
    p.ball(1.5, "orange", rings=6, sides=12)
    p.ball(1.3, "fire", rings=6, sides=12, at=(-.05, -.16, -.04))
    p.ball(.95, "flash", rings=6, sides=12, at=(-.1, -.38, -.08))


@model
def sparks(p, color, spots):
    for x, z, size in spots:
        p.prism([(a * size, b * size) for a, b in star(4, 1, .26)], .08, color, at=(x, -.9, z), bevel=.02)


@model
def rocket(p, color="azure"):
    """Nose down."""
    p.lathe([(0, 0), (.22, .3), (.36, .7), (.38, 1.5), (.24, 1.8), (0, 1.8)], "white", sides=14)
    p.lathe([(0, -.02), (.23, .29), (.375, .7)], color, sides=14)
    p.lathe([(.385, 1.1), (.4, 1.12), (.4, 1.26), (.385, 1.28)], "gold", sides=14)
    for i in range(4):
        p.prism([(.3, 1.25), (.78, 1.75), (.74, 2.1), (.26, 1.8)], .1, color, turn=(0, 0, 45 + i * 90), bevel=.03)


@model
def flask(p):
    p.ball(1.9, "toxic", rings=7, sides=14)
    p.lathe([(.97, -.1), (1.01, -.06), (1.01, .12), (.97, .16)], "azure_deep", sides=16)
    p.tube(.4, .5, "azure", at=(0, 0, .78), sides=12, bevel=.08)
    p.tube(.28, .32, "wood", at=(0, 0, 1.24), sides=10, bevel=.07)
    for x in (-.3, .3):  # it looks unfriendly
        p.ball((.4, .2, .46), "ink", rings=4, sides=10, at=(x, -.86, .2 - .04), turn=(0, x * 40, 0))
    p.ball((.16, .14, .14), "ink", rings=3, sides=8, at=(0, -.96, -.12))
    for i in range(4):
        p.box((.13, .16, .26), "white", at=(i * .17 - .255, -.87, -.56), bevel=.03)
    for x, z, size in ((-1.2, .9, .34), (1.15, 1.1, .44), (1.45, .3, .22), (-1.42, .2, .24)):
        p.ball(size, "toxic", rings=4, sides=9, at=(x, 0, z))


@model
def emp(p):
    p.ball(1.7, "steel", rings=7, sides=14)
    p.ball((1.2, .5, 1.2), "glow", rings=6, sides=12, at=(0, -.68, 0))
    p.lathe([(.62, 0), (.74, .1), (.62, .2), (.62, 0)], "gold", sides=16, at=(0, -.66, 0), turn=(90, 0, 0))
    for tilt in (28, -28):
        p.lathe([(1.28, -.07), (1.36, 0), (1.28, .07), (1.28, -.07)], "glow", sides=24, turn=(18, tilt, 0))
    p.tube(.22, .36, "gold", at=(0, 0, .8), sides=10, bevel=.06)


@model
def bolt(p, size=1.0, color="sun"):
    line = [(-.5, -.1), (.1, 1.5), (.82, 1.5), (.4, .5), (.86, .5), (-.34, -1.6), (-.02, -.1)]
    p.prism([(x * size, z * size) for x, z in line], .46 * size, color, bevel=.1)


@model
def great_bomb(p):
    p.ball(2.2, "ink", rings=8, sides=16)
    p.lathe([(.98, 0), (1.03, .06), (1.0, .22), (.92, .24)], "gold", sides=18, at=(0, 0, .42))
    p.ball((.34, .2, .34), "silver", rings=4, sides=8, at=(-.52, -.88, .3))


@model
def arrow(p):
    """Point down."""
    p.tube(.075, 2.3, "wood", at=(0, 0, .3), sides=8, bevel=.01)
    p.prism([(-.3, .5), (0, .38), (.3, .5), (0, -.2)], .14, "silver", bevel=.04)
    for turn in (0, 90):
        p.prism([(-.3, 2.2), (0, 1.9), (.3, 2.2), (.3, 2.76), (0, 2.46), (-.3, 2.76)], .06, "azure", turn=(0, 0, turn),
                bevel=.01)


@model
def air_bomb(p):
    p.lathe([(0, 0), (.3, .16), (.46, .6), (.42, 1.05), (.2, 1.5), (0, 1.5)], "azure_deep", sides=13)
    p.lathe([(.47, .5), (.49, .54), (.49, .7), (.47, .74)], "gold", sides=13)
    for i in range(4):
        p.box((.08, .5, .5), "azure", at=(math.sin(i * 1.571) * .3, math.cos(i * 1.571) * .3, 1.3),
              turn=(0, 0, -i * 90), bevel=.02)


@model
def barrel(p):
    p.lathe([(.86, -1.1), (1.1, 0), (.94, .8), (.8, .8), (.8, .5), (0, .5)], ("wood", "brass"), sides=14)
    for z, radius in ((-.75, .985), (.42, 1.04)):
        p.lathe([(radius, 0), (radius + .07, .05), (radius + .07, .2), (radius, .25)], "iron", sides=16, at=(0, 0, z))


@model
def spiked_log(p):
    along = dict(turn=(0, 90, 0))
    p.tube(.72, 3.2, "bark", at=(-1.6, 0, 0), sides=13, bevel=.12, **along)
    for x in (-1.62, 1.6):
        p.tube(.58, .03, "sand", at=(x, 0, 0), sides=13, bevel=0, **along)
    for x in (-1.2, 0, 1.2):
        p.tube(.78, .3, "iron", at=(x - .15, 0, 0), sides=13, bevel=.04, **along)
        for i in range(7):
            a = i * math.tau / 7 + x
            p.lathe([(.17, 0), (0, .46)], "silver", sides=8, at=(x, math.cos(a) * .76, math.sin(a) * .76),
                    turn=(math.degrees(a) - 90, 0, 0))


@model
def beam(p):
    p.tube(.72, 3.0, "glow_deep", sides=18, bevel=.02, top=.5)
    p.tube(.44, 3.1, "white", at=(0, -.36, 0), sides=14, bevel=.02, top=.28)
    for radius, z in ((1.5, 0), (1.0, .22)):
        p.lathe([(radius * .8, 0), (radius, .1), (radius * .86, .2), (radius * .8, 0)], "glow", sides=22, at=(0, 0, z))
    p.box((1.0, .8, .6), "silver", at=(0, 0, 3.1), bevel=.12)
    p.lathe([(.56, 0), (.3, .3)], "gold", sides=14, at=(0, 0, 2.9))
    for x in (-1.25, 1.25):
        p.box((1.3, .1, .7), "azure", at=(x, 0, 3.06), bevel=.04)
        p.box((1.1, .12, .06), "sky", at=(x, 0, 3.38), bevel=.01)


@model
def winged_boot(p):
    p.box((.86, .9, 1.3), "azure", at=(0, .35, .5), bevel=.16, taper=1.12)
    p.box((.9, 1.7, .66), "azure", at=(0, -.05, .12), bevel=.2)
    p.box((.98, 1.86, .2), "gold", at=(0, -.05, 0), bevel=.07)
    p.box((1.12, 1.14, .3), "white", at=(0, .35, 1.66), bevel=.12)
    for i, (long, z) in enumerate(((1.5, 1.5), (1.2, 1.15), (.85, .84))):
        p.prism([(0, 0), (long * .9, .34), (long, .62), (long * .4, .5), (0, .34)], .14, "white",
                at=(.46, .5 + i * .02, z), turn=(0, -8, 62), bevel=.05)


@model
def war_axe(p):
    p.tube(.13, 3.0, "leather", at=(0, 0, -1.7), sides=10, bevel=.03)
    for z in (-1.6, -1.2, -.8):
        p.tube(.17, .16, "gold", at=(0, 0, z), sides=10, bevel=.03)
    blade = [(.1, -.34), (.6, -.62), (1.14, -.76), (1.36, 0), (1.14, .76), (.6, .62), (.1, .34)]
    for s in (1, -1):
        p.prism([(s * x, z) for x, z in blade][::s], .3, "berry", at=(0, 0, .7), bevel=.09)
        p.prism([(s * x, z) for x, z in ((1.1, -.82), (1.3, -.5), (1.46, 0), (1.3, .5), (1.1, .82), (1.2, 0))][::s],
                .18, "silver", at=(0, 0, .7), bevel=.04)
    p.ball(.62, "gold", rings=5, sides=12, at=(0, -.06, .7))
    p.ball((.36, .2, .36), "fire", rings=4, sides=10, at=(0, -.34, .7))


@model
def med_kit(p):
    p.box((2.2, 1.0, 1.6), "white", bevel=.18)
    p.box((2.26, 1.06, .24), "teal", at=(0, 0, .98), bevel=.07)
    for x in (-.3, .3):
        p.box((.14, .2, .5), "azure_deep", at=(x, 0, 1.5), bevel=.04)
    p.box((.84, .24, .2), "azure_deep", at=(0, 0, 1.86), bevel=.06)
    heart = [(0, -.52), (-.56, .02), (-.56, .32), (-.3, .48), (0, .28), (.3, .48), (.56, .32), (.56, .02)]
    p.prism(heart, .3, "pink", at=(0, -.56, .66), bevel=.08)


def tilted(things, degrees):
    """Leans a whole picture."""
    for thing in things:
        at = Vector(thing.root.location)
        lean = math.radians(degrees)
        thing.root.location = (at.x * math.cos(lean) + at.z * math.sin(lean), at.y,
                               at.z * math.cos(lean) - at.x * math.sin(lean))
        thing.root.rotation_euler.y += lean
    return things


def emerging(recipe, at, size, turn, turns=()):
    return studio.pose(recipe(), turns, at, 180 + turn, size)


SPELLS = {
    "fireball": lambda: tilted([fire_core(), flame(3.0, 1.35, at=(0, .2, .0))], 38),
    "toxic_bomb": lambda: tilted([flask()], 12),
    "emp_bomb": lambda: [emp(), bolt(.5, at=(-1.25, -.5, .75)), bolt(.42, at=(1.3, -.5, -.7))],
    "giant_bomb": lambda: [great_bomb(), emerging(mechs.mini_razud, (-.42, -.2, .5), .66, -14),
                           emerging(mechs.mini_razud, (.5, .1, .62), .6, 16)],
    "rocket_barrage": lambda: tilted([part for x, y, z in ((-1.1, 0, .5), (0, -.7, -.4), (1.1, .1, .7))
                                      for part in (rocket(at=(x, y, z)), flame(1.5, .62, at=(x, y, z + 1.75)))], 24),
    "arrows": lambda: tilted([arrow(at=at) for at in ((-1.2, 0, .5), (-.6, -.5, -.2), (0, .1, .7), (.6, -.5, 0),
                                                      (1.2, 0, .6))],
                             20),
    "air_strike": lambda: [emerging(flyers.bomber, (.1, .6, 1.5), 1.0, -30), *tilted(
        [air_bomb(at=at) for at in ((-1.2, -.4, -.5), (-.1, -.8, -1.1), (1, -.4, -.7))], 10)],
    "barbarian_barrel": lambda: [barrel(), emerging(units.barbarian, (0, 0, -.05), 1.05, -14, {"arm_r": (120, 10, 0)})],
    "the_log": lambda: tilted([spiked_log()], -18),
    "orbital_strike": lambda: [beam()],
    "adrenaline": lambda: [winged_boot(turn=-52), sparks("sun", ((-1.2, 1.5, .3), (-1.45, .7, .2)))],
    "fury": lambda: tilted([war_axe(), flame(3.8, 2.5, at=(0, 1.0, -.3))], 10),
    "med_kit": lambda: [med_kit(turn=-16), sparks("toxic", ((-1.3, 1.7, .32), (1.35, 2.0, .24), (1.5, .9, .18)))],
    "zap": lambda: tilted([bolt(1.2), sparks("glow", ((-.95, 1.0, .4), (1.1, -.6, .34), (-.8, -1.2, .24)))], 8),
}
