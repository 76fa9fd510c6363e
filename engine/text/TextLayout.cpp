/*
 * Keeps one text laid out and rebuilds it lazily. The setters store the new value and drop what
 * depends on it; the getters go through Parts::Shaped and Parts::Flow, which make the shaped text,
 * then the flow with its lines and links, if there are none. Quads are made last and only when
 * asked for, since they also depend on the glyph atlas. The Make and Add methods use shaped and
 * flow directly, so Flow() has to run before them. References handed out point into these caches,
 * whose contents change with the next rebuild.
 */
#include "engine/text/TextLayout.h"

#include "engine/text/FontSet.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/text/TextLayoutParts.h"

namespace engine {

// The header only declares Parts, so what creates or destroys it has to stand here, where it is
// complete. A layout that was moved from has no parts_ and may only be destroyed or assigned to.
TextLayout::TextLayout() : parts_(std::make_unique<Parts>()) {}
TextLayout::~TextLayout() = default;
TextLayout::TextLayout(TextLayout&&) noexcept = default;
TextLayout& TextLayout::operator=(TextLayout&&) noexcept = default;

const std::string& TextLayout::Text() const { return parts_->text; }
const TextStyle& TextLayout::Style() const { return parts_->style; }
const Rect& TextLayout::Box() const { return parts_->box; }

void TextLayout::SetText(std::string_view text) {
    if (text == parts_->text)
        return;
    parts_->text = text;
    parts_->shaped = nullptr;
    parts_->flow.reset();
}

void TextLayout::SetStyle(const TextStyle& style) {
    TextStyle& own = parts_->style;
    if (style == own)
        return;
    // Shaping depends on the text, bold and tags alone, so a new size or colour keeps it. This has
    // to be compared before own is overwritten.
    if (style.bold != own.bold || style.tags != own.tags)
        parts_->shaped = nullptr;
    own = style;
    // Even a new colour drops the flow: making it again is what marks the quads as out of date.
    parts_->flow.reset();
}

// A box that merely moves means a new layout too, as lines, links and quads hold places that
// include the box's own.
void TextLayout::SetBox(const Rect& box) {
    if (box == parts_->box)
        return;
    parts_->box = box;
    parts_->flow.reset();
}

float TextLayout::PreferredWidth() const {
    // A flow of its own leaves the cached one alone. Without Fill, neither the box nor a fitted
    // size plays a part.
    TextFlow flow(parts_->Shaped(), parts_->style);
    flow.Wrap(0, parts_->style.size);
    return flow.Width();
}

float TextLayout::PreferredHeight(float width) const {
    TextFlow flow(parts_->Shaped(), parts_->style);
    flow.Wrap(parts_->style.wraps ? width : 0, parts_->style.size);
    return flow.Height();
}

const std::vector<TextQuad>& TextLayout::Quads() const {
    // Has to come first, since a new flow clears hasQuads. Quads also go stale without any change
    // to this text, when the atlas was wiped and their uv no longer holds.
    parts_->Flow();
    if (!parts_->hasQuads || parts_->wipes != GlyphAtlas::Current().Wipes())
        parts_->MakeQuads();
    return parts_->quads;
}

const std::vector<TextLine>& TextLayout::Lines() const {
    parts_->Flow();
    return parts_->lines;
}

const std::vector<TextLink>& TextLayout::Links() const {
    parts_->Flow();
    return parts_->links;
}

// The pointer leads into the cached links, so it must not be kept across a change.
const TextLink* TextLayout::LinkAt(Vector2 point) const {
    for (const TextLink& link : Links())
        if (link.area.Contains(point))
            return &link;
    return nullptr;
}

Rect TextLayout::Area() const {
    const auto& lines = Lines();
    // There is a first line even for an empty text. Lines run downward, so the first already has
    // the highest top and only the right side can still grow.
    Vector2 low = lines[0].area.Low(), high = lines[0].area.High();
    for (const TextLine& line : lines) {
        low = {std::min(low.x, line.area.x), std::min(low.y, line.area.y)};
        high.x = std::max(high.x, line.area.Right());
    }
    return Rect::FromCorners(low, high);
}

float TextLayout::FittedSize() const { return parts_->Flow().Size(); }

bool TextLayout::IsCut() const {
    return parts_->Flow().CutAt() < parts_->Shaped()->clusters.size();
}

std::size_t TextLayout::ShownEnd() const {
    const auto& shaped = *parts_->Shaped();
    // From the cluster to its first character, and from there to the byte where that starts.
    return IsCut() ? shaped.text.places[shaped.clusters[parts_->Flow().CutAt()].character].start
                   : shaped.text.length;
}

const std::shared_ptr<const ShapedText>& TextLayout::Parts::Shaped() {
    if (!shaped)
        shaped = ShapedText::Of(text, style.bold,
                                style.tags ? RichText::Tags::Read : RichText::Tags::Show);
    return shaped;
}

const TextFlow& TextLayout::Parts::Flow() {
    if (!flow) {
        flow.emplace(Shaped(), style);
        flow->Fill(box);
        hasQuads = false;
        MakeLinesAndLinks();
    }
    return *flow;
}

// Counts on the cluster having at least one character. The end is that of the character itself,
// before any tag that follows.
std::size_t TextLayout::Parts::EndOf(std::size_t cluster) {
    const TextCluster& last = shaped->clusters[cluster];
    return shaped->text.places[last.character + last.characters - 1].end;
}

// Calls found with one rectangle for each run of neighbouring shown clusters whose property is the
// same and not zero. Runs follow the order on screen, so a stretch that crosses directions may
// come in pieces.
template <class Property, class Found>
void TextLayout::Parts::ForEachStretch(const TextFlow::Line& line, const Property& property,
                                       const Found& found) {
    const auto& clusters = shaped->clusters;
    const TextSpan* stretch = nullptr;
    float left = 0, right = 0;
    auto close = [&] {
        if (stretch)
            found(*stretch, Rect{left, line.bottom, right - left, line.height});
        stretch = nullptr;
    };
    for (std::uint32_t i : flow->Order(line)) {
        const TextSpan& span = shaped->text.spans[clusters[i].span];
        if (i >= line.shown || !property(span)) {
            close();
            continue;
        }
        // Colour and size split a stretch as well, because found gets a single span and an
        // underline takes its colour and thickness from it.
        if (!stretch || property(span) != property(*stretch) || span.colour != stretch->colour ||
            span.size != stretch->size || span.scale != stretch->scale) {
            close();
            stretch = &span;
            left = flow->LeftOf(i);
        }
        right = flow->LeftOf(i) + flow->WidthOf(clusters[i]);
    }
    close();
}

void TextLayout::Parts::MakeLinesAndLinks() {
    const auto& clusters = shaped->clusters;
    lines.clear();
    links.clear();
    for (const TextFlow::Line& line : flow->Lines()) {
        std::uint32_t end = line.end;
        if (end > line.first && clusters[end - 1].kind == TextCluster::Kind::NewLine)
            --end;
        // Behind a final line break the line has no cluster: "ab" and a line break give a first
        // line from 0 to 2 and a second from 3 to 3.
        std::size_t start = line.first < clusters.size()
                                ? shaped->text.places[clusters[line.first].character].start
                                : shaped->text.length;
        // Goes by line.end, not line.shown, so spaces at the end and what was cut from the line
        // are within its range.
        lines.push_back(
            {start, end > line.first ? EndOf(end - 1) : start, line.Area(), line.baseline});
        if (!shaped->text.links.empty())
            ForEachStretch(
                line, [](const TextSpan& span) { return span.link + 1; },
                [this](const TextSpan& span, const Rect& area) {
                    links.push_back({shaped->text.links[span.link], area});
                });
    }
}

void TextLayout::Parts::MakeQuads() {
    GlyphAtlas& atlas = GlyphAtlas::Current();
    // Drawing a glyph may wipe the atlas, and with it the first glyphs of this very text.
    for (int attempt = 0; attempt < 2; ++attempt) {
        quads.clear();
        quads.reserve(shaped->glyphs.size());
        // Noted before the first glyph is looked up, so a wipe at any point of this attempt shows
        // below. Two attempts at most, or a text that wipes the atlas each time would go round for
        // ever.
        wipes = atlas.Wipes();
        for (const TextFlow::Line& line : flow->Lines()) {
            for (std::uint32_t i = line.first; i < line.shown; ++i)
                AddGlyphs(shaped->clusters[i], {flow->LeftOf(i), line.baseline});
            if (line.dots)
                AddDots(line);
            AddUnderlines(line);
        }
        if (wipes == atlas.Wipes())
            break;
    }
    hasQuads = true;
}

// A colour tag changes the colour but not how far the whole text has faded.
static Colour ColourOf(const TextSpan& span, const TextStyle& style) {
    // A colour tag wins over the link colour, and that over the style's. Alphas multiply: 0.5 in a
    // tag and 0.5 in the style give 0.25.
    std::optional<Colour> own = span.colour;
    if (!own && span.link >= 0)
        own = style.linkColour;
    return own ? own->WithAlpha(own->a * style.colour.a) : style.colour;
}

static void AddGlyph(std::vector<TextQuad>& quads, const ShapedGlyph& glyph, Vector2 pen,
                     float size, const TextSpan& span, const TextStyle& style) {
    GlyphAtlas& atlas = GlyphAtlas::Current();
    const GlyphAtlas::Glyph& found = atlas.Find(*glyph.font, glyph.glyph, span.slanted);
    if (found.page < 0)
        return;
    // Glyph offsets and areas are in parts of the font size, so one atlas entry serves all sizes.
    // The distance range below has to scale with them.
    Vector2 low = pen + (Vector2{glyph.x, glyph.y} + found.area.Low()) * size;
    Rect area{low.x, low.y, found.area.width * size, found.area.height * size};
    bool isEmoji = atlas.PageKind(found.page) == GlyphAtlas::Kind::Colours;
    Colour colour = isEmoji ? Colour::White.WithAlpha(style.colour.a) : ColourOf(span, style);
    quads.push_back({area, found.uv, colour, found.distanceRange * size,
                     isEmoji ? TextQuad::Kind::Emoji : TextQuad::Kind::Glyph, found.page});
}

void TextLayout::Parts::AddGlyphs(const TextCluster& cluster, Vector2 pen) {
    const TextSpan& span = shaped->text.spans[cluster.span];
    float size = flow->SizeOf(cluster);
    if (cluster.kind == TextCluster::Kind::Sprite) {
        // For a sprite, cluster.glyph is an index into the sprites, not into the glyphs.
        const TextSprite& sprite = shaped->text.sprites[cluster.glyph];
        Rect area{pen.x, pen.y - sprite.below * size, sprite.width * size, sprite.height * size};
        quads.push_back({area, sprite.uv, Colour::White.WithAlpha(style.colour.a), 0,
                         TextQuad::Kind::Sprite, sprite.picture});
        return;
    }
    for (std::uint32_t i = 0; i < cluster.glyphs; ++i)
        AddGlyph(quads, shaped->glyphs[cluster.glyph + i], pen, size, span, style);
}

void TextLayout::Parts::AddDots(const TextFlow::Line& line) {
    // The same choice as in CutLine, so the dots are drawn at the size and weight whose width was
    // reserved there.
    const TextCluster& last =
        shaped->clusters[line.shown > line.first ? line.shown - 1 : line.first];
    const TextSpan& span = shaped->text.spans[last.span];
    auto dots = ShapedText::Of("…", style.bold || span.bold, RichText::Tags::Show);
    for (const ShapedGlyph& glyph : dots->glyphs)
        AddGlyph(quads, glyph, {line.dotsLeft, line.baseline}, flow->SizeOf(last), span, style);
}

void TextLayout::Parts::AddUnderlines(const TextFlow::Line& line) {
    // Spares ordering the line's clusters when there is nothing to underline.
    if (std::ranges::none_of(shaped->text.spans, &TextSpan::underlined))
        return;
    constexpr float Below = 0.14f, Thickness = 0.06f; // in parts of the font size
    ForEachStretch(
        line, [](const TextSpan& span) { return span.underlined; },
        [&](const TextSpan& span, const Rect& area) {
            // Takes only x and width from the stretch; the height comes from the font size. At
            // size 50 the bar's bottom is 7 below the baseline and it is 3 thick.
            float size = flow->SizeOf(span);
            quads.push_back({{area.x, line.baseline - Below * size, area.width, Thickness * size},
                             {},
                             ColourOf(span, style),
                             0,
                             TextQuad::Kind::Bar,
                             0});
        });
}

} // namespace engine
