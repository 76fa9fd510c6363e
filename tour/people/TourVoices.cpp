// The tour through the voices of a room: without a microphone, then with one; somebody else talks, is muted by
// the room's owner, and can't do the same.
#include "chat/voice/PersonalChatVoice.h"
#include "config/account/MainAccountData.h"
#include "engine/device/Device.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Frame.h"
#include "engine/sound/Microphone.h"
#include "engine/sound/SoundWorld.h"
#include "engine/voice/VoiceCodec.h"
#include "engine/voice/VoiceLink.h"
#include "net/http/PROTOCOLS.h"
#include "net/http/SharedCall.h"
#include "player/PlayerController.h"
#include "proto/clients.pb.h"
#include "tour/Guest.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

namespace {

// Somebody sings into it: a song of 32,000 frames a second, of which the left side is heard.
class SongMicrophone : public engine::MicrophoneDevice {
public:
    explicit SongMicrophone(const Ref<engine::SoundClip>& song) : samples_(song->Samples()) {}
    // Adds as many samples as the clock says are due since the last call, so the sound keeps its
    // speed however often it is read.
    void Read(std::vector<float>& samples) override {
        constexpr std::size_t beginning = 6 * 48000; // where the singer has begun
        std::size_t due = std::size_t((Clock::SinceStart() - start_) * 48000);
        // Two thirds turn 48,000 a second into 32,000, and the factor 2 skips the right side:
        // sample 288,000, six seconds in, reads index 384,000. The remainder starts the song again
        // at its end.
        for (; count_ < due; ++count_)
            samples.push_back(samples_[(beginning + count_) * 2 / 3 * 2 % samples_.size()]);
    }

private:
    std::vector<float> samples_;
    double start_ = Clock::SinceStart();
    std::size_t count_ = 0;
};

// A guest's side of the voices.
class Talker {
public:
    // The guest asks for the token in her own name, as each side needs its own link. The step is
    // registered last, because it sends through the link. The guest is held by reference and must
    // outlive the talker.
    Talker(Guest& guest, const std::string& room) : guest_(guest) {
        Json way = guest.Ask("room/roomagora", {{"room_id", room}, {"room_id_origin", room}});
        link_ = Create<engine::VoiceLink>(way["zego_conf"]["zego_token"].AsText());
        link_->Publish(true);
        link_->heard = [this](const std::string&, const engine::VoicePacket&) { ++heard; };
        engine::OnStage(engine::Stage::Input, step_);
    }
    ~Talker() {
        // The step goes first, so that it can't run with a link that is already destroyed.
        engine::OffStage(engine::Stage::Input, step_);
        Destroy(link_);
    }
    // Tells the room, too, as clients do.
    void Talk(bool on) {
        // Only a switch for Step, which goes on encoding either way.
        talks_ = on;
        Protos::VoiceData state;
        state.Userid = guest_.id;
        state.MicStatus = on;
        state.MicVolume = on ? 0.7f : 0;
        state.MicLink = true;
        guest_.SetState("VoiceData", state);
    }
    int heard = 0; // of the others, in pieces of 20 ms

private:
    void Step() {
        constexpr int samples = engine::VoiceCodec::Samples;
        // Catches up with the clock: after a frame of 50 ms two or three pieces of 20 ms are due,
        // and all are made now.
        for (; sent_ * engine::VoiceCodec::Seconds < Clock::SinceStart(); ++sent_) {
            engine::VoiceFrame frame(samples);
            // The tone counts on from piece to piece, so there is no jump between them. Its peak
            // of 0.3 is what the ear is measured against later.
            for (int i = 0; i < samples; ++i)
                frame[std::size_t(i)] = 0.3f * std::sin(float(sent_ * samples + i) * 0.05f);
            // The number starts again at 0 after 65,535, which takes about 22 minutes.
            packet_.number = std::uint16_t(sent_);
            packet_.frame = encoder_.Encode(frame);
            if (talks_)
                link_->Send(packet_);
        }
    }
    Guest& guest_;
    Ref<engine::VoiceLink> link_;
    engine::VoiceEncoder encoder_;
    engine::VoicePacket packet_;
    // Starts at the present piece; from 0, the first step would make up for all the time since the
    // start.
    long sent_ = long(Clock::SinceStart() / engine::VoiceCodec::Seconds);
    bool talks_ = false;
    // Kept as a member, because the same callback must be handed in to be taken off again.
    const Callback<> step_{[this] { Step(); }};
};

// What the phone plays.
class Ear {
public:
    Ear() { engine::SoundWorld::Get().heard.Add(listen_); }
    ~Ear() { engine::SoundWorld::Get().heard.Remove(listen_); }
    // Only ever grows, so it has to be set to 0 before each new measurement.
    float loudest = 0;

private:
    const Callback<engine::SoundPiece> listen_{[this](const engine::SoundPiece& piece) {
        for (float sample : piece.samples)
            loudest = std::max(loudest, std::abs(sample));
    }};
};

} // namespace

