/*
 * Decides when the page of daily presents may open, and what follows it. An opening asks the
 * server for the days, and the answer opens the page. If something else is in the way, isMissed_
 * remembers it and a later return to the main page tries again. Taking a present or closing the
 * page leads to GoOn, which raises the next message.
 */
#include "commerce/offers/SignInController.h"

#include "commerce/offers/SignInView.h"
#include "commerce/offers/Unasked.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/scene/Tween.h"
#include "scene/RefreshSceneController.h"
#include "ui/stack/UIManager.h"

DESCRIBE(SignInController, brask::uikit::BaseController)

using brask::uikit::UIManager;

constexpr float AfterTwoTaps = 0.6f; // seconds, so that a double tap doesn't reach the next page

void SignInController::Init() {
    BaseController::Init();
    instance_ = this;
    BindMsg(GameCustomEvent::OPEN_SIGN_VIEW, {this, &SignInController::OnOpen});
    BindMsg(GameCustomEvent::CLOSE_SIGN_VIEW, {this, &SignInController::OnCloseView});
    BindMsg(GameCustomEvent::OPEN_MAIN_VIEW, {this, &SignInController::OfferMissed});
    BindMsg(GameCustomEvent::CLOSE_HOMEJUMP_VIEW,
            {this, [this] {
                 engine::CallLater(this, AfterTwoTaps, {this, &SignInController::OfferMissed});
             }});
    Unasked::GoWithHub({this, &SignInController::Leave});
    Watcher::On(RefreshSceneController::Refreshscene_sceneloadok, {this, &SignInController::Leave});
}

bool SignInController::IsDue() { return !IsTodaySign() && !MainAccountData::Instance()->is_new; }
// The day count alone settles it from 8 on; at 7 or below, today's flag decides.
bool SignInController::IsTodaySign() {
    const auto& user = *MainAccountData::Instance()->userBase;
    return user.sign_day_num > 7 || user.is_today_sign == 1;
}

static bool MayOpen() {
    return SignInController::IsDue() && Unasked::MayShow(EnumUIView::SignInView);
}

void SignInController::OnOpen() {
    isMissed_ = !MayOpen();
    if (!isMissed_)
        days_.Ask(PROTOCOLS::userSignList, {},
                  SharedCall::Read("sign_list", Callback<Days>(this, &SignInController::OnDays)));
}

// Called when the main page is back. At first the server's cards may have covered it.
void SignInController::OfferMissed() {
    if (isMissed_)
        OnOpen();
}

// The situation may have changed while the answer was on its way, so the check is repeated. A page
// that is already open skips it and just gets the new days.
void SignInController::OnDays(const Days& days) {
    isMissed_ = !view && !MayOpen();
    if (isMissed_)
        return;
    UIManager::Open(view, EnumUIView::SignInView);
    view->OnOpen(days);
}

// The flag is set first, so that IsDue is false from here on and the main page can't offer the
// same present again. OnSeen is registered before the reward is shown, so its closing can't be
// missed.
void SignInController::OnTaken(const Shared<RewardData>& reward) {
    MainAccountData::Instance()->userBase->is_today_sign = 1;
    if (reward) { // the next page waits until the user has seen it
        Watcher::On(MessageTypes::Close_CommonGet, {this, &SignInController::OnSeen});
        Close();
        return Watcher::Dispatch(MessageTypes::Open_CommonGet_Reward, reward, Callback<>());
    }
    OnCloseView();
}

void SignInController::OnSeen() {
    // Other rewards close with the same message; without this, each would call GoOn again.
    Watcher::Off(MessageTypes::Close_CommonGet, {this, &SignInController::OnSeen});
    GoOn();
}

void SignInController::OnCloseView() {
    Close();
    GoOn();
}

// A user who is led elsewhere gets the presents with the next main page.
void SignInController::Leave() {
    // An earlier miss is kept even when no page is open. Unlike Close, this doesn't end days_, and
    // GoOn isn't called.
    isMissed_ |= bool(view);
    UIManager::Close(view);
}

void SignInController::Close() {
    days_.End();
    UIManager::Close(view);
}

void SignInController::GoOn() {
    static constexpr int afterPresents = 3;
    auto next = [this] { SendMessage(GameCustomEvent::FirstChargeHomePage, afterPresents); };
    if (!MainAccountData::Instance()->is_new)
        engine::CallLater(this, AfterTwoTaps, {this, next});
    // CloseCall is emptied before it runs, so it runs once and may itself set a new one. It
    // doesn't wait for the delay above.
    std::exchange(CloseCall, {})();
}
