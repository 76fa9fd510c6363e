// UIChangeAccountControl: logs out, binds a guest to an account, and lets users choose how to sign in
// again.
#pragma once

#include "engine/scene/Tween.h"
#include "ui/mvc/BaseController.h"
#include "ui/stack/UILoading.h"

class UIChangeAccountView;

// What the view offers: logging out and binding, or ways to sign in. Sent with Open_ChangeAccountView.
ENUM(LoginFun, logout, login, mail)

class UIChangeAccountControl final : public brask::uikit::BaseController {
    DESCRIBED(UIChangeAccountControl)

    static Ref<UIChangeAccountControl> Inst() { return _inst; }

    // After an account has been left. Whoever chooses nothing is a guest, and so somebody else.
    static void AskHowToSignIn();
    static bool MustAskHowToSignIn(); // true once a start, until somebody has signed in

    void Init() override;
    void open_ChangeAccountView(const Any& mode);
    void hide_ChangeAccountView() { CloseView(); }
    void CloseView();
    void Logout();
    void EndAccount(); // every logout ends here, whatever the platform answers
    // Called by whoever signs in: removes what the phone has stored of another user. A login may also end at the
    // server, and then nothing was removed.
    static void TakePhone();
    void Bind();           // the guest becomes a user of Google
    static bool IsBound(); // also at a later start

private:
    void LogoutFailed();
    void AwaitPlatform();
    void EndAwaiting();

    static inline Ref<UIChangeAccountControl> _inst;
    Ref<UIChangeAccountView> changeAccountView;
    Awaited busy_; // blocks taps while the platform answers, so that it is asked once
    engine::Tween patience_;
};
