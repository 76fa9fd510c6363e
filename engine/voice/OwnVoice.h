// OwnVoice: what the user gives to the others: the microphone, changed as they like, and music with it.
#pragma once

#include "engine/sound/SoundSource.h"
#include "engine/voice/EchoCanceller.h"
#include "engine/voice/JitterBuffer.h"
#include "engine/voice/VoiceChanger.h"

namespace engine {

class OwnVoice final : public Object {
    DESCRIBED(OwnVoice)
    OwnVoice();

    Result<void> Open(); // the microphone
    void Close();
    bool IsOpen() const { return isOpen_; }

    Listeners<VoicePacket> spoken;         // 50 a second, unless there is nothing to hear
    Listeners<VoiceFrame> captured;        // the voice alone, while the microphone is open
    Listeners<VoiceFrame> mixed;           // with the music
    float Level() const { return level_; } // how loud the voice is now, 0 to 1

    VoiceChanger changer;
    void CancelEcho(bool on, int strength = 40); // decibels

    // So that the user hears it: at once, which is for headphones, or so many seconds later.
    void Monitor(float delay = 0);
    void StopMonitor();

    // What the source plays goes with the voice.
    void Mix(const Ref<SoundSource>& source);
    void Unmix(const Ref<SoundSource>& source);

protected:
    void Ending() override;

private:
    void OnMicrophone(const std::vector<float>& samples);
    void OnMusic(const SoundPiece& piece);
    void OnSpeakers(const SoundPiece& piece);
    void OnEar(const SoundPiece& piece);
    void Step();
    void Capture(VoiceFrame& frame);
    void Give(const VoiceFrame& frame, bool hasMusic);

    struct Ear; // where the user hears it
    bool isOpen_ = false;
    float level_ = 0;
    bool hasMusic_ = false;
    std::deque<float> heard_, music_;
    std::vector<float> played_; // by all sources in this frame
    std::vector<float> loud_;   // what the microphone may hear of all that is played
    std::vector<Ref<SoundSource>> sources_;
    std::unique_ptr<EchoCanceller> echo_;
    std::shared_ptr<Ear> ear_;
    Ref<Node> earNode_;
    VoiceEncoder encoder_;
    VoicePacket next_;
    int quiet_ = 0; // frames
};

} // namespace engine
