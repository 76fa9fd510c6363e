// The parts of a shape that Paint::AddFilled shows.
#include "engine/gfx/Paint.h"
#include "engine/gfx/PaintQuad.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

// A sector around a pivot. Angles are counted where a quarter of the turn ends in a corner of the
// area, however long its sides are.
struct Sector {
    Vector2 pivot;              // in parts of the area
    Vector2 scale;              // from parts of the area to the space of the angles
    float start = 0, sweep = 0; // degrees, against the clock

    explicit Sector(const PaintFill& fill) {
        int origin = fill.origin & 3;
        float turn = 360;
        if (fill.kind == PaintFill::Kind::Quarter) {
            const Vector2 corners[] = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
            pivot = corners[origin];
            scale = {1, 1};
            turn = 90;
            start = origin * -90.0f;
        } else if (fill.kind == PaintFill::Kind::Half) {
            const Vector2 sides[] = {{0.5f, 0}, {0, 0.5f}, {0.5f, 1}, {1, 0.5f}};
            pivot = sides[origin];
            scale = origin % 2 ? Vector2{1, 2} : Vector2{2, 1};
            turn = 180;
            start = origin * -90.0f;
        } else {
            pivot = {0.5f, 0.5f};
            scale = {2, 2};
            start = origin * 90.0f - 90;
        }
        if (fill.clockwise && turn < 360)
            start += turn;
        sweep = turn * fill.amount * (fill.clockwise ? -1 : 1);
    }

    // Where a ray from the pivot leaves the area, in parts of it.
    Vector2 Edge(float degrees) const {
        Vector2 way{std::cos(degrees * DegreesToRadians), std::sin(degrees * DegreesToRadians)};
        way = {way.x / scale.x, way.y / scale.y};
        auto reach = [](float from, float way) {
            return std::abs(way) < 1e-6f ? 1e6f : ((way > 0 ? 1 : 0) - from) / way;
        };
        return pivot + way * std::min(reach(pivot.x, way.x), reach(pivot.y, way.y));
    }

    // The edge of the area from the start to the end of the sweep, with the corners between.
    std::vector<Vector2> Outline() const {
        std::vector<float> angles{start, start + sweep};
        for (Vector2 corner : {Vector2{0, 0}, {1, 0}, {1, 1}, {0, 1}}) {
            Vector2 way = (corner - pivot) * scale;
            if (way.Length() < 1e-3f)
                continue;
            float angle = std::atan2(way.y, way.x) * RadiansToDegrees;
            float along = WrapAngle(sweep > 0 ? angle - start : start - angle);
            if (along > 0.01f && along < std::abs(sweep) - 0.01f)
                angles.push_back(start + (sweep > 0 ? along : -along));
        }
        std::sort(angles.begin(), angles.end());
        if (sweep < 0)
            std::reverse(angles.begin(), angles.end());
        std::vector<Vector2> points;
        for (float angle : angles)
            points.push_back(Edge(angle));
        return points;
    }
};

} // namespace

void Paint::AddFilled(const PaintShape& shape, const PaintFill& fill) {
    float amount = std::clamp(fill.amount, 0.0f, 1.0f);
    const Rect& area = shape.area;
    if (amount <= 0 || area.width <= 0 || area.height <= 0)
        return;
    if (amount >= 1)
        return Add(shape);

    auto place = [&](Vector2 part) { return area.Low() + part * area.Size(); };
    auto corner = [&](Vector2 part, float opacity = 1) {
        Colour colour =
            shape.bottom ? Colour::Lerp(*shape.bottom, shape.colour, part.y) : shape.colour;
        return PaintQuad::Corner{place(part), shape.uv.Low() + part * shape.uv.Size(),
                                 colour.WithAlpha(colour.a * opacity)};
    };
    auto add = [&](const std::array<PaintQuad::Corner, 4>& corners) {
        PaintQuad quad = Begin(shape);
        quad.corners = corners;
        quads_.push_back(quad);
    };

    if (fill.kind == PaintFill::Kind::Horizontal || fill.kind == PaintFill::Kind::Vertical) {
        float from = fill.origin ? 1 - amount : 0, to = from + amount;
        Vector2 low{from, 0}, high{to, 1};
        if (fill.kind == PaintFill::Kind::Vertical)
            low = {0, from}, high = {1, to};
        add({corner(low), corner({high.x, low.y}), corner({low.x, high.y}), corner(high)});
        // The cut is an edge of the shape, as smooth as the others.
        if (shape.radii.AreZero() && shape.line <= 0)
            quads_.back().area = Rect::FromCorners(place(low), place(high));
        return;
    }

    PaintFill clamped = fill;
    clamped.amount = amount;
    Sector sector(clamped);
    std::vector<Vector2> outline = sector.Outline();
    for (std::size_t i = 0; i + 1 < outline.size(); ++i)
        add({corner(sector.pivot), corner(outline[i]), corner(outline[i + 1]),
             corner(outline[i + 1])});

    // A seam that fades out over one unit makes the two cuts smooth.
    for (bool end : {false, true}) {
        Vector2 edge = end ? outline.back() : outline.front();
        Vector2 way = (place(edge) - place(sector.pivot)).Normalised();
        Vector2 out = (sector.sweep > 0) == end ? Vector2{-way.y, way.x} : Vector2{way.y, -way.x};
        out = {out.x / area.width, out.y / area.height};
        add({corner(sector.pivot), corner(edge), corner(sector.pivot + out, 0),
             corner(edge + out, 0)});
    }
}

} // namespace engine
