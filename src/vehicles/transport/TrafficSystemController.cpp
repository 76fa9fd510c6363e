#include "vehicles/transport/TrafficSystemController.h"

namespace TrafficSystem {

DESCRIBE(TrafficSystemController, Behaviour)

void TrafficSystemController::UpdateTrafficList(std::uint64_t) { NotYetBuilt(); }

} // namespace TrafficSystem
