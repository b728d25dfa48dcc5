"""What the registry shows of each wallet program: a letter in a burst of light, in three sizes. Their makers' marks are theirs."""
import math
import pathlib
import subprocess

from pictures.drawing import lettered, write

LOGOS = pathlib.Path(__file__).parent.parent.parent / "assets" / "data" / "chain" / "logos"
SIZES = {"sm": 64, "md": 128, "lg": 320}
WALLETS = {  # the letter, the colour above and below
    "metamask": ("M", "#FFC247", "#F0791A"), "rainbow": ("R", "#FF7FAE", "#D92E6C"), "trust": ("T", "#6FB8FF", "#2F6FE8"),
    "exodus": ("E", "#C083FF", "#7A3BDB"), "ledger": ("L", "#B4C2E4", "#5F74AC"), "safe": ("S", "#7BE57E", "#21994A"),
}


def far(angle):
    return f"{50 + 90 * math.sin(angle):.1f} {64 - 90 * math.cos(angle):.1f}"


RAYS = "".join(f'<path d="M50 64 L{far(a)} L{far(a + .2)}Z"/>' for a in (i * math.tau / 16 for i in range(16)))
LOGO = """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100">
  <defs><linearGradient id="face" x1="0" y1="0" x2="0" y2="1">
    <stop offset="0" stop-color="{top}"/><stop offset="1" stop-color="{bottom}"/>
  </linearGradient></defs>
  <rect width="100" height="100" fill="url(#face)"/><g fill="#FFFFFF" opacity=".16">{rays}</g>
  <g font-family="Baloo 2" font-weight="800" font-size="72" text-anchor="middle">
    <text x="50" y="79" fill="#1A0C48" opacity=".35">{letter}</text><text x="50" y="74" fill="#FFFFFF">{letter}</text>
  </g>
</svg>"""

if __name__ == "__main__":
    for wallet, (letter, top, bottom) in WALLETS.items():
        for size, pixels in SIZES.items():
            file = LOGOS / size / f"{wallet}.jpeg"
            file.parent.mkdir(parents=True, exist_ok=True)
            picture = file.with_suffix(".png")
            write(lettered(LOGO.format(letter=letter, top=top, bottom=bottom, rays=RAYS), pixels / 100), picture)
            subprocess.run(["convert", picture, "-strip", "-quality", "90", file], check=True)
            picture.unlink()
