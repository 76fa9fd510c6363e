#include "engine/draw/Volume.h"

#include "engine/base/Type.h"
#include "engine/draw/DrawWorld.h"

namespace engine {

DESCRIBE(Volume, Behaviour, FIELDS(weight, priority))

void Volume::Enabled() { DrawWorld::Now().volumes.push_back(this); }
void Volume::Disabled() { std::erase(DrawWorld::Now().volumes, this); }

} // namespace engine
