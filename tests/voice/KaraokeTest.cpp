// The library of songs, from the list to the score, at the local server.
#include "chat/voice/PersonalChatVoice.h"
#include "engine/AssetUse.h"
#include "engine/controls/Button.h"
#include "engine/controls/ListView.h"
#include "engine/gfx/Texture.h"
#include "engine/ui/Picture.h"
#include "engine/voice/MusicPlayer.h"
#include "media/studio/UIPTKMusicCtr.h"
#include "tests/net/TwoClients.h"
#include "tests/voice/Tones.h"

namespace {

// Runs the karaoke library against a local server, from finding a song to its score, and the
// picker window through a refused list and through covers no longer used. Building the fixture
// enters a room, waits for the voice service and asks for the music list, so the tests start with
// a filled library. The song test passes the resource id of the accompaniment on to the notes, the
// loading and the scoring. Singer closes the circle: it reads the player's position and sings the
// matching note into the microphone. Its notes and player are static, so the test that sets them
// also clears them.
class KaraokeTest : public TwoClients {
protected:
    KaraokeTest() {
        EnterRoom(server.Web(), "singer", "midnight-karaoke");
        // The service may not be there yet, hence the null check before IsJoinVoice(). Reading
        // library has to wait for this.
        Await([] {
            auto service = PersonalChatVoice::Instance()->zeGoSDKConfig;
            return service && service->IsJoinVoice();
        });
        library = PersonalChatVoice::Instance()->zeGoSDKConfig;
        bool isThere = false;
        library->CreatMusic(Callback<bool, List<Shared<SingGroupStruct>>>(
            [&](bool ok, const auto& groups) { isThere = ok && !groups.empty(); }));
        Await([&] { return isThere; });
    }
    static std::string Names(const List<Shared<SongDetailsStruct>>& songs) {
        std::string names;
        for (const auto& song : songs)
            names += std::string(song->song_name) + ",";
        return names;
    }

    // Built before the constructor's body, which already asks it for Web(), and gone only after
    // library.
    LocalServer server;
    Ref<ZeGoSDKConfig> library;
};

// Sings the notes of a song to what the player plays, however long the frames are.
class Singer : public engine::MicrophoneDevice {
public:
    // Static because the microphone factory makes the Singer, and the test never holds it.
    static inline List<Shared<StandardPitchStruct>> notes;
    static inline engine::MusicPlayer* player = nullptr;

    void Read(std::vector<float>& samples) override {
        double place = player ? double(player->Position()) : 0; // when this frame began
        // Fills up to the clock: 20 ms since the last read give 960 samples, 100 ms give 4800,
        // each 1/48 ms further into the song.
        for (; double(count_) < (Clock::SinceStart() - start_) * 48000; ++count_) {
            place += 1000 / 48000.;
            // The phase is added up rather than taken from the time, so the wave doesn't jump
            // where the note changes. At frequency 0 it stands still, and the samples stay
            // constant.
            turn_ = std::fmod(turn_ + 2 * engine::Pi * Frequency(place) / 48000, 2 * engine::Pi);
            samples.push_back(0.3f * std::sin(turn_));
        }
    }

private:
    // Note 69 is 440 Hz and 12 notes double it, so 81 gives 880. A note's end is left out: of two
    // notes at 1000 and 1500, each 500 long, place 1500 belongs to the second. Between notes the
    // answer is 0.
    static float Frequency(double place) {
        for (const auto& note : notes)
            if (place >= note->begin_time && place < note->begin_time + note->duration)
                return 440 * std::exp2(float(note->value - 69) / 12);
        return 0;
    }
    double start_ = Clock::SinceStart();
    long count_ = 0;
    float turn_ = 0;
};

} // namespace

