"""Puts together what all arenas have: the ground of both modes, and what stands and grows around it."""
import math
import random

import bpy
from mathutils.bvhtree import BVHTree

from models.field import Field, water, waves
from models.kit import Model, Vector
from models.light import look_material
from models.plants import wobble

CLASH, CAPTURE = "clash", "capture"  # parts that only one mode shows


class Garden:
    """An arena that fills. What is set into it gets a twin on the other side of the centre."""

    def __init__(self, seed, wild=1, rise=None, paving=lambda field: [("pave_dark", waves(field))], **patterns):
        """`paving` and the patterns of `Field.colors` are functions of the field."""
        self.dice, self.arena, self.casting, self.lamps = random.Random(seed), Model(), [], []
        rise = {"rise": rise} if rise else {}
        self.field, self.fields = Field(wild, **rise), {}
        for mode in (CLASH, CAPTURE):
            field = self.fields[mode] = Field(wild, mode == CAPTURE, **rise)
            self.arena.part(mode)
            colors = field.colors(paving(field), **{name: f(field) for name, f in patterns.items()})
            self.arena.part(f"ground_{mode}", parent=mode).ground((-12.5, 12.5), (-21, 21), .5, colors, field.height,
                                                                  field.is_fine)
        stream = self.arena.part("water", parent=CLASH)
        for ends, step in (((-14, 14), .25), ((-26, -14), .5), ((14, 26), .5)):  # broad screens see it go on
            stream.ground(ends, (-1.75, 1.75), step, water(self.field),
                          lambda x, y: -.3 + .55 * min(1, max(0, abs(x) - 11.2)))

    def begin(self):
        """After parts of the arena itself have been added, and before anything is put into it."""
        self.arena.finish(occlusion=False, material=scenery())
        return self

    def put(self, name, thing, spots, occlusion=True, only=None):
        """`spots` are (x, y, z, turn, size); only what is baked with occlusion also darkens the ground.

        What is called `sway_…` moves in the wind. `only` names a mode.
        """
        thing.finish(occlusion=occlusion, material=scenery())
        count = 0
        for x, y, z, turn, size in spots:
            for s, around in ((1, 0), (-1, 180)):
                count += 1
                made = self.arena.copy(thing.objects["whole"], f"{name}_{count}", (s * x, s * y, z), turn + around,
                                       size, only)
                if occlusion:
                    self.casting.append((only, made))
        for old in (thing.root, thing.objects["whole"]):
            bpy.data.objects.remove(old)

    def share(self, name, spots, *kinds, **how):
        for i, plant in enumerate(kinds):
            self.put(f"{name}_{i + 1}", plant, spots[i::len(kinds)], **how)

    def play(self, effect, *spots, only=None):
        """Marks where an effect never ends."""
        for i, (x, y, z) in enumerate([(s * x, s * y, z) for x, y, z in spots for s in (1, -1)]):
            self.arena.mark(f"effect_{effect}_{i + 1}", (x, y, z), only)

    def shine(self, color, reach, *spots, only=None):
        """Lets the ground around some places (x, y) glow."""
        self.lamps += [(only, (s * x, s * y, Vector(color), reach)) for x, y in spots for s in (1, -1)]

    def scatter(self, count, fits, low, high):
        """Spots on the field that suit both modes."""
        spots = []
        while len(spots) < count:
            x, y = self.dice.uniform(-9.4, 9.4), self.dice.uniform(.2, 18.4)
            if all(fits(field, x, y) for field in self.fields.values()):
                spots.append((x, y, self.field.height(x, y) - .02, self.dice.uniform(0, 360),
                              self.dice.uniform(low, high)))
        return spots

    def on_lanes(self, count):
        """Spots on the lanes, well apart."""
        worn = lambda field, x, y: field.lane(x, y) < -.25 and field.plaza(x, y) > .5 and field.river(x, y) > 1
        spots = []
        for x, y, z, turn, size in self.scatter(count * 12, worn, .6, 1.05):
            if len(spots) < count and all(math.hypot(x - other[0], y - other[1]) > 1.1 for other in spots):
                spots.append((x, y, z + .015, turn, size))
        return spots

    def along_edge(self, count, out, jitter, low, high, lift=0, turn=None):
        """Spots along both sides and the back of the half field, `out` away from it; `turn` away from it by default."""
        spots = []
        for i in range(count):
            t = (i + self.dice.random() * .7 * (jitter > 0)) / count * (17.5 * 2 + 20)
            away = out + self.dice.uniform(-jitter, jitter)
            if t < 17.5:
                x, y, facing = -9 - away, 2.3 + t, 90
            elif t < 37.5:
                x, y, facing = t - 27.5, 18.4 + away, 0
            else:
                x, y, facing = 9 + away, 2.3 + t - 37.5, -90
            if abs(x) >= 1.6 or away >= 2:
                spots.append((x, y, max(0, self.field.height(x, y)) - .05 + lift,
                              self.dice.uniform(0, 360) if turn is None else facing + turn,
                              self.dice.uniform(low, high)))
        if turn is None:
            self.dice.shuffle(spots)
        return spots

    def beside_centre(self, count, out, low, high, lift=0):
        """Spots where the river would leave the field, for the mode without one."""
        return [(s * (9 + out), (i + .5) / count * 2.2, lift, self.dice.uniform(0, 360), self.dice.uniform(low, high))
                for i in range(count) for s in (1, -1)]

    def done(self):
        """Marks where buildings stand, and lets all that does throw its shade on the ground."""
        for side, s in (("own", -1), ("enemy", 1)):
            self.arena.mark(f"base_{side}", (0, s * 13, .05))
            for number, x in enumerate((-5.5, 5.5)):
                self.arena.mark(f"tower_{side}_{number + 1}", (x, s * 9, .05), CLASH)
        for mode in (CLASH, CAPTURE):
            casting, lamps = [[thing for only, thing in things if only in (None, mode)]
                              for things in (self.casting, self.lamps)]
            shade_ground(self.arena.objects[f"ground_{mode}"], casting, lamps)
        return self.arena


