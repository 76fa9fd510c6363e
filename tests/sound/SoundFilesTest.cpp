/*
 * Writes a known stereo tone with libsndfile, decodes it again and compares samples with the
 * formula that made them. The formula thus serves as both input and expected result, for the
 * decoded clip as well as for what a playing source hands out. Damaged files are cut or altered
 * copies of the same tone. The last test plays the tone through a real device that writes to a
 * file, and decodes that file in turn.
 */
#include "engine/files/Files.h"
#include "engine/sound/SoundDevice.h"
#include "engine/sound/SoundWorld.h"
#include "tests/Await.h"
#include "tests/TemporaryFolder.h"
#include "tests/World.h"

#include <sndfile.h>

using engine::Files;
using engine::SoundClip;

struct SoundFilesTest : World {
    TemporaryFolder folder;

    // Left a low tone, right a high one.
    static float Sample(int frame, int channel) {
        // Both pitches make whole waves in a second, so starting again after 44,100 frames leaves
        // no jump, and the sine's argument stays small enough for a float however long the file
        // is.
        return 0.4f *
               std::sin(float(frame % 44100) * 2 * engine::Pi * (channel ? 900 : 300) / 44100);
    }
    // Gives back the bytes of the written file. The path is the same at each call, so a later file
    // replaces the earlier one.
    std::string Write(int format, int seconds) const {
        SF_INFO info{};
        info.channels = 2;
        info.samplerate = 44100;
        info.format = format;
        std::string path = folder / "sound";
        SNDFILE* file = sf_open(path.c_str(), SFM_WRITE, &info);
        // Made once and written again for each further second. The two channels alternate: value 5
        // is the right one of frame 2.
        static const std::vector<float> second = [] {
            std::vector<float> samples;
            for (int i = 0; i < 2 * 44100; ++i)
                samples.push_back(Sample(i / 2, i % 2));
            return samples;
        }();
        // The length here counts frames, not values: 44,100 frames are all 88,200 floats.
        for (int i = 0; i < seconds; ++i)
            sf_writef_float(file, second.data(), 44100);
        sf_close(file);
        return *Files::Read(path);
    }
};

TEST_F(SoundFilesTest, AreReadInEachFormatShortAndLong) {
    struct Case {
        int format;
        float room; // how much the format may lose
    };
    for (Case one : {Case{SF_FORMAT_WAV | SF_FORMAT_PCM_16, 0.001f},
                     {SF_FORMAT_OGG | SF_FORMAT_VORBIS, 0.06f},
                     {SF_FORMAT_MPEG | SF_FORMAT_MPEG_LAYER_III, 0.06f}})
        for (int seconds : {2, 12}) {
            auto clip = SoundClip::Decode("song", Write(one.format, seconds));
            ASSERT_TRUE(clip) << clip.error();
            EXPECT_NEAR((*clip)->Length(), seconds, 0.06f);
            EXPECT_EQ((*clip)->Channels(), 2);
            std::vector<float> samples = (*clip)->Samples();
            // Values 60000 and 60001 are the left and the right one of frame 30000.
            for (int channel : {0, 1})
                EXPECT_NEAR(samples[std::size_t(60000 + channel)], Sample(30000, channel),
                            one.room);

            // Heard while it plays, from a place near its end.
            auto source = Create<Node>("source")->Add<engine::SoundSource>();
            source->SetClip(*clip);
            source->SetTime(float(seconds) - 0.5f);
            std::vector<float> heard;
            source->playing.Add({[&](const engine::SoundPiece& piece) {
                heard.insert(heard.end(), piece.samples.begin(), piece.samples.end());
            }});
            source->Play();
            Run(0.2);
            // The mix has 48,000 frames a second, so this is the right channel 0.1 seconds after
            // the start. For a clip of 2 seconds that is 1.6 seconds into it, frame 70,560 of its
            // own 44,100 a second.
            EXPECT_NEAR(heard[2 * 4800 + 1], Sample((seconds - 1) * 44100 + 22050 + 4410, 1),
                        one.room);
            // With the 0.2 seconds before, this is more than the half second that was left.
            Run(0.5);
            EXPECT_FALSE(source->IsPlaying());
            DestroyNow(&source->ThisNode());
        }
}

