// ColorPick: the colour picker of the avatar editors, with some colours to begin with.
//
//   picker->colorUpdateAction.Add({this, &ColourPage::OnColour});
#pragma once

#include "ui/widgets/ColourPicker.h"

class ColorPick final : public ColourPicker {
    DESCRIBED(ColorPick)

    Listeners<Colour> colorUpdateAction;

    void RGBToHSV(Colour colour); // shows and tells it

protected:
    void Created() override;
    void OnShade() override { colorUpdateAction(Picked()); }
    void OnHue() override { colorUpdateAction(Picked()); }

private:
    Ref<Node> systemColorList;
    List<std::string> presets;
};