static const char* const microphone = "android.permission.RECORD_AUDIO";

void TourVoices(Tour& tour) {
    auto song = *engine::SoundClip::Decode(
        "song", engine::Content::Read("sounds/music/Homeward.mp3").value());
    // Set before signing in, so that whenever the client opens a microphone it gets the song. The
    // lambda holds the song itself.
    engine::Microphone::Use([=](int) { return std::make_unique<SongMicrophone>(song); });
    engine::Device::Pretend().permissions[microphone] = false;

    SignInAsJuno(tour);
    tour.Wait(1);
    const std::string me = OwnId();
    const std::string room = GiveParty(tour);
    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    mia->Enter(room);
    EnterRoom(tour, room);
    auto voice = PersonalChatVoice::Instance();
    // The config may not be there yet, so the pointer is checked before it is asked.
    tour.Until([&] { return voice->zeGoSDKConfig && voice->zeGoSDKConfig->IsJoinVoice(); },
               "there is no way to the voices");
    mia->Walk(Place() + Vector3{-0.9f, 0, 0.2f});
    tour.Picture("no-microphone");
    tour.Expect(!voice->GetVoiceState(), "a refused microphone is open");

    // Allowed only now, after the picture without it; the tap below then opens the microphone.
    engine::Device::Pretend().permissions[microphone] = true;
    Talker talker(*mia, room);
    tour.Tap("voice@Button");
    tour.Until([&] { return voice->GetVoiceState(); }, "the microphone stays closed");
    // More than 100 pieces are over two seconds of sound, so a few stray ones don't count.
    tour.Until([&] { return talker.heard > 100; }, "Mia hears nothing");
    tour.Picture("talks");

    talker.Talk(true);
    tour.Picture("mia-talks");
    Ear ear;
    tour.Wait(0.5);
    // A third of the tone's peak is enough, which leaves room for what coding and distance take
    // away.
    tour.Expect(ear.loudest > 0.1f, "Mia isn't heard");

    Json refused =
        mia->Ask("room/roomForbidSpeakOne", {{"room_id", room}, {"uid", me}, {"type", "1"}});
    tour.Expect(refused["code"].AsText() != "0", "a guest can mute the owner");
    int before = talker.heard;
    tour.Wait(1);
    // A second brings about 50 pieces; more than 20 shows that the user is still heard after Mia's
    // attempt.
    tour.Expect(talker.heard > before + 20, "the owner is muted");

    // The same call, now from the owner. Mia goes on sending, so silence afterwards can only come
    // from the muting.
    SharedCall::Ask("room/roomForbidSpeakOne", {{"room_id", room}, {"uid", mia->id}, {"type", "1"}},
                    &SharedCall::Ignore, &SharedCall::Ignore, Asking::Quiet);
    // Lets the call take effect and sound under way fade before the ear starts again from 0.
    tour.Wait(1.5);
    ear.loudest = 0;
    tour.Wait(0.5);
    tour.Expect(ear.loudest < 0.01f, "a muted guest is heard");
    talker.Talk(false);
    tour.Picture("muted");
    LeaveRoom(tour);
    tour.Expect(!voice->GetVoiceState(), "the microphone is open outside of the room");
}
