#include "games/race/pages/CountDown.h"

#include "engine/ui/Label.h"

DESCRIBE(CountDown, Behaviour, FIELDS(Time))

void CountDown::StartCountDown(int seconds, const Callback<>& done) {
    ThisNode().SetActive(true);
    curtime = seconds;
    done_ = done;
    Time->SetText(ToMinSecond(curtime));
    tick_.Repeat(1, {this, &CountDown::Tick});
}

// The last second is shown as long as the others.
void CountDown::Tick() {
    if (--curtime >= 0)
        return Time->SetText(ToMinSecond(curtime));
    tick_.Close();
    done_();
}

void CountDown::FirstPlayerPass() {
    constexpr int Least = 30;
    curtime = std::min(curtime, Least);
}

void CountDown::Hide() {
    tick_.Close();
    ThisNode().SetActive(false);
}

std::string CountDown::ToMinSecond(int seconds) {
    const int left = std::max(seconds, 0), minutes = left / 60;
    auto digits = [](int number) { return (number < 10 ? "0" : "") + ToText(number); };
    return digits(minutes) + ":" + digits(left % 60);
}
