/*
 * Opens and closes the nickname panel on messages and tells the opener how it ended. The opener's
 * callback waits in mClickCall until the close message, whose bool is passed on to it. When the
 * view becomes active, OnShow fills the field anew.
 */
#include "account/panels/ChangeNameController.h"

#include "account/panels/UIChangeName.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(ChangeNameDataModel, brask::uikit::BaseModel)
DESCRIBE(ChangeNameProxy, brask::uikit::BaseProxy)
DESCRIBE(ChangeNameView, brask::uikit::BaseView)
DESCRIBE(ChangeNameController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void ChangeNameView::OnActive() { mFrameObj->Get<UIChangeName>()->OnShow(); }

void ChangeNameController::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::OPEN_ChangeName_VIEW, {this, &ChangeNameController::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_ChangeName_VIEW, {this, &ChangeNameController::OnCloseView});
}

void ChangeNameController::OnOpenView(const Any& call) {
    UIManager::Open(mView, EnumUIView::ChangeNameView);
    if (auto action = call.TryAs<Callback<bool>>())
        mClickCall = *action;
}

void ChangeNameController::OnCloseView(const Any& isConfirmed) {
    UIManager::Close(mView);
    // Emptied before the call, so that a callback which opens the panel again can leave a new one
    // here without losing it.
    std::exchange(mClickCall, {})(isConfirmed.As<bool>());
}
