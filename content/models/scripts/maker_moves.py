"""Moves for the animation maker, out of clips: python3 maker_moves.py [NAME...], without a name all that it has.

They go to content/json/moves/; rows of localserver/replies/user/actionlist.json name them as `action_json`. There are
thirty times a second, and a bone has keys only where a blend of those around would lie visibly off.
"""
import array
import json
import math
import pathlib
import struct
import sys

MODELS = pathlib.Path(__file__).resolve().parent.parent
MOVES = MODELS.parent / "json" / "moves"
RATE = 30
DEGREES, METRES = 0.4, 0.0015  # nobody sees less
# What hangs on the body follows it by itself.
LEFT_OUT = ("eye_", "Hair_", "Chest_")


def Channels(clip):
    """For each bone: what moves of it -> (times, values)."""
    file = (MODELS / "clips" / f"{clip}.glb").read_bytes()
    length = struct.unpack_from("<I", file, 12)[0]
    model = json.loads(file[20:20 + length])
    data = file[28 + length:]

    def Numbers(index):
        accessor = model["accessors"][index]
        view = model["bufferViews"][accessor["bufferView"]]
        start = view.get("byteOffset", 0) + accessor.get("byteOffset", 0)
        width = {"SCALAR": 1, "VEC3": 3, "VEC4": 4}[accessor["type"]]
        assert accessor["componentType"] == 5126, "only floats"
        flat = array.array("f", data[start:start + 4 * width * accessor["count"]])
        return [tuple(flat[i:i + width]) for i in range(0, len(flat), width)]

    bones = {}
    animation = model["animations"][0]
    for channel in animation["channels"]:
        target, sampler = channel["target"], animation["samplers"][channel["sampler"]]
        name = model["nodes"][target["node"]]["name"]
        if not name.startswith(LEFT_OUT) and target["path"] != "scale":
            times = [time[0] for time in Numbers(sampler["input"])]
            bones.setdefault(name, {})[target["path"]] = (times, Numbers(sampler["output"]))
    return bones


def Blend(a, b, part):
    if len(a) == 4 and sum(x * y for x, y in zip(a, b)) < 0:
        b = [-x for x in b]
    mixed = [x + (y - x) * part for x, y in zip(a, b)]
    length = math.hypot(*mixed) if len(a) == 4 else 1
    return [x / length for x in mixed]


def At(curve, time):
    times, values = curve
    after = next((i for i, at in enumerate(times) if at >= time), len(times) - 1)
    if after == 0 or times[after] <= time:
        return list(values[after])
    return Blend(values[after - 1], values[after], (time - times[after - 1]) / (times[after] - times[after - 1]))


def Off(a, b):
    """How far two values are from each other, in parts of what one sees."""
    if len(a) == 3:
        return math.dist(a, b) / METRES
    return math.degrees(2 * math.acos(min(1, abs(sum(x * y for x, y in zip(a, b)))))) / DEGREES


def Needed(values, first, last):
    """The frames between two that need keys."""
    worst, at = 1, None
    for i in range(first + 1, last):
        part = (i - first) / (last - first)
        off = max(Off(value[i], Blend(value[first], value[last], part)) for value in values)
        if off > worst:
            worst, at = off, i
    return [] if at is None else Needed(values, first, at) + [at] + Needed(values, at, last)


def Named(names, values):
    return {name: round(value, 5) + 0.0 for name, value in zip(names, values)}


def Write(clip):
    bones = Channels(clip)
    frames = round(max(times[-1] for curves in bones.values() for times, _ in curves.values()) * RATE)
    file = []
    for name, curves in bones.items():
        turns = [At(curves["rotation"], i / RATE) if "rotation" in curves else [0, 0, 0, 1] for i in range(frames + 1)]
        places = [At(curves["translation"], i / RATE) for i in range(frames + 1)] if "translation" in curves else None
        used = [0] + Needed([turns, places] if places else [turns], 0, frames) + [frames]
        keys = []
        for i in sorted(set(used)):
            # In files x runs to the left, in the world to the right.
            x, y, z = places[i] if places else (0, 0, 0)
            a, b, c, w = turns[i]
            keys.append({"time": i, "pos": Named("xyz", (-x, y, z)), "ro": Named("xyzw", (a, -b, -c, w)),
                         "hasPos": places is not None, "hasRo": True})
        file.append({"key": name, "value": json.dumps(keys, separators=(",", ":"))})
    MOVES.mkdir(parents=True, exist_ok=True)
    (MOVES / f"{clip}.json").write_text(json.dumps(file, separators=(",", ":")))


if __name__ == "__main__":
    for name in sys.argv[1:] or sorted(path.stem for path in MOVES.glob("*.json")):
        Write(name)
