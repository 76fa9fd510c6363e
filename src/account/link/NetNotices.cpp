/*
 * Turns events of the web requests and the network into toasts, dialogs and a question of its own.
 * AskWhatNow opens that question when no answer comes, and its buttons repeat the requests, give
 * them up, or give them up and leave the client. It gives way to the questions of signing in and
 * of the lost link, so the user isn't asked twice about the same trouble.
 */
#include "account/link/NetNotices.h"

#include "account/SignInWatch.h"
#include "account/link/ReconnectController.h"
#include "commerce/payment/PayMoneyController.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/LoadWatcher.h"
#include "core/events/Watcher.h"
#include "engine/controls/Button.h"
#include "engine/templates/Template.h"
#include "net/http/WebManager.h"
#include "net/socket/NetCheck.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/stack/UIManager.h"

DESCRIBE(NetNotices, Singleton<NetNotices>)

void NetNotices::Created() {
    Singleton::Created();
    Watcher::On(WebManager::Says,
                {this, [](float seconds, const std::string& words) { Toast(words, seconds); }});
    Watcher::On(WebManager::LacksMoney, {this, [] { PayMoneyController::OpenPayDialog(); }});
    Watcher::On(WebManager::NoAnswer, {this, &NetNotices::AskWhatNow});
    // The dialog gets the request's own callback, so the user's answer goes back without passing
    // through here.
    Watcher::On(WebManager::MayBeSecond,
                {this, [](const std::string& what, const Callback<bool>& again) {
                     HintBillboard::Show_N(what, "没有收到回应，可能已经成功了。确定要继续吗？",
                                           again);
                 }});
    LoadWatcher::On(NetCheck::_netcheck, {this, &NetNotices::OnNetwork});
}

void NetNotices::OnNetwork(bool isReachable) {
    // A network that is back counts as a tap on "Again", but only while the question is open.
    if (!isReachable)
        Toast("Network disconnection", 5);
    else if (question_)
        TryAgain();
}

void NetNotices::AskWhatNow() {
    // Checked before the link, because signing in has its own way to try again.
    if (SignInWatch::GetInstance()->IsUnderWay()) // signing in has a question of its own
        return SignInWatch::GetInstance()->Ask("连不上网络", "请检查网络后重试");
    // The question about the lost link stands for both.
    if (auto link = ReconnectController::GetInstance(); link && link->InReconnect())
        return;
    if (question_) // the requests of the last question have been given up
        Destroy(question_);
    question_ = engine::BuildTemplate(
        "UI/Common/NoAnswer", brask::uikit::UIManager::Inst()->FindRootCanvasNode(UILayer::Guide));
    MultipleLanguage::MultipleLanguageManager::GetInstance()->EnterLanguageUIPrefab(question_);
    auto button = [&](const char* name) {
        return question_->FindDeep(name)->Get<engine::Button>();
    };
    button("Again")->clicked.Add({this, &NetNotices::TryAgain});
    button("Quit")->clicked.Add({this, &NetNotices::Quit});
    button("Behind")->clicked.Add({this, &NetNotices::Leave});
}

void NetNotices::GiveWay() {
    // Only the question goes. The requests aren't given up here: ReconnectController repeats them
    // once the link is back, or gives them up when the user goes home.
    if (question_)
        Destroy(question_);
}

void NetNotices::TryAgain() {
    // Closed before the repeat, since a request that fails at once could open a new question,
    // which would then be closed in its place.
    Destroy(question_);
    WebManager::GetInstance()->TryAgain();
}

void NetNotices::Leave() {
    Destroy(question_);
    WebManager::GetInstance()->GiveUp();
}

void NetNotices::Quit() {
    // Gives up the requests before the window closes.
    Leave();
    ReconnectController::ExitGame();
}
