// What changes how the triangles of a mesh hang together.
#include "engine/modelling/MeshState.h"
#include "engine/modelling/Welded.h"

#include <unordered_map>

namespace engine {

namespace {

// One triangle taken out of its submesh's list, so that it can change submesh, points or face by
// itself until Put sorts it back. Points are what the mesh draws; vertexOf in the form leads from
// a point to its vertex.
struct Triangle {
    std::array<std::uint32_t, 3> points;
    int subMesh, face;
};

// Goes through the submeshes in order, as faceOf does, so the index in the result is the
// triangle's number in the form. Submeshes of 2 and 1 triangles give the numbers 0, 1 and 2.
std::vector<Triangle> Taken(const MeshForm& form) {
    std::vector<Triangle> triangles;
    for (std::size_t part = 0; part < form.triangles.size(); ++part)
        for (std::size_t i = 0; i + 2 < form.triangles[part].size(); i += 3) {
            const std::uint32_t* points = &form.triangles[part][i];
            triangles.push_back(
                {{points[0], points[1], points[2]}, int(part), form.faceOf[triangles.size()]});
        }
    return triangles;
}

// The reverse of Taken. Every subMesh must already have its list in form.triangles. Faces are
// gathered by submesh first, because faceOf follows that order and the triangles may not:
// submeshes 1, 0 with faces 5, 6 give faceOf {6, 5}.
void Put(const std::vector<Triangle>& triangles, MeshForm& form) {
    for (auto& part : form.triangles)
        part.clear();
    std::vector<std::vector<int>> faces(form.triangles.size());
    for (const Triangle& triangle : triangles) {
        auto& part = form.triangles[std::size_t(triangle.subMesh)];
        part.insert(part.end(), triangle.points.begin(), triangle.points.end());
        faces[std::size_t(triangle.subMesh)].push_back(triangle.face);
    }
    form.faceOf.clear();
    for (const auto& part : faces)
        form.faceOf.insert(form.faceOf.end(), part.begin(), part.end());
    // Comes last, when triangles and faceOf agree again.
    form.Finish();
}

// Pulls faces out of a mesh, with new walls around them.
class Extruder {
public:
    // old_ refers to the form as it was, while form_ is a copy that takes the changes. The members
    // are set up in the order they are declared, and isPulled_ needs triangles_ before it.
    Extruder(EditableMesh::State& state, const std::vector<int>& faces)
        : state_(state), old_(*state.form), form_(std::make_shared<MeshForm>(old_)),
          triangles_(Taken(old_)), isPulled_(triangles_.size()), ways_(state.vertices.size()) {
        for (int face : faces)
            Pull(face);
    }

    // The order matters. Walls are found at the old places, MoveVertices fills ends_ for the two
    // steps after it, and AddWalls appends triangles for which isPulled_ has no entry, so
    // PutOnEnds must be through by then. The state gets its new form only near the end.
    void Run(float distance) {
        FindWalls();
        if (walls_.empty()) // nothing, or all of a closed mesh
            return;
        MoveVertices(distance);
        PutOnEnds();
        // Walls without height are made too, as the face may be pulled later.
        AddWalls(distance == 0 ? 1 : std::abs(distance));
        Put(triangles_, *form_);
        state_.form = form_;
        std::vector<int> changed;
        for (auto [start, end] : ends_)
            changed.insert(changed.end(), {start, end});
        state_.Bend(changed);
    }

private:
    struct Way {
        Vector3 normals; // of the pulled faces at a vertex, together
        int count = 0;
    };
    // The side runs from a to b as in the pulled triangle, which settles which way the wall faces.
    // low is used at the foot and high at the pulled end; both are -1 until AddWalls sets them.
    struct Wall { // grows between two vertices, clockwise around what is pulled
        int a, b, subMesh;
        Vector3 normal;
        int low = -1, high = -1; // bends at a
    };

    void Pull(int face) {
        auto triangles = old_.TrianglesOf(face);
        // A face named twice would count twice in ways_, so its first triangle tells whether it
        // was here before.
        if (triangles.empty() || isPulled_[std::size_t(triangles[0])])
            return;
        Vector3 normal;
        for (int triangle : triangles) {
            isPulled_[std::size_t(triangle)] = true;
            normal += state_.TriangleNormal(triangle);
        }
        // Each face adds one direction of length 1 to a vertex, however many of its triangles meet
        // there; MoveVertices relies on count being a number of faces.
        for (int vertex : state_.VerticesOf({.faces = {face}})) {
            ways_[std::size_t(vertex)].normals += normal.Normalised();
            ++ways_[std::size_t(vertex)].count;
        }
    }

    template <class Use>
    void ForEachSide(Use&& use) const {
        // Walks vertices, not points, so a seam where points are doubled does not look like an
        // edge of the pulled part.
        for (std::size_t i = 0; i < triangles_.size(); ++i)
            for (int k = 0; isPulled_[i] && k < 3; ++k)
                use(old_.Corner(int(i), k), old_.Corner(int(i), (k + 1) % 3), int(i));
    }

