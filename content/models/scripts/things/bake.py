"""Bakes the light of a scene into the things that stand in it.

    blender -b --python bake.py -- SCENE THINGS.yaml

SCENE is one of content/scenes. Its lights shine, also those below /Baked, which are off in the client. THINGS.yaml is
the list of what is placed there, as localserver/things has it: the client finds the places in the light map by the
order of that list, so bake again when it changes. The map goes to content/pictures/lightmaps, the places to
content/templates/scene/SCENELight.yaml.
"""
import os
import sys

import bpy
import numpy as np
import yaml
from mathutils import Vector

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
sys.dont_write_bytecode = True
import preview

np.bool = bool  # which the importer of Blender 3.4 still asks for
CONTENT = os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "..", "..")
SIDE, SAMPLES, DARK = 1024, 300, .1


def turned(v):
    """From the client's space to Blender's."""
    return Vector((-v[0], -v[2], v[1]))


def colour(text):
    parts = np.array([int(text[i : i + 2], 16) for i in (1, 3, 5)]) / 255
    return np.where(parts <= .04045, parts / 12.92, ((parts + .055) / 1.055) ** 2.4)


def way(angles):
    x, y = np.radians(angles[:2])
    return turned((np.sin(y) * np.cos(x), -np.sin(x), np.cos(y) * np.cos(x)))


def shine(node, place=(0, 0, 0)):
    """All lights of a node and below it."""
    place = np.add(place, node.get("position", (0, 0, 0)))
    if "Light" in node:
        light = node["Light"]
        sun, size = light.get("kind") == "Directional", node.get("scale")
        data = bpy.data.lights.new("light", "SUN" if sun else "AREA" if size else "POINT")
        data.color = colour(light.get("colour", "#FFFFFF"))
        data.energy = light.get("intensity", 1) * np.pi
        lamp = bpy.data.objects.new("light", data)
        lamp.location = turned(place)
        if sun:
            data.angle = .03
            lamp.rotation_euler = way(node["angles"]).to_track_quat("-Z", "Y").to_euler()
        elif size:  # a sky below the ceiling
            data.shape, data.size, data.size_y = "RECTANGLE", size[0], size[2]
            data.energy *= size[0] * size[2]
        else:
            data.energy *= 3 * light.get("range", 10)
            data.shadow_soft_size = .12
        bpy.context.scene.collection.objects.link(lamp)
    for name, below in node.items():
        if name.startswith("/"):
            shine(below, place)


def stand(model, node):
    """Its meshes, from the top down as the client goes through them."""
    folder = next(f for f in ("props", "places") if os.path.exists(f"{CONTENT}/models/{f}/{model}.glb"))
    top = preview.load(f"{CONTENT}/models/{folder}/{model}.glb")
    top.rotation_mode = "XYZ"
    top.location = turned(node.get("position", (0, 0, 0)))
    top.rotation_euler = (0, 0, -np.radians(node.get("angles", (0, 0, 0))[1]))
    x, y, z = node.get("scale", (1, 1, 1))
    top.scale = (x, z, y)
    meshes = [o for o in [top, *top.children_recursive] if o.type == "MESH"]
    for mesh in meshes:  # some sides have normals that suit the client's sun, not this light
        bpy.context.view_layer.objects.active = mesh
        bpy.ops.mesh.customdata_custom_splitnormals_clear()
    return meshes


def pack(sizes):
    """Squares, the large ones first, each as low as it goes; none when they don't fit."""
    high, places = np.zeros(SIDE, int), {}
    for i in sorted(range(len(sizes)), key=lambda i: -sizes[i]):
        size = sizes[i]
        y, x = min((high[x : x + size].max(), x) for x in range(0, SIDE - size + 1, 4))
        if y + size > SIDE:
            return None
        high[x : x + size] = y + size
        places[i] = x, y
    return [places[i] for i in range(len(sizes))]


