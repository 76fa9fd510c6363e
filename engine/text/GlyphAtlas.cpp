/*
 * Packs pictures of glyphs into square pages and remembers where each one lies. Find draws and
 * packs a glyph when it is first asked for; if there is no room, all pages are wiped, the wipe is
 * counted and `wiped` is called, as all places given out before are void. Pages note which rows
 * have changed, and TakeChange hands these out once. Distances and colours never share a page.
 */
#include "engine/text/GlyphAtlas.h"

#include "engine/text/Font.h"

#include <algorithm>
#include <unordered_map>

namespace engine {
namespace {

struct PageRules {
    int side, bytes, gap; // pixels, bytes a pixel, pixels between glyphs
};
// Smaller mip maps blur colours into each other, so emoji stand further apart.
constexpr PageRules Rules[] = {{2048, 1, 1}, {1024, 4, 4}};

struct Spot {
    int x = 0, y = 0;
};

// Glyphs of about one height stand on shelves.
struct Page {
    GlyphAtlas::Kind kind;
    // Rules has to be in the order of the kinds. This member must also stay above `pixels`, which
    // is sized from it.
    PageRules rules = Rules[int(kind)];
    std::vector<std::uint8_t> pixels =
        std::vector<std::uint8_t>(std::size_t(rules.side) * rules.side * rules.bytes);
    struct Shelf {
        int y, height, used;
    };
    std::vector<Shelf> shelves{};
    int used = 0;
    int changedFrom = 0, changedTo = 0; // rows

    // Takes the lowest shelf that is high enough and has room. If that would waste more than 8
    // rows, a new one is opened, as long as the page has space: a glyph 20 high needs 21 with its
    // gap, so it goes on a shelf of 29, but not of 30. Without space, the wasteful shelf will do.
    std::optional<Spot> Take(int width, int height) {
        width += rules.gap;
        height += rules.gap;
        Shelf* best = nullptr;
        for (Shelf& shelf : shelves)
            if (shelf.height >= height && shelf.used + width <= rules.side &&
                (!best || shelf.height < best->height))
                best = &shelf;
        constexpr int Waste = 8; // rows that a glyph may leave empty above itself
        bool hasRoom = used + height <= rules.side && width <= rules.side;
        if (hasRoom && (!best || best->height > height + Waste)) {
            // Adding a shelf may move the others, so `best` has to be set anew here.
            best = &shelves.emplace_back(used, height, 0);
            used += height;
        }
        if (!best)
            return {};
        Spot spot{best->used, best->y};
        best->used += width;
        return spot;
    }

    // The gap is never written and stays 0, as pages start out and are wiped with zeros.
    void Copy(Spot spot, const GlyphPicture& picture) {
        std::size_t row = std::size_t(picture.width) * rules.bytes;
        for (int y = 0; y < picture.height; ++y)
            std::copy_n(&picture.pixels[y * row], row,
                        &pixels[(std::size_t(spot.y + y) * rules.side + spot.x) * rules.bytes]);
        Change(spot.y, spot.y + picture.height);
    }

    // One range covers all changes: rows 10 to 20 and 50 to 60 become 10 to 60. A `changedTo` of 0
    // means that nothing has changed.
    void Change(int from, int to) {
        changedFrom = changedTo ? std::min(changedFrom, from) : from;
        changedTo = std::max(changedTo, to);
    }

    void Wipe() {
        std::ranges::fill(pixels, 0);
        shelves.clear();
        used = 0;
        Change(0, rules.side);
    }
};

} // namespace

struct GlyphAtlas::Parts {
    std::vector<std::unique_ptr<Page>> pages;
    std::unordered_map<std::uint64_t, Glyph> glyphs;
    int wipes = 0;
    int mostPages = 0;

    int CountOf(Kind kind) const {
        return int(std::ranges::count(pages, kind, [](const auto& page) { return page->kind; }));
    }

    // Tries the pages in order; the step past the last one adds a page, unless there are
    // `mostPages` of this kind already. The limit counts for each kind on its own.
    bool Add(const GlyphPicture& picture, Glyph& glyph) {
        Kind kind = picture.colours ? Kind::Colours : Kind::Distances;
        for (std::size_t i = 0; i <= pages.size(); ++i) {
            if (i == pages.size()) {
                if (CountOf(kind) >= mostPages)
                    return false;
                pages.push_back(std::make_unique<Page>(kind));
            }
            Page& page = *pages[i];
            auto spot = page.kind == kind ? page.Take(picture.width, picture.height) : std::nullopt;
            if (!spot)
                continue;
            page.Copy(*spot, picture);
            // Places are in parts of the page: pixel 512 of 2048 is 0.25.
            float pixel = 1.0f / page.rules.side;
            glyph = {
                int(i),
                picture.area,
                {spot->x * pixel, spot->y * pixel, picture.width * pixel, picture.height * pixel},
                picture.distanceRange};
            return true;
        }
        return false;
    }
};

GlyphAtlas& GlyphAtlas::Current() {
    static auto& atlas = *new GlyphAtlas; // outlives its users
    return atlas;
}

GlyphAtlas::GlyphAtlas(int mostPages) : parts_(std::make_unique<Parts>()) {
    parts_->mostPages = mostPages;
}
GlyphAtlas::~GlyphAtlas() = default;

int GlyphAtlas::PageCount() const { return int(parts_->pages.size()); }
GlyphAtlas::Kind GlyphAtlas::PageKind(int page) const { return parts_->pages.at(page)->kind; }
int GlyphAtlas::PageSide(int page) const { return parts_->pages.at(page)->rules.side; }
int GlyphAtlas::Wipes() const { return parts_->wipes; }

// The span points into the page itself, so it has to be used before the page changes again.
std::optional<GlyphAtlas::Change> GlyphAtlas::TakeChange(int page) {
    Page& changed = *parts_->pages.at(page);
    if (!changed.changedTo)
        return {};
    int from = std::exchange(changed.changedFrom, 0), to = std::exchange(changed.changedTo, 0);
    std::size_t row = std::size_t(changed.rules.side) * changed.rules.bytes;
    return Change{from, to - from,
                  std::span(changed.pixels).subspan(from * row, (to - from) * row)};
}

GlyphAtlas::Change GlyphAtlas::All(int page) {
    // Marking all rows first means that there is a change to take, and that one still waiting is
    // included.
    parts_->pages.at(page)->Change(0, PageSide(page));
    return *TakeChange(page);
}

const GlyphAtlas::Glyph& GlyphAtlas::Find(const Font& font, std::uint32_t glyph, bool slanted) {
    // The glyph fills the lower 32 bits, the slant is bit 32, and the number of the font starts at
    // bit 33.
    std::uint64_t key = std::uint64_t(font.Number()) << 33 | std::uint64_t(slanted) << 32 | glyph;
    auto [found, isNew] = parts_->glyphs.try_emplace(key);
    if (!isNew)
        return found->second;
    GlyphPicture picture = font.Draw(glyph, slanted);
    // Glyphs without a picture, such as a space, keep their empty entry and aren't drawn again.
    if (picture.width == 0 || parts_->Add(picture, found->second))
        return found->second;

    for (auto& page : parts_->pages)
        page->Wipe();
    // From here on `found` is dangling, as are references that callers got earlier. The picture is
    // still at hand and goes into the empty pages.
    parts_->glyphs.clear();
    ++parts_->wipes;
    Glyph& again = parts_->glyphs[key];
    parts_->Add(picture, again);
    wiped();
    // Looked up anew, because whoever listens to `wiped` may call Find and cause another wipe,
    // which would leave `again` dangling.
    return parts_->glyphs[key];
}

} // namespace engine
