"""The pictures of cards at a third of their size, as tiles show them: whole collections stay in memory."""
import pathlib
import sys

from pictures.drawing import read, shrunk, write

PICTURES = pathlib.Path(__file__).parent.parent.parent / "assets" / "pictures"

(PICTURES / "tiles").mkdir(exist_ok=True)
for path in sorted((PICTURES / "cards").glob("*.png")):
    if not sys.argv[1:] or path.stem in sys.argv[1:]:
        write(shrunk(read(path), 3), PICTURES / "tiles" / path.name)
