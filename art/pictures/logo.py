"""The lettering: sun yellow, outlined in ink and white, the light that fell as the dot of its i."""
import pathlib

import numpy

from pictures.drawing import grown, halved, lettered, over, plain, write

ASSETS = pathlib.Path(__file__).parent.parent.parent / "assets"
INK, SHADOW = (42, 26, 94), (26, 12, 72)
LETTERS = [  # text, where it starts, how far it dances off the line, turn in degrees
    ("B", 40, 4, -5), ("r", 168, -2, -3), ("\u0131", 246, -6, 0), ("g", 304, -8, -2), ("h", 418, -9, 1),
    ("t", 530, -8, 2), ("f", 606, -6, 3), ("a", 680, -3, 3), ("l", 790, 1, 4), ("l", 844, 6, 6)]
SIZE, BASE = 200, 214

letters = "".join(f'<text x="{x}" y="{BASE + drop}" transform="rotate({turn} {x + 50} {BASE})">{text}</text>'
                  for text, x, drop, turn in LETTERS)
LOGO = f"""<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 914 270">
  <defs><linearGradient id="sun" gradientUnits="userSpaceOnUse" x1="0" y1="70" x2="0" y2="240">
    <stop offset="0" stop-color="#FFF27A"/><stop offset=".5" stop-color="#FFD93B"/>
    <stop offset="1" stop-color="#FF9E1B"/>
  </linearGradient></defs>
  <g font-family="Baloo 2" font-weight="800" font-size="{SIZE}" fill="url(#sun)">{letters}</g>
  <g transform="translate(274 66) scale(.94)" stroke-linejoin="round">
    <path d="M0 -62 L30 -8 L0 38 L-30 -8Z" fill="#3FCBFF" stroke="#3FCBFF" stroke-width="4"/>
    <path d="M0 -62 L-30 -8 L0 2Z" fill="#F2FDFF"/><path d="M0 -62 L30 -8 L0 2Z" fill="#9BEBFF"/>
    <path d="M0 38 L30 -8 L0 2Z" fill="#1C9BEA"/>
  </g>
</svg>"""


def lettering(scale=4):
    """Drawn twice as large as it is kept."""
    face = lettered(LOGO, scale, margin=(24, 34, 44, 36))
    alpha = face[..., 3]
    # a lit upper edge: what the letters, moved down a little, do not cover
    edge = alpha * (1 - numpy.roll(alpha, 4 * scale, axis=0)) * .75
    face = over(face, plain((255, 255, 255), edge))
    ink = 1 - grown(1 - grown(alpha, 28 * scale), 17 * scale)  # too far and back: small holes close
    rim = grown(ink, 8 * scale)
    deep = numpy.maximum(ink, numpy.roll(ink, 6 * scale, axis=0))  # letters with a side
    rim = numpy.maximum(rim, numpy.roll(rim, 6 * scale, axis=0))
    layers = plain(SHADOW, numpy.roll(rim, 9 * scale, axis=0) * .4)
    for layer in (plain((255, 255, 255), rim), plain(INK, deep), face):
        layers = over(layers, layer)
    return halved(layers)


if __name__ == "__main__":
    write(lettering(), ASSETS / "pictures" / "logo.png")
