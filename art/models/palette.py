"""All colours of all models, in one tiny picture: a column is a colour, a row is a skin."""
import pathlib

import bpy

ASSETS = pathlib.Path(__file__).parent.parent.parent / "assets"

SKINS = ("own", "enemy", "own ruin", "enemy ruin")

PALETTE = {  # name: colour, or (own side, enemy side). Models refer to the order: append only
    "team": ("#2B7BFF", "#F0323C"), "team_dark": ("#1C49B8", "#A81C3E"), "team_light": ("#6FC3FF", "#FF8F73"),
    "glow": ("#8CF4FF", "#FFD072"),
    "ink": "#2C2A4A", "iron": "#59608A", "steel": "#95A3C7", "silver": "#D3DDF0", "white": "#FFFFFF",
    "cream": "#FFEFCF", "sand": "#EBCB94", "leather": "#8C4A35", "wood": "#BF7A42", "bark": "#7B4A35",
    "gold": "#FFC42E", "brass": "#D98427", "orange": "#FF8A2A",
    "skin": "#FFC596", "skin_tan": "#CF8555", "skin_dark": "#8A5038",
    "toxic": "#A5EE2E", "moss": "#4E9A32", "violet": "#7E4FDB", "plum": "#4A2F86", "pink": "#FF70A6", "teal": "#1DB7A4",
    # effects
    "flash": "#FFF8D2", "fire": "#FF9B2B", "smoke": "#6F6688", "dust": "#F6E3BE", "star": "#E9BEFF",
    # arena Brazil
    "grass": "#88BC4A", "grass_light": "#A5D160", "grass_dark": "#5F9A42", "path": "#E9C68C", "path_edge": "#CFA066",
    "pave": "#F3D8AE", "pave_dark": "#E0A980", "bank": "#C9A27C", "bed": "#2C9DB0", "floor": "#4E9440",
    "water": "#2FB9D4", "water_light": "#74DDE4", "water_deep": "#229FC6", "foam": "#F2FFFB",
    "rock": "#B3A2A8", "rock_dark": "#83748A",
    "leaf": "#35964A", "leaf_light": "#6DB941", "leaf_dark": "#1E735C", "blossom": "#FFD23A",
    # treasure and the floating island; an arena has colours of its own in their place
    "glow_deep": ("#38C6F4", "#FFA83C"), "sun": "#FFE24A", "berry": "#DB3F7C", "rose": "#FFA9CB", "lilac": "#A98CF0",
    "lawn": "#7FD03C", "lawn_light": "#9ADF4E", "sky": "#45B4F7", "cloud": "#FFFFFF",
    "azure": "#2B7BFF", "azure_deep": "#1C49B8",
    # the shooting range's targets
    "straw": "#F2CE62", "straw_dark": "#D6A63E",
}
SHINE = {"glow": .8, "toxic": .35, "flash": 1, "fire": .85, "star": .7, "smoke": .25, "dust": .3, "foam": .2,
         "glow_deep": .6, "sun": .45, "cloud": .45}
COLUMNS, TREASURE = 64, "glow_deep"

ISLANDS = {  # its models have the colours of all; these take the place of some
    "tokyo": {
        "lawn": "#5CC09A", "lawn_light": "#84DDB2", "leaf": "#FF9CCB", "leaf_dark": "#E873B2", "bark": "#6B4468",
        "wood": "#A8678A", "sand": "#D09AB4", "water": "#4A6BE0", "water_light": "#F08AC8", "lilac": "#8E7FB8",
        "violet": "#5A5FA8", "plum": "#393C78", "cloud": "#FFD9EE",
    },
    "dungeon": {
        "lawn": "#9A8CAE", "lawn_light": "#B3A4C4", "leaf": "#3FC9A8", "leaf_dark": "#1F8F80", "bark": "#54486C",
        "wood": "#75678A", "sand": "#A0806E", "water": "#FF7420", "water_light": "#FFB436", "foam": "#FFE27A",
        "lilac": "#75678A", "violet": "#54486C", "plum": "#3A304E", "cloud": "#E6C2B8", "pink": "#FFB23A",
    },
    "courtyard": {
        "lawn": "#8BD663", "lawn_light": "#B4EE8A", "leaf": "#67BC4E", "leaf_dark": "#2A7A50", "bark": "#DCCBD2",
        "wood": "#F0BE4A", "sand": "#FBF1E0", "water": "#48CCDA", "water_light": "#A4F2F0", "lilac": "#FFF3E0",
        "violet": "#E6D6C4", "plum": "#B98AFF", "pink": "#FF5F9A",
    },
}
worn = dict(PALETTE)  # by what is made now


def repaint(colors=None):
    """Lets a place have colours of its own: others for known names, or new names. None brings back those of all.

    Two more digits tell how much a colour shines by itself.
    """
    names = list(PALETTE)
    worn.clear()
    worn.update(PALETTE if colors is None else {n: PALETTE[n] for n in names[:names.index(TREASURE)]} | colors)
    assert len(worn) <= COLUMNS, f"{len(worn)} colours"


def place_of(color, skin=0):
    """The texture coordinate of a colour."""
    return (list(worn).index(color) + .5) / COLUMNS, (skin + .5) / len(SKINS)


def palette_image():
    """One column per colour, one row per skin, own side lowest; alpha below 1: the colour shines by itself."""
    if "palette" in bpy.data.images:
        return bpy.data.images["palette"]
    image = bpy.data.images.new("palette", COLUMNS, len(SKINS), alpha=True)
    image.alpha_mode = "CHANNEL_PACKED"
    pixels = []
    for row, skin in enumerate(SKINS):
        for name, value in [*worn.items(), *[("unused", "#000000")] * (COLUMNS - len(worn))]:
            value = value if isinstance(value, str) else value[row % 2]
            rgb = [int(value[i:i + 2], 16) / 255 for i in (1, 3, 5)]
            shine = int(value[7:], 16) / 255 if value[7:] else SHINE.get(name, 0)
            if "ruin" in skin:
                rgb, shine = [.2 * c + .25 * sum(rgb) / 3 + .08 for c in rgb], 0
            pixels += [*rgb, 1 - shine]
    image.pixels = pixels
    image.pack()
    return image


def write_palette():
    """The palette as a picture of its own, for those who draw; and the island's, as it looks in each arena."""
    save_palette("palette")
    for place, colors in ISLANDS.items():
        repaint()
        worn.update(colors)
        save_palette(f"palette_{place}")
    repaint()


def save_palette(name):
    if "palette" in bpy.data.images:
        bpy.data.images.remove(bpy.data.images["palette"])
    palette_image().save(filepath=f"{ASSETS}/models/{name}.png")
