// AnimatorLambdaComponent: plays some clips of a thing one after the other: as soon as it stands, or when people
// come near or tap its icon.
#pragma once

#include "components/framework/ComponentData.h"
#include "components/framework/ComponentUniBase.h"

namespace engine {
class Animator;
}

namespace ObjComponentConfig {

class AnimatorLambdaGetInfo final : public Record {
    DESCRIBED(AnimatorLambdaGetInfo)

    Text name;
    bool isopen = false; // false: it is left out
};

class AnimatorLambdaSaveData final : public ComponentData {
    DESCRIBED(AnimatorLambdaSaveData)

    int playType = 0; // 0: in their order, else mixed
    int triggerType = 0;
    List<Shared<AnimatorLambdaGetInfo>> animatorLambdaGetInfos;
};

} // namespace ObjComponentConfig

class AnimatorLambdaComponent final
    : public ComponentUniBase<ObjComponentConfig::AnimatorLambdaSaveData> {
    DESCRIBED(AnimatorLambdaComponent)

    static bool InitObject(const SavedComponent& saved);

    void Play() override; // from the beginning

private:
    Routine PlayItems(std::vector<std::string> clips);

    Routine plays_;
    Ref<engine::Animator> GetAnimator;
};
