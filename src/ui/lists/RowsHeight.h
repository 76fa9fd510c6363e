// RowsHeight: in a column, a list is only as high as its rows, so that a sheet with three of them doesn't cover the page.
//
//   /List: {list: , RowsHeight.most: 0.5, in Viewport/Content: {...}}
#pragma once

#include "engine/layout/Measured.h"

class RowsHeight final : public Behaviour, public engine::Measured {
    DESCRIBED(RowsHeight)

    engine::SizeWish Wish(engine::Axis axis) const override;
    int WishPriority() const override { return 2; }

protected:
    void LateFrame() override;

private:
    float most = 0.5f; // of the screen's height
    float height_ = 0;
};
