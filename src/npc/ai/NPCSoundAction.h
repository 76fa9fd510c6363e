// NPCSoundAction: somebody of the scene plays the songs that were bound to an element.
#pragma once

#include "npc/ai/Task.h"

class NPCSoundAction final : public Task {
    DESCRIBED(NPCSoundAction)

    void OnStart() override { PlaySound(); }

    Text guid; // of the element

private:
    void PlaySound();
};
