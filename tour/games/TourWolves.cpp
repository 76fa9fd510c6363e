// Through games of werewolves: as a hunter who is voted out, to the result and away from the next game; and with a friend.
#include "games/werewolf/LRSController.h"
#include "games/werewolf/LRSDataCtr.h"
#include "games/werewolf/LRSEventCtr.h"
#include "games/werewolf/views/LRSResultView.h"
#include "hub/team/PlayMateManager.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "proto/team.pb.h"
#include "tour/MakeTrouble.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"
#include "tour/games/AtTheFire.h"
#include "tour/games/BeforeOthers.h"
#include "tour/games/FireGuests.h"

using Card = eLRSIdentity;

// Plays werewolves through AtTheFire, which is given a function that lets time pass and is driven
// until an event or a state is reached. Alone, Juno has guests whose choices are set beforehand,
// so that she is voted out as the hunter, and their moves are made inside that function. With a
// friend, the function keeps both in step and changes the server's rate. The seats, cards and
// preferences are chosen together, so changing one of them can change the course of a game.
static bool IsOver() { return bool(LRSController::GetInstance()->resultView); }

// Effects that stand in the scene.
static bool AreThereClaws() { return bool(Node::FindInWorld("4.27langzhua_texiao_loop")); }
static bool IsThereAGhost() { return bool(Node::FindInWorld("4.22guihun_texiao")); }

// From the middle of a game.
static void LeaveWithTeam(Tour& tour, const std::string& roomId) {
    auto teams = PlayMateManager::GetInstance();
    // Asks for the team anew each time, and copes with there being none.
    auto room = [&] { return teams->GetTeamInfo() ? teams->GetTeamInfo()->RoomId : ""; };
    teams->CreateTeamJoinRequest();
    tour.Until([&] { return bool(teams->GetTeamInfo()); }, "there is no team");
    teams->TeamSwitchSceneRequest(roomId, 0, roomId, "Elsewhere", "");
    // The team has to know its new room before it is sent there, or the request below would go out
    // with the old one.
    tour.Until([&] { return room() == roomId; }, "the team stays");
    teams->Team2RoomRequest();
    tour.Arrive("LeaveGame"); // a game is lost
    tour.Tap("UGUI/UILayerPop/LeaveGame/Box/Buttons/Leave");
    tour.Until([] { return !LRSController::View(); }, "the game's page stays", 30);
    tour.Arrive("UIRefreshScene", 30);
    // Leaves the team too, so that the rest of the tour is walked alone.
    teams->TeamLeaveRequest(OwnId());
    tour.Until([&] { return !teams->GetTeamInfo(); }, "nobody can leave the team");
}

void TourWolves(Tour& tour) {
    SignInAsJuno(tour);
    GoTo(tour, "wolf-camp");
    FireGuests guests(5);
    // None of these is seat 5, where Juno sits, so she is still there to be voted out, which is
    // what starts the hunter's shot.
    guests.prey = {12, 9};
    guests.poisoned = 11;
    guests.exiled = OwnId();
    auto live = [&](double seconds) {
        // Passes time in tenths, so that the guests get to move about ten times a second and not
        // just once after a long wait.
        for (double passed = 0; passed < seconds; passed += 0.1) {
            tour.Wait(0.1);
            guests.Play();
        }
    };
    AtTheFire fire(tour, live);
    // Seat 10 is neither prey nor poisoned above, so it is left for her shot.
    fire.prefers = [](const LRSUser& user) { return user.sit == 10; };
    MakeTrouble("games", "rate=3"); // as quick as this walk's clock
    fire.SitDown(5, Card::Hunter);
    guests.Sit();
    fire.PlayUntil([&] { return fire.Has(eLRSEvent::EventHuntStart); }, 200, "Juno stays");
    // Kept in a local, since her data are still read after she is out, and the controller's own
    // selfUser is empty once she moves on from the result.
    auto self = LRSDataCtr::Instance()->selfUser;
    tour.Expect(self->identity == Card::Hunter && self->IsOut(), "Juno isn't the hunter");
    // The first operation is refused, so the event that ends the hunt shows that a refusal doesn't
    // cost her the shot.
    MakeTrouble("rooms/WolfUserOperationRequest", "refuse=7&message=Once more, please&times=1");
    fire.PlayUntil([&] { return fire.Has(eLRSEvent::EventHuntDone); }, 30, "Juno can't shoot");
    // The event and the data needn't come together, so the data get a few seconds more.
    fire.PlayUntil([&] { return !self->Hunted.empty(); }, 5, "Juno has shot nobody");
    fire.PlayUntil(&IsOver, 200, "the game has no end");
    live(1);
    tour.Snap("result");
    tour.Tap("UGUI/UILayerPop/LRSResultView/UILRSResult/resultnode/Result/Next");
    // Checked at once after the tap, as she has to be without a seat before she can take one for
    // the second game.
    tour.Expect(!LRSDataCtr::Instance()->selfUser, "Juno still sits");
    fire.SitDown(5, Card::Hunter);
    guests.Sit();
    // The second game is played only as far as the night, to have one under way that can be left
    // with a team.
    fire.PlayUntil([&] { return fire.Has(eLRSEvent::EventGodStart); }, 120, "no second game");
    tour.Snap("sleeps");
    MakeTrouble("games", "");
    LeaveWithTeam(tour, "greenhouse");
    // Only waits here: the guests' moves belong to a game that she has left.
    WalkElsewhere(tour, [&](double seconds) { tour.Wait(seconds); });
    LeaveRoom(tour);
}

