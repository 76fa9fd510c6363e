/*
 * Seats people in the places of an object and keeps this the same for everybody in the room. The
 * user sits down through an icon or Use and gets up through ActionEndEvent; both tell the others
 * over the network. Messages from the others come in through NetSync and end in Apply, which moves
 * their avatars without sending anything back. A seated avatar is recorded twice, in its place's
 * `who` and in its own singperacitoncomponent, and both have to change together. Places are made
 * by Enter, which has to run before an index is used.
 */
#include "games/singing/SingPersonActionComponent.h"

#include "components/cameras/CameraTranslateTacticsComponent.h"
#include "components/framework/PAEditorComponentExtension.h"
#include "components/framework/TriggerExtendComponent.h"
#include "components/framework/UseInteractionState.h"
#include "components/icons/ScreenUIIconSet2.h"
#include "components/motion/TweenComponent.h"
#include "core/events/MessageTypes.h"
#include "platform/PalluPlatformSDK.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "room/PlayerSync.h"
#include "room/RoomData.h"
#include "room/RoomSync.h"
#include "room/SharedKeys.h"
#include "server/NetworkController.h"
#include "ui/dialogs/UniversalHnit.h"
#include "util/GameTool.h"

#include <algorithm>

DESCRIBE(SingPersonActionComponent, ComponentUniBase)

using M = MessageTypes;
using ObjComponentConfig::SingPersonActionSaveData;

bool SingPersonActionComponent::InitObject(
    const Ref<SceneElement>& element, const Shared<ObjComponentConfig::BoxExtendSaveData>& box,
    const Shared<ObjComponentConfig::IconPositonSaveData>& icon,
    const Shared<ObjComponentConfig::ComponentData>& record) {
    return box && icon && record.As<SingPersonActionSaveData>() &&
           PAEditorComponentExtension::InitObject<SingPersonActionComponent>(
               ComponentClass::SingPersonActionSave, element, box, icon, record,
               TriggerType::Enter);
}

void SingPersonActionComponent::Share() {
    SharedKeys::Hear<Protos::SinglePersonActionSync>("SinglePersonActionSync_",
                                                     &SingPersonActionComponent::NetSync);
}

void SingPersonActionComponent::Created() {
    Watcher::On(M::SceneQuit, {this, &SingPersonActionComponent::SceneQuit});
    Watcher::On(M::RoomJoinOK, {this, &SingPersonActionComponent::TellAgain});
}
void SingPersonActionComponent::Disabled() { SceneQuit(); } // it takes nobody along
void SingPersonActionComponent::Destroyed() {
    // Whoever still sits here is released. Apply stopped the updates of the others' avatars and
    // Remove doesn't start them again, so that happens here first; the user's own avatar may have
    // no Ai.
    for (const SeatPlace& place : places_)
        if (auto who = place.who) {
            if (auto ai = who->Get<Ai>())
                ai->IsStopUpdata = ai->IsAnimatorStopUpdata = false;
            Remove(who);
        }
    Watcher::Off(M::SceneQuit, {this, &SingPersonActionComponent::SceneQuit});
    Watcher::Off(M::RoomJoinOK, {this, &SingPersonActionComponent::TellAgain});
    // ActionEndEvent unlocks too, but it returns early without a player. The lock lies in state
    // outside this object and would outlast it.
    if (isLocked_)
        Lock(false);
    // With isUsedWorldPosition the anchors hang on the parent node, so they wouldn't go away with
    // this object.
    for (const auto& anchor : anchors_)
        Destroy(anchor);
}
void SingPersonActionComponent::SceneQuit() {
    if (OwnPlace() >= 0)
        ActionEndEvent(places_[OwnPlace()].who);
}

// After a long time without a link the user is new to the room.
void SingPersonActionComponent::TellAgain() {
    if (int index = OwnPlace(); index >= 0)
        NetworkController::GetInstance()->SinglePersonActionSync(selement()->guid, index, true);
}

