/*
 * Makes coarser triangle lists for a mesh with meshoptimizer, one shape for each allowed error and
 * one for shadows. Each part goes through Fewer, which simplifies it, compares the result with the
 * original piece by piece and tries again with less error where they differ. Shading then chooses
 * a normal for each corner and adds points to the shape where the mesh's own normal doesn't fit. A
 * number in the resulting triangles below the count of the mesh's points means one of those; from
 * there on it counts through the shape's own points.
 */
#include "engine/draw/Simplify.h"

#include "engine/gfx/MeshBuffer.h"

#include <algorithm>
#include <meshoptimizer.h>
#include <numeric>
#include <unordered_map>

namespace engine {

namespace {

// The cross product of two sides points along the triangle's normal and is twice as long as its
// surface, so sums of these weigh large triangles more.
Vector3 Across(const std::vector<Vector3>& points, const std::uint32_t* triangle) {
    const Vector3 a = points[triangle[0]];
    return Vector3::Cross(points[triangle[1]] - a, points[triangle[2]] - a);
}

// What hangs together by triangles, also where points only share their place. Each piece has the
// number of one of its points.
class Pieces {
public:
    // Builds a forest in which above_ leads from a point towards the one that stands for its
    // piece. It keeps a reference to the points, which must outlive it.
    Pieces(const std::vector<Vector3>& points, const Triangles& triangles)
        : points_(points), above_(points.size()) {
        std::iota(above_.begin(), above_.end(), 0);
        Triangles joined(triangles.size());
        // Gives points at the same position one common number, so that seams, where normals or
        // colours split a point, don't cut a piece in two.
        meshopt_generateShadowIndexBuffer(joined.data(), triangles.data(), triangles.size(),
                                          points.data(), points.size(), sizeof(Vector3),
                                          sizeof(Vector3));
        for (std::size_t i = 0; i < joined.size(); ++i) {
            // First a point joins the one that shares its place, then that one joins the first
            // corner of its triangle: corner 4 joins corner 3.
            above_[Of(triangles[i])] = Of(joined[i]);
            above_[Of(joined[i])] = Of(joined[i - i % 3]);
        }
    }
    std::uint32_t Of(std::uint32_t point) {
        // Halves the path on its way up, so that later calls for the same points are short.
        while (above_[point] != point)
            point = above_[point] = above_[above_[point]];
        return point;
    }
    struct Look {
        float surface = 0;        // twice as large
        // Divided by the surface, these give the mean colour and the mean square. Fine stripes and
        // an even grey can have the same mean, but their squares differ.
        Vector3 colour, contrast; // sums over the surface: of colours and of their squares
    };
    // The result has an entry for each point, but just those that stand for a piece are filled.
    // The triangles may be simplified ones, because these still use the same points and so the
    // same pieces.
    std::vector<Look> Looks(const std::vector<Colour>& colours, const Triangles& triangles) {
        std::vector<Look> looks(points_.size());
        for (std::size_t i = 0; i < triangles.size(); i += 3) {
            Look& look = looks[Of(triangles[i])];
            const float surface = Across(points_, &triangles[i]).Length();
            look.surface += surface;
            // Without colours the sums stay zero, and IsAlike then decides by surface alone.
            for (std::size_t corner = i; corner < i + 3 && !colours.empty(); ++corner) {
                const Colour c = colours[triangles[corner]];
                look.colour += Vector3{c.r, c.g, c.b} * (surface / 3);
                look.contrast += Vector3{c.r * c.r, c.g * c.g, c.b * c.b} * (surface / 3);
            }
        }
        return looks;
    }

private:
    const std::vector<Vector3>& points_;
    std::vector<std::uint32_t> above_;
};

// Of a piece with surface 10, at least 3.5 must remain; after that, mean colour and mean square
// may each move by less than 0.04. A piece that had no surface at all counts as alike when it is
// gone.
bool IsAlike(const Pieces::Look& simple, const Pieces::Look& whole) {
    constexpr float Enough = 0.35f, Seen = 0.04f;
    if (simple.surface < Enough * whole.surface)
        return false;
    const float one = 1 / std::max(simple.surface, 1e-12f),
                other = 1 / std::max(whole.surface, 1e-12f);
    return Vector3::Distance(simple.colour * one, whole.colour * other) < Seen &&
           Vector3::Distance(simple.contrast * one, whole.contrast * other) < Seen;
}

// Pieces keep more where they would change too much: wires are thinner than the error that is allowed,
// and would be gone, and so would what is painted on flat ground.
Triangles Fewer(const std::vector<Vector3>& points, const std::vector<Colour>& colours,
                const Triangles& triangles, float error) {
    // The error is halved after each try, so the last one allows a 32nd of the first.
    constexpr int Tries = 6;
    if (triangles.empty())
        return {};
    Pieces pieces(points, triangles);
    const std::vector<Pieces::Look> whole = pieces.Looks(colours, triangles);
    Triangles result, left = triangles;
    for (int i = 0; i < Tries && !left.empty(); ++i, error /= 2) {
        Triangles fewer(left.size());
        // The wanted count is 0, so the error alone stops it. The error is a share of the mesh's
        // size, not a length, and the returned count cuts the list to what was written.
        fewer.resize(meshopt_simplify(fewer.data(), left.data(), left.size(), &points[0].x,
                                      points.size(), sizeof(Vector3), 0, error, 0, nullptr));
        const std::vector<Pieces::Look> simple = pieces.Looks(colours, fewer);
        // Copies the triangles of those pieces that did, or didn't, come out alike. Both calls
        // below ask the same question of the same looks, so a piece goes over as a whole:
        // simplified into the result, or untouched into the next try.
        auto move = [&](Triangles& from, Triangles& to, bool isDone) {
            for (std::size_t corner = 0; corner < from.size(); corner += 3)
                if (const auto piece = pieces.Of(from[corner]);
                    IsAlike(simple[piece], whole[piece]) == isDone)
                    to.insert(to.end(), &from[corner], &from[corner] + 3);
        };
        move(fewer, result, true);
        Triangles next;
        move(left, next, false);
        left = std::move(next);
    }
    // What still looked different with the smallest error stays as it was in the mesh.
    result.insert(result.end(), left.begin(), left.end());
    return result;
}

// Where a rounded edge has become a sharp one, its normals would shade the flat sides beside it: points
// there take one from the sides that they join, as far as those are no edge.
class Shading {
public:
    // All parts of a shape go through one Shading, so that they share the points it adds. The
    // shape must stay where it is until the last Add.
    Shading(const std::vector<Vector3>& points, const std::vector<Vector3>& normals,
            SimpleShape& shape)
        : points_(points), normals_(normals), shape_(shape) {}

