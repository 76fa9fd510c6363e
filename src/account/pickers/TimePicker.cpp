#include "account/pickers/TimePicker.h"

#include "account/pickers/DateController.h"
#include "engine/ui/Button.h"

DESCRIBE(TimePicker, Behaviour, FIELDS(CancelBtn, ConfirmBtn, Year, Month, Day, Age, Location))

void TimePicker::FirstRun() {
    CancelBtn->clicked.Add({this, [this] { CancelAction(); }});
    ConfirmBtn->clicked.Add({this, &TimePicker::Confirm});
    if (!bitrh.empty())
        SetDate(bitrh);
}

void TimePicker::Confirm() {
    Ref<TimePicker> self(this);
    ConfirmAction(GetAgeVal());
    if (self)
        ConfirmActionDate(GetDateStr());
}

void TimePicker::SetDate(const std::string& birth) {
    bitrh = birth.empty() ? "1991-01-01" : birth;
    std::vector<std::string> parts = engine::Split(bitrh, "-");
    if (parts.size() != 3)
        return;
    // What is no number has no position.
    int positions[] = {DateController::PositionOf(engine::ToInt(parts[0])),
                       engine::ToInt(parts[1]) - 1, engine::ToInt(parts[2]) - 1};
    for (int i = 0; const auto& wheel : {Year, Month, Day}) {
        wheel->LateMove = ToText(positions[i]); // for one that hasn't started
        wheel->MoveToPage(positions[i++]);
    }
}

static std::string ValueOf(const Ref<DateController>& wheel) {
    return wheel ? wheel->GetVal() : "";
}

std::string TimePicker::GetAgeVal() const { return ValueOf(Age); }
std::string TimePicker::GetLocation() const { return ValueOf(Location); }

std::string TimePicker::GetDateStr() const {
    auto twoDigits = [](const std::string& text) { return text.size() == 1 ? "0" + text : text; };
    return ValueOf(Year) + "-" + twoDigits(ValueOf(Month)) + "-" + twoDigits(ValueOf(Day));
}
