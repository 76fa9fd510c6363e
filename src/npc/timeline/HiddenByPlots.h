// HiddenByPlots: on parts of a game's own page and on the icons of a room, which aren't below the room's screen. They hide
// while a timeline has taken that.
#pragma once

class HiddenByPlots final : public Behaviour {
    DESCRIBED(HiddenByPlots)

protected:
    void PerFrame() override;

private:
    bool isHidden_ = false;
    bool blocks_ = true; // pointers, while it shows
};
