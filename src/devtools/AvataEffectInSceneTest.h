// AvataEffectInSceneTest: a toggle that shows avatars in the light of their own studio instead of that of
// the scene, to compare the two.
#pragma once

#include "core/events/Watcher.h"

namespace engine {
class Light;
class Toggle;
class Volume;
} // namespace engine

class AvataEffectInSceneTest final : public Behaviour {
    DESCRIBED(AvataEffectInSceneTest)
    static constexpr Event<bool> ShowRecordBtn{"ShowRecordBtn"}; // shows or hides the toggle

    Ref<engine::Toggle> toggle;

    void FirstRun() override;

private:
    void ShowAndReset(bool isShown);
    void SwitchLight(bool isStudio);

    List<Ref<engine::Volume>> sceneVolume;
    List<Ref<engine::Light>> scenelights;
    List<int> scenelightslayer; // on which layers each of them shone
    Ref<Node> cusl;             // the studio
};
