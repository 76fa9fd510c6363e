/*
 * Draws three dots whose strengths move on by one place per step of the clock. PerFrame works out
 * the step and asks for a redraw only when it changes; Draw reads the strengths from it.
 */
#include "engine/controls/Dots.h"

#include "engine/base/Type.h"
#include "engine/gfx/Paint.h"
#include "engine/scene/Clock.h"
#include "engine/ui/Theme.h"

namespace engine {

DESCRIBE(Dots, Visual)

constexpr float Size = 20, Gap = 16;
constexpr float Strengths[] = {1, 0.55f, 0.3f}; // from the dot whose turn it is

Dots::Dots() {
    SetColour(Theme::Current().colours["ink"]);
    SetTakesPointer(false); // what loads may be tapped all the same
}

SizeWish Dots::Wish(Axis axis) const {
    // Three dots of 20 and two gaps of 16 make 92.
    float size = axis == Axis::Horizontal ? 3 * Size + 2 * Gap : Size;
    return {.least = size, .preferred = size};
}

void Dots::Enabled() {
    Visual::Enabled();
    started_ = Clock::SinceStart();
    step_ = 0;
}

void Dots::PerFrame() {
    int step = int((Clock::SinceStart() - started_) / Theme::Current().times["normal"]);
    if (step == step_)
        return;
    step_ = step;
    SetDirty();
}

void Dots::Draw(Paint& paint) {
    Vector2 start = Area().Centre() - Vector2{1.5f * Size + Gap, Size / 2};
    for (int i = 0; i < 3; ++i) {
        // At step 1 the dots get 0.3, 1 and 0.55: the strongest has moved one to the right. Adding
        // 3 keeps the index from going negative.
        float strength = Strengths[(i - step_ % 3 + 3) % 3];
        paint.Add({.area = {start.x + i * (Size + Gap), start.y, Size, Size},
                   .colour = Colour().WithAlpha(Colour().a * strength),
                   .radii = Size / 2});
    }
}

} // namespace engine
