// GlBackend: draws with OpenGL ES 3.
#pragma once

#include "engine/gfx/Backend.h"
#include "engine/gfx/GlContext.h"

#include <unordered_map>
#include <unordered_set>

namespace engine {

class GlBackend final : public Backend {
public:
    explicit GlBackend(std::unique_ptr<GlContext> context);
    ~GlBackend() override;

    unsigned MakeTexture(const TextureInfo& info) override;
    void SetSampling(unsigned texture, const TextureInfo& info) override;
    void WriteTexture(unsigned texture, const TextureInfo& info, int x, int y, int width, int height,
                      const std::uint8_t* pixels) override;
    void ReadTexture(unsigned texture, const TextureInfo& info, int x, int y, int width, int height,
                     std::uint8_t* pixels) override;
    void DeleteTexture(unsigned texture) override;

    unsigned MakeTarget(unsigned texture, int width, int height, bool depth) override;
    void DeleteTarget(unsigned target) override;
    void SetTarget(unsigned target, int width, int height) override;
    void ClearTarget(const float* colour, bool depth) override;
    void CopyTarget(unsigned from, int width, int height, unsigned to, int toWidth,
                    int toHeight) override;

    unsigned MakeMesh(const std::vector<VertexField>& fields, int bytesPerVertex) override;
    void SetVertices(unsigned mesh, std::span<const std::byte> bytes, bool streaming) override;
    void UpdateVertices(unsigned mesh, std::size_t offset,
                        std::span<const std::byte> bytes) override;
    void SetIndices(unsigned mesh, std::span<const std::uint32_t> indices) override;
    void DeleteMesh(unsigned mesh) override;

    Result<ShaderProgram> MakeProgram(const std::string& vertex,
                                      const std::string& fragment) override;
    void DeleteProgram(unsigned program) override;

    void UseProgram(unsigned program, const DrawState& state) override;
    void SetUniform(const Uniform& uniform, const float* values, int count) override;
    void SetTexture(int unit, unsigned texture) override;
    void Draw(unsigned mesh, int first, int count) override;

    void Present(unsigned target, int width, int height) override;

private:
    struct Mesh {
        unsigned vertices = 0, indices = 0;
    };

    std::unique_ptr<GlContext> context_;
    std::unordered_map<unsigned, Mesh> meshes_;            // by vertex array
    std::unordered_map<unsigned, unsigned> depthBuffers_;  // by framebuffer
    std::unordered_set<unsigned> staleMipMaps_;            // textures written since they were made
    unsigned target_ = 0;
    unsigned reader_ = 0; // a framebuffer to read textures through
};

} // namespace engine