    void FindWalls() {
        // Packs both numbers into one and keeps their order, so that 1-2 and 2-1 are different
        // keys.
        auto key = [](int a, int b) { return std::uint64_t(a) << 32 | std::uint64_t(b); };
        std::unordered_map<std::uint64_t, int> sides;
        ForEachSide([&](int a, int b, int) { ++sides[key(a, b)]; });
        ForEachSide([&](int a, int b, int triangle) {
            // A side also walked the other way lies between two pulled triangles and needs no
            // wall. This needs the finished list from the first pass.
            if (a == b || sides.contains(key(b, a)))
                return;
            Vector3 along = state_.vertices[std::size_t(b)] - state_.vertices[std::size_t(a)];
            // Points away from the pulled part: a side along (1, 0, 0) on a face looking up (0, 1,
            // 0) gives (0, 0, 1).
            Vector3 normal = Vector3::Cross(along, state_.TriangleNormal(triangle)).Normalised();
            walls_.push_back({a, b, triangles_[std::size_t(triangle)].subMesh, normal});
        });
    }

    // Each face goes as far as asked, unless they stand too steep to each other.
    void MoveVertices(float distance) {
        // A vertex at a wall gets one twin, however many walls share it, as emplace succeeds only
        // once. The old vertex stays behind as the foot.
        for (const Wall& wall : walls_)
            for (int vertex : {wall.a, wall.b})
                if (ends_.emplace(vertex, int(state_.vertices.size())).second)
                    state_.vertices.push_back(Vector3(state_.vertices[std::size_t(vertex)]));
        for (std::size_t i = 0; i < ways_.size(); ++i) {
            auto end = ends_.find(int(i));
            auto [normals, count] = ways_[i];
            // Moves a vertex so that each face gets the full distance. One face with normal (0, 1,
            // 0) gives 1 / 1, just the distance; two at right angles sum to (1, 1, 0) with count 2
            // and squared length 2, so the vertex moves by the distance along both. The floor of
            // 0.25 stops it from shooting off when normals nearly cancel. Vertices without a
            // pulled face have a zero sum and stay.
            state_.vertices[end == ends_.end() ? i : std::size_t(end->second)] +=
                normals * (distance * float(count) / std::max(normals.LengthSquared(), 0.25f));
        }
    }

    // Points that other triangles keep are doubled.
    void PutOnEnds() {
        // Marks points that at least one unpulled triangle uses; those must stay at the foot.
        std::vector<bool> isKept(old_.vertexOf.size());
        for (std::size_t i = 0; i < triangles_.size(); ++i)
            for (std::uint32_t point : triangles_[i].points)
                isKept[point] = isKept[point] || !isPulled_[i];
        std::unordered_map<std::uint32_t, std::uint32_t> points;
        std::unordered_map<int, int> bends;
        for (std::size_t i = 0; i < triangles_.size(); ++i)
            for (std::uint32_t& point : triangles_[i].points) {
                auto end = isPulled_[i] ? ends_.find(old_.vertexOf[point]) : ends_.end();
                if (end == ends_.end())
                    continue;
                // Starts out as the point itself and changes only if it has to be doubled; later
                // corners with the same point find the answer here.
                auto [known, isNew] = points.emplace(point, point);
                if (isNew) {
                    int oldBend = old_.bendOf[point];
                    // Points that shared a bend go on sharing its copy, so the pulled faces stay
                    // as smooth among themselves as they were, apart from what remains at the
                    // foot.
                    auto [bend, isNewBend] = bends.emplace(oldBend, int(state_.bends.size()));
                    if (isNewBend)
                        state_.bends.push_back(Vector3(state_.bends[std::size_t(oldBend)]));
                    if (isKept[point])
                        known->second = Double(point);
                    form_->vertexOf[known->second] = end->second;
                    form_->bendOf[known->second] = bend->second;
                }
                point = known->second;
            }
    }

    // The lists run side by side, so a new point needs an entry in each one in use. An empty list
    // means the mesh has no such data and must stay empty.
    std::uint32_t Double(std::uint32_t point) {
        auto add = [&](auto& list) {
            if (!list.empty())
                list.push_back(auto(list[point]));
        };
        add(form_->vertexOf);
        add(form_->bendOf);
        add(form_->uvs[0]);
        add(form_->uvs[1]);
        add(form_->colours);
        return std::uint32_t(form_->vertexOf.size() - 1);
    }

