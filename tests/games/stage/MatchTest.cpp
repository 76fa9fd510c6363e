// A match at a game server that says what the test wants.
#include "components/framework/GameComponentManager.h"
#include "components/framework/SceneElement.h"
#include "components/rules/TagComponent.h"
#include "core/events/LoadWatcher.h"
#include "core/module/HEventMain.h"
#include "engine/draw/Renderer.h"
#include "engine/physics/CharacterController.h"
#include "engine/templates/Template.h"
#include "engine/ui/Label.h"
#include "games/module/MoxScene.h"
#include "games/stage/DANGameMain.h"
#include "games/stage/DANGameModel.h"
#include "games/stage/DANGameStage.h"
#include "games/stage/DANStageSettlementScene.h"
#include "games/stage/LoopMain.h"
#include "games/stage/kinds/DANGameStage_MuTouRen.h"
#include "games/stage/pages/DANMatchScene.h"
#include "games/stage/pages/DanStageSettelment.h"
#include "player/PlayerGameComponentManager.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "player/playing/GamePlayer.h"
#include "player/playing/GamePlayerManager.h"
#include "proto/clients.pb.h"
#include "proto/records/RoomData.h"
#include "proto/room.pb.h"
#include "proto/userinfo.pb.h"
#include "room/RoomDoors.h"
#include "room/RoomSync.h"
#include "scene/LoadController.h"
#include "scene/document/CustomScenesData.h"
#include "scene/document/ElementData.h"
#include "tests/net/NetworkTest.h"
#include "tests/player/OwnAvatar.h"
#include "ui/mvc/GameCustomEvent.h"

using DANGame::DANGameMain;
using Mox_HL::EventType, Mox_HL::HEventMain;
using Network::Opcode;

namespace {
// Chooses how the stage below settles: true asks for teams, false for single players. It outlives
// a test, so whoever gets as far as the settlement sets it first.
bool isOwnTeamFirst;
} // namespace

namespace Mox_HL {
// A stage of no real kind, without a scene.
class DANGameStage_DMM final : public DANGameStage {
    DESCRIBED(DANGameStage_DMM)

    void OnInit() override { stagenode = Create<Node>("stage"); }
    void OnStageSettlement() override { isOwnTeamFirst ? TeamSettlement() : ShowSettlement(); }
    // The seat's number becomes x, so a test can tell from the position who got which seat: seat 2
    // is (2, 0, 5).
    Seat SeatPoint(const DANGameUserData& user) const override {
        return {{float(user.Sit), 0, 5}, 90};
    }
};
DESCRIBE(DANGameStage_DMM, DANGameStage)

// The doll's stage, in an empty scene.
class Doll final : public DANGameStage_MuTouRen {
    DESCRIBED(Doll)

    void OnInit() override { mscene = Create<MoxScene>(Create<CustomScenesData>()); }
};
DESCRIBE(Doll, DANGameStage_MuTouRen)
} // namespace Mox_HL

namespace {

class MatchTest : public NetworkTest {
protected:
    // The order matters: the link, the controllers and the own player are there before the match
    // is made, and the match is there before the server's answer to the joining arrives, since
    // that answer fills it.
    MatchTest() {
        // Known before anything can ask for a stage of type DMM, the first in the list below.
        // Stages count from 1, so TryLoadStage(1) means that one.
        engine::RegisterTypes<Mox_HL::DANGameStage_DMM>();
        AllowErrors("party_");       // there is no music to be had
        AllowErrors("resolve host"); // nor a web server
        brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::AniController,
                                                                   "AniController");
        Connect();
        CameraController::GetInstance()->Init();
        PlayerController::GetInstance()->SetRole(MakePlayer());
        auto room = Create<RoomData>();
        room->room_id = room->scene_id = "party";
        room->room_type = int(MSceneType::DAN);
        DANGameMain::InitEntity(room);
        Run(0.1);

        Protos::RoomJoinResponse response;
        response.RoomInfo.Make().RoomId = "party#1";
        response.RoomInfo->RoomType = std::uint32_t(MSceneType::DAN);
        auto& egg = response.RoomInfo->Egg.Make();
        egg.Setting["Player"] = 3;
        egg.Users.emplace_back().UserId = self; // the user's place from the time before
        egg.Users.emplace_back().UserId = "uid2";
        egg.Users.emplace_back().UserId = "uid3";
        egg.StageRoom.emplace_back().RoomType = std::uint32_t(Mox_HL::GameType::DMM);
        egg.StageRoom.emplace_back().RoomType = 9;
        Send(Opcode::RoomJoinResponse, response);
        // Of the two others in the list only uid2 gets an avatar here. uid3 stays a name without
        // one until a test calls Come.
        Come("uid2");
    }

