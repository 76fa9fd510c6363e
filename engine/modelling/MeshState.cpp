/*
 * Turns a Mesh into a state that can be edited, and back. Read welds points into vertices, gathers
 * like normals into bends, joins flat neighbouring triangles into faces and lets Finish derive the
 * lookup tables. The form, which says how things hang together, is shared between states and not
 * changed once Read has returned it, so comparing its pointer tells whether two states are built
 * alike. Moving vertices changes just the vertices and bends; Bend renews the normals around them,
 * and WriteTo spreads both over the points again.
 */
#include "engine/modelling/MeshState.h"

#include "engine/modelling/Welded.h"

namespace engine {

// -- How triangles hang together ---------------------------------------------------------------------

namespace {

// The edge is a key of both vertex numbers, so sorting brings triangles with a common edge side by
// side.
struct Side { // of a triangle
    std::uint64_t edge;
    int triangle;
    bool operator<(const Side& other) const {
        return std::tie(edge, triangle) < std::tie(other.edge, other.triangle);
    }
};

// Those of one edge stand together.
std::vector<Side> SidesOf(const MeshForm& form) {
    std::vector<Side> sides;
    int count = int(form.corners.size() / 3);
    sides.reserve(form.corners.size());
    for (int triangle = 0; triangle < count; ++triangle)
        for (int i = 0; i < 3; ++i) {
            // The smaller number goes into the upper half, so 3 to 7 and 7 to 3 give the same key.
            // A side whose ends were welded into one vertex is no edge and is left out.
            auto a = std::uint64_t(form.Corner(triangle, i)),
                 b = std::uint64_t(form.Corner(triangle, (i + 1) % 3));
            if (a != b)
                sides.push_back({std::min(a, b) << 32 | std::max(a, b), triangle});
        }
    // Side has no comparison but <, which is too little for the default order of ranges::sort.
    std::ranges::sort(sides, std::less<>());
    return sides;
}

// Needs sorted sides. A run holds at least one side, so the callers may read sides[0].
template <class Use>
void ForEachEdge(const std::vector<Side>& sides, Use&& use) {
    for (std::size_t first = 0, end; first < sides.size(); first = end) {
        for (end = first + 1; end < sides.size() && sides[end].edge == sides[first].edge;)
            ++end;
        use(std::span(sides).subspan(first, end - first));
    }
}

// Grows each face from a triangle over all neighbours in its plane.
std::vector<int> FindFaces(const EditableMesh::State& state, const std::vector<int>& subMeshOf) {
    const MeshForm& form = *state.form;
    std::size_t count = form.corners.size() / 3;
    std::vector<std::array<int, 3>> neighbours(count, {-1, -1, -1});
    ForEachEdge(SidesOf(form), [&](std::span<const Side> sides) {
        if (sides.size() != 2) // at an edge of more than two nobody knows which belong together
            return;
        // There is a free place to find: a triangle has at most three sides, and each of them adds
        // one neighbour at most.
        auto add = [&](int to, int neighbour) {
            *std::ranges::find(neighbours[std::size_t(to)], -1) = neighbour;
        };
        add(sides[0].triangle, sides[1].triangle);
        add(sides[1].triangle, sides[0].triangle);
    });
    std::vector<Vector3> normals(count);
    for (std::size_t i = 0; i < count; ++i)
        normals[i] = state.TriangleNormal(int(i)).Normalised();

    std::vector<int> faces(count, -1), waiting;
    int face = 0;
    // Faces are numbered without gaps, by their lowest triangle; Finish counts on that when it
    // takes the highest number plus one as their count.
    for (std::size_t seed = 0; seed < count; ++seed) {
        if (faces[seed] >= 0)
            continue;
        faces[seed] = face;
        waiting.push_back(int(seed));
        while (!waiting.empty()) {
            int triangle = waiting.back();
            waiting.pop_back();
            // Compared with the seed, not with the triangle before, or a gentle curve would creep
            // into one face. The limit is about 0.8 degrees: in a strip that turns by 0.5 at each
            // triangle, the second joins the first and the third, at 1.0, starts anew. A face also
            // stays within one sub-mesh.
            for (int next : neighbours[std::size_t(triangle)])
                if (next >= 0 && faces[std::size_t(next)] < 0 &&
                    subMeshOf[std::size_t(next)] == subMeshOf[seed] &&
                    Vector3::Dot(normals[seed], normals[std::size_t(next)]) > 0.9999f) {
                    // Marked before it waits, so that no triangle is put in line twice.
                    faces[std::size_t(next)] = face;
                    waiting.push_back(next);
                }
        }
        ++face;
    }
    return faces;
}

} // namespace

std::span<const int> MeshForm::TrianglesOf(int face) const {
    if (face < 0 || face >= FaceCount())
        return {};
    auto first = std::size_t(facesStart[std::size_t(face)]),
         end = std::size_t(facesStart[std::size_t(face) + 1]);
    return std::span(trianglesOfFaces).subspan(first, end - first);
}

// Needs triangles, vertexOf and faceOf; it rebuilds the rest from them and may be called again
// after they change.
void MeshForm::Finish() {
    corners.clear();
    for (const auto& part : triangles)
        corners.insert(corners.end(), part.begin(), part.end());

    // Counting sort. With faceOf {0, 1, 0} the counts, kept one place further on, are {0, 2, 1}
    // and add up to the starts {0, 2, 3}; the triangles then stand as {0, 2, 1}. The extra start
    // at the end lets TrianglesOf read the end of the last face.
    int faces = faceOf.empty() ? 0 : std::ranges::max(faceOf) + 1;
    facesStart.assign(std::size_t(faces) + 1, 0);
    for (int face : faceOf)
        ++facesStart[std::size_t(face) + 1];
    for (std::size_t i = 1; i < facesStart.size(); ++i)
        facesStart[i] += facesStart[i - 1];
    trianglesOfFaces.resize(faceOf.size());
    auto next = facesStart;
    for (std::size_t i = 0; i < faceOf.size(); ++i)
        trianglesOfFaces[std::size_t(next[std::size_t(faceOf[i])]++)] = int(i);

    // An edge inside a face is dropped, while open borders and edges of more than two triangles
    // stay. A cube of 12 triangles has 18 edges, of which the 6 diagonals go. The smaller vertex
    // number comes first, as in the key.
    edges.clear();
    ForEachEdge(SidesOf(*this), [&](std::span<const Side> sides) {
        if (sides.size() != 2 ||
            faceOf[std::size_t(sides[0].triangle)] != faceOf[std::size_t(sides[1].triangle)])
            edges.push_back({int(sides[0].edge >> 32), int(sides[0].edge & 0xFFFFFFFF)});
    });
}

// -- Between the mesh and here -----------------------------------------------------------------------

EditableMesh::State EditableMesh::State::Read(const Mesh& mesh) {
    State state;
    auto form = std::make_shared<MeshForm>();
    state.form = form;
    // The state then has no vertices and no faces, but its tables are valid.
    if (!mesh.Mistake().empty()) // the drawing logs the mistake
        return form->Finish(), state;
    const std::vector<Vector3>& points = mesh.Points();
    form->vertexOf = Welded(points);
    std::vector<int> subMeshOf;
    for (int i = 0; i < mesh.SubMeshCount(); ++i) {
        form->triangles.push_back(mesh.Triangles(i));
        subMeshOf.insert(subMeshOf.end(), form->triangles.back().size() / 3, i);
    }
    for (int channel : {0, 1})
        form->uvs[channel] = mesh.Uvs(channel);
    form->colours = mesh.Colours();

    // A vertex stands where its first point does. This relies on Welded numbering vertices as they
    // first appear: with {0, 1, 0, 2} the points 0, 1 and 3 are taken.
    for (std::size_t i = 0; i < points.size(); ++i)
        if (form->vertexOf[i] == int(state.vertices.size()))
            state.vertices.push_back(points[i]);

    // Of each vertex only the last few bends are compared, since files may have thousands of normals in one place.
    constexpr int compared = 16;
    // The bends of a vertex form a chain: `last` holds its newest, `before` leads from a bend to
    // the one before it, and -1 ends it. Normals within about 1.8 degrees share a bend, so points
    // split just for their uvs stay smooth together, while a cube's corner has one vertex and
    // three bends.
    std::vector<int> last(state.vertices.size(), -1), before;
    for (std::size_t i = 0; i < points.size(); ++i) {
        int& newest = last[std::size_t(form->vertexOf[i])];
        Vector3 normal = mesh.Normals()[i];
        int bend = newest;
        for (int n = 0; bend >= 0 && Vector3::Dot(state.bends[std::size_t(bend)], normal) < 0.9995f;
             ++n)
            bend = n < compared ? before[std::size_t(bend)] : -1;
        if (bend < 0) {
            bend = int(state.bends.size());
            state.bends.push_back(normal);
            before.push_back(std::exchange(newest, bend));
        }
        form->bendOf.push_back(bend);
    }
    // FindFaces reads the corners, and Finish, which fills them too, can't run before the faces
    // are known.
    form->corners.clear();
    for (const auto& part : form->triangles)
        form->corners.insert(form->corners.end(), part.begin(), part.end());
    form->faceOf = FindFaces(state, subMeshOf);
    form->Finish();
    return state;
}

void EditableMesh::State::WriteTo(Mesh& mesh, const MeshForm* written) const {
    std::vector<Vector3> points(form->vertexOf.size()), normals(form->vertexOf.size());
    for (std::size_t i = 0; i < points.size(); ++i) {
        points[i] = vertices[std::size_t(form->vertexOf[i])];
        normals[i] = bends[std::size_t(form->bendOf[i])];
    }
    mesh.SetPoints(std::move(points));
    mesh.SetNormals(std::move(normals));
    // The mesh has this form already, so new points and normals are enough, as while a part is
    // being pulled.
    if (written == form.get())
        return;
    for (int channel : {0, 1})
        mesh.SetUvs(form->uvs[channel], channel);
    mesh.SetColours(form->colours);
    mesh.SetSubMeshCount(int(form->triangles.size()));
    for (std::size_t i = 0; i < form->triangles.size(); ++i)
        mesh.SetTriangles(int(i), form->triangles[i]);
}

// -- Places ------------------------------------------------------------------------------------------

Vector3 EditableMesh::State::TriangleNormal(int triangle) const {
    // The order of the corners decides which way it points; it is zero when they lie in one line.
    Vector3 a = vertices[std::size_t(form->Corner(triangle, 0))];
    return Vector3::Cross(vertices[std::size_t(form->Corner(triangle, 1))] - a,
                          vertices[std::size_t(form->Corner(triangle, 2))] - a);
}

std::vector<int> EditableMesh::State::VerticesOf(const MeshParts& parts) const {
    std::vector<int> found = parts.vertices;
    for (MeshEdge edge : parts.edges)
        found.insert(found.end(), {edge.from, edge.to});
    for (int face : parts.faces)
        for (int triangle : form->TrianglesOf(face))
            for (int i = 0; i < 3; ++i)
                found.push_back(form->Corner(triangle, i));
    // Numbers that the mesh doesn't have are dropped, and a vertex shared by several parts is kept
    // once, so that nobody moves it twice.
    std::erase_if(found, [&](int vertex) { return vertex < 0 || vertex >= int(vertices.size()); });
    std::ranges::sort(found);
    found.erase(std::ranges::unique(found).begin(), found.end());
    return found;
}

// Expects vertex numbers that exist, such as VerticesOf gives. A triangle tilts as soon as one of
// its corners moves, so the bends of all three are marked.
void EditableMesh::State::Bend(const std::vector<int>& moved) {
    std::vector<bool> hasMoved(vertices.size()), isBent(bends.size());
    for (int vertex : moved)
        hasMoved[std::size_t(vertex)] = true;
    const auto& corners = form->corners;
    auto bendAt = [&](std::size_t i) { return std::size_t(form->bendOf[corners[i]]); };
    for (std::size_t i = 0; i < corners.size(); i += 3)
        if (hasMoved[std::size_t(form->vertexOf[corners[i]])] ||
            hasMoved[std::size_t(form->vertexOf[corners[i + 1]])] ||
            hasMoved[std::size_t(form->vertexOf[corners[i + 2]])])
            isBent[bendAt(i)] = isBent[bendAt(i + 1)] = isBent[bendAt(i + 2)] = true;

    // Triangles that didn't move count too where they share a marked bend, or its normal would
    // lose their part.
    std::vector<Vector3> sums(bends.size());
    for (std::size_t i = 0; i < corners.size(); i += 3) {
        if (!isBent[bendAt(i)] && !isBent[bendAt(i + 1)] && !isBent[bendAt(i + 2)])
            continue;
        Vector3 normal = TriangleNormal(int(i / 3)).Normalised();
        // The angle makes the result independent of how a flat side is cut: a cube's corner gets
        // 90 degrees from one triangle or 45 + 45 from two.
        for (std::size_t k = 0; k < 3; ++k) { // as much as the triangle fills of the corner
            auto at = [&](std::size_t n) {
                return vertices[std::size_t(form->vertexOf[corners[i + (k + n) % 3]])];
            };
            float angle = Vector3::Angle(at(1) - at(0), at(2) - at(0));
            // A triangle without area may give no angle, and one NaN would spoil the whole sum.
            if (std::isfinite(angle))
                sums[bendAt(i + k)] += normal * angle;
        }
    }
    // Where the normals cancel out or nothing was added, the old one stays, since a sum near zero
    // has no direction.
    for (std::size_t i = 0; i < bends.size(); ++i)
        if (isBent[i] && sums[i].Length() > 1e-3f)
            bends[i] = sums[i].Normalised();
}

} // namespace engine
