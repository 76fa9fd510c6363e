/*
 * Turns two messages into an open editor page: one opens it as usual, the other also starts the
 * steps for a new role. Messages sent before Init has bound them don't get here.
 */
#include "avatar/older/NewCustomRoleController.h"

#include "avatar/editor/UICharacterController.h"
#include "avatar/older/CustomRoleView.h"
#include "ui/mvc/EnumUIView.h"

DESCRIBE(NewCustomRoleController, brask::uikit::BaseController)

void NewCustomRoleController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_CUSTOMROLE_VIEW,
            {this, &NewCustomRoleController::OnCustomRoleView});
    BindMsg(GameCustomEvent::OPEN_CUSTOMROLE_VIEW_FROM_ROLECREATE,
            {this, &NewCustomRoleController::OnCustomRoleViewFromRoleCreate});
}

Ref<CustomRoleView> NewCustomRoleController::Open(bool isNew) {
    auto editor = UICharacterController::GetInstance();
    editor->Open(EnumUIView::CustomRoleView, isNew);
    // FromRoleCreateInit is called on this result at once, so the editor must have set mView by
    // the time its Open returns.
    return editor->mView.As<CustomRoleView>();
}

void NewCustomRoleController::OnCustomRoleView() { Open(false); }

void NewCustomRoleController::OnCustomRoleViewFromRoleCreate() { Open(true)->FromRoleCreateInit(); }
