// Polyline: a line in the world through points, as wide from every side: a way to walk, a rope, a beam.
//
//   auto line = Create<Node>("way")->Add<Polyline>();
//   line->SetPoints({feet, corner, door});
//   line->colours = {Colour::White, Colour::Clear}; // fades towards the door
#pragma once

#include "engine/draw/Renderer.h"
#include "engine/gfx/MeshBuffer.h"
#include "engine/math/Colour.h"

namespace engine {

class Polyline final : public Renderer {
    DESCRIBED(Polyline)
    ~Polyline() override;

    const std::vector<Vector3>& Points() const { return points_; }
    void SetPoints(std::vector<Vector3> points);
    void SetPoint(int index, Vector3 point); // of those that there are

    float width = 0.1f, endWidth = 0.1f;        // in metres
    std::vector<Colour> colours{Colour::White}; // from the first point to the last
    bool isClosed = false;                      // goes back to its first point
    bool followsNode = false; // its points are in the node's space, not the world's
    bool isFlat = false;      // lies on the ground, and is not turned to whoever looks
    float repeat = 0; // metres until the material's picture begins anew; 0: once for the whole line

    void FieldsChanged() override { SetPoints(std::move(points_)); }

protected:
    void Created() override;
    void Enabled() override;
    void Follow() override;
    void AddTo(DrawList& list) override;

private:
    std::vector<Vector3> points_;
    Box box_; // around them
    std::unique_ptr<MeshBuffer> buffer_;
};

} // namespace engine
