// What goes wrong between a match's stages, with the whole client and the server's own people.
#include "components/rules/TriggerEventComponent.h"
#include "core/module/HEventMain.h"
#include "engine/input/Touch.h"
#include "engine/ui/Label.h"
#include "games/module/MoxGameStateManager.h"
#include "games/stage/DANGameMain.h"
#include "games/stage/pages/DANLoadSceneForm.h"
#include "tests/SignedIn.h"

using DANGame::DANGameMain, Mox_HL::EventType, Mox_HL::HEventMain;

namespace {

class MatchTroubleTest : public SignedIn {
protected:
    MatchTroubleTest() { server->Make("games", "rate=3"); }
    static void Play(const char* room) { Enter(room, "", MSceneType::DAN); }
    // False while no toast is up, so it can be polled. Part of the text is enough.
    static bool Reads(std::string_view text) {
        auto toast = Node::FindInWorld("UniversalHnit");
        auto labels =
            toast ? toast->GetAllBelow<engine::Label>() : std::vector<Ref<engine::Label>>();
        return std::ranges::any_of(labels,
                                   [&](const auto& label) { return label->Text().contains(text); });
    }
};

} // namespace

TEST_F(MatchTroubleTest, WhoCantLoadAStageReadsWhyAndIsHome) {
    AllowErrors("request"); // the server refuses
    // Set before the match is entered, so the refusal meets the first stage's own loading.
    server->Make("room/roomScene", "refuse=404");
    Play("party-paint");
    // The message is awaited before home: a toast is there for a while only, the home page stays.
    Await([] { return Reads("didn't load"); });
    AwaitNode("UIMain");
    EXPECT_FALSE(DANGameMain::Instance());
    EXPECT_FALSE(RoomSync::GetInstance()->IsInRoom());
}

// The others don't wait for ever for somebody who loads.
TEST_F(MatchTroubleTest, WhoLoadsForTooLongReadsItAndIsHome) {
    // The scene's 20 is far longer than the 6 of the loading, so the stage is still on its way
    // when the time runs out.
    server->Make("room/roomScene", "delay=20");
    server->Make("games/loading", "delay=6");
    Play("party-paint");
    AwaitNode("timeimg"); // the stage loads
    EXPECT_TRUE(
        engine::Touch::Tap(Node::FindBehaviour<DANLoadSceneForm>()->ThisNode().Find("Leave")));
    // The question is left unanswered on purpose. It is still open when the client goes home by
    // itself, and has to vanish with the match.
    EXPECT_TRUE(Node::FindInWorld("LeaveGame")) << "who wants to leave is asked";
    Await([] { return Reads("took too long"); });
    AwaitNode("UIMain");
    EXPECT_FALSE(DANGameMain::Instance());
    EXPECT_FALSE(Node::FindInWorld("LeaveGame"));
}

TEST_F(MatchTroubleTest, WithoutAPodiumTheRankingStandsAlone) {
    AllowErrors("request"); // the server refuses
    server->Make("scene/sceneMineData", "refuse=7");
    Play("party-paint");
    AwaitNode("DANGameView");
    // Sped up once the stage's page is there, so that the match gets to its end soon.
    server->Make("games", "rate=30");
    AwaitNode("DANOverView");
    Run(0.5);
    // The ranking has to take the place of the stage's page even though the podium behind it never
    // came.
    EXPECT_FALSE(Node::FindInWorld("DANGameView"));
    EXPECT_FALSE(RoomService::IsAnyUnderWay()) << "whoever leaves now is asked";
}

TEST_F(MatchTroubleTest, WhoGetsNoSeatReadsWhyAndIsHome) {
    // The server's own words have to reach the player, not some general text.
    server->Make("rooms/EPrepareRequest", "refuse=7&message=Crowded");
    HomeController::GetInstance()->JumpToRefreshScene(Room("party-paint", "", MSceneType::DAN));
    Await([] { return Reads("Crowded"); });
    AwaitNode("UIMain");
    EXPECT_FALSE(DANGameMain::Instance());
}

// They stand in the finish, and the client asks again.
TEST_F(MatchTroubleTest, WhoseAnswerIsLostIsThroughAllTheSame) {
    Play("party-doll");
    Await([] {
        auto match = DANGameMain::Instance();
        auto state = match ? match->GetStateManager() : nullptr;
        return state && state->StateAskedFor() == Mox_HL::GameState::Playing;
    });
    // Loses one answer and lets the next through. It is set when play has begun, before the first
    // crossing is asked for.
    server->Make("rooms/EStageCrossRequest", "lose=1&times=1");
    int through = 0;
    Callback<> hear = [&] { ++through; };
    HEventMain::EventOn(EventType::StageCross, hear);
    auto finish = Create<ObjComponentConfig::TriggerEventComponentData>();
    finish->eventkey = "Winpoint";
    // Zero lets the first try go out at once; the wait then repeats it each half second, like
    // somebody who goes on standing in the finish.
    double next = 0;
    Await([&] {
        if (Clock::SinceStart() > next) {
            next = Clock::SinceStart() + 0.5;
            HEventMain::Send(EventType::TriggerEventComponent, finish, true, true);
        }
        return through > 0;
    });
    // However many tries it took, the crossing is announced once.
    EXPECT_EQ(through, 1);
    // The callback writes to a local variable, so it is taken off before that goes. This needs the
    // same object that was registered, hence its name.
    HEventMain::EventOff(EventType::StageCross, hear);
}
