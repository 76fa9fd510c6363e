/*
 * Fills in the prompt and wires its two buttons straight to the controller, so the view decides
 * nothing itself. OnCreate has to run before ShowTex or ShowAwaited, as it finds the labels that
 * they write to.
 */
#include "room/GameReconnectView.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/ui/Label.h"
#include "room/GameReconnectController.h"
#include "room/RoomKind.h"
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

void GameReconnectView::ShowTex(MSceneType type) { ShowTranslated(des, RoomKind::Of(type).offer); }

// Reuses the confirming button's own label: true shows the loading text, false puts the text for
// going on back.
void GameReconnectView::ShowAwaited(bool isAwaited) {
    ShowTranslated(yes, isAwaited ? "加载中..." : "继续游戏");
}
