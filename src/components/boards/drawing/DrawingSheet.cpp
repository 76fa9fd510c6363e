/*
 * Paints strokes into a tiled picture and keeps count of the pixels that a copy on the screen
 * still lacks. Begin, Continue and End turn the finger's places into curves, the curves into short
 * lines, and each line into pixels mixed with the pen's colour, tile by tile. End makes the whole
 * stroke one step for Undo and Redo. Wipe, Undo and Redo end a running stroke first. Both ways of
 * changing the sheet widen changed_, which TakeChanged hands over and empties.
 */
#include "components/boards/drawing/DrawingSheet.h"

#include <algorithm>
#include <cmath>

using engine::PaintedPicture;

void DrawingSheet::Area::Add(const Area& other) {
    // An empty area has to be skipped: joined as {0, 0, 0, 0}, it would stretch {100, 100, 120,
    // 120} to the sheet's corner.
    if (other.IsEmpty())
        return;
    if (IsEmpty())
        *this = other;
    else
        *this = {std::min(left, other.left), std::min(upper, other.upper),
                 std::max(right, other.right), std::max(lower, other.lower)};
}

// Areas that do not meet give left >= right or upper >= lower, which IsEmpty reports.
static DrawingSheet::Area Common(const DrawingSheet::Area& a, const DrawingSheet::Area& b) {
    return {std::max(a.left, b.left), std::max(a.upper, b.upper), std::min(a.right, b.right),
            std::min(a.lower, b.lower)};
}

DrawingSheet::DrawingSheet(int width, int height)
    : DrawingSheet(engine::Image(width, height,
                                 std::vector<std::uint8_t>(std::size_t(width) * height * 4, 255))) {
}

// The parameter has been moved from, so the size comes from picture_, which is ready because it is
// declared before changed_.
DrawingSheet::DrawingSheet(engine::Image picture)
    : picture_(std::move(picture)), changed_{0, 0, Picture().Width(), Picture().Height()} {}

static DrawingSheet::Area AreaOf(const PaintedPicture& picture, int tile) {
    const auto area = picture.AreaOf(tile);
    return {area.left, area.upper, area.left + area.width, area.upper + area.height};
}

DrawingSheet::Area DrawingSheet::TakeChanged() { return std::exchange(changed_, {}); }

// -- Strokes -----------------------------------------------------------------------------------------------

void DrawingSheet::Begin(const Pen& pen, Vector2 at) {
    End();
    isPainting_ = true;
    pen_ = pen;
    last_ = drawn_ = at;
    // A line without length leaves a round dot, so a mere tap is visible, too.
    Line(at, at);
}

// The line bends around the finger's places, from the middle between two of them to the next, so that it has no
// corners however far they are apart.
void DrawingSheet::Continue(Vector2 to) {
    if (!isPainting_ || to == last_)
        return;
    // Places 0, 10 and 20 in a row draw a curve from 0 to 5, then one from 5 over 10 to 15; End
    // adds the line from 15 to 20.
    Vector2 middle = (last_ + to) / 2;
    Curve(drawn_, last_, middle);
    last_ = to;
    drawn_ = middle;
}

void DrawingSheet::End() {
    if (!std::exchange(isPainting_, false))
        return;
    Line(drawn_, last_);
    if (picture_.IsTouched()) // not beside the sheet
        Keep();
}

void DrawingSheet::Curve(Vector2 from, Vector2 over, Vector2 to) {
    constexpr float Piece = 12;
    float length = (over - from).Length() + (to - over).Length();
    // One piece for 12 pixels of way: 60 pixels give 5 pieces. Even the shortest curve gets one.
    const int pieces = std::clamp(int(length / Piece), 1, 64);
    Vector2 before = from;
    for (int i = 1; i <= pieces; ++i) {
        float t = float(i) / pieces;
        Vector2 point = Vector2::Lerp(Vector2::Lerp(from, over, t), Vector2::Lerp(over, to, t), t);
        Line(before, point);
        before = point;
    }
}

