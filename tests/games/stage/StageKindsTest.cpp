// What is special in single stages of a match.
#include "core/module/HEventMain.h"
#include "games/stage/DANGameMain.h"
#include "games/stage/kinds/DANGameGlassController.h"
#include "games/stage/kinds/DANGameStage_RandomRace.h"
#include "games/stage/kinds/RandomRaceTrack.h"
#include "tests/SignedIn.h"

#include <set>

using DANGame::DANGameMain, Mox_HL::EventType, Mox_HL::HEventMain;

// -- Honeycomb ---------------------------------------------------------------------------------------------------------

class PaneTest : public World {
protected:
    // As its args say, 10 m up.
    Ref<DANGameGlassController> Pane(const char* args) {
        auto node = Create<Node>("pane");
        node->SetPosition({0, 10, 0});
        model = Create<Node>("model", node);
        auto pane = node->Add<DANGameGlassController>();
        pane->InitCont("id", args);
        return pane;
    }
    float Height() const { return model->Position().y; }

    Ref<Node> model;
};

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
    auto pane = Pane("3|0.5|0.2|1|0.4");
    pane->SetGlassDestory(false);
    Run(1.1);
    EXPECT_NEAR(Height(), 9.5f, 0.01f);
    Run(0.7);
    EXPECT_FALSE(model->IsActive());
    Run(3);
    EXPECT_TRUE(model->IsActive());
    EXPECT_NEAR(Height(), 10, 0.01f);
    pane->SetGlassDestory(false); // it holds now
    Run(2);
    EXPECT_TRUE(model->IsActive());

    auto lasting = Pane("never|0.5|0.2|1|0.4");
    lasting->SetGlassDestory(false);
    Run(10);
    EXPECT_FALSE(model->IsActive());
}

// -- A course of pieces ------------------------------------------------------------------------------------------------

class TrackTest : public World {
protected:
    // One of three ways, of which the last one has two ends.
    static Ref<Mox_HL::RandomRaceTrack> Track(unsigned chance) {
        auto piece = Create<Node>("piece");
        Create<Node>("track_start", piece)->SetLocalPosition({1, 0, -2});
        Create<Node>("track_end", piece)->SetLocalPosition({1, 3, 18});
        auto ways = Create<Node>("Random_ways", piece);
        for (const char* name : {"left", "right", "random_middle"})
            Create<Node>(name, ways);
        for (const char* name : {"high", "low"})
            Create<Node>(name, ways->Find("random_middle"));
        auto track = piece->Add<Mox_HL::RandomRaceTrack>();
        track->Begin({}, chance);
        return track;
    }
    static std::string Shown(const Node& group) {
        std::string names;
        for (const Node* part : group.Children())
            if (part->IsSwitchedOn())
                names += part->Name() + (part->ChildCount() > 0 ? "/" + Shown(*part) : "") + " ";
        return names;
    }
};

TEST_F(TrackTest, EverybodySeesTheSameOfItsWays) {
    std::set<std::string> seen;
    for (unsigned chance = 0; chance < 40; ++chance) {
        auto ways = [&] { return Shown(*Track(chance)->ThisNode().Find("Random_ways")); };
        const std::string shown = ways();
        EXPECT_EQ(ways(), shown);
        seen.insert(shown);
    }
    EXPECT_EQ(seen, (std::set<std::string>{"left ", "right ", "random_middle/high  ",
                                           "random_middle/low  "}));
}

TEST_F(TrackTest, BeginsWhereTheLastOneEnds) {
    auto first = Track(1), second = Track(2);
    second->SetPosByStartPoint(first->EndPos());
    EXPECT_EQ(second->StartPos(), Vector3(1, 3, 18));
    EXPECT_EQ(second->EndPos(), Vector3(1, 6, 38));
}

// -- Paint -------------------------------------------------------------------------------------------------------------

class PaintStageTest : public SignedIn {};

TEST_F(PaintStageTest, ACellCountsForWhoPaintedItLast) {
    server->Make("games", "rate=3");
    bool stands = false;
    Callback<> generated = [&] { stands = true; };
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
    const std::vector<std::pair<int, int>> expected = {{1, 0}, {1, 0}, {2, 0}, {1, 1}};
    EXPECT_EQ(scores, expected);
    HEventMain::UnRegister<int, int>(EventType::UpdataTeamScore, counted);
    HEventMain::EventOff(EventType::StageGenerateEnd, generated);
    HomeController::GetInstance()->BackHome();
    AwaitNode("UIHome11");
}