TEST_F(SoundFilesTest, BrokenOnesAreRefusedOrPlayedAsFarAsTheyGo) {
    EXPECT_FALSE(SoundClip::Decode("nothing", ""));
    EXPECT_FALSE(SoundClip::Decode("noise", std::string(5000, 'x')));
    std::string wave = Write(SF_FORMAT_WAV | SF_FORMAT_PCM_16, 2);
    auto half = SoundClip::Decode("half", wave.substr(0, wave.size() / 2));
    ASSERT_TRUE(half);
    EXPECT_NEAR((*half)->Length(), 1, 0.01f);
    for (std::size_t i = 0; i < 60; ++i) { // whatever the numbers at its start say
        std::string damaged = wave;
        damaged[i] = '\xFF';
        if (auto clip = SoundClip::Decode("damaged", damaged)) {
            // The whole clip has 2 * 2 * 44,100 = 176,400 values. A damaged length may lead to a
            // refusal or a shorter clip, but not to one far beyond the data.
            EXPECT_LE((*clip)->Samples().size(), 200'000u);
        }
    }
}

// In a process of its own: the library looks at its settings once, and another test may have used it before.
TEST_F(SoundFilesTest, ADeviceGetsWhatIsMixed) {
    auto hear = [this] {
        GTEST_FLAG_SET(throw_on_failure, true); // otherwise nobody hears why
        // The library's own device that writes a file.
        std::string file = folder / "heard.wav", settings = folder / "settings";
        ASSERT_TRUE(Files::Write(settings, "drivers = wave\n[wave]\nfile = " + file + "\n"));
        // OpenAL Soft takes the path of its settings from this variable, so it has to be set
        // before the device is opened.
        setenv("ALSOFT_CONF", settings.c_str(), 1);
        auto clip = SoundClip::Decode("song", Write(SF_FORMAT_WAV | SF_FORMAT_PCM_16, 2));
        auto source = Create<Node>("source")->Add<engine::SoundSource>();
        source->SetClip(*clip);
        auto opened = engine::SoundDevice::Open();
        ASSERT_TRUE(opened) << opened.error();
        source->Play();
        Await([&] { return source->Time() > 0.3f; });
        engine::SoundDevice::SetResting(true);
        const auto wait = [](double seconds) {
            Await([end = Clock::SinceStart() + seconds] { return Clock::SinceStart() > end; });
        };
        // No time equals -1, so the loop waits at least once. It ends when two readings 0.1
        // seconds apart are the same.
        float rests = -1; // once the device's thread has noticed
        while (rests != source->Time()) {
            rests = source->Time();
            wait(0.1);
        }
        wait(0.2);
        ASSERT_EQ(source->Time(), rests);
        engine::SoundDevice::SetResting(false);
        Await([&] { return source->Time() > rests; });
        // The device is closed before its file is read, so that nothing is still being written to
        // it.
        engine::SoundDevice::Close();

        auto heard = SoundClip::Decode("heard", *Files::Read(file));
        ASSERT_TRUE(heard) << heard.error();
        std::vector<float> samples = (*heard)->Samples();
        // Where the tone begins in the file depends on real time, so just its peak is compared
        // with the 0.4 of Sample.
        float most = *std::max_element(samples.begin(), samples.end());
        EXPECT_NEAR(most, 0.4f, 0.05f);
    };
    // In this style the child starts the test program anew instead of going on from a fork, so the
    // sound library hasn't been used in it.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    // _Exit runs no destructors, so the temporary folder is removed by hand first. It also reports
    // success whatever was noted before, which is why a failed check in `hear` has to throw.
    EXPECT_EXIT((hear(), std::filesystem::remove_all(folder / ""), std::_Exit(0)),
                testing::ExitedWithCode(0), "");
}
