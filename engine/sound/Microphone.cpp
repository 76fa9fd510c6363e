#include "engine/sound/Microphone.h"

#include "engine/base/PerWorld.h"
#include "engine/scene/Frame.h"
#include "engine/sound/Mixer.h"

#include <AL/al.h>
#include <AL/alc.h>

namespace engine {

namespace {

class SystemMicrophone : public MicrophoneDevice {
public:
    static Result<std::unique_ptr<MicrophoneDevice>> Open(int rate) {
        ALCdevice* device =
            alcCaptureOpenDevice(nullptr, ALCuint(rate), AL_FORMAT_MONO16, rate); // keeps a second
        if (!device)
            return Failure("there is no microphone");
        alcCaptureStart(device);
        return std::make_unique<SystemMicrophone>(device);
    }
    explicit SystemMicrophone(ALCdevice* device) : device_(device) {}
    ~SystemMicrophone() override { alcCaptureCloseDevice(device_); }

    void Read(std::vector<float>& samples) override {
        ALCint count = 0;
        alcGetIntegerv(device_, ALC_CAPTURE_SAMPLES, 1, &count);
        std::vector<std::int16_t> heard(std::size_t(std::max(count, 0)));
        alcCaptureSamples(device_, heard.data(), ALCsizei(heard.size()));
        for (std::int16_t sample : heard)
            samples.push_back(float(sample) / 32768);
    }

private:
    ALCdevice* device_;
};

struct State {
    Microphone::Opener open = &SystemMicrophone::Open;
    std::unique_ptr<MicrophoneDevice> device;
    std::shared_ptr<SoundData> clip;
    long position = 0;
    Listeners<std::vector<float>> heard;

    State() {
        OnStage(Stage::Input, {[this] { Listen(); }});
    }
    void Listen() {
        if (!device)
            return;
        std::vector<float> samples;
        device->Read(samples);
        if (samples.empty())
            return;
        {
            auto lock = Mixer::Get().Lock(); // a source may play the clip meanwhile
            for (float sample : samples) {
                clip->samples[std::size_t(position)] = sample;
                position = (position + 1) % clip->frames;
            }
        }
        heard(samples);
    }
};
PerWorld<State> state;

} // namespace

Result<Ref<SoundClip>> Microphone::Start(float seconds, int rate) {
    if (seconds <= 0 || rate <= 0)
        throw Error("a microphone needs a length and a rate");
    Stop();
    auto device = state->open(rate);
    if (!device)
        return std::unexpected(device.error());
    state->device = *std::move(device);
    state->position = 0;
    state->clip = std::make_shared<SoundData>();
    state->clip->rate = rate;
    state->clip->frames = std::max(long(seconds * float(rate)), 1L);
    state->clip->samples.resize(std::size_t(state->clip->frames));
    return Create<SoundClip>("microphone", state->clip);
}

void Microphone::Stop() { state->device = nullptr; }
bool Microphone::IsOn() { return state->device != nullptr; }
long Microphone::Position() { return state->position; }
Listeners<std::vector<float>>& Microphone::Heard() { return state->heard; }
void Microphone::Use(Opener opener) { state->open = std::move(opener); }

} // namespace engine
