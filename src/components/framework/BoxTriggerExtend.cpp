/*
 * Notes the box's position and scale whenever a gizmo's drag ends. They reach the record only when
 * CLASSSaveData or STRSaveData asks for it.
 */
#include "components/framework/BoxTriggerExtend.h"

DESCRIBE(BoxTriggerExtend, PTCMoveGameBase)

Shared<AnimatorEditor::BoxTriggerExtendLiberary> BoxTriggerExtend::CLASSSaveData() {
    // Without a record there is nothing to update, and none is returned.
    if (boxTriggerExtend) {
        boxTriggerExtend->LocalPosition = BoxPosition;
        boxTriggerExtend->LocalScale = BoxScale;
        boxTriggerExtend->IconPosition = IconPosition;
    }
    return boxTriggerExtend;
}

std::string BoxTriggerExtend::STRSaveData() { return ToJson(CLASSSaveData()).Write(); }

void BoxTriggerExtend::OnMoveGizmoDragEnd() { BoxPosition = ThisNode().Position(); }
void BoxTriggerExtend::OnScaleGizmoDragEnd() { BoxScale = ThisNode().LocalScale(); }
