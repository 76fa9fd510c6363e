// SplitByColour: gives each colour of a mesh's points, or of the pictures on it, a sub-mesh with a material of its own. Stored
// models keep the colours of materials only.
#pragma once

namespace engine {
class Material;
class Mesh;
} // namespace engine

void SplitByColour(engine::Mesh& mesh, std::vector<Ref<engine::Material>>& materials);
