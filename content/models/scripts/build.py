"""Makes the models. blender -b --python build.py -- [name...], all of them without a name."""
import os
import sys
import time

import bpy
import numpy as np
from mathutils import Vector

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.insert(0, HERE)
sys.dont_write_bytecode = True

import body
import clothes
import face
import hair
import meshes
import skeleton
from meshes import linear
from shapes import smooth, union
from skeleton import SCALE, body_weights

OUT = os.path.join(HERE, "..", "avatar")


def clean():
    bpy.ops.wm.read_factory_settings(use_empty=True)


def armature(name):
    """The skeleton as an object; every model brings its own and binds by bone name."""
    data = bpy.data.armatures.new(name)
    obj = bpy.data.objects.new(name, data)
    bpy.context.scene.collection.objects.link(obj)
    bpy.context.view_layer.objects.active = obj
    bpy.ops.object.mode_set(mode="EDIT")
    place = lambda p: Vector((p[0], -p[2], p[1])) * SCALE
    for bone, parent, start, end in skeleton.bones():
        b = data.edit_bones.new(bone)
        b.head, b.tail = place(start), place(end)
        b.parent = data.edit_bones[parent] if parent else None
        # One roll for all: z to the figure's front, and to its side for the eyes.
        b.align_roll(Vector((1, 0, 0)) if bone.startswith("eye") else Vector((0, -1, 0.01)))
    bpy.ops.object.mode_set(mode="OBJECT")
    return obj


def whole(name, points, share=1.0):
    return {name: np.full(len(points), share)}


FIGURES = {
    "Man": (body.MALE, 0xE2A77E, 0x33253A, 0x5A3A2A),
    "FE_standard": (body.FEMALE, 0xF6C9A8, 0x5B2E2A, 0x6B3F2A),
}


_bare = {}


def bare(gender):
    """The skin below the chin; the masks of the clothes lie on the same flat pattern."""
    if gender not in _bare:
        _bare[gender] = meshes.unfold(
            meshes.cover(body.skin(gender), 0.010, 2700, care=body.hands_matter)
        )
    return _bare[gender]


def figure(name):
    """A bare body with its head and face."""
    gender, skin_colour, hair_colour, iris = FIGURES[name]
    rig = armature(name)
    skin_solid = body.skin(gender)
    everything = union([skin_solid, face.FACE])
    skin_tone = linear(skin_colour)
    white = lambda p, *_: np.ones((len(p), 3))

    torso = bare(gender)
    picture = meshes.paint(torso, "fe_body_d", 256, white, everything, shade=(0.80, 0.52, 0.50))
    skin = [meshes.material("fe_body", picture, skin_tone)]
    foot = (torso.points[:, 1] < FOOT)[torso.faces].all(axis=1)
    for shown, faces in (("body", ~foot), ("jiao_L", foot)):
        part = meshes.some(torso, faces)
        meshes.place(part, shown, rig, body_weights(part.points), skin)
    open_foot(rig, gender, everything, skin_tone)

    head = face.add_shaping(face.head_mesh())
    face_picture = meshes.paint(
        head, "fe_head_d", 256, face.blush_at, everything, shade=(0.80, 0.52, 0.50)
    )
    skin_of_face = meshes.material("fe_head_new", face_picture, skin_tone)
    meshes.place(head, "head", rig, whole("Head", head.points), [skin_of_face])

    moving, parts = face.features()
    face.add_shaping(moving)
    swatches = np.stack(
        [meshes.display(linear(c)) for c in face.SWATCHES.values()] + [np.ones(3)] * 3
    )
    paints = meshes.material(
        "fe_paint", meshes.picture("fe_paint", np.repeat(np.repeat(swatches[None], 8, 0), 8, 1))
    )
    meshes.place(
        moving, "fe_head", rig, whole("Head", moving.points), [skin_of_face, paints], parts
    )

    look = meshes.material("eye", face.eye_picture("fe_eye_d", iris), roughness=0.9)
    dark = meshes.material("jiemao", colour=linear(0x2B1A20))
    hairy = meshes.material("meimao", colour=linear(hair_colour) * 0.7)
    for side, letter in ((1, "L"), (-1, "R")):
        ball = face.add_shaping(face.eye(side))
        meshes.place(
            ball,
            f"eye_{letter.lower()}",
            rig,
            skeleton.eye_weights(letter, len(ball.points)),
            [look],
        )
        lash = face.add_shaping(face.lash(side, gender))
        meshes.place(lash, f"jiemao_{letter}", rig, whole("Head", lash.points), [dark])
        brow = face.add_shaping(face.brow(side, gender))
        meshes.place(brow, f"meimao_{letter}", rig, whole("Head", brow.points), [hairy])

    # What shows while a slot is empty.
    hairdo("fe_toufa10" if gender == body.FEMALE else "toufa6", "defaultToufa", rig, hair_colour)
    plain = dict(cloth=0xF4F5FB, trim=0xC9D0E8, sock=0xFFFFFF)
    for shown, make, triangles in (
        ("defaultShangyi", clothes.tee, 1100),
        ("defaultXiazhuang", clothes.shorts, 700),
        ("defaultXiezi", clothes.shoes, 1500),
    ):
        cloth = dict(plain, cloth=0x8C96C0) if make is clothes.shorts else plain
        garment(shown, shown, rig, gender, make, cloth, triangles, 128)
    return rig


