// Whoever comes to a game plays along, though the answer about their seat is lost. By name only.
#include "games/hiding/DMMGameMain.h"
#include "games/stage/DANGameMain.h"
#include "games/stage/DANGameModel.h"
#include "hub/HomeController.h"
#include "tour/MakeTrouble.h"
#include "tour/TourSignIn.h"

// Sends the user into two games in turn. For each, MakeTrouble is told to lose one answer to the
// seat question before GoTo asks for the room. The walk then waits until the game itself reports
// being under way, takes a picture and goes home.
static void Play(Tour& tour, const char* room, const char* question, bool (*hasSeat)()) {
    MakeTrouble(std::string("rooms/") + question, "lose=1&times=1");
    GoTo(tour, room);
    tour.Until(hasSeat, std::string("there is no seat in ") + room, 90);
    tour.Picture(room);
    HomeController::GetInstance()->BackHome();
    tour.Arrive("UIHome11", 60);
}

void TourLostSeats(Tour& tour) {
    SignInAsJuno(tour);
    Play(tour, "hiding-house", "DMMPrepareRequest", [] {
        auto game = DMMGameMain::Instance();
        return game && game->IsUnderWay();
    });
    Play(tour, "party-paint", "EPrepareRequest", [] {
        auto match = DANGame::DANGameMain::Instance();
        // The match can be under way without the user, so their own player data is asked for too.
        return match && match->IsUnderWay() && match->gamemodel->getmainplayerdata();
    });
}
