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
    void Enabled() override { Unmark(); } // maybe for another part
    void OnShade() override { OnMixed(); }
    void OnHue() override { OnMixed(); }

private:
    void OnMixed();
    void Unmark(); // the colours to begin with: each can be chosen again

    Ref<Node> systemColorList;
    List<std::string> presets;
};
