// What happens to a voice on its way: changed, cleaned, recorded, and measured while it sings.
#include "engine/files/Files.h"
#include "engine/sound/SoundWorld.h"
#include "engine/voice/EchoCanceller.h"
#include "engine/voice/MusicPlayer.h"
#include "engine/voice/PitchFinder.h"
#include "engine/voice/SongScore.h"
#include "engine/voice/SoundEffects.h"
#include "engine/voice/Spectrum.h"
#include "engine/voice/VoiceChanger.h"
#include "engine/voice/VoiceRecording.h"
#include "tests/Await.h"
#include "tests/OwnData.h"
#include "tests/World.h"
#include "tests/voice/Tones.h"

#include <random>

using engine::VoiceFrame;

// Sends made-up tones through the parts that handle a voice and measures what comes out. Tone cuts
// one unbroken wave into frames of 960 samples, 20 ms at 48000 a second, so 2 seconds make 100
// frames. The changer, the echo canceller, the spectrum and the score are fed directly, with no
// clock. The player and the effects need a running world: Run moves it on, and the fixture gathers
// what the sound world plays. Results are judged by pitch, by the strength of a tone or by the
// order of events, with some room for error.
static std::vector<VoiceFrame> Tone(double frequency, double seconds) {
    std::vector<VoiceFrame> frames(std::size_t(seconds * 50), VoiceFrame(960));
    for (std::size_t i = 0; i < frames.size() * 960; ++i)
        frames[i / 960][i % 960] = tones::Wave(double(i) / 48000, frequency);
    return frames;
}
// Lays the frames end to end, since a clip takes its samples in one piece.
static std::vector<float> Join(const std::vector<VoiceFrame>& frames, std::size_t from = 0) {
    std::vector<float> all;
    for (std::size_t i = from; i < frames.size(); ++i)
        all.insert(all.end(), frames[i].begin(), frames[i].end());
    return all;
}

TEST(VoiceChangerTest, MovesAVoiceAndLeavesAPlainOneAlone) {
    struct {
        float pitch;
        double heard;
    } cases[] = {{0, 440}, {12, 880}, {-12, 220}, {7, 659.26}};
    // Each case gets its own changer and finder, so nothing of the last pitch is left in them.
    for (const auto& [pitch, expected] : cases) {
        engine::VoiceChanger changer;
        changer.Set({.pitch = pitch});
        auto frames = Tone(440, 2);
        for (VoiceFrame& frame : frames)
            changer.Change(frame);
        engine::PitchFinder finder;
        for (const VoiceFrame& frame : frames)
            finder.Add(frame);
        // In notes, 880 Hz is 69 + 12 * log2(2) = 81, and 659.26 Hz is 76, seven above the 440
        // that went in. The error allowed is 0.6 of a half tone.
        EXPECT_NEAR(finder.Note(), 69 + 12 * std::log2(expected / 440), 0.6) << pitch;
    }
    engine::VoiceChanger plain;
    auto frames = Tone(440, 0.1), same = frames;
    for (VoiceFrame& frame : frames)
        plain.Change(frame);
    // Compared sample for sample: a changer with nothing set may neither delay nor round.
    EXPECT_EQ(frames, same);
}

TEST(VoiceChangerTest, ARoomAnswersAndGrowsSilent) {
    for (float size : {0.f, 100.f}) {
        engine::VoiceChanger changer;
        changer.Set({.reverberance = 80, .roomSize = size});
        std::vector<double> loudness;
        // 1000 frames are 20 seconds, of which only the first 25, half a second, have a tone. The
        // silent frames still go through Change, because the echo comes out in them.
        for (int i = 0; i < 1000; ++i) {
            VoiceFrame frame(960);
            if (i < 25)
                frame = Tone(440, 0.02)[0];
            changer.Change(frame);
            double most = 0;
            for (float sample : frame)
                most = std::max(most, double(std::abs(sample)));
            loudness.push_back(most);
        }
        EXPECT_LT(*std::max_element(loudness.begin(), loudness.end()), 1) << "it howls";
        // Frame 30 begins 100 ms after the tone has ended, so what is heard there comes from the
        // room alone.
        EXPECT_GT(loudness[30], 0.01) << "no echo";
        EXPECT_LT(loudness.back(), 1e-3) << "it never ends";
    }
}

