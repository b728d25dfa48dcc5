"""Takes pictures of models in soft studio light: bounced light, rounder shapes, a bright edge behind."""
import math
import os

import bpy
from bpy_extras.object_utils import world_to_camera_view
from mathutils import Vector

from models import kit
from models.palette import SKINS, palette_image

PICTURES = kit.ASSETS / "pictures"
UNFINISHED = kit.ASSETS.parent / ".build" / "art"  # for posters.py
SAMPLES = int(os.environ.get("SAMPLES", 100))  # fewer, and a SIZE below 100 %, for a quick look


def clear():
    """An empty scene, for models in fine detail."""
    bpy.ops.wm.read_factory_settings(use_empty=True)
    kit.DETAIL = 3


def paint():
    """Lacquered wood in the colours of the palette."""
    if "paint" in bpy.data.materials:
        return bpy.data.materials["paint"]
    material = bpy.data.materials.new("paint")
    material.use_nodes = True
    nodes, link = material.node_tree.nodes, material.node_tree.links.new

    def node(kind, **settings):
        made = nodes.new("ShaderNode" + kind)
        for key, value in settings.items():
            setattr(made, key, value)
        return made

    skin = node("Attribute", attribute_type="OBJECT", attribute_name="skin")
    row = node("Math", operation="DIVIDE")
    row.inputs[1].default_value = len(SKINS)
    offset, place = node("CombineXYZ"), node("VectorMath", operation="ADD")
    texel = node("TexImage", image=palette_image(), interpolation="Closest")
    shine = node("Math", operation="MULTIPLY_ADD")  # 1 - alpha, a little calmer than in battle
    shine.inputs[1].default_value, shine.inputs[2].default_value = -.75, .75
    surface = nodes["Principled BSDF"]
    link(skin.outputs["Fac"], row.inputs[0])
    link(row.outputs[0], offset.inputs["Y"])
    link(node("UVMap", uv_map="palette").outputs[0], place.inputs[0])
    link(offset.outputs[0], place.inputs[1])
    link(place.outputs[0], texel.inputs["Vector"])
    link(texel.outputs["Alpha"], shine.inputs[0])
    link(texel.outputs["Color"], surface.inputs["Base Color"])
    link(texel.outputs["Color"], surface.inputs["Emission"])
    link(shine.outputs[0], surface.inputs["Emission Strength"])
    for name, value in {"Roughness": .38, "Specular": .4, "Clearcoat": .35, "Clearcoat Roughness": .12}.items():
        surface.inputs[name].default_value = value
    return material


def keep_palette():
    """What is painted so far keeps its colours, whatever comes next wears others."""
    bpy.data.materials["paint"].name = bpy.data.images["palette"].name = "first"


def pose(model, turns=(), at=(0, 0, 0), turn=0, size=1, skin=0):
    """Paints a finished model, sets it down and turns parts of it: {name: (x, y, z) in degrees}."""
    for name, thing in model.objects.items():
        thing["skin"] = float(skin)
        if thing.data:
            thing.data.materials[0] = paint()
        if name in turns:
            thing.rotation_euler = [math.radians(a) for a in turns[name]]
    model.root.location, model.root.scale = at, (size,) * 3
    model.root.rotation_euler = 0, 0, math.radians(turn)
    return model


def lamp(towards, size, energy, color):
    """A soft light from a direction, as a share of a bright day."""
    light = bpy.data.lights.new("lamp", "SUN")
    light.energy, light.color, light.angle = energy, color, math.radians(size)
    thing = bpy.data.objects.new("lamp", light)
    thing.rotation_euler = Vector(towards).to_track_quat("Z", "Y").to_euler()
    bpy.context.scene.collection.objects.link(thing)


def light(sky=(.55, .68, 1), ground=(.5, .36, .5), strength=.6):
    """A warm sun from the left, two cool edges from behind, a sky that is brighter than the ground."""
    lamp((-.6, -.7, .8), 16, 3, (1, .93, .8))
    lamp((.9, .75, .35), 14, 2.6, (.72, .88, 1))
    lamp((-.8, .9, .4), 14, 1.7, (1, .8, .95))
    world = bpy.data.worlds.new("sky")
    world.use_nodes = True
    nodes, link = world.node_tree.nodes, world.node_tree.links.new
    place, split, mix = [nodes.new("ShaderNode" + kind) for kind in ("TexCoord", "SeparateXYZ", "MixRGB")]
    height = nodes.new("ShaderNodeMapRange")
    height.inputs["From Min"].default_value = -1
    mix.inputs[1].default_value, mix.inputs[2].default_value = (*ground, 1), (*sky, 1)
    link(place.outputs["Generated"], split.inputs[0])
    link(split.outputs["Z"], height.inputs["Value"])
    link(height.outputs[0], mix.inputs[0])
    link(mix.outputs[0], nodes["Background"].inputs["Color"])
    nodes["Background"].inputs["Strength"].default_value = strength
    bpy.context.scene.world = world