# What is left of a figure's meshes where it is small, and how much of each: two that look alike
# become one.
FAR = {
    "_far1": {"body": 0.3, "jiao_L": 0.3, "jiao_P": 0.4, "head": 0.22, "fe_head": 1, "eye_l": 0.5, "meimao_L": 1},
    "_far2": {"body": 0.12, "jiao_L": 0.12, "jiao_P": 0.1, "head": 0.15, "fe_head": 0.5, "eye_l": 0.4, "meimao_L": 1},
}
PAIRS = {"eye_r": "eye_l", "meimao_R": "meimao_L"}


def far(name, kept):
    """The bare body for a distance, without shapes and pictures: it wears the near one's."""
    figure(name)
    objects = bpy.data.objects
    for obj in [o for o in objects if o.type == "MESH"]:
        if PAIRS.get(obj.name, obj.name) not in kept:
            objects.remove(obj)
            continue
        obj.shape_key_clear()
        bpy.context.view_layer.objects.active = obj
        bpy.ops.mesh.customdata_custom_splitnormals_clear()
        step = obj.modifiers.new("thin", "DECIMATE")
        step.ratio = kept[PAIRS.get(obj.name, obj.name)]
        bpy.ops.object.modifier_move_to_index(modifier="thin", index=0)
        bpy.ops.object.modifier_apply(modifier="thin")
    for one, other in PAIRS.items():
        if other in kept:
            bpy.ops.object.select_all(action="DESELECT")
            objects[one].select_set(True)
            objects[other].select_set(True)
            bpy.context.view_layer.objects.active = objects[other]
            bpy.ops.object.join()
    for material in bpy.data.materials:
        for node in [n for n in material.node_tree.nodes if n.type == "TEX_IMAGE"]:
            material.node_tree.nodes.remove(node)


def placeholder(name):
    """Somebody whose clothes are on their way: all of one colour, with a smile."""
    rig = armature(name)
    everything = union([body.skin(body.FEMALE), face.FACE])
    lilac, ink, warm = linear(0xCDBFFA), linear(0x4A3F7A), linear(0xFF9F9F)

    def face_at(places, *_):
        p = places - skeleton.HEAD
        x, y = np.abs(p[:, 0]), p[:, 1]
        cheek = np.hypot((x - 0.262) / 0.075, (y + 0.125) / 0.048)
        eye = np.hypot((x - face.EYE[0]) / 0.042, (y - face.EYE[1]) / 0.064)
        smile = np.where(x < 0.062, np.abs(y + 0.180 - 6 * x * x) / 0.012, 9)
        out = np.broadcast_to(lilac, (len(p), 3))
        for colour, far_off, soft in ((warm, cheek, 0.6), (ink, eye, 0.1), (ink, smile, 0.3)):
            share = (1 - smooth(1 - soft, 1 + soft, far_off)) * (p[:, 2] > 0)
            out = out + (colour - out) * share[:, None]
        return out

    figure_ = meshes.unfold(meshes.cover(body.skin(body.FEMALE), 0.012, 1400))
    head = face.head_mesh()
    for mesh, shown, colour_at, side, weights in (
        (figure_, "figure", lambda p, *_: np.broadcast_to(lilac, (len(p), 3)), 64, None),
        (head, "face", face_at, 256, whole("Head", head.points)),
    ):
        picture = meshes.paint(mesh, f"{name}_{shown}", side, colour_at, everything)
        meshes.place(
            mesh,
            shown,
            rig,
            weights or body_weights(mesh.points),
            [meshes.material(shown, picture)],
        )


FOOT = 0.125  # where feet end


def open_foot(rig, gender, everything, skin_tone):
    """The foot for shoes that show it: it begins inside the leg."""
    solid = body.toes(gender)
    whole_body = meshes.net(solid, 0.0065)
    feet = meshes.keep(whole_body, whole_body.points[:, 1] < FOOT + 0.006)
    feet = meshes.thin_out(feet, solid, 900)
    feet.normals = solid.normal(feet.points, 0.005)
    feet.points -= feet.normals * 0.0015 * smooth(FOOT - 0.02, FOOT, feet.points[:, 1])[:, None]
    meshes.unfold(feet)
    white = lambda p, *_: np.ones((len(p), 3))
    picture = meshes.paint(feet, "fe_foot_d", 64, white, everything, shade=(0.80, 0.52, 0.50))
    skin = meshes.material("fe_foot", picture, skin_tone)
    meshes.place(feet, "jiao_P", rig, body_weights(feet.points), [skin])