TEST(EchoCancellerTest, TakesOutTheLoudspeakersAndKeepsTheVoice) {
    engine::EchoCanceller canceller;
    canceller.SetStrength(40);
    // A fixed seed, so that each run hears the same noise.
    std::mt19937 random(1);
    std::normal_distribution<float> noise(0, 0.1f);
    std::deque<float> room(4000); // the echo comes 83 ms later
    double before = 0, after = 0, voice = 0;
    // The first 300 frames, 6 seconds, are for learning and aren't measured. Frames 300 to 449
    // compare the echo before and after, and from 450 the voice talks while the loudspeakers are
    // silent.
    for (int i = 0; i < 500; ++i) {
        std::vector<float> played(2 * 960);
        VoiceFrame heard(960);
        bool talks = i >= 450;
        auto tone = Tone(440, 0.02)[0];
        for (std::size_t k = 0; k < 960; ++k) {
            played[2 * k] = played[2 * k + 1] = talks ? 0 : noise(random);
            // The order makes the delay exact: with the new sample pushed first, the front is the
            // one from 4000 samples ago, and popping it keeps the length at 4000.
            room.push_back(played[2 * k]);
            heard[k] = 0.5f * room.front() + (talks ? tone[k] : 0);
            room.pop_front();
        }
        VoiceFrame clean = heard;
        // The canceller is given what the loudspeakers play before it cleans the frame heard with
        // it.
        canceller.Play(played);
        canceller.Clean(clean);
        for (std::size_t k = 0; k < 960 && i >= 300; ++k)
            if (!talks) {
                before += heard[k] * heard[k];
                after += clean[k] * clean[k];
            }
        // The last noise echoes for 4000 samples, a little over 4 frames after 450, so by 470 only
        // the voice is left. Each frame overwrites the value, and the last one counts.
        if (i >= 470)
            voice = tones::Strength(clean, 440);
    }
    EXPECT_LT(after, before / 100); // 20 decibels
    // The voice went in at 0.3, so at least two thirds of it must be left.
    EXPECT_GT(voice, 0.2);
}

TEST(SpectrumTest, ShowsATonesBand) {
    auto loudness = engine::Spectrum(Tone(6000, 0.02)[0]);
    ASSERT_EQ(loudness.size(), 64u);
    // 64 equal bands up to 24000 Hz are 375 Hz wide each, and 6000 / 375 = 16.
    EXPECT_EQ(std::max_element(loudness.begin(), loudness.end()) - loudness.begin(), 16);
    EXPECT_NEAR(loudness[16], 0.3, 0.05);
    EXPECT_LT(loudness[20], 0.01);
}

TEST(SongScoreTest, CountsWhatIsSungInTime) {
    // Two lines of two notes each.
    std::vector<engine::SongNote> notes = {
        {1000, 500, 60}, {1500, 500, 64}, {3000, 500, 67}, {3500, 500, 60}};
    struct {
        const char* who;
        std::function<float(long)> sings;
        int first, average;
    } singers[] = {
        {"perfect", [](long t) { return t < 1500   ? 60
                                        : t < 2000 ? 64
                                        : t < 3500 ? 67
                                                   : 60; }, 100,
         100},
        {"late, an octave lower",
         [](long t) { return t < 1600   ? 48
                             : t < 2100 ? 52
                             : t < 3600 ? 55
                                        : 48; }, 100, 100},
        {"half a tone off",
         [](long t) { return t < 1500   ? 61
                             : t < 2000 ? 65
                             : t < 3500 ? 68
                                        : 61; }, 75, 75},
        {"only the first line", [](long t) { return t < 1500   ? 60
                                                    : t < 2000 ? 64
                                                               : 0; }, 100, 50},
        {"silent", [](long) { return 0; }, 0, 0},
    };
    for (const auto& [who, sings, first, average] : singers) {
        engine::SongScore score(notes);
        // Goes on past 2000, where the first line ends, so that Previous() has that line to tell
        // of.
        for (long t = 0; t <= 2500; t += 50)
            score.Sing(t, sings(t));
        EXPECT_NEAR(score.Previous(), first, 3) << who;
        for (long t = 2550; t <= 4500; t += 50)
            score.Sing(t, sings(t));
        // Whoever sings only the first line gets 100 and 0: 50 on average and 100 in total.
        EXPECT_NEAR(score.Average(), average, 3) << who;
        EXPECT_NEAR(score.Total(), 2 * average, 5) << who;
    }
}

