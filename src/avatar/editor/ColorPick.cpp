/*
 * Adds a row of preset colours to the picker and reports each new colour through
 * colorUpdateAction, whether mixed by hand or taken from a preset. Mixing first clears the marked
 * preset, while choosing one leaves it marked.
 */
#include "avatar/editor/ColorPick.h"

#include "engine/controls/ColourDot.h"
#include "engine/controls/Toggle.h"
#include "engine/controls/ToggleGroup.h"

DESCRIBE(ColorPick, ColourPicker, FIELDS(systemColorList, presets))

void ColorPick::Created() {
    ColourPicker::Created();
    auto pattern = systemColorList->Find("item");
    for (const std::string& preset : presets) {
        auto colour = Colour::Parse(preset);
        // A preset that can't be parsed gets no dot; the others still do.
        if (!colour)
            continue;
        auto dot = pattern->Copy(systemColorList);
        dot->SetActive(true);
        dot->GetBelow<engine::ColourDot>()->SetColour(*colour);
        // Going off is ignored, so Unmark can clear the dots without changing the colour.
        dot->Get<engine::Toggle>()->changed.Add({this, [=, this](bool isOn) {
                                                     if (isOn)
                                                         RGBToHSV(*colour);
                                                 }});
    }
}

void ColorPick::Unmark() { systemColorList->Get<engine::ToggleGroup>()->SetAllOff(); }

void ColorPick::OnMixed() {
    Unmark();
    colorUpdateAction(Picked());
}

void ColorPick::RGBToHSV(Colour colour) {
    SetColour(colour);
    colorUpdateAction(Picked());
}
