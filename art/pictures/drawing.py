"""Draws vector pictures and lays them on each other. A picture is an array: height, width, rgba from 0 to 1."""
import os
import pathlib
import re
import subprocess
import tempfile

import numpy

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


def draw(drawing, scale, margin=(0, 0, 0, 0), **environment):
    """Draws a vector picture, `scale` pixels a unit, with a margin in units: left, top, right, bottom."""
    left, top, right, bottom = margin
    width, height = [float(n) for n in re.search(r'viewBox="0 0 ([\d.]+) ([\d.]+)"', drawing).groups()]
    view = f'viewBox="{-left} {-top} {width + left + right} {height + top + bottom}"'
    drawing = re.sub(r'viewBox="[^"]+"', view, with_gradients(drawing), 1)
    size = round((width + left + right) * scale), round((height + top + bottom) * scale)
    png = subprocess.run(["rsvg-convert", "-w", str(size[0]), "-h", str(size[1])], input=drawing.encode(),
                         env=os.environ | environment, capture_output=True, check=True).stdout
    return decoded(png, *size)


def lettered(drawing, scale, margin=(0, 0, 0, 0)):
    """Draws it with the game's own fonts."""
    fonts = pathlib.Path(__file__).parent.parent.parent / "assets" / "fonts"
    with tempfile.TemporaryDirectory() as folder:
        config = pathlib.Path(folder) / "fonts.conf"
        config.write_text(f"<fontconfig><dir>{fonts}</dir><cachedir>{folder}</cachedir></fontconfig>")
        return draw(drawing, scale, margin, FONTCONFIG_FILE=str(config))


def read(path):
    size = subprocess.run(["identify", "-format", "%w %h", path], capture_output=True, check=True, text=True).stdout
    return decoded(path.read_bytes(), *[int(n) for n in size.split()])


def decoded(file, width, height):
    raw = subprocess.run(["convert", "-", "-depth", "8", "rgba:-"], input=file, capture_output=True, check=True).stdout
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
    color = (above[..., :3] * a + below[..., :3] * b * (1 - a)) / numpy.maximum(alpha, 1e-6)
    return numpy.concatenate((color, alpha), 2)


def plain(color, alpha):
    return numpy.concatenate([numpy.full((*alpha.shape, 1), c / 255) for c in color[:3]] + [alpha[..., None]], 2)


def halved(picture):
    return shrunk(picture, 2)


def shrunk(picture, times):
    """Every pixel the mean of `times` × `times`."""
    height, width = (n // times for n in picture.shape[:2])
    color = picture[:height * times, :width * times].copy()
    color[..., :3] *= color[..., 3:]
    color = color.reshape(height, times, width, times, 4).mean((1, 3))
    color[..., :3] /= numpy.maximum(color[..., 3:], 1e-6)
    return color


def write(picture, path, *options):
    """As .png or .jpg, whatever the name says."""
    height, width = picture.shape[:2]
    pixels = (numpy.clip(picture, 0, 1) * 255 + .5).astype(numpy.uint8).tobytes()
    subprocess.run(["convert", "-size", f"{width}x{height}", "-depth", "8", "rgba:-", *options, "-strip",
                    "-define", "png:exclude-chunks=date,time", str(path)], input=pixels, check=True)
