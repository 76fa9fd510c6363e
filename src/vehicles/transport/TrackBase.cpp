#include "vehicles/transport/TrackBase.h"

namespace Track {

DESCRIBE(TrackBase, Behaviour)

void TrackBase::UpdateTrafficList(std::uint64_t) { NotYetBuilt(); }

} // namespace Track