def part(name):
    """Hair or a garment with a skeleton of its own."""
    rig = armature(name)
    if name in hair.STYLES:
        return hairdo(name, name + "_mesh", rig)
    gender, make, colours, triangles, side = clothes.WARDROBE[name]
    solids = garment(
        name, name + "_mesh", rig, gender or body.FEMALE, make, colours, triangles, side
    )
    if gender:
        mask(name, gender, solids)


def garment(name, shown, rig, gender, make, colours, triangles, side):
    """A piece of clothing, bound like the skin below it."""
    solids = make(gender)
    on_head = name in clothes.ON_HEAD
    skin = face.FACE.distance if on_head else union([body.skin(gender), face.FACE])
    if name in clothes.SKIRTS:  # the legs move about in there
        inside = skin
        skin = lambda p: np.where(p[:, 1] < skeleton.HIP + 0.06, 1, inside(p))
    mesh = meshes.unfold(meshes.cover_all(solids, triangles, skin, 0.020))
    picture = meshes.paint(
        mesh,
        name + "_d",
        side,
        meshes.colours_of(solids, colours, clothes.PATTERNS.get(name)),
        union([*solids, face.FACE] if on_head else [*solids, body.skin(gender), face.FACE]),
    )
    weights = (
        whole("Head", mesh.points)
        if on_head
        else body_weights(mesh.points, clothes.SKIRTS.get(name, 0.0))
    )
    meshes.place(
        mesh,
        shown,
        rig,
        weights,
        [meshes.material(name, picture, roughness=0.25 if "glasses" in name else 0.7)],
    )
    return solids


def hairdo(name, shown, rig, colour=None):
    _, style, own, triangles, band = hair.STYLES[name]
    solids = style()
    mesh = meshes.unfold(meshes.cover_all(solids, triangles, face.FACE.distance, 0.02))
    # White where the hair's own colour is laid over it, the band's colour divided by it.
    tone = linear(colour or own)
    around = union([*solids, face.FACE])
    table = {"": 0xFFFFFF, "band": 0xFFFFFF}
    picture = meshes.paint(
        mesh, name + "_d", 128, meshes.colours_of(solids, table), around, (0.45, 0.40, 0.50)
    )
    if style is hair.ponytail:
        mesh.shapes["MAOZI"] = hair.under_hat(mesh)
    parts, materials = None, [meshes.material(name, picture, tone, hair.ROUGHNESS.get(name, 0.35))]
    if band:
        parts = mesh.piece == len(solids) - 1
        materials.append(meshes.material(name + "_band", picture, linear(band), 0.4))
    meshes.place(mesh, shown, rig, hair.weights(mesh.points), materials, parts)


def mask(name, gender, solids):
    """Which skin a garment covers: black is hidden."""
    torso = bare(gender)
    where, places, *_ = meshes.texels(torso, 128)
    covered = np.minimum.reduce([s.distance(places) for s in solids]) < -0.012
    shown = np.ones((128, 128, 3))
    shown[where[:, 0], where[:, 1]] = 1 - covered[:, None]
    known = np.zeros((128, 128), bool)
    known[where[:, 0], where[:, 1]] = True
    image = meshes.picture(name + "_mask", meshes.spread(shown, known, 3))
    image.filepath_raw, image.file_format = os.path.join(OUT, name + "_mask.png"), "PNG"
    image.save()


def export(path, animations=False):
    bpy.ops.export_scene.gltf(
        filepath=path,
        export_format="GLB",
        export_yup=True,
        export_apply=False,
        export_animations=animations,
        export_morph=True,
        export_morph_normal=False,
        export_tangents=False,
        export_colors=False,
        export_skins=True,
        export_all_influences=False,
    )


def main():
    wanted = sys.argv[sys.argv.index("--") + 1 :] if "--" in sys.argv else []
    makers = {name: figure for name in FIGURES}
    for name in FIGURES:
        for end, kept in FAR.items():
            makers[name + end] = lambda _, name=name, kept=kept: far(name, kept)
    makers["placeholder"] = placeholder
    makers.update({name: part for name in [*hair.STYLES, *clothes.WARDROBE]})
    for name, make in makers.items():
        if wanted and name not in wanted:
            continue
        start = time.time()
        clean()
        make(name)
        count = sum(len(m.polygons) for m in bpy.data.meshes if m.users)
        export(os.path.join(OUT, name + ".glb"))
        print(f"MADE {name}: {count} triangles, {time.time() - start:.1f} s")


if __name__ == "__main__":
    main()
