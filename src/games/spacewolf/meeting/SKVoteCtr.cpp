#include "games/spacewolf/meeting/SKVoteCtr.h"

#include "config/account/MainAccountData.h"
#include "games/spacewolf/SKCameraCtr.h"
#include "games/spacewolf/SKController.h"
#include "games/spacewolf/SKSync.h"
#include "games/spacewolf/SKUserCtr.h"
#include "games/spacewolf/SKmessages.h"
#include "games/spacewolf/meeting/SKTalkCtr.h"
#include "net/http/ErrorCallback.h"
#include "proto/result.pb.h"
#include "proto/spacewolf.pb.h"

#include <algorithm>

DESCRIBE(SKVoteCtr, CSingletion<SKVoteCtr>)

using M = SKmessages;

SKVoteCtr::SKVoteCtr() { Watcher::On(M::SKRESETDATA, {this, &SKVoteCtr::Reset}); }

void SKVoteCtr::Reset(bool) {
    readygameTimer.Close();
    _votepush = nullptr;
}

// -- It begins --------------------------------------------------------------------------------------------------------

void SKVoteCtr::SVoteStartPush(const Protos::SVoteStartPush& push) {
    Log::Info(Format("开始投票推送 VoteId:{0} 时间:{1}秒", push.VoteId, push.T));
    SKTalkCtr::ShowMeeting(); // for who comes back; to the others it shows already
    if (std::ranges::find(push.Voters, OwnId()) == push.Voters.end())
        return;
    _votepush = Create<Protos::SVoteStartPush>(push);
    SKCameraCtr::Instance()->ToPlayer();
    Watcher::Dispatch(M::SKshowwaittime, SKTIPSHOWTYPE::VOTE, nullptr);
    readygameTimer.CountDown(int(push.T), {this, &SKVoteCtr::UpdateTime});
    Offer();
}

void SKVoteCtr::UpdateTime(int left) { Watcher::Dispatch(M::SKupdatewaittime, left); }

void SKVoteCtr::Offer() {
    Watcher::Dispatch(M::SKshowvotetime, true);
    auto among = List<std::string>::Empty();
    for (const std::string& userid : _votepush->Targets) {
        auto user = SKUserCtr::Instance()->GetData(userid);
        if (!user || user->isself)
            continue;
        among.push_back(userid);
        Watcher::Dispatch(M::SKshowvote3dBtn, user, {this, &SKVoteCtr::_3DVoteClick});
    }
    MayChoose(among);
    SKController::GetInstance()->SetClick({this, &SKVoteCtr::SureVoteCallback});
}

void SKVoteCtr::MayChoose(const std::optional<List<std::string>>& userids) {
    Watcher::Dispatch(M::SKshowclickani, userids);
    Watcher::Dispatch(M::SKshowcanclicktip, userids);
}

// -- The user's own vote ----------------------------------------------------------------------------------------------

void SKVoteCtr::_3DVoteClick(const Shared<SKUser>& user) {
    Watcher::Dispatch(M::SKshowsurebtn, user);
    Watcher::Dispatch(M::SKsetsureclickcallback, {this, &SKVoteCtr::SureVoteCallback});
}

void SKVoteCtr::SureVoteCallback(const Shared<SKUser>& user) { Vote(user->UserId); }
void SKVoteCtr::OverVote() { Vote(""); }

void SKVoteCtr::Vote(const std::string& userid) {
    if (!_votepush)
        return;
    SKSync::Instance()->SVoteRequest(_votepush->VoteId, userid);
    MayChoose({});
    SKController::GetInstance()->SetClick({});
    Watcher::Dispatch(M::SKshowvotetime, false);
}

// Then it doesn't count, and the user may choose again while the vote lasts.
void SKVoteCtr::SVoteResponse(const Protos::SVoteResponse& response) {
    if (!response.Result || response.Result->Code == 0)
        return;
    ErrorCallback::Error(*response.Result);
    if (_votepush && _votepush->VoteId == response.VoteId && readygameTimer.IsRunning())
        Offer();
}

// -- It is over -------------------------------------------------------------------------------------------------------

void SKVoteCtr::VoteDone() {
    readygameTimer.Close();
    _votepush = nullptr;
    Watcher::Dispatch(M::SKclosewaittime);
    MayChoose({});
    SKController::GetInstance()->SetClick({});
    Watcher::Dispatch(M::SKshowvotetime, false);
}
