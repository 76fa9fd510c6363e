/*
 * Opens, hides and destroys the user's own page as messages ask for it. Opening marks the page as
 * open, has the screen turned, and shows the view after that, so a close in between still counts.
 * A hidden view keeps its place for ComeBack, while a destroyed one is built again. The user's
 * record lives here and not in the view, so it outlasts both.
 */
#include "social/centre/UIMyCenterCtr.h"

#include "core/events/MessageTypes.h"
#include "hub/HomeTab.h"
#include "platform/PalluPlatformSDK.h"
#include "proto/records/JsonUserInfoData.h"
#include "social/CloseForRooms.h"
#include "social/centre/MyCenterView.h"
#include "social/centre/UIMyCenterView.h"
#include "social/friends/PeopleOpening.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/stack/UIManager.h"
#include "util/CustomUtils.h"

DESCRIBE(UIMyCenterCtr, brask::uikit::BaseController)

using brask::uikit::EnumViewEvent, brask::uikit::UIManager;

void UIMyCenterCtr::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::OPEN_MYCENTER_VIEW, {this, &UIMyCenterCtr::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_MYCENTER_VIEW, {this, &UIMyCenterCtr::OnCloseView});
    // A jump to another scene or into a room destroys the page, as the message does with true.
    Callback<> leave{this, [this] { OnCloseView(true); }};
    Watcher::On(MessageTypes::NewSend_SceneJump, leave);
    CloseInRooms(*this, leave);
}

void UIMyCenterCtr::ComeBack() { Open(Begins::WhereItWas); }

void UIMyCenterCtr::ComeBackToHub() {
    // Without a view there is no place to return to, so the hub is opened at this tab instead.
    if (instance && instance->uIMyCenterView)
        return instance->ComeBack();
    ::SendMessage(GameCustomEvent::Home_Show_Tab, HomeTab::def);
    ::SendMessage(GameCustomEvent::OPEN_HOME_VIEW, HomeTab::my);
}

void UIMyCenterCtr::Open(Begins how) {
    *IsShow = true;
    // ShowView runs when the turn is done. `how` is copied into the callback, as this call is over
    // by then.
    LandScapeChange::ScreenOrientation(false, {this, [this, how] { ShowView(how); }});
}

void UIMyCenterCtr::ShowView(Begins how) {
    if (!*IsShow) // closed again while the screen turned
        return;
    // The listener is added when Open reports true, not each time the page shows. A view that was
    // there already starts over for Anew; for WhereItWas it is left alone, which is what lets a
    // return find its old place.
    if (UIManager::Open(uIMyCenterView, EnumUIView::UIMyCenterView))
        uIMyCenterView->ListenerViewEvent(EnumViewEvent::OnViewDestroy,
                                          {this, &UIMyCenterCtr::OnViewDestroyHandler});
    else if (uIMyCenterView && how == Begins::Anew)
        uIMyCenterView->Frame()->Get<MyCenterView>()->Begin();
    SendMessage(GameCustomEvent::Home_Show_Tab, HomeTab::my); // the bar lies before it
}

void UIMyCenterCtr::OnCloseView(const Any& destroys) {
    *IsShow = false;
    // The flag above is cleared even without a view: that is what stops a ShowView still waiting
    // for the screen.
    if (!uIMyCenterView)
        return;
    if (destroys.As<bool>())
        UIManager::Close(uIMyCenterView);
    else
        uIMyCenterView->Hide();
}

void UIMyCenterCtr::OnViewDestroyHandler() {
    // From here on ChickIsHave says no, and ComeBackToHub takes the way through the hub.
    uIMyCenterView = nullptr;
    *IsShow = false;
}

bool UIMyCenterCtr::ChickIsHave() const { return uIMyCenterView && uIMyCenterView->IsShow(); }

void UIMyCenterCtr::OnDongTaiDataRefersh() {
    if (_UserInfo)
        ++_UserInfo->circle_num;
}

void UIMyCenterCtr::OpenFanAndFollow(bool isFan, const std::string& userId) {
    SendMessage(GameCustomEvent::OPEN_UIFANANDFOLLOW_VIEW,
                PeopleOpening{isFan ? PeopleOpening::Fans : PeopleOpening::Follows, userId});
}

void UIMyCenterCtr::TrackPeople(bool areFans) {
    CustomUtils::MyCenterDot(areFans ? "个人中心-点击粉丝页面" : "个人中心-点击关注页面");
    PalluSDK::PalluPlatformSDK::GetInstance()->TaEvent(areFans ? "mycenter_fansview"
                                                               : "mycenter_followview");
}

// Their page sees to it that this one comes back.
void UIMyCenterCtr::OpenFriend(const std::string& id) {
    Watcher::Dispatch(MessageTypes::AddFriend_EnterFriend, id, Callback<>(), Callback<>());
}
