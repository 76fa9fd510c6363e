/*
 * Shortens its node in late frames by what the keyboard covers of the parent.
 */
#include "ui/widgets/LowerForKeyboard.h"

#include "engine/ui/AboveKeyboard.h"
#include "engine/ui/Rectangle.h"

DESCRIBE(LowerForKeyboard, Behaviour, FIELDS(least_))

void LowerForKeyboard::LateFrame() {
    const Node& area = *ThisNode().Parent();
    const float covered = engine::AboveKeyboard::Over(area);
    // With 1000 high and 300 covered, 700 are left and the node gives way by 300; with 700
    // covered, 300 would be under 400, so it keeps its full height.
    const float less = area.Rectangle().Height() - covered < least_ ? 0 : covered;
    engine::Rectangle& place = ThisNode().Rectangle();
    if (place.SizeDelta().y != -less)
        place.SetSizeDelta({place.SizeDelta().x, -less});
}
