/*
 * Ties the messages that open and close the settings' pages to those pages. Each controller binds
 * its messages in Init; opening goes through Open and closing through OnCloseView, which both hand
 * the shared view to UIManager. An open message may carry a callback that leads back, and the
 * controller gives it to the behaviour on the page. OptionNewUserPicCtr shows nothing itself but
 * sends its messages on as those of UIOptionUserPicCtr.
 */
#include "social/settings/OptionController.h"

#include "social/settings/OptionLanguageView.h"
#include "social/settings/OptionPicQView.h"
#include "social/settings/OptionUserPicView.h"
#include "social/settings/OptionUserView.h"
#include "social/settings/OptionVIew.h"
#include "ui/stack/UIManager.h"

DESCRIBE(OptionController, brask::uikit::BaseController)
DESCRIBE(UIOptionCtr, OptionController)
DESCRIBE(UIOptionLanguageCtr, OptionController)
DESCRIBE(UIOptionPicCtr, OptionController)
DESCRIBE(UIOptionUserCtr, OptionController)
DESCRIBE(UIOptionUserPicCtr, OptionController)
DESCRIBE(OptionNewUserPicCtr, OptionController)
DESCRIBE(UIOptionUserPicView, brask::uikit::BaseView)
DESCRIBE(OptionNewUserPicView, UIOptionUserPicView)
DESCRIBE(UIOptionUserView, brask::uikit::BaseView)
DESCRIBE(UIOptionNewView, brask::uikit::BaseView)
DESCRIBE(UIOptionLanguageView, brask::uikit::BaseView)
DESCRIBE(UiOptionPicQView, brask::uikit::BaseView)

using brask::uikit::UIManager;

void OptionController::Open(EnumUIView page) { UIManager::Open(view, page); }

void OptionController::OnCloseView() { UIManager::Close(view); }

void UIOptionCtr::Init() {
    BindMsg(Event::OPEN_UIOPTION_VIEW, {this, &UIOptionCtr::OnOpenView});
    BindMsg(Event::CLOSE_UIOPTION_VIEW, {this, &UIOptionCtr::OnCloseView});
}

void UIOptionLanguageCtr::Init() {
    BindMsg(Event::OPEN_UIOPTION_LANGUAGE_VIEW, {this, &UIOptionLanguageCtr::OnOpenView});
    BindMsg(Event::CLOSE_UIOPTION_LANGUAGE_VIEW, {this, &UIOptionLanguageCtr::OnCloseView});
}

void UIOptionPicCtr::Init() {
    BindMsg(Event::OPEN_UIOPTION_Pic_VIEW, {this, &UIOptionPicCtr::OnOpenView});
    BindMsg(Event::CLOSE_UIOPTION_Pic_VIEW, {this, &UIOptionPicCtr::OnCloseView});
}

// It leads back to who has opened it last.
void UIOptionPicCtr::OnOpenView(const Any& back) {
    if (view)
        view->Frame()->Get<OptionPicQView>()->SetAct(
            back.TryAs<Callback<>>().value_or(Callback<>()));
    Open(EnumUIView::UiOptionPicQView);
}

void UIOptionUserCtr::Init() {
    BindMsg(Event::OPEN_UIOPTION_User_VIEW, {this, &UIOptionUserCtr::OnOpenView});
    BindMsg(Event::CLOSE_UIOPTION_User_VIEW, {this, &UIOptionUserCtr::OnCloseView});
}

void UIOptionUserCtr::OnOpenView(const Any& back) {
    // Opens first, since on a first opening there is no view yet that could take the callback.
    Open(EnumUIView::UIOptionUserView);
    // A message without a callback leaves the earlier one in place. So when OptionUserPicView
    // closes and sends an empty Any, this page still knows its own way back.
    if (auto act = back.TryAs<Callback<>>(); act && view)
        view->Frame()->Get<OptionUserView>()->SetBackAct(*act);
}

void UIOptionUserPicCtr::Init() {
    BindMsg(Event::OPEN_UIOPTION_UserPic_VIEW, {this, &UIOptionUserPicCtr::OnOpenView});
    // OnOpenAgain passes an empty Any, so the page comes back with the callback it already had.
    BindMsg(Event::UIOPTION_UserPic_VIEW_Photo, {this, &UIOptionUserPicCtr::OnOpenAgain});
    BindMsg(Event::CLOSE_UIOPTION_UserPic_VIEW, {this, &UIOptionUserPicCtr::OnCloseView});
}

void UIOptionUserPicCtr::OnOpenView(const Any& back) {
    Open(EnumUIView::UIOptionUserPicView);
    if (auto act = back.TryAs<Callback<>>(); act && view)
        view->Frame()->Get<OptionUserPicView>()->SetAct(*act);
}

void OptionNewUserPicCtr::Init() {
    // The empty Any brings no callback, so this way of opening doesn't change where the page leads
    // back to.
    BindMsg(Event::Open_OptionNewUserPicView,
            {this, [this] { SendMessage(Event::OPEN_UIOPTION_UserPic_VIEW, Any()); }});
    BindMsg(Event::Close_OptionNewUserPicView,
            {this, [this] { SendMessage(Event::CLOSE_UIOPTION_UserPic_VIEW); }});
}

void UIOptionNewView::OnCreate() {
    BaseView::OnCreate();
    Frame()->Get<OptionVIew>()->Init();
}

void UIOptionLanguageView::OnCreate() {
    BaseView::OnCreate();
    // This only asks for the languages: the rows are made when the server's answer comes, so the
    // page can show without them at first.
    Frame()->Get<OptionLanguageView>()->CreateLanguageItem();
}
