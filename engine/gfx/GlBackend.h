// GlBackend: draws with OpenGL ES 3.
#pragma once

#include "engine/gfx/Backend.h"
#include "engine/gfx/GlContext.h"

#include <optional>
#include <unordered_map>
#include <unordered_set>

namespace engine {

class GlBackend final : public Backend {
public:
    explicit GlBackend(std::unique_ptr<GlContext> context);
    ~GlBackend() override;

    unsigned MakeTexture(const TextureInfo& info) override;
    void SetSampling(unsigned texture, const TextureInfo& info) override;
    void WriteTexture(unsigned texture, const TextureInfo& info, int x, int y, int width,
                      int height, const std::uint8_t* pixels) override;
    void ReadTexture(unsigned texture, const TextureInfo& info, int x, int y, int width, int height,
                     std::uint8_t* pixels) override;
    void DeleteTexture(unsigned texture) override;
    unsigned BeginReading(unsigned texture, int width, int height) override;
    bool FinishReading(unsigned reading, std::span<std::uint8_t> pixels) override;

    unsigned MakeTarget(const TargetInfo& info) override;
    void DeleteTarget(unsigned target) override;
    void SetTarget(unsigned target, int width, int height) override;
    void SetPart(int x, int y, int width, int height) override;
    void ClearTarget(const float* colour) override;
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
    void Draw(unsigned mesh, int first, int count, int copies) override;

    void Present(unsigned target, int width, int height) override;

private:
    struct Mesh {
        unsigned vertices = 0, indices = 0;
    };

    // What is drawn with several samples for each pixel has buffers of its own, whose mean is taken
    // over when others read it.
    struct Target {
        unsigned depthBuffer = 0;
        unsigned samples = 0, colourSamples = 0, depthSamples = 0;
        int width = 0, height = 0;
        bool hasColour = true, hasDepthTexture = false, isStale = false;
    };
    void Bind(unsigned texture);
    void TakeSamples(unsigned target);
    unsigned DrawnBuffer(unsigned target) const;

    std::unique_ptr<GlContext> context_;
    std::unordered_map<unsigned, Mesh> meshes_;    // by vertex array
    std::unordered_map<unsigned, Target> targets_; // by framebuffer
    std::unordered_map<unsigned, void*> readings_; // by buffer: what tells when it is filled
    std::unordered_set<unsigned> staleMipMaps_;    // textures written since they were made
    std::vector<unsigned> bound_{0};               // the texture of each unit
    std::optional<DrawState> state_;               // as it is set
    unsigned program_ = 0;
    unsigned target_ = 0;
    unsigned reader_ = 0; // a framebuffer to read and clear textures through
    bool canBeBright_ = false;
};

} // namespace engine
