// UINoticeController: a line that slides up from below and goes by itself:
//
//   SendMessage(GameCustomEvent::OPEN_NOTICE, "游戏开始!");
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class UINoticeView final : public brask::uikit::BaseView {
    DESCRIBED(UINoticeView)
    UINoticeView()
        : BaseView({.mPrefabPath = "Common/UINotice", .mRootNodeLayer = UILayer::Popup}) {}

    void InitNotice(const std::string& text);
};

class UINoticeController final : public brask::uikit::BaseController {
    DESCRIBED(UINoticeController)

    void Init() override;

private:
    void OnOpenNoticeView(const Any& text);

    Ref<UINoticeView> view_;
};
