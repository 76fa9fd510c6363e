// TextLayout: one text in a box: quads to draw, sizes, and places for carets and fingers.
//
//   TextLayout layout;
//   layout.SetText("Hello <b>Mia</b> <sprite=3>");
//   layout.SetStyle({.size = 40, .lineHeight = 56, .colour = ink});
//   layout.SetBox(rect); // y up; everything comes in the units and from the origin of this box
//   for (const TextQuad& quad : layout.Quads()) ...
//
// It works only when asked for something after a change; setting what is already set costs nothing.
// Positions in a text are offsets in bytes, as in its std::string, tags included.
//
// Tags: <b>, <i>, <u>, <size=32> <size=2.4em> <size=80%>, <color=#RRGGBBAA> <color=red>,
// <sprite=name or number>, <a href=target> or <link=target>, and <noparse>, up to whose end all
// is text. Unknown and broken ones show as they stand.
#pragma once

#include "engine/math/Rect.h"
#include "engine/text/TextStyle.h"

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <utility>
#include <vector>

namespace engine {

// Drawn in their order, with hard edges.
//   Glyph   GlyphAtlas page `page`, which holds distances. For an outline draw all glyphs grown by
//           its width (at most distanceRange / 2) and in its colour first, then all quads.
//   Emoji   GlyphAtlas page `page`, which holds colours; the quad's colour only fades it
//   Sprite  the picture that TextSprites gave the number `page`
//   Bar     a plain area: an underline
struct TextQuad {
    enum class Kind : std::uint8_t { Glyph, Emoji, Sprite, Bar };
    Rect area;
    Rect uv;
    Colour colour;
    float distanceRange = 0; // as in PaintShape
    Kind kind = Kind::Glyph;
    int page = 0;
};

struct TextLine {
    std::size_t start = 0, end = 0; // without its line break
    Rect area;                      // as wide as its text, as high as the line
    float baseline = 0;
};

struct TextLink {
    std::string target;
    Rect area; // a link that wraps has one for each line
};

class TextLayout {
public:
    TextLayout();
    ~TextLayout();
    TextLayout(TextLayout&&) noexcept;
    TextLayout& operator=(TextLayout&&) noexcept;

    void SetText(std::string_view text);
    void SetStyle(const TextStyle& style);
    void SetBox(const Rect& box);
    const std::string& Text() const;
    const TextStyle& Style() const;
    const Rect& Box() const;

    // What it takes to show everything, or as many lines as may show, at the style's full size and
    // whatever the box.
    float PreferredWidth() const; // without wrapping
    float PreferredHeight(float width) const;
    float PreferredHeight() const { return PreferredHeight(Box().width); }

    const std::vector<TextQuad>& Quads() const;
    const std::vector<TextLine>& Lines() const; // those that show; at least one
    const std::vector<TextLink>& Links() const;
    const TextLink* LinkAt(Vector2 point) const;
    Rect Area() const;            // around all lines
    float FittedSize() const;     // the size that best fit found
    bool IsCut() const;           // something was left out
    std::size_t ShownEnd() const; // where the part left out begins, else the text's length

    // Carets. One never stands inside a tag or a character made of several.
    std::size_t PositionAt(Vector2 point) const;
    Rect CaretAt(std::size_t position) const; // as high as the line, width 0
    std::vector<Rect> AreasOf(std::size_t from, std::size_t to) const; // what a selection covers
    std::size_t Next(std::size_t position) const;
    std::size_t Previous(std::size_t position) const;
    std::pair<std::size_t, std::size_t> WordAt(std::size_t position) const;

private:
    struct Parts;
    std::unique_ptr<Parts> parts_;
};

} // namespace engine
