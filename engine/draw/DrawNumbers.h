// DrawNumbers: the places of things and bones, for the vertex shaders of mesh.glsl. They are
// gathered for a whole picture and sent at once, so that equal things can be drawn together. Part
// of the drawing.
#pragma once

#include "engine/gfx/Texture.h"

#include <unordered_map>
#include <vector>

namespace engine {

class DrawNumbers {
public:
    void Clear();
    unsigned Turn() const { return turn_; } // another one after each Clear
    // Room for so many; the first one's place, by which shaders find it. Pointers from At() hold
    // until the next call.
    int Add(std::size_t count);
    Vector4* At(int place) { return &numbers_[place]; }
    // Where something stands that many use, by its key; -1 until somebody has added it.
    int& Shared(std::uint64_t key) { return shared_.try_emplace(key, -1).first->second; }

    void Send(); // to the processor, and notes the texture in Graphics::Shared()

private:
    std::vector<Vector4> numbers_;
    std::unordered_map<std::uint64_t, int> shared_;
    // In turns, since the last picture may still be read.
    Ref<Texture> textures_[3];
    unsigned turn_ = 0;
};

} // namespace engine
