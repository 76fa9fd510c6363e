// What the shooting range is at. One is there for as long as it lasts; see MoxGameState.h.
#pragma once

#include "games/module/MoxGameState.h"

namespace Mox_HL {

class FPS_Init final : public MoxGameInit {
    DESCRIBED(FPS_Init)
    void Enter(const Any& data) override;

protected:
    void Destroyed() override; // the user may leave meanwhile

private:
    Routine ILoopInit();
    bool isBusy_ = false;
};

class FPS_Idle final : public MoxGameIdle {
    DESCRIBED(FPS_Idle)
};

// Waits for others.
class FPS_Ready final : public MoxGameReady {
    DESCRIBED(FPS_Ready)
    void Enter(const Any& data) override;

private:
    Routine ICountWaitTime();
};

// Behind the loading page the user is brought to the range; then one is counted in.
class FPS_Start final : public MoxGameStart {
    DESCRIBED(FPS_Start)
    void Enter(const Any& data) override;

private:
    Routine ILoopLoad();
};

class FPS_Playing final : public MoxGamePlaying {
    DESCRIBED(FPS_Playing)
};

} // namespace Mox_HL
