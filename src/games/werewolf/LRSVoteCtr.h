// LRSVoteCtr: the four votes: who wants to be sheriff, who becomes it, whom the wolves take, and whom the village sends away.
#pragma once

#include "core/Singleton.h"
#include "games/werewolf/LRSCountdown.h"

class LRSEvent;
namespace Protos {
struct VotePush;
struct VoteResponse;
struct VoteResultPush;
struct VoteStartPush;
} // namespace Protos

class LRSVoteCtr final : public CSingletion<LRSVoteCtr> {
    DESCRIBED(LRSVoteCtr)
    LRSVoteCtr();

    std::string wolfkilluserid; // lies there until the wolves' eyes are closed

    // -- What the server says ------------------------------------------------------------------------------------------
    void StartVote(const Protos::VoteStartPush& push);
    void GoOn(const Protos::VoteStartPush& push); // with one that began before the link was lost
    void VoteResponse(const Protos::VoteResponse& response);
    void VotePush(const Protos::VotePush& push); // somebody else's
    void WolfVoteRequestPush(const Protos::VoteResultPush& result);
    void VoteRequestPush(const Shared<LRSEvent>& event);
    void ApplyPoliceDoneEventPussh(const Shared<LRSEvent>& event);
    void JZVoteStartEventPush(const Shared<LRSEvent>& event);
    void JZVoteDoneEventPush(const Shared<LRSEvent>& event);
    void WolfKillStartEvent(const Shared<LRSEvent>& event);
    void WolfKillDoneEvent(const Shared<LRSEvent>& event);
    void EventExileStart(const Shared<LRSEvent>& event);
    void EventExileKilled(const Shared<LRSEvent>& event);

    // -- What the user does --------------------------------------------------------------------------------------------
    void ApplyPoliceRequest(bool isgive); // false: wants to be sheriff
    void CancleKillUser() { VoteForNobody(); }
    void CencleJZVote() { VoteForNobody(); }
    void CancleFangZhuVote() { VoteForNobody(); }

    void EndHunt(); // it is day
    void EndTurn(); // whatever is open: it ended while the link was lost
    void Reset(bool isdestory);

private:
    void Open(int seconds);
    void KillUser(const std::string& userid);
    void ShowPrey();
    void JZVote(const std::string& userid);
    void FangZhuVote(const std::string& userid);
    void Vote(const std::string& userid); // "" for nobody
    void VoteForNobody();
    void WaitUnlessVoter(const LRSEvent& event, int seconds, LRSTipShowText what);

    void ClosePanels();
    void CloseVote();
    void BecomesPolice(const Protos::VoteResultPush& result);
    void Exile(const Protos::VoteResultPush& result);
    void WolfOperaOverToBiYan();

    int VoteID = -1;     // none is open
    int voted_ = -1;     // in this one the user's own vote counts
    std::string choice_; // for whom
    std::string curvotetopic;
    List<std::string> targets;
    List<std::string> prey_; // as the other wolves have chosen in this vote
    LRSCountdown countdown_;
    StepTimer wolves_; // see what they have done, then their eyes close
};
