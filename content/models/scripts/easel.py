"""At a board: who draws stands at its side, half turned to those who look on, and paints with the right hand."""
import numpy as np
from moves import breathe
from pose import Arm, Pose
from reaching import LEFT, RIGHT, reach

sin, cos, pi = np.sin, np.cos, np.pi


def draw(t):
    """Long strokes and small ones, the head to one side; now and then a look at who watches."""
    p = breathe(Pose(), t, 3)
    a = 2 * pi * t / 6
    looks_up = max(0.0, sin(a)) ** 4
    at = np.array((-0.40, 1.02, 0.24)) + [0.05 * sin(2 * a), 0.10 * sin(3 * a), 0.03 * cos(2 * a)]
    p.hips += [-0.02, -0.004, 0]
    p.back += [2, -7 + 2 * sin(2 * a), -3]
    p.head += [2 - 5 * looks_up, -22 * (1 - looks_up), 8 * (1 - looks_up) - 5 * looks_up]
    reach(p, RIGHT, at, Arm(58, 40, 34), curl=62, wrist=8 * sin(3 * a))
    return reach(p, LEFT, (0.20, 0.66, 0.06), Arm(34, -12, 70, -30), curl=40)  # on the hip


MOVES = {"draw": (draw, 180, 2)}
LOOPS = set(MOVES)
