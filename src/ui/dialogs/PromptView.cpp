/*
 * Connects the message page to the PromptForm on its prefab. OnCreate finds the form, and the
 * other calls pass their arguments on to it.
 */
#include "ui/dialogs/PromptView.h"

#include "ui/dialogs/PromptForm.h"
#include "ui/stack/InFront.h"

DESCRIBE(PromptView, brask::uikit::BaseView)

void PromptView::OnCreate() {
    BaseView::OnCreate();
    mform = mFrameObj->Get<PromptForm>();
    LieInFront(mFrameObj, Front::Messages);
}

void PromptView::OnActive() {
    BaseView::OnActive();
    mParentHolder->SetLastSibling();
}

void PromptView::ShowPromp(const std::string& message, const Callback<>& callback) {
    ShowPromp(message, 1, callback);
}

void PromptView::ShowPromp(const std::string& message, float speed, const Callback<>& callback) {
    // ShowTip clears the callback, so the new one has to be set after it.
    mform->ShowTip(message, speed);
    mform->SetCallBack(callback);
}

void PromptView::SetStyle(const std::string& atlas, const std::string& style, Vector2 size) {
    mform->SetStyle(atlas, style, size);
}
