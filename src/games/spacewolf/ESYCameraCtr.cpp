/*
 * Hangs a follower on the player camera's rig, so the user's avatar is seen from above. InitCamera
 * disables the rig's own behaviour, places the rig at the avatar and holds the camera. From then
 * on LateFrame moves the rig after the avatar, then pulls the camera down if something is
 * overhead. EndCamera undoes this in reverse, and either call does nothing when repeated.
 */
#include "games/spacewolf/ESYCameraCtr.h"

#include "core/events/MessageTypes.h"
#include "player/CameraController.h"
#include "player/FreeView.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"

DESCRIBE(EYSCamera, Behaviour)
DESCRIBE(ESYCameraCtr, Singleton<ESYCameraCtr>)

void EYSCamera::LateFrame() {
    if (!playerTran)
        return;
    if (camera.HasIt())
        Follow();
    PlayerController::GetInstance()->CameraNearPlayer(
        Get<PlayerCamera>()->GetCameraTran()->Position());
}

void EYSCamera::Follow() {
    constexpr float Part = 0.3f; // of the way, in a sixtieth of a second
    // Makes the glide independent of the frame rate: a sixtieth of a second gives 0.3, a thirtieth
    // gives 1 - 0.7 * 0.7 = 0.51, the same as two shorter steps.
    const float part = 1 - std::pow(1 - Part, Clock::FrameTime() * 60);
    const Vector3 place = ThisNode().Position(), way = playerTran->Position() - place;
    ThisNode().SetPosition(place + way * part);
    StayBelowCeiling(part);
}

// Below a low ceiling the camera goes down at once, and afterwards gently up again.
void EYSCamera::StayBelowCeiling(float part) {
    auto rig = Get<PlayerCamera>();
    const Vector3 head = playerTran->Position() + Vector3::Up * 1.4f,
                  above = rig->GetLookNode()->Position(), way = above - head;
    const auto ceiling = DistanceToWall(head, above);
    const float free = ceiling ? *ceiling / way.Length() : 1;
    // A smaller free wins the min at once; a larger one is approached by part. With free_ at 0.5
    // and nothing overhead, a part of 0.3 gives 0.65.
    free_ = std::min(free, free_ + (free - free_) * part);
    rig->GetCameraTran()->SetPosition(head + way * free_);
}

void ESYCameraCtr::InitCamera() {
    auto rig = CameraController::GetInstance()->GetPlayerCamera();
    auto player = OwnPlayer();
    if (eYSCamera || !rig || !player)
        return;
    Watcher::Dispatch(MessageTypes::camerastartpos); // not as near as in the last room
    rig->SetEnabled(false);
    // Starts at the avatar, or Follow would glide in from the rig's old place.
    rig->ThisNode().SetPosition(player->ThisNode().Position());
    eYSCamera = rig->ThisNode().Add<EYSCamera>();
    eYSCamera->SetPlayer(&player->ThisNode());
    eYSCamera->camera.Hold();
    rig->GetLookNode()->SetLocalPosition({0, 6, -4});
    rig->GetLookNode()->SetLocalAngles({60, 0, 0});
    rig->GetCameraTran()->SetLocalPosition({});
    rig->GetCameraTran()->SetLocalAngles({});
}

void ESYCameraCtr::EndCamera() {
    if (!eYSCamera)
        return;
    // The hold lives in the component, so it is given back before that is destroyed.
    eYSCamera->camera.GiveBack();
    Destroy(std::exchange(eYSCamera, nullptr));
    if (auto rig = CameraController::GetInstance()->GetPlayerCamera())
        rig->SetEnabled(true);
    Watcher::Dispatch(MessageTypes::camerastartpos);
}
