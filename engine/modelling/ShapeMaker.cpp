/*
 * Extrude, Turn and Disc all end in Face, which gathers points, normals, uvs and triangles in flat
 * lists, with no corner shared between faces. Finish finds the corners that stand in one place,
 * blends their normals where the angle is soft and moves the lists into the mesh, so a maker
 * serves for one mesh. Corners meant to coincide must be worked out to the very same numbers, as
 * the welding compares them bit for bit.
 */
#include "engine/modelling/ShapeMaker.h"

#include "engine/modelling/Welded.h"

namespace engine {

// Given uvs need one entry for each corner. Triangles fan out from corner 0, so the face must be
// flat with each corner in sight of that one; four corners give 0 1 2 and 0 2 3.
void ShapeMaker::Face(const std::vector<Vector3>& corners, const std::vector<Vector2>& uvs) {
    Vector3 normal;
    // Summed over the whole fan, as a corner in line with its neighbours may give a triangle
    // without area.
    for (std::size_t i = 2; i < corners.size(); ++i)
        normal += Vector3::Cross(corners[i - 1] - corners[0], corners[i] - corners[0]);
    normal = normal.Normalised();
    Vector3 size{std::abs(normal.x), std::abs(normal.y), std::abs(normal.z)};
    auto first = std::uint32_t(points_.size());
    for (std::size_t i = 0; i < corners.size(); ++i) {
        Vector3 p = corners[i];
        points_.push_back(p);
        normals_.push_back(normal);
        uvs_.push_back(!uvs.empty()                        ? uvs[i]
                       : size.y > std::max(size.x, size.z) ? Vector2(p.x, p.z)
                       : size.x > size.z                   ? Vector2(p.z, p.y)
                                                           : Vector2(p.x, p.y));
        if (i >= 2)
            triangles_.insert(triangles_.end(),
                              {first, first + std::uint32_t(i) - 1, first + std::uint32_t(i)});
    }
}

void ShapeMaker::Extrude(const std::vector<std::vector<Vector2>>& pieces, float depth) {
    auto at = [&](Vector2 p, float side) { return Vector3(p.x, p.y, side * depth / 2); };
    // A side is inner when some piece runs along it the other way, as two clockwise neighbours do;
    // it then gets no wall.
    auto isSide = [&](Vector2 from, Vector2 to) {
        for (const auto& piece : pieces)
            for (std::size_t i = 0; i < piece.size(); ++i)
                if (piece[i] == to && piece[(i + 1) % piece.size()] == from)
                    return false;
        return true;
    };
    for (const auto& piece : pieces) {
        std::vector<Vector3> front, back;
        for (Vector2 corner : piece) {
            front.push_back(at(corner, -1));
            back.insert(back.begin(), at(corner, 1));
        }
        // Corners 0 1 2 3 were put in as 3 2 1 0; turned by one they are 0 3 2 1, and the fan
        // starts at corner 0 again.
        std::ranges::rotate(back, back.end() - 1); // so that both are cut alike
        Face(front);
        Face(back);
    }
    for (const auto& piece : pieces)
        for (std::size_t i = 0; i < piece.size(); ++i) {
            Vector2 from = piece[i], to = piece[(i + 1) % piece.size()];
            if (isSide(from, to))
                Face({at(to, -1), at(from, -1), at(from, 1), at(to, 1)});
        }
}

static Vector3 Around(float radius, float height, int side, int sides) {
    // The remainder makes the last side end on exactly the numbers the first began with, as the
    // welding needs.
    float angle = float(side % sides) / float(sides) * 2 * Pi;
    return {radius * std::cos(angle), height, radius * std::sin(angle)};
}

void ShapeMaker::Turn(const std::vector<Vector2>& profile, int sides) {
    float widest = 0, along = 0;
    for (Vector2 p : profile)
        widest = std::max(widest, p.x);
    // Whole pictures, so that no seam is seen.
    float round = std::max(std::round(2 * Pi * widest), 1.0f);
    for (std::size_t i = 1; i < profile.size(); ++i) {
        Vector2 from = profile[i - 1], to = profile[i];
        float next = along + Vector2::Distance(from, to);
        for (int side = 0; side < sides; ++side) {
            float u = float(side) / float(sides) * round,
                  nextU = float(side + 1) / float(sides) * round;
            std::vector<Vector3> corners{Around(from.x, from.y, side, sides)};
            std::vector<Vector2> uvs{{u, -along}};
            auto add = [&](Vector3 corner, Vector2 uv) {
                corners.push_back(corner);
                uvs.push_back(uv);
            };
            // A corner on the axis would come twice; left out, the face is a triangle.
            if (from.x > 0)
                add(Around(from.x, from.y, side + 1, sides), {nextU, -along});
            add(Around(to.x, to.y, side + 1, sides), {nextU, -next});
            if (to.x > 0)
                add(Around(to.x, to.y, side, sides), {u, -next});
            Face(corners, uvs);
        }
        along = next;
    }
}

// Of facing just the sign of y counts: it picks the order that is clockwise from that side.
void ShapeMaker::Disc(float radius, float height, int sides, Vector3 facing) {
    std::vector<Vector3> corners;
    for (int side = 0; side < sides; ++side)
        corners.push_back(Around(radius, height, facing.y > 0 ? sides - side : side, sides));
    Face(corners);
}

Ref<Mesh> ShapeMaker::Finish(std::string name) {
    auto mesh = Create<Mesh>(std::move(name));
    std::vector<int> vertices = Welded(points_);
    std::vector<std::vector<int>> pointsOf(points_.size());
    for (std::size_t i = 0; i < vertices.size(); ++i)
        pointsOf[std::size_t(vertices[i])].push_back(int(i));
    std::vector<Vector3> normals;
    for (std::size_t i = 0; i < points_.size(); ++i) {
        Vector3 sum;
        // Each is compared with this point's own normal: on a cylinder of 24 sides neighbours
        // differ by 15 degrees (cosine 0.97) and are blended, while the lid at 90 degrees (cosine
        // 0) keeps its edge.
        for (int other : pointsOf[std::size_t(vertices[i])])
            if (Vector3::Dot(normals_[i], normals_[std::size_t(other)]) > SoftAngle)
                sum += normals_[std::size_t(other)];
        normals.push_back(sum.Normalised());
    }
    mesh->SetPoints(std::move(points_));
    mesh->SetNormals(std::move(normals));
    mesh->SetUvs(std::move(uvs_));
    mesh->SetTriangles(0, std::move(triangles_));
    return mesh;
}

} // namespace engine
