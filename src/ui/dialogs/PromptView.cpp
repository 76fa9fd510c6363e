#include "ui/dialogs/PromptView.h"

#include "engine/ui/Canvas.h"
#include "ui/dialogs/MessagePlate.h"
#include "ui/dialogs/PromptForm.h"

DESCRIBE(PromptView, brask::uikit::BaseView)

void PromptView::OnCreate() {
    BaseView::OnCreate();
    mform = mFrameObj->Get<PromptForm>();
    // As toasts, over all sheets. One of the template would fit the screen before it has its place in the layer.
    auto canvas = mFrameObj->GetOrAdd<engine::Canvas>();
    canvas->SetOverridesSorting(true);
    canvas->SetSortingOrder(MessagePlate::Order);
}

void PromptView::OnActive() {
    BaseView::OnActive();
    mParentHolder->SetLastSibling();
}

void PromptView::ShowPromp(const std::string& message, const Callback<>& callback) {
    ShowPromp(message, 1, callback);
}

void PromptView::ShowPromp(const std::string& message, float speed, const Callback<>& callback) {
    mform->ShowTip(message, speed);
    mform->SetCallBack(callback);
}

void PromptView::SetStyle(const std::string& atlas, const std::string& style, Vector2 size) {
    mform->SetStyle(atlas, style, size);
}
