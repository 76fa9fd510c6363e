/*
 * Drives coroutines. A started routine and the routines it awaits form a chain linked by outer,
 * and innermost marks the part whose turn it is. Start takes the first step through Advance; later
 * Run picks the due ones from the shared list at certain stages of a frame, and Advance resumes
 * parts until one has to wait or the chain ends. A part that ends hands control back to its outer
 * one. Stop marks a chain as ended, and Clear frees its coroutine frames.
 */
#include "engine/scene/RoutineRunner.h"

#include "engine/scene/Clock.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Resting.h"

namespace engine {

// A routine that was started runs those that it awaits as parts of itself, one inside the other. Only
// the innermost is ever resumed.
struct RoutineState {
    // Only a Made one can be started or taken in as a part, so no function is run by two routines
    // at once.
    enum class Phase { Made, Running, Ended };

    std::coroutine_handle<Routine::promise_type> frame;
    std::string_view function;
    Phase phase = Phase::Made;
    std::exception_ptr error;
    Wait wait{Wait::Kind::Frame};
    std::shared_ptr<RoutineState> awaited;
    bool mustAwait = false; // `awaited` is new
    RoutineState* outer = nullptr;
    std::vector<std::shared_ptr<RoutineState>> waiters; // that don't run it themselves

    // Of one that was started:
    ObjectId owner;
    std::string name;
    RoutineState* innermost = this;
    // In the time of the clock that the kind of wait goes by: Clock::SinceStart for RealSeconds,
    // Clock::Now for the others.
    double due = 0;
    // The frame count when the wait began; AfterPerFrame passes over a routine in that same frame.
    long since = 0;
    // While this is set a function of the chain may be executing, so Stop leaves the freeing to
    // Advance.
    bool isAdvancing = false;
    bool waitsForOther = false;
    bool mayRest = false;
    Ref<Node> restsWith;

