// Backend: what the classes of this folder ask of the graphics processor. GlBackend draws,
// NullBackend keeps pixels and does nothing else.
#pragma once

#include "engine/base/Errors.h"
#include "engine/gfx/MeshBuffer.h"
#include "engine/gfx/Shader.h"
#include "engine/gfx/Texture.h"

#include <memory>

namespace engine {

struct Uniform {
    enum class Type { Float, Int, Vector2, Vector3, Vector4, Matrix, Texture };
    ValueName name;
    Type type;
    int location;
    int count = 1; // of an array
    int unit = 0;  // Texture: which one it reads

    // What it was last set to, and where that stood.
    enum class Source { Own, OfMaterial, Shared, Default };
    Source source = Source::Own;
    Ref<Texture> texture{};
};

struct TargetInfo {
    unsigned texture = 0;
    unsigned depthTexture = 0; // 0 for a depth that nobody reads
    TextureInfo::Format format = TextureInfo::Format::RGBA8;
    bool hasDepth = false;
    int width = 1, height = 1;
    int samples = 1;
};

struct DrawState {
    BlendFactor source = BlendFactor::One, destination = BlendFactor::Zero;
    bool writesDepth = true, testsDepth = true;
    int cull = 2; // 0 none, 1 front, 2 back
    bool operator==(const DrawState&) const = default;
};

struct ShaderProgram {
    unsigned handle = 0; // 0 when it doesn't compile
    std::vector<Uniform> uniforms;

    // The versions of the tables that its uniforms were last set from: the object's own, the
    // material's and the shared one.
    unsigned setFrom[3] = {~0u, ~0u, ~0u};
    DrawState state{}; // as they had it
};

// Handles are numbers above 0. The classes that hold them may outlive the backend, so each handle
// carries the number of the backend that made it, and others ignore it.
class Backend {
public:
    Backend();
    virtual ~Backend() = default;

    // Where pixels are given or returned, rows run from the bottom and have no gaps.
    virtual unsigned MakeTexture(const TextureInfo& info) = 0;
    virtual void SetSampling(unsigned texture, const TextureInfo& info) = 0;
    virtual void WriteTexture(unsigned texture, const TextureInfo& info, int x, int y, int width,
                              int height, const std::uint8_t* pixels) = 0;
    virtual void ReadTexture(unsigned texture, const TextureInfo& info, int x, int y, int width,
                             int height, std::uint8_t* pixels) = 0;
    virtual void DeleteTexture(unsigned texture) = 0;
    // The same without waiting, for four bytes a pixel: Finish says false until they are there, then
    // gives them and forgets the reading.
    virtual unsigned BeginReading(unsigned texture, int width, int height) = 0;
    virtual bool FinishReading(unsigned reading, std::span<std::uint8_t> pixels) = 0;

    virtual unsigned MakeTarget(const TargetInfo& info) = 0;
    virtual void DeleteTarget(unsigned target) = 0;
    virtual void SetTarget(unsigned target, int width, int height) = 0;
    virtual void SetPart(int x, int y, int width, int height) = 0;
    virtual void ClearTarget(const float* colour) = 0; // and its depth; only that without a colour
    // The whole of one target into the whole of another, smoothly scaled.
    virtual void CopyTarget(unsigned from, int width, int height, unsigned to, int toWidth,
                            int toHeight) = 0;

    virtual unsigned MakeMesh(const std::vector<VertexField>& fields, int bytesPerVertex) = 0;
    virtual void SetVertices(unsigned mesh, std::span<const std::byte> bytes, bool streaming) = 0;
    virtual void UpdateVertices(unsigned mesh, std::size_t offset,
                                std::span<const std::byte> bytes) = 0;
    virtual void SetIndices(unsigned mesh, std::span<const std::uint32_t> indices) = 0;
    virtual void DeleteMesh(unsigned mesh) = 0;

    virtual Result<ShaderProgram> MakeProgram(const std::string& vertex,
                                              const std::string& fragment) = 0;
    virtual void DeleteProgram(unsigned program) = 0;

    virtual void UseProgram(unsigned program, const DrawState& state) = 0;
    virtual void SetUniform(const Uniform& uniform, const float* values, int count) = 0;
    virtual void SetTexture(int unit, unsigned texture) = 0;
    virtual void Draw(unsigned mesh, int first, int count, int copies) = 0;

    virtual void Present(unsigned target, int width, int height) = 0;

protected:
    unsigned Tag(unsigned name) const { return name | generation_ << 24; }
    // The name within this backend; 0 for handles of another.
    unsigned Name(unsigned handle) const {
        return handle >> 24 == generation_ ? handle & 0xffffff : 0;
    }

private:
    unsigned generation_;
};

} // namespace engine
