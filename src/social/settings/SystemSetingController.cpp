#include "social/settings/SystemSetingController.h"

#include "config/GameDefine.h"
#include "engine/controls/Button.h"
#include "hub/HomeTab.h"
#include "social/settings/SetImageCard.h"
#include "social/settings/SystemProxy.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(SystemSetingView, brask::uikit::BaseView)
DESCRIBE(SystemSetingController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void SystemSetingController::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::SystemSetingView, {this, &SystemSetingController::Open});
}

void SystemSetingController::Open() {
    if (!gETMouldDatas.empty())
        return ShowCards();
    SystemProxy::UserMouldList({this, [this](const List<Shared<GETMouldData>>& looks) {
                                    gETMouldDatas = looks;
                                    ShowCards();
                                }});
}

void SystemSetingController::ShowCards() {
    if (!systemSetingView)
        systemSetingView =
            UIManager::Inst()->PushView(EnumUIView::SystemSetingView).As<SystemSetingView>();
    if (systemSetingView)
        systemSetingView->Frame()->Get<SetImageCard>()->Enter();
}

void SystemSetingView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    mViewCfgData.mPrefabPath = "SystemSeting/Seting";
    mViewCfgData.mRootNodeLayer = UILayer::Popup;
}

void SystemSetingView::OnCreate() {
    BaseView::OnCreate();
    mFrameObj->Find("Top/Back")
        ->Get<engine::Button>()
        ->clicked.Add({this, &SystemSetingView::Leave});
}

void SystemSetingView::Leave() {
    SystemSetingController::Instance()->systemSetingView = nullptr;
    ::SendMessage(GameCustomEvent::OPEN_HOME_VIEW_FIRST,
                  GameDefine::ISUSERNEWMAIN ? HomeTab::newmain : HomeTab::home);
    UIManager::Inst()->CloseView(this);
}
