"""Draws things side by side, to look at: blender -b -t 2 --python preview.py -- OUT.png NAME..."""
import os
import sys

import bpy
import numpy as np
from mathutils import Vector

np.bool = bool  # which the importer of Blender 3.4 still asks for
HERE = os.path.dirname(os.path.abspath(__file__))
PROPS = os.path.join(HERE, "..", "..", "props")


def prepare(width, height, samples=24, sun=3.2, sky=(.72, .80, 1.0), sky_strength=.55, sun_way=(.45, .6, -.85)):
    bpy.ops.wm.read_factory_settings(use_empty=True)
    scene = bpy.context.scene
    scene.render.engine = "CYCLES"
    scene.cycles.samples = samples
    scene.cycles.use_denoising = False
    scene.cycles.max_bounces = 3
    scene.render.resolution_x, scene.render.resolution_y = width, height
    scene.view_settings.view_transform = "Standard"
    scene.world = bpy.data.worlds.new("world")
    scene.world.use_nodes = True
    back = scene.world.node_tree.nodes["Background"]
    back.inputs[0].default_value, back.inputs[1].default_value = (*sky, 1), sky_strength
    lamp = bpy.data.lights.new("sun", "SUN")
    lamp.energy, lamp.color, lamp.angle = sun, (1, .93, .84), .06
    lamp = bpy.data.objects.new("sun", lamp)
    lamp.rotation_euler = Vector(sun_way).to_track_quat("-Z", "Y").to_euler()
    scene.collection.objects.link(lamp)
    return scene


def use_colours():
    """Points' colours aren't linked by the importer."""
    for m in bpy.data.materials:
        if not m.use_nodes:
            continue
        nodes, links = m.node_tree.nodes, m.node_tree.links
        shader = next((n for n in nodes if n.type == "BSDF_PRINCIPLED"), None)
        if not shader or any(n.type == "VERTEX_COLOR" for n in nodes):
            continue
        shade = nodes.new("ShaderNodeVertexColor")
        mix = nodes.new("ShaderNodeMix")
        mix.data_type, mix.blend_type = "RGBA", "MULTIPLY"
        mix.inputs[0].default_value = 1
        old = shader.inputs["Base Color"]
        if old.links:
            links.new(old.links[0].from_socket, mix.inputs[6])
        else:
            mix.inputs[6].default_value = old.default_value
        links.new(shade.outputs[0], mix.inputs[7])
        links.new(mix.outputs[2], shader.inputs["Base Color"])


def load(path):
    before = set(bpy.data.objects)
    bpy.ops.import_scene.gltf(filepath=path)
    new = [o for o in bpy.data.objects if o not in before]
    for o in new:
        if o.type == "MESH" and not o.data.color_attributes:
            o.data.color_attributes.new("Col", "BYTE_COLOR", "POINT")
    return next(o for o in new if o.parent is None)


def camera(at, to, lens=50, ortho=None):
    data = bpy.data.cameras.new("camera")
    data.lens = lens
    if ortho:
        data.type, data.ortho_scale = "ORTHO", ortho
    obj = bpy.data.objects.new("camera", data)
    obj.location = at
    obj.rotation_euler = (Vector(to) - Vector(at)).to_track_quat("-Z", "Y").to_euler()
    bpy.context.scene.collection.objects.link(obj)
    bpy.context.scene.camera = obj


def main():
    out, *names = sys.argv[sys.argv.index("--") + 1 :]
    columns = min(len(names), 5)
    rows = (len(names) + columns - 1) // columns
    scene = prepare(280 * columns, 280 * rows)
    view = Vector((-4.2, -8, 4.6)).normalized()
    right = view.cross((0, 0, 1)).normalized() * -1
    up = right.cross(view) * -1
    cell = 2.2
    for i, name in enumerate(names):
        top = load(os.path.join(PROPS, name + ".glb"))
        bpy.context.view_layer.update()
        corners = [top.matrix_world @ Vector(c) for o in [top] for c in o.bound_box]
        low = Vector([min(c[k] for c in corners) for k in range(3)])
        high = Vector([max(c[k] for c in corners) for k in range(3)])
        size = max((high - low).length, .01)
        top.scale = [1.75 / size] * 3
        spot = right * ((i % columns - (columns - 1) / 2) * cell) - up * ((i // columns - (rows - 1) / 2) * cell)
        top.location = spot - (low + high) / 2 * 1.75 / size
    use_colours()
    camera(view * 40, (0, 0, 0), ortho=cell * max(columns, rows))
    scene.render.filepath = out
    bpy.ops.render.render(write_still=True)


if __name__ == "__main__":
    main()
