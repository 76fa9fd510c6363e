/*
 * Shows one line of text as a popup whenever OPEN_NOTICE is sent. The controller closes the notice
 * it opened last, pushes a new view and hands it the text; the view then moves and closes itself.
 */
#include "social/friends/UINoticeController.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/scene/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(UINoticeView, brask::uikit::BaseView)
DESCRIBE(UINoticeController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void UINoticeView::InitNotice(const std::string& text) {
    constexpr float from = -400, to = 200, seconds = 1; // from the lower edge
    auto panel = mFrameObj->Child(0);
    ShowTranslated(panel->GetBelow<engine::Label>(), text);
    auto& place = panel->Rectangle();
    // Eased out, so most of the way is done early: after half a second the panel is near -400 +
    // 600 * 0.875 = 125.
    engine::StartTween(panel, seconds, [&place](float part) {
        place.SetAnchoredPosition({0, engine::Mix(from, to, part)});
    }).SetEase(engine::Ease::OutCubic);
    // The slide takes 1 second of these 2, which leaves about 1 second at rest.
    engine::CallLater(panel, 2 * seconds, {this, [this] { UIManager::Inst()->CloseView(this); }});
}

void UINoticeController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_NOTICE, {this, &UINoticeController::OnOpenNoticeView});
}

void UINoticeController::OnOpenNoticeView(const Any& text) {
    UIManager::Close(view_);
    view_ = UIManager::Inst()->PushView(EnumUIView::UINoticeView).As<UINoticeView>();
    view_->InitNotice(text.As<std::string>());
}
