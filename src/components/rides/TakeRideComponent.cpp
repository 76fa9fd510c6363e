/*
 * Lets one person at a time ride a placed thing and keeps the ride alike for the others in the
 * room. The user's own ride is the one in their takecomponent, while rider_ holds somebody else's
 * avatar. Play and Stop switch the control of the RideMoveHandle and tell the others, whose
 * clients hear it in NetSync and go on in RoomSync. InitObject has to add the handle first, as
 * InitComplete fetches it. When a ride ends, its place also goes out as a parked message for those
 * who come later.
 */
#include "components/rides/TakeRideComponent.h"

#include "components/CLoadComponent.h"
#include "components/framework/PAEditorComponentExtension.h"
#include "components/framework/TriggerExtendComponent.h"
#include "components/framework/UseInteractionState.h"
#include "components/icons/ScreenUIIconSet2.h"
#include "components/seats/SeatPlace.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "core/world/Visit.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "room/RoomSync.h"
#include "room/SharedKeys.h"
#include "server/commands/Sharing.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(TakeRideComponent, TypedComponent)

using M = MessageTypes;

constexpr const char* Parked = "RideParked"; // see RoomBoards

// Messages about rides that don't stand there yet, by their riders.
static PerVisit<Map<std::string, Protos::TakeRideSync>> waiting_;

// The ride that the user got off last: newcomers hear its place from them.
static PerVisit<std::string> left_;

// Refuses a thing without box, icon, settings or segments. The settings are tested before
// SortSegments uses them, and SegmentAt needs the order that it makes.
bool TakeRideComponent::InitObject(const SavedComponent& saved) {
    auto settings = saved.record.As<Data>();
    if (!saved.box || !saved.icon || !settings || !settings->SortSegments())
        return false;
    auto handle = saved.element->ThisNode().GetOrAdd<RideMoveHandle>();
    if (!handle->Enter(settings)) {
        Log::Warning("nobody can sit on " + saved.element->guid);
        // The handle has been put on the thing by now, so it has to go again when no ride comes of
        // it.
        Destroy(handle);
        return false;
    }
    return PAEditorComponentExtension::InitObject<TakeRideComponent>(ComponentClass::TakeRideSave,
                                                                     saved);
}

void TakeRideComponent::Share() {
    SharedKeys::Hear<Protos::TakeRideSync>("TakeRideSync_", &TakeRideComponent::NetSync,
                                           Lasting::Yes, &Protos::TakeRideSync::Isexecute);
    SharedKeys::Hear<Protos::TakeRideSync>(Parked, &TakeRideComponent::OnParked);
    Watcher::On("TakeRideReconnect", {&TakeRideComponent::Reconnect});
}

void TakeRideComponent::InitComplete() {
    moveHande = Get<RideMoveHandle>();
    // Goes over a copy, since the loop erases from the real map; message points into the copy and
    // stays valid.
    for (const auto& [userId, message] : Map(*waiting_))
        if (message.Guid == selement()->guid) {
            waiting_->erase(userId);
            RoomSync(message, {userId, true});
        }
}

void TakeRideComponent::Disabled() {
    if (IsOwn())
        TakeOffEvent();
}
void TakeRideComponent::Destroyed() {
    if (isUsed())
        SetRider({});
}

// -- The user --------------------------------------------------------------------------------------------------------

bool TakeRideComponent::IsOwn() const {
    auto user = OwnPlayerSet();
    return user && user->takecomponent == Ref<const TakeRideComponent>(this);
}

void TakeRideComponent::Tell(bool rides) const {
    NetworkController::GetInstance()->TakeRideSync(selement()->guid, ThisNode().Position(),
                                                   ThisNode().Rotation(), 0,
                                                   {.isexecute = rides, .isStart = rides});
}

void TakeRideComponent::Play() {
    auto user = OwnPlayerSet();
    if (!user || IsOwn())
        return;
    if (isUsed() || CLoadComponent::GetInstance()->IsInteraction_ing()) {
        if (!isUsed())
            Toast("当前状态无法进行交互");
        return m_TriggerExtendComponent->ExecuteEvent(cEnumType, false); // the next tap tries again
    }
    PlayerController::GetInstance()->Take({this, &TakeRideComponent::TakeOffEvent},
                                          UseInteractionState::RideTake);
    user->takecomponent = this;
    begun_ = Clock::SinceStart();
    moveHande->EnableControl(true);
    Tell(true);
    left_->clear();
    Watcher::On(M::getoffCar, {this, &TakeRideComponent::TakeOffEvent});
    Watcher::Dispatch(M::getoffIconShow, true);
}

void TakeRideComponent::Stop() {
    if (!IsOwn())
        return;
    // Cleared first, so a second call, such as the one that may follow ExecuteEvent in
    // TakeOffEvent, ends at IsOwn and tells nothing twice.
    OwnPlayerSet()->takecomponent = nullptr;
    Watcher::Off(M::getoffCar, {this, &TakeRideComponent::TakeOffEvent});
    Watcher::Dispatch(M::getoffIconShow, false);
    moveHande->EnableControl(false);
    PlayerController::GetInstance()->GiveBack({this, &TakeRideComponent::TakeOffEvent});
    Tell(false);
    TellNewcomers();
    *left_ = selement()->guid;
}

void TakeRideComponent::TakeOffEvent() {
    if (m_TriggerExtendComponent)
        m_TriggerExtendComponent->ExecuteEvent(cEnumType, false);
    Stop();
}

