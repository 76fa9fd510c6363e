// AnimatorControlMain: moves a plant. The clips that its seed names move the parts of its model, those of its template the
// whole of it: see templates/Model/garden_plant.yaml.
#pragma once

#include "core/util/Latest.h"

namespace engine {
class ClipPlayer;
}

class AnimatorControlMain final : public Behaviour {
    DESCRIBED(AnimatorControlMain)

    // Moments of a clip, from 0, its start, to 1. The handler gets the clip's name.
    struct AnimationTimeEvent {
        std::vector<float> actiontime;
        Callback<std::string> eventhandle;
    };

    void Init(const Ref<Node>& model, const Callback<>& clipEnd);
    // As it is downloaded. Without it `otherwise` is played, and without that it ends at once.
    void PlayPlantAnimation(const std::string& animationab, const std::string& otherwise,
                            const AnimationTimeEvent& timeEvent = {});
    void playclip(const std::string& clip); // of the template

    Callback<> OnClipEnd; // those that go on and on have none

protected:
    void Enabled() override;
    void Disabled() override;

private:
    struct Pose {
        Ref<Node> node;
        Vector3 position;
        Quaternion rotation;
        Vector3 scale;
    };
    void Remember(const Ref<Node>& part);
    void OnFinished(const std::string&);
    void OnMoment() { timeEvent_.eventhandle(curclip); }
    void End();

    Ref<engine::ClipPlayer> player_;
    Ref<Node> mcaller;   // the model
    std::string curclip; // while it plays
    bool isloop = false;
    AnimationTimeEvent timeEvent_;
    std::vector<Pose> rest_; // what clips changed, as it was
    Latest clip_{this};
};