void SingPersonActionComponent::InitComplete() {
    // Loops over a copy, because entries are erased on the way. It also keeps `userId` valid for
    // Apply after its entry is gone.
    for (const auto& [userId, seat] : Map(*waiting_))
        if (seat.first == selement()->guid) {
            waiting_->erase(userId);
            Apply(userId, seat.second, true);
        }
}

// -- Its places ---------------------------------------------------------------------------------------------------

void SingPersonActionComponent::Enter() {
    if (!places_.empty())
        return;
    // With isShareIcon, the first place makes the icon and the rest take the same one. Three
    // actions then give one icon and one anchor, otherwise three of each, named "_sing_0" to
    // "_sing_2".
    Ref<ScreenUIIconSet2> shared;
    for (const auto& action : data->BinderActionLists) {
        int number = int(places_.size());
        SeatPlace& place = places_.emplace_back(action, ThisNode(), number);
        if (!data->isShareIcon)
            place.icon =
                MakeIcon("_sing_" + ToText(number), place.action->iconLoaclPosition, place.person);
        else if (!shared)
            shared = MakeIcon("_sing_Share", data->iconShareLoaclPosition, place.person);
        if (data->isShareIcon)
            place.icon = shared;
    }
}

Ref<ScreenUIIconSet2> SingPersonActionComponent::MakeIcon(const std::string& name, Vector3 at,
                                                          const Ref<Node>& person) {
    auto anchor = anchors_.emplace_back(Create<Node>("icon", &ThisNode()));
    // Has to come before the change of parent, since `at` is relative to this object.
    anchor->SetLocalPosition(at);
    if (data->isUsedWorldPosition)
        anchor->SetParent(ThisNode().Parent()); // it stays when the object moves
    bool isNet = !data->iconPath.empty();
    return ScreenUIIconSet2::Init(
        selement()->guid + name, anchor, person, isNet ? std::string(data->iconPath) : "action",
        {this, &SingPersonActionComponent::ActionUIEventHandle}, "PopLayer", false, isNet, 0);
}

int SingPersonActionComponent::FindPlace(const Ref<PlayerSet>& avatar) const {
    auto found = std::ranges::find(places_, avatar, &SeatPlace::who);
    // The check for an empty avatar matters: a free place has an empty `who` as well, and would be
    // found as if somebody sat there.
    return avatar && found != places_.end() ? int(found - places_.begin()) : -1;
}
int SingPersonActionComponent::OwnPlace() const {
    auto player = PlayerController::GetInstance()->roles();
    return player ? FindPlace(player->Get<PlayerSet>()) : -1;
}
int SingPersonActionComponent::Taken() const {
    return int(
        std::ranges::count_if(places_, [](const SeatPlace& place) { return bool(place.who); }));
}
bool SingPersonActionComponent::IsOffered(const SeatPlace& place) const {
    // The limit counts for the whole object. With four places and a limit of two, the two places
    // left are no longer offered once two people sit.
    return !place.who && Taken() < data->personLimits;
}

// -- Icons ----------------------------------------------------------------------------------------------------------

void SingPersonActionComponent::Play() {
    if (selement()->Has(ComponentClass::OBIRopeSave))
        return;
    Enter();
    for (SeatPlace& place : places_)
        if (IsOffered(place) && place.icon)
            place.Offer();
}

void SingPersonActionComponent::Stop() {
    for (const SeatPlace& place : places_)
        if (place.icon)
            place.icon->Group_Hide();
}

// An icon of its own leads to just one place, a shared one to a random place among those still
// free. The result is -1 if the last one was taken while the icon still showed.
int SingPersonActionComponent::Choose(const Ref<ScreenUIIconSet2>& icon) const {
    std::vector<int> free;
    for (std::size_t i = 0; i < places_.size(); ++i)
        if (IsOffered(places_[i]) && places_[i].icon == icon)
            free.push_back(int(i));
    return free.empty() ? -1 : free[GameTool::Random(0, int(free.size()))];
}

// -- The user sits down and gets up -----------------------------------------------------------------------------------

