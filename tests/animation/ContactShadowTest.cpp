/*
 * Moves a body with one foot over a floor and checks where its contact shadow lies and whether it
 * shows. The shadow is a node that ContactShadow makes below the body. It must follow the foot,
 * not the body, on the ground's height.
 */
#include "engine/animation/ContactShadow.h"
#include "engine/physics/BoxCollider.h"
#include "tests/World.h"

using namespace engine;

TEST_F(World, ContactShadowsLieBelowWhoeverIsNear) {
    auto floor = Create<Node>("floor"); // one metre high, its top at 0
    floor->SetPosition({0, -0.5f, 0});
    floor->SetLocalScale({10, 1, 10});
    floor->Add<BoxCollider>();
    auto body = Create<Node>("body");
    auto foot = Create<Node>("Foot_L", body);
    foot->SetLocalPosition({0.1f, 0.08f, 0});
    body->Add<ContactShadow>();
    auto shadow = body->Find("contact shadow");
    ASSERT_TRUE(shadow);

    struct Case {
        const char* what;
        float height;
        bool shows;
    };
    for (const Case& c : {Case{"standing", 0, true}, {"in the air", 2, false}, {"back", 0, true}}) {
        body->SetPosition({3, c.height, 1});
        Run(0.05);
        EXPECT_EQ(shadow->IsActive(), c.shows) << c.what;
        if (c.shows)
            EXPECT_NEAR(Vector3::Distance(shadow->Position(), {3.1f, 0, 1}), 0, 0.05f) << c.what;
    }
    Run(0.1);
    body->SetPosition({3.5f, 0, 1});
    // The foot is the body's child and went along with it, so it is put back.
    foot->SetPosition({3.1f, 0.08f, 1});
    Run(0.02);
    EXPECT_NEAR(Vector3::Distance(shadow->Position(), {3.1f, 0, 1}), 0, 0.05f)
        << "the foot stays where it is while the body goes on";
    auto step = Create<Node>("step", floor); // half a metre high
    step->SetPosition({4.5f, 0, 1});
    step->Add<BoxCollider>();
    // The floor is ten wide, so this makes a metre: from x = 4 to 5, its top at 0.5. The foot
    // rises just past that edge.
    step->SetLocalScale({0.1f, 1, 0.1f});
    for (float x = 3.1f; x < 4.5f; x += 0.05f) {
        foot->SetPosition({x, x < 4.05f ? 0.08f : 0.58f, 1});
        body->SetPosition({x, x < 4.05f ? 0 : 0.5f, 1});
        Run(0.02);
    }
    EXPECT_NEAR(shadow->Position().y, 0.5f, 0.05f) << "up a step";
    DestroyNow(body);
    Run(0.05);
}
