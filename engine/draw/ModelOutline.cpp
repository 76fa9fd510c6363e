/*
 * Enters itself in the drawing world's list of outlines while enabled, and leaves it when
 * disabled.
 */
#include "engine/draw/ModelOutline.h"

#include "engine/base/Type.h"
#include "engine/draw/DrawWorld.h"

namespace engine {

DESCRIBE(ModelOutline, Behaviour, FIELDS(colour, width, parts))

void ModelOutline::Enabled() { DrawWorld::Now().outlines.push_back(this); }
void ModelOutline::Disabled() { std::erase(DrawWorld::Now().outlines, this); }

} // namespace engine
