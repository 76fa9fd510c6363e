// MoxGameStateManager: leads a game through its states, one MoxGamestateBase at a time. Listeners of
// EventType::ChangeGameState hear each change once the new state is entered:
//
//   HEventMain::Register<GameState, Any>(EventType::ChangeGameState, {this, &DMMGameForm::OnState});
#pragma once

#include "games/module/MoxGameState.h"

namespace Mox_HL {

class MoxGameStateManager final : public Behaviour {
    DESCRIBED(MoxGameStateManager)

    void Init(GameType type);
    void ChangeState(GameState state, const Any& data = {});
    const Ref<MoxGamestateBase>& mstate() const {
        return curstate;
    } // none where the game does nothing
    GameState StateAskedFor() const { return mstatetype; }
    void Clear(); // ends the manager, too

private:
    Ref<MoxGamestateBase> curstate;
    GameState mstatetype = GameState::None;
    GameType curtype = GameType::FPS;
};

} // namespace Mox_HL
