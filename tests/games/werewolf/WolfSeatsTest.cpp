// The way to the fire: onto a chair and off it, back over a lost link, and out of the room.
#include "account/link/ReconnectController.h"
#include "engine/animation/Animator.h"
#include "engine/draw/Camera.h"
#include "engine/input/Touch.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "games/table/PlayerChoice.h"
#include "games/werewolf/LRSChairCtr.h"
#include "games/werewolf/LRSController.h"
#include "games/werewolf/LRSDataCtr.h"
#include "games/werewolf/LRSEventCtr.h"
#include "games/werewolf/LRSSync.h"
#include "games/werewolf/LRSVoteCtr.h"
#include "games/werewolf/RobotController.h"
#include "games/werewolf/staging/LRS3DEffectCtr.h"
#include "games/werewolf/staging/LRSGhost.h"
#include "player/CameraController.h"
#include "player/actions/AniController.h"
#include "player/hud/MoveHandle.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/room.pb.h"
#include "proto/werewolf.pb.h"
#include "server/NetworkController.h"
#include "tests/games/NextRoom.h"
#include "tour/Words.h"
#include "ui/dialogs/HintBillboard.h"

using engine::Touch;

namespace {

// The tests act as the user's client in a room of wolves, while settings at the test server make
// it refuse a request, lose an answer or hold a game. Data and avatars change separately, so a
// test awaits a seat in LRSDataCtr, lets time run and then looks with ChairOf where the avatar
// sits. Other people come from Guest, a second connection. A return is played either by cutting
// and mending the link or by giving a made-up RoomInfo to LRSSync::ComeIn.
class WolfSeatsTest : public NextRoom {
protected:
    static constexpr const char* Camp = "wolf-camp";

    static void ComeToTheFire() {
        Enter(Camp, "WolfCamp", MSceneType::LRS12);
        AwaitNode("UILRS");
    }
    static auto Seats() { return LRSDataCtr::Instance(); }
    static auto Chairs() { return LRSChairCtr::Instance(); }
    // Waits for this very seat in the data, not just for some seat, and then gives the avatar half
    // a second to get there.
    static void SitDown(int sit) {
        Chairs()->ClickReadyByUi(sit);
        Await([=] { return Seats()->SeatOf(OwnId()) == sit; });
        Run(0.5);
    }
    // Height is left out, so the distance on the ground decides. The first chair within reach is
    // returned; 0 can stand for none because seats are numbered from 1.
    static int ChairNear(const Ref<RoleBase>& avatar, float reach) {
        for (const auto& [sit, chair] : Chairs()->chairDic()) {
            Vector3 away = avatar->ThisNode().Position() - chair->SitPos->Position();
            if (Vector2(away.x, away.z).Length() < reach)
                return sit;
        }
        return 0;
    }
    // Where they sit; 0 for whoever doesn't sit.
    static int ChairOf(const Ref<RoleBase>& avatar) {
        // Clip and place must both fit: whoever plays "wolf_sit" away from a chair, or stands at
        // one in another clip, gives 0.
        return avatar->curClipname == "wolf_sit" ? ChairNear(avatar, 0.1f) : 0;
    }
    // A game with everybody, as the server tells somebody who comes back.
    static Shared<Protos::RoomInfo> FullTable() {
        auto info = Create<Protos::RoomInfo>();
        auto& game = info->WereWolf.Make();
        game.Status = game.Round = 1;
        // Filled in the order of the seats, so seat n is at Users[n - 1]. The user has seat 4 and
        // is therefore Users[3], which a test below relies on.
        for (unsigned seat = 1; seat <= 12; ++seat) {
            auto& user = game.Users.emplace_back();
            user.UserId = seat == 4 ? std::string(OwnId()) : "player" + ToText(seat);
            user.Sit = seat;
        }
        return info;
    }
    static void Sit(Guest& guest, int sit, bool ready = true) {
        Protos::PrepareRequest request;
        request.Sit = unsigned(sit);
        request.Ready = ready;
        guest.Send(Network::Opcode::WolfPrepareRequest, request);
    }
    void MendLink() {
        NextRoom::MendLink();
        Run(2);
    }
};

} // namespace

