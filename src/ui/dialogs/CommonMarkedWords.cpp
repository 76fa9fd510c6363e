/*
 * Shows a brief message and hides it after a while. An instance that exists already is used again,
 * so a new message replaces the old one and starts its own time.
 */
#include "ui/dialogs/CommonMarkedWords.h"

#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "ui/stack/UIManager.h"
#include "util/ConstantUtils.h"

DESCRIBE(CommonMarkedWords, AnimatorEditor::AddGroupBase,
         FIELDS(SureImage, ErrorImage, contentText, ThisBg))

void CommonMarkedWords::Show(bool isSuccess, const std::string& content, Colour planColor,
                             float timing) {
    auto words = Node::FindBehaviour<CommonMarkedWords>();
    if (!words)
        words = ConstantUtils::LoadResouces<CommonMarkedWords>(
            "UI/Common/MarkedWords",
            brask::uikit::UIManager::Inst()->FindRootCanvasNode("PopLayer"));
    words->SureImage->SetActive(isSuccess);
    words->ErrorImage->SetActive(!isSuccess);
    words->contentText->SetText(content);
    words->ThisBg->SetFill(planColor);
    words->alphaTime = 0.1f;
    // Otherwise the earlier Stay would hide the new message too soon: at 0.6 s each, one that
    // comes after 0.4 s would be gone 0.2 s later.
    words->StopAllRoutines(); // ends the last message's time
    words->Group_Show();
    words->StartRoutine(words->Stay(timing));
}

Routine CommonMarkedWords::Stay(float timing) {
    co_await Seconds(timing);
    Group_Hide();
}
