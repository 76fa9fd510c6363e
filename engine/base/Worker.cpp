/*
 * Jobs wait in a queue under a mutex, one thread takes the oldest first, and each then travels to
 * the main thread in a post that calls Done or rethrows what Work threw.
 */
#include "engine/base/Worker.h"

#include "engine/base/MainThread.h"

#include <atomic>

namespace engine {

static std::atomic<int> jobsUnderWay = 0;
bool Worker::IsAnyBusy() { return jobsUnderWay > 0; }

Worker::Worker(Rest rest) : rest_(rest), thread_([this] { Loop(); }) {}

Worker::~Worker() {
    {
        std::lock_guard lock(mutex_);
        ending_ = true;
        if (rest_ == Rest::IsDropped) {
            // These never reach the loop, which would count them down.
            jobsUnderWay -= int(jobs_.size());
            MainThread::Post([dropped = std::exchange(jobs_, {})] {}); // freed there
        }
    }
    added_.notify_one();
    thread_.join();
}

void Worker::Add(std::shared_ptr<Job> job) {
    ++jobsUnderWay;
    std::lock_guard lock(mutex_);
    jobs_.push_back(std::move(job));
    added_.notify_one();
}

void Worker::Loop() {
    while (true) {
        std::unique_lock lock(mutex_);
        added_.wait(lock, [this] { return ending_ || !jobs_.empty(); });
        // Empty here means ending_ is set, so Rest::IsDone still works off what is queued.
        if (jobs_.empty())
            return;
        auto job = std::move(jobs_.front());
        jobs_.pop_front();
        lock.unlock();

        try {
            job->Work();
        } catch (...) {
            job->error = std::current_exception();
        }
        MainThread::Post([job = std::move(job)] {
            if (job->error)
                std::rethrow_exception(job->error);
            job->Done();
        });
        // Only after the post, so that IsAnyBusy can't turn false before the result is on its way.
        --jobsUnderWay;
    }
}

} // namespace engine
