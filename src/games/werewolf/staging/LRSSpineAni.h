// LRSSpineAni: what comes over the user's eyes at the fire: lids that close and open, with word of what goes on meanwhile,
// and the splash that ends a life.
#pragma once

#include "engine/scene/Tween.h"
#include "games/werewolf/LRSTypes.h"

namespace engine {
class Label;
}
class EyeLids;
class Splash;

class LRSSpineAni final : public Behaviour {
    DESCRIBED(LRSSpineAni)

    void PlayAnim(ZhenYanType animame, const Callback<>& action);
    void HideAni();
    void PlayBiaoXue(const Callback<>& action);

protected:
    void Created() override;

private:
    void SetSlider(bool show);
    Routine IESetRandomText();

    Ref<Node> zhenyannode, slidergameobj, biaoxuenode;
    Ref<EyeLids> skeletonGraphic;
    Ref<Splash> biaoxueskeletonGraphic;
    Ref<engine::Label> randomtext;
    engine::Tween moving_, splash_;
    Routine telling_;
};
