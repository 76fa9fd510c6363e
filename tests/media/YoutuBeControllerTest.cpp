// The player that all share: parts of a film that go round and round, until somebody plays something whole.
#include "media/YoutuBeController.h"
#include "engine/video/VideoPlayer.h"
#include "media/OnlineVideoPlayer.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/ui/UiRoots.h"

// Checks the shared player with a song from a local server: repeating a part, playing to the end,
// and staying silent once a page takes over. Part gives the position as a fraction of the length,
// so it is of use only after IsPrepared. `server` is declared before `song`, whose address is made
// from it.
class YoutuBeControllerTest : public UiRoots {
protected:
    double Part() const { return film()->Time() / film()->Info().length; }
    Ref<engine::VideoPlayer> film() const { return player->Get<engine::VideoPlayer>(); }

    LocalServer server;
    std::string song = server.Web() + "/content/music/Homeward.mp3";
    Ref<YoutuBeController> player = YoutuBeController::GetInstance();
};

TEST_F(YoutuBeControllerTest, APartGoesRoundAndRound) {
    player->Play(song, 0.5f, 0.52f);
    double last = 0;
    for (int round = 0; round < 2; ++round) {
        Await([&] { return film()->IsPrepared() && Part() > 0.505; });
        last = Part();
        // Falling below the last position means it jumped back. Passing 0.6 means it missed the
        // end at 0.52, and ends the wait so that the check can fail.
        Await([&] { return Part() < last || Part() > 0.6; });
        EXPECT_NEAR(Part(), 0.5, 0.02) << round;
    }

    int ends = 0;
    player->Play(song, {}, [&](PlayEnd) { ++ends; });
    player->Play(song, 0.97f, -1); // without an end, since the one before had none
    EXPECT_EQ(ends, 1);
    // Seeing the new part near its end first keeps the next wait from being met before it has
    // started.
    Await([&] { return film()->IsPrepared() && Part() > 0.95; });
    Await([&] { return !player->IsPlaying(); });
}

TEST_F(YoutuBeControllerTest, WhatPlayedBeforeStaysSilentWhileAPageLoads) {
    player->Play(song);
    Await([&] { return film()->IsPrepared(); });
    player->Play(server.Web() + "/a-page");
    auto page = player->Get<OnlineVideoPlayer>();
    page->Pause();
    page->Resume();
    EXPECT_FALSE(film()->IsPlaying());
    player->Stop();
}
