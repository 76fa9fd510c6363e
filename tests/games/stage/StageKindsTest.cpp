// What is special in single stages of a match.
#include "components/framework/GObjRayCheckComponent.h"
#include "config/account/MainAccountData.h"
#include "core/module/HEventMain.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Theme.h"
#include "games/module/SpriteCountTime.h"
#include "games/stage/DANGameMain.h"
#include "games/stage/DANGameModel.h"
#include "games/stage/DANGameStage.h"
#include "games/stage/kinds/DANGameGlassController.h"
#include "net/socket/NetDispatcher.h"
#include "player/PlayerGameComponentManager.h"
#include "player/playing/GamePlayer.h"
#include "player/playing/GamePlayerManager.h"
#include "tests/SignedIn.h"
#include "tests/TemplateText.h"
#include "tests/player/OwnAvatar.h"

using DANGame::DANGameMain, Mox_HL::EventType, Mox_HL::HEventMain;

// -- The clock ---------------------------------------------------------------------------------------------------------

struct StageClockTest : World {};

// The accent colour depends on both values a clock is told. From 57 to 29 no call says 30, yet the
// colour turns, so a check for exactly 30 would fail here. From 20 to 19 both values lie below the
// mark and the colour stays as it was.
TEST_F(StageClockTest, TurnsWithTheLastHalfMinuteAlsoWhenTheRestIsCutShort) {
    for (auto [before, now, turns] :
         // The second kind of stage shows no more than 30.
         {std::tuple(31, 30, true), {57, 29, true}, {20, 19, false}}) {
        // Each case gets a clock of its own, because a colour turned by the case before would
        // otherwise decide the next one.
        auto clock = BuildText("SpriteCountTime:\n/timetext: {text: }")->Get<SpriteCountTime>();
        clock->OpenForm();
        clock->UpdataTime(before);
        clock->UpdataTime(now);
        const Colour colour =
            clock->ThisNode().FindDeep("timetext")->Get<engine::Label>()->Colour();
        EXPECT_EQ(colour == engine::Theme::Current().colours["accent"], turns) << now;
    }
}

// -- Honeycomb ---------------------------------------------------------------------------------------------------------

class PaneTest : public World {
protected:
    // A pane as `args` say, 10 m up.
    Ref<DANGameGlassController> Pane(const char* args) {
        // The controller and the mesh sit on the node itself, while the model is its child and
        // exists before InitCont runs. The tests read the sinking from the model's height. A
        // second call replaces `model` and `mesh`, so the checks then look at the newer pane.
        auto node = Create<Node>("pane");
        node->SetPosition({0, 10, 0});
        model = Create<Node>("model", node);
        mesh = node->Add<engine::MeshRenderer>();
        auto pane = node->Add<DANGameGlassController>();
        pane->InitCont("id", args);
        return pane;
    }
    float Height() const { return model->Position().y; }

    Ref<Node> model;
    Ref<engine::MeshRenderer> mesh;
};

// With empty args a pane is 0.2 m lower after 0.4 s and gone somewhere between 0.9 and 1.1 s. The
// second step comes at 0.4 s. If it began the wait anew, the model would still be there at 1.1 s.
// Five more seconds show that such a pane doesn't come back.
TEST_F(PaneTest, GivesWayOnce) {
    auto pane = Pane("");
    pane->SetGlassDestory(false);
    Run(0.4);
    EXPECT_NEAR(Height(), 9.8f, 0.01f);
    pane->SetGlassDestory(false); // somebody else stepped on it
    Run(0.5);
    EXPECT_TRUE(model->IsActive());
    Run(0.2);
    EXPECT_FALSE(model->IsActive());
    Run(5);
    EXPECT_FALSE(model->IsActive());
}