namespace {

class MusicPlayerTest : public OwnData, public World {
protected:
    MusicPlayerTest() {
        // Pieces hold left and right in turn, so every second sample gives one side, which Tones
        // can measure as 48000 a second.
        engine::SoundWorld::Get().heard.Add({[this](const engine::SoundPiece& piece) {
            for (std::size_t i = 0; i < piece.samples.size(); i += 2)
                heard.push_back(piece.samples[i]);
        }});
        player->ended.Add({[this] { ++ends; }});
    }
    // Forgets what was heard before, so the answer covers just these seconds.
    std::vector<float> Hear(double seconds) {
        heard.clear();
        Run(seconds);
        return heard;
    }
    static Ref<engine::SoundClip> Clip(double frequency, double seconds) {
        return Create<engine::SoundClip>("tone", Join(Tone(frequency, seconds)), 1, 48000);
    }
    // Made before the constructor's body, which already listens to its end.
    Ref<engine::MusicPlayer> player = Create<engine::MusicPlayer>();
    std::vector<float> heard;
    int ends = 0;
};

} // namespace

TEST_F(MusicPlayerTest, ASongHasTwoTracksAndTellsWhereItIs) {
    std::vector<long> places;
    player->progressed.Add({[&](long place) { places.push_back(place); }});
    player->Set({Clip(440, 3), Clip(1000, 3)});
    player->Play();
    EXPECT_GT(tones::Share(Hear(0.5), 440), 0.95);
    player->SetTrack(1);
    // Leaves the moment of the change out of what is measured next.
    Run(0.1);
    auto second = Hear(0.5);
    EXPECT_GT(tones::Share(second, 1000), 0.95);
    EXPECT_LT(tones::Strength(second, 440), 0.01);
    // 0.5 + 0.1 + 0.5 seconds have been played, so the change of track must not have moved the
    // place.
    EXPECT_NEAR(double(places.back()), 1100, 40);
    player->Pause();
    Run(1);
    EXPECT_EQ(ends, 0);
    // 500 ms of the 3000 are left: after 0.4 seconds the song still plays, after 0.7 it has ended,
    // once.
    player->SetPosition(2500);
    player->Play();
    Run(0.4);
    EXPECT_EQ(ends, 0);
    Run(0.3);
    EXPECT_EQ(ends, 1);

    // From second 1 to 1.5, so it too ends between 0.4 and 0.7 seconds.
    player->Set({Clip(440, 3)}, 1, 1.5); // only a part of it
    player->Play();
    Run(0.4);
    EXPECT_EQ(ends, 1);
    Run(0.3);
    EXPECT_EQ(ends, 2);
}

TEST_F(MusicPlayerTest, SpeedLeavesTheNotesAlone) {
    player->Set({Clip(440, 4)});
    player->SetSpeed(1.5f);
    player->Play();
    Run(0.5);
    // Half a second at speed 1.5 is 750 ms of the song.
    EXPECT_NEAR(double(player->Position()), 750, 60);
    engine::PitchFinder finder;
    auto samples = Hear(0.5);
    for (std::size_t i = 0; i + 960 <= samples.size(); i += 960)
        finder.Add({samples.begin() + long(i), samples.begin() + long(i + 960)});
    // Merely playing the samples faster would turn 440 Hz into 660, which is note 76.
    EXPECT_NEAR(finder.Note(), 69, 0.4);
}

