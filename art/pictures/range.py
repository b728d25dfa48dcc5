"""What lies over the shooting range: the weapons that its buttons show, the scope, the crosshair and lines of speed."""
import math

from models import shooting
from pictures import studio
from pictures.drawing import draw, halved, write

PLUM, DARK = "#22135A", "#1A0C48"


def svg(width, height, inner):
    return f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {width} {height}" fill="none">{inner}</svg>'


def scope():
    """The world shows through a circle; the ring may leave the picture at its sides."""
    lines = "".join(f'<path d="M{540 - i * 84 - 60},940v40M{540 + i * 84 + 60},940v40M518,{1020 + i * 80}h44"/>'
                    for i in (1, 2, 3))
    rings = "".join(f'<circle cx="540" cy="960" r="{r}" stroke-width="{w}"/>' for r, w in ((776, 36), (880, 90), (1010, 40)))
    return svg(1080, 1920, f'''<defs>
      <radialGradient id="e" cx="540" cy="960" r="1100" gradientUnits="userSpaceOnUse">
        <stop offset=".57" stop-color="{DARK}"/><stop offset=".66" stop-color="#35237F"/><stop offset="1" stop-color="{PLUM}"/></radialGradient>
      <radialGradient id="v" cx="540" cy="960" r="600" gradientUnits="userSpaceOnUse">
        <stop offset=".78" stop-color="{DARK}" stop-opacity="0"/><stop offset="1" stop-color="{DARK}" stop-opacity=".5"/></radialGradient>
      <linearGradient id="g" x2="0" y2="1"><stop stop-color="#FFE866"/><stop offset="1" stop-color="#DB720A"/></linearGradient>
      <linearGradient id="b" x2="0" y2="1"><stop stop-color="#5C9BFF"/><stop offset="1" stop-color="#153A9E"/></linearGradient></defs>
      <circle cx="540" cy="960" r="600" fill="url(#v)"/>
      <path fill="url(#e)" fill-rule="evenodd" d="M0,0H1080V1920H0Z M540,360a600,600 0 1 0 .1,0Z"/>
      <g stroke="#fff" opacity=".07">{rings}</g>
      <circle cx="540" cy="960" r="664" stroke="url(#b)" stroke-width="72"/>
      <circle cx="540" cy="960" r="614" stroke="url(#g)" stroke-width="30"/>
      <circle cx="540" cy="960" r="597" stroke="{DARK}" stroke-width="8"/>
      <g stroke="{PLUM}" stroke-width="8" stroke-linecap="round">
        <path d="M40,960H430M650,960H1040M540,372V580M540,1060V1450"/>
        <path stroke-width="20" d="M-20,960H190M890,960H1100M540,1310V1500"/>{lines}</g>
      <circle cx="540" cy="960" r="11" fill="#FF2036" stroke="#fff" stroke-width="5"/>''')


def turned(angles, inner):
    return "".join(f'<g transform="rotate({angle} 200 200)">{inner}</g>' for angle in angles)


ARMS = 0, 90, 180, 270


def arc():
    """A heat bar to the right of the crosshair."""
    a = math.radians(42)
    x, y = 200 + 158 * math.cos(a), 158 * math.sin(a)
    return f'<path d="M{x},{200 + y} A158,158 0 0 0 {x},{200 - y}" stroke-linecap="round" stroke="%s" stroke-width="%d"/>'


def speed():
    """Lines towards the target, at the edges only."""
    lines = ((-60, 340, 250, 9), (-40, 760, 330, 12), (60, 1980, 560, 18), (420, 1990, 480, 12), (760, 1980, 420, 16),
             (1130, 1720, 420, 14), (1140, 1250, 230, 9), (1130, 130, 260, 10), (620, -60, 300, 9), (200, -50, 330, 11))
    inner = ""
    for x, y, long, wide in lines:
        dx, dy = 830 - x, 760 - y
        u, v = dx / math.hypot(dx, dy), dy / math.hypot(dx, dy)
        inner += f'<path fill="#fff" d="M{x - v * wide},{y + u * wide} L{x + u * long},{y + v * long} L{x + v * wide},{y - u * wide}Z"/>'
    return svg(1080, 1920, inner)


DRAWINGS = {
    "scope": (scope(), 1),
    "speed": (speed(), .5),
    "cross": (svg(400, 400, turned(ARMS, '<rect x="193" y="106" width="14" height="50" rx="7" fill="#fff"/>')), 1),
    "cross_edge": (svg(400, 400, turned(ARMS, f'<rect x="190" y="103" width="20" height="56" rx="10" stroke="{PLUM}" stroke-width="6"/>')
                       + f'<circle cx="200" cy="200" r="11" stroke="{PLUM}" stroke-width="6"/>'), 1),
    "dot": (svg(24, 24, '<circle cx="12" cy="12" r="8" fill="#fff"/>'), 2),
    "hit": (svg(400, 400, turned((45, 135, 225, 315), '<path d="M200,118V146" stroke="#fff" stroke-width="11" stroke-linecap="round"/>')), 1),
    "arc": (svg(400, 400, arc() % ("#fff", 15)), 1),
    "arc_edge": (svg(400, 400, arc() % ("#fff", 34) + arc() % (PLUM, 25)), 1),
}
for name, (drawing, scale) in DRAWINGS.items():
    write(halved(draw(drawing, 2 * scale)), studio.PICTURES / f"range/{name}.png")

for name, recipe, turn in (("rifle", shooting.range_rifle, 66), ("gun", shooting.range_gun, 66), ("bullet", shooting.range_bullet, 66)):
    studio.clear()
    studio.canvas(*((512, 220) if name != "bullet" else (384, 200)))
    thing = studio.pose(recipe(), turn=turn)
    studio.light()
    studio.frame([thing], studio.camera(pitch=16, angle=20))
    studio.shoot(f"range/{name}")
