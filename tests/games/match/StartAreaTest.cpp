// A start area at a game server that says what the test wants: waiting, the countdown, the way to the finish.
#include "components/CLoadComponent.h"
#include "components/courses/RevivePointComponent.h"
#include "config/tables/CfgManager.h"
#include "engine/controls/Button.h"
#include "games/match/UniversalMatchComponent.h"
#include "games/match/UniversalMatchController.h"
#include "games/match/UniversalMatchMono.h"
#include "inventory/bag/BagUse.h"
#include "inventory/tools/BagToolCtr.h"
#include "net/http/PROTOCOLS.h"
#include "net/http/WebManager.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "proto/paoku.pb.h"
#include "proto/userinfo.pb.h"
#include "tests/Await.h"
#include "tests/TemplateText.h"
#include "tests/components/Thing.h"
#include "tests/net/NetworkTest.h"
#include "tests/player/OwnAvatar.h"
#include "tests/web/TestServer.h"
#include "ui/dialogs/UniversalHnit.h"
#include "vehicles/VehicleManager.h"

using Network::Opcode;

namespace {

// Plays the server's part towards a race area and checks what the area and the avatar make of it.
// Area builds the area, GoTo moves the avatar, Grant, Start and Finish push the server's messages,
// and Told counts what the client has sent. A full race is GoTo(atStart), Grant, Start, a Run
// longer than the countdown of 3 seconds, GoTo(atFinish) and Finish; the tests leave out, repeat
// or reorder these steps. On the way Segment() goes from none to enter, wait, coming and back to
// none.
constexpr Vector3 away = {0, 0, -12}, atStart = {0, 0, 0}, atFinish = {0, 0, 20},
                  home = {6, 0, -12};

class StartAreaTest : public NetworkTest {
protected:
    // Ends with the avatar on the floor at z -12, outside the area that Area() puts at the origin,
    // so a test decides when it is entered.
    StartAreaTest() {
        AllowErrors("resolve host"); // there is no ranking to be had
        AllowErrors("missing URL");
        DestroyNow(NetNotices::GetInstance());
        // The handler gets the seconds first, while Toast wants the words first.
        Watcher::On(WebManager::Says,
                    {[](float seconds, const std::string& words) { Toast(words, seconds); }});
        brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(
            EnumUIController::UniversalMatchController, "UniversalMatchController");
        Connect();
        StandOnFloor();
        CLoadComponent::GetInstance()->isroomJionNet = true;
        GoTo(away);
    }

    // The area reaches 4 to each side, its start 2.
    static Ref<UniversalMatchComponent> Area(const std::string& more = "") {
        auto node = Create<Node>("area");
        Create<Node>("rank", node);
        // The extra settings are pasted into the JSON object after its last field, so a non-empty
        // text has to begin with a comma. The finish covers z 19 to 21, and endPosiitonSend is the
        // same place as home.
        PlaceThing(node, "area",
                   R"({"componentkey": "UniversityMatchSave", "gameStartWaitTime": 3,
                       "gameStartWaitArea": {"Pos": {"y": 1}, "Scale": {"x": 4, "y": 3, "z": 4}},
                       "gameEndArea": {"Pos": {"y": 1, "z": 20}, "Scale": {"x": 8, "y": 3, "z": 2}},
                       "endPosiitonSend": {"x": 6, "z": -12})" +
                       more + "}",
                   R"({"componentkey": "BoxExtendSave", "LocalPosition": {"y": 1},
                       "LocalScale": {"x": 8, "y": 3, "z": 8}})");
        return node->Get<UniversalMatchComponent>();
    }

    // Puts the avatar there without walking the way between, then lets 0.3 seconds pass so that
    // the areas can react before the next check.
    void GoTo(Vector3 place) {
        PlayerController::GetInstance()->SetRolePosition(place);
        Run(0.3);
    }
    // The limit of 1.5 keeps the places apart: home and away, the closest two, differ by 6, and
    // someone 3.5 from the middle of the start isn't near it yet.
    static bool IsNear(Vector3 place) {
        return (PlayerController::GetInstance()->GetRolePosition() - place).Length() < 1.5f;
    }
    // Counts everything since the list was last cleared. Tests with several rounds therefore clear
    // server->received or carry a running total.
    int Told(Opcode id) const {
        return int(std::ranges::count(server->received, int(id), &GameServer::MessageInfo::Opcode));
    }
    // The 0.1 seconds let the client receive and handle the message, so callers can check its
    // effect at once. They also count towards countdowns and clocks.
    void Say(Opcode id, const Protos::Message& message) {
        server->SendAll({id, message});
        Run(0.1);
    }
    // Code 0 accepts the player; the refusals in the tests below use 1.
    void Grant() {
        Protos::PaokuPrepareResponse response;
        response.Result.Make().Code = 0;
        response.PaokuInfo.Make().GameId = 8;
        Say(Opcode::PaokuPrepareResponse, response);
    }
    // Neither push has a field filled in, so nothing in it tells the client which match it belongs
    // to.
    void Start() { Say(Opcode::PaokuGameStartPush, Protos::PaokuGameStartPush()); }
    void Finish() { Say(Opcode::PaokuGameFinishPush, Protos::PaokuGameFinishPush()); }
    static bool CanWalk() { return PlayerController::GetInstance()->IsContorl; }
};

} // namespace

