#!/usr/bin/python3
"""Makes the walks that players who aren't people take through the starship, content/zip/spacewolf. Each begins beside
the table in the hall, looks in at some places, and ends where it began."""
import heapq
import math
import pathlib
import random
import struct
import zipfile

FOLDER = pathlib.Path(__file__).resolve().parent.parent / "spacewolf"
NAMES = [f"l{i}" for i in range(1, 6)] + [str(i) for i in range(1, 31) if i != 20]  # the first ones are long
OFTEN = 10  # places a second
PACE = 2.6  # metres a second
TURN = 30  # degrees from one place to the next
ASIDE = 0.35  # metres that each walk keeps from the others, at most
DOWN, UP = 0.8, 4.95  # the floors
TABLE = (0.1, DOWN, 9.18)

# Places of the room star-ship, as x and z.
BELOW = {
    "hall_west": (-10, 9.18), "garden_door": (-16.45, 9.18), "garden": (-21.5, 9.18), "girl": (-25.2, 9.0),
    "roses": (-21.4, 5.5), "tulips": (-21.4, 12.9), "garden_turn": (-26.3, 11.8), "garden_end": (-29.8, 12.5),
    "hall_east": (11, 9.18), "engine_door": (16.65, 9.18), "engine": (18.5, 9.18), "charger": (19.7, 4.5),
    "engine_back": (26.1, 5), "batteries": (29.7, 5.5), "engine_end": (29.6, 11.9), "engine_front": (26.1, 13.1),
    "console": (23.1, 13.9),
    "galley_door": (0.1, 21.93), "galley": (0.1, 23.2), "counter_turn": (4.3, 23.6), "cocoa": (4.8, 26.4),
    "galley_end": (2.7, 29.3), "galley_turn": (-5.3, 24), "galley_vent": (-5.1, 28.6),
    "bridge": (0.1, 0.5), "pods": (-12.3, 0.5), "sofas": (6.2, 7.2),
    "stairs_east": (8.75, 1.33), "step_east": (9.6, 0.63), "stairs_west": (-8.55, 17.03), "step_west": (-9.4, 17.73),
}  # fmt: skip
ABOVE = {
    "top_east": (14.3, 1.23), "balcony_east": (14.3, 9.18), "class_door": (16.65, 9.18), "class": (18.2, 9.18),
    "class_aisle": (18.2, 5.6), "teacher": (22.1, 5.4), "class_corner": (26.2, 5.6), "rocket": (26.1, 12.4),
    "class_back": (18.2, 12.6), "gift": (14.3, 15.9), "crossing": (0.1, 15.9), "corner_west": (-14.1, 15.9),
    "top_west": (-14.1, 17.13), "balcony_west": (-14.1, 9.18), "cabin_door": (-16.45, 9.18), "cabins": (-18.5, 9.18),
    "beds": (-21.8, 6.4), "star": (-24.9, 11.5),
}  # fmt: skip
LANDINGS = {
    "turn_east": (13.1, -2.27), "rise_east": (14.3, -1.9), "foot_east": (14.3, -0.92),
    "turn_west": (-12.9, 20.63), "rise_west": (-14.1, 20.26), "foot_west": (-14.1, 19.28),
}  # fmt: skip
# Who goes there has something to do there.
GOALS = (
    "girl roses tulips garden_end charger batteries console cocoa galley_end galley_vent bridge pods sofas "
    "teacher rocket gift crossing beds star"
).split()
# Straight ways, free of furniture. round0 to round11 are beside the table, round0 towards the galley.
WAYS = """
round9 hall_west garden_door garden girl garden_turn garden_end
roses garden tulips
round3 hall_east engine_door engine charger engine_back batteries engine_end engine_front console engine
round0 galley_door galley counter_turn cocoa galley_end
galley galley_turn galley_vent
round6 bridge pods
round3 sofas
round6 stairs_east step_east turn_east rise_east foot_east top_east balcony_east class_door class class_aisle teacher class_corner
class_corner rocket class_back class
balcony_east gift crossing corner_west balcony_west cabin_door cabins beds
cabins star
round0 stairs_west step_west turn_west rise_west foot_west top_west corner_west
"""


