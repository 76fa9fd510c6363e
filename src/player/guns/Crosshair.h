// Crosshair: where a shot goes: some lines and a dot. Whoever aims calls one of these in each frame.
// Not in use yet: HideLines, UpdateSize.
#pragma once

namespace engine {
class CanvasGroup;
}

namespace FPSEngine {

class Crosshair final : public Behaviour {
    DESCRIBED(Crosshair)

    void Show();
    void HideLines();
    void HideAll();
    void UpdateSize(float currentSpray); // how far apart the lines are

    Ref<Node> holder; // as large as the cross
    Ref<engine::CanvasGroup> lines, dot;
    float deltaSizeMultipler = 1;
    float smoothness = 5, fadeSpeed = 10; // shares of the way in a second
};

} // namespace FPSEngine
