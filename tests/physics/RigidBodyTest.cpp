/*
 * Checks how rigid bodies fall, rest, take forces, follow requests to move and rub or bounce. Most
 * scenes place bodies, push them or ask them to go somewhere, run the physics for a known time and
 * compare the result with the formula for that motion. Two ways of placing a body are told apart:
 * MoveTo asks the next step to bring it there and is stopped by solid things, while setting the
 * node's position puts it there at once. The last test looks at the node between steps, where it
 * may differ from its body.
 */
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/Physics.h"
#include "tests/physics/Things.h"

using engine::ForceMode;

using RigidBodyTest = Things;

TEST_F(RigidBodyTest, FallsToWhereItLiesStill) {
    Meadow();
    auto crate = Crate({0, 4, 0});
    // Half a size of 0.5 above the crate's top at 1 gives the 1.25 expected below.
    auto onTop = Crate({0.2f, 6, 0}, 0.5f);
    auto ball = Ball({3, 4, 0.3f});

    // Its colliders are in a child node, and it may not fall over.
    auto person = Create<Node>("person");
    person->SetPosition({-3, 2, 0});
    auto capsule = Create<Node>("body", person)->Add<engine::CapsuleCollider>();
    capsule->SetCentre({0, 0.75f, 0});
    capsule->SetSize(0.2f, 1.5f);
    person->Add<RigidBody>()->freezes = RigidBody::FreezeTurns;

    Run(2);
    ExpectAt(crate, {0, 0.5f, 0}, 0.06f);
    ExpectAt(onTop, {0.2f, 1.25f, 0}, 0.1f);
    ExpectAt(ball, {3, 0.25f, 0.3f});
    ExpectAt(person, {-3, 0, 0});

    // Bodies at rest are no longer worked on, so the end of the ground has to wake them, or they
    // would hang in the air.
    Run(4); // all sleep, until the ground is gone
    EXPECT_EQ(crate->Velocity(), Vector3::Zero);
    Node::FindInWorld("meadow")->SetActive(false);
    Run(0.5);
    EXPECT_LT(crate->Position().y, -0.5f);
    EXPECT_LT(ball->Position().y, -0.5f);
}

TEST_F(RigidBodyTest, MovesByWhatPushesIt) {
    struct Case {
        ForceMode mode;
        float speed; // after a push of 10 on a weight of 4
    };
    // A force works for one step and is shared by the mass: 10 / 4 x 0.02 = 0.05. An acceleration
    // ignores the mass, 10 x 0.02 = 0.2, an impulse ignores the time, 10 / 4 = 2.5, and a change
    // of velocity ignores both.
    for (Case one : {Case{ForceMode::Force, 0.05f},
                     {ForceMode::Acceleration, 0.2f},
                     {ForceMode::Impulse, 2.5f},
                     {ForceMode::VelocityChange, 10}}) {
        auto crate = Crate({0, 0, 0});
        crate->usesGravity = false;
        crate->mass = 4;
        crate->AddForce({10, 0, 0}, one.mode);
        Run(0.02);
        EXPECT_NEAR(crate->Velocity().x, one.speed, 1e-4f) << EnumName(one.mode);
        DestroyNow(&crate->ThisNode());
    }

    auto door = Crate({0, 0, 0}); // turns about the upright axis only
    door->freezes = 94;
    auto block = Crate({0, 5, 0}); // slides over the ground only
    block->freezes = 116;
    // Pushes along all three axes, off the middle: the lever (0.5, 0.5, 0) gives a turn of (0.5,
    // -0.5, 0). So it tries ways and turns that the door and the block may not take, beside those
    // they may.
    for (const auto& body : {door, block})
        body->AddForceAt({1, 1, 1}, body->Position() + Vector3{0.5f, 0.5f, 0}, ForceMode::Impulse);
    Run(0.5);
    ExpectAt(door, {});
    EXPECT_GT(std::abs(door->Spin().y), 0.1f);
    EXPECT_NEAR(door->Rotation().Angles().x, 0, 1e-3f);
    EXPECT_GT(block->Position().x, 0.3f);
    EXPECT_NEAR(block->Position().y, 5, 1e-4f);
    EXPECT_EQ(block->Rotation(), Quaternion::Identity);

    auto moved = Crate({0, 9, 0}); // a force on its middle doesn't turn it, wherever it was before
    // Lets the physics know it at its first place. If the force were then reckoned from there, the
    // lever would be 30 m long.
    Run(0.1);
    moved->ThisNode().SetPosition({0, 9, 30});
    moved->AddForceAt({10, 0, 0}, {0, 9, 30}, ForceMode::Impulse);
    EXPECT_EQ(moved->Spin(), Vector3());
}

