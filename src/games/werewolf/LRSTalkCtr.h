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
    void OverTalk(); // the user has said it all
    void Reset(bool isdestory);

private:
    int talkid = -1; // nobody's turn
    std::string userid;
    LRSCountdown countdown_;
};
