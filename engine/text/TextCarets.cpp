// The half of TextLayout that knows where characters are: for carets, selections and taps.
#include "engine/text/TextBreaks.h"
#include "engine/text/TextLayoutParts.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

// Inside the text's characters; `Character` is an index that may be their number, the end.
using Character = std::size_t;

// Translates between byte positions, which count tags, and characters, clusters and places on a
// line. It holds mere references, so it must not outlive the shaped text and the flow it was
// given.
class Carets {
public:
    Carets(const ShapedText& text, const TextFlow& flow) : text_(text), flow_(flow) {}

    Character Count() const { return text_.text.characters.size(); }

    // Rounds forward: a position inside a tag or a character of several bytes goes to the next
    // character that starts behind it, then on to a letter start. The loop has no bound of its own
    // and counts on letterStarts being set at Count().
    Character At(std::size_t position) const {
        const auto& places = text_.text.places;
        auto found = std::ranges::lower_bound(places, position, {}, &RichText::Place::start);
        Character character = Character(found - places.begin());
        while (!text_.letterStarts[character])
            ++character;
        return character;
    }

    // Takes the end of the character before, not the start of this one, so the position comes
    // before tags in between: with a tag of 3 bytes between two letters, character 1 gives 1, not
    // 4.
    std::size_t PositionOf(Character character) const {
        if (character == Count())
            return text_.text.length;
        return character ? text_.text.places[character - 1].end : 0;
    }

    std::uint32_t ClusterOf(Character character) const {
        // Finds the first cluster that starts behind the character; the one before it holds the
        // character. The end belongs to none and gives the number of clusters.
        auto after =
            std::ranges::upper_bound(text_.clusters, character, {}, &TextCluster::character);
        return std::uint32_t(after - text_.clusters.begin()) - (character < Count() ? 1 : 0);
    }

    const TextFlow::Line& LineOf(std::uint32_t cluster) const {
        const auto& lines = flow_.Lines();
        // Clusters of lines that were cut away fall to the last line kept, and the text's end to
        // the last line even if that is empty.
        auto after = std::ranges::upper_bound(lines, cluster, {}, &TextFlow::Line::first);
        return after == lines.begin() ? lines.front() : *std::prev(after);
    }

    // A caret between the letters of one cluster, such as a ligature, stands at its part of it.
    float EdgeIn(std::uint32_t index, Character character) const {
        const TextCluster& cluster = text_.clusters[index];
        int letters = 0, before = 0;
        for (Character i = cluster.character; i < cluster.character + cluster.characters; ++i) {
            letters += text_.letterStarts[i];
            before += text_.letterStarts[i] && i < character;
        }
        // In a ligature of three letters the caret before the second stands at 1/3 of the width,
        // or at 2/3 where an odd level makes it read leftward. The max keeps a cluster without a
        // letter start from dividing by 0.
        float part = float(before) / std::max(letters, 1);
        return flow_.LeftOf(index) + flow_.WidthOf(cluster) * (cluster.level & 1 ? 1 - part : part);
    }

    float EdgeOn(const TextFlow::Line& line, Character character) const {
        if (line.first == line.end)
            return line.left;
        // A character behind the line is clamped to the last cluster, whose letters then all count
        // as before it: that gives its far edge.
        return EdgeIn(std::clamp(ClusterOf(character), line.first, line.end - 1), character);
    }

