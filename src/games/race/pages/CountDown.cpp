/*
 * Shows a countdown on a label, driven by a StepTimer. The callback is kept in done_, so Shorten
 * can start the timer anew with less time and the same end.
 */
#include "games/race/pages/CountDown.h"

#include "engine/ui/Label.h"

DESCRIBE(CountDown, Behaviour, FIELDS(Time))

void CountDown::StartCountDown(int seconds, const Callback<>& done) {
    ThisNode().SetActive(true);
    done_ = done;
    Run(seconds);
}

// The last second is shown as long as the others.
void CountDown::Run(int seconds) {
    auto show = [this](int left) {
        curtime = left - 1;
        Time->SetText(ToMinSecond(curtime));
    };
    // One step more than asked, as show takes one off: 31 left reads 00:30, and 1 left reads
    // 00:00.
    tick_.CountDown(seconds + 1, {this, show}, done_);
}

void CountDown::Shorten(int most) {
    if (IsRunning() && curtime > most)
        Run(most);
}
void CountDown::FirstPlayerPass() { Shorten(30); }

void CountDown::Hide() {
    tick_.Close();
    ThisNode().SetActive(false);
}

std::string CountDown::ToMinSecond(int seconds) {
    const int left = std::max(seconds, 0), minutes = left / 60;
    auto digits = [](int number) { return (number < 10 ? "0" : "") + ToText(number); };
    return digits(minutes) + ":" + digits(left % 60);
}
