// The way into a game on the ship: onto a seat and off it, back over a lost link, and out of the room.
#include "account/link/ReconnectController.h"
#include "components/CLoadComponent.h"
#include "config/account/MainAccountData.h"
#include "engine/input/Touch.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/Label.h"
#include "games/spacewolf/SKBaderCtr.h"
#include "games/spacewolf/SKController.h"
#include "games/spacewolf/SKDeathsilhouette.h"
#include "games/spacewolf/SKElementMag.h"
#include "games/spacewolf/SKEventCtr.h"
#include "games/spacewolf/SKReadyGameCtr.h"
#include "games/spacewolf/SKStatusCtr.h"
#include "games/spacewolf/SKSync.h"
#include "games/spacewolf/SKUserCtr.h"
#include "games/spacewolf/SKmessages.h"
#include "games/spacewolf/bots/SKAi.h"
#include "games/spacewolf/panels/SKResultCtr.h"
#include "games/table/LRSVoiceCtr.h"
#include "games/werewolf/staging/LRSAudioCtr.h"
#include "games/werewolf/staging/LRSGhost.h"
#include "player/hud/MoveHandle.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/room.pb.h"
#include "proto/spacewolf.pb.h"
#include "tests/games/NextRoom.h"

using engine::Touch;
using M = SKmessages;

namespace {

// Takes a client through a game at a test server that can be told, by Make, to lose or refuse
// answers or to halt its games. Tests begin with ComeAboard, since the seat, the page and the
// controllers belong to the ship's room. There are two ways back into a game: a link that is
// really cut and mended, and a RoomInfo made by hand and given to SKSync's ComeIn, which lets a
// test choose the very step the game is at. What counts afterwards is the state of SKUserCtr, the
// stick and the parts of the page.
class ShipSeatsTest : public NextRoom {
protected:
    static constexpr const char* Ship = "star-ship";

    static void ComeAboard() {
        Enter(Ship, "StarShip", MSceneType::TAIKONGSHA);
        AwaitNode("UISpaceKill");
    }
    // A game that goes on, with the user in it.
    static Shared<Protos::RoomInfo> RoomWithGame() {
        // The least that makes a running game for the user: a Status of 2 and one seat. It holds
        // no events, so a test adds those that it wants the client to find.
        auto info = Create<Protos::RoomInfo>();
        auto& game = info->SpaceWolf.Make();
        game.Status = 2;
        auto& own = game.Users.emplace_back();
        own.UserId = OwnId();
        own.Sit = 1;
        auto& task = own.Task.emplace_back(); // or the client asks for one
        task.TaskId = 3;
        task.TaskType = unsigned(SKTaskType::Collect1);
        return info;
    }
    static auto People() { return SKUserCtr::Instance(); }
    static void GetReady(eSKIdentity role = eSKIdentity::Def) {
        // The wish has to be known before the click that asks for the seat. selfUser is set once
        // the seat is granted, so the wait ends with the user seated.
        SKSync::Want(role);
        SKReadyGameCtr::Instance()->ReadyClick(true);
        Await([] { return bool(People()->selfUser); });
    }
    void MendLink() {
        NextRoom::MendLink();
        // The link alone isn't enough: these two seconds are for the room and the game to be
        // restored over it.
        Run(2);
    }
    static void GoOnPlaying() {
        // The message is sent again at each try, since a client that has just started may not
        // listen yet when the first one goes out.
        Await([] {
            // As a client does that has just started.
            SendMessage(GameCustomEvent::GameRenconnectTip);
            return bool(Node::FindInWorld("UIGameReconnectView"));
        });
        Touch::Tap(Node::FindInWorld("UIGameReconnectView")->FindDeep("surelevelBtn"));
        AwaitNode("UISpaceKill");
        Await([] { return bool(People()->selfUser); });
    }
    static bool HasStick() { return bool(Node::FindBehaviour<MoveHandle>()); }
    // A part that is missing counts as hidden, so this can also be asked while the page is being
    // built anew.
    static bool IsShown(const std::string& part) {
        auto node = Node::FindInWorld("UGUI/UILayerPop/SKView/UISpaceKill/" + part);
        return node && node->IsActive();
    }
};

} // namespace

