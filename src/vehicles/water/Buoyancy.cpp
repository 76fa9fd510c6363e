/*
 * Works out the lift of each point on its own and picks the body's drag by whether at least one
 * point is in the water.
 */
#include "vehicles/water/Buoyancy.h"

#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"

namespace Float {

int Buoyancy::UpdateFloat(engine::RigidBody& body, const List<Ref<Node>>& points,
                          std::optional<float> waterHeight) const {
    int inWater = 0;
    for (const auto& point : points) {
        Vector3 place = point->Position();
        // With a threshold of 3 and water at 10, a point at 13 gets 0, at 10 it gets 1 and at 7 it
        // gets 2; depth sets no upper limit.
        float lift = waterHeight ? 1 - (place.y - *waterHeight) / m_FloatThreshold : 0;
        if (lift <= 0)
            continue;
        ++inWater;
        // Rising at 2 with a density of 0.125 takes 0.25 off the lift, and sinking adds as much,
        // so the bobbing dies down.
        lift -= body.Velocity().y * m_WaterDensity;
        body.AddForceAt(
            (engine::Physics::Gravity() * -lift + Vector3::Down * m_DownForce) * body.mass, place);
    }
    body.drag = inWater > 0 ? UnderWaterDrag : AirDrag;
    body.angularDrag = inWater > 0 ? UnderWaterAngularDrag : AirAngularDrag;
    return inWater;
}

void Buoyancy::BalanceOn(engine::RigidBody& body, const List<Ref<Node>>& points) {
    if (points.empty())
        return;
    Vector3 sum;
    for (const auto& point : points)
        sum += point->LocalPosition();
    body.SetCentreOfMass(sum / float(points.size()));
}

} // namespace Float
