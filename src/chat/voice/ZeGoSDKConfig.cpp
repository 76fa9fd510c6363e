/*
 * Adds to the music and effects of its base what belongs to the second service alone: hearing by
 * distance, echo cancelling, a spectrum, a copy of the mixed sound and recording to a file. Most
 * of it hangs on two streams of the engine's voice, mixed and captured, to which the methods add
 * and remove their listeners. These need engine_, and without it starting them has no effect. A
 * recording is kept in memory and reaches its file only when it is stopped.
 */
#include "chat/voice/ZeGoSDKConfig.h"

#include "chat/voice/ZEGORangeAudio.h"
#include "engine/files/Files.h"
#include "engine/voice/Spectrum.h"
#include "engine/voice/VoiceEngine.h"
#include "engine/voice/VoiceRecording.h"

DESCRIBE(ZeGoSDKConfig, ZegoSongs)

ZeGoSDKConfig::ZeGoSDKConfig() = default;
ZeGoSDKConfig::~ZeGoSDKConfig() = default;

// -- Into a channel and out of it -----------------------------------------------------------------------------

void ZeGoSDKConfig::Join(ZegoChatType type, MicrophoneIs microphone, const Callback<bool>& joined) {
    // The range of the former channel goes first, as its Ending resets the range of the engine.
    // The new one is made after the base has joined, for the same engine_ that Join leaves behind.
    DropRange();
    if (microphone == MicrophoneIs::Closed)
        DropPlayers();
    ZegoSongs::Join(type, microphone, joined);
    if (engine_ && type == ZegoChatType::rangeAudio)
        range_ = Create<ZEGORangeAudio>(engine_, ChatVoiceSystem::access->room_Zego3d_range);
}

void ZeGoSDKConfig::LeaveChannel() {
    DropRange();
    // Stopped before the base leaves, while engine_ can still be asked to remove the listener.
    StopRecordingCapturedData();
    ZegoSongs::LeaveChannel();
}
void ZeGoSDKConfig::Ending() {
    DropRange();
    ZegoSongs::Ending();
}
void ZeGoSDKConfig::DropRange() {
    if (range_)
        DestroyNow(range_);
}

void ZeGoSDKConfig::Update() {
    ZegoSongs::Update();
    if (range_)
        range_->Update();
}

// -- The microphone -------------------------------------------------------------------------------------------

void ZeGoSDKConfig::EnableAEC(bool on) {
    if (engine_)
        engine_->Voice()->CancelEcho(on);
}
void ZeGoSDKConfig::SetAECMode(AECMode mode) {
    // Indexed by AECMode, so the order has to follow that enum: Aggressive takes 45, Medium 30 and
    // Soft 15. Choosing a mode also turns the cancelling on.
    constexpr int decibels[] = {45, 30, 15};
    if (engine_)
        engine_->Voice()->CancelEcho(true, decibels[mode]);
}

void ZeGoSDKConfig::TestStartRecord(int, const std::string& file) {
    if (!Try())
        return;
    EnableInEarMonitoring(true);
    StartRecordingCapturedData(file);
}
void ZeGoSDKConfig::TestStopRecord() {
    StopRecordingCapturedData();
    ZegoSongs::TestStopRecord();
}

// -- What the user gives to the others ----------------------------------------------------------------------------

void ZeGoSDKConfig::StartAudioSpectrumMonitor(bool on) {
    if (!engine_)
        return;
    // Removed in either case, so that switching on twice doesn't add the listener twice.
    engine_->Voice()->mixed.Remove({this, &ZeGoSDKConfig::OnFrame});
    if (on)
        engine_->Voice()->mixed.Add({this, &ZeGoSDKConfig::OnFrame});
}
void ZeGoSDKConfig::OnFrame(const std::vector<float>& samples) {
    constexpr double interval = 0.1;
    // Frames within 0.1 seconds of the last one used are skipped, and sampleData keeps its former
    // values until then.
    if (Clock::SinceStart() < spectrumAt_ + interval)
        return;
    spectrumAt_ = Clock::SinceStart();
    sampleData = engine::Spectrum(samples);
}

void ZeGoSDKConfig::StartAudioDataObserver(int channels) {
    StopAudioDataObserver();
    observedChannels_ = channels;
    if (engine_)
        engine_->Voice()->mixed.Add({this, &ZeGoSDKConfig::OnMixed});
}
void ZeGoSDKConfig::StopAudioDataObserver() {
    if (engine_)
        engine_->Voice()->mixed.Remove({this, &ZeGoSDKConfig::OnMixed});
}
void ZeGoSDKConfig::OnMixed(const std::vector<float>& samples) {
    std::string bytes;
    for (float sample : samples) {
        // Clamped first, as a louder sample wouldn't fit into 16 bits: 1.5 gives 32767, 0.5 gives
        // 16384. The same number is then written once for each channel, so two channels make 4
        // bytes a sample.
        auto number = std::int16_t(std::lround(std::clamp(sample, -1.f, 1.f) * 32767));
        for (int channel = 0; channel < observedChannels_; ++channel)
            bytes.append(reinterpret_cast<const char*>(&number), sizeof(number));
    }
    onMixedAudioData(bytes);
}

void ZeGoSDKConfig::StartRecordingCapturedData(const std::string& path) {
    // Has to come before recorded_ changes, since it writes a recording still running to the old
    // path.
    StopRecordingCapturedData();
    if (!engine_)
        return;
    recorded_ = path;
    // Made before the listener is added, because OnCaptured uses it unchecked.
    recording_ = std::make_unique<engine::VoiceRecording>();
    engine_->Voice()->captured.Add({this, &ZeGoSDKConfig::OnCaptured});
}
void ZeGoSDKConfig::OnCaptured(const std::vector<float>& samples) { recording_->Add(samples); }

void ZeGoSDKConfig::StopRecordingCapturedData() {
    // Taken out first, so a second stop finds nothing and returns. The file is written even if
    // engine_ is gone by now, and a failure to write is only logged. recorded_ stays, for
    // LoadResource to compare with.
    auto recording = std::exchange(recording_, nullptr);
    if (!recording)
        return;
    if (engine_)
        engine_->Voice()->captured.Remove({this, &ZeGoSDKConfig::OnCaptured});
    if (auto written = engine::Files::Write(recorded_, recording->Finish()); !written)
        Log::Error(written.error());
}
