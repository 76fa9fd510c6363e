/*
 * Turns the quads that a paint keeps into vertices, appended to one growing array. The public
 * Write skips what can't be seen and picks each quad's texture slot; the private one widens the
 * quad for its soft edge, places it by the paint's matrix and then drops it, cuts it or takes it
 * whole, depending on the clip's bounds. Both ways end in Emit, which copies the values shared by
 * the quad and adds those of the corner. Corners leave four at a time in the order of PaintQuad,
 * also after a cut.
 */
#include "engine/gfx/PaintWriter.h"

#include "engine/gfx/PaintQuad.h"

#include <algorithm>
#include <cmath>
#include <cstddef>

namespace engine {

namespace {

std::uint32_t Pack(Colour colour, float alpha) {
    auto byte = [](float part) { // 0 also for what is no number
        // The order of the arguments matters: 0 < NaN is false, so std::max gives back its first
        // one, the 0. Adding 0.5 rounds to the nearest: 0.5 * 255 + 0.5 gives 128.
        return std::uint32_t(std::min(std::max(0.0f, part), 1.0f) * 255 + 0.5f);
    };
    return byte(colour.r) | byte(colour.g) << 8 | byte(colour.b) << 16 |
           byte(colour.a * alpha) << 24;
}

// The corner of a blurred shape is about as round as this.
Radii Softened(const Radii& radii, float blur, Vector2 half) {
    float most = std::min(half.x, half.y);
    // Radius and blur add up like the short sides of a right triangle: 3 and 4 give 5, and a
    // square corner with a blur of 24 gets 24. Half the shorter side is the limit, as two corners
    // meet there.
    auto soften = [&](float radius) { return std::min(std::hypot(radius, blur), most); };
    return {soften(radii.topLeft), soften(radii.topRight), soften(radii.bottomRight),
            soften(radii.bottomLeft)};
}

// How far a blur's edge reaches in all, in parts of the blur. With it, the curve of the shader is as
// steep in its middle as a Gaussian of half the blur.
constexpr float BlurReach = 2.35f;

// Moves the corners that lie on the shape's outer edges outwards, to make room for the soft edge;
// the picture goes on at the same scale.
void Grow(std::array<PaintQuad::Corner, 4>& corners, const Rect& area, float by) {
    float width = corners[1].place.x - corners[0].place.x;
    float height = corners[2].place.y - corners[0].place.y;
    // Only in an upright quad does u follow x alone and v follow y alone, so that two corners tell
    // the picture's scale. Asking for a size above 0 also keeps the divisions below from dividing
    // by zero.
    bool upright = corners[0].place.x == corners[2].place.x &&
                   corners[0].place.y == corners[1].place.y && width > 0 && height > 0;
    Vector2 perUnit;
    if (upright)
        perUnit = {(corners[1].uv.x - corners[0].uv.x) / width,
                   (corners[2].uv.y - corners[0].uv.y) / height};
    constexpr float Near = 1e-3f;
    auto outwards = [&](float place, float low, float high) {
        // The tolerance grows with the area: 0.2 units when it is 200 wide. Corners further
        // inside, where parts of one shape join, get 0 and stay where they are, so the parts still
        // meet.
        float near = Near * std::max(1.0f, high - low);
        return place <= low + near ? -by : place >= high - near ? by : 0;
    };
    for (PaintQuad::Corner& corner : corners) {
        Vector2 out{outwards(corner.place.x, area.x, area.Right()),
                    outwards(corner.place.y, area.y, area.Top())};
        corner.place += out;
        corner.uv += out * perUnit;
    }
}

} // namespace

std::vector<VertexField> PaintVertex::Fields() {
    using Type = VertexField::Type;
    // Location, number of parts, type, offset. Three entries span several members: 5 takes the
    // four radii, 6 takes `line` and `soft`, 7 takes `slot`, `kind`, `clip` and `premultiplied`.
    // Those must stay next to each other in PaintVertex, in this order.
    return {{0, 3, Type::Float, offsetof(PaintVertex, place)},
            {1, 2, Type::Float, offsetof(PaintVertex, uv)},
            {2, 2, Type::Float, offsetof(PaintVertex, spot)},
            {3, 4, Type::Fraction, offsetof(PaintVertex, colour)},
            {4, 2, Type::Float, offsetof(PaintVertex, half)},
            {5, 4, Type::Float, offsetof(PaintVertex, radii)},
            {6, 2, Type::Float, offsetof(PaintVertex, line)},
            {7, 4, Type::Byte, offsetof(PaintVertex, slot)}};
}

void PaintWriter::Write(const Paint& paint, std::span<const std::uint8_t> slots, std::uint8_t clip,
                        std::size_t first, std::size_t end) {
    const Matrix4& place = paint.place_;
    float scale = Vector3{place.m[0], place.m[1], place.m[2]}.Length();
    // Leaving here also keeps the division by `scale` further down away from zero.
    if (scale < 1e-6f || paint.alpha_ <= 0)
        return;
    for (; first < std::min(end, paint.quads_.size()); ++first) {
        const PaintQuad& quad = paint.quads_[first];
        PaintVertex common;
        common.clip = clip;
        common.kind = std::uint8_t(quad.kind);
        if (quad.texture >= 0) {
            // `slots` is indexed like the paint's textures, so it must be at least as long. A quad
            // without a texture keeps slot 0.
            common.slot = slots[quad.texture];
            if (const Texture* texture = paint.textures_[quad.texture].Get())
                common.premultiplied = texture->Info().alpha == TextureInfo::Alpha::Premultiplied;
            else
                continue; // gone since
        }
        // One pixel in the element's own units: with 2 units a pixel and an element scaled by 4,
        // it is 0.5. The scale is taken from one axis and stands for both.
        Write(paint, quad, unitsPerPixel / scale, common);
    }
}

void PaintWriter::Write(const Paint& paint, const PaintQuad& quad, float pixel,
                        PaintVertex common) {
    // A copy, because Grow moves the corners and the paint's own quads must stay as they are for
    // the next writing.
    std::array<PaintQuad::Corner, 4> corners = quad.corners;
    common.line = quad.line;
    if (quad.kind == PaintQuad::Kind::Distances) {
        // Glyphs made of distances have no use for the size of the area, so `half` carries range
        // and boldness instead. Their corners aren't moved outwards.
        common.half = {quad.range, quad.grow};
        common.soft = quad.blur * BlurReach;
    } else if (quad.smooth) {
        common.half = quad.area.Size() / 2;
        // Radii are fitted before they are softened: 48 on all corners of an area 60 high, and at
        // least as wide, shrinks by 60 / 96 to 30.
        common.radii = quad.radii.FittedTo(quad.area.Size());
        if (quad.blur > 0) {
            common.radii = Softened(common.radii, quad.blur, common.half);
            common.soft = quad.blur * BlurReach;
        }
        // Half of the soft edge lies outside the area: a blur of 24 reaches 24 * 2.35 / 2 = 28.2
        // units out. The extra pixel leaves room for smoothing, also where there is no blur.
        Grow(corners, quad.area, pixel + common.soft / 2);
    } else {
        common.half = {1e6f, 1e6f}; // so that no edge is anywhere near
    }

    // The middle of the whole shape, not of this quad, so that `spot` runs on evenly from one part
    // of the shape to the next.
    Vector2 centre = quad.area.Centre();
    std::array<Point, 4> points;
    Vector2 low{1e30f, 1e30f}, high{-1e30f, -1e30f};
    for (std::size_t i = 0; i < 4; ++i) {
        const PaintQuad::Corner& corner = corners[i];
        points[i] = {paint.place_.Point(corner.place), corner.uv, corner.place - centre,
                     corner.colour.WithAlpha(corner.colour.a * paint.alpha_)};
        low = {std::min(low.x, points[i].place.x), std::min(low.y, points[i].place.y)};
        high = {std::max(high.x, points[i].place.x), std::max(high.y, points[i].place.y)};
    }

    if (paint.clip_) {
        const Rect& bounds = paint.clip_->bounds;
        // Compares the box around the placed corners. A turned quad may pass this test and still
        // lie outside; EmitInside then keeps no points and emits nothing.
        if (low.x >= bounds.Right() || high.x <= bounds.x || low.y >= bounds.Top() ||
            high.y <= bounds.y)
            return;
        if (low.x < bounds.x || high.x > bounds.Right() || low.y < bounds.y ||
            high.y > bounds.Top())
            return EmitInside(bounds, points, common);
    }
    for (const Point& point : points)
        Emit(point, common);
}

void PaintWriter::Emit(const Point& point, const PaintVertex& common) {
    PaintVertex& vertex = vertices.emplace_back(common);
    vertex.place = point.place;
    vertex.uv = point.uv;
    vertex.spot = point.spot;
    vertex.colour = Pack(point.colour, 1);
}

// Cuts the quad along the four sides of the bounds, whatever way it is turned.
void PaintWriter::EmitInside(const Rect& bounds, std::span<const Point, 4> corners,
                             const PaintVertex& common) {
    // The last two corners are swapped so that the points go round the quad instead of crossing
    // it. Each of the four sides adds at most one point to a convex shape, hence room for 4 + 4.
    std::array<Point, 8> shape{corners[0], corners[1], corners[3], corners[2]}, cut;
    std::size_t count = 4;
    for (int side = 0; side < 4; ++side) {
        // How far inside of this side a point is.
        auto inside = [&](const Point& point) {
            switch (side) {
            case 0: return point.place.x - bounds.x;
            case 1: return bounds.Right() - point.place.x;
            case 2: return point.place.y - bounds.y;
            default: return bounds.Top() - point.place.y;
            }
        };
        std::size_t kept = 0;
        for (std::size_t i = 0; i < count; ++i) {
            const Point &from = shape[i], &to = shape[(i + 1) % count];
            float a = inside(from), b = inside(to);
            if (a >= 0)
                cut[kept++] = from;
            if ((a >= 0) != (b >= 0)) {
                // Where the edge crosses the side: with 3 inside and 1 outside, t = 3 / (3 + 1) =
                // 0.75. The signs differ here, so a - b isn't zero.
                float t = a / (a - b);
                cut[kept++] = {
                    Vector3::Lerp(from.place, to.place, t), Vector2::Lerp(from.uv, to.uv, t),
                    Vector2::Lerp(from.spot, to.spot, t), Colour::Lerp(from.colour, to.colour, t)};
            }
        }
        shape = cut;
        // With 5 points the fan below emits 0, 1, 3, 2 and then 0, 3, 4, 4. Fewer than 3 emit
        // nothing.
        count = kept;
    }
    // A fan of quads around the first corner; the last may be a triangle.
    for (std::size_t i = 1; i + 1 < count; i += 2)
        for (std::size_t corner : {std::size_t(0), i, std::min(i + 2, count - 1), i + 1})
            Emit(shape[corner], common);
}

} // namespace engine