    // Runs on for a tenth of a second, so the client has dealt with the message when the next line
    // looks at the result.
    void Send(Opcode id, const Protos::Message& message) {
        server->SendAll({id, message});
        Run(0.1);
    }
    // An avatar takes some frames to be built. This waits up to five seconds for it and then
    // returns without a word, so a missing avatar shows in what the test expects next.
    void Come(const std::string& id) {
        Protos::RoomJoinPush push;
        push.UserInfo.Make().UserInfo.Make().UserId = id;
        Send(Opcode::RoomJoinPush, push);
        for (int i = 0; i < 50 && !AiController::GetInstance()->GetAi(id); ++i)
            Run(0.1);
    }
    static std::uint32_t ScoreOf(const std::string& id) {
        return match()->gamemodel->useriddic[id]->Score;
    }
    static Ref<DANGameMain> match() { return DANGameMain::Instance(); }
    // Needs a loaded stage. Gives null for somebody who is in the list but whose avatar has not
    // come, which tests use to tell the two apart.
    static Ref<Mox_HL::GamePlayer> PlayerOf(const std::string& id) {
        return match()->mstage->Players()->Find(id);
    }
};

} // namespace

// Four stand in the waiting scene at the end: the own player, uid3, uid5 and uid6. uid4 leaves
// before uid6 comes, so a place worked out from the number of people alone could be given twice.
TEST_F(MatchTest, NobodyFallsThroughSomebodyElse) {
    DANMatchScene::InitEntity();
    auto getReady = [&](const char* id) {
        Come(id);
        Protos::EPreparePush push;
        push.UserId = id;
        push.Ready = true;
        Send(Opcode::EPreparePush, push);
    };
    for (const char* id : {"uid3", "uid4", "uid5"})
        getReady(id);
    AiController::GetInstance()->GoOut("uid4");
    Run(0.1);
    getReady("uid6");
    Come("uid7"); // somebody who still reads how the last match ended
    // Who is not ready gets no place among the others and is kept far below the floor.
    EXPECT_LT(AiController::GetInstance()->GetAi("uid7")->ThisNode().Position().y, -100);
    std::vector<Vector3> places{OwnPlayer()->ThisNode().Position()};
    for (const char* id : {"uid3", "uid5", "uid6"})
        places.push_back(AiController::GetInstance()->GetAi(id)->ThisNode().Position());
    // Compares each pair once: four places make six pairs, and more than 1 has to lie between any
    // two.
    for (std::size_t i = 0; i < places.size(); ++i)
        for (std::size_t j = 0; j < i; ++j)
            EXPECT_GT((places[i] - places[j]).Length(), 1) << i << " and " << j;
    DANMatchScene::Instance()->Clear();
}

// Teams and invitations open a loading page on their way.
TEST_F(MatchTest, NoLoadingPageStaysBeforeIt) {
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::LoadController,
                                                               "LoadController");
    // Opened by hand and checked, or the last expectation would hold even if nobody closed the
    // page.
    SendMessage(GameCustomEvent::OPEN_LOAD_VIEW, true);
    ASSERT_TRUE(LoadController::GetInstance()->IsOpen());
    auto room = Create<RoomData>();
    room->room_type = int(MSceneType::DAN);
    RoomDoors::Find(*room).open(room, false);
    Run(3);
    EXPECT_FALSE(LoadController::GetInstance()->IsOpen());
}

// The list names the user already, but without a seat, and the client has asked for one while the
// fixture was being set up. The same answer comes twice, and the user still counts once: three in
// the list, three at the end.
TEST_F(MatchTest, WantsToPlayWhateverTheListSays) {
    auto asked = Asked<Protos::EPrepareRequest>(Opcode::EPrepareRequest);
    ASSERT_EQ(asked.size(), 1u);
    EXPECT_TRUE(asked[0].Ready);
    Protos::EPrepareResponse response;
    response.Sit = 4;
    Send(Opcode::EPrepareResponse, response);
    Send(Opcode::EPrepareResponse, response);
    EXPECT_EQ(match()->gamemodel->getmainplayerdata()->Sit, 4u);
    EXPECT_EQ(match()->gamemodel->CurReadyPlayerCount(), 3);
}

