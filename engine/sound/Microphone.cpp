/*
 * Runs one microphone per world, shared by a recording and by listeners. At the input stage of a
 * frame Hear takes what the device gathered, writes it round and round into the clip and passes it
 * on. Start and Listen both open through State::Open, which keeps a device of the right rate and
 * refuses another rate while somebody listens. Stop and StopListening close the device once
 * neither a clip nor a listener needs it.
 */
#include "engine/sound/Microphone.h"

#include "engine/base/PerWorld.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Frame.h"
#include "engine/sound/Connected.h"
#include "engine/sound/Mixer.h"

#include <AL/al.h>

namespace engine {

namespace {

PerWorld<std::string> chosen; // by its name; "" is the system's own choice

class SystemMicrophone : public MicrophoneDevice {
public:
    // The constructor tries to open the device and can't return an error, so a null device_ is
    // turned into a failure here.
    static Result<std::unique_ptr<MicrophoneDevice>> Open(int rate) {
        auto opened = std::make_unique<SystemMicrophone>(rate);
        if (!opened->device_)
            return Failure("there is no microphone");
        return opened;
    }
    explicit SystemMicrophone(int rate) : rate_(rate) {
        Start(chosen->empty() ? nullptr : chosen->c_str());
    }
    ~SystemMicrophone() override { Close(); }

    void Read(std::vector<float>& samples) override {
        constexpr double Pause = 3;
        if (device_ && !IsConnected(device_)) // a headset was unplugged; the phone has its own
            Close();
        // Tries again at most every 3 seconds, with the default device, as the chosen one may be
        // what went. Opened at 10 and unplugged at 60, it tries at once, since 60 > 13, and if
        // that fails, again after 63.
        if (!device_ && Clock::SinceStart() > triedAt_ + Pause)
            Start(nullptr);
        if (!device_)
            return;
        ALCint count = 0;
        alcGetIntegerv(device_, ALC_CAPTURE_SAMPLES, 1, &count);
        // Room for just what is ready, as OpenAL refuses to hand out more than it has. One
        // channel, so frames and samples are the same number.
        std::vector<std::int16_t> heard(std::size_t(std::max(count, 0)));
        alcCaptureSamples(device_, heard.data(), ALCsizei(heard.size()));
        // -32768 becomes -1 and 32767 just under 1.
        for (std::int16_t sample : heard)
            samples.push_back(float(sample) / 32768);
    }

private:
    void Start(const char* name) {
        // Set before the outcome is known, so that failed tries count for the pause too.
        triedAt_ = Clock::SinceStart();
        device_ = alcCaptureOpenDevice(name, ALCuint(rate_), AL_FORMAT_MONO16,
                                       rate_); // keeps a second
        if (device_)
            alcCaptureStart(device_);
    }
    // Clears the pointer as it closes, so the destructor may call it again after a loss.
    void Close() {
        if (device_)
            alcCaptureCloseDevice(std::exchange(device_, nullptr));
    }

    const int rate_;
    ALCdevice* device_ = nullptr; // none once it was unplugged
    double triedAt_ = 0;
};

struct State {
    Microphone::Opener open = &SystemMicrophone::Open;
    std::unique_ptr<MicrophoneDevice> device;
    int rate = 0;
    std::shared_ptr<SoundData> clip;
    long position = 0;
    Listeners<std::vector<float>> heard;
    Listeners<std::vector<float>> holders; // for whom it stays on

    // The callback holds this, so a State must stay where it was made.
    State() {
        OnStage(Stage::Input, {[this] { Hear(); }});
    }
    Result<void> Open(int wanted) {
        if (device && rate == wanted)
            return {};
        // Those who listen expect the rate they began with, so it can't change under them.
        if (device && !holders.IsEmpty())
            return Failure("the microphone is in use at another rate");
        device = nullptr; // closed before it is opened anew
        // If this fails the old device is already gone and the microphone is off.
        auto opened = open(wanted);
        if (!opened)
            return std::unexpected(opened.error());
        device = *std::move(opened);
        rate = wanted;
        return {};
    }
    void CloseUnused() {
        if (!clip && holders.IsEmpty())
            device = nullptr;
    }
    void Hear() {
        if (!device)
            return;
        std::vector<float> samples;
        device->Read(samples);
        if (samples.empty())
            return;
        if (clip) {
            auto lock = Mixer::Get().Lock(); // a source may play the clip meanwhile
            for (float sample : samples) {
                clip->samples[std::size_t(position)] = sample;
                // With 5 frames, position 4 is followed by 0, so the oldest sound is overwritten
                // and the index stays in range.
                position = (position + 1) % clip->frames;
            }
        }
        // Called after the lock is released, since a listener that took the mixer's lock here
        // would otherwise block for ever.
        holders(samples);
        heard(samples);
    }
};
PerWorld<State> state;

} // namespace

Result<Ref<SoundClip>> Microphone::Start(float seconds, int rate) {
    if (seconds <= 0 || rate <= 0)
        throw Error("a microphone needs a length and a rate");
    // Lets go of the old clip first, so a new rate is possible unless somebody listens.
    Stop();
    if (auto opened = state->Open(rate); !opened)
        return std::unexpected(opened.error());
    state->position = 0;
    state->clip = std::make_shared<SoundData>();
    state->clip->rate = rate;
    // At least one frame, because Hear takes the position modulo this number.
    state->clip->frames = std::max(long(seconds * float(rate)), 1L);
    state->clip->samples.resize(std::size_t(state->clip->frames));
    // The clip shares its data with the state, so whoever plays it hears what Hear writes later.
    return Create<SoundClip>("microphone", state->clip);
}

// The clip handed out keeps its sound, and Position() its last value until the next Start.
void Microphone::Stop() {
    state->clip = nullptr;
    state->CloseUnused();
}
bool Microphone::IsOn() { return state->device != nullptr; }
long Microphone::Position() { return state->position; }
Listeners<std::vector<float>>& Microphone::Heard() { return state->heard; }

Result<void> Microphone::Listen(const Callback<std::vector<float>>& heard) {
    auto opened = state->Open(Mixer::Rate);
    // Added after the device opened, so a failed Listen leaves nobody to remove.
    if (opened)
        state->holders.Add(heard);
    return opened;
}
void Microphone::StopListening(const Callback<std::vector<float>>& heard) {
    state->holders.Remove(heard);
    state->CloseUnused();
}

std::vector<std::string> Microphone::Names() {
    std::vector<std::string> names; // they come one after the other, with a 0 behind each
    const char* name = alcGetString(nullptr, ALC_CAPTURE_DEVICE_SPECIFIER);
    // For "A", "BC" the steps are 2 and 3 bytes; the empty name after the last one ends the loop.
    for (; name && *name; name += names.back().size() + 1)
        names.emplace_back(name);
    return names;
}
void Microphone::Choose(const std::string& name) { *chosen = name; }

void Microphone::Use(Opener opener) { state->open = std::move(opener); }

} // namespace engine
