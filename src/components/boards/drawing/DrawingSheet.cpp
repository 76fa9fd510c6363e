#include "components/boards/drawing/DrawingSheet.h"

#include <algorithm>
#include <cmath>

constexpr int Channels = 4;

void DrawingSheet::Area::Add(const Area& other) {
    if (other.IsEmpty())
        return;
    if (IsEmpty())
        *this = other;
    else
        *this = {std::min(left, other.left), std::min(upper, other.upper),
                 std::max(right, other.right), std::max(lower, other.lower)};
}

static DrawingSheet::Area Common(const DrawingSheet::Area& a, const DrawingSheet::Area& b) {
    return {std::max(a.left, b.left), std::max(a.upper, b.upper), std::min(a.right, b.right),
            std::min(a.lower, b.lower)};
}

DrawingSheet::DrawingSheet(int width, int height)
    : DrawingSheet(engine::Image(width, height,
                                 std::vector<std::uint8_t>(std::size_t(width) * height * Channels,
                                                           255))) {}

DrawingSheet::DrawingSheet(engine::Image picture)
    : picture_(std::move(picture)), changed_{0, 0, picture_.Width(), picture_.Height()} {}

DrawingSheet::Area DrawingSheet::TakeChanged() { return std::exchange(changed_, {}); }

// -- Strokes -----------------------------------------------------------------------------------------------

void DrawingSheet::Begin(const Pen& pen, Vector2 at) {
    End();
    isPainting_ = true;
    pen_ = pen;
    last_ = drawn_ = at;
    Line(at, at);
}

// The line bends around the finger's places, from the middle between two of them to the next, so that it has no
// corners however far they are apart.
void DrawingSheet::Continue(Vector2 to) {
    if (!isPainting_ || to == last_)
        return;
    Vector2 middle = (last_ + to) / 2;
    Curve(drawn_, last_, middle);
    last_ = to;
    drawn_ = middle;
}

void DrawingSheet::End() {
    if (!std::exchange(isPainting_, false))
        return;
    Line(drawn_, last_);
    Step step = std::exchange(stroke_, {});
    if (step.tiles.empty())
        return; // beside the sheet
    for (auto& [number, tile] : step.tiles)
        tile.cover = {};
    step.wasBlank = std::exchange(isBlank_, false);
    Keep(std::move(step));
}

void DrawingSheet::Curve(Vector2 from, Vector2 over, Vector2 to) {
    constexpr float Piece = 12;
    float length = (over - from).Length() + (to - over).Length();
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
    const Area area = Common({pixel(std::floor(std::min(from.x, to.x) - reach)),
                              pixel(std::floor(std::min(from.y, to.y) - reach)),
                              pixel(std::ceil(std::max(from.x, to.x) + reach)),
                              pixel(std::ceil(std::max(from.y, to.y) + reach))},
                             {0, 0, picture_.Width(), picture_.Height()});
    if (area.IsEmpty())
        return;
    for (int row = area.upper / TileSide; row <= (area.lower - 1) / TileSide; ++row)
        for (int column = area.left / TileSide; column <= (area.right - 1) / TileSide; ++column) {
            const int number = row * Across() + column;
            const Area whole = AreaOf(number);
            Cover(Touched(number), whole, Common(whole, area), from, to);
        }
    changed_.Add(area);
}

DrawingSheet::Tile& DrawingSheet::Touched(int number) {
    Tile& tile = stroke_.tiles[number];
    if (tile.pixels.empty()) {
        tile.pixels = Copy(AreaOf(number));
        tile.cover.resize(tile.pixels.size() / Channels);
    }
    return tile;
}

