#include "games/werewolf/staging/EyeLids.h"

#include "engine/gfx/Paint.h"
#include "engine/ui/Theme.h"

DESCRIBE(EyeLids, Visual)

void EyeLids::SetOpen(float open) {
    open = std::clamp(open, 0.f, 1.f);
    if (std::exchange(open_, open) != open)
        SetDirty();
}

// Everything outside of a large circle, whose highest or lowest point is the middle of the lid's edge.
static void AddLid(engine::Paint& paint, const Rect& area, float edge, float side, Colour colour) {
    const float corner = area.width * 0.62f; // where the lids meet
    const float radius = (corner * corner + edge * edge) / (2 * edge);
    const float width = area.width + area.height; // reaches beyond the screen
    Vector2 centre = area.Centre() + Vector2(0, side * (edge - radius));
    const float outer = radius + width;
    paint.Add({.area = {centre.x - outer, centre.y - outer, outer * 2, outer * 2},
               .colour = colour,
               .radii = outer,
               .line = width});
}

void EyeLids::Draw(engine::Paint& paint) {
    const auto& colours = engine::Theme::Current().colours;
    const Rect area = FilledArea();
    if (open_ == 1)
        return;
    if (open_ < 0.005f)
        return paint.Add({.area = area, .colour = colours["night"]});
    const float wide = area.height * 1.1f; // at which both are outside
    for (float side : {1.f, -1.f}) {
        AddLid(paint, area, wide * open_, side, colours["night"].WithAlpha(0.45f));
        AddLid(paint, area, wide * open_ * 1.12f + 12, side, colours["night"]);
    }
}
