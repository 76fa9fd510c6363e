/*
 * Remembers which node the component editor is working on and which button asked for it, and
 * passes the node on to the handle that moves it. The one instance is made on first use, on a node
 * that is kept by Persist.
 */
#include "editor/components/RTCGizmoController.h"

#include "components/lighting/PTCMoveGameBase.h"
#include "editor/components/DecComponentTotal.h"
#include "editor/components/OperationHandleUI.h"

DESCRIBE(RTCGizmoController, Behaviour)

Ref<RTCGizmoController> RTCGizmoController::GetInstance() {
    if (!*_Instance) {
        auto node = Create<Node>("RTCGizmoController");
        node->Persist();
        *_Instance = node->Add<RTCGizmoController>();
    }
    return *_Instance;
}

void RTCGizmoController::OnTargetObjectChanged(const Ref<Node>& target,
                                               const Ref<engine::Button>& button) {
    _targetObject = target;
    SetSelectBut(button);
    // The target and the button are already stored by now, so they are right for later callers
    // even when there is no handle.
    auto handle = DecComponentTotal::Instance()->operationHandleUI;
    if (!handle)
        return;
    if (target)
        handle->Enter(target->Get<PTCMoveGameBase>());
    else
        handle->Exit();
}
