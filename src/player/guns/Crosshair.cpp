/*
 * Fades the lines and the dot and sizes the holder, a step for each call. Each fade covers a share
 * of the way that is left, so it is fast at first and needs a call in every frame to get on. A
 * part that is not set is passed over.
 */
#include "player/guns/Crosshair.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Rectangle.h"

#include <algorithm>

namespace FPSEngine {

DESCRIBE(Crosshair, Behaviour,
         FIELDS(holder, lines, dot, deltaSizeMultipler, smoothness, fadeSpeed))

static float Share(float speed) { return std::min(Clock::FrameTime() * speed, 1.f); }

// With a speed of 10 and a frame of 0.02 seconds the share is 0.2, so alpha goes from 0 to 0.2 and
// then to 0.36.
static void Fade(const Ref<engine::CanvasGroup>& group, float to, float speed) {
    if (group)
        group->SetAlpha(group->Alpha() + (to - group->Alpha()) * Share(speed));
}

void Crosshair::Show() {
    Fade(lines, 1, fadeSpeed);
    Fade(dot, 1, fadeSpeed);
}
void Crosshair::HideLines() { Fade(lines, 0, fadeSpeed); }
void Crosshair::HideAll() {
    Fade(lines, 0, fadeSpeed * 2);
    Fade(dot, 0, fadeSpeed * 2);
    if (holder)
        holder->Rectangle().SetSize(holder->Rectangle().Size() * (1 - Share(smoothness / 2)));
}

void Crosshair::UpdateSize(float currentSpray) {
    if (holder)
        holder->Rectangle().SetSize(Vector2(1, 1) * (currentSpray * deltaSizeMultipler));
}

} // namespace FPSEngine
