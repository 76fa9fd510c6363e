// MoxColorPick: the colour picker of the home's and the drawing boards' panels. Its template is UI/DrawPaint/ColorPick.
#pragma once

#include "ui/widgets/ColourPicker.h"

class MoxColorPick final : public ColourPicker {
    DESCRIBED(MoxColorPick)

    Listeners<Colour> mclickevent; // on the square only

protected:
    void OnShade() override {
        mclickevent(Picked());
        changed(Picked());
    }
};
