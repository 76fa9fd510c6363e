// CountDown: the time that is left of a stage, as "04:12".
#pragma once

#include "games/framework/StepTimer.h"

namespace engine {
class Label;
}

class CountDown final : public Behaviour {
    DESCRIBED(CountDown)

    void StartCountDown(int seconds, const Callback<>& done);
    void Shorten(int most); // seconds; does nothing when fewer are left
    void FirstPlayerPass(); // the others get half a minute at most
    void Hide();            // calls nobody
    bool IsRunning() const { return tick_.IsRunning(); }
    static std::string ToMinSecond(int seconds);

private:
    void Run(int seconds);

    Ref<engine::Label> Time; // from the template
    int curtime = 0;
    Callback<> done_;
    StepTimer tick_;
};
