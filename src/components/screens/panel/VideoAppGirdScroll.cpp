#include "components/screens/panel/VideoAppGirdScroll.h"

#include "engine/controls/ListView.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(VideoDrItem, Behaviour, FIELDS(VideoImage, videoName_text, selectvideoImage, noImage),
         METHODS(OnTap))
DESCRIBE(VideoAppGirdScroll, Behaviour, FIELDS(mLoopListView))

using engine::ListRow, engine::ListView;

static constexpr int mItemCountPerRow = 2;

void VideoAppGirdScroll::OnClick(const List<Shared<AnimatorEditor::ScreenVideoSelect>>& films) {
    CommonList = films;
    int rows = (int(films.size()) + mItemCountPerRow - 1) / mItemCountPerRow;
    if (!mLoopListView->IsStarted())
        mLoopListView->Start(rows, this, &VideoAppGirdScroll::OnGetItemByIndex);
    mLoopListView->SetCount(rows);
    mLoopListView->Refresh();
}

Ref<ListRow> VideoAppGirdScroll::OnGetItemByIndex(const Ref<ListView>& list, int row) {
    auto cells = list->NewRow("item");
    for (int i = 0; i < mItemCountPerRow; ++i) {
        auto at = std::size_t(row * mItemCountPerRow + i);
        auto cell = cells->ThisNode().Child(i);
        cell->SetActive(at < CommonList.size());
        if (at < CommonList.size())
            cell->Get<VideoDrItem>()->SetItemData(CommonList[at]);
    }
    return cells;
}

void VideoDrItem::SetItemData(const Shared<AnimatorEditor::ScreenVideoSelect>& film) {
    roomPlayingVideos = film;
    videoName_text->SetText(engine::PeersText(film->videoName));
    PictureLoader::Show(VideoImage, film->video_img, DownType::Album);
    noImage->SetActive(film->video_img.empty());
    ShowFrame();
}

void VideoDrItem::ShowFrame() const {
    selectvideoImage->SetActive(*chosen_ && *chosen_ == roomPlayingVideos);
}

void VideoDrItem::OnTap() {
    *chosen_ = roomPlayingVideos;
    if (auto before = std::exchange(*CurrentVideoDrItem, this))
        before->ShowFrame();
    ShowFrame();
}

void VideoDrItem::Close() {
    *chosen_ = nullptr;
    if (auto before = std::exchange(*CurrentVideoDrItem, nullptr))
        before->ShowFrame();
}
