// PulledPanel: the lower part of a page, which fingers pull up over the rest and back. Pulled down from where it rests it
// leaves and tells so.
#pragma once

#include "engine/input/PointerEvent.h"

class PulledPanel final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(PulledPanel)

    Callback<> left;

    void OnBeginDrag(const engine::PointerEvent& event) override;
    void OnDrag(const engine::PointerEvent& event) override;
    void OnEndDrag(const engine::PointerEvent& event) override;

protected:
    void Created() override;
    void Disabled() override; // puts it back to where it rests

private:
    void Place(float up);
    void SlideTo(float up, const Callback<>& then = {});

    Ref<Node> mask;             // takes all taps while it slides
    std::optional<int> finger_; // that pulls it
    float highest = 560;
    float top_ = 0;  // where it rests, from the page's upper edge
    float up_ = 0;   // above that
    float from_ = 0; // where the finger took it
};
