"""From solids to Blender meshes: net, thin out, unfold, paint, bind."""
import bpy
import numpy as np
from shapes import length, openness, unit
from skeleton import SCALE


class Mesh:
    """Points, triangles and what belongs to them, in the sheet's lengths and axes."""

    def __init__(self, points, faces, normals=None, uv=None):
        self.points, self.faces = np.asarray(points, float), np.asarray(faces, int)
        self.normals = normals
        self.uv = uv  # per face corner, m x 3 x 2
        self.shapes = {}  # blend shape name to points
        self.piece = np.zeros(len(self.faces), int)  # which of several solids a face belongs to


def net(solid, cell):
    """A closed mesh of even squares, cut in triangles, on the solid's surface."""
    low = solid.low - 2.5 * cell
    size = np.ceil((solid.high + 2.5 * cell - low) / cell).astype(int) + 1
    axes = [low[i] + cell * np.arange(size[i]) for i in range(3)]
    grid = np.stack(np.meshgrid(*axes, indexing="ij"), axis=-1).reshape(-1, 3)
    d = np.concatenate(
        [solid.distance(part) for part in np.array_split(grid, len(grid) // 200000 + 1)]
    )
    d = d.reshape(size)
    corners = [(i, j, k) for i in (0, 1) for j in (0, 1) for k in (0, 1)]
    cells = tuple(size - 1)

    def at(c):
        return d[c[0] : c[0] + cells[0], c[1] : c[1] + cells[1], c[2] : c[2] + cells[2]]

    total, count = np.zeros(cells + (3,)), np.zeros(cells)
    for a in corners:
        for axis in range(3):
            if a[axis]:
                continue
            b = list(a)
            b[axis] = 1
            da, db = at(a), at(b)
            crossing = (da < 0) != (db < 0)
            t = np.where(crossing, da / np.where(crossing, da - db, 1), 0)
            for i in range(3):
                total[..., i] += crossing * (a[i] + (t if i == axis else 0))
            count += crossing
    used = count > 0
    index = np.full(cells, -1)
    index[used] = np.arange(used.sum())
    where = np.argwhere(used)
    points = low + cell * (where + total[used] / count[used][:, None])
    faces = []
    for axis in range(3):
        u, v = (axis + 1) % 3, (axis + 2) % 3
        a = np.moveaxis(d, (axis, u, v), (0, 1, 2))
        ix = np.moveaxis(index, (axis, u, v), (0, 1, 2))
        near, far = a[:-1, 1:-1, 1:-1] < 0, a[1:, 1:-1, 1:-1] < 0
        quad = np.stack([ix[:, :-1, :-1], ix[:, 1:, :-1], ix[:, 1:, 1:], ix[:, :-1, 1:]], axis=-1)
        faces.append(quad[near & ~far])
        faces.append(quad[~near & far][:, ::-1])
    quads = np.concatenate(faces)
    points = solid.snap(points, most=cell)
    # The shorter diagonal folds better.
    first = length(points[quads[:, 0]] - points[quads[:, 2]]) <= length(
        points[quads[:, 1]] - points[quads[:, 3]]
    )
    a = np.where(first[:, None], quads[:, [0, 1, 2]], quads[:, [0, 1, 3]])
    b = np.where(first[:, None], quads[:, [0, 2, 3]], quads[:, [1, 2, 3]])
    return Mesh(points, np.concatenate([a, b]))


def to_blender(mesh, name):
    data = bpy.data.meshes.new(name)
    p = mesh.points * SCALE
    data.from_pydata(
        np.stack([p[:, 0], -p[:, 2], p[:, 1]], axis=1).tolist(), [], mesh.faces.tolist()
    )
    data.update()
    return data


def thin_out(mesh, solid, triangles, care=None):
    """Fewer triangles where the surface is flat; the rest back on the surface. `care` says for each
    point, from 0 to 1, how much its shape matters."""
    data = to_blender(mesh, "work")
    work = bpy.data.objects.new("work", data)
    bpy.context.scene.collection.objects.link(work)
    step = work.modifiers.new("thin", "DECIMATE")
    step.ratio = min(1, triangles / len(mesh.faces))
    step.use_collapse_triangulate = True
    if care is not None:
        group = work.vertex_groups.new(name="care")
        for level in range(11):
            group.add(np.nonzero(np.round(care * 10) == level)[0].tolist(), level / 10, "REPLACE")
        # Flat surfaces cost next to nothing, so a hair's breadth of preference goes a long way.
        step.vertex_group, step.vertex_group_factor, step.invert_vertex_group = "care", 0.01, True
    result = work.evaluated_get(bpy.context.evaluated_depsgraph_get()).to_mesh()
    p = np.empty(len(result.vertices) * 3)
    result.vertices.foreach_get("co", p)
    p = p.reshape(-1, 3) / SCALE
    faces = np.array([f.vertices[:] for f in result.polygons])
    bpy.data.objects.remove(work)
    bpy.data.meshes.remove(data)
    return Mesh(solid.snap(np.stack([p[:, 0], p[:, 2], -p[:, 1]], axis=1), most=0.01), faces)


def cover(solid, cell=0.014, triangles=1000, hidden=None, margin=0.012, care=None):
    """The solid's surface in about so many triangles, without what lies deep in `hidden`."""
    mesh = net(solid, cell)
    if hidden is not None:
        mesh = keep(mesh, hidden(mesh.points) > -margin)
    mesh = thin_out(mesh, solid, triangles, care and care(mesh.points))
    mesh.normals = solid.normal(mesh.points, 0.006)
    return mesh


def keep(mesh, seen):
    """Only the faces with a point that is seen."""
    faces = mesh.faces[seen[mesh.faces].any(axis=1)]
    used, flat = np.unique(faces, return_inverse=True)
    return Mesh(mesh.points[used], flat.reshape(-1, 3))


def cover_all(solids, triangles, around=None, margin=0.012):
    """One mesh of several pieces, without what lies inside another piece or in `around`.

    Even pieces have as many triangles as they need; the others share `triangles`."""
    nets = []
    for i, solid in enumerate(solids):
        others = [s.distance for j, s in enumerate(solids) if j != i] + ([around] if around else [])
        mesh = net(solid, solid.even or float(np.clip(solid.thinnest * 0.55, 0.005, 0.014)))
        if others:
            mesh = keep(mesh, np.minimum.reduce([d(mesh.points) for d in others]) > -margin)
        nets.append(mesh)
    areas = [surface(m) for m in nets]
    rest = sum(a**0.75 for s, a in zip(solids, areas) if not s.even)
    done = []
    for i, (solid, mesh, area) in enumerate(zip(solids, nets, areas)):
        if not area:
            continue
        if not solid.even:
            # A small piece needs more than its share to look round.
            mesh = thin_out(mesh, solid, triangles * area**0.75 / rest)
        mesh.normals = solid.normal(mesh.points, min(0.006, solid.thinnest * 0.3))
        mesh.piece[:] = i
        done.append(mesh)
    return join(done)


def some(mesh, faces):
    """A mesh of only these faces, the rest as it was."""
    used, flat = np.unique(mesh.faces[faces], return_inverse=True)
    return Mesh(mesh.points[used], flat.reshape(-1, 3), mesh.normals[used], mesh.uv[faces])


def surface(mesh):
    p = mesh.points[mesh.faces]
    return length(np.cross(p[:, 1] - p[:, 0], p[:, 2] - p[:, 0])).sum() / 2


def colours_of(solids, colours, pattern=None):
    """The colour of each point, by the piece whose surface it lies on."""
    table = {k: linear(v) for k, v in colours.items()}

    def colour_at(p, normals, piece):
        out = np.zeros((len(p), 3))
        for i, solid in enumerate(solids):
            mine = piece == i
            if mine.any():
                out[mine] = np.stack([table[name] for name in solid.paint_at(p[mine])])
        if "lining" in table:
            out[normals[:, 1] < -0.8] = table["lining"]
        if pattern:
            base = (piece == 0) & (out == table["cloth"]).all(axis=1)
            out[base] = pattern(p[base], table["cloth"], table["trim"])
        return out

    return colour_at


def join(meshes):
    offset, out = 0, []
    for m in meshes:
        out.append(m.faces + offset)
        offset += len(m.points)
    mesh = Mesh(
        np.concatenate([m.points for m in meshes]),
        np.concatenate(out),
        np.concatenate([m.normals for m in meshes]),
    )
    if all(m.uv is not None for m in meshes):
        mesh.uv = np.concatenate([m.uv for m in meshes])
    mesh.piece = np.concatenate([m.piece for m in meshes])
    for name in sorted({n for m in meshes for n in m.shapes}):
        mesh.shapes[name] = np.concatenate([m.shapes.get(name, m.points) for m in meshes])
    return mesh


def unfold(mesh, margin=0.012):
    """Lays the surface flat like a sewing pattern: a front and a back, cut where they meet."""
    data = to_blender(mesh, "work")
    work = bpy.data.objects.new("work", data)
    bpy.context.scene.collection.objects.link(work)
    bpy.context.view_layer.objects.active = work
    work.select_set(True)
    middle = mesh.points[mesh.faces].mean(axis=1)
    n = np.cross(
        mesh.points[mesh.faces[:, 1]] - mesh.points[mesh.faces[:, 0]],
        mesh.points[mesh.faces[:, 2]] - mesh.points[mesh.faces[:, 0]],
    )
    front = unit(n)[:, 2] * 0.35 + np.clip(middle[:, 2] * 4, -0.6, 0.6) > 0
    sides = {}
    for i, face in enumerate(mesh.faces):
        for a, b in ((0, 1), (1, 2), (2, 0)):
            sides.setdefault(tuple(sorted((face[a], face[b]))), []).append(i)
    for edge in data.edges:
        near = sides[tuple(sorted(edge.vertices))]
        edge.use_seam = len(near) < 2 or front[near[0]] != front[near[1]]
    data.uv_layers.new(name="UVMap")
    bpy.ops.object.mode_set(mode="EDIT")
    bpy.ops.mesh.select_all(action="SELECT")
    bpy.ops.uv.unwrap(method="ANGLE_BASED", margin=margin)
    bpy.ops.uv.average_islands_scale()
    bpy.ops.uv.pack_islands(margin=margin)
    bpy.ops.object.mode_set(mode="OBJECT")
    uv = np.empty(len(mesh.faces) * 6)
    data.uv_layers[0].data.foreach_get("uv", uv)
    mesh.uv = uv.reshape(-1, 3, 2)
    bpy.data.objects.remove(work)
    bpy.data.meshes.remove(data)
    return mesh


def texels(mesh, side):
    """For every texel that a triangle covers: its row and column, place, normal and piece."""
    rows, places, normals, pieces = [], [], [], []
    seen = np.zeros((side, side), bool)
    n = mesh.normals
    for f, piece, uv in zip(mesh.faces, mesh.piece, mesh.uv * side - 0.5):
        low = np.maximum(np.floor(uv.min(axis=0)).astype(int) - 1, 0)
        high = np.minimum(np.ceil(uv.max(axis=0)).astype(int) + 1, side - 1)
        a, b, c = uv
        area = (b[0] - a[0]) * (c[1] - a[1]) - (c[0] - a[0]) * (b[1] - a[1])
        if abs(area) < 1e-9:
            continue
        u, v = np.meshgrid(np.arange(low[0], high[0] + 1), np.arange(low[1], high[1] + 1))
        u, v = u.ravel(), v.ravel()
        w1 = ((u - a[0]) * (c[1] - a[1]) - (c[0] - a[0]) * (v - a[1])) / area
        w2 = ((b[0] - a[0]) * (v - a[1]) - (u - a[0]) * (b[1] - a[1])) / area
        w = np.stack([1 - w1 - w2, w1, w2], axis=1)
        near = np.sqrt(2 * abs(area)) * 0.02 + 0.9 / max(np.sqrt(abs(area)), 1)
        inside = (w > -near).all(axis=1) & ~seen[v, u]
        exact = (w >= -1e-6).all(axis=1)
        inside |= exact
        u, v, w = u[inside], v[inside], w[inside]
        seen[v, u] |= exact[inside]
        rows.append(np.stack([v, u], axis=1))
        places.append(w @ mesh.points[f])
        normals.append(w @ n[f])
        pieces.append(np.full(len(w), piece))
    return (
        np.concatenate(rows),
        np.concatenate(places),
        unit(np.concatenate(normals)),
        np.concatenate(pieces),
    )


def spread(image, known, steps=6):
    """Carries colour over the edges of the islands, so that filtering finds no background."""
    image, known = image.copy(), known.copy()
    for _ in range(steps):
        total, count = np.zeros_like(image), np.zeros(known.shape)
        for dy, dx in ((0, 1), (0, -1), (1, 0), (-1, 0), (1, 1), (-1, -1), (1, -1), (-1, 1)):
            near = np.roll(known, (dy, dx), (0, 1))
            total += np.roll(image, (dy, dx), (0, 1)) * near[..., None]
            count += near
        grow = ~known & (count > 0)
        image[grow] = total[grow] / count[grow][:, None]
        known |= grow
    image[~known] = image[known].mean(axis=0)
    return image


def linear(colour):
    c = np.array([colour >> 16 & 255, colour >> 8 & 255, colour & 255]) / 255
    return np.where(c <= 0.04045, c / 12.92, ((c + 0.055) / 1.055) ** 2.4)


def display(c):
    c = np.clip(c, 0, 1)
    return np.where(c <= 0.0031308, c * 12.92, 1.055 * c ** (1 / 2.4) - 0.055)


def paint(mesh, name, side, colour_at, around=None, shade=(0.62, 0.56, 0.66), strength=0.8):
    """A texture: the colour of every point, darker where little light gets in."""
    where, places, normals, pieces = texels(mesh, side)
    c = colour_at(places, normals, pieces)
    if around is not None:
        dark = (1 - openness(places, normals, around)) * strength
        c = c * (1 - dark[:, None] * (1 - np.array(shade)))
    image, known = np.zeros((side, side, 3)), np.zeros((side, side), bool)
    image[where[:, 0], where[:, 1]] = display(c)
    known[where[:, 0], where[:, 1]] = True
    return picture(name, spread(image, known))


def picture(name, colours, alpha=None):
    side_y, side_x = colours.shape[:2]
    image = bpy.data.images.new(name, side_x, side_y, alpha=alpha is not None)
    full = np.ones((side_y, side_x, 4), np.float32)
    full[..., :3] = colours
    if alpha is not None:
        full[..., 3] = alpha
    image.pixels.foreach_set(full.ravel())
    image.pack()
    return image


def material(name, image=None, colour=(1, 1, 1), roughness=0.6, cut=False):
    m = bpy.data.materials.new(name)
    m.use_nodes = True
    m.use_backface_culling = True
    shader = m.node_tree.nodes["Principled BSDF"]
    shader.inputs["Roughness"].default_value = roughness
    shader.inputs["Specular"].default_value = 0.5
    shader.inputs["Base Color"].default_value = (*colour, 1)
    if image:
        texture = m.node_tree.nodes.new("ShaderNodeTexImage")
        texture.image = image
        if tuple(colour) == (1, 1, 1):
            m.node_tree.links.new(texture.outputs["Color"], shader.inputs["Base Color"])
        else:
            # The exporter knows a colour times a texture by this node; 6, 7 and 2 are its colours.
            mix = m.node_tree.nodes.new("ShaderNodeMix")
            mix.data_type, mix.blend_type = "RGBA", "MULTIPLY"
            mix.inputs[0].default_value = 1
            mix.inputs[7].default_value = (*colour, 1)
            m.node_tree.links.new(texture.outputs["Color"], mix.inputs[6])
            m.node_tree.links.new(mix.outputs[2], shader.inputs["Base Color"])
        if cut:
            m.node_tree.links.new(texture.outputs["Alpha"], shader.inputs["Alpha"])
            m.blend_method = "CLIP"
    return m


def place(mesh, name, armature, weights, materials, parts=None):
    """A skinned object under the armature. `parts` gives the material of each face."""
    data = to_blender(mesh, name)
    data.polygons.foreach_set("use_smooth", np.ones(len(mesh.faces), bool))
    layer = data.uv_layers.new(name="UVMap")
    layer.data.foreach_set("uv", mesh.uv.ravel())
    for m in materials:
        data.materials.append(m)
    if parts is not None:
        data.polygons.foreach_set("material_index", np.asarray(parts, np.int32))
    n = mesh.normals
    data.use_auto_smooth = True
    data.normals_split_custom_set_from_vertices(
        np.stack([n[:, 0], -n[:, 2], n[:, 1]], axis=1).tolist()
    )
    obj = bpy.data.objects.new(name, data)
    bpy.context.scene.collection.objects.link(obj)
    obj.parent = armature
    modifier = obj.modifiers.new("Armature", "ARMATURE")
    modifier.object = armature
    for bone, share in weights.items():
        group = obj.vertex_groups.new(name=bone)
        for i in np.nonzero(share)[0]:
            group.add([int(i)], float(share[i]), "REPLACE")
    if mesh.shapes:
        obj.shape_key_add(name="Basis")
        for shape, points in mesh.shapes.items():
            key = obj.shape_key_add(name=shape)
            p = points * SCALE
            key.data.foreach_set("co", np.stack([p[:, 0], -p[:, 2], p[:, 1]], axis=1).ravel())
    return obj
