// What a game is to do later.
#include "games/stage/LoopMain.h"
#include "tests/World.h"

using Mox_HL::LoopMain;

namespace {

class LoopMainTest : public World {
protected:
    Callback<> Say(const std::string& word) {
        return [=, this] { told += word + " "; };
    }
    // A bar closes each frame of 0.1 seconds, so the text shows in which frame something was
    // heard.
    void Run(int frames) {
        for (; frames > 0; --frames) {
            engine::RunFrame(0.1);
            loop->Loop();
            told += "| ";
        }
    }
    std::string Told() { return std::exchange(told, ""); }

    Ref<LoopMain> loop = Create<LoopMain>();
    std::string told;
};

} // namespace

TEST_F(LoopMainTest, EachFiresByItsOwnTimeWhateverElseIsAdded) {
    engine::RunFrame(0.1);
    loop->AddTimeEvent(0.35f, Say("late"));
    loop->AddTimeEvent(0.15f, Say("soon"));
    loop->AddTimeEvent(0.12f, Say("sooner"));
    auto never = loop->AddTimeEvent(0.15f, Say("never"));
    for (int i = 0; i < 50; ++i)
        loop->AddTimeEvent(9, Say("far"));
    never->Clear();
    loop->AddTimeEvent(0, [this] {
        told += "now ";
        loop->AddTimeEvent(0.25f, Say("then"));
    });
    EXPECT_EQ(Told(), "now ");
    Run(5);
    EXPECT_EQ(Told(), "| sooner soon | then | late | | ");
}

TEST_F(LoopMainTest, RepeatsAndEndsInTheMiddle) {
    auto other = Create<Node>();
    // An interval of 2 skips two frames: heard in frames 1 and 4.
    loop->RegTimerLoop(loop, Say("third"), 2);
    loop->RegTimerLoop(other, Say("each"), 0);
    Run(4);
    EXPECT_EQ(Told(), "third each | each | each | third each | ");
    // The loop is emptied while it is walking through its own entries.
    loop->RegTimerLoop(loop, [this] { loop->Clear(); }, 0);
    loop->RegTimerLoop(other, Say("each"), 0);
    loop->AddTimeEvent(0.05f, Say("event"));
    Run(2);
    EXPECT_EQ(Told(), "| | ");

    // Both events are due in one frame; Loop has to stop once the first has destroyed it.
    loop->AddTimeEvent(0.05f, [this] { DestroyNow(loop); });
    loop->AddTimeEvent(0.06f, Say("gone"));
    engine::RunFrame(0.1);
    loop->Loop();
    EXPECT_EQ(Told(), "");
}