TEST_F(WolfSeatsTest, OneSitsDownAndGetsUp) {
    HomeController::GetInstance()->JumpToRefreshScene(Room(Camp, "WolfCamp", MSceneType::LRS12));
    AwaitNode("UILRSMatching");
    LRSController::GetInstance()->CancelMatch();
    // Gives a jump that wasn't really cancelled time to show; checked at once, the hub would still
    // be there in either case.
    Run(3);
    EXPECT_TRUE(Node::FindInWorld("UIMain"));
    EXPECT_FALSE(RoomSync::GetInstance()->GetRoomData()) << "the user is still in the hub";

    ComeToTheFire();
    SitDown(3);
    EXPECT_EQ(ChairOf(OwnPlayer()), 3);
    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    Sit(*mia, 5); // long before the user sees her
    mia->Enter(Camp);
    Await([] { return Seats()->GetRoleCount() == 2; });
    Await([&] { return bool(AiController::GetInstance()->GetAi(mia->id)); });
    Run(0.5);
    EXPECT_EQ(ChairOf(AiController::GetInstance()->GetAi(mia->id)), 5);

    // Pushes the stick and lets it go, which brings up the question, and says yes by calling
    // OnSure directly. The two seconds cover the request, its answer and the way off the chair.
    auto getUp = [] {
        Watcher::Dispatch(MessageTypes::movehandle, 0.f, 1.f);
        Watcher::Dispatch(MessageTypes::movehandle, 0.f, 0.f);
        Node::FindInWorld("hintbillboard")->Get<HintBillboard>()->OnSure();
        Run(2);
    };
    // Just one request is refused: after the first round selfUser is still set, and the second
    // round, asked in the same way, empties it.
    server->Make("rooms/WolfPrepareRequest", "refuse=1&times=1");
    for (bool isRefused : {true, false}) { // after a refusal they may ask once more
        getUp();
        EXPECT_EQ(bool(Seats()->selfUser), isRefused);
    }
    SitDown(7); // tapped while they still stand at the other chair
    getUp();
    EXPECT_EQ(ChairOf(OwnPlayer()), 0);
    ExpectUsual("up again");
}

// Somebody has got up after a game, and can't walk away from that seat in the next one.
TEST_F(WolfSeatsTest, WhoOnlyWatchesHidesNobodysFace) {
    ComeToTheFire();
    const auto chair = Chairs()->GetChairById(1)->SitPos;
    // The avatar stands 0.8 before chair 1, well under the 1.5 demanded below, so the test passes
    // only if GameStart moves it, and not to the front of another chair.
    PlayerController::GetInstance()->SetRolePosition(chair->Position() + chair->Forward() * 0.8f);
    Chairs()->GameStart();
    for (int sit = 1; sit <= 12; ++sit)
        EXPECT_GT(Vector3::Distance(OwnPlayer()->ThisNode().Position(),
                                    Chairs()->GetChairById(sit)->SitPos->Position()),
                  1.5f)
            << sit;
}

TEST_F(WolfSeatsTest, WhoseAnswerIsLostSitsWhereTheOthersSeeThem) {
    ComeToTheFire();
    // One answer is lost for sitting down and one for getting up. The data has to follow what was
    // asked, and the avatar the data: chair 3 first, then none.
    for (bool sits : {true, false}) {
        server->Make("rooms/WolfPrepareRequest", "lose=1&times=1");
        LRSSync::Instance()->PrepareRequest(3, sits);
        Await([=] { return bool(Seats()->selfUser) == sits; });
        Run(0.5);
        EXPECT_EQ(ChairOf(OwnPlayer()), sits ? 3 : 0);
    }
    ExpectUsual("up again");

    server->Make("rooms/WolfPrepareRequest", "lose=1&times=1");
    LRSSync::Instance()->PrepareRequest(3, true);
    // Here the seat isn't awaited: the game begins while the answer may still be missing, and the
    // user must end up on chair 3 all the same.
    Run(0.5);
    Protos::WEventPush full;
    full.E.Make().Topic = unsigned(eLRSEvent::EventFull);
    LRSEventCtr::Instance()->EventPush(full);
    auto title = Node::FindInWorld("UILRS")->Find("titleBar/Words/title");
    EXPECT_EQ(title->Get<engine::Label>()->Text(), "The game begins");
    Run(2);
    EXPECT_EQ(ChairOf(OwnPlayer()), 3);
}

