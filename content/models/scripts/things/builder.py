"""The table on which people build things from shapes, and the handles by which they move, turn and scale them: nodes `X`,
`Y`, `Z` and `All`, 1 m large."""
import numpy as np

from forms import Form, ball, box, join, lathe, ring, unit, upright
from furniture import CORAL
from grounds import Lamp, Site, round_plate
from thing import SCALE, Thing

# x runs to the left in a model.
AXES = {"X": ((-1, 0, 0), 0xFF5A5F), "Y": ((0, 1, 0), 0x2FB57C), "Z": ((0, 0, 1), 0x3D7BF2)}


class Bright(Lamp):
    """Its colour is strong on all sides."""

    def write(self, file):
        number = super().write(file)
        surface = file.json["materials"][number]["pbrMetallicRoughness"]
        surface["baseColorFactor"] = [*np.round(self.colour * (1 - self.share), 5).tolist(), 1]
        return number


class Handle(Thing):
    """Its shape is given in metres."""

    def __init__(self, name):
        super().__init__(name, floor=False)

    def part(self, name, form, colour):
        self.surface(name, form.moved(scale=1 / SCALE), Bright("handle_" + name.lower(), colour, 0.7, 1))

    def along(self, end):
        """A line in each direction, with something at its end."""
        line = lathe([(0, 0.1), (0.035, 0.1), (0.035, 0.86), (0, 0.86)], 16, 0)
        for name, (way, colour) in AXES.items():
            self.part(name, join([line, end]).moved(turned=upright(way)), colour)


def move():
    t = Handle("handle_move")
    t.along(lathe([(0, 0.82), (0.12, 0.82, 0.03), (0.012, 1.12, 0.012), (0, 1.12)], 24, 3))
    t.part("All", ball((0.085,) * 3, 6), 0xFFFFFF)
    return t


def rotate():
    t = Handle("handle_rotate")
    for name, (way, colour) in AXES.items():
        t.part(name, ring(1, 0.035, 72, 10).moved(turned=upright(way)), colour)
    return t


def dashed_box():
    """1 m large, to be scaled to what belongs there."""
    t = Handle("dashed_box")
    dash, thick = .07, .03
    dashes = []
    for axis in range(3):
        half = [thick] * 3
        half[axis] = dash
        for a, b in ((-.5, -.5), (-.5, .5), (.5, -.5), (.5, .5)):
            for way in np.linspace(-.5 + dash, .5 - dash, 5):
                at = [a, b]
                at.insert(axis, way)
                dashes.append(box(half, 0, 0).moved(at))
    t.part("All", join(dashes), CORAL)
    return t


def scale():
    t = Handle("handle_scale")
    t.along(box((0.095,) * 3, 0.03, 2).moved((0, 0.95, 0)))
    t.part("All", box((0.095,) * 3, 0.03, 2), 0xFFFFFF)
    return t


def strip(a, b, wide, high):
    """A line on the floor."""
    a, b = np.array(a, float), np.array(b, float)
    aside = unit(np.array([b[1] - a[1], a[0] - b[0]])) * wide / 2
    corners = np.stack([a - aside, a + aside, b + aside, b - aside])
    return Form(np.insert(corners, 1, high, 1), np.tile((0, 1.0, 0), (4, 1)), [(0, 1, 2), (0, 2, 3)])


def table():
    """One square is a metre."""
    t = Site("building_table", floor=False)
    radius = 3.5
    t.add(lathe([(0, -0.26), (radius - 0.4, -0.26, 0.1), (radius, -0.07, 0.05), (radius, 0.02, 0.02), (radius - 0.055, 0.02, 0.01), (radius - 0.055, -0.05)], 96, 2), CORAL, "soft", bare=True)
    t.add(round_plate(radius - 0.05, sides=96), 0xF6F7FF, "soft", bare=True)
    for i in range(-3, 4):
        far = np.sqrt((radius - 0.06) ** 2 - i * i)
        for line in (((i, -far), (i, far)), ((-far, i), (far, i))):
            t.add(strip(*line, 0.024, 0.004), 0xC9D0EE, "soft", bare=True)
    return t


ALL = (move, rotate, scale, dashed_box, table)
