"""Card pictures: every unit in a pose, cut out, large; tiles.py makes the small ones.

The feet stand where the strip with the name begins, at 19 % of the height.
"""
import sys

from models import buildings, flyers, mechs, troops, units, vehicles
from models.export import UNITS
from pictures import studio
from pictures.spells import SPELLS

# Turned from the front, seen from above (degrees), and how the parts are turned.
POSES = {
    units.knight: (-18, 16, {"arm_r": (62, 30, 0), "arm_l": (10, -10, 14), "head": (0, 0, -6)}),
    units.bazooka_troop: (-20, 16, {"head": (0, 0, -4), "leg_l": (-22, 0, 0), "leg_r": (20, 0, 0)}),
    units.barbarian: (-18, 16, {"arm_r": (56, 12, 0), "arm_l": (40, 0, 10)}),
    units.wasp: (-22, 6, {"body": (14, 0, 0), "wing_l1": (-46, 40, 0), "wing_r1": (-46, -40, 0),
                          "wing_l2": (-50, 10, 0), "wing_r2": (-50, -10, 0)}),
    units.toxic_turret: (-24, 22, {}),
    units.cruiser_tank: (-24, 24, {"turret": (0, 0, -6), "barrel_1": (10, 0, 0)}),
    units.mega_mech: (-16, 14, {"arm_l": (36, 10, 20), "arm_r": (20, -8, -14)}),
    units.ozuren: (-16, 14, {"arm_l": (30, 0, 0)}),
    units.tower: (-24, 20, {}),
    units.base: (-24, 20, {}),
    troops.wrangler: (-20, 12, {"head": (-6, 0, -6)}),
    troops.mrs_blaster: (-30, 12, {"head": (0, 0, 10)}),
    troops.axe_knight: (-18, 14, {"arm_r": (52, 20, 0), "arm_l": (30, 0, 10)}),
    troops.trouble_twins: (-14, 12, {"arm_r": (20, 0, -12), "arm_l": (-6, 0, 14), "head": (0, 8, 0)}),
    troops.veskar_torhald: (-16, 12, {"arm_r": (44, 14, 0), "arm_l": (20, 0, 10)}),
    troops.boar_rider: (-32, 14, {"arm_r": (24, 10, 0), "head": (0, 0, 8)}),
    mechs.big_fist: (-14, 12, {"arm_l": (36, 0, -8), "arm_r": (-6, 0, 6)}),
    mechs.mining_mech: (-16, 14, {"arm_r": (24, 0, 0), "arm_l": (14, 0, 0)}),
    flyers.heli: (-30, 18, {}),
    flyers.ufo: (-20, 18, {}),
    flyers.mini_ufo: (-20, 16, {}),
    flyers.mother_ship: (-24, 26, {}),
    flyers.swarm: (-24, 18, {}),
}
SIDE = dict.fromkeys((*vehicles.ALL, *buildings.ALL), (-28, 22, {}))  # machines show their length
TOP = dict.fromkeys(flyers.ALL, (-30, 40, {}))  # and wings their breadth
FLYERS = {units.wasp, *flyers.ALL} - {flyers.zeppelin_bomb}


# Cards that bring several: where each stands, and how large, the one in front first.
GROUPS = {
    "barbarians": (units.barbarian, ((0, -.7, 1), (-.74, .9, 1), (.8, 1.1, 1))),
    "grenadiers1": (troops.grenadiers, ((-.36, -.5, 1), (.62, .7, 1))),
    "rocketeers1": (troops.rocketeers1, ((0, -.8, 1), (-.74, 1.0, 1), (.76, 1.2, 1))),
    "ball_droid_army": (mechs.ball_droid, ((0, -1, 1), (-.75, .4, 1), (.75, .5, 1), (-.4, 2, 1), (.5, 2.1, 1))),
}


def take(name, things, pitch=16, standing=True):
    """A cut-out picture of what `things` sets up."""
    if wanted and name not in wanted:
        return
    studio.clear()
    studio.canvas(690, 855)
    seen = things()
    studio.light()
    studio.calm()
    studio.frame(seen, studio.camera(pitch), box=(.015, .17, .985, .96), standing=standing)
    studio.shoot(f"cards/{name}")


def figure(recipe, name):
    turn, pitch, turns = POSES.get(recipe) or (SIDE | TOP).get(recipe, (-20, 16, {}))
    take(name, lambda: [studio.pose(recipe(), turns, turn=180 + turn)], pitch, recipe not in FLYERS)


def group(recipe, spots):
    turn, _, turns = POSES.get(recipe, (-20, 16, {}))
    return [studio.pose(recipe(), turns, (x, y, 0), 180 + turn * .6, size) for x, y, size in spots]


wanted = sys.argv[sys.argv.index("--") + 1:]
for recipe in UNITS:
    figure(recipe, recipe.__name__)
for name, (recipe, spots) in GROUPS.items():
    take(name, lambda: group(recipe, spots))
for name, things in SPELLS.items():
    take(name, things, pitch=12, standing=False)
