/*
 * Shows rows that come in portions, with one row more at the end until the list is complete.
 * Building that row sets wantsMore_, PerFrame() turns this into Load(), and the answer to Ask()
 * comes back through OnCame() to Refresh(). isLoading_ keeps a second request from starting
 * meanwhile, and rows_ sorts out answers to requests that Restart() or AskAnew() has overtaken.
 */
#include "ui/lists/GrowingList.h"

#include "engine/controls/ListView.h"

DESCRIBE(GrowingList, Behaviour, FIELDS(list, nothing, noMore), METHODS(Load))

using engine::ListRow, engine::ListView;

void GrowingList::Created() {
    nothing->SetActive(false);
    list->Start(0, this, &GrowingList::OnGetItemByIndex);
    if (noMore)
        list->Scroll()->moved.Add({this, [this](Vector2) { OnMoved(); }});
    Refresh();
}

// After a failure it asks again as soon as the list shows.
void GrowingList::Enabled() {
    if (hasFailed_)
        Load();
}

Ref<ListRow> GrowingList::OnGetItemByIndex(const Ref<ListView>& rows, int index) {
    if (index < Count()) {
        auto row = rows->NewRow("item");
        if (const std::string thing = ThingAt(index); !thing.empty())
            row->SetThing(thing);
        ShowRow(row, index);
        return row;
    }
    auto row = rows->NewRow("more");
    row->ThisNode().Find("Waiting")->SetActive(!hasFailed_);
    row->ThisNode().Find("Failed")->SetActive(hasFailed_);
    // After a failure the row doesn't ask by itself, or each time it is built would start another
    // try.
    wantsMore_ = !hasFailed_;
    return row;
}

void GrowingList::OnMoved() {
    constexpr float Pull = 60, Seconds = 1;
    auto scroll = list->Scroll();
    // Only a drag counts. With Start() at 0 and a Room() of 1000, the note shows from an offset of
    // 1060 on.
    if (!IsComplete() || !scroll->IsDragged() ||
        scroll->Offset().y < scroll->Start().y + scroll->Room().y + Pull)
        return;
    noMore->SetActive(true);
    // The timer of an earlier pull would hide the note too soon.
    moment_.Kill();
    moment_ = engine::CallLater(noMore, Seconds, {this, [this] { noMore->SetActive(false); }});
}

// The list can't change while it builds its rows.
void GrowingList::PerFrame() {
    if (std::exchange(wantsMore_, false))
        Load();
}

void GrowingList::Load() {
    if (std::exchange(isLoading_, true))
        return;
    bool hadFailed = std::exchange(hasFailed_, false);
    // Turns the last row from "Failed" back to "Waiting". isLoading_ is set already, so this can't
    // start a second request at once.
    if (hadFailed)
        list->Refresh();
    Ask(rows_.IfWanted(this, &GrowingList::OnCame));
}

void GrowingList::Restart() {
    // The answer under way no longer reaches OnCame(), so isLoading_ has to be cleared here.
    rows_.Next();
    isLoading_ = hasFailed_ = false;
    list->SetCount(0, ListView::Place::Start);
    Refresh();
}

Ref<ListRow> GrowingList::BeingRead() const {
    for (const auto& row : list->Rows())
        if (list->IsInSight(row->Index()))
            return row->Index() > 0 ? row : nullptr;
    return {};
}

void GrowingList::KeepPlace() {
    auto read = BeingRead();
    // Looks from the old index downwards, as rows that came above push this one down: read at 5
    // and found at 8, it needs 3 inserted above. Without a row to keep, the loop doesn't run.
    for (int now = read ? read->Index() : Count(); now < Count(); ++now)
        if (ThingAt(now) == read->Thing())
            return list->InsertAbove(0, now - read->Index());
}

void GrowingList::AskAnew() {
    // With no request under way there is no answer to replace.
    if (!std::exchange(isLoading_, false))
        return;
    rows_.Next();
    wantsMore_ = true;
}

void GrowingList::OnCame(const bool& came) {
    isLoading_ = false;
    hasFailed_ = !came;
    Refresh();
}

void GrowingList::Refresh() {
    // The extra place is for the row "more": 20 rows of an incomplete list make 21.
    list->SetCount(Count() + (IsComplete() ? 0 : 1));
    list->Refresh();
    nothing->SetActive(Count() == 0 && IsComplete());
}
