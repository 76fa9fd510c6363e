// RopeBinderParentTU: what hangs from ropes that give: whatever is put below its weight bounces with it.
#pragma once

#include "components/motion/OBIRopeSaveData.h"

namespace engine {
class Follower;
}

class RopeTqvFixed final : public Behaviour {
    DESCRIBED(RopeTqvFixed)

    void Init(const Shared<ObjComponentConfig::ObiRopeSubitemData>& rope);
    void ResetMesh(Vector3 offset); // of the weight

private:
    Shared<ObjComponentConfig::ObiRopeSubitemData> m_data;
};

class RopeBinderParentTU final : public Behaviour {
    DESCRIBED(RopeBinderParentTU)
    using Rope = Shared<ObjComponentConfig::ObiRopeSubitemData>;

    void CreatRope(const Rope& rope);
    const Ref<Node>& source_transform() const {
        return Hook;
    } // pull it down, and the weight goes after it
    const Ref<engine::Follower>& target() const { return Weight; }

protected:
    void Created() override;

private:
    Ref<Node> Hook, sample;
    Ref<engine::Follower> Weight;
};
