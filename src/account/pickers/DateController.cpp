/*
 * Turns a scroll view into a wheel that rests on one entry. FirstRun creates a label for each
 * entry from the top and works out the scroll value of each position, counted from the bottom, so
 * position and list index are converted by Count() - 1 - position. During a drag PerFrame only
 * highlights the nearest entry; after release Settle calls MoveToPage, which sets the target that
 * PerFrame then glides to. Taps and outside calls use MoveToPage as well.
 */
#include "account/pickers/DateController.h"

#include "account/pickers/CountryTable.h"
#include "config/account/ServerNow.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/util/DateTime.h"
#include "engine/controls/ScrollView.h"
#include "engine/layout/Layout.h"
#include "engine/layout/LayoutGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Theme.h"

DESCRIBE(DateController, Behaviour, FIELDS(mItemtype, DateItem, hasPostfix))

static std::vector<std::string> Numbers(int first, int last, const std::string& pattern = "{0}") {
    std::vector<std::string> numbers;
    // Counts down because entries are listed from the top: the largest number comes first and the
    // smallest gets position 0.
    for (int number = first; number >= last; --number)
        numbers.push_back(pattern == "{0}" ? ToText(number)
                                           : Translated(pattern, {ToText(number)}));
    return numbers;
}

constexpr int YearCount = 100; // enough for grandparents

// Nobody is born after today, whatever day the other wheels show.
static int LastYear() { return engine::ToInt(FormatDate(LocalTime(ServerNow()), "yyyy")) - 1; }

// If last year is 2023, then 2023 gives 99, 1991 gives 67 and 1924 gives 0. Years outside the
// wheel give positions that MoveToPage ignores.
int DateController::PositionOf(int year) { return year - LastYear() + YearCount - 1; }
int DateController::PositionOf(const std::string& country) {
    const auto& names = CountryTable::GetNames_En();
    // Names are listed from the top, so the last one gives 0. For an unknown name find returns the
    // end, and the result is -1.
    return int(names.end() - std::ranges::find(names, country)) - 1;
}

std::vector<std::string> DateController::Entries() const {
    auto unit = [this](const char* pattern) { return hasPostfix ? pattern : "{0}"; };
    switch (mItemtype) {
    case ItemType::_year: return Numbers(LastYear(), LastYear() - YearCount + 1, unit("{0}年"));
    case ItemType::_month: return Numbers(12, 1, unit("{0}月"));
    case ItemType::_day: return Numbers(31, 1, unit("{0}日"));
    case ItemType::_age: return Numbers(100, 5);
    case ItemType::_location: return CountryTable::GetNames_En();
    case ItemType::reportRes:
        return {"Nickname For Violations", "Offending Avatars", "Violating Dynamic Content",
                "Illegal Image Content", "Illegal Text Content"};
    }
    return {};
}

// Needs the labels, since Count() is their number. Of 100 years, position 83 is the seventeenth
// from the top; months start at 6, which is July.
int DateController::StartPosition() const {
    constexpr int twenty = 15; // of the ages, which begin with 5
    return mItemtype == ItemType::_age    ? twenty
           : mItemtype == ItemType::_year ? Count() - 17
                                          : Count() / 2;
}

void DateController::FirstRun() {
    Scroll = Get<engine::ScrollView>();
    Scroll->dragBegan.Add({this, [this](const engine::PointerEvent&) {
                               StopAllRoutines(); // it may still settle from the last time
                               mIsDrag = true;
                           }});
    Scroll->dragEnded.Add({this, &DateController::OnDragEnd});

    Ref<Node> content = Scroll->content;
    entries_ = Entries();
    for (const std::string& text : entries_) {
        // Without its unit.
        std::string number = text.substr(0, text.find_first_not_of("0123456789"));
        // The copy is named by its leading digits, so "12月" becomes "12"; an entry without any,
        // such as a country, keeps its whole text as name.
        auto item = DateItem->CopyAs(number.empty() ? text : number, content);
        item->SetActive(true);
        mTextList.push_back(item->GetBelow<engine::Label>());
        // Only the label is translated; entries_ keeps the original text for GetVal.
        mTextList.back()->SetText(mItemtype == ItemType::reportRes ? Translated(text) : text);
    }
    // The heights read below depend on the new entries, so the layout has to be done first.
    engine::RebuildLayout(*content);

    auto padding = content->Get<engine::LayoutGroup>()->Padding();
    float height = DateItem->Rectangle().Height();
    // The distance the content can travel. Twelve entries of height 40 without padding or gaps
    // make 480, so room is 440: position 0 maps to 0, position 1 to about 0.09 and position 11 to
    // 1.
    float room = content->Rectangle().Height() - padding.y - padding.w - height;
    for (int i = 0; i < Count(); ++i)
        posList.push_back(std::clamp(height * i / room, 0.0f, 1.0f));
    // The default comes first, so a LateMove that is no number or is out of range leaves the wheel
    // there.
    MoveToPage(StartPosition());
    if (!LateMove.empty())
        MoveToPage(engine::ToInt(LateMove, -1));
    // Jumps straight to the start, so the wheel doesn't glide there when it first appears.
    Scroll->SetVerticalPosition(mRectContentTargetPosition);
}

