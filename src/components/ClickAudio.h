// ClickAudio: plays the click sound when its node is pressed.
#pragma once

class ClickAudio : public Behaviour {
    DESCRIBED(ClickAudio)
};
