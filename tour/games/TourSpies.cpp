// Through a whole game of "who is the spy?" with people of the server's own, to the seats of the next one.
#include "games/framework/robots/RobotPanel.h"
#include "games/whoisspy/WISGame.h"
#include "tour/MakeTrouble.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

using enum GameState;

static Shared<WISRoomInfo> Table() { return WhoIsSpy::WISGame::Running()->GameInfo(); }
static bool IsOver() { return WhoIsSpy::WISGame::Running()->GameOver; }

static void Picture(Tour& tour, const char* name) {
    tour.Wait(0.5);
    tour.Snap(name);
}

// Whom one may choose.
static std::string Candidate() {
    for (int sit = 1; sit <= 8; ++sit)
        if (auto seat = "Seat" + ToText(sit);
            Node::FindInWorld(seat)->Find("voteBtn")->IsSwitchedOn())
            return seat;
    return "";
}

void TourSpies(Tour& tour) {
    SignInAsJuno(tour);
    MakeTrouble("games", "rate=2");
    EnterRoom(tour, "spy-library");
    tour.Arrive("UIWIS", 60);
    Picture(tour, "free");
    tour.Tap("Seat3");
    tour.Until([] { return bool(Table()->Self()); }, "Juno doesn't sit");
    Picture(tour, "sits");
    tour.Arrive("StartPop", 120);
    Picture(tour, "word");
    tour.Until([] { return Table()->Status == GameStatusTalk; }, "nobody talks", 30);
    Picture(tour, "others-talk");
    tour.Arrive("speakCountdown", 90);
    Picture(tour, "own-turn");
    tour.Tap("OwnWord");
    Picture(tour, "hidden-word");
    tour.Tap("OwnWord");
    tour.Tap("Done");
    tour.Arrive("SendVote", 120);
    Picture(tour, "vote");
    tour.Tap(Candidate());
    Picture(tour, "choice");
    tour.Tap("SendVote");
    tour.Until([] { return Table()->Self()->isVoted; }, "the vote isn't taken");
    tour.Wait(2);
    tour.Snap("votes");
    auto result = [] {
        return Node::FindInWorld("VoteResultPanel") || Node::FindInWorld("PKPanel");
    };
    tour.Until(result, "the vote has no result", 60);
    Picture(tour, "result");
    tour.Tap("OpenEventBtn");
    Picture(tour, "story");
    tour.Tap("HideBtn");

    MakeTrouble("games", "rate=12");
    tour.Until(&IsOver, "the game has no end", 300);
    Picture(tour, "banner");
    tour.Arrive("WaitRestart");
    Picture(tour, "end");
    MakeTrouble("games", "");
    tour.Tap("WaitRestart");
    tour.Until([] { return !IsOver() && !Table()->Self(); }, "there is no next game");
    Picture(tour, "next");
    RobotPanel::Open();
    tour.Tap("AddRobotBtn");
    tour.Wait(3);
    tour.Tap("RobotReadyBtn");
    tour.Until([] { return !Table()->Users.empty(); }, "the robot doesn't sit");
    Picture(tour, "robot");
    tour.Tap("RemoveAllRobotBtn");
    RobotPanel::Open();
    tour.Tap("UGUI/UILayerPop/UIWISView/UIWIS/backBtn");
    tour.Arrive("UIHome11", 60);
}
