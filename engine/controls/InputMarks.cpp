/*
 * Keeps the rectangles of selection, underlines and caret that its owner hands over, and paints
 * them in the theme's colours whenever Draw is called, with Show asking for a redraw only when one
 * of them has changed.
 */
#include "engine/controls/InputMarks.h"

#include "engine/base/Type.h"
#include "engine/gfx/Paint.h"
#include "engine/ui/Theme.h"

namespace engine {

DESCRIBE(InputMarks, Visual)

void InputMarks::Show(std::vector<Rect> selection, std::vector<Rect> underlines,
                      std::optional<Rect> caret) {
    if (selection == selection_ && underlines == underlines_ && caret == caret_)
        return;
    selection_ = std::move(selection);
    underlines_ = std::move(underlines);
    caret_ = caret;
    SetDirty();
}

void InputMarks::Draw(Paint& paint) {
    constexpr float Width = 4, SelectionAlpha = 0.25f, SmallRadius = 8;
    const Theme& theme = Theme::Current();
    engine::Colour second = theme.colours["second"];
    for (const Rect& area : selection_)
        paint.Add({.area = area, .colour = second.WithAlpha(SelectionAlpha), .radii = SmallRadius});
    for (const Rect& area : underlines_)
        paint.Add({.area = {area.x, area.y, area.width, Width}, .colour = second});
    // The caret is added last and centred on the given x; its given width is not used. At x = 100
    // it covers 98 to 102.
    if (caret_)
        paint.Add({.area = {caret_->x - Width / 2, caret_->y, Width, caret_->height},
                   .colour = theme.colours["ink"],
                   .radii = Width / 2});
}

} // namespace engine
