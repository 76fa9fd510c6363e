/*
 * Plays sources in a world whose time the test moves on by Run, and looks at the samples of the
 * final mix. The fixture listens to the sound world from its construction and splits the
 * interleaved mix into one list for each ear, at 48,000 samples a second. A sample's place in
 * these lists is therefore its time since the start or the last clear(). The clips are sine tones
 * made by Wave, which the checks use again to work out what should be heard at a given moment.
 */
#include "engine/sound/SoundListener.h"
#include "engine/sound/SoundWorld.h"
#include "tests/World.h"

using engine::SoundClip;
using engine::SoundPiece;
using engine::SoundSource;

struct SoundSourceTest : World {
    SoundSourceTest() {
        engine::SoundWorld::Get().heard.Add({[this](const SoundPiece& piece) {
            for (std::size_t i = 0; i < piece.samples.size(); i += 2) {
                left.push_back(piece.samples[i]);
                right.push_back(piece.samples[i + 1]);
            }
        }});
    }
    // A mono clip whose length is rounded to whole samples. A rate other than 48,000 makes the
    // mixer convert it.
    static Ref<SoundClip> Tone(float seconds, int rate = 48000) {
        std::vector<float> samples;
        for (int i = 0; i < std::lround(seconds * float(rate)); ++i)
            samples.push_back(Wave(float(i) / float(rate)));
        return Create<SoundClip>("tone", std::move(samples), 1, rate);
    }
    static float Wave(float time) { return 0.5f * std::sin(2 * engine::Pi * 400 * time); }

    static Ref<SoundSource> Source(const Ref<SoundClip>& clip) {
        auto source = Create<Node>("source")->Add<SoundSource>();
        source->SetClip(clip);
        return source;
    }
    // Whether from that moment on the tone was heard, beginning at `time`.
    testing::AssertionResult HeardTone(float from, float seconds, float time, float pitch = 1) {
        std::size_t start = std::size_t(std::lround(from * 48000));
        for (int i = 0; i < std::lround(seconds * 48000); ++i) {
            float should = Wave(time + pitch * float(i) / 48000);
            if (start + std::size_t(i) >= left.size() ||
                std::abs(left[start + std::size_t(i)] - should) > 0.002f)
                return testing::AssertionFailure() << "not at " << from + float(i) / 48000;
        }
        return testing::AssertionSuccess();
    }
    // The peak from that second to the end of the list, or 0 if nothing is there.
    float Loudest(const std::vector<float>& ear, float from) const {
        float most = 0;
        for (std::size_t i = std::size_t(from * 48000); i < ear.size(); ++i)
            most = std::max(most, std::abs(ear[i]));
        return most;
    }
    std::vector<float> left, right; // all that was heard
};

TEST_F(SoundSourceTest, PlaysOnWithTheFramesUntilItsEnd) {
    auto source = Source(Tone(1, 44100));
    int ends = 0;
    source->finished.Add({[&] { ++ends; }});
    // The argument delays the start: of the 0.5 seconds that run, 0.4 are played. Sample 4700 is
    // at 0.098 seconds and so still silent.
    source->Play(0.1f);
    Run(0.5);
    EXPECT_TRUE(source->IsPlaying());
    EXPECT_NEAR(source->Time(), 0.4f, 1e-4f);
    EXPECT_LT(Loudest(left, 0), 0.51f);
    EXPECT_EQ(left[4700], 0);
    EXPECT_TRUE(HeardTone(0.1f, 0.4f, 0));

    source->Pause();
    Run(0.1);
    EXPECT_FALSE(source->IsPlaying());
    source->Play();
    Run(0.1);
    // The pause took the mix from 0.5 to 0.6 seconds, which are samples 24,000 to 28,800. Then the
    // clip goes on from 0.4, where it stopped.
    EXPECT_EQ(Loudest({left.begin() + 24000, left.begin() + 28800}, 0), 0);
    EXPECT_TRUE(HeardTone(0.6f, 0.1f, 0.4f));

    // A tenth of a second is left from here, so the clip ends within the run, tells so once and
    // goes back to 0.
    source->SetTime(0.9f);
    Run(0.2);
    EXPECT_FALSE(source->IsPlaying());
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(source->Time(), 0);

    // Set before it plays, it begins there; faster, it is higher.
    left.clear();
    source->SetTime(0.5f);
    source->pitch = 1.5f;
    source->Play();
    Run(0.2);
    // The comparison starts 0.001 seconds late, when the clip is at 0.5 + 0.001 * 1.5 = 0.5015.
    // After 0.2 seconds it is at 0.5 + 0.2 * 1.5 = 0.8.
    EXPECT_TRUE(HeardTone(0.001f, 0.19f, 0.5015f, 1.5f));
    EXPECT_NEAR(source->Time(), 0.8f, 1e-3f);
    source->Stop();
    EXPECT_EQ(source->Time(), 0);
    // Stop goes back to the beginning like an end does, but isn't told as one.
    EXPECT_EQ(ends, 1);

    // A loop has no seam: the clip holds whole waves.
    left.clear();
    source->SetClip(Tone(0.05f));
    source->pitch = 1;
    source->loops = true;
    source->Play();
    Run(0.52);
    // The clip lasts 0.05 seconds, 20 waves, and is compared with one unbroken sine across its
    // repeats. After 0.52 seconds it has gone round ten times and stands at 0.02.
    EXPECT_TRUE(HeardTone(0, 0.5f, 0));
    EXPECT_NEAR(source->Time(), 0.02f, 1e-3f);
    source->ThisNode().SetActive(false);
    left.clear();
    Run(0.1);
    EXPECT_EQ(Loudest(left, 0), 0);
}

