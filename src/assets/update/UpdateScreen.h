// UpdateScreen: updates the resource packages at the start and starts the scripts they bring.
#pragma once

class UpdateScreen final : public Behaviour {
    DESCRIBED(UpdateScreen)

    void StartUpdate(const Callback<>& onUpdateFinish);
};