TEST_F(StartAreaTest, OneWaitsRunsAndIsBroughtBack) {
    auto area = Area(R"(, "gameStartWaitLimitsMove": true)");
    // Inside the area, which reaches 4, but outside the start, which reaches 2. Being near atStart
    // later proves that Start() moved them.
    GoTo({0, 0, 3.5f});
    EXPECT_EQ(Told(Opcode::PaokuPrepareRequest), 1);
    Grant();
    EXPECT_TRUE(CanWalk()) << "nobody knows how long it takes";
    Start();
    EXPECT_TRUE(IsNear(atStart));
    EXPECT_FALSE(CanWalk());
    EXPECT_EQ(TextAt("UniversalHnit"), "3");
    // With the 0.1 seconds in Start() this makes 3.3, just past gameStartWaitTime.
    Run(3.2);
    EXPECT_EQ(area->Segment(), GameSegment::coming);
    EXPECT_TRUE(CanWalk());
    GoTo(atFinish);
    EXPECT_EQ(Told(Opcode::PaokuPassNotify), 1);
    EXPECT_TRUE(IsNear(home));
    EXPECT_EQ(area->Segment(), GameSegment::none);
    // Being brought home takes them out of the area, but after a pass this must not be reported as
    // leaving.
    EXPECT_EQ(Told(Opcode::PaokuLeaveNotify), 0);
    GoTo(atStart);
    Finish(); // the end of the last race
    EXPECT_EQ(area->Segment(), GameSegment::enter);
}

// With one they would fly over all that stands in the way.
TEST_F(StartAreaTest, WhoRacesTakesNoVehicleOutOfTheBag) {
    Area();
    // Clears the list first, so that the answer is about this one request and not an earlier one.
    auto takesOne = [&] {
        server->received.clear();
        Vehicle::VehicleManager::GetInstance()->PlayerCreateVehicleRequest("vehicle_balloon", "",
                                                                           {}, {});
        Run(0.1);
        return Told(Opcode::RoomVehicleRideRequest) > 0;
    };
    GoTo(atStart);
    Grant();
    Start();
    EXPECT_FALSE(takesOne());
    // Now the countdown is over and they are on the course, the second phase in which a vehicle is
    // refused.
    Run(4);
    EXPECT_FALSE(takesOne());
    Finish();
    EXPECT_TRUE(takesOne());
    GoTo(away);
    GoTo(atStart);
    Grant();
    // The request made after Finish() still counts while they wait. The next Start() has to drop
    // it, or the vehicle could come during the race.
    EXPECT_TRUE(Vehicle::VehicleManager::GetInstance()->GetHasCreateVehicle());
    Start();
    EXPECT_FALSE(Vehicle::VehicleManager::GetInstance()->GetHasCreateVehicle());
}