void SingPersonActionComponent::ActionUIEventHandle(bool, const Ref<ScreenUIIconSet2>& icon) {
    if (*TriggerExtendComponent::isInteractionState)
        return UniversalHnit::Show(2, "当前状态无法进行交互");
    auto player = PlayerController::GetInstance()->roles();
    // Chosen before the old seat is left. If the user already sits on this object, their present
    // place can't be picked and still counts towards the limit.
    int index = Choose(icon);
    if (!player || index < 0)
        return;
    auto set = player->Get<PlayerSet>();
    // The old seat has to be left first: ActionEndEvent gives back control, resets the icons and
    // the camera and reports the end, which would undo the steps below if it came later.
    if (auto other = set->singperacitoncomponent)
        other->ActionEndEvent(set);
    Report(true, index);
    Lock(true);
    places_[index].SitUserDown();
    set->singperacitoncomponent = this;
    changed(set, true);
    SeatPlace::HideOffers();
    Stop();
    UseIcon(true);
    UseCamera(true);
    NetworkController::GetInstance()->SinglePersonActionSync(selement()->guid, index, true);
    Watcher::Dispatch(M::ComponentInteractionState, true, UseInteractionState::SingleAction);
}

void SingPersonActionComponent::Use(bool sits) {
    Enter();
    // Goes through the icon of the first place. If each place has its own icon, only the first one
    // can be taken this way; with a shared icon it may be any free one.
    if (sits && !places_.empty())
        ActionUIEventHandle(true, places_.front().icon);
    else if (int own = OwnPlace(); !sits && own >= 0)
        ActionEndEvent(places_[own].who);
}

void SingPersonActionComponent::ActionEndEvent(const Ref<PlayerSet>& avatar) {
    // An avatar that isn't here changes nothing, so callers needn't check. The index is kept, as
    // the place no longer knows the avatar after GetUserUp, but the message still needs it.
    int index = FindPlace(avatar);
    auto player = PlayerController::GetInstance()->roles();
    if (index < 0 || !player)
        return;
    Report(false, index);
    avatar->singperacitoncomponent = nullptr;
    places_[index].GetUserUp(WhereToStand(places_[index]));
    changed(avatar, false);
    UseIcon(false);
    UseCamera(false);
    NetworkController::GetInstance()->SinglePersonActionSync(selement()->guid, index, false);
    Lock(false);
    // Somebody who already walks keeps that animation.
    if (!player->IsMoving())
        player->ToStandAni();
    Stop();
    Watcher::Dispatch(M::ComponentInteractionState, false, UseInteractionState::None);
}

void SingPersonActionComponent::Lock(bool isSeated) {
    // Seats without isNotRemoteSensing leave the controls alone, so isLocked_ stays false for
    // them.
    if (!data->isNotRemoteSensing)
        return;
    isLocked_ = isSeated;
    SceneElement::isClearAction = isSeated;
    PlayerController::GetInstance()->IsContorl = !isSeated;
    Watcher::Dispatch(M::actionExitUIGameShow, isSeated);
}

void SingPersonActionComponent::UseIcon(bool isSeated) {
    if (!m_TriggerExtendComponent)
        return;
    if (data->isExcuteGenerIcon) {
        m_TriggerExtendComponent->ExecuteEvent(cEnumType,
                                               !isSeated); // so that the tap gives the other state
        m_TriggerExtendComponent->ExecuteEvent(cEnumType);
        // Only on getting up: the motion is stopped for the object and for the user, whom it may
        // have carried along.
        if (auto swing = isSeated ? nullptr : Get<TweenComponent>()) {
            swing->Stop();
            swing->StopData(PlayerController::GetInstance()->roles());
        }
        return;
    }
    const auto& kinds = m_TriggerExtendComponent->DicEvent();
    if (kinds.contains(ComponentClass::TweenBinderSave))
        m_TriggerExtendComponent->TweenIconShow(isSeated);
    if (kinds.contains(ComponentClass::YueQiSave))
        m_TriggerExtendComponent->IconShow(ComponentClass::YueQiSave, isSeated, 0);
}

