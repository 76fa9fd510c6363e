#include "components/rides/TakeRideComponent.h"

DESCRIBE(TakeRideComponent, Behaviour)

void TakeRideComponent::NetExitSync() { NotYetBuilt(); }
