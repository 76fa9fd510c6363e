// Mask: nothing below its node shows or meets pointers outside the node's rectangle. Masks inside
// masks cut further.
#pragma once

#include "engine/gfx/PaintClip.h"
#include "engine/scene/Behaviour.h"

namespace engine {

class Mask final : public Behaviour {
    DESCRIBED(Mask)
    Mask();

    // Of the rectangle's corners. Half of its smaller side makes a circle.
    Radii CornerRadii() const { return {radii_.x, radii_.y, radii_.z, radii_.w}; }
    void SetCornerRadii(const Radii& radii);
    static constexpr float Round = 1e6f; // radii that don't fit are shrunk

    bool Covers(Vector2 point) const; // a point of the node's own space

protected:
    void FieldsChanged() override;
    void Enabled() override;
    void Disabled() override;

private:
    friend class CanvasPainter;
    Vector4 radii_; // top left, top right, bottom right, bottom left

    // As of the last picture; made anew when it moved.
    PaintClipRef clip_, outer_;
    Matrix4 place_;
    Rect area_;
};

} // namespace engine
