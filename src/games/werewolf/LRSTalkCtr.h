// LRSTalkCtr: people talk in turn: whose it is, for how long, and whose microphone is open.
#pragma once

#include "core/Singleton.h"
#include "games/werewolf/LRSCountdown.h"

namespace Protos {
struct TalkPush;
}

class LRSTalkCtr final : public CSingletion<LRSTalkCtr> {
    DESCRIBED(LRSTalkCtr)
    LRSTalkCtr();

    void StartTalkPush(const Protos::TalkPush& push); // with the time that is left
    void TalkStartPush(const std::string& userid);    // stands up, and is seen
    void TalkDonePush(const std::string& userid);
    // Only one talks at a time, and nobody in a vote: the word of an end may be lost with the link.
    void EndOthers(const std::string& next = "");
    void OverTalk(); // the user has said it all
    void Reset(bool isdestory);

private:
    int talkid = -1; // nobody's turn
    std::string userid;
    std::string speaker_; // who stands there
    LRSCountdown countdown_;
};
