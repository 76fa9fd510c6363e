// Await: runs frames in real time until something has happened, for tests that need another thread or
// process. It fails the test after 90 seconds. With a `speed` the client's clock runs faster than the
// others', which shortens loading bars and the like; not while a server is busy, or the client would soon
// take its link for broken.
#pragma once

#include "engine/files/Files.h"
#include "engine/scene/Frame.h"
#include "tests/LocalServer.h"

#include <gtest/gtest.h>

#include <chrono>
#include <functional>
#include <source_location>
#include <thread>

inline void Await(const std::function<bool()>& done, double speed = 1,
                  std::source_location where = std::source_location::current()) {
    using namespace std::chrono;
    for (auto start = steady_clock::now(); !done(); std::this_thread::sleep_for(2ms)) {
        if (steady_clock::now() > start + 90s) {
            ADD_FAILURE_AT(where.file_name(), int(where.line())) << "it never happens";
            return;
        }
        const double frame = LocalServer::TimePasses();
        engine::RunFrame(LocalServer::KeepUp() ? frame * speed : frame);
    }
}

// Until all is in its file that WriteLater was given so far; before a test's folder goes.
inline void AwaitWrites() {
    bool isDone = false;
    engine::Files::ReadLater("/", [&](const auto&) { isDone = true; }); // one after the other
    Await([&] { return isDone; });
}
