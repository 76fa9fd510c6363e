// TriggerNodeBase: a step of a timeline that waits until something is so. Its kinds say what in CheckTrigger; what can't
// become so any more calls GiveUp.
#pragma once

#include "npc/timeline/NodeBase.h"

class TriggerNodeBase : public NodeBase {
    DESCRIBED(TriggerNodeBase)
    bool hasBranch = false; // a test that fails ends it, too
    int interval = 30;      // frames from one test to the next
    int curFrame = 0;       // since the last one

    void OnUpdate(const Any& data) override;
    virtual bool CheckTrigger(const Any&) { return true; }
    virtual void OnTriggerTrue() {}
    virtual void OnTriggerFalse() {}

protected:
    void Fail(const std::string& why) override { GiveUp(why); } // one that fails doesn't lead on
};
