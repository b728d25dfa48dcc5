"""Shows models as the game lights them: blender -b --python-use-system-env -P sheet.py -- FOLDER [name ...].

A picture for each: three quarters from the front; below, as seen in battle: own side from behind, enemy facing us.
"""
import math
import os
import sys

import bpy

from models import kit
from models.export import RECIPES
from models.light import render


def extent(things):
    corners = [o.matrix_world @ kit.Vector(c) for o in things if o.data for c in o.bound_box]
    low, high = [kit.Vector(f(c[i] for c in corners) for i in range(3)) for f in (min, max)]
    return (low + high) / 2, (high - low).length


def look_from(middle, away, pitch):
    """Where a camera stands that sees `middle` from the south and above, and how it is turned."""
    a = math.radians(pitch)
    return middle + kit.Vector((0, -math.cos(a), math.sin(a))) * away, (90 - pitch, 0, 0)


folder, *names = sys.argv[sys.argv.index("--") + 1:]
for name in names or RECIPES:
    for view, (pitch, yaw, skin, size) in {"front": (24, 148, 0, 480), "own": (60, 0, 0, 240),
                                           "enemy": (60, 180, 1, 240)}.items():
        bpy.ops.wm.read_factory_settings(use_empty=True)
        model = RECIPES[name]()
        for thing in model.objects.values():
            thing["skin"] = float(skin)
        model.root.rotation_euler = 0, 0, math.radians(yaw)
        bpy.context.view_layer.update()
        middle, width = extent(model.objects.values())
        floor = kit.Model()
        floor.part("floor").box((width * 9, width * 9, .1), "grass" if size < 300 else "sand", at=(0, 0, -.1), bevel=0)
        floor.finish(occlusion=False)
        at, turn = look_from(middle, width * 2.9, pitch)
        render(os.path.join(folder, f"{name}_{view}.png"), (size, size), at, turn, 21, samples=24)
    print(f"{name}: {model.triangles()} triangles")
