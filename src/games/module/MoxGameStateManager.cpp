#include "games/module/MoxGameStateManager.h"

#include "core/module/HEventMain.h"

namespace Mox_HL {

DESCRIBE(MoxGamestateBase, Behaviour)
DESCRIBE(MoxGameInit, MoxGamestateBase)
DESCRIBE(MoxGameReady, MoxGamestateBase)
DESCRIBE(MoxGameIdle, MoxGamestateBase)
DESCRIBE(MoxGameStart, MoxGamestateBase)
DESCRIBE(MoxGamePlaying, MoxGamestateBase)
DESCRIBE(MoxGameOver, MoxGamestateBase)
DESCRIBE(MoxGameStateManager, Behaviour)

void MoxGameStateManager::Init(GameType type) {
    curtype = type;
    ChangeState(GameState::Init);
}

void MoxGameStateManager::ChangeState(GameState state, const Any& data) {
    if (state == mstatetype)
        return;
    if (auto last = std::exchange(curstate, {})) {
        last->Out();
        Destroy(last);
    }
    mstatetype = state; // an entered state may ask for the next one at once
    const Type* type = Type::Find(Format("Mox_HL.{0}_{1}", EnumName(curtype), EnumName(state)));
    if (type && type->Is(MoxGamestateBase::StaticType())) {
        curstate = ThisNode().AddBehaviour(*type).As<MoxGamestateBase>();
        curstate->Enter(data);
    }
    if (mstatetype == state)
        HEventMain::Send(EventType::ChangeGameState, state, data);
}

void MoxGameStateManager::Clear() {
    Destroy(std::exchange(curstate, {}));
    Destroy(this);
}

} // namespace Mox_HL