TEST_F(WolfSeatsTest, ARobotThatStandsSitsDownBeforeANewOneWhichKeepsNobodyWaiting) {
    server->Make("games", "break=1"); // nobody else comes to play
    ComeToTheFire();
    auto robots = RobotController::GetInstance();
    robots->AddBot();
    Await([] { return Seats()->GetRoleCount() == 1; });
    // Leaves a robot in the room without a seat, so the next AddBot has one that it can seat
    // again.
    robots->CancelReady();
    Await([] { return Seats()->GetRoleCount() == 0; });
    robots->AddBot();
    Await([] { return Seats()->GetRoleCount() == 1; });
    Run(1);
    EXPECT_FALSE(Node::FindInWorld("UGUI/UILayerSys/UILoading/ColliderMask"));
}

// The server gives the seat away as soon as the link is lost.
TEST_F(WolfSeatsTest, WhoLosesTheLinkBeforeAGameAsksForTheirSeatAgain) {
    ComeToTheFire();
    SitDown(3);
    // The attempt to get up uses up the single refusal, so the request for the seat after the
    // return goes through. The refused wish mustn't be remembered as if the user had got up.
    server->Make("rooms/WolfPrepareRequest", "refuse=1&times=1");
    LRSSync::Instance()->PrepareRequest(3, false); // they may not get up
    Run(1);
    CutLink();
    MendLink();
    Await([] { return Seats()->selfUser && ChairOf(OwnPlayer()) == 3; });
    Run(0.5);
    EXPECT_FALSE(Node::FindInWorld("UILRS")->Find("Actions/readyBtn")->IsActive());

    // Without "times" the refusal isn't limited to one request. The client has to give up the
    // seat, take down the loading cover and leave the avatar standing, so that the user can sit
    // down elsewhere.
    server->Make("rooms/WolfPrepareRequest", "refuse=1");
    CutLink();
    Run(1); // the next link breaks just after the login, too
    MendLink();
    Await([] { return !Seats()->selfUser && !LRSSync::Instance()->ishowloading(); });
    server->Make("rooms/WolfPrepareRequest", "");
    EXPECT_FALSE(Chairs()->GetChairById(3)->ishavebody());
    EXPECT_EQ(OwnPlayer()->curClipname, "idle");
    SitDown(5);
    EXPECT_EQ(ChairOf(OwnPlayer()), 5);

    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    mia->Enter(Camp);
    Await([&] { return bool(AiController::GetInstance()->GetAi(mia->id)); });
    // The dialog can be in the world and yet invisible, so its alpha counts too.
    auto isAsked = [] {
        auto dialog = Node::FindInWorld("hintbillboard");
        return dialog && engine::CanvasGroup::At(*dialog).alpha > 0;
    };
    Watcher::Dispatch(MessageTypes::movehandle, 0.f, 1.f);
    Await(isAsked); // the question whether they want to get up
    CutLink();
    // Mia takes the seat while the user is cut off. After the return the open question is about a
    // chair that is no longer theirs, so it has to close.
    Sit(*mia, 5);
    MendLink();
    Await([&] { return Seats()->SeatOf(mia->id) == 5; });
    Run(0.5);
    EXPECT_FALSE(isAsked()) << "about a seat that is another's";
    EXPECT_EQ(ChairOf(AiController::GetInstance()->GetAi(mia->id)), 5);
    EXPECT_EQ(ChairOf(OwnPlayer()), 0);
}