    void AddWalls(float height) {
        // Leads from a vertex to the wall that begins there, so that a wall can find its neighbour
        // at b. The whole map and the bends at a must be ready before the second loop asks for
        // them.
        std::unordered_map<int, Wall*> from; // none where several begin
        for (Wall& wall : walls_) {
            wall.low = AddBend(wall.normal);
            wall.high = AddBend(wall.normal);
            auto [known, isNew] = from.emplace(wall.a, &wall);
            if (!isNew)
                known->second = nullptr;
        }
        // New faces are numbered after the old ones, so numbers that callers hold remain right.
        int face = old_.FaceCount();
        for (const Wall& wall : walls_) {
            auto next = from.find(wall.b);
            // Neighbours that differ little in direction share bends and look round; otherwise
            // this wall gets its own at b and the edge stays sharp.
            bool isRound = next != from.end() && next->second &&
                           Vector3::Dot(next->second->normal, wall.normal) > SoftAngle;
            int low = isRound ? next->second->low : AddBend(wall.normal);
            int high = isRound ? next->second->high : AddBend(wall.normal);
            float width = Vector3::Distance(state_.vertices[std::size_t(wall.a)],
                                            state_.vertices[std::size_t(wall.b)]);
            // Each wall has four points of its own, with its width and height as texture
            // coordinates: a wall 2 wide and 0.5 high runs from (0, 0) to (2, 0.5).
            std::uint32_t a = AddPoint(wall.a, wall.low, {0, 0}),
                          b = AddPoint(wall.b, low, {width, 0});
            std::uint32_t endA = AddPoint(ends_.at(wall.a), wall.high, {0, height});
            std::uint32_t endB = AddPoint(ends_.at(wall.b), high, {width, height});
            // Both triangles share the diagonal from endB to a and carry one face number, which
            // moves on after the second.
            triangles_.push_back({{endB, endA, a}, wall.subMesh, face});
            triangles_.push_back({{endB, a, b}, wall.subMesh, face++});
        }
    }

    int AddBend(Vector3 normal) {
        state_.bends.push_back(normal);
        return int(state_.bends.size() - 1);
    }

    // Like Double, keeps the lists the same length, but for a point with no model to copy: both uv
    // channels get the same uv, and the colour is white.
    std::uint32_t AddPoint(int vertex, int bend, Vector2 uv) {
        form_->vertexOf.push_back(vertex);
        form_->bendOf.push_back(bend);
        for (auto& uvs : form_->uvs)
            if (!uvs.empty())
                uvs.push_back(uv);
        if (!form_->colours.empty())
            form_->colours.push_back(Colour::White);
        return std::uint32_t(form_->vertexOf.size() - 1);
    }

    EditableMesh::State& state_;
    const MeshForm& old_;
    std::shared_ptr<MeshForm> form_;
    // The old triangles keep their numbers here, as the walls are appended behind them.
    std::vector<Triangle> triangles_;
    std::vector<bool> isPulled_;
    std::vector<Way> ways_; // of each vertex
    std::vector<Wall> walls_;
    std::map<int, int> ends_; // the new vertex for each at the foot of a wall
};

} // namespace

void EditableMesh::State::Extrude(const std::vector<int>& faces, float distance) {
    // Run puts a new form in place while the Extruder still refers to the old one.
    auto old = form; // lives until all is done
    Extruder(*this, faces).Run(distance);
}

// A submesh and its material have the same number, so giving faces a material means moving their
// triangles to that submesh. The faces keep their numbers.
void EditableMesh::State::SetMaterial(const std::vector<int>& faces,
                                      const Ref<Material>& material) {
    // Submeshes without a material get an empty one, so that a new material lands behind the last
    // submesh.
    materials.resize(form->triangles.size());
    auto found = std::ranges::find(materials, material);
    // Worked out before push_back, which may make the iterator useless. If nothing was found, this
    // is already the number the added material will get.
    int subMesh = int(found - materials.begin());
    if (found == materials.end())
        materials.push_back(material);
    auto next = std::make_shared<MeshForm>(*form);
    std::vector<Triangle> triangles = Taken(*form);
    for (int face : faces)
        for (int triangle : form->TrianglesOf(face))
            triangles[std::size_t(triangle)].subMesh = subMesh;

    // Materials without a triangle go.
    std::vector<int> numbers(materials.size());
    // A mark at first; the loop below turns it into the new number. Marks {0, 1, 1} become {0, 0,
    // 1}, and the first entry is never read, as no triangle has that submesh.
    for (const Triangle& triangle : triangles)
        numbers[std::size_t(triangle.subMesh)] = 1;
    std::vector<Ref<Material>> left;
    for (std::size_t i = 0; i < numbers.size(); ++i)
        if (numbers[i] == 1) {
            numbers[i] = int(left.size());
            left.push_back(materials[i]);
        }
    for (Triangle& triangle : triangles)
        triangle.subMesh = numbers[std::size_t(triangle.subMesh)];
    // Must come before Put, which takes the number of submeshes from this list.
    next->triangles.resize(left.size());
    Put(triangles, *next);
    materials = left;
    // A new form even if nothing moved, by which EditableMesh::Show knows to pass the materials on
    // to the renderer.
    form = next;
}

} // namespace engine
