#include "games/module/SpriteCountTime.h"

#include "engine/ui/Label.h"
#include "engine/ui/Theme.h"

using engine::Theme;

DESCRIBE(SpriteCountTime, MoxForm, FIELDS(timetext))

void SpriteCountTime::OpenForm() {
    MoxForm::OpenForm();
    timetext->SetColour(Theme::Current().colours["on_night"]);
}

void SpriteCountTime::UpdataTime(int seconds) {
    constexpr int Late = 30;
    const int before = std::exchange(curtime, std::max(seconds, 0));
    // Also when the time is cut short past it.
    if (curtime == Late || (curtime < Late && before > Late))
        timetext->SetColour(Theme::Current().colours["accent"]);
    auto digits = [](int number) { return ToText(number / 10) + ToText(number % 10); };
    timetext->SetText(digits(curtime / 60 % 60) + ":" + digits(curtime % 60));
}
