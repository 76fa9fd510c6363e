#include "components/seats/DoublePersonActionComponent.h"

#include "components/framework/PAEditorComponentExtension.h"
#include "components/framework/TriggerExtendComponent.h"
#include "components/framework/UseInteractionState.h"
#include "components/icons/ScreenUIIconSet2.h"
#include "core/events/MessageTypes.h"
#include "platform/PalluPlatformSDK.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "room/RoomData.h"
#include "room/RoomSync.h"
#include "room/SharedKeys.h"
#include "server/NetworkController.h"
#include "ui/dialogs/UniversalHnit.h"

#include <algorithm>

DESCRIBE(DoublePersonActionComponent, ComponentUniBase)

using M = MessageTypes;
using ObjComponentConfig::DoublePersonActionSaveData;

// Each hop is as long as it is far.
static constexpr float Shortest = 0.1f, LongestOwn = 0.25f, LongestOther = 0.3f;

bool DoublePersonActionComponent::InitObject(
    const Ref<SceneElement>& element, const Shared<ObjComponentConfig::BoxExtendSaveData>& box,
    const Shared<ObjComponentConfig::IconPositonSaveData>& icon,
    const Shared<ObjComponentConfig::ComponentData>& record) {
    auto seat = record.As<DoublePersonActionSaveData>();
    return box && icon && seat && seat->FirstAction && seat->SecondAction && seat->ThirdAction &&
           PAEditorComponentExtension::InitObject<DoublePersonActionComponent>(
               ComponentClass::DoublePersonActionSave, element, box, icon, record,
               TriggerType::Enter);
}

void DoublePersonActionComponent::Share() {
    SharedKeys::Hear<Protos::UserRoomAction>("DoublePersonActionSync_",
                                             &DoublePersonActionComponent::NetSync);
}

void DoublePersonActionComponent::Created() {
    Watcher::On(M::SceneQuit, {this, &DoublePersonActionComponent::SceneQuit});
    Watcher::On(M::RoomJoinOK, {this, &DoublePersonActionComponent::TellAgain});
}
void DoublePersonActionComponent::Disabled() { SceneQuit(); } // it takes nobody along
void DoublePersonActionComponent::Destroyed() {
    for (const SeatPlace& place : places_)
        if (auto who = place.who) {
            if (auto ai = who->Get<Ai>())
                ai->IsStopUpdata = ai->IsAnimatorStopUpdata = false;
            Remove(who);
        }
    Watcher::Off(M::SceneQuit, {this, &DoublePersonActionComponent::SceneQuit});
    Watcher::Off(M::RoomJoinOK, {this, &DoublePersonActionComponent::TellAgain});
}
void DoublePersonActionComponent::SceneQuit() { ActionEndEvent(User()); }

// After a long time without a link the user is new to the room.
void DoublePersonActionComponent::TellAgain() {
    if (int index = FindPlace(User()); index >= 0)
        NetworkController::GetInstance()->DoubleUserActionSync(selement()->guid, index, true);
}

void DoublePersonActionComponent::InitComplete() {
    for (const auto& [userId, seat] : Map(*waiting_))
        if (seat.first == selement()->guid) {
            waiting_->erase(userId);
            RoomPSync(userId, seat.second, true);
        }
}

// -- Its places --------------------------------------------------------------------------------------------------------

void DoublePersonActionComponent::Enter() {
    if (!places_.empty())
        return;
    places_.reserve(3);
    for (const auto& action : {data->FirstAction, data->SecondAction, data->ThirdAction}) {
        int number = int(places_.size());
        SeatPlace& place = places_.emplace_back(action, ThisNode(), number);
        auto anchor = Create<Node>(ToText(number), &ThisNode());
        anchor->SetLocalPosition(action->iconLoaclPosition);
        bool isNet = !data->iconPath.empty();
        place.icon = ScreenUIIconSet2::Init(
            Format("{0}_double_{1}", selement()->guid, number), anchor, place.person,
            isNet ? std::string(data->iconPath) : "action",
            {this, &DoublePersonActionComponent::ActionUIEventHandle}, "PopLayer", false, isNet, 0);
    }
}

int DoublePersonActionComponent::FindPlace(const Ref<PlayerSet>& avatar) const {
    auto found = std::ranges::find(places_, avatar, &SeatPlace::who);
    return avatar && found != places_.end() ? int(found - places_.begin()) : -1;
}
Ref<PlayerSet> DoublePersonActionComponent::User() const {
    auto player = PlayerController::GetInstance()->roles();
    return player ? player->Get<PlayerSet>() : nullptr;
}

// Who was the second may be alone by now.
int DoublePersonActionComponent::FreePlace() const {
    if (!places_[Alone].who && !places_[Together].who)
        return places_[Second].who ? Together : Alone;
    return places_[Second].who ? -1 : Second;
}

void DoublePersonActionComponent::Play() {
    Enter();
    int free = FreePlace();
    if (free < 0 || FindPlace(User()) >= 0)
        return;
    places_[free].Offer();
}
void DoublePersonActionComponent::Stop() {
    for (const SeatPlace& place : places_)
        place.icon->Group_Hide();
}

