// DecorateViewHeightBar: lifts and lowers the editors' camera while one of its buttons is held, ever faster.
#pragma once

class HoldButton;

class DecorateViewHeightBar final : public Behaviour {
    DESCRIBED(DecorateViewHeightBar)

    void Jump(); // it makes room for more at its side
    void Back(); // and not

protected:
    void Created() override;
    void PerFrame() override;

private:
    Ref<HoldButton> up, down;
    bool pointup = false, pointdown = false;
    float curtime = 0;
};