def scenery():
    return look_material("scenery", rim=.12, gloss=0)


def shade_ground(ground, casting, lamps, reach=1.3, rays=32):
    """Darkens the ground below all that stands on it, lets lamps shine, and gives it slow light and dark."""
    bpy.context.view_layer.update()
    points, faces = [], []
    for thing in casting:
        offset = len(points)
        points += [thing.matrix_world @ v.co for v in thing.data.vertices]
        faces += [[offset + i for i in p.vertices] for p in thing.data.polygons]
    tree, dice = BVHTree.FromPolygons(points, faces), random.Random(2)
    sky = [Vector([dice.gauss(0, 1) for _ in range(3)]).normalized() + Vector((0, 0, 1.02)) for _ in range(rays)]
    light = []
    for vertex in ground.data.vertices:
        found = [tree.ray_cast(vertex.co + Vector((0, 0, .03)), ray.normalized(), reach)[3] for ray in sky]
        shut = sum(1 - distance / reach for distance in found if distance is not None)
        x, y = vertex.co.xy if vertex.co.y > 0 else -vertex.co.xy
        slow = 1 + .17 * wobble(x, y, .28, 2) + .08 * wobble(x, y, .9, 4)
        here = Vector((1, 1, 1)) * max(.25, 1 - 1.3 * shut / rays) * slow
        for at_x, at_y, color, far in lamps:
            near = 1 - math.hypot(vertex.co.x - at_x, vertex.co.y - at_y) / far
            if near > 0:
                here += color * near * near
        light.append([round(part * 64) / 64 for part in here])  # steps that nobody sees make a small file
    for loop, color in zip(ground.data.loops, ground.data.color_attributes["occlusion"].data):
        color.color = (*light[loop.vertex_index], 1)
