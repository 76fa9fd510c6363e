/*
 * Moves ghosts and shares their places between clients. The user's own takes the joystick's
 * direction from a message and walks relative to the camera, while a timer sends its place as
 * text. Texts from others are split by Read and passed to MoveTo, which creates a ghost when
 * needed and gives it a new target to glide to in its own frames. Clear ends both sides and gives
 * the camera back to the avatar.
 */
#include "games/werewolf/staging/LRSGhost.h"

#include "assets/bundles/ResourcesMgr.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/physics/CharacterController.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "room/PlayerSync.h"
#include "server/commands/Sharing.h"

DESCRIBE(LRSGhost, Behaviour)
DESCRIBE(LRSGhostOtherSync, Behaviour)

// -- The user's own --------------------------------------------------------------------------------------------------

void LRSGhost::AddCharacter() {
    // A second call would add another controller and listen to the stick twice.
    if (characterController)
        return;
    characterController = ThisNode().Add<engine::CharacterController>();
    // The centre is at half of the height of 1.6, which puts the lower end at the node's origin.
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
    // With the stick at rest nothing moves at all, not even downwards.
    if (!cameraTran || stick_ == Vector2())
        return;
    // Dropping the height and normalising again keeps the pace the same however far the camera
    // looks up or down.
    auto flat = [](Vector3 way) { return Vector3(way.x, 0, way.z).Normalised(); };
    Vector3 dir = flat(cameraTran->Right()) * stick_.x + flat(cameraTran->Forward()) * stick_.y;
    // This is multiplied by movespeed as well, so the pull is 17.5 units a second.
    dir.y = -5; // stays on the ground
    characterController->Move(dir * (movespeed * Clock::FrameTime()));
}

void LRSGhost::Reset() {
    Watcher::Off(MessageTypes::movehandle, {this, &LRSGhost::SetInputMove});
    stick_ = {};
}

// -- Somebody else's ------------------------------------------------------------------------------------------------

void LRSGhostOtherSync::BelongTo(const std::string& userId) {
    userId_ = userId;
    Watcher::On(MessageTypes::RoomLeave, {this, &LRSGhostOtherSync::OnLeave});
}
void LRSGhostOtherSync::OnLeave(const std::string& userId) {
    if (userId == userId_)
        Destroy(&ThisNode());
}

void LRSGhostOtherSync::SetPosition(float x, float y, float z) {
    // The first shared place serves as both ends, so the ghost does not glide in from an unset
    // position.
    beforeReceivePos = issync ? receivePos : Vector3(x, y, z);
    receivePos = {x, y, z};
    receiveTime = Clock::SinceStart();
    issync = true;
}

void LRSGhostOtherSync::SetPosition1(float x, float y, float z) {
    // Without this the next frame would pull the ghost back towards the last shared place.
    issync = false;
    ThisNode().SetPosition({x, y, z});
}

void LRSGhostOtherSync::Interpolate() {
    if (!issync)
        return;
    const float interval = PlayerSync::Instance() ? PlayerSync::Instance()->syncpushInterval : 0.1f;
    // With an interval of 0.1, 0.05 seconds after a message gives 0.5, half way between the last
    // two places. When the next message is late, the clamp holds the target at the newest place
    // instead of running past it.
    const float part = std::clamp(float(Clock::SinceStart() - receiveTime) / interval, 0.f, 1.f);
    const Vector3 target = Vector3::Lerp(beforeReceivePos, receivePos, part);
    // A fifth in each sixtieth of a second.
    const float nearer = 1 - std::pow(0.8f, Clock::FrameTime() * 60);
    // At 30 frames a second the share is 1 - 0.8 * 0.8 = 0.36, the same as two steps at 60, so the
    // glide doesn't depend on the frame rate.
    ThisNode().SetPosition(Vector3::Lerp(ThisNode().Position(), target, nearer));
}

// -- All of them -----------------------------------------------------------------------------------------------------

Ref<Node> LRSGhosts::Make() {
    return brask::assetmanager::ResourcesMgr::LoadAndInst("Effect/LRS/4.22guihun_texiao");
}

Ref<Node> LRSGhosts::MakeOwn(Vector3 place) {
    // Make is called only while there is no ghost of the user's own; an existing one is just put
    // in the new place. If Make gives nothing, own_ stays empty and the camera is left as it was.
    if (auto node = own_ ? nullptr : Make()) {
        own_ = node->Add<LRSGhost>();
        own_->AddCharacter();
    }
    auto ghost = Own();
    if (ghost) {
        ghost->SetPosition(place);
        CameraController::GetInstance()->SetCharactor(ghost);
    }
    return ghost;
}

void LRSGhosts::StartPush() {
    constexpr float Interval = 0.15f; // seconds
    pushing_.Repeat(Interval, [this] { Push(); });
}

void LRSGhosts::Push() {
    if (!own_)
        return;
    const Vector3 place = own_->ThisNode().Position();
    std::vector parts{OwnId(), ToText(place.x), ToText(place.z)};
    // The height goes between x and z, as in "1002:1.5:0.2:-3".
    if (what_ == Shares::Height)
        parts.insert(parts.begin() + 2, ToText(place.y));
    Sharing::PushText(key_, engine::Join(parts, ":"));
}

// Robots' ids have a colon, too, so the last parts are the numbers.
std::optional<LRSGhosts::Place> LRSGhosts::Read(const std::string& values) const {
    // The whole text starts out as the id, and each read cuts one number off its end.
    // "1002:1.5:-3" gives z = -3, then x = 1.5, and leaves "1002".
    Place shared{values, {}};
    auto read = [&](float& into) {
        const std::size_t colon = shared.userId.rfind(':');
        const auto number = colon == std::string::npos
                                ? std::nullopt
                                : engine::ParseNumber(shared.userId.substr(colon + 1));
        // Written as a negation so that NaN, which fails every comparison, is refused along with
        // numbers of 10000 and more.
        if (!number || !(std::abs(*number) < 1e4))
            return false;
        into = float(*number);
        shared.userId.erase(colon);
        return true;
    };
    auto& [x, y, z] = shared.place;
    // The order matters, as the numbers come off from the back. For Ground no height is read, and
    // the caller has to fill in y.
    if (read(z) && (what_ == Shares::Ground || read(y)) && read(x))
        return shared;
    Log::Warning("a damaged ghost: " + values);
    return {};
}

void LRSGhosts::Show(const std::string& userId, Vector3 place) {
    // The lookup adds an empty entry for a new user. If Make gives nothing it stays empty, and the
    // next call tries again.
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
    StopPush();
    // own_ is emptied before its node is destroyed, so Own() no longer gives the old ghost when
    // the camera returns to the avatar.
    if (auto own = std::exchange(own_, nullptr)) {
        Destroy(&own->ThisNode());
        if (auto avatar = OwnPlayer())
            CameraController::GetInstance()->SetCharactor(&avatar->ThisNode());
    }
    for (const auto& [userId, ghost] : std::exchange(ghosts_, {}))
        if (ghost)
            Destroy(&ghost->ThisNode());
}
