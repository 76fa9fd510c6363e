// Ribbon: cards and bands that turn towards the eye, from which particles and trails are made. Part
// of the drawing.
#pragma once

#include "engine/gfx/Material.h"
#include "engine/gfx/MeshBuffer.h"
#include "engine/math/Colour.h"
#include "engine/math/Rect.h"

#include <memory>
#include <vector>

namespace engine {

class Ribbon {
public:
    static Ribbon& Scratch(); // for one piece of work at a time

    void Clear();
    // Around a point, half as wide as x and half as high as y are long.
    void AddCard(Vector3 centre, Vector3 x, Vector3 y, const Rect& uv, Colour colour);
    // A piece of a band, joined to the last one unless it begins a new band.
    void AddEdge(Vector3 left, Vector3 right, float along, Colour colour, bool begins);
    void AddTriangle(Vector3 a, Vector3 b, Vector3 c,
                     Colour colour);                   // as bright as the middle of a dot
    void WriteTo(std::unique_ptr<MeshBuffer>& buffer); // makes it if need be

private:
    void Add(Vector3 place, Vector2 uv, Colour colour);

    std::vector<std::byte> corners_;
    std::vector<std::uint32_t> triangles_;
    std::uint32_t count_ = 0;
};

// Of a row of colours; `part` goes from 0 to 1.
Colour ColourAt(const std::vector<Colour>& colours, float part);

// What particles and trails look like while nobody gives them a material.
Ref<Material> SoftDots();
Ref<Material> SoftBand();

} // namespace engine
