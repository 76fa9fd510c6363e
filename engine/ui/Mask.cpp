#include "engine/ui/Mask.h"

#include "engine/base/Type.h"
#include "engine/ui/CanvasPainter.h"
#include "engine/ui/Rectangle.h"

namespace engine {

DESCRIBE(Mask, Behaviour, FIELDS(radii_))

Mask::Mask() { ThisNode().AddRectangle(); }

void Mask::Enabled() {
    clip_ = nullptr;
    ThisNode().Rectangle().parts.mask = this;
    CanvasPainter::Refresh(ThisNode());
}

void Mask::Disabled() {
    ThisNode().Rectangle().parts.mask = nullptr;
    CanvasPainter::Refresh(ThisNode());
}

void Mask::SetCornerRadii(const Radii& radii) {
    radii_ = {radii.topLeft, radii.topRight, radii.bottomRight, radii.bottomLeft};
    FieldsChanged();
}

void Mask::FieldsChanged() {
    clip_ = nullptr;
    if (IsRunning())
        CanvasPainter::Refresh(ThisNode());
}

bool Mask::Covers(Vector2 point) const {
    Rect area = ThisNode().Rectangle().Area();
    if (!area.Contains(point))
        return false;
    // In a corner, within its circle. Radii that don't fit are shrunk together.
    Radii radii = CornerRadii();
    float fit = std::min(
        1.0f, std::min({area.width / std::max(radii.topLeft + radii.topRight, 1e-6f),
                        area.width / std::max(radii.bottomLeft + radii.bottomRight, 1e-6f),
                        area.height / std::max(radii.topLeft + radii.bottomLeft, 1e-6f),
                        area.height / std::max(radii.topRight + radii.bottomRight, 1e-6f)}));
    bool left = point.x < area.Centre().x, top = point.y >= area.Centre().y;
    float radius = fit * (top    ? left ? radii.topLeft : radii.topRight
                          : left ? radii.bottomLeft
                                 : radii.bottomRight);
    Vector2 inwards{left ? point.x - area.x : area.Right() - point.x,
                    top ? area.Top() - point.y : point.y - area.y};
    return inwards.x >= radius || inwards.y >= radius ||
           (inwards - Vector2{radius, radius}).Length() <= radius;
}

} // namespace engine
