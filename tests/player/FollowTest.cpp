// What is in a camera's way goes out of sight and comes back; what follows somebody stays at its distance.
#include "engine/draw/MeshRenderer.h"
#include "engine/physics/BoxCollider.h"
#include "player/CollisionHanding.h"
#include "player/GameObjFollow.h"
#include "tests/World.h"

namespace {
// Both tests build nodes by hand and call the helper straight away, so no camera or player is
// needed. The first reads which renderers are still enabled after each step, the second where the
// balloon stands.
class FollowTest : public World {};
} // namespace

TEST_F(FollowTest, HidesWhatIsInTheWay) {
    auto thing = [](const char* layer, float x) {
        auto node = Create<Node>("thing");
        node->SetLayer(engine::Layers::Number(layer));
        node->SetPosition({x, 0, 0});
        node->Add<engine::BoxCollider>();
        return node->Add<engine::MeshRenderer>();
    };
    // With a reach of 6 the node at 3 is in the way and the one at 9 is not. The one at 5 is near
    // enough, but its layer is not cameraobs.
    auto near = thing("cameraobs", 3), far = thing("cameraobs", 9), other = thing("Default", 5);
    auto hiding = Create<Node>("camera")->Add<CollisionHanding>();
    auto shown = [&] {
        return Format("{0} {1} {2}", near->IsEnabled(), far->IsEnabled(), other->IsEnabled());
    };
    std::string all = shown();
    hiding->update({}, Vector3::Right, {}, 6);
    EXPECT_FALSE(near->IsEnabled());
    EXPECT_TRUE(far->IsEnabled() && other->IsEnabled());
    hiding->update({}, Vector3::Right, {}, 6);
    EXPECT_FALSE(near->IsEnabled()) << "it is still there";
    hiding->update({}, Vector3::Up, {}, 6);
    EXPECT_EQ(shown(), all);
    hiding->update({}, Vector3::Right, {}, 12);
    // A reach of 12 has just hidden both cameraobs nodes, so the component must show them as it
    // ends.
    DestroyNow(hiding);
    EXPECT_EQ(shown(), all) << "nobody else would show them again";
}

TEST_F(FollowTest, KeepsItsDistance) {
    auto hand = Create<Node>("hand"), balloon = Create<Node>("balloon");
    balloon->SetPosition({0, 2, 0});
    GameObjFollow follow;
    follow.Init(balloon, hand);
    follow.SetFollow();
    hand->SetPosition({5, 0, 0});
    hand->SetActive(false);
    Run(0.1, 0.1);
    // An inactive hand leaves the balloon where it is. Once active, its 5 along x is added to the
    // balloon's offset of 2 along y.
    follow.Loop();
    EXPECT_EQ(balloon->Position(), Vector3(0, 2, 0)) << "it waits";
    hand->SetActive(true);
    follow.Loop();
    EXPECT_EQ(balloon->Position(), Vector3(5, 2, 0));
    DestroyNow(hand);
    // Passes if following a destroyed hand does no harm.
    follow.Loop();
}
