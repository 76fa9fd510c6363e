/*
 * Tracks who occupies which numbered place of an object, for the local user and for avatars that
 * the network tells of. The user comes in by an icon tap or Use, which lead through Choose to
 * SitUserDown, and leaves through GetUserUp; the others come in through Hear and Apply, and leave
 * through Remove or ActionEndEvent. Who sits where is held twice, in the place's who and in the
 * avatar's seat, so both have to change together. News of a seat that isn't found yet waits in a
 * map shared by all seats until InitComplete.
 */
#include "components/seats/SeatComponent.h"

#include "components/CLoadComponent.h"
#include "components/framework/SceneElement.h"
#include "components/framework/TriggerExtendComponent.h"
#include "components/framework/UseInteractionState.h"
#include "components/icons/ScreenUIIconSet2.h"
#include "core/events/MessageTypes.h"
#include "core/world/Visit.h"
#include "platform/PalluPlatformSDK.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "player/others/FreePlace.h"
#include "proto/records/RoomData.h"
#include "room/RoomSync.h"
#include "room/SharedKeys.h"
#include "server/NetworkController.h"
#include "ui/dialogs/UniversalHnit.h"
#include "util/GameTool.h"

#include <algorithm>

using M = MessageTypes;

// People whose seat doesn't stand there yet: by kind and user, its guid and the number of the place.
static PerVisit<std::map<std::pair<ComponentClass, std::string>, std::pair<std::string, int>>>
    waiting;

void SeatComponent::Created() {
    Watcher::On(M::SceneQuit, {this, &SeatComponent::GetUserUp});
    Watcher::On(M::RoomJoinOK, {this, &SeatComponent::TellAgain});
}
void SeatComponent::Disabled() { GetUserUp(); } // it takes nobody along
void SeatComponent::Destroyed() {
    m_TriggerExtendComponent = nullptr; // nobody is offered what goes
    // Remove clears place.who while this loop runs, so the avatar is held in a reference of its
    // own.
    for (const SeatPlace& place : places_)
        if (auto who = place.who)
            Remove(who);
}

void SeatComponent::InitComplete() {
    // It walks a copy, since entries are erased from the real map on the way.
    for (const auto& [who, seat] : std::map(*waiting))
        if (who.first == cEnumType && seat.first == selement()->guid) {
            waiting->erase(who);
            Apply({.userId = who.second}, seat.second, true);
        }
}

// -- Its places --------------------------------------------------------------------------------------------------------

void SeatComponent::Enter() {
    // Numbers from outside mean nothing before the places exist, so Offer, HasRoom, Use and Apply
    // come through here first.
    if (places_.empty())
        MakePlaces();
}

SeatComponent::Icon SeatComponent::MakeIcon(const std::string& name, const Ref<Node>& anchor,
                                            const SeatPlace& place, const std::string& picture) {
    return ScreenUIIconSet2::Init(selement()->guid + name, anchor, place.person,
                                  picture.empty() ? "action" : picture,
                                  {this, &SeatComponent::OnTap}, {.isNet = !picture.empty()});
}

int SeatComponent::FindPlace(const Ref<PlayerSet>& avatar) const {
    auto found = std::ranges::find(places_, avatar, &SeatPlace::who);
    // Free places hold a null who, so a null avatar would be found in the first free one; the test
    // for avatar turns that into -1.
    return avatar && found != places_.end() ? int(found - places_.begin()) : -1;
}

void SeatComponent::Offer() {
    Enter();
    auto user = OwnPlayerSet();
    // Someone who already sits, here or on another seat, is offered nothing.
    if (!user || user->seat || CLoadComponent::GetInstance()->IsInGame())
        return;
    for (SeatPlace& place : places_)
        if (IsOffered(place) && place.icon)
            place.Offer();
}
void SeatComponent::Stop() {
    for (const SeatPlace& place : places_)
        if (place.icon)
            place.icon->Group_Hide();
}

// Several places may share an icon.
int SeatComponent::Choose(const Icon& icon) const {
    // With places 0, 1 and 2 under one icon and 1 taken, free is {0, 2}, and the draw is between
    // those two entries, not between the place numbers.
    std::vector<int> free;
    for (std::size_t i = 0; i < places_.size(); ++i)
        if (IsOffered(places_[i]) && places_[i].icon == icon)
            free.push_back(int(i));
    return free.empty() ? -1 : free[GameTool::Random(0, int(free.size()))];
}

