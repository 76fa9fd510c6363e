/*
 * Seats one rider, the user or an Ai, and moves the thing as a physics body. Enter must have
 * returned true before either EnableControl, as it fills in the record, seat, body and sound they
 * use. For the user, SetInput stores the stick, FixedStep drives, lands and guards against falls,
 * and Tell sends the result. For somebody else, ExcuteNetSync stores a target that Follow nears
 * step by step. Both ways meet in HandleAnimations, which picks a segment by speed, and
 * SwitchAnimator, which fetches its clips and sound.
 */
#include "components/rides/RideMoveHandle.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "assets/download/Fetch.h"
#include "avatar/body/CustomRoleController.h"
#include "components/framework/SceneElement.h"
#include "core/events/MessageTypes.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Tween.h"
#include "engine/sound/SoundSource.h"
#include "player/Footing.h"
#include "player/FreeView.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/FreePlace.h"
#include "proto/clients.pb.h"
#include "room/PeersPlace.h"
#include "room/PlayerSync.h"
#include "server/NetworkController.h"

#include <algorithm>

DESCRIBE(RideMoveHandle, Behaviour)

using M = MessageTypes;
using engine::Physics, engine::RigidBody;
using VantaClient::CustomRoleController;

constexpr float Pause = 0.2f; // between two messages to the others
constexpr float Deep = 12;    // metres; whoever falls further over an edge is brought back

// -- Setting up ------------------------------------------------------------------------------------------------------

void RideMoveHandle::Created() {
    // Every ride hears the stick and the jump button; SetInput and Jump return at once unless the
    // user is on this one.
    Watcher::On(M::movehandle, {this, &RideMoveHandle::SetInput});
    Watcher::On(M::jumphandle, {this, &RideMoveHandle::Jump});
}

void RideMoveHandle::Destroyed() {
    // Gets the user off first, as the avatar hangs below the seat of the node that is going.
    if (m_isEnableControll)
        EnableControl(false);
    OpenBarriers();
}

// Room owners write the speeds freely.
bool RideMoveHandle::Enter(const Shared<Data>& record) {
    constexpr float fastest = 100;
    m_animator = ThisNode().GetBelow<engine::Animator>(Inactive::Include);
    seat_ = ThisNode().FindDeep("seat");
    if (!seat_ || !m_animator)
        return false;
    // speedMax comes first because it is the upper limit for speedMin, and std::clamp needs its
    // limits in order. A record with 150 and 120 ends up with 100 for both.
    record->speedMax = std::clamp(record->speedMax, 0.f, fastest);
    record->speedMin = std::clamp(record->speedMin, 0.f, record->speedMax);
    record->jumpAddSpeed = std::clamp(record->jumpAddSpeed, 0.f, fastest);
    takeRideSaveData = record;
    seat_->SetLocalPosition(record->rideLocalPoint);
    seat_->SetLocalAngles(record->rideLocalRotate);
    GetHeavy();
    return true;
}

void RideMoveHandle::GetHeavy() {
    _rideRigibody = ThisNode().GetOrAdd<RigidBody>();
    // JumpStart multiplies its impulse by the same 30, so the two must change together.
    _rideRigibody->mass = 30;
    _rideRigibody->freezes = RigidBody::FreezePosition | RigidBody::FreezeTurns;

    if (!_playSound) // not one of the thing, which may play music
        _playSound = ThisNode().Add<engine::SoundSource>();
    _playSound->space = 1;
    _playSound->spread = 360;
    _playSound->rolloff = engine::Rolloff::Linear;
    _playSound->nearest = 0.1f;
    _playSound->farthest = 40;
}

// -- On and off ------------------------------------------------------------------------------------------------------

void RideMoveHandle::Seat(RoleBase& role) {
    role.SetEnableCharacterController(false);
    // Frees the body to move and to turn about the upright axis, while it still can't topple over.
    _rideRigibody->freezes = RigidBody::FreezeTurnX | RigidBody::FreezeTurnZ;
    Node& node = role.ThisNode();
    node.SetParent(seat_);
    node.SetLocalPosition({});
    node.SetLocalAngles({});
}

void RideMoveHandle::Unseat(RoleBase& role) {
    role.ChangeRideParameters(0);
    Node& node = role.ThisNode();
    // An avatar that hangs somewhere else by now keeps its place, turn and size. One still on the
    // seat is detached and set upright, keeping only the heading of the ride.
    if (node.Parent() == seat_) {
        node.SetParent(nullptr);
        node.Persist();
        node.SetAngles({0, ThisNode().Angles().y, 0});
        node.SetLocalScale(Vector3::One * role.size);
    }
    if (role.animator && &role.animator->ThisNode() != &node)
        CustomRoleController::PutOnFeet(role.animator->ThisNode());
    role.SetEnableCharacterController(true);
}

