// RopeBinderParentTU: what hangs from ropes that give: whatever is put below its weight bounces with it.
#pragma once

namespace engine {
class Follower;
}

namespace ObjComponentConfig {

class ObiRopeSubitemData final : public Record { // a rope
    DESCRIBED(ObiRopeSubitemData)

    Vector3 localStartPoint, StartPoint; // where it hangs; the first one is for the editor
    float size = 0.1f, length = 1;
    float lengththrold = 0.1f; // how much longer it gets for each unit that the weight sinks
    float sizethrold = 0.1f;   // how much thicker it is, up to twice as thick
};

} // namespace ObjComponentConfig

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
