/*
 * Brings together the user's own voice, the link to the relay and a speaker for each person who is
 * played. Spoken packets go out through link_; heard ones go to their sender's IncomingVoice,
 * which a SoundSource on a node of its own plays. Mutes, range and places are kept here, and
 * Place() applies them to a speaker whenever one of them changes. Leaving drops the link, the
 * speakers and the others' places, but mutes, the range and the wish to publish stay for the next
 * Join().
 */
#include "engine/voice/VoiceEngine.h"

#include "engine/base/Type.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Node.h"

namespace engine {

DESCRIBE(VoiceEngine, Object)

VoiceEngine::VoiceEngine() : voice_(Create<OwnVoice>()) {
    // Looks at link_ anew for each packet, so this one listener serves every later Join().
    voice_->spoken.Add({this, [this](const VoicePacket& packet) {
                            if (link_)
                                link_->Send(packet);
                        }});
}
void VoiceEngine::Ending() {
    Drop();
    DestroyNow(voice_);
}

// -- In and out ---------------------------------------------------------------------------------------

void VoiceEngine::Join(const std::string& ticket, const Callback<bool>& done) {
    // An earlier link goes first, and its `answered` with it.
    Drop();
    link_ = Create<VoiceLink>(ticket);
    link_->answered = done;
    link_->closed = {this, [this] { closed(); }};
    link_->present = {this,
                      [this](const std::string& user, bool isHere) { present(user, isHere); }};
    link_->publishes = {this,
                        [this](const std::string& user, bool does) { publishes(user, does); }};
    link_->said = {this,
                   [this](const std::string& user, const std::string& text) { said(user, text); }};
    link_->heard = {this, &VoiceEngine::OnVoice};
    // The link's constructor has already sent the ticket with `publishes` as false. The wish is
    // kept there and sent as soon as the relay has answered.
    link_->Publish(publishes_);
}
void VoiceEngine::Leave() { Drop(); }

void VoiceEngine::Drop() {
    if (link_)
        DestroyNow(link_);
    // Goes through a copy, because Stop() erases from speakers_.
    for (const auto& [user, speaker] : Map(speakers_))
        Stop(user);
    places_ = {};
}

void VoiceEngine::Publish(bool on) {
    publishes_ = on;
    if (link_)
        link_->Publish(on);
}

bool VoiceEngine::Say(const std::string& text) { return link_ && link_->Say(text); }

// -- The others ---------------------------------------------------------------------------------------

void VoiceEngine::OnVoice(const std::string& user, const VoicePacket& packet) {
    // Only those who were given to Play() have a speaker; packets of others are dropped.
    if (auto* speaker = speakers_.Get(user); speaker && !packet.frame.empty())
        speaker->voice->Put(packet, Clock::SinceStart());
}

void VoiceEngine::Play(const std::string& user, float volume) {
    Speaker& speaker = speakers_[user];
    speaker.voice->gain = volume;
    // Playing somebody a second time changes only the volume.
    if (speaker.node)
        return;
    speaker.node = Create<Node>("Voice of " + user);
    speaker.node->Persist();
    speaker.source = speaker.node->Add<SoundSource>();
    speaker.source->SetOwnClip(Create<SoundClip>(user, IncomingVoice::Sound(speaker.voice)));
    // Before Play(), so that a muted or distant voice isn't heard for a moment.
    Place(user, speaker);
    speaker.source->Play();
}
void VoiceEngine::Stop(const std::string& user) {
    auto* speaker = speakers_.Get(user);
    if (speaker && speaker->node)
        Destroy(speaker->node);
    speakers_.erase(user);
}

// Kept by id apart from the speakers, so it also holds for somebody who is played later.
void VoiceEngine::Mute(const std::string& user, bool isMuted) {
    if (isMuted)
        muted_.insert(user);
    else
        muted_.erase(user);
    PlaceAll();
}
void VoiceEngine::MuteAll(bool isMuted) {
    isMuted_ = isMuted;
    PlaceAll();
}

// -- Where they are -----------------------------------------------------------------------------------

void VoiceEngine::SetRange(std::optional<float> metres) {
    range_ = metres;
    PlaceAll();
}
void VoiceEngine::SetPlace(Vector3 own) {
    own_ = own;
    PlaceAll();
}
void VoiceEngine::SetPlace(const std::string& user, Vector3 place) {
    places_[user] = place;
    PlaceAll();
}

void VoiceEngine::PlaceAll() {
    for (auto& [user, speaker] : speakers_)
        Place(user, speaker);
}

// The ears are the camera's, and the range is counted from where the user stands.
void VoiceEngine::Place(const std::string& user, Speaker& speaker) {
    if (!speaker.source)
        return;
    // Until a place is told, somebody counts as standing at Vector3().
    const Vector3* known = places_.Get(user);
    Vector3 place = known ? *known : Vector3();
    bool isFar = range_ && (place - own_).Length() > *range_;
    speaker.source->isMuted = isMuted_ || muted_.contains(user) || isFar;
    speaker.source->space = range_ ? 1 : 0;
    // With a range of 10 the voice would fade out at 12.5, but isFar already mutes it beyond 10.
    // Without a range `farthest` is 1.25, which doesn't matter as `space` is 0.
    speaker.source->rolloff = Rolloff::Linear;
    // A voice can still be heard at the range's end.
    speaker.source->farthest = std::max(range_.value_or(0), 1.f) * 1.25f;
    speaker.node->SetPosition(place);
}

} // namespace engine
