// TakeRideComponent: a placed thing that people ride on, such as a horse or a swing.
#pragma once

class TakeRideComponent final : public Behaviour {
    DESCRIBED(TakeRideComponent)

    void NetExitSync(); // its rider has gone
};
