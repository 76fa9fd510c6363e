/*
 * Hands work from any thread to the one that drains it, through one locked queue. Drain takes the
 * whole batch and runs it unlocked, so work may post more, which waits for the next Drain.
 * DrainUntil sleeps until something is posted, then drains.
 */
#include "engine/base/MainThread.h"

#include "engine/scene/Frame.h"

#include <condition_variable>
#include <mutex>
#include <vector>

namespace engine {

namespace {

struct Queue {
    std::mutex mutex;
    std::condition_variable posted;
    std::vector<std::function<void()>> work;

    std::vector<std::function<void()>> Take() {
        std::lock_guard lock(mutex);
        return std::exchange(work, {});
    }
};

Queue& TheQueue() {
    static auto* queue = new Queue; // threads may post until the very end
    return *queue;
}

} // namespace

void MainThread::Post(std::function<void()> work) {
    auto& queue = TheQueue();
    std::lock_guard lock(queue.mutex);
    queue.work.push_back(std::move(work));
    queue.posted.notify_one();
}

void MainThread::Drain() {
    for (auto& work : TheQueue().Take())
        Guarded("a result from another thread", work);
}

bool MainThread::DrainUntil(const std::function<bool()>& done, std::chrono::milliseconds timeout) {
    // One deadline covers all the waits, but it does not cut short work that is running.
    auto end = std::chrono::steady_clock::now() + timeout;
    while (!done()) {
        auto& queue = TheQueue();
        std::unique_lock lock(queue.mutex);
        // The condition also catches work posted before the wait began.
        if (!queue.posted.wait_until(lock, end, [&] { return !queue.work.empty(); }))
            return false;
        lock.unlock();
        Drain();
    }
    return true;
}

// The dropped work is destroyed after the lock is released, so its destructors may post.
void MainThread::Clear() { TheQueue().Take(); }

} // namespace engine
