/*
 * Keeps the table of a running game in step with the server and tells the page what has changed.
 * Pushes change mGameInfo first and are then passed on, as messages or as direct calls to
 * UIWISController, which reads the table again. Requests for a seat and for a vote wait for their
 * answers one at a time, guarded by answer_ and voting_. InitGameInfo replaces the table as a
 * whole, at the start, after a lost link and for the next game. Init has to come before the
 * pushes, since it makes the room and the table they use, and Shutdown gives both up.
 */
#include "games/whoisspy/WISGame.h"

#include "config/account/MainAccountData.h"
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "games/whoisspy/UIWISController.h"
#include "games/whoisspy/WISCameraCtr.h"
#include "games/whoisspy/WISRobotManager.h"
#include "games/whoisspy/WISRoom.h"
#include "games/whoisspy/WISSeat.h"
#include "games/whoisspy/WISVoiceCtr.h"
#include "net/Begun.h"
#include "net/http/ErrorCallback.h"
#include "net/socket/Networker.h"
#include "platform/PalluPlatformSDK.h"
#include "proto/result.pb.h"
#include "proto/room.pb.h"
#include "proto/sync.pb.h"
#include "room/GameProcedure.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"

#include <algorithm>

namespace WhoIsSpy {

DESCRIBE(WISGame, GameBase)

using Network::Opcode;
using enum GameCustomEvent;

static auto Bus() { return brask::uikit::Emvc::Inst()->EventBus(); }
static auto Pages() { return UIWISController::GetInstance(); }
static void Send(Opcode id, const Protos::Message& message) {
    Networker::GetInstance()->Send({id, message});
}
// False for a null user, so whoever only watches isn't among the voters.
static bool IsAmong(const std::vector<std::string>& users, const Shared<WISUserData>& user) {
    return user && std::ranges::find(users, user->UserId) != users.end();
}

Ref<WISGame> WISGame::Running() {
    return GameProcedure::GetInstance()->RunningGame().As<WISGame>();
}

// -- Its life --------------------------------------------------------------------------------------------------------

void WISGame::Init(const Shared<Protos::RoomInfo>& roomInfo) {
    GameBase::Init(roomInfo);
    // The order counts: InitGameInfo seats people in room_, and the story and messages it sends
    // are drawn only if the view is open by then.
    room_ = Create<WISRoom>(Node::FindInWorld("chairs"));
    WISVoiceCtr::Instance()->JoinVoice();
    Bus()->Broadcast(OPEN_WIS_VIEW);
    InitGameInfo(roomInfo->UnderCover ? &*roomInfo->UnderCover : nullptr);
}

void WISGame::Listen(bool on) {
    Hearing change(this, on);
    change(Game_Ready, &WISGame::GameReadyRequest);
    change(Game_CancelReady, &WISGame::GameCancelReadyRequest);
    change(MessageTypes::roomoffline, &WISGame::UserOnlineState);
}

// The server tells milliseconds, the ruler keeps whole seconds, so 15500 becomes 15. A key that is
// missing leaves the ruler's value as it was, and as the ruler is static, that may be one from an
// earlier table.
static void ReadSettings(const Map<std::string, std::uint32_t>& settings) {
    auto read = [&](const char* key, int& seconds) {
        if (const auto* milliseconds = settings.Get(key))
            seconds = int(*milliseconds / 1000);
    };
    auto& ruler = *WISGame::Ruler;
    read("WaitAfterFull", ruler.WaitAfterFull);
    read("WaitAfterVoteResult", ruler.WaitAfterVoteResult);
    read("DurationTalk", ruler.DurationTalk);
    read("DurationVote", ruler.DurationVote);
    read("WaitAfterVote", ruler.WaitAfterVote);
}

// Marks stay after the vote, until somebody talks.
static void MarkVotes(const WISRoomInfo& table) {
    auto mark = [&](const auto& votes) {
        for (const auto& [voter, target] : votes)
            if (auto user = table.GetUser(voter))
                user->isVoted = true;
    };
    // A running vote comes first. Without one, the last event counts only if it carries a result;
    // once a talk has begun after it, nobody is marked.
    if (table.Vote)
        mark(table.Vote->Voted);
    else if (!table.Events.empty() && table.Events.back()->VoteResult)
        mark(table.Events.back()->VoteResult->Voted);
}

void WISGame::InitGameInfo(const Protos::UnderCoverInfo* info) {
    // A vote still waiting for its answer belongs to the old table. Its timer would otherwise run
    // out and ask for the table once more.
    voting_.Close();
    // Has to be read before the table is replaced. It is true for the first table after Init and
    // false when a later one takes its place, so the camera isn't moved at each refresh.
    const bool hasCome = !mGameInfo;
    mGameInfo = info ? Create<WISRoomInfo>(*info) : Create<WISRoomInfo>();
    if (info)
        ReadSettings(info->Setting);
    Seat();
    // Back on the seat, the camera would look past a neighbour's head.
    if (hasCome && mGameInfo->Self())
        Watcher::Dispatch(MessageTypes::camerastartpos);
    if (info)
        Pages()->TellStory(info->Events);
    const auto& table = *mGameInfo;
    MarkVotes(table);
    // The state goes first because its handler clears what the last phase left: for a vote it ends
    // the choice and hides the tickets. Sent after Game_VoteStart, it would wipe out the choice
    // that has just been offered.
    SendMessage(int(Game_SwitchGameState), table.Status);
    if (table.Vote && IsAmong(table.Vote->Voters, table.Self()))
        SendMessage(int(Game_VoteStart), *table.Vote);
    if (table.Talk)
        SendMessage(int(Game_TalkStart), *table.Talk);
    // Before a game the page draws the chairs on offer; in any other state it also draws the
    // players' states and, if nobody talks, clears the last speaker.
    Bus()->Broadcast(table.Status == GameState::GameStatusPrepare ? Game_ShowReady
                                                                  : Game_StateRefresh);
}

// The game may have ended, and the next one begun, while there was no link.
void WISGame::RestoreGame(const Shared<Protos::RoomInfo>& roomInfo) {
    // Has to be read before answer_.End() and the new table. A seat counts if the user had it or
    // was still waiting for it, and if their last wish was to sit.
    const bool hadSeat =
        (mGameInfo->Self() || answer_.IsAwaited()) && readyData && readyData->isReady;
    answer_.End();
    WISVoiceCtr::Instance()->JoinVoice();
    if (GameOver) // the user still reads the result; the next game asks for the table again
        return;
    const auto* info = roomInfo->UnderCover ? &*roomInfo->UnderCover : nullptr;
    bool isPlayed = info && GameState(info->Status) != GameState::GameStatusPrepare;
    bool wasPlayed = mGameInfo->Status != GameState::GameStatusPrepare;
    // The old page shows a game that no longer exists, so a new one is opened before InitGameInfo
    // fills it.
    if (wasPlayed && !isPlayed) {
        Toast("游戏已经结束");
        WISCameraCtr::GetInstance()->EndLook();
        Pages()->OpenAnew();
    }
    InitGameInfo(info);
    // The seat is asked for again only if no game was or is being played and the new table lacks
    // the user. Someone who waited on seat 3 when the link broke asks for seat 3 again; someone
    // whose game ended meanwhile doesn't.
    if (hadSeat && !wasPlayed && !isPlayed && !mGameInfo->Self())
        AskForSeat(readyData, true); // before a game a lost link costs the seat
}

// All get up, and the server is asked who has a seat in the next game.
void WISGame::Restart() {
    // Cleared first, since RestoreGame returns early while it is set and the table asked for below
    // would be ignored. Until that comes, InitGameInfo works with an empty one.
    GameOver = false;
    readyData = nullptr;
    answer_.End();
    Pages()->OpenAnew();
    InitGameInfo(nullptr);
    GameProcedure::GetInstance()->RestoreGameRequest();
}

void WISGame::Shutdown() {
    GameBase::Shutdown();
    answer_.End();
    WISRobotManager::Instance()->RemoveAllRobot();
    // The rest is done only if the game was set up; the exchange makes a second call stop here.
    if (!std::exchange(IsInit, false))
        return;
    // Needs both the table and the room to find the seat, so it comes before they are dropped.
    LeaveSeat();
    mGameInfo = nullptr;
    WISCameraCtr::GetInstance()->EndLook();
    if (auto room = std::exchange(room_, nullptr))
        Destroy(room);
    Pages()->CloseView();
    WISVoiceCtr::Instance()->ExitVoice();
}

// The user may leave freely without a table, after the end and while people still get ready. From
// the full table on, the answer is no.
bool WISGame::CheckCanLeave() {
    return !mGameInfo || GameOver || mGameInfo->Status == GameState::GameStatusPrepare;
}

// -- Seats -----------------------------------------------------------------------------------------------------------

void WISGame::Seat() { room_->Seat(mGameInfo); }

void WISGame::GameReadyRequest(const Any& data) { AskForSeat(data, true); }
void WISGame::GameCancelReadyRequest(const Any& data) { AskForSeat(data, false); }

void WISGame::AskForSeat(const Any& data, bool isReady) {
    if (answer_.IsAwaited()) // the answer doesn't say which seat it is about
        return;
    // The same object stays in readyData until the answer, which doesn't name a seat. isReady is
    // overwritten here, so it holds the wish of this request whatever the sender had put in.
    readyData = data.As<Shared<WISGameCancelReadyData>>();
    readyData->isReady = isReady;
    answer_.Await();
    Protos::UPrepareRequest request;
    request.Sit = readyData->Sit;
    request.Ready = isReady;
    Send(Opcode::UPrepareRequest, request);
}

void WISGame::ReadyResponse(const Any& response) {
    answer_.End();
    // Taken out at once, so that a refused wish to sit leaves nothing behind; RestoreGame would
    // otherwise take it for a seat and ask again.
    auto asked = std::exchange(readyData, nullptr);
    auto result = response.As<Protos::UPrepareResponse>().Result;
    // No Result at all counts as success, just like code 0.
    if (result && result->Code != 0) {
        if (asked && !asked->isReady) { // refused to get up, the user keeps the seat
            asked->isReady = true;
            readyData = asked;
        }
        return ErrorCallback::Error(*result);
    }
    if (!asked)
        return;
    readyData = asked;
    if (!asked->isReady)
        return GameCancelReadyResponse();
    asked->UserInfo = Create<WISUserData>(OwnId(), asked->Sit);
    // The table and the chairs change before the message, because the page draws from the table
    // and not from what is sent.
    mGameInfo->AddUser(asked->UserInfo);
    Seat();
    SendMessage(int(Game_ReadyComplete), asked);
}

void WISGame::GameCancelReadyResponse() {
    // readyData stays, with isReady false, so RestoreGame won't ask for the seat that the user
    // gave up.
    mGameInfo->RemoveUser(OwnId());
    Seat();
    SendMessage(int(Game_CancelReadyComplete), readyData);
}

void WISGame::LeaveSeat() {
    auto self = room_ && mGameInfo ? mGameInfo->Self() : nullptr;
    if (auto seat = self ? room_->GetSeat(self->Sit) : nullptr)
        seat->GetUp();
}

void WISGame::ReadyPush(const Any& message) {
    auto push = message.As<Protos::UPreparePush>();
    auto change = Create<WISGameCancelReadyData>();
    change->isReady = push.Ready;
    change->Sit = push.Sit;
    change->UserInfo = Create<WISUserData>(push.UserId, push.Sit);
    if (push.Ready)
        mGameInfo->AddUser(change->UserInfo);
    else
        mGameInfo->RemoveUser(push.UserId);
    Seat();
    // Sent for getting up as well: the page redraws all seats on it, and the change carries
    // isReady for whoever needs the difference.
    SendMessage(int(Game_ReadyComplete), change);
}

void WISGame::UserOnlineState(const std::string& userId, int offline) {
    auto user = mGameInfo->GetUser(userId);
    if (!user)
        return;
    user->isOnline = offline == 0;
    Pages()->UpdateOfflineState(user);
}

// -- The game --------------------------------------------------------------------------------------------------------

void WISGame::StartPush(const Any& message) {
    auto push = message.As<Protos::UGameStartPush>();
    // The word has to be in the table before WordsAreDealt, whose message makes the page show it.
    if (auto self = mGameInfo->Self()) {
        self->Word = push.Word;
        self->Identity = push.Identity;
    }
    WordsAreDealt();
    PalluSDK::PalluPlatformSDK::GetInstance()->TaEvent("start_wd_game");
}

// Reached from StartPush for those who play and from the start event for those who watch. Dealt is
// set before the message, as the page counts the wait from it.
void WISGame::WordsAreDealt() {
    mGameInfo->Dealt = Begun::AsTold();
    mGameInfo->UpdateStatus(GameState::GameStatusStart);
    SendMessage(int(Game_SwitchGameState), mGameInfo->Status);
}

template <class Push>
static Push AsOfNow(const Push& push, const WISRoomInfo& table) {
    // The last event's CreateTime goes along with the push, or 0 while the table has no events.
    return Begun::AsOfNow(push, table.Events.empty() ? 0 : table.Events.back()->CreateTime);
}

void WISGame::TalkPush(const Any& push) {
    mGameInfo->UpdateStatus(GameState::GameStatusTalk);
    // The state has to come before the talk: it ends what is left of a vote and shows the top bar,
    // whose countdown Game_TalkStart then sets.
    SendMessage(int(Game_SwitchGameState), mGameInfo->Status);
    SendMessage(int(Game_TalkStart), AsOfNow(push.As<Protos::UTalkPush>(), *mGameInfo));
}

void WISGame::TalkNotify(std::uint32_t talkId) {
    Protos::UTalkNotify end;
    end.TalkId = talkId;
    Send(Opcode::UTalkNotify, end);
}

void WISGame::SyncPush(const Any& push) {
    auto state = push.As<Protos::SyncPush>().UserState;
    if (const std::string* text = state ? state->Values.Get("GameTalkVoice") : nullptr)
        WISVoiceCtr::Instance()->VoicePush(*text);
}

void WISGame::EventPush(const Any& message) {
    auto push = message.As<Protos::UEventPush>();
    if (!push.E)
        return;
    // Added before anything is sent, so that the next talk or vote finds this event's time in
    // AsOfNow.
    mGameInfo->AddEvent(push);
    mGameInfo->Round = push.E->Round;
    auto topic = WISGameEvent(push.E->Topic);
    if (topic == WISGameEvent::EventFull) {
        answer_.GameBegins();
        // Set before Seat(), which hands the table to the room, so that the chairs are arranged
        // for a full table.
        mGameInfo->UpdateStatus(GameState::GameStatusFull);
        Seat(); // nobody sits down or gets up any more
    }
    if (topic == WISGameEvent::EventStart && !mGameInfo->Self())
        WordsAreDealt(); // the server deals words only to those who play
    SendMessage(int(Game_Event), push);
    if (topic == WISGameEvent::EventVote && push.E->VoteResult)
        OnVoteEvent(*push.E->VoteResult);
    else if (topic == WISGameEvent::EventFull)
        Pages()->CantReadyAndCancelReady();
}

// Identity names who is out; Winner names who is tied, but only if Identity is empty. With A and B
// in Winner and no identity, the page shows the two against each other; with an identity for A, it
// shows A's result alone. If both are empty, a toast says that nobody is out.
void WISGame::OnVoteEvent(const Protos::UVoteResultPush& result) {
    for (const auto& [userId, identity] : result.Identity)
        if (auto user = mGameInfo->GetUser(userId)) {
            user->Identity = identity;
            user->Status = 1;
            Pages()->ShowVoteResult(user);
        }
    std::vector<Shared<WISUserData>> tied;
    if (result.Identity.empty())
        for (const auto& userId : result.Winner)
            if (auto user = mGameInfo->GetUser(userId))
                tied.push_back(user);
    if (!tied.empty())
        Pages()->ShowPK(tied);
    if (result.Identity.empty() && result.Winner.empty()) // nobody has voted
        Toast("没有人被放逐!");
    ShowResult(result);
}

// -- Votes -----------------------------------------------------------------------------------------------------------

void WISGame::VoteStartPush(const Any& message) {
    const auto push = AsOfNow(message.As<Protos::UVoteStartPush>(), *mGameInfo);
    voting_.Close();
    // Marks from the vote before are replaced, not added to; otherwise the page would take players
    // for done who still have to vote.
    for (const auto& user : mGameInfo->Users)
        user->isVoted = push.Voted.contains(user->UserId);
    mGameInfo->UpdateStatus(GameState::GameStatusVote);
    SendMessage(int(Game_SwitchGameState), mGameInfo->Status);
    // Who has no vote, being out or only watching, gets the change of state but no choice.
    if (IsAmong(push.Voters, mGameInfo->Self()))
        SendMessage(int(Game_VoteStart), push);
}

void WISGame::VoteRequest(std::uint32_t voteId, const std::string& target) {
    Protos::UVoteRequest request;
    request.VoteId = voteId;
    request.Target = target;
    Send(Opcode::UVoteRequest, request);
    constexpr float Patience = 5; // seconds; then the table tells whether the vote counts
    // If no answer comes in time, the whole table is asked for, and InitGameInfo then offers the
    // vote again or shows it as cast. An answer, a result or a new vote stops the timer.
    voting_.Start(Patience, {GameProcedure::GetInstance(), &GameProcedure::RestoreGameRequest});
}

void WISGame::VoteReponse(const Any& message) {
    auto response = message.As<Protos::UVoteResponse>();
    const auto& result = response.Result;
    if (!voting_.IsRunning()) // the answer to an earlier vote
        return;
    voting_.Close();
    // As with seats, a missing result counts as success. After an error the page lets the user
    // choose again.
    if (!result || result->Code == 0)
        return Voted();
    ErrorCallback::Error(*result);
    Pages()->VoteResponse(false);
}

// Called by the answer and, on some servers, by a push to everybody.
void WISGame::Voted() {
    voting_.Close();
    auto self = mGameInfo->Self();
    // The answer and the push may both come; the exchange lets only the first of them reach the
    // page for this vote.
    if (self && !std::exchange(self->isVoted, true))
        Pages()->VoteResponse(true);
}

void WISGame::VotePush(const Any& message) {
    auto push = message.As<Protos::UVotePush>();
    auto voter = mGameInfo->GetUser(push.Voter);
    if (voter && voter == mGameInfo->Self())
        return Voted();
    // Votes of users who aren't at the table are dropped, and so is a second message about the
    // same voter.
    if (!voter || std::exchange(voter->isVoted, true))
        return;
    SendMessage(int(Game_VotePush), push);
}

void WISGame::VoteResultPush(const Any& push) {
    voting_.Close();
    ShowResult(push.As<Protos::UVoteResultPush>());
}

// The result also marks votes whose own message was lost.
void WISGame::ShowResult(const Protos::UVoteResultPush& result) {
    for (const auto& [voter, target] : result.Voted) {
        auto user = mGameInfo->GetUser(voter);
        // Only votes that weren't marked yet are sent on. If A and B voted and only A's message
        // came, the page now gets B's, before it is told the result.
        if (!user || std::exchange(user->isVoted, true))
            continue;
        Protos::UVotePush push;
        push.Voter = voter;
        push.Target = target;
        SendMessage(int(Game_VotePush), push);
    }
    Pages()->VoteResultPush(result);
}

// -- The end ---------------------------------------------------------------------------------------------------------

void WISGame::FinishPush(const Any& message) {
    // From here on RestoreGame leaves the table alone and CheckCanLeave lets the user go, until
    // Restart clears it.
    GameOver = true;
    auto push = message.As<Protos::UGameFinishPush>();
    WISVoiceCtr::Instance()->OpenVoice(false);
    WISCameraCtr::GetInstance()->EndLook();
    room_->GetUp(); // frees the chairs: others may sit down while the user still reads the result
    SendMessage(int(Game_FinishPush), push);
    PalluSDK::PalluPlatformSDK::GetInstance()->TaEvent(
        "end_wd_game", Json::Object({{"winner", int(push.Winner)},
                                     {"round", int(mGameInfo->Round)},
                                     {"finish_num", int(push.Users.size())}}));
    LeaveQuestion::GameIsOver();
}

} // namespace WhoIsSpy
