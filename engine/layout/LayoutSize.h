// LayoutSize: sets by hand what a node wishes for in a layout, over the wishes of its text or
// picture. Values below 0 are left to those.
#pragma once

#include "engine/layout/Measured.h"
#include "engine/math/Vector.h"
#include "engine/scene/Behaviour.h"

namespace engine {

class LayoutSize final : public Behaviour, public Measured {
    DESCRIBED(LayoutSize)
    LayoutSize();

    Vector2 Least() const { return least_; }
    Vector2 Preferred() const { return preferred_; }
    Vector2 Flexible() const { return flexible_; } // shares of the room that is left over
    void SetLeast(Vector2 size);
    void SetPreferred(Vector2 size);
    void SetFlexible(Vector2 shares);

    // Left, bottom, right, top: room that a row or column keeps around the node. Below 0, the node
    // reaches beyond its neighbours, such as a chosen line of a list.
    Vector4 Margin() const { return margin_; }
    void SetMargin(Vector4 margin);

    // The layout above leaves the node out.
    bool IsIgnored() const { return ignored_; }
    void SetIgnored(bool ignored);

    SizeWish Wish(Axis axis) const override;
    int WishPriority() const override { return 1; }

protected:
    void FieldsChanged() override { Mark(); }
    void Enabled() override;
    void Disabled() override;

private:
    void Mark();

    Vector2 least_{-1, -1}, preferred_{-1, -1}, flexible_{-1, -1};
    Vector4 margin_;
    bool ignored_ = false;
};

} // namespace engine
