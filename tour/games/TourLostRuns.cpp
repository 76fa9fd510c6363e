// Two friends run: both kinds of parkour, a song to hop to, the race from a start area. In the middle of each the one loses the
// link, and just before the end the other. Nobody notices more of it than a word, and both run once more.
#include "components/framework/SceneElement.h"
#include "config/account/MainAccountData.h"
#include "games/match/UniversalMatchComponent.h"
#include "games/parkour/ParkourEndlessGame.h"
#include "games/parkour/ParkourLevelGame.h"
#include "games/parkour/ParkourTrack.h"
#include "games/runner/RunBallMgr.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "tour/MakeTrouble.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"
#include "tour/games/CourseRunner.h"
#include "tour/games/HoppingFinger.h"

using GMEditor::GM_Type, GMEditor::RunBallMgr;

// Runs four kinds of courses with a friend, each more than once, and breaks the links at different
// moments on the two clients. The courses on foot share one loop, which polls the game, steers the
// runner and cuts the link once; the song is steered by a finger held down throughout. Every tour
// waits for the game's own sign of an end and then for the next start, so that a client which fell
// behind is noticed. All of them finish with a walk in another room.
static Vector3 Place() { return PlayerController::GetInstance()->GetRolePosition(); }

namespace {

class LostRuns {
public:
    explicit LostRuns(Tour& tour) : two(tour), tour_(tour) {}

    // Until it is `done`; without a link from `lost` seconds on.
    void Run(const std::string& what, double lost, const std::function<bool()>& done) {
        two.Live(3); // in the long steps of a client that catches up nobody jumps well
        CourseRunner runner;
        const double begun = Clock::Now();
        bool isLost = false;
        // The condition does the work as well: each time it is asked, it breaks the link if that
        // is due, lets the runner act, and then asks whether the run is done.
        two.Expect(
            what,
            [&] {
                if (!isLost && Clock::Now() > begun + lost) {
                    isLost = true;
                    two.Say("loses the link");
                    BreakLink();
                }
                // At most about 20 steps a second, however often the condition is asked.
                if (Clock::Now() > stepped_ + 0.05) {
                    stepped_ = Clock::Now();
                    runner.Step();
                }
                return done();
            },
            150);
    }

    void GoElsewhere() {
        GoTo(tour_, "greenhouse");
        tour_.Arrive("UIRefreshScene");
        WalkElsewhere(tour_, [&](double seconds) { two.Live(seconds); });
        LeaveRoom(tour_);
    }

    Two two;

private:
    Tour& tour_;
    double stepped_ = 0;
};

} // namespace

void TourParkourLost(Tour& tour) {
    LostRuns runs(tour);
    Two& two = runs.two;
    GoTo(tour, "parkour");
    tour.Arrive("SelectLevel", 60);
    two.Live(1);
    tour.Tap("Close");
    for (int turn = 1; turn <= 2; ++turn) {
        const double begun = Clock::Now();
        // `hurries` lives in the lambda and is changed by it, hence `mutable`. Each turn makes a
        // new one, so the help comes at most once a turn.
        auto isThrough = [&, hurries = true]() mutable {
            if (hurries &&
                Clock::Now() > begun + 14) { // on a busy machine frames are too long to jump well
                // The 14 seconds include the 3 that `Run` waits first. The links break about 7 and
                // 12 seconds into the turn, so both breaks come before the help.
                hurries = false;
                auto tracks = Node::FindBehaviours<ParkourTrack>();
                // The track with the greatest z is the last one, and being put at its start leaves
                // only that one to run.
                auto last = std::ranges::max_element(
                    tracks, {}, [](const auto& track) { return track->ThisNode().Position().z; });
                (*last)->SetPlayerToBornPos();
            }
            return bool(Node::FindInWorld("PassResult"));
        };
        // One link breaks after 4 seconds and the other after 9, and in the second turn they
        // change places.
        runs.Run(Format("gets through {0}", turn), two.isFirst == (turn == 1) ? 4 : 9, isThrough);
        two.Live(3);
        tour.Picture("through");
        two.Meet(Format("through {0}", turn));
        if (turn == 1)
            tour.Tap("mNext");
        // After the first turn level 2 must have started. After the second nobody taps on, so it
        // is enough that the game still stands at level 2.
        two.Expect("the next level", [=] {
            auto game = ParkourLevelGame::Running();
            return game && game->curStage == 2 && (game->isStart || turn == 2);
        });
    }
    LeaveRoom(tour);

    GoTo(tour, "endless-evening");
    auto game = [] { return ParkourEndlessGame::Running(); };
    two.Expect("parkour without an end", [=] { return game() && game()->isStart; }, 60);
    for (int turn = 1; turn <= 2; ++turn) {
        // Ends at level 5, or sooner if the runner has fallen, which the game shows by no longer
        // being started.
        runs.Run(Format("gets far {0}", turn), two.isFirst ? 3 : 6,
                 [=] { return game()->CurLevel() >= 5 || !game()->isStart; });
        // Who is still running has to fall to get a ranking; who fell already is left alone.
        if (game()->isStart)
            StandAt(Place() + Vector3{12, 0.5f, 0}, 0); // past the edge
        two.Expect("the ranking", [] { return bool(Node::FindInWorld("RankingList")); });
        two.Live(2);
        tour.Picture("ranking");
        tour.Tap("Again");
        // The low level shows a new run and not the old one carried on.
        two.Expect("runs again", [=] { return game()->isStart && game()->CurLevel() <= 1; });
    }
    LeaveRoom(tour);
    runs.GoElsewhere();
    two.Meet("home");
}

