/*
 * Turns shapes into quads with coloured, textured corners. Methods that cut a shape into parts
 * call Begin for what the whole shape shares and SetPart for the corners of each part. The paint
 * list hears of two sorts of change: Changed for contents, place and look, and ChangedStructure
 * for what bears on the draw calls, such as a new texture, the first quad of distances, a backdrop
 * or a shaped clip.
 */
#include "engine/gfx/Paint.h"

#include "engine/gfx/PaintList.h"
#include "engine/gfx/PaintQuad.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace engine {

namespace {

// Runs from `bottom` at the lower edge to `colour` at the top: in an area from y 10 to 30, y 15
// lies a quarter of the way up.
Colour ColourAt(const PaintShape& shape, float y) {
    if (!shape.bottom)
        return shape.colour;
    // Keeps a flat area from dividing by zero.
    float height = std::max(shape.area.height, 1e-6f);
    return Colour::Lerp(*shape.bottom, shape.colour, (y - shape.area.y) / height);
}

} // namespace

// Colours are taken at the part's edges but measured over the whole shape, so the parts of a cut
// shape continue one gradient. Corners go lower left, lower right, upper left, upper right.
void PaintQuad::SetPart(const PaintShape& shape, const Rect& part, const Rect& uv) {
    Colour low = ColourAt(shape, part.y), high = ColourAt(shape, part.Top());
    corners = {{{{part.x, part.y}, {uv.x, uv.y}, low},
                {{part.Right(), part.y}, {uv.Right(), uv.y}, low},
                {{part.x, part.Top()}, {uv.x, uv.Top()}, high},
                {{part.Right(), part.Top()}, {uv.Right(), uv.Top()}, high}}};
}

Paint::Paint() = default;

Paint::~Paint() {
    if (list_)
        list_->Forget(*this);
}

void Paint::Clear() {
    quads_.clear();
    // Must look at the old blur before it is reset, or the list wouldn't learn that the backdrop
    // is gone.
    if (backdropBlur_ > 0)
        ChangedStructure();
    backdropBlur_ = 0;
    Changed();
}

// Textures stay known over Clear(), so that a refill with the same ones keeps the draw calls.
int Paint::Use(const Ref<Texture>& texture) {
    if (!texture)
        return -1;
    // New textures go at the end, so the indices held by earlier quads stay right.
    auto known = std::find(textures_.begin(), textures_.end(), texture);
    if (known == textures_.end()) {
        known = textures_.insert(textures_.end(), texture);
        ChangedStructure();
    }
    return int(known - textures_.begin());
}

// Builds the list anew in order of first use and renumbers the quads: with A, B, C known and quads
// using C then A, it becomes C, A, and their indices 2 and 0 become 0 and 1. Whether distances are
// used is found again on the way.
void Paint::ForgetUnusedTextures() {
    if (textures_.empty())
        return;
    // The old list must stay until the end, since the quads' indices still refer to it.
    std::vector<Ref<Texture>> before = std::exchange(textures_, {});
    distances_ = false;
    for (PaintQuad& quad : quads_)
        if (quad.texture >= 0) {
            const Ref<Texture>& texture = before[quad.texture];
            auto known = std::find(textures_.begin(), textures_.end(), texture);
            if (known == textures_.end())
                known = textures_.insert(textures_.end(), texture);
            quad.texture = int(known - textures_.begin());
            distances_ |= quad.kind == PaintQuad::Kind::Distances;
        }
}

// The area is the whole shape's even if the corners will cover only a part. The caller still has
// to set the corners and store the quad.
PaintQuad Paint::Begin(const PaintShape& shape) {
    PaintQuad quad;
    quad.area = shape.area;
    quad.radii = shape.radii;
    quad.line = shape.line;
    quad.blur = shape.blur;
    quad.texture = Use(shape.texture);
    quad.smooth = shape.edges == PaintShape::Edges::Smooth;
    if (shape.distanceRange > 0) {
        quad.kind = PaintQuad::Kind::Distances;
        quad.range = shape.distanceRange;
        quad.grow = shape.grow;
        quad.smooth = false;
        // Only the first such quad changes the structure; the flag outlasts Clear(), as the
        // textures do.
        if (!std::exchange(distances_, true))
            ChangedStructure();
    }
    Changed();
    return quad;
}