def places_for(meshes):
    """Things are looked at from nearer than the house around them."""
    area = [sum(p.area for p in m.data.polygons) * abs(np.prod(m.matrix_world.to_scale())) ** (2 / 3) for m in meshes]
    for fine in range(400, 8, -4):
        sizes = [np.sqrt(a) * fine * (1 if a == max(area) else 1.6) for a in area]
        sizes = [int(np.clip(size, 56, SIDE)) // 4 * 4 for size in sizes]
        places = pack(sizes)
        if places:
            return sizes, places
    raise SystemExit("too many things for one map")


def beside(values):
    """The eight neighbours of each."""
    around = np.pad(values, [(1, 1), (1, 1)] + [(0, 0)] * (values.ndim - 2))
    high, wide = values.shape[:2]
    return [around[y : y + high, x : x + wide] for y in range(3) for x in range(3) if (x, y) != (1, 1)]


def fill(light):
    """Where a surface is buried in another part it is black, which would show at the edge: the light beside it goes on."""
    covered, bright = light[..., 3] > 0, light[..., :3].max(axis=2) > DARK
    known = bright & ~np.any(beside(covered & ~bright), axis=0)
    if not known.any():
        known = covered
    light[~known] = 0
    while known.any() and not known.all():
        count = np.sum(beside(known.astype(np.float32)), axis=0)
        new = ~known & (count > 0)
        light[new] = np.sum(beside(light), axis=0)[new] / count[new, None]
        known |= new
    return light


def soften(light):
    """Takes the grain out: each place becomes like those around it that are about as bright."""
    high, wide = light.shape[:2]
    tone = np.sqrt(np.maximum(light[..., :3], 0))
    for _ in range(2):  # no speck is brighter or darker than all around it
        others = np.stack(beside(tone))
        tone = np.clip(tone, np.partition(others, 2, axis=0)[2], np.partition(others, 5, axis=0)[5])
    reach, alike = 4, .08
    around = np.pad(tone, [(reach, reach), (reach, reach), (0, 0)], "edge")
    for _ in range(2):  # the second time with the first result as a guide
        total, weights = 0, 0
        for y in range(2 * reach + 1):
            for x in range(2 * reach + 1):
                other = around[y : y + high, x : x + wide]
                far = ((x - reach) ** 2 + (y - reach) ** 2) / reach**2
                weight = np.exp(-far - np.sum((other - tone) ** 2, axis=2) / alike**2)[..., None]
                total, weights = total + weight * other, weights + weight
        tone = total / weights
    return np.concatenate([tone**2, light[..., 3:]], axis=2)


def bake(mesh, size):
    image = bpy.data.images.new("light", size, size, float_buffer=True)
    mesh.data.uv_layers.active = mesh.data.uv_layers[-1]
    for slot in mesh.material_slots:
        nodes = slot.material.node_tree.nodes
        target = nodes.get("bake") or nodes.new("ShaderNodeTexImage")
        target.name, target.image = "bake", image
        nodes.active = target
    bpy.ops.object.select_all(action="DESELECT")
    mesh.select_set(True)
    bpy.context.view_layer.objects.active = mesh
    bpy.ops.object.bake(type="DIFFUSE", pass_filter={"DIRECT", "INDIRECT"}, margin=0)
    pixels = np.empty(size * size * 4, np.float32)
    image.pixels.foreach_get(pixels)
    bpy.data.images.remove(image)
    return soften(fill(pixels.reshape(size, size, 4)))


def main():
    name, path = sys.argv[sys.argv.index("--") + 1 :]
    with open(f"{CONTENT}/scenes/{name}.yaml", encoding="utf-8") as file:
        scene = yaml.safe_load(file)
    with open(path, encoding="utf-8") as file:
        things = yaml.safe_load(file)["things"]
    bpy.ops.wm.read_factory_settings(use_empty=True)
    render = bpy.context.scene
    render.render.engine = "CYCLES"
    render.cycles.samples, render.cycles.max_bounces, render.cycles.diffuse_bounces = SAMPLES, 6, 6
    render.cycles.use_denoising = False  # not in every Blender, and black then
    render.world = bpy.data.worlds.new("sky")
    render.world.use_nodes = True
    sky = render.world.node_tree.nodes["Background"]
    sky.inputs[0].default_value = *colour(scene["/Baked"]["/Sky"]["Light"]["colour"]), 1
    sky.inputs[1].default_value = scene["/Baked"].pop("/Sky")["Light"]["intensity"]
    for key, node in scene.items():
        shine({key: node})
    meshes = [mesh for thing in things for mesh in stand(thing["model"], thing)]
    preview.use_colours()
    bpy.context.view_layer.update()

    sizes, places = places_for(meshes)
    light = np.zeros((SIDE, SIDE, 4))
    records = []
    for mesh, size, (x, y) in zip(meshes, sizes, places):
        light[y : y + size, x : x + size] = bake(mesh, size)
        numbers = size / SIDE, size / SIDE, x / SIDE, y / SIDE
        records.append("{lightmapindex: 0, tilingX: %.5f, tilingY: %.5f, OffsetX: %.5f, OffsetY: %.5f}" % numbers)
        print(f"BAKED {mesh.name}: {size}", flush=True)

    # The client takes it as half of the light, in the colours of screens.
    half = np.clip(light[..., :3] / 2, 0, 1)
    light[..., :3] = np.where(half <= .0031308, half * 12.92, 1.055 * half ** (1 / 2.4) - .055)
    light[..., 3] = 1
    image = bpy.data.images.new("map", SIDE, SIDE)
    image.pixels.foreach_set(light.astype(np.float32).ravel())
    os.makedirs(f"{CONTENT}/pictures/lightmaps", exist_ok=True)
    image.filepath_raw, image.file_format = f"{CONTENT}/pictures/lightmaps/{name.lower()}.png", "PNG"
    image.save()
    with open(f"{CONTENT}/templates/scene/{name}Light.yaml", "w", encoding="utf-8") as file:
        file.write("# Where the things of this scene are in its light map, in their order. Written by bake.py.\n")
        file.write("SceneLightingMapData:\n  bakeLightmapingObjData:\n    objlightmapindex:\n")
        file.writelines(f"      - {record}\n" for record in records)


main()
