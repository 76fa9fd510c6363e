// Await: runs frames in real time until something has happened, for tests that need another thread or
// process. It fails the test after 20 seconds.
#pragma once

#include "engine/scene/Frame.h"

#include <gtest/gtest.h>

#include <chrono>
#include <functional>
#include <thread>

inline void Await(const std::function<bool()>& done) {
    using namespace std::chrono;
    auto start = steady_clock::now();
    for (auto last = start; !done(); std::this_thread::sleep_for(2ms)) {
        auto now = steady_clock::now();
        if (now > start + 20s) {
            ADD_FAILURE() << "it never happens";
            return;
        }
        engine::RunFrame(duration<double>(now - last).count());
        last = now;
    }
}
