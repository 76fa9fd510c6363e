/*
 * Sorts the triangles of each sub-mesh into parts of similar colour and moves those colours into
 * materials. For each triangle, SplitByColour takes a colour from its points and from Covering,
 * and PartOf finds or opens the part it belongs to; Tinted then makes one material for each part.
 * The mesh is rewritten only after everything has been read. On entry, materials needs an entry
 * for each sub-mesh; on return it follows the order of the new ones.
 */
#include "editor/modelbuilder/SplitByColour.h"

#include "engine/draw/Mesh.h"
#include "engine/gfx/Material.h"
#include "engine/gfx/TextureImage.h"

#include <algorithm>
#include <cmath>

using engine::Material;

namespace {

// The picture of a surface, as far as each triangle shows it.
class Covering {
public:
    Covering(const engine::Mesh& mesh, const Material& material)
        : uvs_(mesh.Uvs()), scale_(material.TextureScale("_BaseMap")),
          offset_(material.TextureOffset("_BaseMap")) {
        auto texture = material.GetTexture("_BaseMap");
        // Where the picture is plain white or the points lack a uv each, picture_ stays empty and
        // IsThere is false, so the colours of the points decide alone.
        if (texture && texture != engine::Texture::White() && uvs_.size() == mesh.Points().size())
            picture_ = engine::ReadImage(*texture);
    }
    bool IsThere() const { return !picture_.IsEmpty(); }

    // Of ten places, evenly spread.
    Colour Average(const std::uint32_t* corners) const {
        constexpr int rows = 4, places = rows * (rows + 1) / 2;
        Colour sum{0, 0, 0, 1};
        for (int i = 0; i < rows; ++i)
            for (int j = 0; i + j < rows; ++j) {
                // The weights are 1/12, 4/12, 7/12 or 10/12, and the third corner gets at least
                // 1/12, so all ten places lie inside the triangle.
                const float a = (float(i) + 1 / 3.f) / rows, b = (float(j) + 1 / 3.f) / rows;
                const auto* byte = At(uvs_[corners[0]] * a + uvs_[corners[1]] * b +
                                      uvs_[corners[2]] * (1 - a - b));
                sum.r += float(byte[0]) / 255 / places;
                sum.g += float(byte[1]) / 255 / places;
                sum.b += float(byte[2]) / 255 / places;
            }
        return sum;
    }

private:
    const std::uint8_t* At(Vector2 uv) const {
        auto pixel = [](float along, int size) {
            // Pictures repeat: of 8 pixels, 1.25 gives pixel 2 and -0.25 gives pixel 6. The clamp
            // catches a fraction that rounds up to 1.
            return std::clamp(int((along - std::floor(along)) * float(size)), 0, size - 1);
        };
        return picture_.At(pixel(uv.x * scale_.x + offset_.x, picture_.Width()),
                           pixel(1 - uv.y * scale_.y - offset_.y, picture_.Height()));
    }

    // Only a reference, so a Covering must not outlive its mesh.
    const std::vector<Vector2>& uvs_;
    Vector2 scale_, offset_;
    engine::Image picture_;
};

// Triangles of one colour. Points are shaded: theirs count by their hue, as bright as can be.
struct Part {
    Colour hue;
    float bright = 0; // its brightest point
    std::vector<std::uint32_t> triangles{};
};

} // namespace

// The floor keeps PartOf from dividing by zero when a colour is black.
static float Brightness(Colour c) { return std::max({c.r, c.g, c.b, 0.001f}); }

// The nearest one, once there are as many as may be.
static Part& PartOf(std::vector<Part>& parts, std::size_t most, Colour colour, float bright) {
    constexpr float same = 0.25f;
    const Colour hue{colour.r / bright, colour.g / bright, colour.b / bright};
    auto apart = [&](const Part& part) {
        return std::max({std::abs(part.hue.r - hue.r), std::abs(part.hue.g - hue.g),
                         std::abs(part.hue.b - hue.b)});
    };
    auto nearest = std::ranges::min_element(parts, {}, apart);
    // An empty list has no nearest part, so that is asked first. Hues whose channels differ by
    // less than 0.25 share a part: (1, 0.5, 0.2) and (1, 0.7, 0.2) do. The returned reference
    // holds only until the next insertion.
    if (nearest == parts.end() || (parts.size() < most && apart(*nearest) >= same))
        nearest = parts.insert(parts.end(), Part{.hue = hue});
    nearest->bright = std::max(nearest->bright, bright);
    return *nearest;
}

static Ref<Material> Tinted(const Ref<Material>& material, const Part& part) {
    auto tinted = material->Copy();
    // The picture's average is already in the hue, so keeping the picture would apply it twice.
    // The copy leaves the original material unchanged.
    tinted->SetTexture("_BaseMap", {});
    const Colour own = material->GetColour("_BaseColor");
    tinted->SetColour("_BaseColor",
                      {own.r * part.hue.r * part.bright, own.g * part.hue.g * part.bright,
                       own.b * part.hue.b * part.bright, own.a});
    return tinted;
}

void SplitByColour(engine::Mesh& mesh, std::vector<Ref<Material>>& materials) {
    constexpr int room = 8; // models of too many surfaces can't be joined with others
    // Three sub-meshes may have two parts each, six in all. Ten would get none by the division, so
    // one is the least.
    const auto most = std::size_t(std::max(1, room / mesh.SubMeshCount()));
    const auto colours = mesh.Colours();
    std::vector<Ref<Material>> tinted;
    std::vector<Part> all;
    for (int i = 0; i < mesh.SubMeshCount(); ++i) {
        std::vector<Part> parts;
        const auto& material = materials[std::size_t(i)];
        const Covering covering(mesh, *material);
        const auto& corners = mesh.Triangles(i);
        for (std::size_t c = 0; c + 2 < corners.size(); c += 3) {
            // The first corner speaks for the whole triangle.
            Colour colour = colours.empty() ? Colour::White : colours[corners[c]];
            float bright = Brightness(colour);
            if (covering.IsThere()) {
                colour = colour * covering.Average(&corners[c]);
                // Keeps pictures from being compared by hue alone: greys of 0.2 and 0.8 stay
                // apart, whereas as colours of points both would become white.
                bright = 1;
            }
            auto& part = PartOf(parts, most, colour, bright);
            part.triangles.insert(part.triangles.end(), &corners[c], &corners[c] + 3);
        }
        // A sub-mesh without triangles has no parts, so it vanishes together with its material.
        for (const Part& part : parts) {
            tinted.push_back(Tinted(material, part));
            all.push_back(part);
        }
    }
    mesh.SetColours({});
    mesh.SetSubMeshCount(int(all.size()));
    for (std::size_t i = 0; i < all.size(); ++i)
        mesh.SetTriangles(int(i), all[i].triangles);
    materials = tinted;
}