void SingPersonActionComponent::UseCamera(bool isSeated) {
    auto camera = Get<CameraTranslateTacticsComponent>();
    if (!camera)
        return;
    // The two cases differ on purpose: a seat with isNotRemoteSensing resets the camera on getting
    // up even if sitting down didn't start it.
    if (isSeated && data->cameraImmediatelyUsed)
        camera->Play();
    else if (!isSeated && (data->cameraImmediatelyUsed || data->isNotRemoteSensing))
        camera->RemoveIconClick();
}

void SingPersonActionComponent::Report(bool begins, int index) {
    auto room = RoomSync::GetInstance()->GetRoomData();
    Json properties = Json::Object({{"guid", selement()->guid},
                                    {"index", index},
                                    {"com_name", EnumName(ComponentClass::SingPersonActionSave)},
                                    {"scene_name", room ? room->room_name : Text()}});
    if (begins)
        Excutetimer = Clock::SinceStart();
    else
        properties.Set("duration", Clock::SinceStart() - Excutetimer);
    PalluPlatformSDK::GetInstance()->TaEvent(begins ? "start_component" : "end_component",
                                             properties);
}

std::optional<Vector3> SingPersonActionComponent::WhereToStand(const SeatPlace& place) const {
    // No position means that the place itself decides; otherwise the saved one is turned from the
    // object's space into the world's.
    if (place.action->isEndToDefault)
        return std::nullopt;
    return ThisNode().PointToWorld(place.action->endLocalPosition);
}

// -- The others ---------------------------------------------------------------------------------------------------------

void SingPersonActionComponent::NetSync(const Protos::SinglePersonActionSync& message,
                                        const SharedBy& by) {
    auto element = SceneElement::Find(message.Guid);
    auto seat = element ? element->Get<SingPersonActionComponent>() : nullptr;
    // Each message replaces what waited for this user. If the object isn't there yet, sitting down
    // is kept for InitComplete, while getting up needs nothing more than this erase.
    waiting_->erase(by.userId);
    if (seat)
        seat->Apply(by.userId, message.Index, message.Isexecute);
    else if (message.Isexecute)
        (*waiting_)[by.userId] = {message.Guid, message.Index};
}

void SingPersonActionComponent::Remove(const Ref<PlayerSet>& avatar) {
    int index = FindPlace(avatar);
    // The user's own avatar takes the full way, with controls, camera, report and message. The
    // others only leave their place here, as their own devices tell the room.
    if (index < 0 || index == OwnPlace())
        return ActionEndEvent(avatar);
    SeatPlace& place = places_[index];
    avatar->singperacitoncomponent = nullptr;
    place.GetUp(*avatar->Get<RoleBase>(), WhereToStand(place));
    changed(avatar, false);
}

void SingPersonActionComponent::Apply(const std::string& userId, int index, bool sits) {
    auto ai = AiController::GetInstance()->GetAi(userId);
    auto set = ai ? ai->Get<PlayerSet>() : nullptr;
    Enter();
    // The index comes over the network, so it is checked against the places here. Sitting down
    // again on the same place is dropped, or the avatar would get up and sit down anew.
    if (!set || index < 0 || index >= int(places_.size()) || (sits && places_[index].who == set))
        return;
    // This is also what gets somebody up when `sits` is false; the rest then only starts their
    // updates again.
    if (auto before = set->singperacitoncomponent) // from here, or from another seat
        before->Remove(set);
    if (sits && !places_[index].IsFor(userId))
        return;
    ai->IsStopUpdata = ai->IsAnimatorStopUpdata = sits;
    if (!sits)
        return;
    // If two people claim one place, the later message wins. When the user is the one who sat
    // there, Remove ends their sitting in full.
    if (auto there = places_[index].who)
        Remove(there);
    ai->SetSyncAniState(places_[index].action->actionDesc); // lets go of what it held on to
    places_[index].SitDown(*ai);
    set->singperacitoncomponent = this;
    changed(set, true);
    // Once the limit is reached this hides the icons of free places too, as IsOffered is false for
    // all of them.
    for (const SeatPlace& place : places_)
        if (place.icon && !IsOffered(place))
            place.icon->Group_Hide();
}
