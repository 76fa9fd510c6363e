/*
 * Turns an outline into bytes that tell how far each pixel is from its edge, and on which side.
 * Points and curves are gathered as straight lines from the pen; drawing then takes the side from
 * winding numbers and the distance from the nearest line. Where parts overlap, only the lines
 * between inside and outside are measured. Nothing here closes a contour, so each has to end where
 * it began, or the windings of its rows are wrong.
 */
#include "engine/text/DistanceField.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

// How far a curve may be from its lines, in pixels: about one step of the picture.
constexpr float Tolerance = 0.06f;

// Also for what is no number, as a damaged font has it.
int Whole(float number, int low, int high) {
    // The order of the arguments matters: comparing with NaN is false, so max keeps `low`.
    // Clamping before the cast also keeps huge numbers from overflowing the int.
    return int(std::min(std::max(float(low), number), float(high)));
}

// The error shrinks with the square of the number of steps, hence the root: a bend of 0.5 gives
// sqrt(8.3) = 2.9, so 3 steps.
int StepsFor(float bend) { return Whole(std::ceil(std::sqrt(bend / Tolerance)), 1, 32); }

constexpr int Block = 8; // pixels in a row that the processor works on together

} // namespace

void DistanceField::LineTo(Vector2 point) {
    // Lines shorter than 0.0001 pixels are left out, as Draw divides by the squared length.
    if ((point - pen_).LengthSquared() > 1e-8f)
        lines_.push_back({pen_, point});
    pen_ = point;
}

void DistanceField::CurveTo(Vector2 control, Vector2 point) {
    Vector2 from = pen_;
    // A quadratic curve strays from its chord by a quarter of this length. From (0, 0) by (5, 4)
    // to (10, 0) that is 8 / 4 = 2 pixels, which takes 6 steps.
    int steps = StepsFor((from - control * 2 + point).Length() / 4);
    for (int i = 1; i < steps; ++i) {
        float t = float(i) / steps, s = 1 - t;
        LineTo(from * (s * s) + control * (2 * s * t) + point * (t * t));
    }
    // The end is passed on exactly instead of being computed, so that rounding leaves no gap
    // before the next line.
    LineTo(point);
}

void DistanceField::CurveTo(Vector2 control1, Vector2 control2, Vector2 point) {
    Vector2 from = pen_;
    float bend = std::max((from - control1 * 2 + control2).Length(),
                          (control1 - control2 * 2 + point).Length());
    // The second derivative is at most six times the bend, and a chord is off by at most an eighth
    // of that: 6 / 8 = 0.75.
    int steps = StepsFor(bend * 0.75f);
    for (int i = 1; i < steps; ++i) {
        float t = float(i) / steps, s = 1 - t;
        LineTo(from * (s * s * s) + control1 * (3 * s * s * t) + control2 * (3 * s * t * t) +
               point * (t * t * t));
    }
    LineTo(point);
}

// Looking at the `to` ends is enough, since a closed contour comes back to its start. Without
// lines the result is (0, 0).
Vector2 DistanceField::Low() const {
    Vector2 low = lines_.empty() ? Vector2{} : lines_[0].from;
    for (const Line& line : lines_)
        low = {std::min(low.x, line.to.x), std::min(low.y, line.to.y)};
    return low;
}

Vector2 DistanceField::High() const {
    Vector2 high = lines_.empty() ? Vector2{} : lines_[0].from;
    for (const Line& line : lines_)
        high = {std::max(high.x, line.to.x), std::max(high.y, line.to.y)};
    return high;
}

// How often the outline runs around the middle of each pixel; 0 is outside.
std::vector<int> DistanceField::Windings(Vector2 origin, int width, int height) const {
    // Each line leaves +1 (upwards) or -1 (downwards) at the first pixel right of it in every row
    // it crosses; summing along the rows then gives the windings.
    std::vector<int> windings(std::size_t(width) * height);
    for (const Line& line : lines_) {
        Vector2 a = line.from - origin, b = line.to - origin;
        int turn = 1;
        if (a.y > b.y) {
            std::swap(a, b);
            turn = -1;
        }
        // Takes rows whose middle is at or above the lower end and below the upper one: 0.5 to 2.5
        // covers rows 0 and 1. So a corner shared by two lines counts once, and level lines are
        // skipped before the division by their height.
        int first = Whole(std::ceil(a.y - 0.5f), 0, height);
        int last = Whole(std::ceil(b.y - 0.5f), 0, height);
        for (int y = first; y < last; ++y) {
            float x = a.x + (b.x - a.x) * ((y + 0.5f - a.y) / (b.y - a.y));
            // A crossing left of the picture lands in column 0 and still counts for the whole row;
            // one beyond the last middle gives `width` and changes nothing.
            int column = Whole(std::ceil(x - 0.5f), 0, width);
            if (column < width)
                windings[std::size_t(y) * width + column] += turn;
        }
    }
    for (int y = 0; y < height; ++y)
        for (int x = 1; x < width; ++x)
            windings[std::size_t(y) * width + x] += windings[std::size_t(y) * width + x - 1];
    return windings;
}

