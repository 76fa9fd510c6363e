/*
 * Takes the server's result of a game, brings the users up to date, ranks them and opens the
 * result page. GameResultPush runs the steps in a fixed order: users first, then the report and
 * the ranking that read them, then the page. Separately it asks for the follow state of people and
 * keeps the answers by user id, for the page to look up. SKRESETDATA empties both the ranking and
 * the follow data.
 */
#include "games/spacewolf/panels/SKResultCtr.h"

#include "games/spacewolf/SKController.h"
#include "games/spacewolf/SKEventCtr.h"
#include "games/spacewolf/SKResetCtr.h"
#include "games/spacewolf/SKStatusCtr.h"
#include "games/spacewolf/SKUserCtr.h"
#include "games/spacewolf/SKmessages.h"
#include "games/table/LRSVoiceCtr.h"
#include "net/http/SharedCall.h"
#include "platform/PalluPlatformSDK.h"
#include "proto/spacewolf.pb.h"
#include "social/friends/MakingFriendProxy.h"

#include <algorithm>

DESCRIBE(SKfollowuserdata, Record, FIELDS(user_id, gender, follow))
DESCRIBE(SKResultCtr, CSingletion<SKResultCtr>)

SKResultCtr::SKResultCtr() { Watcher::On(SKmessages::SKRESETDATA, {this, &SKResultCtr::Reset}); }

void SKResultCtr::Reset(bool) {
    // `state` and `why` stay; GameResultPush sets them anew.
    sKfollowuserdatas.clear();
    sKUsers.clear();
}

// -- Who has won, and why ----------------------------------------------------------------------------------------------

static std::pair<SKWinner, const char*> EndOf(std::uint32_t result) {
    using enum SKGameResult;
    // The number comes from the server and may match no case; it then falls through to None below.
    switch (SKGameResult(result)) {
    case GameResultBaderGone: return {SKWinner::Crew, "狼人都出局了"};
    case GameResultTaskComplete: return {SKWinner::Crew, "任务都完成了"};
    case GameResultTaskExceeded: return {SKWinner::Wolves, "时间到了，任务还没完成"};
    case GameResultGooderEqBader: return {SKWinner::Wolves, "剩下的船员不比狼人多"};
    }
    return {SKWinner::None, ""};
}

static void Report(SKWinner winner) {
    const auto& events = SKEventCtr::Instance()->skevents;
    // Round and length both come from the events, so without any there is nothing to report.
    if (events.empty())
        return;
    const auto& people = SKUserCtr::Instance()->userDic;
    auto isThere = [](const auto& one) { return one.second->Offline == 0; };
    // From the first event to the last: times of 100 and 460 give 360.
    float time = float(events.back()->createtime - events.front()->createtime);
    PalluSDK::PalluPlatformSDK::GetInstance()->end_tks_game(
        events.back()->round, int(winner), time, int(std::ranges::count_if(people, isThere)));
}

void SKResultCtr::GameResultPush(const Protos::SGameFinishPush& push) {
    std::tie(state, why) = EndOf(push.Winner);
    // An unknown result stops here, before any user is changed or the page is opened.
    if (state == SKWinner::None)
        return Log::Warning(Format("到底谁胜利????????????????{0}", push.Winner));
    auto people = SKUserCtr::Instance();
    for (const auto& one : push.Users) {
        people->SetIdentity(one.UserId, int(one.Identity));
        people->SetStatus(one.UserId, one.Status == 1);
        people->SetKilled(one.UserId, int(one.Killed));
        // The setters above take an id; the counts are written to the user directly, so somebody
        // unknown is skipped.
        if (auto user = people->GetData(one.UserId)) {
            user->KillCount = one.KillCount;
            user->VoteCount = one.VoteCount;
            user->taskCount = one.TaskCount;
        }
    }
    Report(state);
    // Needs the identities and counts stored above.
    SortUser();
    OpenResult();
}

// The winners come before the others, and on each side who did most.
void SKResultCtr::SortUser() {
    auto sideOf = [](eSKIdentity identity) {
        // Wolves are ranked by kills, the crew by votes and tasks together: 2 votes and 3 tasks
        // make 5 and come before 4 tasks alone.
        auto merit = [](const Shared<SKUser>& user) {
            return user->Identity == eSKIdentity::Bader ? user->KillCount
                                                        : user->VoteCount + user->taskCount;
        };
        List<Shared<SKUser>> side;
        for (const auto& [userid, user] : SKUserCtr::Instance()->userDic)
            if (user->Identity == identity)
                side.push_back(user);
        // Descending by merit. The sort isn't stable, so the order of equals is not fixed.
        std::ranges::sort(side, std::greater(), merit);
        return side;
    };
    const bool wolvesWin = state == SKWinner::Wolves;
    // Users with neither identity are in neither list and so don't appear in the result.
    sKUsers = sideOf(wolvesWin ? eSKIdentity::Bader : eSKIdentity::Gooder);
    for (const auto& user : sideOf(wolvesWin ? eSKIdentity::Gooder : eSKIdentity::Bader))
        sKUsers.push_back(user);
}

void SKResultCtr::OpenResult() {
    SKStatusCtr::Instance()->ClearCurStatus(); // first, as its panels still show people
    LRSVoiceCtr::Instance()->ShieldVoice(false);
    sKfollowuserdatas.clear(); // people may follow each other since the last game
    SKController::GetInstance()->OpenResultView();
    // SKResultplane answers this by reading the sorted users and `why`, so both must be set by
    // now.
    Watcher::Dispatch(SKmessages::SKopenresultview, int(state));
    SKResetCtr::Instance()->ResetBefore(); // forgets this game; the page keeps what it shows
}

// -- Following --------------------------------------------------------------------------------------------------------

void SKResultCtr::GetWebData(const List<Shared<SKUser>>& users, const Callback<bool>& told) {
    std::vector<std::string> ids;
    for (const auto& user : users)
        ids.push_back(user->UserId);
    // Copies `told`, as the answer may arrive after this call has returned and its reference
    // parameter is gone.
    auto done = [=, this](const List<Shared<SKfollowuserdata>>& rows) {
        for (const auto& row : rows) {
            row->follow = MakingFriendProxy::FollowNow(row->user_id, row->follow);
            sKfollowuserdatas[row->user_id] = row;
        }
        // Told after all rows are stored, since the listener looks them up with GetFolloeData. A
        // failure tells false and leaves the stored rows alone.
        told(true);
    };
    SharedCall::Ask(
        PROTOCOLS::circlefriendFollowStatus, {{"user_ids", engine::Join(ids, ",")}},
        SharedCall::Read("follow_status", Callback<List<Shared<SKfollowuserdata>>>(this, done)),
        {this, [told](const Json&) { told(false); }}, Asking::Quiet);
}

Shared<SKfollowuserdata> SKResultCtr::GetFolloeData(const std::string& userid) const {
    // Null means that no row has come for this user, which is different from a row that says they
    // aren't followed.
    const auto* data = sKfollowuserdatas.Get(userid);
    return data ? *data : nullptr;
}

void SKResultCtr::Follow(const std::string& userid, const Callback<>& refused) {
    MakingFriendProxy::ConcernFriend(userid, MakingFriendProxy::Room, {}, "", refused);
}