TEST_F(WolfSeatsTest, OneComesBackToTheStepThatTheGameIsAt) {
    ComeToTheFire();
    using enum eLRSEvent;
    auto info = FullTable();
    auto& game = *info->WereWolf;
    // Refers into the list of users and holds only while that list isn't rebuilt. The reset to an
    // empty game further down ends that, and own isn't used after it.
    auto& own = game.Users[3];
    auto happens = [&](eLRSEvent topic) {
        auto& event = game.Events.emplace_back();
        event.Topic = unsigned(topic);
        event.Round = 1;
        // The length of the list gives 1, 2, 3 and so on, so the events have distinct times in
        // their order.
        event.CreateTime = std::int64_t(game.Events.size());
    };
    auto comeBack = [&] {
        LRSSync::Instance()->ComeIn(info);
        Run(0.3);
    };
    auto isAsleep = [] { return bool(Node::FindInWorld("zhenyannode")); };
    auto stick = [] { return bool(Node::FindBehaviour<MoveHandle>()); };

    auto showsCard = [] { return bool(Node::FindInWorld("Know")); };
    happens(EventStart);
    own.Identity = unsigned(eLRSIdentity::Wolf);
    comeBack();
    EXPECT_TRUE(showsCard()) << "the cards were dealt without them";
    happens(EventNight);
    happens(EventWolfStart);
    comeBack();
    EXPECT_FALSE(showsCard());
    EXPECT_EQ(ChairOf(OwnPlayer()), 4);
    EXPECT_FALSE(stick());
    EXPECT_FALSE(isAsleep());
    // Nothing but the card changes in the snapshot: at the same step a wolf is awake and a
    // civilian asleep.
    own.Identity = unsigned(eLRSIdentity::Civilian_pinmin);
    comeBack();
    EXPECT_TRUE(isAsleep());

    happens(EventWolfDone);
    happens(EventGodStart);
    happens(EventGodDone);
    happens(EventDayLight);
    happens(EventPoliceApplyStart);
    // The user has died in the night. The avatar stays behind lying down while they move as a
    // ghost, so the stick is back although the game goes on.
    own.Status = 1;
    own.Killed = unsigned(LRSKilled::ByWolves);
    comeBack();
    EXPECT_FALSE(isAsleep());
    EXPECT_EQ(OwnPlayer()->curClipname, "wolf_lie");
    EXPECT_TRUE(stick()) << "for the ghost";
    auto ghost = Node::FindBehaviour<LRSGhost>();
    ASSERT_TRUE(ghost);
    // Moves the ghost so that the next return shows whether it is kept: it must be the same
    // object, and within 1 of this place.
    ghost->ThisNode().SetPosition({6, 0, 6});
    comeBack();
    EXPECT_EQ(Node::FindBehaviour<LRSGhost>(), ghost);
    EXPECT_LT((ghost->ThisNode().Position() - Vector3(6, 0, 6)).Length(), 1) << "it goes on";
    EXPECT_EQ(OwnPlayer()->curClipname, "wolf_lie");

    for (unsigned sheriff : {2, 7}) { // somebody else has the badge by now
        for (auto& user : game.Users)
            if (user.Sit != own.Sit)
                user.Identity = user.Sit == sheriff ? unsigned(eLRSIdentity::Police) : 0;
        comeBack();
        // Collects the seats whose badge is on. In the second round this must be "7 "; a badge
        // left over from the first would make it "2 7 ".
        std::string badges;
        for (int sit = 1; sit <= 12; ++sit)
            if (Node::FindInWorld("Seat" + ToText(sit))->FindDeep("jingzhangtip")->IsSwitchedOn())
                badges += ToText(sit) + " ";
        EXPECT_EQ(badges, ToText(sheriff) + " ");
    }

    game = {}; // that game is over, and people gather
    // Three people sit and no game is on, so the return has to remove the ghost, forget the old
    // steps and put the user back on chair 4.
    for (unsigned seat : {4, 5, 9}) {
        game.Users.emplace_back().UserId =
            seat == 4 ? std::string(OwnId()) : "player" + ToText(seat);
        game.Users.back().Sit = seat;
    }
    comeBack();
    EXPECT_FALSE(Node::FindBehaviour<LRSGhost>());
    EXPECT_FALSE(LRSEventCtr::Instance()->HasBegun());
    EXPECT_EQ(Seats()->SeatsTaken(), "3/12");
    EXPECT_EQ(ChairOf(OwnPlayer()), 4);
    game.Users.erase(game.Users.begin(), game.Users.begin() + 2); // they left, and so did the user
    comeBack();
    EXPECT_EQ(Seats()->SeatsTaken(), "1/12");
    EXPECT_FALSE(Chairs()->GetChairById(5)->ishavebody());
    // Now "next" and "player9" both have seat 9, which counts once. Clearing "next" mustn't free
    // the chair: its collider stays off because of "player9".
    Seats()->SetData("next", 9); // told before one hears that the other got up
    EXPECT_EQ(Seats()->SeatsTaken(), "1/12");
    Seats()->ClearData("next");
    EXPECT_FALSE(Chairs()->GetChairById(9)->Get<engine::Collider>()->IsEnabled())
        << "the other still sits there";
    ExpectUsual("before the next game");

    // The client learns of a running game and then gets a snapshot without one. It hasn't seen the
    // end, so it has to tell the user.
    game.Status = 1;
    happens(EventStart);
    comeBack();
    game = {}; // that game has ended without them
    comeBack();
    EXPECT_EQ(Node::FindInWorld("UniversalHnit")->GetBelow<engine::Label>()->Text(),
              "The game is over");
}