// The server may answer "you sit there already" to the second question.
TEST_F(MatchTest, WhoseSeatIsKnownOnlyToTheServerPlays) {
    // Takes the user out of the list, so that the seat can come from nowhere but the answer below.
    match()->gamemodel->SetUser(self, 0, false); // they may be in the list from the time before
    // The first question went out during the setup. With no answer to it, a second has to follow
    // within these 3.2 seconds.
    Run(3.2);
    EXPECT_EQ(Asked<Protos::EPrepareRequest>(Opcode::EPrepareRequest).size(), 2u);
    Protos::EPrepareResponse refusal;
    // The code says no, yet the answer carries a seat. That seat has to be taken over, or the user
    // would sit at the server and be missing here.
    refusal.Result.Make().Code = 7;
    refusal.Sit = 4;
    Send(Opcode::EPrepareResponse, refusal);
    ASSERT_TRUE(match() && match()->gamemodel->getmainplayerdata());
    EXPECT_EQ(match()->gamemodel->getmainplayerdata()->Sit, 4u);
}

TEST_F(MatchTest, NobodyAsksForASeatInAMatchThatHasBegun) {
    // Loading a stage ends the asking: after the same 3.2 seconds that brought a second question
    // above, there is still one.
    match()->TryLoadStage(1);
    Run(3.2);
    EXPECT_EQ(Asked<Protos::EPrepareRequest>(Opcode::EPrepareRequest).size(), 1u);
}

TEST_F(MatchTest, CountsWhatTheServerGrants) {
    int crossings = 0, outs = 0;
    Callback<> crossed = [&] { ++crossings; }, out = [&] { ++outs; };
    HEventMain::EventOn(EventType::StageCross, crossed);
    HEventMain::EventOn(EventType::StageOut, out);
    Protos::EStageCrossPush push;
    push.UserID = "uid2";
    Send(Opcode::EStageCrossPush, push);
    // The second push for the same person must not count again: people are counted, not messages.
    Send(Opcode::EStageCrossPush, push);
    EXPECT_EQ(match()->GetCrossNum(), 1);

    Protos::EStageCrossResponse refused;
    refused.Result.Make().Code = 7;
    // Refusals of both kinds change nothing: no event goes out and the count stays at uid2's 1.
    Send(Opcode::EStageCrossResponse, refused);
    Protos::EStageOutResponse stays;
    stays.Result.Make().Code = 7;
    Send(Opcode::EStageOutResponse, stays);
    EXPECT_EQ(crossings + outs, 0);
    EXPECT_EQ(match()->GetCrossNum(), 1);
    // Two falls with no answer between them. How a refusal is read depends on whether one fall or
    // more came before it.
    auto fallTwice = [] {
        for (int fall = 0; fall < 2; ++fall)
            match()->PlayerOutStage();
    };
    fallTwice(); // all answers are late
    // Both falls are still unanswered when the crossing is granted. The refusal that follows then
    // belongs to somebody who is through and puts nobody out; a granted out still counts and
    // brings outs to 1.
    Send(Opcode::EStageCrossResponse, Protos::EStageCrossResponse());
    Send(Opcode::EStageOutResponse, stays);
    EXPECT_EQ(outs, 0) << "they are through";
    Send(Opcode::EStageOutResponse, Protos::EStageOutResponse());
    EXPECT_EQ(crossings, 1);
    EXPECT_EQ(outs, 1);
    EXPECT_EQ(match()->GetCrossNum(), 2);
    // uid2 has crossed and now leaves the list, which leaves the user's own crossing: 2 becomes 1.
    match()->SetUser("uid2", 0, false);
    EXPECT_EQ(match()->GetCrossNum(), 1) << "of those who are there";

    // After a single fall a refusal is taken at its word and outs stays 1. The same refusal after
    // two falls makes it 2.
    match()->PlayerOutStage();
    Send(Opcode::EStageOutResponse, stays);
    EXPECT_EQ(outs, 1);
    fallTwice();
    Send(Opcode::EStageOutResponse, stays);
    EXPECT_EQ(outs, 2) << "they are out since the first time, and fall for ever";
    fallTwice();
    // Once the stage is finished, even a refusal after two falls must not raise the event, so outs
    // stays 2.
    Send(Opcode::EStageFinishPush, Protos::EStageFinishPush());
    Send(Opcode::EStageOutResponse, stays);
    EXPECT_EQ(outs, 2) << "over the result";
}

