// SplitByColour: gives each colour that the points of a mesh have a sub-mesh with a material of its own. Stored models keep
// the colours of materials only.
#pragma once

namespace engine {
class Material;
class Mesh;
} // namespace engine

void SplitByColour(engine::Mesh& mesh, std::vector<Ref<engine::Material>>& materials);