TEST_F(KaraokeTest, SongsAreFoundLoadedAndSung) {
    std::string category, names;
    library->RetCategoryId(
        "热歌榜", Callback<bool, std::string>([&](bool, const std::string& id) { category = id; }));
    // Checked without a wait, so RetCategoryId has to call back before it returns.
    EXPECT_EQ(category, "1");
    library->SearchSong("homeward", 1, {3},
                        Callback<List<Shared<SongDetailsStruct>>>(
                            [&](const auto& songs) { names = Names(songs); }));
    Await([&] { return !names.empty(); });
    // Names puts a comma after each song, so this also says that just one was found.
    EXPECT_EQ(names, "Homeward,");

    Shared<PointSingInfo> song;
    std::string resource;
    library->RequestAccompaniment("Homeward", SongQuality::hq,
                                  Callback<Shared<PointSingInfo>, std::string, bool>(
                                      [&](const auto& info, const std::string& id, bool isHere) {
                                          // A failure here leaves only the lambda. The song then
                                          // stays empty, and the check after the wait ends the
                                          // test before krc_token is read.
                                          ASSERT_TRUE(isHere);
                                          song = info;
                                          resource = id;
                                      }),
                                  true);
    Await([&] { return bool(song); });
    ASSERT_TRUE(song);
    Shared<SongKrcData> words;
    library->GetKRCLyric(song->krc_token, Callback<bool, Shared<SongKrcData>>(
                                              [&](bool, const auto& krc) { words = krc; }));
    Await([&] { return bool(words); });
    EXPECT_EQ(words->lines[0]->words[2]->word, "star ");

    // The notes of the first two lines, as they should be.
    library->GetStandardPitch(resource,
                              Callback<bool, List<Shared<StandardPitchStruct>>>(
                                  [&](bool, const auto& notes) { Singer::notes = notes; }));
    Await([&] { return !Singer::notes.empty(); });
    engine::Microphone::Use([](int) { return std::make_unique<Singer>(); });
    auto voice = PersonalChatVoice::Instance();
    voice->ChangeMuteStaus(true, {});
    std::uint64_t place = 0;
    voice->playMusicPrograssAct.Add({[&](std::uint64_t now) { place = now; }});
    library->LoadCopyrightedMusicResourceWithPosition(
        resource, words->lines[0]->begin_time,
        Callback<bool>([](bool isThere) { EXPECT_TRUE(isThere); }));
    // Until now a Singer reckons from place 0; from here it follows the song.
    Singer::player = &library->zegoMediaPlayer();
    library->StartScore(resource, 50);
    voice->SetAudioTrackIndex(true, 1);
    voice->MusicStart({}, "", true);
    // The start of the third line, when the first two are over and have their scores.
    auto end = std::uint64_t(words->lines[2]->begin_time);
    Await([&] { return place >= end; }, 2);
    // Long frames hear few of the notes, and some of them just as they change.
    EXPECT_GT(library->GetPreviousScore(), 50);
    // Over two lines, 110 is 55 each on average.
    EXPECT_GT(library->GetTotalScore(), 110);
    library->StopScore();
    library->StartScore("another song", 50); // whose notes may come late, or never
    EXPECT_EQ(library->GetTotalScore(), 0);
    library->StopScore();
    // The statics outlive this test, while the player belongs to the library. Old notes would also
    // end the wait for Singer::notes at once if the test ran again.
    Singer::player = nullptr;
    Singer::notes = {};
}

// Otherwise it would wait in the room's list, and fail when its turn comes.
TEST_F(KaraokeTest, ASongWhoseFileDoesntComeIsAskedForAgain) {
    AllowErrors("Lanterns.mp3");
    auto comes = [&] {
        // Empty means no answer yet, which the wait must tell apart from an answer of false.
        std::optional<bool> isHere;
        library->RequestAccompaniment(
            "Lanterns", SongQuality::Normal,
            Callback<Shared<PointSingInfo>, std::string, bool>(
                [&](const auto&, const std::string&, bool came) { isHere = came; }),
            true);
        Await([&] { return isHere.has_value(); });
        return isHere == true;
    };
    server.Make("content/music/Lanterns.mp3", "refuse=404");
    EXPECT_FALSE(comes());
    server.Make("content/music/Lanterns.mp3", "");
    // Same name and quality as before, so the earlier failure must not be given again as the
    // answer.
    EXPECT_TRUE(comes());
}

TEST_F(KaraokeTest, ShowsAreToldWhenTheirSongsDontCome) {
    AllowErrors("code:7");
    AllowErrors("获取榜单歌曲失败"); // no songs: the same refusal
    server.Make("song/songLibrary", "refuse=7");
    auto picker = engine::BuildTemplate("UI/PTK/UIPTKMusic", At("UGUI/UGUIRoot"));
    auto failed = picker->FindDeep("Failed");
    Await([&] { return failed->IsActive(); });
    // Failed and Nothing are separate nodes, and a refusal may show only the first.
    EXPECT_FALSE(picker->FindDeep("Nothing")->IsActive());
    server.Make("song/songLibrary", "");
    failed->FindDeep("Action")->Get<engine::Button>()->Click();
    // No new picker is built, so the click itself has to bring the songs.
    Await([&] { return picker->FindDeep("Recommend")->Get<engine::ListView>()->Count() > 0; });
    EXPECT_FALSE(failed->IsActive());
}

TEST_F(KaraokeTest, CoversOfSongsGoWithTheList) {
    auto picker = engine::BuildTemplate("UI/PTK/UIPTKMusic", At("UGUI/UGUIRoot"));
    // The last wait needs this to turn empty when the texture goes, so holding it here must not
    // count as a use.
    Ref<engine::Texture> cover;
    Await([&] {
        for (const auto& row : picker->GetAllBelow<PTKMusicItem>())
            if (auto shown =
                    row->ThisNode().FindDeep("MusicPic")->Get<engine::Picture>()->Texture())
                cover = shown;
        return bool(cover);
    });
    // The rows' pictures use the texture, so they have to go before it can be let go.
    Destroy(picker);
    Await([&] {
        engine::LetGoOfUnusedAssets(); // as happens at the next place
        return !cover;
    });
}
