// CanvasGroup: fades a node with everything below it, and switches it off for pointers.
#pragma once

#include "engine/scene/Tween.h"

namespace engine {

class CanvasGroup final : public Behaviour {
    DESCRIBED(CanvasGroup)
    CanvasGroup();

    float Alpha() const { return alpha_; }
    void SetAlpha(float alpha); // ends a fade
    // Over some seconds of game time. Asking again for the same goes on with the fade that runs.
    void FadeTo(float alpha, float seconds);

    // Whether buttons and the like below it can be used.
    bool IsInteractable() const { return interactable_; }
    void SetInteractable(bool interactable) { interactable_ = interactable; }
    // Whether pointers meet what is below it, or what lies behind.
    bool BlocksPointers() const { return blocksPointers_; }
    void SetBlocksPointers(bool blocks) { blocksPointers_ = blocks; }
    // A switch of its own for whoever gives the node its place: away, nothing below it shows or meets pointers, whatever
    // its owner sets meanwhile.
    void SetAway(bool away);
    // Groups further up don't count.
    bool IgnoresParents() const { return ignoresParents_; }
    void SetIgnoresParents(bool ignores);

    // What all groups at and above a node come to.
    struct Together {
        float alpha = 1;
        bool interactable = true;
        bool blocksPointers = true;
    };
    static Together At(const Node& node);

protected:
    void FieldsChanged() override { Changed(); }
    void Enabled() override;
    void Disabled() override;

private:
    friend class CanvasPainter;
    float Shown() const { return isAway_ ? 0 : alpha_; }
    void Changed();
    void ChangeAlpha(float alpha);

    Tween fade_;
    float fadesTo_ = 1;
    float alpha_ = 1;
    bool interactable_ = true, blocksPointers_ = true, ignoresParents_ = false;
    bool isAway_ = false;
};

} // namespace engine
