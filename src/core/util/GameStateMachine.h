// GameStateMachine: holds one state at a time, such as what an avatar is doing, and tells states
// when they come and go.
// Not in use yet: CancelState, GetCurState.
#pragma once

class GameStateMachine;

class IState {
public:
    virtual ~IState() = default;
    virtual int GetStateID() const = 0;
    virtual bool GetCanBreak() const = 0; // it may be entered anew while it is the current one
    virtual void OnEnter(GameStateMachine& stateMachine, const Ref<IState>& prevState,
                         const Any& param1, const Any& param2) = 0;
    virtual void OnLeave(const Ref<IState>& nextState, const Any& param1, const Any& param2) = 0;
    virtual void OnUpdate() = 0;
    virtual void OnFixedUpdate() = 0;
    virtual void OnLateUpdate() = 0;
    virtual bool PlayWasOver() const = 0; // its animation has come to its end
    virtual void AnimatorReturn() = 0;    // plays its animation backwards
};

class GameStateMachine {
public:
    // Before the next state enters: from (may be none), to, and the two parameters.
    using BetweenSwitchState = Callback<Ref<IState>, Ref<IState>, Any, Any>;
    BetweenSwitchState BetweenSwitchStateCallBack;

    // The machine doesn't own its states. An id that is taken keeps its state.
    bool RegistState(const Ref<IState>& state);
    Ref<IState> GetState(int iStateId) const;
    bool CancelState(int iStateID); // not the current one

    // False when there is no such state, or it is the current one and can't break.
    bool SwitchState(int iNewStateID, const Any& param1 = {}, const Any& param2 = {});
    void StopState(const Any& param1 = {}, const Any& param2 = {});

    Ref<IState> GetCurState() const { return m_curState; }
    int GetCurStateID() const { return m_curState ? m_curState->GetStateID() : 0; }
    bool IsInState(int iStateID) const {
        return m_curState && m_curState->GetStateID() == iStateID;
    }

    void OnUpdate();
    void OnFixedUpdate();
    void OnLateUpdate();

private:
    Map<int, Ref<IState>> m_dictState;
    Ref<IState> m_curState;
};
