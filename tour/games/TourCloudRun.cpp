// The race in a room that is open to all: people wait at its board, count down together and run to the arch. Alone, against
// the server's own; then two friends, of whom one thinks better of it in the countdown, and is in the next race.
#include "components/framework/SceneElement.h"
#include "config/account/MainAccountData.h"
#include "games/match/UniversalMatchComponent.h"
#include "tour/MakeTrouble.h"
#include "tour/OwnAvatar.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"
#include "tour/games/CourseRunner.h"

static Ref<UniversalMatchComponent> Area() {
    return Node::FindBehaviour<UniversalMatchComponent>();
}
static auto Is(GameSegment segment) {
    return [=] { return Area() && Area()->Segment() == segment; };
}

constexpr Vector3 Outside = {0, 0, -2}, Inside = {0.9f, 0, 2.6f};

static void Run(const std::function<void(double)>& live) {
    constexpr int most = 1200;
    constexpr double step = 0.05;
    StandAt(Place(), 0);
    CourseRunner runner; // whoever falls is back at a gate and runs on
    for (int i = 0; i < most && Is(GameSegment::coming)(); ++i, live(step))
        runner.Step();
}

void TourCloudRun(Tour& tour) {
    SignInAsJuno(tour);
    SetServerClock();
    MakeTrouble("games", "rate=4"); // the walk's own clock is fast, too
    EnterRoom(tour, "cloud-run");
    tour.Until([] { return bool(Area()); }, "there is no start area");
    StandAt(Outside, 0);
    tour.Wait(1);
    tour.Snap("start");
    StandAt({-4.2f, 0, 1.6f}, 0);
    tour.Wait(1);
    tour.Snap("board");
    tour.Tap(Format("{0}_university_Rank", Area()->selement()->guid));
    tour.Arrive("m_ranklist_Panel");
    tour.Wait(0.5);
    tour.Snap("ranking");
    tour.Tap("close_but");

    StandAt(Inside, 0);
    tour.Until(Is(GameSegment::enter), "nobody waits for the race");
    tour.Wait(0.5);
    tour.Snap("waits");
    tour.Until(Is(GameSegment::wait), "the race doesn't begin", 60);
    tour.Wait(1.2);
    tour.Snap("countdown");
    tour.Until(Is(GameSegment::coming), "the countdown doesn't end");
    tour.Wait(0.3);
    tour.Snap("go");
    Run([&](double seconds) { tour.Wait(seconds); });
    tour.Expect(!Is(GameSegment::coming)(), "nobody gets to the arch");
    tour.Wait(0.4);
    tour.Snap("through");
    tour.Until(Is(GameSegment::none), "nobody is brought back");
    tour.Wait(1);
    tour.Expect((Place() - Outside).Length() < 2, "brought back to " + ToText(Place()));
    tour.Snap("back");
    LeaveRoom(tour);
}

void TourCloudRunOfTwo(Tour& tour) {
    Two two(tour, "cloud-run");
    two.Expect("the area is there", [] { return bool(Area()); });
    StandAt({two.isFirst ? 0.f : 1.8f, 0, 2.4f}, 0);
    two.Expect("waits", Is(GameSegment::enter));
    two.Live(1);
    tour.Snap("both-wait");
    two.Expect("the countdown begins", Is(GameSegment::wait), 60);
    two.Live(1.5);
    tour.Snap("countdown");
    if (!two.isFirst) {
        StandAt(Outside, 0);
        two.Expect("is out of it", Is(GameSegment::none));
        two.Live(6);
        tour.Expect(Is(GameSegment::none)() && IsFree(), "who has left races on");
        StandAt(Inside, 0); // waits there for the next race
        two.Live(1);
        tour.Snap("next-one");
        BreakLink(); // as in a tunnel
    } else {
        two.Expect("runs", Is(GameSegment::coming));
        Run([&](double seconds) { two.Live(seconds); });
        tour.Expect(!Is(GameSegment::coming)(), "nobody gets to the arch");
        tour.Snap("through");
        two.Expect("is back", Is(GameSegment::none));
        two.Live(1);
        StandAt(Inside, 0);
    }
    two.Expect("the next race begins", Is(GameSegment::wait), 90);
    two.Live(1);
    tour.Snap("next-race");
    two.Expect("both run", Is(GameSegment::coming));
    Run([&](double seconds) { two.Live(seconds); });
    two.Live(0.5);
    tour.Snap("end");
    two.Meet("the end");
    LeaveRoom(tour);
}
