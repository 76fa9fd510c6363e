"""What games and music ask for, for clips.py."""
import hopping
import losing
import playing
import racing
import seeking

PARTS = (seeking, racing, playing, losing, hopping)
MOVES = {name: move for part in PARTS for name, move in part.MOVES.items()}
LOOPS = {name for part in PARTS for name in part.LOOPS}