    // Behind a line that wraps inside a word there is a place too: the next line's start.
    Character NearestOn(const TextFlow::Line& line, float x) const {
        auto startOf = [this](std::uint32_t cluster) -> Character {
            return cluster < text_.clusters.size() ? text_.clusters[cluster].character : Count();
        };
        Character from = startOf(line.first), to = startOf(line.end);
        auto lastKind =
            line.end > line.first ? text_.clusters[line.end - 1].kind : TextCluster::Kind::Glyphs;
        // The index behind the line is a place on it, unless a line break or a wrapping space
        // comes before. There a tap on this line would put the caret on the next one.
        bool endsHere = lastKind != TextCluster::Kind::NewLine &&
                        (lastKind != TextCluster::Kind::Space || line.end == text_.clusters.size());
        Character nearest = from;
        float distance = HUGE_VALF;
        for (Character i = from; i < to + endsHere; ++i) {
            // Each character is tried, since with mixed directions the edges don't run in order.
            // Those inside a letter are infinitely far and never win.
            float own = text_.letterStarts[i] ? std::abs(EdgeOn(line, i) - x) : HUGE_VALF;
            if (own < distance) {
                distance = own;
                nearest = i;
            }
        }
        return nearest;
    }

private:
    const ShapedText& text_;
    const TextFlow& flow_;
};

} // namespace

std::size_t TextLayout::PositionAt(Vector2 point) const {
    const TextFlow& flow = parts_->Flow();
    Carets carets(flow.Text(), flow);
    const auto& lines = flow.Lines();
    // y points up and lines run downward, so the first bottom at or below the point decides. A
    // point below the text gets the last line.
    auto line = std::ranges::find_if(lines, [&](const auto& l) { return l.bottom <= point.y; });
    return carets.PositionOf(carets.NearestOn(line == lines.end() ? lines.back() : *line, point.x));
}

Rect TextLayout::CaretAt(std::size_t position) const {
    const TextFlow& flow = parts_->Flow();
    Carets carets(flow.Text(), flow);
    Character character = carets.At(position);
    const TextFlow::Line& line = carets.LineOf(carets.ClusterOf(character));
    return {carets.EdgeOn(line, character), line.bottom, 0, line.height};
}

// Walks the clusters from left to right as they stand, so a selection across both directions can
// give several areas on one line. Neighbours are joined until a cluster outside the selection
// comes between.
std::vector<Rect> TextLayout::AreasOf(std::size_t from, std::size_t to) const {
    const TextFlow& flow = parts_->Flow();
    Carets carets(flow.Text(), flow);
    Character first = carets.At(std::min(from, to)), last = carets.At(std::max(from, to));
    std::vector<Rect> areas;
    for (const TextFlow::Line& line : flow.Lines()) {
        bool joins = false;
        for (std::uint32_t index : flow.Order(line)) {
            const TextCluster& cluster = flow.Text().clusters[index];
            Character start = std::max<Character>(first, cluster.character);
            Character end = std::min<Character>(last, cluster.character + cluster.characters);
            if (start >= end) {
                joins = false;
                continue;
            }
            float a = carets.EdgeIn(index, start), b = carets.EdgeIn(index, end);
            Rect area{std::min(a, b), line.bottom, std::abs(a - b), line.height};
            if (joins)
                areas.back().width = area.Right() - areas.back().x;
            else
                areas.push_back(area);
            joins = true;
        }
    }
    return areas;
}

std::size_t TextLayout::Next(std::size_t position) const {
    const ShapedText& text = *parts_->Shaped();
    Carets carets(text, parts_->Flow());
    Character character = carets.At(position);
    if (character == carets.Count())
        return text.text.length;
    do
        ++character;
    while (!text.letterStarts[character]);
    return carets.PositionOf(character);
}

std::size_t TextLayout::Previous(std::size_t position) const {
    const ShapedText& text = *parts_->Shaped();
    Carets carets(text, parts_->Flow());
    Character character = carets.At(position);
    if (character == 0)
        return 0;
    do
        --character;
    while (!text.letterStarts[character]);
    // Stands behind any tags before the character, where PositionOf would stand before them; At
    // takes both to the same character.
    return text.text.places[character].start;
}

std::pair<std::size_t, std::size_t> TextLayout::WordAt(std::size_t position) const {
    const ShapedText& text = *parts_->Shaped();
    Carets carets(text, parts_->Flow());
    auto [from, to] = TextBreaks::WordAt(text.text.characters, carets.At(position));
    return {carets.PositionOf(from), carets.PositionOf(to)};
}

} // namespace engine