TEST_F(WolfSeatsTest, WhoMissedTheDawnLooksFromTheirSeat) {
    ComeToTheFire();
    auto info = FullTable();
    for (auto topic : {eLRSEvent::EventNight, eLRSEvent::EventDayLight})
        info->WereWolf->Events.emplace_back().Topic = unsigned(topic);
    // Measured to a point one unit above the avatar's place. Under 1.1 the camera is at the seat,
    // over 2 it looks from outside.
    auto distance = [] { // how far the camera is away
        const Vector3 head = OwnPlayer()->ThisNode().Position() + Vector3::Up;
        return (CameraController::GetInstance()->GetCamera()->ThisNode().Position() - head)
            .Length();
    };
    auto comeBack = [&] {
        LRSSync::Instance()->ComeIn(info);
        Run(0.5);
    };
    comeBack();
    EXPECT_LT(distance(), 1.1f);
    // Changes the view and comes back with the same snapshot. If each return set the camera anew,
    // the distance would be under 1.1 again.
    LRS3DEffectCtr::Instance()->ThirdCameraSelf(); // as they talk
    comeBack();
    EXPECT_GT(distance(), 2) << "nothing has changed meanwhile";
}

TEST_F(WolfSeatsTest, OneComesBackToAVoteOnlyWithoutAVoteThatCounts) {
    ComeToTheFire();
    server->Make("games", "break=1");
    auto info = FullTable();
    auto& vote = info->WereWolf->Vote.Make();
    vote.Topic = eLRSVote::VOTE_EXILE;
    vote.T = 20;
    vote.Targets = {"player2", "player3"};
    auto choice = PlayerChoice::Instance();
    auto isAsked = [&] {
        LRSSync::Instance()->ComeIn(info);
        return choice->IsOn();
    };
    // Without an answer the choice may not have reached the server, so the user is asked again. An
    // answer without a result counts as accepted, and nothing opens. The new VoteId keeps the
    // first round's choice out of the second.
    for (bool wasAnswered : {false, true}) {
        ++vote.VoteId;
        ASSERT_TRUE(isAsked());
        choice->Choose("player2");
        Run(0.04);
        choice->Sure();
        EXPECT_FALSE(choice->IsOn());
        Protos::VoteResponse answer;
        answer.VoteId = vote.VoteId;
        if (wasAnswered)
            LRSVoteCtr::Instance()->VoteResponse(answer);
        EXPECT_EQ(isAsked(), !wasAnswered);
    }
}

