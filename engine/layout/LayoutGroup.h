// LayoutGroup: the base of behaviours that place the children of their node. Children that are
// switched off, have no rectangle or a LayoutSize with `ignored` are left alone.
#pragma once

#include "engine/base/Enum.h"
#include "engine/layout/Measured.h"
#include "engine/math/Vector.h"
#include "engine/scene/Behaviour.h"

namespace engine {

// Where things stand in an area that is larger than they need.
ENUM(Align, TopLeft, Top, TopRight, Left, Centre, Right, BottomLeft, Bottom, BottomRight)

class LayoutGroup : public Behaviour, public Measured {
    DESCRIBED(LayoutGroup)
    LayoutGroup();

    // Left, bottom, right, top.
    Vector4 Padding() const { return padding_; }
    void SetPadding(Vector4 padding) { Change(padding_, padding); }
    void SetPadding(float all) { SetPadding({all, all, all, all}); }

    engine::Align Align() const { return align_; }
    void SetAlign(engine::Align align) { Change(align_, align); }

    // -- For Layout.cpp: widths of the whole tree first, then heights ----------------------------
    virtual void Measure(Axis axis) = 0; // its own wish from its children's
    virtual void Arrange(Axis axis) = 0; // its children within its own size
    SizeWish Wish(Axis axis) const override { return wishes_[int(axis)]; }

protected:
    void FieldsChanged() override { Mark(); }
    void Enabled() override;
    void Disabled() override;

    template <class T>
    void Change(T& field, const std::type_identity_t<T>& value) {
        if (field == value)
            return;
        field = value;
        Mark();
    }
    void Mark();

    std::vector<class Rectangle*> Children() const; // those that it places
    float PaddingAlong(Axis axis) const;
    float PaddingBefore(Axis axis) const; // on the left or at the top
    float AlignAlong(Axis axis) const;    // 0 for left or top, 1 for right or bottom

    SizeWish wishes_[2];

private:
    Vector4 padding_;
    engine::Align align_ = engine::Align::TopLeft;
};

} // namespace engine
