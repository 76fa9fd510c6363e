/*
 * Asks the physics what lies along a ray, along the way of a cast shape, or inside a volume, and
 * compares the names and distances with ones worked out from the scene. Name and Names turn the
 * answers into text, where an empty text means that nothing was found. The tests cover shapes that
 * are turned or scaled, the choice by layer, trigger and length, and nodes that change between two
 * questions without a step of the physics.
 */
#include "engine/physics/Physics.h"
#include "engine/physics/CapsuleCollider.h"
#include "tests/physics/Things.h"

#include <unordered_map>

using engine::Physics;
using engine::Triggers;

struct PhysicsTest : Things {
    static std::string Name(const std::optional<engine::PhysicsHit>& hit) {
        return hit ? hit->collider->ThisNode().Name() : "";
    }
    // Sorts the names, so that the tests don't depend on the order in which colliders are found.
    static std::string Names(const Physics::Colliders& colliders) {
        std::vector<std::string> names;
        for (const auto& collider : colliders)
            names.push_back(collider->ThisNode().Name());
        std::sort(names.begin(), names.end());
        std::string all;
        for (const std::string& name : names)
            all += (all.empty() ? "" : " ") + name;
        return all;
    }
};

TEST_F(PhysicsTest, RaysMeetEachKindOfShapeWhereItIs) {
    auto place = [](const std::string& name, float x) {
        auto node = Create<Node>(name);
        node->SetPosition({x, 0, 0});
        return node;
    };
    auto box = Block("box", {0, 0, 0}, {2, 2, 2});
    // Scaled to 1 x 1 x 2 and standing on its edge, it reaches up to the root of 0.5, about 0.707.
    // A ray at z = 0.9 meets it and one at 1.1 passes, which shows that z keeps its scale of 1.
    box->ThisNode().SetAngles({0, 0, 45});
    box->ThisNode().SetLocalScale({0.5f, 0.5f, 1});
    place("ball", 10)->Add<engine::SphereCollider>()->SetRadius(1.5f);
    place("pill", 20)->Add<engine::CapsuleCollider>()->SetSize(0.5f, 3);
    auto hill = Meadow();
    hill->ThisNode().SetPosition({30, 1, 0});
    // Only z is stretched, so a ray at 14 still meets the hill and one at 16 doesn't.
    hill->ThisNode().SetLocalScale({1, 1, 3});
    auto hull = Meadow(2); // flat, but solid from below too
    hull->ThisNode().SetPosition({50, 1, 0});
    hull->SetConvex(true);

    struct Case {
        Vector3 from, way;
        float distance; // 0: it hits nothing
        Vector3 normal;
    };
    float corner = std::sqrt(0.5f);
    // The second ray runs 0.2 above the middle, where the slanted face lies 0.2 further in: 5 -
    // 0.707 + 0.2. A normal of zero isn't checked, since two faces meet at the edge and either
    // would do.
    for (const Case& one :
         std::vector<Case>{{{0, 5, 0.9f}, Vector3::Down, 5 - corner, {}}, // exactly on its edge
                           {{-5, 0.2f, 0}, Vector3::Right, 5 - corner + 0.2f, {-corner, corner, 0}},
                           {{0, 5, 1.1f}, Vector3::Down, 0, {}},
                           {{0, 0, 0}, Vector3::Up, 0, {}}, // starts inside
                           {{10, 5, 0}, Vector3::Down, 3.5f, Vector3::Up},
                           {{10, 0, 0.2f}, Vector3::Down, 0, {}},
                           {{20, 9, 0}, Vector3::Down, 7.5f, Vector3::Up},
                           {{15, 0.5f, 0}, Vector3::Right, 4.5f, Vector3::Left},
                           {{31.3f, 5, 14}, Vector3::Down, 4, Vector3::Up},
                           {{31.3f, 5, 16}, Vector3::Down, 0, {}},
                           {{31.3f, 0, 1}, Vector3::Up, 0, {}}, // a mesh from behind
                           {{50, 0, 0.3f}, Vector3::Up, 1, Vector3::Down}}) {
        auto hit = Physics::CastRay(one.from, one.way, 100);
        EXPECT_NEAR(hit ? hit->distance : 0, one.distance, 0.006f)
            << one.from.x << ", " << one.from.y << ", " << one.from.z;
        if (hit && one.normal != Vector3::Zero) {
            // Allows the normal to be off by about 2.5 degrees.
            EXPECT_GT(Vector3::Dot(hit->normal, one.normal), 0.999f) << Name(hit);
        }
    }
}

