#include "components/rides/TakeRideComponent.h"

#include "components/framework/PAEditorComponentExtension.h"
#include "components/framework/TriggerExtendComponent.h"
#include "components/icons/ScreenUIIconSet2.h"
#include "components/rides/RideMoveHandle.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "room/SharedKeys.h"
#include "server/NetworkController.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(TakeRideComponent, TypedComponent)

using M = MessageTypes;

// What was told of things that don't stand there yet, by who rides them.
static PerWorld<Map<std::string, Protos::TakeRideSync>> waiting_;

bool TakeRideComponent::InitObject(const Ref<SceneElement>& element,
                                   const Shared<ObjComponentConfig::BoxExtendSaveData>& box,
                                   const Shared<ObjComponentConfig::IconPositonSaveData>& icon,
                                   const Shared<ObjComponentConfig::ComponentData>& record) {
    auto settings = record.As<Data>();
    if (!box || !icon || !settings || !settings->SortSegments())
        return false;
    auto handle = element->ThisNode().GetOrAdd<RideMoveHandle>();
    if (!handle->Enter(settings)) {
        Log::Warning("nobody can sit on " + element->guid);
        Destroy(handle);
        return false;
    }
    return PAEditorComponentExtension::InitObject<TakeRideComponent>(
        ComponentClass::TakeRideSave, element, box, icon, record, TriggerType::Click);
}

void TakeRideComponent::Share() {
    SharedKeys::Hear<Protos::TakeRideSync>("TakeRideSync_", &TakeRideComponent::NetSync);
    Watcher::On("TakeRideReconnect", {&TakeRideComponent::Reconnect});
}

void TakeRideComponent::InitComplete() {
    moveHande = Get<RideMoveHandle>();
    for (const auto& [userId, message] : Map(*waiting_))
        if (message.Guid == selement()->guid) {
            waiting_->erase(userId);
            RoomSync(message, {userId, true});
        }
}

void TakeRideComponent::Destroyed() {
    if (IsOwn())
        Stop();
    else if (isUsed())
        SetRider({});
}

// -- The user --------------------------------------------------------------------------------------------------------

static Ref<PlayerSet> User() {
    auto player = PlayerController::GetInstance()->roles();
    return player ? player->Get<PlayerSet>() : nullptr;
}
bool TakeRideComponent::IsOwn() const {
    auto user = User();
    return user && user->takecomponent == Ref<const TakeRideComponent>(this);
}

void TakeRideComponent::Tell(bool rides) const {
    NetworkController::GetInstance()->TakeRideSync(rides, selement()->guid, ThisNode().Position(),
                                                   ThisNode().Rotation(), 0, rides, false, false);
}

void TakeRideComponent::Play() {
    auto user = User();
    if (!user || IsOwn())
        return;
    if (isUsed() || *TriggerExtendComponent::isInteractionState) {
        if (!isUsed())
            UniversalHnit::Show(2, "当前状态无法进行交互");
        return m_TriggerExtendComponent->ExecuteEvent(cEnumType, false); // the next tap tries again
    }
    user->takecomponent = this;
    moveHande->EnableControl(true);
    Tell(true);
    Watcher::On(M::getoffCar, {this, &TakeRideComponent::TakeOffEvent});
    Watcher::Dispatch(M::getoffIconShow, true);
}

void TakeRideComponent::Stop() {
    if (!IsOwn())
        return;
    User()->takecomponent = nullptr;
    Watcher::Off(M::getoffCar, {this, &TakeRideComponent::TakeOffEvent});
    Watcher::Dispatch(M::getoffIconShow, false);
    moveHande->EnableControl(false);
    Tell(false);
}

void TakeRideComponent::TakeOffEvent() {
    if (m_TriggerExtendComponent)
        m_TriggerExtendComponent->ExecuteEvent(cEnumType, false);
    Stop();
}

void TakeRideComponent::Reconnect() {
    auto user = User();
    if (auto ride = user ? user->takecomponent : nullptr)
        ride->TakeOffEvent();
}

// -- The others ------------------------------------------------------------------------------------------------------

void TakeRideComponent::NetSync(const Protos::TakeRideSync& message, const SharedBy& by) {
    auto element = SceneElement::Find(message.Guid);
    auto ride = element ? element->Get<TakeRideComponent>() : nullptr;
    waiting_->erase(by.userId);
    if (ride)
        ride->RoomSync(message, by);
    else
        (*waiting_)[by.userId] = message;
}

// Two may get on at once; everybody agrees on who stays.
bool TakeRideComponent::IsFree(const std::string& userId) const {
    if (IsOwn())
        return userId < std::string(MainAccountData::Instance()->userBase->user_id);
    return !rider_ || rider_->AiUserId == userId || userId < rider_->AiUserId;
}

void TakeRideComponent::SetRider(const Ref<Ai>& ai) {
    if (rider_ == ai)
        return;
    if (rider_) {
        moveHande->EnableControl(false, rider_);
        rider_->trc = nullptr;
    }
    rider_ = ai;
    if (m_TriggerExtendComponent)
        m_TriggerExtendComponent->TriggerGameUsedFunction(cEnumType, bool(ai));
    if (!ai)
        return;
    if (auto icon = m_TriggerExtendComponent ? m_TriggerExtendComponent->ClickIconBoo : nullptr)
        icon->Group_Hide();
    if (ai->trc)
        ai->trc->SetRider({});
    ai->trc = this;
    moveHande->EnableControl(true, ai);
}

void TakeRideComponent::RoomSync(const Protos::TakeRideSync& message, const SharedBy& by) {
    auto ai = AiController::GetInstance()->GetAi(by.userId);
    auto pose = RideMoveHandle::ReadPose(message);
    if (!ai || !pose)
        return;
    if (!message.Isexecute) {
        if (by.isInitial && !isUsed() && !IsOwn()) // where they have left it
            moveHande->PlaceAt(*pose);
        if (rider_ != ai)
            return;
        moveHande->PlaceAt(*pose);
        return SetRider({});
    }
    if (!IsFree(by.userId))
        return;
    if (IsOwn())
        TakeOffEvent();
    if (rider_ != ai) {
        SetRider(ai);
        moveHande->PlaceAt(*pose);
    }
    if (message.Isjump)
        moveHande->JumpStart(ai);
    else
        moveHande->JumpEnd(ai);
    moveHande->isAInput = message.IsInput;
    moveHande->ExcuteNetSync(message.RideSpeed, *pose, ai);
}

void TakeRideComponent::NetExitSync() {
    if (!isUsed())
        return;
    rider_ = nullptr; // whose avatar can't get off any more
    if (m_TriggerExtendComponent)
        m_TriggerExtendComponent->TriggerGameUsedFunction(cEnumType, false);
    moveHande->ForgetRider();
}
