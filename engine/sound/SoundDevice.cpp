/*
 * Plays the mix on the default output from a thread of its own. SoundDevice::Open makes the one
 * Player; its thread stays in Play while the device is there, and in Run waits for a new one after
 * a loss. Play takes blocks from the Mixer, queues them at one source and refills those that were
 * played. The other threads reach it through atomic flags.
 */
#include "engine/sound/SoundDevice.h"

#include "engine/sound/Connected.h"
#include "engine/sound/Mixer.h"

#include <AL/al.h>

#include <atomic>
#include <thread>

namespace engine {

namespace {

// Keeps a few pieces waiting at the device, so that a slow frame is no gap.
class Player {
public:
    explicit Player(ALCdevice* device) : device_(device), thread_([this] { Run(); }) {}
    // 960 frames at 48000 a second; four pieces make the 80 ms that Ahead() returns.
    static constexpr int Pieces = 4, PieceFrames = 960; // 20 ms
    // The flag comes first, or the join would wait for a thread that doesn't know it should end.
    ~Player() {
        isEnding_ = true;
        thread_.join();
    }

    std::atomic<bool> isResting = false;
    std::atomic<bool> isLost = false; // unplugged: what plays goes on unheard

private:
    void Run() {
        while (device_) {
            Play();
            alcCloseDevice(std::exchange(device_, nullptr));
            isLost = true;
            for (int waits = 1; !isEnding_ && !device_; ++waits) {
                std::this_thread::sleep_for(std::chrono::milliseconds(20));
                // Every 50th wait of 20 ms, so about once a second. The short sleeps let the
                // destructor end the thread without waiting that long.
                if (waits % 50 == 0)
                    device_ = alcOpenDevice(nullptr);
            }
        }
    }

    void Play() {
        ALCcontext* context = alcCreateContext(device_, nullptr);
        alcMakeContextCurrent(context);
        ALuint source = 0, buffers[Pieces];
        alGenSources(1, &source);
        alGenBuffers(Pieces, buffers);
        for (ALuint buffer : buffers)
            Queue(source, buffer);
        isLost = false;
        // Ends with the device: without one the library would take all sound at once, as nobody plays it.
        while (!isEnding_ && IsConnected(device_)) {
            // Nothing is mixed during a rest, so the voices stand still. The state check below
            // starts the source again afterwards.
            if (isResting) {
                alSourcePause(source);
                std::this_thread::sleep_for(std::chrono::milliseconds(20));
                continue;
            }
            ALint played = 0, state = 0;
            alGetSourcei(source, AL_BUFFERS_PROCESSED, &played);
            for (; played > 0; --played) {
                ALuint buffer = 0;
                alSourceUnqueueBuffers(source, 1, &buffer);
                Queue(source, buffer);
            }
            alGetSourcei(source, AL_SOURCE_STATE, &state);
            // Covers the first start, the end of a rest, and a queue that ran dry, which stops the
            // source.
            if (state != AL_PLAYING)
                alSourcePlay(source);
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
        }
        // The source goes first, as OpenAL doesn't delete buffers that are still queued at one.
        alDeleteSources(1, &source);
        alDeleteBuffers(Pieces, buffers);
        alcMakeContextCurrent(nullptr);
        alcDestroyContext(context);
    }

    void Queue(ALuint source, ALuint buffer) {
        Mixer::Get().Mix(mix_, PieceFrames);
        std::vector<std::int16_t> samples(mix_.size());
        for (std::size_t i = 0; i < mix_.size(); ++i)
            samples[i] = std::int16_t(std::lround(mix_[i] * 32767));
        // The size is in bytes, two for each sample.
        alBufferData(buffer, AL_FORMAT_STEREO16, samples.data(), ALsizei(samples.size() * 2),
                     Mixer::Rate);
        alSourceQueueBuffers(source, 1, &buffer);
    }

    ALCdevice* device_;
    std::vector<float> mix_;
    std::atomic<bool> isEnding_ = false;
    // Must stay the last member: the thread starts in the constructor and uses the members above,
    // which have to be set by then.
    std::thread thread_;
};

std::unique_ptr<Player>& ThePlayer() {
    // Statics are destroyed in reverse order, so the thread is joined while the mixer still
    // exists.
    Mixer::Get(); // outlives it
    static std::unique_ptr<Player> player;
    return player;
}

} // namespace

Result<void> SoundDevice::Open() {
    if (ThePlayer())
        return {};
    ALCdevice* device = alcOpenDevice(nullptr);
    if (!device)
        return Failure("there is no sound device");
    // Made just when a device was found, so a failed Open can be tried again.
    ThePlayer() = std::make_unique<Player>(device);
    return {};
}

bool SoundDevice::IsOpen() { return ThePlayer() && !ThePlayer()->isLost; }
float SoundDevice::Ahead() {
    return IsOpen() ? float(Player::Pieces * Player::PieceFrames) / Mixer::Rate : 0;
}
void SoundDevice::SetResting(bool isResting) {
    if (ThePlayer())
        ThePlayer()->isResting = isResting;
}
// Waits until the thread has closed the device and ended.
void SoundDevice::Close() { ThePlayer() = nullptr; }

} // namespace engine
