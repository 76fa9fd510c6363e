// PressElsewhere: hides its node as soon as a finger goes down anywhere but on it, as lists and pickers that fold out do.
#pragma once

class PressElsewhere final : public Behaviour {
    DESCRIBED(PressElsewhere)

    static bool Happens(const Node& node); // in this frame
    void Hide(); // for the phone's back key, too: closed-by-key: PressElsewhere.Hide

    void PerFrame() override;
};
