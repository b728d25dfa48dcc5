"""Sets figures before their skies: the splash screen and the app's icon."""
import math
import pathlib
import random

from pictures.drawing import draw, over, read, write

ROOT = pathlib.Path(__file__).parent.parent.parent
PICTURES, RENDERED = ROOT / "assets" / "pictures", ROOT / ".build" / "art"
SVG = '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {} {}"><defs>{}</defs>{}</svg>'


def gradient(name, *steps, radial=False):
    """Steps are (offset, colour, opacity); from top to bottom, or from the middle outwards."""
    stops = "".join(f'<stop offset="{at}" stop-color="{color}" stop-opacity="{opacity}"/>'
                    for at, color, opacity in steps)
    kind, run = ("radialGradient", "") if radial else ("linearGradient", 'x1="0" y1="0" x2="0" y2="1"')
    return f'<{kind} id="{name}" {run}>{stops}</{kind}>'


def rays(x, y, reach, count, fill, seed=1):
    """Wedges of light around a point, of uneven width."""
    dice, paths = random.Random(seed), ""
    for i in range(count):
        middle, half = math.tau * (i + dice.uniform(-.15, .15)) / count, math.pi / count * dice.uniform(.4, .62)
        ends = [(x + math.sin(a) * reach, y - math.cos(a) * reach) for a in (middle - half, middle + half)]
        paths += f'M{x} {y} L{ends[0][0]:.0f} {ends[0][1]:.0f} L{ends[1][0]:.0f} {ends[1][1]:.0f}Z '
    return f'<path d="{paths}" fill="{fill}"/>'


def falling(x, y, size, length, lean=18):
    """A shard of light with its tail, falling to the left."""
    return f"""<g transform="translate({x} {y}) rotate({lean}) scale({size})">
      <path d="M-9 0 L0 {-length} L9 0Z" fill="url(#tail)"/>
      <path d="M0 -34 L17 -4 L0 30 L-17 -4Z" fill="#FFD34A"/><path d="M0 -34 L-17 -4 L0 4Z" fill="#FFF6C4"/>
      <path d="M0 30 L17 -4 L0 4Z" fill="#FF9F2E"/></g>"""


def cloud(x, y, size, opacity):
    balls = ((-150, 10, 60), (-80, -24, 84), (20, -44, 108), (118, -12, 80), (180, 16, 52))
    circles = "".join(f'<circle cx="{a}" cy="{b}" r="{r}"/>' for a, b, r in balls)
    return (f'<g transform="translate({x} {y}) scale({size})" fill="#fff" opacity="{opacity}">{circles}'
            '<rect x="-208" y="10" width="440" height="60" rx="30"/></g>')


def splash():
    width, height, light = 1440, 2560, (720, 760)
    paints = (gradient("sky", (0, "#2A2FB8", 1), (.22, "#3F6BF0", 1), (.42, "#7CC4FF", 1), (.55, "#FFE9B8", 1)) +
              gradient("tail", (0, "#FFF3B0", 0), (1, "#FFE98A", .85)) +
              gradient("ray", (0, "#fff", .34), (.5, "#fff", .12), (1, "#fff", 0), radial=True) +
              gradient("glow", (0, "#fff", .95), (.18, "#FFF7CF", .7), (.5, "#FFE9A0", .25), (1, "#FFE9A0", 0),
                       radial=True) +
              gradient("floor", (0, "#0B4A3C", 0), (1, "#0B4A3C", .6)))
    back = f'<rect width="{width}" height="{height}" fill="url(#sky)"/>'
    back += f'<mask id="m"><circle cx="{light[0]}" cy="{light[1]}" r="1500" fill="url(#ray)"/></mask>'
    back += f'<g mask="url(#m)">{rays(*light, 2200, 17, "#fff")}</g>'
    back += f'<circle cx="{light[0]}" cy="{light[1]}" r="620" fill="url(#glow)"/>'
    back += "".join(cloud(*spot) for spot in ((170, 930, 1.2, .85), (1290, 900, 1.3, .85)))
    back += "".join(falling(*shard) for shard in (
        (170, 300, 1.3, 420), (1230, 250, 1.7, 560), (980, 120, .8, 300), (430, 150, .9, 330), (90, 640, .8, 280),
        (1350, 640, 1, 380), (610, 330, .55, 240), (1085, 470, .6, 240), (330, 560, .5, 200)))
    front = f'<circle cx="{light[0]}" cy="{light[1]}" r="420" fill="url(#glow)" opacity=".5"/>'
    front += f'<rect y="{height - 460}" width="{width}" height="460" fill="url(#floor)"/>'
    figures = read(RENDERED / "splash_figures.png")
    scale = figures.shape[1] / width
    picture = draw(SVG.format(width, height, paints, back), scale)
    for layer in (figures, draw(SVG.format(width, height, paints, front), scale)):
        picture = over(picture, layer)
    write(picture, PICTURES / "splash.jpg", "-alpha", "off", "-sigmoidal-contrast", "2.4x52%", "-modulate", "100,112",
          "-quality", "90")


def app_icon():
    paints = (gradient("sun", (0, "#FFF3A0", 1), (.45, "#FFD23A", 1), (1, "#FF8A1E", 1), radial=True) +
              gradient("edge", (0, "#fff", .5), (.2, "#fff", 0), (.8, "#B84A00", 0), (1, "#B84A00", .35)))
    back = f'<rect width="1024" height="1024" fill="url(#sun)"/>{rays(512, 560, 900, 14, "#ffffff55", 3)}'
    figure = read(RENDERED / "app_icon_figure.png")
    scale = figure.shape[1] / 1024
    front = '<rect width="1024" height="1024" fill="url(#edge)"/>'
    picture = over(draw(SVG.format(1024, 1024, paints, back), scale), figure)
    picture = over(picture, draw(SVG.format(1024, 1024, paints, front), scale))
    shape = draw(SVG.format(1024, 1024, "", '<rect x="8" y="8" width="1008" height="1008" rx="232"/>'), scale)[..., 3]
    picture[..., 3] = shape
    write(picture, PICTURES / "app_icon.png", "-resize", "512x512")
    write(picture, ROOT / "src/Brightfall/Packaging/icon.ico", "-resize", "256x256", "-define", "icon:auto-resize=256,64,48,32,16")


splash()
app_icon()