// Icons also change for the user who stands there already.
void SeatComponent::OnChanged(const Ref<PlayerSet>& avatar, bool sits) {
    changed(avatar, sits);
    // Adapt and the loop below look at the places as they are now, so who must be set or cleared
    // before this is called. The loop only hides icons that have no free place left; showing them
    // again is left to OfferAgain.
    Adapt();
    for (const SeatPlace& place : places_)
        if (place.icon && Choose(place.icon) < 0)
            place.icon->Group_Hide();
    if (m_TriggerExtendComponent)
        m_TriggerExtendComponent->OfferAgain();
}

// -- The user sits down and gets up ------------------------------------------------------------------------------------

void SeatComponent::OnTap(bool, const Icon& icon) {
    if (CLoadComponent::GetInstance()->IsInteraction_ing())
        return Toast("当前状态无法进行交互");
    // The choice is made at the tap, not when the icon was shown, because others may have sat down
    // in between.
    int index = Choose(icon);
    auto user = OwnPlayerSet();
    if (!user)
        return;
    if (index < 0) // somebody was faster
        return Toast("座位已经满了");
    // The same callback is handed to GiveBack in GetUserUp, so the two have to name the same
    // method.
    PlayerController::GetInstance()->Take({this, &SeatComponent::GetUserUp},
                                          cEnumType == ComponentClass::SingPersonActionSave
                                              ? UseInteractionState::SingleAction
                                              : UseInteractionState::DoubleAction,
                                          PlayerController::Stick::Free);
    Report(true, index);
    SitUserDown(index);
    OnUser(true);
}

void SeatComponent::SitUserDown(int index) {
    auto user = OwnPlayerSet();
    // A change of place within this seat skips GetUserUp: the avatar stays where it is for the
    // next hop, and the others are told only the new number. Apply on their side clears the old
    // place.
    if (int before = FindPlace(user); before >= 0)
        places_[before].GetUp(*OwnPlayer(), std::nullopt);
    places_[index].SitUserDown(LongestHop());
    user->seat = this;
    SeatPlace::HideOffers();
    Tell(index, true);
    OnChanged(user, true);
}

bool SeatComponent::HasRoom() {
    Enter();
    return places_.empty() || std::ranges::any_of(places_, [this](const SeatPlace& place) {
               return IsOffered(place);
           });
}

bool SeatComponent::HasOnly(const std::string& userId) const {
    // An empty seat gives false, not true: nobody else is here, but neither is that user.
    bool isHere = false;
    for (const SeatPlace& place : places_)
        if (place.who) {
            if (place.who->Get<RoleBase>()->keyvalue != userId)
                return false;
            isHere = true;
        }
    return isHere;
}

bool SeatComponent::Use(bool sits) {
    Enter();
    if (!sits)
        GetUserUp();
    if (!sits || places_.empty())
        return true;
    auto free =
        std::ranges::find_if(places_, [this](const SeatPlace& place) { return IsOffered(place); });
    // With nothing free, the first place's icon still goes to OnTap, where Choose gives -1 and the
    // user reads that the seat is full. OnTap returns nothing, so success is read from whether the
    // user now has a place.
    OnTap(true, (free == places_.end() ? places_.front() : *free).icon);
    return FindPlace(OwnPlayerSet()) >= 0;
}

void SeatComponent::Pose() const {
    int index = FindPlace(OwnPlayerSet());
    if (index < 0)
        return;
    places_[index].PoseUser();
    NetworkController::GetInstance()->SyncAni(places_[index].action->actionDesc);
}

void SeatComponent::GetUserUp() {
    auto user = OwnPlayerSet();
    int index = FindPlace(user);
    // This is reached from many sides, among them leaving the scene, disabling, losing the place
    // and the callback given to Take. Whoever isn't seated here falls out at this check, so a
    // repeated call does nothing.
    if (index < 0)
        return;
    Report(false, index);
    user->seat = nullptr;
    // The place to stand is worked out before the avatar is let go, and without one it stays where
    // it is.
    places_[index].GetUserUp(WhereToStand(places_[index]).transform(&FreePlace::At));
    Tell(index, false);
    OnUser(false);
    auto player = OwnPlayer();
    if (!player->IsMoving())
        player->ToStandAni();
    OnChanged(user, false);
    // Also if the user hasn't set out, but lost the place to somebody else.
    user->EndUseOf(*selement());
    PlayerController::GetInstance()->GiveBack({this, &SeatComponent::GetUserUp});
}

