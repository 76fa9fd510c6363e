// Through hide-and-seek, alone and with a friend: who comes first seeks, and hides the next time.
#include "core/events/MessageTypes.h"
#include "core/module/HEventMain.h"
#include "engine/draw/Camera.h"
#include "games/hiding/DMMGameMain.h"
#include "games/hiding/DMMGameModel.h"
#include "games/module/MoxGameStateManager.h"
#include "player/CameraController.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "tour/MakeTrouble.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"
#include "tour/games/BeforeOthers.h"

using Mox_HL::GameState;

// Plays two rounds of hide-and-seek on the real screens, polling the game's state because the game
// moves on by itself. The predicate made here compares the state last asked for and is false while
// no game exists, so a wait may begin before the room has loaded. In the walk for two, both
// clients run the same function, branch on the role read from the first card, and line up at named
// meetings. Each walk ends in another room, to see that nothing of the game clings to the player.
static auto Is(GameState state) {
    return [=] {
        auto game = DMMGameMain::Instance();
        return game && game->GetStateManager()->StateAskedFor() == state;
    };
}
// Needs a running game with its model, since nothing is checked here; callers first wait for a
// state or for the identity card.
static unsigned Identity() {
    return DMMGameMain::Instance()->gamemodel->getmainplayerdata()->Identity;
}

void TourHiding(Tour& tour) {
    SignInAsJuno(tour);
    MakeTrouble("games", "rate=3"); // as quick as this walk's clock
    EnterRoom(tour, "hiding-house");
    tour.Arrive("DMMGameView", 40);
    tour.Until(Is(GameState::Ready), "Juno doesn't get ready", 30);
    tour.Wait(1);
    tour.Snap("ready");
    tour.Until(Is(GameState::Start), "nobody else comes", 60);
    tour.Arrive("identityCard", 30);
    tour.Wait(0.5);
    tour.Snap("card");
    tour.Expect(Identity() == DMMGame::Seeker, "who comes first doesn't seek");
    tour.Until(Is(GameState::Playing), "Juno may never seek", 60);
    tour.Wait(1);
    Go(0, 1);
    tour.Wait(1.5);
    tour.Snap("seeks");
    Go(0, 0);

    // Stands before everybody who hides, and strikes.
    for (const auto& id : DMMGameMain::Instance()->gamemodel->useriddic.m_base_key()) {
        // The round may end and figures may go while the loop runs, so both are asked anew for
        // each id.
        auto ai = AiController::GetInstance()->GetAi(id);
        if (!ai || !Is(GameState::Playing)())
            continue;
        // With somebody hidden at (2, 0, 5) she stands at (2, 0.05, 5.4), turned by 180 degrees.
        StandAt(ai->ThisNode().Position() + Vector3{0, 0.05f, 0.4f}, 180);
        tour.Wait(0.3);
        // The round can end during the 0.3 seconds above, so the state is asked again before the
        // tap.
        if (!Is(GameState::Playing)())
            break; // the time is up
        tour.Tap("attackbtn");
        tour.Wait(0.5);
        tour.Snap("strikes");
        tour.Wait(1);
    }
    tour.Until(Is(GameState::Over), "the game has no end", 100);
    tour.Arrive("settlement");
    tour.Wait(0.5);
    tour.Snap("result");
    tour.Tap("Again");
    tour.Until(Is(GameState::Playing), "nobody plays again", 90);
    // Read only once the second round plays, so that it is the role of that round and not of the
    // last one.
    tour.Expect(Identity() == DMMGame::Hider, "Juno seeks again");
    tour.Arrive("identityCard");
    tour.Tap("Ok");
    StandAt({-6.4f, 0.1f, -3}, 0);
    tour.Tap("shapeshiftbtn");
    // The tap only asks for the disguise; the wait ends when the player really has one.
    tour.Until([] { return bool(OwnPlayer()->CurShapeShift()); }, "Juno can't hide");
    tour.Wait(1);
    tour.Snap("hides");
    MakeTrouble("games", "");
    LeaveRoom(tour);
    EnterRoom(tour, "greenhouse");
    tour.Expect(!OwnPlayer()->CurShapeShift(), "Juno is still a lamp");
    tour.Snap("elsewhere");
    LeaveRoom(tour);
}

// -- With a friend -----------------------------------------------------------------------------------------------------

