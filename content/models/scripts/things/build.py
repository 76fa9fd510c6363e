"""Makes the things. blender -b --python build.py -- [name...], all of them without a name."""
import os
import sys
import time

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
sys.dont_write_bytecode = True

import bathroom
import blaster
import boards
import classroom
import clothing
import fishing
import furniture
import horse
import lagoon
import light_uvs
import music
import outdoors
import places
import playground
import presents
import shows
import sports
from thing import MODELS

PROPS = (furniture, bathroom, outdoors, presents, blaster, playground, shows, fishing, sports, boards, music, classroom, clothing)


def main():
    wanted = sys.argv[sys.argv.index("--") + 1:] if "--" in sys.argv else []
    props = [make for part in PROPS for make in part.ALL] + [lagoon.pool, horse.horse]
    for folder, makers in (("props", props), ("places", (*places.ALL, lagoon.lagoon))):
        os.makedirs(os.path.join(MODELS, folder), exist_ok=True)
        for make in makers:
            start = time.time()
            thing = make()
            if wanted and thing.name not in wanted:
                continue
            path = os.path.join(MODELS, folder, thing.name + ".glb")
            triangles = thing.write(path)
            if thing.name in light_uvs.MODELS:
                light_uvs.add_to(path)
            seconds = time.time() - start
            if make is horse.horse:
                horse.write_clips()
            print(f"MADE {thing.name}: {triangles} triangles, {os.path.getsize(path) // 1024} KB, {seconds:.1f} s")


main()
