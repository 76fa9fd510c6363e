// NorController: brings the user's avatar into an ordinary room.
#pragma once

#include "core/Singleton.h"

class RefreshSceneSpawn;

class NorController final : public Singleton<NorController> {
    DESCRIBED(NorController)

    void GoIn(const Ref<RefreshSceneSpawn>& spawn);
};
