/*
 * Lets a trigger box's icon be placed by moving this node. Enter puts the node where the box has
 * its icon and builds the icon there; from then on PerFrame copies the node's position to both, so
 * the node leads and they follow.
 */
#include "components/framework/ICONSpritPosition.h"

#include "components/icons/ScreenUIIconSet.h"
#include "engine/ui/Visual.h"

DESCRIBE(ICONSpritPosition, PTCMoveGameBase)

void ICONSpritPosition::Enter(const Ref<BoxTriggerExtend>& box) {
    boxTriggerExtend = box;
    ThisNode().SetPosition(box->IconPosition);
    screenUIIconSet = ScreenUIIconSet::Init("iconcom", "qc_zb_bt", box->IconPosition, {});
    // Without an icon PerFrame still moves the box's IconPosition.
    if (!screenUIIconSet)
        return;
    for (const auto& visual :
         screenUIIconSet->ThisNode().GetAllBelow<engine::Visual>(Inactive::Include))
        visual->SetTakesPointer(false); // the handle behind it is to be dragged
    screenUIIconSet->Group_Show();
}

void ICONSpritPosition::PerFrame() {
    if (screenUIIconSet)
        screenUIIconSet->IconPositon = ThisNode().Position();
    if (boxTriggerExtend)
        boxTriggerExtend->IconPosition = ThisNode().Position();
}

void ICONSpritPosition::Exit() {
    PTCMoveGameBase::Exit();
    if (screenUIIconSet)
        screenUIIconSet->Group_Hide();
}