// A pixel mixes the pen with what was there before the stroke, so where the stroke's pieces meet or cross it is no
// darker.
void DrawingSheet::Cover(Tile& tile, const Area& whole, const Area& part, Vector2 from,
                         Vector2 to) {
    const Vector2 way = to - from;
    const float length = Vector2::Dot(way, way);
    const float edge = pen_.halfWidth + 0.5f;
    const float colour[] = {pen_.colour.r * 255, pen_.colour.g * 255, pen_.colour.b * 255};
    for (int y = part.upper; y < part.lower; ++y)
        for (int x = part.left; x < part.right; ++x) {
            const Vector2 point = Vector2(float(x) + 0.5f, float(y) + 0.5f) - from;
            const float along =
                length > 0 ? std::clamp(Vector2::Dot(point, way) / length, 0.f, 1.f) : 0;
            const Vector2 away = point - way * along;
            const float distance = Vector2::Dot(away, away);
            if (distance >= edge * edge)
                continue;
            const int cover =
                int(255 * std::clamp(edge - std::sqrt(distance), 0.f, 1.f) * pen_.colour.a);
            const std::size_t at = std::size_t(y - whole.upper) * (whole.right - whole.left) +
                                   (x - whole.left);
            if (cover <= tile.cover[at])
                continue;
            tile.cover[at] = std::uint8_t(cover);
            std::uint8_t* shown = picture_.At(x, y);
            const std::uint8_t* before = &tile.pixels[at * Channels];
            for (int i = 0; i < 3; ++i)
                shown[i] = std::uint8_t(
                    std::lround(before[i] + (colour[i] - before[i]) * float(cover) / 255));
        }
}

// -- Steps -------------------------------------------------------------------------------------------------

DrawingSheet::Area DrawingSheet::AreaOf(int tile) const {
    const int left = tile % Across() * TileSide, upper = tile / Across() * TileSide;
    return {left, upper, std::min(left + TileSide, picture_.Width()),
            std::min(upper + TileSide, picture_.Height())};
}

std::vector<std::uint8_t> DrawingSheet::Copy(const Area& area) const {
    std::vector<std::uint8_t> pixels;
    pixels.reserve(std::size_t(area.right - area.left) * (area.lower - area.upper) * Channels);
    for (int y = area.upper; y < area.lower; ++y) {
        const std::uint8_t* row = picture_.At(area.left, y);
        pixels.insert(pixels.end(), row, row + (area.right - area.left) * Channels);
    }
    return pixels;
}

void DrawingSheet::Keep(Step step) {
    constexpr std::size_t Most = 3000; // tiles in all steps: 48 MB
    undo_.push_back(std::move(step));
    redo_.clear();
    std::size_t tiles = 0;
    for (const Step& kept : undo_)
        tiles += kept.tiles.size();
    while (tiles > Most && undo_.size() > 1) {
        tiles -= undo_.front().tiles.size();
        undo_.pop_front();
    }
}

void DrawingSheet::Swap(Step& step) {
    for (auto& [number, tile] : step.tiles) {
        const Area area = AreaOf(number);
        auto now = Copy(area);
        const std::size_t row = std::size_t(area.right - area.left) * Channels;
        for (int y = area.upper; y < area.lower; ++y)
            std::copy_n(&tile.pixels[(y - area.upper) * row], row, picture_.At(area.left, y));
        tile.pixels = std::move(now);
        changed_.Add(area);
    }
    std::swap(step.wasBlank, isBlank_);
}

void DrawingSheet::Wipe() {
    End();
    if (isBlank_)
        return;
    Step step;
    const int tiles = Across() * ((picture_.Height() + TileSide - 1) / TileSide);
    for (int i = 0; i < tiles; ++i) {
        const Area area = AreaOf(i);
        step.tiles[i].pixels.assign(
            std::size_t(area.right - area.left) * (area.lower - area.upper) * Channels, 255);
    }
    Swap(step);
    Keep(std::move(step));
}

void DrawingSheet::Undo() {
    End();
    if (undo_.empty())
        return;
    Step step = std::move(undo_.back());
    undo_.pop_back();
    Swap(step);
    redo_.push_back(std::move(step));
}

void DrawingSheet::Redo() {
    End();
    if (redo_.empty())
        return;
    Step step = std::move(redo_.back());
    redo_.pop_back();
    Swap(step);
    undo_.push_back(std::move(step));
}
