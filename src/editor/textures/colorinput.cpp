/*
 * Makes a toggle for each colour and tints the edited thing when one is switched on. FirstRun
 * copies the toggles and connects them, and Init marks the one that matches the thing. The tint is
 * saved inside LookStep::Take.
 */
#include "editor/textures/colorinput.h"

#include "building/LookStep.h"
#include "editor/textures/Folding.h"
#include "engine/controls/ColourDot.h"
#include "engine/controls/Toggle.h"
#include "engine/controls/ToggleGroup.h"

DESCRIBE(colorinput, Behaviour, FIELDS(colorpan), METHODS(ClickSwitch))

constexpr Colour colors[] = {
    {0.91f, 0.92f, 0.94f}, {1, 0.98f, 0.56f}, {1, 0.8f, 0.67f},      {1, 0.6f, 0.6f},
    {1, 0.64f, 0.71f},     {1, 0.59f, 0.84f}, {1, 0.65f, 1},         {0.78f, 0.79f, 1},
    {0.82f, 0.82f, 0.82f}, {1, 1, 0},         {0.98f, 0.62f, 0.37f}, {1, 0.36f, 0.38f},
    {0.95f, 0.33f, 0.44f}, {1, 0.36f, 0.76f}, {0.71f, 0.33f, 1},     {0.56f, 0.44f, 0.98f}};

void colorinput::FirstRun() {
    // The first child serves as colour 0, so copying starts at 1: fifteen copies make sixteen
    // dots. The index of a child is the index of its colour, which Init relies on.
    for (int i = 1; i < int(std::size(colors)); ++i)
        colorpan->Child(0)->Copy(colorpan);
    for (int i = 0; i < int(std::size(colors)); ++i) {
        auto dot = colorpan->Child(i);
        dot->Get<engine::ColourDot>()->SetColour(colors[i]);
        dot->Get<engine::Toggle>()->changed.Add({this, [this, i](bool isOn) {
                                                     if (isOn)
                                                         InputColor(colors[i]);
                                                 }});
    }
    Init(curobj); // a thing may have been set before the colours were made
}

void colorinput::Init(const Ref<HGObject>& mobj) {
    curobj = mobj.As<BuildObject>();
    colorpan->Get<engine::ToggleGroup>()->SetAllOff();
    for (int i = 0; curobj && i < colorpan->ChildCount(); ++i)
        if (curobj->maincolor == colors[i])
            colorpan->Child(i)->Get<engine::Toggle>()->SetOnSilently(true);
}

void colorinput::ClickSwitch() { FoldPart(*colorpan); }

void colorinput::InputColor(Colour colour) {
    if (curobj)
        LookStep::Take({curobj}, [&] { curobj->SaveMaterial(colour); });
}
