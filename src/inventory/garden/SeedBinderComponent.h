// SeedBinderComponent: a seed that lies about in a room, for who finds it. It isn't there each time.
#pragma once

#include "components/framework/ComponentData.h"
#include "components/framework/ComponentUniBase.h"

namespace ObjComponentConfig {
class SeedSaveData final : public ComponentData {
    DESCRIBED(SeedSaveData)

    Text seedID;
    int prob = 50; // percent of the visits on which it is there
};
} // namespace ObjComponentConfig

class SeedBinderComponent final : public ComponentUniBase<ObjComponentConfig::SeedSaveData> {
    DESCRIBED(SeedBinderComponent)

    static bool InitObject(const SavedComponent& saved);
    void Play() override;

private:
    void WebHttp(const std::string& time, const std::string& sign);

    bool isenableClick = true;
};
