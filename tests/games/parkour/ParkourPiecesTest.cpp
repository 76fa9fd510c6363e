// The pieces of a parkour course: which come, and what stands there of them.
#include "games/parkour/ParkourDraw.h"
#include "games/parkour/ParkourTrack.h"
#include "tests/World.h"
#include "tests/components/Thing.h"

#include <set>

// Builds small pieces out of bare nodes and checks which of their parts show, how they join and
// how they start again; the tests further down draw the names of pieces from ParkourDraw by level.
// Track makes the nodes before it adds the ParkourTrack and calls Begin, whose number decides what
// shows under "Random_ways". Shown turns that choice into text, so that pieces can be compared.
class TrackTest : public World {
protected:
    // One of three ways, of which the last one has two ends.
    static Ref<ParkourTrack> Track(unsigned chance) {
        auto piece = Create<Node>("piece");
        Create<Node>("track_start", piece)->SetLocalPosition({1, 0, -2});
        Create<Node>("track_end", piece)->SetLocalPosition({1, 3, 18});
        auto ways = Create<Node>("Random_ways", piece);
        for (const char* name : {"left", "right", "random_middle"})
            Create<Node>(name, ways);
        for (const char* name : {"high", "low"})
            Create<Node>(name, ways->Find("random_middle"));
        auto track = piece->Add<ParkourTrack>();
        track->Begin(chance);
        return track;
    }
    // Goes down only into parts that are switched on. The inner call ends its name with a space
    // and the outer one adds another, hence the two spaces after "random_middle/high".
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
        // Builds a new piece with each call, so equal texts mean that the number alone decides.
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
    // From its start (1, 0, -2) to its end (1, 3, 18) a piece goes on by (0, 3, 20), so one that
    // starts at (1, 3, 18) ends at (1, 6, 38).
    EXPECT_EQ(second->EndPos(), Vector3(1, 6, 38));
}

// A bridge, for instance, sinks once each time that its piece comes.
TEST_F(TrackTest, WhatMovesOnceMovesAgainWhenThePieceComesBack) {
    auto piece = Create<Node>("piece");
    Create<Node>("track_start", piece);
    Create<Node>("track_end", piece)->SetLocalPosition({0, 0, 18});
    PlaceThing(piece, "piece", R"({"componentkey": "TagComponent"})");
    auto bridge = Create<Node>("bridge", piece);
    PlaceThing(
        bridge, "bridge",
        R"({"componentkey": "TweenBinderSave", "triggerType": 2, "loopType": 0, "tweenSets": [
                   {"RunTimes": 1, "LocalPosition": {"x": 0, "y": -3, "z": 5}, "LocalRotate": {"w": 1},
                    "LocalScale": {"x": 1, "y": 1, "z": 1}}]})");
    auto track = piece->Add<ParkourTrack>();
    track->Begin(1);
    for (int showing = 1; showing <= 2; ++showing) {
        SCOPED_TRACE(showing);
        piece->SetActive(false);
        Run(5); // elsewhere others are run over
        track->Reset();
        piece->SetActive(true);
        Run(0.1);
        // The first round leaves the bridge at -3. To be above -0.5 in the second, it must have
        // gone back up before it sinks again.
        EXPECT_GT(bridge->LocalPosition().y, -0.5f);
        Run(3);
        EXPECT_NEAR(bridge->LocalPosition().y, -3, 0.01f);
    }
}

// -- Without an end ----------------------------------------------------------------------------------------------------

// "a0" to "a9", and so on.
static ParkourDraw FortyPieces() {
    ParkourDraw draw;
    for (char difficulty : std::string("dcba"))
        for (int piece = 0; piece < 10; ++piece)
            draw.Add(difficulty + ToText(piece), std::string(1, difficulty));
    return draw;
}

TEST(ParkourDraw, HarderPiecesComeLater) {
    // The limits are tested from both sides: "c" is missing at level 4 and there at 5, "a" is
    // still there at 19 and gone at 20.
    const struct {
        int level;
        const char* difficulties;
    } cases[] = {{0, "ab"},    {4, "ab"},   {5, "abc"}, {10, "abcd"},
                 {19, "abcd"}, {20, "bcd"}, {99, "bcd"}};
    for (const auto& one : cases) {
        std::set<char> seen;
        // Takes a new draw each time, as one that remembers its last pieces couldn't choose
        // freely. The set sorts the letters, which the expected text relies on.
        for (int i = 0; i < 200; ++i)
            seen.insert(FortyPieces().GetRandomTrackId(one.level)[0]);
        EXPECT_EQ(std::string(seen.begin(), seen.end()), one.difficulties) << one.level;
    }
}

TEST(ParkourDraw, APieceComesAgainOnlyAfterManyOthers) {
    auto draw = FortyPieces();
    std::vector<std::string> drawn;
    for (int level = 0; level < 300; ++level)
        drawn.push_back(draw.GetRandomTrackId(level));
    // Compares each piece with the 20 before it. From level 20 on, three difficulties with ten
    // pieces each remain, so at least ten are free to be drawn.
    for (std::size_t i = 20; i < drawn.size(); ++i)
        EXPECT_EQ(std::count(drawn.begin() + long(i) - 20, drawn.begin() + long(i), drawn[i]), 0);
}

TEST(ParkourDraw, AFewPiecesAreEnough) {
    ParkourDraw draw;
    for (int piece = 0; piece < ParkourDraw::Fewest; ++piece)
        draw.Add(ToText(piece), "a");
    std::vector<std::string> drawn;
    // From level 20 on no "a" would be due, but there is nothing else here, so the draw has to
    // make do with what it has.
    for (int level = 0; level < 100; ++level)
        drawn.push_back(draw.GetRandomTrackId(level));
    // Looks at six pieces in a row, the one at i and the five before it; none may come twice.
    for (std::size_t i = 5; i < drawn.size(); ++i)
        EXPECT_EQ(std::set(drawn.begin() + long(i) - 5, drawn.begin() + long(i) + 1).size(), 6u);
}
