// Films as the client makes and plays them.
#include "engine/video/VideoPlayer.h"

#include "engine/sound/SoundWorld.h"
#include "engine/video/VideoWriter.h"
#include "tests/Await.h"
#include "tests/OwnData.h"
#include "tests/World.h"

using engine::Image;
using engine::VideoPlayer;
using engine::VideoWriter;

namespace {

class VideoPlayerTest : public OwnData, public World {
protected:
    // Half a second of red and silence, then half a second of blue with a tone.
    VideoPlayerTest() {
        auto writer = Create<VideoWriter>(engine::VideoFormat{
            .width = 64, .height = 48, .rate = 25, .soundRate = 48000, .soundChannels = 2});
        for (int i = 0; i < 25; ++i)
            writer->AddPicture(Full(i < 13 ? Red : Blue), i * 0.04);
        std::vector<float> sound(2 * 48000);
        for (std::size_t i = 48000; i < sound.size(); ++i)
            sound[i] = 0.5f * std::sin(float(i / 2) * 2 * engine::Pi * 400 / 48000);
        writer->AddSound(std::move(sound));
        writer->Finish([&](const Result<std::string>& path) { film = path.value_or(""); });
        Await([&] { return !film.empty(); });

        player->ended.Add({[&] { ++ends; }});
        player->failed.Add({[&](const std::string& why) { failure = why; }});
        engine::SoundWorld::Get().heard.Add({[&](const engine::SoundPiece& piece) {
            for (float sample : piece.samples)
                (player->Time() < 0.4 ? early : late) += std::abs(sample);
        }});
    }

    static constexpr std::uint8_t Red[] = {220, 20, 20, 255}, Blue[] = {20, 20, 220, 255};
    static Image Full(const std::uint8_t (&colour)[4]) {
        std::vector<std::uint8_t> pixels;
        for (int i = 0; i < 64 * 48; ++i)
            pixels.insert(pixels.end(), std::begin(colour), std::end(colour));
        return Image(64, 48, std::move(pixels));
    }
    char Shown(int x = 32, int y = 24) const {
        auto pixel = player->Picture()->Read(x, y, 1, 1);
        return pixel[0] > 150 ? 'r' : pixel[2] > 150 ? 'b' : pixel[0] + pixel[2] < 20 ? '-' : '?';
    }
    void Prepare() {
        player->SetAddress(film);
        player->Prepare();
        Await([&] { return player->IsPrepared(); });
    }

    std::string film, failure;
    Ref<VideoPlayer> player = Create<Node>("screen")->Add<VideoPlayer>();
    int ends = 0;
    float early = 0, late = 0;
};

} // namespace

TEST_F(VideoPlayerTest, PlaysPicturesWithTheirSound) {
    Prepare();
    EXPECT_EQ(player->Picture()->Size(), Vector2(64, 48));
    EXPECT_NEAR(player->Info().length, 1, 0.05);
    EXPECT_EQ(Shown(), 'r');

    player->Play();
    Await([&] { return player->Time() > 0.3; });
    EXPECT_EQ(Shown(), 'r');
    Await([&] { return player->Time() > 0.7; });
    EXPECT_EQ(Shown(), 'b');
    player->Pause();
    double time = player->Time();
    Run(0.2);
    EXPECT_EQ(player->Time(), time);
    player->Play();
    Await([&] { return ends == 1; });
    EXPECT_FALSE(player->IsPlaying());
    EXPECT_LT(early, 10);
    EXPECT_GT(late, 5000); // of the 15,000 in the film

    player->Play(); // once more
    Await([&] { return ends == 2; });
}

TEST_F(VideoPlayerTest, GoesToAnyPlace) {
    player->loops = true;
    Prepare();
    player->SetFrame(20);
    Await([&] { return Shown() == 'b'; });
    EXPECT_NEAR(player->Time(), 0.8, 0.01);
    player->SetTime(0.2);
    Await([&] { return Shown() == 'r'; });

    player->Play();
    Await([&] { return ends == 2; });
    EXPECT_TRUE(player->IsPlaying());
    player->ended.Add({[&] { player->Stop(); }});
    Await([&] { return ends == 3; });
    EXPECT_FALSE(player->IsPrepared());
}

TEST_F(VideoPlayerTest, FillsOrFitsTheTarget) {
    player->target = Create<engine::Texture>(engine::TextureInfo{.width = 64, .height = 128});
    Prepare();
    EXPECT_EQ(std::string({Shown(32, 2), Shown(32, 64), Shown(32, 125)}), "-r-");
    player->stretches = true;
    player->Stop();
    player->Prepare();
    Await([&] { return player->IsPrepared(); });
    EXPECT_EQ(std::string({Shown(32, 2), Shown(32, 64), Shown(32, 125)}), "rrr");
}

TEST_F(VideoPlayerTest, SaysWhatItCantPlay) {
    TemporaryFolder folder;
    engine::Files::Write(folder.Path() + "/list.m3u8",
                         "#EXTM3U\n#EXTINF:1,\nfile://" + film + "\n#EXT-X-ENDLIST\n");
    engine::Files::Write(folder.Path() + "/text.mp4", "no film");
    for (std::string address :
         {folder.Path() + "/none.mp4", folder.Path() + "/text.mp4", folder.Path() + "/list.m3u8",
          std::string("http://127.0.0.1:1/film.mp4")}) {
        failure.clear();
        player->SetAddress(address);
        player->Play();
        Await([&] { return !failure.empty(); });
        EXPECT_FALSE(player->IsPlaying());
    }
}