    ~RoutineState() { DestroyFrame(); }
    void DestroyFrame() {
        if (frame)
            std::exchange(frame, nullptr).destroy();
    }
    RoutineState& Outermost() {
        RoutineState* state = this;
        while (state->outer)
            state = state->outer;
        return *state;
    }
    bool IsResting() const { return restsWith && !restsWith->IsActive(); }
    // Needs a live frame, since the promise lies in it. An empty id means that the function
    // belongs to no Object, so there is nothing to outlive.
    bool IsOrphan() const {
        ObjectId object = frame.promise().object;
        return object != ObjectId() && !Object::IsAlive(object);
    }
};

// "ShopView::IEClose" from "Routine ShopView::IEClose(float)".
static std::string_view NameOf(std::string_view function) {
    if (function.ends_with(']')) // the types of a template
        function = function.substr(0, function.rfind(" ["));
    std::size_t end = function.rfind(')');
    // Walks back from the last ")" to the "(" that matches it, so brackets within the arguments
    // don't mislead it. For "A::B(std::function<void()>)" the depth goes 1, 2, 1, 0 and stops
    // right after "A::B".
    for (int depth = 0; end != std::string_view::npos && end > 0; --end) {
        depth += function[end] == ')' ? 1 : function[end] == '(' ? -1 : 0;
        if (depth == 0)
            break;
    }
    function = function.substr(0, end);
    // Without a space rfind gives npos, and npos + 1 is 0, so the whole text stays.
    return function.substr(function.rfind(' ') + 1);
}

// -- What a running function calls -------------------------------------------------------------------

Routine Routine::promise_type::get_return_object(std::source_location place) {
    auto made = std::make_shared<RoutineState>();
    made->frame = std::coroutine_handle<promise_type>::from_promise(*this);
    made->function = place.function_name();
    // The state owns the coroutine frame, and the promise in that frame points back without
    // owning. A shared pointer here would keep both alive for good.
    state = made.get();
    return Routine(std::move(made));
}

// Kept rather than passed on through resume: Advance logs it at the end, or await_resume throws it
// in the function that waits.
void Routine::promise_type::unhandled_exception() { state->error = std::current_exception(); }

// Only notes the wait. Advance reads it once the function is suspended.
std::suspend_always Routine::promise_type::await_transform(Wait wait) {
    state->wait = std::move(wait);
    return {};
}

Routine::promise_type::Other Routine::promise_type::await_transform(const Routine& other) {
    auto& awaited = other.state_;
    // With no state await_ready is true, so the function goes on without being suspended.
    if (!awaited || awaited->phase == RoutineState::Phase::Ended)
        return {nullptr};
    // Parts of one chain go on only after those inside them, so waiting for one's own chain would
    // never end. The error comes out at the co_await.
    if (&awaited->Outermost() == &state->Outermost())
        throw Error("a routine can't await itself");
    state->awaited = awaited;
    state->mustAwait = true;
    return {awaited.get()};
}

void Routine::promise_type::Other::await_resume() const {
    // The bare pointer holds, because the waiting state's awaited still shares the other one.
    if (state && state->error)
        std::rethrow_exception(state->error);
}

bool Routine::IsRunning() const { return state_ && state_->phase == RoutineState::Phase::Running; }

void StopRoutine(const Routine& routine) { RoutineRunner::Stop(routine); }

// -- Running -----------------------------------------------------------------------------------------

std::vector<RoutineRunner::State>& RoutineRunner::Running() {
    static auto* running = new std::vector<State>; // outlives what its routines use
    return *running;
}

void RoutineRunner::Start(const Routine& routine, const Behaviour& owner, std::string_view name) {
    State state = routine.state_;
    // A second start does nothing, nor does starting one that another routine already runs as a
    // part.
    if (!state || state->phase != RoutineState::Phase::Made)
        return;
    state->phase = RoutineState::Phase::Running;
    state->owner = owner.Id();
    state->name = name;
    if (state->mayRest)
        state->restsWith = &owner.ThisNode();
    // Listed before the first step, so that a stop by owner or name during that step finds it.
    Running().push_back(state);
    // One that rests keeps its initial wait for a frame, so AfterPerFrame takes the first step
    // once the node is active.
    if (!state->IsResting())
        Advance(state);
}

Routine Resting(Routine routine) {
    RoutineRunner::LetRest(routine);
    return routine;
}
// Has to come before Start, which notes the node only if this is set. Needs a handle that isn't
// empty.
void RoutineRunner::LetRest(const Routine& routine) { routine.state_->mayRest = true; }
bool RoutineRunner::MayRest(const Routine& routine) {
    return routine.state_ && routine.state_->mayRest;
}

// Takes its own share of the state, as the list may grow or the last other handle may go while the
// function runs.
void RoutineRunner::Advance(State routine) {
    KeepMemory keep;
    routine->isAdvancing = true;
    while (true) {
        RoutineState& part = *routine->innermost;
        if (part.IsOrphan()) {
            // Reset first, or Stop would leave the frames for Advance to clear.
            routine->isAdvancing = false;
            return Stop(*routine);
        }
        part.frame.resume();
        // Stop only set the phase, since a frame can't be destroyed while it executes. Now it is
        // suspended, and Clear can free it.
        if (routine->phase == RoutineState::Phase::Ended) { // it stopped itself
            routine->isAdvancing = false;
            return Clear(*routine);
        }
        if (part.frame.done()) {
            part.phase = RoutineState::Phase::Ended;
            part.DestroyFrame();
            if (&part == routine.get())
                break;
            // Control returns to the part that awaited this one, and the loop resumes it at once,
            // without losing a frame.
            routine->innermost = std::exchange(part.outer, nullptr);
            Wake(part);
        } else if (std::exchange(part.mustAwait, false)) {
            RoutineState& other = *part.awaited;
            // The awaited one joins this chain as its new innermost part, and the next round of
            // the loop takes its first step.
            if (other.phase == RoutineState::Phase::Made) {
                other.phase = RoutineState::Phase::Running;
                other.outer = &part;
                routine->innermost = &other;
            } else { // somebody else runs it
                other.waiters.push_back(routine);
                routine->waitsForOther = true;
                routine->isAdvancing = false;
                return;
            }
        } else {
            // Moved to the outermost state, the only one that Run asks. Seconds(2) at a game time
            // of 10 gives a due of 12.
            routine->wait = std::move(part.wait);
            bool isReal = routine->wait.kind == Wait::Kind::RealSeconds;
            routine->due = (isReal ? Clock::SinceStart() : Clock::Now()) + routine->wait.seconds;
            routine->since = Clock::FrameCount();
            routine->isAdvancing = false;
            return;
        }
    }
    routine->isAdvancing = false;
    routine->awaited = nullptr;
    // Whoever waits gets the error through await_resume, so it is logged only when nobody does.
    if (routine->error && routine->waiters.empty()) {
        try {
            std::rethrow_exception(routine->error);
        } catch (...) {
            LogCaught(NameOf(routine->function));
        }
    }
    Wake(*routine);
}

void RoutineRunner::Wake(RoutineState& ended) {
    for (const State& waiter : std::exchange(ended.waiters, {}))
        if (std::exchange(waiter->waitsForOther, false))
            Advance(waiter);
}

void RoutineRunner::Stop(const Routine& routine) {
    if (routine.state_)
        Stop(*routine.state_);
}

// Stopping a part stops the whole chain, from the outermost on. A second stop finds the phase at
// Ended and does nothing.
void RoutineRunner::Stop(RoutineState& part) {
    RoutineState& routine = part.Outermost();
    if (std::exchange(routine.phase, RoutineState::Phase::Ended) == RoutineState::Phase::Ended)
        return;
    if (!routine.isAdvancing)
        Clear(routine);
}

// Frees the functions that a stopped routine consists of, the innermost first, and ends those that
// wait for them.
void RoutineRunner::Clear(RoutineState& routine) {
    KeepMemory keep;
    RoutineState* part = routine.innermost;
    while (part) {
        part->phase = RoutineState::Phase::Ended;
        part->DestroyFrame();
        // The list is taken out first, so nothing that those stops set off can change it during
        // the loop.
        for (const State& waiter : std::exchange(part->waiters, {}))
            Stop(*waiter);
        part = std::exchange(part->outer, nullptr);
    }
    // Both only after the loop: awaited owns the inner states that the loop walks through, and
    // innermost would otherwise point at one that is gone.
    routine.innermost = &routine;
    routine.awaited = nullptr;
}

void RoutineRunner::Stop(const Behaviour& owner) {
    // Goes by index and asks for the size anew, because destroying a frame runs destructors, which
    // may start routines and make the list grow.
    for (std::size_t i = 0; i < Running().size(); ++i)
        if (State routine = Running()[i]; routine->owner == owner.Id())
            Stop(*routine);
}

// Resting ones are left as they are; IsResting then makes Run pass over them until their node is
// active again.
bool RoutineRunner::StopHidden(const Behaviour& owner) {
    bool restsAny = false;
    for (std::size_t i = 0; i < Running().size(); ++i) {
        State routine = Running()[i];
        if (routine->owner != owner.Id() || routine->phase == RoutineState::Phase::Ended)
            continue;
        if (routine->mayRest)
            restsAny = true;
        else
            Stop(*routine);
    }
    return restsAny;
}

void RoutineRunner::Stop(const Behaviour& owner, std::string_view name) {
    for (std::size_t i = 0; i < Running().size(); ++i) {
        State routine = Running()[i];
        std::string_view function = NameOf(routine->function);
        // Matches the name given to Start or the bare function name: "ShopView::IEClose" is found
        // as "IEClose".
        if (routine->owner == owner.Id() &&
            (routine->name == name || function.substr(function.rfind(':') + 1) == name))
            Stop(*routine);
    }
}

void RoutineRunner::Run(bool (*isDue)(const RoutineState&)) {
    auto& running = Running();
    // The count is fixed beforehand, so routines started during this pass aren't visited in it.
    for (std::size_t i = 0, count = running.size(); i < count; ++i) {
        State routine = running[i];
        if (routine->phase == RoutineState::Phase::Ended || routine->waitsForOther ||
            routine->IsResting())
            continue;
        // Before the question of an Until, which may be about that object.
        if (routine->innermost->IsOrphan()) {
            Stop(*routine);
            continue;
        }
        try {
            if (!isDue(*routine))
                continue;
        } catch (...) { // thrown by the question of an Until
            LogCaught(NameOf(routine->function));
            Stop(*routine);
            continue;
        }
        Advance(std::move(routine));
    }
    // Ended ones stay listed until here, as erasing within the loop would shift the indices.
    std::erase_if(running,
                  [](const State& state) { return state->phase == RoutineState::Phase::Ended; });
}

void RoutineRunner::AfterFixedStep() {
    Run([](const RoutineState& routine) { return routine.wait.kind == Wait::Kind::FixedStep; });
}

void RoutineRunner::AfterPerFrame() {
    constexpr double slack = 1e-5; // sums of frame times fall a little short
    Run([](const RoutineState& routine) {
        // Without this, a routine that began to wait for the next frame earlier in this one would
        // go on too soon.
        if (routine.since == Clock::FrameCount())
            return false;
        switch (routine.wait.kind) {
        case Wait::Kind::Frame: return true;
        // With a due of 12, a clock at 11.999995 is late enough, since the limit is 11.99999.
        case Wait::Kind::Seconds: return Clock::Now() >= routine.due - slack;
        case Wait::Kind::RealSeconds: return Clock::SinceStart() >= routine.due - slack;
        case Wait::Kind::Until: return routine.wait.ready();
        // Fixed steps and the end of the frame have passes of their own.
        default: return false;
        }
    });
}

void RoutineRunner::AtEndOfFrame() {
    Run([](const RoutineState& routine) { return routine.wait.kind == Wait::Kind::EndOfFrame; });
}

} // namespace engine
