// Sings in turns with people of the server's own: to a seat, through rounds that are led into, grabbed and sung, to the result.
#include "config/account/MainAccountData.h"
#include "games/framework/robots/RobotPanel.h"
#include "games/singing/turns/RobSongController.h"
#include "games/singing/turns/RobSongMono.h"
#include "games/singing/turns/RobSongView.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "tour/MakeTrouble.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

// Takes Juno through a game of singing in turns and pictures its stages. Seats and the running
// game are read through the controller's view, while the stages of a round are recognised by nodes
// that appear under the page's path. The steps build on each other: she sits before the game
// begins, grabs before she sings, and waits for another singer only after her own song is judged.
constexpr const char* Page = "UGUI/UILayerPop/RobSongView/RobSongView/";

static Ref<RobSongView> View() { return RobSongController::Instance->robSongView; }
static bool IsThere(const char* node) { return bool(Node::FindInWorld(std::string(Page) + node)); }

// An entry may be empty, so it is checked before its clip is read; one singer among them is
// enough.
static bool DoesAnotherSing() {
    return std::ranges::any_of(AiController::GetInstance()->All(), [](const auto& one) {
        return one.second && one.second->curClipname == "sing_ballad";
    });
}

static void Picture(Tour& tour, const char* name) {
    tour.Wait(0.5);
    tour.Snap(name);
}

void TourTurns(Tour& tour) {
    SignInAsJuno(tour);
    EnterRoom(tour, "singing-in-turns");
    tour.Arrive("RobSongView", 60);
    Picture(tour, "free");
    tour.Tap("Seat2");
    tour.Until([] { return View()->Page()->RetrGeadId(OwnId()) == 2; }, "Juno has no seat");
    Picture(tour, "sits");
    // A tap at her own seat brings up a question; Cancel below keeps her seated for the game.
    tour.Tap("Seat2");
    Picture(tour, "leaves");
    tour.Tap("UGUI/UILayerPop/hintbillboard/GB/Cancel");
    tour.Until([] { return View()->IsGameOn(); }, "the game doesn't begin", 60);
    tour.Arrive("Count", 30);
    Picture(tour, "round");
    tour.Until([] { return IsThere("QCCanvas"); }, "nobody leads into the song", 60);
    MakeTrouble("games", "break=1"); // a slow machine would lose
    Picture(tour, "counts");
    tour.Until([] { return IsThere("QCCanvas/GrabHint"); }, "nobody may grab");
    // A plain Snap, as the half second that Picture waits first would delay the grab.
    tour.Snap("grab");
    tour.Tap("QcButtonClick");
    MakeTrouble("games", "");
    tour.Until([] { return IsThere("Stage/News"); }, "nobody has grabbed");
    Picture(tour, "grabbed");
    tour.Until([] { return IsThere("QC_ingCanvas"); }, "Juno doesn't sing");
    tour.Wait(2);
    tour.Snap("sings");
    tour.Tap("Done");
    // The same node told who had grabbed; this time it follows her tap on Done.
    tour.Until([] { return IsThere("Stage/News"); }, "nobody has judged it");
    Picture(tour, "judged");
    tour.Until(&DoesAnotherSing, "nobody else sings", 120);
    tour.Wait(2);
    tour.Snap("another-sings");

    MakeTrouble("games", "rate=8");
    tour.Until([] { return !View()->IsGameOn(); }, "the game has no end", 400);
    MakeTrouble("games", "");
    Picture(tour, "result");
    tour.Tap("settleuiLast");
    Picture(tour, "again");
    RobotPanel::Open();
    tour.Tap("AddRob");
    tour.Until([] { return View()->Page()->ReturnSit() == 2; }, "the robot has no seat");
    Picture(tour, "robot");
    RobotPanel::Open();
    LeaveRoom(tour);
}
