// MoxState: what an avatar does in a game, such as standing or being hit: a behaviour that is on it for as long
// as it does that. MoxStateManager changes from one to the next.
#pragma once

namespace Mox_HL {

ENUM(State, Idle, ControlMove, Attack, BeHit)

class MoxState : public Behaviour {
    DESCRIBED(MoxState)

    virtual void Enter(const Any& args);
    virtual void Out();
    State getstate() const { return m_state; }

    Ref<Object> caller; // the player of the game

protected:
    virtual void RegEvent() {}
    virtual void UnRegEvent() {}
    void Destroyed() override; // a state that is cleared away hears nothing more

    State m_state = State::Idle; // each sets its own when it is entered
    bool enter = false;
};

} // namespace Mox_HL
