// TWVPoliceLights: the lamps of a patrol on two wheels: L switches the head lamp, G those that flash; the brake lamp shines
// while it brakes. Each lamp is a mesh with a light below it.
#pragma once

namespace TwoWheelVehicle {

class TWVController;

class TWVPoliceLights : public Behaviour {
    DESCRIBED(TWVPoliceLights)

    Ref<Node> headLight, brakeLight; // some models have none
    List<Ref<Node>> lights, rightSignals, leftSignals, miscLights;
    bool headLightsOn = false, sirenOn = false;

protected:
    void FirstRun() override;
    void PerFrame() override;

private:
    using Lamps = List<Ref<Node>>;
    Routine Flash(Lamps lamps, float pause); // one after the other, as long as they are on
    void SwitchSiren();

    Ref<TWVController> motorScript;
    bool brakes_ = false;
};

// Of a bike.
class BikePoliceLights final : public TWVPoliceLights {
    DESCRIBED(BikePoliceLights)
};

} // namespace TwoWheelVehicle
