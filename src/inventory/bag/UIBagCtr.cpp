#include "inventory/bag/UIBagCtr.h"

#include "core/events/MessageTypes.h"
#include "inventory/bag/BagView.h"
#include "inventory/bag/UIBagView.h"
#include "scene/RefreshSceneController.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(UIBagCtr, brask::uikit::BaseController)

using brask::uikit::UIManager;

void UIBagCtr::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::OPEN_BAG_VIEW, {this, &UIBagCtr::OnOpenView});
    BindMsg(GameCustomEvent::OPEN_BAG_EXTRA_VIEW, {this, &UIBagCtr::OnOpenView_Extra});
    BindMsg(GameCustomEvent::ClOSE_BAG_TOOL_VIEW, {this, &UIBagCtr::OnToolEnds});
    Watcher::On(RefreshSceneController::Refreshscene_scenechange, {this, &UIBagCtr::Close});
    Watcher::On(MessageTypes::ComponentInteractionState, {this, &UIBagCtr::OnInteraction});
}

Ref<UIBagView> UIBagCtr::Push() {
    Close();
    Watcher::Dispatch(MessageTypes::OnClickExitProp); // a gun in the hands holds the camera
    UIManager::Open(uIBagView, EnumUIView::UIBagView);
    return uIBagView;
}

void UIBagCtr::OnOpenView() {
    if (auto view = Push())
        view->bagView->Open("");
}

void UIBagCtr::OnOpenView_Extra(const Any& page) {
    const auto [bagType, closed] = page.As<Opening>();
    auto view = Push();
    if (!view)
        return;
    view->bagView->Open(bagType);
    view->endAct = closed;
}

// Closes when somebody takes the user along, who has just agreed to that.
void UIBagCtr::OnInteraction(bool busy, UseInteractionState) {
    if (busy)
        Close();
}

// A tool that had made the avatar small has ended: in the next frame the camera looks at its new size.
void UIBagCtr::OnToolEnds() {
    if (uIBagView)
        engine::CallLater(uIBagView, 0, {uIBagView, &UIBagView::MoveCamera});
}

void UIBagCtr::Refresh() {
    if (uIBagView)
        uIBagView->bagView->Refresh();
}

void UIBagCtr::Close() {
    if (auto view = std::exchange(uIBagView, nullptr))
        view->CloseView();
}
