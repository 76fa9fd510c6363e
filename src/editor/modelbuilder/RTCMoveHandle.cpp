#include "editor/modelbuilder/RTCMoveHandle.h"

#include "core/events/MessageTypes.h"
#include "engine/controls/Joystick.h"
#include "engine/draw/Camera.h"
#include "engine/editing/SceneView.h"

DESCRIBE(RTCMoveHandle, Behaviour)

void RTCMoveHandle::Created() {
    stick_ = ThisNode().Get<engine::Joystick>();
    if (!stick_)
        throw Error("a RTCMoveHandle needs a joystick");
    Watcher::On(MessageTypes::movehandleholdup, {this, &RTCMoveHandle::OnDragEnd});
}

void RTCMoveHandle::FirstRun() { view_ = Node::FindBehaviour<engine::SceneView>(); }

// The things go where the thumb goes, as if a finger pulled them there.
void RTCMoveHandle::PerFrame() {
    constexpr float speed = 300; // pixels a second of a screen 1080 high, with the knob at the edge
    const Vector2 way = stick_ ? stick_->Value() : Vector2::Zero;
    if (way == Vector2::Zero || !view_ || !view_->camera)
        return;
    const Vector2 size = view_->camera->PixelSize(), middle = size / 2;
    view_->BeginPan(middle);
    view_->PanTo(middle + way * (speed * std::min(size.x, size.y) / 1080 * Clock::FrameTime()));
}

bool RTCMoveHandle::GetCanDrag() const { return stick_ && stick_->IsHeld(); }
void RTCMoveHandle::OnDragEnd() {
    if (stick_)
        stick_->Release();
}
void RTCMoveHandle::Closes() { Watcher::Dispatch(MessageTypes::movehandle, 0.f, 0.f); }
void RTCMoveHandle::SetLrsPos() { stick_->SetRestPosition({422, 219}); }
