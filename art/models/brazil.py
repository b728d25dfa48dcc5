"""The battlefield "Brazil": lanes over two wooden bridges, a jungle in bloom around them."""
from models import plants
from models.garden import CAPTURE, CLASH, Garden


def plant_field(garden):
    """Flat and calm: tufts, a few flowers, worn stones."""
    free = lambda field, x, y: field.free(x, y, .42)
    beside_lane = lambda field, x, y: field.free(x, y, .2) and garden.field.lane(x, y) < .5
    garden.put("tuft", plants.tuft(), garden.scatter(58, free, .7, 1.2), occlusion=False)
    for flower, count in (("white", 9), ("blossom", 7)):
        spots = garden.scatter(count, free, .9, 1.2)
        garden.put(f"flower_{flower}", plants.tuft(flower=flower), spots, occlusion=False)
    garden.put("weed", plants.tuft("leaf_light"), garden.scatter(30, beside_lane, .8, 1.3), occlusion=False)
    garden.put("stones", plants.worn_stones(), garden.on_lanes(24), occlusion=False)


def plant_jungle(garden):
    """Low plants at the edge first, then the jungle's roof, darker and higher outwards."""
    canopy = plants.canopy
    garden.share("mid_edge", garden.beside_centre(3, .5, .9, 1.1), plants.fern(1), plants.bush(2, "blossom"),
                 only=CAPTURE)
    for out in (1.6, 3.1):
        garden.put(f"mid_roof_{out:.0f}", canopy(2, "leaf"), garden.beside_centre(2, out, .8, 1), only=CAPTURE)
    garden.share("edge", garden.along_edge(74, .45, .18, .8, 1.15), plants.fern(1), plants.big_leaves(1),
                 plants.fern(2, ("leaf_light", "leaf"), heart="pink"), plants.bush(2, "blossom"), plants.rock(3, .8),
                 plants.big_leaves(2, 5, ("leaf", "leaf_light")), plants.fern(3, ("leaf_dark", "leaf")))
    garden.share("roof_1", garden.along_edge(44, 1.45, .15, .7, .85), canopy(1, "leaf_light", "leaf"),
                 canopy(2, "leaf"), canopy(4, "leaf", "leaf_light"))
    garden.share("roof_2", garden.along_edge(36, 3.0, .2, 1.1, 1.3, .3), canopy(1, "leaf"),
                 canopy(2, "leaf_dark", "leaf"))
    garden.share("roof_3", garden.along_edge(32, 5.0, .3, 1.35, 1.6, .9), canopy(1, "leaf_dark"),
                 canopy(6, "leaf_dark", "leaf"))
    garden.share("roof_4", garden.along_edge(28, 7.2, .4, 1.6, 1.9, 1.6), canopy(1, "leaf_dark"),
                 canopy(6, "leaf_dark"))
    dice = garden.dice
    garden.share("roof_5", [(x + dice.uniform(-.5, .5), y + dice.uniform(-.4, .4), 1.6 + (y - 26) * .4,
                             dice.uniform(0, 360), dice.uniform(1.7, 2.1))
                            for y in (27.5, 30.5, 33.5) for x in range(-20, 21, 3)],
                 canopy(1, "leaf_dark"), canopy(6, "leaf_dark"))


def set_landmarks(garden):
    put = garden.put
    put("bridge", plants.bridge(), [(5.5, 0, 0, 0, 1)], only=CLASH)
    put("palm", plants.palm(1), [(-10.9, 4.6, 0, 20, 1), (11.2, 8.2, 0, 200, 1), (-11.4, 12.6, 0, 80, 1.05),
                                 (11.6, 16.4, 0, 140, 1.1), (-6.6, 20.4, 0, 40, 1.1), (7.4, 20.2, 0, 190, 1)])
    put("tall_palm", plants.palm(3, 4.2), [(-13.4, 9, 0, 0, 1), (13.4, 12.6, 0, 120, 1.1), (-13.2, 17.4, 0, 70, 1.1),
                                           (2.6, 21.6, 0, 10, 1)])
    put("yellow_tree", plants.tree(3, ("blossom", "blossom", "gold")),
        [(11.7, 4.6, 0, 0, .85), (-12.6, 15.2, 0, 0, .95), (10.2, 21.4, 0, 50, 1.15)])
    put("pink_tree", plants.tree(5, ("pink", "pink", "star")),
        [(-11.9, 7.8, 0, 0, .85), (12.4, 19.2, 0, 60, 1), (-10.6, 21.4, 0, 0, 1.1)])
    put("fallen_light", plants.fallen_light(), [(-10.5, 10.2, .5, 20, 1.15), (10.7, 13.4, .5, 160, 1.15),
                                                (-3.9, 20.4, .5, 60, 1.3)])
    for i, (walls, floors, spot) in enumerate((
            (("cream", "pink"), 2, (-1.3, 21.9, 1.2, 6, 1)), (("orange", "blossom"), 2, (4.6, 22.2, 1.2, -10, 1)),
            (("cream", "teal"), 2, (-7.9, 22.4, 1.2, 14, 1)), (("pink", "white", "teal"), 3, (1.7, 24, 1.5, -6, 1)))):
        put(f"house_{i + 1}", plants.house(walls, floors), [spot])
    put("lily", plants.lily(True), [(.4, .5, -.3, 20, 1), (-1.7, .3, -.3, 90, .8), (2.6, .6, -.3, 0, .7)], only=CLASH)
    put("lily_leaf", plants.lily(False), [(1.3, -.3, -.3, 50, .7), (8.3, .4, -.3, 0, .9)], only=CLASH)
    put("rock", plants.rock(6, 1.1), [(9.6, 1.7, -.25, 0, 1), (-9.7, 1.8, -.2, 60, 1.1), (8.1, 1.45, -.4, 100, .5),
                                      (-3.1, 1.5, -.4, 10, .55), (3.3, -1.35, -.4, 10, .5)], only=CLASH)


def arena_brazil():
    garden = Garden(seed=4, rise=lambda out, x, y: min(.5, out * .5) + max(0, y - 21) * .42)
    far = garden.arena.part("far")
    for s in (-1, 1):
        far.box((60, 24, .4), "leaf_dark", at=(0, s * 32.4, .2), turn=(s * 12, 0, 0), bevel=0)
        far.box((12, 40, .2), "floor", at=(s * 18.2, 0, -.45), bevel=0)
    garden.begin()
    set_landmarks(garden)
    plant_field(garden)
    plant_jungle(garden)
    return garden.done()
