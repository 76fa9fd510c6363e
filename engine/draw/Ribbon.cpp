/*
 * Gathers corners and triangle indices in memory and hands them to a streaming buffer. A user
 * calls Clear(), adds cards, edges or triangles, then WriteTo(), and must be done before anyone
 * else takes the one Scratch(). The colour ramp and the two default materials for such shapes are
 * here too.
 */
#include "engine/draw/Ribbon.h"

#include "engine/base/PerWorld.h"
#include "engine/draw/MeshLayout.h"

#include <cmath>

namespace engine {

Ribbon& Ribbon::Scratch() {
    static Ribbon ribbon;
    return ribbon;
}

void Ribbon::Clear() {
    corners_.clear();
    triangles_.clear();
    count_ = 0;
}

void Ribbon::Add(Vector3 place, Vector2 uv, Colour colour) {
    MeshLayout::Append(corners_, place, uv, colour);
    ++count_;
}

void Ribbon::AddCard(Vector3 centre, Vector3 x, Vector3 y, const Rect& uv, Colour colour) {
    std::uint32_t first = count_;
    Add(centre - x - y, {uv.x, uv.y}, colour);
    Add(centre - x + y, {uv.x, uv.Top()}, colour);
    Add(centre + x + y, {uv.Right(), uv.Top()}, colour);
    Add(centre + x - y, {uv.Right(), uv.y}, colour);
    // Two triangles share the diagonal from the first corner to the third. A second card starts at
    // 4 and gives 4, 5, 6, 4, 6, 7.
    for (std::uint32_t corner : {0, 1, 2, 0, 2, 3})
        triangles_.push_back(first + corner);
}

void Ribbon::AddEdge(Vector3 left, Vector3 right, float along, Colour colour, bool begins) {
    std::uint32_t first = count_;
    Add(left, {along, 1}, colour);
    Add(right, {along, 0}, colour);
    // Joins the two corners before these to the new ones: with first = 2 that is 0, 2, 1 and 1, 2,
    // 3. So an edge that doesn't begin a band must directly follow another edge.
    if (!begins)
        for (std::uint32_t corner : {first - 2, first, first - 1, first - 1, first, first + 1})
            triangles_.push_back(corner);
}

void Ribbon::AddTriangle(Vector3 a, Vector3 b, Vector3 c, Colour colour) {
    for (Vector3 corner : {a, b, c}) {
        // The index goes in first, because Add() counts on.
        triangles_.push_back(count_);
        Add(corner, {0.5f, 0.5f}, colour);
    }
}

void Ribbon::WriteTo(std::unique_ptr<MeshBuffer>& buffer) {
    if (!buffer)
        buffer = std::make_unique<MeshBuffer>(MeshLayout::Fields(false),
                                              MeshLayout::BytesPerPoint(false),
                                              MeshBuffer::Use::Streaming);
    buffer->SetVertices(corners_);
    buffer->SetIndices(triangles_);
}

Colour ColourAt(const std::vector<Colour>& colours, float part) {
    if (colours.empty())
        return {};
    // With three colours, part 0.75 gives place 1.5, halfway between the second and the third. At
    // part 1 there is no next colour, so the last is mixed with itself.
    float place = std::clamp(part, 0.0f, 1.0f) * float(colours.size() - 1);
    auto low = std::size_t(place);
    return Colour::Lerp(colours[low], colours[std::min(low + 1, colours.size() - 1)],
                        place - float(low));
}

static Ref<Material> Soft(Ref<Material>& material, std::string_view keyword) {
    // Made at the first call and then shared by all who ask in this world, so a change to it shows
    // on all of them.
    if (!material) {
        material = Create<Material>("particle");
        material->SetKeyword(keyword, true);
    }
    return material;
}

Ref<Material> SoftDots() {
    static PerWorld<Ref<Material>> dots;
    return Soft(*dots, "DOT");
}

Ref<Material> SoftBand() {
    static PerWorld<Ref<Material>> band;
    return Soft(*band, "BAND");
}

} // namespace engine