TEST_F(ShipSeatsTest, ALostAnswerDoesntCoverTheScreenForGood) {
    ComeAboard();
    auto isCovered = [] {
        return bool(Node::FindInWorld("UGUI/UILayerSys/UILoading/ColliderMask"));
    };
    for (bool goesOn : {true, false}) {
        // One answer is lost and then the server is itself again, so each pass has its own loss
        // and the last GetReady succeeds.
        server->Make("rooms/SPrepareRequest", "lose=1&times=1");
        SKReadyGameCtr::Instance()->ReadyClick(true);
        Run(1);
        EXPECT_TRUE(isCovered());
        // There are two ways to get rid of the cover: the game moves on, or the request is given
        // up, here within 12 seconds of the click.
        if (goesOn) // the game, as from a round to a meeting
            SKStatusCtr::Instance()->SetStatus(eSKGameStatus::GameStatusTalkDone);
        else
            Run(11);
        EXPECT_FALSE(isCovered());
    }
    GetReady();
}

TEST_F(ShipSeatsTest, WhoseAnswerIsLostAsTheGameBeginsPlaysAllTheSame) {
    server->Make("games", "break=1"); // nobody else comes to play
    ComeAboard();
    server->Make("rooms/SPrepareRequest", "lose=1&times=1");
    SKReadyGameCtr::Instance()->ReadyClick(true);
    Run(0.5);
    // The server has given the seat, but the client doesn't know: its answer was lost.
    ASSERT_FALSE(People()->selfUser);
    // The event carries a topic and nobody's name, so the client has to find out for itself that
    // it holds a seat.
    Protos::SEvent full;
    full.Topic = unsigned(eSKEvent::EventFull);
    SKEventCtr::Instance()->EventPush(full);
    Await([] { return bool(People()->selfUser); });
}

// The server gives the seat away as soon as the link is lost.
TEST_F(ShipSeatsTest, WhoLosesTheLinkBeforeAGameGetsReadyAgain) {
    server->Make("games", "break=1"); // nobody else comes to play
    ComeAboard();
    GetReady();
    server->Make("rooms/SPrepareRequest", "refuse=1&times=1");
    // The refusal leaves the user seated. The wish to leave must not be kept either, or they
    // wouldn't be made ready again after the link is mended.
    SKReadyGameCtr::Instance()->ReadyClick(false); // they may not leave the seat, and wait on
    Run(1);
    CutLink();
    MendLink();
    Await([] { return bool(People()->selfUser); });
    // This time the server agrees, as it was to refuse just once. A mended link must then not put
    // the user back on the seat.
    SKReadyGameCtr::Instance()->ReadyClick(false);
    Await([] { return !People()->selfUser; });
    CutLink();
    MendLink();
    EXPECT_FALSE(People()->selfUser) << "they had changed their mind";
}

TEST_F(ShipSeatsTest, AGameGoesOnForWhoComesBack) {
    server->Make("games", "rate=10");
    ComeAboard();
    LRSVoiceCtr::Instance()->ShieldVoice(true); // while they wait; the button goes with the start
    // The first click is refused and must leave no seat behind; the second, in GetReady, goes
    // through.
    server->Make("rooms/SPrepareRequest", "refuse=1&times=1");
    SKReadyGameCtr::Instance()->ReadyClick(true);
    Run(1);
    EXPECT_FALSE(People()->selfUser);
    GetReady(eSKIdentity::Bader);
    Await([] { return People()->selfUser->Identity == eSKIdentity::Bader; });
    server->Make("games", "break=1"); // the game waits here, however long the rest takes
    EXPECT_FALSE(LRSVoiceCtr::Instance()->IsShielded()) << "they hear no meeting";
    // What must hold after each way back: the same seat, the same role and all ten players. A
    // failed ASSERT leaves this lambda, not the whole test.
    auto expectSeat = [] {
        ASSERT_TRUE(People()->selfUser);
        EXPECT_TRUE(CLoadComponent::GetInstance()->IsInGame());
        EXPECT_EQ(People()->selfUser->Sit, 1);
        EXPECT_EQ(People()->selfUser->Identity, eSKIdentity::Bader);
        EXPECT_EQ(People()->GetRoleCount(), 10);
    };
    // The first way back: the link breaks and is mended while the user stays in the ship.
    CutLink();
    MendLink();
    expectSeat();

    EXPECT_TRUE(Node::FindBehaviour<SKAi>());
    // The second way leads through the hub. The link is mended there, which must not bring the ten
    // players back until the user chooses to go on.
    CutLink();
    ReconnectController::GetInstance()->GoHome();
    AwaitNode("UIMain");
    EXPECT_FALSE(Node::FindBehaviour<SKAi>()) << "its bots go with the user";
    EXPECT_EQ(People()->GetRoleCount(), 0);
    MendLink();
    EXPECT_EQ(People()->GetRoleCount(), 0) << "the game isn't shown in the hub";
    GoOnPlaying();
    expectSeat();

    // The third way: the client is started anew, so that nothing it remembered can help.
    KillAndStart();
    GoOnPlaying();
    expectSeat();

    HomeController::GetInstance()->BackHome1( // the user leaves with a team
        [] { HomeController::GetInstance()->JumpToRefreshScene(Room("moon-garden")); });
    AwaitRoom("moon-garden");
    ExpectUsual("in the next room");
    EXPECT_FALSE(SKController::GetInstance()->lrsView);
    // The audio controller is still there after the ship is left, so its sources have to be
    // stopped and don't fall silent with the room.
    for (const auto& source : LRSAudioCtr::GetInstance()->ThisNode().GetAll<engine::SoundSource>())
        EXPECT_FALSE(source->IsPlaying()) << "the ship's music";
}

