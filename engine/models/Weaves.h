// Weaves: what the materials of models are made of, by their names: content/pictures/weaves/weaves.yaml.
#pragma once

#include "engine/gfx/Material.h"

namespace engine {

// Nothing for a material whose name isn't there.
void GiveWeave(Material& material);

} // namespace engine
