"""Makes the clips of people with a pet.
blender -b --python gatherings.py -- [name...], all of them without a name."""
import os
import sys

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.insert(0, HERE)
sys.dont_write_bytecode = True

import clips
import lying
import petting

PARTS = (petting,)
clips.solve = lying.solve
clips.MOVES = {name: move for part in PARTS for name, move in part.MOVES.items()}
clips.LOOPS = {name for part in PARTS for name in part.LOOPS}

wanted = sys.argv[sys.argv.index("--") + 1 :] if "--" in sys.argv else []
for name in wanted or clips.MOVES:
    clips.write(name, os.path.join(HERE, "..", "clips"))
