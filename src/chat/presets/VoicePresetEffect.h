// VoicePresetEffect: where the user changes how their voice sounds, tries it, and keeps it under a name.
#pragma once

#include "core/util/Latest.h"
#include "net/http/SharedCall.h"

class PresetEffect2;
namespace engine {
class InputField;
class MusicPlayer;
class Slider;
class TimeRing;
class Toggle;
} // namespace engine

class VoicePresetEffect final : public Behaviour {
    DESCRIBED(VoicePresetEffect)

    void EnterCheckVolume();                         // its page opens
    void Apply(const Shared<PresetEffect2>& preset); // from now on
    bool IsCurrent(const PresetEffect2& preset) const;
    void SetMayTry(bool may);        // false while a song needs the player
    void Recognise(const Json& own); // the server gives an id to what was new

    Listeners<> saved;

    // -- For the template ------------------------------------------------------------------------------------
    void OnOriginal(bool on); // the plain voice
    void Try();
    void SavePredata();
    void PresetCancel();
    void PresetSure();

protected:
    void Created() override;
    void Disabled() override;
    void Destroyed() override;
    void AppPaused(bool isPaused) override;

private:
    void MakeOwn(); // a new voice out of everybody's
    void AskForName(bool asks);
    Shared<PresetEffect2> Heard() const; // what the room hears: this voice, or the plain one
    void SetParam(const PresetEffect2& preset);
    void UpdatePresetEffect(bool isUpdate);
    void OnTried();
    void EndTry();

    Shared<PresetEffect2> currentUserEffect;
    std::pair<Shared<PresetEffect2>, SharedCall::Form> new_; // made here, as it was sent last
    std::vector<Ref<engine::Slider>> params_;
    Ref<Node> param; // the sample of a slider
    Ref<Node> thisCanvasGroup, Trybutton, SavePredataButton, SavePresetCanvas;
    Ref<engine::Toggle> Param1;
    Ref<engine::TimeRing> SliderImage;
    Ref<engine::InputField> PrestInput;
    bool CanPlayTry = false; // it runs
    Latest try_{this};
    Ref<engine::MusicPlayer> player_; // of the recording
};
