// GlyphAtlas: the pictures of all glyphs that texts have used, on a few large pages. Whoever draws
// keeps one texture a page and, after the texts are laid out and before drawing, brings it up to
// date:
//
//   for (int page = 0; page < atlas.PageCount(); ++page)
//       while (auto change = atlas.TakeChange(page))
//           texture[page]->Update(0, change->y, atlas.PageSide(page), change->height, change->pixels);
//
// Pages of distances have one byte a pixel: 0.5 is the glyph's edge and more is inside. Pages of
// colours have four, with mip maps, as emoji are drawn much smaller. Neither is premultiplied.
#pragma once

#include "engine/base/Callback.h"
#include "engine/math/Rect.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <vector>

namespace engine {

class Font;

class GlyphAtlas {
public:
    enum class Kind { Distances, Colours };

    static GlyphAtlas& Current();

    explicit GlyphAtlas(int mostPages = 12); // of each kind
    ~GlyphAtlas();
    GlyphAtlas(const GlyphAtlas&) = delete;
    GlyphAtlas& operator=(const GlyphAtlas&) = delete;

    int PageCount() const;
    Kind PageKind(int page) const;
    int PageSide(int page) const; // width and height in pixels

    // Whole rows, from the bottom up.
    struct Change {
        int y = 0, height = 0;
        std::span<const std::uint8_t> pixels;
    };
    std::optional<Change> TakeChange(int page);
    Change All(int page); // for a new texture; counts as taken

    // After very many different glyphs the pages are wiped and filled anew. Texts notice when
    // asked for their quads, so whoever keeps a copy of them fetches them again.
    Listeners<> wiped;
    int Wipes() const;

    // For the layout: where a glyph is, drawn now if need be. `area` is around the baseline's start,
    // in parts of the font size. Nothing to see: a page of -1.
    struct Glyph {
        int page = -1;
        Rect area, uv;
        float distanceRange = 0; // in parts of the font size; 0 on pages of colours
    };
    const Glyph& Find(const Font& font, std::uint32_t glyph, bool slanted);

private:
    struct Parts;
    std::unique_ptr<Parts> parts_;
};

} // namespace engine