TEST_F(StartAreaTest, NobodyGetsAheadByACake) {
    auto cake = Create<CFG_Vantor_item>();
    cake->id = "cake";
    cake->item_type = "2";
    // Pairs of name and value, parted by "|"; the 1.4 of speed is what moveToolSpeed shows below.
    cake->item_extend = "shape,0.4|speed,1.4";
    // The table belongs to a singleton that outlives this test, hence the erase at the end. The
    // checks between are EXPECT and not ASSERT, so a failed one doesn't skip it.
    CfgManager::Instance().dic_vantor_item["cake"] = cake;
    Area();
    GoTo(atStart);
    Grant();
    BagToolCtr::GetInstance()->UseBagTool("cake", "1");
    EXPECT_EQ(OwnPlayer()->moveToolSpeed, 1.4f);
    Start();
    // Start() takes away an effect that was gained while waiting, back to the normal speed of 1.
    EXPECT_EQ(OwnPlayer()->moveToolSpeed, 1);
    // Well past the countdown, whose number is read from the same node as the refusal below.
    Run(6);
    BagUse::TakeTool("cake", "6");
    EXPECT_EQ(TextAt("UniversalHnit"), "You can't use that now");
    CfgManager::Instance().dic_vantor_item.erase("cake");
}

// The vehicle would come where they were as they asked for it, with them in it.
TEST_F(StartAreaTest, WhoIsBroughtBackWaitsForNoVehicle) {
    Area(R"(, "isDelaySend": true, "delaySendTime": 2)");
    GoTo(atStart);
    Grant();
    Start();
    Run(4);
    // GoTo uses up 0.3 of the 2 seconds of delay, so they still stand at the finish when they ask
    // for the vehicle. The Run(2) further down brings the sum to 2.3, past the delay.
    GoTo(atFinish);
    auto vehicles = Vehicle::VehicleManager::GetInstance();
    vehicles->PlayerCreateVehicleRequest("vehicle_balloon", "", atFinish, {});
    EXPECT_TRUE(vehicles->GetHasCreateVehicle());
    Run(2);
    EXPECT_TRUE(IsNear(home));
    EXPECT_FALSE(vehicles->GetHasCreateVehicle());
}

TEST_F(StartAreaTest, AnOpenPageGivesWayToTheCountdown) {
    Area();
    GoTo(atStart);
    Grant();
    int closed = 0;
    // Stands in for any open page whose close button is marked with yields. The counter shows that
    // the button is really clicked, and just once, so the page's own closing code gets to run.
    BuildText("/Close: {icon-button: page, icon: close, BackKey: {yields: true}}",
              Node::FindInWorld("UGUI"))
        ->Find("Close")
        ->Get<engine::Button>()
        ->clicked.Add([&] { ++closed; });
    SendMessage(GameCustomEvent::UniversalMatchView_Open);
    // The ranking is a panel of the match's own page and has to vanish as well, without a button
    // being involved.
    UniversalMatchController::Page()->OpenRankList(Create<RankSyncHttp>(), TimeRankEnum::time);
    EXPECT_TRUE(Node::FindInWorld("m_ranklist_Panel"));
    Start();
    EXPECT_EQ(closed, 1);
    EXPECT_FALSE(Node::FindInWorld("m_ranklist_Panel"));
}

TEST_F(StartAreaTest, WhoHasNoRankSeesNoneOfAnotherRanking) {
    SendMessage(GameCustomEvent::UniversalMatchView_Open);
    // The order matters: the ranking with a place comes first and shows the user's own row, which
    // the second one, with -1, must not leave standing.
    for (int rank : {3, -1}) {
        auto ranking = Create<RankSyncHttp>();
        ranking->user_rank = rank;
        UniversalMatchController::Page()->OpenRankList(ranking, TimeRankEnum::time);
        EXPECT_EQ(bool(Node::FindInWorld("m_univerItem")), rank > 0);
    }
}