// -- Choosing ------------------------------------------------------------------------------------------

void DateController::MoveToPage(int targetIndex) {
    // Before FirstRun there are no entries, so every move ends here; LateMove exists for that
    // case.
    if (targetIndex < 0 || targetIndex >= Count())
        return;
    mCurIndex = targetIndex;
    mIsDrag = false;
    mRectContentTargetPosition = posList[targetIndex];
    // Ends the scroll view's own motion, which would work against the glide in PerFrame.
    Scroll->Stop();
    Highlight(targetIndex);
}

void DateController::MoveToNext(int count) { MoveToPage(std::min(mCurIndex + count, Count() - 1)); }
void DateController::MoveToBefore(int count) { MoveToPage(std::max(mCurIndex - count, 0)); }

std::string DateController::GetVal() const {
    if (entries_.empty())
        return "";
    // Once the wheel is released and settled, the chosen entry counts at once, even while the
    // wheel still glides towards it.
    const int position = mIsDrag ? InMiddle() : mCurIndex;
    return entries_[std::size_t(Count() - 1 - position)];
}

void DateController::PerFrame() {
    if (mIsDrag)
        return Highlight(InMiddle());
    // Makes the glide independent of the frame rate: at 60 frames a second each covers 0.2 of the
    // rest, at 30 it covers 0.36, the same as two steps of 0.2.
    float part = 1 - std::pow(0.8f, Clock::RealFrameTime() * 60);
    float now = Scroll->Position().y;
    Scroll->SetVerticalPosition(now + (mRectContentTargetPosition - now) * part);
}

void DateController::Highlight(int position) {
    auto& colours = engine::Theme::Current().colours;
    for (int i = 0; i < Count(); ++i) {
        bool isChosen = i == Count() - 1 - position;
        mTextList[i]->SetStyle(engine::TypeStyle::Named(isChosen ? "title" : "heading"));
        mTextList[i]->SetColour(colours[isChosen ? "ink" : "ink_soft"]);
    }
}

// -- The finger ----------------------------------------------------------------------------------------

int DateController::InMiddle() const {
    const float now = Scroll->Position().y;
    auto distance = [=](float position) { return std::abs(position - now); };
    return int(std::ranges::min_element(posList, {}, distance) - posList.begin());
}

// The page may have been hidden under the finger.
void DateController::Enabled() {
    // MoveToPage also clears mIsDrag, which would otherwise keep IsTurning true with no finger on
    // the wheel.
    if (mIsDrag)
        MoveToPage(InMiddle());
}

void DateController::OnPointerClick(const engine::PointerEvent& event) {
    StopAllRoutines(); // it may still turn on
    const float above = event.PositionIn(ThisNode()).y - ThisNode().Rectangle().Area().Centre().y;
    // Entries further up have higher positions: a tap 90 above the centre with entries of 40 gives
    // 2.25, so the wheel moves up by 2. A tap beyond the last entry does nothing.
    MoveToPage(InMiddle() + int(std::lround(above / DateItem->Rectangle().Height())));
}

// After a flick the wheel turns on for a moment.
void DateController::OnDragEnd(const engine::PointerEvent& event) {
    StartRoutine(Settle(std::abs(event.delta.y) > 10 ? 10 : 0));
}

Routine DateController::Settle(int frames) {
    // mIsDrag stays true during these frames, so the highlight follows the wheel until it settles.
    for (; frames > 0; --frames)
        co_await NextFrame();
    MoveToPage(InMiddle());
}