    // Adds a part even for an empty list, so that the parts keep their numbers. Sides are gathered
    // from this part alone.
    void Add(const Triangles& triangles) {
        Triangles places(triangles.size());
        if (!triangles.empty())
            meshopt_generateShadowIndexBuffer(places.data(), triangles.data(), triangles.size(),
                                              points_.data(), points_.size(), sizeof(Vector3),
                                              sizeof(Vector3));
        around_.clear();
        for (std::size_t i = 0; i < triangles.size(); ++i)
            around_.push_back({places[i], Across(points_, &triangles[i - i % 3])});
        // NormalAt searches this list by halves, which needs it in order.
        std::ranges::sort(around_, {}, &Side::place);
        Triangles& part = shape_.parts.emplace_back();
        for (std::size_t i = 0; i < triangles.size(); ++i)
            part.push_back(PointFor(triangles[i],
                                    NormalAt(triangles[i], places[i],
                                             Across(points_, &triangles[i - i % 3]).Normalised())));
    }

private:
    struct Side {
        std::uint32_t place;
        Vector3 across; // as long as it is large
    };

    // The mesh's own normal stays while it is within 20 degrees of the triangle's side, which must
    // have length 1. Otherwise the sides around the place that differ by less than 41 degrees are
    // added up, larger ones weighing more.
    Vector3 NormalAt(std::uint32_t point, std::uint32_t place, Vector3 side) const {
        constexpr float Alike = 0.94f, Edge = 0.75f; // 20 and 41 degrees
        constexpr int Many = 60;                     // a cone's tip, which would take minutes
        if (Vector3::Dot(normals_[point], side) > Alike)
            return normals_[point];
        const auto around = std::ranges::equal_range(around_, place, {}, &Side::place);
        if (around.size() > Many)
            return side;
        Vector3 sum;
        for (const Side& other : around)
            if (Vector3::Dot(other.across.Normalised(), side) > Edge)
                sum += other.across;
        return sum.Normalised();
    }