// The rider has got off: it stops where it is.
void RideMoveHandle::Release() {
    // Cleared before the animation is chosen, so that nothing here counts as steering or leaping
    // any more. Without a role, HandleAnimations changes the thing alone.
    isInput = isJump = false;
    HandleAnimations(0, {});
    if (_playSound->loops) // a sound for all speeds has to be ended here
        _playSound->Stop();
    currentSpeed_ = -1;
    // Forgetting the segment makes the next rider's HandleAnimations start one afresh, even the
    // same as before. A sound or rider's clip still loading is dropped, as its segment no longer
    // matches.
    shown_ = nullptr;
    StandOnGround();
    _rideRigibody->SetVelocity({});
    _rideRigibody->freezes = RigidBody::FreezePosition | RigidBody::FreezeTurns;
    OpenBarriers();
}

// It may have been in the middle of a jump.
void RideMoveHandle::StandOnGround() {
    constexpr float above = 0.3f, deepest = 50;
    Vector3 place = ThisNode().Position();
    // Starts a little above the origin, so that ground level with it is still hit. From a height
    // of 2 the ray runs from 2.3 down to -47.7; if it hits nothing, the ride keeps its height.
    auto ground = Physics::CastRay(place + Vector3::Up * above, Vector3::Down, deepest,
                                   Surroundings(), engine::Triggers::Skip, _rideRigibody.Get());
    if (ground)
        place = ground->point;
    ThisNode().SetPosition(place);
    ThisNode().SetAngles({0, ThisNode().Angles().y, 0});
}

// Beside it, if there is room.
static Vector3 WhereToStand(const Node& ride, const RigidBody* body) {
    constexpr float apart = 1, wide = 0.2f; // less than the ride, whose flank may touch a wall
    Vector3 from = ride.Position() + Vector3::Up * 0.7f;
    // Tries right, left, then behind, where the factor makes it 1.5 metres instead of 1. A way is
    // free if the swept ball meets nothing but the ride's own body; if all three are barred, the
    // rider is put 1.5 metres above the ride's origin.
    for (Vector3 way : {ride.Right(), ride.Right() * -1, ride.Forward() * -1.5f}) {
        bool isFree = true;
        for (const auto& hit :
             Physics::CastSphereAll(from, wide, way.Normalised(), apart * way.Length(),
                                    Surroundings(), engine::Triggers::Skip))
            isFree = isFree && hit.Body().Get() == body;
        if (isFree)
            return ride.Position() + way * apart;
    }
    return ride.Position() + Vector3::Up * 1.5f;
}

void RideMoveHandle::EnableControl(bool enable) {
    auto player = OwnPlayer();
    // A repeated call does nothing. Getting off goes on even without a player, so that the ride
    // itself is still released.
    if (enable == m_isEnableControll || (enable && !player))
        return;
    // Sent while m_isEnableControll is still false, so this ride's own SetInput ignores it.
    if (enable)
        Watcher::Dispatch(M::movehandle, 0.f, 0.f); // stops whatever else hears the stick
    m_isEnableControll = enable;
    *SceneElement::isClearAction = enable;
    // Looks lower from a tall animal, so that its legs are in the picture.
    Watcher::Dispatch(M::cameratargetheight,
                      enable ? (ThisNode().Position() - seat_->Position()).y * 0.55f : 0);
    if (!player)
        return Release();
    if (enable) {
        Watcher::Dispatch(M::TriggerICONCLOSE);
        player->ClearAllForce();
        Seat(*player);
        HandleAnimations(0, player);
        // The others are told the ride's place, not the avatar's.
        return PlayerSync::Instance()->RemoveSyncPositionBase(player);
    }
    // Release goes before the rest because it sets the ride upright on the ground, and both Unseat
    // and WhereToStand go by how it stands then.
    Release();
    Unseat(*player);
    player->ThisNode().SetPosition(FreePlace::At(WhereToStand(ThisNode(), _rideRigibody.Get())));
    PlayerSync::Instance()->AddSyncPosition(player);
    PlayerSync::Instance()->StartPush();
    player->ActionCom();
}

void RideMoveHandle::ForgetRider() {
    // There is no avatar left to unseat; with ai_ empty, FixedStep stops following.
    ai_ = nullptr;
    Release();
}

