// LRSTimeTipplane: what everybody waits for, or who talks, and the seconds that are left: in the plate at the top. Whoever
// opens it counts:
//
//   view->timeplane->SetWaitStart(LRSTipShowText::FangZhuVote);
//   view->timeplane->WaitTimeObj(T);                    // once a second
//   Watcher::Dispatch(LRSmessages::LRSclosewaittime);
#pragma once

#include "games/werewolf/LRSTypes.h"

class LRSTimeTipplane final : public Behaviour {
    DESCRIBED(LRSTimeTipplane)

    void SetWaitStart(LRSTipShowText kind); // nobody is told who acts at night
    void SetTalkStart(int sit);
    void WaitTimeObj(int seconds);

protected:
    void Created() override;

private:
    void CloseWaitTime();

    std::string shows_; // none: ""
};
