/*
 * Shows how many seconds a round has left, and the table of its ranking. OpenTimeParent fixes the
 * moment at which the time ends; PerFrame rewrites the text until then, hides it and calls whoever
 * asked to be told. The ranking is filled in one go from a list that has already come, and stays
 * until one of the close buttons is clicked.
 */
#include "games/match/UniversalMatchMono.h"

#include "engine/controls/Button.h"
#include "engine/controls/ScrollView.h"
#include "engine/ui/Label.h"

#include <algorithm>

DESCRIBE(UniversalMatchMono, Behaviour,
         FIELDS(m_time_Text, m_timeParent_Text, m_ranklist_Panel, m_parentItem_game,
                m_templateItem_game, m_univerItem, nobody, close_but, closebg_but))

void UniversalMatchMono::Created() {
    for (const auto& button : {close_but, closebg_but})
        button->clicked.Add({this, &UniversalMatchMono::CloseRankList});
}

// -- The ranking -----------------------------------------------------------------------------------------------------

void UniversalMatchMono::CloseRankList() { m_ranklist_Panel->SetActive(false); }
bool UniversalMatchMono::IsRankListOpen() const { return m_ranklist_Panel->IsActive(); }

void UniversalMatchMono::OpenRankList(const Shared<RankSyncHttp>& rankSync, TimeRankEnum timeRank) {
    if (!rankSync)
        return;
    m_ranklist_Panel->SetActive(true);
    if (auto list = m_parentItem_game->GetAbove<engine::ScrollView>()) {
        list->Stop();
        list->SetOffset({}); // the best come first, wherever it was left
    }
    // Rows are used again: with five left from before and three entries now, three are shown and
    // two stay hidden. The template is copied only when the rows run out.
    for (Node* row : m_parentItem_game->Children())
        row->SetActive(false);
    int count = 0;
    for (const auto& entry : rankSync->rank_list) {
        // An empty entry takes no row, as count moves on only for those that are shown.
        if (!entry)
            continue;
        Ref<Node> row = count < m_parentItem_game->ChildCount()
                            ? m_parentItem_game->Child(count)
                            : m_templateItem_game->ThisNode().Copy(m_parentItem_game);
        row->SetActive(true);
        row->Get<UniversalMatchRankItem>()->SetData(entry, timeRank);
        ++count;
    }
    nobody->SetActive(count == 0);
    const auto own = rankSync->Own();
    m_univerItem->ThisNode().SetActive(bool(own));
    if (own)
        m_univerItem->SetData(own, timeRank);
}

// -- The time that is left -------------------------------------------------------------------------------------------

void UniversalMatchMono::OpenTimeParent(bool isactive, float time, const Callback<>& callback) {
    // The running time belongs to a round, which still waits for its end.
    const bool isOthers = !isactive && endCallback;
    if (time < 0 || isOthers)
        return;
    if (isactive)
        endCallback = callback;
    istimeParentactive = isactive;
    m_timeParent_Text->SetActive(isactive);
    // The end is kept as a moment and not counted down, so slow frames don't make the time longer.
    ends_ = Clock::SinceStart() + time;
    ShowTime();
}

void UniversalMatchMono::StopTime() {
    // The callback goes first, since OpenTimeParent ignores a call to hide the time while one is
    // set.
    endCallback = {};
    OpenTimeParent(false, 0);
}

int UniversalMatchMono::Left() const {
    // The fraction is cut off: 29.9 seconds show as 29, and from 0.9 on PerFrame takes the time as
    // over.
    return int(std::clamp(ends_ - Clock::SinceStart(), 0., 9'999'999.));
}
void UniversalMatchMono::ShowTime() { m_time_Text->SetText(ToText(Left()) + " s"); }

void UniversalMatchMono::PerFrame() {
    if (!istimeParentactive)
        return;
    ShowTime();
    if (Left() > 0)
        return;
    auto end = std::exchange(endCallback, {}); // which may open the next one
    // Hidden before the call: the other way round this would hide a time that the callback has
    // just opened.
    OpenTimeParent(false, 0);
    end();
}
