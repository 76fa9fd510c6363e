// UIWISTopView: the plate at the top: who talks or that all vote, and the time that is left. Beside it the button for the story
// so far.
#pragma once

#include "engine/scene/Tween.h"
#include "games/framework/StepTimer.h"

namespace engine {
class Label;
class TimeRing;
} // namespace engine

class UIWISTopView final : public Behaviour {
    DESCRIBED(UIWISTopView)

    void Show(); // without a time, until there is one
    void Hide();
    void Say(const std::string& title, const std::string& more);
    void ShowCountDown(int seconds);
    void HideCountDown();
    void ShowEventBtn(bool show) { OpenEventBtn->SetActive(show); }

private:
    void ShowSeconds(int left);
    engine::Tween SlideTo(float y);

    Ref<engine::Label> Title, More, CountDown; // from the template
    Ref<engine::TimeRing> Ring;
    Ref<Node> Time, OpenEventBtn;
    StepTimer step_;
};
