/*
 * Opens and closes the box pages when messages ask for it. The first two controllers ask
 * EyelessBoxFirstProxy for the box and open their page only when the answer comes, while the
 * reward controller finds everything in the message. All of them go through Show and CloseView of
 * the base class, which keeps the view of each controller.
 */
#include "hub/boxes/EyelessBoxControllers.h"

#include "hub/boxes/EyelessBoxFirstMono.h"
#include "hub/boxes/EyelessBoxRewardMono.h"
#include "hub/boxes/EyelessBoxScondMono.h"
#include "room/RoomDoors.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/stack/UIManager.h"

DESCRIBE(EyelessBoxController, brask::uikit::BaseController)
DESCRIBE(EyelessBoxFirstController, EyelessBoxController)
DESCRIBE(EyelessBoxSecondController, EyelessBoxController)
DESCRIBE(EyelessBoxRewardController, EyelessBoxController)

using brask::uikit::UIManager;

// Chooses the layout by how the screen lies at the moment of opening; for the box and the shelf
// that is when the answer has come. The result is null when there is no view, so callers test it
// before they look for the page's component.
Ref<Node> EyelessBoxController::Show(EnumUIView upright, EnumUIView wide) {
    UIManager::Open(view, *LandScapeChange::isLandscape ? wide : upright);
    return view ? view->Frame() : nullptr;
}
void EyelessBoxController::CloseView() { UIManager::Close(view); }

void EyelessBoxFirstController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::EyelessBoxFirstView_Open,
            {this, &EyelessBoxFirstController::OpenView});
    BindMsg(GameCustomEvent::EyelessBoxFirstView_Close,
            {this, &EyelessBoxFirstController::CloseView});
}
void EyelessBoxFirstController::OpenView(const Any& activity_id) {
    // The id is copied into the closure, since the answer may come long after this message is
    // over.
    auto id = activity_id.As<std::string>();
    auto show = [this, id](const Shared<MainHomeActivitySubExtend>& box) {
        if (auto page = Show(EnumUIView::EyelessBoxFirstVerticalView,
                             EnumUIView::EyelessBoxFirstLandscapeView))
            page->Get<EyelessBoxFirstMono>()->Init(id, box);
    };
    // On a refusal the proxy tells the user why and doesn't call back, so no page opens.
    EyelessBoxFirstProxy::GetBlindInfos(
        id, RoomDoors::IfStill(Callback<Shared<MainHomeActivitySubExtend>>(this, show)));
}

void EyelessBoxSecondController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::EyelessBoxSecondView_Open,
            {this, &EyelessBoxSecondController::OpenView});
    BindMsg(GameCustomEvent::EyelessBoxSecondView_Close,
            {this, &EyelessBoxSecondController::CloseView});
}
void EyelessBoxSecondController::OpenView(const Any& activity_id) {
    auto id = activity_id.As<std::string>();
    auto show = [this, id](const Shared<MainHomeActivitySubExtend>& box) {
        if (auto page = Show(EnumUIView::EyelessBoxSecondVerticalView,
                             EnumUIView::EyelessBoxSecondLanscapeView))
            page->Get<EyelessBoxScondMono>()->Init(id, box);
    };
    // Both kinds of box share the proxy's kept answers, so a shelf that is opened again shows what
    // was won since.
    EyelessBoxFirstProxy::GetBlindInfos(
        id, RoomDoors::IfStill(Callback<Shared<MainHomeActivitySubExtend>>(this, show)));
}

void EyelessBoxRewardController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::EyelessBoxRewardView_Open,
            {this, &EyelessBoxRewardController::OpenView});
    BindMsg(GameCustomEvent::EyelessBoxRewardView_Close,
            {this, &EyelessBoxRewardController::CloseView});
}
// Needs no request, since the message carries the whole opening with its prizes. Skip on the box's
// page and ShowPrize on the shelf send it.
void EyelessBoxRewardController::OpenView(const Any& opening) {
    if (auto page = Show(EnumUIView::EyelessBoxRewardVerticalView,
                         EnumUIView::EyelessBoxRewardLandscapeView))
        page->Get<EyelessBoxRewardMono>()->Init(opening.As<Shared<ClickBlindReward>>());
}
