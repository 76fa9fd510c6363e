// What hide-and-seek is at; see MoxGameStateManager.
#pragma once

#include "games/framework/StepTimer.h"
#include "games/module/MoxGameState.h"
#include "ui/stack/UILoading.h"

namespace engine {
struct Clip;
}

namespace Mox_HL {

// Joins the room, and loads how people move in this game.
class DMM_Init final : public MoxGameInit {
    DESCRIBED(DMM_Init)
    void Enter(const Any& args) override;

private:
    void LoadClip();
    void OnClip(const std::string& name, const Shared<engine::Clip>& clip);

    // Answers still to come, whether with a clip or without.
    int loading_ = 0;
    // On from just before the first request until the last answer.
    Awaited clips_;
};

// "3, 2, 1".
class DMM_Start final : public MoxGameStart {
    DESCRIBED(DMM_Start)
    void Enter(const Any& args) override;
    // A count left running would start the time to hide after the game has moved to another state.
    void Out() override { count_.Close(); }

private:
    StepTimer count_;
};

// This and the three below take all they do from their bases.
class DMM_Idle final : public MoxGameIdle {
    DESCRIBED(DMM_Idle)
};
class DMM_Ready final : public MoxGameReady {
    DESCRIBED(DMM_Ready)
};
class DMM_Playing final : public MoxGamePlaying {
    DESCRIBED(DMM_Playing)
};
class DMM_Over final : public MoxGameOver {
    DESCRIBED(DMM_Over)
};

} // namespace Mox_HL
