// InsectComponent: an insect that hovers in the air, or flies from flower to flower. Whoever taps its icon startles it: it
// goes up and round, and then on its way.
#pragma once

#include "components/framework/ComponentData.h"
#include "components/framework/ComponentUniBase.h"
#include "proto/records/WayPointData.h"

namespace ObjComponentConfig {
class InsectSaveData final : public ComponentData {
    DESCRIBED(InsectSaveData)

    bool CanMove = false;
    List<Shared<WayPointData>> path;
};
} // namespace ObjComponentConfig

class InsectComponent final : public ComponentUniBase<ObjComponentConfig::InsectSaveData> {
    DESCRIBED(InsectComponent)

    static bool InitObject(const SavedComponent& saved);
    void InitComplete() override;
    void Play() override;

protected:
    void PerFrame() override;

private:
    std::vector<Vector3> path_; // back to its start in the end
    std::size_t next_ = 0;
    Vector3 way_;          // where it is on it
    float age_ = 0;        // in seconds
    float startledAt_ = 0; // below 0 once it is calm again
};
