// Hide-and-seek with its page, at a game server that says what the test wants.
#include "chat/heads/VoiceUISet.h"
#include "chat/panel/CommonChatPushList.h"
#include "config/AppSettings.h"
#include "core/module/HEventMain.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "games/framework/robots/GameRobotServiceMain.h"
#include "games/framework/robots/MoxGameRobotService.h"
#include "games/hiding/DMMGameMain.h"
#include "games/hiding/DMMGameModel.h"
#include "games/hiding/DMMPlayer.h"
#include "games/module/MoxGameStateManager.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "player/playing/GamePlayerManager.h"
#include "proto/clients.pb.h"
#include "proto/records/RoomData.h"
#include "proto/room.pb.h"
#include "proto/sync.pb.h"
#include "proto/userinfo.pb.h"
#include "room/RoomSync.h"
#include "tests/Await.h"
#include "tests/TemplateText.h"
#include "tests/components/Downloaded.h"
#include "tests/net/NetworkTest.h"
#include "tests/player/OwnAvatar.h"
#include "ui/stack/HiddenPages.h"
#include "ui/stack/RoomButtons.h"

using Mox_HL::GameState, Network::Opcode;

namespace {

// The test plays the server: Send pushes a message to the client, Asked reads what the client has
// sent. After the constructor there is a room with three seats in which uid2 and uid3 are ready
// and the user has asked but got no answer. GetReady gives that answer, and Play leads on through
// the count, the card and both starts.
class HidingTest : public NetworkTest {
protected:
    HidingTest() {
        AllowErrors("resolve host"); // nobody has the clips, the bat or the heads
        AllowErrors("missing URL");
        AllowErrors("cliperror");
        DestroyNow(NetNotices::GetInstance()); // it would ask the user about the lost link
        engine::Window::SetSize(2400, 1080);
        for (const char* root : {"UGUIRoot", "UILayerPop", "UILayerSys"})
            At(std::string("UGUI/") + root)->Add<engine::CanvasScaler>();
        auto controllers = brask::uikit::Emvc::Inst()->ControllerMgr();
        controllers->RegistAndInit(EnumUIController::AniController, "AniController");
        controllers->RegistAndInit(EnumUIController::DMMGameController, "DMMGameController");
        Connect();
        CameraController::GetInstance()->Init();
        // The box is 1 high with its middle at -0.5, so its top lies at height 0, where the tests
        // put the avatars.
        auto floor = Create<Node>("Floor");
        floor->SetPosition({0, -0.5f, 0});
        floor->Add<engine::BoxCollider>()->SetSize({80, 1, 80});
        PlayerController::GetInstance()->SetRole(MakePlayer());
        auto room = Create<RoomData>();
        room->room_id = room->scene_id = "house";
        room->room_type = int(MSceneType::DMM);
        DMMGameMain::InitEntity(room, {});
        Run(0.1);

        Protos::RoomJoinResponse response;
        response.RoomInfo.Make().RoomId = "house#1";
        response.RoomInfo->RoomType = std::uint32_t(MSceneType::DMM);
        auto& game = response.RoomInfo->DMM.Make();
        // Three seats: the user, uid2 and uid3. The times are in milliseconds, so the count takes
        // 5.5 s and the hiders get 20 s.
        game.Setting.Make().Player = 3;
        game.Setting->WaitAfterFull = 5500;
        game.Setting->DurationDefenderHide = 20000;
        game.Users.emplace_back().UserId = self; // the user has this seat from the time before
        game.Users.emplace_back().UserId = "uid2";
        Send(Opcode::RoomJoinResponse, response);
        // Sleeping gives the connection real time, Run gives the client game time; the request
        // needs both. It gives up after 500 rounds, 2.5 s of the one and 10 s of the other, and
        // then the tests that look for the request fail.
        for (int i = 0; i < 500 && Asked(Opcode::DMMPrepareRequest).empty(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
            Run(0.02);
        }
        for (const char* id : {"uid2", "uid3"})
            Come(id);
    }

    // Runs a little afterwards, so callers can check the effect on the next line. Those 0.1 s
    // count in the tests that measure time.
    void Send(Opcode id, const Protos::Message& message) {
        server->SendAll({id, message});
        Run(0.1);
    }
    // Joins without getting ready. The avatar may take a while to be made, so this waits up to 5 s
    // for it and returns without one if it doesn't come.
    void WalkIn(const std::string& id) {
        Protos::RoomJoinPush push;
        push.UserInfo.Make().UserInfo.Make().UserId = id;
        Send(Opcode::RoomJoinPush, push);
        for (int i = 0; i < 50 && !Other(id); ++i)
            Run(0.1);
    }
    // The avatar first, then the word that they are ready. WhoseAvatarComesLateIsNotGivenAway
    // tries the other order.
    void Come(const std::string& id) {
        WalkIn(id);
        Protos::DMMPreparePush ready;
        ready.UserId = id;
        ready.Ready = true;
        Send(Opcode::DMMPreparePush, ready);
    }
    // The server's consent: a seat and no Result. Refusals in these tests carry Code 7.
    void GetReady() {
        Protos::DMMPrepareResponse response;
        response.Sit = 1;
        Send(Opcode::DMMPrepareResponse, response);
    }
    // Until this side may begin.
    void Play(DMMGame::Identity identity, const std::vector<std::string>& mates = {}) {
        GetReady();
        Send(Opcode::DMMFullPush, Protos::DMMFullPush());
        // Longer than the 5.5 s of the count, so the card comes after the count has ended by
        // itself.
        Run(7);
        Protos::DMMGameStartPush start;
        start.Identity = identity;
        // Those who seek together with the user. Only a seeker's game makes use of them in these
        // tests.
        start.Teamates = mates;
        Send(Opcode::DMMGameStartPush, start);
        Run(1.2);
        ReadCard(identity);
        Send(Opcode::DMMDefenderStartPush, Protos::DMMDefenderStartPush());
        // The first start is for the hiders alone. A seeker stays in Start until the second one.
        EXPECT_EQ(State(), identity == DMMGame::Hider ? GameState::Playing : GameState::Start);
        Send(Opcode::DMMAttackerStartPush, Protos::DMMAttackerStartPush());
        EXPECT_EQ(State(), GameState::Playing);
        EXPECT_FALSE(Shows("identityCard"));
    }
    // A hider taps the card away. A seeker's has no button and must go by itself, which Play
    // checks at its end.
    static void ReadCard(DMMGame::Identity identity) {
        auto ok = At("identityCard")->Find("Card/Ok");
        EXPECT_EQ(ok->IsActive(), identity == DMMGame::Hider) << "seekers would watch the others";
        if (ok->IsActive())
            Tap(ok);
    }
    // In the order of their arrival, since the beginning or since the test last cleared
    // server->received.
    std::vector<std::string> Asked(Opcode id) const { // the bodies of these messages
        std::vector<std::string> asked;
        for (const auto& info : server->received)
            if (info.Opcode == int(id))
                asked.push_back(info.Message);
        return asked;
    }
    static GameState State() { return DMMGameMain::Instance()->GetStateManager()->StateAskedFor(); }
    static Ref<Ai> Other(const std::string& id) { return AiController::GetInstance()->GetAi(id); }
    static bool Shows(const char* part) { return bool(Node::FindInWorld(part)); }
};

} // namespace

TEST_F(HidingTest, GetsReadyWhateverTheListSays) {
    // The list of the join already has the user in it, and still one request must have gone out: a
    // seat from before says nothing about being ready now.
    auto asked = Asked(Opcode::DMMPrepareRequest);
    ASSERT_EQ(asked.size(), 1u);
    EXPECT_TRUE(Protos::DMMPrepareRequest::Parse(asked[0])->Ready);
    GetReady();
    // The same answer twice. Whoever counted answers instead of people would show 4/3 below.
    GetReady();
    Send(Opcode::DMMAttackerStartPush, Protos::DMMAttackerStartPush()); // the user has no card yet
    EXPECT_EQ(State(), GameState::Ready);
    EXPECT_TRUE(TextAt("toptip").ends_with("3/3")) << TextAt("toptip");

    // The button goes at once, and the tip shows the 5.5 s as 00:05.
    Send(Opcode::DMMFullPush, Protos::DMMFullPush());
    EXPECT_FALSE(Shows("readybtn"));
    EXPECT_TRUE(TextAt("toptip").ends_with("00:05")) << TextAt("toptip");
    // With the 0.1 s of Send, 3.1 s have passed and 2.4 are left. By now the large count has taken
    // the place of the tip.
    Run(3);
    EXPECT_FALSE(Shows("toptip"));
    EXPECT_EQ(TextAt("counttimepan"), "2");
    // 6.1 s are more than the 5.5 of the count, so it must have ended without a word from the
    // server.
    Run(3);
    EXPECT_FALSE(Shows("counttimepan"));
}

// For instance somebody's page. The game goes on meanwhile.
TEST_F(HidingTest, APageOverItLeavesItAsItWas) {
    GetReady();
    HiddenPages another;
    another.Hide();
    EXPECT_FALSE(Shows("readybtn"));
    another.Show();
    EXPECT_TRUE(Shows("readybtn") && Shows("toptip"));
    // From here on the page is away while the game begins, so its parts change without being seen.
    another.Hide();
    Protos::DMMGameStartPush start;
    start.Identity = DMMGame::Hider;
    Send(Opcode::DMMFullPush, Protos::DMMFullPush());
    Send(Opcode::DMMGameStartPush, start);
    // Somebody strikes, which is told meanwhile.
    Watcher::Dispatch("AddDMMRadio", std::string("biubiubiu"), 1.f);
    Run(1.2);
    another.Show();
    EXPECT_TRUE(Shows("identityCard")) << "they never learn what they are";
    // The button was there when the page was hidden. Bringing back the old picture instead of the
    // present one would show it again.
    EXPECT_FALSE(Shows("readybtn"));
}

TEST_F(HidingTest, WhoSleepsAsItBeginsCountsWithTheOthers) {
    GetReady();
    // 4.5 of the 5.5 s pass in the sleep and 0.1 after it, so 0.9 are left. A count that started
    // on waking would still have more than 5 s to go.
    SleepThrough({Opcode::DMMFullPush, Protos::DMMFullPush()}, 0, 4.5);
    Run(0.1);
    EXPECT_EQ(TextAt("counttimepan"), "1");
}

TEST_F(HidingTest, TheCountEndsWhenTheServerIsAheadOfIt) {
    GetReady();
    Send(Opcode::DMMFullPush, Protos::DMMFullPush());
    // About 2.4 s of the count are left when the card and the start come, so its own end can't be
    // what removes it.
    Run(3);
    EXPECT_TRUE(Shows("counttimepan"));
    Protos::DMMGameStartPush start;
    start.Identity = DMMGame::Hider;
    Send(Opcode::DMMGameStartPush, start);
    Send(Opcode::DMMDefenderStartPush, Protos::DMMDefenderStartPush());
    EXPECT_EQ(State(), GameState::Playing);
    EXPECT_FALSE(Shows("counttimepan")) << "it would stand there for good";
}

// The server may answer "you sit there already" to the second question, or begin before it.
TEST_F(HidingTest, WhoseSeatIsKnownOnlyToTheServerPlays) {
    // The constructor saw the first request. It got no answer, and within these 3.2 s the client
    // must ask a second time.
    Run(3.2);
    EXPECT_EQ(Asked(Opcode::DMMPrepareRequest).size(), 2u);
    Protos::DMMPrepareResponse refusal;
    refusal.Result.Make().Code = 7;
    // A refusal that names a seat all the same: the server already counts the user in.
    refusal.Sit = 1;
    Send(Opcode::DMMPrepareResponse, refusal);
    EXPECT_EQ(State(), GameState::Ready);

    DMMGameMain::Instance()->PlayerReady(false);
    Send(Opcode::DMMPrepareResponse, refusal); // the game begins
    // This question stays without an answer. The beginning of the game has to take the user along
    // nevertheless.
    DMMGameMain::Instance()->PlayerReady(true);
    Send(Opcode::DMMFullPush, Protos::DMMFullPush());
    EXPECT_EQ(State(), GameState::Start);
    EXPECT_TRUE(DMMGameMain::Instance()->mplayer());
    Run(3.2);
    // Two from before and one for each call of PlayerReady make 4. After the game has begun the
    // open question must not be repeated.
    EXPECT_EQ(Asked(Opcode::DMMPrepareRequest).size(), 4u);
}

TEST_F(HidingTest, WhoStillReadsTheResultIsLeftAloneByTheNextGame) {
    Play(DMMGame::Hider);
    Protos::DMMGameFinishPush finish;
    for (const char* id : {self, "uid2"})
        finish.Users.emplace_back().UserId = id;
    Send(Opcode::DMMGameFinishPush, finish);
    // The user is in Over and hasn't asked for another game, so this beginning isn't theirs: it
    // may neither change the state nor take away the control of the avatar.
    Send(Opcode::DMMFullPush, Protos::DMMFullPush()); // the others play again
    EXPECT_EQ(State(), GameState::Over);
    EXPECT_TRUE(PlayerController::GetInstance()->IsContorl);
}

TEST_F(HidingTest, WhoseAvatarComesLateIsNotGivenAway) {
    // The thing they turn into has to be loadable, or nothing could be put in the place of the
    // avatar.
    HaveDownloaded("pot_01", "templates/Model/pot_01.yaml");
    Protos::DMMPreparePush ready;
    ready.UserId = "late";
    ready.Ready = true;
    // Somebody gets ready of whom there is no avatar yet. The game has to remember them by their
    // id.
    Send(Opcode::DMMPreparePush, ready);
    Play(DMMGame::Seeker);
    Protos::ShapeShiftSync lamp;
    lamp.Userid = ready.UserId;
    lamp.Propid = "0";
    lamp.Args = "1";
    auto user = Create<Protos::RoomUserInfo>();
    user->UserInfo.Make().UserId = ready.UserId;
    // The shape comes along with the user's state, under the same key with which it is told during
    // the game, and not as a message of its own.
    user->UserState.Make().Values["PushShapeShift"] = lamp.Serialize();
    AiController::GetInstance()->CreateRoomUser(user, true, Create<Protos::RoomInfo>());
    Run(3);
    // The lines below use the avatar, so the test has to stop here if there is none.
    ASSERT_TRUE(Other("late"));
    EXPECT_TRUE(Other("late")->gethide()) << "they would stand in their lamp";
    auto person = Create<CommonChatPushList>();
    person->userid = ready.UserId;
    VoiceUISet::LoadVocie(person);
    // The entry for the voice may exist, but nothing of it may be drawn in the layer, where it
    // would stand over the hidden person.
    EXPECT_TRUE(VoiceUISet::Has("late"));
    EXPECT_TRUE(VoiceUISet::Layer()->GetAllBelow<VoiceUISet>().empty()) << "the name shows";
}

TEST_F(HidingTest, StrikesWhoIsNearestAndStillHidden) {
    Play(DMMGame::Seeker);
    EXPECT_TRUE(Shows("attackbtn"));
    EXPECT_FALSE(Shows("shapeshiftbtn"));
    // A place as seen by the seeker, who stands at the origin and looks along z: around(0, 1.2f)
    // is (0, 0, 1.2), and the yaw turns it to the side.
    auto around = [](float yaw, float far) {
        return Quaternion::FromAngles({0, yaw, 0}) * Vector3{0, 0, far};
    };
    // The rows try distance, angle and order. Somebody 1.2 away and 30 degrees to the side is
    // still struck, and somebody 0.4 away is struck even from behind, before the one who stands
    // 1.2 ahead.
    const struct {
        Vector3 second, third;
        const char* struck;
    } cases[] = {
        {around(0, 1.6f), around(40, 1.2f), ""},
        {around(0, 1.6f), around(-30, 1.2f), "uid3"},
        {around(180, 0.4f), around(0, 1.2f), "uid2"},
        {around(0, 1), around(0, 1), "uid2"}, // two at the same place: the one who got ready first
    };
    // Puts the user back at the origin before each strike, since the rows are meant from there. A
    // strike that hits nobody must be sent too: at(0) throws if there is no request.
    auto struck = [&] {
        server->received.clear();
        PlayerController::GetInstance()->SetRolePosition(Vector3());
        PlayerController::GetInstance()->SetRoleEuler({});
        DMMGameMain::Instance()->PlayerAttack();
        Run(0.1);
        auto request = Protos::DMMAtkRequest::Parse(Asked(Opcode::DMMAtkRequest).at(0));
        // The request says it twice, as a flag and as a name, and the two must agree.
        EXPECT_EQ(request->Hit, !request->Defender.empty());
        return request->Defender;
    };
    for (const auto& one : cases) {
        Other("uid2")->ThisNode().SetPosition(one.second);
        Other("uid3")->ThisNode().SetPosition(one.third);
        EXPECT_EQ(struck(), one.struck) << one.second.z << " " << one.third.z;
    }
    // Several strikes have been sent by now, and the count still says 2. It goes down with the
    // server's answer and not with the request.
    EXPECT_TRUE(TextAt("toptip").ends_with(": 2")) << TextAt("toptip");
    Protos::DMMAtkResponse response;
    response.Defender = "uid2";
    response.Hit = true;
    Send(Opcode::DMMAtkResponse, response);
    EXPECT_TRUE(TextAt("toptip").ends_with(": 1")) << TextAt("toptip");
    // uid2 is now the nearer one, 0.6 against 1.2, but already found, so the strike has to pass
    // them over.
    Other("uid2")->ThisNode().SetPosition(around(0, 0.6f));
    Other("uid3")->ThisNode().SetPosition(around(0, 1.2f));
    EXPECT_EQ(struck(), "uid3") << "who was found stands before them";
}

TEST_F(HidingTest, WhoLetsGoStands) {
    Play(DMMGame::Seeker);
    auto there = [] { return OwnPlayer()->ThisNode().Position(); };
    const Vector3 start = there();
    Watcher::Dispatch(MessageTypes::movehandle, 0.f, 1.f);
    Run(0.5);
    Watcher::Dispatch(MessageTypes::movehandle, 0.f, 0.f);
    // Some time to come to a stop. What is measured afterwards is whether the avatar still drifts.
    Run(0.3);
    const Vector3 stood = there();
    Run(1);
    // Shows that the avatar has run at all. Otherwise standing still would prove nothing.
    EXPECT_GT((stood - start).Length(), 0.2f);
    EXPECT_LT((there() - stood).Length(), 0.1f);
}

TEST_F(HidingTest, AThumbThatWaitsOnTheStickCounts) {
    auto stick = BuildText("{joystick: card, MoveHandle: }", At("UGUI/UILayerSys"));
    Run(0.02);
    const Vector2 thumb = engine::Canvas::ToPixel(*stick, {});
    // The thumb goes down before the game lets the user move, and it stays where it is afterwards.
    // So no new movement of the stick comes once the game has started, and the avatar must run by
    // the one that was there.
    engine::Touch::Down(thumb, 2);
    engine::Touch::Move(thumb + Vector2(0, 60), 2);
    Play(DMMGame::Seeker);
    const Vector3 start = OwnPlayer()->ThisNode().Position();
    Run(1);
    EXPECT_GT((OwnPlayer()->ThisNode().Position() - start).Length(), 0.5f);
    // Lifts the finger, which would otherwise stay on the screen after the test.
    engine::Touch::Up(2);
}

// The other thumb may be on the stick. Who sets out after the strike has begun ends it.
TEST_F(HidingTest, StrikesOnTheWay) {
    Play(DMMGame::Seeker);
    auto stick = [](float y) { Watcher::Dispatch(MessageTypes::movehandle, 0.f, y); };
    // Two taps in a row, to see that the second doesn't add a strike to the one that is under way.
    // The old requests are dropped first so that the counts below are those of these taps.
    auto strikes = [&] {
        server->received.clear();
        for (int taps = 0; taps < 2; ++taps)
            Mox_HL::HEventMain::EventTrigger(Mox_HL::EventType::DMMAttack);
    };
    auto there = [] { return OwnPlayer()->ThisNode().Position(); };
    stick(1);
    Run(0.5);
    strikes();
    // A small change of a stick that was already pushed. It isn't setting out and must not end the
    // strike.
    stick(0.98f); // it trembles
    Run(1.2);     // the clip's whole length
    EXPECT_EQ(Asked(Opcode::DMMAtkRequest).size(), 1u);
    Vector3 struck = there();
    // The stick sends nothing new during this second. The run has to be taken up again from what
    // it said last.
    Run(1);
    EXPECT_GT((there() - struck).Length(), 0.5f) << "the stick is still held";
    stick(0);
    Run(0.5);
    strikes();
    // Here the avatar stood when the strike began, so this is setting out and ends it. That no
    // request has gone out also shows that it is sent some way into the strike and not at the tap.
    stick(1);
    Run(0.6);
    EXPECT_EQ(Asked(Opcode::DMMAtkRequest).size(), 0u);
}

// Each client turns hiders into the nearest thing, so all must know where they are.
TEST_F(HidingTest, WhoHidesWhileRunningTellsFromWhere) {
    Play(DMMGame::Hider);
    server->received.clear();
    // Nothing runs between these three lines, so no regular report of the position can get in
    // between. The change of shape itself has to tell the 3 before the user is at 9.
    PlayerController::GetInstance()->SetRolePosition({3, 0, 1});
    OwnPlayer()->PlayerShapeShift(true, "");
    PlayerController::GetInstance()->SetRolePosition({9, 0, 1});
    Run(0.3);
    // Positions are kept under the user's id and written as their x, other entries as their key.
    // So the text shows place, shape, next place.
    std::string told; // in the order in which it was told
    for (const auto& body : Asked(Opcode::SyncRequest))
        for (const auto& [key, value] : Protos::SyncRequest::Parse(body)->UserState->Values)
            told +=
                key == self ? ToText(Protos::SyncUserPosition::Parse(value)->X) + " " : key + " ";
    EXPECT_EQ(told, "3 PushShapeShift 9 ");
}

TEST_F(HidingTest, WhoIsFoundWatchesAndPlaysAgain) {
    Play(DMMGame::Hider);
    Protos::DMMHideResponse hides;
    // The server refuses first. The tap alone must change nothing; the shape comes with the
    // consent.
    hides.Result.Make().Code = 7;
    Tap("shapeshiftbtn");
    Send(Opcode::DMMHideResponse, hides);
    EXPECT_FALSE(OwnPlayer()->CurShapeShift());
    hides.Result->Code = 0;
    Send(Opcode::DMMHideResponse, hides);
    EXPECT_TRUE(OwnPlayer()->CurShapeShift());
    // Two answers were sent, but there was one tap, so there is one request.
    EXPECT_EQ(Asked(Opcode::DMMHideRequest).size(), 1u);

    Protos::DMMAtkPush strike;
    strike.Attacker = "uid2";
    strike.Defender = self;
    Send(Opcode::DMMAtkPush, strike); // a strike that has missed
    EXPECT_TRUE(OwnPlayer()->CurShapeShift());
    strike.Hit = true;
    Send(Opcode::DMMAtkPush, strike);
    // This consent was on its way when the strike hit. If it still counted, somebody who has been
    // found would turn into a thing again.
    Send(Opcode::DMMHideResponse, hides); // the answer to a tap just before
    EXPECT_FALSE(OwnPlayer()->CurShapeShift());
    EXPECT_FALSE(OwnPlayer()->gethide());
    EXPECT_FALSE(Shows("shapeshiftbtn"));
    EXPECT_TRUE(Shows("watcherview"));
    EXPECT_FALSE(RoomButtons::Shows(RoomButtons::Stick)) << "it would move nobody";

    Protos::DMMGameFinishPush finish;
    finish.Winner = DMMGame::Seeker;
    // "gone" has no avatar in the room. They must have their row in the result all the same, which
    // makes 3.
    for (const char* id : {self, "uid2", "gone"})
        finish.Users.emplace_back().UserId = id;
    finish.Users[1].Identity = DMMGame::Seeker;
    Send(Opcode::DMMGameFinishPush, finish);
    EXPECT_FALSE(Shows("watcherview"));
    EXPECT_TRUE(RoomButtons::Shows(RoomButtons::Stick));
    EXPECT_EQ(At("Players")->ChildCount(), 3);
    // Whoever was found could only watch. The end of the game must give them back their avatar.
    EXPECT_TRUE(PlayerController::GetInstance()->IsContorl);

    Protos::DMMPrepareResponse again;
    again.Result.Make().Code = 7; // the others have begun
    Tap("Again");
    Send(Opcode::DMMPrepareResponse, again);
    // The result stays open after a refusal, so that the user can tap again.
    EXPECT_TRUE(Shows("settlement"));
    again.Result->Code = 0;
    Tap("Again");
    Send(Opcode::DMMPrepareResponse, again);
    EXPECT_FALSE(Shows("settlement"));
    // The user alone: being ready holds for one game, and nobody else has said so since the last
    // one ended.
    EXPECT_TRUE(TextAt("toptip").ends_with("1/3")) << TextAt("toptip");
}

TEST_F(HidingTest, WhoStillReadsTheResultHasNoPartInTheNextGame) {
    Play(DMMGame::Hider);
    Send(Opcode::DMMGameFinishPush, Protos::DMMGameFinishPush());
    // Together with the user they fill the three seats. uid2 says nothing and so is left with the
    // old result.
    for (const char* id : {"uid3", "uid4"})
        Come(id);
    Tap("Again");
    Play(DMMGame::Hider);
    EXPECT_FALSE(Other("uid2")->ThisNode().IsActive()) << "they could be taken for a hider";
    EXPECT_TRUE(Other("uid3")->ThisNode().IsActive());
    // WalkIn waits for the avatar to exist, not to be seen, so it also works for somebody who is
    // kept hidden.
    WalkIn("uid5");
    EXPECT_FALSE(Other("uid5")->ThisNode().IsActive()) << "they came when it had begun";
    // Those who can be watched are taken from here, so it must hold the players of this game and
    // not everybody in the room.
    auto players = Mox_HL::GamePlayerManager::Instance();
    EXPECT_FALSE(players->Find("uid2")) << "whoever is found would watch them";
    EXPECT_TRUE(players->Find("uid3"));
    // The end of the game shows those again who had no part in it.
    Send(Opcode::DMMGameFinishPush, Protos::DMMGameFinishPush());
    EXPECT_TRUE(Other("uid2")->ThisNode().IsActive());
}

// If they stayed, the next game would begin without the user.
TEST_F(HidingTest, RobotsAreThereOnlyForTheUsersGame) {
    AppSettings::Set("match_robots", "on");
    auto robots = [] {
        return Mox_HL::MoxGameRobotService::GetInstance()
            ->ThisNode()
            .GetAllBelow<Mox_HL::GameRobotServiceMain>()
            .size();
    };
    Play(DMMGame::Hider);
    // Ready isn't set, so this says that uid3 gives up the seat.
    Protos::DMMPreparePush left;
    left.UserId = "uid3";
    Send(Opcode::DMMPreparePush, left);
    Run(1);
    EXPECT_EQ(robots(), 0u) << "in a game";
    Send(Opcode::DMMGameFinishPush, Protos::DMMGameFinishPush());
    // The seat is free and no game is running, but the user still has the result open and isn't
    // waiting for anybody.
    Send(Opcode::DMMPreparePush, left);
    Run(1);
    EXPECT_EQ(robots(), 0u) << "after it";
    // The user and uid2 take two of the three seats, so exactly one robot is due.
    auto waitForAnother = [&] {
        Tap("Again");
        GetReady();
        Come("uid2");
        Run(1);
        EXPECT_EQ(robots(), 1u);
    };
    waitForAnother();
    Play(DMMGame::Hider);
    Send(Opcode::DMMGameFinishPush, Protos::DMMGameFinishPush());
    EXPECT_EQ(robots(), 0u) << "they have stayed";

    waitForAnother();
    Protos::DMMPrepareResponse refused;
    refused.Result.Make().Code = 7;
    // The user loses the seat while waiting. The robot was there for them and has to go too.
    Send(Opcode::DMMPrepareResponse, refused);
    EXPECT_EQ(robots(), 0u) << "another phone's has the seat";
}

// Their phone may sleep, and tell nothing.
TEST_F(HidingTest, WhoIsFoundOrWinsIsNoThingAnyMore) {
    Play(DMMGame::Seeker);
    // Both stand there as things, and no message will tell that they have turned back. The client
    // has to do it by itself, for uid2 when they are found and for uid3 at the end.
    for (const char* id : {"uid2", "uid3"})
        Other(id)->PlayerShapeShift(true, "");
    Protos::DMMAtkResponse response;
    response.Defender = "uid2";
    response.Hit = true;
    Send(Opcode::DMMAtkResponse, response);
    EXPECT_FALSE(Other("uid2")->CurShapeShift() || Other("uid2")->gethide());
    EXPECT_TRUE(Other("uid3")->CurShapeShift());
    Send(Opcode::DMMGameFinishPush, Protos::DMMGameFinishPush());
    EXPECT_FALSE(Other("uid3")->CurShapeShift());
}

TEST_F(HidingTest, WhoStopsWaitingCountsNoMore) {
    GetReady();
    EXPECT_TRUE(TextAt("toptip").ends_with("3/3")) << TextAt("toptip");
    // The wish to stop counts from the tap on. uid2, uid3 and uid4 make 3; with the user still
    // among them it would be 4.
    Tap(At("readybtn"));
    Come("uid4"); // somebody has the seat before the answer is here
    EXPECT_TRUE(TextAt("toptip").ends_with("3/3")) << TextAt("toptip");
}

TEST_F(HidingTest, WhoLosesTheLinkBeforeAGameGetsReadyAgain) {
    GetReady();
    EXPECT_EQ(TextAt("readybtn"), "Stop waiting");
    server->received.clear();
    auto table = Create<Protos::RoomInfo>();
    // The server's list after the new link has just uid2. The user and uid3 have lost their seats,
    // and the client must ask for the user's again without a tap.
    table->DMM.Make().Users.emplace_back().UserId = "uid2";
    DMMGameMain::Instance()->RoomJoinOk(table, false);
    Run(0.1);
    EXPECT_EQ(Asked(Opcode::DMMPrepareRequest).size(), 1u);
    EXPECT_EQ(TextAt("readybtn"), "Ready") << "it may be refused";
    // uid2 alone. The user counts from the answer on, which makes it 2/3 below.
    EXPECT_TRUE(TextAt("toptip").ends_with("1/3")) << TextAt("toptip");
    GetReady();
    EXPECT_TRUE(TextAt("toptip").ends_with("2/3")) << TextAt("toptip");
}

TEST_F(HidingTest, WhoLosesTheLinkPlaysOn) {
    for (auto identity : {DMMGame::Hider, DMMGame::Seeker}) {
        Play(identity);
        auto table = Create<Protos::RoomInfo>();
        auto& users = table->DMM.Make().Users;
        for (const char* id : {self, "uid2", "uid3"})
            users.emplace_back().UserId = id;
        users[2].KilledBy = "uid2"; // found meanwhile
        server->received.clear();
        // The second and third seats of the table are uid2 and uid3. What it says about uid3 has
        // to be taken over, while the game that is running goes on as it is.
        DMMGameMain::Instance()->RoomJoinOk(table, false);
        Run(0.1);
        EXPECT_EQ(State(), GameState::Playing);
        EXPECT_TRUE(Asked(Opcode::DMMPrepareRequest).empty());
        EXPECT_TRUE(DMMGameMain::Instance()->mplayer()->statemanager);
        EXPECT_EQ(DMMGameMain::Instance()->gamemodel->useriddic["uid3"]->KilledBy, "uid2");
        // Now the table says that the user was found while the link was away, so they must go over
        // to watching.
        users[0].KilledBy = "uid2";
        DMMGameMain::Instance()->RoomJoinOk(table, false);
        Run(0.1);
        EXPECT_TRUE(Shows("watcherview"));
        Send(Opcode::DMMGameFinishPush, Protos::DMMGameFinishPush());
        // For the next round of the loop: the end of a game empties the seats, and the others have
        // to take theirs again.
        for (const char* id : {"uid2", "uid3"}) {
            Protos::DMMPreparePush ready;
            ready.UserId = id;
            ready.Ready = true;
            Send(Opcode::DMMPreparePush, ready);
        }
        Tap("Again");
    }
}

// What was told while there was no link isn't told again.
TEST_F(HidingTest, WhoLosesTheLinkInTheCountdownGoesOn) {
    // Which of the messages the user doesn't get. With both identities this makes 8 rounds, and
    // the table arrives twice in each: during the count and when the cards are out.
    enum Missed { Nothing, Count, Card, Start };
    for (auto identity : {DMMGame::Hider, DMMGame::Seeker})
        for (auto missed : {Nothing, Count, Card, Start}) {
            SCOPED_TRACE(Format("{0} {1}", int(identity), int(missed)));
            auto table = Create<Protos::RoomInfo>();
            for (const char* id : {self, "uid2", "uid3"})
                table->DMM.Make().Users.emplace_back().UserId = id;
            Protos::DMMGameStartPush card;
            card.Identity = identity;
            GetReady();
            // Without this message the table 3 s later is the first sign that the game is about to
            // begin. The 3 and 4 s together are more than the count takes.
            if (missed != Count)
                Send(Opcode::DMMFullPush, Protos::DMMFullPush());
            Run(3);
            DMMGameMain::Instance()->RoomJoinOk(table, false);
            Run(4);
            if (missed != Card)
                Send(Opcode::DMMGameStartPush, card);
            else
                table->DMM->Users[0].Identity = identity;
            DMMGameMain::Instance()->RoomJoinOk(table, false);
            EXPECT_EQ(State(), GameState::Start);
            Run(1.2);
            ReadCard(identity);
            if (missed != Start) {
                Send(Opcode::DMMDefenderStartPush, Protos::DMMDefenderStartPush());
                Send(Opcode::DMMAttackerStartPush, Protos::DMMAttackerStartPush());
            }
            // A seeker without the word to start has to wait until the 20 s of hiding are over,
            // and 22 cover that. The others need no such wait.
            Run(identity == DMMGame::Seeker && missed == Start ? 22 : 4);
            EXPECT_EQ(State(), GameState::Playing);
            EXPECT_TRUE(DMMGameMain::Instance()->mplayer()->statemanager);
            Protos::DMMGameFinishPush finish;
            finish.Users = table->DMM->Users;
            Send(Opcode::DMMGameFinishPush, finish);
            Tap("Again");
        }
}

// 5 s to the start, and 20 to hide. A phone sleeps through the word to seek, or the link breaks before them all.
TEST_F(HidingTest, WhoMissesTheStartSeeksSoon) {
    auto table = Create<Protos::RoomInfo>();
    for (const char* id : {self, "uid2", "uid3"})
        table->DMM.Make().Users.emplace_back().UserId = id;
    table->DMM->Users[0].Identity = DMMGame::Seeker;
    // The sleeping round has to come first, because the other one takes the server away for good.
    for (bool sleeps : {true, false}) {
        GetReady();
        if (sleeps) {
            Send(Opcode::DMMFullPush, Protos::DMMFullPush());
            Run(7);
            Protos::DMMGameStartPush start;
            start.Identity = DMMGame::Seeker;
            Send(Opcode::DMMGameStartPush, start);
            Run(1.2);
            // One single frame of 25 s, which is how a sleep looks to the client. With the time
            // before it, the 5.5 s and the 20 s have both passed.
            engine::RunFrame(25);
        } else {
            server.reset();
            // Also more than 25.5 s, but without a server nothing has told the client of a game,
            // so it is still in Ready.
            Run(34);
            EXPECT_EQ(State(), GameState::Ready);
        }
        DMMGameMain::Instance()->RoomJoinOk(table, false);
        // From Ready there are more steps to go than from the card, hence the 8. Both waits are
        // far shorter than the 25.5 s that a new count and a new hiding time would take.
        Run(sleeps ? 2 : 8);
        EXPECT_EQ(State(), GameState::Playing) << sleeps;
        if (!sleeps)
            continue;
        Protos::DMMGameFinishPush finish;
        finish.Users = table->DMM->Users;
        Send(Opcode::DMMGameFinishPush, finish);
        Tap("Again");
    }
}

TEST_F(HidingTest, WhatSomebodySaysStandsOverThemForAWhile) {
    // 20 times 10 letters, far too many for one line.
    std::string words;
    for (int i = 0; i < 20; ++i)
        words += "over here ";
    using Mox_HL::EventType, Mox_HL::HEventMain;
    for (const std::string& text : {std::string("psst"), words}) // the newer one stays
        HEventMain::Send(EventType::AddPlayerVoiceBar, OwnPlayer(), text, 2.f);
    // The words are shown for 2 s: after 1.8 they must still be there, and at 2.2 they must be
    // gone.
    Run(1.8);
    auto bubble = At("voiceprefab(Clone)");
    // Narrow and high means that the long text is broken into lines. It also shows that the newer
    // words have replaced the short ones.
    EXPECT_LT(bubble->Rectangle().Width(), 480);
    EXPECT_GT(bubble->Rectangle().Height(), 100);
    Run(0.4);
    EXPECT_FALSE(Shows("voiceprefab(Clone)"));
}

// For instance the others have left, and the server tells no more than that the game is over.
TEST_F(HidingTest, WhatIsStillReadAtTheEndStartsNothing) {
    for (auto identity : {DMMGame::Hider, DMMGame::Seeker}) {
        SCOPED_TRACE(identity);
        GetReady();
        Send(Opcode::DMMFullPush, Protos::DMMFullPush());
        Run(7);
        Protos::DMMGameStartPush start;
        start.Identity = identity;
        Send(Opcode::DMMGameStartPush, start);
        Run(1.2);
        // The end has to arrive while the card is still open, so a missing card would make the
        // rest of the round pointless.
        ASSERT_TRUE(Shows("identityCard"));
        Send(Opcode::DMMGameFinishPush, Protos::DMMGameFinishPush());
        EXPECT_FALSE(Shows("countTimepan"));
        // The card was about to lead into the game. After the end there must be no player left
        // that it could start.
        EXPECT_FALSE(DMMGameMain::Instance()->mplayer()->statemanager);
        Tap("Again");
    }
}

// The last message carries neither users nor a winner, so the client must work out the result from
// what it has seen. The rows put the winning side first.
TEST_F(HidingTest, TheResultNeedsNoWordOfTheServer) {
    const struct {
        // mates are seekers whom the card names, found are those struck during the game. With uid2
        // found, uid3 decides who wins: as a hider never found they win it for the hiders, as a
        // seeker they leave nobody hidden.
        std::vector<std::string> mates, found;
        const char *title, *rows;
        bool misses = false; // the third one
    } cases[] = {{{}, {"uid2"}, "The hiders win!", "Never found Found Seeker "},
                 {{}, {"uid2", "uid3"}, "The seekers win!", "Seeker Found Found "},
                 {{"uid3"}, {"uid2"}, "The seekers win!", "Seeker Seeker Found "},
                 {{}, {"uid2"}, "The seekers win!", "Seeker Seeker Found ", true}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.title);
        for (const char* id : {"uid2", "uid3"}) {
            Protos::DMMPreparePush ready;
            ready.UserId = id;
            ready.Ready = true;
            Send(Opcode::DMMPreparePush, ready);
        }
        Play(DMMGame::Seeker, one.mates);
        // uid3 wasn't named as a mate, but whoever strikes is a seeker, even if the strike misses.
        // So finding uid2 is enough here.
        if (one.misses) {
            Protos::DMMAtkPush strike;
            strike.Attacker = "uid3";
            Send(Opcode::DMMAtkPush, strike);
        }
        for (const auto& id : one.found) {
            Protos::DMMAtkResponse struck;
            struck.Defender = id;
            struck.Hit = true;
            Send(Opcode::DMMAtkResponse, struck);
        }
        Send(Opcode::DMMGameFinishPush, Protos::DMMGameFinishPush());
        EXPECT_EQ(At("settlement")->FindDeep("Title")->Get<engine::Label>()->Text(), one.title);
        // The rows are joined as they stand on the page, so their order is compared along with
        // their words.
        std::string rows;
        for (const Node* row : At("Players")->Children())
            rows += row->Find("Was")->Get<engine::Label>()->Text() + " ";
        EXPECT_EQ(rows, one.rows);
        Tap("Again");
    }
}

TEST_F(HidingTest, TheResultOfManyPlayersLeavesRoomForItsButtons) {
    Play(DMMGame::Hider);
    Protos::DMMGameFinishPush finish;
    // More than the room has seats, and without avatars. The list is long enough to push the
    // buttons away if it took all the height it would like.
    for (int id = 1; id <= 16; ++id)
        finish.Users.emplace_back().UserId = ToText(id);
    Send(Opcode::DMMGameFinishPush, finish);
    Run(0.5);
    for (const char* button : {"Home", "Again"}) {
        // The result also holds the reason when a button can't be reached, and that is what the
        // failure prints.
        auto reached = engine::Touch::CanReach(At("settlement")->FindDeep(button));
        EXPECT_TRUE(reached) << reached.error();
    }
}
