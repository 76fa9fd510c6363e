/*
 * Runs the plate at the top and the story beside the table. The title follows events for the ready
 * count, the day's number and the change of day and night. Panels enter their running steps with
 * ShowStep and take them out with HideStep; the plate shows the one entered last. The story is a
 * list of rows made from LRSEventCtr, brought up to date only while it is open.
 */
#include "games/werewolf/views/LRSTopView.h"

#include "config/language/MultipleLanguageManager.h"
#include "core/events/Hearing.h"
#include "engine/controls/ListView.h"
#include "engine/controls/TimeRing.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "games/framework/PlayerNames.h"
#include "games/werewolf/LRSEventCtr.h"
#include "games/werewolf/LRSmessages.h"
#include "games/werewolf/views/LRSEventitem.h"
#include "ui/widgets/BackKey.h"

DESCRIBE(LRSTopView, Behaviour,
         FIELDS(readyimg, sunimg, lightimg, time, infoplane, duijuBtn1, title, what, left, ring,
                loopListView2, besideStory),
         METHODS(DuiJuClick))

void LRSTopView::Created() {
    Hearing hears(this);
    hears(LRSmessages::LRSreadycount, &LRSTopView::SetReadyCount);
    hears(LRSmessages::LRSchangeday, &LRSTopView::ChangeDay);
    hears(LRSmessages::LRSdayvalue, &LRSTopView::SetDayValue);
    hears(LRSmessages::LRShideduijuolane, &LRSTopView::HideDuiJuPlane);
    hears(LRSmessages::LRSupdateduijueinfo, &LRSTopView::UpdataDuiJuInfo);
}

// -- The day -----------------------------------------------------------------------------------------------------------

void LRSTopView::SetReadyCount(const std::string& value) {
    if (LRSEventCtr::Instance()->HasBegun()) // the last one's answer may come after the beginning
        return;
    readyimg->SetActive(true);
    sunimg->SetActive(false);
    lightimg->SetActive(false);
    title->SetText(Translated("等待玩家进入") + "... (" + value + ")");
}
void LRSTopView::ShowBegun() { ShowTranslated(title, "游戏开始"); }
void LRSTopView::ChangeDay(bool isnight) {
    isnight_ = isnight;
    ShowDay();
}
void LRSTopView::SetDayValue(int day) {
    day_ = day;
    // While players are still being awaited the number is only kept; ShowDay uses it once
    // ChangeDay comes.
    if (!readyimg->IsSwitchedOn())
        ShowDay();
}
void LRSTopView::ShowDay() {
    // From here on SetDayValue changes the title at once.
    readyimg->SetActive(false);
    sunimg->SetActive(!isnight_);
    lightimg->SetActive(isnight_);
    ShowTranslated(title, isnight_ ? "第{0}晚" : "第{0}天", {ToText(day_)});
}

// -- What is going on --------------------------------------------------------------------------------------------------

void LRSTopView::ShowStep(const NodeOf& panel, const std::string& text, int seconds) {
    // Each panel has one step at most. A known one is updated in place, so its next second does
    // not push it before a newer step.
    auto step = std::ranges::find(steps_, panel, &Step::panel);
    if (step == steps_.end())
        step = steps_.insert(steps_.end(),
                             {panel, {}, 0, LRSEventCtr::Instance()->StepLasts(seconds)});
    step->what = text;
    step->seconds = std::max(seconds, 0);
    // The whole never falls below the seconds left, so the ring cannot be more than full. With a
    // whole of 20, 15 seconds left give 0.75; if 25 are reported, the whole becomes 25.
    step->whole = std::max(step->whole, seconds);
    ShowNewestStep();
}
void LRSTopView::HideStep(const NodeOf& panel) {
    std::erase_if(steps_, [&](const Step& step) { return step.panel == panel; });
    // If the newest step was taken out, the one before it comes back to the plate.
    ShowNewestStep();
}
// Minutes, then tens and ones of the seconds: 75 gives 1:15 and 65 gives 1:05.
std::string LRSTopView::Clock(int seconds) {
    return Format("{0}:{1}{2}", seconds / 60, seconds % 60 / 10, seconds % 10);
}
void LRSTopView::ShowNewestStep() {
    what->ThisNode().SetActive(!steps_.empty());
    time->SetActive(!steps_.empty());
    if (steps_.empty())
        return;
    const Step& now = steps_.back();
    what->SetText(now.what);
    left->SetText(Clock(now.seconds));
    ring->SetValue(float(now.seconds) / float(now.whole));
}

