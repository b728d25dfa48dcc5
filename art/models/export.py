"""Writes models to assets/models: blender -b --python-use-system-env -P export.py -- [name ...]."""
import sys

import bpy

from models import (brazil, buildings, courtyard, dungeon, effects, flyers, island, kit, mechs, shooting, tokyo, training,
                    treasure, troops, units, vehicles)
from models.palette import repaint, write_palette

UNITS = (*units.ALL, *troops.ALL, *mechs.ALL, *vehicles.ALL, *flyers.ALL, *buildings.ALL)
ARENAS = (tokyo.arena_tokyo, brazil.arena_brazil, dungeon.arena_dungeon, courtyard.arena_courtyard,
          training.arena_training)
RECIPES = {recipe.__name__: recipe for recipe in (*UNITS, *treasure.ALL, *island.ALL, *effects.ALL, *shooting.ALL, *ARENAS)}

if __name__ == "__main__":
    write_palette()
    for name in sys.argv[sys.argv.index("--") + 1:] or RECIPES:
        triangles = []
        for kit.LIGHT in (False, True) if RECIPES[name] in UNITS else (False,):
            bpy.ops.wm.read_factory_settings(use_empty=True)
            repaint()
            model = RECIPES[name]()
            model.export(f"light/{name}" if kit.LIGHT else name)
            triangles.append(str(model.triangles()))
        print(f"{name}: {', light '.join(triangles)} triangles")
