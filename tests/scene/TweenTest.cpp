/*
 * Starts tweens on a scene node, steps the world's time with Run, and checks where the node
 * stands, what the callbacks got and whether the handle still reports running. The easing curves
 * are checked alone first, as functions of a number from 0 to 1. The timing tests then use
 * Ease::Linear, so that the expected place follows directly from the elapsed time.
 */
#include "engine/scene/Tween.h"
#include "engine/scene/Clock.h"
#include "tests/World.h"

using namespace engine;

namespace {

class TweenTest : public World {
protected:
    Ref<Node> node = Create<Node>("node");
};

TEST_F(TweenTest, CurvesHaveTheirShape) {
    EXPECT_EQ(int(Ease::OutBack), 27) << "stored in scenes";
    // Unset has to give the same as OutQuad here, 1 - 0.75 * 0.75 = 0.4375, and not the 0.25 of
    // Linear.
    const std::pair<Ease, float> atQuarter[] = {
        {Ease::Linear, 0.25f},     {Ease::InQuad, 0.0625f},     {Ease::OutQuad, 0.4375f},
        {Ease::InOutQuad, 0.125f}, {Ease::Unset, 0.4375f},      {Ease::InCubic, 0.015625f},
        {Ease::OutSine, 0.38268f}, {Ease::InCirc, 0.03175f},    {Ease::InExpo, 0.005524f},
        {Ease::InBack, -0.0641f},  {Ease::OutBounce, 0.47266f}, {Ease::OutElastic, 0.9116f}};
    for (auto [ease, value] : atQuarter)
        EXPECT_NEAR(Eased(ease, 0.25f), value, 1e-4f) << EnumName(ease);
    for (auto [number, name] : NamesOf(Ease()).Values()) {
        EXPECT_NEAR(Eased(Ease(number), 1), 1, 1e-5f) << name;
        if (Ease(number) != Ease::INTERNAL_Zero) {
            EXPECT_NEAR(Eased(Ease(number), 0), 0, 1e-3f) << name;
        }
    }
}

TEST_F(TweenTest, MovesFromWhereItsTargetIs) {
    int completed = 0;
    auto tween =
        MoveTo(node, {10, 0, 0}, 1, Ease::Linear).SetDelay(0.5f).OnComplete([&] { ++completed; });
    node->SetPosition({2, 0, 0}); // before it begins
    Run(1, 0.1);
    // Half of the second went into the delay, so half of the way from 2 to 10 is done: 2 + 4 = 6.
    // A start of 0, taken when MoveTo was called, would give 5.
    EXPECT_NEAR(node->Position().x, 6, 1e-4f);
    EXPECT_TRUE(tween.IsRunning());
    Run(0.5, 0.1);
    EXPECT_EQ(node->Position().x, 10);
    EXPECT_EQ(completed, 1);
    EXPECT_FALSE(tween.IsRunning());
}

TEST_F(TweenTest, Repeats) {
    struct Case {
        TweenLoop loop;
        int count;
        // What the callback last got after 1.25 and after 5.5 seconds. BackAndForth is on its way
        // back at 1.25, hence 0.75, and Onwards adds up its passes to 1.25 and then 3.
        float after1_25, end;
    };
    for (Case one :
         {Case{TweenLoop::Restart, 2, 0.25f, 1}, Case{TweenLoop::BackAndForth, 2, 0.75f, 0},
          Case{TweenLoop::BackAndForth, 3, 0.75f, 1}, Case{TweenLoop::Onwards, 3, 1.25f, 3},
          Case{TweenLoop::Restart, -1, 0.25f, 0.5f}}) {
        float part = -1;
        auto tween = StartTween(node, 1, [&](float t) { part = t; });
        tween.SetEase(Ease::Linear).SetLoops(one.count, one.loop);
        Run(1.25, 0.05);
        EXPECT_NEAR(part, one.after1_25, 1e-4f);
        Run(4.25, 0.05);
        EXPECT_NEAR(part, one.end, 1e-4f) << EnumName(one.loop) << " " << one.count;
        EXPECT_EQ(tween.IsRunning(), one.count < 0);
        // The endless case would otherwise go on writing to part, which ends with this round of
        // the loop.
        tween.Kill();
    }
}

TEST_F(TweenTest, LeadsThroughPoints) {
    node->SetPosition({0, 0, 0});
    // Far apart and close together, with a point twice.
    const std::vector<Vector3> points{{0, 0, 6}, {0, 0, 6}, {2, 0, 6}, {2, 0, 0}};
    for (Corners corners : {Corners::Sharp, Corners::Round}) {
        node->SetPosition({0, 0, 0});
        MoveAlong(node, points, 1.4f, corners).SetEase(Ease::Linear);
        Vector3 last;
        std::vector<float> steps, nearest(points.size(), 100);
        // The way is 6 + 2 + 6 = 14 long and takes 140 steps, so an even pace makes each step
        // about 0.1.
        for (int i = 0; i < 140; ++i) {
            Run(0.01, 0.01);
            steps.push_back(Vector3::Distance(last, node->Position()));
            last = node->Position();
            for (std::size_t point = 0; point < points.size(); ++point)
                nearest[point] = std::min(nearest[point], Vector3::Distance(last, points[point]));
        }
        EXPECT_EQ(last, points.back());
        EXPECT_LT(*std::ranges::max_element(nearest), 0.06f) << "it passes through all of them";
        auto [slowest, fastest] = std::ranges::minmax(steps);
        // A step that turns a sharp right angle halfway covers only 0.1 / sqrt(2), about 0.07, in
        // a straight line.
        EXPECT_GT(slowest, fastest * (corners == Corners::Sharp ? 0.7f : 0.9f));
        EXPECT_LT(fastest, 0.13f) << "no detours";
    }
    MoveAlong(node, {{5, 0, 0}}, 1); // one point is a plain move
    Run(1.1);
    EXPECT_EQ(node->Position(), Vector3(5, 0, 0));
    MoveAlong(node, {{5, 0, 0}}, 1); // a way to where it is already
    Run(1.1);
    EXPECT_EQ(node->Position(), Vector3(5, 0, 0));
}

TEST_F(TweenTest, StopsWhenAskedOrItsTargetIsGone) {
    int completed = 0;
    Callback<> complete([&] { ++completed; });
    auto killed = MoveTo(node, {10, 0, 0}, 1).OnComplete(complete);
    killed.Kill();
    // Settings on a killed tween must neither fail nor bring it back.
    killed.SetEase(Ease::Linear).OnComplete(complete);
    Run(2, 0.5);
    EXPECT_EQ(node->Position().x, 0);
    EXPECT_EQ(completed, 0);
    MoveTo(node, {10, 0, 0}, 1).OnComplete(complete).Kill(Tween::End::AtTarget);
    EXPECT_EQ(node->Position().x, 10);
    EXPECT_EQ(completed, 1);

    Clock::SetScale(0);
    auto held = MoveTo(node, {0, 0, 0}, 1);
    ScaleTo(node, {2, 2, 2}, 1).SetRealTime();
    Run(1, 0.5);
    EXPECT_EQ(node->LocalScale().x, 2);
    EXPECT_EQ(node->Position().x, 10);
    EXPECT_TRUE(held.IsRunning());
    // The call belongs to the node, so it must be dropped with it: completed stays at 1 even after
    // time runs again below.
    CallLater(node, 0, complete);
    DestroyNow(node);
    KillTweens(node, Tween::End::AtTarget); // as whoever used it may, when both go
    EXPECT_FALSE(held.IsRunning());
    Clock::SetScale(1);
    Run(1, 0.5);
    EXPECT_EQ(completed, 1);
}

} // namespace
