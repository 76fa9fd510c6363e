/*
 * When a panel opens, a routine waits until it has its place, and if the chosen thing reaches
 * under it, shifts the camera's rig; closing shifts it back. before_ is set only when the rig was
 * moved, which tells Disabled whether there is anything to undo. The panels of a world share one
 * tween, so a new move ends the one before.
 */
#include "editor/page/ChosenInSight.h"

#include "building/BuildObject.h"
#include "building/BuildingManager.h"
#include "building/EditorBuildManager.h"
#include "building/ThridPlayerCameraController.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"

#include <algorithm>

DESCRIBE(ChosenInSight, Behaviour)

static PerWorld<engine::Tween> cameraMove; // whichever panel it is for

void ChosenInSight::Enabled() { StartRoutine(MoveAside()); }

Routine ChosenInSight::MoveAside() {
    do
        co_await NextFrame(); // the panel has its place then
    while (cameraMove->IsRunning()); // another panel has just closed, and the camera moves back
    auto editor = BuildingManager::Current();
    auto thing = editor ? editor->buildmanager->getcurbuild() : nullptr;
    auto camera = engine::Camera::Main();
    if (!thing || !camera || !IsRunning())
        co_return;
    // Its left one.
    const float edge = engine::Canvas::ToPixel(ThisNode(), ThisNode().Rectangle().Area().Low()).x;
    const engine::Box bounds = thing->GetCenterBound();
    const Vector3 middle = camera->WorldToScreen(bounds.Centre());
    const Vector3 side = bounds.Centre() + camera->ThisNode().Right() * (bounds.Size().x / 2);
    if (middle.z <= 0 || camera->WorldToScreen(side).x < edge)
        co_return;
    const Vector3 free{edge * 0.6f, middle.y, middle.z}; // the stick is further left
    // With the edge at 1000 pixels, the thing's middle goes to 600. Both points lie at the thing's
    // depth, so their difference in the world is how far the rig has to move.
    const Vector3 way = camera->ScreenToWorld(middle) - camera->ScreenToWorld(free);
    before_ = editor->thridcamera->ThisNode().Position();
    aside_ = *before_ + way;
    MoveCamera(way);
}

// Moves the camera back, unless the user has moved it since.
void ChosenInSight::Disabled() {
    auto editor = BuildingManager::Current();
    auto before = std::exchange(before_, std::nullopt);
    if (!before || !editor || !editor->thridcamera)
        return;
    const Vector3 now = editor->thridcamera->ThisNode().Position();
    if (cameraMove->IsRunning() || (now - aside_).Length() < 0.01f)
        MoveCamera(*before - now);
}

// Each tick adds only its own share: parts 0.25, 0.75 and 1 add 0.25, 0.5 and 0.25 of the way, so
// other movement meanwhile isn't overwritten.
void ChosenInSight::MoveCamera(Vector3 way) {
    cameraMove->Kill();
    Node& rig = BuildingManager::Current()->thridcamera->ThisNode();
    *cameraMove = engine::StartTween(&rig, 0.3f, [&rig, way, done = 0.f](float part) mutable {
                      rig.SetPosition(rig.Position() + way * (part - std::exchange(done, part)));
                  }).SetEase(engine::Ease::OutCubic);
}