// Counts the lines that cross to the left of the point, with the same rule for ends as Windings.
// It goes through all lines on each call.
int DistanceField::WindingAt(Vector2 point) const {
    int winding = 0;
    for (const auto& [a, b] : lines_) {
        if ((a.y <= point.y) == (b.y <= point.y))
            continue;
        if (a.x + (b.x - a.x) * ((point.y - a.y) / (b.y - a.y)) < point.x)
            winding += a.y < b.y ? 1 : -1;
    }
    return winding;
}

// Some fonts build glyphs from parts that overlap. Lines inside the whole are no edges of it.
std::vector<DistanceField::Line> DistanceField::OuterLines() const {
    std::vector<Line> outer;
    for (const Line& line : lines_) {
        Vector2 way = line.to - line.from;
        // Pieces are about a pixel long, as a line may be an edge in one part and run inside the
        // shape in another: 3.7 pixels make 3 pieces.
        int pieces = Whole(way.Length(), 1, 10'000);
        Vector2 step = way / float(pieces);
        Vector2 aside = Vector2{-way.y, way.x}.Normalised() * 0.02f;
        for (int i = 0; i < pieces; ++i) {
            Vector2 from = line.from + step * float(i), middle = from + step * 0.5f;
            // A piece is an edge if just one of the two points beside its middle is outside.
            if ((WindingAt(middle + aside) == 0) != (WindingAt(middle - aside) == 0))
                outer.push_back({from, from + step});
        }
    }
    return outer;
}

std::vector<std::uint8_t> DistanceField::Draw(Vector2 origin, int width, int height,
                                              float reach) const {
    std::vector<int> windings = Windings(origin, width, height);
    // A simple shape has 1 or -1 inside, depending on the direction of its contour; anything
    // beyond means parts on top of each other.
    bool overlaps = std::ranges::any_of(windings, [](int w) { return w > 1 || w < -1; });
    std::vector<Line> outer;
    if (overlaps)
        outer = OuterLines();

    // Rounded up to whole blocks, 21 to 24, so that the inner loop can always run over 8 pixels
    // without leaving its row.
    const int stride = (width + Block - 1) / Block * Block;
    // Starting at the square of `reach` caps the distance there, so lines further away can be left
    // out.
    std::vector<float> columns(stride), squares(std::size_t(stride) * height, reach * reach);
    for (int x = 0; x < stride; ++x)
        columns[x] = x + 0.5f;
    for (const Line& line : overlaps ? outer : lines_) {
        const Vector2 a = line.from - origin, way = line.to - line.from;
        const float inverse = 1 / way.LengthSquared();
        int left = Whole(std::min(a.x, a.x + way.x) - reach, 0, width) / Block * Block;
        int right = Whole(std::max(a.x, a.x + way.x) + reach + 1, 0, width);
        int low = Whole(std::min(a.y, a.y + way.y) - reach, 0, height);
        int high = Whole(std::max(a.y, a.y + way.y) + reach + 1, 0, height);
        for (int y = low; y < high; ++y) {
            float* row = &squares[std::size_t(y) * stride];
            const float py = y + 0.5f - a.y, along = py * way.y;
            for (int block = left; block < right; block += Block) {
                for (int x = block; x < block + Block; ++x) {
                    float px = columns[x] - a.x;
                    // The nearest point of the line as a share of its length; clamped to 0 and 1,
                    // the ends count as points.
                    float t = (px * way.x + along) * inverse;
                    t = t > 0 ? t : 0;
                    t = t < 1 ? t : 1;
                    float dx = px - t * way.x, dy = py - t * way.y;
                    float square = dx * dx + dy * dy;
                    row[x] = square < row[x] ? square : row[x];
                }
            }
        }
    }

    std::vector<std::uint8_t> pixels(windings.size());
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            std::size_t i = std::size_t(y) * width + x;
            float distance = std::sqrt(squares[std::size_t(y) * stride + x]) / reach;
            // The edge itself gives 128, half of `reach` inside 191, and the full `reach` 255
            // inside or 0 outside.
            pixels[i] = std::uint8_t(127.5f + (windings[i] ? distance : -distance) * 127.5f + 0.5f);
        }
    }
    return pixels;
}

} // namespace engine
