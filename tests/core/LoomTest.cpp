/*
 * Checks that work queued from another thread runs on the main thread in its order, and that
 * errors are logged without stopping the rest.
 */
#include "core/util/Loom.h"

#include "tests/Await.h"
#include "tests/World.h"

TEST_F(World, OtherThreadsGiveTheirWorkBack) {
    std::string done;
    auto add = [&](const char* text) { return [&done, text] { done += text; }; };
    Loom::RunAsync([&] {
        Loom::QueueOnMainThread([] { throw Error("bad"); });
        Loom::QueueOnMainThread(add("now "));
        Loom::QueueOnMainThread(add("later "), 1.5f, "later");
        // Takes the place of the one that waits already.
        Loom::QueueOnMainThread(add("again "), 1, "later");
        Loom::QueueOnMainThread(add("last "));
    });
    ExpectError("Queued Exception");
    Await([&] { return done == "now last "; });
    Run(1.4);
    // The work due after 1 second hasn't run: its name was already waiting, so the earlier entry
    // with 1.5 seconds kept its place.
    EXPECT_EQ(done, "now last ");
    Clock::SetScale(0);
    Run(1);
    EXPECT_EQ(done, "now last ") << "the game stands still";
    Clock::SetScale(1);
    Run(0.2);
    EXPECT_EQ(done, "now last later ");
    // The name can be used again once its work has run.
    Loom::QueueOnMainThread(add("free "), 0.1f, "later");
    Run(0.2);
    EXPECT_EQ(done, "now last later free ");

    ExpectError("RunAsync: oh");
    Loom::RunAsync([] { throw std::runtime_error("oh"); });
    Await([&] { return log.back().contains("oh"); });
}
