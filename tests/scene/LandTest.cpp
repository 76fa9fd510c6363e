// The land of rooms: people stand on the ground that they see, and nobody gets out of it.
#include "engine/models/PlacedModel.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Scene.h"
#include "tests/World.h"

using engine::Physics, engine::Triggers;

TEST_F(World, BesideALakeOneStandsOnTheMeadow) {
    engine::LoadScene("Harbour");
    Run(0.1);
    struct Place {
        float x, z;
        bool isLake;
    };
    for (auto [x, z, isLake] :
         {Place{0, -28, false}, Place{0, -40, true}, Place{31, -33, false}, Place{-31, -33, false},
          Place{45, -45, false}, Place{-45, -45, false}, Place{28, -45, true}}) {
        // Goes from 3 above zero to 6 below it, deep enough for the bed of the lake. Triggers are
        // skipped, so it finds what one can stand on.
        auto ground =
            Physics::CastRay({x, 3, z}, Vector3::Down, 9, Physics::RayLayers, Triggers::Skip);
        ASSERT_TRUE(ground) << x << " " << z;
        // Ground below −1.5 counts as lake bed; everywhere else it has to be higher.
        EXPECT_EQ(ground->point.y < -1.5f, isLake) << x << " " << z << ": " << ground->point.y;
    }
}

TEST_F(World, OneStandsOnDunes) {
    engine::LoadScene("Boardwalk");
    Run(0.1);
    // The third number is the height expected at that x and z, not a coordinate.
    for (auto [x, z, high] : {Vector3{13.8f, 8.3f, 1}, Vector3{-14.6f, 6.4f, 1},
                              Vector3{0, 15.1f, 0.6f}, Vector3{9.4f, 13.6f, 0.64f}}) {
        auto ground =
            Physics::CastRay({x, 3, z}, Vector3::Down, 9, Physics::RayLayers, Triggers::Skip);
        ASSERT_TRUE(ground) << x << " " << z;
        EXPECT_NEAR(ground->point.y, high, 0.2f) << x << " " << z;
    }
}

// Builds a model with its colliders below a new node, then moves and turns that node. The path has
// to name a model that exists, since the result is used without a check.
static void Place(const char* path, Vector3 at, float turned) {
    auto thing = Create<Node>(path);
    engine::PlacedModel::AddColliders(*(*engine::FindAsset<engine::Model>(path))->Build(thing));
    thing->SetPosition(at);
    thing->SetAngles({0, turned, 0});
}

static Ref<engine::CharacterController> Walker() {
    auto walker = Create<Node>("walker")->Add<engine::CharacterController>();
    // Half of the height of 1.6, so the node's position is where the feet are.
    walker->SetCentre({0, 0.8f, 0});
    walker->SetSize(0.26f, 1.6f);
    return walker;
}

TEST_F(World, NobodyGetsOutOfAPlace) {
    // The points lie as high or deep as people get, because a wall that stops somebody on the
    // ground may be too low for one who jumps from there.
    struct {
        const char* scene;
        // The highest or deepest place that people get to.
        Vector3 from;
    } cases[] = {{"LanternLake", {-3, -2, -12}},     // dives
                 {"HidingHouse", {-7.9f, 4, -3.9f}}, // jumps from the top of a wall
                 {"PhotoStudio", {0, 4.2f, -3}}};    // jumps from the roll of paper
    for (const auto& c : cases) {
        engine::LoadScene(c.scene);
        Run(0.1);
        // Looks level in twelve directions, 30 degrees apart, and has to meet something solid
        // within 30 in each.
        for (float angle = 0; angle < 360; angle += 30)
            EXPECT_TRUE(Physics::CastRay(c.from,
                                         Quaternion::FromAngles({0, angle, 0}) * Vector3::Forward,
                                         30, Physics::RayLayers, Triggers::Skip))
                << c.scene << ", " << angle;
    }
}

TEST_F(World, WhoFallsBehindTwoPodsGetsOutBetweenThem) {
    Place("models/props/escape_pod_teal", {0, 0, 0}, 32);
    Place("models/props/escape_pod_sun", {2.5f, 0, 0}, 28);
    auto walker = Walker();
    // Midway between the pods, which are 2.5 apart, and a little behind them.
    walker->ThisNode().SetPosition({1.25f, 0.1f, -1.03f});
    Run(0.02);
    for (int i = 0; i < 60; ++i)
        walker->Move({0, 0, 0.05f});
    // Sixty moves of 0.05 are 3, which would lead from −1.03 to 1.97 with nothing in the way.
    // Reaching 1.5 leaves less than 0.5 to lose by rubbing along the pods.
    EXPECT_GT(walker->ThisNode().Position().z, 1.5f);
}

TEST_F(World, NobodySlipsThroughTheHedge) {
    engine::LoadScene("HidingHouse");
    Run(0.1);
    auto walker = Walker();
    for (Vector3 corner : {Vector3{14.2f, 0.1f, 12.8f}, Vector3{-14.6f, 0.1f, 12.6f},
                           Vector3{13.8f, 0.1f, -10.4f}, Vector3{-14.2f, 0.1f, -10.2f}})
        for (float angle = 0; angle < 360; angle += 20) {
            // Back to the corner for each of the 18 directions, so that one walk doesn't start
            // where another ended.
            walker->ThisNode().SetPosition(corner);
            Run(0.02);
            // Sixty moves of 0.1 go 6 far: from x = 14.2 straight out that would be 20.2, well
            // past the limit of 17. The small part downwards keeps the walker on the ground.
            for (int i = 0; i < 60; ++i)
                walker->Move(Quaternion::FromAngles({0, angle, 0}) * Vector3{0, -0.01f, 0.1f});
            Vector3 place = walker->ThisNode().Position();
            // The limits along z differ, 15 on one side and −13 on the other, as do the corners.
            EXPECT_TRUE(std::abs(place.x) < 17 && place.z < 15 && place.z > -13)
                << corner.x << " " << corner.z << ", " << angle;
        }
}
