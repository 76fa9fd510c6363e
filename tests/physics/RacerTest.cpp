// A runner who is a body among others: held upright by a joint, moved by requests, thrown by springs.
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/Joint.h"
#include "engine/physics/Physics.h"
#include "tests/physics/Things.h"

using engine::Physics;

namespace {

// Given to the racer's own capsule, so that its search for the ground can leave it out.
constexpr int PlayerLayer = 7;

// Three things work together: the frozen turns keep the body from tipping, MoveTo carries it
// along, and a spring in the joint turns it to where it goes. The test sets move and reads
// isOnGround and friction, which FixedStep renews in each step.
class Racer : public Behaviour {
    DESCRIBED(Racer)
    Vector3 move;
    bool isOnGround = false;
    float friction = 0;
    Ref<engine::RigidBody> body;
    Ref<engine::Joint> upright;

    void Created() override {
        body = ThisNode().Add<engine::RigidBody>();
        body->freezes = engine::RigidBody::FreezeTurnX | engine::RigidBody::FreezeTurnZ;
        body->SetCentreOfMass({0, 1.3f, 0});
        auto shape = Create<Node>("shape", &ThisNode())->Add<engine::CapsuleCollider>();
        shape->ThisNode().SetLayer(PlayerLayer);
        // The capsule's lower end is at 0.74 - 0.75 = -0.01, so the node stands at 0.01 on flat
        // ground.
        shape->SetCentre({0, 0.74f, 0});
        shape->SetSize(0.2f, 1.5f);

        // The joint needs a second body to turn the racer against. It can't turn or fall itself,
        // and as the joint is loose it needn't stay near the racer.
        auto post = Create<Node>("post")->Add<engine::RigidBody>();
        post->usesGravity = false;
        post->freezes = engine::RigidBody::FreezeTurns;
        upright = post->ThisNode().Add<engine::Joint>();
        upright->other = body;
        upright->isLoose = true;
        upright->spring = 100;
    }

    void FixedStep() override {
        // Starts 0.2 above the feet, so that the sphere isn't already in the ground, which a cast
        // would then not find. It reaches 0.2 + 0.05 below the feet, enough to keep the ground in
        // view on a slope.
        auto ground = Physics::CastSphere(body->Position() + ThisNode().Up() * 0.2f, 0.05f,
                                          -ThisNode().Up(), 0.4f, ~(1 << PlayerLayer));
        isOnGround = ground.has_value();
        auto material = ground ? ground->collider->Material() : nullptr;
        // Used in the air and for ground without a material of its own.
        friction = material ? material->dynamicFriction : 0.6f;

        body->MoveTo(body->Position() + move * (5 * Clock::FrameTime()));
        // The wanted direction as the racer sees it, so the angle is what is left to turn.
        // Standing still it is straight ahead, the angle is 0 and the target is the present
        // heading.
        Vector3 way =
            ThisNode().Rotation().Inverse() * (move == Vector3::Zero ? ThisNode().Forward() : move);
        float angle = std::atan2(way.x, way.z) * engine::RadiansToDegrees;
        // Aims only a part of the way ahead: with steps of 0.02 s and 90 degrees to go, the target
        // is 90 x 0.02 x 8 = 14.4 degrees further.
        upright->target =
            Quaternion::FromAngles({0, ThisNode().Angles().y + angle * Clock::FrameTime() * 8, 0});
    }

    void Jump(float speed) {
        body->SetKinematic(true);
        body->SetKinematic(false);
        // Adds to the velocity read after the switch to kinematic and back, not to one remembered
        // from before.
        body->SetVelocity(body->Velocity() + Vector3::Up * speed);
    }
};
DESCRIBE(Racer, Behaviour)

} // namespace

using RacerTest = Things;

TEST_F(RacerTest, RunsTurnsClimbsAndJumps) {
    Floor();
    auto ramp = Block("ramp", {0, 0, 8}, {4, 0.5f, 6});
    ramp->ThisNode().SetAngles({-20, 0, 0});
    auto ice = Create<engine::PhysicMaterial>();
    ice->dynamicFriction = 0.1f;
    ramp->SetMaterial(ice);
    auto node = Create<Node>("racer");
    node->SetPosition({0, 0.5f, 0});
    auto racer = node->Add<Racer>();
    Run(0.5);
    ExpectAt(node, {0, 0.01f, 0});
    EXPECT_TRUE(racer->isOnGround);

    racer->move = Vector3::Right;
    Run(1);
    ExpectAt(node, {5, 0.01f, 0}, 0.01f);
    EXPECT_NEAR(node->Angles().y, 90, 1);
    racer->move = {};
    Run(0.5);
    ExpectAt(node, {5, 0.01f, 0}, 0.01f);

    racer->Jump(6);
    float top = 0;
    bool wasInAir = false;
    // 1.5 s, longer than the whole jump of 2 x 6 / 9.81 = 1.22 s, so that it is back on the ground
    // at the end.
    for (int i = 0; i < 75; ++i) {
        Run(0.02);
        top = std::max(top, node->Position().y);
        wasInAir |= !racer->isOnGround;
    }
    // The height of a throw, v² / 2g, is about 1.83 m here.
    EXPECT_NEAR(top, 6 * 6 / (2 * 9.81f), 0.1f);
    EXPECT_TRUE(wasInAir);
    ExpectAt(node, {5, 0.01f, 0}, 0.01f);

    node->SetPosition({0, 0.01f, 4});
    racer->move = Vector3::Forward;
    Run(1.2);
    EXPECT_GT(node->Position().y, 0.8f);
    EXPECT_NEAR(node->Rotation().Angles().x, 0, 0.1f);
    // The ramp's ice is what the cast found below the feet, so the 0.1 shows that it still saw the
    // ramp while climbing.
    EXPECT_FLOAT_EQ(racer->friction, 0.1f);

    // A fly path takes over, and gives a push at its end.
    racer->move = {};
    racer->body->SetKinematic(true);
    node->SetPosition({-5, 3, 0});
    Run(0.2);
    ExpectAt(node, {-5, 3, 0});
    racer->body->SetKinematic(false);
    racer->body->AddForce({-3, 0, 0}, engine::ForceMode::Impulse);
    Run(0.3);
    EXPECT_LT(node->Position().x, -5.8f);
    // A free fall of 0.3 s is about 0.44 m, so it is no longer held in the air.
    EXPECT_LT(node->Position().y, 2.8f);
}
