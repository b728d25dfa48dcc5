"""Each arena as a model on a table: its whole field with both sides' buildings, on a slab of its own ground."""
import sys

import bmesh

from models import units
from models.export import ARENAS
from models.garden import CAPTURE
from models.palette import repaint
from pictures import studio

HALF_WIDTH, HALF_DEPTH = 12.4, 20.9

# The colour of the light where it isn't day: above and below.
SKIES = {"tokyo": ((.5, .5, 1), (.62, .36, .7)), "dungeon": ((.6, .5, .85), (.85, .4, .3))}


def cut(thing):
    """Takes away what hangs over the slab."""
    mesh = bmesh.new()
    mesh.from_mesh(thing.data)
    for side in (-1, 1):
        bmesh.ops.bisect_plane(mesh, geom=[*mesh.verts, *mesh.edges, *mesh.faces], plane_co=(side * HALF_WIDTH, 0, 0),
                               plane_no=(side, 0, 0), clear_outer=True)
    mesh.to_mesh(thing.data)
    mesh.free()


def slab(wall, edge):
    model = studio.kit.Model()
    part = model.part("slab")
    for side in (-1, 1):  # the river lies between the halves
        depth = HALF_DEPTH - 1.7
        part.box((2 * HALF_WIDTH + .3, depth + .15, 2.2), wall, at=(0, side * (1.7 + depth / 2), -2.34), bevel=.12)
        part.box((2 * HALF_WIDTH + .5, depth + .3, .34), edge, at=(0, side * (1.75 + depth / 2), -.46), bevel=.1)
    part.box((2 * HALF_WIDTH, 2 * HALF_DEPTH, 1.6), wall, at=(0, 0, -2.5), bevel=.1)
    return studio.pose(model.finish())


def minimap(recipe):
    name = recipe.__name__.removeprefix("arena_")
    studio.clear()
    studio.canvas(640, 640)
    studio.kit.DETAIL = 1
    repaint()
    buildings = []
    for side, enemy in (-1, 0), (1, 1):
        for build, x, y in (units.base, 0, 13), (units.tower, -5.5, 9), (units.tower, 5.5, 9):
            buildings.append(studio.pose(build(), at=(x, side * y, .05), turn=180 * enemy, size=1.25, skin=enemy))
    studio.keep_palette()
    field = recipe()
    for part, thing in field.objects.items():
        at = thing.location
        if part == "far" or thing.parent == field.objects[CAPTURE] or abs(at.x) > HALF_WIDTH or abs(at.y) > HALF_DEPTH:
            thing.hide_render = True
    cut(field.objects["water"])
    land = [studio.pose(field), slab("floor", "grass_dark")]
    studio.light(*SKIES.get(name, ()), strength=.45)
    studio.calm()
    eye = studio.camera(pitch=50, angle=24)
    eye.rotation_euler.z = -.26
    studio.frame([land[1], *buildings], eye, box=(.02, .03, .98, .95))
    studio.shoot(f"arenas/{name}")


wanted = sys.argv[sys.argv.index("--") + 1:]
for recipe in ARENAS:
    if not wanted or recipe.__name__.removeprefix("arena_") in wanted:
        minimap(recipe)
