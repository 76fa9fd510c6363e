#include "games/werewolf/staging/LRSGhost.h"

#include "assets/bundles/ResourcesMgr.h"
#include "core/events/MessageTypes.h"
#include "engine/physics/CharacterController.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "room/PlayerSync.h"

DESCRIBE(LRSGhost, Behaviour)
DESCRIBE(LRSGhostOtherSync, Behaviour)

// -- The user's own --------------------------------------------------------------------------------------------------

void LRSGhost::AddCharacter() {
    if (characterController)
        return;
    characterController = ThisNode().Add<engine::CharacterController>();
    characterController->SetCentre({0, 0.8f, 0});
    characterController->SetSize(0.26f, 1.6f);
    characterController->slopeLimit = 90;
    characterController->stepOffset = 0.1f;
    characterController->skinWidth = 0.0001f;
    characterController->minMoveDistance = 0.001f;
    Watcher::On(MessageTypes::movehandle, {this, &LRSGhost::SetInputMove});
    cameraTran = &CameraController::GetInstance()->GetPlayerCamera()->ThisNode();
}

// The stick says where to, not how fast.
void LRSGhost::SetInputMove(float x, float y) { stick_ = Vector2(x, y).Normalised(); }

void LRSGhost::PerFrame() {
    constexpr float movespeed = 3.5f;
    if (!cameraTran || stick_ == Vector2())
        return;
    auto flat = [](Vector3 way) { return Vector3(way.x, 0, way.z).Normalised(); };
    Vector3 dir = flat(cameraTran->Right()) * stick_.x + flat(cameraTran->Forward()) * stick_.y;
    dir.y = -5; // stays on the ground
    characterController->Move(dir * (movespeed * Clock::FrameTime()));
}

void LRSGhost::Reset() {
    Watcher::Off(MessageTypes::movehandle, {this, &LRSGhost::SetInputMove});
    stick_ = {};
}

// -- Others' ---------------------------------------------------------------------------------------------------------

void LRSGhostOtherSync::BelongTo(const std::string& userId) {
    userId_ = userId;
    Watcher::On(MessageTypes::RoomLeave, {this, &LRSGhostOtherSync::OnLeave});
}
void LRSGhostOtherSync::Destroyed() {
    Watcher::Off(MessageTypes::RoomLeave, {this, &LRSGhostOtherSync::OnLeave});
}
void LRSGhostOtherSync::OnLeave(const std::string& userId) {
    if (userId == userId_)
        Destroy(&ThisNode());
}

void LRSGhostOtherSync::SetPosition(float x, float y, float z) {
    beforeReceivePos = issync ? receivePos : Vector3(x, y, z);
    receivePos = {x, y, z};
    receiveTime = Clock::SinceStart();
    issync = true;
}

void LRSGhostOtherSync::SetPosition1(float x, float y, float z) {
    issync = false;
    ThisNode().SetPosition({x, y, z});
}

void LRSGhostOtherSync::Interpolate() {
    if (!issync)
        return;
    const float interval = PlayerSync::Instance() ? PlayerSync::Instance()->syncpushInterval : 0.1f;
    const float part = std::clamp(float(Clock::SinceStart() - receiveTime) / interval, 0.f, 1.f);
    const Vector3 target = Vector3::Lerp(beforeReceivePos, receivePos, part);
    const float nearer =
        1 - std::pow(0.8f, Clock::FrameTime() * 60); // a fifth in each sixtieth of a second
    ThisNode().SetPosition(Vector3::Lerp(ThisNode().Position(), target, nearer));
}

Ref<Node> LRSGhosts::Make() {
    return brask::assetmanager::ResourcesMgr::LoadAndInst("Effect/LRS/4.22guihun_texiao");
}

Ref<LRSGhost> LRSGhosts::MakeOwn() {
    auto node = Make();
    if (!node)
        return nullptr;
    auto ghost = node->Add<LRSGhost>();
    ghost->AddCharacter();
    return ghost;
}

void LRSGhosts::EndOwn(Ref<LRSGhost>& own) {
    own->Reset();
    Destroy(&std::exchange(own, nullptr)->ThisNode());
    if (auto avatar = OwnPlayer())
        CameraController::GetInstance()->SetCharactor(&avatar->ThisNode());
}

void LRSGhosts::Show(const std::string& userId, Vector3 place) {
    auto& ghost = ghosts_[userId];
    if (ghost)
        return;
    if (auto node = Make()) {
        ghost = node->Add<LRSGhostOtherSync>();
        ghost->BelongTo(userId);
        ghost->SetPosition1(place.x, place.y, place.z);
    }
}

void LRSGhosts::MoveTo(const std::string& userId, Vector3 place) {
    Show(userId, place);
    if (const auto& ghost = ghosts_[userId])
        ghost->SetPosition(place.x, place.y, place.z);
}

void LRSGhosts::Clear() {
    for (const auto& [userId, ghost] : std::exchange(ghosts_, {}))
        if (ghost)
            Destroy(&ghost->ThisNode());
}