void DrawingSheet::Line(Vector2 from, Vector2 to) {
    const float reach = pen_.halfWidth + 1;
    // Fingers may be far beside the sheet.
    auto pixel = [](float place) { return int(std::clamp(place, -1e6f, 1e6f)); };
    // The clamp in `pixel` comes before the cast because a float beyond the range of int has no
    // defined conversion.
    const Area area = Common({pixel(std::floor(std::min(from.x, to.x) - reach)),
                              pixel(std::floor(std::min(from.y, to.y) - reach)),
                              pixel(std::ceil(std::max(from.x, to.x) + reach)),
                              pixel(std::ceil(std::max(from.y, to.y) + reach))},
                             {0, 0, Picture().Width(), Picture().Height()});
    if (area.IsEmpty())
        return;
    constexpr int Side = PaintedPicture::TileSide;
    // The area excludes its last row and column, hence the - 1: one that ends exactly at a tile's
    // edge does not reach the next tile.
    for (int row = area.upper / Side; row <= (area.lower - 1) / Side; ++row)
        for (int column = area.left / Side; column <= (area.right - 1) / Side; ++column)
            Cover(row * picture_.Across() + column, area, from, to);
    changed_.Add(area);
}

void DrawingSheet::Cover(int tile, const Area& area, Vector2 from, Vector2 to) {
    const Area whole = AreaOf(picture_, tile), part = Common(whole, area);
    const Vector2 way = to - from;
    // `length` is squared, which is what the division for `along` needs; it is 0 for a dot.
    const float length = Vector2::Dot(way, way), edge = pen_.halfWidth + 0.5f;
    const auto paint = PaintedPicture::PaintOf(pen_.colour.r, pen_.colour.g, pen_.colour.b);
    for (int y = part.upper; y < part.lower; ++y)
        for (int x = part.left; x < part.right; ++x) {
            const Vector2 point = Vector2(float(x) + 0.5f, float(y) + 0.5f) - from;
            const float along =
                length > 0 ? std::clamp(Vector2::Dot(point, way) / length, 0.f, 1.f) : 0;
            const Vector2 away = point - way * along;
            const float distance = Vector2::Dot(away, away);
            // The edge is softened over one pixel: with a half width of 3, paint is full up to a
            // distance of 2.5, half at 3 and gone at 3.5.
            if (distance < edge * edge)
                picture_.Mix(
                    tile, (y - whole.upper) * (whole.right - whole.left) + x - whole.left, paint,
                    int(255 * std::clamp(edge - std::sqrt(distance), 0.f, 1.f) * pen_.colour.a));
        }
}

// -- Steps -------------------------------------------------------------------------------------------------

void DrawingSheet::Keep() {
    picture_.Keep();
    // A step drawn after Undo takes the number of one taken back. If wiping was step 3, undoing it
    // and drawing makes another step 3, which is not blank.
    blank_.erase(blank_.lower_bound(picture_.StepCount()), blank_.end());
}

void DrawingSheet::Wipe() {
    End();
    if (IsBlank())
        return;
    for (int tile = 0; tile < picture_.TileCount(); ++tile) {
        const auto area = picture_.AreaOf(tile);
        for (int i = 0; i < area.width * area.height; ++i)
            picture_.Mix(tile, i, {255, 255, 255}, 255);
    }
    Keep();
    // Has to follow Keep, which has just removed this number.
    blank_.insert(picture_.StepCount());
    ShowTiles();
}

void DrawingSheet::Undo() {
    End();
    // Drops the tiles of earlier strokes, which Line has already reported, so that ShowTiles adds
    // just those of this step.
    picture_.TakeChanged();
    picture_.Undo();
    ShowTiles();
}

void DrawingSheet::Redo() {
    End();
    picture_.TakeChanged();
    picture_.Redo();
    ShowTiles();
}

void DrawingSheet::ShowTiles() {
    for (const int tile : picture_.TakeChanged())
        changed_.Add(AreaOf(picture_, tile));
}
