// The tour through one's album: a photo is chosen, looked at and handed over, and a film plays.
#include "chat/messages/JsonChatDataList.h"
#include "engine/files/Content.h"
#include "engine/video/VideoPlayer.h"
#include "engine/web/WebRequest.h"
#include "media/album/PhotoVideoController.h"
#include "net/http/PROTOCOLS.h"
#include "net/http/WebManager.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ui/mvc/GameCustomEvent.h"

static const std::string Large = "UGUI/UILayerPop/PhotoVideoShowView/UIPhotoVideoShow/";

static void FillAlbum(Tour& tour) {
    // The number of uploads without an answer: five photos and one film make 6, and each answer
    // takes one off. The answers refer to this local, so the function stays until it is 0.
    int left = 0;
    auto read = [](const std::string& file) { return engine::Content::Read(file).value(); };
    auto sent = [&](const Json&) { --left; };
    for (const char* room : {"lantern-lake", "greenhouse", "pit-stop", "playground", "podium"}) {
        ++left;
        WebManager::GetInstance()->UploadFileImage(
            PROTOCOLS::uploaduploadAlbum, room,
            read("pictures/rooms/" + std::string(room) + ".webp"), sent, {}, "image");
    }
    ++left;
    WebManager::GetInstance()->UploadFileVideo(PROTOCOLS::uploaduploadAlbum, "slow-train",
                                               read("films/slow-train.mp4"),
                                               read("pictures/rooms/evening-way.webp"), sent, {});
    tour.Until([&] { return left == 0; }, "the album isn't filled");
}

// Tells the server how to treat requests for this film from now on. The address is the usual one
// with "/api/" replaced by the path for troubles, and the film's own URL after it. It waits for
// the answer, so the trouble is in place before the next tap.
static void FilmMeets(const std::string& trouble, const JsonPhotoVideoDataList& film) {
    engine::WebRequest::Make("POST",
                             engine::Replace(*PROTOCOLS::URL, "/api/", "/trouble/content/album/") +
                                 film.album_url,
                             trouble, "application/x-www-form-urlencoded")
        ->SendAndWait();
}

void TourOwnAlbum(Tour& tour) {
    SignInAsJuno(tour);
    FillAlbum(tour);
    int kind = 0;
    Shared<JsonPhotoVideoDataList> chosen;
    auto album = PhotoVideoController::GetInstance();
    // Opens the album afresh for each choice. The callback and the type are set before the page
    // opens, because it reads them while it shows itself.
    auto open = [&] {
        album->SetPhotoVideoCall([&](int type, const List<Shared<JsonPhotoVideoDataList>>& items) {
            kind = type;
            // One item is chosen in this tour, so the first is the one; the list must not be
            // empty.
            chosen = items.front();
        });
        album->mDataModel->SetPhotoVideoType(PhotoVideoType::ChatPhotoAlbum); // with films
        SendMessage(GameCustomEvent::OPEN_PhotoVideo_VIEW);
        tour.Arrive("PhotoVideoView");
        tour.Arrive("item(Clone)");
        tour.Wait(1);
    };
    open();
    tour.Picture("photos");
    tour.Tap("Photo2");
    tour.Picture("chosen");
    // The large picture opens while the finger is still down, so the finger is lifted only after
    // the page has come.
    tour.Hold("Photo1");
    tour.Arrive("PhotoVideoShowView");
    tour.Release();
    tour.Picture("large");
    tour.Tap(Large + "Close");
    tour.Tap("UGUI/UILayerPop/PhotoVideoView/UIPhotoVideo/Foot/Done");
    // `chosen` shows that the callback has run at all, and `kind` that it was told of a photo.
    tour.Expect(chosen && kind == int(ChatType::photo), "no photo is handed over");

    open();
    tour.Tap("UGUI/UILayerPop/PhotoVideoView/UIPhotoVideo/Page/Kinds/Films");
    tour.Arrive("Photo1");
    tour.Picture("films");
    tour.Tap("Photo1");
    tour.Tap("UGUI/UILayerPop/PhotoVideoView/UIPhotoVideo/Foot/Done");
    // `kind` still says photo from the first round, so this also proves that the second choice was
    // handed over.
    tour.Expect(kind == int(ChatType::video), "no film is handed over");
    PhotoVideoShowController::GetInstance()->Show(kind, chosen);
    tour.Arrive("PhotoVideoShowView");
    tour.Picture("film");
    FilmMeets("refuse=404", *chosen);
    tour.Tap(Large + "Play");
    // After a refused film the play button has to be back, so that the user can try again.
    tour.Arrive(Large + "Play");
    tour.Picture("refused-film");
    // The delay leaves time to close the page while the film is still on its way; its late arrival
    // must do no harm.
    FilmMeets("delay=1", *chosen);
    tour.Tap(Large + "Play");
    tour.Tap(Large + "Close"); // before the film has come
    PhotoVideoShowController::GetInstance()->Show(kind, chosen);
    tour.Arrive("PhotoVideoShowView");
    // An empty trouble comes before the play that has to succeed.
    FilmMeets("", *chosen);
    tour.Tap(Large + "Play");
    tour.Until([] { return Node::FindBehaviour<engine::VideoPlayer>()->IsPlaying(); },
               "the film doesn't play");
    tour.Wait(2);
    tour.Picture("plays");
    tour.Tap(Large + "Close");
    tour.Wait(0.3);
}
