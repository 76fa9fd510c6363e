/*
 * Opens and closes the sheet of those who wait, and gives others its model. Messages and a scene
 * change reach it through what Init binds.
 */
#include "hub/party/UIPartyHouseCtr.h"

#include "scene/RefreshSceneController.h"
#include "ui/mvc/EnumGameModel.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(UIPartyHouseModel, brask::uikit::BaseModel)
DESCRIBE(UIPartyHouseView, brask::uikit::BaseView)
DESCRIBE(UIPartyHouseCtr, brask::uikit::BaseController)

using brask::uikit::UIManager;

void UIPartyHouseCtr::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::OPEN_PARTYHOUSE_VIEW, {this, &UIPartyHouseCtr::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_PARTYHOUSE_VIEW, {this, &UIPartyHouseCtr::OnCloseView});
    Watcher::On(RefreshSceneController::Refreshscene_scenechange,
                {this, &UIPartyHouseCtr::OnCloseView});
}

// To be called after Init, which sets the instance it goes through. The model is looked up by its
// enum name and cast to its own type.
Ref<UIPartyHouseModel> UIPartyHouseCtr::Model() {
    return instance->GetModel(EnumGameModel::UIPartyHouseModel).As<UIPartyHouseModel>();
}

void UIPartyHouseCtr::OnOpenView() {
    UIManager::Open(uIPartyHouseView, EnumUIView::UIPartyHouseView);
}
void UIPartyHouseCtr::OnCloseView() { UIManager::Close(uIPartyHouseView); }