// The rider must not be null, and unlike the user's version this one doesn't filter out repeated
// calls.
void RideMoveHandle::EnableControl(bool enable, const Ref<Ai>& ai) {
    ai->IsStopUpdata = ai->isSugarAni = enable;
    if (enable) {
        ai_ = ai;
        Seat(*ai);
        ai->ChangeRideParameters(1);
        return HandleAnimations(0, ai);
    }
    ai_ = nullptr;
    Release();
    Unseat(*ai);
    ai->ThisNode().SetPosition(WhereToStand(ThisNode(), _rideRigibody.Get()));
    ai->GetOff();
}

// -- The user --------------------------------------------------------------------------------------------------------

void RideMoveHandle::Tell(float speed, bool leaps) const {
    NetworkController::GetInstance()->TakeRideSync(
        Get<SceneElement>()->guid, _rideRigibody->Position(), _rideRigibody->Rotation(), speed,
        {.isInput = isInput, .isJump = leaps});
}

void RideMoveHandle::SetInput(float x, float y) {
    if (!m_isEnableControll)
        return;
    stick_ = {x, y};
    // Only the change between steering and not steering has effects here; while it lasts, the new
    // stick position is just kept for Drive. The limit on the squared length equals a stick length
    // of 0.00001.
    bool wasInput = std::exchange(isInput, stick_.LengthSquared() > 1e-10f);
    if (isInput) {
        if (!wasInput)
            Watcher::Dispatch(M::getoffIconShow, false);
        return;
    }
    if (!wasInput)
        return;
    // In a leap the leap's segment stays on; Land then changes to the standing one.
    if (!isJump)
        HandleAnimations(0, OwnPlayer());
    currentSpeed_ = 0;
    Tell(0, false);
    // Checks again when the time is up, as the user may have got off or begun to steer in between.
    engine::CallLater(this, 0.1f, {this, [this] { // when it has come to rest
                                       if (m_isEnableControll && !isInput)
                                           Tell(0, false);
                                   }});
    if (!isJump)
        Watcher::Dispatch(M::getoffIconShow, true);
}

void RideMoveHandle::Jump() {
    // A second leap has to wait until Land has ended the first.
    if (!m_isEnableControll || !takeRideSaveData->isjump || isJump)
        return;
    JumpStart(OwnPlayer());
    Tell(currentSpeed_, true);
}

void RideMoveHandle::Drive(float time) {
    constexpr float walks = 8, trots = 10, pace = 0.3f;
    // A stick pushed further than 1 gains speed, otherwise the ride slows down to a trot and then
    // drops to a walk. With an addspeed of 4 and steps of 0.02 seconds each step changes it by
    // 0.08: from 10.05 it goes to 9.97, and the step after that to 8. The record's limits apply
    // afterwards in both branches below.
    float speed = stick_.Length() > 1     ? currentSpeed_ + time * takeRideSaveData->addspeed
                  : currentSpeed_ > trots ? currentSpeed_ - time * takeRideSaveData->addspeed
                                          : walks;
    // Sets the speed directly, since HandleAnimations would replace the leap's segment with one
    // for the speed.
    if (isJump)
        currentSpeed_ = std::clamp(speed, takeRideSaveData->speedMin, takeRideSaveData->speedMax);
    else
        HandleAnimations(speed, OwnPlayer());
    Vector3 ahead = ThisNode().Forward();
    const Vector3 way = PlayerController::GetInstance()->WayOf(stick_); // the camera may turn
    // Turns by a share of what is left, so the turn slows as it nears the stick's direction: a
    // swerveRadio of 5 and a step of 0.02 seconds give a tenth per step.
    _rideRigibody->TurnTo(
        Quaternion::Slerp(_rideRigibody->Rotation(), Quaternion::LookAlong(way),
                          std::clamp(takeRideSaveData->swerveRadio * time, 0.f, 1.f)));
    // Goes where the ride faces, not where the stick points, which makes it run in a curve. A
    // speed of 10 is 3 metres a second.
    _rideRigibody->MoveTo(_rideRigibody->Position() + ahead * (currentSpeed_ * time * pace));
    // Starts at 0, so the first step of steering tells the others at once, and later ones after
    // each Pause.
    timeer -= time;
    if (timeer < 0) {
        timeer = Pause;
        Tell(currentSpeed_, false);
    }
}

