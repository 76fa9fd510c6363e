/*
 * Asks for the first page of the album's films, drops those that PhotoVideoProxy rules out and
 * shows the first one left in the large viewer. isWanted_ keeps an answer that comes after
 * CloseAlbum from opening it.
 */
#include "media/album/AlbumController.h"

#include "chat/messages/JsonChatDataList.h"
#include "media/album/PhotoVideoController.h"
#include "media/album/PhotoVideoProxy.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(AlbumController, Singleton<AlbumController>)

void AlbumController::OpenAlbum() {
    isWanted_ = true;
    PhotoVideoProxy::GetPhotoVideo(PhotoVideoItemType::Video, 1, {this, &AlbumController::OnFilms});
}

void AlbumController::OnFilms(const Shared<JsonPhotoVideoData>& films) {
    if (!isWanted_ || !films)
        return;
    PhotoVideoProxy::DropUnfilmed(films->list);
    if (films->list.empty())
        return;
    auto viewer = PhotoVideoShowController::GetInstance();
    viewer->Show(int(ChatType::video), films->list.front());
    // Must follow Show, which opens a new page: Repeat acts on the page that is open.
    viewer->Repeat();
}

void AlbumController::CloseAlbum() {
    isWanted_ = false;
    SendMessage(GameCustomEvent::CLOSE_PhotoVideoShow_VIEW);
}
