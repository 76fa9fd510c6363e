// What one chooses on a room's screen plays for the other, and from its start for who comes later.
#include "components/framework/SceneElement.h"
#include "components/screens/VideoBinderComponent.h"
#include "engine/video/VideoPlayer.h"
#include "tour/OwnAvatar.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"

// Lets one client choose a film on the room's screen and checks in both that it runs. The checks
// go through Plays, which looks at the screen's current address and at its player's clock. The
// first client chooses while the second just waits, and after both have seen the film the second
// leaves and enters again to see what a newcomer gets.
static const std::string Panel = "UGUI/UILayerPop/WatchMovieVideoView/WatchMovieVideo/bg/First/";

static Ref<VideoBinderComponent> Screen() {
    auto screens = SceneElement::WithComponent(ComponentClass::VideoBinderSave);
    return screens.empty() ? nullptr : screens.front()->Get<VideoBinderComponent>();
}
// An address alone isn't enough: the player's clock must have moved past zero. With ".mp4" many
// films will do, with "aquarium" just the chosen one. Without a screen the answer is no.
static bool Plays(std::string_view film) {
    auto screen = Screen();
    return screen && screen->currentUrl && screen->currentUrl->video_url.contains(film) &&
           screen->m_videoPlayer && screen->m_videoPlayer->Time() > 0;
}

void TourCinema(Tour& tour) {
    Two two(tour, "treetop-cinema");
    two.Expect("a film plays", [] { return Plays(".mp4"); }, 30);
    StandAt({two.isFirst ? 0.9f : -0.9f, 0, 1.2f}, 180);
    two.Meet("before the screen");
    if (two.isFirst) {
        two.Expect("the remote control", Arrives("videoIcon"));
        tour.Tap("videoIcon");
        tour.Tap(Panel + "Kinds/Lists/Others");
        const std::string film = Panel + "Others/Films/List/Viewport/Content/item(Clone)/2";
        two.Expect("the shelf", Arrives(film));
        tour.Tap(film);
    }
    two.Expect("the chosen film plays", [] { return Plays("aquarium"); }, 20);
    two.Live(2);
    tour.Snap("chosen");
    two.Meet("seen");
    if (!two.isFirst) {
        LeaveRoom(tour);
        EnterRoom(tour, "treetop-cinema");
        two.Expect("it plays for who comes later", [] { return Plays("aquarium"); }, 30);
        // Has to follow right after the film is seen to play, as the clock runs on and would soon
        // pass four seconds.
        two.Expect("from its start", Screen()->m_videoPlayer->Time() < 4);
        StandAt({-0.9f, 0, 1.2f}, 180);
        two.Live(1);
        tour.Snap("later");
    }
    two.Meet("the end");
}
