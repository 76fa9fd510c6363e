// LoadModels: models that come before somebody needs them, without long frames.
//
//   LoadModelsLater({"models/avatar/hat001"}, {this, &Wardrobe::Show});
#pragma once

#include "engine/base/Callback.h"

#include <string>
#include <vector>

namespace engine {

// FindAsset has them at once afterwards: another thread decodes the files, and each model is made in a frame of its
// own. Those that can't be had are left out.
void LoadModelsLater(std::vector<std::string> names, const Callback<>& then);

} // namespace engine
