// OptionController: the base of the controllers of the settings' pages, each of which has one page that two messages
// open and close.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"
#include "ui/mvc/EnumUIView.h"

class OptionController : public brask::uikit::BaseController {
    DESCRIBED(OptionController)

protected:
    using Event = brask::events::GameCustomEvent;
    void Open(EnumUIView page); // unless it is open
    void OnCloseView();

    Ref<brask::uikit::BaseView> view;

private:
};

class UIOptionCtr final : public OptionController {
    DESCRIBED(UIOptionCtr)
    void Init() override;

private:
    void OnOpenView() { Open(EnumUIView::UIOptionNewView); }
};

class UIOptionLanguageCtr final : public OptionController {
    DESCRIBED(UIOptionLanguageCtr)
    void Init() override;

private:
    void OnOpenView(const Any&) { Open(EnumUIView::UIOptionLanguageView); }
};

class UIOptionPicCtr final : public OptionController {
    DESCRIBED(UIOptionPicCtr)
    void Init() override;

private:
    void OnOpenView(const Any& back);
};

class UIOptionUserCtr final : public OptionController {
    DESCRIBED(UIOptionUserCtr)
    void Init() override;

private:
    void OnOpenView(const Any& back);
};

class UIOptionUserPicCtr final : public OptionController {
    DESCRIBED(UIOptionUserPicCtr)
    void Init() override;

private:
    void OnOpenView(const Any& back);
    void OnOpenAgain() { OnOpenView({}); }
};

// Opens the same page, by the messages that older pages send for its ready pictures.
class OptionNewUserPicCtr final : public OptionController {
    DESCRIBED(OptionNewUserPicCtr)
    void Init() override;
};

// -- Their pages, whose work is done by the behaviour on each ------------------------------------------------------

class UIOptionNewView final : public brask::uikit::BaseView {
    DESCRIBED(UIOptionNewView)
    UIOptionNewView() : BaseView({.mPrefabPath = "Option/OptionView"}) {}
    void OnCreate() override;
};

class UIOptionLanguageView final : public brask::uikit::BaseView {
    DESCRIBED(UIOptionLanguageView)
    UIOptionLanguageView() : BaseView({.mPrefabPath = "Option/OptionLanguageView"}) {}
    void OnCreate() override;
};

class UiOptionPicQView final : public brask::uikit::BaseView {
    DESCRIBED(UiOptionPicQView)
    UiOptionPicQView() : BaseView({.mPrefabPath = "Option/OptionPicQView"}) {}
};

class UIOptionUserView final : public brask::uikit::BaseView {
    DESCRIBED(UIOptionUserView)
    UIOptionUserView() : BaseView({.mPrefabPath = "Option/OptionUserView"}) {}
};

class UIOptionUserPicView : public brask::uikit::BaseView {
    DESCRIBED(UIOptionUserPicView)
    UIOptionUserPicView() : BaseView({.mPrefabPath = "Option/OptionUserPicView"}) {}
};

class OptionNewUserPicView final : public UIOptionUserPicView {
    DESCRIBED(OptionNewUserPicView)
};
