/*
 * Moves the camera so that a board's surface fills a given rectangle of the page. Look checks what
 * is needed, holds the usual camera and adds this behaviour to the camera's node; FirstRun works
 * out the place and glides there. Destroyed puts back the layers and lets go of the hold, so the
 * behaviour's life is the length of the look.
 */
#include "components/boards/BoardCamera.h"

#include "core/events/MessageTypes.h"
#include "engine/draw/Camera.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/scene/Tween.h"
#include "engine/ui/Canvas.h"
#include "player/CameraController.h"
#include "player/HeldCamera.h"
#include "player/PlayerController.h"

#include <cmath>
#include <numbers>

DESCRIBE(BoardCamera, Behaviour)

Ref<BoardCamera> BoardCamera::Look(const Ref<Node>& board, const Ref<Node>& onScreen,
                                   People people) {
    auto surface = board->FindDeep("pm");
    auto shown = surface ? surface->GetBelow<engine::MeshRenderer>() : nullptr;
    auto camera = CameraController::GetInstance()->GetCamera();
    // Tested before anything is changed, so a refusal leaves gun, layers and camera alone.
    if (!shown || !shown->GetMesh() || !camera || !onScreen)
        return {};
    PlayerController::GetInstance()->PutGunAway();
    auto look = camera->ThisNode().Add<BoardCamera>();
    look->held_ = std::make_shared<HeldCamera>();
    look->held_->Hold();
    look->surface_ = &shown->ThisNode();
    look->onScreen_ = onScreen;
    // Saved before people are hidden, as Destroyed restores this value.
    look->layers_ = camera->layers;
    if (people == People::Hidden)
        camera->layers &= ~engine::Layers::Mask({"player", "AIPlayer"});
    return look;
}

void BoardCamera::FirstRun() {
    constexpr float Time = 0.42f;
    auto camera = ThisNode().Get<engine::Camera>();
    if (!surface_ || !onScreen_)
        return;
    const auto box = surface_->Get<engine::MeshRenderer>()->GetMesh()->Bounds();
    const Rect area = engine::Canvas::InPixels(*onScreen_);
    const Vector3 middle = surface_->PointToWorld(box.Centre());
    const Vector3 up = surface_->Up();
    const float height = box.Size().y * surface_->Scale().y;
    const Vector2 screen = camera->PixelSize();
    const float unit = height / area.height; // of a pixel, on the board
    // The distance at which the surface is as high as the area. A board 2 high over 400 pixels
    // gives 0.005 a pixel; a screen of 800 pixels then spans 4, and with a field of view of 60
    // degrees the camera stands 2 / tan(30°), about 3.46, away.
    const float away =
        screen.y / 2 * unit / std::tan(camera->fieldOfView / 360 * std::numbers::pi_v<float>);
    // An area without height gives an infinite or undefined distance; the camera then stays where
    // it is.
    if (!(away > 0) || !std::isfinite(away))
        return;
    // It looks straight at the board, but not at its middle.
    const Quaternion turn = Quaternion::LookAlong(surface_->Forward() * -1, up);
    // For an area 100 pixels right of the screen's middle this is 0.5 to the right; the camera
    // goes as far left, and the board appears on the right.
    const Vector2 aside = (area.Centre() - screen / 2) * unit;
    engine::MoveTo(&ThisNode(),
                   middle + surface_->Forward() * away - turn * Vector3(aside.x, aside.y, 0), Time);
    engine::TurnTo(&ThisNode(), turn, Time);
}

void BoardCamera::Destroyed() {
    // A glide that is still running would go on moving the camera after the look has ended.
    engine::KillTweens(&ThisNode());
    if (auto camera = ThisNode().Get<engine::Camera>())
        camera->layers = layers_;
    // The usual camera begins from here, in front of the board: behind the user there may be a wall.
    Watcher::Dispatch(MessageTypes::cameratargerotatey, ThisNode().Angles().y);
    // Let go only after the angle has been sent.
    held_.reset();
}
