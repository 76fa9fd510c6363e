/*
 * Steps values over time, once a frame. Start puts a record at the end of a per-world list and
 * returns a handle with its number; the handle's methods look the record up by that number and do
 * nothing when it has ended. Run hands each record to Advance, which adds the frame's time and
 * then calls Apply, which turns time into an eased part, or Kill, which also calls the completion.
 * Ended records are just marked; Run erases them after its loop.
 */
#include "engine/scene/Tween.h"

#include "engine/base/PerWorld.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Frame.h"
#include "engine/scene/TweenRunner.h"

namespace engine {

// -- The handle --------------------------------------------------------------------------------------

template <class F>
static Tween& With(Tween& tween, F change) {
    if (auto* running = TweenRunner::Find(tween))
        change(*running);
    return tween;
}

Tween& Tween::SetEase(Ease ease) {
    return With(*this, [&](auto& running) { running.ease = ease; });
}
Tween& Tween::SetDelay(float seconds) {
    return With(*this, [&](auto& running) { running.delay = seconds; });
}
Tween& Tween::SetLoops(int count, TweenLoop loop) {
    return With(*this, [&](auto& running) {
        running.loops = count;
        running.loop = loop;
    });
}
Tween& Tween::SetRealTime(bool real) {
    return With(*this, [&](auto& running) { running.isRealTime = real; });
}
Tween& Tween::OnComplete(const Callback<>& callback) {
    return With(*this, [&](auto& running) { running.onComplete = callback; });
}

bool Tween::IsRunning() const { return TweenRunner::Find(*this) != nullptr; }
// Advance returns before it adds time, so a pause holds the delay as well as the movement.
void Tween::Pause() {
    With(*this, [](auto& running) { running.isPaused = true; });
}
void Tween::Resume() {
    With(*this, [](auto& running) { running.isPaused = false; });
}
void Tween::Kill(End end) {
    With(*this, [&](auto& running) { TweenRunner::Kill(running, end); });
}

// -- Running -----------------------------------------------------------------------------------------

TweenRunner::State& TweenRunner::Get() {
    static PerWorld<State> state;
    return *state;
}

Tween TweenRunner::Start(ObjectId target, float seconds, std::function<void(float)> apply) {
    // Each record has its own allocation, so the references that Advance and Kill hold stay good
    // when a callback starts a tween and the vector grows.
    auto& running = *Get().tweens.emplace_back(std::make_unique<Running>());
    // Rising numbers added at the back keep the list sorted, which the binary search in Find
    // needs. The first is 1, so a default handle, with 0, finds nothing.
    running.number = ++Get().last;
    running.target = target;
    running.seconds = std::max(seconds, 0.0f);
    running.apply = std::move(apply);
    running.since = Clock::FrameCount();
    Tween tween;
    tween.number_ = running.number;
    return tween;
}

TweenRunner::Running* TweenRunner::Find(Tween tween) {
    auto& tweens = Get().tweens;
    auto found = std::ranges::lower_bound(tweens, tween.number_, {},
                                          [](const auto& running) { return running->number; });
    if (found == tweens.end() || (*found)->number != tween.number_ || (*found)->hasEnded ||
        !Object::IsAlive((*found)->target))
        return nullptr;
    return found->get();
}

void TweenRunner::Run() {
    // Those that start from here on wait for the next frame.
    for (std::size_t i = 0, count = Get().tweens.size(); i < count && i < Get().tweens.size(); ++i)
        Advance(*Get().tweens[i]);
    // Erased after the loop, which counts by index while callbacks may end tweens. The order of
    // the rest stays, so the list is still sorted.
    std::erase_if(Get().tweens, [](const auto& tween) {
        return tween->hasEnded || !Object::IsAlive(tween->target);
    });
}

void TweenRunner::Advance(Running& tween) {
    if (tween.hasEnded || tween.isPaused || tween.since == Clock::FrameCount() ||
        !Object::IsAlive(tween.target))
        return;
    constexpr double slack = 1e-5; // sums of frame times fall a little short
    tween.elapsed += tween.isRealTime ? Clock::RealFrameTime() : Clock::FrameTime();
    // Below zero during the delay: 0.3 elapsed with a delay of 0.5 gives -0.2, and nothing is
    // applied yet.
    double time = tween.elapsed - tween.delay;
    if (time < -slack)
        return;
    // Endless rounds need a length; with 0 seconds the tween ends at its first step after the
    // delay.
    bool isForEver = tween.loops < 0 && tween.seconds > 0;
    if (isForEver || time < tween.seconds * std::max(tween.loops, 1) - slack)
        Apply(tween, std::max(time, 0.0));
    else
        Kill(tween, Tween::End::AtTarget);
}

void TweenRunner::Apply(Running& tween, double time) {
    // Without a length all rounds count as done, which also avoids a division by zero.
    double done = tween.seconds > 0 ? time / tween.seconds : std::max(tween.loops, 1);
    int last = tween.loops < 0 ? std::numeric_limits<int>::max() : std::max(tween.loops, 1) - 1;
    // With 2 seconds and 3 loops, time 6 gives done 3, but round stays 2 and part becomes 1, not 0
    // of a fourth round.
    int round = std::min(int(done), last); // the end belongs to the last round
    float part = float(done - round);
    // Odd rounds run backwards: done 1.25 gives 0.25, then 0.75. Turned before easing, so the way
    // back follows the same curve.
    if (tween.loop == TweenLoop::BackAndForth && round % 2)
        part = 1 - part;
    part = Eased(tween.ease, part);
    // Added after easing, so an eased 0.5 in round 2 gives 2.5 and each round goes on from where
    // the last ended.
    if (tween.loop == TweenLoop::Onwards)
        part += float(round);
    try {
        if (tween.apply)
            tween.apply(part);
    } catch (...) {
        // Marked here, the tween doesn't call onComplete, even when Kill made this last step.
        tween.hasEnded = true;
        LogCaught("a tween");
    }
}

void TweenRunner::Kill(Running& tween, Tween::End end) {
    if (!Object::IsAlive(tween.target))
        end = Tween::End::Here; // there is nothing left to move
    if (end == Tween::End::AtTarget)
        Apply(tween, tween.seconds * std::max(tween.loops, 1));
    // Marked before the callback runs, so a Kill from inside it finds the tween ended and it can't
    // complete twice.
    if (std::exchange(tween.hasEnded, true) || end == Tween::End::Here)
        return;
    Callback<> complete = tween.onComplete;
    Guarded("the end of a tween", [&] { complete(); });
}

// The count is taken first, so tweens that a completion starts for the same target are left
// running.
void TweenRunner::KillAll(ObjectId target, Tween::End end) {
    for (std::size_t i = 0, count = Get().tweens.size(); i < count && i < Get().tweens.size(); ++i)
        if (Running& tween = *Get().tweens[i]; tween.target == target && !tween.hasEnded)
            Kill(tween, end);
}

bool TweenRunner::MovesAnything() {
    return std::ranges::any_of(Get().tweens, [](const auto& tween) {
        return tween->apply && tween->loops >= 0 && !tween->isPaused && !tween->hasEnded &&
               Object::IsAlive(tween->target);
    });
}

// -- Making them -------------------------------------------------------------------------------------

Tween StartTween(const Ref<Object>& target, float seconds, std::function<void(float)> apply) {
    return TweenRunner::Start((*target).Id(), seconds, std::move(apply));
}

void KillTweens(const Ref<Object>& target, Tween::End end) {
    TweenRunner::KillAll(target.Id(), end);
}

// TweenTo keeps a bare pointer to the node. That holds because Advance and Kill check that the
// target is alive before they apply.
Tween MoveTo(const Ref<Node>& node, Vector3 position, float seconds, Ease ease) {
    return TweenTo(*node, &Node::Position, &Node::SetPosition, position, seconds).SetEase(ease);
}
Tween MoveLocalTo(const Ref<Node>& node, Vector3 position, float seconds, Ease ease) {
    return TweenTo(*node, &Node::LocalPosition, &Node::SetLocalPosition, position, seconds)
        .SetEase(ease);
}
Tween TurnTo(const Ref<Node>& node, Quaternion rotation, float seconds, Ease ease) {
    return TweenTo(*node, &Node::Rotation, &Node::SetRotation, rotation, seconds).SetEase(ease);
}
Tween TurnLocalTo(const Ref<Node>& node, Quaternion rotation, float seconds, Ease ease) {
    return TweenTo(*node, &Node::LocalRotation, &Node::SetLocalRotation, rotation, seconds)
        .SetEase(ease);
}
Tween ScaleTo(const Ref<Node>& node, Vector3 scale, float seconds, Ease ease) {
    return TweenTo(*node, &Node::LocalScale, &Node::SetLocalScale, scale, seconds).SetEase(ease);
}
// Without an apply the tween just waits and then completes. If the target goes first, the call is
// dropped.
Tween CallLater(const Ref<Object>& target, float seconds, const Callback<>& then) {
    return StartTween(target, seconds, nullptr).OnComplete(then);
}

} // namespace engine