// Some avatars are there when the stage begins, others come later. Nobody keeps points of the stage before.
TEST_F(MatchTest, HasEverybodyInTheResults) {
    match()->SetUser("uid4", 4, true);
    // The first round has no teams, and uid3 and uid4 get their avatars late. In the second, with
    // teams, all of them are there from the start.
    for (bool teams : {false, true}) {
        SCOPED_TRACE(teams);
        isOwnTeamFirst = teams;
        match()->TryLoadStage(1);
        // Stands for points of an earlier stage. The finish names no score for uid2, so they have
        // to be 0 in the results and not 50.
        match()->gamemodel->useriddic["uid2"]->Score = 50;
        Protos::EStageStartPush start;
        start.StageUsersSeat = {{self, 1}, {"uid2", 2}, {"uid3", 3}};
        // The numbers here are teams, those in the line before are seats: the user and uid3 are
        // team 1, uid2 is team 2.
        start.StageUsers = {{self, 1}, {"uid2", 2}, {"uid3", 1}};
        Send(Opcode::EStageStartPush, start);
        HEventMain::EventTrigger(EventType::StageStart);
        ASSERT_TRUE(PlayerOf(self) && PlayerOf("uid2"));
        EXPECT_EQ(PlayerOf("uid2")->playergobj()->Position(), Vector3(2, 0, 5));
        if (!teams) {
            // Players are made for the avatars that are there when the stage starts. uid3 has none
            // yet, and has to get a player and seat 3 on coming later.
            EXPECT_FALSE(PlayerOf("uid3"));
            Come("uid3");
        }
        ASSERT_TRUE(PlayerOf("uid3"));
        Run(0.5);
        EXPECT_EQ(PlayerOf("uid3")->playergobj()->Position(), Vector3(3, 0, 5));

        Protos::EStageFinishPush finish;
        // Team 1 wins with 3 and 9 points. uid2 and uid4 have no entry in the scores at all.
        finish.TeamId = 1;
        finish.StageUsersScore = {{self, 3}, {"uid3", 9}};
        Send(Opcode::EStageFinishPush, finish);
        HEventMain::EventTrigger(EventType::StageOver);
        if (!teams)
            Come("uid4"); // comes when it is over
        // Long enough for the settlement scene to open after the stage is over.
        Run(2.2);
        EXPECT_TRUE(PlayerOf("uid4"));
        EXPECT_TRUE(DANStageSettlementScene::Instance());
        EXPECT_EQ(ScoreOf("uid2"), 0u);
        auto across = [](const char* id) { return PlayerOf(id)->playergobj()->Position().x; };
        // They stand in order of points from small x to large: uid3 with 9, the user with 3, uid2
        // with 0. The team round gives the same order, because team 1 has won.
        EXPECT_LT(across("uid3"), across(self));
        EXPECT_LT(across(self), across("uid2"));

        auto page = engine::BuildTemplate("UI/PersonCenter/DANGameView", At("UGUI/UILayerPop"));
        page->GetBelow<DanStageSettelment>(Inactive::Include)->OpenForm();
        // The ranks are read bar by bar from the top of the list: points 9, 3, 0 and 0 give 1, 2,
        // 3 and 3, since equal points share a rank.
        std::string places;
        for (const Node* bar : page->FindDeep("barparent")->Children())
            places += bar->Find("rank")->Get<engine::Label>()->Text();
        EXPECT_EQ(places, "1233") << "two have nothing";
        DestroyNow(page);
    }
}

TEST_F(MatchTest, NobodyRunsOnTheSpotWhenTheTeamsAreEven) {
    isOwnTeamFirst = true; // ask the stage for its teams
    match()->TryLoadStage(1);
    Protos::EStageStartPush start;
    start.StageUsers = {{self, 1}, {"uid2", 2}};
    Send(Opcode::EStageStartPush, start);
    HEventMain::EventTrigger(EventType::StageStart);
    auto other = AiController::GetInstance()->GetAi("uid2");
    // Set running just before the end, so that "idle" later shows that the settlement has changed
    // the clip.
    other->SetSyncAniState("run");
    // No winning team is named and both have 5, so neither cheering nor crying would suit anybody.
    Protos::EStageFinishPush finish;
    finish.StageUsersScore = {{self, 5}, {"uid2", 5}};
    Send(Opcode::EStageFinishPush, finish);
    HEventMain::EventTrigger(EventType::StageOver);
    Run(2.2);
    EXPECT_EQ(other->curClipname, "idle");
}

