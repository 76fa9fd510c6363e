/*
 * Chains the enabled visuals of a node through next_, starting at the node's rectangle, and tells
 * the canvas painter and the layout what has changed.
 */
#include "engine/ui/Visual.h"

#include "engine/base/Type.h"
#include "engine/gfx/Paint.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasPainter.h"
#include "engine/ui/Rectangle.h"

namespace engine {

DESCRIBE(Visual, Behaviour, FIELDS(colour_, takesPointer_))

Visual::Visual() : paint_(std::make_unique<Paint>()) { ThisNode().AddRectangle(); }
Visual::~Visual() = default;

void Visual::Enabled() {
    Visual** last = &ThisNode().Rectangle().parts.visual;
    while (*last)
        last = &(*last)->next_;
    *last = this;
    dirty_ = true;
    CanvasPainter::Rearrange(ThisNode());
    MarkLayout(ThisNode());
}

// Needs this visual to be in the chain, so Enabled must have run before. Walking by the address of
// each link makes the first one no special case.
void Visual::Disabled() {
    Visual** place = &ThisNode().Rectangle().parts.visual;
    while (*place != this)
        place = &(*place)->next_;
    *place = next_;
    // A link left over would bring the old followers along when Enabled appends this visual again.
    next_ = nullptr;
    CanvasPainter::Rearrange(ThisNode());
    MarkLayout(ThisNode());
}

void Visual::SetColour(engine::Colour colour) {
    if (colour == colour_)
        return;
    colour_ = colour;
    SetDirty();
}

void Visual::SetDirty() {
    // Redraw is already asked for, and once is enough for several changes.
    if (dirty_)
        return;
    dirty_ = true;
    CanvasPainter::Redraw(*this);
}

void Visual::SetLayoutDirty() {
    SetDirty();
    if (IsRunning())
        MarkLayout(ThisNode());
}

void Visual::FieldsChanged() { SetLayoutDirty(); }

Rect Visual::Area() const { return ThisNode().Rectangle().Area(); }
Rect Visual::FilledArea(const Radii& radii) const {
    return CanvasPainter::Widened(Area(), beyond_, radii);
}
Ref<Canvas> Visual::Canvas() const { return engine::Canvas::Of(ThisNode()); }

} // namespace engine
