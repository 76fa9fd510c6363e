// UIWISStartView: the user's word as the game begins, and the seconds until somebody talks.
#pragma once

#include "games/framework/StepTimer.h"
#include "games/whoisspy/views/UIWISPanel.h"

namespace engine {
class Label;
class TimeRing;
} // namespace engine

class UIWISStartView final : public UIWISPanel {
    DESCRIBED(UIWISStartView)

    void Show(const std::string& word, int seconds); // "": the user only watches

private:
    void ShowSeconds(int left);
    void Gone() override { step_.Close(); }

    Ref<engine::Label> Hint, Word, CountDown; // from the template
    Ref<engine::TimeRing> Ring;
    StepTimer step_;
};
