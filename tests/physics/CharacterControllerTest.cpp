/*
 * Walks a capsule-shaped person through small scenes and checks where its feet end up. Person sets
 * it up, Walk moves it step by step as a game would, and ExpectFeet compares the node's place with
 * an allowance for the skin. Some tests call Move directly instead, to see what a single move does
 * and which hits it reports. The expected places follow from the sizes of the blocks, the person's
 * radius of 0.26 and its skin.
 */
#include "engine/physics/CharacterController.h"
#include "tests/physics/Things.h"

using engine::CharacterController;

struct CharacterControllerTest : Things {
    // The centre is half the height of 1.6 above the node, so the capsule's lower end is at the
    // node's origin and its position means the feet.
    static Ref<CharacterController> Person(Vector3 feet) {
        auto node = Create<Node>("person");
        node->SetPosition(feet);
        auto mover = node->Add<CharacterController>();
        mover->SetCentre({0, 0.8f, 0});
        mover->SetSize(0.26f, 1.6f);
        mover->slopeLimit = 50;
        mover->stepOffset = 0.15f;
        return mover;
    }
    // Moves twice in each step, as an avatar does: first as it walks, then as it falls.
    static void Walk(const Ref<CharacterController>& mover, Vector3 speed, float seconds) {
        float fall = 0;
        for (int i = 0; i < std::lround(seconds * 50); ++i) {
            // On the ground a steady 2 m/s downwards presses it on by 0.04 m a step, so that it
            // keeps contact on slopes and going down kerbs. In the air it gains 0.24 m/s a step.
            // IsGrounded is asked before the walking move, so it tells of the fall of the step
            // before.
            fall = mover->IsGrounded() ? -2 : fall - 12 * 0.02f;
            mover->Move(speed * 0.02f);
            mover->Move({0, fall * 0.02f, 0});
            engine::RunFrame(0.02);
        }
    }
    static void ExpectFeet(const Ref<CharacterController>& mover, Vector3 place) {
        // It comes to rest its skin's width above what carries it, so this is added to the place
        // on the ground.
        ExpectAt(Ref<Node>(&mover->ThisNode()), place + Vector3::Up * mover->skinWidth, 0.02f);
    }
};

TEST_F(CharacterControllerTest, WalksWhereAPersonCould) {
    Meadow(40);
    Block("wall", {0, 1, 3}, {20, 2, 1});
    // Its top is at 0.14, just below the step offset of 0.15; the table's is at 0.35, above it.
    Block("kerb", {5, 0, 0}, {2, 0.28f, 2});
    Block("table", {8, 0, 0}, {2, 0.7f, 2});
    // Rises to the left by 30 degrees, below the slope limit of 50; the cliff's 60 are above it.
    auto path = Block("path", {-5, 0, 0}, {4, 0.2f, 2});
    path->ThisNode().SetAngles({0, 0, -30});
    auto cliff = Block("cliff", {-5, 0, -4}, {4, 0.2f, 2});
    cliff->ThisNode().SetAngles({0, 0, -60});

    auto mover = Person({0, 2, 0});
    EXPECT_FALSE(mover->IsGrounded());
    Walk(mover, {}, 1);
    ExpectFeet(mover, {0, 0, 0});
    EXPECT_TRUE(mover->IsGrounded());

    struct Case {
        Vector3 from, speed;
        float seconds;
        Vector3 to;
    };
    // The wall's face is at 2.5, and the radius of 0.26 and the skin leave 2.23. In the same way
    // the table's side at 7 gives 6.73. On the path the whole way of 3 x 1.4 = 4.2 m is made, from
    // -2 to -6.2, while it climbs.
    for (const Case& one :
         std::vector<Case>{{{0, 0, 0}, {0, 0, 3}, 1, {0, 0, 2.23f}},       // up to the wall
                           {{0, 0, 0}, {2, 0, 3}, 2, {4, 0, 2.23f}},       // and along it
                           {{3, 0, 0}, {3, 0, 0}, 0.7f, {5.1f, 0.14f, 0}}, // onto the kerb
                           {{3, 0, 0}, {3, 0, 0}, 3, {6.73f, 0, 0}},       // the table is too high
                           {{-2, 0, 0}, {-3, 0, 0}, 1.4f, {-6.2f, 0.84f, 0}},
                           {{-2, 0, -4}, {-3, 0, 0}, 1.4f, {-4.73f, 0, -4}}}) { // too steep
        mover->ThisNode().SetPosition(one.from + Vector3::Up * 0.01f);
        Walk(mover, one.speed, one.seconds);
        ExpectFeet(mover, one.to);
    }
}