TEST_F(PaneTest, DoesWhatItsArgsSay) {
    // The checks fall at 1.1 s, when the pane has sunk by 0.5 m, at 1.8 s, when model and mesh are
    // both off, and at 4.8 s, when both are back at the old height.
    auto pane = Pane("3|0.5|0.2|1|0.4");
    pane->SetGlassDestory(false);
    Run(1.1);
    EXPECT_NEAR(Height(), 9.5f, 0.01f);
    Run(0.7);
    EXPECT_FALSE(model->IsActive());
    EXPECT_FALSE(mesh->IsEnabled());
    Run(3);
    EXPECT_TRUE(model->IsActive());
    EXPECT_TRUE(mesh->IsEnabled());
    EXPECT_NEAR(Height(), 10, 0.01f);
    pane->SetGlassDestory(false); // now the pane holds
    Run(2);
    EXPECT_TRUE(model->IsActive());

    // Just the first field differs from the args above, and with a word there instead of a number
    // the pane is still gone after 10 s.
    auto lasting = Pane("never|0.5|0.2|1|0.4");
    lasting->SetGlassDestory(false);
    Run(10);
    EXPECT_FALSE(model->IsActive());
}

class RimTest : public OwnAvatar {
protected:
    RimTest() {
        auto manager = player->ThisNode().GetOrAdd<PlayerGameComponentManager>();
        manager->Init(Ref<Player>(player));
        // A capsule has width, so it can touch a pane that a single ray straight down from the
        // avatar's middle would miss. Both tests below place the avatar close to an edge and
        // depend on this.
        manager->componentcheck->SetCheckStyle(GObjRayCheckComponent::Capsule);
    }
    static Ref<Node> Pane(float x) {
        auto node = Create<Node>("pane"), collider = Create<Node>("collider", node);
        node->SetPosition({x, 10, 0});
        // The box reaches 1 m to either side of `x`, and its top is at 10 + 0.1 = 10.1 m. It hangs
        // on a child, so whoever hits it has to get from there to the controller on the parent.
        collider->Add<engine::BoxCollider>()->SetSize({2, 0.2f, 2});
        node->Add<DANGameGlassController>()->InitCont("id", "");
        return node;
    }
};

TEST_F(RimTest, WhoStandsOnTheRimOfAPaneFallsToo) {
    Pane(0);
    // The pane ends at x = 1, so the avatar's middle is 0.1 m beyond it, level with its top. The
    // pane has to count as stepped on from there, or the avatar would stay up on its rim.
    player->ThisNode().SetPosition({1.1f, 10.1f, 0});
    Run(3);
    EXPECT_LT(player->ThisNode().Position().y, 9);
}

TEST_F(RimTest, APaneTakesTheNextOneAlongOnlyOnceItIsGone) {
    Pane(0);
    auto next = Pane(2);
    // The panes meet at x = 1 and the avatar stands 0.15 m before that, near enough to the second
    // one to be caught by it when the first is gone.
    player->ThisNode().SetPosition({0.85f, 10.15f, 0});
    Run(0.8);
    // At 0.8 s the first pane still carries the avatar, so the second must not have moved. That
    // the avatar is below 9 m later shows that the second gave way in its turn.
    EXPECT_EQ(next->Position().y, 10);
    Run(3);
    EXPECT_LT(player->ThisNode().Position().y, 9);
}

// -- Paint -------------------------------------------------------------------------------------------------------------

class PaintStageTest : public SignedIn {};

