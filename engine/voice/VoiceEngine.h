// VoiceEngine: talking with others in a channel.
//
//   engine->Join(ticket, {this, &PersonalChatVoice::OnJoined}); // the ticket comes from the server
//   engine->publishes.Add({this, &PersonalChatVoice::OnStream});  // and Play() who does
//   engine->Publish(true);
//   engine->Voice()->Open();
#pragma once

#include "engine/base/Map.h"
#include "engine/voice/IncomingVoice.h"
#include "engine/voice/OwnVoice.h"
#include "engine/voice/VoiceLink.h"

#include <set>

namespace engine {

class VoiceEngine final : public Object {
    DESCRIBED(VoiceEngine)
    VoiceEngine();

    // `done` hears once whether it did, unless another Join() or Leave() comes before.
    void Join(const std::string& ticket, const Callback<bool>& done);
    void Leave();
    bool IsIn() const { return link_ && link_->IsIn(); }
    Listeners<> closed; // the relay has sent the user away; a lost way is looked for by itself

    const Ref<OwnVoice>& Voice() const { return voice_; }
    void Publish(bool on); // gives it to the others, as long as it is wanted

    // -- The others, by their users' ids ------------------------------------------------------------
    Listeners<std::string, bool> present;   // came, or left
    Listeners<std::string, bool> publishes; // can be heard from now on, or no longer
    Listeners<std::string, std::string> said;
    bool Say(const std::string& text); // to all; false when there is no way

    void Play(const std::string& user, float volume);
    void Stop(const std::string& user);
    void Mute(const std::string& user, bool isMuted); // whenever they are there
    void MuteAll(bool isMuted);
    bool IsMuted() const { return isMuted_; }

    // -- Where they are: those within the range are heard from there --------------------------------
    void SetRange(std::optional<float> metres); // none: everybody is heard alike
    void SetPlace(Vector3 own);
    void SetPlace(const std::string& user, Vector3 place);

protected:
    void Ending() override;

private:
    struct Speaker {
        std::shared_ptr<IncomingVoice> voice = std::make_shared<IncomingVoice>();
        Ref<Node> node;
        Ref<SoundSource> source;
    };
    void OnVoice(const std::string& user, const VoicePacket& packet);
    void Place(const std::string& user, Speaker& speaker);
    void PlaceAll();
    void Drop();

    Ref<VoiceLink> link_;
    Ref<OwnVoice> voice_;
    Map<std::string, Speaker> speakers_;
    Map<std::string, Vector3> places_;
    std::set<std::string> muted_;
    bool isMuted_ = false, publishes_ = false;
    std::optional<float> range_;
    Vector3 own_;
};

} // namespace engine
