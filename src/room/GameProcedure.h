// GameProcedure: runs the mini-game of a room.
#pragma once

#include "core/Singleton.h"

class GameBase;

class GameProcedure final : public Singleton<GameProcedure> {
    DESCRIBED(GameProcedure)

    const Ref<GameBase>& RunningGame() const { return mRunningGame; } // none outside games

private:
    Ref<GameBase> mRunningGame;
};
