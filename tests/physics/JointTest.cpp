/*
 * Checks that joints hold two bodies together at a point and stop their turning at the limits set
 * for each axis. The first test swings a flap on a kinematic post, moves the post and then
 * destroys it to see the flap come loose. The second throws a chain of eight jointed bones onto
 * the floor and looks for gaps between neighbours.
 */
#include "engine/physics/Joint.h"
#include "tests/physics/Things.h"

using engine::Joint;

using JointTest = Things;

TEST_F(JointTest, HoldsAndTurnsAsFarAsItMay) {
    // A flap on a post, hinged at its upper edge.
    auto post = Crate({0, 5, 0}, 0.2f);
    post->SetKinematic(true);
    auto flap = Block("flap", {0, 4.4f, 0}, {1, 1, 0.1f})->ThisNode().Add<RigidBody>();
    auto hinge = post->ThisNode().Add<Joint>();
    hinge->other = flap;
    // The post's lower side, at 5 - 0.1 = 4.9, which is also the flap's upper edge at 4.4 + 0.5.
    hinge->anchor = {0, -0.1f, 0};
    // Both limits are 0 for y and z, so only the turn about x is free.
    hinge->leastTurn = {-30, 0, 0};
    hinge->mostTurn = {60, 0, 0};
    auto edge = [&] { return flap->ThisNode().PointToWorld({0, 0.5f, 0}); };
    // Gives back the widest angle of one second, with its sign. AngleBetween brings an angle such
    // as 330 to -30, without which the lower limit would look like a huge turn. The edge is
    // checked in each step, as it could slip for a moment and return.
    auto swing = [&](float push) {
        float most = 0;
        flap->SetSpin({push, 0, 0});
        for (int i = 0; i < 50; ++i) {
            Run(0.02);
            float angle = engine::AngleBetween(0, flap->Rotation().Angles().x);
            most = std::abs(angle) > std::abs(most) ? angle : most;
            EXPECT_LT(Vector3::Distance(edge(), {0, 4.9f, 0}), 0.03f);
        }
        return most;
    };
    EXPECT_NEAR(swing(25), 60, 5);
    // Back to hanging straight, so that the second swing starts like the first.
    flap->ThisNode().SetPosition({0, 4.4f, 0});
    flap->ThisNode().SetAngles({});
    EXPECT_NEAR(swing(-25), -30, 5);

    // The post moves, and takes the flap along.
    for (int i = 0; i < 50; ++i) {
        post->MoveTo(post->Position() + Vector3{0.04f, 0, 0});
        Run(0.02);
    }
    EXPECT_NEAR(edge().x, 2, 0.05f);
    DestroyNow(&post->ThisNode());
    Run(0.5);
    // The joint goes with the post's node, so the flap falls: about 1.2 m in half a second, from
    // 4.9.
    EXPECT_LT(edge().y, 4.2f);
}

TEST_F(JointTest, CarriesALimpBody) {
    Floor();
    std::vector<Ref<RigidBody>> bones;
    for (int i = 0; i < 8; ++i) {
        auto bone = Block("bone", {float(i) * 0.3f, 3, 0}, {0.28f, 0.1f, 0.1f})
                        ->ThisNode()
                        .Add<RigidBody>();
        if (i > 0) { // each below the one before, as in a skeleton
            bone->ThisNode().SetParent(&bones.back()->ThisNode());
            auto joint = bone->ThisNode().Add<Joint>();
            joint->other = bones.back();
            // Bones are 0.28 long and 0.3 apart, so 0.15 from a middle is the centre of the gap of
            // 0.02. It is the same point as 0.15 to the right of the bone before, which the check
            // at the end relies on.
            joint->anchor = {-0.15f, 0, 0};
            joint->leastTurn = {-20, -40, -40};
            joint->mostTurn = {20, 40, 40};
        }
        bones.push_back(bone);
    }
    bones[4]->AddForce({2, 6, 3}, engine::ForceMode::Impulse);
    Run(4);
    for (std::size_t i = 0; i < bones.size(); ++i) {
        // A bone lying flat has its middle at 0.05; lower means sunk into the floor, and much
        // higher that it doesn't lie.
        EXPECT_GT(bones[i]->Position().y, 0.03f);
        EXPECT_LT(bones[i]->Position().y, 0.3f);
        if (i > 0) {
            EXPECT_NEAR(Vector3::Distance(bones[i]->ThisNode().PointToWorld({-0.15f, 0, 0}),
                                          bones[i - 1]->ThisNode().PointToWorld({0.15f, 0, 0})),
                        0, 0.02f);
        }
    }
}
