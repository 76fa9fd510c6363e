// UIWISVoteResultPanel: who was voted out, and whether they were a spy.
#pragma once

#include "games/framework/StepTimer.h"
#include "games/whoisspy/views/UIWISPanel.h"

class UIWISHeadItem;
class WISUserData;
namespace engine {
class Label;
}

class UIWISVoteResultPanel final : public UIWISPanel {
    DESCRIBED(UIWISVoteResultPanel)

    void Show(const Shared<WISUserData>& user);

private:
    void ShowSeconds(int left);
    void Gone() override { step_.Close(); }

    Ref<UIWISHeadItem> HeadItem; // from the template
    Ref<engine::Label> OutMsg, CountDown;
    Ref<Node> Spy, Normal;
    StepTimer step_;
};
