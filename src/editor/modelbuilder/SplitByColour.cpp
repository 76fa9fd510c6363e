#include "editor/modelbuilder/SplitByColour.h"

#include "engine/draw/Mesh.h"
#include "engine/gfx/Material.h"

#include <algorithm>

using engine::Material;

// Triangles of one colour, whatever shade lies on them.
struct Part {
    Colour hue;       // as bright as can be
    float bright = 0; // its brightest point
    std::vector<std::uint32_t> triangles{};
};

static float Brightness(Colour c) { return std::max({c.r, c.g, c.b, 0.001f}); }

static Part& PartOf(std::vector<Part>& parts, Colour colour) {
    constexpr float same = 0.25f;
    const float bright = Brightness(colour);
    const Colour hue{colour.r / bright, colour.g / bright, colour.b / bright};
    auto found = std::ranges::find_if(parts, [&](const Part& part) {
        return std::max({std::abs(part.hue.r - hue.r), std::abs(part.hue.g - hue.g),
                         std::abs(part.hue.b - hue.b)}) < same;
    });
    Part& part = found != parts.end() ? *found : parts.emplace_back(Part{.hue = hue});
    part.bright = std::max(part.bright, bright);
    return part;
}

static Ref<Material> Tinted(const Ref<Material>& material, const Part& part) {
    auto tinted = material->Copy();
    const Colour own = material->GetColour("_BaseColor");
    tinted->SetColour("_BaseColor",
                      {own.r * part.hue.r * part.bright, own.g * part.hue.g * part.bright,
                       own.b * part.hue.b * part.bright, own.a});
    return tinted;
}

void SplitByColour(engine::Mesh& mesh, std::vector<Ref<Material>>& materials) {
    const auto colours = mesh.Colours();
    if (colours.empty())
        return;
    std::vector<Ref<Material>> tinted;
    std::vector<Part> all;
    for (int i = 0; i < mesh.SubMeshCount(); ++i) {
        std::vector<Part> parts;
        const auto& corners = mesh.Triangles(i);
        for (std::size_t c = 0; c + 2 < corners.size(); c += 3) {
            auto& triangles = PartOf(parts, colours[corners[c]]).triangles;
            triangles.insert(triangles.end(), &corners[c], &corners[c] + 3);
        }
        for (const Part& part : parts) {
            tinted.push_back(Tinted(materials[std::size_t(i)], part));
            all.push_back(part);
        }
    }
    mesh.SetColours({});
    mesh.SetSubMeshCount(int(all.size()));
    for (std::size_t i = 0; i < all.size(); ++i)
        mesh.SetTriangles(int(i), all[i].triangles);
    materials = tinted;
}
