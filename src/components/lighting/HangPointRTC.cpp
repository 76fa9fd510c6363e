/*
 * Turns a node into a small, draggable mark and copies its local position or angles into the
 * shared record when a drag ends.
 */
#include "components/lighting/HangPointRTC.h"

#include "engine/physics/BoxCollider.h"

DESCRIBE(HangPointRTC, PTCMoveGameBase)

void HangPointRTC::Mark(const Ref<Node>& target, const Shared<NodeStructInfo>& info) {
    constexpr int editorOnly = 25;
    // Marking the same node again swaps the record without adding a second component.
    target->GetOrAdd<HangPointRTC>()->targetBindNode = info;
    target->SetLocalScale(Vector3::One * 0.01f);
    target->GetOrAdd<engine::BoxCollider>();
    target->SetLayer(editorOnly);
}

void HangPointRTC::OnMoveGizmoDragEnd() {
    if (targetBindNode)
        targetBindNode->Positon = ThisNode().LocalPosition();
}
void HangPointRTC::OnRotateGizmoDragEnd() {
    if (targetBindNode)
        targetBindNode->rotation = ThisNode().LocalAngles();
}
