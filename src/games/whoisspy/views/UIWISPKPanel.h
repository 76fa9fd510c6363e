// UIWISPKPanel: who has as many votes as another one; they talk once more.
#pragma once

#include "games/framework/StepTimer.h"
#include "games/whoisspy/views/UIWISPanel.h"

class UIWISHeadItem;
class WISUserData;

class UIWISPKPanel final : public UIWISPanel {
    DESCRIBED(UIWISPKPanel)

    void Show(const std::vector<Shared<WISUserData>>& users);

private:
    void Clear();
    void Gone() override { Clear(); }

    Ref<Node> HeadPanel; // from the template
    Ref<UIWISHeadItem> HeadItem;
    StepTimer step_;
};
