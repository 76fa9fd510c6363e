#include "player/hud/MoveHandle.h"

#include "components/framework/UseInteractionState.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Joystick.h"
#include "engine/input/Pointers.h"
#include "engine/ui/Canvas.h"

DESCRIBE(MoveHandle, Behaviour)
DESCRIBE(MoveHandleCopy, Behaviour)

void MoveHandle::Created() {
    stick_ = ThisNode().Get<engine::Joystick>();
    if (!stick_)
        throw Error("a MoveHandle needs a joystick");
    stick_->moved.Add({this, &MoveHandle::OnStick});
    Watcher::On(MessageTypes::movehandleholdup, {this, &MoveHandle::OnDragEnd});
    Watcher::On(MessageTypes::ComponentInteractionState, {this, &MoveHandle::OnInteraction});
}
void MoveHandle::Destroyed() {
    Watcher::Off(MessageTypes::movehandleholdup, {this, &MoveHandle::OnDragEnd});
    Watcher::Off(MessageTypes::ComponentInteractionState, {this, &MoveHandle::OnInteraction});
}
void MoveHandle::Disabled() {
    if (GetCanDrag()) // closed now, as its joystick may be gone before it tells
        Closes();
}

// Shows on a horse that it gallops when the thumb is beyond the edge.
void MoveHandle::OnInteraction(bool busy, UseInteractionState state) {
    if (auto hint = ThisNode().Find("sensing/Gallop"))
        hint->SetActive(busy && state == UseInteractionState::RideTake);
}

// Tells a thumb that lies still, too: for who has just begun to listen, and when the avatar was told to stand.
void MoveHandle::PerFrame() {
    if (const Vector2 way = Way(); way != Vector2())
        OnStick(way);
}

void MoveHandle::OnStick(Vector2 way) { Watcher::Dispatch(MessageTypes::movehandle, way.x, way.y); }

bool MoveHandle::IsCovered() {
    auto ring =
        *latest_ && (*latest_)->IsRunning() ? (*latest_)->ThisNode().Find("sensing") : nullptr;
    if (!ring)
        return false;
    auto there = engine::Pointers::At(engine::Canvas::ToPixel(*ring, {}));
    return there && !there->IsUnder((*latest_)->ThisNode());
}

bool MoveHandle::GetCanDrag() const { return stick_ && stick_->IsHeld(); }
Vector2 MoveHandle::Way() { return IsHeld() ? (*latest_)->stick_->Value() : Vector2(); }
void MoveHandle::OnDragEnd() {
    if (stick_)
        stick_->Release();
}
void MoveHandle::Closes() {
    OnDragEnd();
    OnStick({});
}
void MoveHandle::SetLrsPos() { stick_->SetRestPosition({422, 219}); }

Vector2 MoveHandleCopy::output() const {
    return ThisNode().Get<engine::Joystick>()->Value().Normalised();
}
void MoveHandleCopy::Closes() { Watcher::Dispatch(MessageTypes::movehandle, 0.f, 0.f); }
