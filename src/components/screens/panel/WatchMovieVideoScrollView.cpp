/*
 * Shows the screen's films, one to a row, from a copy of the list that AddItem replaces. Refresh
 * starts the list view on first use and then updates its count and rows, which OnGetItemByIndex
 * fills. Each row afterwards checks the panel's screen every frame, so its mark and name stay
 * current without a new Refresh.
 */
#include "components/screens/panel/WatchMovieVideoScrollView.h"

#include "components/screens/VideoBinderComponent.h"
#include "components/screens/panel/WatchMovieVideoMono.h"
#include "engine/controls/ListView.h"
#include "engine/ui/Label.h"

DESCRIBE(WatchMovieVideoItem, Behaviour, FIELDS(PlayerImageGame, videoName), METHODS(OnTap))
DESCRIBE(WatchMovieVideoScrollView, Behaviour, FIELDS(mLoopListView))

using engine::ListRow, engine::ListView;

void WatchMovieVideoScrollView::AddItem(
    const List<Shared<AnimatorEditor::ScreenVideoSelect>>& films) {
    CommonList = films;
    Refresh();
}

void WatchMovieVideoScrollView::Refresh() {
    if (!mLoopListView->IsStarted())
        mLoopListView->Start(int(CommonList.size()), this,
                             &WatchMovieVideoScrollView::OnGetItemByIndex);
    // The count must follow CommonList before rows are filled: OnGetItemByIndex doesn't check its
    // index and would read past the end of a list that got shorter.
    mLoopListView->SetCount(int(CommonList.size()));
    mLoopListView->Refresh();
}

Ref<ListRow> WatchMovieVideoScrollView::OnGetItemByIndex(const Ref<ListView>& list, int index) {
    auto row = list->NewRow("item");
    const auto& film = CommonList[std::size_t(index)];
    row->SetThing(film->video_url); // others add films, and the oldest ones go
    row->Get<WatchMovieVideoItem>()->SetItemData(film);
    return row;
}

void WatchMovieVideoItem::SetItemData(const Shared<AnimatorEditor::ScreenVideoSelect>& film) {
    dataItem = film;
    ShowState();
}

// Films end, others choose one, and the name of a page's film comes later than the film.
void WatchMovieVideoItem::PerFrame() {
    if (dataItem)
        ShowState();
}

void WatchMovieVideoItem::ShowState() {
    const auto& screen = ThisNode().GetAbove<WatchMovieVideoMono>()->Screen();
    // currentUrl holds a film, not an address, so the mark goes to the row whose film it equals.
    PlayerImageGame->SetActive(screen && screen->currentUrl == dataItem);
    if (std::exchange(name_, dataItem->videoName) != dataItem->videoName)
        videoName->SetText(dataItem->ShownName());
}

void WatchMovieVideoItem::OnTap() {
    ThisNode().GetAbove<WatchMovieVideoMono>()->PlayFromList(dataItem);
}
