"""Chests, coins, gems, the crown and the shard of energy: all that one wins."""
import math

from models.kit import Model

LID_TURNS_AT = (0, -.62, 1.02)


def diamond(part, width, height, depth, color, **place):
    """A long four-sided jewel, set upright in metal; its faces look to +y."""
    for i, (x, z) in enumerate(((-1, 1), (1, 1), (1, -1), (-1, -1))):
        corners = [(0, 0), (x * width / 2, 0), (0, z * height / 2)]
        part.facet([(0, depth, 0)] + [(a, 0, b) for a, b in corners[1:]], color[i % len(color)], **place)


def arch(radius, lift, steps=7):
    """The outline of a lid, from front to back: (y, z)."""
    turn = [math.pi * i / steps for i in range(steps + 1)]
    return [(math.cos(a) * radius, math.sin(a) * lift) for a in turn]


def chest(wood, dark, metal, jewel, bands=(-.62, .62), band=.2):
    """A chest that opens: `lid` turns around its hinge, `lock` can spring off, `shine` shows inside."""
    m = Model()
    body = m.part("body")
    body.box((1.86, 1.2, .84), wood, at=(0, 0, .16), taper=1.08, bevel=.1)
    body.box((1.9, 1.24, .18), dark, at=(0, 0, .14), bevel=.07)
    for x in (-.8, .8):
        for y in (-.48, .48):
            body.box((.4, .36, .24), dark, at=(x, y, 0), bevel=.09)
    for x in bands:
        body.box((band, 1.34, .86), metal, at=(x, 0, .12), taper=(1, 1.06), bevel=.04)
    for y in (-.64, .64):
        body.box((2.14, .16, .2), metal, at=(0, y, .86), bevel=.06)
    for x in (-1, 1):
        body.box((.16, 1.4, .2), metal, at=(x, 0, .86), bevel=.06)
    shine = m.part("shine", parent="body")
    shine.box((1.84, 1.2, .06), "flash", at=(0, 0, .94), bevel=0)

    lid = m.part("lid", at=LID_TURNS_AT, parent="body")
    y = -LID_TURNS_AT[1]
    shell = lambda out, inner, thick, color, x=0, **more: lid.prism(
        arch(out, out * .92) + arch(inner, inner * .92)[::-1], thick, color, at=(x, y, .04), turn=(0, 0, 90), **more)
    shell(.66, .56, 1.9, wood, bevel=.05)
    for x in (-.97, .97):
        lid.prism(arch(.7, .66), .14, dark, at=(x, y, .04), turn=(0, 0, 90), bevel=.05)
    for x in bands:
        shell(.74, .6, band, metal, x, bevel=.04)
    for y_edge in (0, 2 * y):
        lid.box((2.06, .14, .13), metal, at=(0, y_edge, 0), bevel=.05)

    lock = m.part("lock", at=(0, .72, 1.0), parent="body")
    lock.box((.5, .14, .6), "cream", at=(0, .02, -.34), bevel=.06)
    lock.box((.58, .08, .68), metal, at=(0, 0, -.38), bevel=.04)
    diamond(lock, .24, .46, .1, jewel, at=(0, .1, -.04))
    return m


SUN_JEWEL, ICE_JEWEL = ("sun", "gold", "sun", "flash"), ("white", "glow", "glow_deep", "glow")


def chest_training():
    return chest("sky", "azure", "cream", SUN_JEWEL, bands=(0,), band=.36).finish()


def chest_super():
    return chest("azure", "azure_deep", "gold", SUN_JEWEL).finish()


def chest_relic():
    """Found among old stones: horns of gold, a crystal grown into the lid."""
    m = chest("violet", "plum", "gold", SUN_JEWEL)
    lid = m.parts["lid"]
    horn = [(-.08, -.16), (.3, -.14), (.6, .1), (.72, .46), (.66, .78), (.5, .42), (.26, .2), (-.08, .18)]
    for s in (-1, 1):
        lid.prism([(x * s, z) for x, z in horn][::s], .24, "gold", at=(s * .96, .62, .34), bevel=.08)
        lid.tube(.24, .12, "gold", at=(s * .98, .62, .34), turn=(0, s * 90, 0), sides=8)
    lid.lathe([(.34, 0), (.36, .08), (.26, .14)], "gold", sides=8, at=(0, .62, .6))
    lid.shard((.34, .56), at=(0, .62, .8))
    return m.finish()


