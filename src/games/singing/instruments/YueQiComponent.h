// YueQiComponent: an instrument that stands in a room. Its icon opens the panel to play it. Where people have a place at it,
// that is for who is there.
#pragma once

#include "components/framework/ComponentData.h"
#include "components/framework/ComponentUniBase.h"

namespace ObjComponentConfig {

class YueQiSaveData final : public ComponentData {
    DESCRIBED(YueQiSaveData)

    int yueQi = 0; // the table of instruments counts from 1
};

} // namespace ObjComponentConfig

class YueQiComponent final : public ComponentUniBase<ObjComponentConfig::YueQiSaveData> {
    DESCRIBED(YueQiComponent)

    void Play() override;
    void Stop() override; // the user has set out, say

private:
    void OnClosed();
    bool IsUserSeated() const;

    bool isOpen_ = false; // the panel is this one's
};
