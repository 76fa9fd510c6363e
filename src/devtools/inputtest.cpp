/*
 * Keeps the input field active while this is enabled, and each frame lifts it by as much as the
 * keyboard covers.
 */
#include "devtools/inputtest.h"

#include "engine/controls/InputField.h"
#include "engine/device/Device.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"

DESCRIBE(inputtest, Behaviour, FIELDS(input))

void inputtest::Enabled() { input->Activate(); }

void inputtest::Disabled() {
    if (input)
        input->Deactivate();
}

void inputtest::PerFrame() {
    float keyboard = engine::Device::KeyboardHeight();
    Node& field = input->ThisNode();
    auto& rectangle = field.Rectangle();
    float foot = engine::Canvas::ToPixel(field, rectangle.Area().Low()).y;
    auto canvas = engine::Canvas::Of(field);
    // The overlap is in pixels and the position in canvas units: keyboard 600, foot 450 and 1.5
    // pixels per unit lift it by 100.
    if (keyboard > foot && canvas)
        rectangle.SetAnchoredPosition(rectangle.AnchoredPosition() +
                                      Vector2{0, (keyboard - foot) / canvas->PixelsPerUnit()});
}
