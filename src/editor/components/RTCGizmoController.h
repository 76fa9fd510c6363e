// RTCGizmoController: what the component editor's handle moves in the world, and the button of the panel that asked for it.
// Not in use yet: EnterScreen.
#pragma once

#include "editor/components/ChosenButton.h"

class RTCGizmoController final : public Behaviour {
    DESCRIBED(RTCGizmoController)
    static Ref<RTCGizmoController> GetInstance(); // made when it is asked for

    void EnterScreen() {}
    void OnTargetObjectChanged(const Ref<Node>& target, const Ref<engine::Button>& button = {});
    Ref<Node> TargetObject() const { return _targetObject; }
    Ref<engine::Button> SelectBut() const { return m_selectbut.Get(); }
    void SetSelectBut(const Ref<engine::Button>& button) { m_selectbut.Set(button); }

private:
    static inline PerWorld<Ref<RTCGizmoController>> _Instance;
    Ref<Node> _targetObject;
    ChosenButton m_selectbut;
};
