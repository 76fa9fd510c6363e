/*
 * Paints stamps and pen strokes on a picture by way of a surface, which tells which tiles an area
 * touches and where each of their pixels lies. Each painting method works out how much a pixel is
 * covered, from 0 to 255, and hands that to `picture_.Mix`. Show leaves its result unkept, while
 * End and Restore keep theirs. `isPainting_` marks a running stroke: Drop leaves it alone, and
 * Keep, Undo and Redo finish it first.
 */
#include "engine/painting/MeshPainting.h"

#include <algorithm>
#include <cmath>

namespace engine {

// -- Pictures ------------------------------------------------------------------------------------------

void MeshPainting::Show(const Stamp& stamp, const Place& place) {
    Drop();
    if (stamp.IsEmpty() || place.size <= 0)
        return;
    // The longer side gets `place.size`: with size 2, an aspect of 2 gives 2 by 1 and an aspect of
    // 0.5 gives 1 by 2.
    const float aspect = stamp.Aspect();
    const Vector2 size = aspect > 1 ? Vector2{place.size, place.size / aspect}
                                    : Vector2{place.size * aspect, place.size};
    // The angle is negated because each pixel is turned back into the stamp's upright frame,
    // instead of the stamp being turned.
    const float turn = -place.angle * DegreesToRadians, cos = std::cos(turn), sin = std::sin(turn);
    // Half the diagonal reaches the corners at any angle: a stamp of 8 by 6 needs 5.
    const float reach = size.Length() / 2;
    const float pixel = surface_.PixelSize(); // edges fade over one of them
    // How many of the stamp's pixels one surface pixel spans: a pixel size of 0.01, a longer side
    // of 200 and a size of 1 give 2.
    const float pixels = pixel * float(stamp.LongerSide()) / place.size;
    for (const int tile :
         surface_.TilesIn({place.centre.x - reach, place.centre.y - reach, 2 * reach, 2 * reach})) {
        const auto& seen = surface_.PixelsOf(tile);
        for (std::size_t i = 0; i < seen.size(); ++i) {
            const Vector2 away = seen[i] - place.centre;
            if (std::abs(away.x) > reach || std::abs(away.y) > reach)
                continue;
            const Vector2 on{away.x * cos - away.y * sin, away.x * sin + away.y * cos};
            // The distance to the nearest edge, negative outside. At half a pixel inside, the
            // cover is halved.
            const float inside = std::min(size.x / 2 - std::abs(on.x), size.y / 2 - std::abs(on.y));
            if (inside <= 0)
                continue;
            const auto [r, g, b, cover] =
                stamp.At({on.x / size.x + 0.5f, on.y / size.y + 0.5f}, pixels);
            picture_.Mix(tile, int(i), PaintedPicture::PaintOf(r, g, b),
                         int(std::lround(255 * cover * std::min(inside / pixel, 1.f))));
        }
    }
}

// A picture of another size changes nothing. Otherwise only pixels whose three colour values
// differ are mixed, at full cover.
void MeshPainting::Restore(const Image& painted) {
    const Image& now = picture_.Picture();
    if (painted.Width() != now.Width() || painted.Height() != now.Height())
        return;
    Drop();
    for (int tile = 0; tile < picture_.TileCount(); ++tile) {
        const auto area = picture_.AreaOf(tile);
        for (int i = 0; i < area.width * area.height; ++i) {
            const int x = area.left + i % area.width, y = area.upper + i / area.width;
            const auto* wanted = painted.At(x, y);
            if (!std::equal(wanted, wanted + 3, now.At(x, y)))
                picture_.Mix(tile, i, {wanted[0], wanted[1], wanted[2]}, 255);
        }
    }
    Keep();
}

// -- Strokes -------------------------------------------------------------------------------------------

void MeshPainting::Begin(const Pen& pen, Vector2 at) {
    // Must come before Drop, which does nothing during a stroke, and before the new pen replaces
    // the one the old stroke still needs.
    End();
    Drop();
    isPainting_ = true;
    pen_ = pen;
    last_ = drawn_ = at;
    Line(at, at);
}

// The line bends around the finger's places, from the middle between two of them to the next.
void MeshPainting::Continue(Vector2 to) {
    if (!isPainting_ || to == last_)
        return;
    // Each piece is a quadratic curve from `drawn_` to `middle`, pulled towards `last_`.
    // Neighbours meet in a middle with the same direction, so there is no corner. From places 0,
    // 10 and 20 come a line from 0 to 5 and a curve from 5 to 15.
    const Vector2 middle = (last_ + to) / 2;
    const float length = (last_ - drawn_).Length() + (middle - last_).Length();
    // About one piece for each half width: length 1 and half width 0.25 give 4. The lower bound on
    // the width prevents a division by zero.
    const int pieces = std::clamp(int(length / std::max(pen_.halfWidth, 1e-4f)), 1, 16);
    Vector2 before = drawn_;
    for (int i = 1; i <= pieces; ++i) {
        const float t = float(i) / float(pieces);
        const Vector2 point =
            Vector2::Lerp(Vector2::Lerp(drawn_, last_, t), Vector2::Lerp(last_, middle, t), t);
        Line(before, point);
        before = point;
    }
    last_ = to;
    drawn_ = middle;
}

void MeshPainting::End() {
    if (!std::exchange(isPainting_, false))
        return;
    // The curve has only come to the last middle, so the rest up to the finger's last place is
    // added here.
    Line(drawn_, last_);
    picture_.Keep();
}

void MeshPainting::Line(Vector2 from, Vector2 to) {
    // Half a pixel more puts the middle of the fade on the true edge. With pixel 2 and half width
    // 5, `edge` is 6: cover is full up to distance 4, half at 5 and gone at 6.
    const float pixel = std::max(surface_.PixelSize(), 1e-6f), edge = pen_.halfWidth + pixel / 2;
    const auto paint = PaintedPicture::PaintOf(pen_.colour.r, pen_.colour.g, pen_.colour.b);
    const Vector2 way = to - from;
    // This is the length squared, which the projection below divides by. From (0, 0) to (4, 0) it
    // is 16, and the point (2, 3) gives 8 / 16 = 0.5, at distance 3. When both ends are equal,
    // `along` stays 0 and a round dot appears.
    const float length = Vector2::Dot(way, way);
    const Rect area = Rect::FromCorners({std::min(from.x, to.x), std::min(from.y, to.y)},
                                        {std::max(from.x, to.x), std::max(from.y, to.y)})
                          .Grown(edge);
    for (const int tile : surface_.TilesIn(area)) {
        const auto& seen = surface_.PixelsOf(tile);
        for (std::size_t i = 0; i < seen.size(); ++i) {
            if (!area.Contains(seen[i]))
                continue;
            const Vector2 point = seen[i] - from;
            const float along =
                length > 0 ? std::clamp(Vector2::Dot(point, way) / length, 0.f, 1.f) : 0;
            const float distance = (point - way * along).Length();
            picture_.Mix(
                tile, int(i), paint,
                int(255 * std::clamp((edge - distance) / pixel, 0.f, 1.f) * pen_.colour.a));
        }
    }
}

// -- Steps ---------------------------------------------------------------------------------------------

void MeshPainting::Keep() {
    End();
    picture_.Keep();
}
void MeshPainting::Drop() {
    if (!isPainting_)
        picture_.Drop();
}
void MeshPainting::Undo() {
    // A running stroke is completed and kept first, so the step back never meets half a stroke.
    End();
    picture_.Undo();
}
void MeshPainting::Redo() {
    End();
    picture_.Redo();
}

} // namespace engine