// Over a gap one lands on the other side, or falls, but never hangs on its edge.
TEST_F(CharacterControllerTest, GetsOntoAnEdgeOrFallsPastIt) {
    Block("other side", {0, -0.5f, 1}, {4, 1, 2});
    auto mover = Person({0, 0, -1});
    mover->slopeLimit = 90;
    // The block's edge is at height 0 and z = 0, and the person starts 0.04 m before it, with its
    // feet up to 0.238 m lower. That is less than its radius, so its round end meets the edge at a
    // different angle each time. A fall of 0.7 s without ground is about 3 m, so a height between
    // the two limits means that it hangs.
    for (int below = 0; below < 120; ++below) {
        const float depth = float(below) * 0.002f;
        mover->ThisNode().SetPosition({0, -depth, -0.3f});
        Walk(mover, {0, 0, 2}, 0.7f);
        const Vector3 place = mover->ThisNode().Position();
        EXPECT_TRUE(place.y > -0.01f || place.y < -0.5f) << depth << ": " << ToText(place);
    }
}

TEST_F(CharacterControllerTest, NeverPassesAnythingAndTellsWhatItMet) {
    Floor();
    auto wall = Block("wall", {0, 1, 3}, {20, 2, 0.02f});
    auto other = Person({3, 0.01f, 0});
    auto mover = Person({0, 0.01f, 0});
    // One move of 50 m against a wall 0.02 m thick: it has to sweep the way, as a look at the end
    // alone would miss the wall.
    mover->Move({0, 0, 50});
    ExpectFeet(mover, {0, 0, 2.72f});
    ASSERT_EQ(mover->Hits().size(), 1u);
    EXPECT_EQ(mover->Hits()[0].collider, wall);
    EXPECT_EQ(mover->Hits()[0].normal, Vector3::Back);

    mover->ThisNode().SetPosition({0, 0.01f, 0});
    mover->Move({5, 0, 0});
    // Two radii of 0.26 and the skin keep it from the other person at 3.
    ExpectFeet(mover, {2.47f, 0, 0});
    other->SetTrigger(true); // as a trigger it lets others through
    mover->Move({5, 0, 0});
    ExpectFeet(mover, {7.47f, 0, 0});

    Block("ceiling", {20, 2.1f, 0}, {2, 0.2f, 2});
    mover->ThisNode().SetPosition({20, 0.01f, 0});
    mover->Move({0, 1, 0});
    // The ceiling's lower side is at 2, which leaves 0.4 above a height of 1.6, less the skin at
    // the top and at the feet.
    ExpectFeet(mover, {20, 0.38f, 0});

    // What comes over it pushes it out.
    Block("lift", {30, 0.5f, 0}, {1, 1, 1});
    // Starts inside the block, 0.05 m from its right side at 30.5. It is pushed out on that side,
    // to 30.5 + 0.26 and the skin, though the move itself only goes down.
    mover->ThisNode().SetPosition({30.45f, 0.01f, 0});
    mover->Move({0, -0.01f, 0});
    ExpectFeet(mover, {30.77f, 0, 0});

    // Things fall onto it and roll off.
    mover->ThisNode().SetPosition({0, 0.01f, 0});
    // A little beside the middle, so that it rolls off to the right instead of balancing on the
    // head.
    auto ball = Ball({0.05f, 3, 0});
    Run(3);
    EXPECT_GT(ball->Position().x, 0.3f);
    ExpectFeet(mover, {0, 0, 0});
}
