// PresetScollView: the voices that one can sing with: those of everybody, and the user's own.
#pragma once

#include "net/http/UntilThere.h"

class PresetEffect2;
class VoicePresetEffect;

class PresetScollView final : public Behaviour {
    DESCRIBED(PresetScollView)
    using Presets = std::vector<Shared<PresetEffect2>>;

    void GetPresetList(); // asks the server
    void Click();         // shows them

protected:
    void Created() override;

private:
    void OnPresets(const Json& reply);
    void Refesh(const Ref<Node>& sample, const Presets& presets);

    Presets RecommendList, MyList;
    Ref<Node> RecommendItem, MyItem; // samples of the two grids
    Ref<Node> mine;                  // shows with the first own one
    Ref<Node> Waiting;               // for the first answer
    Ref<VoicePresetEffect> voicePresetEffect;
    UntilThere presets_{this};
};
