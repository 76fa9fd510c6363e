/*
 * Checks how a written way becomes points, and how the line that shows it follows the user. The
 * line is looked up in the world as a Polyline, so the tests see what is drawn and not what the
 * guide remembers.
 */
#include "engine/draw/Polyline.h"
#include "tasks/scenetasks/CreatGuiderLinerender.h"
#include "tasks/scenetasks/InSceneTaskData.h"
#include "tests/World.h"

using InSceneTaskTest = World;

TEST_F(InSceneTaskTest, ReadsTheWayThere) {
    // The fourth number of the first point is the distance. Parts with too few numbers, or with
    // something that is no finite number, are left out.
    auto way = InSceneTaskData::ReadWay("1,2,3,5;4,5,6;7,8;nan,0,0;x");
    EXPECT_EQ(way.points, std::vector<Vector3>({{1, 2, 3}, {4, 5, 6}}));
    EXPECT_EQ(way.distance, 5);
    EXPECT_EQ(InSceneTaskData::ReadWay("1,2,3,5").distance, 0);
    EXPECT_TRUE(InSceneTaskData::ReadWay("").points.empty());
}

TEST_F(InSceneTaskTest, OneWayShowsAtATime) {
    // With no line or several, this gives a default point, which is neither of the goals.
    auto shown = [] {
        auto lines = Node::FindBehaviours<engine::Polyline>();
        return lines.size() == 1 ? lines[0]->Points().back() : Vector3();
    };
    const Vector3 pond = {10, 0, 0}, parcel = {0, 0, 10};
    CreatGuiderLinerender lesson({{}, pond});
    EXPECT_EQ(shown(), pond);
    {
        CreatGuiderLinerender errand({{}, parcel});
        EXPECT_EQ(shown(), parcel);
    }
    Run(0.04);
    EXPECT_EQ(shown(), pond) << "which is still to be done";
}

TEST_F(InSceneTaskTest, TheDotsBeginAtTheUser) {
    CreatGuiderLinerender guide({{0, 0, 0}, {10, 0, 0}, {10, 0, 10}}, 2);
    auto shown = Node::FindBehaviour<engine::Polyline>();
    const std::pair<Vector3, std::vector<Vector3>> ways[] = {
        {{1, 0, 0}, {{1, 0, 0}, {10, 0, 0}, {10, 0, 10}}},
        {{9, 0, 0}, {{9, 0, 0}, {10, 0, 0}, {10, 0, 10}}}, // before the corner
        {{10, 0, 4}, {{10, 0, 4}, {10, 0, 10}}},
        {{10, 0, 9}, {{10, 0, 9}, {10, 0, 10}}},
    };
    for (const auto& [user, dots] : ways) {
        guide.SetStartIndexPath(user);
        EXPECT_EQ(shown->Points(), dots);
        // Of these places just the last, 1 away from the end, is near enough; the one before is 6
        // away.
        EXPECT_EQ(guide.HasArrived(), user.z == 9) << user.x << " " << user.z;
    }
    EXPECT_FALSE(guide.PointBothDistance(0, 7));
    guide.Destory();
    Run(0.04);
    EXPECT_FALSE(shown);
}
