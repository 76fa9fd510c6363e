/*
 * Runs a routine that serialises the added things and the user's pet at each interval, and sends
 * those whose text differs from the last one sent under their key. syncList holds what is watched,
 * last_ what was sent. Going to sleep sends a resting pose through the same comparison, while
 * SyncPushOnce goes round it. Changes of look or profile take another path, through
 * SetUserRequest.
 */
#include "room/PlayerSync.h"

#include "config/tables/DataController.h"
#include "inventory/pets/SimplePetMgr.h"
#include "player/Footing.h"
#include "player/PlayerController.h"
#include "proto/clients.pb.h"
#include "proto/clients_virtualdata.pb.h"
#include "proto/room.pb.h"
#include "proto/sync.pb.h"
#include "server/NetworkController.h"
#include "ui/mvc/GameCustomEvent.h"

#include <algorithm>
#include <set>

DESCRIBE(PlayerSync, MonoSingleton<PlayerSync>)

void PlayerSync::InitOnAwake() {
    // At least one push a second, so that a setting of 0 can't divide by zero; 10 gives 0.1
    // seconds.
    syncpushInterval = 1.f / float(std::max(DataController::CustomArg->tcp_sync_pre_second, 1));
}

void PlayerSync::StartPush() {
    // Ends a routine that still runs, or two would push side by side.
    StopRoutine(ticking_);
    last_.clear(); // sends everything anew, as the last state may have been lost
    ticking_ = StartRoutine(IETick());
}

void PlayerSync::StopPush() {
    StopRoutine(ticking_);
    syncList.clear();
    last_.clear();
}

Routine PlayerSync::IETick() {
    while (true) {
        co_await RealSeconds(syncpushInterval);
        LoopSyncPush();
    }
}

// -- What is shared -------------------------------------------------------------------------------------

void PlayerSync::AddSyncPosition(const Ref<SyncPositionBase>& thing) {
    // Null and repeated things are ignored. A key is required, as it names the entry both in the
    // message and in last_.
    if (!thing || ContainsSyncPositionBase(thing))
        return;
    if (thing->keyvalue.empty())
        return Log::Error("SyncPositionBase  Key IsNull");
    syncList.push_back(thing);
}
// Forgets the last text too, so a thing that is added again is sent at the next push even if it
// hasn't moved.
void PlayerSync::RemoveSyncPositionBase(const Ref<SyncPositionBase>& thing) {
    std::erase(syncList, thing);
    if (thing)
        last_.erase(thing->keyvalue);
}
bool PlayerSync::ContainsSyncPositionBase(const Ref<SyncPositionBase>& thing) const {
    return std::ranges::find(syncList, thing) != syncList.end();
}

static std::string PlaceOf(SyncPositionBase& thing) {
    return thing.syncType == SyncType::Vehicle ? thing.GetSyncVehicle().Serialize()
                                               : thing.GetSyncUserPosition().Serialize();
}

static void Send(Protos::State state) {
    if (!state.Values.empty())
        NetworkController::GetInstance()->SyncPushRequest(state);
}

// Compares serialised text: of the places P, P, Q under one key, the first and the third are sent.
void PlayerSync::AddIfNew(Protos::State& state, const std::string& key, std::string place) {
    if (last_[key] == place)
        return;
    // The copy has to come before the move below, or last_ would keep a string that was moved
    // from.
    last_[key] = place;
    state.Values[key] = std::move(place);
}

void PlayerSync::LoopSyncPush() {
    // Things that are gone have to leave the list before the loop dereferences the rest.
    std::erase_if(syncList, [](const auto& thing) { return !thing; });
    Protos::State state;
    for (const auto& thing : syncList)
        AddIfNew(state, thing->keyvalue, PlaceOf(*thing));
    // The pet is not in syncList, and goes under a fixed key of its own.
    if (auto pet = SimplePetMgr::GetInstance()->OwnPose())
        AddIfNew(state, "Pets", pet->Serialize());
    Send(std::move(state));
    // Runs even if nothing had changed and no request went out.
    OnPush();
}

// A sleeping phone tells nothing more: sends a pose at rest, or the others would see the user hang in a jump or stop in
// mid-step.
void PlayerSync::AppPaused(bool isPaused) {
    static const std::set<std::string> moves{"walk", "run", "jump", "jumpfallnor", "jumpfallhigh"},
        climbs{"dz_shahe_patizi", "downstair"};
    auto player = OwnPlayer();
    // Waking up sends nothing, nor does an avatar that isn't being shared.
    if (!isPaused || !player || !ContainsSyncPositionBase(player))
        return;
    auto record = player->GetSyncUserPosition();
    // The order counts: a climber is only given the standing pose, and without a body only a jump
    // gets past the second test. Racers and those who walk, run or jump are then landed; a body in
    // another pose is sent as it is.
    if (climbs.contains(record.Ani))
        record.Ani = "stairstand";
    else if (!player->HasBody() && !record.Ani.starts_with("jump"))
        return; // it sits or is carried, and needs no change
    else if (record.SugarAni || moves.contains(record.Ani))
        Footing::Land(player->ThisNode(), record);
    if (record.SugarAni) { // racers are shown by this part
        *record.SugarAni = {};
        record.SugarAni->OnGround = true;
    }
    Protos::State state; // the last push may be older than the present pose
    AddIfNew(state, player->keyvalue, record.Serialize());
    Send(std::move(state));
}

// Neither reads nor updates last_, so the next interval compares as if this push had not happened.
// The pet is not included.
void PlayerSync::SyncPushOnce() {
    Protos::State state;
    for (const auto& thing : syncList)
        if (thing)
            state.Values[thing->keyvalue] = PlaceOf(*thing);
    Send(std::move(state));
}

// -- Who the user is ---------------------------------------------------------------------------------------

void PlayerSync::ChangeUserMould(const Shared<MainAccountData::_UserMould>& userMould) {
    if (userMould->mould_wear.empty())
        return;
    Protos::UserMould message;
    message.MouldWear = NetworkController::StringToVirtual(userMould->mould_wear);
    message.MouldGerden = userMould->mould_gender;
    message.ElementData = NetworkController::_ToVirtualCloth(userMould->element_data);
    // A reference into the account: the assignment below replaces the stored look, so the genders
    // have to be compared before it.
    auto& own = MainAccountData::Instance()->userMould;
    // The shop sells other clothes from now on.
    if (own && own->mould_gender != userMould->mould_gender)
        SendMessage(GameCustomEvent::CLOSE_SHOP_VIEW, true);
    own = engine::Clone(userMould);
    NetworkController::GetInstance()->SetUserRequest("UserMould", message.Serialize());
}

// Sends the profile as it is at this moment, so a change has to be stored before the call.
void PlayerSync::ChangeUserBase(const std::string&, const std::string&) {
    auto network = NetworkController::GetInstance();
    network->SetUserRequest("userData", network->Profile().Serialize());
}
