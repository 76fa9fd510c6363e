/*
 * Drives the microphone with a made-up device whose samples are consecutive numbers, so that each
 * value tells when it was taken. Run lets time pass, the device hands over what is due by then,
 * and the samples go both into the clip and to the listeners. The test is one long story about a
 * single shared microphone: later checks build on what the earlier steps left.
 */
#include "engine/sound/Microphone.h"
#include "engine/sound/SoundSource.h"
#include "tests/World.h"

using engine::Microphone;
using engine::MicrophoneDevice;

namespace {

// Hears a number that counts up, at 1,000 samples a second of the frames' time.
class Counting : public MicrophoneDevice {
public:
    void Read(std::vector<float>& samples) override {
        // The half sample keeps the clock's rounding from adding or dropping one: at 0.2 seconds
        // the bound is 199.5, so the numbers 0 to 199 are given, 200 in all.
        for (; double(count_) < Clock::SinceStart() * 1000 - 0.5; ++count_)
            samples.push_back(float(count_) / 10000);
    }

private:
    int count_ = 0;
};

} // namespace

using MicrophoneTest = World;

TEST_F(MicrophoneTest, WritesIntoItsClipOverAndOver) {
    Microphone::Use([](int) { return std::make_unique<Counting>(); });
    std::vector<float> heard;
    Microphone::Heard().Add({[&](const std::vector<float>& samples) {
        heard.insert(heard.end(), samples.begin(), samples.end());
    }});
    auto clip = Microphone::Start(0.5f, 1000);
    ASSERT_TRUE(clip);
    EXPECT_EQ(Microphone::Position(), 0);
    Run(0.2);
    EXPECT_EQ(Microphone::Position(), 200);
    EXPECT_FLOAT_EQ((*clip)->Samples()[150], 0.015f);
    EXPECT_EQ((*clip)->Samples()[300], 0);
    Run(0.4);
    // 600 samples went into a clip of 500, so the last 100 lie over the oldest: place 50 now holds
    // number 550, which is 0.055.
    EXPECT_EQ(Microphone::Position(), 100);
    EXPECT_FLOAT_EQ((*clip)->Samples()[50], 0.055f);
    EXPECT_EQ(heard.size(), 600u);

    // It can be heard, or recorded muted, while it goes on.
    auto source = Create<Node>("voice")->Add<engine::SoundSource>();
    source->SetClip(*clip);
    source->loops = true;
    source->SetTime(0.05f);
    source->Play();
    Run(0.1);
    EXPECT_NEAR(source->Time(), 0.15f, 1e-3f);
    Microphone::Stop();
    Run(0.1);
    EXPECT_EQ(heard.size(), 700u);

    // One listener may need the microphone longer than another.
    int pieces = 0;
    const Callback<std::vector<float>> listen{[&](const std::vector<float>&) { ++pieces; }};
    ASSERT_TRUE(Microphone::Start(1));
    ASSERT_TRUE(Microphone::Listen(listen));
    // Stop ends the recording but not the listener, so pieces go on coming until StopListening
    // gets the same callback.
    Microphone::Stop();
    Run(0.1);
    EXPECT_EQ(pieces, 5);
    EXPECT_FALSE(Microphone::Start(1, 1000)) << "that would change the other's rate";
    Microphone::StopListening(listen);
    EXPECT_FALSE(Microphone::IsOn());

    Microphone::Use([](int) { return engine::Failure("there is no microphone"); });
    EXPECT_FALSE(Microphone::Start(1));
    EXPECT_FALSE(Microphone::IsOn());
}
