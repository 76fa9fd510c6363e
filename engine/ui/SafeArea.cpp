/*
 * Turns the safe area into anchors, as parts of the screen's size, when enabled and again in
 * LateFrame(), so that later changes are followed.
 */
#include "engine/ui/SafeArea.h"

#include "engine/base/Type.h"
#include "engine/device/Device.h"
#include "engine/ui/Rectangle.h"

namespace engine {

DESCRIBE(SafeArea, Behaviour)

SafeArea::SafeArea() { ThisNode().AddRectangle(); }
void SafeArea::Enabled() { Fit(); }
void SafeArea::LateFrame() { Fit(); }

void SafeArea::Fit() {
    Vector2 screen = Device::ScreenSize();
    // Without a size there is nothing to divide by; the anchors stay.
    if (screen.x <= 0 || screen.y <= 0)
        return;
    Rect safe = Device::SafeArea();
    class Rectangle& rectangle = ThisNode().Rectangle();
    Vector2 min{safe.x / screen.x, safe.y / screen.y};
    Vector2 max{safe.Right() / screen.x, safe.Top() / screen.y};
    // Spares the rectangle an update while nothing changes.
    if (rectangle.AnchorMin() == min && rectangle.AnchorMax() == max)
        return;
    rectangle.SetAnchors(min, max);
    rectangle.SetOffsets({}, {});
}

} // namespace engine
