// UIOptionController: a question with two answers, one at a time. A new one takes the place of the one that shows.
//
//   auto question = Create<CommonOptionViewData>();
//   question->desc = "确定要离开吗？";
//   question->action = {this, &Seat::OnAnswer};
//   SendMessage(GameCustomEvent::OPEN_OPTION_VIEW, question);
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class CommonOptionViewData final : public Record {
    DESCRIBED(CommonOptionViewData)

    std::string title, desc;
    std::string comfirmText = "是", cancelText = "否";
    Callback<bool> action; // true: the first of them
};

class UIOptionController final : public brask::uikit::BaseController {
    DESCRIBED(UIOptionController)

    void Init() override;
    // Whoever asked doesn't want to know any more. Does nothing once another question has taken its place.
    static void TakeBack(const Callback<bool>& action);

private:
    void OnOpenOptionView(const Any& question);
    void OnAnswer(bool yes);

    static inline Ref<UIOptionController> instance;
    Ref<brask::uikit::BaseView> mOptionView;
    Shared<CommonOptionViewData> mOptionViewData;
};

class UIOptionView final : public brask::uikit::BaseView {
    DESCRIBED(UIOptionView)
    UIOptionView()
        : BaseView({.mPrefabPath = "Common/UIOption", .mRootNodeLayer = UILayer::Popup}) {}
};
