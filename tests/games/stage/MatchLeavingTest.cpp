// However far a match has come, whoever leaves it finds home and the next room as they were.
#include "engine/animation/Animator.h"
#include "games/module/MoxGameStateManager.h"
#include "games/stage/DANGameMain.h"
#include "games/stage/DANGameStage.h"
#include "hub/jumps/NewJumpView.h"
#include "player/others/AiController.h"
#include "room/GameExit.h"
#include "room/Whereabouts.h"
#include "tests/games/NextRoom.h"

using DANGame::DANGameMain;
using Mox_HL::GameState;

namespace {

Ref<DANGameMain> match() { return DANGameMain::Instance(); }
// False, too, while there is no match or it has no state manager yet, so it can be polled from the
// first frame to the last.
bool Is(GameState state) {
    return match() && match()->GetStateManager() &&
           match()->GetStateManager()->StateAskedFor() == state;
}
bool Stands(const char* node) { return bool(Node::FindInWorld(node)); }

class MatchLeavingTest : public NextRoom {
protected:
    // People of the server's own take the other seats. All but the loading goes fast.
    void Play(bool (*until)()) {
        // The rate changes on the way: fast up to the loading page, slow while the stage loads,
        // and fast again from there. Because until() is part of both waits before the last, a step
        // reached early ends them at once.
        server->Make("games", "rate=30");
        HomeController::GetInstance()->JumpToRefreshScene(Room("party-paint", "", MSceneType::DAN));
        Await([=] { return until() || Stands("DANLoadSceneView"); });
        server->Make("games", "rate=3");
        Await([=] { return until() || Is(GameState::Playing); });
        // If it went faster, the result might come and go within a slow frame.
        server->Make("games", "rate=10");
        Await(until);
    }
    // The half second lets what was told to go be gone. After that neither the match, nor the
    // other people's avatars, nor a page or scene of it may be found.
    static void ExpectNothingLeft() {
        Run(0.5);
        EXPECT_FALSE(match());
        EXPECT_TRUE(AiController::GetInstance()->All().empty());
        for (const char* part :
             {"DANGameMain", "StageNode_TuYa", "DANStageSettlementScene", "DANMatchScene",
              "DANMatchView", "DANLoadSceneView", "DANGameView", "DANOverView"})
            EXPECT_FALSE(Stands(part)) << part;
    }
};

} // namespace

// Each step plays a new match up to its point, leaves, and then visits an ordinary room, so
// leftovers of one round would also upset the next.
TEST_F(MatchLeavingTest, LeavesNothingBehind) {
    struct {
        const char* name;
        bool (*isReached)();
    } steps[] = {
        {"the stage loads", [] { return match() && match()->mstage && match()->mstage->Scene(); }},
        {"its film runs", [] { return Is(GameState::Start); }},
        {"it is played", [] { return Is(GameState::Playing); }},
        {"they see who did well", [] { return Stands("DANStageSettlementScene"); }},
        {"the podium loads", [] { return match() && !match()->scores().empty(); }},
    };
    bool isLinkLost = false;
    for (const auto& step : steps) {
        SCOPED_TRACE(step.name);
        Play(step.isReached);
        // exchange gives the old value while flipping the flag: the first, third and fifth step
        // quit, the second and fourth lose the link.
        if (std::exchange(isLinkLost, !isLinkLost))
            RoomSync::GetInstance()->Reconnection();
        else
            match()->GameQuit();
        AwaitNode("UIMain");
        ExpectNothingLeft();
        Enter("moon-garden");
        ExpectUsual(step.name);
        HomeController::GetInstance()->BackHome();
        AwaitNode("UIMain");
    }
}

TEST_F(MatchLeavingTest, AfterTheirFirstMatchNewcomersSeeTheirAvatar) {
    *NewJumpView::IsBackNew = true;
    // The flag is set once, before both rounds. Leaving the first match has to lead to the
    // newcomers' page and use the flag up, so that the second leads to the usual home.
    for (const char* page : {"UINewMain", "UIMain"}) {
        Play([] { return bool(match()); });
        match()->GameQuit();
        AwaitNode(page);
    }
}

TEST_F(MatchLeavingTest, WinnersStayOnThePodiumWhoeverLeavesOrLosesTheLink) {
    Play([] { return Is(GameState::Over); });
    // Winners are counted by the animators below the match's own node, not by the list of avatars,
    // which empties as people leave.
    auto standing = [] { return match()->ThisNode().GetAllBelow<engine::Animator>().size(); };
    const auto winners = standing();
    EXPECT_GE(winners, 3u);
    Await([] { return AiController::GetInstance()->All().empty(); });
    Run(0.1);
    EXPECT_EQ(standing(), winners);
    // Losing the link in the middle of a match leads home, but once it is over the podium has to
    // stay.
    RoomSync::GetInstance()->Reconnection();
    Run(0.5);
    ASSERT_TRUE(Is(GameState::Over));
    EXPECT_EQ(standing(), winners);
}

TEST_F(MatchLeavingTest, WhoIsCalledElsewhereGoesAsTheMatchEnds) {
    Play([] { return Is(GameState::Playing); });
    bool isElsewhere = false;
    // The callback is held back while they play and has to come by itself when the match ends,
    // with nobody quitting.
    Whereabouts::LeaveFirst([&] { isElsewhere = true; });
    EXPECT_FALSE(isElsewhere) << "who plays is asked";
    Await([&] { return isElsewhere; });
    ExpectNothingLeft();
    EXPECT_FALSE(GameExit::GetInstance()->ShowsResult()) << "it would keep them in the next match";
}
