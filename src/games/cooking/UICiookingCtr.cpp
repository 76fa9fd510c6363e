#include "games/cooking/UICiookingCtr.h"

#include "core/events/MessageTypes.h"
#include "games/cooking/CookingView2.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(UICookingView, brask::uikit::BaseView)
DESCRIBE(UICiookingCtr, brask::uikit::BaseController)

using brask::uikit::UIManager;

void UICookingView::OnCreate() {
    BaseView::OnCreate();
    cookView = Frame()->Get<Cooking::CookingView2>();
}

void UICiookingCtr::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::OPEN_COOKING_VIEW, {this, &UICiookingCtr::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_COOKING_VIEW, {this, &UICiookingCtr::OnCloseView});
    Watcher::On(MessageTypes::SceneQuit, {this, &UICiookingCtr::OnCloseView});
}

void UICiookingCtr::OnOpenView(const Any& obj) {
    auto all = obj.As<std::vector<Any>>();
    UIManager::Open(uICookingView, EnumUIView::UICookingView);
    const auto closed = all.at(0).As<Callback<>>();
    if (!uICookingView || !uICookingView->cookView)
        return closed(); // the cooker can be tried again
    uICookingView->cookView->EndAct(closed);
    uICookingView->cookView->SetEffectPos(all.at(1).As<Vector3>());
}

void UICiookingCtr::OnCloseView() { UIManager::Close(uICookingView); }
