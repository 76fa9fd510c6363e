/*
 * Fills the sign-in dialog with translated texts and passes its two buttons on to SignInWatch,
 * which creates and destroys the dialog.
 */
#include "account/SignInQuestion.h"

#include "account/SignInWatch.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/ui/Label.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

DESCRIBE(SignInQuestion, Behaviour, FIELDS(Title, More, Back), METHODS(OnAgain, OnBack))

void SignInQuestion::Show(const std::string& title, const std::string& more) {
    MultipleLanguage::MultipleLanguageManager::GetInstance()->EnterLanguageUIPrefab(&ThisNode());
    ShowTranslated(Title, title);
    ShowTranslated(More, more);
    More->ThisNode().SetActive(!more.empty());
    // Without a LoginInController there is no other way to offer, so the button leaves the game;
    // SignInWatch::GoBack makes the same test when it is pressed.
    bool canSignIn = bool(brask::uikit::Emvc::Inst()->ControllerMgr()->GetController(
        EnumUIController::LoginInController));
    ShowTranslated(Back, canSignIn ? "换个方式登录" : "退出游戏");
}

void SignInQuestion::OnAgain() { SignInWatch::GetInstance()->TryAgain(); }
void SignInQuestion::OnBack() { SignInWatch::GetInstance()->GoBack(); }