void TakeRideComponent::Reconnect() {
    auto user = OwnPlayerSet();
    if (auto ride = user ? user->takecomponent : nullptr)
        ride->TakeOffEvent();
}

// -- The others ------------------------------------------------------------------------------------------------------

void TakeRideComponent::NetSync(const Protos::TakeRideSync& message, const SharedBy& by) {
    auto element = SceneElement::Find(message.Guid);
    auto ride = element ? element->Get<TakeRideComponent>() : nullptr;
    // Only the newest message of each person counts: it drops the one that waited, and waits
    // itself if its ride isn't there yet. One without a Guid isn't kept.
    waiting_->erase(by.userId);
    if (ride)
        ride->RoomSync(message, by);
    else if (!message.Guid.empty())
        (*waiting_)[by.userId] = message;
}

// If two get on at the same moment, all clients agree on who stays. Afterwards nobody can take it from them.
bool TakeRideComponent::IsFree(const std::string& userId) const {
    // An example: "a" and "b" get on together. On b's client a's message comes within AtOnce and
    // "a" < "b", so the user there has to get off; on a's client b's message fails the same test.
    // Ids compare as strings, so "10" comes before "9".
    const std::string there = IsOwn() ? OwnId() : rider_ ? rider_->AiUserId : "";
    bool isAtOnce = Clock::SinceStart() < begun_ + SeatPlace::AtOnce;
    return there.empty() || there == userId || (isAtOnce && userId < there);
}

void TakeRideComponent::SetRider(const Ref<Ai>& ai) {
    if (rider_ == ai)
        return;
    // The old rider has to be let go while rider_ still names them.
    if (rider_) {
        moveHande->EnableControl(false, rider_);
        rider_->trc = nullptr;
    }
    rider_ = ai;
    if (m_TriggerExtendComponent)
        m_TriggerExtendComponent->TriggerGameUsedFunction(cEnumType, bool(ai));
    if (!ai)
        return;
    // An avatar sits on one ride at most. The inner call passes no rider and returns before it
    // gets here, so it goes no deeper.
    if (ai->trc)
        ai->trc->SetRider({});
    ai->trc = this;
    begun_ = Clock::SinceStart();
    moveHande->EnableControl(true, ai);
}

void TakeRideComponent::RoomSync(const Protos::TakeRideSync& message, const SharedBy& by) {
    auto ai = AiController::GetInstance()->GetAi(by.userId);
    auto pose = RideMoveHandle::ReadPose(message);
    if (!ai || !pose)
        return;
    if (!message.Isexecute) {
        // Without this a late message would move the ride under its new rider and take them off.
        if (rider_ != ai && (isUsed() || IsOwn())) // somebody else has got on since
            return;
        TakeOver();
        moveHande->PlaceAt(*pose);
        return SetRider({});
    }
    if (!IsFree(by.userId))
        return;
    // The user has lost the tie in IsFree. Getting off sets left_ to this ride, so it has to come
    // before TakeOver, which clears it again.
    if (IsOwn())
        TakeOffEvent();
    if (rider_ != ai) {
        // The ride is put right at the pose only when somebody gets on; later messages leave the
        // moving to ExcuteNetSync.
        TakeOver();
        SetRider(ai);
        moveHande->PlaceAt(*pose);
    }
    // Messages may repeat during a jump, so isJump keeps JumpStart from beginning it again.
    if (!message.Isjump)
        moveHande->JumpEnd();
    else if (!moveHande->isJump)
        moveHande->JumpStart(ai);
    moveHande->isInput = message.IsInput;
    moveHande->ExcuteNetSync(message.RideSpeed, *pose, ai);
}

// Somebody else has moved it, so the user no longer tells newcomers where it is.
void TakeRideComponent::TakeOver() {
    if (*left_ != selement()->guid)
        return;
    left_->clear();
    // Sends an empty message under the key that the user's last one had; NetSync doesn't keep one
    // without a Guid.
    Sharing::PushMineSurely("TakeRideSync_" + OwnId(), Protos::TakeRideSync());
}

void TakeRideComponent::NetExitSync() {
    if (!isUsed())
        return;
    // SetRider isn't used here, as it would reach into the old avatar.
    rider_ = nullptr; // their avatar is gone, and needn't get off
    if (m_TriggerExtendComponent)
        m_TriggerExtendComponent->TriggerGameUsedFunction(cEnumType, false);
    moveHande->ForgetRider();
    TellNewcomers();
}

// The room keeps where it was left, as its last rider may go, or take another one.
void TakeRideComponent::TellNewcomers() const {
    if (!RoomSync::GetInstance()->IsInRoom()) // the user has left it
        return;
    Protos::TakeRideSync parked;
    parked.Guid = selement()->guid;
    parked.Position = Sharing::Floats(ThisNode().Position());
    parked.Rotate = Sharing::Floats(ThisNode().Rotation());
    Watcher::Dispatch(RoomEvents::BoardShared, Parked, parked.Serialize());
}

void TakeRideComponent::OnParked(const Protos::TakeRideSync& message, const SharedBy&) {
    auto element = SceneElement::Find(message.Guid);
    auto ride = element ? element->Get<TakeRideComponent>() : nullptr;
    auto pose = RideMoveHandle::ReadPose(message);
    // A ride in use gets its place from its rider, so a parked message mustn't pull it back.
    if (ride && pose && !ride->isUsed() && !ride->IsOwn())
        ride->moveHande->PlaceAt(*pose);
}
