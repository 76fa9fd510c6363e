// Microphone: the default one, heard in the frames.
//
//   auto clip = Microphone::Start(10);
//   if (clip) source->SetClip(*clip); // and play it once Position() is above 0
#pragma once

#include "engine/base/Callback.h"
#include "engine/sound/SoundClip.h"

namespace engine {

// Where its sound comes from.
class MicrophoneDevice {
public:
    virtual ~MicrophoneDevice() = default;
    virtual void Read(std::vector<float>& samples) = 0; // adds what it heard since the last time
};

class Microphone {
public:
    // It writes into a clip of that many seconds, over and over, until stopped. Started again, it
    // begins a new one. The user has to allow it before; see Device.
    static Result<Ref<SoundClip>> Start(float seconds, int rate = 48000);
    static void Stop();
    static bool IsOn();
    static long Position(); // the frame of the clip that it writes next

    // One channel, at the rate that it was started with, in pieces as they come.
    static Listeners<std::vector<float>>& Heard();

    // Whoever listens keeps it on, whatever Stop() says, at SoundPiece::Rate. Not while it is started
    // with another.
    static Result<void> Listen(const Callback<std::vector<float>>& heard);
    static void StopListening(const Callback<std::vector<float>>& heard);

    // Of all microphones; Choose() takes another than the first at the next opening.
    static std::vector<std::string> Names();
    static void Choose(const std::string& name);

    using Opener = std::function<Result<std::unique_ptr<MicrophoneDevice>>(int rate)>;
    static void Use(Opener opener); // another than the system's, in this world; for tests
};

} // namespace engine