def camera(pitch, angle=36):
    """Looks north and down by `pitch` degrees; `frame` moves it to where it sees everything."""
    lens = bpy.data.cameras.new("camera")
    lens.sensor_fit, lens.angle = "VERTICAL", math.radians(angle)
    thing = bpy.context.scene.camera = bpy.data.objects.new("camera", lens)
    thing.rotation_euler = math.radians(90 - pitch), 0, 0
    bpy.context.scene.collection.objects.link(thing)
    return thing


def frame(seen, eye, box=(.04, .04, .96, .96), standing=False):
    """Moves the camera back and shifts its lens until all that has to be seen fills the box.

    The box: left, bottom, right, top, from 0 to 1. `seen` are models or single objects. They float in the middle of the
    box, or stand on its bottom.
    """
    scene, left, bottom, right, top = bpy.context.scene, *box
    bpy.context.view_layer.update()
    things = [thing for one in seen for thing in (one.objects.values() if isinstance(one, kit.Model) else [one])]
    points = [thing.matrix_world @ v.co for thing in things if thing.data for v in thing.data.vertices]
    middle = sum(points, Vector()) / len(points)
    away = Vector((0, 0, 1))
    away.rotate(eye.rotation_euler)
    distance = 20
    for _ in range(12):
        eye.location = middle + away * distance
        bpy.context.view_layer.update()
        spots = [world_to_camera_view(scene, eye, p) for p in points]
        xs, ys = [p.x for p in spots], [p.y for p in spots]
        distance *= max((max(xs) - min(xs)) / (right - left), (max(ys) - min(ys)) / (top - bottom))
    aspect = scene.render.resolution_x / scene.render.resolution_y
    eye.data.shift_x += ((min(xs) + max(xs)) / 2 - (left + right) / 2) * aspect
    eye.data.shift_y += min(ys) - bottom if standing else (min(ys) + max(ys)) / 2 - (bottom + top) / 2


def canvas(width, height, cut_out=True):
    """Cut out as .png, or with all that is behind as .jpg."""
    scene = bpy.context.scene
    scene.render.image_settings.file_format, scene.render.image_settings.quality = "PNG" if cut_out else "JPEG", 90
    scene.render.engine, scene.cycles.samples, scene.cycles.max_bounces = "CYCLES", SAMPLES, 4
    scene.cycles.use_adaptive_sampling, scene.cycles.adaptive_threshold = True, .02
    scene.cycles.use_denoising, scene.cycles.seed, scene.cycles.sample_clamp_indirect = False, 1, 3
    scene.view_settings.view_transform, scene.render.dither_intensity = "Standard", 0
    scene.render.resolution_x, scene.render.resolution_y = width, height
    scene.render.resolution_percentage = int(os.environ.get("SIZE", 100))
    scene.render.film_transparent = cut_out


def calm():
    """Takes a quarter of the samples, and then the grain out: blurs within a face, never across edges or colours."""
    scene = bpy.context.scene
    scene.cycles.samples = max(1, SAMPLES // 4)
    scene.use_nodes = scene.view_layers[0].use_pass_normal = scene.view_layers[0].use_pass_diffuse_color = True
    nodes, link = scene.node_tree.nodes, scene.node_tree.links.new
    seen, edges, soft = [nodes.new("CompositorNode" + kind) for kind in ("RLayers", "MixRGB", "Bilateralblur")]
    edges.blend_type, soft.iterations, soft.sigma_color, soft.sigma_space = "ADD", 3, .12, 4
    link(seen.outputs["Normal"], edges.inputs[1])
    link(seen.outputs["DiffCol"], edges.inputs[2])
    link(seen.outputs["Image"], soft.inputs["Image"])
    link(edges.outputs[0], soft.inputs["Determinator"])
    link(soft.outputs[0], (nodes.get("Composite") or nodes.new("CompositorNodeComposite")).inputs["Image"])


def shoot(name, folder=PICTURES):
    """Writes the picture; its name gets the ending that fits."""
    bpy.context.scene.render.filepath = str(folder / name)
    bpy.ops.render.render(write_still=True)
    print(name)
