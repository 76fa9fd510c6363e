// Buoyancy: how water carries a body: at each of its points below the surface, the more strongly the deeper it is.
#pragma once

namespace engine {
class RigidBody;
}

namespace Float {

struct Buoyancy {
    float m_FloatThreshold = 3;    // a point counts up to this height above the water
    float m_WaterDensity = 0.125f; // damps going up and down
    float m_DownForce = 6;         // at each point, for each unit of mass
    float UnderWaterDrag = 3, UnderWaterAngularDrag = 2.8f;
    float AirDrag = 0, AirAngularDrag = 0.05f;

    // One step. How many points are in the water; none are without any.
    int UpdateFloat(engine::RigidBody& body, const List<Ref<Node>>& points,
                    std::optional<float> waterHeight) const;
    static void BalanceOn(engine::RigidBody& body, const List<Ref<Node>>& points);
};

} // namespace Float
