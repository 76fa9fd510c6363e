/*
 * Counts the solid colliders in a trigger box and calls enterAct for the first to come and exitAct
 * when the last has left. BoxBoardCreate turns an ordinary box into such a trigger and makes the
 * grid that shows its area.
 */
#include "components/framework/BoxCol.h"

#include "assets/bundles/ResourcesMgr.h"
#include "engine/physics/BoxCollider.h"

using engine::BoxCollider;

namespace UtilExtraByCustom {

DESCRIBE(BoxCol, Behaviour)

void BoxCol::SetInit(const Callback<>& enter, const Callback<>& exit) {
    enterAct = enter;
    exitAct = exit;
}

// Boxes that only hear who comes take no room.
void BoxCol::OnTriggerEnter(const Ref<engine::Collider>& other) {
    if (other && other->IsTrigger())
        return;
    // With hasNoCol the first one goes untold but is still counted, so that the exits match.
    if (colNum == 0 && !hasNoCol)
        enterAct();
    ++colNum;
}

void BoxCol::OnTriggerExit(const Ref<engine::Collider>& other) {
    // Triggers are sorted out before the count goes down, as they never raised it. With two
    // inside, the first exit leaves 1 and only the second calls exitAct.
    if ((other && other->IsTrigger()) || --colNum != 0)
        return;
    hasNoCol = false;
    exitAct();
}

Ref<Node> BoxBoardCreate::CreateBoxBoard(const Ref<BoxCollider>& boxCollider) {
    auto board = brask::assetmanager::ResourcesMgr::LoadAndInst("Grid/GridMesh");
    Vector3 size = boxCollider->Size();
    // A box 5 wide gives a scale of 0.5.
    if (board)
        board->SetLocalScale({size.x * 0.1f, 1, size.z * 0.1f});
    return board;
}

Ref<BoxCol> BoxBoardCreate::CreateBoxCol(const Ref<BoxCollider>& boxCollider) {
    Node& node = boxCollider->ThisNode();
    auto col = node.Add<BoxCol>();
    auto trigger = node.Add<BoxCollider>();
    trigger->SetTrigger(true);
    trigger->SetCentre(boxCollider->Centre());
    // The centre stays, so the 0.8 is shared: 0.4 above and 0.4 below.
    trigger->SetSize(boxCollider->Size() + Vector3::Up * 0.8f);
    Destroy(boxCollider);
    return col;
}

} // namespace UtilExtraByCustom
