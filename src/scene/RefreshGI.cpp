/*
 * Lets scenes call two methods by name, which act on the environment and quality settings current
 * at that moment.
 */
#include "scene/RefreshGI.h"

#include "engine/draw/Environment.h"
#include "engine/draw/Quality.h"

DESCRIBE(RefreshGI, Behaviour, METHODS(UpdateEnvironment, ChangeRenderScale))

void RefreshGI::UpdateEnvironment() { engine::Environment::Now().Refresh(); }
void RefreshGI::ChangeRenderScale(float scale) { engine::Quality::Now().scale = scale; }
