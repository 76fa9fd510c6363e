/*
 * Keeps a panel of buttons beside one chosen thing in the world and turns presses and drags on it
 * into changes of that thing's node. Enter takes the thing; from then on PerFrame raises or lowers
 * it while a button is held, and Follow places the panel near it or hides it. The thing is told of
 * a turn or scaling at once, and of a change of height when the button is let go. LetGo has to run
 * before buildObject changes, because Hold reports to whatever is set there.
 */
#include "editor/components/OperationHandleUI.h"

#include "components/lighting/PTCMoveGameBase.h"
#include "engine/controls/Button.h"
#include "engine/draw/Camera.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Rectangle.h"
#include "ui/widgets/HoldButton.h"
#include "ui/widgets/UGUIDargEvent.h"
#include "util/ConstantUtils.h"

#include <algorithm>

DESCRIBE(OperationHandleUI, AnimatorEditor::AddGroupBase,
         FIELDS(MoveIcon, Rotate_But, Scale_Min, Scale_Max, Up, Down))

void OperationHandleUI::Created() {
    AddGroupBase::Created();
    MoveIcon->onBeginDrag = {this, &OperationHandleUI::OnMoveGizmoDragBegin};
    MoveIcon->onDrag = {this, &OperationHandleUI::OnMoveGizmoDragUpdata};
    MoveIcon->onEndDrag = {this, &OperationHandleUI::OnMoveGizmoDragEnd};
    Rotate_But->clicked.Add({this, [this] { AddAngle(45); }});
    Scale_Min->clicked.Add({this, [this] { AddScale(0.75f); }});
    Scale_Max->clicked.Add({this, [this] { AddScale(1.25f); }});
    Up->held.Add({this, [this](bool isHeld) { Hold(IsUp, isHeld); }});
    Down->held.Add({this, [this](bool isHeld) { Hold(ISDown, isHeld); }});
    Group_Hide();
}

void OperationHandleUI::Enter(const Ref<PTCMoveGameBase>& target) {
    if (!target)
        return;
    LetGo();
    buildObject = target;
    Follow();
}
void OperationHandleUI::Exit() {
    LetGo();
    buildObject = nullptr;
    Group_Hide();
}

// At once, and without coming in front of other panels.
void OperationHandleUI::Group_Show() {
    ConstantUtils::SetCanvasGroup(this_canvasGrounp, true, 1, 0);
}
void OperationHandleUI::Group_Hide() {
    ConstantUtils::SetCanvasGroup(this_canvasGrounp, false, 0, 0);
}

// -- Over the thing ----------------------------------------------------------------------------------------------------

void OperationHandleUI::PerFrame() {
    if (!buildObject) // none is chosen, or it was destroyed
        return Group_Hide();
    constexpr float speed = 0.5f; // units a second
    // With both buttons held, as with neither, the height stays. One held button moves the thing
    // by 0.5 * 0.02 = 0.01 units in a frame of 0.02 seconds.
    if (IsUp != ISDown) {
        Node& thing = buildObject->ThisNode();
        thing.SetPosition(thing.Position() +
                          Vector3::Up * (IsUp ? speed : -speed) * float(Clock::FrameTime()));
    }
    Follow();
}

// Callers make sure that buildObject is set. As PerFrame comes here each frame, a panel that was
// hidden while the thing was out of view shows again when it is back.
void OperationHandleUI::Follow() {
    const Vector3 place = buildObject->ThisNode().Position();
    if (!ConstantUtils::IsInView(place))
        return Group_Hide();
    const Node& room = *ThisNode().Parent();
    const Rect area = room.Rectangle().Area();
    const Vector2 half = ThisNode().Rectangle().Size() * 0.5f;
    Vector2 at = ConstantUtils::CalWorldPositionToLocalRect(ThisNode().Parent(), place,
                                                            engine::Camera::Main());
    const float way = half.y * 2.5f; // what it moves stays in sight
    // Below the thing if the whole panel fits there, otherwise above. With half.y 100 and area.y
    // -400, way is 250: a thing at 0 gets the panel at -250, but one at -100 would need -450 and
    // gets it at 150.
    at.y += at.y - way - half.y < area.y ? way : -way;
    // If the room is smaller than the panel, to is less than from and from wins; std::clamp does
    // not allow such bounds.
    auto within = [](float value, float from, float to) {
        return std::max(from, std::min(value, to));
    };
    ThisNode().SetLocalPosition({within(at.x, area.x + half.x, area.x + area.width - half.x),
                                 within(at.y, area.y + half.y, area.y + area.height - half.y), 0});
    Group_Show();
}

// -- What fingers do -----------------------------------------------------------------------------------------------------

// Where it stands is written down once it is let go.
void OperationHandleUI::Hold(bool& way, bool isHeld) {
    // Only the change from held to not held is reported, so LetGo may be called when nothing is
    // held, and a release that comes after it is not reported twice.
    if (std::exchange(way, isHeld) && !isHeld && buildObject)
        buildObject->OnMoveGizmoDragEnd();
}

// When another finger chooses something else, the held buttons must not move that.
void OperationHandleUI::LetGo() {
    Hold(IsUp, false);
    Hold(ISDown, false);
    Hold(isPulled_, false);
}

void OperationHandleUI::OnMoveGizmoDragBegin(const PointerEvent& event) {
    if (!buildObject)
        return;
    // Added to the finger's place later, so that the thing does not jump under it. Seen at (500,
    // 400) and pressed at (480, 250), the grip is (20, 150).
    grip_ = Vector2(engine::Camera::Main()->WorldToScreen(buildObject->ThisNode().Position())) -
            event.pressPosition;
    isPulled_ = true;
    buildObject->OnMoveGizmoDragBegin();
}

// Over the ground, with the finger.
void OperationHandleUI::OnMoveGizmoDragUpdata(const PointerEvent& event) {
    if (!buildObject || !isPulled_)
        return;
    Node& thing = buildObject->ThisNode();
    auto view = engine::Camera::Main()->ScreenToRay(event.position + grip_);
    // The plane is level and goes through the thing, so a drag never changes its height.
    auto place = ConstantUtils::GetIntersectWithLineAndPlane(view.origin, view.direction,
                                                             Vector3::Up, thing.Position());
    constexpr float farthest = 100; // near the horizon it would be anywhere
    // No crossing, one behind the camera or one too far off leaves the thing at its last good
    // place; the drag itself goes on.
    if (!place || Vector3::Dot(*place - view.origin, view.direction) < 0 ||
        (*place - view.origin).Length() > farthest)
        return;
    thing.SetPosition(*place);
    buildObject->OnMoveGizmoDragUpdata();
}

void OperationHandleUI::OnMoveGizmoDragEnd(const PointerEvent&) { Hold(isPulled_, false); }

void OperationHandleUI::AddAngle(float angle) {
    if (!buildObject)
        return;
    Node& thing = buildObject->ThisNode();
    Vector3 angles = thing.Angles();
    angles.y += angle;
    // One step is enough for a turn of 45: 330 becomes 375 and then 15.
    if (angles.y >= 360)
        angles.y -= 360;
    thing.SetAngles(angles);
    buildObject->OnRotateGizmoDragEnd();
}

void OperationHandleUI::AddScale(float factor) {
    if (!buildObject)
        return;
    Node& thing = buildObject->ThisNode();
    // Factors multiply, so smaller and then larger does not lead back: 0.75 * 1.25 = 0.9375.
    thing.SetLocalScale(thing.LocalScale() * factor);
    buildObject->OnScaleGizmoDragEnd();
}
