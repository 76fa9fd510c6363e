/*
 * Builds marks from templates, takes them down again, and gives or takes the shared gizmo's hold
 * on a target.
 */
#include "editor/components/panels/EditMark.h"

#include "editor/components/RTCGizmoController.h"
#include "engine/templates/Template.h"

Ref<UniversityModelData> EditMark::Make(const std::string& model, const Ref<Node>& parent) {
    auto node = engine::BuildTemplate("Model/Component_Model/" + model, parent);
    return node->GetOrAdd<UniversityModelData>();
}

void EditMark::Remove(Ref<UniversityModelData>& mark) {
    if (!mark)
        return;
    // The gizmo must let go first, or it would keep a destroyed node as its target.
    auto gizmo = RTCGizmoController::GetInstance();
    if (gizmo->TargetObject() == Ref(&mark->ThisNode()))
        gizmo->OnTargetObjectChanged({});
    // At once: the thing's surfaces may be listed next, and it would be one of them.
    DestroyNow(&mark->ThisNode());
    // Clears the caller's own reference, so a second Remove returns at the top.
    mark = nullptr;
}

void EditMark::Choose(const Ref<PTCMoveGameBase>& target, const Ref<engine::Button>& button) {
    auto gizmo = RTCGizmoController::GetInstance();
    if (gizmo->SelectBut() == button)
        gizmo->OnTargetObjectChanged({});
    else if (target)
        gizmo->OnTargetObjectChanged(&target->ThisNode(), button);
}