void Paint::Add(const PaintShape& shape) {
    // Comes before Begin, so that an empty shape neither registers its texture nor reports a
    // change.
    if (shape.area.width <= 0 || shape.area.height <= 0)
        return;
    PaintQuad quad = Begin(shape);
    quad.SetPart(shape, shape.area, shape.uv);
    quads_.push_back(quad);
}

void Paint::AddShadow(const Rect& area, const Radii& radii, float down, float blur, Colour colour) {
    PaintShape shadow{
        .area = area.Moved({0, -down}), .colour = colour, .radii = radii, .blur = blur};
    if (area.width <= 0 || area.height <= 0)
        return;
    // The largest upright rectangle between the round corners hides the shadow, and stays clear of
    // the shadow's own edges.
    float corner =
        0.3f * std::max({radii.topLeft, radii.topRight, radii.bottomRight, radii.bottomLeft});
    // A square's corner touches a round one of radius r at about 0.293 r from each side, so 0.3
    // stays inside. Radius 20 on 200 by 100 gives 6, and with the further 1 an inset of 7.
    corner = std::min(corner, 0.15f * std::min(area.width, area.height));
    Rect hidden = area.Grown(-corner - 1).Common(shadow.area.Grown(-1));
    const Rect& all = shadow.area;
    // With so small a hidden part, the shadow stays one quad instead of four.
    if (hidden.width < 32 || hidden.height < 32)
        return Add(shadow);
    // The lower and upper strips take the full width and the sides only the height between them.
    // Nothing overlaps, which would show as darker patches in a translucent shadow.
    for (const Rect& part :
         {Rect::FromCorners(all.Low(), {all.Right(), hidden.y}),
          Rect::FromCorners({all.x, hidden.y}, {hidden.x, hidden.Top()}),
          Rect::FromCorners({hidden.Right(), hidden.y}, {all.Right(), hidden.Top()}),
          Rect::FromCorners({all.x, hidden.Top()}, all.High())}) {
        PaintQuad quad = Begin(shadow);
        quad.SetPart(shadow, part, shadow.uv);
        quads_.push_back(quad);
    }
}

void Paint::AddBackdrop(const Rect& area, float blur, const Radii& radii) {
    PaintShape shape{.area = area, .radii = radii};
    PaintQuad quad = Begin(shape);
    quad.SetPart(shape, area, shape.uv);
    // Set after Begin, which gives plain shapes the default kind.
    quad.kind = PaintQuad::Kind::Backdrop;
    quads_.push_back(quad);
    // A paint has one blur for all its backdrops; the last one added decides.
    if (backdropBlur_ != blur)
        ChangedStructure();
    backdropBlur_ = blur;
}

void Paint::AddSliced(const PaintShape& shape, const Borders& borders, const Borders& uvBorders,
                      bool middle) {
    const Rect& area = shape.area;
    const Rect& uv = shape.uv;
    if (area.width <= 0 || area.height <= 0)
        return;
    // Borders that don't fit shrink together.
    float fit = std::min({1.0f, area.width / std::max(borders.left + borders.right, 1e-6f),
                          area.height / std::max(borders.bottom + borders.top, 1e-6f)});
    // Borders of 20 and 20 in a width of 20 fit by 0.5, which puts the cuts at 0, 10, 10 and 20.
    // The middle column is then empty and is skipped below.
    const float xs[] = {area.x, area.x + borders.left * fit, area.Right() - borders.right * fit,
                        area.Right()};
    const float ys[] = {area.y, area.y + borders.bottom * fit, area.Top() - borders.top * fit,
                        area.Top()};
    // Not scaled by `fit`: a shrunken border still shows its whole strip of the texture, only
    // smaller.
    const float us[] = {uv.x, uv.x + uvBorders.left, uv.Right() - uvBorders.right, uv.Right()};
    const float vs[] = {uv.y, uv.y + uvBorders.bottom, uv.Top() - uvBorders.top, uv.Top()};
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column) {
            if (row == 1 && column == 1 && !middle)
                continue;
            Rect part = Rect::FromCorners({xs[column], ys[row]}, {xs[column + 1], ys[row + 1]});
            if (part.width <= 0 || part.height <= 0)
                continue;
            PaintQuad quad = Begin(shape);
            quad.SetPart(shape, part,
                         Rect::FromCorners({us[column], vs[row]}, {us[column + 1], vs[row + 1]}));
            quads_.push_back(quad);
        }
}

