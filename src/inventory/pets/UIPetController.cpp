/*
 * Connects the pet view with the pet model and the room behind it. Init binds the messages; the
 * handlers pass on what changed to mView, which is null while no view is open. The chosen action
 * type lives in PetModel, so it outlasts the view. The room is hidden only during interaction and
 * comes back when that ends or the view is destroyed.
 */
#include "inventory/pets/UIPetController.h"

#include "components/icons/ScreenIcon.h"
#include "inventory/pets/PetModel.h"
#include "inventory/pets/PetProxy.h"
#include "inventory/pets/PetView.h"
#include "scene/RefreshSceneController.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(UIPetController, brask::uikit::BaseController)

void UIPetController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_PET_VIEW, {this, &UIPetController::OnOpenPetView});
    BindMsg(GameCustomEvent::SWITCH_PET_ACTIONTYPE, {this, &UIPetController::SwitchPetActionType});
    BindMsg(GameCustomEvent::SWITCH_PET_INTERACTIVE,
            {this, &UIPetController::SwitchPetInterActive});
    BindMsg(GameCustomEvent::REFRESH_PET_ATTRIBUTE, {this, &UIPetController::RefreshPetAttribute});
    BindMsg(GameCustomEvent::PET_UI_CHANGE, {this, &UIPetController::OnChangeUIState});
    Watcher::On(RefreshSceneController::Refreshscene_scenechange,
                {this, [this] { brask::uikit::UIManager::Close(mView); }});
}

void UIPetController::OnOpenPetView() {
    if (brask::uikit::UIManager::Open(mView, EnumUIView::PetView)) {
        mView->ListenerViewEvent(brask::uikit::EnumViewEvent::OnViewDestroy,
                                 {this, &UIPetController::OnViewDestroy});
    }
    mView->ShowBottom(false);
}

void UIPetController::OnViewDestroy() {
    // Cleared first, so later messages find no view.
    mView = nullptr;
    ShowRoom(true);
}

void UIPetController::ShowRoom(bool show) {
    // Hides and shows once per change, however often it is asked.
    if (show == std::exchange(isRoomShown_, show))
        return;
    show ? room_.Show() : room_.Hide({EnumUIView::PetView});
    ScreenIcon::ScreenUIState(show);
}

// Callers must have checked mView.
void UIPetController::ShowPointer() {
    mView->ShowPointer(PetModel::Instance()->curSelectType == EnumPetActionType::Touch);
}

void UIPetController::SwitchPetActionType(const Any& chosen) {
    auto tab = chosen.As<Shared<PetActionTypeUIData>>();
    if (!tab)
        return;
    // Stored even without a view; the next interaction starts with it.
    PetModel::Instance()->curSelectType = tab->type;
    if (!mView)
        return;
    mView->ShowActionList(tab->type);
    ShowPointer();
}

void UIPetController::SwitchPetInterActive(const Any& on) {
    const bool isOn = on.As<bool>();
    if (mView)
        mView->ShowBottom(isOn);
    // Without a view the room stays, since no OnViewDestroy would come to bring it back.
    ShowRoom(!isOn || !mView);
    if (!isOn || !mView)
        return;
    mView->ShowActionList(PetModel::Instance()->curSelectType);
    mView->RefreshPetAttribute();
    ShowPointer();
}

void UIPetController::RefreshPetAttribute() {
    if (mView)
        mView->RefreshPetAttribute();
}

// Something has begun or ended.
void UIPetController::OnChangeUIState() {
    auto model = PetModel::Instance();
    if (mView)
        mView->ShowActionList(model->curSelectType);
    // Doesn't depend on the view: a current touch action is passed on even when none is open.
    if (model->curAction && model->curAction->type == EnumPetActionType::Touch)
        PetProxy::PetTouch();
}