    std::uint32_t PointFor(std::uint32_t from, Vector3 normal) {
        // NormalAt hands back the very same normal when it fits, so an exact comparison is enough
        // here.
        if (normal == normals_[from])
            return from;
        // Normals that pack to the same number share one added point for the same mesh point, and
        // the first of them is kept.
        const std::uint64_t key = std::uint64_t(from) << 32 | PackDirection(normal);
        const auto [known, isNew] = known_.emplace(key, std::uint32_t(shape_.points.size()));
        if (isNew)
            shape_.points.push_back({from, normal});
        // With 100 points in the mesh, the third added one is number 102.
        return std::uint32_t(points_.size()) + known->second;
    }

    const std::vector<Vector3>&points_, &normals_;
    SimpleShape& shape_;
    std::vector<Side> around_; // by their places
    std::unordered_map<std::uint64_t, std::uint32_t> known_;
};

} // namespace

std::vector<SimpleShape> Simplify(const std::vector<Vector3>& points,
                                  const std::vector<Vector3>& normals,
                                  const std::vector<Colour>& colours,
                                  const std::vector<Triangles>& parts,
                                  const std::vector<float>& errors, float shadowError) {
    // After a shape with 3000 corners, the next must have fewer than 2550 to be kept.
    constexpr float WorthIt = 0.85f;
    std::vector<SimpleShape> shapes;
    // Turns lengths into the shares that Fewer takes: in a mesh of size 2, an error of 0.5 is
    // first cut to 0.2 and passed as 0.1. A mesh without extent gets no shapes, which also avoids
    // dividing by zero.
    const float size =
        points.empty() ? 0 : meshopt_simplifyScale(&points[0].x, points.size(), sizeof(Vector3));
    if (!(size > 0))
        return shapes;
    auto corners = [](const std::vector<Triangles>& all) {
        std::size_t sum = 0;
        for (const Triangles& part : all)
            sum += part.size();
        return float(sum);
    };
    float before = corners(parts);
    auto add = [&](SimpleShape shape) {
        if (const float after = corners(shape.parts); after < before * WorthIt) {
            // The measure is the last shape that was kept, not the last that was tried.
            before = after;
            shapes.push_back(std::move(shape));
        }
    };
    for (float error : errors) {
        SimpleShape shape{.error = std::min(error, size / 10), .points = {}, .parts = {}};
        Shading shading(points, normals, shape);
        for (const Triangles& part : parts)
            shading.Add(Fewer(points, colours, part, shape.error / size));
        add(std::move(shape));
    }
    SimpleShape shadow{
        .error = std::min(shadowError, size / 10), .isForShadows = true, .points = {}, .parts = {}};
    // Shadows show neither colours nor normals, so painted pieces may shrink further and no points
    // are added.
    for (const Triangles& part : parts)
        shadow.parts.push_back(Fewer(points, {}, part, shadow.error / size));
    add(std::move(shadow));
    return shapes;
}

} // namespace engine
