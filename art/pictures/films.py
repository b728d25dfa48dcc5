"""What cards do in battle, for their own pages: the bench plays them, here they become atlases of 29 pictures."""
import json
import os
import subprocess
import sys

WIDTH, HEIGHT, COLUMNS, PICTURES = 320, 336, 6, 29
TARGET, DRAFT = "assets/pictures/films", ".build/art/film.png"


def main(wanted):
    os.makedirs(TARGET, exist_ok=True)
    os.makedirs(os.path.dirname(DRAFT), exist_ok=True)
    known = subprocess.run(["./workbench", "film"], check=True, capture_output=True, text=True).stdout
    places = {f"{i + 1:04}": [i % COLUMNS * WIDTH, i // COLUMNS * HEIGHT, WIDTH, HEIGHT] for i in range(PICTURES)}
    for card, atlas in (line.split() for line in known.splitlines()):
        if wanted and card not in wanted:
            continue
        subprocess.run(["./workbench", "film", card, DRAFT], check=True, stdout=subprocess.DEVNULL)
        subprocess.run(["convert", DRAFT, "-filter", "Lanczos", "-resize", "50%", "-sampling-factor", "4:4:4", "-quality", "86",
                        f"{TARGET}/{atlas}.jpg"], check=True)
        with open(f"{TARGET}/{atlas}.json", "w") as table:
            json.dump(places, table)
        print(f"{card}: {os.path.getsize(f'{TARGET}/{atlas}.jpg') // 1000} KB", flush=True)


main(sys.argv[1:])
