/*
 * Checks how music is laid out along a show and how it sounds. Pieces of sound stand one after
 * another in a track, where InsertMusicAt cuts, adds or fills with silence; MusicMix then adds up
 * sounds that have their own place in time. The mix keeps a position: Seek sets it, and Read goes
 * on from there, so tests that want a certain moment have to seek first. Most of the mixing is
 * checked with sounds whose samples are their own time, so the number heard tells which moment was
 * played. The account data is shared by the whole process, and the test of addresses leaves its
 * own in place.
 */
#include "animaker/view/KeyAudioClip.h"
#include "animaker/view/MusicMix.h"
#include "config/account/MainAccountData.h"

#include <gtest/gtest.h>

using engine::SoundClip;

// At 1000 samples a second and one channel, a piece of 5 seconds has 5000 samples. They are all
// zero, as only lengths matter here.
static Shared<KeyAudioClip> Piece(const char* name, float seconds) {
    return Create<KeyAudioClip>(
        Create<SoundClip>(name, std::vector<float>(std::size_t(seconds * 1000)), 1, 1000), name);
}

// Each piece as the part of its sound that is heard; silence is "-".
static std::string Shown(const List<Shared<KeyAudioClip>>& pieces) {
    std::string text;
    for (const auto& piece : pieces)
        text += Format("{0}{1}-{2} ", piece->audioClip ? piece->audioClip->Name() : "-",
                       ToText(piece->startTime), ToText(piece->endTime));
    return text;
}

TEST(ShowMusic, IsPutInWhereTheShowStands) {
    struct Case {
        float at;
        const char* pieces;
    };
    // Both halves of a cut piece keep the times of their sound, so a goes on as 1-5 after the new
    // one. At 5, where a ends, nothing is cut and no empty piece appears. The track is 6 seconds
    // long, so putting music in at 8 needs 2 seconds of silence first.
    for (const auto& [at, pieces] :
         {Case{0, "new0-2 a0-5 b0-1 "}, Case{1, "a0-1 new0-2 a1-5 b0-1 "},
          Case{5, "a0-5 new0-2 b0-1 "}, Case{6, "a0-5 b0-1 new0-2 "},
          Case{8, "a0-5 b0-1 -0-2 new0-2 "}}) {
        List<Shared<KeyAudioClip>> track{Piece("a", 5), Piece("b", 1)};
        InsertMusicAt(track, Piece("new", 2), at);
        EXPECT_EQ(Shown(track), pieces) << "at " << at;
    }
}

TEST(ShowMusic, IsFoundThoughTheServerHasMoved) {
    MainAccountData::Instance() = Create<MainAccountData>();
    MainAccountData::Instance()->cdn_url = "https://new/content";
    // Whatever stood before the file name is dropped, be it an old host or a bare folder, and the
    // current address is put there instead.
    for (const char* saved :
         {"Lanterns.mp3", "http://old:81/content/music/Lanterns.mp3", "/music/Lanterns.mp3"})
        EXPECT_EQ(KeyAudioClip::Address(saved), "https://new/content/music/Lanterns.mp3");
}

// A sound whose samples say when they come, in seconds.
static std::shared_ptr<const engine::SoundData> Clock(int rate, float seconds) {
    // Sample i has the value i / rate: at 24000 a second, sample 12000 is 0.5. This holds at any
    // rate, so sounds with different rates can be compared once they are mixed.
    std::vector<float> samples;
    for (int i = 0; i < int(float(rate) * seconds); ++i)
        samples.push_back(float(i) / float(rate));
    return Create<SoundClip>("clock", samples, 1, rate)->Data();
}

TEST(ShowMusic, SoundsTogetherAtTheRightMoment) {
    MusicMix mix({{.sound = Clock(24000, 4), .seconds = 4},
                  {.sound = Clock(44100, 4), .from = 1, .start = 2, .seconds = 1}});
    auto heard = [&](double second) {
        mix.Seek(std::lround(second * MusicMix::Rate));
        float frame[MusicMix::Channels];
        mix.Read(frame, 1);
        EXPECT_EQ(frame[0], frame[1]);
        return frame[0];
    };
    EXPECT_NEAR(heard(0.5), 0.5, 1e-3);
    // The second sound is heard from second 1 to 2 and begins at its own second 2, so at 1.25 it
    // gives 2.25 on top of the first one's 1.25.
    EXPECT_NEAR(heard(1.25), 1.25 + 2.25, 1e-3); // both sounds at once
    EXPECT_NEAR(heard(2.5), 2.5, 1e-3);
    EXPECT_NEAR(heard(0.75), 0.75, 1e-3); // a step back in time
    EXPECT_EQ(heard(5), 0);

    // In pieces, as a film reads it, nothing is lost in between.
    constexpr int Frames = 800;
    // Sought once and then read on without a break. An error in where Read leaves the position
    // would add up over the 150 pictures and show in their first samples.
    mix.Seek(0);
    std::vector<float> samples(Frames * MusicMix::Channels);
    for (int picture = 0; picture < 150; ++picture) {
        mix.Read(samples.data(), Frames);
        const double time = double(picture) * Frames / MusicMix::Rate;
        EXPECT_NEAR(samples[0], time + (time >= 1 && time < 2 ? time + 1 : 0), 1e-3) << time;
    }
}

// A take in the studio may begin in the middle of a show, and go on longer.
TEST(ShowMusic, BeginsAnewWithItsShow) {
    // The show lasts 2 seconds, the take begins at its second 1 and goes on for 5. At 0 the show
    // stands at 1, half a second into the sound, which gives 1 + 0.5 = 1.5. The sound would last
    // until 2.5 but ends with the round: at 1.2 the next round is at 0.2, before the sound begins,
    // and there is silence.
    MusicMix mix(MusicMix::Rounds(
        {{.sound = Clock(24000, 4), .from = 0.5, .start = 1, .seconds = 2}}, 2, 1, 5));
    for (auto [second, heard] : {std::pair{0.0, 1.5f},
                                 {0.9, 2.4f},
                                 {1.2, 0.0f},
                                 {1.5, 1.0f},
                                 {2.9, 2.4f},
                                 {3.2, 0.0f},
                                 {4.9, 2.4f}}) {
        mix.Seek(std::lround(second * MusicMix::Rate));
        float frame[MusicMix::Channels];
        mix.Read(frame, 1);
        EXPECT_NEAR(frame[0], heard, 1e-3) << second;
    }
}