void Paint::AddTiled(const PaintShape& shape, Vector2 tile) {
    const Rect& area = shape.area;
    if (area.width <= 0 || area.height <= 0 || tile.x <= 0 || tile.y <= 0)
        return;
    constexpr float MostTiles = 64; // a side; more would be a blur anyway
    // Each side is limited by itself: a tile 10 wide in an area of 1000 grows to 15.625, which
    // makes 64 columns.
    tile = {std::max(tile.x, area.width / MostTiles), std::max(tile.y, area.height / MostTiles)};
    // The margin keeps rounding in the sums from adding a sliver of a tile at the far edge.
    for (float y = area.y; y < area.Top() - 0.01f; y += tile.y)
        for (float x = area.x; x < area.Right() - 0.01f; x += tile.x) {
            Rect part = Rect{x, y, tile.x, tile.y}.Common(area);
            PaintQuad quad = Begin(shape);
            // Tiles at the far edges are cut, and their uv with them: 5 left of a tile 10 wide
            // shows half the texture's width.
            quad.SetPart(shape, part,
                         {shape.uv.x, shape.uv.y, shape.uv.width * part.width / tile.x,
                          shape.uv.height * part.height / tile.y});
            quads_.push_back(quad);
        }
}

void Paint::AddTriangles(std::span<const PaintPoint> points, const Ref<Texture>& texture) {
    PaintShape shape{.texture = texture, .edges = PaintShape::Edges::Hard};
    for (std::size_t i = 0; i + 2 < points.size(); i += 3) {
        PaintQuad quad = Begin(shape);
        for (std::size_t corner = 0; corner < 4; ++corner) {
            // The third point serves as the fourth corner too, so one of the quad's two triangles
            // has no area. Points left over after the last full three are ignored.
            const PaintPoint& point = points[i + std::min<std::size_t>(corner, 2)];
            quad.corners[corner] = {point.place, point.uv, point.colour};
        }
        quads_.push_back(quad);
    }
}

void Paint::SetPlace(const Matrix4& place) {
    if (std::equal(std::begin(place.m), std::end(place.m), std::begin(place_.m)))
        return;
    place_ = place;
    Changed();
}

void Paint::SetAlpha(float alpha) {
    if (alpha == alpha_)
        return;
    // Asked before and after the change, because a backdrop that comes or goes with the alpha
    // alters the structure, while other changes of alpha don't.
    bool hadBackdrop = BackdropBlur() > 0;
    alpha_ = alpha;
    if ((BackdropBlur() > 0) != hadBackdrop)
        ChangedStructure();
    Changed();
}

void Paint::SetClip(const PaintClipRef& clip) {
    if (clip == clip_)
        return;
    // Square areas are cut here, others by the draw call, which has to know them.
    if ((clip && clip->shaped) || (clip_ && clip_->shaped))
        ChangedStructure();
    clip_ = clip;
    Changed();
}

// While changed_ is set the list isn't told again, which spares it a call for each quad of a
// refill.
void Paint::Changed() {
    if (list_ && !changed_)
        list_->Changed(*this);
}

// Has no such check, so callers compare old and new before they call it.
void Paint::ChangedStructure() {
    if (list_)
        list_->ChangedStructure();
}

} // namespace engine