TEST_F(StartAreaTest, NobodyIsPutOntoSomebodyElse) {
    auto somebody = Create<Protos::RoomUserInfo>();
    somebody->UserInfo.Make().UserId = "1";
    AiController::GetInstance()->CreateRoomUser(somebody, false);
    Node& other = AiController::GetInstance()->GetAi("1")->ThisNode();
    auto apart = [&] {
        return Vector3::Distance(PlayerController::GetInstance()->GetRolePosition(),
                                 other.Position());
    };
    Area();
    // The other one stands 1 to the left, then 1 to the right of the middle, so stepping aside to
    // one fixed side wouldn't do.
    for (float side : {-1.f, 1.f}) {
        GoTo({0, 0, 3.5f});
        Grant();
        other.SetPosition({side, 0, 0});
        Start();
        Run(0.5);
        EXPECT_TRUE(IsNear(atStart));
        EXPECT_GT(apart(), 0.5f);
        // Being apart could also mean standing on the other's head; the height rules that out.
        EXPECT_LT(PlayerController::GetInstance()->GetRolePosition().y, 0.5f);
        Run(3);
        // Now the other one occupies exactly the place where finishers are sent, so the way back
        // needs the same care as the start.
        other.SetPosition(home);
        GoTo(atFinish);
        EXPECT_TRUE(IsNear(home));
        EXPECT_GT(apart(), 0.5f);
    }
}

TEST_F(StartAreaTest, ARankingThatComesTooLateDoesntHideTheRace) {
    // Holds the server's answer back until the test lets it go. It is atomic because the handler
    // waits in a loop while the test goes on, and it is declared before the server, so it outlives
    // the handler that refers to it.
    std::atomic<bool> waits = true;
    TestServer api([&](const auto&) {
        while (waits)
            std::this_thread::yield();
        return TestServer::Ok(R"({"code": "0", "rank_list": []})");
    });
    *PROTOCOLS::URL = api.Address("/api/");
    auto area = Area(R"(, "isOpenRankList": true,
            "rankTriggerTransforms": {"Pos": {"y": 1}, "Scale": {"x": 4, "y": 3, "z": 4}})");
    GoTo(atStart);
    Grant();
    // Asks for the ranking, whose answer now hangs until after the start.
    Tap("area_university_Rank");
    Start();
    waits = false;
    bool hasCome = false; // the vehicle that was asked for after it
    // Waiting for this callback gives the held answer time to arrive. Checked straight away, the
    // panel would be absent merely because nothing had come yet.
    area->RankListRocke([&](const auto&) { hasCome = true; });
    Await([&] { return hasCome; });
    EXPECT_FALSE(Node::FindInWorld("m_ranklist_Panel"));
}

TEST_F(StartAreaTest, WhoLeavesBeforeTheStartDoesntRace) {
    auto area = Area();
    const struct {
        const char* when;
        int steps; // 1: the server has answered, 2: the countdown runs
    } cases[] = {{"before the answer", 0}, {"while they wait", 1}, {"in the countdown", 2}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.when);
        server->received.clear();
        GoTo(atStart);
        if (one.steps > 0)
            Grant();
        if (one.steps > 1)
            Start();
        GoTo(away);
        // They have already gone when the server accepts them; it still has to hear once that they
        // left.
        if (one.steps == 0)
            Grant();
        Run(1);
        EXPECT_EQ(Told(Opcode::PaokuLeaveNotify), 1);
        Start(); // told before, arrives now
        // Longer than the countdown, so a race begun by the late push would show as coming, or as
        // a changed place.
        Run(4);
        EXPECT_EQ(area->Segment(), GameSegment::none);
        EXPECT_TRUE(CanWalk());
        EXPECT_TRUE(IsNear(away));
    }
}

