/*
 * Keeps states by id and passes updates on to the current one. SwitchState() checks that the
 * change is possible, lets the old state leave, calls the callback in between and then lets the
 * new one enter. With no current state the updates do nothing.
 */
#include "core/util/GameStateMachine.h"

bool GameStateMachine::RegistState(const Ref<IState>& state) {
    if (!state) {
        Log::Warning("StateMachine::RegistState->state is null");
        return false;
    }
    auto [known, isNew] = m_dictState.emplace(state->GetStateID(), state);
    // emplace leaves an entry that is there alone, so an empty reference here means the id is free
    // again.
    if (!isNew && known->second) {
        Log::Warning("StateMachine::RegistState->state had exist! state id=" +
                     ToText(state->GetStateID()));
        return false;
    }
    known->second = state; // takes the place of a state that is gone
    return true;
}

Ref<IState> GameStateMachine::GetState(int iStateId) const {
    const Ref<IState>* found = m_dictState.Get(iStateId);
    return found ? *found : Ref<IState>();
}

bool GameStateMachine::CancelState(int iStateID) {
    return !IsInState(iStateID) && m_dictState.erase(iStateID) > 0;
}

bool GameStateMachine::SwitchState(int iNewStateID, const Any& param1, const Any& param2) {
    if (IsInState(iNewStateID) && !m_curState->GetCanBreak())
        return false;
    // Both are looked up before anybody is told, so a switch to an unknown id leaves the current
    // state as it was.
    Ref<IState> from = m_curState;
    Ref<IState> next = GetState(iNewStateID);
    if (!next)
        return false;
    if (from)
        from->OnLeave(next, param1, param2);
    BetweenSwitchStateCallBack(from, next, param1, param2);
    // Set before OnEnter, which gets the machine and may switch again at once; set afterwards, it
    // would undo that switch.
    m_curState = next;
    next->OnEnter(*this, from, param1, param2);
    return true;
}

void GameStateMachine::StopState(const Any& param1, const Any& param2) {
    if (m_curState)
        m_curState->OnLeave({}, param1, param2);
    m_curState = nullptr;
}

void GameStateMachine::OnUpdate() {
    if (m_curState)
        m_curState->OnUpdate();
}
void GameStateMachine::OnFixedUpdate() {
    if (m_curState)
        m_curState->OnFixedUpdate();
}
void GameStateMachine::OnLateUpdate() {
    if (m_curState)
        m_curState->OnLateUpdate();
}
