/*
 * Lays temporary colours over a control and remembers what was there. Each Show first undoes the
 * one before, so looks replace each other and never pile up.
 */
#include "engine/controls/ControlLook.h"

#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"

namespace engine {

void ControlLook::Show(const Node& node, const Ref<Picture>& shape,
                       const std::optional<Colours>& colours, const Ref<Node>& except) {
    // Without this, the colours saved below would be those of the last look, and the control's own
    // would be lost.
    Restore();
    if (!colours)
        return;
    const bool hidesAll = colours->inkAlpha == 0; // then the shape behind a price goes, too
    for (const Ref<Visual>& visual : node.GetAllBelow<Visual>(Inactive::Include)) {
        if (!visual.Is<Label>() && !visual.Is<Icon>() && !(hidesAll && visual != shape))
            continue;
        if (except && visual->ThisNode().IsUnder(*except))
            continue;
        Colour own = visual->Colour();
        inks_.push_back({visual, own});
        Colour ink = colours->ink.value_or(own);
        // Alphas multiply: an ink of 0.5 shown at 0.4 ends up at 0.2.
        visual->SetColour(ink.WithAlpha(ink.a * colours->inkAlpha));
    }
    if (!shape)
        return;
    shape_ = shape;
    fill_ = shape->Fill();
    shadow_ = shape->Shadow();
    // A shape without a fill stays empty unless the look asks for it.
    if (colours->fill && (colours->fillsEmpty || !fill_.IsNothing()))
        shape->SetFill(*colours->fill);
    if (!colours->shadow)
        shape->SetShadow({});
}

void ControlLook::Restore() {
    // Visuals destroyed since then are skipped.
    for (const Own& own : inks_)
        if (own.visual)
            own.visual->SetColour(own.colour);
    inks_.clear();
    if (shape_) {
        shape_->SetFill(fill_);
        shape_->SetShadow(shadow_);
    }
    shape_ = {};
}

} // namespace engine
