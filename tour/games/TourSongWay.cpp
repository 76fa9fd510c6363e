// Through a whole song, from the room's page: pausing, falling, going on, and the next song.
#include "games/runner/RunBallMgr.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/games/HoppingFinger.h"

using GMEditor::GM_Type, GMEditor::RunBallMgr;

static bool Waits() {
    auto start = Node::FindInWorld("startView");
    return start && RunBallMgr::Instance()->State() == GM_Type::Wait;
}
static auto SongAt(float seconds) {
    return [=] { return RunBallMgr::Instance()->SongTime() >= seconds; };
}
static bool IsOver() { return RunBallMgr::Instance()->State() == GM_Type::None; }

static void Hop(Tour& tour, HoppingFinger& finger, const std::function<bool()>& done,
                float aside = 0) {
    finger.Down();
    tour.Until(
        [&] {
            finger.Steer(aside);
            return done();
        },
        "the song doesn't get on", 100);
}

void TourSongWay(Tour& tour) {
    SignInAsJuno(tour);
    OpenRoomPage(tour, "song-way");
    tour.Snap("its-page");
    tour.Tap("joinBtn");
    tour.Arrive("UIRunBallStrartView", 40);
    tour.Wait(3);
    tour.Snap("songs");
    tour.Tap("Start");
    tour.Until(&Waits, "the song doesn't come", 40);
    tour.Wait(0.5);
    tour.Snap("begins");
    HoppingFinger finger;
    for (float moment : {0.3f, 3.0f, 8.2f, 14.0f, 21.5f, 24.0f}) {
        Hop(tour, finger, SongAt(moment));
        tour.Snap("hops");
    }
    finger.Up();
    tour.Wait(0.5);
    tour.Snap("waits");
    tour.Tap("Pause");
    tour.Wait(0.5);
    tour.Snap("pauses");
    tour.Tap("GoOn");
    Hop(tour, finger, &IsOver, 3);
    finger.Up();
    tour.Wait(0.5);
    tour.Snap("fallen");
    tour.Tap("gameRelifeBtn");
    Hop(tour, finger, SongAt(44));
    tour.Snap("hops-on");
    Hop(tour, finger, &IsOver);
    finger.Up();
    tour.Wait(1.5);
    tour.Snap("done");
    tour.Tap("playNewBtn");
    tour.Until(&Waits, "the next song doesn't come", 40);
    Hop(tour, finger, SongAt(6));
    tour.Snap("next-song");
    Hop(tour, finger, &IsOver, 3);
    finger.Up();
    tour.Wait(5);
    tour.Snap("lost");
    tour.Tap("backToHomeBtn");
    tour.Arrive("UIRunBallStrartView");
    tour.Wait(1);
    tour.Snap("songs-again");
    tour.Tap("Leave");
    tour.Arrive("UIHome11", 40);
    EnterRoom(tour, "greenhouse");
    WalkElsewhere(tour, [&](double seconds) { tour.Wait(seconds); });
    LeaveRoom(tour);
}
