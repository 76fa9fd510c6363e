// Course: how a game goes, written as one function:
//
//   Course Werewolves::Night() { // arguments by value: they must live on
//       Announce(EventNight);
//       co_await Course::Wait{5};                                          // seconds of the game
//       co_await Course::Wait{20, [this] { return ballot_.IsComplete(); }}; // or sooner
//       co_await Day();                                                    // another one, to its end
//   }
//
// It ends early when whoever holds it lets go of it.
#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <utility>

class [[nodiscard]] Course {
public:
    struct Wait {
        double seconds;
        std::function<bool()> isOver = {};
    };
    struct promise_type;

    Course() = default;
    Course(Course&& other) noexcept : handle_(std::exchange(other.handle_, nullptr)) {}
    Course& operator=(Course&& other) noexcept {
        std::swap(handle_, other.handle_);
        return *this;
    }
    ~Course() {
        if (handle_)
            handle_.destroy();
    }

    void GoOn(double now); // as far as it gets by then; throws what went wrong inside
    bool IsOver() const { return !handle_ || handle_.done(); }

private:
    using Handle = std::coroutine_handle<promise_type>;
    struct Inner;
    explicit Course(Handle handle) : handle_(handle) {}

    Handle handle_;
};

struct Course::promise_type {
    Course get_return_object() {
        last = Handle::from_promise(*this);
        return Course(Handle::from_promise(*this));
    }
    std::suspend_always initial_suspend() noexcept { return {}; }
    auto final_suspend() noexcept {
        struct Back {
            bool await_ready() noexcept { return false; }
            std::coroutine_handle<> await_suspend(Handle ended) noexcept {
                promise_type& promise = ended.promise();
                return promise.outer ? promise.outer : std::noop_coroutine();
            }
            void await_resume() noexcept {}
        };
        return Back();
    }
    void return_void() {}
    void unhandled_exception() { error = std::current_exception(); }

    auto await_transform(Wait wait) {
        outermost->until = outermost->now + wait.seconds;
        outermost->isOver = std::move(wait.isOver);
        outermost->last = Handle::from_promise(*this);
        return std::suspend_always();
    }
    Inner await_transform(Course&& inner);

    std::coroutine_handle<> outer;
    std::exception_ptr error;
    promise_type* outermost = this; // which knows what is waited for:
    std::coroutine_handle<> last;
    double now = 0, until = 0;
    std::function<bool()> isOver;
};

struct Course::Inner {
    Course course;
    promise_type* outermost;

    bool await_ready() const noexcept { return course.IsOver(); }
    std::coroutine_handle<> await_suspend(std::coroutine_handle<> outer) noexcept {
        course.handle_.promise().outer = outer;
        course.handle_.promise().outermost = outermost;
        return course.handle_;
    }
    void await_resume() const {
        if (course.handle_ && course.handle_.promise().error)
            std::rethrow_exception(course.handle_.promise().error);
    }
};

inline Course::Inner Course::promise_type::await_transform(Course&& inner) {
    return {std::move(inner), outermost};
}

inline void Course::GoOn(double now) {
    if (IsOver())
        return;
    promise_type& state = handle_.promise();
    state.now = now;
    while (!IsOver() && (now >= state.until || (state.isOver && state.isOver())))
        state.last.resume();
    if (state.error)
        std::rethrow_exception(std::exchange(state.error, nullptr));
}
