/*
 * Opens the instrument panel when a message brings the id of a set of buttons, and closes it when
 * the scene is quit. The controller keeps the open view and hands the id to the YueQiView that
 * OnCreate found on the frame.
 */
#include "games/singing/instruments/UIYueQiCtr.h"

#include "chat/panel/CommonChatSystemController.h"
#include "config/tables/CfgManager.h"
#include "core/events/MessageTypes.h"
#include "games/singing/instruments/YueQiView.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(UIYueQiView, brask::uikit::BaseView)
DESCRIBE(UIYueQiCtr, brask::uikit::BaseController)

using brask::uikit::UIManager;

void UIYueQiView::OnCreate() {
    BaseView::OnCreate();
    yueQiView = Frame()->Get<YueQiView>();
}

void UIYueQiCtr::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::OPEN_YUEQI_VIEW, {this, &UIYueQiCtr::OnOpenView});
    Watcher::On(MessageTypes::SceneQuit, {this, &UIYueQiCtr::OnCloseView});
}

void UIYueQiCtr::OnOpenView(const Any& buttons) {
    OnCloseView(); // of another instrument
    const std::string id = buttons.As<std::string>();
    // The old panel is closed by now, so an unknown id leaves none open.
    if (!CfgManager::Instance().dic_vantor_yueqi_button.contains(id))
        return Log::Warning("no instrument has the buttons " + id);
    CommonChatSystemController::MakeRoomFor(EnumUIView::UIYueQiView);
    uIYueQiView = UIManager::Inst()->PushView(EnumUIView::UIYueQiView).As<UIYueQiView>();
    if (uIYueQiView && uIYueQiView->yueQiView)
        uIYueQiView->yueQiView->SetData(id);
}

void UIYueQiCtr::OnCloseView() { UIManager::Close(uIYueQiView); }
