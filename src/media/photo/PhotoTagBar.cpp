/*
 * Lets fingers move, turn, resize and remove one sticker. A press notes the finger in `touchid`
 * and, in `rotenter`, whether it began on the turning corner; OnDrag then sends that finger's
 * movements to OnRotDrag or Move. PerFrame keeps the frame in step with the focus and with taps
 * elsewhere. `minput` and `Hint` may be missing, so both are checked before use.
 */
#include "media/photo/PhotoTagBar.h"

#include "core/module/MoxEventType.h"
#include "engine/controls/InputField.h"
#include "engine/input/Focus.h"
#include "engine/input/Pointers.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "ui/widgets/PressElsewhere.h"

#include <cmath>

DESCRIBE(PhotoTagBar, Behaviour, FIELDS(icon, frame, rotbar, closebar, minput, Hint),
         METHODS(Clear))

void PhotoTagBar::InitSpriteSize(const Ref<engine::Texture>& texture) {
    icon->SetTexture(texture);
    auto& place = ThisNode().Rectangle();
    // The width stays and the height follows the texture: 400 by 200 gives 0.5, so a sticker 100
    // wide becomes 50 high. The max keeps a width of 0 from being divided by.
    float shape = float(texture->Height()) / float(std::max(texture->Width(), 1));
    place.SetSize({place.Width(), place.Width() * shape});
}

// -- Chosen or not -----------------------------------------------------------------------------------------------

void PhotoTagBar::OnSelectTip() {
    frame->SetActive(true);
    if (Hint)
        Hint->SetEnabled(true);
}
void PhotoTagBar::OnUnselectTip() {
    frame->SetActive(false);
    // If the field kept the focus, PerFrame would bring the frame straight back.
    if (minput)
        minput->Deactivate();
    if (Hint)
        Hint->SetEnabled(false);
}

// A tap beside a sticker takes its frame away.
void PhotoTagBar::PerFrame() {
    if (minput && engine::Focus::Current() == &minput->ThisNode()) // which has that tap for itself
        OnSelectTip();
    if (frame->IsActive() && PressElsewhere::Happens(ThisNode()))
        OnUnselectTip();
}

void PhotoTagBar::Clear() {
    // Sent before the node is destroyed, so that listeners still get a living sticker.
    Watcher::Dispatch(MoxEventType::ReMoveTagBar, Ref<PhotoTagBar>(this));
    Destroy(&ThisNode());
}

// -- Fingers -----------------------------------------------------------------------------------------------------

void PhotoTagBar::OnPointerDown(const engine::PointerEvent& event) {
    // `touchid` alone doesn't turn another finger away: the finger it names must still be down, so
    // one whose release didn't arrive here can't block the sticker.
    const auto holds = [this](const auto& finger) { return finger.pointer == touchid; };
    if (event.pointer != touchid && std::ranges::any_of(engine::Pointers::Down(), holds))
        return; // the first finger keeps it
    touchid = event.pointer;
    // Decided once for the whole drag, so a finger that slides off the corner goes on turning.
    rotenter = event.over && event.over->IsUnder(*rotbar);
    // As the last child, the touched sticker stands in front of its siblings.
    ThisNode().SetSiblingIndex(ThisNode().Parent()->ChildCount() - 1);
    OnSelectTip();
}
void PhotoTagBar::OnPointerUp(const engine::PointerEvent& event) {
    if (event.pointer == touchid)
        touchid.reset();
}

// The press may have been on the words, which hand the drag on.
void PhotoTagBar::OnBeginDrag(const engine::PointerEvent& event) {
    // A second finger gets no further here, because OnPointerDown turns it away while the first is
    // down.
    if (event.pointer != touchid)
        OnPointerDown(event);
}

void PhotoTagBar::OnDrag(const engine::PointerEvent& event) {
    if (event.pointer != touchid)
        return;
    if (rotenter)
        OnRotDrag(event);
    else
        Move(event);
}

// The sticker's middle stays in the photo.
void PhotoTagBar::Move(const engine::PointerEvent& event) {
    Node& around = *ThisNode().Parent();
    Rect area = around.Rectangle().Area();
    // Measured in the parent's units, as the position is. In an area from 0 to 300, a sticker at
    // 290 dragged by 20 stops at 300.
    Vector2 place = Vector2(ThisNode().LocalPosition()) + event.DeltaIn(around);
    ThisNode().SetLocalPosition(
        {std::clamp(place.x, area.x, area.Right()), std::clamp(place.y, area.y, area.Top()), 0});
}

// The corner follows the finger.
void PhotoTagBar::OnRotDrag(const engine::PointerEvent& event) {
    Node& around = *ThisNode().Parent();
    // Both places are taken from the sticker's middle, the point it turns about.
    Vector2 now = event.PositionIn(around) - Vector2(ThisNode().LocalPosition()),
            before = now - event.DeltaIn(around);
    constexpr float Near = 1; // pixels from the middle, where a direction means nothing
    if (now.Length() < Near || before.Length() < Near)
        return;
    // From (10, 0) to (0, 20) the direction goes from 0 to 90 degrees and the distance from 10 to
    // 20, so the sticker turns by 90 degrees and doubles in size.
    float turn = std::atan2(now.y, now.x) - std::atan2(before.y, before.x);
    ThisNode().SetLocalRotation(ThisNode().LocalRotation() *
                                Quaternion::FromAngles({0, 0, turn * 180 / engine::Pi}));
    SetScale(ThisNode().LocalScale().x * now.Length() / before.Length());
}

// The corners stay as large as thumbs need them.
void PhotoTagBar::SetScale(float size) {
    constexpr float Smallest = 0.25f, Largest = 6;
    // Also keeps the size above zero, which the division below needs.
    size = std::clamp(size, Smallest, Largest);
    ThisNode().SetLocalScale({size, size, 1});
    // Undoes the sticker's scale for its corners: at size 2 they get 0.5, and 2 * 0.5 leaves them
    // as they were.
    for (const auto& corner : {rotbar, closebar})
        corner->SetLocalScale(Vector3{1, 1, 1} / size);
}
