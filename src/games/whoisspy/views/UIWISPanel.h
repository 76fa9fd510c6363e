// UIWISPanel: something over the table that grows as it comes and shrinks as it goes.
#pragma once

class UIWISPanel : public Behaviour {
    DESCRIBED(UIWISPanel)

    static constexpr float Grows = 0.5f, GrowsFast = 0.3f; // in seconds

    void Appear(float seconds = Grows);
    void Hide() { Hide(Grows); }
    void Hide(float seconds);

protected:
    virtual void Gone() {} // no longer to be seen
};