void RideMoveHandle::Land() {
    constexpr float falls = -0.01f, above = 0.2f, reach = 0.63f;
    // The ride must already be sinking, or the ground still close at take-off would end the leap
    // at once. The ray starts 0.2 above the origin and is 0.83 long, so ground up to 0.63 below it
    // counts. Leaps of others don't end here but through JumpEnd or the silence in Follow.
    if (!m_isEnableControll || !isJump || _rideRigibody->Velocity().y >= falls ||
        !Physics::CastRay(_rideRigibody->Position() + Vector3::Up * above, Vector3::Down,
                          above + reach, Surroundings(), engine::Triggers::Skip,
                          _rideRigibody.Get()))
        return;
    isJump = false;
    // With the stick still held, the next Drive picks the segment for the speed.
    if (!isInput)
        HandleAnimations(0, OwnPlayer());
    engine::CallLater(this, 0.1f, {this, [this] {
                                       if (m_isEnableControll && !isInput && !isJump)
                                           Watcher::Dispatch(M::getoffIconShow, true);
                                   }});
    Tell(currentSpeed_, false);
}

// A sleeping phone tells nothing more: lands first, or the others would see a leap without an end.
void RideMoveHandle::AppPaused(bool isPaused) {
    if (isPaused && m_isEnableControll && isJump)
        Tell(0, false);
}

// Brings the ride back when it has fallen over the edge of the world.
void RideMoveHandle::StayInWorld() {
    const Vector3 place = _rideRigibody->Position();
    // While there is something below, its place is remembered. Over nothing it falls freely at
    // first: having last stood at a height of 5, it is brought back once below -7.
    if (!Footing::IsNothingBelow(place, _rideRigibody.Get())) {
        stood_ = place;
    } else if (place.y < stood_.y - Deep) {
        ThisNode().SetPosition(stood_);
        _rideRigibody->SetVelocity({});
        Tell(currentSpeed_, isJump);
    }
}

// -- The others ------------------------------------------------------------------------------------------------------

std::optional<RideMoveHandle::Pose> RideMoveHandle::ReadPose(const Protos::TakeRideSync& message) {
    const auto place = PeersPlace(message.Position);
    const auto turn = PeersTurn(message.Rotate);
    return place && turn ? std::optional(Pose{*place, *turn}) : std::nullopt;
}

void RideMoveHandle::PlaceAt(const Pose& pose) {
    // Sets the target too, or Follow would pull the ride back towards an older one.
    target_ = pose;
    ThisNode().SetPosition(pose.position);
    ThisNode().SetRotation(pose.rotation);
}

void RideMoveHandle::ExcuteNetSync(float speed, const Pose& pose, const Ref<Ai>& ai) {
    // Only noted here; Follow does the moving in the fixed steps. The time restarts its wait for
    // silence.
    target_ = pose;
    heard_ = Clock::SinceStart();
    if (!isJump)
        HandleAnimations(speed, ai);
}

void RideMoveHandle::JumpStart(const Ref<RoleBase>& rider) {
    isJump = true;
    if (rider == OwnPlayer())
        Watcher::Dispatch(M::getoffIconShow, false);
    // Divided by the mass of 30 from GetHeavy, the impulse adds exactly jumpAddSpeed to the upward
    // speed: 5 gives 150, and 150 / 30 is 5 again.
    _rideRigibody->AddForce({0, takeRideSaveData->jumpAddSpeed * 30, 0},
                            engine::ForceMode::Impulse);
    // Chosen directly, as the leap's segment doesn't depend on the speed.
    SwitchAnimator(takeRideSaveData->jumpAcitonData, rider);
}

void RideMoveHandle::Follow(float time) {
    constexpr double Silence = 2; // seconds; whoever steers or leaps tells more of it before
    if ((isInput || isJump) && Clock::SinceStart() > heard_ + Silence) {
        isInput = isJump = false; // their link is lost: it mustn't gallop on the spot
        HandleAnimations(0, ai_);
    }
    // Steps of 0.02 seconds close a fifth of the gap each: 1 metre becomes 0.8, then 0.64.
    float share = std::clamp(time * 10, 0.f, 1.f);
    Vector3 now = _rideRigibody->Position(), to = target_.position;
    // After such a fall the target keeps its own height, so the gap is over 12 metres, more than
    // `lost`, and the ride is put straight back.
    const bool hasFallen = now.y < to.y - Deep && Footing::IsNothingBelow(now, _rideRigibody.Get());
    // Its own fall ends a leap, which is told as over before that.
    if ((isJump || !isInput) && !hasFallen)
        to.y = now.y;
    constexpr float lost = 3; // metres; something may bar its way on this phone alone
    if ((to - now).Length() > lost) {
        ThisNode().SetPosition(to);
        return _rideRigibody->SetVelocity({});
    }
    _rideRigibody->TurnTo(Quaternion::Slerp(_rideRigibody->Rotation(), target_.rotation, share));
    _rideRigibody->MoveTo(now + (to - now) * share);
}

