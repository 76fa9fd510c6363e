#include "room/GameReconnectView.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/ui/Label.h"
#include "room/GameReconnectController.h"
#include "ui/stack/InFront.h"

DESCRIBE(GameReconnectView, brask::uikit::BaseView)

void GameReconnectView::OnCreate() {
    BaseView::OnCreate();
    LieInFront(mFrameObj, Front::LostLink);
    des = mFrameObj->FindDeep("More")->Get<engine::Label>();
    auto game = GameReconnectController::GetInstance();
    auto button = [&](const char* name) {
        return mFrameObj->FindDeep(name)->Get<engine::Button>();
    };
    button("surelevelBtn")->clicked.Add({game.Get(), &GameReconnectController::ToGoOn});
    button("cancellevelBtn")->clicked.Add({game.Get(), &GameReconnectController::ToCancel});
    yes = button("surelevelBtn")->ThisNode().GetBelow<engine::Label>(Inactive::Include);
}

void GameReconnectView::ShowTex(MSceneType type) {
    const char* text =
        type == MSceneType::LRS12        ? "您之前参与的狼人杀游戏正在进行中,是否继续游戏?"
        : type == MSceneType::WHOISSPY   ? "您之前参与的谁是卧底游戏正在进行中,是否继续游戏?"
        : type == MSceneType::TAIKONGSHA ? "您之前参与的太空杀游戏正在进行中,是否继续游戏?"
                                         : nullptr;
    if (text) // the template has one for all others
        ShowTranslated(des, text);
}

void GameReconnectView::ShowAwaited(bool isAwaited) {
    ShowTranslated(yes, isAwaited ? "加载中..." : "继续游戏");
}
