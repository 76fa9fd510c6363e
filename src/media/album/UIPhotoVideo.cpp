/*
 * Lets users pick one photo or film from two tabbed grids and hands the choice to
 * PhotoVideoController. Each list fetches its pages through PhotoVideoProxy, lays them out three
 * to a row and holds its own choice. A tapped cell calls Choose on its list, whose `changed` makes
 * the page run ShowList, which brings the tabs and the Done button up to date. The choice leaves
 * the page only in Btn_SelectOk.
 */
#include "media/album/UIPhotoVideo.h"

#include "chat/messages/JsonChatDataList.h"
#include "engine/controls/Button.h"
#include "engine/controls/ListRow.h"
#include "engine/controls/Toggle.h"
#include "engine/ui/Picture.h"
#include "media/album/PhotoVideoController.h"
#include "media/album/PhotoVideoProxy.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(UIPhotoVideoList, GrowingList, FIELDS(isFilms))
DESCRIBE(UIPhotoVideoItem, Behaviour, FIELDS(Photo, Film, Chosen))
DESCRIBE(UIPhotoVideo, Behaviour, FIELDS(Photos, Films, PhotoList, FilmList, Done),
         METHODS(Btn_BackBtnFun, Btn_SelectOk))

constexpr int InRow = 3;

// The large view and the page's callback take ChatType's numbers, while the request in Ask takes
// PhotoVideoItemType; the two must not be mixed.
static int KindOf(const UIPhotoVideoList& list) {
    return int(list.isFilms ? ChatType::video : ChatType::photo);
}

// -- The photos, or the films ----------------------------------------------------------------------------------

int UIPhotoVideoList::Count() const { return (int(items_.rows.size()) + InRow - 1) / InRow; }

void UIPhotoVideoList::Ask(const Callback<bool>& done) {
    auto came = [=, this](const Shared<JsonPhotoVideoData>& page) {
        // A failed page adds no rows; `done(false)` is all that comes of it.
        if (page)
            items_.Add(page->list, page->total, &JsonPhotoVideoDataList::album_id);
        // Runs after Add, which is thus given the page at the length the server sent.
        if (isFilms)
            PhotoVideoProxy::DropUnfilmed(items_.rows);
        // Comes last, so that whoever asked finds the rows already added and filtered.
        done(bool(page));
    };
    PhotoVideoProxy::GetPhotoVideo(isFilms ? PhotoVideoItemType::Video : PhotoVideoItemType::Photo,
                                   items_.page + 1, {this, came});
}

void UIPhotoVideoList::ShowRow(const Ref<engine::ListRow>& row, int index) {
    for (int i = 0; i < InRow; ++i) {
        // With 8 items Count gives (8 + 2) / 3 = 3 rows. Row 2 then stands for the numbers 6, 7
        // and 8, and the cell for 8 is switched off.
        std::size_t number = std::size_t(index * InRow + i);
        auto cell = row->ThisNode().Child(i);
        cell->SetActive(number < items_.rows.size());
        if (number < items_.rows.size())
            cell->Get<UIPhotoVideoItem>()->Show(this, items_.rows[number]);
    }
}

// Stores the new item first, then compares the old one with it, so choosing the same again does
// nothing. That return also ends a recursion: ShowList clears the hidden list, whose `changed`
// runs ShowList again, and the second Choose({}) finds nothing left to clear.
void UIPhotoVideoList::Choose(const Item& item) {
    if (std::exchange(chosen_, item) == item)
        return;
    // Cells compare themselves with Chosen() only when they are shown, so the old and the new mark
    // both need the rows shown again.
    Refresh();
    changed();
}

// -- One of them -----------------------------------------------------------------------------------------------

void UIPhotoVideoItem::Show(const Ref<UIPhotoVideoList>& list, const UIPhotoVideoList::Item& item) {
    list_ = list;
    item_ = item;
    PictureLoader::Show(Photo, item->album_url_show, DownType::Album);
    Film->SetActive(list->isFilms);
    Chosen->SetActive(list->Chosen() == item);
}
void UIPhotoVideoItem::OnPointerClick(const engine::PointerEvent&) { list_->Choose(item_); }
void UIPhotoVideoItem::OnLongPress(const engine::PointerEvent&) {
    PhotoVideoShowController::GetInstance()->Show(KindOf(*list_), item_);
}

// -- The page --------------------------------------------------------------------------------------------------

void UIPhotoVideo::FirstRun() {
    // One tab is enough to listen to, since ShowList asks only whether Photos is on and takes
    // anything else for the films.
    Photos->changed.Add({this, [this](bool) { ShowList(); }});
    for (const auto& list : {PhotoList, FilmList})
        list->changed.Add({this, &UIPhotoVideo::ShowList});
    auto album = PhotoVideoController::GetInstance();
    // The node around the tabs is hidden only if a controller exists and its type is not
    // ChatPhotoAlbum; the tab that is on then stays.
    Photos->ThisNode().Parent()->SetActive(!album || album->mDataModel->mPhotoVideoType ==
                                                         PhotoVideoType::ChatPhotoAlbum);
    ShowList();
}

// The other tab's choice goes, since it can't be seen any more.
void UIPhotoVideo::ShowList() {
    auto [shown, hidden] = std::pair(PhotoList, FilmList);
    if (!Photos->IsOn())
        std::swap(shown, hidden);
    hidden->ThisNode().SetActive(false);
    hidden->Choose({});
    shown->ThisNode().SetActive(true);
    // Choosing and clearing both lead here through `changed`, so the button follows the choice of
    // the visible list.
    Done->SetInteractable(bool(shown->Chosen()));
}

void UIPhotoVideo::Btn_BackBtnFun() { SendMessage(GameCustomEvent::CLOSE_PhotoVideo_VIEW); }

void UIPhotoVideo::Btn_SelectOk() {
    auto list = Photos->IsOn() ? PhotoList : FilmList;
    if (!list->Chosen())
        return;
    PhotoVideoController::GetInstance()->PhotoVideoCallInvoke(KindOf(*list), {list->Chosen()});
}