TEST_F(StartAreaTest, WhosePhoneSleptAtTheStartRunsWithTheOthers) {
    Area(R"(, "gameStartWaitLimitsMove": true, "gameMode": 1, "gameTotalTime": 60)");
    GoTo(atStart);
    Grant();
    Start();
    EXPECT_FALSE(CanWalk());
    // One single frame of 20 seconds, as after a sleep: the countdown has to end in it although no
    // frame fell inside its 3 seconds.
    engine::RunFrame(20);
    Run(0.2);
    EXPECT_TRUE(CanWalk());
    // The clock counts from the start push, countdown included: 0.1 + 20 + 0.2 seconds are gone,
    // 60 - 20.3 = 39.7, shown as 39. After 20.1 more it is 19.6, shown as 19.
    EXPECT_EQ(TextAt("m_time_Text"), "39 s");
    engine::RunFrame(20);
    Run(0.1);
    EXPECT_EQ(TextAt("m_time_Text"), "19 s");
}

TEST_F(StartAreaTest, WhoComesTooLateIsInTheNextRace) {
    auto area = Area(R"(, "gameStartWaitLimitsMove": true)");
    GoTo(atStart);
    Protos::PaokuPrepareResponse refusal;
    refusal.Result.Make().Code = 1;
    refusal.Result->Msg = "They are running";
    Say(Opcode::PaokuPrepareResponse, refusal);
    EXPECT_EQ(TextAt("UniversalHnit"), "They are running");
    Watcher::Dispatch(MessageTypes::RoomJoinOK); // the user's link broke, and is back
    Finish();
    // One request on entering, one after the link was back and one after the race ended: a refusal
    // doesn't stop them from asking again.
    EXPECT_EQ(Told(Opcode::PaokuPrepareRequest), 3);
    Grant();
    Start();
    // The end comes in the middle of the countdown and must undo the ban on walking, which
    // otherwise ends with the countdown.
    Finish(); // all others have left
    EXPECT_TRUE(CanWalk());
    GoTo({3, 0, 3}); // there are no walls any more
    EXPECT_EQ(area->Segment(), GameSegment::none);

    GoTo(away);
    GoTo(atStart);
    Grant();
    Start();
    // Destroyed during the countdown, the area must give back control as it goes, since nothing
    // else would do it later.
    DestroyNow(&area->ThisNode()); // the room is left
    EXPECT_TRUE(CanWalk());
}

TEST_F(StartAreaTest, WhoIsBackAtTheStartAsARaceEndsIsInTheNextOne) {
    auto area = Area(R"(, "gameTotalTime": 10)");
    int asked = 0;
    for (bool hearsIt : {true, false}) { // false: the link was lost meanwhile
        GoTo(atStart);
        Grant();
        Start();
        Run(4);
        GoTo(away);
        GoTo(atStart);
        // The total runs on through both rounds: 1 and 2 in the first, 3 and 4 in the second. Here
        // it grows by the request made on first entering; coming back to the start adds none.
        EXPECT_EQ(Told(Opcode::PaokuPrepareRequest), asked += 1) << "the others still run";
        if (hearsIt) {
            Finish();
        } else {
            // 20 seconds exceed gameTotalTime, so the client can tell without a push that the race
            // is over, and does so once the link is back.
            engine::RunFrame(20);
            Watcher::Dispatch(MessageTypes::RoomJoinOK);
        }
        EXPECT_EQ(TextAt("UniversalHnit"), "Game over");
        // The area doesn't take them in again at the very moment of the end; the check allows a
        // little over two seconds.
        Run(2.2);
        EXPECT_EQ(area->Segment(), GameSegment::enter);
        EXPECT_EQ(Told(Opcode::PaokuPrepareRequest), asked += 1);
        GoTo(away);
    }
}