TEST_F(MusicPlayerTest, PlaysWhatWasRecorded) {
    engine::VoiceRecording recording;
    for (const VoiceFrame& frame : Tone(440, 2))
        recording.Add(frame);
    std::string path = data.Path() + "/voice.aac";
    ASSERT_TRUE(engine::Files::Write(path, recording.Finish()));
    std::string outcome;
    auto load = [&](const std::string& file) {
        // Without this the wait would end at once on the answer to the load before.
        outcome.clear();
        player->Load(file,
                     {[&](const Result<void>& loaded) { outcome = loaded ? "there" : "none"; }});
        Await([&] { return !outcome.empty(); });
        return outcome;
    };
    EXPECT_EQ(load(path), "there");
    EXPECT_NEAR(double(player->Length()), 2000, 60);
    player->Play();
    Run(0.2);
    EXPECT_GT(tones::Share(Hear(1), 440), 0.95);
    EXPECT_EQ(load(data.Path() + "/nothing.aac"), "none");
    // The same path that loaded before, so neither its name nor the earlier success may decide.
    ASSERT_TRUE(engine::Files::Write(path, "this is no sound"));
    EXPECT_EQ(load(path), "none");
}

TEST_F(MusicPlayerTest, AVoiceLeavesOutDaysOfSleep) {
    auto voice = Create<engine::OwnVoice>();
    int frames = 0;
    voice->mixed.Add({[&](const VoiceFrame&) { ++frames; }});
    Run(0.2);
    EXPECT_NEAR(frames, 10, 1);
    engine::RunFrame(1e6); // a pause that would be 200 GB of silence
    // A million seconds would be 50 million frames; about one is to come.
    EXPECT_NEAR(frames, 11, 1);
}

TEST_F(MusicPlayerTest, EffectsPlayAsOftenAsTheyShould) {
    std::vector<float> samples = Join(Tone(440, 0.2));
    engine::VoiceRecording recording;
    for (const VoiceFrame& frame : Tone(440, 0.2))
        recording.Add(frame);
    std::string path = data.Path() + "/clap.aac", news;
    ASSERT_TRUE(engine::Files::Write(path, recording.Finish()));
    auto effects = Create<engine::SoundEffects>(Create<engine::OwnVoice>());
    effects->changed.Add({[&](int id, engine::SoundEffects::Change change) {
        bool hasStarted = change == engine::SoundEffects::Change::Started;
        news += ToText(id) + (hasStarted ? " starts, " : " ends, ");
    }});
    auto told = Callback<bool>([&](bool plays) { news += plays ? "yes, " : "no, "; });
    // Three times 0.2 seconds is 0.6: still playing after 0.4, over after 1.0, with one end told
    // for all three.
    effects->Start(7, path, {.count = 3}, told);
    Await([&] { return !news.empty(); });
    Run(0.4);
    EXPECT_EQ(news, "yes, 7 starts, ");
    Run(0.6);
    EXPECT_EQ(news, "yes, 7 starts, 7 ends, ");
    news.clear();
    effects->Start(8, data.Path() + "/nothing", {}, told);
    Await([&] { return !news.empty(); });
    EXPECT_EQ(news, "no, ");
    // The effect never started, so there is nothing to stop.
    EXPECT_FALSE(effects->Stop(8));

    news.clear(); // while the file is still being read
    effects->Start(9, path, {}, told);
    effects->Start(9, path, {}, told);
    // Read without a wait: the second start turns the first one away at once. Stopping then
    // answers the second in the same way, and neither tells of a start or an end.
    EXPECT_EQ(news, "no, ") << "the second one counts";
    effects->Stop(9);
    EXPECT_EQ(news, "no, no, ");
    effects->Load(10, path, told);
    // Stop doesn't call off a Load: the file is still reported as there, and nothing begins to
    // play.
    effects->Stop(10);
    Await([&] { return news.contains("yes"); });
    Run(0.5);
    EXPECT_EQ(news, "no, no, yes, ");
}
