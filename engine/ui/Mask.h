// Mask: nothing below its node shows or meets pointers outside the node's rectangle. Masks inside
// masks cut further.
#pragma once

#include "engine/gfx/PaintClip.h"
#include "engine/scene/Behaviour.h"
#include "engine/ui/ThemeValues.h"

namespace engine {

class Mask final : public Behaviour {
    DESCRIBED(Mask)
    Mask();

    Radii CornerRadii() const; // for its size as it is
    void SetCornerRadii(const Radius& radius);

    bool Covers(Vector2 point) const; // a point of the node's own space

protected:
    void FieldsChanged() override;
    void Enabled() override;
    void Disabled() override;

private:
    friend class CanvasPainter;
    Radius radius_;

    // As of the last picture; made anew when it moved.
    PaintClipRef clip_, outer_;
    Matrix4 place_;
    Rect area_;
};

} // namespace engine
