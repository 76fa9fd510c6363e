#include "account/SignInWatch.h"

#include "account/LoginInController.h"
#include "account/SignIn.h"
#include "account/SignInQuestion.h"
#include "account/channel/UIChangeAccountControl.h"
#include "account/link/ReconnectController.h"
#include "config/StartSwitches.h"
#include "config/account/MainAccountData.h"
#include "net/http/WebManager.h"
#include "platform/PalluPlatformSDK.h"
#include "scene/LoadController.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/stack/UIManager.h"
#include "util/ConstantUtils.h"

DESCRIBE(SignInWatch, Singleton<SignInWatch>)

using brask::uikit::Emvc;

void SignInWatch::Begin(const Callback<>& again) {
    End();
    isUnderWay_ = true;
    again_ = again;
    StartRoutine(IEWatch());
}

void SignInWatch::End() {
    if (std::exchange(isUnderWay_, false))
        WebManager::GetInstance()->TryAgain(); // requests that still wait try again
    StopAllRoutines();
    if (question_)
        Destroy(&question_->ThisNode());
    question_ = nullptr;
}

// Signing in goes on while the question is open, and closes it when it succeeds after all.
Routine SignInWatch::IEWatch() {
    co_await Seconds(Patience); // a sleep doesn't count
    Ask("登录比平时慢", "我们还在试。你也可以重新开始。");
}

void SignInWatch::Ask(const std::string& title, const std::string& more) {
    StopAllRoutines();
    if (!isUnderWay_) // the user is in the world already: only the link is lost
        again_ = [] { ReconnectController::GetInstance()->Reconnect(true); };
    if (!question_)
        question_ = ConstantUtils::LoadResouces<SignInQuestion>(
            "UI/Login/SignInQuestion",
            brask::uikit::UIManager::Inst()->FindRootCanvasNode(UILayer::Guide));
    if (question_)
        question_->Show(title, more);
}

// What still runs for this attempt mustn't reach the next one.
void SignInWatch::GiveUp() {
    attempt_.Next();
    SignIn::GetInstance()->Forget();
    WebManager::GetInstance()->ForgetMainRequest();
    WebManager::GetInstance()->GiveUp();
    End();
    ReconnectController::ForgetLink();
    if (auto loading = LoadController::GetInstance())
        loading->CloseView();
}

void SignInWatch::TryAgain() {
    Callback<> again = again_;
    GiveUp();
    again();
}

void SignInWatch::GoBack() {
    GiveUp();
    auto login = Emvc::Inst()->ControllerMgr()->GetController(EnumUIController::LoginInController);
    if (!login)
        return ReconnectController::ExitGame();
    if (!MainAccountData::Instance())
        return login.As<LoginInController>()->OpenWaysToSignIn();
    // Somebody else may sign in next. The platform hears of it, but nobody waits for its answer.
    if (StartSwitches::Now().IsOfficialLogin)
        PalluPlatformSDK::GetInstance()->Logout({}, {});
    UIChangeAccountControl::Inst()->EndAccount();
}