def chest_mega():
    """Wears a crown of three points."""
    m = chest("gold", "orange", "white", ICE_JEWEL)
    lid = m.parts["lid"]
    points = [(-.5, .52), (.5, .52), (.62, 1.0), (.3, .78), (0, 1.12), (-.3, .78), (-.62, 1.0)]
    lid.prism(points, .2, "white", at=(0, .72, .02), bevel=.06)
    for x, z in ((-.62, 1.04), (0, 1.18), (.62, 1.04)):
        lid.ball(.2, "glow", rings=4, sides=8, at=(x, .72, z + .02))
    return m.finish()


def chest_hyper():
    """Has wings, and light breaks out of it."""
    m = chest("pink", "berry", "white", ICE_JEWEL)
    body, lid = m.parts["body"], m.parts["lid"]
    feather = [(0, -.1), (.3, -.18), (.8, -.12), (1.0, .04), (.7, .16), (.3, .16), (0, .1)]
    for s in (-1, 1):
        for i, (length, lift) in enumerate(((.7, 4), (.92, 30), (1.1, 56))):
            body.prism([(x * s * length, z * 1.3) for x, z in feather][::s], .15, ("rose", "white", "white")[i],
                       at=(s * .96, -.06 * i, .5 + .09 * i), turn=(0, -s * lift, s * 16), bevel=.05)
    for x, y, height, lean in ((0, .62, .9, 0), (-.32, .58, .6, -20), (.32, .62, .64, 20)):
        lid.shard((height * .42, height), at=(x, y, .5 + height * .38), turn=(0, lean, 0))
    return m.finish()


def coin():
    """Stands on its edge, the shard on both sides."""
    m = Model()
    p = m.part("coin", at=(0, 0, .56))
    p.lathe([(.5, -.1), (.57, -.05), (.57, .05), (.5, .1), (.43, .1), (.4, .055), (.4, -.055), (.43, -.1), (.5, -.1)],
            "gold", sides=24, turn=(90, 0, 0))
    p.lathe([(.41, -.05), (.41, .05)], "orange", sides=24, turn=(90, 0, 0))
    p.prism([(0, -.32), (.19, 0), (0, .32), (-.19, 0)], .19, "sun", bevel=.05)
    return m.finish(ground=False)


def gem():
    """Cut like a brilliant."""
    m = Model()
    p = m.part("gem", at=(0, 0, .52))
    cut = [(0, -.52), (.56, .1), (.56, .16), (.34, .4)]
    p.lathe(cut, ("berry", "pink", "berry", "pink", "rose", "pink", "rose"), sides=8, cut_stone=True)
    return m.finish(ground=False)


def crown():
    m = Model()
    p = m.part("crown")

    def points(x, y, z):
        """Five points: the wall is lowest between them and leans outwards."""
        between = abs((math.degrees(math.atan2(y, x)) - 9) / 72 % 1 - .5) * 2
        return x * (1 + .16 * z), y * (1 + .16 * z), z * (.42 + .6 * between)

    p.lathe([(.6, 0), (.7, 0), (.7, .5), (.7, 1), (.6, 1), (.6, 0)], "gold", sides=20, warp=points, turn=(0, 0, 9))
    p.lathe([(.58, 0), (.76, 0), (.78, .08), (.76, .18), (.7, .2), (.58, 0)], "brass", sides=20)
    for i in range(5):
        a = math.radians(72 * i + 18)
        x, y = math.cos(a), math.sin(a)
        p.ball(.24, "sun", rings=4, sides=8, at=(x * .76, y * .76, 1.06))
        diamond(p, .24, .44, .09, ICE_JEWEL, at=(x * .75, y * .75, .42), turn=(6, 0, 72 * i - 72))
    return m.finish()


def energy():
    """The shard that pays for cards."""
    m = Model()
    p = m.part("energy", at=(0, 0, .8))
    below, above = ("gold", "orange", "brass", "orange", "gold", "orange"), ("sun", "gold", "sun", "flash") * 2
    p.lathe([(0, -.8), (.46, 0), (0, .8)], below + above[:6], sides=6, cut_stone=True)
    return m.finish(ground=False)


ALL = (chest_training, chest_super, chest_relic, chest_mega, chest_hyper, coin, gem, crown, energy)
