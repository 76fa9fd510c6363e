// The pages of the parkour, with the button by which testers win any level: all levels, the result, and where it leads.
#include "config/AppSettings.h"
#include "games/parkour/ParkourLevelGame.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

// Goes from page to page of the level game without running. Pass wins the current level and waits
// for its result, from which the tour repeats the level, goes to the next one, picks the first
// from the list and at last goes home. AwaitLevel makes sure that the wanted level is set up
// before the next tap.
static void AwaitLevel(Tour& tour, int level) {
    tour.Until(
        [=] {
            auto game = ParkourLevelGame::Running();
            return game && game->IsInit && game->curStage == level;
        },
        Format("level {0} doesn't come", level), 60);
    tour.Wait(1);
}
static void Pass(Tour& tour) {
    tour.Tap("Pass");
    tour.Arrive("PassResult");
    tour.Wait(1.5);
}

void TourParkourPages(Tour& tour) {
    SignInAsJuno(tour);
    AppSettings::Set("testers", "on");
    GoTo(tour, "parkour");
    tour.Arrive("SelectLevel", 60);
    tour.Wait(1);
    tour.Tap("After");
    tour.Wait(0.3);
    tour.Snap("second-page");
    tour.Tap("Close");
    tour.Wait(0.4);
    // The game chooses the level to begin with, so its number is read here; after level 1, for
    // example, level 2 is awaited.
    const int first = ParkourLevelGame::Running()->curStage;
    Pass(tour);
    tour.Snap("passed");
    tour.Tap("Again");
    tour.Wait(0.5);
    tour.Snap("again");
    Pass(tour);
    tour.Tap("mNext");
    AwaitLevel(tour, first + 1);
    tour.Expect(!Node::FindInWorld("SelectLevel"), "who has just chosen is asked again");
    tour.Snap("next");
    tour.Tap("OpenSelect");
    tour.Wait(0.5);
    tour.Snap("levels");
    tour.Tap("1"); // the first one
    AwaitLevel(tour, 1);
    Pass(tour);
    tour.Tap("mExit");
    tour.Arrive("UIHome11", 30);
    AppSettings::Set("testers", "");
}
