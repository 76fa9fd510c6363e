// BoxTriggerExtend: the trigger box of a placed object while it is dragged about in the editor.
#pragma once

#include "components/framework/BoxTriggerExtendLiberary.h"
#include "components/lighting/PTCMoveGameBase.h"

class BoxTriggerExtend final : public PTCMoveGameBase {
    DESCRIBED(BoxTriggerExtend)

    Shared<AnimatorEditor::BoxTriggerExtendLiberary> boxTriggerExtend;
    Vector3 BoxPosition, BoxScale, IconPosition;

    void EnterBoxTriggerExtend() {}
    // The record, brought up to date.
    Shared<AnimatorEditor::BoxTriggerExtendLiberary> CLASSSaveData();
    std::string STRSaveData(); // as JSON

    void OnMoveGizmoDragEnd() override;
    void OnScaleGizmoDragEnd() override;
};
