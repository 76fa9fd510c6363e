/*
 * Lays out a shelf of films in rows of three and lets a tap add one to the screen. OnClick
 * replaces the films and Refresh lays them out again, with OnGetItemByIndex filling each row that
 * the list asks for. The items find the panel above them in the node tree, both to learn what the
 * screen has and to hand it a film.
 */
#include "components/screens/panel/WatchMovieHistoryScroolView.h"

#include "components/screens/VideoBinderComponent.h"
#include "components/screens/panel/FilmRows.h"
#include "components/screens/panel/WatchMovieVideoMono.h"
#include "engine/controls/Button.h"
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
    FilmRows::Show(mLoopListView, CommonList, mItemCountPerRow, this,
                   &WatchMovieHistoryScroolView::OnGetItemByIndex);
}

Ref<ListRow> WatchMovieHistoryScroolView::OnGetItemByIndex(const Ref<ListView>& list, int row) {
    return FilmRows::Fill<WatchMovieHistoryItem>(list, row, CommonList, mItemCountPerRow);
}

void WatchMovieHistoryItem::SetItemData(const Shared<ScreenVideoSelect>& film) {
    dataItem = film;
    m_videoName_text->SetText(film->ShownName());
    PictureLoader::Show(m_icon, film->video_img, DownType::Texture);
    // Screen() is null once the panel has let go of its screen; the film then counts as not listed
    // and can be tapped.
    const auto& screen = ThisNode().GetAbove<WatchMovieVideoMono>()->Screen();
    SelectState(screen && std::ranges::any_of(screen->data->screenVideos, [&](const auto& one) {
                    // Compared by address, because OnTap adds a copy, which is never the same
                    // object as the shelf's film.
                    return one->video_url == film->video_url;
                }));
}

void WatchMovieHistoryItem::SelectState(bool isOnScreen) {
    m_selectEdGame->SetActive(isOnScreen);
    // A film that is on the list can't be tapped, which keeps it from being added twice from here.
    clickButton->SetInteractable(!isOnScreen);
}

// Adds a copy without the id, as the screen gives it a new one.
void WatchMovieHistoryItem::OnTap() {
    auto film = Create<ScreenVideoSelect>();
    film->videoName = dataItem->videoName;
    film->video_type = dataItem->video_type;
    film->video_img = dataItem->video_img;
    film->video_url = dataItem->video_url;
    film->type = dataItem->type;
    film->isaddLink = true;
    ThisNode().GetAbove<WatchMovieVideoMono>()->AddPlayVideo(film, true);
}
