// LowerForKeyboard: a page or panel that fills its parent and is held at its top ends where the on-screen keyboard begins,
// and what stands at its foot stands there. If too little would be left, it stays as it is, and its whole canvas gives way.
#pragma once

class LowerForKeyboard final : public Behaviour {
    DESCRIBED(LowerForKeyboard)

protected:
    void LateFrame() override;

private:
    float least_ = 400; // the least height that it keeps
};