def beside_table(i):
    angle = math.radians(30 * i)
    return TABLE[0] + 4.7 * math.sin(angle), TABLE[2] + 4.7 * math.cos(angle)


POINTS = {
    name: (x, y, z)
    for y, places in (
        (DOWN, BELOW),
        (UP, ABOVE),
        (DOWN + 2.6, LANDINGS),
        (DOWN, {f"round{i}": beside_table(i) for i in range(12)}),
    )
    for name, (x, z) in places.items()
}
NEXT = {name: set() for name in POINTS}
for line in [way.split() for way in WAYS.strip().splitlines()] + [[f"round{i % 12}" for i in range(13)]]:
    for a, b in zip(line, line[1:]):
        NEXT[a].add(b)
        NEXT[b].add(a)


def way(start, end):
    """The shortest one, without its start."""
    queue, done = [(0, start, [])], set()
    while queue:
        length, here, names = heapq.heappop(queue)
        if here == end:
            return names
        if here not in done:
            done.add(here)
            for there in sorted(NEXT[here] - done):
                heapq.heappush(queue, (length + math.dist(POINTS[here], POINTS[there]), there, names + [there]))
    raise ValueError(f"no way leads from {start} to {end}")


def own_points(chance):
    """Those of one walk, so that people who meet don't stand in one another. Stairs are narrow."""
    return {
        name: point
        if name.startswith(("stairs", "step", "turn_", "rise", "foot", "top"))
        else (point[0] + chance.uniform(-ASIDE, ASIDE), point[1], point[2] + chance.uniform(-ASIDE, ASIDE))
        for name, point in POINTS.items()
    }


def walk(chance, start, goals):
    """Each place with the way one looks there, and what the avatar does."""
    points = own_points(chance)
    here, yaw, places = points[start], 0, []
    for goal in goals + [start]:
        for name in way(start, goal):
            there = points[name]
            steps = max(1, round(math.dist(here, there) * OFTEN / PACE))
            to = math.degrees(math.atan2(there[0] - here[0], there[2] - here[2]))
            for i in range(1, steps + 1):
                turn = (to - yaw + 180) % 360 - 180
                yaw += max(-TURN, min(TURN, turn))
                places.append((*(a + (b - a) * i / steps for a, b in zip(here, there)), yaw, "run"))
            here = there
        start = goal
        rest = chance.uniform(2, 4) if goal.startswith("round") else chance.uniform(6, 10)
        places += [(*here, yaw, "idle")] * round(rest * OFTEN)
    return places


def record(places):
    """As the client's PlayerPathRecord."""
    bytes_ = b""
    for x, y, z, yaw, clip in places:
        place = b"".join(struct.pack("<Bf", field << 3 | 5, value) for field, value in enumerate((x, y, z, yaw), 1))
        place += bytes((5 << 3 | 2, len(clip))) + clip.encode()
        bytes_ += bytes((1 << 3 | 2, len(place))) + place
    return bytes_


def main():
    FOLDER.mkdir(exist_ok=True)
    for i, name in enumerate(NAMES):
        chance = random.Random(name)
        goals = chance.sample(GOALS, 3 if name.startswith("l") else 2)
        places = walk(chance, f"round{i % 12}", goals)
        with zipfile.ZipFile(FOLDER / f"path{name}.zip", "w") as archive:
            entry = zipfile.ZipInfo(f"path{name}")  # with the same date each time
            entry.compress_type = zipfile.ZIP_DEFLATED
            archive.writestr(entry, record(places))
        print(f"{name}: {len(places) / OFTEN:.0f} s by {', '.join(goals)}")


if __name__ == "__main__":
    main()
