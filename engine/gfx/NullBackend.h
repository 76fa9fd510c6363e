// NullBackend: for runs that need no picture. Textures keep their pixels; drawing does nothing.
#pragma once

#include "engine/gfx/Backend.h"

#include <cstdlib>
#include <memory>
#include <unordered_map>

namespace engine {

// Takes the numbers of all its objects from one counter. Only textures and readings have anything
// stored under theirs; targets, meshes and programs are mere numbers, which the empty methods
// ignore.
class NullBackend final : public Backend {
public:
    unsigned MakeTexture(const TextureInfo&) override { return Tag(++last_); }
    void SetSampling(unsigned, const TextureInfo&) override {}
    void WriteTexture(unsigned texture, const TextureInfo& info, int x, int y, int width,
                      int height, const std::uint8_t* pixels) override;
    void ReadTexture(unsigned texture, const TextureInfo& info, int x, int y, int width, int height,
                     std::uint8_t* pixels) override;
    // A texture that was never written has no entry, and erasing it does nothing. Readings already
    // begun have their own copy and can still finish.
    void DeleteTexture(unsigned texture) override { pixels_.erase(texture); }
    unsigned BeginReading(unsigned texture, int width, int height) override;
    bool FinishReading(unsigned reading, std::span<std::uint8_t> pixels) override;

    unsigned MakeTarget(const TargetInfo&) override { return Tag(++last_); }
    void DeleteTarget(unsigned) override {}
    void SetTarget(unsigned, int, int) override {}
    void SetPart(int, int, int, int) override {}
    void ClearTarget(const float*) override {}
    void CopyTarget(unsigned, int, int, unsigned, int, int) override {}

    unsigned MakeMesh(const std::vector<VertexField>&, int) override { return Tag(++last_); }
    void SetVertices(unsigned, std::span<const std::byte>, bool) override {}
    void UpdateVertices(unsigned, std::size_t, std::span<const std::byte>) override {}
    void SetIndices(unsigned, std::span<const std::uint32_t>) override {}
    void DeleteMesh(unsigned) override {}

    Result<ShaderProgram> MakeProgram(const std::string&, const std::string&) override {
        // Succeeds whatever the sources say, since they aren't looked at, and reports no uniforms.
        return ShaderProgram{.handle = Tag(++last_), .uniforms = {}};
    }
    void DeleteProgram(unsigned) override {}

    void UseProgram(unsigned, const DrawState&) override {}
    void SetUniform(const Uniform&, const float*, int) override {}
    void SetTexture(int, unsigned) override {}
    void Draw(unsigned, int, int, int) override {}

    void Present(unsigned, int, int) override {}

    // Taken over when a reading begins; changing it doesn't affect those under way.
    int readingTakes = 0; // frames that a reading takes, as on phones

private:
    // Raised before each use, so the first number is 1.
    unsigned last_ = 0;
    // The blocks come from std::calloc, so they must go back through std::free, not delete[].
    struct Free {
        void operator()(void* memory) const { std::free(memory); }
    };
    // Of textures ever written. As in a driver, what isn't written yet takes neither time nor memory.
    std::unordered_map<unsigned, std::unique_ptr<std::uint8_t[], Free>> pixels_;
    struct Reading {
        std::vector<std::uint8_t> pixels;
        int frames = 0; // that it still takes
    };
    // Keyed by the plain number, which FinishReading gets back with Name(), while pixels_ is keyed
    // by the handle as callers hold it. An entry lives until its reading finishes.
    std::unordered_map<unsigned, Reading> readings_;
};

} // namespace engine