// -- The user sits down and gets up ------------------------------------------------------------------------------------

void DoublePersonActionComponent::ActionUIEventHandle(bool, const Ref<ScreenUIIconSet2>&) {
    if (*TriggerExtendComponent::isInteractionState)
        return UniversalHnit::Show(2, "当前状态无法进行交互");
    int free = FreePlace(); // somebody may have been faster
    if (!User() || free < 0)
        return;
    User()->EndAction();
    OpenActionEvent(free);
    Report(true, free);
    Watcher::Dispatch(M::ComponentInteractionState, true, UseInteractionState::DoubleAction);
}

void DoublePersonActionComponent::OpenActionEvent(int index) {
    auto user = User();
    if (int before = FindPlace(user); before >= 0)
        places_[before].GetUp(*PlayerController::GetInstance()->roles(), std::nullopt);
    places_[index].SitUserDown(Shortest, LongestOwn);
    user->doublePersonActionComponent = this;
    SeatPlace::HideOffers();
    Stop();
    NetworkController::GetInstance()->DoubleUserActionSync(selement()->guid, index, true);
}

void DoublePersonActionComponent::ActionEndEvent(const Ref<PlayerSet>& avatar) {
    int index = FindPlace(avatar);
    auto player = PlayerController::GetInstance()->roles();
    if (index < 0)
        return;
    SeatPlace& place = places_[index];
    avatar->doublePersonActionComponent = nullptr;
    if (avatar != User()) { // who has left the room
        place.who = nullptr;
        return Adapt();
    }
    Report(false, index);
    place.GetUserUp(WhereToStand(place));
    NetworkController::GetInstance()->DoubleUserActionSync(selement()->guid, index, false);
    if (!player->IsMoving())
        player->ToStandAni();
    Stop();
    Watcher::Dispatch(M::ComponentInteractionState, false, UseInteractionState::None);
}

// Under the icon, as high as one sat.
Vector3 DoublePersonActionComponent::WhereToStand(const SeatPlace& place) const {
    Vector3 at = ThisNode().PointToWorld(place.action->iconLoaclPosition);
    at.y = place.person->Position().y;
    return at;
}

void DoublePersonActionComponent::Adapt() {
    int index = FindPlace(User());
    if (index == Alone && places_[Second].who)
        OpenActionEvent(Together);
    if (index == Together && !places_[Second].who)
        OpenActionEvent(Alone);
}

void DoublePersonActionComponent::Report(bool begins, int index) {
    auto room = RoomSync::GetInstance()->GetRoomData();
    Json properties = Json::Object({{"guid", selement()->guid},
                                    {"index", index},
                                    {"com_name", EnumName(ComponentClass::DoublePersonActionSave)},
                                    {"scene_name", room ? room->room_name : Text()}});
    if (begins)
        Excutetimer = Clock::SinceStart();
    else
        properties.Set("duration", Clock::SinceStart() - Excutetimer);
    PalluPlatformSDK::GetInstance()->TaEvent(begins ? "start_component" : "end_component",
                                             properties);
}

// -- The others --------------------------------------------------------------------------------------------------------

void DoublePersonActionComponent::NetSync(const Protos::UserRoomAction& message,
                                          const SharedBy& by) {
    auto element = SceneElement::Find(message.Guid);
    auto seat = element ? element->Get<DoublePersonActionComponent>() : nullptr;
    waiting_->erase(by.userId);
    if (seat)
        seat->RoomPSync(by.userId, message.ExecuteActionId, message.Isexecute);
    else if (message.Isexecute)
        (*waiting_)[by.userId] = {message.Guid, message.ExecuteActionId};
}

void DoublePersonActionComponent::Remove(const Ref<PlayerSet>& avatar) {
    int index = FindPlace(avatar);
    if (index < 0 || avatar == User())
        return ActionEndEvent(avatar);
    SeatPlace& place = places_[index];
    avatar->doublePersonActionComponent = nullptr;
    place.GetUp(*avatar->Get<RoleBase>(), WhereToStand(place));
}

void DoublePersonActionComponent::RoomPSync(const std::string& userId, int index, bool sits) {
    auto ai = AiController::GetInstance()->GetAi(userId);
    auto set = ai ? ai->Get<PlayerSet>() : nullptr;
    Enter();
    if (!set || index < Alone || index > Together || (sits && places_[index].who == set))
        return;
    if (auto before = set->doublePersonActionComponent)
        before->Remove(set);
    if (sits && !places_[index].IsFor(userId))
        return;
    ai->IsStopUpdata = ai->IsAnimatorStopUpdata = sits;
    if (!sits)
        return Adapt();
    if (auto there = places_[index].who)
        Remove(there);
    ai->SetSyncAniState(places_[index].action->actionDesc);
    places_[index].SitDown(*ai, Shortest, LongestOther);
    set->doublePersonActionComponent = this;
    Stop();
    Adapt();
}