TEST_F(PhysicsTest, QuestionsChooseByLayerTriggerAndLength) {
    auto gate = Block("gate", {0, 0, 2}, {1, 1, 1});
    gate->SetTrigger(true);
    auto player = Block("player", {0, 0, 4}, {1, 1, 1});
    player->ThisNode().SetLayer(engine::Layers::Number("player"));
    auto ghost = Block("ghost", {0, 0, 6}, {1, 1, 1});
    ghost->ThisNode().SetLayer(engine::Layers::Number("NoRays"));
    Block("wall", {0, 0, 8}, {1, 1, 1});
    int players = engine::Layers::Mask({"player"});

    Vector3 ahead = Vector3::Forward;
    // Without further arguments triggers count, and so the gate is met first.
    EXPECT_EQ(Name(Physics::CastRay({}, ahead)), "gate");
    EXPECT_EQ(Name(Physics::CastRay({}, ahead, 10, Physics::RayLayers, Triggers::Skip)), "player");
    // The mask is everything but the player's layer. It therefore holds NoRays too, which the
    // default mask leaves out, and finds the ghost.
    EXPECT_EQ(Name(Physics::CastRay({}, ahead, 10, ~players, Triggers::Skip)), "ghost");
    // The ghost's near side is at 5.5, beyond the length of 3.
    EXPECT_EQ(Name(Physics::CastRay({}, ahead, 3, ~players, Triggers::Skip)), "");
    // A way of zero length has no direction and must find nothing.
    EXPECT_EQ(Name(Physics::CastRay({}, {})), "");
    // Comes from behind, so the nearest is now the wall; the ghost is missing because of its
    // layer.
    auto all = Physics::CastRayAll({0, 0, 10}, -ahead);
    ASSERT_EQ(all.size(), 3u);
    EXPECT_EQ(Name(all[0]) + Name(all[1]) + Name(all[2]), "wallplayergate");

    // A node that moved is found where it is, in the same frame.
    player->ThisNode().SetPosition({0, 0, 1});
    EXPECT_EQ(Name(Physics::CastRay({}, ahead)), "player");
    player->ThisNode().SetActive(false);
    EXPECT_EQ(Name(Physics::CastRay({}, ahead)), "gate");

    // A Ref used as a key must keep its hash and its equality when its collider is destroyed. If
    // it didn't, table[gate] would make a new, empty entry.
    std::unordered_map<Ref<engine::Collider>, std::string> table{{gate, "the gate"}};
    DestroyNow(&gate->ThisNode());
    EXPECT_EQ(Name(Physics::CastRay({}, ahead)), "wall");
    EXPECT_EQ(table[gate], "the gate");
}

TEST_F(PhysicsTest, BallsAndBoxesAreCastAndLaidDown) {
    Meadow();
    Block("shelf", {3, 1, 0}, {2, 0.2f, 2});
    auto hit = Physics::CastSphere({0.4f, 3, 0}, 0.5f, Vector3::Down);
    ASSERT_TRUE(hit);
    // The distance is that of the sphere's middle, 3 - 0.5, while the point is where it touches
    // the ground.
    EXPECT_NEAR(hit->distance, 2.5f, 0.001f);
    EXPECT_NEAR(hit->point.y, 0, 0.001f);
    // The sizes are half extents: the box reaches to x = 2.1, just over the shelf's end at 2, and
    // its lower side falls from 2.5 to 1.1.
    hit = Physics::CastBox({1.5f, 3, 0}, {0.6f, 0.5f, 0.5f}, {}, Vector3::Down);
    EXPECT_EQ(Name(hit), "shelf");
    EXPECT_NEAR(hit->distance, 1.4f, 0.03f);

    // What a cast starts in is found only by those that give all.
    EXPECT_EQ(Name(Physics::CastSphere({3, 1.1f, 0}, 0.3f, Vector3::Down)), "meadow");
    auto all = Physics::CastBoxAll({3, 1.1f, 0}, {0.3f, 0.3f, 0.3f}, {}, Vector3::Down);
    ASSERT_EQ(all.size(), 2u);
    EXPECT_EQ(Name(all[0]), "shelf");
    EXPECT_EQ(all[0].distance, 0);
    // The meadow is met when the box's lower side, at 1.1 - 0.3, has come down to 0.
    EXPECT_NEAR(all[1].distance, 0.8f, 0.01f);

    EXPECT_EQ(Names(Physics::FindInSphere({3, 0.8f, 0}, 0.05f)), "");
    EXPECT_EQ(Names(Physics::FindInSphere({3, 0.5f, 0}, 0.6f)), "meadow shelf");
    EXPECT_EQ(Names(Physics::FindInBox({4.5f, 1, 0}, {0.4f, 0.4f, 0.4f})), "");
    // Unturned the box ends at 4.1, beside the shelf's end at 4. Turned by 45 degrees its corner
    // reaches 0.57 from the middle, to 3.93.
    EXPECT_EQ(Names(Physics::FindInBox({4.5f, 1, 0}, {0.4f, 0.4f, 0.4f},
                                       Quaternion::FromAngles({0, 45, 0}))),
              "shelf");
    // The lower round end stops at 0.3 - 0.25 = 0.05, just above the meadow.
    EXPECT_EQ(Names(Physics::FindInCapsule({3, 0.3f, 0}, {3, 2.3f, 0}, 0.25f)), "shelf");
}