TEST_F(WolfSeatsTest, AGameGoesOnForWhoComesBack) {
    server->Make("games", "rate=4");
    ComeToTheFire();
    SitDown(3);
    // Random stands for a card not dealt yet. The wait reads selfUser unchecked, so it has to come
    // after SitDown, which returns only with the seat taken.
    Await([] { return Seats()->selfUser->identity != eLRSIdentity::Random; });
    server->Make("games", "break=1"); // the game waits here, however long the rest takes
    auto card = Seats()->selfUser->identity;
    // A failed ASSERT leaves just this lambda, before selfUser is read, and the test goes on. Both
    // returns are compared with the card from before the first break.
    auto expectSeat = [=] {
        ASSERT_TRUE(Seats()->selfUser);
        EXPECT_EQ(Seats()->selfUser->sit, 3);
        EXPECT_EQ(Seats()->selfUser->identity, card);
        EXPECT_EQ(Seats()->GetRoleCount(), 12);
    };
    CutLink();
    MendLink();
    expectSeat();
    EXPECT_FALSE(PlayerController::GetInstance()->IsContorl);

    // This time the user goes to the hub without a link, which empties the table at the client.
    // Once the link is back the hub asks, and yes must bring back the same seat and card.
    CutLink();
    ReconnectController::GetInstance()->GoHome();
    AwaitNode("UIMain");
    EXPECT_FALSE(LRSController::GetInstance()->isin);
    EXPECT_EQ(Seats()->GetRoleCount(), 0);
    MendLink();
    AwaitNode("UIGameReconnectView");
    Touch::Tap(Node::FindInWorld("UIGameReconnectView")->FindDeep("surelevelBtn"));
    AwaitNode("UILRS");
    Await([] { return bool(Seats()->selfUser); });
    expectSeat();

    HomeController::GetInstance()->BackHome1( // the user leaves with a team
        [] { HomeController::GetInstance()->JumpToRefreshScene(Room("moon-garden")); });
    AwaitRoom("moon-garden");
    ExpectUsual("in the next room");
}

// The same gesture twice in one turn, by the user and by somebody else.
TEST_F(WolfSeatsTest, EachGestureOfATurnIsMade) {
    ComeToTheFire();
    SitDown(3);
    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    mia->Enter(Camp);
    Await([&] { return bool(AiController::GetInstance()->GetAi(mia->id)); });
    Sit(*mia, 5);
    Await([] { return Seats()->GetRoleCount() == 2; });
    server->Make("games", "break=1");
    const Ref<RoleBase> people[] = {OwnPlayer(), AiController::GetInstance()->GetAi(mia->id)};
    auto staging = LRS3DEffectCtr::Instance();
    for (const std::string& id : {mia->id, std::string(OwnId())})
        staging->TalkPlayAni(id, true);
    Run(4);
    SendMessage(GameCustomEvent::OPEN_PREANI_VIEW, AniFromType::lrs);
    Run(0.5);
    for (const char* which : {"first", "second"}) {
        AiController::GetInstance()->SyncPush(mia->id + ":wave");
        AniController::GetInstance()->PlayAni("wave");
        Run(1);
        // One second into the gesture the clip must be before 0.9 of its length. At the end of
        // each round the user's clip has run past 1, so a low time in the second round proves that
        // it started afresh.
        for (const auto& avatar : people) {
            // The time counts in lengths of the clip.
            EXPECT_LT(avatar->animator->Now().time, 0.9) << which;
            EXPECT_LT(std::abs(avatar->ThisNode().Position().y), 0.05f) << "on the ground";
            EXPECT_EQ(ChairNear(avatar, 0.3f), 0) << "inside it";
        }
        Run(6);
        EXPECT_GE(people[0]->animator->Now().time, 1);
    }
    auto sit = [&](float seconds) {
        for (const std::string& id : {mia->id, std::string(OwnId())})
            staging->TalkPlayAni(id, false);
        Run(seconds);
    };
    sit(0.04f); // the next gesture comes before they have sat down
    AniController::GetInstance()->PlayAni("wave");
    Run(1);
    sit(0.5f);
    EXPECT_EQ(ChairOf(people[0]), 3);
    EXPECT_EQ(ChairOf(people[1]), 5);
}

