// PetManager: the pet of a room, which lives there.
#pragma once

#include "core/Singleton.h"

class PetManager final : public Singleton<PetManager> {
    DESCRIBED(PetManager)

    void ClearPet(); // the room is left
};