// For instance on the honeycomb, where several may be up there at the end.
TEST_F(MatchTest, WhoeverSharesTheFirstPlaceCheers) {
    isOwnTeamFirst = false;
    Come("uid3");
    struct {
        std::uint32_t first, second;
        // Equal points at the top make both winners, except at zero: with 0 and 0 nobody has won,
        // so both just stand.
        const char *firstDoes, *secondDoes;
    } const cases[] = {
        {9, 9, "cheers", "cheers"}, {9, 3, "cheers", "cries"}, {0, 0, "stands", "stands"}};
    auto does = [](const char* id) {
        const std::string clip = AiController::GetInstance()->GetAi(id)->curClipname;
        const bool cheers = clip == "hurray" || clip == "clap" || clip == "dance";
        // Anything that is neither a cheering clip nor "idle" counts as crying, so somebody left
        // running would show up as a wrong "cries".
        return cheers ? "cheers" : clip == "idle" ? "stands" : "cries";
    };
    for (const auto& [first, second, firstDoes, secondDoes] : cases) {
        SCOPED_TRACE(Format("{0}, {1}", first, second));
        match()->TryLoadStage(1);
        HEventMain::EventTrigger(EventType::StageStart);
        Protos::EStageFinishPush finish;
        finish.StageUsersScore = {{"uid2", first}, {"uid3", second}};
        Send(Opcode::EStageFinishPush, finish);
        HEventMain::EventTrigger(EventType::StageOver);
        Run(2.2);
        EXPECT_STREQ(does("uid2"), firstDoes);
        EXPECT_STREQ(does("uid3"), secondDoes);
    }
}

// The doll turns in half a second; whoever moves once she looks asks to be out.
TEST_F(MatchTest, SheSeesWhoMovesWhileSheLooks) {
    Create<Node>("scene")->Add<Mox_HL::GameComponentManager>();
    auto doll = engine::BuildTemplate("Model/doll");
    auto element = doll->Add<SceneElement>();
    element->elementData = Create<ElementData>();
    // The doll has her data and tag before she is announced, and the announcement comes before the
    // stage is made and started.
    doll->Add<TagComponent>()->Tag = "xiaonvhai";
    LoadWatcher::Dispatch(MessageTypes::SceneElementCreateOk, element, std::string("stage"));
    // Hides the fixture's match() from here on. This stage stands by itself and is not the one of
    // the running match, so its events are sent by hand.
    Protos::ZodEvadiInfo match;
    match.StageRoom.emplace_back().RoomType = std::uint32_t(Mox_HL::GameType::MuTouRen);
    auto stage = Create<Mox_HL::Doll>();
    stage->Init(match, 1);
    OwnPlayer()->ThisNode().Add<PlayerGameComponentManager>()->Init(OwnPlayer());
    HEventMain::EventTrigger(EventType::StageStart);

    auto turn = [](unsigned to) {
        Protos::EStageNpcLookBackPush push;
        push.LookBack = to;
        HEventMain::Send(EventType::MTR_EStageNpcLookBackPush, push);
    };
    // The direction holds until the next call: move(1) goes on walking through the frames that
    // follow, until move(0).
    auto move = [](float y) { Watcher::Dispatch(MessageTypes::movehandle, 0.f, y); };
    constexpr unsigned ToPlayers = 1, Away = 2;
    auto parts = [&] { return doll->GetAllBelow<engine::Renderer>().size(); };
    // Away from the players her eyes are not counted. Once she has turned, which 0.6 seconds are
    // enough for, two more parts are there.
    EXPECT_EQ(parts(), 2u) << "body and head, no eyes";
    turn(ToPlayers);
    Run(0.6);
    EXPECT_EQ(parts(), 4u);
    turn(Away);
    struct Case {
        const char* name;
        std::function<void()> act;
        // Seen means that the client has asked the server to be out; the test looks for that
        // request and not for anything on the screen.
        bool isSeen;
    };
    // The times lie around the half second of her turn. Stopping at 0.3 is in time, jumping at 0.6
    // is too late. In the fourth case she is sent back at 0.3, so the look she had begun must not
    // come into force afterwards.
    const Case cases[] = {
        {"stops while she turns", [&] { move(1), Run(0.3), move(0); }, false},
        {"walks on", [&] { move(1); }, true},
        {"jumps", [&] { Run(0.6), Watcher::Dispatch(MessageTypes::jumphandle); }, true},
        {"moves after she has looked away again", [&] { Run(0.3), turn(Away), Run(0.6), move(1); },
         false},
        {"has crossed", [&] { Mox_HL::DANGameStage::SetAlive(false), move(1); }, false},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.name);
        Mox_HL::DANGameStage::SetAlive(true);
        // Forgets the requests of the case before, so that what is found after this one belongs to
        // it.
        server->received.clear();
        turn(ToPlayers);
        one.act();
        Run(1);
        EXPECT_EQ(!Asked<Protos::EStageOutRequest>(Opcode::EStageOutRequest).empty(), one.isSeen);
        // Back to rest: she turns away, the player stops, and a second passes so that no turn is
        // still under way when the next case starts.
        turn(Away);
        move(0);
        Run(1);
    }

    auto body = AiController::GetInstance()->GetAi("uid2")->Get<engine::CharacterController>();
    ASSERT_TRUE(body && body->IsEnabled());
    HEventMain::Send(EventType::PlayerCrossStage, 1, std::string("uid2"));
    EXPECT_FALSE(body->IsEnabled()) << "bars the line to those behind";

    bool isWarned = false;
    HEventMain::Register<int>(EventType::MTR_NpcLookBackPush, [&](int) { isWarned = true; });
    turn(ToPlayers);
    // The stage ends at 0.3, in the middle of her turn. The rest of the turn must not bring the
    // warning after that.
    Run(0.3);
    HEventMain::EventTrigger(EventType::StageOver);
    Run(1);
    EXPECT_FALSE(isWarned) << "over the result";
    stage->Clear();
}

