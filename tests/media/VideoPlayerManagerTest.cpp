// The player that pages share.
#include "media/video/VideoPlayerManager.h"

#include "engine/files/Content.h"
#include "engine/gfx/Texture.h"
#include "engine/gfx/TextureImage.h"
#include "engine/ui/Picture.h"
#include "engine/video/VideoWriter.h"
#include "tests/Await.h"
#include "tests/OwnData.h"
#include "tests/World.h"

namespace {

// Checks the shared video player: when it tells of beginnings and ends, whose picture it fills,
// and what pausing, releasing and repeating do. The fixture writes a short film first, and the
// tests play it into pictures made by Photo. Callbacks count what happened, and Await lets the
// world run until a count is reached. Since the player is one shared instance, several tests start
// a second film on it to see that nothing of the first remains.
class VideoPlayerManagerTest : public OwnData, public World {
protected:
    VideoPlayerManagerTest() { // a fifth of a second
        auto writer = Create<engine::VideoWriter>(engine::VideoFormat{
            .width = 32, .height = 32, .rate = 25, .soundRate = 48000, .soundChannels = 2});
        for (int i = 0; i < 5; ++i)
            writer->AddPicture(engine::Image(32, 32, std::vector<std::uint8_t>(32 * 32 * 4, 200)),
                               i * 0.04);
        writer->AddSound(std::vector<float>(2 * 9600));
        // The path arrives through a callback, hence the wait. A failed write leaves `film` empty,
        // and then the condition below is never met.
        writer->Finish([&](const Result<std::string>& path) { film = path.value_or(""); });
        Await([&] { return !film.empty(); });
    }
    static Ref<engine::Picture> Photo() {
        auto node = Create<Node>("photo");
        node->AddRectangle();
        return node->Add<engine::TexturePicture>();
    }

    std::string film;
    Ref<VideoPlayerManager> player = VideoPlayerManager::GetInstance();
};

} // namespace

TEST_F(VideoPlayerManagerTest, TellsOfTheFirstEndOnly) {
    int ends = 0, begins = 0;
    auto photo = Photo();
    player->Play(photo, film, [&] { ++ends; }, true, 1, [&] { ++begins; });
    Await([&] { return ends == 1; });
    // Time for about five more rounds of a film of 0.2 s: it goes on playing, but its end has been
    // told already.
    Run(1);
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(begins, 1);
    EXPECT_TRUE(player->isplaying());
    EXPECT_EQ(photo->Texture()->Size(), Vector2(540, 1200));
}

TEST_F(VideoPlayerManagerTest, AFilmThatFitsBeginsWithItsPicture) {
    auto photo = Photo();
    int brightness = -1;
    player->Play(photo, film, {}, false, 1, [&] {
        ASSERT_EQ(photo->Texture()->Size(), Vector2(32, 32));
        brightness = engine::ReadImage(*photo->Texture()).Pixels()[0];
    });
    // Called after Play but before the film begins, this gives the texture the film's own 32 x 32
    // instead of the 540 x 1200 seen in the test above.
    player->FitFilm();
    Await([&] { return brightness >= 0; });
    EXPECT_NEAR(brightness, 200, 10);
}

TEST_F(VideoPlayerManagerTest, PlaysForWhoAskedLast) {
    int first = 0, second = 0;
    auto before = Photo(), now = Photo();
    player->Play(before, film, [&] { ++first; });
    // Taking over drops the first request: its end is not told and its picture gets no texture.
    // The second end comes from the film started inside the callback, which must not be lost when
    // that callback returns.
    player->Play(now, film, [&] { // the end of one film begins the next
        ++second;
        player->Play(now, film, [&] { ++second; });
    });
    Await([&] { return second == 2; });
    EXPECT_EQ(first, 0);
    EXPECT_FALSE(before->Texture());
    player->Release();
    EXPECT_FALSE(player->isplaying());
    player->Play(before, film, [&] { ++first; }, false, 1, {}, {720, 1280});
    Await([&] { return first == 1; });
    EXPECT_EQ(before->Texture()->Size(), Vector2(360, 640));
}

TEST_F(VideoPlayerManagerTest, OnlyWhatIsToGoRoundDoes) {
    auto photo = Photo();
    player->Play(photo, film, {}, true); // round and round, as a room's page plays it
    player->Release();
    int ends = 0;
    // Play was asked to repeat, this call is not. If the repeating outlived Release, the player
    // would still be playing after the end.
    player->SetLandPlay(photo, film, {32, 32}, {}, [&] { ++ends; });
    Await([&] { return ends == 1; });
    EXPECT_FALSE(player->isplaying());
}

TEST_F(VideoPlayerManagerTest, PausedBeforeItBeginsItWaits) {
    auto photo = Photo();
    int begins = 0;
    player->SetLandPlay(photo, film, {32, 32}, [&] { ++begins; });
    EXPECT_FALSE(photo->Texture()) << "a still would be gone before there is a picture";
    // The film isn't ready yet. Its beginning is still told and its first picture shown, but it
    // stands still until GoOn.
    player->Pause();
    Await([&] { return begins == 1; });
    EXPECT_TRUE(photo->Texture());
    EXPECT_FALSE(player->isplaying());
    player->GoOn();
    EXPECT_TRUE(player->isplaying());
}
