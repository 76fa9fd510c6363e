// HandLamp: the lamp that people wave at a concert. What the hand takes meanwhile has it alone.
#pragma once

class HandLamp final : public Behaviour {
    DESCRIBED(HandLamp)

protected:
    void LateFrame() override;
};
