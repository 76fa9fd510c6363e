/*
 * Owns one mesh of the backend through its handle, and keeps the sizes last set, against which
 * partial updates are checked.
 */
#include "engine/gfx/MeshBuffer.h"

#include "engine/base/Errors.h"
#include "engine/gfx/Backend.h"
#include "engine/gfx/Graphics.h"

namespace engine {

// Each part becomes a signed ten-bit number, x lowest: 1 gives 511, and -1 gives -511, which the
// mask turns into 513. Clamping keeps longer vectors from wrapping round.
std::uint32_t PackDirection(Vector3 direction) {
    auto part = [](float value) {
        return std::uint32_t(std::lround(std::clamp(value, -1.0f, 1.0f) * 511)) & 1023;
    };
    return part(direction.x) | part(direction.y) << 10 | part(direction.z) << 20;
}

MeshBuffer::MeshBuffer(std::vector<VertexField> fields, int bytesPerVertex, Use use)
    : handle_(Graphics::GetBackend().MakeMesh(fields, bytesPerVertex)), use_(use) {}

MeshBuffer::~MeshBuffer() { Graphics::GetBackend().DeleteMesh(handle_); }

void MeshBuffer::SetVertices(std::span<const std::byte> vertices) {
    Graphics::GetBackend().SetVertices(handle_, vertices, use_ == Use::Streaming);
    vertexBytes_ = vertices.size();
}

void MeshBuffer::UpdateVertices(std::size_t offset, std::span<const std::byte> vertices) {
    // Subtracting after the first test can't wrap, whereas offset + size could overflow and pass.
    if (offset > vertexBytes_ || vertices.size() > vertexBytes_ - offset)
        throw Error("vertices beyond the end of their buffer");
    Graphics::GetBackend().UpdateVertices(handle_, offset, vertices);
}

void MeshBuffer::SetIndices(std::span<const std::uint32_t> indices) {
    Graphics::GetBackend().SetIndices(handle_, indices);
    indexCount_ = int(indices.size());
}

} // namespace engine
