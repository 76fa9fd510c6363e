// ClickPraiseAndFocusComponent: a tap on it likes the scene, or follows the room's owner.
#pragma once

#include "components/framework/ComponentData.h"
#include "components/framework/ComponentUniBase.h"

namespace ObjComponentConfig {

class ClickPraiseAndFocusSaveData final : public ComponentData {
    DESCRIBED(ClickPraiseAndFocusSaveData)
    int type = 0; // 0: likes, else follows
};

} // namespace ObjComponentConfig

class ClickPraiseAndFocusComponent final
    : public ComponentUniBase<ObjComponentConfig::ClickPraiseAndFocusSaveData> {
    DESCRIBED(ClickPraiseAndFocusComponent)

    static bool InitObject(const SavedComponent& saved);

    void Play() override;
};
