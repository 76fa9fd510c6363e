// NPCSoundAction: somebody of the scene plays the songs that were bound to an element.
#pragma once

#include "engine/behaviour/Task.h"

class NPCSoundAction final : public engine::Task {
    DESCRIBED(NPCSoundAction)

    void OnStart() override { PlaySound(); }

    Text guid; // of the element

private:
    void PlaySound();
};
