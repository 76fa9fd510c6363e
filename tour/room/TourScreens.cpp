// The tour through a cinema: a film plays, somebody else chooses another one, and it is taken up from there.
#include "components/framework/SceneElement.h"
#include "components/screens/VideoBinderComponent.h"
#include "engine/video/VideoPlayer.h"
#include "net/http/PROTOCOLS.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "scene/light/LightShowControll.h"
#include "tour/Guest.h"
#include "tour/MakeTrouble.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

// Twice, since whoever leaves takes all of it along.
static void Concert(Tour& tour) {
    // Theo is in before the first visit and stays through both, so he is there each time the user
    // comes in.
    auto theo = Create<Guest>(*PROTOCOLS::URL, "Theo");
    theo->Enter("rooftop");
    tour.Until([&] { return theo->isIn; }, "Theo doesn't come");
    theo->Walk({0.7f, 0, -5.6f});
    theo->Do("flyhand");
    for (const char* visit : {"concert", "concert-again"}) {
        EnterRoom(tour, "rooftop");
        // Fetched anew on each visit, because leaving took the old show and its player along.
        auto show = LightShowControll::GetInstance();
        auto film = show->ThisNode().Get<engine::VideoPlayer>();
        tour.Until([&] { return film->Time() > 5; }, "no concert begins");
        StandAt({0, 0, -4.8f}, 180);
        tour.Wait(1);
        tour.Tap("LightBoom");
        tour.Wait(0.8);
        tour.Snap(visit);
        auto lamp = AiController::GetInstance()->GetAi(theo->id)->ThisNode().FindDeep("deng");
        tour.Expect(lamp && lamp->IsActive(), "Theo has nothing to wave");
        LeaveRoom(tour);
        tour.Expect(!film->IsPlaying(), "the concert goes on without anybody");
    }
}

void TourScreens(Tour& tour) {
    SignInAsJuno(tour);
    // Set before the room is entered, so that it meets the first request for the films. It holds
    // for one request, and the next gets through.
    MakeTrouble("room/roomVideoNetwork", "refuse=500&times=1"); // its films come a little later
    EnterRoom(tour, "treetop-cinema");
    Ref<VideoBinderComponent> screen;
    // A function and not a stored player, since the screen is still null here and is only found in
    // the wait below.
    auto film = [&] { return screen->m_videoPlayer; };
    tour.Until(
        [&] {
            // Searched again on each try until an element is there. The list may be empty, and
            // front() mustn't be called on it then.
            auto screens = SceneElement::WithComponent(ComponentClass::VideoBinderSave);
            screen = screens.empty() ? nullptr : screens.front()->Get<VideoBinderComponent>();
            return screen && film() && film()->Time() > 4;
        },
        "no film begins");
    StandAt({0.9f, 0, 1.2f}, 180);
    tour.Wait(0.5);
    tour.Snap("film");
    tour.Expect(*VideoBinderComponent::currenClickVideo == screen, "nobody is near the screen");

    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    mia->Enter("treetop-cinema");
    tour.Until([&] { return mia->isIn; }, "Mia doesn't come");
    // The last film of the list, so that it differs from the first, which the screen falls back to
    // below.
    auto next = screen->data->screenVideos.back();
    Protos::PushRoomVideo choice;
    // The guid ties the choice to this screen.
    choice.Guid = screen->selement()->guid;
    choice.VideoUrl = next->video_url;
    choice.VideoName = next->videoName;
    choice.Type = next->type;
    choice.Isplaying = true;
    mia->SetState("PushRoomVideo", choice);
    // The entry alone only shows that the choice arrived; the time shows that the film runs.
    tour.Until([&] { return screen->currentUrl == next && film()->Time() > 3; },
               "Mia's film doesn't come");
    tour.Snap("another-film");

    // Nothing is expected to answer there. Name and type stay those of the real film, so only the
    // loading fails.
    choice.VideoUrl = "http://127.0.0.1:1/gone.mp4";
    mia->SetState("PushRoomVideo", choice);
    tour.Until(
        [&] {
            return screen->currentUrl == screen->data->screenVideos.front() && film()->Time() > 1;
        },
        "nothing plays after a film that is gone");
    choice.VideoUrl = next->video_url;
    mia->SetState("PushRoomVideo", choice);
    // The time isn't waited for here, so that the user leaves while the film is still loading.
    tour.Until([&] { return screen->currentUrl == next; }, "Mia's film doesn't come again");
    mia->Leave(); // and so does the user, while it loads
    LeaveRoom(tour);
    Concert(tour);
}