TEST_F(StartAreaTest, AskOnceMoreWhenNobodyAnswers) {
    auto area = Area();
    GoTo(atStart);
    Run(4);
    // The unanswered request was repeated once within these 4 seconds.
    EXPECT_EQ(Told(Opcode::PaokuPrepareRequest), 2);
    Grant();
    // The answer to the repeated request. Having been accepted already, they must neither see this
    // refusal nor lose their place, which the wait at the end confirms.
    Protos::PaokuPrepareResponse again;
    again.Result.Make().Code = 1;
    again.Result->Msg = "You sit there already";
    Say(Opcode::PaokuPrepareResponse, again);
    EXPECT_NE(TextAt("UGUI/UILayerSys/UniversalHnit"), "You sit there already");
    Run(10);
    EXPECT_EQ(Told(Opcode::PaokuPrepareRequest), 2);
    Start();
    EXPECT_EQ(area->Segment(), GameSegment::wait);
}

TEST_F(StartAreaTest, WhoOnlyLooksOnSeesTheNewRankingToo) {
    std::atomic<int> asked = 0;
    TestServer api([&](const auto&) {
        ++asked;
        return TestServer::Ok(R"({"code": "0", "rank_list": []})");
    });
    *PROTOCOLS::URL = api.Address("/api/");
    Area();
    // The first ranking must have been asked for before the race ends, or the count couldn't show
    // that Finish() causes a request of its own. The avatar stays outside the area throughout.
    Await([&] { return asked == 1; });
    Finish();
    Await([&] { return asked == 2; });
}

TEST_F(StartAreaTest, WhoIsThroughAndWaitsForTheNextRaceSeesNoOldClock) {
    Area(R"(, "gameMode": 1, "gameTotalTime": 60)");
    GoTo(atStart);
    Grant();
    Start();
    Run(4);
    GoTo(atFinish);
    Run(1.5);
    GoTo(atStart);
    // An ASSERT, because the check after Finish() would mean nothing if the clock had already
    // gone.
    ASSERT_TRUE(Node::FindInWorld("m_timeParent_Text")) << "the others still run";
    Finish();
    EXPECT_FALSE(Node::FindInWorld("m_timeParent_Text"));
}

// Those who throw balls, for instance, while the others run.
TEST_F(StartAreaTest, TheEndOfARaceStopsNobodyElsesClock) {
    Area();
    // In and out again without an answer, so the area has dealt with them but they are in no race.
    GoTo(atStart);
    GoTo(away);
    SendMessage(GameCustomEvent::UniversalMatchView_Open);
    bool hasEnded = false;
    // A clock of 2 seconds that somebody else opened on the shared page. Its callback must still
    // come in the 3 seconds after Finish().
    UniversalMatchController::Page()->OpenTimeParent(true, 2, [&] { hasEnded = true; });
    Finish();
    Run(3);
    EXPECT_TRUE(hasEnded);
}

TEST_F(StartAreaTest, AnEndThatIsntHeardClosesNoArea) {
    Area(R"(, "gameTotalTime": 10)");
    auto second = Area();
    // Moved 9 aside it covers x 5 to 13 and doesn't touch the first, which ends at 4.
    second->ThisNode().SetPosition({9, 0, 0});
    GoTo(atStart);
    Grant();
    Start();
    Run(4);
    GoTo({9, 0, 0});
    EXPECT_EQ(second->Segment(), GameSegment::none) << "they run";
    GoTo(away);
    // No Finish() is sent. The 20 seconds alone exceed the first area's 10, after which the second
    // one must take them in.
    engine::RunFrame(20);
    GoTo({9, 0, 0});
    EXPECT_EQ(second->Segment(), GameSegment::enter);
}

