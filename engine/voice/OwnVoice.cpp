/*
 * Turns the microphone and music into voice packets. The listeners only collect: OnMicrophone into
 * heard_, OnMusic into played_, OnSpeakers into loud_. Step hands the speakers' sound to the echo
 * canceller and cuts heard_ into voice frames; each passes through Capture while the microphone is
 * open, has music added if enough is there, and goes to Give, which encodes and sends it. With the
 * microphone closed, Step fills heard_ with silence by the clock, so that music still goes out.
 */
#include "engine/voice/OwnVoice.h"

#include "engine/base/Type.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/sound/Microphone.h"
#include "engine/sound/SoundWorld.h"
#include "engine/voice/LiveSound.h"

#include <algorithm>
#include <cmath>
#include <mutex>

namespace engine {

DESCRIBE(OwnVoice, Object)

static constexpr int pause = 25; // so many silent frames begin one

OwnVoice::OwnVoice() { OnStage(Stage::Late, {this, &OwnVoice::Step}); }

void OwnVoice::Ending() {
    Close();
    CancelEcho(false);
    StopMonitor();
    // A Ref of its own, since Unmix erases from the vector that holds this one and uses it
    // afterwards.
    while (!sources_.empty())
        Unmix(Ref(sources_.back()));
    OffStage(Stage::Late, {this, &OwnVoice::Step});
}

// -- The microphone -----------------------------------------------------------------------------------

Result<void> OwnVoice::Open() {
    if (isOpen_)
        return {};
    auto opened = Microphone::Listen({this, &OwnVoice::OnMicrophone});
    isOpen_ = bool(opened);
    return opened;
}
void OwnVoice::Close() {
    if (!std::exchange(isOpen_, false))
        return;
    Microphone::StopListening({this, &OwnVoice::OnMicrophone});
    heard_.clear();
    level_ = 0;
    // The silent frame given next raises this to `pause`, so its packet is still sent, and with
    // isLast set.
    quiet_ = pause - 1;
    Give(VoiceFrame(VoiceCodec::Samples), false); // tells the others not to wait
}

void OwnVoice::OnMicrophone(const std::vector<float>& samples) {
    heard_.insert(heard_.end(), samples.begin(), samples.end());
}

void OwnVoice::CancelEcho(bool on, int strength) {
    if (!on) {
        // echo_ also tells whether the speakers are listened to, so the listener is added and
        // removed once, however often this is called.
        if (std::exchange(echo_, nullptr))
            SoundWorld::Get().heard.Remove({this, &OwnVoice::OnSpeakers});
        return;
    }
    if (!echo_) {
        echo_ = std::make_unique<EchoCanceller>();
        SoundWorld::Get().heard.Add({this, &OwnVoice::OnSpeakers});
    }
    echo_->SetStrength(strength);
}
void OwnVoice::OnSpeakers(const SoundPiece& piece) {
    if (isOpen_)
        loud_.insert(loud_.end(), piece.samples.begin(), piece.samples.end());
}
// The user's own voice in the speakers is no echo to be cancelled: the voice itself would go with it.
void OwnVoice::OnEar(const SoundPiece& piece) {
    // Both are lined up at their ends, where the newest samples are, and only as many as both have
    // are subtracted. With the microphone closed loud_ gets nothing, and the count is 0.
    auto count = long(std::min(piece.samples.size(), loud_.size()));
    std::transform(loud_.end() - count, loud_.end(), piece.samples.end() - count,
                   loud_.end() - count, std::minus());
}

// -- Hearing oneself ----------------------------------------------------------------------------------

struct OwnVoice::Ear {
    // Capture adds while the mixer's thread reads.
    std::mutex mutex;
    std::deque<float> samples;
    std::size_t most = 0;

