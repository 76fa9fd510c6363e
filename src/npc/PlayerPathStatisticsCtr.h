// PlayerPathStatisticsCtr: records the user's walk through a scene, for the ghosts that others meet there.
#pragma once

#include "core/Singleton.h"

class PlayerPathStatisticsCtr final : public CSingletion<PlayerPathStatisticsCtr> {
    DESCRIBED(PlayerPathStatisticsCtr)

    void StartRecord();
    void StopRecord();
};
