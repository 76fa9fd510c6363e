/*
 * Checks random choice, rounding, angles, attack ranges and jump arcs against values worked out by
 * hand. Random results are gathered in sets over many draws and compared as a whole, the rest is
 * compared value by value. Only the attack test needs a node, for the place and the view of the
 * player.
 */
#include "tests/World.h"
#include "util/EMath.h"
#include "util/GameTool.h"
#include "util/UtilTool.h"

#include <set>

using GeometryToolsTest = World;

TEST_F(GeometryToolsTest, ChanceKeepsItsBounds) {
    // With 300 draws from at most three values, a value that can come is practically sure to come,
    // so the sets may be compared exactly.
    std::set<int> both, below;
    for (int i = 0; i < 300; ++i) {
        // GetRandomInt takes its bounds in either order and can return both of them, whereas
        // Random with integers leaves out the upper one unless both are equal.
        both.insert(GameTool::GetRandomInt(5, 3));
        below.insert(GameTool::Random(3, 5));
        float number = GameTool::Random(-1.0f, 2.0f);
        EXPECT_TRUE(number >= -1 && number <= 2) << number;
    }
    EXPECT_EQ(both, (std::set{3, 4, 5}));
    EXPECT_EQ(below, (std::set{3, 4}));
    EXPECT_EQ(GameTool::Random(4, 4), 4);

    std::set<std::vector<int>> orders;
    for (int i = 0; i < 300; ++i) {
        auto all = GameTool::GetRandomSequence(3, 3);
        EXPECT_EQ(std::set<int>(all.begin(), all.end()), (std::set{0, 1, 2}));
        orders.insert(all);
        auto some = GameTool::GetRandomSequence(50, 2);
        EXPECT_TRUE(some.size() == 2 && some[0] != some[1]);
    }
    // Three things have 3 * 2 * 1 = 6 orders, and each of them must turn up.
    EXPECT_EQ(orders.size(), 6u);
}

TEST_F(GeometryToolsTest, RoundsDownToDecimalsOrToQuarters) {
    EXPECT_FLOAT_EQ(UtilTool::GetFloat(1.29f), 1.2f);
    // Down means towards minus infinity: -1.21 becomes -1.3, not -1.2.
    EXPECT_FLOAT_EQ(UtilTool::GetFloat(-1.21f), -1.3f);
    EXPECT_FLOAT_EQ(UtilTool::GetFloat2(1.299f), 1.29f);
    // The nearest quarter counts: 1.13 * 4 = 4.52 goes to 5, hence 1.25. The tie 0.125 * 4 = 0.5
    // goes to 0.
    for (auto [value, snapped] : {std::pair{1.1f, 1.0f}, {1.13f, 1.25f}, {0.125f, 0.0f}})
        EXPECT_EQ(UtilTool::GetFloat2342(value), snapped);
}

TEST_F(GeometryToolsTest, AnglesAndSidesFollowFromTwoDirections) {
    // GetAngleDir2 is positive clockwise and stays within 180 either way. GetAngleDir3 below
    // counts the other way round and up to 360, so the same pair gives 90 there. The two can't be
    // exchanged.
    EXPECT_FLOAT_EQ(GameTool::GetAngleDir2({1, 0}, {0, 1}), -90);
    EXPECT_FLOAT_EQ(GameTool::GetAngleDir2({0, 1}, {1, 0}), 90);
    EXPECT_FLOAT_EQ(GameTool::GetAngleDir2({0, 1}, {0, -3}), 180);
    EXPECT_FLOAT_EQ(GameTool::GetAngleDir2({}, {1, 0}), 0);
    EXPECT_FLOAT_EQ(GameTool::GetAngleDir3({1, 0, 0}, {0, 1, 0}), 90);
    EXPECT_FLOAT_EQ(GameTool::GetAngleDir3({0, 1, 0}, {1, 0, 0}), 270);
    // The point of the line through the first two places that lies nearest to the third.
    EXPECT_EQ(GameTool::DotAtDir({0, 1, 0}, {10, 1, 0}, {3, 7, 2}), (Vector3{3, 1, 0}));

    EXPECT_EQ(UtilTool::RotateRound({2, 0, 0}, {1, 0, 0}, Vector3::Up, 90), (Vector3{1, 0, -1}));
    // The side is level, at right angles to the way and turned away from `from`. Its length
    // differs: 2 and 3 for ways along an axis, where the height of 5 is dropped, but 1 for the
    // slanting way.
    struct {
        Vector3 way, from, side;
    } cases[] = {
        {{2, 0, 0}, {0, 0, 1}, {0, 0, -2}},
        {{2, 0, 0}, {0, 0, -1}, {0, 0, 2}},
        {{0, 5, 3}, {1, 0, 0}, {-3, 0, 0}},
        {{1, 0, 1}, {0, 0, 1}, Vector3{1, 0, -1}.Normalised()},
    };
    for (const auto& c : cases)
        EXPECT_EQ(UtilTool::GetVerticalDir(c.way, c.from), c.side);
    // The part that runs into the wall is taken out, not turned back: a mirror would give (1, 0,
    // 1).
    EXPECT_EQ(UtilTool::VectorReflect({1, 0, -1}, {0, 0, 1}), (Vector3{1, 0, 0}));
}

TEST_F(GeometryToolsTest, AttacksReachWhatIsNearOrInFront) {
    auto player = Create<Node>("player");
    player->SetPosition({10, 3, 10});
    player->SetAngles({0, 90, 0}); // looks along x
    // Angles are counted from the player's view, hence the added 90. The places lie at height 0
    // and the player stands at 3, so the test also shows that height doesn't count.
    auto at = [](float distance, float angle) {
        Vector3 way = Quaternion::FromAngles({0, angle + 90, 0}) * Vector3::Forward;
        return Vector3{10, 0, 10} + way * distance;
    };
    // The 35 degrees hold to each side, up to 1.5 away. Within 0.5 the angle is ignored, so 0.4
    // behind the player is reached and 0.6 is not.
    struct {
        float distance, angle;
        bool reached;
    } cases[] = {{0.4f, 180, true}, {1.4f, 30, true},  {1.4f, -30, true},
                 {1.4f, 40, false}, {1.6f, 30, false}, {0.6f, 180, false}};
    for (const auto& c : cases)
        EXPECT_EQ(UtilTool::CheckSector(at(c.distance, c.angle), player, 35, 1.5f, 0.5f), c.reached)
            << c.distance << " m, " << c.angle << " degrees";
    // A near distance of 0 is replaced by 1.5 / 5 = 0.3.
    EXPECT_TRUE(UtilTool::CheckSector(at(0.29f, 180), player, 35, 1.5f, 0)); // a fifth of the way
    EXPECT_FALSE(UtilTool::CheckSector(at(0.31f, 180), player, 35, 1.5f, 0));
}

TEST_F(GeometryToolsTest, JumpsFollowAnArc) {
    Vector3 start{0, 1, 0}, end{4, 1, 2};
    EXPECT_EQ(EMath::Parabola(start, end, 3, 0), start);
    EXPECT_EQ(EMath::Parabola(start, end, 3, 1), end);
    // Halfway, the full height is added to the middle of the straight line: 1 + 3 = 4.
    EXPECT_EQ(EMath::Parabola(start, end, 3, 0.5f), (Vector3{2, 4, 1}));
    EXPECT_EQ(EMath::Parabola(Vector2{0, 0}, Vector2{4, 2}, 1, 0.5f), (Vector2{2, 2}));
}
