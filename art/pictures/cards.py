"""Card pictures: every unit in a pose, cut out, for a tile of 230 x 285 and for the large one of its page.

The feet stand where the strip with the name begins, at 19 % of the height.
"""
import sys

from models import units
from pictures import studio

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
}

wanted = sys.argv[sys.argv.index("--") + 1:]
for recipe, (turn, pitch, turns) in POSES.items():
    if wanted and recipe.__name__ not in wanted:
        continue
    studio.clear()
    studio.canvas(690, 855)
    figure = studio.pose(recipe(), turns, turn=180 + turn)
    studio.light()
    studio.frame([figure], studio.camera(pitch), box=(.015, .17, .985, .96),
                 standing=recipe is not units.wasp)
    studio.shoot(f"cards/{recipe.__name__}")
