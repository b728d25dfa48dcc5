"""Larger pictures: the floating island, the crowd of the splash screen, the head on the app's icon.

`posters.py` sets the last two before their skies.
"""
import sys

from models import island, plants, units
from pictures import studio


def set_out(recipe, at, turn=0, size=1, turns=(), skin=0):
    return studio.pose(recipe(), turns, (*at, 0)[:3], 180 + turn, size, skin)


def hill(x, y, width, depth, height, color="lawn"):
    model = studio.kit.Model()
    model.part("hill").ball((width, depth, height), color, rings=10, sides=40)
    return studio.pose(model.finish(), at=(x, y, 0))


def floating_island():
    studio.canvas(1450, 1036)
    whole = studio.pose(island.island(), turn=180 - 24)
    for cut_by_the_edge in ("cloud_2", "cloud_4", "crystal_3"):
        whole.drop(cut_by_the_edge)
    studio.light()
    eye = studio.camera(pitch=32, angle=22)
    land = [whole.objects[name] for name in ("ground", "castle_own", "castle_enemy", "crystal_own", "crystal_enemy")]
    studio.frame(land, eye, box=(.085, .13, .945, .97))


def splash():
    """Everybody runs towards us, the castle and its light behind them."""
    studio.canvas(1440, 2560)
    hill(0, 4, 70, 50, 3)
    for x, y, width, height, color in ((-13, 34, 34, 13, "leaf"), (14, 36, 36, 12, "leaf"), (0, 44, 50, 12, "teal")):
        hill(x, y, width, 16, height, color)
    set_out(units.base, (0, 12, 1.3), 0, 1.7)
    for x in (-6.4, 6.4):
        set_out(units.tower, (x, 9, 1.3), x * -3, 1.4)
    for seed, (x, y, size, turn) in enumerate(((-5.6, 1, 1.2, 0), (5.8, 0, 1.25, 90), (-8.5, 8, 1.8, 200),
                                               (8.8, 9, 1.9, 30))):
        studio.pose(plants.palm(seed, 3.8).finish(), at=(x, y, 1.2), turn=turn, size=size)
    run, stride = {"leg_l": (-34, 0, 0), "leg_r": (38, 0, 0)}, {"leg_l": (34, 0, 0), "leg_r": (-30, 0, 0)}
    set_out(units.knight, (.15, -13.2, 1.6), -6, 1.25, run | {"arm_r": (122, 16, 0), "weapon": (-20, 0, 0)})
    set_out(units.barbarian, (-2.0, -10.4, 1.7), 16, 1.2, stride | {"arm_r": (70, 6, 0)})
    set_out(units.bazooka_troop, (1.95, -10.6, 1.7), -16, 1.2, run)
    set_out(units.mega_mech, (2.1, -6.6, 1.6), -12, 1.5, {"arm_l": (80, 0, 20), "arm_r": (30, 0, 0)})
    set_out(units.ozuren, (-2.2, -6.8, 1.6), 12, 1.4, {"arm_l": (30, 0, 0)})
    set_out(units.cruiser_tank, (-4.6, -1.4, 1.5), 26, 1.4)
    set_out(units.toxic_turret, (4.9, -2.4, 1.4), -26, 1.1)
    flap = {"wing_l1": (-30, 34, 0), "wing_r1": (-30, -34, 0)}
    set_out(units.wasp, (-2.6, -8.2, 5.6), 20, .95, flap)
    set_out(units.wasp, (3.5, -3.4, 6.9), -24, 1.1, flap)
    studio.light()
    eye = studio.camera(pitch=5, angle=50)
    eye.location = 0, -21, 5.1


def app_icon():
    """A knight looks at us from close by."""
    studio.canvas(1024, 1024)
    knight = set_out(units.knight, (0, 0, 0), -14, 1, {"head": (4, 0, 0)})
    for name in ("weapon", "shield"):
        knight.drop(name)
    studio.light()
    studio.frame([knight.objects["head"]], studio.camera(pitch=8, angle=34), box=(.13, .07, .89, .92))


SCENES = {"island": floating_island, "splash_figures": splash, "app_icon_figure": app_icon}
FINISHED = "island",

for name in sys.argv[sys.argv.index("--") + 1:] or SCENES:
    studio.clear()
    SCENES[name]()
    studio.shoot(name, studio.PICTURES if name in FINISHED else studio.UNFINISHED)