TEST_F(WolfSeatsTest, WhoWentHomeWithoutALinkLeavesByANo) {
    server->Make("games", "rate=4");
    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    mia->Enter(Camp);
    ComeToTheFire();
    SitDown(3);
    Await([] { return Seats()->selfUser->identity != eLRSIdentity::Random; });
    server->Make("games", "break=1");
    CutLink();
    server->Make("rooms/" + OwnId(), "");
    ReconnectController::GetInstance()->GoHome();
    NetworkController::GetInstance()->ConnectAnew(); // the link is there before the hub
    AwaitNode("UIMain");
    AwaitNode("UIGameReconnectView");
    Run(1);
    // Going to the hub without a link isn't leaving: the room hears the goodbye only when the user
    // declines to return. Mia came in first to be able to hear it.
    EXPECT_FALSE(mia->heard.contains("bye " + OwnId())) << mia->heard;
    Touch::Tap(Node::FindInWorld("UIGameReconnectView")->FindDeep("cancellevelBtn"));
    Await([&] { return mia->heard.contains("bye " + OwnId()); });
    EXPECT_FALSE(Node::FindInWorld("UIGameReconnectView"));
}

TEST_F(WolfSeatsTest, WhoeverComesBackTooLateIsToldSo) {
    server->Make("games", "rate=4");
    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    mia->Enter(Camp);
    ComeToTheFire();
    SitDown(3);
    Await([] { return Seats()->selfUser->identity != eLRSIdentity::Random; });
    CutLink();
    ReconnectController::GetInstance()->GoHome();
    AwaitNode("UIMain");
    MendLink();
    AwaitNode("UIGameReconnectView");
    // Lets the game run to its end while the user's question is still open. Mia, who stayed in the
    // room, gets the finish; then the game is held, so the late return finds none going on.
    server->Make("games", "rate=300");
    Await([&] {
        return std::ranges::count(mia->played, int(Network::Opcode::WolfGameFinishPush),
                                  &Network::MessageInfo::Opcode) > 0;
    });
    server->Make("games", "break=1");
    Touch::Tap(Node::FindInWorld("UIGameReconnectView")->FindDeep("surelevelBtn"));
    Await([] { return Words::OfToast() == "The game is over"; });
    EXPECT_TRUE(Node::FindInWorld("UILRS"));
}

TEST_F(WolfSeatsTest, FollowingTurnsIntoItsOpposite) {
    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    auto follow = [&] {
        Shared<MainAccountData::User_Info> now;
        LRSController::GetInstance()->GetFriendFollow(mia->id, [&](const auto& who) { now = who; });
        Await([&] { return bool(now); });
        return std::pair(now->follow, now->fans_num);
    };
    // This number of fans already includes the user, so unfollowing gives one less and following
    // again the same number.
    auto [first, fans] = follow(); // the client knew nothing of her
    EXPECT_EQ(first, 1);
    EXPECT_EQ(follow(), std::pair(0, fans - 1));
    EXPECT_EQ(follow(), std::pair(1, fans));
}

TEST(LRSDataCtrTest, KnowsCardsByTheirBits) {
    auto people = Create<LRSDataCtr>();
    auto user = people->SetData("2", 7);
    EXPECT_EQ(people->SetData("2", 9), user) << "they keep their seat";
    EXPECT_EQ(user->sit, 7);
    using enum eLRSIdentity;
    // The rows run in order on one user. 64 is the sheriff's bit and the rest is the card: 65 is
    // 64 + 1, a wolf with the badge. Without a card in it, a value changes the badge alone and
    // keeps the card known so far, so the last 0 still gives the witch.
    const struct {
        unsigned bits;
        eLRSIdentity identity;
        bool ispolice;
    } rows[] = {{0, Random, false}, {64, Random, true},     {65, Wolf, true},
                {64, Wolf, true},   {6, Witch_nvwu, false}, {0, Witch_nvwu, false}};
    for (const auto& [bits, identity, ispolice] : rows) {
        people->SetIdentity("2", bits);
        EXPECT_EQ(user->identity, identity) << bits;
        EXPECT_EQ(user->ispolice, ispolice) << bits;
    }
    // An empty id means the user, who has no seat at this table, so nobody is returned.
    EXPECT_FALSE(people->SetIdentity("", 1)) << "the user only watches";
}
