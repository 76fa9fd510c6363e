/*
 * Adds the blur first and the colour over it, across the same area; without a blur above 0 only
 * the colour shows.
 */
#include "engine/ui/Backdrop.h"

#include "engine/base/Type.h"
#include "engine/gfx/Paint.h"
#include "engine/ui/Theme.h"

namespace engine {

DESCRIBE(Backdrop, Visual, FIELDS(blur_))

Backdrop::Backdrop() { SetColour(Theme::Current().colours["dim"]); }

void Backdrop::Draw(Paint& paint) {
    if (blur_ > 0)
        paint.AddBackdrop(FilledArea(), blur_);
    paint.Add({.area = FilledArea(), .colour = Colour()});
}

} // namespace engine
