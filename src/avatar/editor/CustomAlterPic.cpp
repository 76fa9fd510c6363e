/*
 * Both answers take one path: the chosen callback is copied, both are forgotten, the pop-up goes,
 * and the copy runs last.
 */
#include "avatar/editor/CustomAlterPic.h"

#include "engine/ui/Picture.h"

DESCRIBE(CustomAlterPic, AnimatorEditor::AddGroupBase, FIELDS(rawImage_icon), METHODS(Sure, Cancel))

void CustomAlterPic::Answer(const Callback<>& answer) {
    Callback<> chosen = answer;
    SureAction = CancelAction = {};
    rawImage_icon->SetTexture(nullptr);
    Group_Hide();
    chosen();
}
