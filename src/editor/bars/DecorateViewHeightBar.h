// DecorateViewHeightBar: lifts and lowers the editors' camera while one of its buttons is held, ever faster.
#pragma once

class HoldButton;

class DecorateViewHeightBar final : public Behaviour {
    DESCRIBED(DecorateViewHeightBar)

    void Jump(); // makes itself wider
    void Back(); // as wide as at first

protected:
    void Created() override;
    void PerFrame() override;

private:
    Ref<HoldButton> up, down;
    bool pointup = false, pointdown = false;
    float curtime = 0;
};