void SeatComponent::ActionEndEvent(const Ref<PlayerSet>& avatar) {
    if (avatar == OwnPlayerSet())
        return GetUserUp();
    if (int index = FindPlace(avatar); index >= 0) {
        // Another avatar is only let go, without being put anywhere, since its position is already
        // decided elsewhere or it is leaving.
        places_[index].LetGo();
        avatar->seat = nullptr;
        OnChanged(avatar, false);
    }
}

// Back to the seat's own pose: what they did there may have ended while the link was lost, and isn't told again.
static void Rest(const SeatPlace& place) {
    if (auto ai = place.who ? place.who->Get<RoleBase>().As<Ai>() : nullptr)
        ai->SetSyncAniState(place.action->actionDesc);
}

// Called when the user is new to the room after a long time without a link.
void SeatComponent::TellAgain() {
    if (int index = FindPlace(OwnPlayerSet()); index >= 0)
        Tell(index, true);
    std::ranges::for_each(places_, &Rest);
}

void SeatComponent::Report(bool begins, int index) {
    auto room = RoomSync::GetInstance()->GetRoomData();
    Json properties = Json::Object({{"guid", selement()->guid},
                                    {"index", index},
                                    {"com_name", EnumName(cEnumType)},
                                    {"scene_name", room ? room->room_name : Text()}});
    // Sitting down at second 100 and getting up at 130 reports a duration of 30; the start is kept
    // in one field, as only the local user is reported.
    if (begins)
        Excutetimer = Clock::SinceStart();
    else
        properties.Set("duration", Clock::SinceStart() - Excutetimer);
    PalluPlatformSDK::GetInstance()->TaEvent(begins ? "start_component" : "end_component",
                                             properties);
}

// -- The others --------------------------------------------------------------------------------------------------------

void SeatComponent::Hear(ComponentClass kind, const std::string& guid, int index, bool sits,
                         const SharedBy& by) {
    // The latest news replaces what was waiting, so a user has at most one entry for each kind. If
    // they get up before the seat exists, the entry is simply gone.
    waiting->erase({kind, by.userId});
    auto element = SceneElement::Find(guid);
    for (const auto& seat :
         element ? element->ThisNode().GetAll<SeatComponent>() : std::vector<Ref<SeatComponent>>())
        if (seat->cEnumType == kind)
            return seat->Apply(by, index, sits);
    if (sits)
        (*waiting)[{kind, by.userId}] = {guid, index};
}

void SeatComponent::Remove(const Ref<PlayerSet>& avatar) {
    if (avatar == OwnPlayerSet())
        return GetUserUp();
    int index = FindPlace(avatar);
    if (index < 0)
        return;
    SeatPlace& place = places_[index];
    avatar->seat = nullptr;
    auto role = avatar->Get<RoleBase>();
    // GetUp empties place.who, so the number had to be looked up before, and OnChanged comes last
    // to see the place free.
    place.GetUp(*role, WhereToStand(place));
    if (auto ai = role.As<Ai>())
        ai->GetOff();
    OnChanged(avatar, false);
}

void SeatComponent::Apply(const SharedBy& by, int index, bool sits) {
    auto ai = AiController::GetInstance()->GetAi(by.userId);
    auto set = ai ? ai->Get<PlayerSet>() : nullptr;
    Enter();
    // The number comes from another client, so it is checked against the places made here; an
    // unknown avatar is ignored too.
    if (!set || index < 0 || index >= int(places_.size()))
        return;
    // The same news may come twice. Then only the pose is renewed, without another hop.
    if (sits && places_[index].who == set)
        return Rest(places_[index]);
    // This is also how getting up is carried out: the avatar leaves whatever seat it has, and with
    // sits false nothing follows but the updates going on again.
    if (auto before = set->seat) // from another place, here or elsewhere
        before->Remove(set);
    // The claim is judged after the avatar has left its old place. If it is refused, sits turns
    // false and the avatar stays standing, with its updates running.
    sits = sits && places_[index].IsFor(by); // if two want it, all clients choose the same one
    ai->IsStopUpdata = ai->IsAnimatorStopUpdata = sits;
    if (!sits)
        return;
    // Whoever loses the place goes before the new one sits down, as SitDown overwrites who. If
    // that is the local user, Remove passes on to GetUserUp, which also tells the others.
    if (auto there = places_[index].who)
        Remove(there);
    ai->SetSyncAniState(places_[index].action->actionDesc); // ends what they did before
    places_[index].SitDown(*ai);
    set->seat = this;
    OnChanged(set, true);
}
