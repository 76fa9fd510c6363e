// What the user's avatar feels of placed objects as it moves.
#include "components/framework/GObjRayCheckComponent.h"
#include "components/framework/GameObjComponent.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "engine/animation/Animator.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CharacterController.h"
#include "player/PlayerController.h"
#include "tests/World.h"

// Moves a probe past bells and compares what it felt with an expected text. Each bell adds its
// name and the event to this one string, and a listener adds the news of falling and standing.
// GoTo() checks a position, then returns the string and empties it, so a comparison covers a
// single move. The string outlives a test, so the fixture clears it first.
static std::string story;

// The first two calls come from the probe's usual check, the other two from its capsule style.
// Different words show which pair was used.
class BellComponent final : public GameObjComponent {
    DESCRIBED(BellComponent)
    using Collider = engine::Collider;
    void Tell(const char* what) { story += ThisNode().Name() + " " + what + ". "; }
    void TriggerGObj(const Ref<Node>&, const Ref<Collider>&) override { Tell("touched"); }
    void OutTriggerGObj(const Ref<Node>&, const Ref<Collider>&) override { Tell("left"); }
    void ColliderTrigger(const Ref<Node>&, const Ref<Collider>&) override { Tell("entered"); }
    void ColliderTriggerOut(const Ref<Node>&, const Ref<Collider>&) override { Tell("quit"); }
};
DESCRIBE(BellComponent, GameObjComponent)

namespace {

class GObjRayCheckTest : public World {
protected:
    GObjRayCheckTest() {
        story.clear();
        auto node = Create<Node>("avatar");
        node->Add<engine::CharacterController>();
        Create<Node>("body", node)->Add<engine::Animator>();
        auto player = node->Add<Player>();
        player->useGravity = false;
        // Sets the private field directly, so none of what SetRole() does takes place here.
        engine::SetField(*PlayerController::GetInstance(), "_role", player);
        probe = Create<GObjRayCheckComponent>(node);
        Watcher::On(MoxEventType::RayComponentLand,
                    {[](bool falls) { story += falls ? "falls. " : "stands. "; }});
    }
    static void Bell(const char* name, Vector3 at) {
        auto node = Create<Node>(name);
        node->SetPosition(at);
        node->Add<engine::BoxCollider>();
        node->Add<BellComponent>()->Init();
    }
    // Checks twice at each place.
    std::string GoTo(Vector3 at) {
        // The second check must add nothing: an event that is reported again while nothing has
        // changed would show up twice in the text.
        probe->CheckCollider(at);
        probe->CheckCollider(at);
        return std::exchange(story, "");
    }
    Shared<GObjRayCheckComponent> probe;
};

} // namespace

TEST_F(GObjRayCheckTest, TouchesOneThingAtATime) {
    Bell("near", {0, 0.5f, 5});
    Bell("next", {1, 0.5f, 5});
    EXPECT_EQ(GoTo({0, 0, 0}), "");
    EXPECT_EQ(GoTo({0, 0, 4.3f}), "near touched. ");
    // The old thing is left before the next one is touched, so that two are never felt at once.
    EXPECT_EQ(GoTo({1, 0, 4.3f}), "near left. next touched. ");
    EXPECT_EQ(GoTo({1, 0, 0}), "next left. ");
}

TEST_F(GObjRayCheckTest, ACapsuleFeelsWhatIsBehind) {
    Bell("mat", {0, 0.5f, 5});
    probe->SetCheckStyle(GObjRayCheckComponent::Capsule);
    // The bell is at z = 5, and the probe has already passed it by 0.7.
    EXPECT_EQ(GoTo({0, 0.1f, 5.7f}), "mat entered. ");
    EXPECT_EQ(GoTo({0, 0.1f, 9}), "mat quit. ");
}

TEST_F(GObjRayCheckTest, NoticesAFallOutOfTheWorld) {
    EXPECT_EQ(GoTo({0, -0.5f, 0}), "") << "not yet far";
    // Only a change is told, and only once: nothing at -0.5, a fall at -2, and standing again back
    // at 0.
    EXPECT_EQ(GoTo({0, -2, 0}), "falls. ");
    EXPECT_EQ(GoTo({0, 0, 0}), "stands. ");
}
