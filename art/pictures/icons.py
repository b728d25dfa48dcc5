"""Draws art/icons/*.svg into one atlas with an index: assets/pictures/icons.png and icons.json.

The drawings hold only shapes. Shading is a colour's name: url(#lFF5563) is that red lit from above, r… a ball,
c… a column. Things get a white rim and a hard shadow here, and stand in the atlas a second time without, for pale
ground, as NAME_plain. Signs (sign_…) are white, to be tinted; black cuts holes into them.
"""
import json
import pathlib

import numpy

from pictures.drawing import draw, grown, halved, over, plain, write

ART = pathlib.Path(__file__).parent.parent
OUT = ART.parent / "assets" / "pictures"
WIDTH, GAP = 2048, 4
THING, SIGN = 1.85, 1.28  # pixels for each of a drawing's 100 units: crisp on a phone 1440 pixels wide
RIM, DROP, SHADOW = 9, 5, (26, 12, 72, 97)


def rimmed(drawing):
    thing = draw(drawing, 2 * THING, margin=(RIM + 1, RIM + 1, RIM + 1, RIM + DROP + 2))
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
        sign = draw(path.read_text(), SIGN)
        pictures[path.stem] = plain((255, 255, 255), sign[..., 3] * sign[..., 0])
    else:
        pictures[path.stem] = rimmed(path.read_text())
        pictures[path.stem + "_plain"] = halved(draw(path.read_text(), 2 * THING))
atlas, places = pack(pictures)
write(atlas, OUT / "icons.png")
lines = ",\n".join(f"  {json.dumps(name)}: {json.dumps(place)}" for name, place in places.items())
(OUT / "icons.json").write_text("{\n" + lines + "\n}\n")
print(f"{len(places)} icons, {atlas.shape[1]} x {atlas.shape[0]}")