void TourSongLost(Tour& tour) {
    LostRuns runs(tour);
    Two& two = runs.two;
    SetOut("song-way"); // where everybody is alone
    tour.Arrive("UIRunBallStrartView", 40);
    two.Live(1);
    tour.Tap("Start");
    HoppingFinger finger;
    for (int turn = 1; turn <= 2; ++turn) {
        two.Expect(
            "the song",
            [] {
                return Node::FindInWorld("startView") &&
                       RunBallMgr::Instance()->State() == GM_Type::Wait;
            },
            40);
        two.Live(0.5);
        // The finger stays down until the song is over, and each look at the game steers it.
        finger.Down();
        bool isLost = false;
        two.Expect(
            "its end",
            [&] {
                finger.Steer();
                // Goes by the time of the song and not by the clock: the first one's link breaks
                // past 5, the second one's past 20.
                if (!isLost && RunBallMgr::Instance()->SongTime() > (two.isFirst ? 5 : 20)) {
                    isLost = true;
                    BreakLink();
                }
                return RunBallMgr::Instance()->State() == GM_Type::None;
            },
            100);
        finger.Up();
        two.Live(2);
        tour.Picture("end");
        // The page offers one button or the other to play again, so whichever is there gets the
        // tap.
        if (turn == 1)
            tour.Tap(Node::FindInWorld("playNewBtn") ? "playNewBtn" : "gameRelifeBtn");
    }
    two.Live(4);
    tour.Tap("backToHomeBtn");
    tour.Arrive("UIRunBallStrartView");
    tour.Tap("Leave");
    tour.Arrive("UIHome11", 40);
    runs.GoElsewhere();
    two.Meet("home");
}

void TourCloudRunLost(Tour& tour) {
    LostRuns runs(tour);
    Two& two = runs.two;
    EnterRoom(tour, "cloud-run");
    auto area = [] { return Node::FindBehaviour<UniversalMatchComponent>(); };
    // Gives back a predicate that looks the area up anew each time and is false while there is
    // none.
    auto is = [=](GameSegment segment) {
        return [=] { return area() && area()->Segment() == segment; };
    };
    two.Expect("the area is there", [=] { return bool(area()); });
    for (int turn = 1; turn <= 3; ++turn) {
        // Both must stand in the start area, 1.8 apart so that they don't share one spot.
        StandAt({two.isFirst ? 0.f : 1.8f, 0, 2.4f}, 0);
        two.Expect("waits", is(GameSegment::enter));
        // The first one's link also breaks while waiting in turn 2 and in the countdown in turn 3;
        // turn 1 has only the breaks during the run.
        if (turn == 2 && two.isFirst)
            BreakLink();
        two.Expect("the countdown begins", is(GameSegment::wait), 90);
        if (turn == 3 && two.isFirst)
            BreakLink();
        two.Expect("runs", is(GameSegment::coming));
        // Keeps the place and only sets the direction to 0, so that the runner starts straight
        // ahead.
        StandAt(Place(), 0);
        // In turn 1 the first one's link breaks after 3 seconds and the second one's after 6; in
        // turns 2 and 3 it is the reverse.
        runs.Run(Format("is through {0}", turn), two.isFirst == (turn == 1) ? 3 : 6,
                 [=] { return !is(GameSegment::coming)(); });
        tour.Picture("through");
        two.Expect("is back", is(GameSegment::none));
        // Steps away from the starting places, and the meeting below lets both return to them
        // together for the next turn.
        StandAt({0, 0, -2}, 0);
        two.Live(2);
        tour.Picture("back");
        two.Meet(Format("back {0}", turn));
    }
    LeaveRoom(tour);
    runs.GoElsewhere();
    two.Meet("home");
}
