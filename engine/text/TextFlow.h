// TextFlow: where the lines of a text end and where each of its characters stands in the box.
#pragma once

#include "engine/math/Rect.h"
#include "engine/text/ShapedText.h"
#include "engine/text/TextStyle.h"

namespace engine {

// The size of "…", as of all glyphs, in parts of the font size.
float DotsWidth(bool bold);

class TextFlow {
public:
    struct Line {
        // Clusters. Behind `shown` come the spaces at the line's end, its line break and what was
        // left out.
        std::uint32_t first, shown, end;
        float width; // of what is shown, with the dots
        float size;  // the largest font size on it
        float height = 0;
        bool broken = false; // inside a word
        bool dots = false;   // "…" stands behind what is shown
        float left = 0, bottom = 0, baseline = 0, dotsLeft = 0;

        Rect Area() const { return {left, bottom, width, height}; }
    };

    TextFlow(std::shared_ptr<const ShapedText> text, const TextStyle& style);

    // A width of 0 or less is as wide as it takes.
    void Wrap(float width, float size);
    // Finds the size, wraps, leaves out what doesn't fit and gives everything its place.
    void Fill(const Rect& box);

    const ShapedText& Text() const { return *text_; }
    const std::vector<Line>& Lines() const { return lines_; }
    float Size() const { return size_; }
    float Width() const;                           // of the widest line
    float Height() const;                          // of all lines
    std::uint32_t CutAt() const { return cutAt_; } // the first cluster left out, or their number

    float SizeOf(const TextSpan& span) const { return span.SizeIn(style_.size, size_); }
    float SizeOf(const TextCluster& cluster) const {
        return SizeOf(text_->text.spans[cluster.span]);
    }
    float WidthOf(const TextCluster& cluster) const { return cluster.advance * SizeOf(cluster); }
    float LeftOf(std::uint32_t cluster) const { return lefts_[cluster]; }
    // The clusters of a line from left to right.
    std::vector<std::uint32_t> Order(const Line& line) const;

private:
    void Balance(float width);
    void AddLine(std::uint32_t first, std::uint32_t end, bool broken);
    void Measure(Line& line);
    std::size_t MostLines() const;
    bool Fits(const Rect& box) const;
    float FindSize(const Rect& box);
    void Cut(const Rect& box);
    void CutLine(Line& line, float width, bool dots);
    void Place(const Rect& box);

    std::shared_ptr<const ShapedText> text_;
    TextStyle style_;
    float size_ = 0;
    std::vector<Line> lines_;
    std::vector<float> lefts_; // for each cluster, once it has its place
    std::uint32_t cutAt_ = 0;
};

} // namespace engine
