// RichText: a text taken apart into its characters and what its tags say about them. TextLayout.h
// lists the tags.
#pragma once

#include "engine/math/Colour.h"
#include "engine/text/TextSprites.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// The look of some characters in a row, where it differs from the text's style.
struct TextSpan {
    bool bold = false, slanted = false, underlined = false;
    float size = 0;  // 0: the style's; else in units for a text at its style's full size
    float scale = 1; // on top of that
    std::optional<Colour> colour;
    int link = -1;

    float SizeIn(float styleSize, float fittedSize) const {
        return (size > 0 ? size * fittedSize / styleSize : fittedSize) * scale;
    }
    bool operator==(const TextSpan&) const = default;
};

struct RichText {
    static constexpr char32_t SpriteCharacter = 0xFFFC;

    enum class Tags { Read, Show }; // Show: as letters, all but emoji
    RichText(std::string_view text, Tags tags);

    std::u32string characters; // a sprite is one SpriteCharacter
    // Where each character stands in the text.
    struct Place {
        std::uint32_t start, end;
    };
    std::vector<Place> places;
    std::vector<std::uint16_t> spanOf; // for each character
    std::vector<TextSpan> spans;
    std::vector<TextSprite> sprites;
    std::vector<std::string> links;
    std::size_t length = 0; // of the text
};

} // namespace engine
