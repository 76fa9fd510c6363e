#!/usr/bin/python3
"""Writes on the pictures that lead somewhere from the hub's first page: banners.py [NAME...]. Needs what photos.py needs."""
import subprocess
import sys
import tempfile

from PIL import Image
from photos import CONTENT, PAGE, WIDE

BANNERS = {  # picture, and words
    "lantern-lake": ("scenes/lantern-night", "Lantern lake", "Boats leave when you do"),
    "rooftop": ("scenes/rooftop", "Rooftop at six", "The sun goes down, the music up"),
    "user-made": ("guide/builder", "Made by people like you", "New rooms, every day"),
}

if __name__ == "__main__":
    for name in sys.argv[1:] or BANNERS:
        picture, title, more = BANNERS[name]
        with tempfile.NamedTemporaryFile(suffix=".png") as file:
            try:
                PAGE.write_text(f"""/Picture: {{picture: {picture}}}
/Scrim: {{fill: scrim, at: bottom, size: [fill, 600]}}
/Words:
  at: bottom-left
  size: fit
  pivot: bottom-left
  margin: wide
  scale: [1.5, 1.5, 1]
  column:
  /Title: {{text: {title}, style: display, colour: on_night, lines: 1}}
  /More: {{text: "{more}", style: heading, colour: on_night, lines: 1}}
""")
                size = f"{WIDE[0]}x{WIDE[1]}"
                subprocess.run([CONTENT.parent / "play", "--shot", PAGE.stem, file.name, size], check=True)
            finally:
                PAGE.unlink(missing_ok=True)
            Image.open(file.name).convert("RGB").save(CONTENT / f"pictures/banners/{name}.webp", quality=85, method=6)
