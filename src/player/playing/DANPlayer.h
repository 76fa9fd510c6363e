// DANPlayer: somebody in the party games, whose avatar has behaviour states.
#pragma once

#include "player/playing/GamePlayer.h"
#include "player/playing/MoxStateManager.h"

namespace Mox_HL {

class DANBehaviorManager final : public MoxStateManager {
    DESCRIBED(DANBehaviorManager)

    void BehaviorInit(const Ref<GamePlayer>& player, MoxStateType type);

private:
    void OnMade(MoxState& state) override { state.caller = mplayer; }

    Ref<GamePlayer> mplayer;
};

} // namespace Mox_HL

namespace DANGame {

class DANPlayer : public Mox_HL::GamePlayer {
    DESCRIBED(DANPlayer)
    using GamePlayer::GamePlayer;

    virtual void ReadyBehavior(); // the user's avatar only

    Ref<Mox_HL::DANBehaviorManager> statemanager;

protected:
    void OnClear() override;
};

} // namespace DANGame
