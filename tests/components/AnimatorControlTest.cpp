// A door that opens, shows something at two moments, closes and rests.
#include "components/animation/AnimatorControl.h"
#include "engine/animation/Animator.h"
#include "tests/World.h"

namespace {

// Plays clips of one second through the control and collects in `story` each moment and each end
// it reports. The graph has states but no transitions, so which clip follows is up to the control.
class AnimatorControlTest : public World {
protected:
    AnimatorControlTest() {
        auto sheet = Json::Parse(R"({"layers": [{"states": [
            {"name": "idle"}, {"name": "open"}, {"name": "close"}, {"name": "turn"}]}]})");
        animator->SetGraph(
            *engine::AnimatorGraph::Make("door", *engine::FromJson<engine::GraphSheet>(*sheet)));
        for (const char* name : {"idle", "open", "close", "turn"}) {
            auto clip = Create<engine::Clip>();
            clip->name = name;
            clip->length = 1;
            clip->loop = std::string(name) == "turn" || std::string(name) == "idle"
                             ? engine::ClipLoop::Loop
                             : engine::ClipLoop::Once;
            animator->SetClip(name, clip);
        }
    }
    // Moves the clock and then the control frame by frame, since nothing else calls OnLoop here.
    // Returns what was told in this span and empties `story` for the next.
    std::string After(double seconds, double frame = 0.02) {
        for (int i = 0; i < int(seconds / frame); ++i) {
            Run(frame, frame);
            control->OnLoop();
        }
        return std::exchange(story, "");
    }
    AnimationTimeEvent Moments(const char* clip) {
        return {clip, {{0.3f}, {0.7f}}, {[this] { story += "now "; }}};
    }

    std::string story;
    Ref<engine::Animator> animator = Create<Node>("door")->Add<engine::Animator>();
    // Declared after the animator, from whose node it is made.
    Shared<AnimatorControl> control = Create<AnimatorControl>(
        &animator->ThisNode(),
        Callback<std::string>([this](const std::string& clip) { story += clip + " ended "; }));
};

} // namespace

// "open" has passed 0.3 after half a second, and 0.7 and its end after 1.3. "close" then ends
// before 2.5 and gives way to "idle". An unknown clip tells nothing.
TEST_F(AnimatorControlTest, OneClipFollowsTheOther) {
    control->playclip("open", 1, Moments("open"), "idle", "close");
    EXPECT_EQ(After(0.5), "now ");
    EXPECT_EQ(After(0.8), "now open ended ");
    EXPECT_EQ(animator->Now().state, "close");
    EXPECT_EQ(After(1.2), "close ended ");
    EXPECT_EQ(animator->Now().state, "idle");
    control->playclip("unknown", 1, {}, "idle", "");
    EXPECT_EQ(After(1.2), "");
}

// In 2.9 rounds the two moments come three times each, the last at 2.7. With frames of 0.11 that
// is 26 steps, or 2.86 seconds, and none may be skipped.
TEST_F(AnimatorControlTest, MomentsOfALoopComeInEachRound) {
    control->playclip("turn", 1, Moments("turn"), "idle", "");
    EXPECT_EQ(After(2.9), "now now now now now now ");
    control->playclip("turn", 1, Moments("turn"), "idle", "");
    EXPECT_EQ(After(2.9, 0.11), "now now now now now now ") << "on a slow phone";
    // The moments belong to "open" while "turn" is playing, so they are ignored.
    control->playclip("turn", 1, Moments("open"), "idle", "");
    EXPECT_EQ(After(1), "") << "that is another clip's";
}
