#include "components/screens/panel/WatchMovieHistoryScroolView.h"

#include "components/screens/VideoBinderComponent.h"
#include "components/screens/panel/WatchMovieVideoMono.h"
#include "engine/controls/Button.h"
#include "engine/controls/ListView.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(WatchMovieHistoryItem, Behaviour,
         FIELDS(m_icon, m_videoName_text, m_selectEdGame, clickButton), METHODS(OnTap))
DESCRIBE(WatchMovieHistoryScroolView, Behaviour, FIELDS(mLoopListView))

using AnimatorEditor::ScreenVideoSelect;
using engine::ListRow, engine::ListView;

static constexpr int mItemCountPerRow = 3;

void WatchMovieHistoryScroolView::OnClick(const List<Shared<ScreenVideoSelect>>& films) {
    CommonList = films;
    Refresh();
}

void WatchMovieHistoryScroolView::Refresh() {
    int rows = (int(CommonList.size()) + mItemCountPerRow - 1) / mItemCountPerRow;
    if (!mLoopListView->IsStarted())
        mLoopListView->Start(rows, this, &WatchMovieHistoryScroolView::OnGetItemByIndex);
    mLoopListView->SetCount(rows);
    mLoopListView->Refresh();
}

Ref<ListRow> WatchMovieHistoryScroolView::OnGetItemByIndex(const Ref<ListView>& list, int row) {
    auto cells = list->NewRow("item");
    for (int i = 0; i < mItemCountPerRow; ++i) {
        auto at = std::size_t(row * mItemCountPerRow + i);
        auto cell = cells->ThisNode().Child(i);
        cell->SetActive(at < CommonList.size());
        if (at < CommonList.size())
            cell->Get<WatchMovieHistoryItem>()->SetItemData(CommonList[at]);
    }
    return cells;
}

void WatchMovieHistoryItem::SetItemData(const Shared<ScreenVideoSelect>& film) {
    dataItem = film;
    m_videoName_text->SetText(engine::PeersText(film->videoName));
    PictureLoader::Show(m_icon, film->video_img, DownType::Texture);
    const auto& screen = ThisNode().GetAbove<WatchMovieVideoMono>()->Screen();
    SelectState(screen && std::ranges::any_of(screen->data->screenVideos, [&](const auto& one) {
                    return one->video_url == film->video_url;
                }));
}

void WatchMovieHistoryItem::SelectState(bool isOnScreen) {
    m_selectEdGame->SetActive(isOnScreen);
    clickButton->SetInteractable(!isOnScreen);
}

// Without its name and id: the screen gives it its own.
void WatchMovieHistoryItem::OnTap() {
    auto film = Create<ScreenVideoSelect>();
    film->video_type = dataItem->video_type;
    film->video_img = dataItem->video_img;
    film->video_url = dataItem->video_url;
    film->type = dataItem->type;
    film->isaddLink = true;
    ThisNode().GetAbove<WatchMovieVideoMono>()->AddPlayVideo(film, true);
}
