#include "inventory/bag/UIBagEnterCtr.h"

#include "core/events/MessageTypes.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(BagEnterView, Behaviour, FIELDS(tran_bg), METHODS(ClickOn))
DESCRIBE(UIBagEnterView, brask::uikit::BaseView)
DESCRIBE(UIBagEnterCtr, brask::uikit::BaseController)

using brask::uikit::UIManager;

constexpr Event<> BagEnterLayerSort{"BAG_ENTER_LAYER_SORT"};

// -- The button --------------------------------------------------------------------------------------------------------

void BagEnterView::Created() {
    Watcher::On(BagEnterLayerSort, {this, &BagEnterView::LayerSortChange});
}
void BagEnterView::Destroyed() {
    Watcher::Off(BagEnterLayerSort, {this, &BagEnterView::LayerSortChange});
}

// The room's other buttons have come after it, and lie in front.
void BagEnterView::LayerSortChange() {
    if (auto holder = ThisNode().Parent(); holder && holder->Parent())
        holder->SetSiblingIndex(holder->Parent()->ChildCount() - 1);
}

void BagEnterView::ClickOn() {
    SendMessage(GameCustomEvent::OPEN_BAG_VIEW);
    Watcher::Dispatch(MessageTypes::OpenBagHandle);
}

void UIBagEnterView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    mViewCfgData.mPrefabPath = "Bag/UIBagOpen";
}

// -- Rooms show it ---------------------------------------------------------------------------------------------------

void UIBagEnterCtr::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_CREATE_BAG_VIEW, {this, &UIBagEnterCtr::OnOpenView});
    BindMsg(GameCustomEvent::ClOSE_CREATE_BAG_VIEW, {this, &UIBagEnterCtr::OnCloseView});
}
void UIBagEnterCtr::OnOpenView() {
    if (!uIBagEnterView)
        uIBagEnterView =
            UIManager::Inst()->PushView(EnumUIView::UIBagEnterView).As<UIBagEnterView>();
}
void UIBagEnterCtr::OnCloseView() {
    if (uIBagEnterView)
        UIManager::Inst()->CloseView(std::exchange(uIBagEnterView, nullptr));
}