// The server may speak of the next game already, and the link may have been lost before.
TEST_F(ShipSeatsTest, TheResultStaysAndItsTuneIsHeard) {
    ComeAboard();
    CutLink();
    MendLink();
    Protos::SGameFinishPush finish;
    finish.Winner = unsigned(SKGameResult::GameResultBaderGone);
    // In the second pass the server also refuses to restore the room. The result must stay on the
    // screen all the same.
    for (const char* trouble : {"", "refuse=1"}) {
        SCOPED_TRACE(trouble);
        server->Make("rooms/RoomRestoreRequest", trouble);
        SKResultCtr::Instance()->GameResultPush(finish);
        Run(2);
        ASSERT_TRUE(SKController::GetInstance()->resultView);
        auto sounds = LRSAudioCtr::GetInstance()->ThisNode().GetAll<engine::SoundSource>();
        // The tune is played once and the music in the background loops, so a source that plays
        // without looping is the tune.
        EXPECT_TRUE(std::ranges::any_of(
            sounds, [](const auto& one) { return one->IsPlaying() && !one->loops; }));
        // Closes the result and lets the client settle, so that the second pass has to open a view
        // of its own.
        SKController::GetInstance()->OnCloseLrsResultView();
        Run(5);
    }
}

// Only this client has seen where the victims lay.
TEST_F(ShipSeatsTest, OutlinesOnTheFloorStayUntilTheGameIsOver) {
    ComeAboard();
    using enum eSKEvent;
    auto info = RoomWithGame();
    // Both are references into info, which is handed to ComeIn each time, so a change made here is
    // what the next return tells the client.
    auto& game = *info->SpaceWolf;
    auto& own = game.Users[0];
    // Records the event for later returns and also pushes it, so that the client lives through it.
    // The times count up from 1 with the number of events.
    auto happens = [&](eSKEvent topic, unsigned round) {
        auto& event = game.Events.emplace_back();
        event.Topic = unsigned(topic);
        event.Round = round;
        event.CreateTime = std::int64_t(game.Events.size());
        event.Users = event.Targets = {OwnId()};
        SKEventCtr::Instance()->EventPush(event);
        Run(0.3);
    };
    auto expectOutlines = [&](std::size_t count) {
        SKSync::Instance()->ComeIn(info);
        Run(0.3);
        EXPECT_EQ(Node::FindBehaviours<SKDeathsilhouette>().size(), count);
    };
    // A return before anything has happened draws no outline.
    expectOutlines(0);
    happens(EventRoundStart, 1);
    happens(EventKill, 1);
    happens(EventAlarm, 1);
    happens(EventRoundStart, 2);
    // The user fell in round 1 and it is round 2 now: the server reports the death but not the
    // place, and the outline must survive from what the client saw.
    own.Status = own.DeadRound = 1;
    expectOutlines(1);
    // The first event had the time 1. With another time it can't be the same game, so the outline
    // must go and the user is told that the old game is over.
    game.Events[0].CreateTime = 99; // of another game
    own.Status = own.DeadRound = 0;
    expectOutlines(0);
    EXPECT_EQ(Node::FindInWorld("UniversalHnit")->GetBelow<engine::Label>()->Text(),
              "The game is over");
}