// A clip given by SetOwnClip ends when another takes its place or when the source goes; one given
// by SetClip outlives both. A Ref turns false once its object has ended, so the variables here can
// watch the clips without keeping them.
TEST_F(SoundSourceTest, EndsTheClipsThatWereMadeForIt) {
    auto first = Tone(1), second = Tone(1), third = Tone(1), shared = Tone(1);
    auto source = Source(shared);
    auto play = [&] {
        source->Play();
        Run(0.1);
    };
    source->SetOwnClip(first);
    play();
    source->SetOwnClip(second);
    play();
    EXPECT_FALSE(first);
    EXPECT_TRUE(second);
    source->SetClip(shared);
    play();
    EXPECT_FALSE(second);
    source->SetOwnClip(third);
    Destroy(&source->ThisNode());
    Run(0.1);
    EXPECT_FALSE(third);
    EXPECT_TRUE(shared);
}

TEST_F(SoundSourceTest, ComesFromWhereItStands) {
    auto ears = Create<Node>("camera");
    ears->SetPosition({0, 0, 10});
    ears->SetAngles({0, 180, 0}); // its right is the world's left
    ears->Add<engine::SoundListener>();
    auto source = Source(Tone(1));
    source->loops = true;
    source->nearest = 2;
    source->farthest = 10;
    source->rolloff = engine::Rolloff::Linear;
    source->Play();

    struct Case {
        float space, spread;
        Vector3 way; // from the listener
        float left, right;
    };
    // Linear rolloff gives (10 - distance) / (10 - 2): at 6 that is a half, so the peak of 0.5
    // becomes 0.25, and at 11 nothing is left. `space` blends between the flat sound and the
    // placed one: 0.5 at distance 6 gives 0.75 of the peak, 0.375. A spread of 360 makes both ears
    // equal.
    for (const Case& one : std::vector<Case>{{0, 0, {50, 0, 0}, 0.5f, 0.5f},
                                             {1, 0, {0, 0, -1}, 0.5f, 0.5f},
                                             {1, 0, {0, 0, 6}, 0.25f, 0.25f},
                                             {1, 0, {0, 11, 0}, 0, 0},
                                             {1, 0, {-6, 0, 0}, 0.075f, 0.25f},
                                             {1, 360, {-6, 0, 0}, 0.25f, 0.25f},
                                             {0.5f, 360, {6, 0, 0}, 0.375f, 0.375f}}) {
        source->space = one.space;
        source->spread = one.spread;
        source->ThisNode().SetPosition(ears->Position() + one.way);
        // The first run lets the new place take effect and is thrown away. The second holds 8
        // whole waves, enough to reach the peak.
        Run(0.02);
        left.clear();
        right.clear();
        Run(0.02);
        EXPECT_NEAR(Loudest(left, 0), one.left, 0.002f) << one.way.x << ", " << one.way.z;
        EXPECT_NEAR(Loudest(right, 0), one.right, 0.002f) << one.way.x << ", " << one.way.z;
    }
}

TEST_F(SoundSourceTest, WaitsWhileThePhoneSleeps) {
    auto source = Source(Tone(30));
    source->Play();
    Run(0.1);
    // One frame that claims eight hours. The clip of 30 seconds may not be carried to its end by
    // it.
    engine::RunFrame(8 * 3600);
    EXPECT_TRUE(source->IsPlaying());
    EXPECT_LT(source->Time(), 15);
}

TEST_F(SoundSourceTest, IsRecordedWhileItPlays) {
    auto music = Source(Tone(1)), other = Source(Tone(1));
    music->volume = 0.5f;
    music->isMuted = true;
    std::vector<float> record;
    engine::Callback<SoundPiece> recorder{[&](const SoundPiece& piece) {
        record.insert(record.end(), piece.samples.begin(), piece.samples.end());
    }};
    music->playing.Add(recorder);
    music->Play();
    Run(0.5);
    EXPECT_EQ(Loudest(left, 0), 0);
    // Half a second in stereo is 0.5 * 48,000 * 2 values. They come although the source is muted,
    // with its volume already applied: frame 1030 has half of the wave's height.
    ASSERT_EQ(record.size(), 48000u);
    EXPECT_NEAR(record[2 * 1030], Wave(1030.0f / 48000) / 2, 0.001f);
    EXPECT_EQ(record[2 * 1030], record[2 * 1030 + 1]);
    music->playing.Remove(recorder);
    // The music still plays as well, so an unchanged size shows both that the recorder is gone and
    // that another source doesn't reach it.
    other->Play();
    Run(0.1);
    EXPECT_EQ(record.size(), 48000u);
}