    void Add(const VoiceFrame& frame) {
        std::lock_guard lock(mutex);
        samples.insert(samples.end(), frame.begin(), frame.end());
        if (samples.size() > most) // nobody has listened for a while
            samples.erase(samples.begin(), samples.end() - long(most));
    }
    void Read(float* into, int count) {
        std::lock_guard lock(mutex);
        // When too little is there, the rest is filled with silence, so the mixer never waits for
        // the voice.
        std::size_t there = std::min(samples.size(), std::size_t(count));
        std::copy_n(samples.begin(), there, into);
        std::fill(into + there, into + count, 0.f);
        samples.erase(samples.begin(), samples.begin() + long(there));
    }
};

void OwnVoice::Monitor(float delay) {
    StopMonitor();
    ear_ = std::make_shared<Ear>();
    // The silence put in front is the delay: what is added waits behind it. A delay of 0.5 begins
    // with Rate / 2 zeros.
    ear_->samples.resize(std::size_t(delay * VoiceCodec::Rate));
    // Up to a fifth of a second may pile up beyond the delay before the oldest samples go.
    ear_->most = ear_->samples.size() + VoiceCodec::Rate / 5;
    // Holds the Ear itself, so that StopMonitor can let go of ear_ while the mixer still reads.
    auto sound = LiveSound([ear = ear_](float* into, int count) { ear->Read(into, count); });
    earNode_ = Create<Node>("Own voice");
    earNode_->Persist();
    auto source = earNode_->Add<SoundSource>();
    source->SetOwnClip(Create<SoundClip>("own voice", sound));
    // With a delay, the speakers play what was said earlier; that stays in loud_ as an echo to be
    // cancelled.
    if (delay == 0)
        source->playing.Add({this, &OwnVoice::OnEar});
    source->Play();
}
void OwnVoice::StopMonitor() {
    ear_ = nullptr;
    if (earNode_)
        Destroy(std::exchange(earNode_, nullptr));
}

// -- Music with it ------------------------------------------------------------------------------------

void OwnVoice::Mix(const Ref<SoundSource>& source) {
    // Twice in the list, its music would be added twice.
    if (std::ranges::find(sources_, source) != sources_.end())
        return;
    sources_.push_back(source);
    source->playing.Add({this, &OwnVoice::OnMusic});
}
void OwnVoice::Unmix(const Ref<SoundSource>& source) {
    // A null Ref is erased too, but has no listener to remove.
    if (std::erase(sources_, source) && source)
        source->playing.Remove({this, &OwnVoice::OnMusic});
}
void OwnVoice::OnMusic(const SoundPiece& piece) {
    // Each source adds from the first sample on, so that several sound together. Both sides become
    // one: 0.4 and 0.2 give 0.3.
    played_.resize(std::max(played_.size(), piece.samples.size() / 2));
    for (std::size_t i = 0; i + 1 < piece.samples.size(); i += 2)
        played_[i / 2] += (piece.samples[i] + piece.samples[i + 1]) / 2;
}

// -- Every frame --------------------------------------------------------------------------------------

static VoiceFrame Take(std::deque<float>& samples) {
    // The caller makes sure that a whole frame is there.
    auto end = samples.begin() + VoiceCodec::Samples;
    VoiceFrame frame(samples.begin(), end);
    samples.erase(samples.begin(), end);
    return frame;
}

// The microphone sets the pace; without it the clock does.
void OwnVoice::Step() {
    constexpr std::size_t frame = VoiceCodec::Samples, mostMusic = 10 * frame;
    music_.insert(music_.end(), played_.begin(), played_.end());
    played_.clear();
    if (echo_)
        echo_->Play(loud_);
    loud_.clear();
    // Beyond ten frames only the newest five stay, which leaves some reserve and ends the delay.
    if (music_.size() > mostMusic) // it has fallen behind the voice
        music_.erase(music_.begin(), music_.end() - long(mostMusic / 2));
    if (!isOpen_) {
        const float passed = std::min(Clock::RealFrameTime(), 2.f); // it may have slept for days
        heard_.resize(heard_.size() + std::size_t(std::lround(passed * VoiceCodec::Rate)));
    }
    // More than a second has piled up; sending it all would keep the voice late, so only the
    // newest frame stays.
    if (heard_.size() > VoiceCodec::Rate) // the client has stood still
        heard_.erase(heard_.begin(), heard_.end() - long(frame));
    Ref<OwnVoice> self = this; // whoever hears it may end it
    while (self && heard_.size() >= frame) {
        VoiceFrame samples = Take(heard_);
        if (isOpen_)
            Capture(samples);
        if (!self)
            return;
        // Music comes in pieces, so it begins with one frame in reserve.
        hasMusic_ = music_.size() >= (hasMusic_ ? frame : 2 * frame);
        if (hasMusic_)
            std::ranges::transform(samples, Take(music_), samples.begin(), std::plus());
        Give(samples, hasMusic_);
    }
}

static float Loudness(const VoiceFrame& frame) {
    float sum = 0;
    for (float sample : frame)
        sum += sample * sample;
    return std::sqrt(sum / float(frame.size()));
}

void OwnVoice::Capture(VoiceFrame& frame) {
    constexpr float faintest = 50; // decibels below the loudest
    // Before the changer, while the frame is still what the microphone heard and can be matched
    // with the speakers.
    if (echo_)
        echo_->Clean(frame);
    changer.Change(frame);
    // The lower bound keeps the logarithm finite in full silence. A loudness of 0.1 is -20
    // decibels, which makes a level of 1 - 20 / 50 = 0.6.
    float decibels = 20 * std::log10(std::max(Loudness(frame), 1e-6f));
    float level = std::clamp(1 + decibels / faintest, 0.f, 1.f);
    level_ = std::max(level, level_ * 0.9f); // words have gaps
    if (ear_)
        ear_->Add(frame);
    captured(frame);
}

// A silence isn't sent, but for its beginning.
void OwnVoice::Give(const VoiceFrame& frame, bool hasMusic) {
    constexpr float silence = 0.001f;
    mixed(frame);
    // Silent frames 1 to 24 are sent as usual, the 25th with isLast, and later ones not at all,
    // until a louder frame sets this back to 0.
    quiet_ = Loudness(frame) < silence ? quiet_ + 1 : 0;
    // Counts frames that aren't sent, too, so that numbers keep time through a pause. After 65535
    // comes 0.
    ++next_.number;
    // Leaves `frame` empty, so the first packet after a pause has nothing in `before`.
    next_.before = std::exchange(next_.frame, {});
    if (quiet_ > pause)
        return;
    encoder_.SetMusic(hasMusic);
    next_.frame = encoder_.Encode(frame);
    next_.isLast = quiet_ == pause;
    spoken(next_);
}

} // namespace engine
