#include "components/screens/panel/VideoAppGirdScroll.h"

#include "components/screens/panel/ChatVideoPlay.h"
#include "components/screens/panel/FilmRows.h"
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
    FilmRows::Show(mLoopListView, CommonList, mItemCountPerRow, this,
                   &VideoAppGirdScroll::OnGetItemByIndex);
}

Ref<ListRow> VideoAppGirdScroll::OnGetItemByIndex(const Ref<ListView>& list, int row) {
    return FilmRows::Fill<VideoDrItem>(list, row, CommonList, mItemCountPerRow);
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
    ThisNode().GetAbove<ChatVideoPlay>()->Play(roomPlayingVideos);
}

void VideoDrItem::Close() {
    *chosen_ = nullptr;
    if (auto before = std::exchange(*CurrentVideoDrItem, nullptr))
        before->ShowFrame();
}