TEST_F(ShipSeatsTest, ALostLinkLeadsNoWolfOutOfAVent) {
    AllowErrors("ai 不存在"); // nobody else has an avatar
    ComeAboard();
    PlayerController::GetInstance()->EnableCharacterController(false); // there is no floor yet
    auto vent = Create<Node>("Vent");
    SKElementMag::GetInstance()->jinggaiobjs = {vent};
    using enum eSKEvent;
    auto info = RoomWithGame();
    auto& game = *info->SpaceWolf;
    game.Users[0].Identity = unsigned(eSKIdentity::Bader);
    // Adds the newest event to the record and comes in again. Nothing is pushed, so the client
    // learns of it from the record alone.
    auto comeBackTo = [&](eSKEvent newest, unsigned round) {
        game.Events.emplace_back().Topic = unsigned(newest);
        game.Events.back().Round = round;
        SKSync::Instance()->ComeIn(info);
        Run(0.3);
    };
    // The same call leads in or out, depending on where the user is. The vent is brought to the
    // user, so that they are always in reach, and 1.5 seconds are enough to climb out.
    auto cross = [&] { // every way out, wherever they are
        vent->SetPosition(OwnPlayer()->ThisNode().Position());
        Run(0.3);
        SKBaderCtr::Instance()->ClickCross();
        Run(1.5);
    };
    auto isOut = [] { return OwnPlayer()->ThisNode().IsActive(); };

    comeBackTo(EventRoundStart, 1);
    cross();
    EXPECT_FALSE(isOut());
    // The round is the same as before, so the return must leave the wolf in the vent, without a
    // stick, and the next cross must still lead out.
    comeBackTo(EventKill, 1);
    EXPECT_FALSE(isOut() || HasStick());
    cross();
    EXPECT_TRUE(isOut() && HasStick());
    cross();
    // A meeting fetches the wolf from the vent, but gives no stick yet.
    comeBackTo(EventAlarm, 1);
    EXPECT_TRUE(isOut());
    EXPECT_FALSE(HasStick()) << "in a meeting";
    comeBackTo(EventRoundStart, 2);
    cross();
    EXPECT_FALSE(isOut());
    // This alarm isn't shown to the client by itself. It finds the alarm and the start of round 3
    // in one go, having last seen round 2, and must still leave the vent.
    game.Events.emplace_back().Topic = unsigned(EventAlarm);
    comeBackTo(EventRoundStart, 3);
    EXPECT_TRUE(isOut() && HasStick()) << "a whole meeting was missed";
}

