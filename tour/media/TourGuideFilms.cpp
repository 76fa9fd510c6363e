// The tour through the films that explain a scene, that of somebody's show, and that of a room's page.
#include "engine/ui/Picture.h"
#include "media/VideoPlayData.h"
#include "media/video/VideoPlayerManager.h"
#include "social/clips/VideoDyController.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ui/mvc/GameCustomEvent.h"

void TourGuideFilms(Tour& tour) {
    const std::string guide = "UGUI/UILayerPop/GuideVideoView/GuideVideoView/";
    const std::string show = "UGUI/UILayerPop/VideoPlayView/VideoPlayView/";
    // Asks the one manager that plays the films of the guide, the show and the room's page alike.
    // A film left over from one part would therefore satisfy the wait of the next.
    auto plays = [] { return VideoPlayerManager::GetInstance()->isplaying(); };
    SignInAsJuno(tour);
    SendMessage(GameCustomEvent::OPEN_GUIDEVIDEO_VIEW, std::string("skyline"));
    tour.Arrive(guide + "Box/Picture");
    auto photo = Node::FindInWorld(guide + "Box/Picture")->Get<engine::Picture>();
    // The picture's node is there before its texture, which is loaded separately.
    tour.Until([=] { return bool(photo->Texture()); }, "its picture doesn't come");
    tour.Picture("picture");
    tour.Tap(guide + "Right");
    tour.Until(plays, "no film plays");
    tour.Picture("film");
    tour.Tap(guide + "Box/Picture");
    // Pausing and going on are checked at once, without a wait, so both must take effect within
    // the tap.
    tour.Expect(!plays(), "a tap doesn't pause it");
    tour.Tap(guide + "Box/Picture/Play");
    tour.Expect(plays(), "it doesn't go on");
    tour.Tap(guide + "Right");
    // The next step of the guide is a picture again, and the film before it must stop when its
    // step is left, not just when the guide closes.
    tour.Expect(!plays(), "the film plays on behind a picture");
    tour.Tap(guide + "Box/Close");

    // Opens the view by the same message as the app does, with nothing but the film's address
    // filled in.
    auto film = Create<VideoPlayData>();
    film->url = "balloons.mp4";
    SendMessage(GameCustomEvent::OPEN_VIDEO_VIEW, film);
    tour.Until(plays, "the film of a show doesn't play");
    tour.Picture("show");
    tour.Tap(show + "videoTexture");
    tour.Wait(1);
    tour.Expect(!Node::FindInWorld(show), "it doesn't close");

    // The page of a room that shows itself by a film.
    VideoDyController::GetInstance()->JumpToScene("treetop-cinema");
    tour.Arrive("UISceneDetail0");
    tour.Until(plays, "the film of a room's page doesn't play");
    tour.Picture("room-page");
    tour.Tap("UGUI/UILayerPop/SceneDetailsView/UISceneDetail0/Top/bg");
    // The page gets a second to close before the manager is asked.
    tour.Wait(1);
    tour.Expect(!plays(), "it plays on without its page");
}
