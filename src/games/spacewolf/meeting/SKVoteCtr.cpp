/*
 * Handles the user's part in a vote, from the start push to its end. A voter gets a countdown and,
 * through PlayerChoice, the players to choose from; the choice comes back to Vote, which sends it.
 * The answer either marks the vote as counted or lets the user choose again. _votepush is set
 * while the user has a vote open, and voted_ holds the id of the last one accepted.
 */
#include "games/spacewolf/meeting/SKVoteCtr.h"

#include "config/account/MainAccountData.h"
#include "games/spacewolf/SKCameraCtr.h"
#include "games/spacewolf/SKSync.h"
#include "games/spacewolf/SKUserCtr.h"
#include "games/spacewolf/SKmessages.h"
#include "games/spacewolf/meeting/SKTalkCtr.h"
#include "games/table/PlayerChoice.h"
#include "net/http/ErrorCallback.h"
#include "proto/result.pb.h"
#include "proto/spacewolf.pb.h"

#include <algorithm>

DESCRIBE(SKVoteCtr, CSingletion<SKVoteCtr>)

using M = SKmessages;

SKVoteCtr::SKVoteCtr() { Watcher::On(M::SKRESETDATA, {this, &SKVoteCtr::Reset}); }

void SKVoteCtr::Reset(const SKReset& reset) {
    readygameTimer.Close();
    _votepush = nullptr;
    // Kept over a lost link, or the user would be asked again in a vote that has counted already.
    if (reset.why != SKReset::LostLink)
        voted_.reset();
    PlayerChoice::Instance()->End();
}

// -- It begins --------------------------------------------------------------------------------------------------------

void SKVoteCtr::SVoteStartPush(const Protos::SVoteStartPush& push) {
    Log::Info(Format("开始投票推送 VoteId:{0} 时间:{1}秒", push.VoteId, push.T));
    SKTalkCtr::ShowMeeting(); // after a lost link nothing else opens it
    // Who may not vote still sees the meeting, but _votepush stays empty for them and no countdown
    // starts.
    if (std::ranges::find(push.Voters, OwnId()) == push.Voters.end())
        return;
    _votepush = Create<Protos::SVoteStartPush>(push);
    SKCameraCtr::Instance()->ToPlayer();
    Watcher::Dispatch(M::SKshowwaittime, SKTIPSHOWTYPE::VOTE, nullptr);
    readygameTimer.CountDown(int(push.T), {this, &SKVoteCtr::UpdateTime});
    // An empty voted_ equals no id, so a first vote is offered. If 7 has counted, a repeated 7
    // brings back just the countdown, while 8 is offered.
    if (voted_ != unsigned(push.VoteId)) // after a lost link the same vote is told again
        Offer();
}

void SKVoteCtr::UpdateTime(int left) { Watcher::Dispatch(M::SKupdatewaittime, left); }

void SKVoteCtr::Offer() {
    // Targets without data here are left out, and so is the user.
    List<std::string> among;
    for (const std::string& userid : _votepush->Targets)
        if (auto user = SKUserCtr::Instance()->GetData(userid); user && !user->isself)
            among.push_back(userid);
    PlayerChoice::Instance()->Begin({among, {this, &SKVoteCtr::Vote}, _votepush->VoteId});
    Watcher::Dispatch(M::SKshowvotetime, true);
}

static void Withdraw() {
    PlayerChoice::Instance()->End();
    Watcher::Dispatch(M::SKshowvotetime, false);
}

// -- The user's own vote ----------------------------------------------------------------------------------------------

void SKVoteCtr::OverVote() { Vote(""); }

void SKVoteCtr::Vote(const std::string& userid) {
    // A choice can't be sent without a running vote. An empty userid is a valid choice: it stands
    // for nobody.
    if (!_votepush)
        return;
    // _votepush stays after sending, because a refusal needs it to offer the same targets again.
    SKSync::Instance()->SVoteRequest(_votepush->VoteId, userid);
    Withdraw();
}

// A refused vote doesn't count, and the user may choose again while there is time.
void SKVoteCtr::SVoteResponse(const Protos::SVoteResponse& response) {
    // An answer without a Result counts as accepted, just like code 0.
    if (!response.Result || response.Result->Code == 0) {
        voted_ = response.VoteId;
        return;
    }
    if (voted_ == unsigned(response.VoteId))
        voted_.reset();
    ErrorCallback::Error(*response.Result);
    // A late refusal must not reopen an old vote: the id has to match and the countdown must still
    // run.
    if (_votepush && _votepush->VoteId == response.VoteId && readygameTimer.IsRunning())
        Offer();
}

// -- It is over -------------------------------------------------------------------------------------------------------

void SKVoteCtr::VoteDone() {
    readygameTimer.Close();
    _votepush = nullptr;
    Watcher::Dispatch(M::SKclosewaittime);
    // Also takes the choice away from those who let the time run out.
    Withdraw();
}
