/*
 * Checks that a placed model gets its collider from a node named collider_1, stays out of physics
 * while its node is inactive, and follows the node's position and turn.
 */
#include "engine/models/PlacedModel.h"

#include "engine/physics/Physics.h"
#include "tests/World.h"
#include "tests/models/GltfText.h"

using namespace engine;

TEST_F(World, PlacedModelStandsInTheWayWhereItsNodeIs) {
    GltfText file;
    file.json.Set("nodes", *Json::Parse(R"([{"name": "Table", "children": [1]},
        {"name": "collider_1", "translation": [0, 0.5, 0], "scale": [2, 1, 0.5]}])"));
    file.json.Remove("skins");
    file.json.Remove("animations");
    auto model = Model::Read(file.Binary(), "table");
    ASSERT_TRUE(model) << model.error();

    auto node = Create<Node>("Table");
    node->SetActive(false);
    node->SetPosition({10, 0, 0});
    node->SetAngles({0, 90, 0});
    node->Add<PlacedModel>()->model = *model;
    EXPECT_FALSE(Physics::CastRay({10, 5, 0}, Vector3::Down));
    node->SetActive(true);
    // Turned by 90 degrees, the box reaches 1 along z and 0.25 along x: 0.9 hits in one direction
    // and misses in the other. Its top is at 0.5 + 0.5 = 1.
    EXPECT_TRUE(Physics::CastRay({10, 5, 0.9f}, Vector3::Down)); // its long side lies along z now
    EXPECT_FALSE(Physics::CastRay({10.9f, 5, 0}, Vector3::Down));
    auto hit = Physics::CastRay({10, 5, 0}, Vector3::Down);
    ASSERT_TRUE(hit);
    EXPECT_NEAR(hit->point.y, 1, 1e-3f);
}
