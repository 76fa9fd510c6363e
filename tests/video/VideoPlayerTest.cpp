// Films as the client makes and plays them.
#include "engine/video/VideoPlayer.h"

#include "engine/files/Files.h"
#include "engine/sound/SoundWorld.h"
#include "engine/video/FilmSong.h"
#include "engine/video/SoundWriter.h"
#include "engine/video/VideoReader.h"
#include "engine/video/VideoWriter.h"
#include "engine/web/OwnServers.h"
#include "tests/Await.h"
#include "tests/FullDisk.h"
#include "tests/OwnData.h"
#include "tests/World.h"
#include "tests/web/TestServer.h"

#include <openssl/evp.h>

using engine::Image;
using engine::VideoPlayer;
using engine::VideoWriter;

namespace {

// Each test starts with a finished film on disk and a player that has not loaded it yet. The
// listeners count the ends, keep the last failure and add up the loudness of what is heard, so
// tests can wait on plain variables.
class VideoPlayerTest : public OwnData, public World {
protected:
    // Half a second of red and silence, then half a second of blue with a tone.
    VideoPlayerTest() {
        auto writer = Create<VideoWriter>(engine::VideoFormat{
            .width = 64, .height = 48, .rate = 25, .soundRate = 48000, .soundChannels = 2});
        // Pictures 0 to 12 are red and 13 to 24 blue, 0.04 apart, so the colour changes at 0.52,
        // just after the tone sets in.
        for (int i = 0; i < 25; ++i)
            writer->AddPicture(Full(i < 13 ? Red : Blue), i * 0.04);
        // Samples for both ears alternate, so index 48000 is moment 24000 of 48000, half a second
        // in. Dividing i by 2 gives both ears the same point of the wave.
        std::vector<float> sound(2 * 48000);
        for (std::size_t i = 48000; i < sound.size(); ++i)
            sound[i] = 0.5f * std::sin(float(i / 2) * 2 * engine::Pi * 400 / 48000);
        writer->AddSound(std::move(sound));
        // The answer comes later, while Await lets the program run. A failure leaves the path
        // empty, so the wait is then not fulfilled.
        writer->Finish([&](const Result<std::string>& path) { film = path.value_or(""); });
        Await([&] { return !film.empty(); });

        player->ended.Add({[&] { ++ends; }});
        player->failed.Add({[&](const std::string& why) { failure = why; }});
        engine::SoundWorld::Get().heard.Add({[&](const engine::SoundPiece& piece) {
            // The border is at 0.4, a tenth before the tone begins, so sound that is heard
            // slightly ahead of the picture's time does not count as early. The player may be gone
            // already when a piece arrives.
            for (float sample : piece.samples)
                (player && player->Time() < 0.4 ? early : late) += std::abs(sample);
        }});
    }

    static constexpr std::uint8_t Red[] = {220, 20, 20, 255}, Blue[] = {20, 20, 220, 255};
    static Image Full(const std::uint8_t (&colour)[4]) {
        std::vector<std::uint8_t> pixels;
        for (int i = 0; i < 64 * 48; ++i)
            pixels.insert(pixels.end(), std::begin(colour), std::end(colour));
        return Image(64, 48, std::move(pixels));
    }
    // Names the colour of one pixel, with y counted from below. The limits are wide because
    // encoding shifts colours: red of 220 may come back a little different and still gives 'r'.
    // Nearly black gives '-', as in the bars beside a film, and anything else '?'.
    char Shown(int x = 32, int y = 24) const {
        auto pixel = player->Picture()->Read(x, y, 1, 1);
        return pixel[0] > 150 ? 'r' : pixel[2] > 150 ? 'b' : pixel[0] + pixel[2] < 20 ? '-' : '?';
    }
    // Only for films that can be played: a failure does not end this wait. Tests that expect one
    // wait for the failure text instead.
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
    // The first picture is there after preparing, before anything plays.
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
    // A sine of height 0.5 has a mean size of about 0.32; times the 48000 samples of both ears in
    // half a second, that is about 15,300. A third of it is enough, as playback may lose some at
    // the edges.
    EXPECT_GT(late, 5000); // of the 15,000 in the film

