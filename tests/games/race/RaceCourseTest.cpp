// What keeps racers on a course and leads them over it, and who is still in the race.
#include "components/rules/TagComponent.h"
#include "config/account/MainAccountData.h"
#include "engine/physics/Physics.h"
#include "games/race/flow/SugarGameData.h"
#include "games/race/flow/SugarGameMap.h"
#include "games/race/flow/SugarHuashuiPath.h"
#include "proto/sugarman.pb.h"
#include "scene/RefreshSceneSpawn.h"
#include "tests/World.h"

namespace {

// Checks three parts of a race without running one: the barriers at both ends of a course, the
// path down a slide with a branch, and the list of who is still in. The constructor makes 7001 the
// own user, which GetSelf relies on. Course builds a scene with start and finish lines for the map
// to find, and Walls feels for barriers with rays. Points makes a row of nodes that serves as a
// path.
class RaceCourseTest : public World {
protected:
    RaceCourseTest() {
        AllowErrors("resolve host"); // of photos that hang there
        MainAccountData::Instance() = Create<MainAccountData>();
        MainAccountData::Instance()->userBase->user_id = "7001";
    }
    static Ref<RefreshSceneSpawn> Course() {
        auto document = Create<CustomScenesData>();
        document->scene_data = Create<SceneData>();
        auto spawn = Create<Node>("course")->Add<RefreshSceneSpawn>();
        spawn->Inti(document, {});
        Run(0.2);
        // Type 0 is a start and type 1 the finish. The second start at 60 mustn't be taken for the
        // first: the course is expected to begin at 0 and to lead 40 forward.
        for (auto [z, type] : {std::pair(0.f, 0), {40.f, 1}, {60.f, 0}}) {
            auto line = Create<Node>("line", &spawn->ThisNode());
            line->SetPosition({0, 0, z});
            auto data = Create<ObjComponentConfig::StartEndComponentData>();
            data->triggertype = type;
            data->colliderboxscale = "4,2,6";
            data->colliderboxpos = "0,1,0";
            line->Add<StartEndComponent>()->Init(data);
        }
        Run(0.1);
        return spawn;
    }
    // How many sides of that place are closed.
    static int Walls(Vector3 centre) {
        Run(0.05);
        int walls = 0;
        for (Vector3 way : {Vector3::Right, Vector3::Up, Vector3::Forward})
            for (float side : {1.f, -1.f})
                walls += bool(engine::Physics::CastRay(centre, way * side, 5));
        return walls;
    }
    static Ref<Node> Points(std::initializer_list<Vector3> places) {
        auto way = Create<Node>("way");
        for (Vector3 place : places)
            Create<Node>("point", way)->SetPosition(place);
        return way;
    }
};

} // namespace

TEST_F(RaceCourseTest, BarriersCloseTheStartAndTheFinish) {
    constexpr Vector3 Start{0, 1, 0}, Finish{0, 1, 40};
    auto map = Create<SugarGameMap>(Course());
    // The map closes the start as soon as it is made, while the finish stays open.
    EXPECT_EQ(Walls(Start), 6);
    EXPECT_EQ(Walls(Finish), 0);
    EXPECT_EQ(map->RebornPos(), Vector3());
    EXPECT_EQ(map->MapDir(), Vector3(0, 0, 40));
    map->ShowStartObstacle();
    map->CloseStartObstacle();
    EXPECT_EQ(Walls(Start), 0) << "they stood there twice";
    map->ShowEndObstacle();
    EXPECT_EQ(Walls(Finish), 6);
    map->CloseEndObstacle();
    EXPECT_EQ(Walls(Finish), 0);
}

TEST_F(RaceCourseTest, ABranchLeadsBackToTheSlide) {
    // The slide runs straight along z; the branch leaves it near z = 11, swings out to x = 7 and
    // comes back near z = 19.
    auto slide = Create<SugarHuashuiPath>(Points({{0, 0, 0}, {0, 0, 10}, {0, 0, 20}, {0, 0, 30}}),
                                          Points({{3, 0, 11}, {7, 0, 15}, {3, 0, 19}}));
    // From x = -1 the slide's point at z = 10 is nearer, and the racer stays on it. From 2.5 the
    // branch's first point is nearer. That case comes twice, as RestartPath has to open the branch
    // again.
    for (auto [x, farthest] : {std::pair(-1.f, 0.f), {2.5f, 5.5f}, {2.5f, 5.5f}}) {
        Vector3 place{x, 0, 9};
        slide->RestartPath(place);
        float right = 0;
        // Moves at most 0.3 a step, so 200 steps are plenty for the 20 to go; a path that led in
        // circles would use them up. The 0.001 avoids a division by zero on a point.
        for (int i = 0; i < 200 && place.z < 29; ++i) {
            Vector3 way = slide->GetNextPathPoint(place)->Position() - place;
            place += way * std::min(1.f, 0.3f / std::max(way.Length(), 0.001f));
            right = std::max(right, place.x);
        }
        EXPECT_GE(place.z, 29);
        EXPECT_NEAR(right, farthest, 0.3f); // it cuts corners
    }
}

TEST_F(RaceCourseTest, WhoMissesAStageIsOutForGood) {
    Protos::SugarManInfo info;
    info.StageRoom.resize(2);
    for (const char* id : {"7001", "7001"}) // told twice
        info.Users.emplace_back().UserId = id;
    auto race = Create<SugarGameData>(info);
    for (const char* id : {"ben", "ben", "cleo"}) // the same
        race->AddUser(Create<SugarUserData>(id, 2));
    // Users are kept once by id: 7001, ben and cleo, though five were added.
    EXPECT_EQ(race->Users.size(), 3u);

    race->Round = 1;
    race->UserStageCross("ben", 1, true, 1, 25);
    Protos::MStageFinishPush end;
    // The answer to the user was lost. What the numbers mean is the server's affair.
    end.StageCrossUsers = {{"ben", 0}, {"7001", 0}};
    race->StageCross(end);
    // The push names ben again with 0, which mustn't replace the time of 25 that is already known.
    EXPECT_EQ(race->GetUser("ben")->GetState(1)->CrossTime, 25u);
    // No answer came for the own user, so the push alone has to mark the stage as crossed.
    EXPECT_TRUE(race->GetSelf()->HasCrossed(1));
    // Cleo isn't named in the push and is out, but can still be looked up with her new status.
    EXPECT_TRUE(race->CurUsers.size() == 2 && race->GetUser("cleo")->Status == 1);
    EXPECT_TRUE(race->CurStage());

    race->Round = 2;
    end.StageCrossUsers = {{"ben", 0}};
    race->StageCross(end);
    // Only ben is named for the second stage, so the own user drops out and cleo doesn't come
    // back.
    EXPECT_EQ(race->CurUsers.size(), 1u);
    EXPECT_FALSE(race->GetSelf()->HasCrossed(2));
    EXPECT_FALSE(race->CurStage());
}
