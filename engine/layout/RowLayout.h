// RowLayout and ColumnLayout: place children side by side from the left, or below each other from
// the top. Children get the sizes that their texts, pictures and layouts wish for; those without a
// wish keep theirs.
//
//   auto column = node->Add<ColumnLayout>();
//   column->SetGap(24);
//   column->SetExpandsWidth(true); // all as wide as the column
#pragma once

#include "engine/layout/LayoutGroup.h"

namespace engine {

class LineLayout : public LayoutGroup {
    DESCRIBED(LineLayout)

    float Gap() const { return gap_; }
    void SetGap(float gap) { Change(gap_, gap); }

    // Whether it sets the children's sizes at all.
    void SetControlsWidth(bool controls) { Change(controlsWidth_, controls); }
    void SetControlsHeight(bool controls) { Change(controlsHeight_, controls); }

    // Whether the children share all the room there is, even if none of them wishes for it.
    void SetExpandsWidth(bool expands) { Change(expandsWidth_, expands); }
    void SetExpandsHeight(bool expands) { Change(expandsHeight_, expands); }

    // From the last child to the first.
    void SetReversed(bool reversed) { Change(reversed_, reversed); }

    void Measure(Axis axis) override;
    void Arrange(Axis axis) override;

protected:
    virtual Axis Along() const = 0;

private:
    bool Controls(Axis axis) const {
        return axis == Axis::Horizontal ? controlsWidth_ : controlsHeight_;
    }
    bool Expands(Axis axis) const {
        return axis == Axis::Horizontal ? expandsWidth_ : expandsHeight_;
    }
    SizeWish WishOf(const class Rectangle& child, Axis axis) const;

    float gap_ = 0;
    bool controlsWidth_ = true, controlsHeight_ = true;
    bool expandsWidth_ = false, expandsHeight_ = false;
    bool reversed_ = false;
};

class RowLayout final : public LineLayout {
    DESCRIBED(RowLayout)
private:
    Axis Along() const override { return Axis::Horizontal; }
};

class ColumnLayout final : public LineLayout {
    DESCRIBED(ColumnLayout)
private:
    Axis Along() const override { return Axis::Vertical; }
};

} // namespace engine
