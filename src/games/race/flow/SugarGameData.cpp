/*
 * Keeps what is known of the race: who takes part, how each of them did per round, and which
 * course is next. AddUser puts somebody in both Users and CurUsers; StageCross takes those who are
 * out from CurUsers alone, so their results stay readable through Users. Crossings arrive one by
 * one through UserStageCross, and StageCross then fills in what was missed when the stage ends.
 * Copies of the other racers' models are kept by user id for the result pages, until
 * ClearAllOtherModel destroys them.
 */
#include "games/race/flow/SugarGameData.h"

#include "config/GameDefine.h"
#include "config/account/MainAccountData.h"
#include "engine/animation/Animator.h"
#include "games/framework/PlayerNames.h"
#include "games/race/SugarRBModule.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/sugarman.pb.h"
#include "util/GameTool.h"

#include <algorithm>
#include <set>

DESCRIBE(SugarUserData, Record)
DESCRIBE(SugarStageData, Record)
DESCRIBE(SugarStageRoomData, Record)
DESCRIBE(SugarLoadData, Record)
DESCRIBE(SugarGameData, Record)

constexpr unsigned Stages = 3; // that everybody has a result for from the start

// -- Somebody who runs -------------------------------------------------------------------------------------------------

SugarUserData::SugarUserData(const std::string& userid, unsigned sit) : UserId(userid), Sit(sit) {
    // Rounds count from 1. An entry made here says not crossed, and GetState finds it before a
    // result has come.
    for (unsigned stage = 1; stage <= Stages; ++stage)
        StageCrossDic[stage] = {};
}

SugarUserData::SugarUserData(const Protos::MUser& user) : SugarUserData(user.UserId, user.Sit) {
    Status = user.Status;
    Offline = user.Offline;
    StageRank.assign(user.StageRank.begin(), user.StageRank.end());
}

void SugarUserData::StageCross(unsigned round, bool result, unsigned crossIndex,
                               unsigned crossTime) {
    // A later result for the same round replaces the earlier one.
    StageCrossDic[round] = {result, crossIndex, crossTime};
}

const SugarUserData::StageCrossState* SugarUserData::GetState(unsigned round) const {
    return StageCrossDic.Get(round);
}
bool SugarUserData::HasCrossed(unsigned round) const {
    const auto* state = GetState(round);
    return state && state->IsCross;
}

const SugarUserData::StageCrossState& SugarUserData::LastRoundState() const {
    // Stops at the first round not crossed, or at the last: through 1 but not 2 gives round 2,
    // through 1 and 2 gives round 3. The pointer is never null, as the constructor filled rounds 1
    // to 3.
    unsigned stage = 1;
    while (stage < Stages && HasCrossed(stage))
        ++stage;
    return *GetState(stage);
}

SugarStageData::SugarStageData(const Protos::MStage& stage)
    : StageIndex(stage.StageIndex), StageRoomId(stage.StageRoomId), StageStatus(stage.StageStatus),
      StageLeftTime(stage.StageLeftTime),
      StageUsers(stage.StageUsers.begin(), stage.StageUsers.end()) {
    for (const auto& [userId, place] : stage.StageCrossUsers)
        StageCrossUsers[userId] = place;
}

// -- The race ----------------------------------------------------------------------------------------------------------

SugarGameData::SugarGameData(const Protos::SugarManInfo& info)
    : Status(info.Status), Round(info.Round),
      Stage(info.Stage ? Create<SugarStageData>(*info.Stage) : Create<SugarStageData>()) {
    // Stage is never null: without one in the message an empty one was made above.
    for (const auto& [key, value] : info.Setting)
        Setting[key] = value;
    for (const auto& user : info.Users)
        AddUser(Create<SugarUserData>(user));
    for (const auto& room : info.StageRoom) {
        StageRoom.push_back(Create<SugarStageRoomData>());
        StageRoom.back()->RoomId = room.RoomId;
    }
}

Shared<SugarStageRoomData> SugarGameData::CurStage() const {
    // With three rooms the indexes 0 to 2 give a stage; 3, after the last StageCross, gives none,
    // which callers take as the end of the race.
    return CurSceneIndex >= 0 && CurSceneIndex < int(StageRoom.size())
               ? StageRoom[std::size_t(CurSceneIndex)]
               : nullptr;
}

template <class Is>
static Shared<SugarUserData> Find(const List<Shared<SugarUserData>>& users, const Is& is) {
    auto found = std::ranges::find_if(users, is);
    return found == users.end() ? nullptr : *found;
}

Shared<SugarUserData> SugarGameData::GetSelf() const { return GetUser(OwnId()); }
Shared<SugarUserData> SugarGameData::GetUser(const std::string& userId) const {
    return Find(Users, [&](const auto& user) { return user->UserId == userId; });
}
Shared<SugarUserData> SugarGameData::GetUser(unsigned sit) const {
    return Find(Users, [&](const auto& user) { return user->Sit == sit; });
}

