/*
 * Cuts what lies below its node to the node's rectangle, with round corners if asked. Enabling
 * enters the mask in the rectangle's parts and disabling takes it out; both refresh the painter,
 * as does a new radius while the mask runs.
 */
#include "engine/ui/Mask.h"

#include "engine/base/Type.h"
#include "engine/ui/CanvasPainter.h"
#include "engine/ui/Rectangle.h"

namespace engine {

DESCRIBE(Mask, Behaviour, FIELDS(radius_))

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

Radii Mask::CornerRadii() const {
    Vector2 size = ThisNode().Rectangle().Size();
    return radius_.For(size).FittedTo(size);
}

void Mask::SetCornerRadii(const Radius& radius) {
    radius_ = radius;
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
    // In a corner, within its circle.
    Radii radii = CornerRadii();
    // Here y counts upwards. In a square of 100 with radius 20, the point 5, 95 is 5 inwards both
    // ways, so 21.2 from the circle's centre and outside.
    bool left = point.x < area.Centre().x, top = point.y >= area.Centre().y;
    float radius = top    ? left ? radii.topLeft : radii.topRight
                   : left ? radii.bottomLeft
                          : radii.bottomRight;
    Vector2 inwards{left ? point.x - area.x : area.Right() - point.x,
                    top ? area.Top() - point.y : point.y - area.y};
    return inwards.x >= radius || inwards.y >= radius ||
           (inwards - Vector2{radius, radius}).Length() <= radius;
}

} // namespace engine
