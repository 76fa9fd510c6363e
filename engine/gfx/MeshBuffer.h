// MeshBuffer: vertices and triangles where the graphics processor reads them.
//
//   struct Corner { Vector3 place; std::uint32_t colour; };
//   MeshBuffer mesh({{0, 3, VertexField::Type::Float, 0}, {1, 4, VertexField::Type::Fraction, 12}},
//                   sizeof(Corner));
//   mesh.SetVertices(std::as_bytes(std::span(corners)));
//   mesh.SetIndices(indices);
#pragma once

#include "engine/math/Vector.h"

#include <cstddef>
#include <cstdint>
#include <span>
#include <vector>

namespace engine {

// One input of the vertex shader: `count` numbers at byte `offset` of each vertex.
struct VertexField {
    enum class Type {
        Float,
        Short,         // 16 bits, 0 to 65535 in the shader
        Byte,          // 8 bits, 0 to 255 in the shader
        Fraction,      // 8 bits, 0 to 1 in the shader, as for colours
        ShortFraction, // 16 bits, 0 to 1 in the shader
        Direction,     // x, y and z in 10 bits each, -1 to 1 in the shader; see PackDirection
    };
    int location = 0;
    int count = 0;
    Type type = Type::Float;
    int offset = 0;
};

std::uint32_t PackDirection(Vector3 direction);

class MeshBuffer {
public:
    enum class Use { Static, Streaming }; // Streaming: written anew in most frames

    MeshBuffer(std::vector<VertexField> fields, int bytesPerVertex, Use use = Use::Static);
    ~MeshBuffer();
    MeshBuffer(const MeshBuffer&) = delete;
    MeshBuffer& operator=(const MeshBuffer&) = delete;

    void SetVertices(std::span<const std::byte> vertices);
    void UpdateVertices(std::size_t offset, std::span<const std::byte> vertices); // a part of them
    void SetIndices(std::span<const std::uint32_t> indices); // three a triangle
    int IndexCount() const { return indexCount_; }

    unsigned Handle() const { return handle_; }

private:
    unsigned handle_ = 0;
    Use use_;
    std::size_t vertexBytes_ = 0;
    int indexCount_ = 0;
};

} // namespace engine
