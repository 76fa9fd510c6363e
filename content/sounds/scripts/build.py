"""Makes all sounds, or those whose names hold one of the words given."""
import sys
from concurrent.futures import ProcessPoolExecutor
from effects import EFFECTS
from recording import Recording
from songs import SONGS
from studio import save


def wanted(name):
    return not sys.argv[1:] or any(word in name for word in sys.argv[1:])


def record(song):
    Recording(song).save()


if __name__ == "__main__":
    for name, (make, loud) in EFFECTS.items():
        if wanted(name):
            save(name, make(), loud, 4 if name.endswith(".ogg") else 128)
    with ProcessPoolExecutor() as pool:
        list(pool.map(record, [song for song in SONGS if wanted(song.name)]))
