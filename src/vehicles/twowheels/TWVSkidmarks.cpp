/*
 * Keeps tyre marks in a ring and draws them as one mesh, a flat piece between each mark and the
 * one before it. AddSkidMark only writes the mark and sets updated; LateFrame then builds the
 * whole mesh anew, once a frame however many marks came in. Numbers of marks go on growing, and At
 * finds their places in the ring.
 */
#include "vehicles/twowheels/TWVSkidmarks.h"

#include "engine/draw/MeshRenderer.h"
#include "engine/draw/Ribbon.h"

namespace TwoWheelVehicle {

DESCRIBE(TWVSkidmarks, Behaviour)

using engine::Mesh, engine::MeshRenderer;

Ref<TWVSkidmarks> TWVSkidmarks::Make() { return Create<Node>("TWVSkidmarks")->Add<TWVSkidmarks>(); }

void TWVSkidmarks::Created() {
    // The ring gets its size here only. As At counts by maxMarks, a larger value set later would
    // lead past the end.
    skidmarks.resize(std::size_t(maxMarks));
    mesh_ = Create<Mesh>("skid marks");
    auto renderer = ThisNode().GetOrAdd<MeshRenderer>();
    renderer->SetMesh(mesh_);
    renderer->SetMaterial(engine::SoftBand());
    renderer->SetCastsShadows(false);
}

void TWVSkidmarks::Destroyed() { Destroy(mesh_); }

int TWVSkidmarks::AddSkidMark(Vector3 pos, Vector3 normal, float intensity, int lastIndex) {
    if (intensity < 0)
        return -1;
    markSection mark;
    mark.pos = pos + normal * groundOffset;
    mark.normal = normal;
    mark.intensity = std::min(intensity, 1.f);
    mark.lastIndex = lastIndex;
    if (lastIndex >= 0) {
        markSection& last = At(lastIndex);
        // Lies on the ground, across the trail: at a width of 0.075 each edge is 0.0375 from the
        // middle.
        Vector3 aside = Vector3::Cross(mark.pos - last.pos, normal).Normalised() * (markWidth / 2);
        mark.posl = mark.pos + aside;
        mark.posr = mark.pos - aside;
        // The first mark of a trail has no direction yet, so it gets its edges when the second one
        // shows where the trail goes.
        if (last.lastIndex < 0) {
            last.posl = last.pos + aside;
            last.posr = last.pos - aside;
        }
    }
    // With room for 8, mark 8 takes the place of mark 0.
    At(numMarks) = mark;
    updated = true;
    return numMarks++;
}

void TWVSkidmarks::LateFrame() {
    if (!std::exchange(updated, false))
        return;
    std::vector<Vector3> points, normals;
    std::vector<Vector2> uvs;
    std::vector<engine::Colour> colours;
    std::vector<std::uint32_t> triangles;
    auto add = [&](const markSection& mark, float along) {
        for (int side : {0, 1}) {
            points.push_back(side == 0 ? mark.posl : mark.posr);
            normals.push_back(mark.normal);
            uvs.emplace_back(along, float(side));
            colours.push_back({0, 0, 0, mark.intensity});
        }
    };
    for (int i = 0; i < std::min(numMarks, maxMarks); ++i) {
        const markSection& mark = At(i);
        // After 10 marks the ring holds numbers 2 to 9, and a piece is drawn only if its lastIndex
        // is 3 or more. Without this test a mark would be joined to a newer one that has taken the
        // old one's place.
        if (mark.lastIndex < 0 || mark.lastIndex <= numMarks - maxMarks)
            continue; // it begins a trail, or the one before it is gone
        auto first = std::uint32_t(points.size());
        add(At(mark.lastIndex), 0);
        add(mark, 1);
        // Corners 0 and 1 are left and right of the older mark, 2 and 3 those of the newer one.
        // Both triangles, 0-2-1 and 2-3-1, go round the same way and so face the same side.
        for (unsigned corner : {0, 2, 1, 2, 3, 1})
            triangles.push_back(first + corner);
    }
    mesh_->SetPoints(std::move(points));
    mesh_->SetNormals(std::move(normals));
    mesh_->SetUvs(std::move(uvs));
    mesh_->SetColours(std::move(colours));
    mesh_->SetTriangles(0, std::move(triangles));
}

} // namespace TwoWheelVehicle
