// An avatar that makes the moves of a line, and stretches of it that were recorded.
#include "media/recording/AnimsPlayer.h"

#include "avatar/record/ElementModule.h"
#include "player/actions/AniController.h"
#include "tests/Await.h"
#include "tests/player/OwnAvatar.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

using namespace AnimationsPlayer;

// Plays lines of moves on the user's own avatar, records stretches of them and plays those back.
// The fixture adds an AnimsPlayer beside the animator and keeps what its callbacks tell: the last
// progress in shown and the number of endings in ends. Prepare() has to be through before a line
// can be played, so it waits for the callback. The graph from before is kept to see whether the
// avatar gets it back.
struct AnimsPlayerTest : OwnAvatar {
    AnimsPlayerTest() {
        brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::AniController,
                                                                   "AniController");
        animator = player->ThisNode().GetBelow<engine::Animator>();
        // Taken before the player is added, since that one puts a graph of its own into the
        // animator.
        before = animator->Graph();
        moves = animator->ThisNode().Add<AnimsPlayer>();
        moves->onProgressChange = Callback<float, Frame>(
            [this](const float& progress, const Frame&) { shown = progress; });
        moves->onPlayEnd = Callback<>([this] { ++ends; });
    }
    // Takes the moves as JSON objects with commas between them, without the brackets around.
    void Prepare(const char* names) {
        bool isReady = false;
        moves->Prepare(
            engine::FromJson<LineData>(*Json::Parse(R"({"anims": [)" + std::string(names) + "]}")),
            Callback<>([&] { isReady = true; }));
        Await([&] { return isReady; });
    }

    Ref<engine::Animator> animator;
    Ref<engine::AnimatorGraph> before;
    Ref<AnimsPlayer> moves;
    float shown = -1;
    int ends = 0;
};

TEST_F(AnimsPlayerTest, PlaysBackWhatWasRecordedOverTheEnd) {
    EXPECT_FALSE(moves->StopRecord());
    Prepare(R"({"name": "wave"}, {"name": "bow"}, {"name": "wave"})");
    moves->SetProgress(0.9f);
    moves->StartRecord();
    moves->Play(true);
    // From 0.9 the progress gets between 0.1 and 0.5 only by way of the end, so the recording then
    // reaches into the second round.
    Await([&] { return shown > 0.1f && shown < 0.5f; });
    auto record = moves->StopRecord();
    ASSERT_TRUE(record);
    EXPECT_NEAR(record->startProgress, 0.9f, 0.001f);
    // The end counts on past 1 instead of starting again: a stop at 0.2 of the second round is
    // 1.2.
    EXPECT_GT(record->endProgress, 1.1f);
    EXPECT_FALSE(moves->StopRecord()) << "it is over";

    bool isReady = false;
    moves->PreparePlayback(record, Callback<>([&] { isReady = true; }));
    Await([&] { return isReady; });
    moves->Play(false);
    Run(0.04);
    EXPECT_NEAR(shown, 0.9f, 0.05f);
    moves->StartRecord(); // the line lies beside it
    Run(0.1);
    EXPECT_NEAR(shown, 0.92f, 0.05f);
    // Played without a loop, the stretch has to end by itself.
    Await([&] { return ends > 0; }, 3);
    EXPECT_FALSE(moves->IsPlaying());
    // Long enough for a second ending to show up, if there were one.
    Run(3);
    EXPECT_EQ(ends, 1);
}

TEST_F(AnimsPlayerTest, ARecordingEndsWithItsLine) {
    Prepare(R"({"name": "wave"})");
    moves->StartRecord();
    Prepare(R"({"name": "bow"})");
    // Preparing another line ends the recording, as its progress would otherwise run over two
    // different lines.
    EXPECT_FALSE(moves->IsRecording());
    EXPECT_FALSE(moves->StopRecord()) << "of both lines";
}

TEST_F(AnimsPlayerTest, GivesTheAvatarBack) {
    Prepare(R"({"name": "wave"})");
    moves->Play(true);
    Run(0.5);
    // The animator stands still while the player's graph moves the avatar.
    EXPECT_EQ(animator->speed, 0);
    EXPECT_NE(animator->Graph(), before);
    moves->SetEnabled(false);
    EXPECT_EQ(animator->speed, 1);
    EXPECT_EQ(animator->Graph(), before);
    // Nobody calls Play() again: being switched off must not forget that it was playing.
    moves->SetEnabled(true);
    Run(0.5);
    EXPECT_TRUE(moves->IsPlaying()) << "it goes on";
    // Destroyed in the middle of playing, without being switched off first.
    Destroy(moves);
    Run(0.1);
    EXPECT_EQ(animator->Graph(), before);
}
