/*
 * Fills the list of meetings from the events that SKEventCtr holds. Opening the list copies a
 * template for each event it doesn't show yet: item1 for an alarm, item2 for the rest. The copy
 * then writes its own texts from the event. lRSEvents remembers what has been added, so entries
 * stay when the list is closed and aren't built twice.
 */
#include "games/spacewolf/meeting/SKInputInfoPlane.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/ScrollView.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Label.h"
#include "games/spacewolf/SKEventCtr.h"
#include "games/spacewolf/SKUserCtr.h"
#include "games/werewolf/LRSCfg.h"
#include "proto/spacewolf.pb.h"

DESCRIBE(SKInfoItem1, Behaviour, FIELDS(toptext, des))
DESCRIBE(SKInfoItem2, Behaviour, FIELDS(orig, _out, _noout, _outindex, voteresult))
DESCRIBE(SKInputInfoPlane, Behaviour, FIELDS(rect, item1, item2))

static std::string SeatOf(const std::string& userid) {
    auto user = SKUserCtr::Instance()->GetData(userid);
    // A user who isn't known gives "", not "0"; the callers below use that to leave out a text or
    // a body.
    return user ? ToText(user->Sit) : "";
}

// -- The list ---------------------------------------------------------------------------------------------------------

void SKInputInfoPlane::SetActive(bool show) {
    // AddNew runs on the change from hidden to shown. An event that arrives while the list is open
    // therefore waits for the next opening.
    if (show == ThisNode().IsSwitchedOn())
        return;
    ThisNode().SetActive(show);
    if (show)
        AddNew();
}

void SKInputInfoPlane::AddNew() {
    const auto& events = SKEventCtr::Instance()->GetShowEventList();
    // The events shown are taken to be the beginning of the event list, so sizes are enough to
    // compare. With 3 shown and 5 known, the loop below adds indices 3 and 4.
    if (events.size() <= lRSEvents.size())
        return;
    // One lambda serves both templates: the type behind the Ref decides which component of the
    // copy gets the event. The copy goes under the template's own parent, beside the earlier
    // entries.
    auto add = [](const auto& item, const Shared<SKEvent>& event) {
        auto entry = item->ThisNode().Copy(item->ThisNode().Parent());
        entry->SetActive(true);
        entry->template Get<std::remove_cvref_t<decltype(*item)>>()->SetData(event);
    };
    for (std::size_t i = lRSEvents.size(); i < events.size(); ++i) {
        lRSEvents.push_back(events[i]);
        // Whatever isn't an alarm is treated as the end of a meeting, and SKInfoItem2 expects a
        // vote result in it.
        if (events[i]->topic == eSKEvent::EventAlarm)
            add(item1, events[i]);
        else
            add(item2, events[i]);
    }
    // New entries change the size of the content, so the layout is brought up to date before the
    // scroll position is set.
    engine::RebuildLayout(ThisNode());
    rect->SetVerticalPosition(1);
}

// -- A call -----------------------------------------------------------------------------------------------------------

void SKInfoItem1::SetData(const Shared<SKEvent>& event) {
    const std::string caller = SeatOf(event->FirstUser());
    if (caller.empty())
        return;
    ShowTranslated(toptext,
                   "第<color=#FF2929>{0}</color>次会议,发起人:<color=#00FFCC>{1}号</color>",
                   {ToText(event->round), caller});
    const std::string seconds = ToText(LRSCfg::SKDurationTalk);
    // No targets means that somebody called the meeting without having found a body; the text then
    // names the caller alone.
    if (event->targets.empty()) {
        ShowTranslated(des, "<color=#FF77D1>[{0}号]</color>发起了紧急会议,本轮发言每人{1}秒",
                       {caller, seconds});
        return;
    }
    // Bodies in seats 3 and 5 give "[3][5]", which takes the place of {1}. A body whose user isn't
    // known is left out.
    std::string bodies;
    for (const std::string& body : event->targets)
        if (auto seat = SeatOf(body); !seat.empty())
            bodies += Format("[{0}]", seat);
    ShowTranslated(des,
                   "<color=#FF77D1>[{0}号]</color>发现<color=#C17384>{1}号</color>死亡"
                   "发起了紧急会议,本轮发言每人{2}秒",
                   {caller, bodies, seconds});
}

// -- Its end ----------------------------------------------------------------------------------------------------------

void SKInfoItem2::SetData(const Shared<SKEvent>& event) {
    if (!event->voteResultPush)
        return Log::Warning("a vote without a result");
    const auto& result = *event->voteResultPush;
    ShowResult(result);
    // If A and B voted for C, and D for nobody, C's row gets A and B, and a last row gets D. An
    // empty target is kept out of the map, so that its row comes after the others.
    Map<std::string, List<std::string>> votes; // by whom they are for
    List<std::string> forNobody;
    for (const auto& [voter, target] : result.Voted)
        (target.empty() ? forNobody : votes[target]).push_back(voter);
    for (const auto& [target, voters] : votes)
        AddRow(target, voters);
    if (!forNobody.empty())
        AddRow("", forNobody);
}

void SKInfoItem2::ShowResult(const Protos::SVoteResultPush& result) {
    // Exactly one winner sends somebody away. None, or several with equal standing in the list,
    // count as no decision.
    const bool isAgreed = result.Winner.size() == 1;
    const std::string wolves = ToText(result.BaderCount);
    _out->SetActive(isAgreed);
    _noout->SetActive(!isAgreed);
    // Leaving here also protects Winner[0] below, which doesn't exist when the list is empty.
    if (!isAgreed) {
        ShowTranslated(voteresult, "场上还有<color=#FF2929>{0}</color>个狼人", {wolves});
        return;
    }
    const std::string& userid = result.Winner[0];
    const auto* identity = result.Identity.Get(userid);
    const bool isWolf = identity && eSKIdentity(*identity) == eSKIdentity::Bader;
    _outindex->SetText(SeatOf(userid));
    ShowTranslated(voteresult,
                   "场上还有<color=#FF2929>{0}</color>个狼人,<color=#FF5C5C>[{1}号]</color>为{2}",
                   {wolves, SeatOf(userid), Translated(isWolf ? "狼人" : "好人")});
}

void SKInfoItem2::AddRow(const std::string& target, const List<std::string>& voters) {
    // orig remains the pattern: rows are copies beside it, and the data goes into the copy.
    auto row = orig->Copy(orig->Parent());
    row->SetActive(true);
    auto number = [](const Ref<Node>& badge, const std::string& userid) {
        badge->SetActive(true);
        badge->GetBelow<engine::Label>()->SetText(SeatOf(userid));
    };
    // A row has either the "qipiao" mark, for votes for nobody, or the target's seat in item0.
    row->Find("qipiao")->SetActive(target.empty());
    if (!target.empty())
        number(row->Find("item0"), target);
    auto voter = row->Find("item1");
    // item1 is the pattern for a voter and isn't filled itself; three voters add three copies to
    // the row.
    for (const std::string& userid : voters)
        number(voter->Copy(row), userid);
}
