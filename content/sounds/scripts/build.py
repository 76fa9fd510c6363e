"""Makes all sounds, or those whose names hold one of the words given."""
import sys
from effects import EFFECTS
from recording import Recording
from songs import SONGS
from studio import save


def wanted(name):
    return not sys.argv[1:] or any(word in name for word in sys.argv[1:])


for name, (make, loud) in EFFECTS.items():
    if wanted(name):
        save(name, make(), loud, 4 if name.endswith(".ogg") else 128)
for song in SONGS:
    if wanted(song.name):
        Recording(song).save()
