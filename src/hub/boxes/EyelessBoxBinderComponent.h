// EyelessBoxBinderComponent: a placed thing that opens the page of a surprise box.
#pragma once

#include "components/framework/ComponentData.h"
#include "components/framework/ComponentUniBase.h"

namespace ObjComponentConfig {
class EyelessBoxSaveData final : public ComponentData {
    DESCRIBED(EyelessBoxSaveData)
    Text activity_id, activity_type, activity_sub_type; // as those of a MainHomeActivitySub
};
} // namespace ObjComponentConfig

class EyelessBoxBinderComponent final
    : public ComponentUniBase<ObjComponentConfig::EyelessBoxSaveData> {
    DESCRIBED(EyelessBoxBinderComponent)

    void Play() override;
};
