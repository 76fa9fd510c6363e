/*
 * Turns shaped clusters into lines with a size, a width and a place in the box. Fill is the whole
 * path: it finds a size, wraps, evens out centred lines, cuts what doesn't fit and places the
 * rest, each step working on the lines_ that the one before left. Wrap alone is enough for Width
 * and Height, but bottoms, baselines and LeftOf hold only after Fill. Widths are advances times
 * the font size, so trying another size needs no new shaping.
 */
#include "engine/text/TextFlow.h"

#include "engine/text/FontSet.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <ranges>

namespace engine {
namespace {

constexpr float Tolerance = 0.05f; // sizes that were measured must fit again

float FontHeight(float size) {
    const Font& font = FontSet::Current().First(false);
    return (font.Ascent() + font.Descent()) * size;
}

} // namespace

float DotsWidth(bool bold) {
    static const float widths[2] = {
        ShapedText("…", false, RichText::Tags::Show).clusters[0].advance,
        ShapedText("…", true, RichText::Tags::Show).clusters[0].advance,
    };
    return widths[bold];
}

TextFlow::TextFlow(std::shared_ptr<const ShapedText> text, const TextStyle& style)
    : text_(std::move(text)), style_(style) {
    // Raised in style_ too, because AddLine divides by style_.size.
    size_ = style_.size = std::max(style.size, 0.01f); // sizes of 0 come up in animations
}

void TextFlow::Wrap(float width, float size) {
    size_ = size;
    lines_.clear();
    const auto& clusters = text_->clusters;
    std::uint32_t first = 0, mayEnd = 0, count = std::uint32_t(clusters.size());
    float pen = 0;
    for (std::uint32_t i = 0; i < count;) {
        const TextCluster& cluster = clusters[i];
        if (cluster.kind == TextCluster::Kind::NewLine) {
            AddLine(first, i + 1, false);
            first = mayEnd = ++i;
            pen = 0;
            continue;
        }
        float own = WidthOf(cluster);
        // A line takes at least one cluster, however narrow the width, or the loop would never
        // move on. Spaces may hang over the edge.
        bool isTooWide = width > 0 && pen + own > width + Tolerance && i > first &&
                         cluster.kind != TextCluster::Kind::Space;
        if (isTooWide) {
            bool broken = mayEnd <= first;
            std::uint32_t end = broken ? i : mayEnd;
            AddLine(first, end, broken);
            // Goes back to where the line ended, so what was measured behind it counts for the
            // next one. With a width of 100 and clusters 30 wide, the second a space, the fourth
            // reaches 120: the line ends behind the space and the third is measured again.
            first = mayEnd = i = end;
            pen = 0;
            continue;
        }
        pen += own;
        ++i;
        if (cluster.lineMayEnd)
            mayEnd = i;
    }
    // Runs for an empty text and behind a final line break too, so there is always at least one
    // line.
    AddLine(first, count, false);
}

void TextFlow::AddLine(std::uint32_t first, std::uint32_t end, bool broken) {
    const auto& clusters = text_->clusters;
    Line line{.first = first, .shown = end, .end = end, .width = 0, .size = 0, .broken = broken};
    while (line.shown > first && (clusters[line.shown - 1].kind == TextCluster::Kind::Space ||
                                  clusters[line.shown - 1].kind == TextCluster::Kind::NewLine))
        --line.shown;
    Measure(line);
    // An empty line is as high as its line break, or as what stands before it.
    if (line.size == 0 && !clusters.empty())
        line.size = SizeOf(clusters[std::min(first, std::uint32_t(clusters.size()) - 1)]);
    if (line.size == 0)
        line.size = size_;
    // The style's line height belongs to the style's size and scales along: 56 at size 40 makes 28
    // for a line of size 20.
    line.height =
        style_.lineHeight > 0 ? style_.lineHeight * line.size / style_.size : FontHeight(line.size);
    lines_.push_back(line);
}

void TextFlow::Measure(Line& line) {
    line.width = 0;
    for (std::uint32_t i = line.first; i < line.shown; ++i) {
        const TextCluster& cluster = text_->clusters[i];
        line.width += WidthOf(cluster);
        line.size = std::max(line.size, SizeOf(cluster));
    }
}

float TextFlow::Width() const {
    float width = 0;
    for (const Line& line : lines_)
        width = std::max(width, line.width);
    return width;
}

float TextFlow::Height() const {
    float height = 0;
    for (const Line& line : lines_ | std::views::take(MostLines()))
        height += line.height;
    return height;
}

std::size_t TextFlow::MostLines() const {
    return style_.lines > 0 ? std::size_t(style_.lines) : lines_.size();
}

// How many lines from the top fit; the space between lines may stand outside the box.
static std::size_t CountFitting(const std::vector<TextFlow::Line>& lines, float height) {
    float used = 0;
    for (std::size_t i = 0; i < lines.size(); ++i) {
        used += lines[i].height;
        float between = std::max(0.0f, lines[i].height - FontHeight(lines[i].size));
        if (used - between > height + Tolerance)
            return i;
    }
    return lines.size();
}

bool TextFlow::Fits(const Rect& box) const {
    return lines_.size() <= MostLines() && std::ranges::none_of(lines_, &Line::broken) &&
           Width() <= box.width + Tolerance && CountFitting(lines_, box.height) == lines_.size();
}

// The largest whole size that fits, or the least of all.
float TextFlow::FindSize(const Rect& box) {
    auto fits = [&](float size) {
        Wrap(style_.wraps ? box.width : 0, size);
        return Fits(box);
    };
    if (style_.leastSize <= 0 || style_.leastSize >= style_.size || fits(style_.size))
        return style_.size;
    // The least size isn't tried, as it is the answer even when nothing fits; high is known to be
    // too large. The search takes it that what fits also fits when smaller.
    float low = style_.leastSize, high = style_.size;
    while (high - low > 1) {
        float middle = std::floor((low + high) / 2);
        if (middle <= low)
            break;
        (fits(middle) ? low : high) = middle;
    }
    return low;
}

void TextFlow::Fill(const Rect& box) {
    float size = FindSize(box);
    // The search leaves the lines of its last try, which may be of another size.
    Wrap(style_.wraps ? box.width : 0, size);
    if (style_.wraps && style_.across == TextStyle::Across::Centre)
        Balance(box.width);
    Cut(box);
    Place(box);
}

// In the middle, a last line of one short word looks lost: then all lines get about as long.
void TextFlow::Balance(float width) {
    constexpr std::size_t MostBalanced = 4; // lines
    std::size_t count = lines_.size();
    if (count < 2 || count > MostBalanced || lines_.back().width > Width() / 2)
        return;
    // enough always gives at most count lines. Six halvings bring the two within 1/64 of their
    // first distance: 5 for a width of 640.
    float tooNarrow = width / 2, enough = width;
    for (int i = 0; i < 6; ++i) {
        float tried = (tooNarrow + enough) / 2;
        Wrap(tried, size_);
        bool fits = lines_.size() <= count && std::ranges::none_of(lines_, &Line::broken);
        (fits ? enough : tooNarrow) = tried;
    }
    // The last try may have been too narrow.
    Wrap(enough, size_);
}

void TextFlow::Cut(const Rect& box) {
    cutAt_ = std::uint32_t(text_->clusters.size());
    bool runsOut = style_.overflow == TextStyle::Overflow::RunOut;
    bool dots = style_.overflow == TextStyle::Overflow::Dots;
    std::size_t most = std::min(MostLines(), lines_.size());
    // One line stays even if the box is too low for it.
    if (!runsOut && box.height > 0)
        most = std::min(most, std::max<std::size_t>(1, CountFitting(lines_, box.height)));

    float width = box.width > 0 ? box.width : HUGE_VALF;
    bool endsEarly = most < lines_.size();
    if (endsEarly) {
        cutAt_ = lines_[most].first;
        lines_.resize(most);
    }
    for (std::size_t i = 0; i < lines_.size() && !runsOut; ++i) {
        bool isEnd = endsEarly && i + 1 == lines_.size();
        // The last line kept gets dots even if it is narrow enough, as more text follows it.
        if (lines_[i].width > width + Tolerance || (dots && isEnd))
            CutLine(lines_[i], width, dots);
    }
}

void TextFlow::CutLine(Line& line, float width, bool dots) {
    const auto& clusters = text_->clusters;
    // The dots take size and weight from the cluster they follow, so their width is asked for
    // again after each one dropped.
    auto dotsWidth = [&] {
        if (!dots || clusters.empty())
            return 0.0f;
        const TextCluster& last = clusters[line.shown > line.first ? line.shown - 1 : line.first];
        return SizeOf(last) * DotsWidth(style_.bold || text_->text.spans[last.span].bold);
    };
    // With a width of 100, five clusters of 25 and dots of 20, 145 and 120 are too wide, so three
    // clusters stay and the line ends up 95 wide. line.end is left alone, so carets still find
    // what was dropped.
    while (line.shown > line.first &&
           (line.width + dotsWidth() > width + Tolerance ||
            (dots && clusters[line.shown - 1].kind == TextCluster::Kind::Space)))
        line.width -= WidthOf(clusters[--line.shown]);
    line.width += dotsWidth();
    line.dots = dots;
    // More than one line may be cut; the earliest place counts.
    cutAt_ = std::min(cutAt_, line.shown);
}

// Runs of the other direction are turned around, the innermost first.
std::vector<std::uint32_t> TextFlow::Order(const Line& line) const {
    const auto& clusters = text_->clusters;
    std::vector<std::uint32_t> order(line.end - line.first);
    std::iota(order.begin(), order.end(), line.first);
    auto levelOf = [&](std::uint32_t cluster) {
        // What isn't shown takes the base level, which puts it at the line's end in the reading
        // direction.
        return cluster < line.shown ? clusters[cluster].level : clusters[cluster].baseLevel;
    };
    int highest = 0;
    for (std::uint32_t cluster : order)
        highest = std::max<int>(highest, levelOf(cluster));
    // Levels 1 2 2 1 give the order 0 2 1 3 and then 3 1 2 0: the inner run is turned twice and
    // reads left to right inside a line that reads right to left.
    for (int level = highest; level > 0; --level) {
        for (auto from = order.begin(); from != order.end();) {
            auto inside = [&](std::uint32_t cluster) { return levelOf(cluster) >= level; };
            from = std::find_if(from, order.end(), inside);
            auto to = std::find_if_not(from, order.end(), inside);
            std::reverse(from, to);
            from = to;
        }
    }
    return order;
}

void TextFlow::Place(const Rect& box) {
    const auto& clusters = text_->clusters;
    // down and across index this table, so it must keep to the order of their enumerators.
    constexpr float Parts[] = {0, 0.5f, 1};
    float top = box.Top() - (box.height - Height()) * Parts[int(style_.down)];
    const Font& font = FontSet::Current().First(false);
    lefts_.assign(clusters.size(), 0);
    for (Line& line : lines_) {
        top -= line.height;
        line.bottom = top;
        // Centres the font's height in the line, then goes up by the descent. With a line height
        // of 56, a font height of 48 and a descent of 12, the baseline is 4 + 12 = 16 above the
        // bottom.
        line.baseline =
            top + (line.height - FontHeight(line.size)) / 2 + font.Descent() * line.size;
        line.left = box.x + (box.width - line.width) * Parts[int(style_.across)];

        // What isn't shown keeps a place, for carets: behind the line, in the reading direction.
        bool rightToLeft = line.first < line.end && clusters[line.first].baseLevel & 1;
        float pen = line.left, shown = 0;
        for (std::uint32_t i = line.first; i < line.shown; ++i)
            shown += WidthOf(clusters[i]);
        line.dotsLeft = rightToLeft ? line.left : line.left + shown;
        if (rightToLeft) {
            // Order puts what isn't shown leftmost here, so the pen starts further left by its
            // width. With the line at 10, dots of 20 and 30 not shown, it starts at 0, and the
            // shown part begins at 30, right behind the dots.
            pen += line.width - shown;
            for (std::uint32_t i = line.shown; i < line.end; ++i)
                pen -= WidthOf(clusters[i]);
        }
        for (std::uint32_t cluster : Order(line)) {
            lefts_[cluster] = pen;
            pen += WidthOf(clusters[cluster]);
        }
    }
}

} // namespace engine
