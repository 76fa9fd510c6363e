// UIGiftCtr: the gifts that one can give somebody. CustomUtils::SendGift opens them.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class UIGIftView final : public brask::uikit::BaseView {
    DESCRIBED(UIGIftView)

    static inline PerWorld<std::string> mViewName; // the template, of UI/Gift

protected:
    void ParseViewCfgData() override;
};

class UIGiftCtr final : public brask::uikit::BaseController {
    DESCRIBED(UIGiftCtr)

    static Ref<UIGiftCtr> Instance() { return instance_; }
    void Init() override;
    void CloseView(); // cards of people can be opened again

    Ref<UIGIftView> uIGIftView; // none unless it is open

private:
    void OnOpenView(const Any& args);

    static inline Ref<UIGiftCtr> instance_;
};
