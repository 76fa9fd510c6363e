// ModelWriter: writes a node and all below it as a glTF 2.0 file that other tools read: their places,
// meshes, bones, blend shapes and materials with their pictures.
//
//   auto file = WriteModel(*chair);
//   if (file)
//       Files::Write(path + "/chair.glb", *file);
#pragma once

#include "engine/scene/Node.h"

namespace engine {

Result<std::string> WriteModel(Node& top);

} // namespace engine