// Who is seen in a leap, or crosses the line in one, comes down all the same.
TEST_F(MatchTest, ALeapEndsOnTheGround) {
    match()->TryLoadStage(1);
    auto player = StandOnFloor();
    auto height = [&] { return player->ThisNode().Position().y; };
    for (auto end : {EventType::StageOut, EventType::StageCross}) {
        SCOPED_TRACE(int(end));
        // Needed in both rounds, as the second leap starts from whatever state the end of the
        // first has left.
        PlayerController::GetInstance()->EnableCharacterController(true);
        Run(0.5);
        player->Jump();
        Run(0.2);
        // Makes sure that the event really comes in mid-air; otherwise standing on the ground
        // afterwards would prove nothing.
        EXPECT_GT(height(), 0.3f);
        HEventMain::EventTrigger(end);
        Run(0.2);
        EXPECT_NEAR(height(), 0, 0.1f);
        EXPECT_EQ(player->curClipname, "idle");
    }
}

// Who stands still, for instance before the doll, tells nothing more.
TEST_F(MatchTest, LateAvatarsStandWhereTheyWent) {
    match()->TryLoadStage(1);
    Protos::EStageStartPush start;
    start.StageUsersSeat = {{self, 1}, {"uid2", 2}, {"ann", 3}};
    match()->SetUser("ann", 3, true);
    Send(Opcode::EStageStartPush, start);
    HEventMain::EventTrigger(EventType::StageStart);
    // Told before ann has an avatar. It has to be remembered and applied when the avatar comes.
    HEventMain::Send(EventType::PlayerCrossStage, 1, std::string("ann"));
    Protos::SyncUserPosition place;
    // Seat 3 would put her at x = 3. The 20 shows that the place the server has kept for her wins
    // over the seat.
    place.X = 20;
    place.TrafficID = "0";
    auto user = Create<Protos::RoomUserInfo>();
    user->UserInfo.Make().UserId = "ann";
    // The place lies, packed as a message, under the person's own id among the values of their
    // state.
    user->UserState.Make().Values["ann"] = place.Serialize();
    AiController::GetInstance()->CreateRoomUser(user, true, Create<Protos::RoomInfo>());
    // Time for the avatar to be built and to take its place in the stage that is already running.
    Run(3);
    ASSERT_TRUE(PlayerOf("ann"));
    EXPECT_NEAR(PlayerOf("ann")->playergobj()->Position().x, 20, 0.01f);
    EXPECT_FALSE(PlayerOf("ann")->mai->Get<engine::CharacterController>()->IsEnabled())
        << "who has crossed bars nobody's way";
}
