// Routine: work that goes on over several frames, written as one function:
//
//   Routine ShopView::IECloseLater(float seconds) { // arguments by value: they must live on
//       co_await Seconds(seconds);
//       co_await mSound->Download();      // another routine, until it ends
//       while (!mReady)
//           co_await NextFrame();
//       Close();
//   }
//
// A behaviour runs it: StartRoutine(IECloseLater(2)). Until then nothing of it runs. It ends early
// when that behaviour goes, when the object whose method it is goes, or when it is stopped. An error
// thrown inside ends it and is logged; whoever awaits it with co_await gets the error instead.
#pragma once

#include "engine/base/Record.h"
#include "engine/base/Ref.h"

#include <coroutine>
#include <functional>
#include <memory>
#include <source_location>

namespace engine {

struct RoutineState; // one running function, with what it waits for

// When a waiting routine goes on.
struct Wait {
    enum class Kind { Frame, Seconds, RealSeconds, FixedStep, EndOfFrame, Until } kind;
    double seconds = 0;
    std::function<bool()> ready = {};
};
inline Wait NextFrame() { return {Wait::Kind::Frame}; }
inline Wait Seconds(double seconds) { return {Wait::Kind::Seconds, seconds}; } // of game time
inline Wait RealSeconds(double seconds) { return {Wait::Kind::RealSeconds, seconds}; }
inline Wait NextFixedStep() { return {Wait::Kind::FixedStep}; }
inline Wait EndOfFrame() { return {Wait::Kind::EndOfFrame}; } // after drawing
// Asked once a frame, from the next one on.
inline Wait Until(std::function<bool()> ready) { return {Wait::Kind::Until, 0, std::move(ready)}; }

// A handle; copies mean the same routine.
class Routine {
public:
    struct promise_type;

    Routine() = default;
    bool IsRunning() const; // started and not at its end
    explicit operator bool() const { return state_ != nullptr; }
    bool operator==(const Routine&) const = default;

private:
    friend class RoutineRunner;
    explicit Routine(std::shared_ptr<RoutineState> state) : state_(std::move(state)) {}
    std::shared_ptr<RoutineState> state_;
};

// Ends a routine from outside, whoever runs it, and those that wait for it. One that stops itself
// still runs to its next co_await.
void StopRoutine(const Routine& routine);

struct Routine::promise_type {
    promise_type() = default;
    // The compiler hands over the function's arguments, the object of a method first.
    template <class First, class... Rest>
    promise_type(First& first, Rest&...) {
        static_assert(!IsCapturing<First>,
                      "a lambda that is a routine can't capture: it is gone before the routine "
                      "goes on. Pass arguments instead.");
        if constexpr (std::derived_from<First, Record>)
            record = Shared<Record>(const_cast<std::remove_const_t<First>*>(&first));
        else if constexpr (std::derived_from<First, Object>)
            object = first.Id();
        else if constexpr (std::is_polymorphic_v<First> && !std::is_final_v<First>)
            if (auto* seen = dynamic_cast<const Object*>(&first))
                object = seen->Id();
    }

    Routine get_return_object(std::source_location place = std::source_location::current());
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception();

    std::suspend_always await_transform(Wait wait);
    struct Other {
        RoutineState* state; // none when it has ended already
        bool await_ready() const noexcept { return !state; }
        void await_suspend(std::coroutine_handle<>) const noexcept {}
        void await_resume() const; // throws what ended the other
    };
    Other await_transform(const Routine& other);

    RoutineState* state = nullptr;
    ObjectId object; // whose method this is; the routine ends with it
    Shared<Record> record;

private:
    template <class T>
    static constexpr bool IsCapturing =
        requires { &T::operator(); } && !std::is_empty_v<T> && !std::is_copy_assignable_v<T>;
};

} // namespace engine
