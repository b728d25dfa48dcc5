"""Faces that players choose from: heads from close by, before a coloured light."""
import math
import sys

import bpy

from models import flyers, mechs, troops, units
from models.palette import PALETTE
from pictures import studio

# The figure, how it is turned, and the colour behind it.
FACES = {
    "knight": (units.knight, -16, "azure"), "barbarian": (units.barbarian, 14, "gold"),
    "bazooka_troop": (units.bazooka_troop, -18, "lawn"), "ozuren": (units.ozuren, -12, "lilac"),
    "wasp": (units.wasp, -24, "teal"), "mega_mech": (units.mega_mech, 16, "orange"),
    "axe_knight": (troops.axe_knight, 16, "berry"), "trouble_twins": (troops.trouble_twins, -12, "pink"),
    "veskar_torhald": (troops.veskar_torhald, 14, "sky"), "mrs_blaster": (troops.mrs_blaster, -16, "azure"),
    "wrangler": (troops.wrangler, -18, "brass"), "grenadiers": (troops.grenadiers, 16, "berry"),
    "rocketeers": (troops.rocketeers1, 18, "orange"),
    "toxic_bazooka_trooper": (troops.toxic_bazooka_trooper, -16, "violet"),
    "boar_rider": (troops.boar_rider, -22, "lawn"), "big_fist": (mechs.big_fist, -14, "gold"),
    "crazy_droid": (mechs.crazy_droid, 14, "azure"), "ball_droid": (mechs.ball_droid, -18, "pink"),
    "mini_mech": (mechs.mini_mech, 16, "teal"), "mini_razud": (mechs.mini_razud, -18, "lilac"),
    "mining_mech": (mechs.mining_mech, -16, "sky"), "mini_ufo": (flyers.mini_ufo, -16, "violet"),
    "mega_minion": (flyers.mega_minion, 18, "rose"), "bumblebee": (flyers.bumblebee, -24, "lawn"),
}
HIDDEN = "weapon", "shield", "rotor", "barrel"


def backdrop(eye, color):
    """Light in the middle, the full colour around it."""
    bpy.ops.mesh.primitive_plane_add(size=60)
    wall = bpy.context.object
    wall.parent, wall.location = eye, (0, 0, -30)
    material = bpy.data.materials.new("backdrop")
    material.use_nodes = True
    nodes, link = material.node_tree.nodes, material.node_tree.links.new
    nodes.clear()
    place, ball, ramp, light, out = [nodes.new("ShaderNode" + kind) for kind in (
        "TexCoord", "TexGradient", "ValToRGB", "Emission", "OutputMaterial")]
    shift = nodes.new("ShaderNodeMapping")
    shift.inputs["Scale"].default_value = (.085,) * 3
    ball.gradient_type = "SPHERICAL"
    full = [(int(PALETTE[color][i:i + 2], 16) / 255) ** 2.2 for i in (1, 3, 5)]
    for element, k, white in zip(ramp.color_ramp.elements, (.62, 1), (0, .5)):
        element.color = *[c * k + (1 - c * k) * white for c in full], 1
    link(place.outputs["Object"], shift.inputs["Vector"])
    link(shift.outputs[0], ball.inputs["Vector"])
    link(ball.outputs["Color"], ramp.inputs[0])
    link(ramp.outputs[0], light.inputs["Color"])
    link(light.outputs[0], out.inputs["Surface"])
    wall.data.materials.append(material)
    for ray in ("visible_diffuse", "visible_glossy", "visible_shadow"):
        setattr(wall, ray, False)


def portrait(name):
    recipe, turn, color = FACES[name]
    studio.clear()
    studio.canvas(256, 256, cut_out=False)
    figure = studio.pose(recipe(), turn=180 + turn)
    for part in [part for part in figure.objects if part.startswith(HIDDEN)]:
        figure.objects[part].hide_render = True
    studio.light()
    studio.calm()
    head = figure.objects.get("head") or figure.objects["body"]
    eye = studio.camera(pitch=8, angle=30)
    studio.frame([head], eye, box=(.16, .2, .84, .88))
    backdrop(eye, color)
    studio.shoot(f"avatars/{name}")


for name in sys.argv[sys.argv.index("--") + 1:] or FACES:
    portrait(name)
