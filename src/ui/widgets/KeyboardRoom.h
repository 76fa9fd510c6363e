// KeyboardRoom: at the end of a column at the screen's foot, as high as the on-screen keyboard, so that what one writes
// in stands above it.
//
//   /Keyboard: {KeyboardRoom: }
#pragma once

#include "engine/layout/Measured.h"

class KeyboardRoom final : public Behaviour, public engine::Measured {
    DESCRIBED(KeyboardRoom)

    // How much of a node, from its foot on, the keyboard covers.
    static float Over(const Node& page);

    engine::SizeWish Wish(engine::Axis axis) const override;
    int WishPriority() const override { return 2; }

protected:
    void LateFrame() override;

private:
    float height_ = 0;
};
