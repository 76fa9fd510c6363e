// Font: one font file: the characters it has, their shaping, and pictures of its glyphs.
#pragma once

#include "engine/base/Errors.h"
#include "engine/math/Rect.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

struct hb_blob_t;
struct hb_font_t;

namespace engine {

// Rows from the bottom up. `area` is around the baseline's start, in parts of the font size.
struct GlyphPicture {
    int width = 0, height = 0;
    bool colours = false; // four bytes a pixel instead of a distance
    std::vector<std::uint8_t> pixels;
    Rect area{};
    float distanceRange = 0; // in parts of the font size
};

class Font {
public:
    // `scale` is what the font is drawn at, beside others on the same line.
    static Result<std::unique_ptr<Font>> Open(const std::string& path, int face = 0,
                                              float scale = 1);
    static Result<std::unique_ptr<Font>> Read(std::string_view bytes, int face = 0,
                                              float scale = 1);
    ~Font();

    int Number() const { return number_; } // tells fonts apart
    bool Has(char32_t character) const;
    float Ascent() const { return ascent_; } // in parts of the font size
    float Descent() const { return descent_; }

    // Advances and offsets come in units; times ToSize() they are parts of the font size.
    hb_font_t* Shaper() const;
    float ToSize() const { return toSize_; }

    GlyphPicture Draw(std::uint32_t glyph, bool slanted) const;

private:
    static Result<std::unique_ptr<Font>> Make(hb_blob_t* file, int face, float scale);
    struct Handles;
    Font();
    GlyphPicture DrawOutline(std::uint32_t glyph, bool slanted) const;
    GlyphPicture DrawColours(std::uint32_t glyph) const;

    std::unique_ptr<Handles> handles_;
    int number_ = 0;
    float scale_ = 1, toSize_ = 1, ascent_ = 1, descent_ = 0.25f;
};

} // namespace engine
