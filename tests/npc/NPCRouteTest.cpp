// Where people are who walk by the clock.
#include "npc/ai/NPCRoute.h"

#include "tests/World.h"

using namespace ObjComponentConfig;

namespace {

// A route is worked out from the settings and a home position, and At then answers for any second
// without stepping through time. Tests fill the settings with Add, in whatever order they like.
class NPCRouteTest : public World {
protected:
    NPCRouteTest() {
        settings->onlyId = "pearl";
        settings->mMoveState = "Point";
        settings->mStartState1Id = "a";
    }
    void Add(const char* id, const char* next, Vector3 place, float wait, float speed = 1) {
        auto state = Create<NPCRoleAiStateComponentDataList1>();
        state->Id = id;
        state->NextId = next;
        state->Pos = place;
        state->DelayTime = wait;
        state->MoveSp = speed;
        state->MoveAction = "walk";
        state->DelayAction = "idle, sit";
        settings->mState1.push_back(state);
    }
    Shared<NPCRoleAiStateComponentData> settings = Create<NPCRoleAiStateComponentData>();
};

} // namespace

TEST_F(NPCRouteTest, GoesRoundByTheClock) {
    // The first in the list isn't the start: mStartState1Id names "a". She waits there 3 seconds,
    // needs 4 for the way to "b" at speed 1, and 2 for the way back at the speed 2 of "b".
    Add("b", "a", {4, 0, 0}, 0, 2);
    Add("a", "b", {0, 0, 0}, 3);
    NPCRoute route(*settings, {});
    EXPECT_FLOAT_EQ(float(route.Length()), 3 + 4 + 2);
    struct Case {
        double second;
        float x;
        const char *action, *state;
    } cases[] = {{0, 0, "idle", "a"},      {2.9, 0, "idle", "a"}, {5, 2, "walk", "a"},
                 {8, 2, "walk", "b"},      {9, 0, "sit", "a"},    {-1, 2, "walk", "b"},
                 {9e6 + 5, 2, "walk", "a"}};
    for (const Case& c : cases) {
        auto moment = route.At(c.second);
        EXPECT_NEAR(moment.place.x, c.x, 1e-3) << c.second;
        EXPECT_EQ(moment.action, c.action) << c.second;
        EXPECT_EQ(moment.state, c.state) << c.second;
    }
}

TEST_F(NPCRouteTest, SurvivesWhatAnybodyMayHaveWritten) {
    EXPECT_EQ(NPCRoute(*settings, {1, 2, 3}).At(50).place, Vector3(1, 2, 3)) << "no places";
    settings->mStartState1Id = "lost";
    Add("a", "nowhere", {}, 0, 0);
    settings->mState1.push_back(nullptr);
    EXPECT_EQ(NPCRoute(*settings, {}).Length(), 0) << "a day without length";
    // With a length of zero there is no round to fold 7 into, so this must not divide by it. The
    // unknown start falls back to the first state.
    EXPECT_EQ(NPCRoute(*settings, {}).At(7).state, "a");
    settings->mState1[0]->NextId = "b";
    // "b" leads to itself with a negative wait and speed, and "a" has the speed 0. The length must
    // still come out finite and positive.
    Add("b", "b", {2, 0, 0}, -5, -1);
    double length = NPCRoute(*settings, {}).Length();
    EXPECT_GT(length, 1);
    EXPECT_LT(length, 10);
}

TEST_F(NPCRouteTest, WanderersGoTheSameWayForEverybody) {
    settings->mMoveState = "Radius";
    settings->mState2 = Create<NPCRoleAiStateComponentDataList2>();
    settings->mState2->Radius = 5;
    settings->mState2->MoveSp = 1;
    settings->mState2->MoveMinTime = 2;
    settings->mState2->MoveMaxTime = 4;
    settings->mState2->DelayTime = 1;
    settings->mState2->MoveAction = "walk";
    NPCRoute one(*settings, {10, 0, 0}), other(*settings, {10, 0, 0});
    // The id changes only after the first two routes are made, so it is the one thing in which the
    // third differs.
    settings->onlyId = "opal";
    NPCRoute another(*settings, {10, 0, 0});
    bool isAnother = false;
    double walked = 0;
    for (double second = 0; second < one.Length(); second += 0.1) {
        auto moment = one.At(second);
        EXPECT_EQ(moment.place, other.At(second).place);
        isAnother |= moment.place != another.At(second).place;
        EXPECT_LE(std::abs(moment.place.x - 10), 5);
        EXPECT_LE(std::abs(moment.place.z), 5);
        // Adds up the time of one unbroken walk and starts again at each rest. The limit is the
        // MoveMaxTime of 4 with room for one step of 0.1 and rounding.
        walked = moment.way == Vector3::Zero ? 0 : walked + 0.1;
        EXPECT_LE(walked, 4.15);
    }
    EXPECT_TRUE(isAnother);
}