    player->Play(); // once more
    // Playing after the end starts from the beginning, so red comes back and the time is in the
    // first half.
    Await([&] { return Shown() == 'r'; });
    EXPECT_LT(player->Time(), 0.5);
    Await([&] { return ends == 2; });
}

TEST_F(VideoPlayerTest, GoesToAnyPlace) {
    player->loops = true;
    Prepare();
    // At 25 pictures a second, picture 20 is at 0.8. The jump has to work without playing, and the
    // picture may follow some frames later.
    player->SetFrame(20);
    Await([&] { return Shown() == 'b'; });
    EXPECT_NEAR(player->Time(), 0.8, 0.01);
    player->SetTime(0.2);
    Await([&] { return Shown() == 'r'; });

    player->Play();
    // A looping film reports an end after each round and goes on playing.
    Await([&] { return ends == 2; });
    EXPECT_TRUE(player->IsPlaying());
    // Stops the player from inside its own event. The listener of the fixture was added earlier
    // and counts this third end as well.
    player->ended.Add({[&] { player->Stop(); }});
    Await([&] { return ends == 3; });
    EXPECT_FALSE(player->IsPrepared());
}

// The sensor lies on its side then, and the film says how to turn what it saw.
TEST_F(VideoPlayerTest, FilmsStandUprightHoweverThePhoneWasHeld) {
    Image seen = Full(Blue);
    for (int y = 0; y < 48; ++y)
        for (int x = 0; x < 32; ++x)
            std::copy(std::begin(Red), std::end(Red), seen.At(x, y));
    auto writer = Create<VideoWriter>(engine::VideoFormat{.width = 64, .height = 48, .rate = 25});
    for (int i = 0; i < 5; ++i)
        writer->AddPicture(seen, i * 0.04);
    film.clear();
    writer->Finish([&](const Result<std::string>& path) { film = path.value_or(""); });
    Await([&] { return !film.empty(); });
    std::string bytes = engine::Files::Read(film).value();
    // The matrix begins 44 bytes after the start of the name "tkhd": 4 for the name, 4 for version
    // and flags, 20 for times, track number, a gap and length, and 16 for the fields up to the
    // volume and its padding. This holds for version 0, with times of 4 bytes.
    const std::size_t matrix = bytes.find("tkhd") + 44;
    // Numbers in the matrix have 16 bits before the point and 16 after, highest byte first, so 1
    // is 00 01 00 00. The lengths are given because a plain literal would end at its first zero
    // byte.
    const std::string zero(4, 0), one("\0\1\0\0", 4), minus("\xFF\xFF\0\0", 4);
    struct {
        const std::string &xx, &xy, &yx, &yy;
        // In the first case the picture is turned a quarter clockwise: 64 x 48 becomes 48 x 64,
        // and the red left half lands on top, at y = 56 from below. The second is a half turn, the
        // third a quarter the other way.
        Vector2 size, red, blue; // counted from below
    } held[] = {{zero, one, minus, zero, {48, 64}, {24, 56}, {24, 8}},
                {minus, zero, zero, minus, {64, 48}, {56, 24}, {8, 24}},
                {zero, minus, one, zero, {48, 64}, {24, 8}, {24, 56}}};
    for (const auto& [xx, xy, yx, yy, size, red, blue] : held) {
        // Five values of 4 bytes make the 20 that are replaced, so the file keeps its length and
        // every other box its place.
        bytes.replace(matrix, 20, xx + xy + zero + yx + yy);
        ASSERT_TRUE(engine::Files::Write(film, bytes));
        // Without the stop, the player would still count as prepared from the round before, and
        // the wait would end with the old picture.
        player->Stop();
        Prepare();
        EXPECT_EQ(player->Picture()->Size(), size);
        EXPECT_EQ(Shown(int(red.x), int(red.y)), 'r');
        EXPECT_EQ(Shown(int(blue.x), int(blue.y)), 'b');
    }
}

TEST_F(VideoPlayerTest, FillsOrFitsTheTarget) {
    player->target = Create<engine::Texture>(engine::TextureInfo{.width = 64, .height = 128});
    Prepare();
    // The film keeps its shape at 64 x 48 in the middle of a target 128 high, which fills rows 40
    // to 87. Rows 2 and 125 are therefore black.
    EXPECT_EQ(std::string({Shown(32, 2), Shown(32, 64), Shown(32, 125)}), "-r-");
    player->stretches = true;
    player->Stop();
    player->Prepare();
    Await([&] { return player->IsPrepared(); });
    EXPECT_EQ(std::string({Shown(32, 2), Shown(32, 64), Shown(32, 125)}), "rrr");
}

TEST_F(VideoPlayerTest, SaysWhatItCantPlay) {
    TemporaryFolder folder;
    // The list names a film that plays well by itself, so the failure is due to the list on disk,
    // not to what it leads to.
    engine::Files::Write(folder.Path() + "/list.m3u8",
                         "#EXTM3U\n#EXTINF:1,\nfile://" + film + "\n#EXT-X-ENDLIST\n");
    engine::Files::Write(folder.Path() + "/text.mp4", "no film");
    for (std::string address :
         {folder.Path() + "/none.mp4", folder.Path() + "/text.mp4", folder.Path() + "/list.m3u8",
          std::string("http://127.0.0.1:1/film.mp4")}) {
        // Cleared for every address, so that the failure of the one before can't pass for this
        // one.
        failure.clear();
        player->SetAddress(address);
        player->Play();
        Await([&] { return !failure.empty(); });
        EXPECT_FALSE(player->IsPlaying());
    }
}

// Like a recording of a radio, where speech follows music.
static std::string Radio() {
    // One silent frame for one channel, then one for two, picked by channels - 1. Both contain
    // zero bytes, hence the lengths.
    std::string silence[] = {{"\x00\xC8\x00\x80\x23\x80", 6},
                             {"\x21\x00\x49\x90\x02\x19\x00\x23\x80", 9}};
    std::string file;
    // Each frame holds 1024 moments, so 60 frames at 48000 a second last 1.28 seconds, and the
    // change from two channels to one comes at 0.64.
    for (int i = 0; i < 60; ++i) {
        int channels = i < 30 ? 2 : 1;
        const std::string& piece = silence[channels - 1];
        // The length in the header counts its own 7 bytes too. It is split over three bytes: for
        // one channel 6 + 7 = 13 gives 13 >> 3 = 1 and the low bits 5. The highest two bits,
        // beside the channels, stay 0, which is right for sizes below 2048.
        int size = int(piece.size()) + 7;
        for (int byte :
             {0xFF, 0xF1, 0x4C, channels << 6, size >> 3, ((size & 7) << 5) | 0x1F, 0xFC})
            file += char(byte);
        file += piece;
    }
    return file;
}

TEST_F(VideoPlayerTest, SoundMayTurnFromTwoEarsToOne) {
    TemporaryFolder folder;
    engine::Files::Write(folder.Path() + "/radio.aac", Radio());
    player->SetAddress(folder.Path() + "/radio.aac");
    player->Play();
    Await([&] { return ends == 1 || !failure.empty(); });
    EXPECT_EQ(failure, "");
    EXPECT_GT(player->Time(), 1);
}

TEST_F(VideoPlayerTest, AVoiceIsAsLoudAsItWasRecorded) {
    auto writer = Create<engine::SoundWriter>(48000, 1);
    writer->Add(std::vector<float>(48000, 0.5f));
    std::string path;
    // On an error the path becomes "none", so the wait ends and opening the reader reports the
    // trouble.
    writer->Finish([&](const Result<std::string>& made) { path = made.value_or("none"); });
    Await([&] { return !path.empty(); });
    std::atomic<bool> isStopped = false;
    // Reads the file without a player, so no volume or mixing comes between. The flag is declared
    // before the reader and so outlives it.
    auto reader = engine::VideoReader::Open(path, isStopped);
    ASSERT_TRUE(reader) << reader.error();
    engine::VideoSound sound;
    ASSERT_TRUE((*reader)->Read(sound) && !sound.samples.empty());
    EXPECT_NEAR(sound.samples.front(), 0.5f, 0.01f);
    EXPECT_NEAR(sound.samples.back(), 0.5f, 0.01f);
}

// From servers that give parts, or the whole only, or break off; from lists, and by detours.
TEST_F(VideoPlayerTest, PlaysFromTheNet) {
    const std::string bytes = engine::Files::Read(film).value(), key(16, 'k');
    std::string radio = Radio();
    // Padding makes the text up to 16 bytes longer, even when it already fills whole blocks, so
    // there is room for one more block.
    std::string secret(radio.size() + 16, ' ');
    int first = 0, last = 0;
    auto* cipher = EVP_CIPHER_CTX_new();
    auto raw = [](std::string& text) { return reinterpret_cast<std::uint8_t*>(text.data()); };
    std::string start(16, '\0'), copy = key;
    EVP_EncryptInit_ex(cipher, EVP_aes_128_cbc(), nullptr, raw(copy), raw(start));
    EVP_EncryptUpdate(cipher, raw(secret), &first, raw(radio), int(radio.size()));
    EVP_EncryptFinal_ex(cipher, raw(secret) + first, &last);
    EVP_CIPHER_CTX_free(cipher);
    // Cut to what was really written; spare spaces at the end would otherwise be served as
    // encrypted data.
    secret.resize(std::size_t(first + last));

    std::atomic<int> foreign = 0;
    TestServer home([&](const auto&) { return ++foreign, TestServer::Ok(bytes); });
    // A device at the user's home, such as their router.
    engine::OwnServers::Remove(home.Address(""));
    // Answers from the place asked for: "bytes=500-" is read after its first 6 characters and
    // gives 500. The header promises all the rest, but at most "most" bytes follow. With a third
    // of the film at a time the connection ends too early, and the player has to ask again from
    // where it got to.
    auto part = [&](const TestServer::Question& question, std::size_t most) {
        auto range = question.headers.find("range");
        std::size_t from =
            range == question.headers.end() ? 0 : std::strtoul(&range->second[6], nullptr, 10);
        return Format("HTTP/1.1 {0}\r\nContent-Range: bytes {1}-{2}/{3}\r\nContent-Length: "
                      "{4}\r\n\r\n",
                      from ? "206 Partial Content" : "200 OK", from, bytes.size() - 1, bytes.size(),
                      bytes.size() - from) +
               bytes.substr(from, most);
    };
    auto moved = [](const std::string& place) {
        return "HTTP/1.1 302 Found\r\nLocation: " + place + "\r\nContent-Length: 0\r\n\r\n";
    };
    // The key and the part have relative addresses, and the server knows them only under /lists/.
    // They are found only if the player resolves them against the address it was sent on to. The
    // IV must match the start block used above.
    const std::string list =
        "#EXTM3U\n#EXT-X-TARGETDURATION:2\n#EXT-X-KEY:METHOD=AES-128,URI=\"key\",IV=0x" +
        std::string(32, '0') + "\n#EXTINF:1.28,\npart.aac\n#EXT-X-ENDLIST\n";
    TestServer server([&](const TestServer::Question& question) -> std::string {
        const std::string& path = question.path;
        return path == "/parts.mp4"          ? part(question, bytes.size())
               : path == "/breaks.mp4"       ? part(question, bytes.size() / 3)
               : path == "/whole.mp4"        ? TestServer::Ok(bytes)
               : path == "/moved.mp4"        ? moved("/whole.mp4")
               : path == "/list.m3u8"        ? moved("/lists/radio.m3u8")
               : path == "/lists/radio.m3u8" ? TestServer::Ok(list)
               : path == "/lists/key"        ? TestServer::Ok(key)
               : path == "/lists/part.aac"   ? TestServer::Ok(secret)
               : path == "/home.mp4"         ? moved(home.Address("/film.mp4"))
               : path == "/home.m3u8"
                   ? TestServer::Ok("#EXTM3U\n#EXT-X-TARGETDURATION:2\n#EXTINF:1,\n" +
                                    home.Address("/part.aac") + "\n#EXT-X-ENDLIST\n")
                   : "HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n";
    });
    // Waits for an end or a failure, whichever comes, so one helper serves the good and the bad
    // addresses.
    auto play = [&](const std::string& address) {
        ends = 0;
        failure.clear();
        player->SetAddress(address);
        player->Play();
        Await([&] { return ends == 1 || !failure.empty(); });
    };
    for (const char* path :
         {"/parts.mp4", "/breaks.mp4", "/whole.mp4", "/moved.mp4", "/list.m3u8"}) {
        play(server.Address(path));
        EXPECT_EQ(failure, "") << path;
        EXPECT_GT(player->Time(), 0.9) << path;
    }
    // An unknown film, a detour into the home, a list that names a part there, and the home asked
    // directly.
    for (const std::string& address : {server.Address("/none.mp4"), server.Address("/home.mp4"),
                                       server.Address("/home.m3u8"), home.Address("/film.mp4")}) {
        play(address);
        EXPECT_NE(failure, "") << address;
    }
    // Failures alone would not be enough: the request itself must not reach the home, whatever
    // becomes of its answer.
    EXPECT_EQ(foreign, 0) << "a film leads into the user's home";
}

TEST_F(VideoPlayerTest, ASilentServerIsGivenUp) {
    TestServer server([](const auto&) { return ""; });
    // Shared by all readers, so it is put back before anything is checked.
    engine::VideoReader::patience = 0.5;
    player->SetAddress(server.Address("/film.mp4"));
    player->Play();
    Await([&] { return !failure.empty(); });
    engine::VideoReader::patience = 60;
    EXPECT_FALSE(player->IsPlaying());
}

TEST_F(VideoPlayerTest, TakesManyChangesInARow) {
    auto other = Create<Node>("other screen")->Add<VideoPlayer>(); // it shows the same film
    other->SetAddress(film);
    for (int i = 0; i < 20; ++i) {
        // Rounds 1, 5, 9, 13 and 17 name a missing film; the last round, 19, names the good one.
        // Only every third round gets a frame, so many films are replaced before they have begun
        // to load.
        player->SetAddress(i % 4 == 1 ? "/none.mp4" : film);
        player->Play();
        player->SetTime(0.5);
        if (i % 3 == 0)
            Run(0.04);
    }
    other->Play();
    // Exactly one end: each earlier film had half a second left and at most a frame to play it.
    // The other player must reach its end undisturbed.
    Await([&] { return ends == 1 && !other->IsPlaying(); });
    EXPECT_EQ(Shown(), 'b');
}

TEST_F(VideoPlayerTest, AFullDiskIsNoFilm) {
    FullDisk disk(1000);
    auto writer = Create<VideoWriter>(engine::VideoFormat{.width = 64, .height = 48, .rate = 25});
    for (int i = 0; i < 25; ++i)
        writer->AddPicture(Full(i % 2 ? Red : Blue), i * 0.04);
    // Empty until the writer answers, which keeps "no answer yet" apart from an answer that is an
    // error.
    std::optional<Result<std::string>> result;
    writer->Finish([&](const Result<std::string>& path) { result = path; });
    Await([&] { return result.has_value(); });
    EXPECT_FALSE(*result) << **result;
}

// The film lasts a second; the song is a low tone for a tenth, a high one for the next, and so on.
TEST_F(VideoPlayerTest, ASongComesUnderAFilm) {
    auto writer = Create<engine::SoundWriter>(48000, 2);
    std::vector<float> tones;
    for (int i = 0; i < 48000; ++i)
        for (int ear = 0; ear < 2; ++ear)
            tones.push_back(0.5f * std::sin(float(i) * 2 * engine::Pi *
                                            (i / 4800 % 2 == 0 ? 200 : 2000) / 48000));
    writer->Add(tones);
    std::string song;
    writer->Finish([&](const Result<std::string>& path) { song = path.value_or(""); });
    Await([&] { return !song.empty(); });

    auto lay = [&](const std::string& address, double start, double end) {
        std::optional<Result<std::string>> result;
        // Held until the result is there, since letting go of it calls the work off, as the next
        // test shows.
        auto laying =
            Create<engine::FilmSong>(film, engine::SongPart{address, start, end},
                                     [&](const Result<std::string>& path) { result = path; });
        Await([&] { return result.has_value(); });
        return *result;
    };
    // How often the sound goes up through 0 in each tenth of a second.
    auto heard = [&](const std::string& path) {
        std::atomic<bool> isStopped = false;
        auto reader = *engine::VideoReader::Open(path, isStopped);
        EXPECT_NEAR(reader->Info().length, 1, 0.05);
        std::vector<float> samples;
        for (engine::VideoSound piece; reader->Read(piece);)
            samples.insert(samples.end(), piece.samples.begin(), piece.samples.end());
        std::string tenths;
        for (std::size_t tenth = 0; tenth < 10; ++tenth) {
            int ups = 0;
            // Only the middle of each tenth counts, 2800 of 4800 moments, because encoding blurs
            // the borders. A tone of 200 rises through 0 about 12 times in it and one of 2000
            // about 117 times, well apart from the limits 5 and 80. Steps of 2 stay with one ear.
            for (std::size_t i = tenth * 4800 + 1000; i < tenth * 4800 + 3800; ++i)
                ups += samples[i * 2] < 0 && samples[i * 2 + 2] >= 0;
            tenths += ups > 80 ? 'h' : ups > 5 ? 'l' : '-';
        }
        return tenths;
    };
    EXPECT_EQ(heard(*lay(song, 0, 1)), "lhlhlhlhlh");
    // The part from 0.3 to 0.5 is a high tenth and a low one, and it is repeated five times to
    // fill the second.
    EXPECT_EQ(heard(*lay(song, 0.3, 0.5)), "hlhlhlhlhl") << "again and again";
    EXPECT_EQ(heard(*lay(song, 0.1, 0.2)), "hhhhhhhhhh");
    EXPECT_FALSE(lay(song + "x", 0, 1));
    EXPECT_TRUE(engine::Files::Exists(film)) << "the film itself stays";

    // The pictures must have come through too, red first and blue at 0.8.
    film = *lay(song, 0, 1);
    Prepare();
    EXPECT_EQ(Shown(), 'r');
    player->SetTime(0.8);
    Await([&] { return Shown() == 'b'; });
}

TEST_F(VideoPlayerTest, ASongThatIsNotWantedAnyMoreGivesNoFilm) {
    std::string answers;
    auto lay = [&](const std::string& song) {
        return Create<engine::FilmSong>(
            film, engine::SongPart{song, 0, 1},
            [&](const Result<std::string>& laid) { answers += laid ? "film," : "error,"; });
    };
    // Nobody keeps these two, so they are gone at the end of the statement, and neither a film nor
    // an error may be reported for them.
    lay(film), lay(film + "x"); // and another one is chosen
    auto wanted = lay(film);
    Await([&] { return !answers.empty(); });
    // Waits until no worker is busy and then runs one more frame, so that a late answer would have
    // arrived before the comparison.
    Await([] { return !engine::Worker::IsAnyBusy(); });
    engine::RunFrame(0.02);
    EXPECT_EQ(answers, "film,");
}

TEST_F(VideoPlayerTest, LeavesNothingBehind) {
    int before = 0;
    for (int i = 0; i < 5; ++i) {
        Prepare();
        player->Stop();
        Run(0.04);
        // The first round may create things that are kept for good, so counting starts after it.
        // The other four must add nothing.
        if (i == 0)
            before = engine::Object::Count();
    }
    EXPECT_EQ(engine::Object::Count(), before);
    Prepare();
    auto picture = player->Picture();
    Destroy(&player->ThisNode());
    Run(0.04);
    // The reference turns false once its object is destroyed, although the test still holds it.
    EXPECT_FALSE(picture);
}

TEST_F(VideoPlayerTest, ShowsEveryColumn) {
    // 36 is no multiple of 16, the block size of common video encoders, so the last columns lie in
    // a block that is only partly used. Column 35 must still be bright.
    auto writer = Create<VideoWriter>(engine::VideoFormat{
        .width = 36, .height = 32, .rate = 25, .soundRate = 48000, .soundChannels = 2});
    for (int i = 0; i < 5; ++i)
        writer->AddPicture(Image(36, 32, std::vector<std::uint8_t>(36 * 32 * 4, 230)), i * 0.04);
    film.clear();
    writer->Finish([&](const Result<std::string>& path) { film = path.value_or(""); });
    Await([&] { return !film.empty(); });
    Prepare();
    EXPECT_GT(player->Picture()->Read(35, 16, 1, 1)[0], 200);
}
