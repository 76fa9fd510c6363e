/*
 * Checks what is posed by calculation rather than by clips: limbs that reach a target, a head that
 * looks at one, a whole figure on a seat, and swinging hair. The fixture builds a skeleton of bare
 * nodes, and tests read back where the bones went. BendLimb and LookAt work at once when called,
 * the solver in a frame or through Solve, and the springs as frames pass, so their test depends on
 * time.
 */
#include "engine/animation/BodySolver.h"
#include "engine/animation/SpringBones.h"
#include "tests/World.h"

using namespace engine;

namespace {

using enum HumanBone;

// A person of 1.7 m who faces forward with hanging arms.
class KinematicsTest : public World {
protected:
    // Parents come before children, because each bone is hung under one that must already exist.
    // All places are in the world, not relative to the parent.
    KinematicsTest() {
        Bone(Hips, "hips", top, {0, 1, 0});
        Bone(Spine, "spine", bones[Hips], {0, 1.1f, 0});
        Bone(Chest, "chest", bones[Spine], {0, 1.3f, 0});
        Bone(Neck, "neck", bones[Chest], {0, 1.45f, 0});
        Bone(Head, "head", bones[Neck], {0, 1.5f, 0});
        Bone(LeftEye, "eye", bones[Head], {-0.03f, 1.6f, 0.08f});
        for (float side : {-1.0f, 1.0f}) {
            bool isLeft = side < 0;
            Bone(isLeft ? LeftUpperArm : RightUpperArm, "upper", bones[Chest],
                 {side * 0.2f, 1.4f, 0});
            Bone(isLeft ? LeftLowerArm : RightLowerArm, "lower",
                 bones[isLeft ? LeftUpperArm : RightUpperArm], {side * 0.2f, 1.1f, 0});
            Bone(isLeft ? LeftHand : RightHand, "hand",
                 bones[isLeft ? LeftLowerArm : RightLowerArm], {side * 0.2f, 0.8f, 0});
            Bone(isLeft ? LeftUpperLeg : RightUpperLeg, "thigh", bones[Hips],
                 {side * 0.1f, 0.95f, 0});
            Bone(isLeft ? LeftLowerLeg : RightLowerLeg, "calf",
                 bones[isLeft ? LeftUpperLeg : RightUpperLeg], {side * 0.1f, 0.5f, 0.01f});
            Bone(isLeft ? LeftFoot : RightFoot, "foot",
                 bones[isLeft ? LeftLowerLeg : RightLowerLeg], {side * 0.1f, 0.05f, 0});
        }
    }
    // Sets the place after the parent, so that the offset between them follows. No bone is turned,
    // which is why each one's Forward starts as the world's.
    void Bone(HumanBone bone, const char* name, const Ref<Node>& parent, Vector3 place) {
        bones[bone] = Create<Node>(name, parent);
        bones[bone]->SetPosition(place);
    }
    static Ref<Node> Target(Vector3 place) {
        auto target = Create<Node>("target");
        target->SetPosition(place);
        return target;
    }
    Ref<Node> top = Create<Node>("person");
    Figure bones;
};

TEST_F(KinematicsTest, BendsALimbToItsTarget) {
    Node &upper = *bones[RightUpperArm], &lower = *bones[RightLowerArm], &hand = *bones[RightHand];
    // In reach, close, and beyond it.
    for (Vector3 target : {Vector3{0.3f, 1.3f, 0.4f}, {0.2f, 1.3f, 0.1f}, {0.2f, 1.4f, 5}}) {
        BendLimb(upper, lower, hand, target, Vector3::Back);
        Vector3 way = target - upper.Position();
        // Upper and lower arm are 0.3 m each, so the hand gets 0.6 m far at most. For the target 5
        // m ahead it has to stop at z = 0.6, on the straight way there.
        Vector3 reached = upper.Position() + way.Normalised() * std::min(way.Length(), 0.6f);
        EXPECT_LT(Vector3::Distance(hand.Position(), reached), 0.001f);
        // Bones may turn but not stretch.
        EXPECT_NEAR(Vector3::Distance(upper.Position(), lower.Position()), 0.3f, 1e-4f);
    }
    Node& foot = *bones[LeftFoot];
    BendLimb(*bones[LeftUpperLeg], *bones[LeftLowerLeg], foot, {-0.1f, 0.4f, 0.3f},
             Vector3::Forward);
    // The middle between hip and foot is at z = 0.15, so a knee beyond 0.2 has bent forward and
    // not back.
    EXPECT_GT(bones[LeftLowerLeg]->Position().z, 0.2f) << "knees bend forward";
}

TEST_F(KinematicsTest, LooksAtWhatIsInFront) {
    auto looks = [&](HumanBone bone) { return bones[bone]->Forward(); };
    Vector3 target{2, 1.5f, 2};
    bones.LookAt(target, Vector3::Forward, Vector3::Up, {.limit = 0});
    EXPECT_LT(Vector3::Angle(looks(Head), target - bones[Head]->Position()), 0.5f);
    EXPECT_NEAR(bones[Head]->Right().y, 0, 0.01f) << "upright";

    // Back to the first pose, so that the earlier look doesn't count in the next.
    for (HumanBone bone : {Neck, Head})
        bones[bone]->SetLocalRotation({});
    bones.LookAt({0, 1.5f, -2}, Vector3::Forward, Vector3::Up, {.eyes = 1, .limit = 0.6f});
    // The target is straight behind, at 180 degrees. A limit of 0.6 takes away that share of the
    // half turn: 0.4 * 180 = 72.
    EXPECT_NEAR(Vector3::Angle(looks(Head), Vector3::Forward), 72, 1) << "no further than that";
    bones[Neck]->SetLocalRotation({});
    bones[Head]->SetLocalRotation({});
    bones.LookAt(target, Vector3::Forward, Vector3::Up, {.weight = 0, .eyes = 1});
    EXPECT_NEAR(Vector3::Angle(looks(Head), Vector3::Forward), 0, 0.1f);
}

TEST_F(KinematicsTest, PutsAFigureOnItsSeat) {
    auto solver = top->Add<BodySolver>();
    solver->Bones() = bones;
    auto handle = Target({0.15f, 1.1f, 0.35f});
    handle->SetAngles({0, 90, 0});
    // The hips sink by 0.4 m and take shoulders and thighs along, so hands and feet must be solved
    // after them; otherwise they would miss their targets.
    solver->body = {.target = Target({0, 0.6f, 0}), .positionWeight = 1};
    solver->rightHand = {.target = handle, .positionWeight = 1, .rotationWeight = 1};
    solver->leftFoot = {.target = Target({-0.1f, 0.1f, 0.4f}), .positionWeight = 1};
    Run(0.02);
    EXPECT_EQ(bones[Hips]->Position(), Vector3(0, 0.6f, 0));
    EXPECT_LT(Vector3::Distance(bones[RightHand]->Position(), handle->Position()), 0.002f);
    EXPECT_NEAR(Quaternion::Angle(bones[RightHand]->Rotation(), handle->Rotation()), 0, 0.5f);
    EXPECT_LT(Vector3::Distance(bones[LeftFoot]->Position(), {-0.1f, 0.1f, 0.4f}), 0.002f);
    EXPECT_GT(bones[LeftLowerLeg]->Position().y, 0.4f) << "the knee is up";

    // What is too far away makes the back lean.
    float before = bones[Chest]->Position().z;
    solver->SetEnabled(false);
    // The shoulder is now near a height of 1 and z = 0, so the handle is some 0.8 m away, 0.2 m
    // more than the arm's length.
    handle->SetPosition({0.2f, 1, 0.8f});
    Run(0.02);
    EXPECT_EQ(bones[Chest]->Position().z, before) << "it is off";
    // Works when called by hand, although the solver is switched off for frames.
    solver->Solve();
    EXPECT_GT(bones[Chest]->Position().z, before + 0.02f);

    auto seat = Target({0, 1.2f, 0.1f});
    auto head = seat->Add<HeadEffector>();
    head->positionWeight = head->rotationWeight = 1;
    head->bendBones = {{bones[Chest], 0.5f}, {bones[Neck], 0.9f}};
    seat->SetAngles({30, 0, 0});
    // Empties the other targets, so that the head's is the one left to pull.
    solver->body = solver->rightHand = solver->leftFoot = {};
    head->SetSolver(solver);
    solver->Solve();
    // The head's place may be off by 0.1 m, as chest and neck bend just in part, while its
    // rotation must fit.
    EXPECT_LT(Vector3::Distance(bones[Head]->Position(), seat->Position()), 0.1f);
    EXPECT_NEAR(Quaternion::Angle(bones[Head]->Rotation(), seat->Rotation()), 0, 0.5f);
}

TEST_F(KinematicsTest, HairSwingsAndComesToRest) {
    auto braid = Create<Node>("braid", bones[Head]);
    braid->SetPosition({0, 1.6f, -0.1f});
    auto end = Create<Node>("end", braid);
    end->SetPosition({0, 1.3f, -0.1f});
    auto springs = top->Add<SpringBones>();
    springs->roots = {braid};
    springs->elasticity = 0.05f;
    // Measured from the person, so that walking alone doesn't change it.
    auto back = [&] { return end->Position().z - top->Position().z; };
    auto rest = back();
    Run(0.1);
    EXPECT_NEAR(back(), rest, 1e-4f);

    float furthest = 0;
    for (int frame = 0; frame < 20; ++frame) {
        // 5 cm in 0.02 s is 2.5 m/s, kept up for 0.4 s.
        top->SetPosition(top->Position() + Vector3::Forward * 0.05f);
        Run(0.02);
        // Behind is negative z, so the smallest value is the furthest swing.
        furthest = std::min(furthest, back() - rest);
        EXPECT_NEAR(Vector3::Distance(end->Position(), braid->Position()), 0.3f, 1e-3f);
    }
    EXPECT_LT(furthest, -0.05f) << "it lags behind";
    Run(3);
    EXPECT_NEAR(back(), rest, 0.002f);

    auto ball = bones[Chest]->Add<SpringCollider>();
    ball->radius = 0.25f;
    springs->colliders = {ball};
    springs->gravity = {0, 0, 0.02f}; // pulls into the back
    Run(1);
    // The end hangs 0.1 m behind the chest, inside the ball of 0.25 m, and gravity pulls it
    // further in. It has to be pushed out all the same, give or take 2 cm.
    EXPECT_GE(Vector3::Distance(end->Position(), bones[Chest]->Position()), 0.23f);
}

} // namespace
