#include "commerce/gifts/UIGiftCtr.h"

#include "chat/panel/CommonChatMono.h"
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
    auto all = args.As<std::vector<Any>>();
    CloseView();
    *UIGIftView::mViewName = all.size() > 2 ? all[2].As<std::string>() : "GiftView";
    uIGIftView = UIManager::Inst()->PushView(EnumUIView::UIGIftView).As<UIGIftView>();
    if (uIGIftView)
        uIGIftView->Frame()->Get<GiftView>()->SetData(all.at(0).As<Shared<MasterData>>(),
                                                      all.at(1).As<ESendGiftType>());
}

void UIGiftCtr::CloseView() {
    if (!uIGIftView)
        return;
    UIManager::Close(uIGIftView);
    if (auto room = *CommonChatMono::Instance)
        room->OpenCard(true, true);
}
