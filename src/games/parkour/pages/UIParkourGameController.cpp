/*
 * Passes messages on to the parkour page: two of them open and close it, and four Watcher events
 * tell it how a run goes. mView is the only state here: opening sets it, closing empties it, and
 * run events that come in between are dropped.
 */
#include "games/parkour/pages/UIParkourGameController.h"

#include "games/parkour/ParkourGameEvent.h"
#include "games/parkour/pages/UIParkourGameView.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/stack/UIManager.h"

DESCRIBE(UIParkourGameController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void UIParkourGameController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_PARKOURGAME_VIEW, {this, &UIParkourGameController::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_PARKOURGAME_VIEW, {this, &UIParkourGameController::OnCloseView});
    Watcher::On(ParkourGameEvent::Start, {this, &UIParkourGameController::Start});
    Watcher::On(ParkourGameEvent::Reset, {this, &UIParkourGameController::Reset});
    Watcher::On(ParkourGameEvent::Pass, {this, &UIParkourGameController::Pass});
    Watcher::On(ParkourGameEvent::End, {this, &UIParkourGameController::End});
}

void UIParkourGameController::OnOpenView(const Any& sceneType) {
    // A second request to open uses the page that is there with the new scene type, and pushes no
    // other.
    if (!mView)
        mView = UIManager::Inst()->PushView(EnumUIView::UIParkourGameView).As<UIParkourGameView>();
    if (mView)
        mView->Open(sceneType.As<MSceneType>());
}
void UIParkourGameController::OnCloseView() {
    // mView is empty before Close runs, so a second request, even one that Close itself sets off,
    // does nothing.
    if (auto view = std::exchange(mView, nullptr))
        view->Close();
}

void UIParkourGameController::Start(const Shared<ParkourUserStagesData>& stages,
                                    const bool& wasChosen) {
    if (mView && !wasChosen)
        mView->ShowSelectLevel(stages);
}
void UIParkourGameController::Reset() {
    if (mView)
        mView->Reset();
}
void UIParkourGameController::Pass(const std::string& stageId, const int& useTime,
                                   const int& stars) {
    if (mView)
        mView->Pass(stageId, useTime, stars);
}
void UIParkourGameController::End(const int& level) {
    if (mView)
        mView->End(level);
}
