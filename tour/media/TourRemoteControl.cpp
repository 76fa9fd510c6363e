// The tour before the screen of a cinema: its panel, films of its list and of a shelf, links, and the film over the whole
// phone.
#include "components/framework/SceneElement.h"
#include "components/screens/VideoBinderComponent.h"
#include "engine/video/VideoPlayer.h"
#include "tour/MakeTrouble.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

static const std::string Panel = "UGUI/UILayerPop/WatchMovieVideoView/WatchMovieVideo/bg/";
static const std::string Viewer = "UGUI/UILayerPop/WatchMovieVideoView/WatchMovieVideo/Viewer/";

// The page for links must be open. Nothing is cleared here, so the callers go back and open that
// page anew before the next link.
static void PasteLink(Tour& tour, const std::string& link) {
    tour.Tap(Panel + "Link/Field");
    tour.Type(link);
    tour.Tap(Panel + "Link/Add");
}

void TourRemoteControl(Tour& tour) {
    SignInAsJuno(tour);
    EnterRoom(tour, "treetop-cinema");
    // Set by the first wait below and read by `plays`, which holds it by reference and so sees
    // what was found.
    Ref<VideoBinderComponent> screen;
    // True when the address of the current film contains `film` and the picture has run for more
    // than half a second; a film that is merely chosen doesn't count. ".mp4" fits whatever film of
    // that kind is on, "aquarium" a certain one. The order matters: the screen and its film are
    // checked for null before they are used.
    auto plays = [&](std::string_view film) {
        return screen && screen->currentUrl && screen->currentUrl->video_url.contains(film) &&
               screen->m_videoPlayer->Time() > 0.5;
    };
    tour.Until(
        [&] {
            // Searched anew at each try, because the room may still be building its screen; as
            // long as there is none, `plays` says no.
            auto screens = SceneElement::WithComponent(ComponentClass::VideoBinderSave);
            screen = screens.empty() ? nullptr : screens.front()->Get<VideoBinderComponent>();
            return plays(".mp4");
        },
        "no film begins", 30);
    StandAt({0.9f, 0, 1.2f}, 180);
    tour.Arrive("videoIcon");
    MakeTrouble("room/roomVideoNetworkSystem", "refuse=500&times=1"); // the panel asks again
    tour.Tap("videoIcon");
    tour.Arrive(Panel + "First/Own/Films/Viewport/Content/item(Clone)");
    tour.Picture("list");

    tour.Tap(Panel + "First/Kinds/Lists/Others");
    // Ends in a slash because a row holds several films, and the number after it picks the one
    // within the row.
    const std::string row = Panel + "First/Others/Films/List/Viewport/Content/item(Clone)/";
    tour.Arrive(row + "2");
    tour.Picture("shelf");
    tour.Tap(row + "2");
    tour.Until([&] { return plays("aquarium"); }, "the film of the shelf doesn't play");
    tour.Picture("chosen");
    tour.Tap(Panel + "First/Kinds/Lists/Own");
    screen->PlayEndToNext(); // as if the film were over
    // Either film will do: which of them follows depends on where the list stands.
    tour.Until([&] { return plays("slow-train") || plays("lanterns"); }, "no other film follows");
    tour.Picture("next");
    tour.Tap(Panel + "First/Own/Films/Viewport/Content/item(Clone)/Name");

    tour.Tap(Panel + "First/Kinds/Link");
    // A link that isn't for the web must be answered by a hint.
    PasteLink(tour, "ftp://films.example/one.mp4");
    tour.Arrive("UniversalHnit");
    tour.Picture("no-link");
    // The films lie on the server that also answers the calls: an address with "/api/" in it
    // becomes the same one with "/content/films/" there.
    const std::string films = engine::Replace(*PROTOCOLS::URL, "/api/", "/content/films/");
    tour.Tap(Panel + "Link/Top/Back");
    tour.Tap(Panel + "First/Kinds/Link");
    PasteLink(tour, films + "gone.mp4");
    tour.Until([&] { return !plays("gone"); }, "a film that is gone plays");
    tour.Tap(Panel + "Link/Top/Back");
    tour.Tap(Panel + "First/Kinds/Link");
    PasteLink(tour, films + "balloons.mp4");
    // Comes after the film that is gone, so it also shows that a failed link doesn't keep the
    // screen from playing the next.
    tour.Until([&] { return plays("balloons"); }, "the pasted film doesn't play");
    tour.Tap(Panel + "Link/Top/Back");

    tour.Tap(Panel + "First/Now/Cover");
    tour.Arrive(Viewer + "Films/0");
    tour.Picture("whole-phone");
    tour.Drag(Viewer + "Films", {0, -500}); // to the film before
    // The film chosen from the shelf before, so the swipe must go back through what has been
    // played.
    tour.Until([&] { return plays("aquarium"); }, "the swipe brings no other film");
    tour.Tap(Viewer + "Tabs/Own");
    tour.Picture("whole-phone-list");
    tour.Tap(Viewer + "Close");
    LeaveRoom(tour);
}
