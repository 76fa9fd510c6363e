/*
 * Runs a list that loads further pages as the user scrolls. While more may come, a last row "more"
 * is added; building it sets wantsMore_, PerFrame then calls Load, and OnCame rebuilds the rows.
 */
#include "hub/team/PlayMateList.h"

#include "engine/controls/ListView.h"

DESCRIBE(PlayMateList, Behaviour, FIELDS(list, nothing), METHODS(Load))

using engine::ListRow, engine::ListView;

void PlayMateList::Created() {
    nothing->SetActive(false);
    list->Start(0, this, &PlayMateList::OnGetItemByIndex);
    Refresh();
}

Ref<ListRow> PlayMateList::OnGetItemByIndex(const Ref<ListView>& rows, int index) {
    if (index < Count()) {
        auto row = rows->NewRow("item");
        ShowRow(row, index);
        return row;
    }
    auto row = rows->NewRow("more");
    row->ThisNode().Find("Waiting")->SetActive(!hasFailed_);
    row->ThisNode().Find("Failed")->SetActive(hasFailed_);
    // After a failure nothing loads by itself; Load has to be called again.
    wantsMore_ = !hasFailed_;
    return row;
}

// The list can't change while it builds its rows.
void PlayMateList::PerFrame() {
    if (std::exchange(wantsMore_, false))
        Load();
}

void PlayMateList::Load() {
    if (std::exchange(isLoading_, true))
        return;
    bool hadFailed = std::exchange(hasFailed_, false);
    // Turns the last row from "Failed" back to "Waiting".
    if (hadFailed)
        list->Refresh();
    Ask({this, &PlayMateList::OnCame});
}

void PlayMateList::OnCame(const bool& came) {
    isLoading_ = false;
    hasFailed_ = !came;
    Refresh();
}

void PlayMateList::Refresh() {
    // Ten entries make 11 rows while more may come, and 10 once complete.
    list->SetCount(Count() + (IsComplete() ? 0 : 1));
    list->Refresh();
    nothing->SetActive(Count() == 0 && IsComplete());
}
