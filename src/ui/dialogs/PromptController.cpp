/*
 * Keeps one message page and reuses it. OpenView fetches the page or pushes a new one, after which
 * PromptView gets the text and the action. When the message has run its time, PromptForm calls
 * OnClosePhotoGraph and then the action.
 */
#include "ui/dialogs/PromptController.h"

#include "ui/dialogs/PromptView.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(PromptController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void PromptController::Init() {
    BaseController::Init();
    // Instance() is empty until this has run.
    instance = this;
}

void PromptController::OpenPhotoGraph(const std::string& message, const Callback<>& action) {
    OpenView(message);
    mview->ShowPromp(message, action);
}

void PromptController::OpenPhotoGraph(const std::string& message, float _speed,
                                      const Callback<>& action) {
    OpenView(message);
    mview->ShowPromp(message, _speed, action);
}

void PromptController::OpenView(const std::string& message) {
    Log::Info(message);
    // An open page is shown again rather than pushed a second time, so its form can drop the
    // earlier message.
    mview = GetView(EnumUIView::PromptView).As<PromptView>();
    if (mview)
        mview->Show();
    else
        mview = UIManager::Inst()->PushView(EnumUIView::PromptView).As<PromptView>();
}

void PromptController::SetStyle(const std::string& _atlas, const std::string& _spritekey,
                                Vector2 _size) {
    mview->SetStyle(_atlas, _spritekey, _size);
}

void PromptController::OnClosePhotoGraph() {
    if (!mview)
        return;
    UIManager::Inst()->CloseView(mview);
    OnViewDestroyHandler();
}
