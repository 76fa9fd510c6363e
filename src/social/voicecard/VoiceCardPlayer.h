// VoiceCardPlayer: the button with the loudspeaker that plays what somebody says on their page, with its length:
//
//   /Voice: {voice-card: }                              in a page's template
//   Voice->Show(person->user_id, person->voice);        the button hides while there is none
//
// On one's own page it is always there: a tap opens the sheet (VoiceCardSheet.h) to hear, record or renew it, and a new
// one shows by itself.
#pragma once

namespace engine {
class Label;
class MusicPlayer;
} // namespace engine

class VoiceCardPlayer final : public Behaviour {
    DESCRIBED(VoiceCardPlayer)

    void Show(const std::string& userId, const std::string& voice);
    void OnTap(); // plays it, or stops; one's own opens the sheet
    void Play();  // plays it or stops, whoever's it is
    void Stop();
    bool IsPlaying() const;

protected:
    void Created() override;
    void PerFrame() override;
    void Disabled() override;
    void Destroyed() override;

private:
    void OnChanged(const std::string& voice);
    // ToPlay: it is heard as soon as it is there.
    enum class Loading { No, Quietly, ToPlay, Done };
    void Load(Loading how);
    void OnLoaded(bool isThere);

    Ref<engine::Label> Length;
    Ref<Node> Bars;
    Ref<engine::MusicPlayer> player_;
    std::string userId_, voice_;
    Loading loading_ = Loading::No;
};
