/*
 * Moves the room's camera onto a rig of its own and keeps it behind the player's shoulder. Begin
 * creates the rig, and Init notes how the camera was before changing it. Drags then change yaw_
 * and tilt_; OnUpdate turns the player by the yaw, and LateFrame places the camera from both. End,
 * or the rig's destruction, goes through OnClear, which puts the camera back by those notes.
 */
#include "player/guns/MoxThirdCameraController.h"

#include "core/events/MessageTypes.h"
#include "core/module/MoxEventType.h"
#include "engine/draw/Camera.h"
#include "engine/physics/CharacterController.h"
#include "player/CameraController.h"
#include "player/FreeView.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "player/others/AiController.h"

#include <algorithm>

DESCRIBE(MoxThirdCameraController, ManagerBase)

using engine::Physics;

constexpr Vector3 Offset(1.13f, 1.4f, -1.42f); // from the player
constexpr float Highest = 40, Lowest = -30;    // degrees that it looks down
constexpr float Level = 15; // then the cross, above the middle, is on other people

static Ref<PlayerCamera> RoomCamera() { return CameraController::GetInstance()->GetPlayerCamera(); }

Ref<MoxThirdCameraController> MoxThirdCameraController::Begin(const Ref<Node>& player) {
    auto room = RoomCamera();
    if (!room)
        return {};
    Watcher::Dispatch(MessageTypes::camerascaleswitch, false);
    auto rig = Create<Node>("tps_camera_node")->Add<MoxThirdCameraController>();
    rig->held_.Hold();
    rig->Init(player, room->GetCamera());
    // Only after Init has taken the camera away, so that it isn't hidden along with this node.
    room->ThisNode().SetActive(false);
    return rig;
}

void MoxThirdCameraController::End() {
    Clear();
    auto room = RoomCamera();
    if (!room)
        return;
    // Clear has returned the camera by now, so the room's view can go on with it.
    room->ThisNode().SetActive(true);
    held_.GiveBack();
    Watcher::Dispatch(MessageTypes::camerascaleswitch, true);
    room->StartBehind();
}

void MoxThirdCameraController::Init(const Ref<Node>& newPlayer, const Ref<engine::Camera>& camera) {
    *newest_ = this;
    player = newPlayer;
    mcamera = camera;
    Node& node = camera->ThisNode();
    startparent = node.Parent();
    startpos = node.LocalPosition();
    starterot = node.LocalAngles();
    fieldsize = camera->fieldOfView;
    camera->fieldOfView = 60;
    // Starts out the way the player faces, so that taking over doesn't turn them.
    yaw_ = player->Angles().y;
    tilt_ = Level;
    ThisNode().Persist(); // the camera hangs on it, and must outlive the scene
    node.SetParent(&ThisNode());
    Init();
    // A whole second makes the easing in Place complete, so depth_ starts at its goal, -0.5625 for
    // a tilt of 15, instead of sliding there.
    Place(1);
}

void MoxThirdCameraController::OnRegEvent() {
    Watcher::On(MessageTypes::camerahandle, {this, &MoxThirdCameraController::SetPosAndRot});
}
void MoxThirdCameraController::OnDisRegEvent() {
    Watcher::Off(MessageTypes::camerahandle, {this, &MoxThirdCameraController::SetPosAndRot});
}

void MoxThirdCameraController::OnClear() {
    if (mcamera) {
        Node& node = mcamera->ThisNode();
        // The parent comes first, since the place and angles below are relative to it.
        node.SetParent(startparent);
        node.SetLocalPosition(startpos);
        node.SetLocalAngles(starterot);
        mcamera->fieldOfView = fieldsize;
        mcamera->watched.reset();
    }
    // Marks the camera as returned: clearing again leaves it alone, and the frame methods stop.
    mcamera = nullptr;
    Destroy(&ThisNode());
}

// A drag of 100 pixels across turns by 29 degrees. A step beyond the limits is dropped whole, not
// cut: at a tilt of 38, a y of -30 would give 40.49, so it stays 38.
void MoxThirdCameraController::SetPosAndRot(float x, float y) {
    constexpr float Across = 0.29f, Up = 0.083f; // degrees a pixel
    yaw_ = std::fmod(yaw_ + Across * x, 360.f);
    if (float tilt = tilt_ - Up * y; tilt >= Lowest && tilt <= Highest)
        tilt_ = tilt;
}

void MoxThirdCameraController::OnUpdate() {
    if (!player || !mcamera)
        return;
    // Only the yaw, so that the player stays upright when the camera tilts.
    player->SetAngles({0, yaw_, 0});
    Node& camera = mcamera->ThisNode();
    Watcher::Dispatch(MoxEventType::FpsCameraMoveFollow, camera.Position() + camera.Forward() * 10);
}

void MoxThirdCameraController::LateFrame() {
    if (!player || !mcamera)
        return;
    Place(Clock::FrameTime());
    Vector3 eye = mcamera->ThisNode().Position();
    mcamera->watched.reset(); // for these two calls, which would hide people from further away
    PlayerController::GetInstance()->CameraNearPlayer(eye);
    AiController::GetInstance()->CameraNearOthers(eye);
    // Things between camera and player dissolve.
    mcamera->watched = player->Position() + Vector3::Up * 1.1f;
}

// Looking up it comes nearer, looking down it goes back.
float MoxThirdCameraController::Depth() const {
    // Positive is forward. A tilt of 40 gives -1.5, 20 gives -0.75 and -30 gives 1.5; aiming adds
    // 2 to each.
    constexpr float Slide = 1.5f, Aim = 2;
    float slide = tilt_ < 0 ? tilt_ / Lowest * Slide : -tilt_ / Highest * Slide;
    return slide + (isAiming ? Aim : 0);
}

void MoxThirdCameraController::Place(float time) {
    constexpr float Pace = 8;
    // Covers a share of what is left: about 0.13 in a frame of 1/60 second. The limit of 1 keeps
    // frames longer than 0.125 seconds from overshooting.
    depth_ += (Depth() - depth_) * std::min(Pace * time, 1.f);
    Quaternion turn = Quaternion::FromAngles({tilt_, yaw_, 0});
    // An upright screen is narrow: the player stands nearer to its middle, and further away.
    float wide = std::min(mcamera->Aspect() / 2, 1.f);
    // At an aspect of 2 or more the offset is used as it is. At 0.5, wide is 0.25, so x shrinks to
    // about 0.28 and z grows to about -2.8.
    Vector3 offset(Offset.x * wide, Offset.y, Offset.z * (2.3f - 1.3f * wide));
    Vector3 place = player->Position() + turn * offset;
    ThisNode().SetPosition(place);
    ThisNode().SetRotation(turn);
    // Keeps the camera in front of walls and above the floor.
    Vector3 from = player->Position() + Vector3::Up * Offset.y;
    place += turn * Vector3(0, 0, depth_);
    // Measured from above the player, not from the rig, so the camera is pulled in towards the
    // player. Only the camera gets this place; the rig stays at the plain offset.
    if (auto wall = DistanceToWall(from, place))
        place = from + (place - from).Normalised() * *wall;
    mcamera->ThisNode().SetPosition(place);
    mcamera->ThisNode().SetRotation(turn);
}

bool MoxThirdCameraController::CheckView(Vector3 from) const {
    auto body = player->Get<engine::CharacterController>();
    Vector3 way = player->Position() + player->Up() * (body->Height() / 2) - from;
    auto hit = Physics::CastRay(from, way.Normalised(), way.Length());
    return !hit || &hit->collider->ThisNode() == player.Get();
}
