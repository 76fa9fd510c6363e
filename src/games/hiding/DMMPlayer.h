// DMMPlayer: somebody in hide-and-seek. A hider can turn into what stands near; a seeker has a bat, and clips of their own.
#pragma once

#include "player/playing/GamePlayer.h"
#include "player/playing/MoxStateManager.h"

class CheckShapeShiftTool;

namespace DMMGame {
class DMMGameUserData;
class DMMPlayer;
} // namespace DMMGame

namespace Mox_HL {

class DMMBehaviorManager final : public MoxStateManager {
    DESCRIBED(DMMBehaviorManager)

    void BehaviorInit(const Ref<GamePlayer>& player);

private:
    void OnMade(MoxState& state) override { state.caller = mplayer; }

    Ref<GamePlayer> mplayer;
};

// What the user's avatar does; see MoxStateManager.
class DMM_Beh_Idle final : public MoxState {
    DESCRIBED(DMM_Beh_Idle)
    void Enter(const Any& args) override;
};
class DMM_Beh_ControlMove final : public MoxState {
    DESCRIBED(DMM_Beh_ControlMove)
    void Enter(const Any& args) override;
    void Out() override;

protected:
    void RegEvent() override;
    void UnRegEvent() override;
    void PerFrame() override;

private:
    void OnPlayerMove(const Vector2& stick);

    Vector2 movevector;
    std::optional<bool> iswalk; // none before it first goes
};
class DMM_Beh_Attack final : public MoxState {
    DESCRIBED(DMM_Beh_Attack)
    void Enter(const Any& args) override;

protected:
    void RegEvent() override;
    void UnRegEvent() override;

private:
    Routine ICheckAttack(float length);
    void OnClipEnd(const std::string& clip);
};

} // namespace Mox_HL

namespace DMMGame {

class DMMPlayer final : public Mox_HL::GamePlayer {
    DESCRIBED(DMMPlayer)
    DMMPlayer(const Ref<Player>& avatar, const Shared<Mox_HL::GamePlayerData>& record);
    DMMPlayer(const Ref<Ai>& avatar, const Shared<Mox_HL::GamePlayerData>& record);

    Shared<DMMGameUserData> User() const;
    bool IsSeeker() const;
    void ReadyBehavior(); // the user's own: from now on the game moves them
    void EndBehavior();
    void ToState(bool open) override;

    Ref<Mox_HL::DMMBehaviorManager> statemanager; // none while the game doesn't move them

protected:
    void OnClear() override;

private:
    void TakeBat();

    Ref<CheckShapeShiftTool> shapeshifttool;
};

} // namespace DMMGame
