"""Makes the clips. blender -b --python clips.py -- [name...], all of them without a name."""
import json
import os
import struct
import sys

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.insert(0, HERE)
sys.dont_write_bytecode = True

import bpy
import numpy as np
from mathutils import Matrix

import aiming
import angling
import bag
import build
import easel
import indoors
import moves
import pairs
import roles
import sport
from moves import RATE
from pose import REST, solve
from skeleton import SCALE

PARTS = (moves, aiming, pairs, angling, indoors, sport, bag, easel, roles)
MOVES = {name: move for part in PARTS for name, move in part.MOVES.items()}
LOOPS = {name for part in PARTS for name in part.LOOPS}

# Not the moves' business: looking about and the shape of a body.
STILL = {"Bip001 HeadNub", "eye_root", "eye_bone_L", "eye_bone_R", "Chest_L", "Chest_R"}


def write(name, out):
    """The move as a file of its own: the skeleton and one animation of the same name."""
    move, frames, step = MOVES[name]
    build.clean()
    rig = build.armature("Avatar")
    to_blender = np.array([[1, 0, 0], [0, 0, -1], [0, 1, 0]], float)
    rig.animation_data_create()
    action = rig.animation_data.action = bpy.data.actions.new(name)
    scene = bpy.context.scene
    scene.render.fps = RATE
    tracks, before = {}, {}
    for f in range(frames + 1):
        turns, hips = solve(move(f / RATE))
        for bone, turn in turns.items():
            rest = np.array(rig.data.bones[bone].matrix_local.to_3x3())
            q = Matrix(rest.T @ to_blender @ turn @ to_blender.T @ rest).to_quaternion()
            if bone in before and before[bone].dot(q) < 0:
                q.negate()
            before[bone] = q
            tracks.setdefault(bone, []).append(list(q))
        rest = np.array(rig.data.bones["Bip_01"].matrix_local.to_3x3())
        moved = rest.T @ to_blender @ (hips - REST["Bip_01"]) * SCALE
        tracks.setdefault("Bip_01", []).append(list(moved))
    for bone, values in tracks.items():
        field = "location" if bone == "Bip_01" else "rotation_quaternion"
        path = f'pose.bones["{bone}"].{field}'
        for i in range(len(values[0])):
            curve = action.fcurves.new(path, index=i, action_group=bone)
            curve.keyframe_points.add(frames + 1)
            curve.keyframe_points.foreach_set(
                "co", np.array([[f, v[i]] for f, v in enumerate(values)]).ravel()
            )
            for key in curve.keyframe_points:
                key.interpolation = "LINEAR"
            curve.update()
    scene.frame_start, scene.frame_end = 0, frames
    path = os.path.join(out, name + ".glb")
    build.export(path, animations=True)
    only_turns(path, step)
    print(f"MADE {name}: {frames} frames")


def only_turns(path, step):
    """Leaves out sizes and places of bones, which the exporter adds: each body has its own."""
    with open(path, "rb") as file:
        data = file.read()
    size = struct.unpack_from("<I", data, 12)[0]
    scene, binary = json.loads(data[20 : 20 + size]), data[28 + size :]
    accessors, views, out = [], [], bytearray()

    def keep(index):
        old = scene["accessors"][index]
        view = scene["bufferViews"][old["bufferView"]]
        width = {"SCALAR": 1, "VEC3": 3, "VEC4": 4}[old["type"]]
        start = view.get("byteOffset", 0) + old.get("byteOffset", 0)
        values = np.frombuffer(binary, "<f4", old["count"] * width, start).reshape(-1, width)
        values = values[sorted({*range(0, len(values), step), len(values) - 1})]
        new = dict(bufferView=len(views), componentType=5126, count=len(values), type=old["type"])
        if width == 1:
            new.update(min=[float(values.min())], max=[float(values.max())])
        views.append(dict(buffer=0, byteOffset=len(out), byteLength=values.nbytes))
        out.extend(values.tobytes())
        accessors.append(new)
        return len(accessors) - 1

    for animation in scene["animations"]:
        times, samplers, channels = {}, [], []
        for channel in animation["channels"]:
            target = channel["target"]
            bone = scene["nodes"][target["node"]]["name"]
            if (
                target["path"] != ("translation" if bone == "Bip_01" else "rotation")
                or bone in STILL
            ):
                continue
            old = animation["samplers"][channel["sampler"]]
            if old["input"] not in times:
                times[old["input"]] = keep(old["input"])
            samplers.append(
                dict(input=times[old["input"]], output=keep(old["output"]), interpolation="LINEAR")
            )
            channels.append(dict(sampler=len(samplers) - 1, target=target))
        animation["samplers"], animation["channels"] = samplers, channels
        name = animation["name"]
        animation["extras"] = {"loop": name in LOOPS}
        if name in pairs.ENDS:
            call, argument = pairs.ENDS[name]
            at = MOVES[name][1] / RATE
            animation["extras"]["events"] = [dict(at=at, call=call, argument=str(argument))]
        if events := (aiming.EVENTS | angling.EVENTS | sport.EVENTS).get(name):
            animation["extras"]["events"] = [dict(zip(("at", "call", "argument"), event)) for event in events]
    scene["accessors"], scene["bufferViews"] = accessors, views
    scene["buffers"] = [dict(byteLength=len(out))]
    text = json.dumps(scene, separators=(",", ":")).encode()
    text += b" " * (-len(text) % 4)
    with open(path, "wb") as file:
        file.write(struct.pack("<4sII", b"glTF", 2, 28 + len(text) + len(out)))
        file.write(struct.pack("<I4s", len(text), b"JSON") + text)
        file.write(struct.pack("<I4s", len(out), b"BIN\0") + out)


def main():
    wanted = sys.argv[sys.argv.index("--") + 1 :] if "--" in sys.argv else []
    for name in wanted or MOVES:
        write(name, os.path.join(HERE, "..", "clips"))
    if not wanted or wanted[0] in sport.MOVES:
        sport.write_balls(os.path.join(HERE, "..", "clips"))


if __name__ == "__main__":
    main()
