/*
 * Opens and closes the draw-and-guess page when its messages arrive, and gives typed access to its
 * model and proxy. Init has to run first, since it binds the messages and sets what GetInstance
 * returns.
 */
#include "games/drawguess/DrawGuessMatchController.h"

#include "games/drawguess/DrawGuessMatchView.h"
#include "ui/mvc/EnumGameModel.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/EnumgGameProxy.h"
#include "ui/stack/UIManager.h"

DESCRIBE(DrawGuessMatchDataModel, brask::uikit::BaseModel)
DESCRIBE(DrawGuessMatchPexoy, brask::uikit::BaseProxy)
DESCRIBE(DrawGuessMatchController, brask::uikit::BaseController)

using namespace brask::uikit;

void DrawGuessMatchController::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::OPEN_DrawGuessMatch_VIEW,
            {this, &DrawGuessMatchController::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_DrawGuessMatch_VIEW,
            {this, &DrawGuessMatchController::OnCloseView});
}

// Looked up by its enum and cast at each call; the controller keeps no reference of its own.
Ref<DrawGuessMatchDataModel> DrawGuessMatchController::mDataModel() {
    return GetModel(EnumGameModel::DrawGuessMatchDataModel).As<DrawGuessMatchDataModel>();
}
Ref<DrawGuessMatchPexoy> DrawGuessMatchController::mProxy() {
    return GetProxy(EnumgGameProxy::DrawGuessMatchPexoy).As<DrawGuessMatchPexoy>();
}

void DrawGuessMatchController::OnOpenView() {
    // OnCloseView passes the same mView, so it closes the page that was opened here.
    UIManager::Open(mView, EnumUIView::DrawGuessMatchView);
}

void DrawGuessMatchController::OnCloseView() { UIManager::Close(mView); }
