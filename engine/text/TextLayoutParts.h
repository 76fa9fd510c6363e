// What a TextLayout has worked out; for the two sources that share it.
#pragma once

#include "engine/text/TextFlow.h"
#include "engine/text/TextLayout.h"

#include <optional>

namespace engine {

struct TextLayout::Parts {
    std::string text;
    TextStyle style;
    Rect box;

    // Unset: something changed since.
    std::shared_ptr<const ShapedText> shaped;
    std::optional<TextFlow> flow;
    bool hasQuads = false;
    int wipes = 0; // of the atlas, when the quads were made
    std::vector<TextQuad> quads;
    std::vector<TextLine> lines;
    std::vector<TextLink> links;

    const std::shared_ptr<const ShapedText>& Shaped();
    const TextFlow& Flow();
    // Where a cluster ends in the text.
    std::size_t EndOf(std::size_t cluster);

    void MakeLinesAndLinks();
    void MakeQuads();
    void AddGlyphs(const TextCluster& cluster, Vector2 pen);
    void AddDots(const TextFlow::Line& line);
    void AddUnderlines(const TextFlow::Line& line);
    // Calls `found(span, area)` for each stretch of a line whose clusters share a property.
    template <class Property, class Found>
    void ForEachStretch(const TextFlow::Line& line, const Property& property, const Found& found);
};

} // namespace engine
