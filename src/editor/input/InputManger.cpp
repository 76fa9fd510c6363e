/*
 * Turns pointer events into camera movement and taps on placed things, and passes them on as
 * Watcher messages and listener calls. Presses, drags and releases keep fingers_ up to date. One
 * finger's movement gathers in way_ until PerFrame sends it, while two fingers send the change of
 * their distance at once. A click becomes a ray into the scene, and EndDrag closes a turn when a
 * finger leaves, a second one arrives or the component is disabled.
 */
#include "editor/input/InputManger.h"

#include "building/BuildObject.h"
#include "building/BuildingManager.h"
#include "building/EditorBuildManager.h"
#include "core/events/MessageTypes.h"
#include "core/module/MoxEventType.h"
#include "engine/draw/Camera.h"
#include "engine/physics/Physics.h"
#include "scene/ColliderMain.h"
#include "util/UtilTool.h"

#include <algorithm>

DESCRIBE(InputManger, Behaviour)

using engine::Physics;
using engine::PointerEvent;

// -- Fingers -----------------------------------------------------------------------------------------------------------

void InputManger::OnPointerDown(const PointerEvent& event) {
    if (!*caninputdown || fingers_.size() == 2)
        return;
    fingers_.push_back({event.pointer, event.position});
    // Set only on a press, so it outlasts the release and the click that ends a pinch isn't taken
    // for a tap. The next single finger clears it.
    wereTwo_ = fingers_.size() == 2;
    if (wereTwo_) {
        EndDrag();
        distance_ = Apart();
    }
    clickevent();
}

void InputManger::OnDrag(const PointerEvent& event) {
    auto finger = std::ranges::find(fingers_, event.pointer, &Finger::id);
    if (finger == fingers_.end())
        return;
    Vector2 way = event.position - std::exchange(finger->position, event.position);
    if (fingers_.size() == 2) {
        // Fingers that go from 200 to 250 pixels apart send 5; moving together sends a negative
        // number.
        float before = std::exchange(distance_, Apart());
        Watcher::Dispatch(MessageTypes::camerascalehandle, (distance_ - before) / 10);
    } else if (*canrot) {
        // The turn begins with the first movement, not with the press, so a plain tap sends no
        // begin or end message.
        if (!std::exchange(canDrag_, true))
            Watcher::Dispatch(MoxEventType::BeginDragView);
        way_ += way;
        dragevent(Vector3(event.position.x, event.position.y, 0));
    }
}

// As fast for a slow finger as for a quick one, and once however often it was heard of.
void InputManger::PerFrame() {
    constexpr float speed = 800; // in a second
    if (way_ == Vector2::Zero)
        return;
    // Only the direction of way_ counts: in a frame of 0.02 seconds the step is 16 long, whether
    // the finger went 3 pixels or 90.
    Vector2 step = std::exchange(way_, {}).Normalised() * (speed * Clock::FrameTime());
    Watcher::Dispatch(MessageTypes::camerahandle, step.x, step.y);
}

void InputManger::OnPointerUp(const PointerEvent& event) {
    if (std::erase_if(fingers_, [&](const Finger& finger) { return finger.id == event.pointer; }))
        EndDrag();
}
void InputManger::Disabled() {
    fingers_.clear();
    EndDrag();
}

void InputManger::EndDrag() {
    // Movement not yet sent is dropped, or PerFrame would turn the camera once more after the end.
    way_ = {};
    if (!std::exchange(canDrag_, false))
        return;
    Watcher::Dispatch(MessageTypes::camerahandle, 0.f, 0.f);
    Watcher::Dispatch(MoxEventType::EndDragView);
    dragevent(Vector3());
}

// -- Taps ----------------------------------------------------------------------------------------------------------------

void InputManger::OnPointerClick(const PointerEvent& event) {
    if (*caninputdown && !wereTwo_)
        RayClick(event.position);
}

// What is edited has no colliders, but can be tapped.
static std::optional<engine::PhysicsHit> HitAt(Vector2 pixel) {
    constexpr float farthest = 100;
    auto camera = engine::Camera::Main();
    auto editor = BuildingManager::Current();
    auto chosen = editor ? editor->buildmanager->getcurbuild() : nullptr;
    if (!camera)
        return {};
    if (chosen)
        UtilTool::SetColliderEnabled(chosen, true);
    // The colliders are on just for this cast. The camera is checked before they are switched on,
    // so the early return can't leave them enabled.
    auto hit =
        Physics::CastRay(camera->ScreenToRay(pixel), farthest,
                         engine::Layers::Mask({"build", "buildcomponent", "EditorComponet"}));
    if (chosen)
        UtilTool::SetColliderEnabled(chosen, false);
    return hit;
}

bool InputManger::RayClick(Vector2 pixel) {
    auto hit = HitAt(pixel);
    auto build = hit ? ColliderMain::GetMGobj(hit->collider).As<BuildObject>() : nullptr;
    if (hit && !build &&
        hit->collider->ThisNode().Layer() == engine::Layers::Number("EditorComponet")) {
        Watcher::Dispatch(MoxEventType::RayClickDownObj, hit->collider);
        return false;
    }
    if (build)
        build->RayClickDown();
    // Also sent with null when the tap meets nothing or something that is no BuildObject, so
    // listeners hear of taps beside things too.
    Watcher::Dispatch(MoxEventType::RayClickDownHGObject, Ref<HGObject>(build));
    return bool(build);
}
