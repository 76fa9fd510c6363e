// MoxGamestateBase: what a game is at, such as waiting for players or being over: a behaviour that is on the game's
// node for as long as that lasts. MoxGameStateManager changes from one to the next. A game has a class for each state
// in which it does something, named after both: Mox_HL.FPS_Playing.
#pragma once

#include "games/module/GameTypes.h"

namespace Mox_HL {

class MoxGamestateBase : public Behaviour {
    DESCRIBED(MoxGamestateBase)

    virtual void Enter(const Any&) {}
    virtual void Out() {}
    GameState getstate() const { return m_state; }

protected:
    GameState m_state = GameState::None;
};

class MoxGameInit : public MoxGamestateBase {
    DESCRIBED(MoxGameInit)
    void Enter(const Any&) override { m_state = GameState::Init; }
};
class MoxGameReady : public MoxGamestateBase {
    DESCRIBED(MoxGameReady)
    void Enter(const Any&) override { m_state = GameState::Ready; }
};
class MoxGameIdle : public MoxGamestateBase {
    DESCRIBED(MoxGameIdle)
    void Enter(const Any&) override { m_state = GameState::Idle; }
};
class MoxGameStart : public MoxGamestateBase {
    DESCRIBED(MoxGameStart)
    void Enter(const Any&) override { m_state = GameState::Start; }
};
class MoxGamePlaying : public MoxGamestateBase {
    DESCRIBED(MoxGamePlaying)
    void Enter(const Any&) override { m_state = GameState::Playing; }
};
class MoxGameOver : public MoxGamestateBase {
    DESCRIBED(MoxGameOver)
    void Enter(const Any&) override { m_state = GameState::Over; }
};

} // namespace Mox_HL
