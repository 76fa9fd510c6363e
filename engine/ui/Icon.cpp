/*
 * Draws one icon shape in the visual's colour, which starts as the theme's ink; without a shape it
 * draws nothing.
 */
#include "engine/ui/Icon.h"

#include "engine/base/Type.h"
#include "engine/gfx/Paint.h"
#include "engine/scene/Assets.h"
#include "engine/ui/Theme.h"

namespace engine {

DESCRIBE(Icon, Visual, FIELDS(icon_))

Icon::Icon() { SetColour(Theme::Current().colours["ink"]); }

void Icon::SetShape(const Ref<IconShape>& shape) {
    if (icon_ == shape)
        return;
    icon_ = shape;
    // Only the drawing is out of date: the wished size comes from the theme, whichever icon it is.
    SetDirty();
}

void Icon::SetIcon(std::string_view name) {
    auto shape = FindAsset<IconShape>(name);
    if (!shape)
        throw Error(shape.error());
    SetShape(*shape);
}

SizeWish Icon::Wish(Axis) const {
    float size = Theme::Current().lengths["icon"];
    return {.least = size, .preferred = size};
}

void Icon::Draw(Paint& paint) {
    if (icon_)
        paint.Add(icon_->Shape(Area(), Colour()));
}

} // namespace engine
