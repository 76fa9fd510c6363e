/*
 * Works out how many screen pixels one canvas unit takes, from the screen's size against a
 * reference size, and lowers that where the canvas would fall below its least size. Setters,
 * changed fields, enabling and disabling all end in Fit, which has a running canvas fit the screen
 * again.
 */
#include "engine/ui/CanvasScaler.h"

#include "engine/base/Type.h"
#include "engine/ui/Canvas.h"

namespace engine {

DESCRIBE(CanvasScaler, Behaviour, FIELDS(referenceSize_, matchWidthOrHeight_, leastSize_))

void CanvasScaler::SetReferenceSize(Vector2 size) {
    if (size.x <= 0 || size.y <= 0)
        throw Error("a canvas needs a reference size above 0");
    referenceSize_ = size;
    Fit();
}

void CanvasScaler::SetMatchWidthOrHeight(float match) {
    matchWidthOrHeight_ = std::clamp(match, 0.0f, 1.0f);
    Fit();
}

void CanvasScaler::SetLeastSize(Vector2 size) {
    if (size.x <= 0 || size.y <= 0)
        throw Error(Format("a canvas has no least size of {0}", ToText(size)));
    leastSize_ = size;
    Fit();
}

float CanvasScaler::PixelsPerUnit(Vector2 screen, Vector2 canvas) const {
    // Mixed as powers, so that a screen twice as wide and half as high keeps the scale.
    const float scale =
        std::exp2(std::lerp(std::log2(screen.x / referenceSize_.x),
                            std::log2(screen.y / referenceSize_.y), matchWidthOrHeight_));
    // At a scale of 2, a canvas 1000 pixels wide would count 500 units; a least width of 600
    // lowers the scale to 1000 / 600, about 1.67.
    return std::min({scale, canvas.x / leastSize_.x, canvas.y / leastSize_.y});
}

void CanvasScaler::Fit() {
    if (auto canvas = Get<Canvas>(); canvas && canvas->IsRunning())
        canvas->FitScreen();
}

void CanvasScaler::Enabled() { Fit(); }
void CanvasScaler::Disabled() { Fit(); }

} // namespace engine
