/*
 * Routes the messages about something received to a single page. Each opening call goes through
 * Page, which makes sure that the page is open, and then hands it the content with the callbacks
 * that fit. Closing runs the other way: the view dispatches Close_CommonGet, and Close takes the
 * page down and runs its closeAction.
 */
#include "tasks/reward/CommonGetController.h"

#include "core/events/MessageTypes.h"
#include "tasks/reward/CommonGetView.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(CommonGetController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void CommonGetController::Init() {
    BaseController::Init();
    instance = this;
    Watcher::On(MessageTypes::Open_CommonGet, {this, &CommonGetController::Open});
    Watcher::On(MessageTypes::Open_CommonGet_Shop, {this, &CommonGetController::Open_Shop});
    Watcher::On(MessageTypes::Open_CommonGet_Shop2, {this, &CommonGetController::Open_Shop2});
    Watcher::On(MessageTypes::Open_CommonGet_Reward, {this, &CommonGetController::Open_Reward});
    Watcher::On(MessageTypes::Close_CommonGet, {this, &CommonGetController::Close});
}

// The instance is checked first, as this can be asked before Init has run.
bool CommonGetController::IsOpen() { return instance && instance->mView; }

void CommonGetController::OnOpenView(const Any& goods) { Open(goods, {}); }
void CommonGetController::Open(const Any& goods, const Callback<>& confirm) {
    Page()->Open(goods, confirm, false, {});
}
void CommonGetController::Open_Shop(const Any& goods, const Callback<>& confirm) {
    Page()->Open(goods, confirm, true, {});
}
void CommonGetController::Open_Shop2(const Any& goods, const Callback<>& close) {
    // The callback goes in as the close action and confirm stays empty, so it runs however the
    // page is closed through Close, not only after the confirm button.
    Page()->Open(goods, {}, true, close);
}
void CommonGetController::Open_Reward(const Shared<RewardData>& reward, const Callback<>& confirm) {
    Page()->Open_Reward(reward, confirm);
}

Ref<CommonGetView> CommonGetController::Page() {
    UniversalHnit::Hide(); // it may still say that an answer was lost
    UIManager::Open(mView, EnumUIView::CommonGetView);
    return mView;
}

// Closes first: `closed` may show the next thing, on a page of its own.
void CommonGetController::Close() {
    if (!mView)
        return;
    // Copied while the view is still there, since closing may take the view and its field away.
    Callback<> closed = mView->closeAction;
    UIManager::Inst()->CloseView(mView);
    closed();
}
