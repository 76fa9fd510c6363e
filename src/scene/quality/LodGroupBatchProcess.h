// LodGroupBatchProcess: gives each child of its node levels of detail of its own, laid out as those of `Lod`.
#pragma once

namespace engine {
class DetailLevels;
}

class LodGroupBatchProcess final : public Behaviour {
    DESCRIBED(LodGroupBatchProcess)

    void AddLodGroup(); // all that is active in a child makes up its first level

    Ref<engine::DetailLevels> Lod;
};
