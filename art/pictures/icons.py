"""Draws art/icons/*.svg into one atlas with an index: assets/pictures/icons.png and icons.json.

The drawings hold only shapes. Shading is a colour's name: url(#lFF5563) is that red lit from above, r… a ball,
c… a column. Things get a white rim and a hard shadow here, and stand in the atlas a second time without, as NAME_plain,
for pale ground. Signs (sign_…) are white, to be tinted; black cuts holes into them.
"""
import json
import pathlib
import re
import subprocess

import numpy

ART = pathlib.Path(__file__).parent.parent
OUT = ART.parent / "assets" / "pictures"
WIDTH, GAP = 2048, 4
THING, SIGN = 1.85, 1.28  # pixels for each of a drawing's 100 units: crisp on a phone 1440 pixels wide
RIM, DROP, SHADOW = 9, 5, (26, 12, 72, 97)
SHADES = {  # how a gradient runs, and its steps: (offset, towards white above 0, towards shade below 0)
    "l": ('linearGradient id="%s" x1=".2" y1="0" x2=".45" y2="1"', ((0, .38), (.4, 0), (1, -1))),
    "r": ('radialGradient id="%s" cx=".36" cy=".24" r=".86"', ((0, .55), (.34, .1), (.72, -.2), (1, -1))),
    "c": ('linearGradient id="%s"', ((0, .2), (.3, .42), (.6, 0), (1, -1))),
}


def shade(color, amount):
    """Lighter towards white; darker towards plum, yellows towards orange, so that nothing turns grey."""
    red, green, blue = color
    dark = (red * .9, green * .74, blue * .68) if red > 225 and blue < 130 < green else (
        red * .75, green * .75 + 2, blue * .75 + 24)
    other = (255,) * 3 if amount > 0 else dark
    return "#%02x%02x%02x" % tuple(round(a + (b - a) * abs(amount)) for a, b in zip(color, other))


def with_gradients(drawing):
    defs = []
    for name in sorted(set(re.findall(r"url\(#([lrc][0-9a-fA-F]{6})\)", drawing))):
        color = [int(name[i:i + 2], 16) for i in (1, 3, 5)]
        head, steps = SHADES[name[0]]
        stops = "".join(f'<stop offset="{at}" stop-color="{shade(color, amount)}"/>' for at, amount in steps)
        defs.append(f"<{head % name}>{stops}</{head.split()[0]}>")
    return drawing.replace(">", "><defs>" + "".join(defs) + "</defs>", 1)


def draw(path, scale, margin=(0, 0, 0, 0)):
    """The picture as bytes (height, width, rgba); the margin, in units: left, top, right, bottom."""
    left, top, right, bottom = margin
    view = f'viewBox="{-left} {-top} {100 + left + right} {100 + top + bottom}"'
    drawing = with_gradients(path.read_text()).replace('viewBox="0 0 100 100"', view, 1)
    width, height = round((100 + left + right) * scale), round((100 + top + bottom) * scale)
    png = subprocess.run(["rsvg-convert", "-w", str(width), "-h", str(height)], input=drawing.encode(),
                         capture_output=True, check=True).stdout
    raw = subprocess.run(["convert", "-", "-depth", "8", "rgba:-"], input=png, capture_output=True, check=True).stdout
    return numpy.frombuffer(raw, numpy.uint8).reshape(height, width, 4).astype(float) / 255


def grown(alpha, radius):
    """A shape made larger by a round brush."""
    height, width = alpha.shape
    solid, result = numpy.pad(alpha > .5, radius), numpy.zeros((height, width), bool)
    for dy in range(-radius, radius + 1):
        reach = int((radius * radius - dy * dy) ** .5)
        row = numpy.cumsum(solid[radius + dy:radius + dy + height], axis=1)
        row = numpy.pad(row, ((0, 0), (1, 0)))
        start = radius - reach
        result |= row[:, start + 2 * reach + 1:][:, :width] > row[:, start:start + width]
    return result.astype(float)


def over(below, above):
    """Lays one picture on another."""
    a, b = above[..., 3:], below[..., 3:]
    alpha = a + b * (1 - a)
    return numpy.concatenate(((above[..., :3] * a + below[..., :3] * b * (1 - a)) / numpy.maximum(alpha, 1e-6), alpha), 2)


def plain(color, alpha):
    return numpy.concatenate([numpy.full((*alpha.shape, 1), c / 255) for c in color[:3]] + [alpha[..., None]], 2)


def halved(picture):
    height, width = (n // 2 * 2 for n in picture.shape[:2])
    color = picture[:height, :width].copy()
    color[..., :3] *= color[..., 3:]
    color = color.reshape(height // 2, 2, width // 2, 2, 4).mean((1, 3))
    color[..., :3] /= numpy.maximum(color[..., 3:], 1e-6)
    return color


def rimmed(path):
    thing = draw(path, 2 * THING, margin=(RIM + 1, RIM + 1, RIM + 1, RIM + DROP + 2))
    rim = grown(thing[..., 3], round(RIM * 2 * THING))
    shadow = numpy.roll(grown(thing[..., 3], round((RIM + .5) * 2 * THING)), round(DROP * 2 * THING), axis=0)
    backing = over(plain(SHADOW, shadow * SHADOW[3] / 255), plain((255, 255, 255), rim))
    return halved(over(backing, thing))


def pack(pictures):
    """Rows of like height, the highest first: the atlas and where everything is."""
    places, x, y, row = {}, GAP, GAP, 0
    for name, picture in sorted(pictures.items(), key=lambda item: (-item[1].shape[0], item[0])):
        height, width = picture.shape[:2]
        if x + width + GAP > WIDTH:
            x, y, row = GAP, y + row + GAP, 0
        places[name], x, row = [x, y, width, height], x + width + GAP, max(row, height)
    atlas = numpy.ones((-(-(y + row + GAP) // 64) * 64, WIDTH, 4))
    atlas[..., 3] = 0  # what is clear is white, so that edges stay bright when drawn smaller
    for name, (x, y, width, height) in places.items():
        atlas[y:y + height, x:x + width] = pictures[name]
    return atlas, dict(sorted(places.items()))


pictures = {}
for path in sorted((ART / "icons").glob("*.svg")):
    if path.stem.startswith("sign_"):
        sign = draw(path, SIGN)
        pictures[path.stem] = plain((255, 255, 255), sign[..., 3] * sign[..., 0])
    else:
        pictures[path.stem], pictures[path.stem + "_plain"] = rimmed(path), halved(draw(path, 2 * THING))
atlas, places = pack(pictures)
height, width = atlas.shape[:2]
subprocess.run(["convert", "-size", f"{width}x{height}", "-depth", "8", "rgba:-", "-define", "png:exclude-chunks=date,time",
                OUT / "icons.png"], input=(atlas * 255 + .5).astype(numpy.uint8).tobytes(), check=True)
lines = ",\n".join(f"  {json.dumps(name)}: {json.dumps(place)}" for name, place in places.items())
(OUT / "icons.json").write_text("{\n" + lines + "\n}\n")
print(f"{len(places)} icons, {width} x {height}")