// Whoever sits, or is led by the hand, isn't felt by anything any more, but is still there.
TEST_F(StartAreaTest, WhoSitsDownHasntLeft) {
    auto area = Area();
    auto sit = [](bool on) { PlayerController::GetInstance()->EnableCharacterController(!on); };
    GoTo(atStart);
    Grant();
    // Sitting down, getting up and sitting down again must not look like leaving and entering,
    // hence the single request below.
    for (bool on : {true, false, true}) {
        sit(on);
        Run(1);
        EXPECT_EQ(area->Segment(), GameSegment::enter);
    }
    EXPECT_EQ(Told(Opcode::PaokuPrepareRequest), 1);
    // They are still sitting since the last round, so the area has to notice by their place that
    // they are gone.
    GoTo(away);
    Run(0.5);
    EXPECT_EQ(area->Segment(), GameSegment::none);
    EXPECT_EQ(Told(Opcode::PaokuLeaveNotify), 1);
}

// A friend leads them by the hand, or carries them: they walk there without a body of their own. Whoever drives by has
// none either.
TEST_F(StartAreaTest, WhoIsBroughtThereWaitsForTheRaceToo) {
    auto area = Area();
    auto controller = PlayerController::GetInstance();
    const Callback<> letGo{&*area, [] {}};
    auto isWithAFriend = [&] {
        controller->Take(letGo, UseInteractionState::doubleActionImageCard);
        controller->EnableCharacterController(false);
    };
    // First the driver, who has no body either but must not be taken in; the same place counts
    // once a friend holds them.
    controller->Take({&*controller, [] {}}, UseInteractionState::Vehicle);
    controller->EnableCharacterController(false);
    GoTo(atStart);
    Run(0.5);
    EXPECT_EQ(Told(Opcode::PaokuPrepareRequest), 0);
    isWithAFriend();
    area->ThisNode().SetActive(false);
    Run(0.6);
    EXPECT_EQ(Told(Opcode::PaokuPrepareRequest), 0) << "it is hidden";
    area->ThisNode().SetActive(true);
    Run(0.6);
    EXPECT_EQ(Told(Opcode::PaokuPrepareRequest), 1);
    Grant();
    Start();
    Run(3.2);
    EXPECT_EQ(area->Segment(), GameSegment::coming);
    // Taken by the hand anew, since the start of a race makes them let go of what held them.
    isWithAFriend();
    GoTo(atFinish);
    Run(0.5);
    EXPECT_EQ(area->Segment(), GameSegment::coming) << "nobody is carried to the finish";
}

TEST_F(StartAreaTest, WhoSitsAtTheStartGetsUpToRace) {
    Area();
    GoTo(atStart);
    Grant();
    bool sits = true;
    // The callback is how whoever holds the avatar learns that it is taken away. Start() has to
    // trigger it before the race can have them.
    PlayerController::GetInstance()->Take([&] { sits = false; });
    Start();
    EXPECT_FALSE(sits);
    EXPECT_TRUE(IsNear(atStart));
}

TEST_F(StartAreaTest, TheNextRaceHasTheWholeCourseBeforeIt) {
    constexpr Vector3 ahead = {0, 0, 12};
    Area();
    auto settings = Create<ObjComponentConfig::RevivePointComponentData>();
    // One point with default values, so reviving there means the gate's own place, halfway along
    // the course.
    settings->points = {Create<ObjComponentConfig::RevivePoint>()};
    auto gate = Create<Node>("gate")->Add<RevivePointComponent>();
    gate->ThisNode().SetPosition(ahead);
    gate->Init(settings);
    GoTo(atStart);
    Grant();
    Start();
    Run(4);
    OwnPlayer()->TriggerRevivePoint(gate);
    // Falling into a trap sends the avatar to the last revive point it touched, which makes the
    // remembered point visible.
    auto fall = [] {
        OwnPlayer()->TriggerGameComponent(MoxEventType::GameComponentTrigger::TriggerTrap, nullptr);
    };
    fall();
    EXPECT_TRUE(IsNear(ahead));
    GoTo(atFinish);
    // Passing the finish must have forgotten the gate, or a fall in the next race would skip part
    // of the course.
    fall();
    EXPECT_FALSE(IsNear(ahead));
    GoTo(atStart);
    Start();
    Run(4);
    OwnPlayer()->TriggerRevivePoint(gate);
    // The second way a run can end, by the server's push while still on the course, must forget
    // the gate as well.
    Finish(); // in time for nobody
    fall();
    EXPECT_FALSE(IsNear(ahead));
}

