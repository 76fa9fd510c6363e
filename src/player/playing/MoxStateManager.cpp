/*
 * Swaps the one state behaviour on a node: ChangeState finds the class by name, leaves the old
 * state, then adds, announces and enters the new one.
 */
#include "player/playing/MoxStateManager.h"

#include "core/module/HEventMain.h"

namespace Mox_HL {

DESCRIBE(MoxStateManager, Behaviour)

void MoxStateManager::Init(MoxStateType type) {
    curtype = type;
    ChangeState(State::Idle);
}

void MoxStateManager::ChangeState(State state, const Any& data) {
    if (curstate && curstate->getstate() == state)
        return;
    const std::string name = Format("Mox_HL.{0}_{1}", EnumName(curtype), EnumName(state));
    const Type* type = Type::Find(name);
    // Checked before the old state is left, so a name without a fitting class throws and the
    // current state goes on.
    if (!type || !type->Is(MoxState::StaticType()))
        throw Error("there is no state " + name);
    if (auto last = std::exchange(curstate, {})) {
        last->Out();
        last->SetEnabled(false); // until the frame ends, it would move the avatar once more
        Destroy(last);
    }
    curstate = ThisNode().AddBehaviour(*type).As<MoxState>();
    OnMade(*curstate);
    HEventMain::Send(EventType::ChangeState, state);
    curstate->Enter(data);
}

void MoxStateManager::Clear() {
    Destroy(std::exchange(curstate, {}));
    OnClear();
    Destroy(this);
}

} // namespace Mox_HL
