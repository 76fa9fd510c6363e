/*
 * Fills a list with rows of films and marks the one that plays. OnClick keeps the films, as the
 * list asks for its rows by number; a tapped cell hands its film to the ChatVideoPlay above it.
 */
#include "components/screens/panel/VideoAppGirdScroll.h"

#include "components/screens/VideoBinderComponent.h"
#include "components/screens/panel/ChatVideoPlay.h"
#include "components/screens/panel/FilmRows.h"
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

// With 5 films there are 3 rows: row 1 holds films 2 and 3, and row 2 holds film 4 beside a cell
// that is off.
Ref<ListRow> VideoAppGirdScroll::OnGetItemByIndex(const Ref<ListView>& list, int row) {
    return FilmRows::Fill<VideoDrItem>(list, row, CommonList, mItemCountPerRow);
}

void VideoDrItem::SetItemData(const Shared<AnimatorEditor::ScreenVideoSelect>& film) {
    roomPlayingVideos = film;
    videoName_text->SetText(film->ShownName());
    PictureLoader::Show(VideoImage, film->video_img, DownType::Album);
    // Set both ways, as the cell may have shown another film before.
    noImage->SetActive(film->video_img.empty());
    ShowFrame();
}

// What plays may change at any time.
void VideoDrItem::PerFrame() {
    if (roomPlayingVideos)
        ShowFrame();
}

void VideoDrItem::ShowFrame() const {
    const auto& screen = ThisNode().GetAbove<ChatVideoPlay>()->Screen();
    // Compares the objects, so of two entries with the same address the one that plays has the
    // frame.
    selectvideoImage->SetActive(screen && screen->currentUrl == roomPlayingVideos);
}

void VideoDrItem::OnTap() { ThisNode().GetAbove<ChatVideoPlay>()->Play(roomPlayingVideos); }
