#include "engine/base/Worker.h"

#include <gtest/gtest.h>

#include <atomic>
#include <semaphore>

using namespace engine;

// Files are still written when the program ends; pictures that nobody will see aren't unpacked.
TEST(WorkerTest, WhatWaitsWhenItEndsIsDoneOrDropped) {
    while (Worker::IsAnyBusy()) // with what earlier tests have left
        std::this_thread::yield();
    for (const auto& [rest, expected] :
         {std::pair{Worker::Rest::IsDone, 3}, {Worker::Rest::IsDropped, 1}}) {
        std::atomic<int> done = 0;
        std::binary_semaphore begun{0};
        {
            Worker worker(rest);
            worker.Run([&] {
                begun.release();
                std::this_thread::sleep_for(std::chrono::milliseconds(100));
                return ++done;
            });
            for (int i = 0; i < 2; ++i)
                worker.Run([&] { return ++done; });
            begun.acquire();
        }
        EXPECT_EQ(done, expected);
        EXPECT_FALSE(Worker::IsAnyBusy());
    }
}