// What is known of the ship, as the server tells somebody who comes back.
TEST_F(ShipSeatsTest, OneComesBackToTheStepThatTheGameIsAt) {
    AllowErrors("ai 不存在"); // nobody else has an avatar
    ComeAboard();
    using enum eSKEvent;
    auto info = Create<Protos::RoomInfo>();
    auto& game = info->SpaceWolf.Make();
    game.Status = 2;
    // Ten players, with the client on seat 4. Users counts from 0, so seat 4 is Users[3] and
    // player5 is Users[4].
    for (unsigned seat = 1; seat <= 10; ++seat) {
        auto& user = game.Users.emplace_back();
        user.UserId = seat == 4 ? std::string(OwnId()) : "player" + ToText(seat);
        user.Sit = seat;
    }
    auto& own = game.Users[3];
    own.Identity = unsigned(eSKIdentity::Bader);
    // The wait that the server still counts for this wolf; the countdown must go on from 7 and not
    // begin anew.
    own.TimeDown = 7;
    // Unlike an event that is pushed, this just goes into the record; the client sees it at the
    // next comeBack.
    auto happens = [&](eSKEvent topic, std::vector<std::string> users = {}) {
        auto& event = game.Events.emplace_back();
        event.Topic = unsigned(topic);
        event.Round = 1;
        event.Users = std::move(users);
    };
    float waits = 0;
    int talks = 0, left = 0;
    Watcher::On(M::SKkilldaojishi, [&](float seconds, float) { waits = seconds; });
    // The message names a seat and not an id, so player3 is expected as 3.
    Watcher::On(M::SKshowtalktime, [&](int seat, int seconds) {
        talks = seat;
        left = seconds;
    });
    auto comeBack = [&] {
        SKSync::Instance()->ComeIn(info);
        Run(0.3);
    };

    happens(EventFull);
    happens(EventStart);
    game.Status = 1;
    comeBack();
    // The game has started but no round has: this is the step at which the roles are shown.
    EXPECT_TRUE(IsShown("SKTipsPlane/_identityNode")) << "they never learn who they are";
    EXPECT_TRUE(Node::FindInWorld("ShipPortrait")->IsActive()) << "the page before took it along";
    game.Status = 2;
    game.Stage.Make(); // some servers send an empty stage when there is none
    comeBack();
    EXPECT_FALSE(HasStick()) << "nobody walks before the first round";
    EXPECT_FALSE(IsShown("SKTipsPlane/othertalks"));
    happens(EventRoundStart);
    happens(EventKill);
    game.Events.back().Targets = {"player5"};
    // The death stands both in the event and in the user's Status, as it does on a server that has
    // gone on.
    game.Users[4].Status = 1;
    comeBack();
    EXPECT_TRUE(HasStick());
    EXPECT_EQ(waits, 7);
    EXPECT_TRUE(People()->GetData("player5")->IsDead());

    happens(EventAlarm, {"player2"});
    happens(EventTalkStart, {"player3"});
    // The event says that a talk began, and Talk says whose it is and that 9 seconds are left. The
    // page needs the latter for its countdown.
    game.Talk.Make().UserId = "player3";
    game.Talk->T = 9;
    comeBack();
    EXPECT_FALSE(HasStick());
    EXPECT_TRUE(IsShown("SKuserplane/plane"));
    EXPECT_EQ(talks, 3);
    EXPECT_EQ(left, 9);

    game.Talk = {};
    happens(EventTalkDone);
    // The vote has begun but there is no Vote for the client, so the seats are shown without the
    // buttons. Once Vote is there with its voters and targets, the buttons appear as well.
    happens(EventExileStart, {OwnId(), "player3"});
    comeBack(); // the user has voted
    EXPECT_FALSE(HasStick());
    EXPECT_TRUE(IsShown("SKuserplane/plane"));
    EXPECT_FALSE(IsShown("SKOperaPlane/voteNode"));
    game.Vote.Make().T = 12;
    game.Vote->Voters = game.Vote->Targets = {OwnId(), "player3"};
    comeBack();
    EXPECT_TRUE(IsShown("SKOperaPlane/voteNode"));

    game.Vote = {};
    happens(EventRoundStart);
    // The user sleeps as the next round begins, so there must be a ghost, and the stick belongs to
    // it.
    own.Status = 1;
    comeBack();
    EXPECT_TRUE(Node::FindBehaviour<LRSGhost>());
    EXPECT_TRUE(HasStick()) << "for the ghost";
    // Keeps the running game at hand, because info is emptied next and gets it back further down.
    const auto running = info->SpaceWolf;

    Protos::SGameFinishPush finish;
    finish.Winner = unsigned(SKGameResult::GameResultBaderGone);
    SKResultCtr::Instance()->GameResultPush(finish);
    Run(1);
    EXPECT_FALSE(Node::FindBehaviour<LRSGhost>());
    EXPECT_TRUE(SKController::GetInstance()->resultView);
    info->SpaceWolf = {}; // some servers say nothing as long as nobody is there
    // The return finds no game while the result is still open. Once it is closed, the ship must be
    // as before a game: nobody seated, the page of those who wait, and a stick.
    comeBack();
    SKController::GetInstance()->OnCloseLrsResultView();
    EXPECT_EQ(People()->GetRoleCount(), 0);
    EXPECT_TRUE(IsShown("SKreadyplane/un"));
    EXPECT_TRUE(HasStick());

    info->SpaceWolf = running;
    // The game is taken up again even after a result was shown, and is then dropped when the next
    // return brings none, this time without any result.
    comeBack();
    EXPECT_TRUE(CLoadComponent::GetInstance()->IsInGame());
    info->SpaceWolf = {}; // that game ended without them
    comeBack();
    EXPECT_FALSE(CLoadComponent::GetInstance()->IsInGame()) << "no bench for who waits";
}