TEST_F(RigidBodyTest, GoesWhereItIsAskedUnlessSomethingSolidIsThere) {
    Floor();
    Block("wall", {3, 1, 0}, {1, 2, 100});
    auto runner = Crate({0, 0.5f, 0});
    runner->freezes = RigidBody::FreezeTurns;
    auto step = [&](Vector3 way) {
        runner->MoveTo(runner->Position() + way);
        Run(0.02);
    };
    Run(0.1);
    for (int i = 0; i < 10; ++i)
        step({0.1f, 0, 0});
    ExpectAt(runner, {1, 0.5f, 0});
    EXPECT_LT(runner->Velocity().Length(), 0.01f) << "the way isn't speed of its own";
    // Asks for 2 m along each axis from x = 1. The wall's face at 2.5 stops the crate's middle at
    // 2, yet the way along the wall has to be made in full.
    for (int i = 0; i < 20; ++i)
        step({0.1f, 0, 0.1f}); // along the wall
    ExpectAt(runner, {2, 0.5f, 2}, 0.01f);

    runner->SetVelocity({0, 5, 0}); // a jump goes on while it moves
    for (int i = 0; i < 10; ++i)
        step({-0.1f, 0, 0});
    EXPECT_NEAR(runner->Position().x, 1, 0.01f);
    EXPECT_GT(runner->Position().y, 1);

    runner->MoveTo({-5, 0.5f, 0});
    runner->ThisNode().SetPosition({-3, 0.5f, 0}); // the last word counts
    Run(0.02);
    EXPECT_NEAR(runner->Position().x, -3, 0.01f);
    // The other order: the request comes after the placing and so is the one that counts.
    runner->ThisNode().SetPosition({-3, 0.5f, 1});
    runner->MoveTo({-4, 0.5f, 1});
    Run(0.02);
    EXPECT_NEAR(runner->Position().x, -4, 0.01f);

    // A kinematic body goes through everything and takes others with it.
    auto ball = Ball({-10, 0.25f, 0});
    auto lift = Crate({-12, 0.5f, 0});
    lift->SetKinematic(true);
    for (int i = 0; i < 50; ++i) {
        lift->MoveTo(lift->Position() + Vector3{0.1f, 0, 0});
        Run(0.02);
    }
    ExpectAt(lift, {-7, 0.5f, 0}, 1e-4f);
    // The lift ends with its front at -6.5, and the ball in front of it has its middle at least
    // 0.25 further.
    EXPECT_GT(ball->Position().x, -6.3f);
    EXPECT_GT(ball->Velocity().x, 3);
}

TEST_F(RigidBodyTest, IsStoppedByThinWallsHoweverFastItIs) {
    Block("wall", {5, 0, 0}, {0.05f, 10, 10});
    auto shot = Ball({}, 0.1f);
    shot->usesGravity = false;
    // That is 1.6 m in each step against a wall 0.05 m thick, so most steps could begin before it
    // and end behind it. The ball must stop at 5 - 0.025 - 0.1 = 4.875.
    shot->SetVelocity({80, 0, 0});
    Run(0.5);
    ExpectAt(shot, {4.875f, 0, 0});
}

TEST_F(RigidBodyTest, RubsAndBouncesAsItsMaterialSays) {
    Floor();
    auto slide = [&](float friction, engine::Combine combine) {
        auto crate = Crate({0, 0.5f, 0});
        // So that friction at its lower side only slows it and can't tip it over.
        crate->freezes = RigidBody::FreezeTurns;
        auto material = Create<engine::PhysicMaterial>();
        material->dynamicFriction = material->staticFriction = friction;
        material->frictionCombine = combine;
        crate->Get<Box>()->SetMaterial(material);
        crate->SetVelocity({3, 0, 0});
        Run(1);
        float way = crate->Position().x;
        DestroyNow(&crate->ThisNode());
        return way;
    };
    using engine::Combine;
    // 9 / (2 x 0.6 x 9.81) is 0.765. The average with the floor stays 0.6 only if the floor has
    // 0.6 too.
    EXPECT_NEAR(slide(0.6f, Combine::Average), 0.765f, 0.05f); // v² / 2μg
    EXPECT_NEAR(slide(0, Combine::Minimum), 3, 0.05f);         // whatever the ground is made of
    // The average of 0 and 0.6 is 0.3, which doubles the way.
    EXPECT_NEAR(slide(0, Combine::Average), 1.53f, 0.1f);

    auto ball = Ball({0, 2.25f, 0});
    ball->Get<engine::SphereCollider>()->SetMaterial(Create<engine::PhysicMaterial>());
    ball->Get<engine::SphereCollider>()->Material()->bounciness = 1;
    ball->Get<engine::SphereCollider>()->Material()->bounceCombine = Combine::Maximum;
    float top = 0;
    // The fall of 2 m takes 0.64 s, so the search for the highest place starts after the first
    // bounce; otherwise the start itself would be the top.
    Run(0.7);
    for (int i = 0; i < 50; ++i) {
        Run(0.02);
        top = std::max(top, ball->Position().y);
    }
    EXPECT_NEAR(top, 2.25f, 0.15f);
}

TEST_F(RigidBodyTest, IsShownBetweenStepsWhenItInterpolates) {
    auto smooth = Crate({0, 0, 0}), plain = Crate({5, 0, 0});
    smooth->interpolates = true;
    for (const auto& body : {smooth, plain}) {
        body->usesGravity = false;
        body->SetVelocity({0, 0, 1});
    }
    Run(0.1);
    for (int i = 0; i < 8; ++i) { // four frames for each step of the physics
        float before = smooth->ThisNode().Position().z;
        engine::RunFrame(0.005);
        // At 1 m/s each frame shows 0.005 m more, although the body itself moves on only in every
        // fourth.
        EXPECT_NEAR(smooth->ThisNode().Position().z - before, 0.005f, 1e-4f);
    }
    // Only the node is shown in between; the body is as far as one that doesn't interpolate.
    EXPECT_NEAR(smooth->Position().z, plain->Position().z, 1e-4f);

    smooth->ThisNode().SetPosition({0, 9, 0}); // put elsewhere, it goes on from there
    Run(0.02);
    EXPECT_NEAR(smooth->Position().y, 9, 1e-4f);
    EXPECT_NEAR(smooth->Velocity().z, 1, 1e-4f);
}
