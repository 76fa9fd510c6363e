// LRSCountdown: the seconds that a step of the game still takes, for who acts and for who waits. The server ends the step.
//
//   countdown_.Start(push.T, &LRSOperaplane::JZVoteTime);
//   countdown_.Wait(LRSCfg::DurationExile, LRSTipShowText::FangZhuVote);
#pragma once

#include "games/framework/StepTimer.h"
#include "games/werewolf/LRSTypes.h"

class LRSOperaplane;

class LRSCountdown {
public:
    void Start(int seconds, void (LRSOperaplane::*show)(int)); // at once, and each second
    void Wait(int seconds, LRSTipShowText what);
    void WaitForTalk(int seconds, int seat);
    void Close();     // what is shown stays
    int Left() const; // seconds, also of one that is closed

private:
    void Run(int seconds, const Callback<int>& show, const Callback<>& done);

    StepTimer timer_;
    float until_ = 0;
};
