#include "engine/scene/Persistent.h"

#include "engine/base/Type.h"

namespace engine {

DESCRIBE(Persistent, Behaviour)

} // namespace engine
