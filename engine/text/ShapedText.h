// ShapedText: a text as glyphs with their widths, before it is known how large it is and where its
// lines end. Shaping is the costly part of a layout, so the last texts stay known.
#pragma once

#include "engine/text/RichText.h"

#include <memory>

namespace engine {

class Font;

// All lengths are in parts of the font size.
struct ShapedGlyph {
    const Font* font;
    std::uint32_t glyph;
    float x, y; // from the left end of its cluster on the baseline
};

// Characters that are drawn together and never parted: mostly one.
struct TextCluster {
    enum class Kind : std::uint8_t { Glyphs, Space, NewLine, Sprite };
    std::uint32_t character, characters; // the first, and how many
    std::uint32_t glyph, glyphs;         // for a sprite its number
    float advance;
    std::uint16_t span;
    std::uint8_t level;     // odd: runs from right to left
    std::uint8_t baseLevel; // of the paragraph
    Kind kind;
    bool lineMayEnd; // behind it
};

class ShapedText {
public:
    static std::shared_ptr<const ShapedText> Of(std::string_view text, bool bold,
                                                RichText::Tags tags);
    static void Forget(); // all that is known

    ShapedText(std::string_view text, bool bold, RichText::Tags tags);

    RichText text;
    std::vector<TextCluster> clusters; // in the order of reading
    std::vector<ShapedGlyph> glyphs;
    std::vector<bool> letterStarts; // one more than there are characters
};

} // namespace engine
