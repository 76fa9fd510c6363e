// InSceneTaskManager: what there is to do in the room.
#pragma once

#include "core/Singleton.h"

class InSceneTaskManager final : public Singleton<InSceneTaskManager> {
    DESCRIBED(InSceneTaskManager)

    void ClearTasks(); // the room is left
};
