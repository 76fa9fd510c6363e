/*
 * Lays out a text from the label's fields and paints it as quads: letters, sprites and bars.
 * Prepare hands the fields to the one mutable layout before it is measured or drawn, so both go by
 * the present values. Draw takes the quads from the layout, or from MovingLetters while that moves
 * the text, and both ways end in PaintQuads.
 */
#include "engine/ui/Label.h"

#include "engine/base/Type.h"
#include "engine/gfx/Paint.h"
#include "engine/ui/GlyphPages.h"
#include "engine/ui/MovingLetters.h"
#include "engine/ui/TextPictures.h"
#include "engine/ui/Theme.h"

namespace engine {

DESCRIBE(Label, Visual,
         FIELDS(text_, style_, align_, overflow_, lines_, leastSize_, outline_, tags_))

Label::Label() : style_("body") { SetColour(Theme::Current().colours["ink"]); }

void Label::SetText(std::string_view text) {
    if (text_ == text)
        return;
    text_ = text;
    SetLayoutDirty();
}

void Label::Prepare() const {
    layout_.SetText(text_);
    // The align holds both directions in one number: 5 gives across 5 % 3 = 2 and down 5 / 3 = 1.
    layout_.SetStyle({.size = style_.size,
                      .lineHeight = style_.lineHeight,
                      .bold = style_.bold,
                      .colour = Colour(),
                      .linkColour = Theme::Current().colours["second_text"],
                      .across = TextStyle::Across(int(align_) % 3),
                      .down = TextStyle::Down(int(align_) / 3),
                      .wraps = lines_ != 1,
                      .overflow = TextStyle::Overflow(int(overflow_)),
                      .lines = lines_,
                      .leastSize = leastSize_,
                      .tags = tags_});
}

const TextLayout& Label::Layout() const {
    Prepare();
    layout_.SetBox(Area());
    return layout_;
}

float Label::PreferredWidth() const {
    Prepare();
    // Rounded up, so that a box of this width is no fraction too narrow for the line.
    return std::ceil(layout_.PreferredWidth());
}

float Label::PreferredHeight() const {
    Prepare();
    // Goes by the node's present width, so that must be settled before the height is asked for.
    return layout_.PreferredHeight(Area().width);
}

SizeWish Label::Wish(Axis axis) const {
    if (axis == Axis::Vertical)
        return {.least = 0, .preferred = PreferredHeight()};
    float width = PreferredWidth();
    return {.least = overflow_ == TextOverflow::RunOut ? width : 0, .preferred = width};
}

static void PaintQuads(Paint& paint, const std::vector<TextQuad>& quads, const Outline& outline) {
    // The outlines of all letters come first, so that none lies over a neighbour's face. Distances
    // reach only half the range to each side, so a width of 6 with a range of 8 grows by 4.
    if (outline.width > 0)
        for (const TextQuad& quad : quads)
            if (quad.kind == TextQuad::Kind::Glyph)
                paint.Add({.area = quad.area,
                           .colour = outline.colour.WithAlpha(outline.colour.a * quad.colour.a),
                           .texture = GlyphPages::Get(quad.page),
                           .uv = quad.uv,
                           .edges = PaintShape::Edges::Hard,
                           .distanceRange = quad.distanceRange,
                           .grow = std::min(outline.width, quad.distanceRange / 2)});
    for (const TextQuad& quad : quads) {
        PaintShape shape{.area = quad.area,
                         .colour = quad.colour,
                         .uv = quad.uv,
                         .edges = PaintShape::Edges::Hard,
                         .distanceRange = quad.distanceRange};
        // A quad's page means a picture for a sprite but an atlas page for a letter; a bar uses
        // none.
        if (quad.kind == TextQuad::Kind::Sprite) {
            if (Ref<Sprite> sprite = TextPictures::Get(quad.page))
                shape.texture = sprite->texture;
        } else if (quad.kind != TextQuad::Kind::Bar) {
            shape.texture = GlyphPages::Get(quad.page);
        }
        paint.Add(shape);
    }
}

void Label::Draw(Paint& paint) {
    if (MovingLetters::Moves(*this))
        PaintQuads(paint, Get<MovingLetters>()->Now(Layout()), outline_);
    else
        PaintText(paint, Layout(), outline_);
}

void PaintText(Paint& paint, const TextLayout& layout, const Outline& outline) {
    PaintQuads(paint, layout.Quads(), outline);
}

} // namespace engine
