#include "vehicles/transport/FerrisWheelBase.h"

namespace FerrisWheel {

DESCRIBE(FerrisWheelBase, Behaviour)

void FerrisWheelBase::UpdateTrafficList(std::uint64_t) { NotYetBuilt(); }

} // namespace FerrisWheel
