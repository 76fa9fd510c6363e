// PlayerEnterCinema: of the user's own avatar in a cinema: whoever is in front of a screen hears those
// who watch the same one.
#pragma once

#include "room/AreaWatch.h"

class PlayerEnterCinema final : public AreaWatch {
    DESCRIBED(PlayerEnterCinema)
    PlayerEnterCinema() : AreaWatch("camera_trigger") {}

protected:
    void Created() override;
    void OnChange(const Names& before) override;

private:
    std::string Channel() const;
    void OnJoined();
};
