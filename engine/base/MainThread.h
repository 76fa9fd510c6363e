// MainThread: brings the results of other threads back to where everything else happens.
#pragma once

#include <chrono>
#include <functional>

namespace engine {

class MainThread {
public:
    // From any thread: runs `work` in the next frame, in the order of posting.
    static void Post(std::function<void()> work);

    // The frame calls it: runs what was posted before the call.
    static void Drain();

    // Drains until `done` says so, for tests and tools that run no frames. False when it never did.
    static bool DrainUntil(const std::function<bool()>& done,
                           std::chrono::milliseconds timeout = std::chrono::seconds(20));

    // Drops what was posted, at the end of a world.
    static void Clear();
};

} // namespace engine