// -- The story ---------------------------------------------------------------------------------------------------------

void LRSTopView::DuiJuClick() {
    ShowStory(!infoplane->IsSwitchedOn());
    // Asked again after the switch: a tap that has just closed the story ends here.
    if (!infoplane->IsSwitchedOn())
        return;
    engine::LayOutMarked(); // first, as the rows measure the new layout
    ShowEvent();
    // Row 0 is the introduction, so the number of events is also the index of the last row.
    loopListView2->MoveTo(int(lRSEvents.size()));
}
void LRSTopView::HideDuiJuPlane() { ShowStory(false); }
void LRSTopView::ShowStory(bool on) {
    infoplane->SetActive(on);
    duijuBtn1->GetOrAdd<BackKey>()->SetEnabled(on); // the back key closes the story, too
    // Makes room for the story: each node ends where infoplane begins. If the page's right edge is
    // at 500 and infoplane starts at 200, the node's right offset becomes -300. Closed again, the
    // right margin copies the left one.
    for (const auto& node : besideStory) {
        Node& page = *node->Parent();
        auto& place = node->Rectangle();
        const float right =
            on ? page.Rectangle().Area().Right() - infoplane->Rectangle().AreaIn(page).x
               : place.OffsetMin().x; // as far from the right as from the left
        place.SetOffsetMax({-right, place.OffsetMax().y});
    }
}
void LRSTopView::UpdataDuiJuInfo() {
    // A closed story needs no update, as DuiJuClick fetches the events on opening.
    if (infoplane->IsSwitchedOn())
        ShowEvent();
}

void LRSTopView::ShowEvent() {
    const auto& list = loopListView2;
    auto events = LRSEventCtr::Instance()->GetShowEventList();
    // An unchanged number of events counts as nothing new. A list not yet started goes on even
    // without events, so that the introduction appears.
    if (list->IsStarted() && events.size() == lRSEvents.size())
        return;
    lRSEvents = events;
    // One row more than events, for the introduction.
    const int cells = int(lRSEvents.size()) + 1;
    if (!list->IsStarted())
        return list->Start(cells, this, &LRSTopView::CellOf);
    // Must be asked before SetCount, while the list still has its old last row.
    const bool follows = list->IsInSight(list->Count() - 1); // whoever reads further up stays there
    list->SetCount(cells);
    list->Refresh();
    if (follows)
        list->MoveTo(cells - 1);
}

// Names the template row for an event. Topics without one give nullptr, and CellOf then returns no
// row.
static const char* CellFor(const LRSEvent& event) {
    switch (event.topic) {
    case eLRSEvent::EventTalkDone:
        return PlayerNames::IsOwn(event.FirstUser()) ? "mytalkitem" : "othertalkitem";
    case eLRSEvent::EventNight:
    case eLRSEvent::EventDayLight: return "dayitem";
    case eLRSEvent::EventExileKilled: return "voteresultitem";
    case eLRSEvent::EventPoliceApplyStart:
    case eLRSEvent::EventPoliceApplyDone:
    case eLRSEvent::EventTalkStart:
    case eLRSEvent::EventPoliceVoteStart:
    case eLRSEvent::EventPoliceTransferStart:
    case eLRSEvent::EventPoliceTransferDone:
    case eLRSEvent::EventExileStart:
    case eLRSEvent::EventHuntStart:
    case eLRSEvent::EventHuntDone:
    case eLRSEvent::EventDayFirst:
    case eLRSEvent::EventPoliceVoteEnd: return "desitem";
    default: return nullptr;
    }
}

Ref<engine::ListRow> LRSTopView::CellOf(const Ref<engine::ListView>& list, int index) {
    // An index equal to the number of events is valid, as row 0 is the introduction.
    if (index < 0 || index > int(lRSEvents.size()))
        return {};
    if (index == 0)
        return list->NewRow("introduceitem");
    const auto& event = lRSEvents[index - 1];
    const char* cell = CellFor(*event);
    if (!cell)
        return {};
    auto row = list->NewRow(cell);
    // The row also gets the event before its own, or nullptr for the first: row 3 shows
    // lRSEvents[2] and is given lRSEvents[1] with it.
    row->Get<LRSEventitem>()->SetData(event, index > 1 ? lRSEvents[index - 2] : nullptr);
    return row;
}
