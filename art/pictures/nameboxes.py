"""The plates behind cards' names, one for each rarity, in the colours of the table that the game reads."""
import json
import pathlib

from pictures.drawing import draw, halved, write

ASSETS = pathlib.Path(__file__).parent.parent.parent / "assets"

PLATE = """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 360 96">
  <defs><linearGradient id="face" x1="0" y1="0" x2="0" y2="1">
    <stop offset="0" stop-color="{heroInfoParticleColor}"/><stop offset=".5" stop-color="{cardClickMenuColor}"/>
    <stop offset="1" stop-color="{heroInfoBGColor}"/>
  </linearGradient></defs>
  <path d="M26 6 H334 L354 48 L334 90 H26 L6 48Z" fill="url(#face)" stroke="#FFFFFF" stroke-width="8" stroke-linejoin="round"/>
  <path d="M34 17 H326 L334 34 H26Z" fill="#FFFFFF" opacity=".28"/>
</svg>"""

if __name__ == "__main__":
    for rarity in json.loads((ASSETS / "data/settings/RarityGraphicsDatabase.json").read_text())["RarityGraphicData"]:
        write(halved(draw(PLATE.format(**rarity), 2)), ASSETS / "pictures" / "rarities" / f"{rarity['Name'].lower()}.png")
