"""Pictures of what one wins and buys: chests closed and open, coins, gems, crown, energy, and the wallet with its key."""
import math
import random
import sys

from mathutils import Vector

from models import kit, treasure
from pictures import purses, studio


def scatter(model, part, spots):
    """Copies of a one-part model: (x, y, z) and how each is turned. The pattern itself goes."""
    for i, (at, turn) in enumerate(spots):
        twin = model.copy(part, f"{part}_{i + 1}", at)
        twin.rotation_euler = [math.radians(a) for a in turn]
    model.drop(part)
    return studio.pose(model)


def stack(x, y, height, dice):
    """Coins on each other, none quite in line."""
    return [((x + dice.uniform(-.05, .05), y + dice.uniform(-.05, .05), .1 + i * .2), (-90, 0, dice.uniform(0, 90)))
            for i in range(height)]


def heap(recipe, size, radii, count, faces, color):
    """A mound with its surface strewn with copies that turn their face (an axis) outwards."""
    dice, spots = random.Random(4), []
    for i in range(count):
        up = 1 - (i + .5) / count
        a, out = i * 2.4, math.sqrt(1 - up * up)
        outwards = Vector((math.cos(a) * out, math.sin(a) * out, up))
        lean = Vector([dice.uniform(-.25, .25) for _ in range(3)])
        turn = Vector(faces).rotation_difference(outwards + lean).to_euler()
        spots.append(([a * b for a, b in zip(outwards, radii)], [math.degrees(a) for a in turn]))
    model = recipe()
    things = scatter(model, list(model.parts)[0], spots)
    mound = kit.Model()
    mound.part("mound").ball(tuple(r * 1.9 for r in radii), color, rings=6, sides=16)
    studio.pose(mound.finish()).root.parent = things.root
    return sized(things, size)


def sized(model, size):
    for thing in model.objects.values():
        thing.scale = (size,) * 3
    return model


def some_gems():
    return sized(scatter(treasure.gem(), "gem", [((.5, .28, 1.42), (-16, -14, 0)), ((-.46, .3, 1.4), (-20, 18, 0)),
                                                 ((.04, .1, 1.78), (-8, 4, 0))]), .5)


def some_cards():
    """A fan that stands in the coins."""
    model = kit.Model()
    part = model.part("card")
    for x, z, cut, depth, color in ((.5, .62, .14, .06, "white"), (.42, .54, .1, .08, "azure")):
        part.prism([(-x, cut - z), (cut - x, -z), (x - cut, -z), (x, cut - z), (x, z - cut), (x - cut, z), (cut - x, z), (-x, z - cut)],
                   depth, color, bevel=.02)
    part.prism([(0, -.34), (.2, 0), (0, .34), (-.2, 0)], .12, "sun", bevel=.03)
    model.finish(ground=False)
    return scatter(model, "card", [((-.5, -.16, 1.62), (-12, -20, 0)), ((.5, -.08, 1.62), (-12, 20, 0)), ((0, .06, 1.8), (-12, 0, 0))])


def opened(recipe, things=some_gems):
    """Coins and other things well out of it."""
    chest = studio.pose(recipe(), {"lid": (98, 0, 0)}, turn=180 - 24)
    coins = heap(treasure.coin, .5, (.78, .46, .5), 15, (0, 1, 0), "brass")
    coins.root.location = 0, 0, .94
    things = things()
    coins.root.parent = things.root.parent = chest.root
    return [chest, coins, things]


def tray(things, color):
    """An open box that is too small for what is in it."""
    box = kit.Model()
    part = box.part("tray")
    part.box((3.6, 2.3, 1.1), color, at=(0, 0, -1.2), taper=1.08, bevel=.12)
    part.box((4.1, 2.7, .26), "gold", at=(0, 0, -.22), bevel=.1)
    return [things, studio.pose(box.finish())]


def coins(*stacks):
    dice = random.Random(2)
    spots = [spot for x, y, height in stacks for spot in stack(x, y, height, dice)]
    return [scatter(treasure.coin(), "coin", spots + [((stacks[0][0] + .5, -1.0, .47), (-28, 0, 24))])]


def gems(*spots):
    """Each (x, y, z, size) shows us its face."""
    model = scatter(treasure.gem(), "gem", [((x, y, z), (-14 - 5 * (i % 3), x * 16, x * 20 + 12))
                                            for i, (x, y, z, _) in enumerate(spots)])
    for thing, (_, _, _, size) in zip(model.objects.values(), spots):
        thing.scale = (size,) * 3
    return [model]


def single(recipe, turn=0, lean=0):
    model = studio.pose(recipe(), turn=180 + turn)
    model.root.rotation_euler.x = math.radians(lean)
    return [model]


def tilted(model, lean):
    model.root.rotation_euler.y = math.radians(lean)
    return [model]


BOXES = [getattr(treasure, "chest_" + kind) for kind in ("training", "super", "relic", "mega", "hyper")]
PICTURES = {box.__name__: lambda box=box: single(box, -24) for box in BOXES}
PICTURES |= {box.__name__ + "_open": lambda box=box: opened(box) for box in BOXES}
PICTURES |= {
    "chest_cards": lambda: opened(treasure.chest_hyper, some_cards),
    "coin": lambda: single(treasure.coin, -24),
    "coins_1": lambda: coins((0, 0, 3), (1.0, .3, 5)),
    "coins_2": lambda: coins((-.6, 0, 4), (.5, .1, 7), (1.5, .5, 5), (-1.5, .6, 6), (0, 1.1, 9)),
    "coins_3": lambda: tray(heap(treasure.coin, .86, (1.7, 1.1, 1.3), 25, (0, 1, 0), "brass"), "violet"),
    "gem": lambda: gems((0, 0, 0, 1)),
    "gems_1": lambda: gems((-.46, 0, .1, 1.1), (.5, .3, .2, .9), (.3, -.6, -.3, .7)),
    "gems_2": lambda: gems((0, .6, .62, 1.1), (-.86, .3, .2, 1), (.86, .4, .3, .95), (-.1, -.4, -.1, .9),
                           (.72, -.6, -.3, .7), (-.8, -.7, -.36, .65)),
    "gems_3": lambda: tray(heap(treasure.gem, .8, (1.6, 1.0, 1.3), 40, (0, 0, 1), "berry"), "azure"),
    "crown": lambda: single(treasure.crown, 0, 8),
    "energy": lambda: single(treasure.energy, 12),
    "wallet": lambda: [purses.purse(turn=-19)],
    "key": lambda: tilted(purses.key(), -38),
}

for name in sys.argv[sys.argv.index("--") + 1:] or PICTURES:
    studio.clear()
    studio.canvas(512, 512)
    things = PICTURES[name]()
    studio.light()
    studio.frame(things, studio.camera(pitch=22, angle=28))
    studio.shoot(f"treasure/{name}")
