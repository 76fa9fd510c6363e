/*
 * Opens the gift page on OPEN_GIFT_VIEW and closes it when the scene is left. The message names
 * the template: OnOpenView stores that name in the static mViewName before it pushes the view,
 * because ParseViewCfgData builds the path from it.
 */
#include "commerce/gifts/UIGiftCtr.h"

#include "commerce/gifts/GiftView.h"
#include "core/events/MessageTypes.h"
#include "proto/records/MasterData.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"
#include "util/CustomUtils.h"

DESCRIBE(UIGIftView, brask::uikit::BaseView)
DESCRIBE(UIGiftCtr, brask::uikit::BaseController)

using brask::uikit::UIManager;

void UIGIftView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    ViewCfgData().mPrefabPath = "Gift/" + *mViewName;
    ViewCfgData().mRootNodeLayer = UILayer::Popup;
}

void UIGiftCtr::Init() {
    BaseController::Init();
    instance_ = this;
    BindMsg(GameCustomEvent::OPEN_GIFT_VIEW, {this, &UIGiftCtr::OnOpenView});
    Watcher::On(MessageTypes::SceneQuit, {this, &UIGiftCtr::CloseView});
}

void UIGiftCtr::OnOpenView(const Any& args) {
    const auto page = args.As<CustomUtils::GiftOpening>();
    // An open page goes first, as the new one may use another template and is for another person.
    CloseView();
    *UIGIftView::mViewName = page.viewName;
    uIGIftView = UIManager::Inst()->PushView(EnumUIView::UIGIftView).As<UIGIftView>();
    if (uIGIftView)
        uIGIftView->Frame()->Get<GiftView>()->SetData(page.whom, page.type);
}

void UIGiftCtr::CloseView() { UIManager::Close(uIGIftView); }
