/*
 * Moves the user's avatar and camera and asks where the avatar stands, partly through
 * PlayerController, partly by Watcher messages for stick and camera. What Go or HoldStick begins
 * is not ended by them; the caller does that.
 */
#include "tour/OwnAvatar.h"

#include "core/events/MessageTypes.h"
#include "engine/draw/Camera.h"
#include "engine/input/Touch.h"
#include "engine/ui/Canvas.h"
#include "player/CameraController.h"
#include "player/PlayerController.h"
#include "tour/Tour.h"

Vector3 Place() { return PlayerController::GetInstance()->GetRolePosition(); }
bool IsFree() { return PlayerController::GetInstance()->IsContorl; }

void StandAt(Vector3 place, float yaw) {
    PlayerController::GetInstance()->SetRolePosition(place);
    PlayerController::GetInstance()->SetRoleEuler({0, yaw, 0});
    Watcher::Dispatch(MessageTypes::camerastartpos);
    Watcher::Dispatch(MessageTypes::cameratargerotatey, yaw);
}

void WalkTo(Vector3 place) {
    auto player = PlayerController::GetInstance();
    player->MoveToTarGet(place, {});
    player->EnableCharacterController(true); // who comes through a door has none, and feels nothing
}

void Go(float x, float y) { Watcher::Dispatch(MessageTypes::movehandle, x, y); }

void GoTowards(Vector3 way) {
    auto player = PlayerController::GetInstance();
    // WayOf says where the stick's right and its ahead lead at present; the share of way along
    // each becomes x and y.
    Go(Vector3::Dot(way, player->WayOf({1, 0})), Vector3::Dot(way, player->WayOf({0, 1})));
}

void HoldStick(Vector2 pixels) {
    const Vector2 middle = engine::Canvas::ToPixel(*Node::FindInWorld("sensing"), {});
    engine::Touch::Down(middle);
    engine::Touch::Move(middle + pixels);
}

void WalkElsewhere(Tour& tour, const std::function<void(double)>& live) {
    const Vector3 start = Place();
    Go(0, 1);
    live(1.5);
    Go(0, 0);
    tour.Snap("elsewhere");
    tour.Expect((Place() - start).Length() > 1, "no step elsewhere");
    auto camera = CameraController::GetInstance()->GetCamera();
    const Vector3 ahead = camera->ThisNode().Forward();
    // Ten messages of 13 with 0.05 s after each; live has to run in between, so that there is time
    // to act on each.
    for (int i = 0; i < 10; ++i, live(0.05)) // the finger would meet icons of things
        Watcher::Dispatch(MessageTypes::camerahandle, 13.f, 0.f);
    Watcher::Dispatch(MessageTypes::camerahandle, 0.f, 0.f);
    tour.Expect((camera->ThisNode().Forward() - ahead).Length() > 0.1f, "no look round elsewhere");
}