// The race ended while their link was lost, and nobody counts their run any more.
TEST_F(StartAreaTest, WhoComesBackAfterTheEndOfARaceIsntThrough) {
    Area(R"(, "gameTotalTime": 10)");
    GoTo(atStart);
    Grant();
    Start();
    Run(4);
    GoTo(away);
    engine::RunFrame(20);
    // The time ran out during the sleep and the link is back now, so reaching the finish is
    // neither reported nor rewarded with the way home.
    Watcher::Dispatch(MessageTypes::RoomJoinOK);
    GoTo(atFinish);
    EXPECT_EQ(Told(Opcode::PaokuPassNotify), 0);
    EXPECT_TRUE(IsNear(atFinish));
}

TEST_F(StartAreaTest, AnAreaAsksForTheStart) {
    Area(R"(, "gameStartCondition": 2)");
    GoTo(atStart); // at once, before the server knows them
    EXPECT_EQ(Told(Opcode::PaokuStartNotify), 0);
    // Acceptance is what triggers the request to start; sent earlier, it would come from someone
    // the server doesn't have yet.
    Grant();
    EXPECT_EQ(Told(Opcode::PaokuStartNotify), 1);
}

// The first area's answer comes when they stand in the second one.
TEST_F(StartAreaTest, WhoWalksOnToTheNextAreaWaitsOnlyThere) {
    auto first = Area(), second = Area();
    second->ThisNode().SetPosition({9, 0, 0});
    for (bool isLinkLost : {false, true}) {
        SCOPED_TRACE(isLinkLost);
        server->received.clear();
        GoTo({3.5f, 0, 0});
        if (isLinkLost) // and is back
            Watcher::Dispatch(MessageTypes::RoomJoinOK);
        GoTo({9, 0, 0});
        // One request for each area, and one more from the first if the link was back while they
        // stood in it.
        EXPECT_EQ(Told(Opcode::PaokuPrepareRequest), 2 + isLinkLost);
        Protos::PaokuPrepareResponse response;
        response.Result.Make().Code = 0;
        // The answers come in the order of the areas: the first is for the area they have left,
        // which must give its place back, the second for the one they stand in.
        for (unsigned match : {8, 9}) {
            response.PaokuInfo.Make().GameId = match;
            Say(Opcode::PaokuPrepareResponse, response);
        }
        EXPECT_EQ(Told(Opcode::PaokuLeaveNotify), 1) << "of the first one";
        EXPECT_EQ(first->Segment(), GameSegment::none);
        EXPECT_EQ(second->Segment(), GameSegment::enter);
        GoTo(away);
    }
}

// Some servers tell all that the race begins, and answer the last one who came afterwards.
TEST_F(StartAreaTest, WhoseAnswerComesAfterTheStartIsThroughAllTheSame) {
    auto area = Area();
    GoTo(atStart);
    Start();
    // The late answer must not throw them back to waiting: the countdown goes on, and the pass at
    // the finish still counts.
    Grant();
    Run(3.2);
    EXPECT_EQ(area->Segment(), GameSegment::coming);
    GoTo(atFinish);
    EXPECT_EQ(Told(Opcode::PaokuPassNotify), 1);
}

// Many builders put the start where people arrive.
TEST_F(StartAreaTest, WhoArrivesInsideTheAreaWaitsForTheRace) {
    // They step in before the room is joined. Joining then has to make up for it with exactly one
    // request, without their moving.
    CLoadComponent::GetInstance()->isroomJionNet = false;
    Area();
    GoTo(atStart);
    CLoadComponent::GetInstance()->isroomJionNet = true;
    Watcher::Dispatch(MessageTypes::RoomJoinOK);
    Run(2);
    EXPECT_EQ(Told(Opcode::PaokuPrepareRequest), 1);
}
