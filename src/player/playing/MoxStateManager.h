// MoxStateManager: what an avatar does in a game, one MoxState at a time. Their classes have the names of the
// game and the state: Mox_HL.DANTps_Beh_Idle.
#pragma once

#include "player/playing/MoxState.h"

ENUM(MoxStateType, DMM_Beh_, DANTps_Beh_)

namespace Mox_HL {

class MoxStateManager : public Behaviour {
    DESCRIBED(MoxStateManager)

    virtual void Init(MoxStateType type);
    virtual void ChangeState(State state, const Any& data = {});
    const Ref<MoxState>& mstate() const { return curstate; }
    void Clear(); // ends the manager, too

protected:
    virtual void OnClear() {}
    virtual void OnMade(MoxState&) {} // before it is told and entered

    Ref<MoxState> curstate;
    MoxStateType curtype = MoxStateType::DMM_Beh_;
};

} // namespace Mox_HL