static void WalkJumpAndLook(Tour& tour, Two& two) {
    auto there = [] { return Place(); };
    auto camera = [] { return CameraController::GetInstance()->GetCamera()->ThisNode().Forward(); };
    two.Live(1);
    Vector3 start = there(), view = camera();
    Go(0, 1);
    two.Live(1);
    Go(0, 0);
    // Compares places a second apart, so a player whose controls stayed locked after the game
    // fails here.
    tour.Expect((there() - start).Length() > 1, "no step");
    two.Live(0.5);
    // Taken anew, as the walk has moved her. From a height of 0.1 the jump must pass 0.3 at some
    // moment within the limit.
    start = there();
    Watcher::Dispatch(MessageTypes::jumphandle);
    two.Expect("jumps", [&] { return there().y > start.y + 0.2f; }, 1);
    Watcher::Dispatch(MessageTypes::camerahandle, 900.f, 0.f);
    // The dot product of two directions is the cosine of the angle between them: below 0.95 means
    // a turn of more than about 18 degrees.
    two.Expect("looks round", [&] { return Vector3::Dot(camera(), view) < 0.95f; }, 1);
    two.Live(1);
    tour.Snap("elsewhere");
}

// Who seeks reads it until the others have hidden.
static void LeaveByCard(Tour& tour) {
    tour.Tap("Out");
    tour.Arrive("LeaveGame");
    // The whole path picks the button of this dialog, where the bare name could meet another one.
    tour.Tap("UGUI/UILayerPop/LeaveGame/Box/Buttons/Leave");
    tour.Arrive("UIHome11");
}

void TourHidingOfTwo(Tour& tour) {
    Two two(tour, "playground");
    // The id is kept instead of the figure, because the figure belongs to the room that is left
    // next; `theirs` looks it up again at each call.
    const std::string friendId = two.Other()->AiUserId;
    auto theirs = [&] { return AiController::GetInstance()->GetAi(friendId); };
    LeaveRoom(tour);
    BeforeOthers(two, "come", "rate=2", [&] {
        GoTo(tour, "hiding-house");
        two.Expect("is ready", Is(GameState::Ready), 60);
    });
    // Returns whether this player seeks. It also closes the card of one who hides, so it must run
    // once in each round on both sides.
    auto readCard = [&] {
        two.Expect("has a card", Arrives("identityCard"), 60);
        two.Live(0.5);
        const bool seeks = Identity() == DMMGame::Seeker;
        if (!seeks) // a seeker's card closes by itself
            tour.Tap("Ok");
        return seeks;
    };
    const bool seeks = readCard();
    two.Say(seeks ? "seeks" : "hides");
    if (!seeks) {
        two.Expect("may hide", Is(GameState::Playing));
        StandAt({-6.4f, 0.1f, -3}, 0);
        two.Live(0.5);
        tour.Tap("shapeshiftbtn");
        two.Expect("is a lamp", [] { return OwnPlayer()->CurShapeShift(); });
    }
    two.Live(1);
    tour.Snap("hides");
    // Holds the seeker back until the friend has changed shape; otherwise the check for a hidden
    // friend could come too early.
    two.Meet("hidden");
    if (seeks) {
        two.Expect("may seek", Is(GameState::Playing), 30);
        tour.Expect(theirs() && theirs()->gethide(), "the friend isn't hidden");
        StandAt(theirs()->ThisNode().Position() + Vector3{0.2f, 0.05f, 1.2f}, 180);
        two.Live(1);
        tour.Snap("sees-a-lamp");
        tour.Tap("attackbtn");
    }
    // Each side has its own sign of the same event: the seeker sees the friend's figure unhidden,
    // the one found gets the watcher's view.
    auto isFound = [&] {
        return seeks ? !theirs()->gethide() : bool(Node::FindInWorld("watcherview"));
    };
    two.Expect("the lamp is found", isFound, 30);
    two.Live(2);
    tour.Snap("found");
    two.Expect("the others stay hidden to the end", Is(GameState::Over), 60);
    two.Live(1);
    tour.Snap("result");
    BeforeOthers(two, "play again", "rate=2", [&] {
        tour.Tap("Again");
        two.Expect("is ready again", Is(GameState::Ready));
    });
    tour.Expect(readCard() != seeks, "the same one seeks");
    two.Live(3);
    tour.Snap("again");
    two.Meet("again");
    // `seeks` still holds the role of the first round. The roles have changed since, so whoever
    // hid then is the seeker now, with the card still open.
    if (!seeks)
        LeaveByCard(tour);
    two.Meet("who seeks has left");
    if (seeks) {
        // Asked only after the meeting, when the seeker has surely gone: the game must then end
        // for the one who stays.
        two.Expect("the game is over", Is(GameState::Over));
        tour.Tap("Home");
        tour.Arrive("UIHome11");
    }
    EnterRoom(tour, "greenhouse");
    WalkJumpAndLook(tour, two);
    LeaveRoom(tour);
    two.Meet("home");
}