// -- With a friend -----------------------------------------------------------------------------------------------------

// Both are wolves by night and see each other's choice, also after a lost link. In the next game the witch poisons her
// friend, whose ghost she sees.
void TourWolvesOfTwo(Tour& tour) {
    Two two(tour, "playground");
    const std::string friendId = two.Other()->AiUserId;
    LeaveRoom(tour);
    int rate = 1;
    bool bothSit = false; // from then on others may come
    auto live = [&](double seconds) {
        two.Live(seconds);
        auto event = LRSEventCtr::Instance()->curLrsEvent;
        const bool isTalk = event && (event->topic == eLRSEvent::EventTalkStart ||
                                      event->topic == eLRSEvent::EventTalkDone);
        // Hurries through what needs no watching: 6 while people talk, or when both sit and no
        // event has come yet, otherwise 1. Before both sit it stays at 1, so that no game starts
        // without one of them.
        const int wanted = isTalk || (!event && bothSit) ? 6 : 1;
        // Only the first side asks, and only on a change, since exchange stores the new rate and
        // returns the old one: 1, 1, 6, 6, 1 makes two requests.
        if (two.isFirst && wanted != std::exchange(rate, wanted))
            MakeTrouble("games", "rate=" + ToText(wanted));
    };
    AtTheFire fire(tour, live);
    BeforeOthers(two, "sit", "", [&] {
        GoTo(tour, "wolf-camp");
        fire.SitDown(two.isFirst ? 3 : 5, Card::Wolf);
    });
    bothSit = true;
    auto hunts = [&] { return fire.Has(eLRSEvent::EventWolfStart); };
    // Stops at whichever comes first, so a wolves' turn that has already begun isn't missed.
    fire.PlayUntil([&] { return hunts() || fire.Has(eLRSEvent::EventNight); }, 90, "no night");
    two.Expect("the wolves wake up", hunts);
    // Reads the friend's data unchecked, so it is for use only once the game has begun.
    auto friendsCard = [&] { return LRSDataCtr::Instance()->GetData(friendId)->identity; };
    tour.Expect(friendsCard() == Card::Wolf, "wolves don't know each other");
    // The first side plays and chooses the prey, while the other only watches. The watcher then
    // loses the link, so the picture below shows whether the claws are there again.
    if (two.isFirst) {
        fire.PlayUntil(&AreThereClaws, 20, "nobody is chosen");
    } else {
        two.Expect("the friend's claws are seen", &AreThereClaws);
        BreakLink();
        two.Live(2);
    }
    tour.Snap("claws");
    fire.PlayUntil([&] { return fire.Has(eLRSEvent::EventGodStart); }, 60,
                   "the wolves never sleep");
    two.Live(2);
    tour.Snap("asleep");
    two.Meet("asleep");
    fire.Leave();
    GoTo(tour, "greenhouse");
    tour.Arrive("UIRefreshScene");
    WalkElsewhere(tour, live);
    LeaveRoom(tour);
    // Back to the slow rate while the two find their seats for the second game.
    bothSit = false;

    AtTheFire second(tour, live);
    BeforeOthers(two, "sit again", "", [&] {
        GoTo(tour, "wolf-camp");
        second.SitDown(two.isFirst ? 8 : 10,
                       two.isFirst ? Card::Witch_nvwu : Card::Civilian_pinmin);
    });
    bothSit = true;
    // Chosen by id and not by seat, so it holds wherever the friend sits.
    second.prefers = [&](const LRSUser& user) { return user.userid == friendId; };
    second.poisons = true; // in the first night, after which no game can end
    auto isDead = [&] {
        // Both sides wait for the same death: the witch looks at her friend, the friend at
        // herself.
        auto user = LRSDataCtr::Instance()->GetData(two.isFirst ? friendId : OwnId());
        return user && user->IsOut(); // none before the cards are dealt
    };
    second.PlayUntil(isDead, 200, "the friend lives on");
    two.Live(6);
    tour.Snap("ghost");
    two.Expect("there is a ghost", &IsThereAGhost);
    two.Meet("ghost");
    // Only the ghost walks; the witch stands and watches, and the stop below does nothing to her.
    if (!two.isFirst)
        Go(0, 1);
    two.Live(2);
    Go(0, 0);
    tour.Snap("ghost-walks");
    two.Meet("walked");
    second.Leave();
}
