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

Ref<DrawGuessMatchDataModel> DrawGuessMatchController::mDataModel() {
    return GetModel(EnumGameModel::DrawGuessMatchDataModel).As<DrawGuessMatchDataModel>();
}
Ref<DrawGuessMatchPexoy> DrawGuessMatchController::mProxy() {
    return GetProxy(EnumgGameProxy::DrawGuessMatchPexoy).As<DrawGuessMatchPexoy>();
}

void DrawGuessMatchController::OnOpenView() {
    if (mView)
        return;
    mView = UIManager::Inst()->PushView(EnumUIView::DrawGuessMatchView).As<DrawGuessMatchView>();
    if (mView)
        mView->ListenerViewEvent(EnumViewEvent::OnViewDestroy,
                                 {this, &DrawGuessMatchController::OnViewDestroyHandler});
}

void DrawGuessMatchController::OnCloseView() {
    if (auto view = std::exchange(mView, nullptr))
        UIManager::Inst()->CloseView(view);
}

void DrawGuessMatchController::OnViewDestroyHandler() { mView = nullptr; }
