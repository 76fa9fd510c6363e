// MyMessMoShengRenChatController: opens the chat with a stranger by a message of its own. It is the same page as that
// with friends, and leads back to the strangers.
#pragma once

#include "ui/mvc/BaseController.h"

class MyMessMoShengRenChatController final : public brask::uikit::BaseController {
    DESCRIBED(MyMessMoShengRenChatController)

    void Init() override;

private:
    void OnOpenView(const Any& how);
    void OnCloseView();
    void OnClosed();

    std::string userId_; // with whom; "" once it has closed
    bool comesBack_ = false;
};
