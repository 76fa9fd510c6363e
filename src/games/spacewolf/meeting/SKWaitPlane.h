// SKWaitPlane: what everybody waits for, and the seconds that are left.
#pragma once

#include "games/spacewolf/SKTypes.h"

class SKUser;
namespace engine {
class Label;
}

class SKWaitPlane final : public Behaviour {
    DESCRIBED(SKWaitPlane)

protected:
    void Created() override;

private:
    void ShowWait(SKTIPSHOWTYPE what, const Shared<SKUser>& user);
    void UpdateWaitTime(int seconds);
    void CloseWaitTime() { ShowWait(SKTIPSHOWTYPE::def, nullptr); }

    SKTIPSHOWTYPE curshowtip = SKTIPSHOWTYPE::def;
    int sit = 0; // who talks
    // From the template.
    Ref<Node> waitTimeObj, talkplane;
    Ref<engine::Label> waitTime, talkdes;
};