void RideMoveHandle::FixedStep() {
    float time = Clock::FrameTime();
    // The user's steering comes before following somebody else. With the user on it but not
    // steering, only the heading is kept, which levels the ride.
    if (m_isEnableControll && isInput)
        Drive(time);
    else if (ai_)
        Follow(time);
    else if (m_isEnableControll)
        _rideRigibody->TurnTo(Quaternion::FromAngles({0, _rideRigibody->Rotation().Angles().y, 0}));
    Land();
    if (m_isEnableControll)
        StayInWorld();
}

// -- What it looks and sounds like -------------------------------------------------------------------------------------

void RideMoveHandle::HandleAnimations(float speed, const Ref<RoleBase>& role) {
    // The limits apply before the choice, so 0 stands for speedMin. It can be called in each step,
    // because only a change of segment starts anything.
    currentSpeed_ = std::clamp(speed, takeRideSaveData->speedMin, takeRideSaveData->speedMax);
    auto segment = takeRideSaveData->SegmentAt(currentSpeed_);
    if (segment != shown_)
        SwitchAnimator(segment, role);
}

void RideMoveHandle::DownLoadAction(const std::string& name,
                                    std::function<void(const Shared<engine::Clip>&)> then) {
    auto came = [=](const Shared<engine::Clip>& clip) {
        // A clip that couldn't be had changes nothing: what shows goes on.
        if (clip)
            then(clip);
    };
    FetchClip(name, {this, came});
}

// A clip or sound that comes late is dropped if something else shows by then.
void RideMoveHandle::SwitchAnimator(const Shared<Segment>& segment, const Ref<RoleBase>& role) {
    if (!segment)
        return;
    shown_ = segment;
    clip_.Next();
    if (role && !segment->personActionDesc.empty()) {
        if (role->animator) {
            Node& body = role->animator->ThisNode();
            body.SetLocalPosition(
                CustomRoleController::Settle(CustomRoleController::Rests::OnSeat, body));
            body.SetLocalAngles({});
        }
        DownLoadAction(segment->personActionDesc, [=, this](const Shared<engine::Clip>& clip) {
            // By the time the clip comes the avatar may be gone or off the seat, and must not be
            // put in a riding pose then.
            if (!role || shown_ != segment || role->ThisNode().Parent() != seat_)
                return;
            if (auto ai = role.As<Ai>())
                ai->ReservedLoadAnimator(clip);
            else
                PlayerController::GetInstance()->PlayerReserved(clip, ClipEnd::Stays);
            role->ChangeRideParameters(2);
        });
    }
    // The sound goes with the thing's action: without one, PlaySound isn't reached.
    if (segment->objectActionDesc.empty())
        return;
    DownLoadAction(segment->objectActionDesc,
                   clip_.IfWanted([this](const Shared<engine::Clip>& clip) {
                       m_animator->SetClip("runClip", clip);
                       m_animator->CrossFadeFor(0.1f, "runClip");
                   }));
    PlaySound(segment);
}

void RideMoveHandle::PlaySound(const Shared<Segment>& segment) {
    // The old sound ends at once, even if the new one still has to load.
    _playSound->Stop();
    if (segment->action_sound_effect.empty())
        return;
    std::string file = segment->action_sound_effect + ".mp3";
    auto came = [=, this](bool isThere) {
        auto clip = isThere ? ResourceManager::GetInstance()->GetAudioClip(file) : nullptr;
        if (!clip || shown_ != segment)
            return;
        _playSound->SetClip(clip);
        // An arrivespeed of 0 plays the sound once; others repeat until another segment's sound or
        // Release stops them.
        _playSound->loops = segment->arrivespeed != 0;
        _playSound->Play();
    };
    DownLoadController::GetInstance()->AlAudioDown(file, {this, came}, true, DownType::Music);
}

// -- Barriers for horses, which let people through ---------------------------------------------------------------------

void RideMoveHandle::OnTriggerEnter(const Ref<engine::Collider>& other) {
    auto above = other->ThisNode().Parent();
    if (!m_isEnableControll || !other->IsTrigger() || !above ||
        !above->Name().contains("horse_barrier"))
        return;
    // No longer a trigger, the barrier is solid and stops the ride. It is remembered so that
    // OpenBarriers can undo this when the user gets off or the ride is destroyed.
    other->SetTrigger(false);
    TriggerCollider.push_back(other);
}
void RideMoveHandle::OpenBarriers() {
    // Empties the list first, so a second call finds nothing to do; a barrier may have gone
    // meanwhile.
    for (const auto& barrier : std::exchange(TriggerCollider, {}))
        if (barrier)
            barrier->SetTrigger(true);
}
