// JumpButton: the button to jump with. It has the corner under the right thumb; while something else shows
// behind it in their row, as what throws a line, that is the next thing to do, and this one is small.
#pragma once

class HoldButton;

class JumpButton final : public Behaviour {
    DESCRIBED(JumpButton)

    static void Hold(bool isHeld); // for other buttons that make the avatar jump, too

protected:
    void Created() override;
    void LateFrame() override;

private:
    Ref<HoldButton> Large, Small;
};
