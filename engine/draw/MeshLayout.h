// MeshLayout: how meshes stand in the memory of the graphics processor, where mesh.glsl reads them.
// Part of the drawing of meshes.
#pragma once

#include "engine/gfx/MeshBuffer.h"
#include "engine/math/Colour.h"

#include <span>
#include <vector>

namespace engine {

class Mesh;
struct SimpleShape;

class MeshLayout {
public:
    static std::vector<VertexField> Fields(bool isSkinned);
    static int BytesPerPoint(bool isSkinned);
    // Valid until the next call.
    static std::span<const std::byte> Write(const Mesh& mesh);
    // With the points of coarser shapes behind its own.
    static std::span<const std::byte> Write(const Mesh& mesh,
                                            const std::vector<SimpleShape>& shapes);
    // One more point of those that nothing skins, looking up.
    static void Append(std::vector<std::byte>& points, Vector3 place, Vector2 uv, Colour colour);
    // With blend shapes, whose weights go from 0 to 100.
    static std::span<const std::byte> Write(const Mesh& mesh, std::span<const float> blendWeights);
};

} // namespace engine