// The server may name somebody twice.
void SugarGameData::AddUser(const Shared<SugarUserData>& user) {
    // A known user keeps their results and gets just the new seat, so a repeated message cannot
    // wipe a crossing or count somebody twice.
    if (auto known = GetUser(user->UserId)) {
        known->Sit = user->Sit;
        return;
    }
    Users.push_back(user);
    CurUsers.push_back(user);
}
void SugarGameData::RemoveUser(const std::string& userId) {
    // The local pointer keeps the user alive until they are gone from both lists.
    if (auto user = GetUser(userId)) {
        std::erase(Users, user);
        std::erase(CurUsers, user);
    }
}

unsigned SugarGameData::GetSetting(const std::string& key) const {
    const auto* value = Setting.Get(key);
    return value ? *value : 0;
}

void SugarGameData::UserStageCross(const std::string& userId, unsigned round, bool isCross,
                                   unsigned crossIndex, unsigned crossTime) {
    // A crossing of somebody not in the race is dropped.
    if (auto user = GetUser(userId))
        user->StageCross(round, isCross, crossIndex, crossTime);
}

void SugarGameData::StageCross(const Protos::MStageFinishPush& push) {
    // Only the course index moves on here. Round stays, because the results below are still filed
    // under the round that has ended; the next StageStart sets it.
    ++CurSceneIndex;
    std::set<unsigned> places;
    List<Shared<SugarUserData>> unheard; // through, but the message of it was lost
    for (const auto& [userId, number] : push.StageCrossUsers)
        if (auto user = GetUser(userId)) {
            const auto* state = user->GetState(Round);
            // A crossing with place 0 counts as unheard, like one that never came.
            const unsigned place = state && state->IsCross ? state->CrossIndex : 0;
            if (place > 0)
                places.insert(place);
            else
                unheard.push_back(user);
        }
    unsigned free = 0; // the one place that is left, if just one user is missing; else 0
    // If four are through and places 1, 2 and 4 are known, 3 + 1 equals 4 and the search goes past
    // 1 and 2 to stop at 3. With two places missing nobody can tell whose is whose, so both get 0.
    if (places.size() + 1 == push.StageCrossUsers.size())
        for (free = 1; places.contains(free);)
            ++free;
    for (const auto& user : unheard)
        user->StageCross(Round, true, free, 0);
    // Who is not named in the push is out. The loop runs over Users while names are erased from
    // CurUsers, so it does not disturb its own list.
    for (const auto& user : Users) {
        user->Status = push.StageCrossUsers.contains(user->UserId) ? 0 : 1;
        if (user->Status == 1)
            std::erase(CurUsers, user);
    }
}

// -- How the others look -----------------------------------------------------------------------------------------------

// Who has left meanwhile stays as they were.
void SugarGameData::CopyAllOtherModel() {
    for (const auto& user : Users) {
        if (user->UserId == OwnId())
            continue;
        if (auto avatar = AiController::GetInstance()->GetAi(user->UserId))
            if (auto copy = CopyGo(*avatar)) {
                copy->SetActive(false);
                // The copy from an earlier stage is swapped out and destroyed, so each user has
                // one at most.
                Destroy(std::exchange(UserModel[user->UserId], copy));
            }
        PlayerNames::NameOf(user->UserId); // which is known from now on
    }
}

void SugarGameData::ClearAllOtherModel() {
    // The map is emptied before the models go, so it never holds a destroyed one.
    for (const auto& [userId, model] : std::exchange(UserModel, {}))
        Destroy(model);
}

static void SetLayer(Node& node, int layer) {
    // Goes down the whole tree, so that each part of the model lands on the same layer.
    node.SetLayer(layer);
    for (Node* child : node.Children())
        SetLayer(*child, layer);
}

Ref<Node> SugarGameData::CopyGo(const RoleBase& racer) {
    // This acts on the live racer, before the copy is taken, so that the copy does not start from
    // a ragdoll.
    if (auto body = racer.Get<SugarRBModule>())
        body->CloseRagdoll();
    auto copy = racer.CopyModel();
    if (!copy)
        return {};
    SetLayer(*copy, engine::Layers::Number(GameDefine::Layers::skmodel));
    // The copy may have been taken in the middle of a jump or a fall. Clearing speeds and states
    // and setting onGround lets it stand still on the result page.
    if (auto animator = copy->GetBelow<engine::Animator>(Inactive::Include)) {
        for (const char* speed : {"movespeed", "jumpTime"})
            animator->SetFloat(speed, 0);
        for (const char* state : {"inHuati", "inDie", "inPudao", "inHit", "inFly"})
            animator->SetBool(state, false);
        animator->SetBool("onGround", true);
    }
    return copy;
}

Ref<Node> SugarGameData::GetUserModel(const std::string& userId) const {
    const auto* model = UserModel.Get(userId);
    return model ? *model : nullptr;
}

// Gives up to three user ids whose models were copied, neighbours in the map's order from a random
// start.
List<std::string> SugarGameData::GetRandomUser() const {
    constexpr std::size_t most = 3;
    List<std::string> users;
    for (const auto& [userId, model] : UserModel)
        users.push_back(userId);
    if (users.size() <= most)
        return users;
    // With five users the start is at most 5 - 3 = 2, so three always fit before the end.
    auto first = users.begin() + GameTool::GetRandomInt(0, int(users.size() - most));
    return {first, first + long(most)};
}