TEST_F(PaintStageTest, ACellCountsForWhoPaintedItLast) {
    server->Make("games", "rate=3");
    bool stands = false;
    Callback<> generated = [&] { stands = true; };
    // Listening starts before the room is entered, so that the end of the building can't be
    // missed.
    HEventMain::EventOn(EventType::StageGenerateEnd, generated);
    Enter("party-paint", "", MSceneType::DAN);
    Await([&] { return stands; });

    std::vector<std::pair<int, int>> scores;
    Callback<int, int> counted = [&](int red, int blue) { scores.emplace_back(red, blue); };
    HEventMain::Register<int, int>(EventType::UpdataTeamScore, counted);
    constexpr int Red = 1, Blue = 2, Free = 1, Taken = 2;
    auto paint = [](int cell, int team, int type) {
        HEventMain::Send(EventType::CellOccupy, cell, team, type);
    };
    paint(0, Red, Free);
    paint(0, Red, Free); // the server says it to the painter as well
    paint(1, Red, Free);
    paint(0, Blue, Taken);
    paint(100000, Blue, Free);
    // Five calls give four reports. Painting cell 0 red again reports 1:0 once more without
    // counting it twice. Blue on cell 0 takes a point from red, so 2:0 becomes 1:1. The cell
    // number far outside the field reports nothing.
    const std::vector<std::pair<int, int>> expected = {{1, 0}, {1, 0}, {2, 0}, {1, 1}};
    EXPECT_EQ(scores, expected);
    // The callbacks hold references to locals of this test, so they have to be taken off before it
    // returns.
    HEventMain::UnRegister<int, int>(EventType::UpdataTeamScore, counted);
    HEventMain::EventOff(EventType::StageGenerateEnd, generated);
    HomeController::GetInstance()->BackHome();
    AwaitNode("UIHome11");
}

// Also on the clock: whoever got through first has left the others 30 seconds from then on.
TEST_F(PaintStageTest, WhoLoadsLateSeesWhatHasHappened) {
    // The first answer about the scene comes late, which leaves time to send the pushes below
    // before the stage is built.
    server->Make("room/roomScene", "delay=4&times=1");
    Enter("party-paint", "", MSceneType::DAN);
    server->Make("games", "rate=3"); // later: the stage is as long as always
    Await([] { return DANGameMain::Instance() && DANGameMain::Instance()->mstage; });
    auto match = DANGameMain::Instance();
    std::string other;
    for (const auto& id : match->gamemodel->useriddic.m_base_key())
        if (id != OwnId())
            other = id;
    std::vector<std::pair<int, int>> scores;
    Callback<int, int> counted = [&](int red, int blue) { scores.emplace_back(red, blue); };
    HEventMain::Register<int, int>(EventType::UpdataTeamScore, counted);
    int clock = 0;
    Callback<int> shown = [&](int left) { clock = left; };
    HEventMain::Register<int>(EventType::GamePlayingTime, shown);
    // The message is serialized and dispatched under its opcode's name, so it takes the client's
    // own way from the dispatcher on, as if it had come over the socket.
    auto hear = [](Network::Opcode id, const Protos::Message& message) {
        NetDispatcher::Dispatch(SocketEvent::NameOf(id), Any(message.Serialize()));
    };
    hear(Network::Opcode::EGameStartPush, Protos::EGameStartPush()); // the others don't wait
    hear(Network::Opcode::EStageStartPush, Protos::EStageStartPush());
    Protos::EStageCrossPush through;
    through.UserID = "zola";
    hear(Network::Opcode::EStageCrossPush, through);
    // The time is taken right after the first one is through, since the 30 seconds count from
    // there and not from when the stage is ready.
    const double then = Clock::SinceStart();
    Protos::EStageCellOccupyPush paint;
    paint.TeamId = paint.Type = 1;
    hear(Network::Opcode::EStageCellOccupyPush, paint);
    Protos::EStageOutPush out;
    out.UserID = other;
    hear(Network::Opcode::EStageOutPush, out);
    ::Await([&] { return !scores.empty(); });
    // If the score comes 4 s after that push, the clock has to show about 26. One that began at 30
    // when the stage was ready would be 4 s off, more than the tolerance of 1.5.
    EXPECT_NEAR(clock, std::max(30 - (Clock::SinceStart() - then), 0.), 1.5);
    EXPECT_EQ(scores[0], std::pair(1, 0));
    auto player = match->mstage->Players()->Find(other);
    EXPECT_TRUE(player && !player->playing) << other;
    HEventMain::UnRegister<int, int>(EventType::UpdataTeamScore, counted);
    HEventMain::UnRegister<int>(EventType::GamePlayingTime, shown);
    HomeController::GetInstance()->BackHome();
    AwaitNode("UIHome11");
}
