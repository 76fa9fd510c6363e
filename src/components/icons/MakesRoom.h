// MakesRoom: hides its node while one of the room's panels has come there, such as the chat, which would cut it. A game's page
// even lies over those, and its buttons would take their taps. What people say keeps off it.
//
//   /OpenEventBtn: {hud-button: rest, icon: list, at: top-right, MakesRoom: }
#pragma once

class MakesRoom final : public Behaviour {
    DESCRIBED(MakesRoom)

    void Created() override;
    void LateFrame() override;

private:
    bool isEmpty = false; // from the template: only what shows in it keeps signs and words off
};
