// CanvasScaler: lets a canvas count in units of a reference screen, so that one design fits all.
#pragma once

#include "engine/math/Vector.h"
#include "engine/scene/Behaviour.h"

namespace engine {

class CanvasScaler final : public Behaviour {
    DESCRIBED(CanvasScaler)

    Vector2 ReferenceSize() const { return referenceSize_; }
    void SetReferenceSize(Vector2 size);
    // 0: the canvas is as wide as the reference, 1: as high; between them a mixture.
    float MatchWidthOrHeight() const { return matchWidthOrHeight_; }
    void SetMatchWidthOrHeight(float match);

    // Where the canvas would be narrower or lower than this, all is smaller instead.
    Vector2 LeastSize() const { return leastSize_; }
    void SetLeastSize(Vector2 size);

    float PixelsPerUnit(Vector2 screen, Vector2 canvas) const; // both in pixels

protected:
    void FieldsChanged() override { Fit(); }
    void Enabled() override;
    void Disabled() override;

private:
    void Fit();

    Vector2 referenceSize_{1080, 2400};
    float matchWidthOrHeight_ = 0;
    Vector2 leastSize_{1, 1};
};

} // namespace engine
