/*
 * Combines up to five optional wheels into a birth date, an age and a country. SetDate and
 * SetLocation turn the wheels, the getters read them back, and Confirm passes the results to its
 * two callbacks. PerFrame keeps the day within the chosen month once the date wheels are at rest.
 */
#include "account/pickers/TimePicker.h"

#include "account/pickers/DateController.h"
#include "config/account/ServerNow.h"
#include "core/util/DateTime.h"
#include "engine/controls/Button.h"

#include <chrono>

DESCRIBE(TimePicker, Behaviour, FIELDS(CancelBtn, ConfirmBtn, Year, Month, Day, Age, Location))

void TimePicker::FirstRun() {
    if (CancelBtn) // null on pages that have a button of their own
        CancelBtn->clicked.Add({this, [this] { CancelAction(); }});
    if (ConfirmBtn)
        ConfirmBtn->clicked.Add({this, &TimePicker::Confirm});
    if (!bitrh.empty())
        SetDate(bitrh);
}

void TimePicker::Confirm() {
    // ConfirmAction may destroy this picker; self then turns null and the second callback, a
    // member, isn't touched.
    Ref<TimePicker> self(this);
    ConfirmAction(GetAgeVal());
    if (self)
        ConfirmActionDate(GetDateStr());
}

// The last one that the month has, when the wheel stands at a later one.
std::optional<int> TimePicker::LastDay() const {
    if (!Year || !Month || !Day || Day->GetVal().empty())
        return {};
    using namespace std::chrono;
    // For February 2023 this is the 28th, so a wheel at 31 yields 28. A day that exists yields
    // nothing.
    auto last = year(engine::ToInt(Year->GetVal())) /
                month(unsigned(engine::ToInt(Month->GetVal(), 1))) / std::chrono::last;
    const int most = int(unsigned(last.day()));
    return engine::ToInt(Day->GetVal()) > most ? std::optional(most) : std::nullopt;
}

void TimePicker::PerFrame() {
    for (const auto& wheel : {Year, Month, Day})
        if (wheel && wheel->IsTurning()) // the wheel may only be passing a short month
            return;
    // Day 1 is at position 0, hence the minus one.
    if (auto last = LastDay())
        Day->MoveToPage(*last - 1);
}

static void Turn(const Ref<DateController>& wheel, int position) {
    // A started wheel obeys MoveToPage; one without entries ignores it and reads LateMove in its
    // FirstRun.
    wheel->LateMove = ToText(position); // for a wheel that hasn't started
    wheel->MoveToPage(position);
}

void TimePicker::SetDate(const std::string& birth) {
    bitrh = birth.empty() ? "1991-01-01" : birth;
    std::vector<int> numbers;
    for (const std::string& part : engine::Split(bitrh, "-"))
        if (auto number = engine::ParseInteger(part))
            numbers.push_back(int(*number));
        else
            return;
    if (numbers.size() != 3)
        return;
    int positions[] = {DateController::PositionOf(numbers[0]), numbers[1] - 1, numbers[2] - 1};
    for (int i = 0; const auto& wheel : {Year, Month, Day}) {
        // The index advances even when a wheel is missing, so the others still get their own
        // number.
        int position = positions[i++];
        if (wheel)
            Turn(wheel, position);
    }
}

void TimePicker::SetLocation(const std::string& country) {
    Turn(Location, DateController::PositionOf(country));
}

static std::string ValueOf(const Ref<DateController>& wheel) {
    return wheel ? wheel->GetVal() : "";
}

std::string TimePicker::GetLocation() const { return ValueOf(Location); }

std::string TimePicker::GetDateStr() const {
    auto twoDigits = [](const std::string& text) { return text.size() == 1 ? "0" + text : text; };
    // PerFrame corrects the wheel only once it rests, so the date is limited here as well.
    auto last = LastDay(); // the wheel may still show a later day
    return ValueOf(Year) + "-" + twoDigits(ValueOf(Month)) + "-" +
           twoDigits(last ? ToText(*last) : ValueOf(Day));
}

std::string TimePicker::GetAgeVal() const {
    if (Age || !Year)
        return ValueOf(Age);
    const int today = engine::ToInt(FormatDate(LocalTime(ServerNow()), "yyyyMMdd")),
              born = engine::ToInt(engine::Replace(GetDateStr(), "-", ""));
    constexpr int year = 1'00'00; // in numbers like these
    // Dates as yyyymmdd numbers: 20240510 - 19910511 is 329999, which gives 32; a day later it is
    // 330000, which gives 33. The division drops the unfinished year.
    return ToText((today - born) / year);
}
