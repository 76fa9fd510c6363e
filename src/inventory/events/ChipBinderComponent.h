// ChipBinderComponent: something lost in a room, which the user may find and keep; see ChipCollectController. It isn't
// there each time.
#pragma once

#include "components/framework/ComponentData.h"
#include "components/framework/ComponentUniBase.h"

namespace ObjComponentConfig {

class ChipSegementData final : public Record {
    DESCRIBED(ChipSegementData)

    Text name = "M";             // a PieceListData's id
    int prob = 50;               // how often it is this one, beside the others
    Text prefabPath, prefabName; // an effect on it, or ""; the second one is kept, not used
};

class ChipBinderSaveData final : public ComponentData {
    DESCRIBED(ChipBinderSaveData)

    int startTime = 1677037134, endTime = 1677037134; // kept, not used
    int prob = 50; // percent of the visits on which something is there
    List<Shared<ChipSegementData>> lists;
};

} // namespace ObjComponentConfig

class ChipBinderComponent final : public ComponentUniBase<ObjComponentConfig::ChipBinderSaveData> {
    DESCRIBED(ChipBinderComponent)

    static bool InitObject(const SavedComponent& saved);

    void InitComplete() override;
    void Play() override;

private:
    void WebHttp(const std::string& piece, const std::string& time, const std::string& sign);

    Shared<ObjComponentConfig::ChipSegementData> csDataSelect; // what it is this time
    bool isenableClick = true;
};
