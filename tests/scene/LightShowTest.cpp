// Concerts in rooms, whose films come from the content server.
#include "components/screens/VideoBinderComponent.h"
#include "config/GameDefine.h"
#include "config/account/MainAccountData.h"
#include "engine/animation/Timeline.h"
#include "engine/video/VideoPlayer.h"
#include "scene/light/LightShowControll.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/OwnData.h"
#include "tests/ui/Screen.h"

namespace {

// Each test talks to a server of its own. Begin() enters a show of one item and starts it at index
// 0; the tests then watch the single VideoPlayer on the show's node to see which film it was
// given. The constructor can read the server's address because members are ready before its body
// runs.
class LightShowTest : protected OwnData, public Screen {
protected:
    LightShowTest() {
        MainAccountData::Instance() = Create<MainAccountData>();
        MainAccountData::Instance()->cdn_url = server.Web() + "/content";
    }
    // Waits here because the server and both bases still exist while this body runs; they are
    // destroyed right after it.
    ~LightShowTest() override { AwaitWrites(); }
    static void Begin(const char* film) {
        auto show = LightShowControll::GetInstance();
        // The % is replaced before the text is parsed, so a film's name must not hold quotes or
        // backslashes.
        const char* item =
            R"({"lightShowItems": [{"timelineDesc": "train-song", "videoUrl": "%"}]})";
        show->Enter(engine::Replace(item, "%", film));
        show->AddPlay(0);
    }

    LocalServer server;
};

} // namespace

TEST_F(LightShowTest, IsHeardAfterARoomWherePeopleSingUnlessTheUserWantsNoFilms) {
    auto show = LightShowControll::GetInstance();
    for (bool isMuted : {true, false}) {
        VideoBinderComponent::VideoSourceState(isMuted);
        // Muted in both rounds, so the volume of 1 expected in the second shows that leaving and
        // beginning anew lift the mute. In the first round the source state keeps the volume at 0.
        show->Mute();
        show->Exit();
        Begin("lanterns.mp4");
        EXPECT_EQ(show->ThisNode().Get<engine::VideoPlayer>()->volume, !isMuted);
    }
}

TEST_F(LightShowTest, AFilmThatComesLateStaysInItsRoom) {
    // The delay leaves time to go to the next room while this film is still on its way.
    server.Make("content/album/lanterns.mp4", "delay=1");
    auto film = LightShowControll::GetInstance()->ThisNode().Get<engine::VideoPlayer>();
    Begin("lanterns.mp4");
    Await(
        [&] { return bool(Node::FindBehaviour<engine::Timeline>()); }); // now it asks for the film
    LightShowControll::GetInstance()->Exit();
    Begin("slow-train.mp4");
    Await([&] { return film->Address().ends_with("slow-train.mp4"); });
    // The late film has arrived once its file exists. The further 0.1 gives it the chance to push
    // the other one out, which the last line would notice.
    Await([&] { return engine::Files::Exists(GameDefine::SetDataPath() + "video/lanterns.mp4"); });
    Run(0.1);
    EXPECT_TRUE(film->Address().ends_with("slow-train.mp4")) << film->Address();
}

TEST_F(LightShowTest, WhatDoesNotComeEndsNoConcert) {
    AllowErrors("nowhere");
    auto show = LightShowControll::GetInstance();
    auto film = show->ThisNode().Get<engine::VideoPlayer>();
    // The first item fails by its film and the second by its timeline, so the third is the first
    // that can play. The fourth is there to follow it when it breaks.
    show->Enter(R"({"lightShowItems": [{"timelineDesc": "train-song", "videoUrl": "nowhere.mp4"},
                                       {"timelineDesc": "nowhere", "videoUrl": "lanterns.mp4"},
                                       {"timelineDesc": "train-song", "videoUrl": "slow-train.mp4"},
                                       {"timelineDesc": "train-song", "videoUrl": "lanterns.mp4"}]})");
    show->AddPlay(0);
    Await([&] {
        Run(0.1);
        return film->Address().ends_with("slow-train.mp4");
    });
    // Kept as a text of its own, since the player's address changes with the next item.
    const std::string copy = film->Address();
    EXPECT_TRUE(engine::Files::Exists(copy));
    // Raises the player's signal by hand. No frame runs before the next line, so the copy has to
    // be deleted within this call.
    film->failed("broken");
    EXPECT_FALSE(engine::Files::Exists(copy)) << "it would be as broken the next time";
    Await([&] {
        Run(0.1);
        return film->Address().ends_with("lanterns.mp4");
    });
}

TEST_F(LightShowTest, AFilmThatComesTwiceIsFollowedByWhatStandsBehindIt) {
    auto show = LightShowControll::GetInstance();
    auto film = show->ThisNode().Get<engine::VideoPlayer>();
    show->Enter(R"({"lightShowItems": [{"timelineDesc": "train-song", "videoUrl": "lanterns.mp4"},
                                       {"timelineDesc": "train-song", "videoUrl": "lanterns.mp4"},
                                       {"timelineDesc": "train-song", "videoUrl": "slow-train.mp4"}]})");
    show->AddPlay(0);
    // After the last item the list begins again: items 0, 1, 2, then 0. Items 0 and 1 have the
    // same film, so a show that looked up its place by the film's name would find item 0 each time
    // and not get to the slow train.
    for (const char* next : {"lanterns.mp4", "lanterns.mp4", "slow-train.mp4", "lanterns.mp4"}) {
        Await([&] { return film->Address().ends_with(next); });
        film->ended();
    }
}
