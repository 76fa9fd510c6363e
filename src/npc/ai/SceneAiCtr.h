// SceneAiCtr: ghosts that walk through a room the way somebody once did.
#pragma once

#include "core/Singleton.h"

class SceneAiCtr final : public CSingletion<SceneAiCtr> {
    DESCRIBED(SceneAiCtr)

    void LevelGame(); // the room is left
};
