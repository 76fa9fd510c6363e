// PresetPages: what somebody's voice sounds like while they sing: ready voices on one page, what they are made of on the
// other.
#pragma once

class PresetScollView;
class VoicePresetEffect;

class PresetPages final : public Behaviour {
    DESCRIBED(PresetPages)

private:
    void ShowVoices(const bool& shows);
    void ShowParams(const bool& shows);

    Ref<PresetScollView> PrestCanvas_1;
    Ref<VoicePresetEffect> ParamCanvas_2;
};
