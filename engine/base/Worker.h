// Worker: a thread that does one piece of work after the other and hands each result to the main
// thread.
#pragma once

#include "engine/base/Callback.h"

#include <condition_variable>
#include <deque>
#include <memory>
#include <mutex>
#include <optional>
#include <thread>

namespace engine {

class Worker {
public:
    enum class Rest { IsDone, IsDropped }; // of what it was given, when it ends
    explicit Worker(Rest rest = Rest::IsDone);
    ~Worker();
    Worker(const Worker&) = delete;
    Worker& operator=(const Worker&) = delete;

    // `work` runs on the worker's thread and touches no object of the world; `done` gets its result
    // in a later frame, unless its receiver is gone by then.
    template <class F>
    void Run(F work, const Callback<std::invoke_result_t<F&>>& done = {}) {
        Add(std::make_shared<JobOf<F>>(std::move(work), done));
    }

    static bool IsAnyBusy(); // whoever runs frames faster than the clock waits for them

private:
    // Made and freed on the main thread, since a callback may hold what belongs there.
    struct Job {
        virtual ~Job() = default;
        virtual void Work() = 0;
        virtual void Done() = 0;
        std::exception_ptr error;
    };
    template <class F>
    struct JobOf : Job {
        using R = std::invoke_result_t<F&>;
        JobOf(F work, const Callback<R>& done) : work(std::move(work)), done(done) {}
        void Work() override { result.emplace(work()); }
        void Done() override { done(*result); }
        F work;
        Callback<R> done;
        std::optional<R> result;
    };

    void Add(std::shared_ptr<Job> job);
    void Loop();

    std::mutex mutex_;
    std::condition_variable added_;
    std::deque<std::shared_ptr<Job>> jobs_;
    const Rest rest_;
    bool ending_ = false;
    std::thread thread_;
};

} // namespace engine
